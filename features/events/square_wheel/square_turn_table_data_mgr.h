// The square wheel: twelve prizes around a square, boxes for many turns, and a shop. The server tells all of it
// while the activity is open, and decides each turn.
#pragma once

#include "base/ref.h"
#include "config/rows/activity.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGetXianJunActBoxAwardRes;
struct CSNotifyXianJunActCfg;
struct CSNotifyXianJunActData;
struct CSXianJunActCfgEntry;
struct CSXianJunActTurnRes;
}  // namespace net

constexpr auto kSquareWheel = ResDef::ActivityType::ACTIVITY_TYPE_XIANJUN_ACT;

class SquareTurnTableDataMgr : public Singleton<SquareTurnTableDataMgr> {
 public:
  // What the parameters of the activity mean.
  enum Param : uint32_t {
    kOne = 101,   // turns of the one button, which alone can be free
    kMany = 102,  // and of the other
    kFreeInterval = 103,
    kMostLuck = 108,
    kDiamondsEach = 109,
    kShop = 114,
  };

  void UpdateXianJunActCfg(const Ref<net::CSNotifyXianJunActCfg>& cfg);
  void UpdateXianJunActData(const Ref<net::CSNotifyXianJunActData>& data);
  void Forget();  // at logout

  bool IsBigReward(int32_t itemID) const;
  uint32_t GetActParamByFuncID(uint32_t funcID) const;  // 0 for an unknown one
  bool IsGotReward(uint32_t cumuCnt) const;
  uint32_t FreeAt() const;  // server seconds, with Data
  bool IsHaveRedPoint() const;
  bool IsHaveCashRedPoint() const;  // the shop has something for nothing

  // None until the server has told it.
  Ref<net::CSNotifyXianJunActCfg> CfgData;
  Ref<net::CSNotifyXianJunActData> Data;

 private:
  Ref<net::CSXianJunActCfgEntry> m_bigReward;
};
inline SquareTurnTableDataMgr& Wheel() { return SquareTurnTableDataMgr::Instance(); }

class SquareTurnTableNetMgr : public DataCenterModule<SquareTurnTableNetMgr> {
 public:
  void Init() override;
  void HandleXianJunActTurnReq(uint32_t cnt);  // ISquareTurnTable.TurnTable
  void HandleXianJunAcBoxAwardReq(uint32_t cumuCnt);

 private:
  void HandleXianJunCfg(const Ref<net::CSNotifyXianJunActCfg>& notify);
  void HandleXianJunData(const Ref<net::CSNotifyXianJunActData>& notify);
  void HandleXianJunActTurnRes(const Ref<net::CSXianJunActTurnRes>& reply);
  void HandleXianJunAcBoxAwardRes(const Ref<net::CSGetXianJunActBoxAwardRes>& reply);
};
