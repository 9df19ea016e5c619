#pragma once

#include <algorithm>
#include <cmath>
#include <optional>
#include <string_view>

#include "Describe.h"

namespace engine {

// Mix gives the value on the way from one to another, where 0 is the first and 1 exactly the second.

// A point, a way or a size. World units: the camera sees 10 from top to bottom; smaller z is nearer.
struct Vector2 {
  float x = 0, y = 0;

  friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vector2 operator*(Vector2 a, float factor) { return {a.x * factor, a.y * factor}; }
  friend Vector2 operator/(Vector2 a, Vector2 b) { return {a.x / b.x, a.y / b.y}; }
  friend Vector2 operator/(Vector2 a, float divisor) { return {a.x / divisor, a.y / divisor}; }
  friend bool operator==(const Vector2&, const Vector2&) = default;
  friend Vector2 Mix(Vector2 from, Vector2 to, float part) {
    return {std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part)};
  }
  float Length() const { return std::sqrt(x * x + y * y); }
  DESCRIBE(Vector2, (), x, y)
};

struct Vector3 {
  float x = 0, y = 0, z = 0;

  Vector3() = default;
  Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  explicit Vector3(Vector2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

  friend Vector3 operator+(const Vector3& a, const Vector3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vector3 operator-(const Vector3& a, const Vector3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vector3 operator*(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend Vector3 operator*(const Vector3& a, float factor) {
    return {a.x * factor, a.y * factor, a.z * factor};
  }
  friend bool operator==(const Vector3&, const Vector3&) = default;
  friend Vector3 Mix(const Vector3& from, const Vector3& to, float part) {
    return {std::lerp(from.x, to.x, part), std::lerp(from.y, to.y, part), std::lerp(from.z, to.z, part)};
  }
  float Length() const { return std::sqrt(x * x + y * y + z * z); }
  Vector2 Flat() const { return {x, y}; }
  DESCRIBE(Vector3, (), x, y, z)
};

// Each part from 0 to 1.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  friend Color operator*(const Color& x, const Color& y) {
    return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
  }
  friend bool operator==(const Color&, const Color&) = default;
  friend Color Mix(const Color& from, const Color& to, float part) {
    return {std::lerp(from.r, to.r, part), std::lerp(from.g, to.g, part), std::lerp(from.b, to.b, part),
            std::lerp(from.a, to.a, part)};
  }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  static std::optional<Color> FromText(
      std::string_view text);  // "#ffcc00" or, half seen through, "#ffcc0080"
  DESCRIBE(Color, (), r, g, b, a)
};

// An upright rectangle; empty until something is added.
struct Rect {
  Vector2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};

  static Rect Around(Vector2 center, Vector2 size) { return {center - size / 2, center + size / 2}; }
  bool IsEmpty() const { return min.x > max.x || min.y > max.y; }
  Vector2 Center() const { return (min + max) / 2; }
  Vector2 Size() const { return IsEmpty() ? Vector2() : max - min; }
  bool Contains(Vector2 point) const {
    return point.x >= min.x && point.x <= max.x && point.y >= min.y && point.y <= max.y;
  }
  void Add(Vector2 point) {
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  void Add(const Rect& other) {
    if (other.IsEmpty()) return;
    Add(other.min);
    Add(other.max);
  }
  Rect Overlap(const Rect& other) const {
    return {{std::max(min.x, other.min.x), std::max(min.y, other.min.y)},
            {std::min(max.x, other.max.x), std::min(max.y, other.max.y)}};
  }
  friend bool operator==(const Rect&, const Rect&) = default;
  DESCRIBE(Rect, (), min, max)
};

// Turns, stretches and moves points: where the three axes and the origin of one space lie in another.
struct Matrix {
  Vector3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

  Vector3 Turn(const Vector3& way) const { return x * way.x + y * way.y + z * way.z; }
  Vector3 Apply(const Vector3& point) const { return origin + Turn(point); }
  Matrix Apply(const Matrix& inner) const {
    return {Turn(inner.x), Turn(inner.y), Turn(inner.z), Apply(inner.origin)};
  }
  Rect Around(const Rect& area) const {
    Rect around;
    if (area.IsEmpty()) return around;
    for (const float x : {area.min.x, area.max.x})
      for (const float y : {area.min.y, area.max.y}) around.Add(Apply(Vector3(x, y)).Flat());
    return around;
  }
  // The way back. A flattened space (a scale of 0) has none; all its points lead to the origin.
  Matrix Inverse() const;
};

}  // namespace engine
