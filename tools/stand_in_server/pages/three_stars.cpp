// Chapters with three stars: what each player has earned, the rewards for all of them together, and sweeps, whose
// rewards depend on the stars. The line "stars 3" gives all stars of the first three chapters.
#include <bit>

#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/element_tower.h"
#include "proto/game_play.h"
#include "proto/level.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
constexpr uint32_t kFunction = 117, kLocked = 20230012;
constexpr int32_t kAllStars = 7;

struct Chapter {
  int32_t Stars = 0;  // a bit for each
  uint32_t FirstPass = 0;
};
struct StarProgress {
  std::map<int32_t, Chapter> Chapters;
  int32_t Claimed = 0;
};

class ThreeStars {
 public:
  explicit ThreeStars(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSNotifyEliteChallengeData>(m_server, [&](auto& told) {
      const ModeOfDay& today = Today(m_server, kFunction);
      told.BattleCount = today.Used;
      told.BuyBattleNum = today.Bought;
      told.TodaySaoDangCnt = today.Sweeps - today.BoughtSweeps;
      told.TodayBuySaoDangCnt = today.BoughtSweeps;
      told.AwardCumuMaxStar = Mine().Claimed;
      for (const auto& [id, chapter] : Mine().Chapters) {
        net::CSEliteChapterDataEntry& entry = *told.ChapterDataList[static_cast<size_t>(told.ChapterDataCount++)];
        entry.Chapter = id;
        entry.BattleStar = chapter.Stars;
        entry.FirstPassTime = chapter.FirstPass;
      }
    });
  }

  void BeforeFight(int32_t chapterId) const {
    const int32_t passed = m_server.AskingPlayer().Of<ChapterProgress>().Chapter;
    const auto chapter = LevelTables().GetChapterCfg(chapterId);
    RefuseUnless(chapter->UnlockChapterCondition[0] <= passed, kLocked);
  }
  void Fought(net::CSNotifyFinChapter& result, const net::CSBattlePlayerRunData& player) {
    if (result.IsFinChapter == 0) return;
    for (int32_t i = 0; i < player.StarMissionCnt; ++i)
      if (player.StarMissionList[static_cast<size_t>(i)]->IsFin) result.BattleStar |= 1 << i;
    Earn(result.Chapter->ChapterID, result.BattleStar);
  }
  void Earn(int32_t chapterId, int32_t stars) {
    Chapter& chapter = Mine().Chapters[chapterId];
    chapter.Stars |= stars;
    for (RankId ranking : {RANKID_THREE_STAR, RANKID_SVR_OPEN_THREE_STAR})
      m_server.AskingPlayer().Of<Ranked>().Scores[ranking] = static_cast<uint64_t>(Total());
    if (chapter.FirstPass == 0) chapter.FirstPass = m_server.Now();
  }

  // Claims all rewards that were reached.
  void Claim(net::CSBootyAwardList& rewards) {
    const int32_t before = Mine().Claimed;
    for (const auto& box : ThreeStarCfgMgr::Instance().GetEliteChallengeBootyConfigList()) {
      if (box->CumuStar <= before || box->CumuStar > Total()) continue;
      AddUpRewards(rewards, static_cast<uint32_t>(box->BootyID));
      Mine().Claimed = box->CumuStar;
    }
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    GiveRewards(m_server, rewards);
    Tell();
  }
  void Sweep(int32_t stars, net::CSBootyAwardList& rewards) {
    Require(stars > 0 && stars <= Total(), "he hasn't earned so many stars");
    for (const auto& tier : ThreeStarCfgMgr::Instance().GetAllEliteChallengeSaoDangBootyConfig())
      if (tier->ChallengeStar == stars) AddRewards(rewards, static_cast<uint32_t>(tier->BootyID));
  }

 private:
  StarProgress& Mine() { return m_players[m_server.Asking()]; }
  int32_t Total() {
    int32_t stars = 0;
    for (const auto& [id, chapter] : Mine().Chapters) stars += std::popcount(static_cast<uint32_t>(chapter.Stars));
    return stars;
  }

  GameServer& m_server;
  std::map<uint32_t, StarProgress> m_players;  // by account
};
}  // namespace

void Page_three_stars(GameServer& server) {
  auto stars = std::make_shared<ThreeStars>(server);
  AddMode(server,
          {.Function = kFunction,
           .Challenge = 5,
           .FirstChapter = 7001,
           .Ticket = 3731,
           .Free = 3,
           .CanBuy = 3,
           .PriceId = 63,
           .FreeSweeps = 1,
           .CanBuySweeps = 2,
           .SweepPriceId = 64,
           .Tell = [=] { stars->Tell(); },
           .BeforeFight = [=](int32_t chapter) { stars->BeforeFight(chapter); },
           .AfterFight = [=](auto& result, const auto& end) { stars->Fought(result, *end.PlayerRunData[0]); },
           .SweepAll = [=](const auto& asked, auto& rewards) { stars->Sweep(asked.param, rewards); }});
  Answer<net::CSOneKeyAwardECCumuStarReq, net::CSOneKeyAwardECCumuStarRes>(
      server, [=](const auto&, auto& reply) { stars->Claim(*reply.BootyList); });
  server.Gm("stars", [=](const GmWords& words) {
    auto left = static_cast<int32_t>(NumberIn(words, 0));
    for (const auto& chapter : ThreeStarCfgMgr::Instance().GetEliteChallengeConfigList())
      if (left-- > 0) stars->Earn(chapter->ChapterID, kAllStars);
    stars->Tell();
  });
}

}  // namespace stand_in
