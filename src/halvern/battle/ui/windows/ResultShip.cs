using System;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Shows the player's battleship over the horizon of a result, hovering while the game stands still.</summary>
internal sealed class ResultShip : Component
{
    private const float Period = 7;

    /// <summary>Holds the camera that draws this widget's picture. Cameras see nothing below a canvas, so it joins the scene by itself.</summary>
    internal required SceneObject _stage;

    /// <summary>Where on the stage the ship flies.</summary>
    internal required SceneObject _berth;

    /// <summary>Whether it rolls helplessly, its lights and engines out.</summary>
    internal bool _isWreck;

    private float _age;

    protected override void OnFirstFrame()
    {
        var ship = GameTemplates.Require(PlayerManager.Instance.Battleship.Data!.ModelPath).Spawn(_berth);
        ship.SetLayerRecursively(_berth.Layer);
        if (_isWreck)
            PutOut(ship);
        _stage.AddToScene();
    }

    protected override void OnFrame(float seconds)
    {
        _age += Clock.RealFrameSeconds;
        var turn = _age / Period * MathF.Tau;
        _berth.Transform.LocalPosition = new Vector3(0, 4, 0) * MathF.Sin(turn);
        _berth.Transform.LocalAngles = new(0, 0, (_isWreck ? 16 : 4) * MathF.Sin(turn * 0.6f - 1));
    }

    private static void PutOut(SceneObject ship)
    {
        var burnt = new Material { Color = Color.Hex("#B0626C") };
        ship.FindAll<ModelRenderer>().ForEach(part => (part.Material, part.Glow) = (burnt, 0));
        ship.FindAll<SpriteRenderer>().ForEach(light => light.SceneObject.Active = false);
    }
}
