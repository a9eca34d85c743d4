/*
 * Builds a screen of buttons by reflection over the members of DebugOptions that bear its
 * DisplayName attribute. Methods become buttons that run them, properties become buttons that step
 * to the next value. A click on a property runs its setter, which raises PropertyChanged, and
 * Refresh then rewrites the labels held in _shown. A new option therefore needs only its
 * attributes, and a setter that raises the event.
 */
using System;
using System.Collections.Generic;
using System.ComponentModel;
using System.Linq;
using System.Reflection;

namespace Halvern;

using Engine;
using Halvern.Templates;

/// <summary>Shows the debug options in a column for each category. F1 opens and closes it, in debug builds only.</summary>
internal sealed class DebugConsole : Component
{
    private const float ColumnWidth = 560;
    private const float RowHeight = 64;

    private readonly List<(PropertyInfo Option, Text Label)> _shown = [];
    private SceneObject? _screen;

    internal SceneObject Screen()
    {
        // Row fills the list again, so labels of an earlier screen must not stay in it.
        _shown.Clear();
        // Rows are sorted before grouping, and GroupBy keeps that order within each category.
        var columns = typeof(DebugOptions).GetMembers()
            .Where(member => member.IsDefined(typeof(DebugOptions.DisplayNameAttribute)))
            .OrderBy(member => member.GetCustomAttribute<DebugOptions.SortAttribute>()?.Priority ?? 0)
            .GroupBy(member => member.GetCustomAttribute<CategoryAttribute>()?.Category ?? "General")
            .OrderBy(category => category.Key)
            .ToArray();
        // The longest column sets the height: five rows give 5 * 64 + 140 = 460.
        var height = columns.Max(category => category.Count()) * RowHeight + 140;
        var screen = new SceneObject("Screen", Place.Screen(), new Canvas(order: 1000))
        {
            Children = [Frames.Window(Place.Center(columns.Length * ColumnWidth + 40, height), [.. columns.SelectMany(Column)])],
        };
        Refresh(DebugOptions.Current, "");
        return screen;
    }

    protected override void OnCreated() => DebugOptions.Current.PropertyChanged += Refresh;

    protected override void OnFrame(float seconds)
    {
        if (!Input.WasPressed(Key.F1))
            return;
        if (_screen.Exists())
            _screen.Destroy();
        else
            _screen = Screen().AddToScene(SceneObject);
    }

    /// <summary>
    /// DebugOptions.Current is static and outlives this component, so its event would otherwise go
    /// on calling Refresh here.
    /// </summary>
    protected override void OnDestroyed() => DebugOptions.Current.PropertyChanged -= Refresh;

    [ApplicationLoad]
    private static void Create()
    {
        if (Application.IsDebugBuild)
            new SceneObject("DebugConsole") { Components = [new DebugConsole()] }.AddToScene().Keep();
    }

    private static string NameOf(MemberInfo option) => option.GetCustomAttribute<DebugOptions.DisplayNameAttribute>()!.DisplayName;

    private IEnumerable<SceneObject> Column(IGrouping<string, MemberInfo> category, int index)
    {
        var x = 40 + index * ColumnWidth;
        return category
            .Select((option, row) => Row(option, Place.TopLeft(x, 100 + row * RowHeight, ColumnWidth - 40, RowHeight - 10)))
            .Prepend(Texts.Heading(category.Key, Place.TopLeft(x, 36, ColumnWidth - 40, 40)));
    }

    private SceneObject Row(MemberInfo option, Rectangle place)
    {
        // The delegate is an Action, so an option that is a method must take no parameters and
        // return nothing.
        if (option is MethodInfo action)
            return Buttons.Glass(NameOf(option), place, action.CreateDelegate<Action>(DebugOptions.Current));

        var property = (PropertyInfo)option;
        var button = Buttons.Glass(NameOf(option), place, () => property.SetValue(DebugOptions.Current, Next(property.GetValue(DebugOptions.Current)!)));
        _shown.Add((property, Buttons.LabelOf(button)));
        return button;
    }

    private void Refresh(object sender, string propertyName)
    {
        // The changed property's name isn't used: all the labels are written anew.
        foreach (var (option, label) in _shown)
            label.Value = $"{NameOf(option)}: {option.GetValue(sender)}";
    }

    /// <summary>
    /// Takes a bool or an enum value; Enum.GetValues throws for other types. The last of four
    /// values has index 3, and (3 + 1) % 4 leads back to the first.
    /// </summary>
    private static object Next(object value)
    {
        if (value is bool isOn)
            return !isOn;
        var values = Enum.GetValues(value.GetType());
        return values.GetValue((Array.IndexOf(values, value) + 1) % values.Length)!;
    }
}
