using System;
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

public sealed partial class MissionMenu
{
    /// <summary>A chapter as the wheel shows it. Its index counts from 0.</summary>
    internal sealed record ChapterInfo(bool IsExtra, int Difficulty, int Index, Sprite? Inactive, Sprite? Active);

    /// <summary>Where a slot stands on the wheel, and the alpha of its two pictures.</summary>
    internal readonly record struct Pose(float Y, float Scale, float Inactive, float Active)
    {
        public Pose Towards(Pose end, float t) =>
            new(float.Lerp(Y, end.Y, t), float.Lerp(Scale, end.Scale, t), float.Lerp(Inactive, end.Inactive, t), float.Lerp(Active, end.Active, t));
    }

    /// <summary>A slot of the wheel: the veiled picture of a chapter, and the bright one over it.</summary>
    internal sealed class Chapter
    {
        internal required Rectangle _rect;
        internal required Image _inactive;
        internal required Image _active;

        private ChapterInfo _info = null!;

        public int Index => _info.Index;

        public int Difficulty => _info.Difficulty;

        public bool IsExtra => _info.IsExtra;

        /// <summary>Whether the player has come this far.</summary>
        public bool IsClearedOrProgressing => Array.FindLastIndex(Player.CurrentChapters(IsExtra), chapter => chapter.IsCleared) + 1 >= Index;

        public Pose Pose
        {
            get => new(_rect.Y, _rect.LocalScale.X, _inactive.Alpha, _active.Alpha);
            set => (_rect.Y, _rect.LocalScale, _inactive.Alpha, _active.Alpha) = (value.Y, new(value.Scale), value.Inactive, value.Active);
        }

        public void Set(ChapterInfo info) => (_info, _inactive.Sprite, _active.Sprite) = (info, info.Inactive, info.Active);

        public void Hide() => _inactive.Alpha = _active.Alpha = 0;

        // The last of the siblings is drawn on top.
        public void LayOnTop() => _rect.SceneObject.MoveToBack();

        public void LayBeneath() => _rect.SceneObject.MoveToFront();

        public IEnumerator MoveTo(Pose end, float seconds, EasingFunctionType easing)
        {
            var start = Pose;
            return FrameTasks.To(t => Pose = start.Towards(end, t), seconds, easing);
        }
    }
}
