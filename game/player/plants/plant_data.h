// One plant as a player has it, or doesn't have it yet. Its shape on the board is known to game/plant_shape.
#pragma once

#include <optional>
#include <string>

#include "game/player/attributes/actor_attributes.h"

namespace ResDef {
struct PlantConfig;
struct PlantHybridUpLevelConfig;
struct PlantUpLevelConfig;
struct PlantUpLvCostConfig;
struct PlantUpStarConfig;
struct StarQualityConfig;
}  // namespace ResDef
namespace net {
enum class PlantType : int32_t;
struct CSPlantEntry;
}  // namespace net
struct PlantDataMgr;

struct PlantData : RefCounted {
  PlantData() = default;  // a plant without a row
  PlantData(Ptr<const ResDef::PlantConfig> row, PlantDataMgr* dataMgr);

  void UpdateData(const Ref<net::CSPlantEntry>& entry);

  // --- Can it grow? Not without a player, and not when a row is missing.
  bool IsCanUpLv() const;
  bool IsCanUpLv5() const;  // five levels at once
  bool IsCanUpStar() const;
  bool IsNormalPlantUpStar() const;  // it has the highest level of its star
  int32_t CurLvMaxChipNum() const;   // what the next level and the next star need; 0 for a hybrid
  int32_t CurStarMaxChipNum() const;

  bool IsNormal() const;
  bool IsHybrid() const;
  bool IsSpPlant() const;
  // For prizes: whether this is the player's first one. The server tells that the plant is his before the prize or
  // after it.
  bool IsNew() const;
  Ptr<PlantDataMgr> DataMgr() const;  // that of the player who is logged in, if it has none of its own
  bool CheckIsInFightPlan() const;    // of the player who is logged in
  uint32_t GetHybPlantPvpFightVal() const;
  // What the plant wears.
  int32_t GetModelID() const;
  uint32_t GetFashionID() const;  // 0: none

  // --- Rows for its present state; none when there is none
  Ptr<const ResDef::PlantUpLvCostConfig> GetUpLvCostConfigByLevel() const;
  int32_t GetUpLvCostLvUpChipNum(int32_t deltaLvCnt) const;
  int32_t GetUpLvCostLvUpBlueprintNum(int32_t deltaLvCnt) const;
  Ptr<const ResDef::PlantUpLevelConfig> GetNormalPlantNextUpLvConfig() const;
  Ptr<const ResDef::PlantUpStarConfig> GetNormalPlantUpStarConfig() const;
  Ptr<const ResDef::PlantUpStarConfig> GetNormalPlantUpNextStarConfig() const;
  Ptr<const ResDef::StarQualityConfig> GetPlantStarQltyConfig() const;
  Ptr<const ResDef::StarQualityConfig> GetPlantNextStarQltyConfig() const;
  int32_t GetHybridPlantMaxLv() const;
  int32_t GetHybridMaxUpLevel() const { return GetHybridPlantMaxLv(); }
  Ptr<const ResDef::PlantHybridUpLevelConfig> GetHybridCurUpLevelConfig() const;

  // --- Attributes, by number (ActorAttrDataType): now, and one level or one star higher
  float GetAttrValue(int32_t type);
  float GetNextLvAttrValue(int32_t type);
  float GetNextStarAttrValue(int32_t type);
  GameActorAttrData GetNoInheritanceAttrData();  // without the share of the player's own
  GameActorAttrData UpdateAttr(int32_t plantLv, int32_t plantStar, bool calInheritance);
  void UpdateAttrData() { m_attrDataDirty = true; }

  int32_t PlantID = 0;
  int32_t PlantLevel = 0;  // 0 until the server tells it
  int32_t PlantMaxLevel = 0;
  uint32_t FightVal = 0;
  int32_t PlantStar = 0;
  int32_t PlantMaxStar = 0;
  uint32_t ViewStarCount = 0;  // those that are drawn
  net::PlantType PlantType{};
  int32_t PlantQuality = 0;  // ColorQuality
  std::string Icon;
  std::string BoxShape;
  bool IsHide = false;
  bool IsActive = false;  // the player owns it
  uint32_t ChipNum = 0;
  float ShowInheritAtkVal = 0;  // what the plant has of the player's attack and hit points
  float ShowInheritHpVal = 0;
  Ptr<const ResDef::PlantConfig> PlantCfg;

 private:
  friend PlantDataMgr;
  void RefreshAttrData();
  GameActorAttrData NormalAttr(int32_t level, int32_t star, bool inherits);
  GameActorAttrData HybridAttr(int32_t level) const;

  std::optional<uint32_t> m_hisSince;  // RequestCount when the server told so; none: he had it at his login
  Ptr<PlantDataMgr> m_curDataMgr;      // the manager clears it when it is destroyed first
  GameActorAttrData m_curAttrData;
  GameActorAttrData m_nextLvAttrData;
  GameActorAttrData m_nextStarAttrData;
  bool m_attrDataDirty = true;
};
