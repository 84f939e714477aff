#include "tools/stand_in_server/leagues.h"

#include <algorithm>

#include "config/rows/league.h"
#include "game/tables/league_config_mgr.h"
#include "tools/stand_in_server/modes.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
constexpr struct {
  const char *Name, *Notice;
  int32_t Level, Members, Flag, Totem, NeedsLevel;
  bool Asks;
} kLeagues[] = {
    {"向日葵花园", "欢迎每一位爱花园的朋友！", 3, 12, 1, 1, 1, false},
    {"守夜人", "夜里也有人守着。", 5, 50, 6, 4, 10, true},
    {"番茄大队", "", 2, 6, 2, 2, 1, true},
    {"绿手指", "每人种一棵树。", 4, 30, 3, 3, 5, false},
    {"蘑菇小分队", "安静种菜。", 1, 3, 5, 5, 1, false},
    {"仙人掌联盟", "小心扎手！", 1, 1, 4, 6, 1, true},
};
net::LeagueMemberEntry* FindMember(League& league, uint64_t role) {
  for (int32_t i = 0; i < league.Members().MemberCnt; ++i) {
    const auto entry = league.Members().MemberList[static_cast<size_t>(i)];
    if (entry->RoleBaseData->RoleID == role) return entry.Get();
  }
  return nullptr;
}
// When the boss comes, in seconds of the day.
uint32_t HourOfBoss() {
  constexpr auto kTime = ResDef::LeagueBossFuncIdDef::LeagueBossActivityWaitTime;
  return static_cast<uint32_t>(LeagueTables().GetLeagueBossFuncValue(kTime));
}
template <class List, class Count>
void RemoveAt(List& list, Count& count, int32_t at) {
  for (int32_t i = at; i + 1 < static_cast<int32_t>(count); ++i)
    list.Set(static_cast<size_t>(i), list[static_cast<size_t>(i + 1)]);
  --count;
  list.Set(static_cast<size_t>(count), {});
}
}  // namespace

void League::Log(net::LEAGUE_LOG_TYPE type, uint32_t now, std::initializer_list<std::string> words) {
  net::LeagueLogData& log = *Data->LeagueLogData;
  if (log.LogCnt == log.LogList.Max()) RemoveAt(log.LogList, log.LogCnt, 0);
  net::LeagueLogEntry& entry = *log.LogList[static_cast<size_t>(log.LogCnt++)];
  entry.Type = static_cast<int32_t>(type);
  entry.Time = static_cast<int32_t>(now);
  for (const std::string& word : words) entry.LogParamList[static_cast<size_t>(entry.LogParamNum++)] = word;
}

