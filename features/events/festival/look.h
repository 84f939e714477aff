// Dresses what all activities share in the pictures and colours of the festival.
#pragma once

#include "engine/ui/text.h"

struct ClaimRow;
struct GiftTile;

// An empty colour changes nothing.
void Paint(Handle<Text> text, const std::string& color, const std::string& outline = {});
void Dress(ClaimRow& row);  // called after the row was filled
void Dress(GiftTile& tile);
