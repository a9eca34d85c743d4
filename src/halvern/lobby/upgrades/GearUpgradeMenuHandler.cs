using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;
using static StringTable;

/// <summary>
/// What the menus of turrets, skills and bots share: a title in a frame that widens, a description below it, and a line
/// that lists what the next level changes.
/// </summary>
public abstract class GearUpgradeMenuHandler : UpgradeMenuHandler
{
    internal Image _titleOutline = null!;
    internal Group _titleGroup = null!;

    private Vector2? _outlineEnd;

    private protected abstract Group DescriptionGroup { get; }

    public override void OnActive()
    {
        _outlineEnd ??= _titleOutline.SceneObject.Rectangle.Size;
        _titleOutline.Alpha = _titleGroup.Alpha = DescriptionGroup.Alpha = 0;
    }

    public override void OnShow() => this.StartTask(OnShowFrameTask(_outlineEnd!.Value));

    /// <summary>The last level is followed by itself.</summary>
    private protected static (T Data, T Next) LevelsOf<T>(UpgradeInfo<T> info) where T : UpgradeData =>
        (info.Data!, info.ReachedMaxValue ? info.Data! : info.NextData!);

    private protected string DescribeNextLevel(int index, IEnumerable<UpgradeRow> rows)
    {
        var (nameId, info) = GetUpgradeInfo(index);
        if (!info.Upgradable)
            return MaxLevelText(index) ?? GetText("UpgradeMenu_NotEnoughResources");

        var changes = rows.Where(row => row.IsChanged).Select(row => $"{row.Name} : {row.NextValue}");
        return GetText("UpgradeMenu_Description", GetText(nameId), string.Join(", ", changes));
    }

    private IEnumerator OnShowFrameTask(Vector2 size)
    {
        yield return Steps.Wait(Reveal.Tick);
        yield return Steps.Open(_titleOutline, size with { X = _titleOutline.Sprite!.GetBorderSize().X }, size);
        this.StartTask(Steps.FadeIn(_titleGroup));
        yield return Steps.Wait();
        yield return Steps.FadeIn(DescriptionGroup);
    }
}
