#include "tools/stand_in_server/modes.h"

#include "config/rows/chapter.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/battle_check.h"
#include "proto/chapter_result.h"
#include "proto/level.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
// Attempts are renewed at 5 o'clock, as the game says.
uint32_t DayOfModes(const GameServer& server) {
  constexpr uint32_t kRenewal = 5 * 3600;
  return GameServer::DayOf(server.Now() - kRenewal);
}

bool IsLimited(const ChallengeMode& mode) { return mode.Free + mode.CanBuy > 0; }
}  // namespace

void AddMode(GameServer& server, ChallengeMode mode) {
  const uint32_t function = mode.Function;
  if (mode.Tell) server.EachDay(mode.Tell);
  server.Of<Modes>().All[function] = std::make_shared<ChallengeMode>(std::move(mode));
}

const ChallengeMode& ModeOf(GameServer& server, uint32_t function) {
  return *Known(server.Of<Modes>().All, function, "there is no such mode");
}

void TellMode(GameServer& server, const ChallengeMode& mode) {
  const ChallengeMode& teller = mode.Group != 0 ? ModeOf(server, mode.Group) : mode;
  if (teller.Tell) teller.Tell();
}

const ChallengeMode* FindModeOfChapter(GameServer& server, int32_t chapterId) {
  const auto chapter = LevelTables().GetChapterCfg(chapterId);
  for (const auto& [function, mode] : server.Of<Modes>().All) {
    if (chapter && chapter->ChallengeID != 0 && chapter->ChallengeID == mode->Challenge) return mode.get();
  }
  return nullptr;
}

namespace {
struct ModeProgress {
  std::map<uint32_t, ModeOfDay> Modes{};     // by FuncType
  uint32_t FightDay = 0;                     // when the player's last fight in one of the modes began
  bool IsFightBought = false;                // no free attempt was left for it
  std::map<int32_t, int32_t> WonChapters{};  // the furthest won chapter of each CHALLENGEID
};
ModeProgress& ProgressInModes(GameServer& server) { return server.AskingPlayer().Of<ModeProgress>(); }

// Free attempts are used first.
int32_t BoughtLeft(const ChallengeMode& mode, const ModeOfDay& last) {
  const int32_t bought = last.Kept + last.Bought;
  return mode.KeepsBought ? std::clamp(mode.Free + bought - last.Used, 0, bought) : 0;
}
}  // namespace

ModeOfDay& Today(GameServer& server, uint32_t function) {
  ModeOfDay& today = ProgressInModes(server).Modes[function];
  const uint32_t day = DayOfModes(server);
  if (today.Day != day) today = {.Day = day, .Kept = BoughtLeft(ModeOf(server, function), today)};
  return today;
}

void RenewModes(GameServer& server) {
  for (const auto& [function, mode] : server.Of<Modes>().All) {
    const uint32_t before = ProgressInModes(server).Modes[function].Day;
    if (Today(server, function).Day != before) TellMode(server, *mode);
  }
}

int32_t FightsLeft(GameServer& server, const ChallengeMode& mode) {
  const auto& today = Today(server, mode.Function);
  return mode.Free + today.Kept + today.Bought - today.Used;
}

// Pays for one more attempt after another: each of them has its own price.
static void PayLadder(GameServer& server, int32_t priceId, int32_t bought, int32_t count) {
  Cost cost;
  for (int32_t i = 1; i <= count; ++i) {
    const Cost next = LadderPrice(priceId, bought + i);
    cost = {.MoneyType = next.MoneyType, .Money = cost.Money + next.Money};
  }
  Pay(server, cost);
}

void BuyFights(GameServer& server, const ChallengeMode& mode, int32_t count) {
  auto& today = Today(server, mode.Function);
  Require(count > 0, "nothing to buy");
  RefuseUnless(today.Bought + count <= mode.CanBuy, kNoneToday);
  PayLadder(server, mode.PriceId, today.Bought, count);
  today.Bought += count;
}

void TakeSweep(GameServer& server, const ChallengeMode& mode, bool isPaid) {
  auto& today = Today(server, mode.Function);
  RefuseUnless(isPaid || today.Sweeps - today.BoughtSweeps < mode.FreeSweeps, kNoneLeft);
  RefuseUnless(!isPaid || today.BoughtSweeps < mode.CanBuySweeps, kNoneToday);
  if (isPaid) {
    PayLadder(server, mode.SweepPriceId, today.BoughtSweeps, 1);
    ++today.BoughtSweeps;
  }
  ++today.Sweeps;
}

