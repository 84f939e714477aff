/*
 * Answers what players do for their league and get from it: donations, tasks, research, the
 * discount store, wages, rankings and fights with the boss. AnswerLeagueWork makes one Work, which
 * the registered handlers share; a handler checks the request, changes the data kept in Leagues or
 * with the player, and sends the changed parts to the client. Work itself keeps only what Leagues
 * doesn't: line-ups, charges and what each account has been told or has looked at. A line-up has
 * to be placed before a fight can begin, and AnswerBoss has to set OnMember before Enter runs for
 * the first time.
 */
#include <algorithm>

#include "base/number.h"
#include "config/rows/league.h"
#include "config/rows/ranking.h"
#include "game/tables/league_config_mgr.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/chat.h"
#include "proto/game_play.h"
#include "proto/plant.h"
#include "proto/rank.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/leagues.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/other_players.h"

namespace stand_in {
namespace {
constexpr uint32_t kDonationTask = 5, kCutTask = 6, kBossTask = 7;
constexpr uint32_t kPoints = 22;                                      // CURRENCY_LEAGUE_GONGXIAN
// The same points go by two numbers: kPoints when they are credited as money, kPointsAsReward when
// they are listed among rewards.
constexpr uint32_t kPointsAsReward = 26, kContributionAsReward = 30;  // BootyItemType
// PayFor compares the cost of a research level with this to decide whether the league or the
// player pays.
constexpr uint32_t kLeagueMoney = 25;                                 // the league's own
constexpr int32_t kBossScore = ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE);
constexpr uint32_t kTooFewPlants = 21001077;

class Work {
 public:
  Work(GameServer& server, std::shared_ptr<Leagues> leagues) : m_server(server), m_leagues(std::move(leagues)) {}

  // --- Donations
  void Donate(uint32_t id, net::CSBootyAwardList& rewards) {
    // The checks come before the payment, so a refused donation costs nothing and doesn't count
    // for the day.
    const auto row = Known(LeagueTables().GetDonateCfgs(id), "there is no such donation");
    League& league = m_leagues->Need();  // before he pays: he may just have been sent away
    net::CSDailyBuildEntry& today = Today(id);
    // BuildCnt holds the donations already made: with a limit of 3, the third passes at a count of
    // 2 and the fourth is refused at 3.
    Require(today.BuildCnt < static_cast<uint32_t>(row->DailyFrequencyLimit), "that was all for today");
    const bool isMoney = row->CostType == 1;
    isMoney ? Pay(m_server, {static_cast<uint32_t>(row->CostCurrency), row->CostCurrencyCnt})
            : Pay(m_server, {.Item = row->CostItemID, .Items = static_cast<uint32_t>(row->CostItemCnt)});
    ++today.BuildCnt;
    league.TakeDonation(*row, m_server.AskingPlayer().Name, m_server.Now());
    m_leagues->OwnEntry().Contribute += static_cast<uint32_t>(row->GetLeagueCtb);
    GiveMoney(m_server, kPoints, row->GetLeagueCtb);
    // These two entries only show in the answer what was credited above. They mustn't be handed to
    // GiveRewards as well, which is why Give below pays out a list of its own.
    for (uint32_t reward : {kContributionAsReward, kPointsAsReward})
      AddReward(rewards, reward, 0, static_cast<uint32_t>(row->GetLeagueCtb));
    m_leagues->Finish(kDonationTask);
    Give(static_cast<uint32_t>(row->BootyID), rewards);
    m_leagues->TellChanges();
    m_leagues->TellRole();
    // Wages are told anew because they carry the member's contribution, which has just grown.
    TellWages();
  }
  // A box is known by the progress it needs, not by its index. The same number goes into the list
  // of boxes taken, so it is what a second request is compared with.
  void OpenBox(uint32_t progress, net::CSBootyAwardList& rewards) {
    Leagues::Role& me = m_leagues->Mine();
    const auto& boxes = LeagueTables().GetAllDonateRewardCfgs();
    const auto box = std::ranges::find_if(boxes, [=](const auto& each) { return each->Progress == progress; });
    Require(box != boxes.end(), "there is no such box");
    Require(m_leagues->Need().Base().BuildProgress >= static_cast<int32_t>(progress), "it isn't reached");
    RefuseUnless(!Holds(me.AwardBuildList, me.AwardBuildCnt, static_cast<int32_t>(progress)), kTakenAlready);
    me.AwardBuildList[static_cast<size_t>(me.AwardBuildCnt++)] = static_cast<int32_t>(progress);
    Give((*box)->BootyID, rewards);
    m_leagues->TellRole();
  }

