/*
 * Builds one template for each row of a size table, whose scale runs through the crystal, the
 * glow, the tail's width and the physics radius. The shine component moves the turntable and tail,
 * while the stone itself holds the crystal's renderer and the glow. Both work on the objects
 * placed as children here.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;
using Halvern.Battle.Actors;
using Halvern.Battle.Looks;
using static Halvern.Battle.Actors.PowerStone;

/// <summary>Rose crystals in six sizes: the larger, the more they are worth.</summary>
internal static class PowerStones
{
    /// <summary>
    /// The same for all sizes; only the tail's width grows with the stone.
    /// </summary>
    private const float TailLength = 90;

    /// <summary>
    /// The position in the table becomes the number in the template's name, so a row put in between
    /// renames those after it. The third row, for example, is "PowerStone_3" with scale 1.05.
    /// </summary>
    private static readonly (float Scale, EffectSize Chime)[] Sizes =
    [
        (0.75f, EffectSize.SizeSmall),
        (0.9f, EffectSize.SizeSmall),
        (1.05f, EffectSize.SizeMiddle),
        (1.25f, EffectSize.SizeMiddle),
        (1.45f, EffectSize.SizeLarge),
        (1.8f, EffectSize.SizeLarge),
    ];

    [TemplateFamily]
    private static IEnumerable<(string, Func<SceneObject>)> All() =>
        Sizes.Select((size, index) => ($"PowerStones/PowerStone_{index + 1}", (Func<SceneObject>)(() => Stone(index + 1, size.Scale, size.Chime))));

    /// <summary>
    /// With the largest scale, 1.8, the physics radius is 25.2 and the glow is 122.4 across; with
    /// the smallest, 0.75, they are 10.5 and 51.
    /// </summary>
    private static SceneObject Stone(int number, float scale, EffectSize chime)
    {
        // A material of its own lets one stone's look change without touching the others.
        var crystal = new ModelRenderer { Model = GameResources.Require<Model>("Models/stone"), Material = new() };
        // The crystal's tilt sits on a child, so turning the parent spins the upright crystal
        // without disturbing how it stands.
        var turntable = new SceneObject("Turntable")
        {
            At = new(0, 0, Depths.Stones),
            Children = [new("Crystal") { Turned = new(90, 0, 0), Scaled = new Vector3(1.8f, 1.8f, 1.25f) * scale, Components = [crystal] }],
        };
        // A single piece at time 0, shown only once something plays the system.
        var glow = new ParticleSystem
        {
            Sprite = GameResources.Require<Sprite>("Effects/glow"),
            // Added to the blue of space, rose would turn violet, which is the colour of harm.
            Material = Material.Default,
            Color = Palette.Stone.WithAlpha(0.7f),
            PlaysAtOnce = false,
            Bursts = [(0, 1)],
            StartSize = 68 * scale,
        };
        // Its height is scaled by the wanted length over the sprite's own: a picture 180 high
        // would get 0.5.
        var tail = new SpriteRenderer { Sprite = GameResources.Require<Sprite>("Effects/trail"), Color = Palette.Stone };
        var root = new Transform();
        return new($"PowerStone_{number}")
        {
            Transform = root,
            Components =
            [
                // Before the stone, whose despawn forgets what it was doing.
                new StoneShine { _turntable = turntable.Transform, _tail = tail },
                new PowerStone
                {
                    _myPhysicsData = new(Actor.OwnerType.None, Actor.ObjectType.Powerstone, root, radius: 14 * scale),
                    _glow = glow,
                    _Model = crystal,
                    _EffectSizeType = chime,
                },
                new Body { Drag = 5 },
            ],
            Children =
            [
                turntable,
                new("Glow") { At = new(0, 0, Depths.Glows), Components = [glow] },
                new("Tail") { At = new(0, 0, Depths.Glows - 1), Scaled = new(1.1f * scale, TailLength / tail.Sprite!.Size.Y, 1), Components = [tail] },
            ],
        };
    }
}
