// A plant on the board, which shoots at monsters. Its attributes come from its level, stars, merge level and
// player. The merge level never changes: a merge makes a new plant.
#pragma once

#include <optional>

#include "battle/actor/actor_entity.h"
#include "battle/board/grid_graph_data.h"
#include "battle/config/plant.h"
#include "battle/num/flat_map.h"

namespace BattleCore {

struct BattleSpPlantMergeCfg;

class PlantEntity : public ActorEntity {
 public:
  using ActorEntity::ActorEntity;

  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityPlant; }
  ActorEntityType ActorType() const override { return ActorEntityType::ePlant; }
  uint32_t ActorConfigId() const override { return PlantID(); }
  // In some modes false for a while after a hit.
  bool CanDragMove() const override;
  void RecordDamage(const DamageInfo& damage, int32_t monsterType) override;

  // The parameters from which it was made. When the plant is moved, their cell changes.
  PlantCreateParam& PlantCreateData() const { return *CreateData.m_plantCreateParam; }
  int32_t PlantID() const { return PlantCreateData().m_plantID; }
  int32_t MergeLv() const { return PlantCreateData().m_mergeLv; }
  int32_t SwallowNum() const { return PlantCreateData().m_swallowNum; }
  int32_t GridIdx() const { return PlantCreateData().m_gridIdx; }  // of its first cell
  int32_t MaxMergeLv = 0;
  bool IsMaxLv() const { return MergeLv() >= MaxMergeLv; }
  GridGraphData& GraphData();

  // 0 when the table has no row for it.
  BattlePlantType PlantType() const {
    return m_plantConfig ? BattlePlantType(m_plantConfig->PlantType) : BattlePlantType();
  }
  uint32_t GetPlantMagicType() const { return m_plantConfig ? m_plantConfig->MagicType : 0; }
  uint32_t GetPlantDamageType() const { return m_plantConfig ? m_plantConfig->DamageType : 0; }
  uint32_t GetPlantSkillID() const { return m_plantConfig ? m_plantConfig->SkillId : 0; }
  // The row of a plant that pays gold; null for all others.
  const BattleSpPlantMergeCfg* SunPlantCfg() const;

  // Adds all its skills and builds. Called once, right after it was made.
  void SetPlantConfig();
  // Adds the builds that cells around it give. Called again whenever those change.
  void ProcessGridEffect();

 protected:
  bool OnCreate() override;
  bool OnInitActorAttr() override;
  void InitModelAttr() override;
  bool OnEnterMap() override;
  void AfterCreated() override;
  void OnDestroy() override;

 private:
  void InitBeginAttr();
  void ProcessSkill();
  void ProcessFormulaPlant(const BattleBasePlantData& plant);
  void AddMergeBuilds(int32_t plantID, int32_t mergeLv);
  void ProcessGamePlaySkill();
  void OnHpChg(FP hpPercent, bool isDecrease);

  const PlantConfig* m_plantConfig = nullptr;
  const BattleBasePlantData* m_basePlantData = nullptr;  // null when the player doesn't own the plant
  FP m_lastBeHitTime = -FP::MaxValue;
  std::optional<GridGraphData> m_graphData;
  OrderedList<uint32_t> m_curGridEffectAffixIdList;
};

}  // namespace BattleCore
