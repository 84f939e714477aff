// Days on which the player charges so much, and can make up for those that he has missed, as rows:
//
//   m_days = CreateWidget<ClaimList>(m_scrollReward->GetNode());
//   MakeUpDays days = GetMakeUpDays(kActivity);              game/welfare/make_up_days.h
//   ShowMakeUpLeft(days, m_goEndTips, m_textLeftDesc);
//   ShowMakeUpDays(*m_days, kActivity, days.Days, {.GoToShop = &GoToShop});
#pragma once

#include "game/text/text_config_mgr.h"
#include "game/welfare/make_up_days.h"
#include "ui/claim/claim_row.h"

struct MakeUpRows {
  void (*GoToShop)() = nullptr;
  TextId Charge{};  // the words of the button that leads to the shop
  void (*Dress)(ClaimRow& row) = nullptr;
};
void ShowMakeUpDays(ClaimList& list, ResDef::ActivityType activity, List<MakeUpDay> days, const MakeUpRows& rows);
// How many days can be made up for, and what that takes; hidden until they can.
void ShowMakeUpLeft(const MakeUpDays& days, Handle<Node> foot, Handle<Text> text, TextId words = {});
