#include "features/challenges/page/sweep_tiers.h"

#include "client/challenges/res_level_net_mgr.h"
#include "config/rows/challenge.h"
#include "features/challenges/page/buy_attempts.h"
#include "game/text/text_config_mgr.h"

int32_t CurrentTier(const SweepOfTiers& sweep) {
  int32_t current = 0;
  for (const SweepTier& tier : sweep.Tiers)
    if (tier.Needed <= sweep.Reached) current = tier.Needed;
  return current;
}

static void Sweep(ResDef::ChapterType mode, const Attempts& sweeps, int32_t tier) {
  ResLevelNetMgr* const server = &ResLevelNetMgr::Instance();
  if (sweeps.Left() > 0) return server->SendOneKeySweep(mode, false, tier);
  BuyAttempts(sweeps, {.UsedUp = 21150056, .LeftToday = 20450009, .Question = 21150057},
              Delegate<void()>::Fn(server, [=] { server->SendOneKeySweep(mode, true, tier); }));
}

void ShowSweepTiers(ClaimList& list, SweepOfTiers sweep) {
  constexpr int32_t kFree = 21150049, kPaid = 21150050, kNoMore = 21150051;
  const int32_t current = CurrentTier(sweep);
  const auto place = [current](const SweepTier& tier) {
    return std::pair(tier.Needed == current ? 0 : tier.Needed > current ? 1 : 2, tier.Needed);
  };
  std::ranges::stable_sort(sweep.Tiers, {}, place);
  const bool isFree = sweep.Sweeps.Left() > 0, isOver = !isFree && sweep.Sweeps.LeftToBuy() < 1;
  list.ShowAll(sweep.Tiers, [=, mode = sweep.Mode, sweeps = sweep.Sweeps](ClaimRow& row, const SweepTier& tier) {
    ClaimData data{.Title = tier.Title, .RewardId = tier.RewardId};
    data.Is = tier.Needed > current   ? ClaimData::Locked
              : tier.Needed < current ? ClaimData::Missed
                                      : ClaimData::CanClaim;
    data.Why = tier.Note;
    if (data.Is == ClaimData::CanClaim) {
      data.Cost = tier.Note;
      data.Button = G::R(isFree ? kFree : isOver ? kNoMore : kPaid);  // a tap tells why there are no more
    }
    row.OnClaim = Delegate<void()>::Fn(&row, [=, needed = tier.Needed] { Sweep(mode, sweeps, needed); });
    row.Show(data);
    row.m_tfRedPoint->SetActive(isFree && data.Is == ClaimData::CanClaim);
  });
  list.LoopRectView->ResetListView();
}
