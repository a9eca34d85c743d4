using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>Draws a particle that no sprite can show, such as a ring whose line keeps its width as it grows.</summary>
public interface IParticleShape
{
    /// <remarks>All in the world; the axes have length 1, and the size is the whole width.</remarks>
    void Draw(DrawList list, Material material, Vector3 center, Vector3 right, Vector3 up, float size, Color color);
}

/// <summary>
/// Many small sprites with a life of their own. Game rules ask whether a system still lives, so it runs the same
/// without a window. Whatever is done to one is done to those on active objects below it too.
/// </summary>
/// <remarks>Particles leave along the object's up axis and turn to the viewer. A spread of 0.2 varies a value by 20 % either way.</remarks>
public sealed class ParticleSystem : Renderer, ISimulated
{
    private static int _made;

    private readonly List<ParticleSystem> _family = [];

    // Its own: how long it lives must not hang on what else is shown.
    private readonly Dice _dice = new(++_made);
    private Particle[] _particles = [];
    private int _count;
    private State _state = State.Stopped;
    private bool _isPaused;
    private float _age;
    private float _owed;
    private int _nextBurst;
    private Vector3 _lastPosition;

    public ParticleSystem() => Material = Material.Additive;

    private enum State
    {
        Stopped,
        Playing,

        /// <summary>Nothing new comes; what lives runs out.</summary>
        Ending,
    }

    public Sprite? Sprite { get; set; }

    /// <summary>Takes the place of the sprite.</summary>
    public IParticleShape? Shape { get; set; }

    /// <summary>Whether particles lie as the object does, instead of turning to the viewer.</summary>
    public bool LiesWithObject { get; set; }

    /// <summary>Whether it plays as soon as it is switched on.</summary>
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Before the first particle.</summary>
    public float StartDelay { get; set; }

    /// <summary>How long it emits after the delay.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Whether it begins again after its duration.</summary>
    public bool Loops { get; set; } = true;

    /// <summary>Whether particles come while it plays.</summary>
    public bool Emits { get; set; } = true;

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>Particles that come at once, by the time since the delay; earlier ones first.</summary>
    public (float At, int Count)[] Bursts { get; set; } = [];

    public float StartLifetime { get; set; } = 1;

    public float LifetimeSpread { get; set; }

    /// <summary>The share of their life at which particles stop ageing for as long as the system plays; 0 is never.</summary>
    public float HoldsAt { get; set; }

    public float StartSize { get; set; } = 10;

    public float SizeSpread { get; set; }

    public float StartSpeed { get; set; }

    public float SpeedSpread { get; set; }

    /// <summary>How far directions differ, in degrees; 360 is all around.</summary>
    public float Cone { get; set; }

    /// <summary>They start anywhere within this distance.</summary>
    public float Radius { get; set; }

    /// <summary>Whether they start all around at <see cref="Radius"/> instead, and fall to the middle faster and faster. They arrive as they die.</summary>
    public bool RunsInward { get; set; }

    /// <summary>The share of the speed that is lost in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Whether each starts turned anyhow.</summary>
    public bool IsTurnedAnyhow { get; set; }

    /// <summary>Degrees a second, either way.</summary>
    public float Spin { get; set; }

    /// <summary>Degrees a second, counter-clockwise, for all alike.</summary>
    public float SharedSpin { get; set; }

    /// <summary>Whether particles stay where they are when the object moves on.</summary>
    public bool StaysBehind { get; set; }

