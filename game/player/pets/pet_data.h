// One pet as a player has it, or doesn't have it yet.
#pragma once

#include <string>

#include "game/player/attributes/actor_attributes.h"

namespace ResDef {
enum class SkillMagicType : int32_t;
struct PetBaseConfig;
struct PetLvUpCostConfig;
struct PetShowConfig;
struct PetUpLevelConfig;
struct PetUpStarConfig;
struct StarQualityConfig;
}  // namespace ResDef
namespace net {
struct CSFinChapterPetEntry;
struct CSPetEntry;
struct CSShowPetEntry;
}  // namespace net

// Where a pet stands in a plan.
enum class PetFightSlotType : int32_t { None, MainSlot, SecondarySlot, Max };

struct PetData : RefCounted {
  void InitPetData(Ptr<const ResDef::PetBaseConfig> row);
  void UpdatePetData(const net::CSPetEntry& entry);
  void UpdatePetData(const net::CSFinChapterPetEntry& entry);  // at the end of a chapter
  void UpdatePetData(const net::CSShowPetEntry& entry);        // of another player

  bool CanActive() const;     // the player has what it needs
  bool CheckCanShow() const;  // the player may know of it
  bool CheckIsMaxStar() const;
  bool CheckIsMaxLv() const;

  // Rows for its present state; none when there is none.
  Ptr<const ResDef::PetBaseConfig> GetBaseConfig() const;
  ResDef::PetUpLevelConfig GetPetLevelCfg() const;
  Ptr<const ResDef::PetUpStarConfig> GetPetUpStarCfg() const;
  Ptr<const ResDef::PetUpStarConfig> GetPetNextUpStarCfg() const;
  Ptr<const ResDef::PetLvUpCostConfig> GetPetLvUpCostCfg() const;
  Ptr<const ResDef::StarQualityConfig> GetPetStarQltyConfig() const;
  Ptr<const ResDef::StarQualityConfig> GetPetNextStarQltyConfig() const;
  Ptr<const ResDef::PetShowConfig> GetPetShowCfg() const;

  // Attributes, by number (ActorAttrDataType): now, and one level or one star higher.
  float GetAttrValue(int32_t type);
  float GetNextLvAttrValue(int32_t type);
  float GetNextStarAttrValue(int32_t type);
  GameActorAttrData GetNoInheritanceAttrData() const;  // without the share of the player's own
  GameActorAttrData GetExAttrData() const;             // what it gives to others
  GameActorAttrData GetNextLvExAttrData() const;
  GameActorAttrData UpdateAttr(int32_t level, uint32_t star, bool inherits) const;
  void UpdateAttrData() { m_attrDataDirty = true; }

  uint32_t PetId = 0;
  std::string PetName;
  std::string PetIcon;
  uint32_t PetQuality = 0;
  std::string CardIcon;
  uint32_t ModelID = 0;
  uint32_t ViewStarCount = 0;  // those that are drawn, now and at the next star
  uint32_t NextViewStarCount = 0;
  ResDef::SkillMagicType PetMagicType{};
  std::string PetHeadIcon;
  PetFightSlotType PetFightSlot = PetFightSlotType::None;  // in the plan that is shown
  uint32_t PetLevel = 0;                                   // 0 until the server tells it
  uint32_t PetStar = 0;
  bool IsActive = false;  // the player owns it
  uint32_t FightValue = 0;
  int32_t Index = 0;  // its place in the last list of all pets

 private:
  void Update(uint32_t id, uint32_t level, uint32_t star);
  void RefreshAttrData();
  int32_t ShownLevel() const;  // at least 1, also for a pet that isn't owned yet
  GameActorAttrData ExAttr(int32_t level) const;
  void AddGifts(ActorAttrImpactMgr& impacts, int32_t level, uint32_t star) const;

  GameActorAttrData m_curAttrData;
  GameActorAttrData m_nextLvAttrData;
  GameActorAttrData m_nextStarAttrData;
  bool m_attrDataDirty = true;
};
