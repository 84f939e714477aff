// The modes of the challenges on the stand-in server. The page of a mode says how it differs; the page "modes"
// tells its limits, sells attempts, answers sweeps, and lets battles ask whether the player may fight:
//
//   AddMode(server, {.Function = 107, .Challenge = 1, .FirstChapter = 5001, .Free = 2, .CanBuy = 3, .PriceId = 61,
//                    .Tell = [&server] { TellBoss(server); }});
//
// A chapter belongs to the mode whose number it names (ChapterConfig::ChallengeID). It is always about the player
// whose request is being answered.
#pragma once

#include "proto/game_play.h"
#include "tools/stand_in_server/game_server.h"

namespace net {
struct CSBattleRunCheckData;
struct CSNotifyFinChapter;
}  // namespace net

namespace stand_in {

constexpr uint32_t kNotWonYet = 21001203;  // nobody can sweep a chapter that he hasn't won

struct BossHours {
  bool AreKept = false;  // whether bosses come as late in the day as tables say, not at midnight
};

// What a player has done in a mode. Sweeps: also those that were bought.
struct ModeOfDay {
  uint32_t Day = 0;
  int32_t Kept = 0;  // attempts that he has bought on the days before, and not used
  int32_t Used = 0, Bought = 0, Sweeps = 0, BoughtSweeps = 0;
};

struct ChallengeMode {
  uint32_t Function = 0;  // the function (FuncType) of the mode
  int32_t Challenge = 0;  // CHALLENGEID
  int32_t FirstChapter = 0;
  uint32_t Ticket = 0;  // an item that pays for a fight when no attempt is left; 0: none does
  // Attempts of a day. PriceId: a ladder of LadderPriceConfig
  int32_t Free = 0, CanBuy = 0, PriceId = 0;                   // all 0: the player may fight as often as he likes
  bool KeepsBought = false;                                    // until they are used; else for the day
  int32_t FreeSweeps = 0, CanBuySweeps = 0, SweepPriceId = 0;  // for modes that sweep tiers
  // Now; else fights cost what the chapter says. Free ones bring only what AfterFight gives.
  std::function<bool()> CostsNoStamina{};

  // Sends the mode's notice: when the player enters, and after each change of what is counted.
  std::function<void()> Tell{};
  uint32_t Group = 0;  // the mode whose notice tells of this one, too
  // Refuses who can't fight there, beside the player's attempts, and takes what a fight costs beside them.
  std::function<void(int32_t chapterId)> BeforeFight{};
  // Gives back what else a battle has taken that nobody fought.
  std::function<void()> GiveBack{};
  // Called before the result is told. Rewards in the result are given then; without any, the chapter's own.
  std::function<void(net::CSNotifyFinChapter& result, const net::CSBattleRunCheckData& end)> AfterFight{};
  // Sweeps one chapter, which takes an attempt. Without this the rewards are the chapter's.
  std::function<void(const net::CSGamePlaySaoDangReq& asked, net::CSGamePlaySaoDangRes& reply)> Sweep{};
  // Sweeps everything at once, or a tier. Sweeps of tiers are counted and paid afterwards.
  std::function<void(const net::CSGamePlayOneKeySaoDangReq& asked, net::CSBootyAwardList& rewards)> SweepAll{};
};
struct Modes {
  std::map<uint32_t, std::shared_ptr<ChallengeMode>> All;  // by FuncType
};
void AddMode(GameServer& server, ChallengeMode mode);
const ChallengeMode& ModeOf(GameServer& server, uint32_t function);  // raises when there is none
void TellMode(GameServer& server, const ChallengeMode& mode);
// Null for chapters of other kinds.
const ChallengeMode* FindModeOfChapter(GameServer& server, int32_t chapterId);

// What the player has done in that mode today. Tell it after a change.
ModeOfDay& Today(GameServer& server, uint32_t function);
// Tells the player of the modes that have new attempts.
void RenewModes(GameServer& server);
int32_t FightsLeft(GameServer& server, const ChallengeMode& mode);
// Pays for so many more attempts.
void BuyFights(GameServer& server, const ChallengeMode& mode, int32_t count);
// Counts one sweep of a tier: free, or paid for.
void TakeSweep(GameServer& server, const ChallengeMode& mode, bool isPaid);
// The furthest chapter that the player has won in a mode; 0: none.
int32_t& WonChapter(GameServer& server, int32_t challenge);
const std::map<int32_t, int32_t>& WonChapters(GameServer& server);  // of all modes
void AddChapterRewards(net::CSBootyAwardList& rewards, int32_t chapterId);
// Adds the rewards for the player's first victory in a chapter.
void RewardFirstPass(GameServer& server, net::CSNotifyFinChapter& result);

// For the page of battles.
void BeginInMode(GameServer& server, int32_t chapterId);
// A fight that began before the daily renewal belongs to the day before.
bool HasBegunToday(GameServer& server);
// `isUsed`: the battle takes an attempt.
void EndInMode(GameServer& server, net::CSNotifyFinChapter& result, const net::CSBattleRunCheckData& end,
               bool isUsed);
void LeaveMode(GameServer& server, int32_t chapterId, bool isUsed);  // without a result

}  // namespace stand_in
