// Rewards for all that the player charges while an activity is open, step by step:
//
//   m_steps = CreateWidget<ClaimList>(m_scrollReward->GetNode());
//   ShowCharges(*m_steps, ChargesOf(ActivityType::ACTIVITY_TYPE_INDEPENDENT_LEICHONG));
#pragma once

#include <functional>

#include "base/list.h"
#include "ui/claim/claim_row.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

struct ChargeStep {
  int32_t Amount = 0;  // the sum that reaches the step, and by which the server knows it
  Ref<net::CSBootyAwardList> Rewards{};
  bool IsClaimed = false;
};
struct Charges {
  List<ChargeStep> Steps{};
  int32_t Charged = 0;
  std::function<void(int32_t amount)> Claim{};
  std::function<void()> GoToShop{};  // none: steps that aren't reached have no button
  ClaimData::Letters Titles{}, ReachedTitles{};
  bool LeadsAhead = true;  // with nothing to claim the list shows the next step; else the first one
};
// The steps that LuckyLeiChongDataMgr knows. Nothing is claimed any more when the activity is over.
Charges ChargesOf(ResDef::ActivityType activity);
void ShowCharges(ClaimList& list, const Charges& charges);

// A sum as players read it: outside China's areas the server counts in cents.
float ShownCharge(int32_t amount);
// The same for days with a charge and for festivals, which count in cents wherever texts are translated.
float TranslatedCharge(int32_t amount);
