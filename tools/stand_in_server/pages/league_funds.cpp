// What members give to their league, and their wages: for the week, from a pool that grows with the league's place
// with the boss, and for a position. Only who has contributed enough gets those of the week: "contribute 100".
#include <algorithm>
#include <set>

#include "base/number.h"
#include "config/rows/league.h"
#include "config/rows/ranking.h"
#include "game/tables/league_config_mgr.h"
#include "proto/rank.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/leagues.h"

namespace stand_in {
namespace {
constexpr uint32_t kPointsAsReward = 26, kContributionAsReward = 30;  // BootyItemType

class LeagueFunds {
 public:
  explicit LeagueFunds(GameServer& server) : m_server(server), m_leagues(Leagues::Of(server)) {}

  // --- Donations
  void Donate(uint32_t id, net::CSBootyAwardList& rewards) {
    const auto row = Known(LeagueTables().GetDonateCfgs(id), "there is no such donation");
    League& league = m_leagues.Need();  // before he pays: he may just have been sent away
    net::CSDailyBuildEntry& today = Today(id);
    Require(today.BuildCnt < static_cast<uint32_t>(row->DailyFrequencyLimit), "that was all for today");
    const bool isMoney = row->CostType == 1;
    isMoney ? Pay(m_server, {static_cast<uint32_t>(row->CostCurrency), row->CostCurrencyCnt})
            : Pay(m_server, {.Item = row->CostItemID, .Items = static_cast<uint32_t>(row->CostItemCnt)});
    ++today.BuildCnt;
    league.TakeDonation(*row, m_server.AskingPlayer().Name, m_server.Now());
    for (uint32_t reward : {kContributionAsReward, kPointsAsReward})
      AddReward(rewards, reward, 0, static_cast<uint32_t>(row->GetLeagueCtb));
    AddRewards(rewards, static_cast<uint32_t>(row->BootyID));
    GiveRewards(m_server, rewards);
    m_leagues.Finish(Leagues::kDonate);
    m_leagues.TellRole();
  }
  void OpenBox(uint32_t progress, net::CSBootyAwardList& rewards) {
    Leagues::Role& me = m_leagues.Mine();
    const auto& boxes = LeagueTables().GetAllDonateRewardCfgs();
    const auto box = std::ranges::find_if(boxes, [=](const auto& each) { return each->Progress == progress; });
    Require(box != boxes.end(), "there is no such box");
    Require(m_leagues.Need().Base().BuildProgress >= static_cast<int32_t>(progress), "it isn't reached");
    RefuseUnless(!Holds(me.AwardBuildList, me.AwardBuildCnt, static_cast<int32_t>(progress)), kTakenAlready);
    me.AwardBuildList[static_cast<size_t>(me.AwardBuildCnt++)] = static_cast<int32_t>(progress);
    AddRewards(rewards, (*box)->BootyID);
    GiveRewards(m_server, rewards);
    m_leagues.TellRole();
  }

  // --- Wages: of the week (0), and for a position (1), once each
  void TellWages() {
    League* own = m_leagues.Own();
    if (!own) return;
    Tell<net::CSNotifyLeagueSalaryConfig>(m_server, [&](auto& told) {
      for (int32_t type : {0, 1}) {
        for (int32_t pos = 1; pos <= Leagues::kMember; ++pos) {
          net::CSLeagueSalaryConfigEntry& entry =
              *told.LeagueSalaryCfgList[static_cast<size_t>(told.LeagueSalaryCfgCnt++)];
          entry.SalaryType = type;
          entry.Pos = pos;
          entry.LeagueLevel = own->Base().Level;
          AddWages(type, pos, *entry.BootyList);
        }
      }
    });
    Tell<net::CSNotifyLeagueSalaryData>(m_server, [&](auto& told) {
      told.IsOpen = 1;
      FillPool(*own, told);
      told.Contribution = static_cast<int32_t>(m_leagues.OwnEntry().Contribute);
      told.LookRecordTime = m_seen[m_server.Asking()];
    });
  }
  void Draw(int32_t type) {
    constexpr uint32_t kTooLittleGiven = 21180012;
    Leagues::Role& me = m_leagues.Mine();
    const net::LeagueMemberEntry& own = m_leagues.OwnEntry();
    uint32_t& last = type == 0 ? me.WeekSalaryLastRecvTime : me.MonthSalaryLastRecvTime;
    RefuseUnless(last == 0, kTakenAlready);
    const float needed = LeagueTables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_WEEK_SALARY_MIN_CONTRIBUTION);
    RefuseUnless(type != 0 || static_cast<float>(own.Contribute) >= needed, kTooLittleGiven);
    last = m_server.Now();
    net::CSBootyAwardList wages;
    AddWages(type, own.Pos, wages);
    GiveRewards(m_server, wages);
    m_leagues.TellRole();
  }
  void Contribute(uint32_t points) {
    m_leagues.OwnEntry().Contribute += points;
    m_leagues.TellChanges();
    TellWages();
  }
  void Look(int32_t time) { m_seen[m_server.Asking()] = time; }
  void Charge(int32_t price) {
    constexpr int32_t kDiamondsForMoney = 10;
    if (!m_leagues.Own()) return;
    m_charges[m_leagues.Need().Base().LeagueID].push_back(
        ChargeOf(*m_leagues.OwnEntry().RoleBaseData, price * kDiamondsForMoney, m_server.Now()));
    TellWages();
  }

