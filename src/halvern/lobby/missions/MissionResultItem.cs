/*
 * Shows the rank marks and best time of a mission and animates changes to them. Until the entrance
 * is over, Set only stores what it is given; after that it also starts a fade or a count-in,
 * depending on whether the previous and the new mission are cleared. Show plays the entrance and
 * then sets the state to Active.
 */
using System;
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>The best rank and time of a cleared mission, below its button.</summary>
public sealed class MissionResultItem : Component
{
    internal Image _background = null!;
    internal Text _rankTitle = null!;
    internal Image[] _rankBackgrounds = [];
    internal Image[] _ranks = [];
    internal Image _line = null!;
    internal Text _bestTimeTitle = null!;
    internal Text _bestTime = null!;

    private ShowState _state;
    private bool _isCleared;

    public void Init()
    {
        _rankTitle.Value = StringTable.GetText("MissionMenu_Rank");
        _bestTimeTitle.Value = StringTable.GetText("MissionMenu_BestTime");
    }

    public void Set(bool isCleared, int rank, float bestTime)
    {
        // A panel that fades out keeps what it showed.
        if (isCleared)
        {
            ShowRank(rank, alpha: 1);
            _bestTime.Value = TimeTexts.OfMission(bestTime);
        }

        if (_state == ShowState.Active)
        {
            // An older fade would go on writing the same alphas.
            this.StopTasks();
            // _isCleared still holds the previous value here. From cleared to cleared only the
            // marks and the time come in anew; otherwise the whole panel fades from its present
            // alpha.
            this.StartTask(isCleared && _isCleared ? CountInFrameTask(rank) : FadeFrameTask(_background.Alpha, isCleared ? 1 : 0));
        }
        _isCleared = isCleared;
    }

    public void Show()
    {
        if (_state.TryActivate())
            this.StartTask(ShowFrameTask());
    }

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    private void ShowRank(int rank, float alpha)
    {
        // Rank 2 lights the marks 0 and 1 and darkens the rest.
        for (var i = 0; i < _ranks.Length; i++)
            _ranks[i].Alpha = i < rank ? alpha : 0;
    }

    private IEnumerator ShowFrameTask()
    {
        yield return FadeFrameTask(0, _isCleared ? 1 : 0);
        _state = ShowState.Active;
    }

    /// <summary>
    /// The assignment hands t on, so the time and the marks share one alpha.
    /// </summary>
    private IEnumerator CountInFrameTask(int rank) => FrameTasks.To(t => ShowRank(rank, _bestTime.Alpha = t), Reveal.Interval);

    private IEnumerator FadeFrameTask(float from, float to)
    {
        Graphic[] parts = [_background, _rankTitle, .. _rankBackgrounds, _line, _bestTimeTitle, _bestTime];
        // Taken when the fade is created, so ShowRank has to run before it. Marks of 1, 1, 0
        // become 0.5, 0.5, 0 at half alpha, and unearned ones stay dark.
        var marks = Array.ConvertAll(_ranks, mark => mark.Alpha);
        return FrameTasks.To(Fade, Reveal.Interval, from, to);

        void Fade(float alpha)
        {
            foreach (var part in parts)
                part.Alpha = alpha;
            for (var i = 0; i < marks.Length; i++)
                _ranks[i].Alpha = alpha * marks[i];
        }
    }
}
