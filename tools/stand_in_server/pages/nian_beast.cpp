// The beast of the new year: it is there while its activity is ("openact 161"), and hides from "beast goes" to
// "beast comes", each after ten seconds ("beast comes 3": after three). Shots cost crackers, or diamonds for those
// that are missing.
#include <algorithm>

#include "proto/result.h"
#include "proto/spring_nien.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/wheel.h"

namespace stand_in {
namespace {
constexpr uint32_t kCracker = 3825, kTitle = 3;
constexpr int32_t kNianBeast = 161, kNianRanking = 502, kNianStay = 6 * 86400;
constexpr uint32_t kDiamondsForOne = 10, kDiamondsForTen = 90;

constexpr Wheel::Prize kNianPrizes[] = {{kItem, 3907, 1, "1%"},    {kItem, 3908, 1, "4%"},
                                        {kGold, 0, 300, "30%"},    {kItem, 3001, 5, "25%"},
                                        {kDiamonds, 0, 15, "10%"}, {kItem, 3002, 5, "30%"}};
struct Model {
  uint32_t Id;
  const char* Path;
};
constexpr Model kModels[] = {{101, "UI/NianBeast"}, {102, "UI/NianCannon"}, {103, "UI/NianLamp"}};
constexpr std::pair<uint32_t, uint32_t> kParams[] = {
    {101, 1},      {102, kMany}, {103, kDiamondsForOne}, {104, kDiamondsForTen},
    {105, kTitle}, {106, 1},     {107, kDiamonds},       {108, 2}};

struct NianBeast {
  uint32_t Comes = 0, Goes = 0;  // server seconds
  uint32_t Shots = 0;            // of all players: each brings the next prize
  bool IsThere(uint32_t now) const { return Comes < now && now < Goes; }
};

void Fill(net::CSNotifySpringNienConfig& told, const NianBeast& beast) {
  told.ActType = kNianBeast;
  told.UseItemID = kCracker;
  told.BeginTime = static_cast<int32_t>(beast.Comes);
  told.EndTime = static_cast<int32_t>(beast.Goes);
  for (const Wheel::Prize& prize : kNianPrizes) {
    net::CSSpringNienAwardCfgEnrty& entry = *told.AwardCfgList[static_cast<size_t>(told.AwardCfgCnt++)];
    entry.ShowRate = prize.Rate;
    AddReward(*entry.BootyAwardList, prize.Type, prize.Id, prize.Count);
  }
  for (const auto& [id, value] : kParams) {
    net::CSSpringNienParamCfgEntry& param = *told.ParamCfgList[told.ParamCfgCnt++];
    param.FuncID = id;
    param.FuncValue = value;
  }
  for (const Model& model : kModels) {
    net::CSSpringNienResrcCfgEntry& entry = *told.ResrcCfgList[told.ResrcCfgCnt++];
    entry.ResrcID = model.Id;
    entry.ModeSize = 1;
    entry.ResrcPath = model.Path;
  }
}

uint32_t Shoot(GameServer& server, NianBeast& beast, uint32_t shots, net::CSSpringNienShotRes& reply) {
  constexpr uint32_t kNotThere = 20010158;
  if (!beast.IsThere(server.Now())) return kNotThere;
  const uint32_t owned = std::min(ItemsOf(server, kCracker), shots);
  const uint32_t each = shots == 1 ? kDiamondsForOne : kDiamondsForTen / kMany;
  const uint32_t problem =
      Pay(server, {.MoneyType = kDiamonds, .Money = each * (shots - owned), .Item = kCracker, .Items = owned});
  if (problem != 0) return problem;
  uint64_t& total = server.AskingPlayer().Scores[kNianRanking];
  for (uint32_t i = 0; i < shots; ++i) {
    const uint32_t shot = beast.Shots++;
    const Wheel::Prize& prize = kNianPrizes[(shot * 5 + 2) % std::size(kNianPrizes)];
    AddReward(*reply.BootyAwardList, prize.Type, prize.Id, prize.Count);
    total += reply.ShotList[reply.ShotCnt++] = 1200 + shot * 371 % 900;
  }
  reply.TotalDamage = static_cast<uint32_t>(total);
  GiveRewards(server, *reply.BootyAwardList);
  return 0;
}
}  // namespace

void Page_nian_beast(GameServer& server) {
  constexpr uint32_t kSoon = 10;
  auto beast =
      std::make_shared<NianBeast>(NianBeast{.Comes = server.Now() - 60, .Goes = server.Now() + kNianStay});
  server.OnEnter(
      [&server, beast] { Tell<net::CSNotifySpringNienConfig>(server, [&](auto& told) { Fill(told, *beast); }); });
  Answer<net::CSSpringNienShotReq, net::CSSpringNienShotRes>(server, [&server, beast](const auto& asked,
                                                                                      auto& reply) {
    Require(asked.ActType == kNianBeast && (asked.ShonCnt == 1 || asked.ShonCnt == kMany), "one or ten");
    reply.ActType = asked.ActType;
    reply.Result->Ret = static_cast<int32_t>(Shoot(server, *beast, static_cast<uint32_t>(asked.ShonCnt), reply));
  });
  server.Gm("beast", [&server, beast](const GmWords& words) {
    Require(!words.empty() && (words[0] == "comes" || words[0] == "goes"), "it comes or goes");
    const uint32_t now = server.Now(), soon = now + NumberIn(words, 1, kSoon);
    const bool comes = words[0] == "comes";
    *beast = {
        .Comes = comes ? soon - 1 : now - 60, .Goes = comes ? soon + kNianStay : soon, .Shots = beast->Shots};
    server.Push(net::CSNotifySpringNienConfig::kCommand,
                Packed<net::CSNotifySpringNienConfig>([&](auto& told) { Fill(told, *beast); }));
    return "";
  });
}

}  // namespace stand_in
