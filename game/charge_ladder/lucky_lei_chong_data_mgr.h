// Rewards for all that the player charges while an activity is open: the more he charges, the higher the reward.
// Several activities have such a ladder; the server tells each.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSCumuKJActEntry;
struct CSGetNewCumuKJAwardRes;
struct CSNotifyNewCumuKJCfg;
struct CSNotifyNewCumuKJData;
}  // namespace net

class LuckyLeiChongDataMgr : public DataCenterModule<LuckyLeiChongDataMgr> {
 public:
  using ActivityType = ResDef::ActivityType;
  using Step = Ref<net::CSCumuKJActEntry>;

  void OnRoleLogout() override;
  void UpdateCumuKJActCfg(const Ref<net::CSNotifyNewCumuKJCfg>& cfg);
  void UpdateCumuKJActData(const Ref<net::CSNotifyNewCumuKJData>& data);

  List<Step> GetCumuKJActEntries(ActivityType activity) const;  // empty until the server has told them
  int32_t GetCumuMoneyNum(ActivityType activity) const;         // charged so far
  // A step is known by the amount that reaches it.
  bool GetGiftIsRwardByDangwei(ActivityType activity, int32_t amount) const;
  bool CanClaim(ActivityType activity, const net::CSCumuKJActEntry& step) const;
  bool IsShowRedPoint(ActivityType activity) const;

 private:
  Dict<ActivityType, Ref<net::CSNotifyNewCumuKJCfg>> m_configs;
  Dict<ActivityType, Ref<net::CSNotifyNewCumuKJData>> m_states;
};
inline LuckyLeiChongDataMgr& LuckyLeiChongData() { return LuckyLeiChongDataMgr::Instance(); }

class LuckyLeiChongNetMgr : public DataCenterModule<LuckyLeiChongNetMgr> {
 public:
  void Init() override;
  void SendGetAwardReq(ResDef::ActivityType activity, int32_t amount);

 private:
  void OnNotifyLuckyLeiChongCfg(const Ref<net::CSNotifyNewCumuKJCfg>& notify);
  void OnNotifyLuckyLeiChongData(const Ref<net::CSNotifyNewCumuKJData>& notify);
  void HandGetAwardRes(const Ref<net::CSGetNewCumuKJAwardRes>&) {}  // the new state follows
};
