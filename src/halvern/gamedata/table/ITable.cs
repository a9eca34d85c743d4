namespace Halvern;

public interface ITable
{
    /// <returns>False after a failure that was logged.</returns>
    bool Load(string rootSuffix);

    void Unload();

    string Name { get; }

    bool IsLoaded { get; }
}
