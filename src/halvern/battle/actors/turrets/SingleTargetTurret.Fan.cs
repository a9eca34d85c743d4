/*
 * Tests whether a circle touches a sector. The constructor turns apex, direction and angle into
 * two edge vectors as long as the radius, relative to the apex. IsCollideWithCircle then moves the
 * circle into that frame and tries the cheap distance checks before the edges.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;

public abstract partial class SingleTargetTurret
{
    /// <summary>A sector of a circle, less than half of it.</summary>
    public readonly record struct Fan
    {
        private readonly Vector2 _position;
        private readonly Vector2 _v1;
        private readonly Vector2 _v2;
        private readonly float _radius;

        /// <param name="position">Its apex.</param>
        /// <param name="from">The direction of its first edge.</param>
        /// <param name="angle">Degrees from there to the second edge, counter-clockwise.</param>
        /// <param name="radius">How far it reaches.</param>
        public Fan(Vector2 position, Vector2 from, float angle, float radius)
        {
            var turn = Matrix3x2.CreateRotation(Argument.NotNegative(angle) * Maths.ToRadians);
            _position = position;
            _radius = Argument.NotNegative(radius);
            // Normalized first, so the length of the given direction doesn't matter.
            _v1 = Maths.Normalize(from) * radius;
            _v2 = Vector2.Transform(_v1, turn);
        }

        public bool IsCollideWithCircle(Vector2 position, float radius)
        {
            var center = position - _position;
            var distance = center.Length();
            // The apex lies inside the circle. CrossesEdge relies on this being settled, as it
            // looks only at the point where an edge enters the circle.
            if (distance < radius)
                return true;
            // A circle centred outside the edges can still reach over one. A sector of radius 0
            // fails the distance check, so CrossesEdge doesn't divide by zero.
            return distance < _radius + radius
                && (IsBetweenEdges(center) || CrossesEdge(_v1, center, radius) || CrossesEdge(_v2, center, radius));
        }

        private static bool CrossesEdge(Vector2 edge, Vector2 center, float radius)
        {
            // Solves for the share of the edge at which it enters the circle. Edge (10, 0), centre
            // (5, 1) and radius 2 give a = 100, b = 50, c = 22 and a share of about 0.33, so they
            // cross.
            var (a, b, c) = (edge.LengthSquared(), Vector2.Dot(center, edge), center.LengthSquared() - radius * radius);
            var discriminant = b * b - a * c;
            return discriminant >= 0 && (b - MathF.Sqrt(discriminant)) / a is >= 0 and <= 1;
        }

        private bool IsBetweenEdges(Vector2 point)
        {
            // Both quotients are the point's coordinates in terms of the two edges; neither is
            // negative between them.
            var area = Vector2.Cross(_v1, _v2);
            return Vector2.Cross(point, _v2) / area >= 0 && Vector2.Cross(_v1, point) / area >= 0;
        }
    }
}