void League::TakeDonation(const ResDef::LeagueBuildConfig& gift, const std::string& who, uint32_t now) {
  const int32_t exp = gift.GetLeagueExp;
  Base().BuildProgress += gift.GetBuildProgress;
  Base().LeagueMoney += static_cast<uint32_t>(exp);
  Base().Exp += static_cast<uint64_t>(exp);
  const auto level = LeagueTables().GetLeagueGradeConfig(Base().Level);
  if (level && level->Exp > 0 && Base().Exp >= static_cast<uint64_t>(level->Exp)) {
    Base().Exp -= static_cast<uint64_t>(level->Exp);
    Log(net::LEAGUE_LOG_TYPE::LEAGUE_LOG_TYPE_UPGRADE, now, {std::to_string(++Base().Level)});
  }
  net::LeagueLogData& log = *Data->LeagueLogData;
  if (log.BuildLogCnt == log.BuildLogList.Max()) RemoveAt(log.BuildLogList, log.BuildLogCnt, 0);
  net::LeagueBuildLogEntry& entry = *log.BuildLogList[static_cast<size_t>(log.BuildLogCnt++)];
  entry.RoleName = who;
  entry.DailyAddGangExp = exp;
  entry.BuildTime = now;
}
void League::TakeDonationsOfMembers(const GameServer& server) {
  constexpr uint32_t kFree = 1;
  constexpr int32_t kMost = 5;
  const auto gift = LeagueTables().GetDonateCfgs(kFree);
  for (int32_t i = 0, givers = 0; gift && i < Members().MemberCnt && givers < kMost; ++i) {
    net::LeagueMemberEntry& member = *Members().MemberList[static_cast<size_t>(i)];
    if (server.PlayerWith(member.RoleBaseData->RoleID)) continue;
    member.LastOnlineTime = std::clamp(member.LastOnlineTime, server.Midnight(0), server.Now());
    TakeDonation(*gift, member.RoleBaseData->RoleName, member.LastOnlineTime);
    ++givers;
  }
}
void League::LogBossFight(const std::string& who, uint32_t now, int32_t stage, uint32_t score) {
  net::LeagueLogData& log = *Data->LeagueLogData;
  auto& fights = log.BossLogList;  // the newest first
  log.BossLogCnt = std::min(log.BossLogCnt + 1, fights.Max());
  for (auto i = static_cast<size_t>(log.BossLogCnt) - 1; i > 0; --i) fights.Set(i, fights[i - 1]);
  fights.Set(0, MakeRef<net::LeagueBossLogEntry>());
  net::LeagueBossLogEntry& entry = *fights[0];
  entry.Time = now;
  entry.RoleName = who;
  entry.Stage = stage;
  entry.Score = score;
  entry.Chat = "{0}打到第{1}波，获得{2}积分";
}
void League::LogFightsOfMembers(const GameServer& server) {
  constexpr uint32_t kAll = 336;                            // what a fight brings when both stages are won
  const uint32_t when = server.Midnight(0) + HourOfBoss();  // they wait for him
  Data->LeagueLogData->BossLogCnt = 0;
  for (int32_t i = 0; i < Members().MemberCnt; ++i) {
    const net::LeagueMemberEntry& member = *Members().MemberList[static_cast<size_t>(i)];
    for (uint32_t left = member.BossProgress, score; left > 0; left -= score) {
      score = std::min(left, kAll);
      LogBossFight(member.RoleBaseData->RoleName, when, 2, score);
    }
  }
}

void League::CountFight() {
  Base().Fight = 0;
  for (int32_t i = 0; i < Members().MemberCnt; ++i)
    Base().Fight += Members().MemberList[static_cast<size_t>(i)]->RoleBaseData->FightVal;
}

void League::LowerPrice(uint64_t role, const std::string& name, uint32_t now) {
  constexpr int32_t kLeast = 20, kSteps = 3;
  net::LeagueDiscountStoreData& store = *Discounts->LeagueDiscountStoreData;
  auto& cuts = store.DiscountRecordList;  // the newest first
  for (auto i = static_cast<size_t>(store.DiscountRecordNum++); i > 0; --i) cuts.Set(i, cuts[i - 1]);
  cuts.Set(0, MakeRef<net::CSDiscountRecordEntry>());
  net::CSDiscountRecordEntry& cut = *cuts[0];
  cut.RoleID = role;
  cut.RoleName = name;
  cut.DiscountMoney = kLeast * (1 + store.DiscountRecordNum % kSteps);
  cut.DiscountTimestamp = now;
}
void League::ChooseGift(uint32_t now) {
  constexpr uint32_t kUsual = 1, kGreater = 2, kDays = 3;
  const auto greater = LeagueTables().GetLeagueDiscountStoreConfig(kGreater);
  const bool isGreater = GameServer::DayOf(now) % kDays == 0 && greater &&
                         Base().Level >= static_cast<int32_t>(greater->MinLeagueGrade);
  net::LeagueDiscountStoreData& store = *Discounts->LeagueDiscountStoreData;
  store.DiscountGiftID = isGreater ? kGreater : kUsual;
  const auto gift = LeagueTables().GetLeagueDiscountStoreConfig(store.DiscountGiftID);
  store.BootyID = gift ? gift->BootyID : 0;
  store.BootyAwardList->AwardItemCnt = 0;
  AddRewards(*store.BootyAwardList, store.BootyID);
}
void League::LowerPriceByMembers(const GameServer& server) {
  constexpr int32_t kMost = 4;
  ChooseGift(server.Now());
  net::LeagueDiscountStoreData& store = *Discounts->LeagueDiscountStoreData;
  store.DiscountRecordNum = 0;
  for (int32_t i = 0; i < Members().MemberCnt && store.DiscountRecordNum < kMost; ++i) {
    const auto& member = *Members().MemberList[static_cast<size_t>(i)]->RoleBaseData;
    if (!server.PlayerWith(member.RoleID)) LowerPrice(member.RoleID, member.RoleName, server.Now());
  }
}

