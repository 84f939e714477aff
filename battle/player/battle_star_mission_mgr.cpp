/*
 * Builds a player's star missions from the chapter's config and saved progress, then keeps their
 * counters and finished flags current. UpdateMission lets Count change the progress in starParam3,
 * after which CalculMission judges the whole list afresh and views are told. Outside the
 * three-star mode the list stays empty, so updates end without effect.
 */
#include "battle/player/battle_star_mission_mgr.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"

namespace BattleCore {

BattleStarMissionMgr::BattleStarMissionMgr(BattlePlayer& ownPlayer) : m_ownPlayer(ownPlayer) {
  const BattleContext& context = ownPlayer.Context();
  const EliteChallengeConfig* challenge =
      context.logic->LogicType() == BattleLevelLogicType::ThreeStarType
          ? context.cfg->Level.GetEliteChallengeConfig(context.logic->CurChapterID())
          : nullptr;
  if (!challenge) return;
  const List<StarMissionData>& saved = ownPlayer.CreateParam().StarMissionList;
  for (const EliteChallengeStarEntry& entry : challenge->StarEntryList) {
    StarMissionData mission;
    // Saved missions are matched by position: the current list size is the index of this entry.
    if (m_starMissionList.Count() < saved.Count()) mission = saved[m_starMissionList.size()];
    // Saved values from 1 up win over the config, so a goal saved as 3 stays 3 even if the entry
    // asks for 2.
    if (mission.starType < 1) mission.starType = static_cast<int32_t>(StarMissionType(entry.Type));
    if (mission.starParam1 < 1) mission.starParam1 = entry.Param[0];
    if (mission.starParam2 < 1) mission.starParam2 = entry.Param[1];
    m_starMissionList.push_back(mission);
  }
  UpdateMission(StarMissionType::UseMagicPlant, 0);
  // Needed even after the update above, which returns early when no mission has that type.
  CalculMission();
  ownPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_STAR_MISSION_CHANGE);
}

void BattleStarMissionMgr::UpdateMission(StarMissionType missionType, int32_t value) {
  bool isChanged = false;
  for (StarMissionData& mission : m_starMissionList) {
    if (StarMissionType(mission.starType) == missionType && Count(mission, value)) isChanged = true;
  }
  if (!isChanged) return;
  // Judges all missions, not just those of this type, because some results, such as hit points,
  // have no counter of their own.
  CalculMission();
  m_ownPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_STAR_MISSION_CHANGE);
}

// Adds to `starParam3`, which is what the mission has reached. True when views shall look again.
bool BattleStarMissionMgr::Count(StarMissionData& mission, int32_t value) const {
  const BattlePlantMgr& plants = *m_ownPlayer.m_plantMgr;
  const auto magicType = static_cast<uint32_t>(mission.starParam2);
  switch (StarMissionType(mission.starType)) {
    case StarMissionType::HybridPlant: ++mission.starParam3; break;
    case StarMissionType::MergePlant:
      if (value < mission.starParam2) return false;
      // Progress stops at the goal: with a goal of 2 a third merge leaves it at 2.
      if (mission.starParam3 < mission.starParam1) ++mission.starParam3;
      break;
    case StarMissionType::UsePlant: {
      const int32_t count = plants.GetPlantCntByMagicType(magicType);
      // The count may also fall, which can take back a fulfilled mission; views are told only when
      // it differs from the old one.
      return std::exchange(mission.starParam3, count) != count;
    }
    case StarMissionType::UseMagicPlant: mission.starParam3 = plants.GetGoIntoMagicTypePlantCnt(magicType); break;
    case StarMissionType::LimitPlant: return false;
    default: break;
  }
  return true;
}

void BattleStarMissionMgr::CalculMission() {
  for (StarMissionData& mission : m_starMissionList) mission.isFin = IsFin(mission);
}

bool BattleStarMissionMgr::IsFin(const StarMissionData& mission) const {
  const ActorRef hero = m_ownPlayer.m_failFlag ? nullptr : m_ownPlayer.MainPlayerEntity();
  switch (StarMissionType(mission.starType)) {
    case StarMissionType::FullHp: {
      const int32_t hp = hero ? hero->Data->Hp() : 0, maxHp = hero ? hero->Data->MaxHp() : 0;
      // starParam1 is a percentage and the fraction is cut off: 80 percent of 1234 is 987.2, so
      // 987 hit points are enough.
      return hp >= (FP(maxHp) * mission.starParam1 * FP::EN2).AsInt();
    }
    case StarMissionType::LimitPlant:
      // Here the magic type sits in starParam1, while UsePlant and UseMagicPlant keep theirs in
      // starParam2.
      return m_ownPlayer.m_plantMgr->GetGoIntoMagicTypePlantCnt(static_cast<uint32_t>(mission.starParam1)) == 0;
    case StarMissionType::HybridPlant:
    case StarMissionType::MergePlant:
    case StarMissionType::UsePlant:
    case StarMissionType::UseMagicPlant: return mission.starParam3 >= mission.starParam1;
    default: return mission.isFin;
  }
}

}  // namespace BattleCore
