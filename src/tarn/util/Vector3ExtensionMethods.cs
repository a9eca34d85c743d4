using System.Numerics;

namespace Tarn;

/// <summary>
/// Vectors put together anew. <c>Get</c> keeps the size, <c>To</c> changes it; the letters name the components in
/// their new order, and each underscore takes the next argument: <c>v.GetXY_(z)</c> is (v.X, v.Y, z).
/// </summary>
public static class Vector3ExtensionMethods
{
    extension(Vector3 v)
    {
        public Vector3 Get__X(float x, float y) => new(x, y, v.X);
        public Vector3 Get__Y(float x, float y) => new(x, y, v.Y);
        public Vector3 Get__Z(float x, float y) => new(x, y, v.Z);
        public Vector3 Get_X_(float x, float z) => new(x, v.X, z);
        public Vector3 Get_XX(float x) => new(x, v.X, v.X);
        public Vector3 Get_XY(float x) => new(x, v.X, v.Y);
        public Vector3 Get_XZ(float x) => new(x, v.X, v.Z);
        public Vector3 Get_Y_(float x, float z) => new(x, v.Y, z);
        public Vector3 Get_YX(float x) => new(x, v.Y, v.X);
        public Vector3 Get_YY(float x) => new(x, v.Y, v.Y);
        public Vector3 Get_YZ(float x) => new(x, v.Y, v.Z);
        public Vector3 Get_Z_(float x, float z) => new(x, v.Z, z);
        public Vector3 Get_ZX(float x) => new(x, v.Z, v.X);
        public Vector3 Get_ZY(float x) => new(x, v.Z, v.Y);
        public Vector3 Get_ZZ(float x) => new(x, v.Z, v.Z);
        public Vector3 GetX__(float y, float z) => new(v.X, y, z);
        public Vector3 GetX_X(float y) => new(v.X, y, v.X);
        public Vector3 GetX_Y(float y) => new(v.X, y, v.Y);
        public Vector3 GetX_Z(float y) => new(v.X, y, v.Z);
        public Vector3 GetXX_(float z) => new(v.X, v.X, z);
        public Vector3 GetXXX() => new(v.X, v.X, v.X);
        public Vector3 GetXXY() => new(v.X, v.X, v.Y);
        public Vector3 GetXXZ() => new(v.X, v.X, v.Z);
        public Vector3 GetXY_(float z) => new(v.X, v.Y, z);
        public Vector3 GetXYX() => new(v.X, v.Y, v.X);
        public Vector3 GetXYY() => new(v.X, v.Y, v.Y);
        public Vector3 GetXYZ() => new(v.X, v.Y, v.Z);
        public Vector3 GetXZ_(float z) => new(v.X, v.Z, z);
        public Vector3 GetXZX() => new(v.X, v.Z, v.X);
        public Vector3 GetXZY() => new(v.X, v.Z, v.Y);
        public Vector3 GetXZZ() => new(v.X, v.Z, v.Z);
        public Vector3 GetY__(float y, float z) => new(v.Y, y, z);
        public Vector3 GetY_X(float y) => new(v.Y, y, v.X);
        public Vector3 GetY_Y(float y) => new(v.Y, y, v.Y);
        public Vector3 GetY_Z(float y) => new(v.Y, y, v.Z);
        public Vector3 GetYX_(float z) => new(v.Y, v.X, z);
        public Vector3 GetYXX() => new(v.Y, v.X, v.X);
        public Vector3 GetYXY() => new(v.Y, v.X, v.Y);
        public Vector3 GetYXZ() => new(v.Y, v.X, v.Z);
        public Vector3 GetYY_(float z) => new(v.Y, v.Y, z);
        public Vector3 GetYYX() => new(v.Y, v.Y, v.X);
        public Vector3 GetYYY() => new(v.Y, v.Y, v.Y);
        public Vector3 GetYYZ() => new(v.Y, v.Y, v.Z);
        public Vector3 GetYZ_(float z) => new(v.Y, v.Z, z);
        public Vector3 GetYZX() => new(v.Y, v.Z, v.X);
        public Vector3 GetYZY() => new(v.Y, v.Z, v.Y);
        public Vector3 GetYZZ() => new(v.Y, v.Z, v.Z);
        public Vector3 GetZ__(float y, float z) => new(v.Z, y, z);
        public Vector3 GetZ_X(float y) => new(v.Z, y, v.X);
        public Vector3 GetZ_Y(float y) => new(v.Z, y, v.Y);
        public Vector3 GetZ_Z(float y) => new(v.Z, y, v.Z);
        public Vector3 GetZX_(float z) => new(v.Z, v.X, z);
        public Vector3 GetZXX() => new(v.Z, v.X, v.X);
        public Vector3 GetZXY() => new(v.Z, v.X, v.Y);
        public Vector3 GetZXZ() => new(v.Z, v.X, v.Z);
        public Vector3 GetZY_(float z) => new(v.Z, v.Y, z);
        public Vector3 GetZYX() => new(v.Z, v.Y, v.X);
        public Vector3 GetZYY() => new(v.Z, v.Y, v.Y);
        public Vector3 GetZYZ() => new(v.Z, v.Y, v.Z);
        public Vector3 GetZZ_(float z) => new(v.Z, v.Z, z);
        public Vector3 GetZZX() => new(v.Z, v.Z, v.X);
        public Vector3 GetZZY() => new(v.Z, v.Z, v.Y);
        public Vector3 GetZZZ() => new(v.Z, v.Z, v.Z);

        public Vector2 To_X(float x) => new(x, v.X);
        public Vector2 To_Y(float x) => new(x, v.Y);
        public Vector2 To_Z(float x) => new(x, v.Z);
        public Vector2 ToX_(float y) => new(v.X, y);
        public Vector2 ToXX() => new(v.X, v.X);
        public Vector2 ToXY() => new(v.X, v.Y);
        public Vector2 ToXZ() => new(v.X, v.Z);
        public Vector2 ToY_(float y) => new(v.Y, y);
        public Vector2 ToYX() => new(v.Y, v.X);
        public Vector2 ToYY() => new(v.Y, v.Y);
        public Vector2 ToYZ() => new(v.Y, v.Z);
        public Vector2 ToZ_(float y) => new(v.Z, y);
        public Vector2 ToZX() => new(v.Z, v.X);
        public Vector2 ToZY() => new(v.Z, v.Y);
        public Vector2 ToZZ() => new(v.Z, v.Z);
    }
}
