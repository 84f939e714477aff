// Looks of the farmer that come with clothes of the player: they have no price of their own.
#pragma once

#include "base/ref.h"

namespace ResDef {
struct FashionConfig;
struct HomeDecorationConfig;
}  // namespace ResDef

// The clothes that a look comes with; none for all other decorations.
Ptr<const ResDef::FashionConfig> OutfitOf(const ResDef::HomeDecorationConfig& row);
// Some clothes are secrets until the player can have them.
bool IsOutfitSecret(const ResDef::HomeDecorationConfig& row);
