/*
 * Turns a running battle into plain data. Snap takes the battle-wide values, then builds one
 * record per player and lists the living monsters. The constructor of a player's record does most
 * of the work: it asks the player's managers one after another, then leaves the hit points of the
 * whole side to SnapSide and the random items to SnapOffers. Both of these write into the record
 * under construction and rely on its fields still having their initial values.
 */
#include "battle/core/run_check_snap.h"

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
#include "battle/player/random_build_ctrl.h"
#include "battle/player/task_event_data_mgr.h"

namespace BattleCore {
namespace {

constexpr size_t kMaxOffers = 30;  // that the server expects

// The elements are copied in the order in which the ordered list yields them, so the record no
// longer depends on the player's own list.
template <class T>
List<T> Copy(const OrderedList<T>& items) {
  List<T> copy;
  for (const T& item : items) copy.push_back(item);
  return copy;
}

// The effect runs one frame less than its time.
int32_t InfiniteSunLeftTime(const BattlePlayer& player) {
  // Exactly one frame left already counts as 0. The value -1 is passed on as it is, before the
  // frame could be taken off; other negative values become 0.
  const FP left = player.m_GPSkillTempData->m_infiniteSunCurTime;
  return left > FP::Zero ? (left - player.Context().deltaTime).AsInt() : left == FP(-1) ? -1 : 0;
}

int32_t LeftDuelTime(const BattleLevelLogic& logic) {
  // In other modes nothing is asked and left keeps its default value. The call wants total as
  // well, but it is not recorded.
  FP left, total;
  if (logic.LogicType() == BattleLevelLogicType::PvpType) logic.GetLeftLimitFightTime(left, total);
  return left.AsInt();
}

}  // namespace

// The context, its logic and the managers used here must exist, as they are followed without a
// check. Only the hero and, in SnapOffers, the random item manager may be null.
BattlePlayRuntimeData::BattlePlayRuntimeData(const BattlePlayer& player) {
  const BattleLevelLogic& logic = *player.Context().logic;
  const PlayerEntity* hero = player.MainPlayerEntity();
  m_roleID = player.PlayerID;
  // A failed player is recorded with 0 even if the hero still has hit points.
  m_hp = hero && !player.m_failFlag ? hero->Data->Hp() : 0;
  m_mp = player.m_playerAoShuMgr->GetMp();
  m_leftTime = LeftDuelTime(logic);
  m_infiniteSunLeftTime = InfiniteSunLeftTime(player);
  m_gold = player.Gold();
  m_chip = player.Chip;
  m_wishNum = player.WishNum;
  m_getGoldSum = player.GetGoldSum;
  m_learnSkillBoxCnt = player.LearnSkillBoxCnt;
  m_gamePlayScore = player.GamePlayScore;
  m_level = player.Level;
  m_exp = player.Exp;
  m_autoReliveNum = player.AutoReliveNum;
  // Automatic revivals are part of the total: 1 automatic and 2 others give 3 here and 1 in the
  // field above.
  m_totalReliveNum = player.AutoReliveNum + player.ReliveNum;
  m_totalDamage = player.m_plantMgr->GetCurAllDamage() + player.m_playerEntityMgr->GetCurAllDamage() +
                  player.m_petEntityMgr->GetCurAllDamage();
  m_randomSkillGID = player.RandomSkillGID;
  m_curVisualWave = logic.GetCurVisualWave();
  m_freqLimitRunData = Copy(player.FreqLimitDatas);
  m_mapGridDataList = player.m_mapGridMgr->SnapMapGrids();
  // The ids have 32 bits here and 64 in the record, so they are widened one by one.
  for (uint32_t build : player.m_randomBuildCtrl->GetSelectedBuildIdList()) m_buildGroupKeyLists.push_back(build);
  m_gridPlantData = player.m_plantMgr->SnapGridPlants();
  m_plantRunData = player.m_plantMgr->GetAllPlantRunData();
  m_playerEntityRunData = player.m_playerEntityMgr->GetPlayerRunData();
  m_petEntityRunData = player.m_petEntityMgr->SnapRunData();
  m_otherEntityRunData = player.OtherEntityRunDataList;
  m_AwaitingItemList = player.m_mergeMgr->SnapAwaitingItems();
  m_mergeRecordDatas = Copy(player.m_ItemRecordDataList);
  m_aoShuCdDatas = player.m_playerAoShuMgr->AoShuCDDataList;
  m_starMissionList = player.m_starMissionDataMgr->SnapMissions();
  m_gPSkillDataList = player.m_gpSkillCtrl->GetCacheGPSkillData();
  m_gpSkillFreqDataList = player.m_gpSkillCtrl->GetGPSkillFreqData();
  TaskEventData = player.m_taskEventDataMgr->Snap();
  m_rewardTaskDataList = player.m_rewardTaskMgr->SnapTasks();
  SnapSide(player);
  SnapOffers(player);
}

// Whoever fights for the player and can be hit.
void BattlePlayRuntimeData::SnapSide(const BattlePlayer& player) {
  // Nothing here asks whether an actor has died: what the manager still lists for the side is
  // counted, with its current and its full hit points.
  for (const ActorEntity* actor : player.Context().actorMgr->GetAllActorsBySide(player.Side())) {
    const ActorEntityType type = actor->ActorType();
    if (type == ActorEntityType::eMonster || type == ActorEntityType::eAoShu) continue;
    // The sums have 64 bits, since several 32-bit values together may not fit into 32.
    m_totalHp += actor->Data->Hp();
    m_totalMaxHp += actor->Data->MaxHp();
  }
}

void BattlePlayRuntimeData::SnapOffers(const BattlePlayer& player) {
  // Without this manager the random counts, the killed monsters and the offers all stay at their
  // defaults.
  if (!player.m_randomItemMgr) return;
  m_groupRandomCntDatas = Copy(player.m_randomItemMgr->GroupRandomCntDatas());
  m_limitNumItemCntDatas = Copy(player.m_randomItemMgr->LimitNumItemCntDatas());
  m_battleKillMonsterNumData = player.m_killMonsterNum;
  const BattleLevelLogicType mode = player.Context().logic->LogicType();
  // Teamwork keeps the counts copied above but records no offers, so the limit below does not
  // concern it.
  if (mode == BattleLevelLogicType::TeamworkType) return;
  m_battleCacheSkills = player.m_randomBuildCtrl->GetCacheSkillData();
  Reporter* reporter = player.Context().reporter;
  // 30 offers pass, 31 are reported. The list is kept whole either way, and without a reporter
  // nothing is said.
  if (m_battleCacheSkills.size() <= kMaxOffers || !reporter) return;
  reporter->ReportException(Format("随机技能数量超过上限{0}/{1}", m_battleCacheSkills.size(), kMaxOffers),
                            Format(" || 玩法：{0}", mode));
}

void BattleRuntimeCheckSnap::Snap(Battle& battle) {
  const BattleLevelLogic& logic = *battle.Context().logic;
  LeftBattleFightTime = logic.SnapLeftBattleTime();
  IsWin = battle.IsBattleWin;
  IsFinishHideWave = logic.IsFinishHideWave();
  // Cleared first, so that a second call replaces the earlier result instead of adding to it.
  m_listPlayerData.clear();
  m_listMonsterData.clear();
  for (const BattlePlayer* player : battle.Context().playerMgr->Players()) m_listPlayerData.emplace_back(*player);
  for (const ActorEntity* actor : battle.Context().actorMgr->GetAllActors()) {
    if (actor->ActorType() != ActorEntityType::eMonster || actor->IsDied()) continue;
    // The values go by position, so their order must follow the fields of BattleMonsterData. The
    // first two have the same type, and swapping them would still compile.
    m_listMonsterData.push_back({actor->ActorID, actor->ActorConfigId(), actor->Data->Hp(), actor->Position()});
  }
}

}  // namespace BattleCore
