namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.Effects;

// How the player is shown where to look, and kept from clicking anywhere else.
public sealed partial class TutorialStageController
{
    /// <summary>Holds the panels.</summary>
    internal SceneObject _blind = null!;

    /// <summary>Left of the gap, above it, below it and right of it. They take clicks even when they are clear.</summary>
    internal Rectangle[] _BlindPanels = [];

    /// <summary>Dims what the panels leave open beside the bases.</summary>
    internal Image _TurretBlind = null!;

    /// <summary>Takes every click.</summary>
    internal SceneObject _blocker = null!;

    /// <summary>Lies on the first stone, which is no widget.</summary>
    internal Button _invisibleButton = null!;

    /// <summary>Around what is to be pressed.</summary>
    internal TutorialEffect _effect = null!;

    /// <summary>Around what is only to be looked at.</summary>
    internal TutorialEffect _effect1 = null!;

    internal Rectangle _turretButtonEffectPosition = null!;
    internal Rectangle _resumeButtonEffectPosition = null!;
    internal Rectangle _powerStoneIndicatorEffectPosition = null!;

    private Color _blindOriginColor;

    private static void Highlight(TutorialEffect effect, Component widget, float below = 0) => Highlight(effect, widget.SceneObject.Rectangle, below);

    /// <param name="effect">The frame.</param>
    /// <param name="place">The widget that it frames.</param>
    /// <param name="below">How far texts of the widget hang out of it.</param>
    private static void Highlight(TutorialEffect effect, Rectangle place, float below = 0)
    {
        var whole = place.Rect with { Y = place.Rect.Y - below, Height = place.Rect.Height + below };
        effect.Play(place.PointToWorld(new(whole.Center, 0)), whole.Size, isReverse: false);
    }

    private void Frame(Framing gap)
    {
        // The panels reach beyond the screen's edges.
        const int Beside = -500, Beyond = -300;
        var (width, height) = ((int)Camera.ViewSize.X, (int)Camera.ViewSize.Y);
        SetBlindPanel(0, Beside, Beyond, width - gap.Left, Beyond);
        SetBlindPanel(1, gap.UpperLeft, Beyond, width - gap.Right, gap.Top);
        SetBlindPanel(2, gap.LowerLeft, height - gap.Bottom, width - gap.Right, Beyond);
        SetBlindPanel(3, gap.Right, Beyond, Beside, Beyond);
    }

    /// <summary>The four numbers are the panel's distances from the screen's left, upper, right and lower edge.</summary>
    private void SetBlindPanel(int index, int posX, int posY, int width, int height) =>
        (_BlindPanels[index].OffsetMin, _BlindPanels[index].OffsetMax) = (new(posX, height), new(-width, -posY));

    private void SetBlindAlpha(Color color)
    {
        foreach (var panel in _BlindPanels)
            panel.SceneObject.Require<Image>().Color = color;
    }

    /// <summary>A gap in the blind, measured from the screen's lower left corner.</summary>
    internal readonly record struct Framing(int Left, int Right, int Bottom, int Top)
    {
        public static readonly Framing TurretButton = new(Left: 1678, Right: 1904, Bottom: 195, Top: 408);
        public static readonly Framing TurretList = new(Left: 156, Right: 520, Bottom: 52, Top: 230);

        /// <summary>It leaves a way open to the card, which can be dragged onto a base.</summary>
        public static readonly Framing TurretBases = new(Left: 231, Right: 1208, Bottom: 220, Top: 900) { UpperLeft = 712, LowerLeft = 450 };

        public static readonly Framing ResumeButton = new(Left: 832, Right: 1088, Bottom: 80, Top: 187);
        public static readonly Framing BattleArea = new(Left: 1171, Right: 1692, Bottom: 250, Top: 1038);
        public static readonly Framing StoneCounter = new(Left: 863, Right: 1057, Bottom: 935, Top: 1027);
        public static readonly Framing EnhanceText = new(Left: 26, Right: 286, Bottom: 339, Top: 468);
        public static readonly Framing EnhanceButton = new(Left: 26, Right: 286, Bottom: 429, Top: 592);
        public static readonly Framing SkillButton = new(Left: 1342, Right: 1518, Bottom: 30, Top: 211);
        public static readonly Framing Closed = EnhanceText with { Top = EnhanceText.Bottom };

        /// <summary>Where the panel above the gap begins.</summary>
        public int UpperLeft { get; init; } = Left;

        /// <summary>Where the panel below the gap begins.</summary>
        public int LowerLeft { get; init; } = Left;
    }
}
