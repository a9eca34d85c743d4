/*
 * Clones an object graph by reflection, so that a profile in play can change without touching the
 * one it came from. Copy chooses by runtime type and calls itself for what lies inside; CopyFields
 * takes the plain classes and hands each field back to Copy.
 */
using System;
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Halvern;

public sealed partial class PlayerManager
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Copies plain data with all that it holds, so that nothing is shared. The data may not form a cycle.</summary>
    public static T DeepCopy<T>(T obj) where T : class => (T)Copy(obj)!;

    private static object? Copy(object? source)
    {
        switch (source)
        {
            case null or string or ValueType:
                return source;
            // Arrays implement IList too, so they must be caught first: their size is fixed and
            // Add would throw.
            case Array array:
                var elements = (Array)array.Clone();
                for (var i = 0; i < elements.Length; i++)
                    elements.SetValue(Copy(elements.GetValue(i)), i);
                return elements;
            case IDictionary dictionary:
                var pairs = (IDictionary)Activator.CreateInstance(source.GetType())!;
                // Keys are shared with the source; only the values are copied.
                foreach (DictionaryEntry pair in dictionary)
                    pairs.Add(pair.Key, Copy(pair.Value));
                return pairs;
            case IList list:
                var items = (IList)Activator.CreateInstance(source.GetType())!;
                foreach (var item in list)
                    items.Add(Copy(item));
                return items;
            default:
                return CopyFields(source);
        }
    }

    private static object CopyFields(object source)
    {
        // No constructor runs, so a class without a parameterless one can be copied too.
        var copy = RuntimeHelpers.GetUninitializedObject(source.GetType());
        // DeclaredOnly hides the private fields of base types, so the loop climbs to reach them.
        for (var type = source.GetType(); type is not null; type = type.BaseType)
        {
            foreach (var field in type.GetFields(OwnFields))
                field.SetValue(copy, Copy(field.GetValue(source)));
        }
        return copy;
    }
}
