/*
 * TakeSnap reads a battle and returns its state as a new, self-contained record. It takes the
 * values of the battle itself from the level logic, calls SnapPlayer for each player and then adds
 * the monsters that are still alive. SnapPlayer collects from the player's managers and from
 * shared helpers for damage, hit points and the endless sun, and hands its half-filled record to
 * SnapOffers for the last part. Fields that a mode or a missing manager leaves out keep their
 * defaults.
 */
#include "battle/core/take_snap.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/player_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/board/battle_random_item_mgr.h"
#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_pet_entity_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/battle_reward_task_mgr.h"
#include "battle/player/battle_star_mission_mgr.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/gp_skill_temp_data.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/player/player_manager.h"
#include "battle/player/player_view.h"
#include "battle/player/random_build_ctrl.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {
namespace {

constexpr size_t kMaxOffers = 30;  // the most that the server accepts

// Makes a plain list with the same elements in the same order, since the record does not hold
// ordered lists.
template <class T>
List<T> Copy(const OrderedList<T>& items) {
  List<T> copy;
  for (const T& item : items) copy.push_back(item);
  return copy;
}

int32_t LeftDuelTime(const BattleLevelLogic& logic) {
  FP left, total;
  // Outside a duel left is not touched and its default value is recorded. total is only there
  // because the call fills both.
  if (logic.IsDuel()) logic.GetLeftLimitFightTime(left, total);
  return left.AsInt();
}

// Fills only its own fields of data and may stop early at three places, so what is filled before
// each return is what that case records.
void SnapOffers(const BattlePlayer& player, BattlePlayRuntimeData& data) {
  if (!player.m_randomItemMgr) return;
  data.m_groupRandomCntDatas = Copy(player.m_randomItemMgr->GroupRandomCntDatas());
  data.m_limitNumItemCntDatas = Copy(player.m_randomItemMgr->LimitNumItemCntDatas());
  data.m_battleKillMonsterNumData = player.m_killMonsterNum;
  const BattleLevelLogicType mode = player.Context().logic->LogicType();
  // The mode is asked only after the counts are copied: teamwork has those, but its list of offers
  // stays empty.
  if (mode == BattleLevelLogicType::TeamworkType) return;
  data.m_battleCacheSkills = player.m_randomBuildCtrl->GetCacheSkillData();
  Reporter* reporter = player.Context().reporter;
  // The limit is only reported, never enforced. With 31 offers the text below ends in 31/30 and
  // all 31 stay in the record; with 30 there is no report.
  if (data.m_battleCacheSkills.size() <= kMaxOffers || !reporter) return;
  reporter->ReportException(Format("随机技能数量超过上限{0}/{1}", data.m_battleCacheSkills.size(), kMaxOffers),
                            Format(" || 玩法：{0}", mode));
}

// Only the hero and the random item manager may be null. The context's logic and the other
// managers are used without a check, so the player must be fully set up.
BattlePlayRuntimeData SnapPlayer(const BattlePlayer& player) {
  BattlePlayRuntimeData data;
  const BattleLevelLogic& logic = *player.Context().logic;
  const PlayerEntity* hero = player.MainPlayerEntity();
  data.m_roleID = player.PlayerID;
  // Both a missing hero and a failed player give 0, whatever hit points the hero's data still
  // holds.
  data.m_hp = hero && !player.m_failFlag ? hero->Data->Hp() : 0;
  data.m_mp = player.m_playerAoShuMgr->GetMp();
  data.m_leftTime = LeftDuelTime(logic);
  // The helper answers in fixed point, while the record has whole numbers only.
  data.m_infiniteSunLeftTime = GetGPSkillInfiniteSunCDTime(player).left.AsInt();
  data.m_gold = player.Gold();
  data.m_chip = player.Chip;
  data.m_wishNum = player.WishNum;
  data.m_getGoldSum = player.GetGoldSum;
  data.m_learnSkillBoxCnt = player.LearnSkillBoxCnt;
  data.m_gamePlayScore = player.GamePlayScore;
  data.m_level = player.Level;
  data.m_exp = player.Exp;
  data.m_autoReliveNum = player.AutoReliveNum;
  // With 2 automatic revivals and 1 other the total is 3, while the field above keeps the 2.
  data.m_totalReliveNum = player.AutoReliveNum + player.ReliveNum;
  data.m_totalDamage = GetCurAllDamage(player);
  data.m_randomSkillGID = player.RandomSkillGID;
  data.m_curVisualWave = logic.GetCurVisualWave();
  data.m_freqLimitRunData = Copy(player.FreqLimitDatas);
  data.m_mapGridDataList = player.m_mapGridMgr->SnapMapGrids();
  // Copied singly because the record's list has 64-bit elements and these ids have 32.
  for (uint32_t build : player.m_randomBuildCtrl->GetSelectedBuildIdList())
    data.m_buildGroupKeyLists.push_back(build);
  data.m_gridPlantData = player.m_plantMgr->SnapGridPlants();
  data.m_plantRunData = player.m_plantMgr->GetAllPlantRunData();
  data.m_playerEntityRunData = player.m_playerEntityMgr->GetPlayerRunData();
  data.m_petEntityRunData = player.m_petEntityMgr->SnapPets();
  data.m_otherEntityRunData = player.OtherEntityRunDataList;
  data.m_AwaitingItemList = player.m_mergeMgr->SnapAwaitingItems();
  data.m_mergeRecordDatas = Copy(player.m_ItemRecordDataList);
  data.m_aoShuCdDatas = player.m_playerAoShuMgr->AoShuCDDataList;
  data.m_starMissionList = player.m_starMissionDataMgr->StarMissionList();
  data.m_gPSkillDataList = player.m_gpSkillCtrl->GetCacheGPSkillData();
  data.m_gpSkillFreqDataList = player.m_gpSkillCtrl->GetGPSkillFreqData();
  data.TaskEventData = player.m_taskEventDataMgr->Snap();
  data.m_rewardTaskDataList = player.m_rewardTaskMgr->SnapTasks();
  // One call gives both sums, so they belong to the same set of actors. It is made in every mode,
  // despite the name.
  const SideHp hp = GetPvpHPData(player);
  data.m_totalHp = hp.hp;
  data.m_totalMaxHp = hp.maxHp;
  SnapOffers(player, data);
  return data;
}

}  // namespace

BattleRuntimeCheckSnap TakeSnap(const Battle& battle) {
  const BattleContext& context = battle.Context();
  BattleRuntimeCheckSnap snap;
  snap.LeftBattleFightTime = context.logic->SnapLeftBattleTime();
  snap.IsWin = battle.IsBattleWin;
  snap.IsFinishHideWave = context.logic->IsFinishHideWave();
  // The records follow the order of the manager's players.
  for (const BattlePlayer* player : context.playerMgr->Players())
    snap.m_listPlayerData.push_back(SnapPlayer(*player));
  for (const ActorEntity* actor : context.actorMgr->GetAllActors()) {
    // The manager's list can still hold monsters that have died, and these are left out.
    if (actor->ActorType() != ActorEntityType::eMonster || actor->IsDied()) continue;
    // The reference is to the new element inside the list, so it is used only until the next one
    // is added.
    BattleMonsterData& monster = snap.m_listMonsterData.emplace_back();
    monster.m_actorID = actor->ActorID;
    monster.m_resId = actor->ActorConfigId();
    monster.m_hp = actor->Data->Hp();
    monster.m_pos = actor->Position();
  }
  return snap;
}

}  // namespace BattleCore
