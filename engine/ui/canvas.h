// Settings for whole parts of a user interface: drawing order, size on the screen, transparency, clipping.
#pragma once

#include "engine/ui/ui_part.h"

// Pictures and texts are drawn in the order of the nearest canvas above them. A top canvas, which has no other one
// above it, fills the screen, and has the design's size along one side.
class Canvas : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;
  static void Fields(auto&& visit) {
    visit(Field{"order", &Canvas::SortingOrder}, Field{"override", &Canvas::OverrideSorting},
          Field{"taps", &Canvas::TakesTaps}, Field{"fits", &Canvas::FitsScreen},
          Field{"reference", &Canvas::Reference}, Field{"match", &Canvas::MatchHeight});
  }

  int32_t SortingOrder = 0;
  int32_t SortingLayer = 0;
  bool OverrideSorting = true;  // false: keeps the order of the canvas above
  bool TakesTaps = true;
  // For a top canvas only:
  bool FitsScreen = true;  // false: it stands in the world where its node is
  Vec2 Reference{750, 1334};
  float MatchHeight = 0;  // 0: as wide as the design, 1: as high

  void Change(Spot& spot) override;
  // Sets the size of the node. It runs before the node is placed.
  void FitToScreen();

 protected:
  // Sizes the canvas at once: code that fills a window may ask for sizes before the first frame.
  void OnEnable() override;
};

// Makes all nodes below more transparent, or keeps taps from them.
class CanvasGroup : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;
  static void Fields(auto&& visit) {
    visit(Field{"alpha", &CanvasGroup::Alpha}, Field{"interactable", &CanvasGroup::Interactable},
          Field{"blocks", &CanvasGroup::BlocksTaps});
  }
  float Alpha = 1;
  bool Interactable = true;  // false: buttons and other controls below are disabled
  bool BlocksTaps = true;    // false: taps go through to what lies behind

  void Change(Spot& spot) override;
};

// Hides whatever lies outside of its rectangle.
class Mask : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;
  static void Fields(auto&& visit) { visit(Field{"round", &Mask::Round}); }
  bool Round = false;  // pictures below show only the ellipse that fills them

  void Change(Spot& spot) override;
};

// Draws all nodes below together, at one place of the drawing order. Among them their own orders decide.
class SortingGroup : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;
  static void Fields(auto&& visit) { visit(Field{"order", &SortingGroup::SortingOrder}); }
  int32_t SortingOrder = 0;
  int32_t SortingLayer = 0;

  void Change(Spot& spot) override;
};
