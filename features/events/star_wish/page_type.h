// The pages of the stars, by which jumps and IWelfareUI.ShowStarSkyWishUI name them.
#pragma once

#include <cstdint>

enum class StarSkyWishPageType : int32_t { StarSkyWish, MagicCrystalExchange, WishMarket };
