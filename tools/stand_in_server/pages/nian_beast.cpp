// The beast of the new year: it is there while its activity is, which is that of the new year's celebration
// ("celebrate 1"), and hides from "beast goes" to "beast comes", each after ten seconds ("beast comes 3": after
// three). Shots cost crackers, or diamonds for those that are missing.
#include "proto/spring_nien.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/rankings.h"
#include "tools/stand_in_server/wheel.h"

namespace stand_in {
namespace {
constexpr uint32_t kCracker = 3825;
constexpr int32_t kNianBeast = 161, kNianStay = 6 * 86400;
constexpr uint32_t kDiamondsForOne = 10, kDiamondsForTen = 90;

constexpr Wheel::Prize kNianPrizes[] = {{kItem, 3907, 1, 1},  {kItem, 3908, 1, 4},    {kGold, 0, 300, 30},
                                        {kItem, 3001, 5, 25}, {kDiamonds, 0, 15, 10}, {kItem, 3002, 5, 30}};
struct Model {
  uint32_t Id;
  const char* Path;
};
constexpr Model kModels[] = {{101, "UI/NianBeast"}, {102, "UI/NianCannon"}, {103, "UI/NianLamp"}};
constexpr std::pair<uint32_t, uint32_t> kParams[] = {
    {101, 1},         {102, kMany}, {103, kDiamondsForOne}, {104, kDiamondsForTen}, {105, kHuntersTitle}, {106, 1},
    {107, kDiamonds}, {108, 2}};

struct NianBeast {
  uint32_t Comes = 0, Goes = 0;  // server seconds
  bool IsThere(uint32_t now) const { return Comes < now && now < Goes; }
};

void Fill(net::CSNotifySpringNienConfig& told, const NianBeast& beast) {
  told.ActType = kNianBeast;
  told.UseItemID = kCracker;
  told.BeginTime = static_cast<int32_t>(beast.Comes);
  told.EndTime = static_cast<int32_t>(beast.Goes);
  for (const Wheel::Prize& prize : kNianPrizes) {
    net::CSSpringNienAwardCfgEnrty& entry = *told.AwardCfgList[static_cast<size_t>(told.AwardCfgCnt++)];
    entry.ShowRate = RateText(prize.Rate);
    AddReward(*entry.BootyAwardList, prize);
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

class NianHunt {
 public:
  explicit NianHunt(GameServer& server) : m_server(server), m_damage(server, kNianBeast) {}

  void Enter() {
    m_server.AskingPlayer().Of<Ranked>().Scores[RANKID_SPRING_NIEN] = m_damage.Mine();
    Tell<net::CSNotifySpringNienConfig>(m_server, [this](auto& told) { Fill(told, Beast()); });
  }
  void Shoot(uint32_t shots, net::CSSpringNienShotRes& reply) {
    constexpr uint32_t kNotThere = 20010158;
    RefuseUnless(m_server.IsOpen(kNianBeast) && Beast().IsThere(m_server.Now()), kNotThere);
    PayWithDiamonds(m_server, kCracker, shots, shots == 1 ? kDiamondsForOne : kDiamondsForTen / kMany);
    for (uint32_t i = 0; i < shots; ++i) {
      const Wheel::Prize& prize = kNianPrizes[DrawByOdds(kNianPrizes, &Wheel::Prize::Rate)];
      AddReward(*reply.BootyAwardList, prize);
      m_damage.Mine() += reply.ShotList[reply.ShotCnt++] = 12000 + Random(9000);
    }
    m_server.AskingPlayer().Of<Ranked>().Scores[RANKID_SPRING_NIEN] = m_damage.Mine();
    reply.TotalDamage = static_cast<uint32_t>(m_damage.Mine());
    GiveRewards(m_server, *reply.BootyAwardList);
  }
  void Be(NianBeast beast) {
    Beast() = beast;
    m_server.Push(net::CSNotifySpringNienConfig::kCommand,
                  Packed<net::CSNotifySpringNienConfig>([&](auto& told) { Fill(told, beast); }));
  }

 private:
  // The beast comes and goes with its activity, unless a line says otherwise.
  NianBeast& Beast() {
    const GameServer::Run run = m_server.RunOf(kNianBeast);
    if (std::exchange(m_run, run.Number) != run.Number) m_beast = {.Comes = run.Since - kBehind, .Goes = run.End};
    return m_beast;
  }

  GameServer& m_server;
  NianBeast m_beast;
  uint32_t m_run = 0;  // the run of the activity in which the beast came
  OfRun<uint64_t> m_damage;
};
}  // namespace

void Page_nian_beast(GameServer& server) {
  constexpr uint32_t kSoon = 10;
  auto hunt = std::make_shared<NianHunt>(server);
  server.EachRun(kNianBeast, [hunt] { hunt->Enter(); });
  Answer<net::CSSpringNienShotReq, net::CSSpringNienShotRes>(server, [hunt](const auto& asked, auto& reply) {
    Require(asked.ActType == kNianBeast && (asked.ShonCnt == 1 || asked.ShonCnt == kMany), "one or ten");
    reply.ActType = asked.ActType;
    hunt->Shoot(static_cast<uint32_t>(asked.ShonCnt), reply);
  });
  server.Gm("beast", [&server, hunt](const GmWords& words) {
    Require(!words.empty() && (words[0] == "comes" || words[0] == "goes"), "it comes or goes");
    const uint32_t now = server.Now(), soon = now + NumberIn(words, 1, kSoon);
    words[0] == "comes" ? hunt->Be({.Comes = soon - 1, .Goes = soon + kNianStay})
                        : hunt->Be({.Comes = now - kBehind, .Goes = soon});
  });
}

}  // namespace stand_in
