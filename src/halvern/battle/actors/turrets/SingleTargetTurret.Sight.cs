/*
 * Works out where a turret must point to hit a moving target, and whether it has pointed there
 * long enough to fire. The static methods hold the geometry; Sight applies them to the turret's
 * current target and keeps the result. Start needs a target and makes the first aim. After that
 * AimTarget refreshes the aim point, and Update compares the gun's line with it and counts the
 * time, so Update judges by the latest AimTarget.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Tarn;

public abstract partial class SingleTargetTurret
{
    /// <summary>When a shot that leaves the origin now can meet a target that keeps its course.</summary>
    /// <returns>Whether it can at all.</returns>
    public static bool CalculateAimPosition(Vector2 relativePosition, Vector2 relativeVelocity, float projectileVelocity, out float t)
    {
        // Target and shot meet when the target's distance equals the shot's speed times t, which
        // is a quadratic in t. Position (100, 0), velocity (0, 30) and speed 50 give a = -1600, b
        // = 0, c = 10000 and t = 2.5: the target is then at (100, 75), 125 away, as is the shot.
        var a = relativeVelocity.LengthSquared() - projectileVelocity * projectileVelocity;
        var b = 2 * Vector2.Dot(relativeVelocity, relativePosition);
        var c = relativePosition.LengthSquared();
        var discriminant = b * b - 4 * a * c;

        // This form of the root stays finite when shot and target are equally fast.
        t = discriminant > 0 ? 2 * c / (MathF.Sqrt(discriminant) - b) : 0;
        // Rejects a meeting in the past, and the infinite time of a target that flees as fast as
        // the shot.
        return float.IsFinite(t) && t > 0;
    }

    /// <summary>Whether a ray, whose direction has length 1, passes a point ahead within a radius.</summary>
    public static bool IsTargetInSight(Vector2 sightPosition, Vector2 sightDirection, Vector2 aimPosition, float targetRadius)
    {
        // Splits the way to the point into a part along the ray and a part across it; the part
        // across is the miss distance.
        var toAim = aimPosition - sightPosition;
        var ahead = Vector2.Dot(sightDirection, toAim);
        return ahead > 0 && (toAim - sightDirection * ahead).LengthSquared() <= targetRadius * targetRadius;
    }

    /// <summary>The same for the ray from a position through the sight, and the size of a collider.</summary>
    public static bool IsTargetInSight(Vector3 position, Vector3 sightPosition, Vector3 aimPosition, Collider target) => IsTargetInSight(
        position.AsVector2(), Maths.Normalize((sightPosition - position).AsVector2()), aimPosition.AsVector2(), GetTargetApproxRadius(target));

    public static float GetTargetApproxRadius(Collider target)
    {
        // A rough circle for a box: extents of 30 and 10 give 20.
        var extents = target.Bounds.Extents;
        return (extents.X + extents.Y) / 2;
    }

    /// <summary>
    /// A collider without a body counts as standing still.
    /// </summary>
    private static Vector2 VelocityOf(Collider collider) => collider.Body?.Velocity ?? Vector2.Zero;

    /// <summary>Works out where to aim, and how long the gun has pointed there.</summary>
    private sealed class Sight(SingleTargetTurret turret)
    {
        private Stage _stage = Stage.Stopped;
        private float _trackedElapsedtime;

        /// <summary>
        /// Stopped makes Update idle, Searching means the gun's line misses the aim point, and
        /// Locked means it met it at the last Update.
        /// </summary>
        private enum Stage
        {
            Stopped,
            Searching,
            Locked,
        }

        public Vector2 AimPosition { get; private set; }

        public bool CanAim { get; private set; }

        /// <summary>
        /// Being locked isn't enough: the lock must have lasted the turret's tracking time without
        /// a break.
        /// </summary>
        public bool CanFire => _stage == Stage.Locked && _trackedElapsedtime >= turret._trackTimeForFire;

        /// <summary>The mean of the muzzles, brought down to the turret's own plane.</summary>
        private Vector3 SightPosition =>
            turret.Transform.PointToWorld(turret.Transform.PointToLocal(turret.TurretProjectileLauncher.SightPosition) with { Z = 0 });

        public void Start()
        {
            _stage = Stage.Searching;
            _trackedElapsedtime = 0;
            AimTarget();
        }

        public void Stop() => _stage = Stage.Stopped;

        public void AimTarget()
        {
            var target = turret.CurrentTarget!;
            var speed = turret.ProjectileData.MuzzleSpeed;
            // Stays the aim point if the shot hits at once, prediction is off or no meeting is
            // possible.
            AimPosition = target.Bounds.Center.AsVector2();
            CanAim = true;
            if (speed > 0 && turret._predictedFire)
            {
                var muzzle = turret.TurretProjectileLauncher.SightPosition.AsVector2();
                CanAim = CalculateAimPosition(AimPosition - muzzle, VelocityOf(target), speed, out var seconds);
                if (CanAim)
                    AimPosition += VelocityOf(target) * seconds;
            }

            // Checked after the lead is added, since a target outside the radius may be led into
            // it.
            if (Vector2.Distance(AimPosition, turret.Transform.Position.AsVector2()) <= turret._minAimRadius)
                CanAim = false;
        }

        public void Update(float seconds)
        {
            if (_stage == Stage.Stopped)
                return;

            // The first update in sight only locks, at time 0; later ones add their seconds. With
            // a tracking time of 0.1 and steps of 0.04, CanFire turns true on the fourth. The time
            // must be set before the stage, as it reads the old one.
            var isInSight = CanAim && IsTargetInSight();
            _trackedElapsedtime = isInSight && _stage == Stage.Locked ? _trackedElapsedtime + seconds : 0;
            _stage = isInSight ? Stage.Locked : Stage.Searching;
        }

        public void DrawDebug(Vector3 target)
        {
            var (position, aim) = (turret.Transform.Position, new Vector3(AimPosition, 0));
            var size = DebugDrawUtils.GetHandleSize(target);
            for (var heading = 0; heading < 360; heading += 90)
            {
                var outward = new Vector3(Maths.Direction(heading) * size, 0);
                DebugDraw.Line(target + outward * 0.15f, target + outward * 0.225f, DebugMarks.Red);
            }

            DebugMarks.Cross(aim, 0.15f * size, DebugMarks.Red);

            // Green tells only that the gun's line meets the aim point; CanAim may still be false.
            var lineOfFire = IsTargetInSight() ? DebugMarks.Green : DebugMarks.Yellow;
            var range = turret.TurretStat.SightRange.Current;
            DebugDraw.Line(position, position + Maths.Normalize(aim - position) * range, DebugMarks.Red);
            DebugDraw.Line(position, position + Maths.Normalize(SightPosition - position) * range, lineOfFire);
        }

        private bool IsTargetInSight() =>
            SingleTargetTurret.IsTargetInSight(turret.Transform.Position, SightPosition, new Vector3(AimPosition, 0), turret.CurrentTarget!);
    }
}
