// The pills that the player has eaten, and whether he can eat more.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct ResAttrImpactData;
}
namespace net {
struct CSNotifyDanYaoUseData;
}

class DanYaoDataMgr : public DataCenterModule<DanYaoDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdateUseData(const net::CSNotifyDanYaoUseData& notify);

  uint32_t GetDanYaoUseCnt(uint32_t pill) const { return m_eaten.Get(pill); }
  // What all of them give together, one entry for each attribute.
  List<ResDef::ResAttrImpactData> GetAttrSums() const;
  uint32_t AwakeLv = 0;

  bool CheckDanYaoIsEatLimit(uint32_t pill) const;  // no more of it at the player's level
  bool CheckCanEatingById(uint32_t pill) const;
  bool CheckCanEating() const;  // of any pill

 private:
  Dict<uint32_t, uint32_t> m_eaten;
};
