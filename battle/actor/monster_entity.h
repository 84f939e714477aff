// An enemy, brought by a wave or summoned by a skill. It walks its path, fights, and some steal plants.
#pragma once

#include "battle/actor/actor_entity.h"
#include "battle/config/monster.h"
#include "battle/frame/timer.h"
#include "battle/level/wave_func.h"
#include "battle/move/actor_path_helper.h"

namespace BattleCore {

class MonsterEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;

  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityMonster; }
  ActorEntityType ActorType() const override { return ActorEntityType::eMonster; }
  uint32_t ActorConfigId() const override { return m_cfg->MonsterID; }
  uint32_t GetSkillByIdx(int32_t idx) const override;
  int32_t GetAITaskID() const override { return static_cast<int32_t>(m_cfg->AITaskID); }
  bool IsBoss() const override { return Type() == MonsterType::Boss; }
  bool IsWorldBoss() const override { return Type() == MonsterType::WorldBoss; }
  bool IsElite() const override { return Type() == MonsterType::Elite; }
  uint32_t GetCurMovePathID() const override { return CurMovePathID; }
  int32_t GetLeftPathCount() const override;

  const MonsterCfg& Cfg() const { return *m_cfg; }
  MonsterType Type() const { return m_cfg ? MonsterType(m_cfg->Type) : MonsterType::Normal; }
  int32_t Exp() const { return CreateData.m_monsterParam->m_exp; }
  // Whether its wave comes to several players, on the side of each.
  bool IsShareWaveMonster() const { return CreateData.m_monsterParam->m_isShareWave; }
  PathFlip GetPathFlip() const;
  uint32_t CurMovePathID = 0;

  // Takes the plants among the targets off the board. They come back when the time is over, or when the monster is
  // destroyed.
  void StealingPlant(const OrderedList<ActorEntity*>& targets, FP stealingPlantTime);
  void GoBackStealingPlant();
  FP GetStealingPlantTime() const { return m_stealingPlantTime; }
  const OrderedList<PlantCreateParam>& GetStealingPlantCreateParam() const { return m_stealingPlantCreateParams; }

  // Whether the monster's wave must be beaten within a time, and how much of that is left.
  bool IsWaveFuncLimitType() const;
  LimitTimeInfo GetWaveFuncLimitTimeInfo() const;

 protected:
  bool OnCreate() override;
  bool OnInitActorAttr() override;
  void InitModelAttr() override;
  bool OnEnterMap() override;
  void AfterCreated() override;
  void OnDestroy() override;

 private:
  void InitActorBaseAttr();
  void InitTableAttr();
  FP DifficultyRate() const;
  void InitWorldBossAttr();
  void InitExtDefaultAttr();
  void OnUpdateStealingPlantTime();

  const MonsterCfg* m_cfg = nullptr;
  OrderedList<FTimer> m_stealingPlantTimers;
  OrderedList<PlantCreateParam> m_stealingPlantCreateParams;
  FP m_stealingPlantTime;
};

}  // namespace BattleCore
