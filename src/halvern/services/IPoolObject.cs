namespace Halvern;

/// <summary>Hears when its object is handed out by a pool and when it goes back.</summary>
public interface IPoolObject
{
    void OnSpawn();

    void OnDespawn();
}
