// What a picked build does to actors: more or fewer sub-skills, buffs, or attributes.
#pragma once

#include <cstdint>

#include "battle/num/ordered_list.h"

namespace BattleCore {

enum class AffixTargetType : int32_t { None = 0, Plant = 1, MainPlayer = 2, MagicPlant = 3, Pet = 4 };

struct AffixEffectData {
  uint32_t BelongAffixId = 0;
  uint32_t BelongEffectId = 0;
  AffixTargetType TargetType = AffixTargetType::None;
  uint32_t RelevanceId = 0;      // the plant or the pet
  uint32_t ThisActorIdOnly = 0;  // 0: every actor that fits
  uint32_t BelongMagicType = 0;

  bool CheckActorID(uint32_t actorId) const { return ThisActorIdOnly == 0 || ThisActorIdOnly == actorId; }
  bool CheckRelevanceId(uint32_t id) const { return id == RelevanceId; }
  // An effect that isn't meant for one kind of plant fits them all.
  bool CheckPlantID(uint32_t plantId) const {
    return TargetType != AffixTargetType::Plant || RelevanceId == plantId;
  }
  bool CheckMagicType(uint32_t magicType) const { return magicType == BelongMagicType; }
};

struct AffixSubSkillEffectData : AffixEffectData {
  uint32_t TargetSkillId = 0;
  OrderedList<uint32_t> AddSubSkillIds;
  OrderedList<uint32_t> RmvSubSkillIds;
};

struct AffixBuffEffectData : AffixEffectData {
  OrderedList<int32_t> AddBuffIds;
  OrderedList<int32_t> RmvBuffIds;  // buffs to keep away; no rule uses them yet
};

struct AffixAttrEffectData : AffixEffectData {
  OrderedList<uint32_t> TargetParam;  // ids of skills; the whole actor when there are none but zeros
  uint32_t AttrLibId = 0;

  bool CheckRelevanceId(uint32_t id) const { return RelevanceId == 0 || id == RelevanceId; }
};

}  // namespace BattleCore