  // --- Tasks
  void ClaimTask(int32_t id, net::CSBootyAwardList& rewards) {
    // The tasks are taken first, and the rewards they add show whether anything was due. The
    // result is the activity they are worth.
    const int32_t active = Leagues::TakeTasks(m_leagues->Mine(), id, rewards);
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    // Tasks belong to the player's role, so he can claim them without a league; only the week's
    // activity needs an entry among the members.
    if (IsMember()) m_leagues->OwnEntry().WeekActive += static_cast<uint32_t>(active);
    GiveRewards(m_server, rewards);
    m_leagues->TellRole();
    m_leagues->TellChanges();
  }
  void OpenTaskBoxes(net::CSBootyAwardList& rewards) {
    // As with tasks, a list that stays empty means that no box was due. Only the role changes
    // here, so nothing is told about the league.
    Leagues::OpenTaskBoxes(m_leagues->Mine(), rewards);
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    GiveRewards(m_server, rewards);
    m_leagues->TellRole();
  }

  // --- Research: the player pays for his own skills, the league for those of all.
  void Research(uint32_t id) {
    const auto skill = Known(LeagueTables().GetLeagueSkillBaseConfig(id), "there is no such skill");
    // Skills of type 1 are kept with the player's role, all others with the league. Raise gets the
    // list and its count together, since it may have to lengthen the list.
    if (skill->SkillType == 1) {
      Leagues::Role& me = m_leagues->Mine();
      Raise(*skill, me.PersonSkillList, me.PersonSkillCnt);
      return m_leagues->TellRole();
    }
    // Only the league's skills need a rank, as they are for all members; a player may raise his
    // own whatever his position.
    m_leagues->Require(Leagues::kDeputy);
    net::LeagueSkillData& all = *m_leagues->Need().Data->LeagueSkillData;
    Raise(*skill, all.LeagueSkillList, all.LeagueSkillCnt);
    m_leagues->TellChanges();
  }
  // What research gives to plants of an element and brings into battles.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    constexpr auto kOfElement = static_cast<uint32_t>(ResDef::ExtraAttrTargetType::SAME_ESSENCE_TYPE);
    constexpr uint32_t kPlants = 1;
    // Each level reached brings its skill into the battle, but only those aimed at plants also
    // give attributes, and these only to plants of the level's element.
    for (const auto& level : Learned()) {
      Learn(fighter, level->BattleBuildId);
      if (level->TargetType == kPlants)
        GiveToPlants(fighter, {.Type = kOfElement, .MagicType = level->ElementType}, level->Attr);
    }
  }
  uint32_t Strength() {
    uint32_t strength = 0;
    // Learned has one row for each skill, that of its present level, so the values of lower levels
    // aren't added.
    for (const auto& level : Learned()) strength += level->LeagueFightVal;
    return strength;
  }

  // --- The discount store
  void Cut(uint64_t role, const std::string& name) {
    League& league = m_leagues->Need();
    const net::LeagueDiscountStoreData& store = *league.Discounts->LeagueDiscountStoreData;
    // Somebody else may have been quicker, or the answer to his first request late.
    RefuseUnless(store.DiscountRecordNum < static_cast<int32_t>(store.MaxDiscountCnt), kNoneToday);
    // Each role lowers the price once: a second attempt finds its own record and is refused.
    for (int32_t i = 0; i < store.DiscountRecordNum; ++i)
      RefuseUnless(store.DiscountRecordList[static_cast<size_t>(i)]->RoleID != role, kNoneToday);
    league.LowerPrice(role, name, m_server.Now());
    m_leagues->TellChanges();
  }
  void Buy(net::CSBootyAwardList& rewards) {
    Leagues::Role& me = m_leagues->Mine();
    net::LeagueDiscountStoreData& store = *m_leagues->Need().Discounts->LeagueDiscountStoreData;
    const auto gift =
        Known(LeagueTables().GetLeagueDiscountStoreConfig(store.DiscountGiftID), "there is no such gift");
    // The wait runs from the last purchase, not from midnight: who bought at noon can buy again at
    // noon the next day.
    RefuseUnless(m_server.Now() - me.BuyDiscountGiftTime >= kDay, kTakenAlready);
    int32_t price = gift->CurrencyNum;
    for (int32_t i = 0; i < store.DiscountRecordNum; ++i)
      price -= store.DiscountRecordList[static_cast<size_t>(i)]->DiscountMoney;
    // The cuts of all members add up, but never below the least price. With a price of 500, cuts
    // of 200 and 150 and a least price of 200, he pays 200 and not 150.
    price = std::max(price, gift->MinCurrencyNum);
    Pay(m_server, {gift->CurrencyType, static_cast<uint32_t>(price)});
    // Noted only after the payment, so that a player who can't pay yet isn't made to wait a day.
    me.BuyDiscountGiftTime = m_server.Now();
    me.DiscountGiftCD = m_server.Now() + kDay;
    Give(gift->BootyID, rewards);
    m_leagues->TellRole();
  }

