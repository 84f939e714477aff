/*
 * Shows the steps of an activity's charge rewards as claim rows and scrolls to the one that
 * matters now. ChargesOf gathers the sum, the steps and the way to claim; ShowCharges takes such a
 * bundle from any caller and derives each row's state from it. Amounts stay as the server counts
 * them in comparisons and requests, and are converted only for words.
 */
#include "ui/claim/charge_steps.h"

#include <algorithm>

#include "base/format.h"
#include "core/language/localization_manager.h"
#include "core/package/base_config_info.h"
#include "game/charge_ladder/lucky_lei_chong_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/cumulative.h"

Charges ChargesOf(ResDef::ActivityType activity) {
  const auto& data = LuckyLeiChongData();
  Charges charges{.Charged = data.GetCumuMoneyNum(activity), .Claim = [activity](int32_t amount) {
                    // Asked at the tap and not when the list is built, since the activity may end
                    // while its window is open.
                    if (!ActivityDataMgr::Instance().IsActivtyOpen(activity)) return ShowTip(texts::kEventIsOver);
                    LuckyLeiChongNetMgr::Instance().SendGetAwardReq(activity, amount);
                  }};
  for (const auto& step : data.GetCumuKJActEntries(activity)) {
    const int32_t amount = step->CumuMoneyNum;
    charges.Steps.push_back({amount, step->BootyAwardList, data.GetGiftIsRwardByDangwei(activity, amount)});
  }
  return charges;
}

float ShownCharge(int32_t amount) {
  return BaseConfigInfo::IsOtherAreaType() ? static_cast<float>(amount) / 100 : static_cast<float>(amount);
}
float TranslatedCharge(int32_t amount) {
  const bool isInCents = LocalizationManager::Instance().NeedTranslate();
  return isInCents ? static_cast<float>(amount) / 100 : static_cast<float>(amount);
}

static void ShowStep(ClaimRow& row, const ChargeStep& step, const Charges& charges) {
  constexpr int32_t kCharge = 21108009, kClaim = 21190011;
  ClaimData data{.Title = G::R(kCharge, ShownCharge(step.Amount)),
                 .Rewards = step.Rewards,
                 .MovingFrame = true,
                 .GlowsReady = true,
                 .MarksTaken = true,
                 .TitleColors = charges.Charged >= step.Amount ? charges.ReachedTitles : charges.Titles};
  if (step.IsClaimed) {
    data.Is = ClaimData::Claimed;
  } else if (charges.Charged >= step.Amount) {
    data.Is = ClaimData::CanClaim;
    data.Button = G::R(kClaim);
  } else {
    // The bar takes unconverted sums, as only their ratio counts. Where 100 make one, 3000 of 6000
    // fills half and reads as 30 of 60.
    data.Now = static_cast<float>(charges.Charged);
    data.Needed = static_cast<float>(step.Amount);
    data.Progress = Format("{0}/{1}", ShownCharge(charges.Charged), ShownCharge(step.Amount));
  }
  row.OnClaim = Delegate<void()>::Fn(&row, [claim = charges.Claim, amount = step.Amount] { claim(amount); });
  // Set before Show, which looks at OnGo to decide on the button. The empty delegate also clears
  // what the row had from an earlier filling.
  row.OnGo = charges.GoToShop ? Delegate<void()>::Fn(&row, charges.GoToShop) : Delegate<void()>();
  row.Show(data);
}

// The place where the list begins: one step before the first that can be claimed, else before the next one to
// reach if the caller wants that.
static int32_t FirstSeen(const Charges& charges) {
  const auto find = [&](auto isIt) { return std::find_if(charges.Steps.begin(), charges.Steps.end(), isIt); };
  // The second search runs only when nothing can be claimed, so a forgotten reward goes before the
  // next goal.
  auto found = find([&](const auto& step) { return !step.IsClaimed && charges.Charged >= step.Amount; });
  if (found == charges.Steps.end() && charges.LeadsAhead)
    found = find([&](const auto& step) { return charges.Charged < step.Amount; });
  // Index 4 gives 3, so that the step before is seen too; index 0 stays 0. With nothing found the
  // list begins at its top.
  return found == charges.Steps.end() ? 0 : std::max(static_cast<int32_t>(found - charges.Steps.begin()) - 1, 0);
}

void ShowCharges(ClaimList& list, const Charges& charges) {
  if (charges.Steps.empty()) return;
  // The rows' filler keeps its own copy, so the caller may pass a temporary.
  list.ShowAll(charges.Steps, [charges](ClaimRow& row, const ChargeStep& step) { ShowStep(row, step, charges); });
  list.LoopRectView->MovePanelToItemIndex(FirstSeen(charges));
}