int32_t& WonChapter(GameServer& server, int32_t challenge) {
  return ProgressInModes(server).WonChapters[challenge];
}
const std::map<int32_t, int32_t>& WonChapters(GameServer& server) { return ProgressInModes(server).WonChapters; }

void AddChapterRewards(net::CSBootyAwardList& rewards, int32_t chapterId) {
  const auto chapter = LevelTables().GetChapterCfg(chapterId);
  if (chapter && chapter->ShowBootyID != 0) AddRewards(rewards, static_cast<uint32_t>(chapter->ShowBootyID));
}

void RewardFirstPass(GameServer& server, net::CSNotifyFinChapter& result) {
  result.IsFirstPass = 1;
  const auto chapter = LevelTables().GetChapterCfg(result.Chapter->ChapterID);
  if (chapter->FirstPassBootyID == 0) return;
  AddRewards(*result.FirstBootyAwardList, static_cast<uint32_t>(chapter->FirstPassBootyID));
  GiveRewards(server, *result.FirstBootyAwardList);
}

void BeginInMode(GameServer& server, int32_t chapterId) {
  const ChallengeMode* mode = FindModeOfChapter(server, chapterId);
  if (!mode) return;
  const bool needsTicket = IsLimited(*mode) && FightsLeft(server, *mode) <= 0;
  RefuseUnless(!needsTicket || ItemsOf(server, mode->Ticket) > 0, kNoneLeft);
  if (mode->BeforeFight) mode->BeforeFight(chapterId);
  if (needsTicket) {
    Pay(server, {.Item = mode->Ticket, .Items = 1});
    --Today(server, mode->Function).Used;  // for this fight
  }
  ProgressInModes(server).FightDay = DayOfModes(server);
  ProgressInModes(server).IsFightBought = Today(server, mode->Function).Used >= mode->Free;
}

bool HasBegunToday(GameServer& server) { return ProgressInModes(server).FightDay == DayOfModes(server); }

static void EndAttempt(GameServer& server, const ChallengeMode& mode, bool isUsed) {
  ModeOfDay& today = Today(server, mode.Function);
  if (isUsed && HasBegunToday(server)) {
    ++today.Used;
  } else if (isUsed && ProgressInModes(server).IsFightBought && today.Kept > 0) {
    --today.Kept;  // it was still left when the day ended
  }
  if (!isUsed && mode.GiveBack) mode.GiveBack();
}

void LeaveMode(GameServer& server, int32_t chapterId, bool isUsed) {
  const ChallengeMode* mode = FindModeOfChapter(server, chapterId);
  if (!mode) return;
  EndAttempt(server, *mode, isUsed);
  TellMode(server, *mode);
}

void EndInMode(GameServer& server, net::CSNotifyFinChapter& result, const net::CSBattleRunCheckData& end,
               bool isUsed) {
  const int32_t chapterId = result.Chapter->ChapterID;
  const ChallengeMode* mode = FindModeOfChapter(server, chapterId);
  if (!mode) return;
  EndAttempt(server, *mode, isUsed);
  if (mode->AfterFight) mode->AfterFight(result, end);
  int32_t& won = WonChapter(server, mode->Challenge);
  // The drift shares its challenge with chapters that can be swept, but nobody sweeps it.
  constexpr auto kDrift = static_cast<int32_t>(ResDef::ChapterType::CHAPTER_TYPE_COBRAND_DRIFT);
  const bool isDrift = LevelTables().GetChapterType(chapterId) == kDrift;
  if (end.IsWin && chapterId > won && !isDrift) {
    won = chapterId;
    RewardFirstPass(server, result);
    server.TellRolePart(RolePart::Battles);
  }
  const bool isPaid = !mode->CostsNoStamina || !mode->CostsNoStamina();
  if (end.IsWin && isPaid && result.BootyAwardList->AwardItemCnt == 0)
    AddChapterRewards(*result.BootyAwardList, chapterId);
  TellMode(server, *mode);
}

}  // namespace stand_in
