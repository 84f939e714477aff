// A point or direction that several parts of the input share, and that any of them may change.
#pragma once

#include <cmath>
#include <string>

#include "base/format.h"
#include "base/ref.h"

class QexVector2 : public RefCounted {
 public:
  float x = 0;
  float y = 0;

  void Set(float _x, float _y) {
    x = _x;
    y = _y;
  }
  void SetZero() { Set(0, 0); }
  void Div(float val) { Set(x / val, y / val); }
  float sqrMagnitude() const { return static_cast<float>(Square()); }
  float magnitude() const { return static_cast<float>(std::sqrt(Square())); }
  bool IsZero() const { return sqrMagnitude() <= 1e-7f; }
  // A very short vector keeps its length.
  void Normalize() {
    float length = magnitude();
    if (length >= 1e-6f) Div(length);
  }
  std::string ToString() const { return Format("({0}, {1})", x, y); }

 private:
  double Square() const { return static_cast<double>(x) * x + static_cast<double>(y) * y; }
};
