/*
 * Checks the mesh that an ArcGauge builds for a given length, angle and set of markers. Rings.Arc
 * makes the gauge, setting Length shapes it, and the tests read corners and colours from the
 * renderer's mesh. Corners come in rows of four across the ring, with a cap row at either end.
 */
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Battle.UI;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class RingTests : EngineTest
{
    /// <summary>
    /// Lengths are clamped to 0 to 1: 1.5 ends at the full 100 degrees and -0.2 at 0. The corner
    /// count follows the full angle, not the length.
    /// </summary>
    [Theory]
    [InlineData(100, 0.5f, 148, 50)]
    [InlineData(100, 1.5f, 148, 100)]
    [InlineData(-100, 0.5f, 148, -50)]
    [InlineData(2, -0.2f, 16, 0)]
    public void An_arc_ends_at_its_share_of_the_angle(float degrees, float length, int corners, float end)
    {
        var arc = Rings.Arc("Arc", Color.White, radius: 100, width: 10, degrees).AddToScene().Require<ArcGauge>();
        arc.Length = length;

        var positions = arc.Renderer.Mesh!.Positions;
        Assert.Equal(corners, positions.Length);
        Assert.Equal(corners - 1, arc.Renderer.Mesh.Triangles.Max());
        // The last four corners are the cap, so the four before them mark the true end.
        Assert.All(positions[^8..^4], corner => Assert.Equal(end, AngleOf(corner), 0.01f));
        Assert.Equal([94, 96, 104, 106], positions[^8..^4].Select(corner => Maths.Round(corner.Length())));
        // The caps reach beyond both ends.
        Assert.Equal(-2 * float.Sign(degrees), positions[0].Y);
        // Multiplying by the angle lets one check serve both directions of turning.
        Assert.True((AngleOf(positions[^1]) - end) * degrees > 0);
    }

    [Fact]
    public void Markers_stand_outside_both_ends_in_the_colours_that_the_arc_has_there()
    {
        var arc = Rings.Arc("Arc", Color.White, radius: 100, width: 10, degrees: 180, hasMarkers: true).Require<ArcGauge>();
        arc._color = new((0, Color.Black), (1, Color.White));
        arc.SceneObject.AddToScene();
        arc.Length = 0.5f;

        var mesh = arc.Renderer.Mesh!;
        // Half of 180 degrees ends at the top, so the second marker lies above (0, 100).
        Vector2[] markers = [new(108, 6), new(108, -6), new(116, 6), new(116, -6), new(-6, 108), new(6, 108), new(-6, 116), new(6, 116)];
        Assert.Equal(markers, mesh.Positions[^8..].Select(corner => Vector2.Round(corner.AsVector2())));
        Assert.Equal((0, 128), (mesh.Colors[^5].R, mesh.Colors[^1].R));
    }

    private static float AngleOf(Vector3 point) => float.Atan2(point.Y, point.X) * Maths.ToDegrees;
}
