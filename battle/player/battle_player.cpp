/*
 * Sets up and runs one player's side of a battle. Init() copies the changing values of the start
 * record, builds the managers, sets the starting funds and, outside the skill editor, creates the
 * actors. OnGamePlayerStart() then adds what needs a running game, among it the experience
 * calculator, without which AddExp() does nothing. The managers reach each other through this
 * object, so one can use another only after CreateMgrs() has made it. Gold changes here go through
 * SetGold(), which tells the listeners, and Update() watches the revival state and timed perks.
 * Destroy() resets the state but keeps the manager objects.
 */
#include "battle/player/battle_player.h"

#include <algorithm>

#include "battle/actor/actor_data.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_drop_item_mgr.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/board/battle_random_item_mgr.h"
#include "battle/board/battle_wish_item_mgr.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/core/battle.h"
#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/collections_util.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/battle_reward_task_mgr.h"
#include "battle/player/battle_star_mission_mgr.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/grid_effect_data_mgr.h"
#include "battle/player/level_exp_calc.h"
#include "battle/player/plant_entity_attr_helper.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/player/player_manager.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/player/task_event_data_mgr.h"
#include "battle/record/run_data.h"

namespace BattleCore {

// Both the battle and the start record are kept by reference and must outlive the player. The
// record is read long after this, for instance by CreateParam() and SetLastBattleHp().
BattlePlayer::BattlePlayer(Battle& battle, const BattlePlayerCreateParam& param, ActorEntitySide side,
                           int32_t index)
    : m_ownBattle(battle), m_createParam(param), m_side(side), m_index(index) {}
// Defined here and not in the header, because the unique_ptr members can delete the managers only
// where their full types are known.
BattlePlayer::~BattlePlayer() = default;

BattleContext& BattlePlayer::Context() const { return m_ownBattle.Context(); }

void BattlePlayer::Init() {
  // Must come before CreateMgrs(): managers read the copied values while they are being made, such
  // as the revival counts.
  InitRecords();
  CreateMgrs();
  BattleLevelLogic& logic = *Context().logic;
  FlipY = m_index == 1 && logic.IsNeedCheckFlipY();
  InitCurrency();
  Context().playerMgr->SetActiveRunes(m_createParam.FuWenList);
  // Without a chapter MaxReliveNum stays 0, so CanRelive() then depends on the automatic revivals
  // alone.
  if (const ChapterConfig* chapter = logic.GetCurChapterConfig()) {
    MaxReliveNum = chapter->MaxReliveCount + m_createParam.AddMaxReliveCnt;
  }
  m_starMissionDataMgr = std::make_unique<BattleStarMissionMgr>(*this);
  if (!Context().IsSkillEditor) {
    m_playerEntityMgr->CreatePlayerEntity();
    m_petEntityMgr->InitPetOnMap();
  }
  m_randomBuildCtrl->Destroy();  // drops an offer that waits to be announced
  UpdateTeamAverageAttr();
}

// Copies those values of the start record that change during play.
void BattlePlayer::InitRecords() {
  const BattlePlayerCreateParam& param = m_createParam;
  PlayerID = param.roleId;
  for (const BattlePlantFashionData& each : param.PlantFashionDataList) {
    m_plantFashionDataDict[each.PlantId] = each.FashionId;
  }
  InitHybridPlants();
  for (const BattleCore::GPSkillData& each : param.GPSkillDataList) m_GPSkillDataList.Add(each);
  // Each entry is taken by value, so that the count for the level can start at 0 again while the
  // record stays as it was and the other counts carry over.
  for (BattleFreqLimitData each : param.freqLimitData) {
    each.levelAdCnt = 0;
    FreqLimitDatas.Add(each);
  }
  for (uint32_t build : param.BuildIDs) BuildIDs.Add(build);
  for (const OtherEntityRunData& each : param.OtherEntityRunData) {
    OtherEntityRunData& copy = OtherEntityRunDataList.emplace_back(each);
    // The copy already holds the damage of the record. Without clearing it first, AddDamages()
    // would put the same damage on top and double it.
    copy.DamageDataList.clear();
    AddDamages(copy.DamageDataList, each.DamageDataList);
  }
  AutoReliveNum = param.autoReliveNum;
  ReliveNum = param.reliveCnt;
  MaxNormalChapterId = param.MaxNormalChapterId;
  LearnSkillBoxCnt = param.LearnSkillBoxCnt;
  RandomSkillGID = param.RandomSkillGID;
  TotalDamage = param.TotalDamage;
  m_killMonsterNum = param.BattleKillMonsterNumData;
  // The two cards are independent: a list with both 1 and 2 sets both flags.
  for (int32_t card : param.YueKaData) {
    if (card == 1) HasNormalMonthCard = true;
    if (card == 2) HasHighMonthCard = true;
  }
}

TSVector BattlePlayer::PlaceOnOwnSide(TSVector place) const {
  const BattleLevelLogic& logic = *Context().logic;
  if (logic.IsDuel() && FlipY) {
    // The shift comes before the flip, so it is measured in unflipped coordinates. Done afterwards
    // it would move the place along the final z axis instead.
    place.z -= Context().cfg->Param.GetFloatParam(FuncIdDef::PvpFlipYPlayerModelOffsetY);
  }
  return logic.GetMapInfo().PosToFlip(place, FlipX, FlipY);
}

const PlantConfig* BattlePlayer::PlannedHybrid(const BattleFightPlanPosData& place) const {
  const BattlePlantCfgMgr& cfg = Context().cfg->Plant;
  // Each lookup may fail, and a null passes on to the next line, so an unknown item, an item
  // without a known plant and a plant that isn't a hybrid all end as null.
  const BattleItemConfig* item = place.ItemType == 1 ? cfg.GetItemCfg(place.ItemID) : nullptr;
  const PlantConfig* plant = item ? cfg.GetPlantCfg(item->LinkPlantID) : nullptr;
  return plant && plant->PlantType == BattlePlantType::HYBRID_PLANT_TYPE ? plant : nullptr;
}

// With a fight plan only its hybrids count, else all that the player knows.
void BattlePlayer::InitHybridPlants() {
  if (!Context().logic->HasFightPlan()) {
    for (const BattleHybridPlantData& each : m_createParam.HybridPlants) HybridPlantDatas.Add(each);
    return;
  }
  for (const BattleFightPlanPosData& each : m_createParam.FightPlanPosData) {
    const PlantConfig* plant = PlannedHybrid(each);
    if (!plant) continue;
    const uint32_t plantId = plant->PlantID;
    const auto known = HybridPlantDatas.Items();
    // A hybrid may stand on several places of the plan. The first place sets its level: the same
    // hybrid planned at level 2 and then at level 4 is kept once, with level 2.
    if (std::any_of(known.begin(), known.end(), [&](const auto& other) { return other.PlantID == plantId; }))
      continue;
    BattleHybridPlantData hybrid;
    hybrid.PlantID = plantId;
    hybrid.PlantLevel = each.Level;
    HybridPlantDatas.Add(hybrid);
  }
}

// The order counts: each manager hears of what the managers after it do.
void BattlePlayer::CreateMgrs() {
  m_taskEventDataMgr = std::make_unique<TaskEventDataMgr>(*this);
  m_plantMgr = std::make_unique<BattlePlantMgr>(*this);
  m_playerEntityMgr = std::make_unique<PlayerEntityMgr>(*this);
  m_petEntityMgr = std::make_unique<BattlePetEntityMgr>(*this);
  m_affixDataMgr = std::make_unique<AffixDataMgr>(*this);
  m_mergeMgr = std::make_unique<BattleMergeMgr>(*this);
  m_mapGridMgr = std::make_unique<BattleMapGridMgr>(*this);
  m_GPSkillTempData = std::make_unique<GPSkillTempData>(m_createParam);
  m_randomBuildCtrl = std::make_unique<RandomBuildCtrl>(*this);
  m_randomBuildCtrl->InitBattleCacheSkill();
  m_gpSkillCtrl = std::make_unique<GamePlaySkillCtrl>(*this);
  m_dropItemMgr = std::make_unique<BattleDropItemMgr>(*this);
  m_wishItemMgr = std::make_unique<BattleWishItemMgr>(*this);
  m_rewardTaskMgr = std::make_unique<BattleRewardTaskMgr>(*this);
  // Its constructor already creates the spell actor and asks HasRelive(), so the revival counts
  // must be set by now.
  m_playerAoShuMgr = std::make_unique<BattlePlayerAoShuMgr>(*this);
  m_gridEffectDataMgr = std::make_unique<GridEffectDataMgr>(*this);
}

// In a first stage no value begins below 0.
void BattlePlayer::InitCurrency() {
  const bool isFirstStage = Context().logic->CurIsFirstStage();
  const auto start = [&](int32_t value) { return isFirstStage ? std::max(value, 0) : value; };
  Level = isFirstStage ? std::max(m_createParam.Level, 1) : m_createParam.Level;
  // Goes through SetGold() and not straight to the field, so that listeners added by now hear of
  // the starting amount. No visual event is sent.
  SetGold(start(m_createParam.Gold));
  Chip = start(m_createParam.Chip);
  Exp = start(m_createParam.Exp);
  // Both begin equal. GetGoldSum grows afterwards, so the difference is what was gained since:
  // from 500 to 620 makes 120.
  GetGoldSum = InitGetGoldSum = start(m_createParam.GetGoldSum);
  WishNum = start(m_createParam.WishNum);
  GamePlayScore = start(m_createParam.GamePlayScore);
}

void BattlePlayer::OnGamePlayerStart() {
  m_randomItemMgr = std::make_unique<BattleRandomItemMgr>(*this);
  m_randomItemMgr->Init();
  m_mapGridMgr->Init();
  m_mergeMgr->Init();
  m_expCalc = std::make_unique<LevelExpCalc>(*this);
  m_expCalc->InitCurStageExpValue(m_createParam.Level, m_createParam.Exp);
  m_rewardTaskMgr->AddEarlierBuilds();
  for (uint32_t build : m_createParam.SelectedBuildIdList) m_randomBuildCtrl->SelectBuild(build, false);
  SelectStartBuilds();
  SetLastBattleHp();
  m_rewardTaskMgr->OnGamePlayStart();
}

// A later stage goes on with the hit points that were left.
void BattlePlayer::SetLastBattleHp() {
  const BattleLevelLogic& logic = *Context().logic;
  if (logic.CurIsFirstStage() || !MainPlayerEntity()) return;
  if (m_createParam.hp < 1 && !logic.IsFirstBattleChapter()) return;
  MainPlayerEntity()->Data->SetHP(m_createParam.hp, false);
}

void BattlePlayer::OnMergeStageEnter() {
  m_mergeMgr->OnMergeStageEnter();
  m_plantMgr->TriggerStartFunc();
  m_gpSkillCtrl->FightStageStart();
  RequestStartSkills();
}

void BattlePlayer::Update() {
  m_dropItemMgr->OnUpdate();
  m_randomBuildCtrl->OnUpdate();
  const bool isWaiting = IsWaitingRevive();
  // Waiting can end by the passing of time alone, so it is compared on every update. The exchange
  // stores the new state and yields the old one, and the event goes out only when they differ.
  if (std::exchange(m_lastIsWaitingRevive, isWaiting) != isWaiting) {
    SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_WAIT_REVIVE_STATE_CHG);
  }
  if (m_GPSkillTempData->m_isHasInfiniteSunEffect) UpdateInfiniteSun();
}