  // --- Wages: of the week (0), and for a position (1), once each. Those of the week come from a pool, to which
  // the league's place with the boss adds.
  void TellWages() {
    // Many callers tell wages without knowing whether the player has a league; for those without
    // one there is nothing to tell.
    League* own = m_leagues->Own();
    if (!own) return;
    Tell<net::CSNotifyLeagueSalaryConfig>(m_server, [&](auto& told) {
      for (int32_t type : {0, 1}) {
        // Positions count from 1 up to kMember, so the message gets an entry for each pair of type
        // and position, first all of the week, then all for positions.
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
      told.Contribution = static_cast<int32_t>(m_leagues->OwnEntry().Contribute);
      told.LookRecordTime = m_seen[m_server.Asking()];
    });
  }
  // Pays out wages of one type: 0 is for the week, anything else for the position. The time of the
  // last payment doubles as the mark that they were taken, and 0 means they weren't.
  void Draw(int32_t type) {
    constexpr uint32_t kTooLittleGiven = 21180012;
    Leagues::Role& me = m_leagues->Mine();
    const net::LeagueMemberEntry& own = m_leagues->OwnEntry();
    // A reference, so that the check and the new time below concern the same field, whichever type
    // was asked for.
    uint32_t& last = type == 0 ? me.WeekSalaryLastRecvTime : me.MonthSalaryLastRecvTime;
    RefuseUnless(last == 0, kTakenAlready);
    const float needed = LeagueTables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_WEEK_SALARY_MIN_CONTRIBUTION);
    // The least contribution is asked only for wages of the week; those for a position depend on
    // the position alone.
    RefuseUnless(type != 0 || static_cast<float>(own.Contribute) >= needed, kTooLittleGiven);
    last = m_server.Now();
    net::CSBootyAwardList wages;
    AddWages(type, own.Pos, wages);
    GiveRewards(m_server, wages);
    m_leagues->TellRole();
  }
  void Contribute(uint32_t points) {
    m_leagues->OwnEntry().Contribute += points;
    m_leagues->TellChanges();
    TellWages();
  }
  void Look(int32_t time) { m_seen[m_server.Asking()] = time; }
  // Notes a payment for the league's pool. A price of 30 counts as 300 diamonds, of which ChargeOf
  // puts a tenth, 30, into the pool. The charge is kept under the league, not the player, so it
  // stays there when he leaves.
  void Charge(int32_t price) {
    constexpr int32_t kDiamondsForMoney = 10;
    if (!IsMember()) return;
    m_charges[m_leagues->Need().Base().LeagueID].push_back(
        ChargeOf(*m_leagues->OwnEntry().RoleBaseData, price * kDiamondsForMoney, m_server.Now()));
    TellWages();
  }

  // --- Rankings
  void Rank(int32_t id, net::CSGetLeagueRankRes& reply) {
    reply.RankID = id;
    for (League* league : m_leagues->Sorted(id == kBossScore)) {
      net::LeagueRankData& place = *reply.RankList[reply.RankCnt++];
      FillPlace(place, *league, league->Worth(id == kBossScore));
      // For a player without a league Own is null, which equals none of them, so his own place
      // stays unset.
      if (league != m_leagues->Own()) continue;
      // RankCnt was raised above, so places count from 1.
      reply.SelfRanking = reply.RankCnt;
      place.CopyTo(reply.SelfRankData);
    }
  }
  void RankMembers(int32_t type, net::CSGetLeagueMemberRankRes& reply) {
    constexpr int32_t kBoss = 2, kHistory = 3;
    reply.RankType = type;
    // The references are sorted in a list of their own, so that the league's member list keeps its
    // order.
    std::vector<Ref<net::LeagueMemberEntry>> members;
    net::LeagueMemberData& all = m_leagues->Need().Members();
    for (int32_t i = 0; i < all.MemberCnt; ++i) members.push_back(all.MemberList[static_cast<size_t>(i)]);
    // What members are ranked by: the boss score, the present contribution, or for the history the
    // present one plus what they contributed before. The same value is sent with the place, so the
    // order and the number shown can't differ.
    const auto worth = [&](const auto& member) {
      const uint32_t before = type == kHistory ? m_leagues->ContributedBefore(member->RoleBaseData->RoleID) : 0;
      return type == kBoss ? member->BossProgress : member->Contribute + before;
    };
    // The highest come first, and members of equal worth keep the order they have in the league.
    std::ranges::stable_sort(members, std::greater<>(), worth);
    for (const auto& member : members) {
      net::CSLeagueMemBerRankListEntry& place = *reply.RankList[static_cast<size_t>(reply.Cnt++)];
      member->RoleBaseData->CopyTo(place.RoleBaseData);
      place.SpecParamCnt = 2;
      place.SpecParam[0] = worth(member);
      place.SpecParam[1] = member->WeekActive;
      if (member->RoleBaseData->RoleID == m_server.AskingRole()) reply.Rank = reply.Cnt;
    }
  }

