using System;

namespace Halvern;

/// <summary>How far a window, or a part of one, has appeared.</summary>
internal enum ShowState
{
    /// <summary>It hasn't started yet, or is switched off.</summary>
    NONE,
    Inactive,
    Activating,
    Active,
    Inactivating,
}

internal static class ShowStateExtensionMethods
{
    public static void RequireStarted(this ShowState state)
    {
        if (state == ShowState.NONE)
            throw new InvalidOperationException("초기화되지 않은 상태에서 호출할 수 없습니다.");
    }

    /// <summary>Lets a hidden part begin to appear; answers whether it was hidden.</summary>
    public static bool TryActivate(this ref ShowState state)
    {
        if (state != ShowState.Inactive)
            return false;
        state = ShowState.Activating;
        return true;
    }
}
