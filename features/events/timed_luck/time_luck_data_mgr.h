// The timed luck, a draw from a grid whose prizes the player selects: what the server tells of it. It has no
// window yet; whoever builds one hears IDiyTreasuryUI.
#pragma once

#include <cstdint>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGlobalTimeLuckActDataEntry;
struct CSNotifyGlobalTimeLuckActData;
struct CSNotifyTimeLuckActCfg;
struct CSNotifyTimeLuckActData;
struct CSTimeLuckActBaseDataEntry;
struct CSTimeLuckProgressEntry;
}  // namespace net

class TimeLuckDataMgr : public BaseLogicSys<TimeLuckDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdateTimeLuckActCfg(const Ref<net::CSNotifyTimeLuckActCfg>& cfg);
  // The message has the player's whole state, or only what has changed.
  void UpdateTimeLuckActData(const Ref<net::CSNotifyTimeLuckActData>& data);
  void UpdateTimeLuckActGlobalData(const Ref<net::CSNotifyGlobalTimeLuckActData>& winners);

  Ref<net::CSNotifyTimeLuckActCfg>
      Config;  // slots, prizes to select, progress rewards, prices; none until it comes
  Dict<uint32_t, Ref<net::CSTimeLuckActBaseDataEntry>> Selected;  // by slot
  Dict<uint32_t, Ref<net::CSTimeLuckProgressEntry>> Progress;     // by the number of draws
  List<Ref<net::CSGlobalTimeLuckActDataEntry>> Winners;           // other players
  uint32_t LastFreeTime = 0, LuckValue = 0, AllLotteryCnt = 0;
  bool IsFirstOpen = false;  // the player hasn't seen it yet
};

class TimeLuckNetMgr : public DataCenterModule<TimeLuckNetMgr> {
 public:
  void Init() override;

 private:
  void NotifytTimeLuckActCfg(const Ref<net::CSNotifyTimeLuckActCfg>& notify);
  void NotifytTimeLuckActData(const Ref<net::CSNotifyTimeLuckActData>& notify);
  void NotifytTimeLuckActGlobalData(const Ref<net::CSNotifyGlobalTimeLuckActData>& notify);
};
