/*
 * Draws a rounded box with shadow, outline, lip, frame and light into a bitmap, pixel by pixel,
 * from the distance of each point to a few nested shapes. DrawBox works out the margins and the
 * size, and BoxPainter lays the layers over each other from back to front. If the top and bottom
 * colours differ, the body is left as a hole. DrawBody draws the shape for that place, and
 * BodyInset tells how far in it lies.
 */
#include "engine/pictures/box.h"

#include <algorithm>
#include <cmath>

namespace {
// Lengths are in units; kPixelsPerUnit turns them into pixels.
constexpr float kLightHeight = 3;
constexpr float kFrameLine = 2;
constexpr float kInnerLineWidth = 2;
constexpr float kInnerLineInset = 6;
constexpr Color kShadowColor{0x1A, 0x10, 0x30, 255};
constexpr Color kShadeColor{0x7A, 0x44, 0x1E, 255};  // for wooden boxes: the shade in a hollow

// How much of a pixel is covered by a shape whose edge is `distance` away.
float Covered(float distance) { return std::clamp(0.5f - distance * kPixelsPerUnit, 0.0f, 1.0f); }

// A rounded rectangle. y counts from the top.
struct Shape {
  Vec2 Min, Max;
  float Radius;

  // How far the point is from the edge; below 0 inside.
  float Distance(Vec2 p) const {
    // x and y count from the centre of the nearest corner's circle. Where both are above 0 the
    // round corner decides, elsewhere the nearer straight edge. In a box from 0,0 to 20,20 with
    // radius 5, the point 1,1 gives 4 and 4, so it lies 5.66 - 5 = 0.66 outside.
    float x = std::max(Min.x - p.x, p.x - Max.x) + Radius;
    float y = std::max(Min.y - p.y, p.y - Max.y) + Radius;
    return (x > 0 && y > 0 ? std::sqrt(x * x + y * y) : std::max(x, y)) - Radius;
  }
  // The radius shrinks by the same amount, so the corners keep their common centre until the
  // radius reaches 0.
  Shape Inside(float by) const { return {Min + Vec2{by, by}, Max - Vec2{by, by}, std::max(Radius - by, 0.0f)}; }
  Shape Down(float by) const { return {Min + Vec2{0, by}, Max + Vec2{0, by}, Radius}; }
};

// Colours are multiplied by their alpha.
struct Paint {
  float Channels[4] = {0, 0, 0, 0};

  void Over(Color color, float opacity) {
    opacity *= static_cast<float>(color.a) / 255;
    // The fourth channel is the alpha, so 255 stands for a full layer. With opacities from 0 to 1,
    // the channels stay within 0 to 255.
    const float over[4] = {float(color.r), float(color.g), float(color.b), 255};
    for (int i = 0; i < 4; ++i) Channels[i] = over[i] * opacity + Channels[i] * (1 - opacity);
  }
  // Scales the alpha along with the colours, which leaves a hole with soft edges.
  void Cut(float covered) {
    for (float& channel : Channels) channel *= 1 - covered;
  }
  void Write(uint8_t* pixel) const {
    for (int i = 0; i < 4; ++i) pixel[i] = static_cast<uint8_t>(Channels[i] + 0.5f);
  }
};

class BoxPainter {
 public:
  // Keeps a reference to the style, which must outlive the painter. The shapes are built from one
  // another, so the order in which the members are declared matters.
  explicit BoxPainter(const BoxStyle& style, Vec2 size)
      : m_style(style),
        m_whole{{0, 0}, size, style.Radius + style.LineWidth},
        m_inside(m_whole.Inside(style.LineWidth)),
        m_top(m_inside),
        m_shadow(m_whole.Down(style.ShadowDown)) {
    m_top.Max.y -= style.LipHeight;
    m_body = style.FrameWidth > 0 ? m_top.Inside(style.FrameWidth + kFrameLine) : m_top;
    // Must reach past every effect at the edge, because At skips them further in. With a
    // ShadeDepth of 4 this is max(3, 6, 8) + 1 = 9.
    m_rim = std::max({kLightHeight, style.ShadeDepth * 1.5f, kInnerLineInset + kInnerLineWidth}) + 1;
  }

  Paint At(Vec2 p) const {
    Paint paint;
    float whole = m_whole.Distance(p);
    // The shadow goes one unit under the box, so that it also lies behind the half covered pixels
    // of the edge.
    if (m_style.Shadow > 0 && whole > -1) {
      paint.Over(kShadowColor, m_style.Shadow * ShadowAt(m_shadow.Distance(p)));
    }
    if (whole > 1) return paint;
    float body = m_body.Distance(p);
    if (body < -m_rim) {
      if (HasPlainBody()) paint.Over(m_style.Top, 1);
      return paint;
    }
    // Each layer fills its whole shape and the next one covers its middle, so no gaps appear
    // between neighbouring rings.
    if (m_style.LineWidth > 0) paint.Over(m_style.Line, Covered(whole));
    if (m_style.LipHeight > 0) paint.Over(m_style.Lip, Covered(m_inside.Distance(p)));
    float top = Covered(m_top.Distance(p));
    if (m_style.FrameWidth > 0) {
      paint.Over(m_style.Frame, top);
      paint.Over(m_style.FrameLine, Covered(body - kFrameLine));
    }
    PaintBody(paint, p, body);
    if (m_style.Light > 0) {
      // Lights what lies in the top part but not in its copy moved 3 units down, a strip along the
      // upper edge. One unit below that edge is lit, five units below is not.
      paint.Over(Color(), m_style.Light * top * (1 - Covered(m_top.Down(kLightHeight).Distance(p))));
    }
    return paint;
  }

