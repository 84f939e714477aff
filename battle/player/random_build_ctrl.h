// Stand-in: the skills that are offered to a player, and those he took.
#pragma once

#include <cstdint>
#include <span>
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class RandomBuildCtrl {
 public:
  explicit RandomBuildCtrl(BattlePlayer&) {}
  List<uint32_t> GetSelectedBuildIdList() const { return {}; }
  List<RandomBuildNormalData> GetCacheSkillData() const { return {}; }
  void InitBattleCacheSkill() {}
  void OnUpdate() {}
  void Destroy() {}
  void SelectBuild(uint32_t /*buildId*/, bool /*isNewSelect*/) {}
  void RequestRandomSkill(uint32_t /*boxLibId*/, int32_t /*selectSkillType*/, bool /*delayTrigger*/) {}
  void RequestReRandSkill(uint8_t /*reRandomType*/, uint32_t /*gid*/) {}
  void CheckAndSelectSkill(uint32_t /*gid*/, int32_t /*index*/) {}
  void CheckAndSelectAllSkill(uint32_t /*gid*/) {}
  void SelectThreeStarSkill(uint32_t /*gid*/, std::span<const int8_t> /*indexes*/) {}
};

}  // namespace BattleCore
