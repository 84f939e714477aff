// What all modes of the challenges have in common: their limits of the day, attempts that are bought, and sweeps.
#include "tools/stand_in_server/modes.h"

#include "game/tables/level_cfg_mgr.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {

void TellLimits(GameServer& server) {
  Tell<net::CSNotifyGamePlayCfg>(server, [&](auto& notify) {
    for (const auto& [function, mode] : server.Of<Modes>().All) {
      net::CSGamePlayCfgEntry& limits = *notify.CfgList[notify.CfgCnt++];
      limits.SystemID = static_cast<int32_t>(function);
      limits.InitChapterID = mode->FirstChapter;
      limits.UseItemID = static_cast<int32_t>(mode->Ticket);
      limits.DailyFreeChallengeCnt = mode->Free;
      limits.DailyBuyChallengeCnt = static_cast<uint32_t>(mode->CanBuy);
      limits.PriceID = static_cast<uint32_t>(mode->PriceId);
      limits.TodayFreeSaoDangCnt = mode->FreeSweeps;
      limits.TodayBuySaoDangCnt = mode->CanBuySweeps;
      limits.SaoDangPriceID = static_cast<uint32_t>(mode->SweepPriceId);
    }
  });
}

const ChallengeMode& ModeOfChallenge(GameServer& server, int32_t challenge) {
  const auto mode =
      std::ranges::find_if(server.Of<Modes>().All, [&](auto& one) { return one.second->Challenge == challenge; });
  Require(mode != server.Of<Modes>().All.end(), "there is no such mode");
  return *mode->second;
}
const ChallengeMode& ModeWithSweeps(GameServer& server, int32_t chapterType) {
  const auto mode = std::ranges::find_if(server.Of<Modes>().All, [&](auto& one) {
    return one.second->SweepAll && LevelTables().GetChapterType(one.second->FirstChapter) == chapterType;
  });
  Require(mode != server.Of<Modes>().All.end(), "nothing can be swept at once there");
  return *mode->second;
}

void Buy(GameServer& server, const net::CSGamePlayBuyChallengeReq& asked, net::CSGamePlayBuyChallengeRes& reply) {
  const ChallengeMode& mode = ModeOfChallenge(server, asked.ChallengeID);
  reply.ChallengeID = asked.ChallengeID;
  BuyFights(server, mode, asked.OnceBuyCnt);
  TellMode(server, mode);
}

void Sweep(GameServer& server, const net::CSGamePlaySaoDangReq& asked, net::CSGamePlaySaoDangRes& reply) {
  const ChallengeMode* mode = FindModeOfChapter(server, asked.ChapterID);
  Require(mode != nullptr, "it can't be swept");
  RefuseUnless(FightsLeft(server, *mode) > 0, kNoneLeft);
  if (mode->Sweep) {
    mode->Sweep(asked, reply);
  } else {
    Require(asked.ChapterID <= WonChapter(server, mode->Challenge), "he hasn't won it yet");
    AddChapterRewards(*reply.BootyList, asked.ChapterID);
  }
  ++Today(server, mode->Function).Used;
  GiveRewards(server, *reply.BootyList);
  TellMode(server, *mode);
}

void SweepAll(GameServer& server, const net::CSGamePlayOneKeySaoDangReq& asked,
              net::CSGamePlayOneKeySaoDangRes& reply) {
  const ChallengeMode& mode = ModeWithSweeps(server, asked.ChapterType);
  const bool hasTiers = mode.FreeSweeps + mode.CanBuySweeps > 0;
  mode.SweepAll(asked, *reply.BootyList);
  if (hasTiers) TakeSweep(server, mode, asked.IsUseBuy != 0);
  GiveRewards(server, *reply.BootyList);
  TellMode(server, mode);
}
}  // namespace

void Page_modes(GameServer& server) {
  server.OnEnter([&server] { TellLimits(server); });
  server.OnSecond([&server] { RenewModes(server); });
  Answer<net::CSGamePlayBuyChallengeReq, net::CSGamePlayBuyChallengeRes>(
      server, [&server](const auto& asked, auto& reply) { Buy(server, asked, reply); });
  Answer<net::CSGamePlaySaoDangReq, net::CSGamePlaySaoDangRes>(
      server, [&server](const auto& asked, auto& reply) { Sweep(server, asked, reply); });
  Answer<net::CSGamePlayOneKeySaoDangReq, net::CSGamePlayOneKeySaoDangRes>(
      server, [&server](const auto& asked, auto& reply) { SweepAll(server, asked, reply); });
  server.Gm("won", [&server](const GmWords& words) {  // "won 3002": all up to this chapter of its mode are won
    const auto chapter = static_cast<int32_t>(NumberIn(words, 0));
    const ChallengeMode* mode = FindModeOfChapter(server, chapter);
    Require(mode != nullptr, "no mode has that chapter");
    WonChapter(server, mode->Challenge) = chapter;
    server.TellRolePart(RolePart::Battles);
    TellMode(server, *mode);
  });
}

}  // namespace stand_in