void BattlePlayer::UpdateInfiniteSun() {
  // A reference into the perk data, so the changes below are stored there.
  FP& left = m_GPSkillTempData->m_infiniteSunCurTime;
  left -= Context().deltaTime;
  if (left <= FP::Zero) {
    // The flag is cleared before the event goes out, so whoever reads it then finds the effect
    // ended, and Update() doesn't come here again. The time event below is still sent this last
    // time.
    m_GPSkillTempData->m_isHasInfiniteSunEffect = false;
    left = -1;
    SendVisualEvent(EntityVisualEvent::LEVEL_INFINITE_SUN_STATE_CHG);
  }
  SendVisualEvent(EntityVisualEvent::LEVEL_INFINITE_SUN_CD_TIME);
}

void BattlePlayer::Destroy() {
  m_onGoldChgEventList.Clear();
  Draging = RejectRevive = false;
  // With all three at 0 CanRelive() is false, so from here on a dead hero counts as very dead and
  // not as waiting. The perk data below is overwritten in place, which keeps pointers to it valid.
  ReliveNum = MaxReliveNum = AutoReliveNum = 0;
  MaxWaitReviveEndTime = FP::Zero;
  *m_GPSkillTempData = GPSkillTempData();
  FreqLimitDatas.Clear();
  m_dropItemMgr->DestroyAll();
  m_affixDataMgr->OnDestory();
  m_gpSkillCtrl->Destroy();
  m_playerEntityMgr->Destroy();
  m_mapGridMgr->Destroy();
  m_plantMgr->Destroy();
  m_gridEffectDataMgr->Destroy();
}

