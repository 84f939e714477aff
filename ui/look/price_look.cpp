/*
 * Gives a price the default tint and an outline colour of alpha 0 when it can be paid, else red
 * with the default colour as its outline.
 */
#include "ui/look/price_look.h"

#include "engine/ui/text.h"

void ShowPayable(Text& price, bool isPayable) {
  constexpr Color kMissing{0xc2, 0x2a, 0x3c, 255}, kOfTheButton{0, 0, 0, 0};
  price.Tint = isPayable ? Color() : kMissing;
  price.OutlineColor = isPayable ? kOfTheButton : Color();
}
