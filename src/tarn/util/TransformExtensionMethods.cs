/*
 * Wraps the placement properties of a Transform in setters for a whole value or for chosen axes,
 * and searches its direct children. The axis setters read the current vector, replace the named
 * components and assign the result in one go, because a component of a vector returned by a
 * property can't be assigned in place. Overloads taking a Vector2 unpack it and pass it to the
 * overload with separate numbers. World and local values go through separate properties with the
 * same set of methods.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;

namespace Tarn;

/// <summary>Sets one or two components of a placement and keeps the others; finds direct children.</summary>
public static class TransformExtensionMethods
{
    extension(Transform transform)
    {
        // Copies the value once; the two transforms are not linked afterwards.
        public void SetPosition(Transform other) => transform.Position = other.Position;
        public void SetPosition(Vector3 value) => transform.Position = value;
        public void SetPosition(float x, float y, float z) => transform.Position = new(x, y, z);
        public void SetPositionXY(Vector2 value) => transform.SetPositionXY(value.X, value.Y);
        // Both components go into one assignment, so the property is read once and written once;
        // setting X and then Y would do each twice.
        public void SetPositionXY(float x, float y) => transform.Position = transform.Position with { X = x, Y = y };
        // The second number of the Vector2 goes to Z: on (1, 2, 3), SetPositionXZ with (8, 9)
        // gives (8, 2, 9).
        public void SetPositionXZ(Vector2 value) => transform.SetPositionXZ(value.X, value.Y);
        public void SetPositionXZ(float x, float z) => transform.Position = transform.Position with { X = x, Z = z };
        // Here X of the Vector2 goes to Y and its Y goes to Z: on (1, 2, 3), (8, 9) gives (1, 8,
        // 9).
        public void SetPositionYZ(Vector2 value) => transform.SetPositionYZ(value.X, value.Y);
        public void SetPositionYZ(float y, float z) => transform.Position = transform.Position with { Y = y, Z = z };
        public void SetPositionX(float x) => transform.Position = transform.Position with { X = x };
        public void SetPositionY(float y) => transform.Position = transform.Position with { Y = y };
        // Z is replaced while X and Y are written back as they were just read.
        public void SetPositionZ(float z) => transform.Position = transform.Position with { Z = z };

        // From here on LocalPosition is both read and written. Mixing it with Position in one
        // setter would put components of two different spaces into one vector.
        public void SetLocalPosition(Transform other) => transform.LocalPosition = other.LocalPosition;
        public void SetLocalPosition(Vector3 value) => transform.LocalPosition = value;
        public void SetLocalPosition(float x, float y, float z) => transform.LocalPosition = new(x, y, z);
        public void SetLocalPositionXY(Vector2 value) => transform.SetLocalPositionXY(value.X, value.Y);
        public void SetLocalPositionXY(float x, float y) => transform.LocalPosition = transform.LocalPosition with { X = x, Y = y };
        // As with the world position, the second number means Z, not Y.
        public void SetLocalPositionXZ(Vector2 value) => transform.SetLocalPositionXZ(value.X, value.Y);
        public void SetLocalPositionXZ(float x, float z) => transform.LocalPosition = transform.LocalPosition with { X = x, Z = z };
        public void SetLocalPositionYZ(Vector2 value) => transform.SetLocalPositionYZ(value.X, value.Y);
        public void SetLocalPositionYZ(float y, float z) => transform.LocalPosition = transform.LocalPosition with { Y = y, Z = z };
        public void SetLocalPositionX(float x) => transform.LocalPosition = transform.LocalPosition with { X = x };
        public void SetLocalPositionY(float y) => transform.LocalPosition = transform.LocalPosition with { Y = y };
        public void SetLocalPositionZ(float z) => transform.LocalPosition = transform.LocalPosition with { Z = z };

        // The angle setters go through Angles, not Rotation, so their numbers are angles about the
        // axes and not quaternion components.
        public void SetEulerAngles(Transform other) => transform.Angles = other.Angles;
        public void SetEulerAngles(Vector3 value) => transform.Angles = value;
        public void SetEulerAngles(float x, float y, float z) => transform.Angles = new(x, y, z);
        public void SetEulerAnglesXY(Vector2 value) => transform.SetEulerAnglesXY(value.X, value.Y);
        // The kept component is whatever Angles reports at the moment of the call.
        public void SetEulerAnglesXY(float x, float y) => transform.Angles = transform.Angles with { X = x, Y = y };
        public void SetEulerAnglesXZ(Vector2 value) => transform.SetEulerAnglesXZ(value.X, value.Y);
        public void SetEulerAnglesXZ(float x, float z) => transform.Angles = transform.Angles with { X = x, Z = z };
        // X of the argument becomes the angle about Y, and its Y the angle about Z.
        public void SetEulerAnglesYZ(Vector2 value) => transform.SetEulerAnglesYZ(value.X, value.Y);
        public void SetEulerAnglesYZ(float y, float z) => transform.Angles = transform.Angles with { Y = y, Z = z };
        public void SetEulerAnglesX(float x) => transform.Angles = transform.Angles with { X = x };
        public void SetEulerAnglesY(float y) => transform.Angles = transform.Angles with { Y = y };
        public void SetEulerAnglesZ(float z) => transform.Angles = transform.Angles with { Z = z };

        // Works on LocalAngles alone for both the read and the write, matching the local position
        // setters.
        public void SetLocalEulerAngles(Transform other) => transform.LocalAngles = other.LocalAngles;
        public void SetLocalEulerAngles(Vector3 value) => transform.LocalAngles = value;
        public void SetLocalEulerAngles(float x, float y, float z) => transform.LocalAngles = new(x, y, z);
        public void SetLocalEulerAnglesXY(Vector2 value) => transform.SetLocalEulerAnglesXY(value.X, value.Y);
        public void SetLocalEulerAnglesXY(float x, float y) => transform.LocalAngles = transform.LocalAngles with { X = x, Y = y };
        public void SetLocalEulerAnglesXZ(Vector2 value) => transform.SetLocalEulerAnglesXZ(value.X, value.Y);
        public void SetLocalEulerAnglesXZ(float x, float z) => transform.LocalAngles = transform.LocalAngles with { X = x, Z = z };
        public void SetLocalEulerAnglesYZ(Vector2 value) => transform.SetLocalEulerAnglesYZ(value.X, value.Y);
        // On (10, 20, 30), SetLocalEulerAnglesYZ(40, 50) gives (10, 40, 50).
        public void SetLocalEulerAnglesYZ(float y, float z) => transform.LocalAngles = transform.LocalAngles with { Y = y, Z = z };
        public void SetLocalEulerAnglesX(float x) => transform.LocalAngles = transform.LocalAngles with { X = x };
        public void SetLocalEulerAnglesY(float y) => transform.LocalAngles = transform.LocalAngles with { Y = y };
        public void SetLocalEulerAnglesZ(float z) => transform.LocalAngles = transform.LocalAngles with { Z = z };

        // Rotations are set only as a whole: the four components of a quaternion depend on one
        // another, so replacing a single one would not turn the object about one axis.
        public void SetRotation(Transform other) => transform.Rotation = other.Rotation;
        public void SetRotation(Quaternion value) => transform.Rotation = value;
        // These are raw quaternion components, not angles, and are not normalized here; (0, 0, 0,
        // 1) is no rotation.
        public void SetRotation(float x, float y, float z, float w) => transform.Rotation = new(x, y, z, w);

        public void SetLocalRotation(Transform other) => transform.LocalRotation = other.LocalRotation;
        public void SetLocalRotation(Quaternion value) => transform.LocalRotation = value;
        // The order is x, y, z, w, with the scalar part last, as in the Quaternion constructor.
        public void SetLocalRotation(float x, float y, float z, float w) => transform.LocalRotation = new(x, y, z, w);

        // Scale has setters for the local value only.
        public void SetLocalScale(Transform other) => transform.LocalScale = other.LocalScale;
        public void SetLocalScale(Vector3 value) => transform.LocalScale = value;
        public void SetLocalScale(float x, float y, float z) => transform.LocalScale = new(x, y, z);
        // One number scales all three axes alike, replacing any uneven scale.
        public void SetLocalScale(float scale) => transform.LocalScale = new(scale);
        public void SetLocalScaleXY(Vector2 value) => transform.SetLocalScaleXY(value.X, value.Y);
        // Scales two axes alike and leaves the third: on (1, 1, 5), SetLocalScaleXY(2) gives (2,
        // 2, 5), where SetLocalScale(2) would give (2, 2, 2).
        public void SetLocalScaleXY(float scale) => transform.SetLocalScaleXY(scale, scale);
        public void SetLocalScaleXY(float x, float y) => transform.LocalScale = transform.LocalScale with { X = x, Y = y };
        public void SetLocalScaleXZ(Vector2 value) => transform.SetLocalScaleXZ(value.X, value.Y);
        // X and Z get the same scale; Y keeps its own.
        public void SetLocalScaleXZ(float scale) => transform.SetLocalScaleXZ(scale, scale);
        public void SetLocalScaleXZ(float x, float z) => transform.LocalScale = transform.LocalScale with { X = x, Z = z };
        public void SetLocalScaleYZ(Vector2 value) => transform.SetLocalScaleYZ(value.X, value.Y);
        // Y and Z get the same scale; X keeps its own.
        public void SetLocalScaleYZ(float scale) => transform.SetLocalScaleYZ(scale, scale);
        public void SetLocalScaleYZ(float y, float z) => transform.LocalScale = transform.LocalScale with { Y = y, Z = z };
        public void SetLocalScaleX(float x) => transform.LocalScale = transform.LocalScale with { X = x };
        public void SetLocalScaleY(float y) => transform.LocalScale = transform.LocalScale with { Y = y };
        public void SetLocalScaleZ(float z) => transform.LocalScale = transform.LocalScale with { Z = z };

        /// <summary>The first direct child that fits; none when there is none.</summary>
        public Transform? FindChild(Func<Transform, bool> predicate)
        {
            // The count is read once before the loop, so the predicate must not add or remove
            // children. The search stops at the first match and doesn't look at grandchildren.
            var children = transform.SceneObject.Children;
            for (int i = 0, count = children.Count; i < count; i++)
                if (predicate(children[i].Transform))
                    return children[i].Transform;
            return null;
        }

        // Like FindChild but goes through all direct children, keeping their order.
        public Transform[] FindChilds(Func<Transform, bool> predicate)
        {
            var found = new List<Transform>();
            var children = transform.SceneObject.Children;
            for (int i = 0, count = children.Count; i < count; i++)
                if (predicate(children[i].Transform))
                    found.Add(children[i].Transform);
            // With no match this is an empty array, never null.
            return [.. found];
        }

        /// <summary>The component of the first direct child that fits; none when that child lacks it.</summary>
        public T? FindChildComponent<T>(Func<Transform, bool> predicate)
            where T : class =>
            transform.FindChild(predicate)?.SceneObject.Find<T>();

        /// <param name="path">Names joined with "/".</param>
        public T? FindChildComponent<T>(string path)
            where T : class =>
            transform.SceneObject.Descendant(path)?.Find<T>();
    }
}