void League::Show(net::LeagueShowData& shown) {
  shown.LeagueID = Base().LeagueID;
  shown.LeagueName = Base().LeagueName;
  shown.LeagueFlag = Base().LeagueFlag;
  shown.LeagueTotem = Base().LeagueTotem;
  shown.Level = Base().Level;
  shown.MemberCnt = Members().MemberCnt;
  shown.Fight = Base().Fight;
  Base().CreatorRoleData->CopyTo(shown.CreatorRoleData);
}

Leagues& Leagues::Of(GameServer& server) {
  auto& leagues = server.Of<std::shared_ptr<Leagues>>();
  if (!leagues) leagues = std::make_shared<Leagues>(server);
  return *leagues;
}

Leagues::Leagues(GameServer& server) : m_server(server), m_week(GameServer::WeekOf(server.Now())) {
  uint64_t member = kFirstMember;
  for (const auto& row : kLeagues) {
    League& league = Found(row.Name);
    net::LeagueBaseData& base = league.Base();
    base.LeagueNotice = row.Notice;
    base.Level = row.Level;
    base.LeagueFlag = row.Flag;
    base.LeagueTotem = row.Totem;
    base.JoinCondition->Level = row.NeedsLevel;
    base.JoinCondition->CheckType = row.Asks ? 1 : 0;
    for (int32_t i = 0; i < row.Members; ++i) {
      net::LeagueMemberEntry& entry =
          *league.Members().MemberList[static_cast<size_t>(league.Members().MemberCnt++)];
      ShowPlayer(*entry.RoleBaseData, *FindOtherPlayer(member++));
      entry.Pos = i == 0 ? kLeader : i == 1 ? kDeputy : i < 4 ? kElder : kMember;
      entry.Online = i % 3 == 0;
      entry.Contribute = static_cast<uint32_t>(900 - i * 15);
      entry.WeekActive = entry.BossProgress = static_cast<uint32_t>(500 - i * 10);
      entry.LastOnlineTime = server.Now() - static_cast<uint32_t>(i) * 4000;
      league.Data->LeagueBossData->TotalScore += entry.BossProgress;
    }
    league.LogFightsOfMembers(server);
    league.LowerPriceByMembers(server);
    league.CountFight();
    league.TakeDonationsOfMembers(server);
    league.Members().MemberList[0]->RoleBaseData->CopyTo(base.CreatorRoleData);
    constexpr uint32_t kForEachLevel = 30 * kDay;
    base.CreateTime = server.Now() - kForEachLevel * static_cast<uint32_t>(base.Level);
    league.Log(net::LEAGUE_LOG_TYPE::LEAGUE_LOG_TYPE_CREATE, base.CreateTime, {base.CreatorRoleData->RoleName});
  }
  server.Of<PlacesOfLeagues>().WithBoss = [this] { return std::exchange(m_places[m_server.AskingRole()], 0); };
  server.OnSecond([this] {
    if (const auto boxes = m_boxesLeft.extract(m_server.AskingRole()))
      MailLeft(m_server, "联盟首领", boxes.mapped());
  });
}

