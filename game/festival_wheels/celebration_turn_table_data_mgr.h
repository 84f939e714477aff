// The wheels of festivals and of fashion. Both can turn at once, so each question names the activity of its wheel:
// ACTIVITY_TYPE_FEST_TURNTABLE or ACTIVITY_TYPE_INDEPENDENT_TURNTABLE. The server tells them and decides each
// turn. What has changed tells ICelebrationUI: UpdateTutntableCfg, UpdateTurntableData.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSBootyAwardItem;
struct CSBootyAwardList;
struct CSNewXianJunActCfgEntry;
struct CSNewXianJunActTurnRes;
struct CSNotifyNewXianJunActCfg;
struct CSNotifyNewXianJunActData;
}  // namespace net

class CelebrationTurnTableDataMgr : public Singleton<CelebrationTurnTableDataMgr> {
 public:
  using ActivityType = ResDef::ActivityType;
  // What the parameters of a wheel mean.
  enum Param : uint32_t {
    kOne = 101,   // turns of the one button, which alone can be free
    kMany = 102,  // and of the other
    kFreeInterval = 103,
    kMostLuck = 108,  // also the shop in which the exchange sells
    kDiamondsEach = 109,
    kCloth = 113,      // of the figure beside the wheel
    kWeapon = 114,     // the gun of that figure
    kShownItem = 115,  // in the bar with what the player owns
  };

  void UpdateCelebrationTurntableCfg(const Ref<net::CSNotifyNewXianJunActCfg>& notify);
  void UpdateCelebrationTurntableData(const Ref<net::CSNotifyNewXianJunActData>& notify);
  void Forget();  // at logout

  // None until the server has told them.
  Ref<net::CSNotifyNewXianJunActCfg> CfgData(ActivityType wheel) const { return m_cfgData.Get(wheel); }
  Ref<net::CSNotifyNewXianJunActData> Data(ActivityType wheel) const { return m_data.Get(wheel); }
  Ref<net::CSNewXianJunActCfgEntry> BigReward(ActivityType wheel) const;
  List<Ref<net::CSBootyAwardItem>> GetAwardItems(ActivityType wheel) const;  // of all other cells

  uint32_t GetActParamByFuncID(ActivityType wheel, uint32_t funcID) const;  // 0 for an unknown one
  bool IsGotReward(ActivityType wheel, uint32_t cumuCnt) const;             // the box for so many turns is taken
  int64_t FreeAt(ActivityType wheel) const;           // server seconds of the next free turn; 0 before it is told
  bool IsHaveRedPoint(ActivityType wheel) const;      // a box or a free turn waits
  bool IsHaveCashRedPoint(ActivityType wheel) const;  // its shop has something for nothing

  bool IsBigReward(int32_t itemID) const;  // of the wheel whose prizes are shown
  void SetShown(ActivityType wheel) { m_shown = wheel; }

 private:
  Dict<ActivityType, Ref<net::CSNotifyNewXianJunActCfg>> m_cfgData;
  Dict<ActivityType, Ref<net::CSNotifyNewXianJunActData>> m_data;
  ActivityType m_shown{};
};

class CelebrationTurnTableNetMgr : public DataCenterModule<CelebrationTurnTableNetMgr> {
 public:
  using ActivityType = ResDef::ActivityType;
  using ShowBox = void (*)(const Ref<net::CSBootyAwardList>& prizes);

  void Init() override;
  void OnRoleLogout() override { CelebrationTurnTableDataMgr::Instance().Forget(); }

  // The answer is ICelebrationUI.TurnTableResult, for each window that shows a wheel: it names its activity.
  void HandleXianJunActTurnReq(ActivityType wheel, uint32_t turns);
  void HandleXianJunAcBoxAwardReq(ActivityType wheel, uint32_t cumuCnt, ShowBox show);

 private:
  void HandleXianJunActTurnRes(const Ref<net::CSNewXianJunActTurnRes>& reply);
};
