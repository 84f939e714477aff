// What hits, heals, skills and buffs change about an actor: its attributes, hit points, mana and shield.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/attr/attr_impact.h"
#include "battle/num/big_number.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class ActorData : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // AttrData is made from BaseData, then from the base impacts, then from those that come and go. Values that are
  // written straight into AttrData are lost at the next refresh.
  ActorAttrData& BaseData() { return m_baseData; }
  ActorAttrData& AttrData() { return m_attrData; }
  const ActorAttrData& AttrData() const { return m_attrData; }
  FP GetAttrValue(ActorAttrDataType type) const { return m_attrData.GetAttr(type); }
  // Makes a manager of base impacts, which lasts as long as the actor.
  ActorAttrImpactMgr& RegAttrImpact();
  // Adds a manager that belongs to the caller, who must remove it before its end.
  void RegRuntimgAttrImpact(ActorAttrImpactMgr& impacts);
  void UnRegRuntimeAttrImpact(ActorAttrImpactMgr& impacts);
  void MarkBaseImpactDirty();
  void MarkRuntimeImpactDirty();
  void RefreshAttr();

  // Hit points: `HpCount` bars of `MaxHp` each, `Hp` left of the current one.
  int32_t MaxHp() const { return m_maxHp; }
  int32_t Hp() const { return m_hp; }
  int32_t HpCount() const { return m_hpCount; }
  FP HpPercent() const { return m_hpPercent; }  // the share of all bars that is left, 0 to 1
  FP OriginalHpPercent() const { return m_originalHpPercent; }
  void SetMaxHp(int32_t maxHp);
  void SetHpValue(int32_t hp);  // neither checks the maximum nor whether the actor is dead
  void SetHpCount(int32_t count);
  // At most one full bar. A dead actor gets nothing unless `canSetWhenDead` is set.
  void SetHP(int32_t hp, bool canSetWhenDead);
  void AddHp(int32_t amount) { SetHP(m_hp + amount, false); }
  // False when the actor has hit points afterwards, because something has revived it at once.
  bool TakeAllHp();
  // For plants and pets. A perk's bonus replaces their own hit points.
  void InitHpWithBonus(FP maxHpBonus, int32_t residueHp);

  int32_t MP() const { return m_mp; }
  int32_t MaxMp();
  void SetMP(int32_t mp);

  BigNumber Shield() const { return m_shield; }
  void SetShield(BigNumber shield);
  int32_t NoDeathCount() const { return m_noDeathCount; }
  void SetNoDeathCount(int32_t count);
  int32_t InvincibleDeathNum() const { return m_invincibleDeathNum; }
  void SetInvincibleDeathNum(int32_t count);
  int32_t IgnoreDamageCount() const { return m_ignoreDamageCount; }
  void SetIgnoreDamageCount(int32_t count);
  int32_t ExpLevel() const { return m_expLevel; }
  void SetExpLevel(int32_t level);

  FP OriginalMaxHp;
  FP DefenseFactor;
  BigNumber MaxShield;
  FP ShieldMaxPercentage;
  int32_t TotalInvincibleDeathNum = 0;
  int32_t Exp = 0;
  int32_t LogicReliveCnt = 0;
  int32_t ReliveCnt = 0;
  int32_t AutoReliveCnt = 0;
  int32_t TotalReliveCnt = 0;

 protected:
  void OnDestroy() override;

 private:
  void RefreshHpPercent();
  FP ShareOf(FP maxHp) const;

  std::vector<std::unique_ptr<ActorAttrImpactMgr>> m_listImpact;
  OrderedList<ActorAttrImpactMgr*> m_listRuntimeImpact;
  ActorAttrData m_attrData;     // the final values
  ActorAttrData m_baseData;     // the start values of this kind of actor
  ActorAttrData m_runtimeBase;  // the start values with the base impacts
  ActorAttrImpactMgr m_tempImpactMgr;
  bool m_baseChanged = true;
  bool m_runtimeChanged = true;

  int32_t m_maxHp = 0, m_hp = 0, m_hpCount = 0;
  FP m_hpPercent, m_originalHpPercent;
  int32_t m_mp = 0, m_maxMP = 0;
  BigNumber m_shield;
  int32_t m_noDeathCount = 0, m_invincibleDeathNum = 0, m_ignoreDamageCount = 0, m_expLevel = 0;
};

}  // namespace BattleCore