 private:
  bool HasPlainBody() const { return m_style.Top == m_style.Bottom; }
  void PaintBody(Paint& paint, Vec2 p, float distance) const {
    float covered = Covered(distance);
    // Clears the layers beneath first. With a plain body the hole is filled at once; otherwise it
    // stays open, and just shade and inner line go over it.
    paint.Cut(covered);
    if (HasPlainBody()) paint.Over(m_style.Top, covered);
    if (m_style.Shade > 0) paint.Over(kShadeColor, m_style.Shade * covered * ShadeAt(p));
    if (m_style.InnerLine > 0) {
      // The difference of two coverages leaves a ring from 6 to 8 units inside: at 7 it is 1 - 0,
      // at 10 it is 1 - 1.
      float line = Covered(distance + kInnerLineInset) - Covered(distance + kInnerLineInset + kInnerLineWidth);
      paint.Over(Color(), m_style.InnerLine * line);
    }
  }

  static float Smooth(float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    return part * part * (3 - 2 * part);
  }
  // Half strength at the shadow's edge, none at ShadowFade outside it and full at ShadowFade
  // inside.
  float ShadowAt(float distance) const { return Smooth(0.5f - distance / (2 * m_style.ShadowFade)); }
  float ShadeAt(Vec2 p) const {
    // Moving the body down by half the depth puts the shade at the top: full at the upper edge,
    // half at the sides, none at the lower edge.
    float distance = m_body.Down(m_style.ShadeDepth / 2).Distance(p);
    return Smooth(0.5f + distance / m_style.ShadeDepth);
  }

  const BoxStyle& m_style;
  Shape m_whole;
  Shape m_inside;  // the box without its line
  Shape m_top;     // the part above the lip
  Shape m_body;    // the part within the frame
  Shape m_shadow;
  float m_rim;  // from so far inside on there is only the body
};
}  // namespace

BoxImage DrawBox(const BoxStyle& style) {
  BoxImage image;
  float corner = style.Radius + style.LineWidth;
  float inner = style.LineWidth + (style.FrameWidth > 0 ? style.FrameWidth + kFrameLine : 0) +
                (style.InnerLine > 0 ? kInnerLineInset + kInnerLineWidth : 0);
  // The margin must hold the round corner and everything drawn along the edge, so that the
  // stretched middle is uniform. A radius of 12 and a line of 2 alone give 14 + 1 = 15.
  float side = std::ceil(std::max(corner, inner + style.ShadeDepth)) + 1;
  float down = std::max({style.ShadowDown, style.ShadeDepth, style.Light > 0 ? kLightHeight : 0});
  image.Edges = {side, side + std::ceil(down), side, style.Open ? 0 : side + std::ceil(style.LipHeight)};
  if (style.Shadow > 0) {
    float fade = std::ceil(style.ShadowFade);
    // The shadow hangs lower, so room moves from top to bottom: a fade of 8 moved down by 3 needs
    // 5 above and 11 below.
    image.Outside = {fade, std::max(fade - style.ShadowDown, 0.0f), fade, fade + style.ShadowDown};
  }

  constexpr float kMiddle = 1;  // this part is stretched
  const Margins& edges = image.Edges;
  const Margins& outside = image.Outside;
  float height = edges.Top + kMiddle + edges.Bottom;
  constexpr float kFarBelow = 1000;
  // An open box gets its lower edge far below the bitmap, so its sides run straight out of the
  // picture.
  BoxPainter painter(style, {edges.Left + edges.Right, style.Open ? height + kFarBelow : height});
  // Holds the left half only, as the box is symmetric. The painter still gets the full width, so
  // that distances to the right edge are true.
  image.Pixels = Bitmap(static_cast<int32_t>(outside.Left + edges.Left) * kPixelsPerUnit,
                        static_cast<int32_t>(outside.Top + height + outside.Bottom) * kPixelsPerUnit);
  for (int32_t y = 0; y < image.Pixels.Height; ++y) {
    for (int32_t x = 0; x < image.Pixels.Width; ++x) {
      // Samples at the middle of the pixel.
      Vec2 p = (Vec2{static_cast<float>(x), static_cast<float>(y)} + Vec2{0.5f, 0.5f}) * (1.0f / kPixelsPerUnit);
      painter.At(p - Vec2{outside.Left, outside.Top}).Write(image.Pixels.At(x, y));
    }
  }
  return image;
}

// The body reaches one unit below the line and the frame, so that nothing shines through between them.
Margins BodyInset(const BoxStyle& style) {
  constexpr float kBelow = 1;
  float frame = style.FrameWidth > 0 ? style.FrameWidth + kFrameLine : 0;
  // Where nothing covers the body the inset stays 0 instead of becoming -1. A line of 2 and a
  // frame of 4 give 2 + 4 + 2 - 1 = 7.
  auto inset = [&](float covered) { return covered > 0 ? covered - kBelow : 0; };
  float side = inset(style.LineWidth + frame);
  return {side, side, side, style.Open ? 0 : inset(style.LineWidth + style.LipHeight + frame)};
}

BoxImage DrawBody(const BoxStyle& style) {
  BoxStyle body;
  // Equal colours make the body plain, so DrawBox fills it instead of leaving the hole.
  body.Top = body.Bottom = Color();
  body.Radius = std::max(style.Radius + style.LineWidth - BodyInset(style).Left, 0.0f);
  body.Open = style.Open;
  return DrawBox(body);
}
