// The towers of the elements: floors, rewards for heights, and sweeps by the height of all towers.
#include "proto/element_tower.h"

#include "config/rows/element.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
constexpr uint32_t kAllTowers = 118, kFirstTower = 119;
constexpr int32_t kFirstChallenge = 401, kTowers = 5;

int32_t FirstFloor(int32_t challenge) { return 6001 + 100 * (challenge - kFirstChallenge); }
int32_t Floors(GameServer& server, int32_t challenge) {
  const int32_t won = WonChapter(server, challenge);
  return won == 0 ? 0 : won - FirstFloor(challenge) + 1;
}

class Towers {
 public:
  explicit Towers(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSNotifyElementTowerData>(m_server, [&](auto& notify) {
      const auto& today = Today(m_server, kAllTowers);
      notify.SaoDangCnt = today.Sweeps;
      notify.TodayBuySaoDangCnt = today.BoughtSweeps;
      const std::pair<int32_t*, RankId> towers[] = {{&notify.PhysicalTowerFloor, RANKID_ELEMENT_TOWER_PHYSICAL},
                                                    {&notify.WaterTowerFloor, RANKID_ELEMENT_TOWER_WATER},
                                                    {&notify.FireTowerFloor, RANKID_ELEMENT_TOWER_FIRE},
                                                    {&notify.PoisonTowerFloor, RANKID_ELEMENT_TOWER_POISON},
                                                    {&notify.ThunderTowerFloor, RANKID_ELEMENT_TOWER_THUNDER}};
      auto& scores = m_server.AskingPlayer().Of<Ranked>().Scores;
      uint64_t& ofAll = scores[RANKID_SVR_OPEN_ELEMENT_TOWER] = 0;
      for (int32_t i = 0; i < kTowers; ++i) {
        const auto& [floors, ranking] = towers[i];
        *floors = Floors(m_server, kFirstChallenge + i);
        ofAll += scores[ranking] = static_cast<uint64_t>(*floors);
      }
      for (auto [challenge, chapter] : m_claimed[m_server.Asking()]) {
        net::CSElementTowerAchieveEntry& claimed = *notify.TowerAchieveList[notify.TowerAchieveCnt++];
        claimed.ChallengeID = challenge;
        claimed.ChapterID = chapter;
      }
    });
  }

  void BeforeFight(int32_t challenge, int32_t chapter) {
    constexpr uint32_t kHasNone = 20742007;
    RefuseUnless(chapter <= FirstFloor(challenge) + Floors(m_server, challenge), kNotWonYet);
    RefuseUnless(!Climbers(challenge).empty(), kHasNone);
  }

  // Claims the next reward for a height that is due.
  void Claim(int32_t challenge, net::CSBootyAwardList& rewards) {
    int32_t& claimed = m_claimed[m_server.Asking()][challenge];
    for (auto reward : ElementTowerConfigMgr::Instance().GetElementTowerAchieveConfigList(challenge)) {
      if (reward->ChapterID <= claimed || reward->ChapterID > WonChapter(m_server, challenge)) continue;
      claimed = reward->ChapterID;
      AddRewards(rewards, static_cast<uint32_t>(reward->BootyID));
      GiveRewards(m_server, rewards);
      return Tell();
    }
    throw Refused(kNothingDue);
  }

  void Sweep(int32_t tier, net::CSBootyAwardList& rewards) {
    int32_t total = 0, reached = 0;
    for (int32_t i = 0; i < kTowers; ++i) total += Floors(m_server, kFirstChallenge + i);
    uint32_t booty = 0;
    for (auto row : ElementTowerConfigMgr::Instance().GetElementTowerSaoDangBootyConfigList()) {
      if (row->TotalFloor > total) continue;
      reached = row->TotalFloor;
      booty = static_cast<uint32_t>(row->BootyID);
    }
    RefuseUnless(reached != 0 && reached == tier, kNotWonYet);
    AddRewards(rewards, booty);
  }

  // Passes the next floor without a battle, for a player who is far stronger.
  void Skip(int32_t challenge, net::CSBootyAwardList& rewards) {
    int32_t& won = WonChapter(m_server, challenge);
    const int32_t next = won == 0 ? FirstFloor(challenge) : won + 1;
    const auto floor =
        Known(ElementTowerConfigMgr::Instance().GetElementTowerChapterConfig(next), "that was the highest floor");
    const float ratio = ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::ElementTowerFightValRatio);
    RefuseUnless(Strength(challenge) >= ratio * static_cast<float>(floor->FightVal), kNotWonYet);
    won = next;
    AddRewards(rewards, static_cast<uint32_t>(floor->DisplayRewardID));
    GiveRewards(m_server, rewards);
    Tell();
  }

 private:
  std::vector<int32_t> Climbers(int32_t challenge) const {
    const auto plan = static_cast<uint8_t>(kFirstTowerPlan + challenge - kFirstChallenge);
    return m_server.AskingPlayer().Of<Fighters>().Climbers(plan);
  }
  float Strength(int32_t challenge) const {
    uint32_t strength = 0;
    for (int32_t id : Climbers(challenge)) strength += m_server.AskingPlayer().Of<Fighters>().StrengthOf(id);
    return static_cast<float>(strength);
  }

  GameServer& m_server;
  std::map<uint32_t, std::map<int32_t, int32_t>> m_claimed;  // by account and tower: the last claimed floor
};
}  // namespace

void Page_element_towers(GameServer& server) {
  constexpr uint32_t kFirstActivity = 129;
  auto towers = std::make_shared<Towers>(server);
  AddMode(server, {.Function = kAllTowers,
                   .Challenge = 4,
                   .FirstChapter = FirstFloor(kFirstChallenge),
                   .FreeSweeps = 1,
                   .CanBuySweeps = 2,
                   .SweepPriceId = 62,
                   .Tell = [=] { towers->Tell(); },
                   .SweepAll = [=](const auto& asked, auto& rewards) { towers->Sweep(asked.param, rewards); }});
  for (int32_t i = 0; i < kTowers; ++i) {
    const int32_t challenge = kFirstChallenge + i;
    server.OpenActivity(kFirstActivity + static_cast<uint32_t>(i));
    AddMode(server, {.Function = kFirstTower + static_cast<uint32_t>(i),
                     .Challenge = challenge,
                     .FirstChapter = FirstFloor(challenge),
                     .Group = kAllTowers,
                     .BeforeFight = [=](int32_t chapter) { towers->BeforeFight(challenge, chapter); }});
  }
  Answer<net::CSElementTowerRecvAchieveReq, net::CSElementTowerRecvAchieveRes>(
      server, [=](const auto& asked, auto& reply) { towers->Claim(asked.ChallengeID, *reply.BootyList); });
  Answer<net::CSGamePlayOneKeyPassChapterReq, net::CSGamePlayOneKeyPassChapterRes>(
      server, [=](const auto& asked, auto& reply) { towers->Skip(asked.ChallengeID, *reply.BootyList); });
}

}  // namespace stand_in