PlayerEntity* BattlePlayer::MainPlayerEntity() const { return m_playerEntityMgr->MainPlayerEntity(); }

void BattlePlayer::SendVisualEvent(EntityVisualEvent event) const {
  Context().logic->SendVisualEvent(event, PlayerID);
}

// Listeners run on every call, even when the amount is the same, and find the new amount already
// stored. A listener that sets gold itself would come back in here.
void BattlePlayer::SetGold(int32_t gold) {
  m_gold = gold;
  for (const Delegate<void()>& action : m_onGoldChgEventList) action();
}

void BattlePlayer::ChangeGold(int32_t add, bool sendEvent) {
  SetGold(m_gold + add);
  if (sendEvent) SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_GOLD_CHG);
}

// The full cost must be at hand even if a perk then waives it. With 50 gold a cost of 60 fails
// before the perk is asked, so no free use is lost.
bool BattlePlayer::DecGold(int32_t cost) {
  if (m_gold < cost) return false;
  if (!TakeFreeRefresh()) ChangeGold(-cost, true);
  return true;
}

bool BattlePlayer::TakeFreeRefresh() {
  GPSkillTempData& perks = *m_GPSkillTempData;
  // The count is tested first, so no random number is drawn when no free use is left; drawing one
  // anyway would shift the later draws of the battle. With a rate of 0.25 a draw of 0.2 wins and
  // 0.25 doesn't. Only a win uses up the count.
  if (perks.m_refreshFreeCnt <= 0 || Context().Next01() >= perks.m_refreshFreeRate) return false;
  --perks.m_refreshFreeCnt;
  Context().logic->SendVisualRecord<GPSkillCommReportParam>(
      EntityVisualEvent::LEVEL_GP_SKILL_COMM_REPORT, [&](auto& record) {
        record = {PlayerID, GamePlaySkillFuncType::GPSF_RefreshFreeProbability, 0};
      });
  return true;
}

