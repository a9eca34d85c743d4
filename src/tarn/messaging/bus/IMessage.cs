namespace Tarn.Messaging;

/// <summary>Marks the messages of the <see cref="MessageRouter"/>.</summary>
public interface IMessage;
