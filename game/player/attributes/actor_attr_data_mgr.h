// What the player gains from his upgrades, his equipment and his gems: for himself, and for single skills.
#pragma once

#include "base/dict.h"
#include "core/singleton/logic_sys.h"
#include "game/player/attributes/actor_attributes.h"

struct IndependentAttrData {
  void RefreshAttr() {
    m_finalAttrData.ClearAttr();
    m_baseImpactMgr.RefreshFinalAttr(m_finalAttrData);
  }
  ActorAttrImpactMgr m_baseImpactMgr;
  GameActorAttrData m_finalAttrData;
};

class IndependentAttrDataMgr {
 public:
  void ClearAttrImpact();
  void AddAttrImpact(uint32_t attrLibraryID);  // all of that library, for the actor
  // `skillID` below 0: for the actor; 0: for nobody.
  void AddAttrImpact(const ResDef::ResAttrImpactData& row, int32_t skillID);
  IndependentAttrData& GetOrCreateSkillAttrData(uint32_t skillID) { return m_dicSkillAttrData[skillID]; }
  void RefreshAttr();

  IndependentAttrData m_attrData;

 private:
  Dict<uint32_t, IndependentAttrData> m_dicSkillAttrData;
};

class ActorAttrDataMgr : public DataCenterModule<ActorAttrDataMgr> {
 public:
  // The gems of the page in use. The bag calls it whenever the server has told of gems.
  void UpdateGemAttr();

  IndependentAttrDataMgr UpgradeAttr;
  IndependentAttrDataMgr EquipAttr;
  IndependentAttrDataMgr GemAttr;
};