  // --- The boss
  void OpenBossBox(int32_t score, net::CSBootyAwardList& rewards) {
    net::CSNotifyLeagueBossData& boss = m_leagues->Boss();
    // A negative score becomes a huge number in this cast and so counts as not reached.
    Require(m_leagues->Need().Data->LeagueBossData->TotalScore >= static_cast<uint64_t>(score),
            "it isn't reached");
    RefuseUnless(!Holds(boss.RecvBoxAwardList, boss.RecvBoxAwardCnt, score), kTakenAlready);
    for (const auto& box : LeagueTables().GetLeagueBossBoxConfig()) {
      if (static_cast<int32_t>(box->Score) == score) Give(box->BootyID, rewards);
    }
    boss.RecvBoxAwardList[static_cast<size_t>(boss.RecvBoxAwardCnt++)] = score;
    m_leagues->Send(boss);
  }
  // Each plant fights a boss once, however that ends.
  void BeginFight() {
    constexpr uint32_t kLater = 21220004, kPause = 60, kHasFought = 21210156, kHasNotCome = 21210150;
    RefuseUnless(IsMember(), kHasNoLeague);
    RefuseUnless(HasBossCome(), kHasNotCome);
    net::CSNotifyLeagueBossData& boss = m_leagues->Boss();
    RefuseUnless(m_server.Now() >= static_cast<uint32_t>(boss.LastLeaveTime) + kPause, kLater);
    const std::map<int32_t, int32_t>& plants = m_server.AskingPlayer().Of<Fighters>().AgainstBoss;
    RefuseUnless(!plants.empty(), kTooFewPlants);
    // All plants are checked before the first is marked. With a single loop, a refusal at the
    // third plant would leave the first two marked as having fought.
    for (const auto& [plant, cell] : plants) {
      RefuseUnless(!Holds(boss.HasPlantList, boss.HasPlantCnt, plant), kHasFought);
    }
    for (const auto& [plant, cell] : plants) boss.HasPlantList[static_cast<size_t>(boss.HasPlantCnt++)] = plant;
    m_leagues->Send(boss);
  }
  // Nobody has fought: his plants may still do so.
  void TakeBackPlants() {
    net::CSNotifyLeagueBossData& boss = m_leagues->Boss();
    const std::map<int32_t, int32_t>& plants = m_server.AskingPlayer().Of<Fighters>().AgainstBoss;
    // The list is packed in place: the count starts again at 0 and grows with each plant that is
    // kept. As it never gets ahead of i, no entry is overwritten before it is read. With 5, 8, 9
    // in the list and 8 in the line-up, 5 and 9 remain.
    const auto all = std::exchange(boss.HasPlantCnt, 0);
    for (size_t i = 0; i < static_cast<size_t>(all); ++i) {
      const auto plant = boss.HasPlantList[i];
      if (!plants.contains(plant)) boss.HasPlantList[static_cast<size_t>(boss.HasPlantCnt++)] = plant;
    }
    m_leagues->Send(boss);
  }
  bool IsMember() { return m_leagues->Own() != nullptr; }
  bool HasBossCome() { return m_server.Now() >= m_leagues->BossComesAt(); }
  // Whoever is there then hears of him.
  void AwaitBoss() {
    // Runs every second, so it has to be quiet as long as nothing changes: it tells only when the
    // boss's next time differs from the one that Enter noted for this account.
    if (IsMember() && m_nextBoss[m_server.Asking()] != m_leagues->Boss().NextChapterTime) m_leagues->TellAll();
  }
  // Starts the pause that BeginFight checks, and is called after each fight, even one without
  // damage.
  void LeaveFight() {
    net::CSNotifyLeagueBossData& boss = m_leagues->Boss();
    boss.LastLeaveTime = static_cast<int32_t>(m_server.Now());
    m_leagues->Send(boss);
  }
  // The fight with the boss is over; the score counts for the player and for his league.
  void Fought(int32_t score, int32_t stage) {
    League& league = m_leagues->Need();
    m_leagues->Finish(kBossTask);
    league.Data->LeagueBossData->TotalScore += static_cast<uint64_t>(score);
    m_leagues->OwnEntry().BossProgress += static_cast<uint32_t>(score);
    league.LogBossFight(m_server.AskingPlayer().Name, m_server.Now(), stage, static_cast<uint32_t>(score));
    m_leagues->TellRole();
    // The new score can change the league's place with the boss, and with it the pool from which
    // wages are paid.
    TellWages();
    m_leagues->TellChanges();
  }
  // Line-ups on boards are kept as the client sends them, and told with the answer.
  void Place(const net::CSGridFightEnterReq& asked) {
    RefuseUnless(asked.PlantCnt > 0, kTooFewPlants);
    Ref<net::CSNotifyGridFightData>& plans = m_plans[m_server.Asking()];
    plans = MakeRef<net::CSNotifyGridFightData>();
    plans->PlanCnt = 1;
    net::CSGridFightEntry& plan = *plans->PlanList[0];
    plan.Plan = asked.Plan;
    std::map<int32_t, int32_t>& fighting = m_server.AskingPlayer().Of<Fighters>().AgainstBoss;
    // Without this, plants of the former line-up would be marked as fighting, too.
    fighting.clear();
    // The plan's own count is the loop variable, so it ends as the number of plants copied.
    for (plan.PlantCnt = 0; plan.PlantCnt < asked.PlantCnt; ++plan.PlantCnt) {
      const auto place = static_cast<size_t>(plan.PlantCnt);
      plan.PlantList.Set(place, asked.PlantList[place]);
      fighting[asked.PlantList[place]->ItemID] = asked.PlantList[place]->GridIdx;
    }
    m_leagues->Send(*plans);
  }
  // AnswerBoss sets this. Enter calls it without a check, and an empty std::function throws when
  // called.
  std::function<void()> OnMember;
  // Registered as TellMore of the leagues: sends what Work adds to the data of a member.
  void Enter() {
    // From here on AwaitBoss stays quiet for this account until the boss's time changes.
    m_nextBoss[m_server.Asking()] = m_leagues->Boss().NextChapterTime;
    OnMember();
    TellWages();
    Tell<net::CSNotifyLeagueMemberRankCfg>(m_server, [](auto& told) {
      for (const auto& band : Leagues::kMemberBands) {
        net::CSLeagueMemberRankCfgEntry& entry = *told.RankCfgList[static_cast<size_t>(told.RankCfgCnt++)];
        entry.MemberRankType = 2;
        entry.RankMax = band.Best;
        entry.RankMin = band.Worst;
        entry.ContributionNum = band.Contribution;
      }
    });
    // Looking up an account that has placed no line-up yields an empty reference, and then nothing
    // is sent.
    if (const auto& plans = m_plans[m_server.Asking()]) m_leagues->Send(*plans);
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
    // Whole diamonds only: 600 give 60, and 605 give 60 as well.
    charge->SalaryPoolAddValue = diamonds / 10;
    return charge;
  }
  // What is in the pool by the league's level and its place, who has paid into it, and what each member gets: a
  // tenth of what may be paid out.
  void FillPool(League& league, net::CSNotifyLeagueSalaryData& pool) {
    constexpr int32_t kCharged[] = {600, 200};  // by two other members
    const auto level = LeagueTables().GetLeagueGradeConfig(league.Base().Level);
    const int32_t place = m_leagues->PlaceWithBoss(league);
    const auto band = LeagueTables().GetRankRewardDataByRankWithLimit(kBossScore, place);
    pool.BaseSalaryPoolValue =
        (level ? level->BaseBootyPoolDiamondNum : 0) + (band ? static_cast<int32_t>(band->AddSalaryPoolValue) : 0);
    std::set<uint64_t> who;
    const auto add = [&](const Ref<net::CSLeagueAddSalaryPoolRecord>& charge) {
      // When the list is full, further charges are no longer shown, but their value and their
      // payers still count.
      if (pool.RecordCnt < pool.RecordList.Max())
        pool.RecordList.Set(static_cast<size_t>(pool.RecordCnt++), charge);
      pool.ChargeSalaryPoolValue += charge->SalaryPoolAddValue;
      who.insert(charge->RoleID);
      // Counts people, not charges: two payments of one member make it 1.
      pool.ChargeCnt = static_cast<int32_t>(who.size());
    };
    // The first two members who aren't players of this server get made-up charges, of 600 and 200
    // diamonds, one and two hours before that midnight. They add 60 and 20 to the pool. RecordCnt
    // both picks the amount and ends the loop.
    for (int32_t i = 0; i < league.Members().MemberCnt && pool.RecordCnt < 2; ++i) {
      const auto& member = *league.Members().MemberList[static_cast<size_t>(i)]->RoleBaseData;
      if (m_server.PlayerWith(member.RoleID)) continue;
      const auto hours = static_cast<uint32_t>(pool.RecordCnt) + 1;
      add(ChargeOf(member, kCharged[pool.RecordCnt], m_server.Midnight(0) - 3600 * hours));
    }
    for (const auto& charge : m_charges[league.Base().LeagueID]) {
      // Older charges stay in the list but no longer count: the pool takes only those of the
      // present week.
      const uint32_t week = GameServer::WeekOf(static_cast<uint32_t>(charge->RecordTime));
      if (week == GameServer::WeekOf(m_server.Now())) add(charge);
    }
    const float most = LeagueTables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_SEND_SALARYPOOL_BOOTY_LIMIT);
    // The limit applies to the whole pool before it is divided. With a base of 1000, charges worth
    // 80 and a limit of 2000, each member gets 108; with a limit of 900 he gets 90.
    pool.RecvValue =
        std::min(pool.BaseSalaryPoolValue + pool.ChargeSalaryPoolValue, static_cast<int32_t>(most)) / 10;
  }
  void AddWages(int32_t type, int32_t pos, net::CSBootyAwardList& wages) {
    constexpr uint32_t kOfPosition = 4024;  // in the tables
    // Halving lets neighbouring positions share a row: position 1 gets 4024, positions 2 and 3 get
    // 4025, and 4 gets 4026.
    if (type != 0) return AddRewards(wages, kOfPosition + static_cast<uint32_t>(pos) / 2);
    // Wages of the week are the same for all positions. The pool is worked out anew each time, so
    // a charge or a boss score counts at once.
    net::CSNotifyLeagueSalaryData pool;
    FillPool(m_leagues->Need(), pool);
    AddReward(wages, kDiamonds, 0, static_cast<uint32_t>(pool.RecvValue));
  }

  // Looks only at the first count entries. What lies behind them may be left over, as after
  // TakeBackPlants, and mustn't be found.
  template <class List>
  static bool Holds(const List& list, int64_t count, int32_t value) {
    for (int64_t i = 0; i < count; ++i) {
      if (list[static_cast<size_t>(i)] == value) return true;
    }
    return false;
  }
  // Pays out a reward and shows it in the answer. A list of its own goes to GiveRewards because
  // the one for the answer may already hold things credited in another way, as in Donate.
  void Give(uint32_t booty, net::CSBootyAwardList& rewards) {
    auto given = MakeRef<net::CSBootyAwardList>();
    AddRewards(*given, booty);
    GiveRewards(m_server, *given);
    AddRewards(rewards, booty);
  }
  // Finds the day's entry for this kind of donation or appends one. It returns a reference into
  // the role's list, so that Donate can raise the count in place.
  net::CSDailyBuildEntry& Today(uint32_t id) {
    Leagues::Role& me = m_leagues->Mine();
    for (int32_t i = 0; i < me.DailyBuildCnt; ++i) {
      const auto entry = me.DailyBuildList[static_cast<size_t>(i)];
      if (entry->BuildID == id) return *entry;
    }
    net::CSDailyBuildEntry& entry = *me.DailyBuildList[static_cast<size_t>(me.DailyBuildCnt++)];
    entry.BuildID = id;
    return entry;
  }

  // The research levels that the player and his league have reached.
  RowList<ResDef::LeagueSkillUpLevelConfig> Learned() {
    RowList<ResDef::LeagueSkillUpLevelConfig> levels;
    const auto add = [&](const auto& skills, auto count) {
      for (size_t i = 0; i < static_cast<size_t>(count); ++i) {
        const auto level = LeagueTables().GetLeagueSkillUpLevelConfig(skills[i]->SkillID, skills[i]->SkillLevel);
        // A skill whose level has no row is left out, so callers can use each row without a check.
        if (level) levels.push_back(level);
      }
    };
    add(m_leagues->Mine().PersonSkillList, m_leagues->Mine().PersonSkillCnt);
    League* own = m_leagues->Own();
    // Without a league, only the player's own skills count.
    if (own) add(own->Data->LeagueSkillData->LeagueSkillList, own->Data->LeagueSkillData->LeagueSkillCnt);
    return levels;
  }
  // Raises a skill by one level, or adds it at level 1. It serves both the player's list and the
  // league's, which is why the list and its count are template parameters. Payment comes after all
  // checks and the change after the payment, so a refusal leaves the list as it was.
  template <class List, class Count>
  void Raise(const ResDef::LeagueSkillBaseConfig& skill, List& known, Count& count) {
    const auto find = [&](uint32_t id) {
      // For a skill not in the list this yields the count, which is also the index of the next
      // free entry.
      size_t at = 0;
      while (at < static_cast<size_t>(count) && known[at]->SkillID != id) ++at;
      return at;
    };
    const size_t at = find(skill.SkillID);
    const uint32_t next = at == static_cast<size_t>(count) ? 1 : known[at]->SkillLevel + 1;
    // No row is looked up beyond the limit: a skill at level 5 with a limit of 5 would go to 6 and
    // is refused as the highest.
    const auto level =
        next > skill.LevelLimit ? nullptr : LeagueTables().GetLeagueSkillUpLevelConfig(skill.SkillID, next);
    RefuseUnless(level != nullptr, kHighest);
    RefuseUnless(m_leagues->Need().Base().Level >= static_cast<int32_t>(level->NeedLeagueLevel), kTooLow);
    for (uint32_t before : skill.PreSkillIdList) {
      // A 0 stands for no skill and is passed over. The others are looked for in the same list, so
      // a player's skill can't rest on one of the league's, and all of them need the same level.
      const size_t place = before == 0 ? 0 : find(before);
      const bool isThere = before == 0 || (place < static_cast<size_t>(count) &&
                                           known[place]->SkillLevel >= level->NeedPreSkillLevel);
      Require(isThere, "another skill comes first");
    }
    PayFor(*level);
    // A new skill takes the free entry at the old count; a known one is overwritten in place.
    if (at == static_cast<size_t>(count)) ++count;
    known[at]->SkillID = skill.SkillID;
    known[at]->SkillLevel = next;
  }
  void PayFor(const ResDef::LeagueSkillUpLevelConfig& level) {
    if (level.UpLevelCostMoneyType != kLeagueMoney)
      return Pay(m_server, {level.UpLevelCostMoneyType, level.UpLevelCostMoneyCnt, level.UpLevelCostItemID,
                            level.UpLevelCostItemNum});
    uint32_t& money = m_leagues->Need().Base().LeagueMoney;
    // The amount is unsigned: without this check the subtraction would wrap round to a huge sum.
    RefuseUnless(money >= level.UpLevelCostMoneyCnt, kNoMoney);  // another deputy may just have spent it
    money -= level.UpLevelCostMoneyCnt;
  }

  static void FillPlace(net::LeagueRankData& place, League& league, uint64_t worth) {
    net::LeagueShowData& shown = *place.LeagueShowData;
    net::LeagueBaseData& base = league.Base();
    shown.LeagueID = base.LeagueID;
    shown.LeagueName = base.LeagueName;
    shown.LeagueFlag = base.LeagueFlag;
    shown.LeagueTotem = base.LeagueTotem;
    shown.Level = base.Level;
    shown.MemberCnt = league.Members().MemberCnt;
    shown.Fight = base.Fight;
    base.CreatorRoleData->CopyTo(shown.CreatorRoleData);
    place.SpecParamCnt = 1;
    place.SpecParam[0] = worth;
  }

  GameServer& m_server;
  std::shared_ptr<Leagues> m_leagues;
  std::map<uint32_t, int32_t> m_seen;      // by account
  std::map<uint32_t, int32_t> m_nextBoss;  // when he comes or goes, as each player knows it
  // FillPool picks out those of the present week.
  std::map<uint64_t, std::vector<Ref<net::CSLeagueAddSalaryPoolRecord>>> m_charges;  // of players, by league
  std::map<uint32_t, Ref<net::CSNotifyGridFightData>> m_plans;
};
}  // namespace

