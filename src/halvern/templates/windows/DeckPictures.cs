using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Battleships and turrets as the turret window shows them: from above, nose right. None of them takes a touch.</summary>
internal static class DeckPictures
{
    private const float PixelsPerUnit = 5.4f;

    [TemplateFamily]
    private static IEnumerable<(string, Func<SceneObject>)> AllBattleships() =>
        from ship in Hulls.Battleships
        from tier in Enumerable.Range(1, Hulls.Tiers)
        let path = $"{Constants.BattleshipImageRoot}{ship}_0{tier}"
        select (path, (Func<SceneObject>)(() => Battleship(path, Hulls.ModelOf(ship, tier))));

    [TemplateFamily]
    private static IEnumerable<(string, Func<SceneObject>)> AllTurrets() =>
        TurretModels.Kinds.Keys.Select(name => (Constants.TurretImageRoot + name, (Func<SceneObject>)(() => Turret(name))));

    /// <summary>Its shadow sets it off from a deck of the same colour.</summary>
    private static SceneObject Turret(string name) => new(name, Place.Center(200, 140))
    {
        Children =
        [
            new("Shadow", Place.Center(76, 76), new Image("Battle/turret-shadow")),
            new("Picture", Place.Fill(), new Image(Constants.TurretImageRoot + name)),
        ],
    };

    /// <summary>The bases come from the hull that flies, so both count them alike.</summary>
    private static SceneObject Battleship(string path, Model hull) =>
        new("Battleship", Place.Center(1160, 580), new RawImage(GameResources.Require<Texture>(path))) { Children = [.. hull.TurretBases.Select(Base)] };

    private static SceneObject Base(Vector3 at, int index) =>
        new($"TurretBase{index:00}", Place.Center(at.Y * PixelsPerUnit, -at.X * PixelsPerUnit, 0, 0));
}
