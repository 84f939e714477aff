// Offers by price tier, each for a few purchases: of a day, a week or a month, for new players, beside rankings,
// in the markets of festivals and draws. Each belongs to an activity, by which everybody asks:
//
//   for (const auto& offer : gifts.GetLimitGiftCfgListByType(ActivityType::ACTIVITY_TYPE_DAY_GIFT)) ...
//
// They are bought with WelfareNetMgr::SendLevelLimitGiftBuyReq, or for money or an advert.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class AdType : int32_t;
}  // namespace ResDef
namespace net {
struct CSLevelLimitGiftCfgEntry;
struct CSNotifyLevelLimitGiftCfg;
struct CSNotifyLevelLimitGiftData;
}  // namespace net

class LimitGifts {
 public:
  using ActivityType = ResDef::ActivityType;
  using Offer = Ref<net::CSLevelLimitGiftCfgEntry>;

  void UpdataLevelLimitGiftRes(const Ref<net::CSNotifyLevelLimitGiftCfg>& notify);
  void HandLevelLimitGiftData(const Ref<net::CSNotifyLevelLimitGiftData>& notify);

  const List<Offer>& GetLimitGiftCfgListByType(ActivityType type) const;
  uint32_t GetLimitGiftBuyCnt(ActivityType type, uint32_t tier) const;
  // The advert that gives an offer of this activity; the first value of AdType is none.
  static ResDef::AdType GetAdType(ActivityType type);

  // Something can be had for nothing, or in some activities for an advert.
  bool CheckLimitGiftRedByType(ActivityType type) const;
  bool CheckLimitGiftRed(ActivityType type, const net::CSLevelLimitGiftCfgEntry& offer) const;  // of one offer
  bool CheckLimitGiftRedAll() const;  // of a day, a week or a month

 protected:
  void ForgetLimitGifts();

 private:
  struct Gifts {
    List<Offer> Offers;
    Dict<uint32_t, uint32_t> Bought;  // by tier
    bool IsBoughtKnown = false;
  };
  Dict<ActivityType, Gifts> m_limitGifts;
};