League& Leagues::Found(const std::string& name) {
  auto league = std::make_unique<League>();
  league->Data = MakeRef<net::CSNotifyLeagueData>();
  league->Discounts = MakeRef<net::CSNotifyLeagueDiscountStoreData>();
  net::LeagueBaseData& base = league->Base();
  base.LeagueID = ++m_lastId;
  base.LeagueName = name;
  base.Level = base.LeagueFlag = base.LeagueTotem = 1;
  base.CreateTime = m_server.Now();
  base.LeagueMoney = 3000;
  net::LeagueDiscountStoreData& store = *league->Discounts->LeagueDiscountStoreData;
  store.MaxDiscountCnt = 10;
  store.DiscountStoreStartTime = m_server.Midnight(0);  // it is there for a day
  league->ChooseGift(m_server.Now());
  return *m_leagues.emplace_back(std::move(league));
}

// --- the player whose request is answered

Leagues::Role& Leagues::Mine() {
  Ref<Role>& role = m_roles[m_server.Asking()];
  if (!role) role = MakeRef<Role>();
  const uint32_t last = std::exchange(m_visits[m_server.Asking()], m_server.Now());
  if (GameServer::DayOf(last) != m_server.Today()) BeginDay(*role, last);
  return *role;
}
void Leagues::BeginDay(Role& role, uint32_t lastVisit) {
  constexpr uint32_t kWeeks = 4;  // so often are the wages of a position paid
  const uint32_t week = GameServer::WeekOf(m_server.Now()), lastWeek = GameServer::WeekOf(lastVisit);
  if (week != lastWeek) role.WeekSalaryLastRecvTime = 0;
  if (week / kWeeks != lastWeek / kWeeks) role.MonthSalaryLastRecvTime = 0;
  net::CSBootyAwardList left;
  TakeTasks(role, 0, left);
  OpenTaskBoxes(role, left);
  if (role.TaskActiveCnt > 0) MailLeft(m_server, "联盟任务", left);  // to log in isn't worth a letter
  role.DailyBuildCnt = role.AwardBuildCnt = role.TaskActive = role.TaskActiveCnt = 0;
  for (size_t i = 0; i < 3; ++i) role.DailyBuildList[i]->BuildID = role.DailyBuildList[i]->BuildCnt = 0;
  role.TaskCnt = 0;
  for (const auto& task : LeagueTables().GetLeagueTaskConfigs()) {
    if (role.TaskCnt == static_cast<uint32_t>(role.TaskList.Max())) break;
    role.TaskList.Set(role.TaskCnt, {});
    role.TaskList[role.TaskCnt++]->TaskID = static_cast<int32_t>(task->TaskID);
  }
  if (role.TaskCnt == 0) return;
  net::CSLeagueTaskEntry& login = *role.TaskList[0];  // the task of logging in is done: he is here
  login.Progress = 1;
  login.CompleteTime = static_cast<int32_t>(m_server.Now());
}
League* Leagues::Own() {
  const uint64_t id = Mine().LeagueID, role = m_server.AskingRole();
  const auto found = std::ranges::find_if(
      m_leagues, [=](auto& league) { return league->Base().LeagueID == id && FindMember(*league, role); });
  return found == m_leagues.end() ? nullptr : found->get();
}
League& Leagues::Find(uint64_t id) {
  auto found = std::ranges::find_if(m_leagues, [id](auto& league) { return league->Base().LeagueID == id; });
  RefuseUnless(found != m_leagues.end(), kIsGone);
  return **found;
}
League& Leagues::Need() {
  League* own = Own();
  RefuseUnless(own != nullptr, kHasNoLeague);
  return *own;
}
net::LeagueMemberEntry& Leagues::Member(League& league, uint64_t role) {
  net::LeagueMemberEntry* const member = FindMember(league, role);
  RefuseUnless(member != nullptr, kIsNoMember);
  return *member;
}
std::string Leagues::NameOfLeagueWith(uint64_t role) {
  for (const auto& league : m_leagues) {
    if (FindMember(*league, role)) return league->Base().LeagueName;
  }
  return "";
}
uint32_t Leagues::ContributedBefore(uint64_t role) {
  return FindOtherPlayer(role) ? static_cast<uint32_t>(role % 5) * 200 : m_contributed[role];
}
net::LeagueMemberEntry& Leagues::OwnEntry() { return Member(Need(), m_server.AskingRole()); }
void Leagues::Require(Pos atLeast) { RefuseUnless(OwnEntry().Pos <= atLeast, kNoRight); }

