/*
 * Sets a group's Alpha by a method call, passing the value on unchanged.
 */
using Engine;

namespace Tarn;

public static class UIGroupExtensionMethods
{
    public static void SetAlpha(this Group group, float value) => group.Alpha = value;
}
