// What players claim, exchange and buy of the festival. The rewards are shown; what has changed the server tells
// HolidayActDataMgr.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSFestivalZhanLingBuyLevelRes;
enum class FestivalZhanLingLevelAwardType : int32_t;
}  // namespace net

class HolidayActNetMgr : public DataCenterModule<HolidayActNetMgr> {
 public:
  void Init() override;

  // Windows that show them ask for the rewards of real money, once when they open.
  void AskForRmbCharges();
  void SendGetRmbCumuChargeAwardReq(int32_t amount);
  void CumuConsumeAwardReq(int32_t step);
  void SendFestivalExchangeExchangeReq(uint32_t tier, uint32_t count);

  void ReqZlGetAllAward();
  void ReqZlGetAward(int32_t level, net::FestivalZhanLingLevelAwardType type);
  void FestivalZhanLingBuyLevelReq(int32_t targetLevel);  // IHolidayActUI.CloseFestivalZlBuyLvUI

  void SendFestivalDrawnAwardReq(uint32_t missionId);
  void SendFestivalDrawnDegreeAwardReq(uint32_t points);  // the box that opens with them

 private:
  void ClaimOfPass(bool isAll, int32_t level, int32_t type);
  void OnLevelsBought(const Ref<net::CSFestivalZhanLingBuyLevelRes>& reply);
};
