// The players of a battle, in the order of the start parameters. A player's number is its place there, from 1.
#pragma once

#include <memory>

#include "battle/actor/actor_types.h"
#include "battle/core/battle_system.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"
#include "battle/record/start_level_param.h"

namespace BattleCore {

struct FuWenBaseConfig;
class BattlePlayer;
class PlantEntity;
enum class EntityVisualEvent : int32_t;

class PlayerManager : public BattleSystem {
 public:
  explicit PlayerManager(Battle& battle);
  ~PlayerManager() override;

  // Called once, after the level has started. Two players of one role id are a GameError.
  void CreateBattlePlayer(const StartLevelParam& startParam);

  const OrderedList<BattlePlayer*>& Players() const { return m_listBattlePlayer; }
  int32_t GetPlayerCnt() const { return m_listBattlePlayer.Count(); }
  // Null for an index that isn't there.
  BattlePlayer* GetPlayerByIdx(int32_t idx) const;
  BattlePlayer* GetPlayerByRoleID(uint64_t roleId) const;
  BattlePlayer* GetPlayerBySide(ActorEntitySide side) const;
  // The number of a player; 0 when no player has the role id.
  uint32_t GetPlayerID(uint64_t roleId) const;
  const BattleFreqLimitCfg* GetFreqLimitCfg(BattleParamFuncIdDef key) const;

  // The plants of all players of a side together, each kind once. Magic type 0: of any element.
  int32_t GetSameSidePlayerPlantTypeNum(ActorEntitySide side, uint32_t specMagicType) const;
  OrderedList<int32_t> GetSameSidePlayerAllStartPlantID(ActorEntitySide side, uint32_t specMagicType) const;
  void GetSameSidePlayerGridPlantID(ActorEntitySide side, IdSet& ids, uint32_t specMagicType) const;
  int64_t GetAllPlayerTotalDamage() const;
  // Tells the other players that this player has a new plant, or with null that a plant is gone.
  void OnPlayerPlantEntityCntChg(BattlePlayer& player, PlantEntity* plant);

  void AddGold(int32_t gold, bool sendEvent);
  void SetAllPlayerFailFlag(bool hasFailed);
  // Sends one event for each player, with its role id.
  void SendPlayerVisualEvent(EntityVisualEvent event);

  // The runes that count for all players: those of the player made last.
  void SetActiveRunes(const List<FuWenData>& runes);
  const OrderedList<const FuWenBaseConfig*>& ActiveRunes() const { return m_activeRunes; }

  void FixedUpdate() override;
  void OnDestroy() override;

 private:
  std::vector<std::unique_ptr<BattlePlayer>> m_memory;
  OrderedList<BattlePlayer*> m_listBattlePlayer;
  StartLevelParam m_startParam;
  OrderedList<const FuWenBaseConfig*> m_activeRunes;
};

}  // namespace BattleCore
