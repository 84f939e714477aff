// What skins give, as rows of attributes, and what they can do.
#pragma once

#include "config/rows/fashion.h"
#include "game/player/skins/fashion_info.h"
#include "ui/attr/attr_row.h"

namespace ResDef {
struct BuildConfig;
}

using SkinStar = Ptr<const ResDef::FashionUpStarConfig>;

// All that a skin gives: by its star (`withStar`), by its description, and to plants.
List<AttrRowData> SkinAttributes(const FashionInfo& skin, bool withStar);
// What changes from one star to the next. No rows when either of them is missing.
List<AttrRowData> StarGains(SkinStar now, SkinStar next);

// None without a star, and for stars without a skill.
Ptr<const ResDef::BuildConfig> SkillOf(SkinStar star);
Ptr<const ResDef::BuildConfig> OwnSkillOf(SkinStar star);  // weapons have one of their own
