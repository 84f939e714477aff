// A plant on the board, which shoots at monsters. It is worth what its level, stars, merges and its player make of
// it. It never changes its merge level: a new plant takes its place.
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
  // Not for a while after a hit, in some modes.
  bool CanDragMove() const override;
  void RecordDamage(const DamageInfo& damage, int32_t monsterType) override;

  // What it was made from; the cell changes when it is moved.
  PlantCreateParam& PlantCreateData() const { return *CreateData.m_plantCreateParam; }
  int32_t PlantID() const { return PlantCreateData().m_plantID; }
  int32_t MergeLv() const { return PlantCreateData().m_mergeLv; }
  int32_t SwallowNum() const { return PlantCreateData().m_swallowNum; }
  int32_t GridIdx() const { return PlantCreateData().m_gridIdx; }  // of its first cell
  int32_t MaxMergeLv = 0;
  bool IsMaxLv() const { return MergeLv() >= MaxMergeLv; }
  GridGraphData& GraphData();

  // 0 without a row.
  BattlePlantType PlantType() const {
    return m_plantConfig ? BattlePlantType(m_plantConfig->PlantType) : BattlePlantType();
  }
  uint32_t GetPlantMagicType() const { return m_plantConfig ? m_plantConfig->MagicType : 0; }
  uint32_t GetPlantDamageType() const { return m_plantConfig ? m_plantConfig->DamageType : 0; }
  uint32_t GetPlantSkillID() const { return m_plantConfig ? m_plantConfig->SkillId : 0; }
  // Of a plant that pays gold; null for others.
  const BattleSpPlantMergeCfg* SunPlantCfg() const;

  // Learns all its skills and builds. Once, right after it was made.
  void SetPlantConfig();
  // Takes the builds that cells around it give. Again whenever they change.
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
  void ProcessPassiveSkill(int32_t plantID, int32_t plantLevel);
  void ProcessGamePlaySkill();
  void OnHpChg(FP hpPercent, bool isDecrease);

  const PlantConfig* m_plantConfig = nullptr;
  const BattleBasePlantData* m_basePlantData = nullptr;  // null when the player doesn't own the plant
  FP m_lastBeHitTime = -FP::MaxValue;
  std::optional<GridGraphData> m_graphData;
  OrderedList<uint32_t> m_curGridEffectAffixIdList;
};

}  // namespace BattleCore