void BattlePlayer::AddChip(int32_t add, bool sendEvent) {
  Chip += add;
  if (sendEvent) SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_CHIP_CHG);
}

bool BattlePlayer::DecChip(int32_t cost) {
  if (Chip < cost) return false;
  AddChip(-cost, true);
  return true;
}

void BattlePlayer::AddInitStageCurrency(int32_t gold, int32_t chip) {
  if (gold > 0) {
    // ChangeGold() doesn't touch this sum, so it is raised here by hand. The gold is added without
    // the usual event because the event below announces it.
    GetGoldSum += gold;
    AddGold(gold, false);
    SendVisualEvent(EntityVisualEvent::LEVEL_BEGIN_ADD_GOLD);
  }
  AddChip(chip, true);
}

void BattlePlayer::AddGamePlayScore(int32_t add) {
  GamePlayScore += add;
  SendVisualEvent(EntityVisualEvent::LEVEL_GAME_PLAY_SCORE_CHG);
}

void BattlePlayer::AddExp(int32_t exp) {
  if (m_expCalc) m_expCalc->AddExp(exp);
}

void BattlePlayer::OnExpChg(const ExpParam& param) {
  // One offer for each level gained: from level 3 to 5 two are requested. A library id of 0
  // requests none.
  for (int32_t level = param.oldLv; level < param.newLv && param.boxLibId != 0; ++level) {
    m_randomBuildCtrl->RequestRandomSkill(param.boxLibId, SelectSkillType::RandomSelect, true);
  }
  // Turned into FP before dividing, as whole numbers would lose the fraction: 30 of 120 gives
  // 0.25. The experience for the level must not be 0.
  CurExpRate = FP(param.newExp) / param.curLevelExp;
  Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_EXP_CHG, false, Queueing::Merge);
}

