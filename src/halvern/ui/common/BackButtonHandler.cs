using System;
using System.Collections.Generic;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Gives the back key to whoever asked for it last, unless a notice lies on top.</summary>
public sealed class BackButtonHandler : ComponentSingleton<BackButtonHandler>
{
    private readonly List<Action> _stack = [];

    public override bool IsGlobal => false;

    /// <summary>Calls a handler each time the back key goes down, until it is popped or another one is pushed.</summary>
    public void Push(Action onBack)
    {
        ArgumentNullException.ThrowIfNull(onBack);
        _stack.Add(onBack);
    }

    /// <summary>Takes off the handler that was pushed last.</summary>
    public void Pop(Action onBack)
    {
        ArgumentNullException.ThrowIfNull(onBack);
        if (_stack.Count == 0)
            throw new InvalidOperationException("There is no handler to pop.");
        if (_stack[^1] != onBack)
            throw new ArgumentException("마지막에 추가된 핸들러가 아닙니다.", nameof(onBack));
        _stack.RemoveAt(_stack.Count - 1);
    }

    /// <summary>
    /// Takes off a handler wherever it stands, for windows that close out of turn. The scene that it was pushed in may be gone.
    /// </summary>
    public static void Remove(Action onBack)
    {
        if (HasInstance && Instance._stack.LastIndexOf(onBack) is var index and >= 0)
            Instance._stack.RemoveAt(index);
    }

    protected override void OnFrame(float seconds)
    {
        if (_stack.Count > 0 && !NoticeWindow.IsOpen && Input.WasPressed(Key.Back))
            _stack[^1]();
    }
}
