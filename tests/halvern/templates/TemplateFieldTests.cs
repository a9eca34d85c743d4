using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class TemplateFieldTests : EngineTest
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly NullabilityInfoContext _nullability = new();
    private readonly HashSet<Template> _known = [];
    private readonly SortedSet<string> _forgotten = [];

    /// <summary>What a template must set is declared as <c>= null!</c>, which no compiler minds.</summary>
    [Fact]
    public void Templates_and_scenes_set_every_field_that_their_components_rely_on()
    {
        foreach (var table in GameTables.All)
            Assert.True(table.Load(""), table.Name);
        foreach (var path in Template.Paths.Except(Marked<TemplateAttribute>(GetType().Assembly).Select(factory => factory.Mark.Path)))
            Check(Template.At(path)!);
        foreach (var (scene, _) in Marked<SceneAttribute>(typeof(GameAssembly).Assembly))
            Check((IEnumerable<SceneObject>)scene.Invoke(null, null)!);
        Assert.Empty(_forgotten);
    }

    private static IEnumerable<(MethodInfo Method, T Mark)> Marked<T>(Assembly assembly) where T : System.Attribute =>
        from type in assembly.GetTypes()
        from method in type.GetMethods(Own)
        let mark = method.GetCustomAttribute<T>()
        where mark is not null
        select (method, mark);

    private void Check(Template template)
    {
        if (_known.Add(template))
            Check([template.New()]);
    }

    private void Check(IEnumerable<SceneObject> roots)
    {
        foreach (var component in roots.SelectMany(root => root.FindAll<Component>()))
            for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
                foreach (var field in type.GetFields(Own).Where(field => field is { IsAssembly: true, IsStatic: false, FieldType.IsValueType: false }))
                {
                    var value = field.GetValue(component);
                    if (value is Template template)
                        Check(template);
                    else if (value is null && _nullability.Create(field).ReadState == NullabilityState.NotNull)
                        _forgotten.Add($"{type.Name}.{field.Name}");
                }
    }
}
