// Small games: the garden one has 15 levels, which open one after another, and three tries a day; another one is
// coming. The lines "smallgame 1005" and "smalltries 20" say which level was the last that the player has won, and
// how often he may still play.
#include <algorithm>

#include "proto/item.h"
#include "proto/mini_game.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr int32_t kGarden = 10, kNextGame = 11, kFirst = 1001, kLast = 1015, kTries = 3;

struct GardenProgress {
  int32_t Won = 0;  // the highest level
};
struct Tries {
  int32_t Left = kTries;
};

class SmallGames {
 public:
  explicit SmallGames(GameServer& server) : m_server(server) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyMiniGameConfig>(m_server, [](auto& told) {
      for (int32_t game : {kGarden, kNextGame}) {
        auto& entry = *told.MiniGameList[static_cast<size_t>(told.MiniGameCount++)];
        entry.GameID = game;
        entry.DailyChallengeCnt = kTries;
        entry.IsShow = game == kGarden;
        for (int32_t level = kFirst; game == kGarden && level <= kLast; ++level) {
          entry.LevelList[static_cast<size_t>(entry.LevelCount++)]->LevelID = level;
        }
      }
    });
  }
  void Tell() {
    stand_in::Tell<net::CSNotifyMiniGameData>(m_server, [this](auto& told) {
      told.IsAll = 1;
      told.MiniGameCount = 1;
      auto& entry = *told.MiniGameList[0];
      entry.GameID = kGarden;
      entry.MaxFinLevelID = Mine().Won;
      entry.MaxUnlockLevelID = Mine().Won == 0 ? 0 : std::min(Mine().Won + 1, kLast);
      entry.LeftChallengeCnt = TriesLeft();
    });
  }
  void Finish(const net::CSFinMiniGameReq& asked, net::CSFinMiniGameRes& reply) {
    const int32_t level = asked.FinLevelID;  // 0: the player has lost
    const int32_t next = Mine().Won == 0 ? kFirst : Mine().Won + 1;
    Require(asked.GameID == kGarden, "nobody can play that game");
    if (level != 0 && level <= Mine().Won) return Tell();  // the client tells it again because the answer is late
    RefuseUnless(TriesLeft() > 0, kNoneLeft);
    RefuseUnless(level == 0 || (level >= kFirst && level <= std::min(next, kLast)), kNotUnlocked);
    --TriesLeft();
    if (level == next) {
      Mine().Won = level;
      FillRewards(level - kFirst + 1, *reply.BootyAwardList);
      GiveRewards(m_server, *reply.BootyAwardList);
    }
    Tell();
  }
  GardenProgress& Mine() { return m_players[m_server.Asking()]; }
  int32_t& TriesLeft() { return m_today.Mine().Left; }

 private:
  // The rewards of a level, as the game's own table promises them.
  static void FillRewards(int32_t number, net::CSBootyAwardList& rewards) {
    constexpr uint32_t kFertiliser = 3001, kStone = 3002, kTicket = 3003;
    AddReward(rewards, kItem, kFertiliser, static_cast<uint32_t>(5 + number));
    if (number % 3 != 1) AddReward(rewards, kItem, kStone, static_cast<uint32_t>(number));
    if (number % 3 == 0) AddReward(rewards, kItem, kTicket, static_cast<uint32_t>(number / 3));
  }

  GameServer& m_server;
  std::map<uint32_t, GardenProgress> m_players;  // by account
  OfDay<Tries> m_today{m_server};
};
}  // namespace

void Page_mini_games(GameServer& server) {
  constexpr uint32_t kActivity = 185;
  server.OpenActivity(kActivity);
  auto games = std::make_shared<SmallGames>(server);
  server.OnEnter([games] { games->Enter(); });
  server.EachDay([games] { games->Tell(); });
  Answer<net::CSFinMiniGameReq, net::CSFinMiniGameRes>(
      server, [games](const auto& asked, auto& reply) { games->Finish(asked, reply); });
  server.Gm("smallgame", [games](const GmWords& words) {
    games->Mine().Won = std::min(static_cast<int32_t>(NumberIn(words, 0)), kLast);
    games->Tell();
  });
  server.Gm("smalltries", [games](const GmWords& words) {
    games->TriesLeft() = static_cast<int32_t>(NumberIn(words, 0));
    games->Tell();
  });
}

}  // namespace stand_in
