// The levels that give resources: a page for each kind, with attempts of its own.
#include "proto/game_play_notify.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"

namespace stand_in {
namespace {
// The order of kPages matters: the place i of a page also gives its challenge, 201 + i, and its
// first chapter, 3001 + 100 * i. So 109 goes with 202 and 3101.
constexpr uint32_t kAllResLevels = 106, kPages[] = {108, 109, 104};

void TellPages(GameServer& server) {
  Tell<net::CSNotifyReplicaChallengeData>(server, [&](auto& notify) {
    for (uint32_t function : kPages) {
      net::CSReplicaChallengeEntry& page = *notify.List[static_cast<size_t>(notify.Count++)];
      page.SystemID = static_cast<int32_t>(function);
      page.BattleCount = FightsLeft(server, ModeOf(server, function));
      page.BuyBattleNum = Today(server, function).Bought;
    }
  });
}

// Sweeps with all attempts of each page, at the highest level that was won. `buys`: also attempts that the player
// can pay for.
void SweepPages(GameServer& server, bool buys, net::CSBootyAwardList& rewards) {
  bool hasWon = false;
  for (uint32_t function : kPages) {
    const ChallengeMode& mode = ModeOf(server, function);
    const int32_t chapter = WonChapter(server, mode.Challenge);
    // 0 means that nothing was won here. The page is skipped before anything is bought, so its
    // attempts stay.
    if (chapter == 0) continue;
    hasWon = true;
    // The condition does the work: it buys one attempt at a time until a purchase is refused.
    while (buys && IsGranted([&] { BuyFights(server, mode, 1); })) {
    }
    // Raising Used is what lowers FightsLeft and ends the loop. Each attempt gets a list of its
    // own, which is then merged into the whole.
    for (; FightsLeft(server, mode) > 0; ++Today(server, function).Used) {
      net::CSBootyAwardList once;
      AddChapterRewards(once, chapter);
      AddUpRewards(rewards, once);
    }
  }
  // The order tells two cases apart: no page was ever won, or the won ones have yielded nothing.
  RefuseUnless(hasWon, kNotWonYet);
  RefuseUnless(rewards.AwardItemCnt > 0, kNoneLeft);
}
}  // namespace

void Page_res_levels(GameServer& server) {
  AddMode(server, {.Function = kAllResLevels,
                   .Challenge = 2,
                   .FirstChapter = 3001,
                   .Tell = [&server] { TellPages(server); },
                   .SweepAll = [&server](const auto& asked,
                                         auto& rewards) { SweepPages(server, asked.IsUseBuy != 0, rewards); }});
  for (int32_t i = 0; i < 3; ++i) {
    AddMode(server, {.Function = kPages[i],
                     .Challenge = 201 + i,
                     .FirstChapter = 3001 + 100 * i,
                     .Free = 2,
                     .CanBuy = 2,
                     .PriceId = 61,
                     .Group = kAllResLevels,
                     .BeforeFight = [&server, i](int32_t chapterId) {
                       const int32_t won = WonChapter(server, 201 + i);
                       // Only the chapter after the last won one is open, besides those before it.
                       // For i = 1 with nothing won that is max(0, 3100) + 1 = 3101, and after
                       // 3104 it is 3105.
                       RefuseUnless(chapterId <= std::max(won, 3000 + 100 * i) + 1, kNotWonYet);
                     }});
  }
}

}  // namespace stand_in
