using System;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Shows the player's battleship over the horizon of a result, hovering while the game stands still.</summary>
internal sealed class ResultShip : Component
{
    private const float Period = 7;

    /// <summary>How far it rolls to either side, in degrees.</summary>
    internal float _roll = 4;

    /// <summary>Whether its lights and engines are out.</summary>
    internal bool _isWreck;

    private float _age;

    protected override void OnFirstFrame()
    {
        var ship = GameTemplates.Require(PlayerManager.Instance.Battleship.Data!.ModelPath).Spawn(SceneObject);
        ship.SetLayerRecursively(SceneObject.Layer);
        if (_isWreck)
            PutOut(ship);
    }

    protected override void OnFrame(float seconds)
    {
        _age += Clock.RealFrameSeconds;
        var turn = _age / Period * MathF.Tau;
        Transform.LocalPosition = new Vector3(0, 4, 0) * MathF.Sin(turn);
        Transform.LocalAngles = new(0, 0, _roll * MathF.Sin(turn * 0.6f - 1));
    }

    private static void PutOut(SceneObject ship)
    {
        var burnt = new Material { Color = Color.Hex("#B0626C") };
        ship.FindAll<ModelRenderer>().ForEach(part => (part.Material, part.Glow) = (burnt, 0));
        ship.FindAll<SpriteRenderer>().ForEach(light => light.SceneObject.Active = false);
    }
}
