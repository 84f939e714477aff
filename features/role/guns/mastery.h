// What the gun's levels give and its skills do, as the page and the windows beside it show it.
#pragma once

#include "base/format.h"
#include "features/role/guns/gun_windows.h"

namespace ResDef {
struct BuildConfig;
}

// Empty for a level without a row.
List<AttrRowData> AttributesOf(int32_t gunLevel);

Ptr<const ResDef::BuildConfig> BuildOf(Ptr<const ResDef::GunSkillConfig> skill);  // may be none
std::string TextOf(const ResDef::BuildConfig& build);
