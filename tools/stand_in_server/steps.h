// Rewards for who has drawn, scored or paid so much. A player gets each step once: he claims it, or it comes by
// mail when its time is over.
//
//   constexpr DiamondBox kHuntBoxes[] = {{3, 20}, {10, 40}};
//   ClaimStep(kHuntBoxes, asked, Mine().Draws, Mine().Boxes, rewards);
//   TakeReached(kHuntBoxes, last.Draws, last.Boxes, left);
#pragma once

#include <algorithm>
#include <set>

#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {

struct DiamondBox {
  uint32_t Needed, Diamonds;
};
struct FillDiamonds {
  void operator()(net::CSBootyAwardList& rewards, const DiamondBox& box) const {
    AddReward(rewards, kDiamonds, 0, box.Diamonds);
  }
};

// Adds the rewards of the step that needs so much, or refuses. `claimed`: those that the player has had. `fill`
// adds what a step brings.
template <class Steps, class Amount, class Fill = FillDiamonds>
void ClaimStep(const Steps& steps, Amount needed, Amount has, std::set<Amount>& claimed,
               net::CSBootyAwardList& rewards, const Fill& fill = {}) {
  const auto step = std::ranges::find_if(steps, [=](const auto& each) { return each.Needed == needed; });
  Require(step != std::end(steps), "there is no such step");
  RefuseUnless(has >= needed, kNothingDue);
  RefuseUnless(claimed.insert(needed).second, kTakenAlready);
  fill(rewards, *step);
}
// Adds the rewards of all steps that the player has reached and not claimed yet. From then on they are claimed.
template <class Steps, class Amount, class Fill = FillDiamonds>
void TakeReached(const Steps& steps, Amount has, std::set<Amount>& claimed, net::CSBootyAwardList& left,
                 const Fill& fill = {}) {
  for (const auto& step : steps) {
    if (has < step.Needed || !claimed.insert(step.Needed).second) continue;
    net::CSBootyAwardList rewards;
    fill(rewards, step);
    AddUpRewards(left, rewards);
  }
}

}  // namespace stand_in
