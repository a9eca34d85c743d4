using System;
using System.Numerics;
using Engine;

namespace Tarn;

public static class SceneObjectExtensionMethods
{
    extension(SceneObject sceneObject)
    {
        public T GetOrAddComponent<T>()
            where T : Component, new() =>
            sceneObject.Find<T>() ?? sceneObject.Add<T>();

        /// <summary>Another copy of the template that made this object.</summary>
        public SceneObject Instantiate() => GetTemplate(sceneObject).Spawn();

        public SceneObject Instantiate(Vector3 position, Quaternion rotation) =>
            GetTemplate(sceneObject).Spawn(position, rotation);

        /// <summary>Another copy, below the same parent.</summary>
        public SceneObject Duplicate(bool keepWorldPlacement)
        {
            if (!keepWorldPlacement)
                return GetTemplate(sceneObject).Spawn(sceneObject.Parent);

            var copy = sceneObject.Instantiate();
            copy.SetParent(sceneObject.Parent);
            return copy;
        }

        public void SetLayerRecursively(int layer) => sceneObject.Transform.SetChildLayerRecursively(layer);

        public void SetLayerRecursively(string layerName) => sceneObject.SetLayerRecursively(Layers.Number(layerName));
    }

    public static void SetChildLayerRecursively(this Transform transform, int layer)
    {
        transform.SceneObject.Layer = layer;
        foreach (var child in transform.SceneObject.Children)
            child.Transform.SetChildLayerRecursively(layer);
    }

    private static Template GetTemplate(SceneObject sceneObject) => sceneObject.Origin
        ?? throw new InvalidOperationException(
            $"'{sceneObject.Name}' can't be copied: no template made it. Make it with Template.Of(...).New().");
}