 private:
  // A tenth of what a member charges goes into the pool.
  static Ref<net::CSLeagueAddSalaryPoolRecord> ChargeOf(const net::CSRoleBaseShowData& member, int32_t diamonds,
                                                        uint32_t time) {
    auto charge = MakeRef<net::CSLeagueAddSalaryPoolRecord>();
    charge->RoleID = member.RoleID;
    charge->RoleName = member.RoleName;
    charge->HeadID = member.Head;
    charge->HeadSex = charge->Sex = member.Sex;
    charge->RecordTime = static_cast<int32_t>(time);
    charge->ChargeValue = diamonds;
    charge->SalaryPoolAddValue = diamonds / 10;
    return charge;
  }
  // What is in the pool by the league's level and its place, who has paid into it, and what each member gets: a
  // tenth of what may be paid out.
  void FillPool(League& league, net::CSNotifyLeagueSalaryData& pool) {
    constexpr int32_t kCharged[] = {600, 200};  // by two other members
    const auto level = LeagueTables().GetLeagueGradeConfig(league.Base().Level);
    const int32_t place = m_leagues.PlaceWithBoss(league);
    const auto band = LeagueTables().GetRankRewardDataByRankWithLimit(
        ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE), place);
    pool.BaseSalaryPoolValue =
        (level ? level->BaseBootyPoolDiamondNum : 0) + (band ? static_cast<int32_t>(band->AddSalaryPoolValue) : 0);
    std::set<uint64_t> who;
    const auto add = [&](const Ref<net::CSLeagueAddSalaryPoolRecord>& charge) {
      if (pool.RecordCnt < pool.RecordList.Max())
        pool.RecordList.Set(static_cast<size_t>(pool.RecordCnt++), charge);
      pool.ChargeSalaryPoolValue += charge->SalaryPoolAddValue;
      who.insert(charge->RoleID);
      pool.ChargeCnt = static_cast<int32_t>(who.size());
    };
    for (int32_t i = 0; i < league.Members().MemberCnt && pool.RecordCnt < 2; ++i) {
      const auto& member = *league.Members().MemberList[static_cast<size_t>(i)]->RoleBaseData;
      if (m_server.PlayerWith(member.RoleID)) continue;
      const auto hours = static_cast<uint32_t>(pool.RecordCnt) + 1;
      add(ChargeOf(member, kCharged[pool.RecordCnt], m_server.Midnight(0) - 3600 * hours));
    }
    for (const auto& charge : m_charges[league.Base().LeagueID]) {
      const uint32_t week = GameServer::WeekOf(static_cast<uint32_t>(charge->RecordTime));
      if (week == GameServer::WeekOf(m_server.Now())) add(charge);
    }
    const float most = LeagueTables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_SEND_SALARYPOOL_BOOTY_LIMIT);
    pool.RecvValue =
        std::min(pool.BaseSalaryPoolValue + pool.ChargeSalaryPoolValue, static_cast<int32_t>(most)) / 10;
  }
  void AddWages(int32_t type, int32_t pos, net::CSBootyAwardList& wages) {
    constexpr uint32_t kOfPosition = 4024;  // in the tables
    if (type != 0) return AddRewards(wages, kOfPosition + static_cast<uint32_t>(pos) / 2);
    net::CSNotifyLeagueSalaryData pool;
    FillPool(m_leagues.Need(), pool);
    AddReward(wages, kDiamonds, 0, static_cast<uint32_t>(pool.RecvValue));
  }
  net::CSDailyBuildEntry& Today(uint32_t id) {
    Leagues::Role& me = m_leagues.Mine();
    for (int32_t i = 0; i < me.DailyBuildCnt; ++i) {
      const auto entry = me.DailyBuildList[static_cast<size_t>(i)];
      if (entry->BuildID == id) return *entry;
    }
    net::CSDailyBuildEntry& entry = *me.DailyBuildList[static_cast<size_t>(me.DailyBuildCnt++)];
    entry.BuildID = id;
    return entry;
  }

  GameServer& m_server;
  Leagues& m_leagues;
  std::map<uint32_t, int32_t> m_seen;                                                // by account
  std::map<uint64_t, std::vector<Ref<net::CSLeagueAddSalaryPoolRecord>>> m_charges;  // of players, by league
};
}  // namespace

void Page_league_funds(GameServer& server) {
  const auto funds = std::make_shared<LeagueFunds>(server);
  Leagues& leagues = Leagues::Of(server);
  leagues.TellWages = [=] { funds->TellWages(); };
  server.Of<Deeds>().AfterPayment.push_back([=](int32_t price) { funds->Charge(price); });
  server.Of<OtherRewards>().Give[kContributionAsReward] = [=, &leagues](uint32_t, uint32_t points) {
    if (leagues.Own()) funds->Contribute(points);
  };
  server.Gm("contribute", [=](const GmWords& words) { funds->Contribute(NumberIn(words, 0, 100)); });

  Answer<net::CSLeagueBuildReq, net::CSLeagueBuildRes>(
      server, [=](const auto& asked, auto& reply) { funds->Donate(asked.BuildID, *reply.BootyAwardList); });
  Answer<net::CSLeagueBuildRewardReq, net::CSLeagueBuildRewardRes>(
      server, [=](const auto& asked, auto& reply) { funds->OpenBox(asked.BuildProgress, *reply.BootyAwardList); });
  Answer<net::CSLeagueRecvWeekSalaryReq, net::CSLeagueRecvWeekSalaryRes>(
      server, [=](const auto& asked, auto& reply) { funds->Draw(reply.SalaryType = asked.SalaryType); });
  Answer<net::CSLeagueUpdateSalaryPoolLookRecordReq, net::CSLeagueUpdateSalaryPoolLookRecordRes>(
      server, [=](const auto& asked, auto& reply) {
        funds->Look(asked.LookRecordTime);
        reply.LookRecordTime = asked.LookRecordTime;
      });
}

}  // namespace stand_in
