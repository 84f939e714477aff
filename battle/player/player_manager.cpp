/*
 * Makes the players of a battle from the start parameters and answers questions that span several
 * of them. CreateBattlePlayer keeps a copy of the parameters, from which the frequency limits are
 * read later. Lookups walk a list of plain pointers in creation order, while m_memory owns the
 * objects. The plant queries gather what belongs to one side and drop repeats; updates, gold and
 * flags are passed to the players one after the other.
 */
#include "battle/player/player_manager.h"

#include "base/format.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/plant_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/player_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/input/battle_input.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/game_play_skill_ctrl.h"
#include "battle/player/player_view.h"

namespace BattleCore {

PlayerManager::PlayerManager(Battle& battle) : BattleSystem(battle) {}
PlayerManager::~PlayerManager() = default;

void PlayerManager::CreateBattlePlayer(const StartLevelParam& startParam) {
  m_startParam = startParam;
  for (const BattlePlayerCreateParam& param : m_startParam.m_battlePlayerCreateParam) {
    const int32_t index = GetPlayerCnt();
    // Checked before the player is built, against those already in the list. When this throws, the
    // players made earlier in the loop stay.
    if (GetPlayerByRoleID(param.roleId)) throw GameError(Format("two players with role id {0}", param.roleId));
    const ActorEntitySide side = BattleMapHelper::IdxToActorEntitySide(index, m_startParam.m_levelLogicType);
    // The vector may move its unique_ptrs when it grows, but the players themselves stay where
    // they are, so the plain pointers remain valid.
    BattlePlayer& player = *m_memory.emplace_back(std::make_unique<BattlePlayer>(OwnBattle(), param, side, index));
    player.Init();
    // Added only after Init, so a lookup in this manager during Init doesn't find the new player
    // yet.
    m_listBattlePlayer.Add(&player);
    // Numbered from 1 like GetPlayerID: the player at index 0 gets 1.
    Context().input->CreatePlayerCmdMgr(index + 1);
  }
}

BattlePlayer* PlayerManager::GetPlayerByIdx(int32_t idx) const {
  if (idx >= 0 && idx < GetPlayerCnt()) return m_listBattlePlayer[idx];
  Context().Report(ReportLevel::Error, Format("战斗玩家索引异常:{0}", idx));
  return nullptr;
}

BattlePlayer* PlayerManager::GetPlayerByRoleID(uint64_t roleId) const {
  for (BattlePlayer* player : m_listBattlePlayer) {
    if (player->PlayerID == roleId) return player;
  }
  return nullptr;
}

BattlePlayer* PlayerManager::GetPlayerBySide(ActorEntitySide side) const {
  for (BattlePlayer* player : m_listBattlePlayer) {
    // When several players share a side, the one created first is returned.
    if (player->Side() == side) return player;
  }
  return nullptr;
}

uint32_t PlayerManager::GetPlayerID(uint64_t roleId) const {
  const BattlePlayer* player = GetPlayerByRoleID(roleId);
  return player ? player->Index() + 1 : 0;
}

const BattleFreqLimitCfg* PlayerManager::GetFreqLimitCfg(BattleParamFuncIdDef key) const {
  for (const BattleFreqLimitCfg& cfg : m_startParam.m_freqLimitCfgList) {
    if (cfg.key == key) return &cfg;
  }
  return nullptr;
}

// A plant that is just being removed still counts.
int32_t PlayerManager::GetSameSidePlayerPlantTypeNum(ActorEntitySide side, uint32_t specMagicType) const {
  // A set, so three plants with the same PlantID count as one.
  IdSet ids;
  for (const ActorEntity* actor : Context().actorMgr->GetAllActorsBySide(side)) {
    const auto* plant = dynamic_cast<const PlantEntity*>(actor);
    if (plant && (specMagicType == 0 || plant->GetPlantMagicType() == specMagicType)) ids.Add(plant->PlantID());
  }
  return ids.Count();
}

OrderedList<int32_t> PlayerManager::GetSameSidePlayerAllStartPlantID(ActorEntitySide side,
                                                                     uint32_t specMagicType) const {
  // The players' lists are joined first and then thinned out, keeping the place of the first
  // occurrence: 5, 3, 5 becomes 5, 3.
  OrderedList<int32_t> all, once;
  for (const BattlePlayer* player : m_listBattlePlayer) {
    if (player->Side() == side) player->m_plantMgr->GetAllStartPlantID(all, specMagicType);
  }
  for (int32_t id : all) {
    if (!once.Contains(id)) once.Add(id);
  }
  return once;
}

// The result goes into the caller's set, which this method doesn't empty first.
void PlayerManager::GetSameSidePlayerGridPlantID(ActorEntitySide side, IdSet& ids, uint32_t specMagicType) const {
  for (const BattlePlayer* player : m_listBattlePlayer) {
    if (player->Side() == side) player->m_plantMgr->GetAllGridPlantID(ids, specMagicType);
  }
}

int64_t PlayerManager::GetAllPlayerTotalDamage() const {
  int64_t sum = 0;
  for (const BattlePlayer* player : m_listBattlePlayer) sum += GetCurAllDamage(*player);
  return sum;
}

void PlayerManager::OnPlayerPlantEntityCntChg(BattlePlayer& player, PlantEntity* plant) {
  for (BattlePlayer* other : m_listBattlePlayer) {
    // The player whose count changed is left out; only the others are told.
    if (other != &player) other->m_gpSkillCtrl->OnOtherPlayerPlantEntityCntChg(player, plant);
  }
}

void PlayerManager::AddGold(int32_t gold, bool sendEvent) {
  for (BattlePlayer* player : m_listBattlePlayer) player->AddGold(gold, sendEvent);
}

void PlayerManager::SetAllPlayerFailFlag(bool hasFailed) {
  for (BattlePlayer* player : m_listBattlePlayer) player->m_failFlag = hasFailed;
}

void PlayerManager::SendPlayerVisualEvent(EntityVisualEvent event) {
  for (const BattlePlayer* player : m_listBattlePlayer) player->SendVisualEvent(event);
}

void PlayerManager::SetActiveRunes(const List<FuWenData>& runes) {
  m_activeRunes.Clear();
  for (const FuWenData& rune : runes) {
    // Ids without a config row are skipped, so the list can be shorter than the input. The rows
    // belong to the config and are only pointed to.
    const FuWenBaseConfig* row = Context().cfg->FuWen.GetFuWenBaseCfg(rune.FuWenID);
    if (row) m_activeRunes.Add(row);
  }
}

void PlayerManager::FixedUpdate() {
  for (BattlePlayer* player : m_listBattlePlayer) player->Update();
}

void PlayerManager::OnDestroy() {
  for (BattlePlayer* player : m_listBattlePlayer) player->Destroy();
  // Lookups find nobody from here on, but the objects live in m_memory until the manager itself is
  // destroyed.
  m_listBattlePlayer.Clear();
}

}  // namespace BattleCore