// The line "bossscore 1200" stands for a fight.
static void AnswerBoss(GameServer& server, const std::shared_ptr<Work>& work) {
  constexpr uint32_t kBoss = 309, kActivity = 189, kWayToBoss = 60, kCoupon = 3003;
  constexpr int32_t kChallenge = 9, kChapter = 11001;
  // More than one fight a day isn't for everybody: each of his few hybrids meets a boss once.
  const CountedTasks::Kind tasks = {.Name = "联盟首领任务",
                                    .Activity = kActivity,
                                    .Reward = kCoupon,
                                    .Way = kWayToBoss,
                                    .Rows = {{"挑战联盟首领1次", 1, 3}}};
  const auto fights = std::make_shared<CountedTasks>(server, tasks);
  // The boss comes for players who are in a league: the game can't be told of too many activities.
  work->OnMember = [=, &server] {
    // Enter can run more than once for a player, so an activity that is already open isn't opened
    // again.
    if (work->HasBossCome() && !server.IsOpen(kActivity)) server.OpenActivity(kActivity, 1);
  };
  server.OnSecond([=] { work->AwaitBoss(); });
  // Shared by real fights and the command, so both count for the activity's task and for the
  // league.
  const auto fought = [=](int32_t score, int32_t stage) {
    if (!work->IsMember()) return;  // he has left: the fight counts for nobody
    fights->Count();
    work->Fought(score, stage);
  };
  AddMode(server, {.Function = kBoss,
                   .Challenge = kChallenge,
                   .FirstChapter = kChapter,
                   .BeforeFight = [=](int32_t) { work->BeginFight(); },
                   .GiveBack = [=] { work->TakeBackPlants(); },
                   .AfterFight =
                       [=](auto& result, const auto& end) {
                         work->LeaveFight();
                         // A fight without damage starts the pause but counts neither for the task
                         // nor for the score.
                         if (end.PlayerRunData[0]->TotalDamage > 0) fought(result.Score, result.Stage);
                       }});
  server.Gm("bossscore", [=](const GmWords& words) {
    fought(static_cast<int32_t>(NumberIn(words, 0, 1200)), 1);
    return "";
  });
}

