/*
 * Lists the sweep rewards of the three-star mode by tiers of total stars, and marks the tier the
 * player is on. Refresh builds the whole list from the player's data and the config each time, and
 * ShowSweepTiers displays it.
 */
#include <algorithm>

#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/elite_challenge.h"
#include "features/challenges/three_star/three_star_windows.h"
#include "game/event/IEliteChallengeUI.h"
#include "game/tables/challenge_config_managers.h"
#include "game/text/text_config_mgr.h"

void ThreeStarChallengeSaoDangUI::BindMemberProperty() {
  m_tiers = CreateWidget<ClaimList>(m_scrollSaoDangList->GetNode());
}
void ThreeStarChallengeSaoDangUI::RegisterEvent() {
  AddUIEvent<&ThreeStarChallengeSaoDangUI::Refresh>(IEliteChallengeUI_Event::OnEliteChallengeDataUpdate);
}

void ThreeStarChallengeSaoDangUI::Refresh() {
  constexpr int32_t kBehind = 21150136, kCurrent = 21150137, kAhead = 21150138;
  const EliteChallengeDataMgr& data = EliteChallengeData();
  m_textCurTotalStar->SetText(G::R(21150135, data.TotalStarCnt));
  const Attempts sweeps = data.GetSweeps();
  // The count is held at 0 or above, so a negative remainder isn't shown.
  const std::string left = G::R(21150139, std::max(sweeps.Left(), 0));
  m_textCanSaoDangCnt->SetText(left);

  SweepOfTiers sweep{
      .Mode = ResDef::ChapterType::CHAPTER_TYPE_THREE_STAR, .Reached = data.TotalStarCnt, .Sweeps = sweeps};
  for (const auto& row : ThreeStarCfgMgr::Instance().GetAllEliteChallengeSaoDangBootyConfig()) {
    sweep.Tiers.push_back({.Needed = row->ChallengeStar, .RewardId = row->BootyID});
  }
  const int32_t current = CurrentTier(sweep);
  for (SweepTier& tier : sweep.Tiers) {
    // With the current tier at 6 stars, the tiers 3, 6 and 9 get the titles for behind, current
    // and ahead. The tier is known by its Needed value, and only the current one carries the note
    // with the sweeps left.
    const int32_t title = tier.Needed < current ? kBehind : tier.Needed > current ? kAhead : kCurrent;
    tier.Title = title == kCurrent ? G::R(title, tier.Needed) : G::R(title, tier.Needed, tier.Needed);
    if (tier.Needed == current) tier.Note = left;
  }
  // The list is moved away here, so sweep mustn't be read afterwards.
  ShowSweepTiers(*m_tiers, std::move(sweep));
}
