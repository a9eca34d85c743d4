/*
 * Builds two- and three-component vectors by rearranging or repeating the components of a Vector2
 * and filling the gaps from arguments. The methods return new values and leave v as it was. In the
 * examples below v is (1, 2).
 */
using System.Numerics;

namespace Tarn;

/// <summary>
/// Vectors put together anew. <c>Get</c> keeps the size, <c>To</c> changes it; the letters name the components in
/// their new order, and each underscore takes the next argument: <c>v.ToXY_(z)</c> is (v.X, v.Y, z).
/// </summary>
public static class Vector2ExtensionMethods
{
    extension(Vector2 v)
    {
        // The parameter is named after the place it fills in the result, not after a component of
        // v: Get_X(9) is (9, 1), so the old X moves to Y.
        public Vector2 Get_X(float x) => new(x, v.X);
        public Vector2 Get_Y(float x) => new(x, v.Y);
        public Vector2 GetX_(float y) => new(v.X, y);
        public Vector2 GetXX() => new(v.X, v.X);
        public Vector2 GetXY() => new(v.X, v.Y);
        // GetY_(9) is (2, 9): Y of v moves to the front.
        public Vector2 GetY_(float y) => new(v.Y, y);
        public Vector2 GetYX() => new(v.Y, v.X);
        public Vector2 GetYY() => new(v.Y, v.Y);

        // With two gaps the arguments fill them from left to right: To_X_(8, 9) is (8, 1, 9).
        public Vector3 To_X_(float x, float z) => new(x, v.X, z);
        public Vector3 To_XX(float x) => new(x, v.X, v.X);
        public Vector3 To_XY(float x) => new(x, v.X, v.Y);
        public Vector3 To_Y_(float x, float z) => new(x, v.Y, z);
        public Vector3 To_YX(float x) => new(x, v.Y, v.X);
        public Vector3 To_YY(float x) => new(x, v.Y, v.Y);
        public Vector3 ToXX_(float z) => new(v.X, v.X, z);
        public Vector3 ToXXX() => new(v.X, v.X, v.X);
        public Vector3 ToXXY() => new(v.X, v.X, v.Y);
        public Vector3 ToXY_(float z) => new(v.X, v.Y, z);
        public Vector3 ToXYX() => new(v.X, v.Y, v.X);
        public Vector3 ToXYY() => new(v.X, v.Y, v.Y);
        // ToY__(8, 9) is (2, 8, 9).
        public Vector3 ToY__(float y, float z) => new(v.Y, y, z);
        // The gap is in the middle, so ToY_X(9) is (2, 9, 1).
        public Vector3 ToY_X(float y) => new(v.Y, y, v.X);
        public Vector3 ToY_Y(float y) => new(v.Y, y, v.Y);
        public Vector3 ToYX_(float z) => new(v.Y, v.X, z);
        public Vector3 ToYXX() => new(v.Y, v.X, v.X);
        public Vector3 ToYXY() => new(v.Y, v.X, v.Y);
        public Vector3 ToYY_(float z) => new(v.Y, v.Y, z);
        public Vector3 ToYYX() => new(v.Y, v.Y, v.X);
        public Vector3 ToYYY() => new(v.Y, v.Y, v.Y);
    }
}