// What members do elsewhere counts for their tasks, too.
static void CountDeeds(GameServer& server, const std::shared_ptr<Leagues>& leagues) {
  constexpr int32_t kStageTask = 2, kStaminaTask = 3, kPlantTask = 4, kChatTask = 8;
  const auto count = [leagues](int32_t task, int32_t steps = 1) {
    // Finish is for members only here: what a player does without a league is not counted for
    // later.
    if (!leagues->Own()) return;
    leagues->Finish(task, steps);
    leagues->TellRole();
  };
  server.After(net::CSLevelFinStageReq::kCommand, [=] { count(kStageTask); });
  server.Of<Deeds>().AfterGifts.push_back([=](int32_t friends) { count(kStaminaTask, friends); });
  server.After(net::CSPlantUpLevelReq::kCommand, [=](const Packet& request) {
    // One request can raise a plant by several levels, and each of them counts as a step.
    count(kPlantTask, Unpacked<net::CSPlantUpLevelReq>(request)->UpCnt);
  });
  server.After(net::CSChatSpeakReq::kCommand, [=](const Packet& request) {
    constexpr auto kLeague = static_cast<uint8_t>(net::CS_CHAT_TYPE::CS_CHAT_LEAGUE);
    if (Unpacked<net::CSChatSpeakReq>(request)->ChatType == kLeague) count(kChatTask);
  });
}

