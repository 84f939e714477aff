// Boxes with diamonds, which a player may open once he has drawn, turned or scored so often:
//
//   constexpr DiamondBox kHuntBoxes[] = {{3, 20}, {10, 40}};
//   OpenBox(kHuntBoxes, asked, Mine().Draws, Mine().Boxes, rewards);
#pragma once

#include <algorithm>
#include <set>
#include <span>

#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {

struct DiamondBox {
  uint32_t Needed, Diamonds;
};

// Opens the box that needs so much, or refuses. `open`: those that the player has opened.
inline void OpenBox(std::span<const DiamondBox> boxes, uint32_t needed, uint32_t has, std::set<uint32_t>& open,
                    net::CSBootyAwardList& rewards) {
  const auto box = std::ranges::find(boxes, needed, &DiamondBox::Needed);
  Require(box != boxes.end(), "there is no such box");
  RefuseUnless(has >= needed, kNothingDue);
  RefuseUnless(open.insert(needed).second, kTakenAlready);
  AddReward(rewards, kDiamonds, 0, box->Diamonds);
}
// Opens all that are due: what they hold comes by mail when an event ends.
inline void OpenLeft(std::span<const DiamondBox> boxes, uint32_t has, std::set<uint32_t>& open,
                     net::CSBootyAwardList& left) {
  for (const DiamondBox& box : boxes) {
    if (has >= box.Needed && open.insert(box.Needed).second) AddUpReward(left, kDiamonds, 0, box.Diamonds);
  }
}

}  // namespace stand_in
