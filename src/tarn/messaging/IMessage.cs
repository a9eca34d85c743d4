namespace Halvern;

/// <summary>Marks the records that objects of a battle announce through a <see cref="MessageRouter{T}"/>.</summary>
public interface IMessage;
