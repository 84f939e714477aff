// The base of all pictures, texts and sprites.
#pragma once

#include <optional>

#include "engine/draw/look.h"
#include "engine/draw/shapes.h"
#include "engine/ui/ui_part.h"

class Graphic : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kDraws | kGraphic;
  static void Fields(auto&& visit) { visit(Field{"color", &Graphic::Tint}, Field{"taps", &Graphic::TakesTaps}); }

  Color Tint;
  std::optional<Tints> Gradient;  // for texts and images: replaces Tint, whose alpha alone counts then
  bool TakesTaps = false;
  Look Colors;

  // Sets a value by the name that the game's code uses: "GRAY_ON", "_OutlineColor". Unknown names are ignored.
  void SetLook(std::string_view name, LookValue value) { SetLookValue(Colors, name, value); }
  void SetLook(std::string_view name, float value) { SetLook(name, {value, 0, 0, 0}); }

  // Whether the graphic takes a tap at this point, as seen from the pivot. Others go to what lies behind it.
  virtual bool Catches(Vec2 /*local*/) const { return true; }

 protected:
  // The tint with which it is drawn: its own, made as transparent as the canvas groups above say.
  Color Shown(const Spot& spot) const;
};

// The base of graphics with an order of their own: sprites, lines, trails, effects. In a canvas this order is
// added to that of the canvas, so that they stay in their window.
class Drawable : public Graphic {
 public:
  static void Fields(auto&& visit) {
    Graphic::Fields(visit);
    visit(Field{"order", &Drawable::SortingOrder});
  }
  int32_t SortingOrder = 0;
  int32_t SortingLayer = 0;
};
