#include "engine/pictures/box.h"

#include <algorithm>
#include <cmath>

namespace {
class BoxPainter {
 public:
  explicit BoxPainter(float width, float height)
      : m_image(static_cast<int32_t>(std::ceil(width)) * kPixelsPerUnit,
                static_cast<int32_t>(std::ceil(height)) * kPixelsPerUnit) {}

  // Lays a rounded rectangle over what is there; y from the top, in units.
  void Fill(float left, float top, float right, float bottom, float radius, Color color, float opacity = 1) {
    opacity *= static_cast<float>(color.a) / 255;
    Cover(left, top, right, bottom, radius,
          [&](uint8_t* pixel, float covered) { Blend(pixel, color, covered * opacity); });
  }
  // Takes it out again.
  void Cut(float left, float top, float right, float bottom, float radius) {
    Cover(left, top, right, bottom, radius, [](uint8_t* pixel, float covered) {
      for (int i = 0; i < 4; ++i) pixel[i] = static_cast<uint8_t>(std::lround(pixel[i] * (1 - covered)));
    });
  }

  Bitmap Take() { return std::move(m_image); }

 private:
  // Calls with the pixels of the rounded rectangle and how much of each lies in it.
  template <class F>
  void Cover(float left, float top, float right, float bottom, float radius, const F& paint) {
    radius = std::max(0.0f, std::min({radius, (right - left) / 2, (bottom - top) / 2}));
    Vec2 middle{(left + right) / 2, (top + bottom) / 2};
    Vec2 straight{(right - left) / 2 - radius, (bottom - top) / 2 - radius};
    for (int32_t y = 0; y < m_image.Height; ++y) {
      for (int32_t x = 0; x < m_image.Width; ++x) {
        float dx = std::abs((static_cast<float>(x) + 0.5f) / kPixelsPerUnit - middle.x) - straight.x;
        float dy = std::abs((static_cast<float>(y) + 0.5f) / kPixelsPerUnit - middle.y) - straight.y;
        float distance = Vec2{std::max(dx, 0.0f), std::max(dy, 0.0f)}.Length() + std::min(std::max(dx, dy), 0.0f);
        float covered = std::clamp((radius - distance) * kPixelsPerUnit + 0.5f, 0.0f, 1.0f);
        if (covered > 0) paint(m_image.At(x, y), covered);
      }
    }
  }

  // Colours in the image are multiplied by their alpha.
  static void Blend(uint8_t* pixel, Color color, float opacity) {
    const uint8_t over[4] = {color.r, color.g, color.b, 255};
    for (int i = 0; i < 4; ++i) {
      pixel[i] = static_cast<uint8_t>(std::lround(over[i] * opacity + pixel[i] * (1 - opacity)));
    }
  }

  Bitmap m_image;
};

Color Darker(Color color) {
  auto darker = [](uint8_t channel) { return static_cast<uint8_t>(channel * 72 / 100); };
  return {darker(color.r), darker(color.g), darker(color.b), color.a};
}
}  // namespace

Bitmap DrawBox(const BoxStyle& style, Margins& edges) {
  float line = style.Line;
  float side = std::ceil(line + std::max(style.Radius, style.Shine * 2) + 1);
  edges = {side, side, side, side + std::ceil(style.LipHeight)};
  float width = edges.Left + edges.Right + 2;
  float height = edges.Top + edges.Bottom + 2;

  BoxPainter box(width, height);
  if (line > 0) box.Fill(0, 0, width, height, style.Radius + line, style.Ink);
  if (style.LipHeight > 0) {
    box.Fill(line, line, width - line, height - line, style.Radius, style.Lip.a ? style.Lip : Darker(style.Body));
  }
  float bodyBottom = height - line - style.LipHeight;
  box.Fill(line, line, width - line, bodyBottom, style.Radius, style.Body);
  if (style.Shine > 0) {
    float inset = line + std::max(style.Radius * 0.5f, 2.0f);
    float top = line + 2.5f;
    box.Fill(inset, top, width - inset, top + style.Shine, style.Shine / 2, Color(), style.Gloss);
  }
  if (style.Rim > 0) {
    float inset = line + style.Rim;
    box.Cut(inset, inset, width - inset, bodyBottom - style.Rim, style.Radius - style.Rim);
  }
  return box.Take();
}
