/*
 * Builds the templates of the small attack craft and of one boss that shares their Interceptor
 * behaviour. The small ones each make a figure, then a hatching object from that same figure, and
 * pass both to Small, which adds the muzzle, gun and wind-up glow. The Herald is assembled
 * separately, with a shield, prong lights and a gathering charge, but takes its gun from the same
 * helper.
 */
using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;

/// <summary>The attack craft of both factions, and the Herald, who fights like them.</summary>
internal static class Interceptors
{
    [Template("Enemies/Cre_Interceptor")]
    private static SceneObject Creature()
    {
        var figure = EnemyFigure.Creature("cre_interceptor", new() { _beatSeconds = 0.5f });
        return Small("Cre_Interceptor", figure, Eggs.Shell(figure), new());
    }

    /// <summary>Larger, so that a beginner sees it; its stone stays where it falls.</summary>
    [Template("Enemies/Cre_Tutorial")]
    private static SceneObject Tutorial()
    {
        // Enlarge before calling Small, which reads the figure's size for the radius and the
        // muzzle: 24 * 1.3 gives a radius of 31.2.
        var figure = EnemyFigure.Creature("cre_interceptor", new() { _beatSeconds = 0.65f }).Enlarged(1.3f);
        return Small("Cre_Tutorial", figure, Eggs.Shell(figure), new() { _dropRadius_Min = 0, _dropRadius_Max = 0 });
    }

    [Template("Enemies/Fle_Interceptor")]
    private static SceneObject Flenarret()
    {
        var figure = EnemyFigure.Flenarret("fle_interceptor");
        return Small("Fle_Interceptor", figure, Eggs.Folded(figure), new() { _enemyType = Interceptor.EnemyType.Flenarret, _rollingAngle = 35 });
    }

    /// <summary>
    /// As a boss it is drawn at the bosses' depth and gets their jolt when hit, both chosen by the
    /// hull from this kind.
    /// </summary>
    [Template("Enemies/Fle_PrismHerald")]
    private static SceneObject Herald()
    {
        var figure = EnemyFigure.Flenarret("fle_herald");
        var muzzle = Muzzles.At(figure.Shape.Mark("muzzle"));
        var charge = Telegraphs.Gathering(Palette.Flenarret, core: 20, from: 130, muzzle.Transform.LocalPosition);
        SceneObject[] prongs = [.. figure.Shape.Marks("prong").Select(Prong)];
        // Worn by the figure, the prongs bank with it, while the muzzle and charge hang on the
        // hull and stay level.
        figure.Wear(prongs);

        return new EnemyHull("Fle_PrismHerald", figure)
        {
            Radius = 130,
            ShieldRadius = 200,
            Components = [Gun(muzzle, prepareTime: 0.8f, shots: 8), new MuzzleEffector(), new WindUpLook(Show) { _sound = "Fle_Charge" }],
            Children = [muzzle, charge.SceneObject],
        }.Make(new Interceptor
        {
            _enemyType = Interceptor.EnemyType.Flenarret,
            _isBoss = true,
            _size = EnemySize.Large,
            _dropRadius_Max = 200,
            // Its volley is long: at full speed it would pass over its target before the last shots.
            _firingAccelerationRate = 0.2f,
            // It turns back while it is still in view.
            _breakAwayDistanceRate = 1.4f,
            _healDelay = 6,
            _healAmountRate = 0.1f,
        });

        void Show(WindUp windUp)
        {
            charge.Show(windUp.Progress);
            figure.Lights.Flare = 0.5f * windUp.Progress;
            // Length grows with the square root and width evenly, so the lights shoot out first
            // and thicken later: at a quarter of the wind-up they have half their length but a
            // quarter of their width.
            foreach (var prong in prongs)
                prong.Transform.LocalScale = new(0.22f * windUp.Progress, 1.1f * float.Sqrt(windUp.Progress), 1);
        }

        // A smaller z is nearer to the viewer, so the light lies before its prong.
        static SceneObject Prong(Vector3 at) =>
            new("Prong light") { At = at - new Vector3(0, 0, 12), Components = [Lights.Of("Effects/glow", Color.Hex("#DCB8FF"))] };
    }

    private static SceneObject Small(string id, EnemyFigure figure, SceneObject egg, Interceptor kind)
    {
        // The muzzle hangs on the hull, which isn't scaled with the model, so its place must be
        // multiplied by the size here.
        var muzzle = Muzzles.At(figure.Shape.Mark("muzzle") * figure.Size);
        return new EnemyHull(id, figure)
        {
            Radius = 24 * figure.Size,
            Components =
            [
                Gun(muzzle, prepareTime: 0.3f, shots: 4),
                new MuzzleEffector(),
                new WindUpLook(windUp => figure.Lights.Flare = float.Sqrt(windUp.Progress)),
            ],
            Children = [muzzle, egg],
        }.Make(kind);
    }

    /// <summary>
    /// Callers choose only the wind-up and the number of shots; the pace of the burst and the
    /// reload are common to all these craft.
    /// </summary>
    private static ProjectileLauncher Gun(SceneObject muzzle, float prepareTime, int shots)
    {
        var gun = Muzzles.Together(muzzle);
        // It turns away only after its reload.
        (gun.PrepareTime, gun.BurstCount, gun.BurstInterval, gun.ReloadTime) = (prepareTime, shots, 0.12f, 0.3f);
        return gun;
    }
}
