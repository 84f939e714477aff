/*
 * Draws one tile of a sheet, chosen by the time since the component was enabled. Frame turns that
 * time into an index, and Draw turns the index into a column and a row, cuts this part out of the
 * sheet's place on its page and draws it around the node's origin.
 */
#include "engine/effects/texture_sheet.h"

#include "engine/frame/clock.h"
#include "engine/ui/stage.h"

void AnimatedTextureUV::OnEnable() { m_startTime = Clock::Time(); }

int32_t AnimatedTextureUV::Frame() const {
  const double shown = (Clock::Time() - m_startTime) * framesPerSecond;
  // The lower limit of 1 prevents a division by zero. With 32 frames at 10 a second, 3.5 s give 35
  // % 32 = 3.
  return static_cast<int32_t>(shown) % std::max(frameMax, 1);
}

void AnimatedTextureUV::Draw(const Spot& spot) {
  const Picture* sheet = Shows.Get();
  if (!sheet) return;
  const Vec2 tile{1 / static_cast<float>(uvAnimationTileX), 1 / static_cast<float>(uvAnimationTileY)};
  const int32_t frame = Frame();
  // With 8 columns and 4 rows, frame 10 is column 2 of row 1, so `from` is 0.25,0.25.
  const Vec2 from =
      tile * Vec2{static_cast<float>(frame % uvAnimationTileX), static_cast<float>(frame / uvAnimationTileX)};
  const Vec2 whole = sheet->Spot.Max - sheet->Spot.Min;
  Picture shown;
  shown.Spot = {sheet->Spot.Page, sheet->Spot.Min + whole * from, sheet->Spot.Min + whole * (from + tile)};
  shown.Size = sheet->Size * tile;
  constexpr float kPictureUnits = 100;  // so many units of a picture are one unit of the world
  const Vec2 half = (Extent == Vec2() ? shown.Size * (1 / kPictureUnits) : Extent) * 0.5f;
  DrawPicture(Stage::Begin(spot, Colors, SortingLayer, SortingOrder), shown, {half * -1, half},
              {.Tint = Shown(spot)});
}
