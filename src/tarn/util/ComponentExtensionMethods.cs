/*
 * Wraps the Enabled property of a component in a pair of extension methods.
 */
using Engine;

namespace Tarn;

public static class ComponentExtensionMethods
{
    public static void SetEnabled(this Component component, bool enabled) => component.Enabled = enabled;

    public static bool GetEnabled(this Component component) => component.Enabled;
}