void AnswerLeagueWork(GameServer& server, const std::shared_ptr<Leagues>& leagues) {
  CountDeeds(server, leagues);
  auto work = std::make_shared<Work>(server, leagues);
  // A plain pointer, because Work holds the leagues through a shared pointer and a shared one here
  // would close a circle. The handlers registered below keep the object alive.
  leagues->TellMore = [work = work.get()] { work->Enter(); };
  AnswerBoss(server, work);
  server.Of<Deeds>().AfterPayment.push_back([=](int32_t price) { work->Charge(price); });
  AddToBattle(server, [=](auto& fighter) { work->Equip(fighter); });
  server.AddStrength([=] { return work->Strength(); });
  server.Gm("contribute", [=](const GmWords& words) {
    work->Contribute(NumberIn(words, 0, 100));
    return "";
  });
  // Contribution can also come as a reward from elsewhere. It has no place to go without a league,
  // so it is then dropped.
  server.Of<OtherRewards>().Give[kContributionAsReward] = [=](uint32_t, uint32_t points) {
    if (work->IsMember()) work->Contribute(points);
  };
  server.Gm("cut", [=](const GmWords&) {
    // Cut accepts each role only once, so every call needs a new number. The first one used is
    // kFirstMember + 1001.
    static uint64_t somebody = kFirstMember + 1000;  // who hasn't done so yet
    work->Cut(++somebody, "Moss");
    return "";
  });
  server.Gm("uncut", [=, &server](const GmWords&) {
    leagues->Need().LowerPriceByMembers(server);
    leagues->TellChanges();
    return "";
  });

  Answer<net::CSLeagueBuildReq, net::CSLeagueBuildRes>(
      server, [=](const auto& asked, auto& reply) { work->Donate(asked.BuildID, *reply.BootyAwardList); });
  Answer<net::CSLeagueBuildRewardReq, net::CSLeagueBuildRewardRes>(
      server, [=](const auto& asked, auto& reply) { work->OpenBox(asked.BuildProgress, *reply.BootyAwardList); });
  Answer<net::CSLeagueTaskAwardReq, net::CSLeagueTaskAwardRes>(
      server, [=](const auto& asked, auto& reply) { work->ClaimTask(asked.TaskID, *reply.BootyAwardList); });
  Answer<net::CSLeagueTaskActiveAwardReq, net::CSLeagueTaskActiveAwardRes>(
      server, [=](const auto&, auto& reply) { work->OpenTaskBoxes(*reply.BootyAwardList); });
  Answer<net::CSLeagueSkillLevelUpReq, net::CSLeagueSkillLevelUpRes>(
      server, [=](const auto& asked, auto&) { work->Research(asked.SkillID); });
  Answer<net::CSLeagueDiscountStoreDiscountReq, net::CSLeagueDiscountStoreDiscountRes>(
      server, [=, &server](const auto&, auto&) {
        // Comes before Finish, so that a refused cut doesn't count for the task.
        work->Cut(server.AskingRole(), server.AskingPlayer().Name);
        leagues->Finish(kCutTask);
        leagues->TellRole();
      });
  Answer<net::CSLeagueDiscountStoreBuyReq, net::CSLeagueDiscountStoreBuyRes>(
      server, [=](const auto&, auto& reply) { work->Buy(*reply.BootyAwardList); });
  Answer<net::CSLeagueRecvWeekSalaryReq, net::CSLeagueRecvWeekSalaryRes>(
      server, [=](const auto& asked, auto& reply) { work->Draw(reply.SalaryType = asked.SalaryType); });
  Answer<net::CSLeagueUpdateSalaryPoolLookRecordReq, net::CSLeagueUpdateSalaryPoolLookRecordRes>(
      server, [=](const auto& asked, auto& reply) {
        work->Look(asked.LookRecordTime);
        reply.LookRecordTime = asked.LookRecordTime;
      });
  Answer<net::CSGetLeagueRankReq, net::CSGetLeagueRankRes>(
      server, [=](const auto& asked, auto& reply) { work->Rank(asked.RankID, reply); });
  Answer<net::CSGetLeagueMemberRankReq, net::CSGetLeagueMemberRankRes>(
      server, [=](const auto& asked, auto& reply) { work->RankMembers(asked.RankType, reply); });
  Answer<net::CSGameRecvBoxAwardReq, net::CSGameRecvBoxAwardRes>(
      server, [=](const auto& asked, auto& reply) { work->OpenBossBox(asked.Param, *reply.BootyList); });
  Answer<net::CSGridFightEnterReq, net::CSGridFightEnterRes>(
      server, [=](const auto& asked, auto&) { work->Place(asked); });
}

}  // namespace stand_in
