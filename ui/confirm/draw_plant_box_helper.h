// Draws from the server's boxes: what the player lacks can be bought, once he agrees.
//
//   DrawPlantBoxHelper::DrawCardReq(boxID, true);       ten plants; the result is IDrawCardUI.OnDrawCardRes
//   DrawPlantBoxHelper::ShengWuDrawCard(boxID, false, Delegate<void()>::Of<&BeastPage::Draw>(this));
#pragma once

#include "base/delegate.h"
#include "engine/scene/vectors.h"

struct DrawPlantBoxHelper {
  // False when nothing has been sent yet: something is missing, or a full blessing comes first.
  static bool DrawCardReq(int32_t boxID, bool isTenDraw, bool isReDraw = false);
  // The same checks for windows that show something first and then send the draw themselves.
  static bool ShengWuDrawCard(int32_t boxID, bool isTenDraw, Delegate<void()> action, bool isReDraw = false);

  // Of a drawn plant's name; black for common ones.
  static Color GetDisplayPlantNameColor(int32_t quality);
  static Color GetDisplayPlantNameOutlineColor(int32_t quality);

  static inline bool IsReDraw = false;   // he asked for the latest draw in the window of the last one
  static inline bool IsDrawing = false;  // the player watches a draw: red points and offers wait
};
