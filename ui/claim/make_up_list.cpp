#include "ui/claim/make_up_list.h"

#include <algorithm>

#include "base/format.h"
#include "game/text/text_config_mgr.h"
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

void ShowDay(ClaimRow& row, const MakeUpDay& day, ResDef::ActivityType activity, void (*goToShop)()) {
  constexpr int32_t kTomorrow = 20010163, kCharge = 20260005;
  const int32_t needed = day.Entry->RMBDangWei;
  ClaimData data{.Is = StateOf(day), .Title = day.Entry->DangweiDesc, .Rewards = day.Entry->BootyAwardList};
  data.Button = day.Is == MakeUpDay::Open ? G::R(kCharge) : "";
  data.Why = G::R(kTomorrow);
  if (day.Is != MakeUpDay::Claimed) {
    data.Now = static_cast<float>(std::min(day.Charged, needed));
    data.Needed = static_cast<float>(needed);
    data.Progress = Format("{0}/{1}", TranslatedCharge(std::min(day.Charged, needed)), TranslatedCharge(needed));
  }
  row.OnClaim = Delegate<void()>::Fn(&row, [activity, id = day.Entry->DayIdx] {
    WelfareNetMgr::Instance().BuQiLianChongGetAwardReq(activity, id);
  });
  row.OnGo = Delegate<void()>::Fn(&row, goToShop);
  row.Show(data);
}
}  // namespace

void ShowMakeUpDays(MakeUpList& list, ResDef::ActivityType activity, List<MakeUpDay> days, void (*goToShop)(),
                    void (*dress)(ClaimRow& row)) {
  list.ShowAll(std::move(days), [activity, goToShop, dress](ClaimRow& row, const MakeUpDay& day) {
    ShowDay(row, day, activity, goToShop);
    if (dress) dress(row);
  });
}
void ShowMakeUpLeft(const MakeUpDays& days, Handle<Node> foot, Handle<Text> text) {
  constexpr int32_t kCanMakeUp = 20700003;
  foot->SetActive(days.Left > 0);
  text->SetText(G::R(kCanMakeUp, days.Left, TranslatedCharge(days.Today)));
}