void Leagues::UpdateSelf() {
  ShowSelf(*OwnEntry().RoleBaseData, m_server);
  if (Need().Base().CreatorRoleData->RoleID == m_server.AskingRole())
    OwnEntry().RoleBaseData->CopyTo(Need().Base().CreatorRoleData);
  Need().CountFight();
}
void Leagues::Join(League& league, Pos pos) {
  net::LeagueMemberData& members = league.Members();
  stand_in::Require(members.MemberCnt < members.MemberList.Max(), "the league is full");
  Mine().LeagueID = league.Base().LeagueID;
  Mine().ApplyLeagueCnt = 0;
  net::LeagueMemberEntry& self = *members.MemberList[static_cast<size_t>(members.MemberCnt++)];
  ShowSelf(*self.RoleBaseData, m_server);
  self.Online = 1;
  self.JoinTime = m_server.Now();
  self.Pos = pos;
  const bool isFounder = league.Base().CreatorRoleData->RoleID == 0;
  if (isFounder) self.RoleBaseData->CopyTo(league.Base().CreatorRoleData);
  using enum net::LEAGUE_LOG_TYPE;
  league.Log(isFounder ? LEAGUE_LOG_TYPE_CREATE : LEAGUE_LOG_TYPE_MEMBER_JOIN, m_server.Now(),
             {m_server.AskingPlayer().Name});
  TellRole();
  TellAll();
}
void Leagues::Remove(League& league, uint64_t role, net::LEAGUE_LOG_TYPE how) {
  net::LeagueMemberData& members = league.Members();
  for (int32_t i = 0; i < members.MemberCnt; ++i) {
    if (members.MemberList[static_cast<size_t>(i)]->RoleBaseData->RoleID != role) continue;
    m_contributed[role] += members.MemberList[static_cast<size_t>(i)]->Contribute;
    league.Log(how, m_server.Now(), {members.MemberList[static_cast<size_t>(i)]->RoleBaseData->RoleName});
    RemoveAt(members.MemberList, members.MemberCnt, i);
    return league.CountFight();
  }
}
void Leagues::Leave(League& league) {
  Remove(league, m_server.AskingRole(), net::LEAGUE_LOG_TYPE::LEAGUE_LOG_TYPE_MEMBER_LEAVE);
  if (league.Members().MemberCnt == 0) {
    std::erase_if(m_leagues, [&league](const auto& each) { return each.get() == &league; });
  }
  Mine().LeagueID = 0;
  Mine().LastLeaveTime = m_server.Now();
  TellRole();
}

void Leagues::Dissolve() {
  League& league = Need();
  net::LeagueMemberData& members = league.Members();
  while (members.MemberCnt > 0)  // without members it is nobody's
    Remove(league, members.MemberList[0]->RoleBaseData->RoleID,
           net::LEAGUE_LOG_TYPE::LEAGUE_LOG_TYPE_MEMBER_LEAVE);
  Leave(league);
}

