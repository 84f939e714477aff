// What all pictures, texts and sprites have in common.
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
  std::optional<Tints> Gradient;  // of texts and images: takes the place of Tint, which only fades them then
  bool TakesTaps = false;
  Look Colors;

  // By the names that the game's code uses: "GRAY_ON", "_OutlineColor". Unknown ones are ignored.
  void SetLook(std::string_view name, LookValue value) { SetLookValue(Colors, name, value); }
  void SetLook(std::string_view name, float value) { SetLook(name, {value, 0, 0, 0}); }

  // Whether a tap at that point, seen from the pivot, is for it. What it refuses goes to what lies behind.
  virtual bool Catches(Vec2 /*local*/) const { return true; }

 protected:
  // Its colour with what canvas groups above leave of it.
  Color Shown(const Spot& spot) const;
};

// Graphics with an order of their own: sprites, lines, trails, effects. In a canvas it counts from the canvas's,
// so that they stay in their window.
class Drawable : public Graphic {
 public:
  static void Fields(auto&& visit) {
    Graphic::Fields(visit);
    visit(Field{"order", &Drawable::SortingOrder});
  }
  int32_t SortingOrder = 0;
  int32_t SortingLayer = 0;
};
