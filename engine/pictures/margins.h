#pragma once

// Lengths at the four sides of a rectangle.
struct Margins {
  float Left = 0;
  float Top = 0;
  float Right = 0;
  float Bottom = 0;
  friend bool operator==(const Margins&, const Margins&) = default;
};
