#include "ui/claim/make_up_list.h"

#include <algorithm>

#include "base/format.h"
#include "game/data/activity_data_mgr.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/make_up_recharge.h"
#include "ui/claim/charge_steps.h"

namespace {
ClaimData::State StateOf(const MakeUpDay& day) {
  switch (day.Is) {
    case MakeUpDay::CanClaim: return ClaimData::CanClaim;
    case MakeUpDay::Open: return ClaimData::Open;
    case MakeUpDay::Locked: return ClaimData::Locked;
    case MakeUpDay::Claimed: return ClaimData::Claimed;
  }
  return ClaimData::Open;
}

void ShowDay(ClaimRow& row, const MakeUpDay& day, ResDef::ActivityType activity, const MakeUpRows& rows) {
  constexpr int32_t kTomorrow = 20010163;
  constexpr TextId kCharge(20260005);
  const int32_t needed = day.Entry->RMBDangWei;
  ClaimData data{.Is = StateOf(day),
                 .Title = day.Entry->DangweiDesc,
                 .Rewards = day.Entry->BootyAwardList,
                 .MovingFrame = true,
                 .GlowsReady = true,
                 .MarksTaken = true};
  data.Button = day.Is == MakeUpDay::Open ? G::R(rows.Charge.Or(kCharge)) : "";
  data.Why = G::R(kTomorrow);
  data.Now = static_cast<float>(std::min(day.Charged, needed));
  data.Needed = static_cast<float>(needed);
  data.Progress = Format("{0}/{1}", TranslatedCharge(std::min(day.Charged, needed)), TranslatedCharge(needed));
  row.OnClaim = Delegate<void()>::Fn(&row, [activity, id = day.Entry->DayIdx] {
    WelfareNetMgr::Instance().BuQiLianChongGetAwardReq(activity, id);
  });
  row.OnGo = Delegate<void()>::Fn(&row, [activity, go = rows.GoToShop] {
    if (!TellIfOver(activity)) go();
  });
  row.Show(data);
  if (rows.Dress) rows.Dress(row);
}
}  // namespace

void ShowMakeUpDays(ClaimList& list, ResDef::ActivityType activity, List<MakeUpDay> days, const MakeUpRows& rows) {
  list.ShowAll(std::move(days),
               [activity, rows](ClaimRow& row, const MakeUpDay& day) { ShowDay(row, day, activity, rows); });
}
void ShowMakeUpLeft(const MakeUpDays& days, Handle<Node> foot, Handle<Text> text, TextId words) {
  constexpr TextId kCanMakeUp(20700003);
  foot->SetActive(days.Left > 0);
  text->SetText(G::R(words.Or(kCanMakeUp), days.Left, TranslatedCharge(days.Today)));
}
