/*
 * Fits top canvases to the screen, and lets the settings of a node act on the Spot passed to
 * Change. Each Change builds on what the spot already holds: alphas multiply, tap flags can only
 * be switched off, and the first sorting group to reach a spot keeps it.
 */
#include "engine/ui/canvas.h"

#include <algorithm>

#include "engine/ui/screen.h"
#include "engine/ui/spot.h"
#include "engine/ui/stage.h"

void Canvas::FitToScreen() {
  Node& node = *GetNode();
  Vec2 screen = Screen::Size();
  Vec2 perUnit{screen.x / std::max(Reference.x, 1.0f), screen.y / std::max(Reference.y, 1.0f)};
  float pixels = MatchHeight > 0.5f ? perUnit.y : perUnit.x;
  CameraView view = Camera::Seeing(node.Layer);
  Rect& rect = node.AddRect();
  rect = {};
  // A 1080x2400 screen matched by width has 1.44 pixels per unit, so the canvas becomes
  // 750x1666.7.
  rect.SizeDelta = screen * (1 / pixels);
  float scale = pixels / view.PixelsPerUnit;
  node.Scale = {scale, scale, scale};
  node.SetWorldPosition(view.Origin);
}

void Canvas::OnEnable() {
  const Node* above = GetNode()->Parent();
  if (FitsScreen && !(above && above->GetUpwards<Canvas>())) FitToScreen();
}

void Canvas::Change(Spot& spot) {
  // Without a canvas around it there is no order to keep, so OverrideSorting doesn't matter then.
  if (OverrideSorting || !spot.InCanvas) {
    spot.Order = SortingOrder;
    spot.SortingLayer = SortingLayer;
  }
  spot.InCanvas = true;
  spot.TakesTaps &= TakesTaps;
}

void CanvasGroup::Change(Spot& spot) {
  spot.Alpha *= std::clamp(Alpha, 0.0f, 1.0f);
  spot.TakesTaps &= BlocksTaps;
  spot.Interactable &= Interactable;
}

void Mask::Change(Spot& spot) {
  spot.Clip = spot.Clip.Cut(spot.Bounds(spot.Box()));
  spot.Round |= Round;
}

void SortingGroup::Change(Spot& spot) {
  if (spot.Group == 0) spot.Group = OwnSortWord(spot, SortingLayer, SortingOrder, Stage::NextPlace());
}
