namespace Halvern.Battle.Actors;

/// <summary>An actor that does nothing: something for a scene to shoot at.</summary>
public sealed class DummyTarget : Actor;
