using Engine;

namespace Tarn;

/// <summary>
/// A component of which one is registered and reached through its type. The first to be created is the one; if
/// there is none, asking makes it.
/// </summary>
public abstract class ComponentSingleton<T> : Component
    where T : ComponentSingleton<T>, new()
{
    private static T? _instance;

    /// <summary>The registered component; null while the application quits and it is gone already.</summary>
    public static T Instance
    {
        get
        {
            if (HasInstance)
                return _instance!;
            if (!Application.IsQuitting)
                new SceneObject(typeof(T).Name) { Components = [new T()] }.AddToScene();
            return _instance!;
        }
    }

    /// <summary>Whether one is registered; asking makes none.</summary>
    public static bool HasInstance => _instance.Exists();

    /// <summary>Whether the registered component outlives scene loads.</summary>
    public abstract bool IsGlobal { get; }

    protected override void OnCreated()
    {
        if (HasInstance)
            return;

        _instance = (T)this;
        if (IsGlobal)
            SceneObject.Keep();
    }

    protected override void OnDestroyed()
    {
        if (_instance == this)
            _instance = null;
    }
}