// Without a hero, as in the skill editor, the player doesn't count as dead.
bool BattlePlayer::IsDied() const { return MainPlayerEntity() && MainPlayerEntity()->IsDead(); }

bool BattlePlayer::IsReviveTimeout() const {
  // An end time of 0 means no deadline. With an end time of 20 the player may still answer at
  // exactly 20, but not after it.
  return MaxWaitReviveEndTime > FP::Zero && Context().time > MaxWaitReviveEndTime;
}

void BattlePlayer::OnRelive() {
  // A deadline left over from this death would count against the next one, and IsReviveTimeout()
  // could then be true at once.
  MaxWaitReviveEndTime = FP::Zero;
  if (MainPlayerEntity()) MainPlayerEntity()->OnRelive();
}

bool BattlePlayer::GPSkillData(int32_t skillId, int32_t& param) {
  param = 0;
  for (int32_t i = 0; i < m_GPSkillDataList.Count(); ++i) {
    if (m_GPSkillDataList[i].SkillID != skillId) continue;
    param = m_GPSkillDataList[i].Param;
    // Removing the entry is what makes the number available just once. The loop must end here,
    // since the later entries move up. If an id is listed twice, the next call hands out the
    // second.
    m_GPSkillDataList.RemoveAt(i);
    return true;
  }
  return false;
}

// The average attack of the strongest plants, divided by how many should count, also when there are fewer.
void BattlePlayer::UpdateTeamAverageAttr() {
  OrderedList<int32_t> attacks;
  for (const BattleBasePlantData& plant : m_createParam.BasePlantData) {
    ActorAttrData attr;
    PlantEntityAttrHelper::InitNormalPlantAttr(*this, attr, plant, 1);
    attacks.Add(attr.Atk);
  }
  // Sorts downwards: for 5 and 9 the comparison gives 1, which puts 5 after 9.
  CollectionsUtil::Sort(attacks, [](int32_t a, int32_t b) { return (a < b) - (a > b); });
  const int32_t wanted = Context().cfg->Param.GetIntParam(FuncIdDef::ArcaneDamageXHighestAverage);
  // Guards the division below, and leaves TeamAverageAtk as it was.
  if (wanted < 1) return;
  int64_t sum = 0;
  for (int32_t i = 0; i < std::min(wanted, attacks.Count()); ++i) sum += attacks[i];
  // The sum is 64 bits wide so that large attacks can't overflow it, and the result is held within
  // int32_t. Attacks of 90, 60 and 30 give 75 when two are wanted, but 36 when five are.
  TeamAverageAtk = static_cast<int32_t>(std::clamp<int64_t>(sum / wanted, 0, std::numeric_limits<int32_t>::max()));
}

}  // namespace BattleCore
