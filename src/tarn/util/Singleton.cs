namespace Tarn;

/// <summary>Gives a plain class one shared instance, made when it is first asked for.</summary>
public abstract class Singleton<T>
    where T : Singleton<T>, new()
{
    private static T? _instance;

    protected Singleton()
    {
    }

    public static T Instance => _instance ??= new T();

    public static bool HasInstance => _instance is not null;
}