void Leagues::Finish(Task task, int32_t steps) {
  for (uint32_t i = 0; i < Mine().TaskCnt; ++i) {
    net::CSLeagueTaskEntry& entry = *Mine().TaskList[i];
    if (entry.TaskID != task || entry.CompleteTime != 0) continue;
    const auto row = LeagueTables().GetLeagueTaskConfigs()[i];
    entry.Progress += steps;
    if (entry.Progress >= static_cast<int32_t>(row->TotalProgress))
      entry.CompleteTime = static_cast<int32_t>(m_server.Now());
  }
}
int32_t Leagues::TakeTasks(Role& role, int32_t id, net::CSBootyAwardList& rewards) {
  const int32_t before = role.TaskActive;
  for (uint32_t i = 0; i < role.TaskCnt; ++i) {
    net::CSLeagueTaskEntry& task = *role.TaskList[i];
    if ((id != 0 && task.TaskID != id) || task.CompleteTime == 0 || task.IsGetAward != 0) continue;
    const auto row = LeagueTables().GetLeagueTaskConfigs()[i];
    task.IsGetAward = 1;
    role.TaskActive += static_cast<int32_t>(row->Liveness);
    AddUpRewards(rewards, row->BootyID);
  }
  return role.TaskActive - before;
}
void Leagues::OpenTaskBoxes(Role& role, net::CSBootyAwardList& rewards) {
  const auto& boxes = LeagueTables().GetLeagueTaskRewardConfigs();
  for (auto i = static_cast<size_t>(role.TaskActiveCnt); i < boxes.size(); ++i) {
    if (role.TaskActive < boxes[i]->Liveness) return;
    role.TaskActiveList[static_cast<size_t>(role.TaskActiveCnt++)] = boxes[i]->Liveness;
    AddUpRewards(rewards, boxes[i]->RewardId);
  }
}
std::vector<League*> Leagues::Sorted(bool isWithBoss) {
  std::vector<League*> leagues;
  for (const auto& league : m_leagues) leagues.push_back(league.get());
  std::ranges::stable_sort(leagues, std::greater<>(), [=](League* league) { return league->Worth(isWithBoss); });
  return leagues;
}
int32_t Leagues::PlaceWithBoss(const League& league) {
  const std::vector<League*> all = Sorted(true);
  return static_cast<int32_t>(std::ranges::find(all, &league) - all.begin()) + 1;
}
void Leagues::PayPlaces() {
  for (const auto& league : m_leagues) {
    const auto count = static_cast<size_t>(league->Members().MemberCnt);
    const auto score = [&](size_t member) { return league->Members().MemberList[member]->BossProgress; };
    for (size_t i = 0; i < count; ++i) {
      net::LeagueMemberEntry& member = *league->Members().MemberList[i];
      const uint64_t role = member.RoleBaseData->RoleID;
      if (member.BossProgress == 0 || !m_server.PlayerWith(role)) continue;
      int32_t place = 1;
      for (size_t other = 0; other < count; ++other) place += score(other) > score(i);
      for (const MemberBand& band : kMemberBands) {
        if (band.Best <= place && place <= band.Worst) member.Contribute += band.Contribution;
      }
      m_places[role] = PlaceWithBoss(*league);
    }
  }
}
// Donations and cuts begin anew, each Monday also how active players are; members who are no players do as always.
void Leagues::NewDay() {
  const uint32_t week = GameServer::WeekOf(m_server.Now());
  const bool isNewWeek = std::exchange(m_week, week) != week;
  if (!std::exchange(m_isBossPaid, true)) PayPlaces();
  for (const auto& league : m_leagues) {
    league->Base().BuildProgress = 0;
    league->Discounts->LeagueDiscountStoreData->DiscountStoreStartTime = m_server.Midnight(0);
    league->LowerPriceByMembers(m_server);
    for (int32_t i = 0; i < league->Members().MemberCnt; ++i) {
      net::LeagueMemberEntry& member = *league->Members().MemberList[static_cast<size_t>(i)];
      if (isNewWeek && m_server.PlayerWith(member.RoleBaseData->RoleID)) member.WeekActive = 0;
    }
    league->TakeDonationsOfMembers(m_server);
  }
  BeginBoss();
}
// What players have done against the last boss is seen until the next one has come.
void Leagues::BeginBoss() {
  const uint32_t day = m_server.Today() - (m_server.Now() < BossComesAt() ? 1 : 0);
  if (std::exchange(m_dayOfBoss, day) == day) return;
  KeepBoxes();
  m_bosses.clear();
  m_isBossPaid = false;
  for (const auto& league : m_leagues) {
    for (int32_t i = 0; i < league->Members().MemberCnt; ++i) {
      net::LeagueMemberEntry& member = *league->Members().MemberList[static_cast<size_t>(i)];
      if (m_server.PlayerWith(member.RoleBaseData->RoleID))
        league->Data->LeagueBossData->TotalScore -= std::exchange(member.BossProgress, 0);
    }
    league->LogFightsOfMembers(m_server);
  }
}
void Leagues::KeepBoxes() {
  for (const auto& league : m_leagues) {
    for (const auto& [role, boss] : m_bosses) {
      const net::LeagueMemberEntry* const member = FindMember(*league, role);
      if (member && member->BossProgress > 0) KeepBoxes(*league, role, *boss);
    }
  }
}
void Leagues::KeepBoxes(const League& league, uint64_t role, const net::CSNotifyLeagueBossData& boss) {
  for (const auto& box : LeagueTables().GetLeagueBossBoxConfig()) {
    const bool isReached = league.Data->LeagueBossData->TotalScore >= box->Score;
    const auto score = static_cast<int32_t>(box->Score);
    if (isReached && !Holds(boss.RecvBoxAwardList, boss.RecvBoxAwardCnt, score))
      AddUpRewards(m_boxesLeft[role], box->BootyID);
  }
}
uint32_t Leagues::BossComesAt() {
  return m_server.Midnight(0) + (m_server.Of<BossHours>().AreKept ? HourOfBoss() : 0);
}
// Until the next one comes, the last one is shown. Players hear when he goes, and then when the next one comes.
net::CSNotifyLeagueBossData& Leagues::Boss() {
  constexpr uint32_t kFirst = 11001, kBosses = 2;  // each for a day
  auto& boss = m_bosses[m_server.AskingRole()];
  if (!boss) {
    boss = MakeRef<net::CSNotifyLeagueBossData>();
    boss->ChapterID = static_cast<int32_t>(kFirst + m_dayOfBoss % kBosses);
    boss->NextChapterID = static_cast<int32_t>(kFirst + (m_dayOfBoss + 1) % kBosses);
  }
  const uint32_t comes = BossComesAt();
  boss->NextChapterTime = static_cast<int32_t>(m_server.Now() < comes ? comes : m_server.Midnight());
  return *boss;
}

