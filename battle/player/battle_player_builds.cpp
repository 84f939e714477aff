// The builds that a player starts with, and those that the player takes from offers.
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/config/player_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/random_build_ctrl.h"

namespace BattleCore {

// Applies the builds of the battle config and those the player already has, in every stage. They
// count as new only in the first stage and only without a revival. The libraries of the chapter
// and of the engravings are handed out in the first stage alone, whether or not there was a
// revival.
void BattlePlayer::SelectStartBuilds() {
  const BattleLevelLogic& logic = *Context().logic;
  const GamePlayBattleConfig* battle = logic.GetCurGamePlayBattleConfig();
  const bool isNew = logic.CurIsFirstStage() && !HasRelive();
  if (battle && battle->StartBuildID != 0) m_affixDataMgr->AddAffix(battle->StartBuildID, 0, isNew);
  // The loop runs over a copy, so it stays valid if adding an affix changes BuildIDs.
  const OrderedList<uint32_t> builds = BuildIDs;
  for (uint32_t build : builds) {
    if (build != 0) m_affixDataMgr->AddAffix(build, 0, isNew);
  }
  if (!logic.CurIsFirstStage()) return;
  CheckAddDefaultBuildLib();
  CheckAddEngraveBuildLib();
}

// Gives the builds that the chapter has for every player, as far as they fit the plants of this player.
void BattlePlayer::CheckAddDefaultBuildLib() {
  const ConfigSet& cfg = *Context().cfg;
  const int32_t library = cfg.Level.GetChapterBuildLibId(Context().logic->CurChapterID());
  if (library == 0) return;
  for (const BuildLibraryConfig* row : cfg.Build.GetBuildLibraryCfgList(library)) {
    for (const BuildConfig* build : cfg.Build.GetBuildGroupCfgList(row->GroupID)) {
      // Builds with actor type 0 go to everybody. Those for plants must meet their condition or
      // belong to a plant that the player brought. Builds for other actor types are passed over.
      const bool isForPlant = build->ActorType == static_cast<int32_t>(ActorEntityType::ePlant) &&
                              (m_randomBuildCtrl->CheckCondition(*build, {.isCondition = true}) ||
                               CheckBuildBelongBaseFightPlant(*build));
      if (build->ActorType == 0 || isForPlant) m_randomBuildCtrl->SelectBuild(build->BuildID, true);
    }
  }
}

// A build that has been replaced by another never belongs. Otherwise it is enough that it is
// unlocked as a replacement, or that a plant the player brought has reached the level of an unlock
// row which names the build, be it as the active or as the passive one.
bool BattlePlayer::CheckBuildBelongBaseFightPlant(const BuildConfig& build) const {
  const uint32_t id = build.BuildID;
  if (m_affixDataMgr->GetReplaceBuild(id) != id) return false;
  if (m_affixDataMgr->CheckReplaceBuildUnLock(id, false)) return true;
  for (const BattleBasePlantData& plant : m_createParam.BasePlantData) {
    if (static_cast<uint32_t>(plant.PlantId) != build.RelevanceID) continue;
    for (const PlantUnlockConfig* row : Context().cfg->Plant.GetPlantUnlockConfig(plant.PlantId)) {
      const bool brings = static_cast<uint32_t>(row->UnlockBuildID) == id ||
                          static_cast<uint32_t>(row->UnlockPassiveBuildID) == id;
      // The level of the row itself is enough: a row for level 5 counts for a plant of level 5 or
      // 6, but not of level 4.
      if (brings && row->Level <= static_cast<int32_t>(plant.Level)) return true;
    }
  }
  return false;
}

// A row can bring a fixed build, a random offer from a box, both or neither, since 0 stands for
// none in either field.
void BattlePlayer::CheckAddEngraveBuildLib() {
  for (const BattleEngraveData& engraving : m_createParam.EngraveData) {
    const auto rows = Context().cfg->KeYin.GetElementEngraveLevelBuildBox(engraving.EngraveID, engraving.Level);
    for (const ElementEngraveLevelConfig* row : rows) {
      if (row->BuildID != 0) m_randomBuildCtrl->SelectBuild(row->BuildID, true);
      if (row->BoxLibId != 0) m_randomBuildCtrl->RequestEngraveRandomSkill(row->BoxLibId, engraving);
    }
  }
}

// Offers skills when the first merge stage of a chapter begins.
void BattlePlayer::RequestStartSkills() {
  const BattleLevelLogic& logic = *Context().logic;
  const ConfigSet& cfg = *Context().cfg;
  if (!logic.CurIsFirstStage()) return;
  const int32_t library = cfg.Level.GetChapterRandomLibId(logic.CurChapterID());
  // A chapter without a library skips only this offer. The three star offer below depends on the
  // mode alone, so a player can get both.
  if (library != 0) m_randomBuildCtrl->RequestRandomSkill(library, SelectSkillType::RandomSelectAll, false);
  const BattleLevelLogicType mode = logic.LogicType();
  if (mode != BattleLevelLogicType::ThreeStarType && mode != BattleLevelLogicType::CrossWorldBossType) return;
  m_randomBuildCtrl->RequestRandomSkill(cfg.Param.GetIntParam(FuncIdDef::ThreeStarMultipSelectLib),
                                        SelectSkillType::RandomThreeStar, false);
}

// Takes one build out of an offer and closes the offer. An index outside of it takes nothing and
// returns false, yet the offer is used up all the same. For an unknown offer the controller is
// asked to trigger its cached one again.
bool BattlePlayer::CheckAndSelectSkill(uint32_t gid, int32_t index) {
  const RandomBuildNormalData* offer = m_randomBuildCtrl->GetSkillData(gid);
  if (!offer) {
    m_randomBuildCtrl->ReTriggerCacheSkill();
    return false;
  }
  // Worked out before the offer is finished, so that the return value needs no look at the offer
  // afterwards.
  const bool isThere = index >= 0 && index < static_cast<int32_t>(offer->BuildIDs.size());
  if (isThere) m_randomBuildCtrl->SelectBuild(offer->BuildIDs[index], true);
  m_randomBuildCtrl->FinishOffer(gid);
  return isThere;
}

// Takes the whole offer. For offers of type RandomSelect this is limited like an ad; other types
// are neither checked nor counted. When the limit is reached, the player gets nothing and false is
// returned, but the offer is closed nevertheless.
bool BattlePlayer::CheckAndSelectAllSkill(uint32_t gid) {
  const RandomBuildNormalData* offer = m_randomBuildCtrl->GetSkillData(gid);
  if (!offer) {
    m_randomBuildCtrl->ReTriggerCacheSkill();
    return false;
  }
  const auto key = BattleParamFuncIdDef::ADGetAllSkillCnt;
  const bool isLimited = offer->SelectSkillType == static_cast<int32_t>(SelectSkillType::RandomSelect);
  const bool mayTake = !isLimited || !IsReachMaxLimitVal(key, true);
  if (mayTake) {
    if (isLimited) AddBattleFreqLimitData(key, true);
    // SelectBuild works on the controller that holds the offer, so the ids are copied first and
    // the loop doesn't depend on what happens to the offer meanwhile.
    const List<uint32_t> builds = offer->BuildIDs;
    for (uint32_t build : builds) m_randomBuildCtrl->SelectBuild(build, true);
  }
  m_randomBuildCtrl->FinishOffer(gid);
  return mayTake;
}

// Only the first places of `indexes` count, also when they name nothing.
bool BattlePlayer::SelectThreeStarSkill(uint32_t gid, std::span<const int8_t> indexes) {
  // Unlike the other two ways to choose, an unknown offer triggers nothing here, and a known one
  // returns true even if no index fits.
  const RandomBuildNormalData* offer = m_randomBuildCtrl->GetSkillData(gid);
  if (!offer) return false;
  const List<uint32_t> builds = offer->BuildIDs;
  const int32_t allowed = Context().cfg->Param.GetIntParam(FuncIdDef::ThreeStarMultipSelectCnt);
  // With 2 allowed and the indexes -1, 0 and 1, the -1 uses up the first place, build 0 is taken
  // and the 1 is not looked at. An index that is named twice is selected twice.
  for (size_t i = 0; i < indexes.size() && static_cast<int32_t>(i) < allowed; ++i) {
    const int32_t index = indexes[i];
    if (index >= 0 && index < static_cast<int32_t>(builds.size())) {
      m_randomBuildCtrl->SelectBuild(builds[index], true);
    }
  }
  m_randomBuildCtrl->RemoveSkillData(gid);
  return true;
}

}  // namespace BattleCore
