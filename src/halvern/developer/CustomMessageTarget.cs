/*
 * Writes a log line for each message; Message3 belongs to the class alone and can't be called
 * through the interface.
 */
namespace Halvern;

using Engine;

/// <summary>Hears the messages of developers' test screens.</summary>
public interface ICustomMessageTarget
{
    void Message1();

    void Message2();
}

public class CustomMessageTarget : Component, ICustomMessageTarget
{
    public void Message1() => Log.Plain("Message 1 received");

    public void Message2() => Log.Plain("Message 2 received");

    public void Message3() => Log.Plain("Message 3 received");
}
