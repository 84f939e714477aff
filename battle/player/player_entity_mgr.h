// A player's hero, and the damage that the hero and the player's spells have done.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/record/run_data.h"

namespace BattleCore {

class BattlePlayer;
class PlayerEntity;
struct DamageInfo;

class PlayerEntityMgr {
 public:
  explicit PlayerEntityMgr(BattlePlayer& ownPlayer);
  void Destroy();

  void CreatePlayerEntity();
  // The hero; null until it is created.
  PlayerEntity* MainPlayerEntity() const { return m_mainPlayerEntity; }

  void RecordPlayerDamage(const DamageInfo& damage, int32_t monsterType);
  const PlayerEntityRunData& GetPlayerRunData() const { return m_playerRunData; }
  int64_t GetCurAllDamage() const { return GetAllDamage(m_playerRunData.DamageDataList); }

 private:
  void OnActorDied(ActorEntity& actor);

  BattlePlayer& m_ownPlayer;
  PlayerEntity* m_mainPlayerEntity = nullptr;
  PlayerEntityRunData m_playerRunData;
};

}  // namespace BattleCore
