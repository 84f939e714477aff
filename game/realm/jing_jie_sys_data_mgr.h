// The player's realm: levels that he practises for, and the breakthrough at the end of each realm.
//
//   if (JingJieSysData().JingJieData.IsAtBreakthrough()) ...
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct DuJieConfig;
struct JingJieExpConfig;
}  // namespace ResDef
namespace net {
struct CSJingJieDataNotify;
}

struct JingJieState {
  uint32_t Exp = 0;  // in this level
  uint8_t StateId = 0;
  uint32_t Level = 0;
  uint32_t JingJieID = 0;                        // the realm of that level
  Ptr<const ResDef::JingJieExpConfig> ExpCfg{};  // none: no table knows the level
  Ptr<const ResDef::DuJieConfig> ThroughCfg{};   // how the realm ends

  Ptr<const ResDef::JingJieExpConfig> NextLevel() const;  // none: this is the last one
  bool IsAtBreakthrough() const;                          // the level is full and ends the realm
};

class JingJieSysDataMgr : public DataCenterModule<JingJieSysDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdateJingJieData(const net::CSJingJieDataNotify& notify);

  JingJieState JingJieData;
  uint32_t AwakeLv = 0;

  // Whether the player's level allows practice here. With `showTip` he reads which level it takes.
  bool CheckIsReachXiuLianLevelLimit(bool showTip) const;
  bool CanPractise(uint32_t steps) const;  // the player may, and can pay for the steps
  bool HasBreakthroughItems() const;
  // Whether the player can pay for ten steps, or for the breakthrough.
  bool CheckXiuLianRed() const;
};
inline JingJieSysDataMgr& JingJieSysData() { return JingJieSysDataMgr::Instance(); }
