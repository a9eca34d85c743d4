using System;

namespace Halvern.Battle;

using Engine;

internal static class Neighbours
{
    /// <summary>A component that another's object must have for the battle to go on.</summary>
    public static T Demand<T>(this Component other) where T : class => other.SceneObject.Demand<T>();

    /// <inheritdoc cref="Demand{T}(Component)"/>
    public static T Demand<T>(this SceneObject other) where T : class =>
        other.Find<T>() ?? throw new InvalidOperationException($"{other.Name} 오브젝트가 {typeof(T).Name} 컴포넌트를 가지고 있지 않습니다.");
}
