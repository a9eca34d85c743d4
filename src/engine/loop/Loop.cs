using System;
using System.Reflection;

namespace Engine;

/// <summary>
/// Runs the game a frame at a time. Nobody here reads a clock or a device: the same seconds, input and seed
/// give the same run, with a window or without.
/// </summary>
public static class Loop
{
    /// <summary>Raised when an engine starts, so that whoever keeps static state begins afresh.</summary>
    public static event Action? Resetting;

    public static bool IsRunning { get; private set; }

    /// <summary>Starts an engine; one lives in a process at a time.</summary>
    /// <param name="platform">What the machine gives; left out parts are headless.</param>
    /// <param name="assemblies">Where templates, scenes and application-load hooks are declared.</param>
    public static void Start(Platform platform, params Assembly[] assemblies)
    {
        if (IsRunning)
            throw new InvalidOperationException("An engine runs already; stop it first.");

        IsRunning = true;
        Log.Reset();
        Clock.Reset(platform.StartMilliseconds);
        Chance.Seed = platform.Seed;
        Dice.Looks = new(~platform.Seed);
        Application.Reset(platform);
        Resources.Reset(platform.ContentFolder);
        Workers.Reset(platform.WorkInline);
        Input.Reset();
        Callbacks.Reset();
        TaskRunner.Reset();
        Scenes.Reset();
        Physics.Reset();
        Streams.Reset();
        Tweens.Reset();
        Rendering.Reset(platform.Graphics);
        Interface.Reset();
        Sounds.Reset(platform.Sound);
        Guard.Run(Resetting);

        foreach (var assembly in assemblies)
            Factories.Register(assembly);
        Factories.RunLoadHooks();
        Scenes.KeepAll();
    }

    /// <summary>One frame.</summary>
    public static void Tick(double realSeconds, InputFrame input)
    {
        Clock.BeginFrame(realSeconds, input.SecondsAway);
        HearInput(input);
        RunSteps();

        Callbacks.NextPhase();
        Callbacks.RunFirstFrames();
        Streams.Sample();
        Callbacks.RunFrames(Clock.FrameSeconds);

        Callbacks.NextPhase();
        TaskRunner.Run();
        Tweens.Run();
        Callbacks.RunAnimators(Clock.FrameSeconds);

        Callbacks.NextPhase();
        Callbacks.RunLateFrames(Clock.FrameSeconds);

        Callbacks.NextPhase();
        Sounds.Run();
        Rendering.Run();

        Callbacks.NextPhase();
        TaskRunner.RunEndOfFrame();
        Scenes.RunDelayedDestroys();
        Scenes.RunLoads();
    }

    /// <summary>A frame in which nobody touches anything.</summary>
    public static void Tick(double realSeconds) => Tick(realSeconds, InputFrame.None);

    /// <summary>Ends the engine: every component hears of it before the first one is destroyed.</summary>
    public static void Stop()
    {
        if (!IsRunning)
            return;
        Application.AnnounceQuit();
        Scenes.Close();
        IsRunning = false;
    }

    private static void HearInput(InputFrame input)
    {
        Callbacks.NextPhase();
        Log.DeliverHandedOver();
        Workers.Deliver();
        Input.Take(input);
        Application.Hear(input);
        Interface.Hear(input);
    }

    private static void RunSteps()
    {
        var steps = Clock.TakeSteps();
        Clock.EnterStep();
        for (var i = 0; i < steps && Clock.StepSeconds > 0; i++)
        {
            Callbacks.NextPhase();
            Callbacks.RunSteps(Clock.StepSeconds);
            Physics.Step(Clock.StepSeconds);
        }
        Clock.LeaveStep();
    }
}