// --- what the player is told

// What members change while others look, by the notice that tells it. Such a notice holds nothing else.
static std::map<uint16_t, std::string> NewsOf(League& league) {
  const net::CSNotifyLeagueData& all = *league.Data;
  return {{net::CSNotifyLeagueBaseData::kCommand, Packed(league.Base())},
          {net::CSNotifyLeagueMemberData::kCommand, Packed(league.Members())},
          {net::CSNotifyLeagueApplyData::kCommand, Packed(*all.LeagueApplyData)},
          {net::CSNotifyLeagueLogData::kCommand, Packed(*all.LeagueLogData)},
          {net::CSNotifyLeagueSkillData::kCommand, Packed(*all.LeagueSkillData)},
          {net::CSNotifyGlobalLeagueBossData::kCommand, Packed(*all.LeagueBossData)},
          {net::CSNotifyLeagueDiscountStoreData::kCommand, Packed(*league.Discounts)}};
}
void Leagues::TellAll() {
  League* own = Own();
  if (!own) return;
  BeginBoss();
  UpdateSelf();
  m_told[m_server.Asking()] = NewsOf(*own);
  Send(*own->Data);
  Send(*own->Discounts);
  TellBoss();
  TellWages();
}
void Leagues::TellChanges() {
  if (League* own = Own()) {
    UpdateSelf();
    auto& told = m_told[m_server.Asking()];
    for (auto& [command, news] : NewsOf(*own)) {
      if (std::exchange(told[command], news) != news) m_server.Tell(command, news);
    }
  } else if (std::exchange(Mine().LeagueID, 0) != 0) {
    TellRole();
  }
}

}  // namespace stand_in
