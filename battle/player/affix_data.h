// One pick of a build, and what it does: perks for the player, and parts that change actors.
#pragma once

#include <optional>

#include "base/ref.h"
#include "battle/config/build.h"
#include "battle/player/affix_effect_data.h"

namespace BattleCore {

class ConfigSet;

struct AffixEffectGroup {
  AffixEffectType EffectType = AffixEffectType::AFFIX_EFFECT_TYPE_NONE;
  uint32_t GPSkillId = 0;  // a perk; the group has no other parts then
  std::optional<AffixSubSkillEffectData> SubSkillEffectData;
  std::optional<AffixBuffEffectData> BuffEffectData;
  std::optional<AffixAttrEffectData> AttrEffectData;
};

struct OneAffixData : RefCounted {
  OneAffixData(const ConfigSet& cfg, const BuildConfig& build, uint32_t thisActorIdOnly);

  uint32_t AffixID;
  uint32_t ThisActorIdOnly;  // 0: for all that match
  std::vector<AffixEffectGroup> EffectList;
};

}  // namespace BattleCore
