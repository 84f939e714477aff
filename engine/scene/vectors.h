// Vectors, turns and colours for what players see. The battle calculates with fixed-point numbers of its own.
#pragma once

#include <cmath>
#include <cstdint>

struct Vec2 {
  float x = 0;
  float y = 0;

  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
  friend bool operator==(Vec2, Vec2) = default;
  float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
  float x = 0;
  float y = 0;
  float z = 0;

  Vec3() = default;
  Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  Vec2 XY() const { return {x, y}; }

  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
  friend bool operator==(Vec3, Vec3) = default;
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
};

inline float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline Vec3 Normalized(Vec3 v) {
  float length = v.Length();
  return length > 1e-5f ? v * (1 / length) : Vec3();
}

// A turn in space, as a quaternion.
struct Quat {
  float x = 0;
  float y = 0;
  float z = 0;
  float w = 1;

  // Degrees around the three axes: first around z, then x, then y.
  static Quat FromEuler(Vec3 degrees);
  Vec3 ToEuler() const;
  Quat Inverse() const { return {-x, -y, -z, w}; }

  friend Quat operator*(Quat a, Quat b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
  }
  friend Vec3 operator*(Quat q, Vec3 v) {
    Vec3 u{q.x, q.y, q.z};
    Vec3 t = Cross(u, v) * 2;
    return v + t * q.w + Cross(u, t);
  }
  friend bool operator==(Quat, Quat) = default;
};

struct Color {
  uint8_t r = 255;
  uint8_t g = 255;
  uint8_t b = 255;
  uint8_t a = 255;

  // 0xRRGGBB
  static Color Hex(uint32_t rgb, uint8_t alpha = 255) {
    return {static_cast<uint8_t>(rgb >> 16), static_cast<uint8_t>(rgb >> 8), static_cast<uint8_t>(rgb), alpha};
  }
  friend bool operator==(Color, Color) = default;
};

// Where a node stands in the world, how it is turned and scaled: p -> (x, y, z) * p + origin.
struct Placement {
  Vec3 x{1, 0, 0};
  Vec3 y{0, 1, 0};
  Vec3 z{0, 0, 1};
  Vec3 origin;

  Vec3 Direction(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
  Vec3 Point(Vec3 p) const { return Direction(p) + origin; }
  Vec3 Inverse(Vec3 worldPoint) const;  // into the node's own space; 0 along an axis whose scale is 0
};

Placement Place(const Placement& parent, Vec3 position, Quat rotation, Vec3 scale);
