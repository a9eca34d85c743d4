namespace Halvern;

/// <summary>Stands for this assembly where templates and scenes are registered.</summary>
public sealed class GameAssembly;
