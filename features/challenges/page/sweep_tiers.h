// Modes that sweep tiers: the further the player has come, the more one sweep gives. Only the highest tier that he
// has reached can be swept: for free a few times a day, then for its price.
//
//   m_tiers = CreateWidget<ClaimList>(m_scrollTiers->GetNode());                  +LoopListView, with ClaimRow
//   ShowSweepTiers(*m_tiers, {.Mode = ChapterType::CHAPTER_TYPE_THREE_STAR, .Reached = stars.TotalStarCnt,
//                             .Sweeps = stars.GetSweeps(), .Tiers = {{3, rewardId, G::R(21150137, 3), ""}, ...}});
#pragma once

#include "client/challenges/attempts.h"
#include "ui/claim/claim_row.h"

namespace ResDef {
enum class ChapterType : int32_t;
}

struct SweepTier {
  int32_t Needed = 0;  // how many floors or stars it takes: also what the server gets to know
  int32_t RewardId = 0;
  std::string Title{}, Note{};
};
struct SweepOfTiers {
  ResDef::ChapterType Mode{};
  int32_t Reached = 0;  // how far the player has come
  Attempts Sweeps{};
  List<SweepTier> Tiers{};  // in the order of the table
};
// The last tier that the player has reached; 0: none yet.
int32_t CurrentTier(const SweepOfTiers& sweep);

// The current tier comes first, then those to come, then those behind the player.
void ShowSweepTiers(ClaimList& list, SweepOfTiers sweep);
