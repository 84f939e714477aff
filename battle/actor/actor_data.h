// What hits, heals, skills and buffs change about an actor: its final attributes, hit points, mana and shield.
#pragma once

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/attr/attr_impact.h"
#include "battle/num/big_number.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class ActorData : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;

  // Base values, then the base impacts, then those that come and go. What is written straight into the result is
  // lost at the next refresh.
  ActorAttrData& BaseData() { return m_baseData; }
  ActorAttrData& AttrData() { return m_attrData; }
  const ActorAttrData& AttrData() const { return m_attrData; }
  FP GetAttrValue(ActorAttrDataType type) const { return m_attrData.GetAttr(type); }
  // A new manager of base impacts, which lasts as long as the actor.
  ActorAttrImpactMgr& RegAttrImpact();
  // One that belongs to the caller, who takes it back before it ends.
  void RegRuntimgAttrImpact(ActorAttrImpactMgr& impacts);
  void UnRegRuntimeAttrImpact(ActorAttrImpactMgr& impacts);
  void MarkBaseImpactDirty();
  void MarkRuntimeImpactDirty();
  void RefreshAttr();

  // Hit points: `HpCount` bars of `MaxHp` each, `Hp` left of the current one.
  int32_t MaxHp() const { return m_maxHp; }
  int32_t Hp() const { return m_hp; }
  int32_t HpCount() const { return m_hpCount; }
  FP HpPercent() const { return m_hpPercent; }  // of all bars, 0 to 1
  FP OriginalHpPercent() const { return m_originalHpPercent; }
  void SetMaxHp(int32_t maxHp);
  void SetHpValue(int32_t hp);  // without bounds, dead or not
  void SetHpCount(int32_t count);
  // At most one full bar; nothing for the dead unless it says so.
  void SetHP(int32_t hp, bool canSetWhenDead);
  void AddHp(int32_t amount) { SetHP(m_hp + amount, false); }
  // False when the actor has some again: a revival of his own has answered at once.
  bool TakeAllHp();
  // Of plants and pets. A perk's bonus counts in place of their own hit points, not beside them.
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
  ActorAttrData m_attrData;     // what everybody reads
  ActorAttrData m_baseData;     // what the kind of actor starts with
  ActorAttrData m_runtimeBase;  // with the base impacts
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
