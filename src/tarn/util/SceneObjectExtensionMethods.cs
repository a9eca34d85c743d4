/*
 * Adds component lookup, copying and layer changes to scene objects. Copies are made from the
 * object's template, not from its present state; Duplicate then carries over the placement alone.
 * Layer changes walk down the tree from the object itself.
 */
using System;
using System.Numerics;
using Engine;

namespace Tarn;

public static class SceneObjectExtensionMethods
{
    extension(SceneObject sceneObject)
    {
        // Add runs only when Find gives null, so repeated calls reuse the component found.
        public T GetOrAddComponent<T>()
            where T : Component, new() =>
            sceneObject.Find<T>() ?? sceneObject.Add<T>();

        /// <summary>Another copy of the template that made this object.</summary>
        public SceneObject Instantiate() => GetTemplate(sceneObject).Spawn();

        public SceneObject Instantiate(Vector3 position, Quaternion rotation) =>
            GetTemplate(sceneObject).Spawn(position, rotation);

        /// <summary>Another copy beside this object, placed as this one is now.</summary>
        /// <param name="keepWorldPlacement">Whether the copy takes the local values as its place in the world.</param>
        public SceneObject Duplicate(bool keepWorldPlacement)
        {
            // Changes made to this object since it was spawned are not in the copy, apart from the
            // placement copied next. That must come before SetParent, which is handed the local
            // values to interpret.
            var copy = GetTemplate(sceneObject).New();
            CopyPlacement(sceneObject.Transform, copy.Transform);
            if (sceneObject.Parent is null)
                return copy.AddToScene();

            copy.SetParent(sceneObject.Parent, keepWorldPlacement);
            return copy;
        }

        public void SetLayerRecursively(int layer) => sceneObject.Transform.SetChildLayerRecursively(layer);

        // The name is looked up once, and the number is then used for the whole tree.
        public void SetLayerRecursively(string layerName) => sceneObject.SetLayerRecursively(Layers.Number(layerName));
    }

    public static void SetChildLayerRecursively(this Transform transform, int layer)
    {
        // The object itself is set first, then its children, depth first.
        transform.SceneObject.Layer = layer;
        foreach (var child in transform.SceneObject.Children)
            child.Transform.SetChildLayerRecursively(layer);
    }

    private static void CopyPlacement(Transform from, Transform to)
    {
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
        // Anchors, pivot, size and anchored position exist only on a Rectangle, so both sides must
        // be one; otherwise the three local values are all that is copied.
        if (from is not Rectangle source || to is not Rectangle copy)
            return;

        copy.AnchorMin = source.AnchorMin;
        copy.AnchorMax = source.AnchorMax;
        copy.Pivot = source.Pivot;
        copy.SizeDelta = source.SizeDelta;
        copy.AnchoredPosition = source.AnchoredPosition;
    }

    /// <summary>
    /// Throws for an object whose Origin is null, so the copying methods fail before anything is
    /// made.
    /// </summary>
    private static Template GetTemplate(SceneObject sceneObject) => sceneObject.Origin
        ?? throw new InvalidOperationException(
            $"'{sceneObject.Name}' can't be copied: no template made it. Make it with Template.Of(...).New().");
}
