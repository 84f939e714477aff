// The player's talents. Both kinds are activated one after the other, in the order of their numbers: all up to the
// highest one are active.
//
//   if (Talents().CanActivate(*row)) Talents().RequestActiveNormalTalent(row->TalentID);
#pragma once

#include <functional>

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct NormalTalentConfig;
struct ResAttrImpactData;
struct SpecialTalentConfig;
}  // namespace ResDef
namespace net {
struct CSNotifyTalentData;
}  // namespace net

class TalentMgr : public DataCenterModule<TalentMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override { m_normalTalentID = m_specialTalentID = AwakeLv = 0; }

  uint32_t NormalTalentID() const { return m_normalTalentID; }  // the highest active one; 0: none
  uint32_t SpecialTalentID() const { return m_specialTalentID; }
  uint32_t AwakeLv = 0;

  bool isUnLockedNormalTalent(uint32_t id) const { return m_normalTalentID >= id; }
  bool isUnLockedSpecialTalent(uint32_t id) const { return m_specialTalentID >= id; }
  // Whether the talent is active or the next one to be.
  bool isCanUnLockedNormalTalent(uint32_t id) const { return m_normalTalentID + 1 >= id; }
  bool isCanUnLockedSpecialTalent(uint32_t id) const { return m_specialTalentID + 1 >= id; }
  // Whether it is the next talent, the player's level allows it, and he can pay for it.
  bool CanActivate(const ResDef::NormalTalentConfig& talent) const;
  bool CanActivate(const ResDef::SpecialTalentConfig& talent) const;
  bool CheckTalentRedNote() const;

  // What all active talents give, one entry for each attribute and way of adding it.
  using Impacts = List<ResDef::ResAttrImpactData>;
  Impacts GetActiveAttrs() const;

  void RequestActiveNormalTalent(uint32_t id);
  void RequestActiveSepeialTalent(uint32_t id);
  void UnLockAllTalentReq();
  static void TalentAwakeReq();

 private:
  void OnTalents(const Ref<net::CSNotifyTalentData>& talents);

  uint32_t m_normalTalentID = 0;
  uint32_t m_specialTalentID = 0;
};
inline TalentMgr& Talents() { return TalentMgr::Instance(); }
