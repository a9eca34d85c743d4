using System;
using System.Collections;
using System.Collections.Generic;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>The panel of an upgrade menu that lists the values of the selected item, and below them what else it does.</summary>
public sealed class UpgradeAttributeWindow : Component
{
    private const float OpenHeight = 448;
    private const float OpenSeconds = 0.8f;

    internal VerticalLayout _attributeGroup = null!;
    internal Template _attributeTemplate = null!;
    internal VerticalLayout _additionalAttributeGroup = null!;
    internal Template _additionalAttributeTemplate = null!;

    private readonly List<UpgradeAttribute> _activeAttributes = [];
    private readonly Stack<UpgradeAttribute> _freeAttributes = [];
    private readonly List<AdditionalAttribute> _activeAdditionalAttributes = [];
    private readonly Stack<AdditionalAttribute> _freeAdditionalAttributes = [];
    private ShowState _state;
    private float? _heightStart;

    /// <summary>Makes a list of rows as long as asked. Rows that are too many are hidden and kept for later.</summary>
    public static void AdjustItemCount<T>(LayoutGroup group, Template template, List<T> activeList, Stack<T> freeStack, int count)
        where T : Component
    {
        while (activeList.Count < count)
        {
            if (!freeStack.TryPop(out var item))
                item = template.Spawn(group.SceneObject).Require<T>();
            item.SceneObject.Active = true;
            item.SceneObject.MoveToBack();
            activeList.Add(item);
        }

        foreach (var item in activeList[count..])
        {
            item.SceneObject.Active = false;
            freeStack.Push(item);
        }
        activeList.RemoveRange(count, activeList.Count - count);
    }

    /// <summary>Replaces rows and lines; a panel that is shown reveals them anew.</summary>
    public void Set(IReadOnlyList<(string Name, string Value, bool IsHighlighted)> values, IReadOnlyList<string>? additionalValues)
    {
        ArgumentNullException.ThrowIfNull(values);
        AdjustItemCount(_attributeGroup, _attributeTemplate, _activeAttributes, _freeAttributes, values.Count);
        for (var i = 0; i < values.Count; i++)
            _activeAttributes[i].Set(values[i].Name, values[i].Value, values[i].IsHighlighted);

        additionalValues ??= [];
        AdjustItemCount(
            _additionalAttributeGroup, _additionalAttributeTemplate, _activeAdditionalAttributes, _freeAdditionalAttributes, additionalValues.Count);
        for (var i = 0; i < additionalValues.Count; i++)
            _activeAdditionalAttributes[i].Set(additionalValues[i]);

        ShowAttributes();
    }

    public void Show()
    {
        if (_state != ShowState.Inactive)
            return;

        _heightStart ??= SceneObject.Rectangle.Height;
        _state = ShowState.Activating;
        this.StartTask(ShowFrameTask());
    }

    /// <summary>Lets the panel grow and its rows appear again, once it is shown.</summary>
    public void ShowAttributes()
    {
        if (_state != ShowState.Active)
            return;

        this.StopTasks();
        SetOpening(0);
        if (_activeAttributes.Count > 0)
            this.StartTask(Reveal.OnGameTime.To(SetOpening, OpenSeconds, EasingFunctionType.ExpoOut));
        this.StartTask(AttributeLine.ShowInTurn([.. _activeAttributes, .. _activeAdditionalAttributes], Reveal.OnGameTime));
    }

    // A panel that is filled before it first appears has its rows already.
    protected override void OnCreated() =>
        AdjustItemCount(_attributeGroup, _attributeTemplate, _activeAttributes, _freeAttributes, Math.Max(1, _activeAttributes.Count));

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    private IEnumerator ShowFrameTask()
    {
        ShowGroups(false);
        SetOpening(0);
        yield return Reveal.OnGameTime.Wait();
        ShowGroups(true);
        _state = ShowState.Active;
        ShowAttributes();
    }

    private void ShowGroups(bool areShown) => _attributeGroup.SceneObject.Active = _additionalAttributeGroup.SceneObject.Active = areShown;

    private void SetOpening(float share) => SceneObject.Rectangle.Height = float.Lerp(_heightStart!.Value, OpenHeight, share);
}
