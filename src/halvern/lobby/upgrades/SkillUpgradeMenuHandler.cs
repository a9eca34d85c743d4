/*
 * Shows a skill or an enhancement with its icon, its texts and a model that a separate camera
 * films on a small stage. Skills and enhancements share one run of indexes, which GetUpgradeInfo
 * splits; OnSetItem then branches on the type it gets back. Both branches meet in ShowItem, which
 * loads icon and model, and their rows feed the table as well as the line about the next level.
 * OnInit prepares the camera, OnActive and OnShow switch the stage on in two steps, and OnDeactive
 * gives back what was loaded.
 */
using System;
using System.Collections.Generic;

namespace Halvern.LobbyNew;

using Engine;
using static StringTable;

/// <summary>Offers the next level of the selected battleship's skills, and after them of its enhancements.</summary>
public sealed partial class SkillUpgradeMenuHandler : GearUpgradeMenuHandler
{
    internal SceneObject _modelStage = null!;
    internal SceneObject _modelPivot = null!;
    internal Camera _modelCamera = null!;
    internal RawImage _skillIcon = null!;
    internal Text _skillName = null!;
    internal Text _skillLevel = null!;
    internal Group _skillDescriptionGroup = null!;
    internal Text _skillDescription = null!;

    /// <summary>
    /// The two paths tell what is loaded now, "" meaning nothing. They let LoadIcon and LoadModel
    /// skip work when the next item uses the same asset.
    /// </summary>
    private string _iconPath = "";
    private string _modelPath = "";
    private SceneObject? _model;

    public override int UpgradeItemCount => Player.Skills.Length + Player.Battleship.Enhances.Length;

    private protected override Group DescriptionGroup => _skillDescriptionGroup;

    public override (string NameId, UpgradeInfo Info) GetUpgradeInfo(int index)
    {
        var skills = Player.Skills;
        if (Checked(index) < skills.Length)
            return ("SkillUpgrade_" + skills[index].UniqueId, skills[index]);

        // Enhancements come after the skills: with three skills, index 3 is Enhances[0].
        var enhance = Player.Battleship.Enhances[index - skills.Length];
        return ("BattleshipEnhanceUpgrade_" + enhance.UniqueId, enhance);
    }

    /// <summary>
    /// Meant to run once, since a second call would widen or narrow the angle that the first one
    /// has already adjusted.
    /// </summary>
    public override void OnInit()
    {
        _modelStage.Active = false;

        // The camera sees as much from left to right on every screen.
        var slope = MathF.Tan(_modelCamera.FieldOfView / 2 * Maths.ToRadians) * Constants.CanvasReferenceAspect / _modelCamera.Aspect;
        // The tangent of half the angle grows as the screen gets narrower. At 60 degrees and half
        // the reference aspect, 0.577 becomes 1.155, which gives about 98 degrees; at the
        // reference aspect the angle stays.
        _modelCamera.FieldOfView = 2 * MathF.Atan(slope) / Maths.ToRadians;
    }

    public override void OnActive()
    {
        base.OnActive();
        (_modelStage.Active, _modelPivot.Active) = (true, false);
    }

    public override void OnShow()
    {
        // The model has to be active before the camera blinks on, or the camera would film an
        // empty stage.
        _modelPivot.Active = true;
        this.StartTask(Steps.Blink(isOn => _modelCamera.Enabled = isOn));
        base.OnShow();
    }

    public override void OnDeactive()
    {
        UnloadIcon();
        UnloadModel();
        _modelStage.Active = false;
    }

    public override void OnSetItem(int index, UpgradeAttributeWindow upgradeAttributes, UpgradeDescription upgradeDescription)
    {
        var info = GetUpgradeInfo(index).Info;
        // GetUpgradeInfo returns only these two types, which is what the cast relies on.
        var (rows, lines) = info is SkillInfo skill
            ? (ShowSkill(skill), AdditionalAttribute(skill))
            : (ShowEnhance((BattleshipEnhanceInfo)info), []);
        UpgradeRow.Show(upgradeAttributes, rows, lines);
        upgradeDescription.Set(DescribeNextLevel(index, rows));
    }

    private List<UpgradeRow> ShowSkill(SkillInfo skill)
    {
        var (data, next) = LevelsOf(skill);
        ShowItem("Skill", data, data.IconPath, data.ModelPath);
        return RowsOf(data, next);
    }

    private List<UpgradeRow> ShowEnhance(BattleshipEnhanceInfo enhance)
    {
        var (data, next) = LevelsOf(enhance);
        ShowItem("BattleshipEnhance", data, data.ThumbnailPath, data.ModelPath);
        return RowsOf(data, next);
    }

    private void ShowItem(string kind, UpgradeData data, string iconPath, string modelPath)
    {
        _skillName.Value = GetText($"{kind}_{data.UniqueId}");
        _skillLevel.Value = $"{data.UpgradeValue:00}";
        _skillDescription.Value = GetText($"{kind}Description_{data.UniqueId}");
        LoadIcon(iconPath + "Enable");
        LoadModel(modelPath);
    }

    private void LoadIcon(string iconPath)
    {
        if (Argument.NotEmpty(iconPath) == _iconPath)
            return;

        _skillIcon.Texture = GameResources.Require<Texture>(iconPath);
        // Noted after the texture is assigned, so if Require throws, the next call tries again.
        _iconPath = iconPath;
    }

    /// <summary>
    /// Texture and path are cleared together. If the path stayed, LoadIcon would take the icon for
    /// loaded and leave it blank.
    /// </summary>
    private void UnloadIcon()
    {
        if (_skillIcon.Texture is { } icon)
            Resources.Release(icon);
        (_skillIcon.Texture, _iconPath) = (null, "");
    }

    private void LoadModel(string modelPath)
    {
        if (Argument.NotEmpty(modelPath) == _modelPath)
            return;

        // The old model goes first, or two would stand on the pivot.
        UnloadModel();
        (_model, _modelPath) = (GameTemplates.Require(modelPath).Spawn(_modelPivot), modelPath);
    }

    private void UnloadModel()
    {
        _model?.Destroy();
        (_model, _modelPath) = (null, "");
    }
}
