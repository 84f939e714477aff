// The shop of an activity as a page, for what its draws and tasks bring beside. Each is a class with a layout that
// copies this one's (widget SquareTurnTableCashPage : ExchangePage):
//
//   struct SquareTurnTableCashPage : ExchangePage {
//     SquareTurnTableCashPage()
//         : ExchangePage(ActivityType::ACTIVITY_TYPE_XIANJUN_ACT, FormatTimeType::DayHourMinSecType, 21001043) {}
//   };
#pragma once

#include "game/text/time_util.h"
#include "ui/gift/gift_tile.h"
#include "ui/tabs/child_page_base.h"

struct ExchangePage : Bound<ExchangePage, ExchangePageView, ChildPageBase> {
  // Without a text the time that is left stands alone.
  ExchangePage(ResDef::ActivityType activity, FormatTimeType timeForm, int32_t timeText = 0)
      : m_activity(activity), m_timeForm(timeForm), m_timeText(timeText) {}
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();

  const ResDef::ActivityType m_activity;
  const FormatTimeType m_timeForm;
  const int32_t m_timeText;
  std::vector<Handle<GiftTile>> m_tiles;
};
// Whether the activity's shop has something for nothing that the player hasn't taken yet.
bool HasFreeGoods(ResDef::ActivityType activity);
