/*
 * Sets one value of a Look from a name and up to four floats. SetLookValue looks the name up in a
 * table whose rows each hold a setter, and that setter turns the floats into a colour, a clamped
 * number, a switch or an area. Some names write the same field, so the later call wins.
 */
#include "engine/draw/look.h"

#include <cmath>

namespace {
Color ToColor(LookValue value) {
  // Clamped before the cast, as a value outside 0 to 255 wouldn't fit the byte; 0.5 gives 127.5,
  // rounded to 128.
  auto channel = [](float part) { return static_cast<uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
  return {channel(value.x), channel(value.y), channel(value.z), channel(value.w)};
}

struct NamedValue {
  std::string_view Name;
  void (*Set)(Look& look, LookValue value);
};

// The min corner, then the max corner, unlike the centre and size that SetHole takes.
void SetClip(Look& look, LookValue v) { look.Clip = {{v.x, v.y}, {v.z, v.w}}; }

// From the centre and the size of the hole.
void SetHole(Look& look, LookValue v) {
  // Centre 10 and width 6 give 7 to 13.
  Vec2 half{v.z / 2, v.w / 2};
  look.Hole = {Vec2{v.x, v.y} - half, Vec2{v.x, v.y} + half};
}

constexpr NamedValue kValues[] = {
    {"_Color", [](Look& look, LookValue v) { look.Tint = ToColor(v); }},
    {"GRAY_ON", [](Look& look, LookValue v) { look.Gray = v.x > 0 ? 1.0f : 0.0f; }},
    {"_GrayPhase", [](Look& look, LookValue v) { look.Gray = std::clamp(v.x, 0.0f, 1.0f); }},
    {"_IsCircle", [](Look& look, LookValue v) { look.Circle = v.x > 0; }},
    {"_OutlineColor", [](Look& look, LookValue v) { look.Outline = ToColor(v); }},
    {"_OutlineWidth", [](Look& look, LookValue v) { look.OutlineWidth = std::max(v.x, 0.0f); }},
    {"_EdgeWidth", [](Look& look, LookValue v) { look.OutlineWidth = std::max(v.x, 0.0f); }},
    // These two values are switches. The width and the amount come after them, and turn the effect on.
    {"_EdgeColorInt", [](Look& look, LookValue v) { look.OutlineWidth = v.x > 0 ? look.OutlineWidth : 0; }},
    {"_HightLightOpen",
     [](Look& look, LookValue v) { look.HighlightAmount = v.x > 0 ? look.HighlightAmount : 0; }},
    {"_HighlightColor", [](Look& look, LookValue v) { look.Highlight = ToColor(v); }},
    {"_HighlightVal", [](Look& look, LookValue v) { look.HighlightAmount = std::clamp(v.x, 0.0f, 1.0f); }},
    {"_MaskType", [](Look& look, LookValue v) { look.HoleIsRound = v.x == 1; }},
    {"_Origin", SetHole},
    {"ZUNDA_UI_CLIP_RECT", [](Look& look, LookValue v) { look.Clipped = v.x > 0; }},
    {"_ClipRect", SetClip},
};
}  // namespace

bool SetLookValue(Look& look, std::string_view name, LookValue value) {
  for (const NamedValue& known : kValues) {
    // Whole names must match, with upper and lower case as in the table.
    if (known.Name != name) continue;
    known.Set(look, value);
    return true;
  }
  return false;
}