    /// <summary>Stretched particles lie along their way, this much longer for each unit of speed.</summary>
    public float Stretch { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Multiplies the colour over a particle's life, 0 to 1.</summary>
    public ColorRamp? ColorOverLife { get; set; }

    /// <summary>Multiplies the size over a particle's life, 0 to 1.</summary>
    public Curve? SizeOverLife { get; set; }

    public int Count => _count;

    public bool IsPlaying => _state == State.Playing && !_isPaused;

    /// <summary>Whether nothing comes any more and nothing is left.</summary>
    public bool IsStopped => _count == 0 && _state != State.Playing;

    internal override Texture? MainTexture => Sprite?.Texture;

    protected override Bounds LocalBounds => new(default, new(Radius + StartSize + StartSpeed * StartLifetime));

    /// <summary>Starts from the beginning, or goes on after a pause.</summary>
    public void Play() => ForFamily(static system => system.Begin());

    public void Pause() => ForFamily(static system => system._isPaused = true);

    /// <summary>Lets nothing new come; what lives runs out.</summary>
    public void Stop() => ForFamily(static system => system._state = State.Ending);

    public void StopAndClear() => ForFamily(static system => system.Clear());

    /// <summary>Moves it on by hand, as far as this time goes; it doesn't start again. Also while it is paused.</summary>
    public void Advance(float seconds)
    {
        CollectFamily();
        foreach (var system in _family)
            system.MoveOn(seconds);
    }

    public override void Draw(DrawList list)
    {
        if (_count == 0)
            return;

        var (right, up) = LiesWithObject ? (Transform.Right, Transform.Up) : (list.View.Right, list.View.Up);
        var toWorld = StaysBehind ? Matrix4x4.Identity : Transform.ToWorld;
        var scale = StaysBehind ? 1 : Transform.Scale.X;
        foreach (ref readonly var particle in _particles.AsSpan(0, _count))
        {
            var life = particle.Age / particle.Lifetime;
            var size = particle.Size * scale * (SizeOverLife?.Evaluate(life) ?? 1);
            var color = ColorOverLife is { } ramp ? Color * ramp.Evaluate(life) : Color;
            if (size <= 0 || color.A <= 0)
                continue;

            var center = Vector3.Transform(particle.Position, toWorld);
            var (sin, cos) = MathF.SinCos(particle.Turned * Maths.ToRadians);
            var (x, y) = (right * cos + up * sin, up * cos - right * sin);
            var longer = 0f;
            if (Stretch > 0)
            {
                var way = Vector3.TransformNormal(particle.Velocity, toWorld);
                y = Maths.Normalize(way);
                x = Maths.Normalize(Vector3.Cross(y, Vector3.Cross(right, up)));
                longer = way.Length() * Stretch;
            }

            if (Shape is { } shape)
                shape.Draw(list, Material, center, x, y, size, color);
            else if (Sprite is { } sprite)
                DrawSprite(list, sprite, center, x, y, size, longer, color);
        }
    }

    /// <summary>Each run throws the same dice.</summary>
    internal static void Reset() => _made = 0;

    void ISimulated.Simulate(float seconds)
    {
        if (!_isPaused)
            MoveOn(seconds);
    }

    protected override void OnCreated()
    {
        var most = (int)MathF.Ceiling(Rate * StartLifetime * (1 + LifetimeSpread));
        foreach (var burst in Bursts)
            most += burst.Count;
        Array.Resize(ref _particles, Math.Max(_count, most));
    }

    protected override void OnEnabled()
    {
        Rendering.Simulated.Add(this);
        if (PlaysAtOnce)
            Begin();
    }

    protected override void OnDisabled()
    {
        Rendering.Simulated.Remove(this);
        Clear();
    }

    private void DrawSprite(DrawList list, Sprite sprite, Vector3 center, Vector3 x, Vector3 y, float size, float longer, Color32 color)
    {
        var area = sprite.OuterArea;
        var half = (sprite.Size + new Vector2(2 * sprite.Margin)) / (2 * MathF.Max(sprite.Size.X, sprite.Size.Y)) * size;
        (x, y) = (x * half.X, y * (half.Y + longer / 2));
        list.AddQuads(Material, sprite.Texture,
        [
            new(center - x - y, new(area.X, area.Y + area.Height), color),
            new(center - x + y, new(area.X, area.Y), color),
            new(center + x + y, new(area.X + area.Width, area.Y), color),
            new(center + x - y, new(area.X + area.Width, area.Y + area.Height), color),
        ]);
    }

    private void Begin()
    {
        // Nothing would move it on, so it would never end.
        if (!Enabled)
            return;
        var goesOn = _state == State.Playing || _isPaused && _count > 0;
        _isPaused = false;
        if (goesOn)
            return;
        (_age, _owed, _nextBurst) = (0, 0, 0);
        _state = State.Playing;
    }

    private void Clear() => (_state, _isPaused, _count) = (State.Stopped, false, 0);

    private void ForFamily(Action<ParticleSystem> call)
    {
        CollectFamily();
        foreach (var system in _family)
            call(system);
    }

    private void CollectFamily()
    {
        _family.Clear();
        SceneObject.FindAll(_family, onlyActive: true);
    }

    private void MoveOn(float seconds)
    {
        // Whoever starts it may have moved it there in the same frame.
        if (_age == 0)
            _lastPosition = Transform.Position;
        Age(seconds);
        if (_state == State.Playing)
            Emit(seconds);
        _lastPosition = Transform.Position;
    }

    private void Age(float seconds)
    {
        var kept = 0;
        var slower = MathF.Max(0, 1 - Drag * seconds);
        for (var i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            var hold = HoldsAt * particle.Lifetime;
            var isHeld = _state == State.Playing && HoldsAt > 0 && particle.Age <= hold;
            particle.Age = isHeld ? MathF.Min(particle.Age + seconds, hold) : particle.Age + seconds;
            if (particle.Age >= particle.Lifetime)
                continue;
            particle.Move(seconds);
            particle.Velocity *= slower;
            particle.Turned += particle.Spin * seconds;
            _particles[kept++] = particle;
        }
        _count = kept;
    }

    private void Emit(float seconds)
    {
        var before = _age - StartDelay;
        _age += seconds;
        var now = _age - StartDelay;
        if (now <= 0)
            return;

        if (Emits)
        {
            _owed += Rate * (MathF.Min(now, Loops ? now : Duration) - MathF.Max(before, 0));
            for (; _owed >= 1; _owed--)
                Add(seconds, inCone: _dice.Value);
        }
        for (; _nextBurst < Bursts.Length && Bursts[_nextBurst].At <= now; _nextBurst++)
        {
            // Each has a slice of the cone to itself: a few that are thrown anyhow would clump.
            var count = Bursts[_nextBurst].Count;
            for (var i = 0; i < count && Emits; i++)
                Add(0, inCone: (i + _dice.Value) / count);
        }

        if (now < Duration)
            return;
        if (Loops)
            (_age, _nextBurst) = (StartDelay + (Duration > 0 ? now % Duration : 0), 0);
        else
            _state = State.Ending;
    }

    /// <param name="frameSeconds">The frame in which it came: it starts somewhere along the way that the object went in it.</param>
    /// <param name="inCone">Its direction, from one edge of the cone (0) to the other (1).</param>
    private void Add(float frameSeconds, float inCone)
    {
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Max(4, _count * 2));

        var share = _dice.Value;
        var direction = Maths.Direction((inCone - 0.5f) * Cone);
        var particle = new Particle
        {
            Position = new(_dice.InDisc() * Radius, 0),
            Velocity = new(direction * Vary(StartSpeed, SpeedSpread), 0),
            Lifetime = MathF.Max(0.001f, Vary(StartLifetime, LifetimeSpread)),
            Size = Vary(StartSize, SizeSpread),
            Turned = IsTurnedAnyhow ? _dice.Value * 360 : 0,
            Spin = SharedSpin + Spin * _dice.Between(-1f, 1f),
            Age = share * frameSeconds,
        };
        if (RunsInward)
        {
            particle.Position = new(Maths.Direction(inCone * 360) * Radius, 0);
            particle.Pull = particle.Position * (-2 / (particle.Lifetime * particle.Lifetime));
        }
        if (StaysBehind)
        {
            var toWorld = Transform.ToWorld;
            particle.Position = Vector3.Transform(particle.Position, toWorld) + (_lastPosition - Transform.Position) * share;
            particle.Velocity = Vector3.TransformNormal(particle.Velocity, toWorld);
            particle.Pull = Vector3.TransformNormal(particle.Pull, toWorld);
            particle.Size *= Transform.Scale.X;
        }
        particle.Move(particle.Age);
        _particles[_count++] = particle;
    }

    private float Vary(float value, float spread) => value * (1 + spread * _dice.Between(-1f, 1f));

    private struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public Vector3 Pull;
        public float Age;
        public float Lifetime;
        public float Size;
        public float Turned;
        public float Spin;

        public void Move(float seconds)
        {
            Position += (Velocity + Pull * (seconds / 2)) * seconds;
            Velocity += Pull * seconds;
        }
    }
}
