// The level of the player's gun and of its skills (weapon mastery), as the server has told them last, and whether
// the player can raise them.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGunSkillEntry;
struct CSNotifyGunData;
}  // namespace net

class GunDataMgr : public BaseLogicSys<GunDataMgr> {
 public:
  void OnRoleLogout() override { m_data = nullptr; }

  // Told by IGunUI.UpdateGunData.
  void NotifyGunData(const Ref<net::CSNotifyGunData>& data);
  const Ref<net::CSNotifyGunData>& GetData() const { return m_data; }  // none until the server has told it

  int32_t GetGunLv() const;                      // 1 without data
  int32_t GetGunSkillLv(int32_t skillID) const;  // 1 for a skill that he doesn't have
  Ref<net::CSGunSkillEntry> GetGunSkillEntry(int32_t skillID) const;

  // With `showTip` a window tells where to get the first item that is missing.
  bool CanUpGunLevel(bool showTip) const;
  bool CanSkillUp(int32_t skillID, int32_t skillLv) const;
  bool CanSkillUp(int32_t skillID) const;  // false for a skill that he doesn't have
  bool CheckWeaponMasteryRed() const;      // the gun or one of its skills can be raised

 private:
  Ref<net::CSNotifyGunData> m_data;
};
inline GunDataMgr& GunData() { return GunDataMgr::Instance(); }
