// What the server gives and sells in its activities, and how far the player has come in each: one manager,
// described topic by topic in the headers below. The server tells all of it after the login; WelfareNetMgr sends
// the requests.
//
// Red points and checks are worked out each time, from what the server has told last.
#pragma once

#include "core/singleton/logic_sys.h"
#include "game/welfare/celebrations.h"
#include "game/welfare/charge_rewards.h"
#include "game/welfare/daily_discounts.h"
#include "game/welfare/exchange.h"
#include "game/welfare/limit_gifts.h"
#include "game/welfare/money_tree.h"
#include "game/welfare/sign_ins.h"
#include "game/welfare/small_offers.h"
#include "game/welfare/target_gifts.h"

enum class WelfareClickType : int32_t { FIRST_KJ = 1 };

class WelfareDataMgr : public BaseLogicSys<WelfareDataMgr>,
                       public LimitGifts,
                       public TargetGifts,
                       public DailyDiscounts,
                       public ChargeRewards,
                       public SignIns,
                       public MoneyTree,
                       public FloatingCups,
                       public Exchange,
                       public Invites,
                       public SmallOffers,
                       public Celebrations {
 public:
  using ActivityType = ResDef::ActivityType;

  // What the player has tapped since he logged in.
  void SetWelfareClick(WelfareClickType type);
  Dict<WelfareClickType, bool> WelfareClickFlag;

  void OnStart() override;
  void OnRoleLogout() override;
};
inline WelfareDataMgr& WelfareData() { return WelfareDataMgr::Instance(); }
