// A picture in memory, and PNG files of it.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct Bitmap {
  int32_t Width = 0;
  int32_t Height = 0;
  std::vector<uint8_t> Pixels;  // red, green, blue, alpha; rows from the top

  Bitmap() = default;
  Bitmap(int32_t width, int32_t height) : Width(width), Height(height), Pixels(size_t(width) * height * 4) {}
  uint8_t* At(int32_t x, int32_t y) { return &Pixels[(size_t(y) * Width + x) * 4]; }
  const uint8_t* At(int32_t x, int32_t y) const { return &Pixels[(size_t(y) * Width + x) * 4]; }
};

// Multiplies the colours by their alpha, as textures hold them. Without it, scaling would mix in the colours of
// invisible pixels.
void Premultiply(Bitmap& image);

// The bytes may come from anywhere: anything but a PNG picture of at most 4096 x 4096 raises a GameError.
Bitmap ReadPng(std::string_view bytes);
// Raises a GameError when the file can't be written.
void SavePng(const std::string& path, const Bitmap& image);
