// Rankings: the player's place among others, likes, what places win by mail, and the races after a server has
// opened.
#include <algorithm>
#include <array>
#include <map>
#include <set>

#include "config/rows/plant.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/rank_config_mgr.h"
#include "proto/god_gift.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/result.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/duels.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/rankings.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr int32_t kChapterRanking = 201, kLevelRanking = 202, kStrengthRanking = 203, kDuelRanking = 214,
                  kFarmRanking = 401, kSpendingRanking = 501;
constexpr int32_t kTeamsToday = 215, kTeamsThisWeek = 216;
constexpr int32_t kTowerRace = 305, kBeastRace = 306;
int32_t LikesOfToday(const GameServer& server) { return server.IsFirstDay() ? 0 : 3; }
constexpr int32_t kEachDay = 1, kEachSeason = 4;  // how often a ranking's rewards for places come by mail

// What the strength of other players is worth in a ranking, in thousandths of their fight value; 0: their level
// counts.
constexpr std::pair<int32_t, uint64_t> kWorth[] = {
    {kChapterRanking, 0},
    {kLevelRanking, 0},
    {kStrengthRanking, 1000},
    {206, 250000},
    {207, 0},
    {208, 0},
    {209, 0},
    {210, 0},
    {211, 0},
    {212, 0},
    {213, 200000},
    {214, 0},
    {kTeamsToday, 0},
    {kTeamsThisWeek, 0},
    {301, 0},
    {302, 0},
    {303, 0},
    {304, 0},
    {kTowerRace, 0},
    {kBeastRace, 300},
    {kFarmRanking, 0},
    {kSpendingRanking, 200},
    {kHuntersRanking, 100000},
    {503, 2},
    {504, 2},
};

// The page "leagues" knows the places of these rankings. Those of the first one have the leagues' numbers.
constexpr int32_t kLeagueRanking = 601, kBossOfLeagues = 602;

// Rankings that pay when the day or the week is over. Some begin anew then.
constexpr struct {
  int32_t Ranking;
  bool BeginsAnew, IsOfWeek = false;
} kPaid[] = {{206, true},
             {213, true},
             {kDuelRanking, false},
             {kTeamsToday, true},
             {kTeamsThisWeek, true, true},
             {kBossOfLeagues, false}};

// Those that pay when their activity ends, as races do: spending, the beast of the new year, the treasure hunt.
constexpr uint32_t kSpendingActivity = 160;
constexpr struct {
  int32_t Ranking;
  uint32_t Activity;
} kOfEvents[] = {{kSpendingRanking, kSpendingActivity}, {kHuntersRanking, 161}, {503, 179}, {504, 180}};

constexpr int32_t kChapterRace = 301, kPlantRace = 303;
constexpr int32_t kStarRanking = 212, kStarRace = 304;
bool IsForChapters(int32_t ranking) { return ranking == kChapterRanking || ranking == kChapterRace; }
// A score of chapters: the furthest one and how many of its stages are passed.
constexpr uint64_t kEachChapter = 100;
uint64_t ScoreIn(int32_t chapter, int32_t stage) {
  return kEachChapter * static_cast<uint64_t>(chapter) + static_cast<uint64_t>(stage);
}

// How many stars or plants there are; 0: the ranking counts something else.
uint64_t MostIn(int32_t ranking) {
  constexpr size_t kStarsOfChapter = 3;
  if (ranking == kStarRanking || ranking == kStarRace)
    return kStarsOfChapter * ThreeStarCfgMgr::Instance().GetEliteChallengeConfigList().size();
  if (ranking != kPlantRace) return 0;
  return static_cast<uint64_t>(std::ranges::count_if(PlantTables().GetAllPlantCfgList(),
                                                     [](const auto& plant) { return plant->SortingID != 0; }));
}

bool IsForTeams(int32_t ranking) { return ranking == kTeamsToday || ranking == kTeamsThisWeek; }
// The others are for players of this server.
bool IsForAllServers(int32_t ranking) {
  constexpr int32_t kForAll[] = {207, 208, 209, 210, 211, 213, kDuelRanking, kSpendingRanking, kHuntersRanking,
                                 504};
  return IsForTeams(ranking) || std::ranges::count(kForAll, ranking) > 0;
}

// Each race has its activity, and those of its tasks and gifts follow.
struct Race {
  uint32_t Ranking, Function, Activity;
  const char* What;
  uint32_t Way;         // to where the player does it
  uint32_t Counts = 1;  // what its tasks count by
};
constexpr Race kRaces[] = {{kChapterRace, 643, 142, "关卡数", 63}, {302, 644, 145, "等级", 19},
                           {303, 645, 148, "植物数量", 3},         {304, 646, 154, "三星挑战的星数", 27},
                           {305, 647, 173, "元素之塔的层数", 23},  {306, 648, 176, "神兽战力", 29, 1000}};

// A task of a race: to reach so much. There are twelve chapters, and twelve plants to summon.
struct RaceTask {
  uint32_t Needed, Diamonds;
};
constexpr RaceTask kRaceTasks[] = {{1, 10}, {5, 20}, {10, 50}, {12, 100}};
uint32_t NeededIn(const Race& race, const RaceTask& task) { return race.Counts * task.Needed; }

struct Band {
  int32_t Best, Worst, Spending;
  uint32_t Diamonds, Items;
};
constexpr Band kBands[] = {{1, 1, 5000, 1000, 20}, {2, 2, 4000, 800, 15}, {3, 3, 3000, 600, 12},
                           {4, 10, 1000, 400, 8},  {11, 20, 500, 200, 5}, {21, 100, 100, 100, 3}};

class Rankings {
 public:
  explicit Rankings(GameServer& server) : m_server(server), m_spent(server, kSpendingActivity) {}

  void Enter() {
    PayPlaces();
    PayAfterEvents();
    stand_in::Tell<net::CSNotifyRankCfg>(m_server, [](auto& told) {
      const auto tell = [&told](int32_t ranking, int32_t mail) {
        for (const Band& band : kBands)
          FillBand(*told.RankBootyCfgList[Next(told.RankBootyCfgCnt)], ranking, mail, band);
      };
      for (const auto& paid : kPaid) tell(paid.Ranking, kEachDay);
      for (const auto& event : kOfEvents) tell(event.Ranking, kEachDay);
      for (const Race& race : kRaces) tell(static_cast<int32_t>(race.Ranking), kEachDay);
      tell(kDuelRanking, kEachSeason);
    });
    stand_in::Tell<net::CSNotifyRankActRelationCfg>(m_server, [this](auto& told) {
      // Players see the first one that is there: the present one, not that of last week.
      auto races = std::to_array(kRaces);
      std::stable_partition(races.begin(), races.end(),
                            [this](const Race& race) { return m_server.IsOpen(race.Activity); });
      for (const Race& race : races) {
        net::CSRankActRelationCfgEntry& entry = *told.RankActCfgList[Next(told.RankActCfgCnt)];
        entry.RankID = race.Ranking;
        entry.FuncID = race.Function;
        entry.RankActivtyID = race.Activity;
        entry.TaskActivtyID = race.Activity + 1;
        entry.GiftActivtyID = race.Activity + 2;
      }
    });
    for (const auto& [ranking, worth] : kWorth) TellLikes(ranking);
    TellLikes(kLeagueRanking);
    for (const Race& race : kRaces) TellTasks(race);
    TellToday();
  }

  // Pays for the places that the player had in events which are over by now, and for the tasks of races.
  void PayAfterEvents() {
    for (const auto& event : kOfEvents) PayAfter(event.Activity, event.Ranking);
    for (const Race& race : kRaces) {
      const Standing last = PayAfter(race.Activity, static_cast<int32_t>(race.Ranking));
      net::CSBootyAwardList left;
      if (last.Run != 0) {
        m_ends[{m_server.Asking(), race.Ranking}] = last;
        TakeTasks(race, last, 0, left);
      }
      const auto row = RankConfigMgr::Instance().GetRankCfgById(race.Ranking);
      if (row && MailLeft(m_server, row->RankName + "任务", left)) TellTaskState(race);
    }
  }
  // What is spent counts as long as its ranking lasts.
  void Spend(uint32_t diamonds) {
    if (m_server.IsOpen(kSpendingActivity)) m_spent.Mine() += diamonds;
    TakeSpending();
  }
  void TakeSpending() { m_server.AskingPlayer().Of<Ranked>().Scores[kSpendingRanking] = m_spent.Mine(); }

  uint32_t ClaimTask(const Race& race, uint32_t asked, net::CSBootyAwardList& rewards) {
    if (!m_server.IsOpen(race.Activity + 1)) return kIsOver;
    TakeTasks(race, StandingIn(race.Activity, static_cast<int32_t>(race.Ranking)), asked, rewards);
    if (rewards.AwardItemCnt == 0) return kNothingDue;
    GiveRewards(m_server, rewards);
    TellTaskState(race);
    return 0;
  }

  void Fill(const net::CSGetRankReq& asked, net::CSGetRankRes& reply) {
    reply.RankID = asked.RankID;
    const std::vector<Place> places = PlacesOf(asked.RankID);
    const int32_t shown = std::min({asked.TopCnt, static_cast<int32_t>(places.size()), reply.RankList.Max()});
    for (int32_t i = 0; i < shown; ++i) {
      FillPlace(*reply.RankList[Next(reply.RankCnt)], asked.RankID, places[static_cast<size_t>(i)], i + 1);
    }
    reply.SelfRanking = OwnPlace(places);
    FillPlace(*reply.SelfRankData, asked.RankID, {nullptr, ShownScore(asked.RankID)}, reply.SelfRanking);
    for (const Race& race : kRaces)
      if (static_cast<int32_t>(race.Ranking) == asked.RankID) TellTaskState(race);  // to tell what is new
  }

  uint32_t Like(const net::CSRankLikeReq& asked, net::CSBootyAwardList& rewards) {
    std::vector<Liked>& today = m_today[m_server.Asking()];
    const uint64_t role = asked.RoleIDList[0];
    if (asked.RankTypeID != kLeagueRanking) {
      const std::vector<Place> places = PlacesOf(asked.RankTypeID);
      // The liked player may stand at another place than when this one looked. A pair may be his own; after
      // midnight he still sees it where it was.
      const auto isHe = [role](const Place& place) { return place.Who && place.Who->Role == role; };
      const bool isOwnPair = IsForTeams(asked.RankTypeID) && role == m_server.AskingRole();
      Require(isOwnPair || std::ranges::any_of(places, isHe), "he doesn't stand there");
    }
    if (std::find(today.begin(), today.end(), Liked{asked.RankTypeID, role}) != today.end()) return kTakenAlready;
    constexpr uint32_t kFromTomorrow = 20200028;
    if (std::ssize(today) >= LikesOfToday(m_server)) return m_server.IsFirstDay() ? kFromTomorrow : kNoneToday;
    today.push_back({asked.RankTypeID, role});
    ++m_likes[{asked.RankTypeID, role}];
    AddReward(rewards, kGold, 0, 100);
    GiveRewards(m_server, rewards);
    TellLikes(asked.RankTypeID);
    TellToday();
    return 0;
  }
  void NewDay() { m_today.clear(); }

 private:
  using Liked = std::pair<int32_t, uint64_t>;  // ranking and role
  struct Place {
    const OtherPlayer* Who;  // null: the player himself
    uint64_t Score;
  };

  // The place of the player himself; 0: none.
  static int32_t OwnPlace(const std::vector<Place>& places) {
    const auto own = std::find_if(places.begin(), places.end(), [](const Place& place) { return !place.Who; });
    return own == places.end() ? 0 : static_cast<int32_t>(own - places.begin()) + 1;
  }
  // Pays for the places that the player had when his last day ended, and his last week. Who is away keeps his
  // place among duellists until their season ends: it is paid for each day.
  void PayPlaces() {
    const uint32_t now = m_server.Now();
    const uint32_t last = std::exchange(m_lastVisit.try_emplace(m_server.Asking(), now).first->second, now);
    const uint32_t lastDay = GameServer::DayOf(last), today = GameServer::DayOf(now);
    if (lastDay == today) return;
    for (const auto& [ranking, beginsAnew, isOfWeek] : kPaid) {
      if (isOfWeek && GameServer::WeekOf(last) == GameServer::WeekOf(now)) continue;
      const int32_t place =
          ranking == kBossOfLeagues ? m_server.Of<PlacesOfLeagues>().WithBoss() : OwnPlace(PlacesOf(ranking));
      const uint32_t end = ranking == kDuelRanking ? std::min(today, DuelSeasonAfter(lastDay)) : 0;
      Pay(ranking, place, "", std::max(end, lastDay + 1) - lastDay);
      const bool endsSeason = ranking == kDuelRanking && DuelSeasonOf(lastDay) != DuelSeasonOf(today);
      if (endsSeason) Pay(ranking, place, "赛季");
      if (beginsAnew) m_server.AskingPlayer().Of<Ranked>().Scores.erase(ranking);
    }
  }
  // How the player stands in an event: a run of its activity.
  struct Standing {
    uint32_t Run = 0;  // 0: none
    uint64_t Score = 0;
  };
  Standing StandingIn(uint32_t activity, int32_t ranking) {
    return {.Run = m_server.RunOf(activity).Number, .Score = OwnScore(ranking)};
  }
  // Returns what it has paid for. The next run may have begun since, and with it another score.
  Standing PayAfter(uint32_t activity, int32_t ranking) {
    const Standing now = StandingIn(activity, ranking);
    const bool isOpen = m_server.IsOpen(activity);
    const Standing last = std::exchange(m_standings[{m_server.Asking(), ranking}], isOpen ? now : Standing{});
    const bool isSame = last.Run == now.Run;
    if (last.Run == 0 || (isSame && isOpen)) return {};
    const Standing& end = isSame ? now : last;
    const int32_t place = OwnPlace(PlacesOf(ranking, end.Score));
    Pay(ranking, place);
    if (ranking == kHuntersRanking && place == 1) m_server.Of<Titles>().Give(kHuntersTitle);
    m_server.Of<Titles>().GiveLooks(place);
    return end;
  }
  // Sends what the place wins; 0: he has none.
  void Pay(int32_t ranking, int32_t place, const std::string& of = "", uint32_t days = 1) {
    const auto row = RankConfigMgr::Instance().GetRankCfgById(static_cast<uint32_t>(ranking));
    const auto band = std::ranges::find_if(
        kBands, [place](const Band& each) { return each.Best <= place && place <= each.Worst; });
    if (!row || band == std::end(kBands)) return;
    net::CSBootyAwardList rewards;
    FillRewards(rewards, *band, days);
    const std::string forDays = days > 1 ? Format("（{0}天）", days) : "";
    m_server.SendMail(of + row->RankName + "：第" + std::to_string(place) + "名" + forDays, rewards);
  }

  static size_t Next(int32_t& count) { return static_cast<size_t>(count++); }

  static void FillBand(net::CSRankBootyCfgEntry& entry, int32_t ranking, int32_t mail, const Band& band) {
    entry.RankID = ranking;
    entry.MailType = mail;
    entry.MaxRank = band.Best;
    entry.MinRank = band.Worst;
    if (ranking == kSpendingRanking) entry.MinValue = band.Spending;
    FillRewards(*entry.BootyList, band);
  }
  static void FillRewards(net::CSBootyAwardList& rewards, const Band& band, uint32_t days = 1) {
    AddReward(rewards, kDiamonds, 0, days * band.Diamonds);
    AddReward(rewards, kItem, 3002, days * 10 * band.Items);
    AddReward(rewards, kItem, 3003, days * band.Items);
    if (band.Worst <= 3) AddReward(rewards, kItem, 3802, days * band.Items);
  }

  uint64_t ScoreOf(const OtherPlayer& player, int32_t ranking) {
    const auto worth = std::find_if(std::begin(kWorth), std::end(kWorth),
                                    [ranking](const auto& each) { return each.first == ranking; });
    Require(worth != std::end(kWorth), "there is no such ranking");
    if (ranking == kDuelRanking) return static_cast<uint64_t>(DuelScoreOf(m_server, player));
    if (ranking == kFarmRanking) return static_cast<uint64_t>(FarmProsperityOf(player));
    if (IsForChapters(ranking)) {
      const ChapterReached reached = ChapterOf(player);
      return ScoreIn(reached.Chapter, reached.Stage);
    }
    if (worth->second != 0) return player.Fight * worth->second / 1000;
    // Nobody else has everything yet: who gets there is the first.
    if (const uint64_t most = MostIn(ranking)) return std::min<uint64_t>(player.Level / 2, most - 1);
    constexpr uint32_t kTowers = 5;
    const uint32_t floors = player.Level / 7;  // of six in each tower
    if (ranking == kTowerRace) return kTowers * floors;
    const bool isTower = ranking >= 207 && ranking <= 211;
    return isTower ? floors : player.Level;
  }
  // The player's score: what other pages have told of him. His level, strength and chapters are known here.
  uint64_t OwnScore(int32_t ranking) {
    const GameServer::Role& player = m_server.AskingPlayer();
    if (ranking == kLevelRanking || ranking == 302) return player.Level;
    if (ranking == kStrengthRanking) return m_server.Strength();
    const auto& progress = player.Of<ChapterProgress>();
    if (IsForChapters(ranking)) return ScoreIn(progress.Chapter, progress.Stage);
    const auto& scores = player.Of<Ranked>().Scores;
    const auto score = scores.find(ranking);
    return score == scores.end() ? 0 : score->second;
  }
  // A race that is over stays as it ended.
  uint64_t ShownScore(int32_t ranking) {
    const auto race = std::ranges::find(kRaces, static_cast<uint32_t>(ranking), &Race::Ranking);
    if (race == std::end(kRaces)) return OwnScore(ranking);
    const Standing& end = m_ends[{m_server.Asking(), race->Ranking}];
    const bool isOver = end.Run != 0 && end.Run == m_server.RunOf(race->Activity).Number;
    return isOver ? end.Score : OwnScore(ranking);
  }
  // What a score is for the tasks of a race: they count chapters, not their stages.
  static uint64_t Reached(const Race& race, uint64_t score) {
    return race.Ranking == kChapterRace ? score / kEachChapter : score;
  }
  // Task 0 means all of them.
  void TakeTasks(const Race& race, const Standing& in, uint32_t asked, net::CSBootyAwardList& rewards) {
    for (uint32_t task = 1; task <= std::size(kRaceTasks); ++task) {
      const RaceTask& row = kRaceTasks[task - 1];
      if ((asked != 0 && asked != task) || Reached(race, in.Score) < NeededIn(race, row)) continue;
      if (!m_claimed[m_server.Asking()].insert({race.Ranking, in.Run, task}).second) continue;
      AddUpReward(rewards, kDiamonds, 0, row.Diamonds);
    }
  }
  std::vector<Place> PlacesOf(int32_t ranking) {
    const bool isRanked = ranking != kDuelRanking || IsRankedInDuels(m_server);
    return PlacesOf(ranking, isRanked ? ShownScore(ranking) : 0);
  }
  std::vector<Place> PlacesOf(int32_t ranking, uint64_t own) {
    const uint64_t least = ranking == kSpendingRanking ? std::prev(std::end(kBands))->Spending : 1;
    std::vector<Place> places;
    const auto all = OtherPlayers();
    const size_t each = IsForTeams(ranking) ? 2 : 1;
    for (size_t i = each - 1; i < all.size(); i += each) places.push_back({&all[i], ScoreOf(all[i], ranking)});
    if (!IsForAllServers(ranking))
      std::erase_if(places, [](const Place& place) { return place.Who->World != kThisServer; });
    places.push_back({nullptr, own});
    std::erase_if(places, [least](const Place& place) { return place.Score < least; });
    std::stable_sort(places.begin(), places.end(),
                     [](const Place& a, const Place& b) { return a.Score > b.Score; });
    return places;
  }

  // The partner of another player, in the rankings of pairs.
  const OtherPlayer* PartnerOf(int32_t ranking, const Place& place) {
    return place.Who ? place.Who - 1 : FindOtherPlayer(m_server.AskingPlayer().Of<Ranked>().Partners[ranking]);
  }

  void FillPlace(net::CSPlayerRankData& row, int32_t ranking, const Place& place, int32_t rank) {
    row.Ranking = static_cast<uint16_t>(rank);
    row.BaseShowCnt = 1;
    net::CSRoleBaseShowData& shown = *row.BaseShowData[0];
    if (place.Who) {
      ShowPlayer(shown, *place.Who);
    } else {
      ShowSelf(shown, m_server);
    }
    const OtherPlayer* partner = IsForTeams(ranking) ? PartnerOf(ranking, place) : nullptr;
    if (partner) ShowPlayer(*row.BaseShowData[row.BaseShowCnt++], *partner);
    row.SpecParamCnt = 1;
    row.SpecParam[0] = place.Score;
    if (IsForChapters(ranking)) {
      row.SpecParamCnt = place.Score == 0 ? 0 : 2;
      row.SpecParam[0] = place.Score / kEachChapter;
      row.SpecParam[1] = place.Score % kEachChapter;
    }
  }

  void TellTasks(const Race& race) {
    stand_in::Tell<net::CSNotifyTaskStandardConfig>(m_server, [&](auto& told) {
      told.ActivityType = race.Activity + 1;
      for (const RaceTask& task : kRaceTasks) {
        net::CSTaskStandardCfgEntry& entry = *told.TaskList[told.TaskCnt++];
        entry.TaskID = told.TaskCnt;
        entry.TaskDesc = std::string(race.What) + "达到" + std::to_string(NeededIn(race, task));
        entry.MaxProgress = NeededIn(race, task);
        entry.TaskJump = race.Way;
        AddReward(*entry.BootyList, kDiamonds, 0, task.Diamonds);
      }
    });
    TellTaskState(race);
  }
  void TellTaskState(const Race& race) {
    stand_in::Tell<net::CSNotifyTaskStandardData>(m_server, [&](auto& told) {
      const Standing now = StandingIn(race.Activity, static_cast<int32_t>(race.Ranking));
      const uint64_t reached = Reached(race, now.Score);
      told.ActivityType = race.Activity + 1;
      for (const RaceTask& task : kRaceTasks) {
        net::CSTaskStandardDataEntry& entry = *told.TaskList[told.TaskCnt++];
        entry.TaskID = told.TaskCnt;
        entry.Progress = static_cast<int32_t>(std::min<uint64_t>(reached, NeededIn(race, task)));
        entry.CompleteTime = reached >= NeededIn(race, task) ? m_server.Now() : 0;
        entry.HaveDrawn = m_claimed[m_server.Asking()].contains({race.Ranking, now.Run, entry.TaskID});
      }
    });
  }

  // A pair is liked together.
  template <class Entry>
  void FillLiked(Entry& entry, int32_t ranking, uint64_t liked) {
    entry.RoleCnt = 1;
    entry.RoleIDList[0] = liked;
    const OtherPlayer* other = FindOtherPlayer(liked);
    const OtherPlayer* partner = IsForTeams(ranking) ? PartnerOf(ranking, {other, 0}) : nullptr;
    // His own pair stays liked when he gets further with somebody else: it is told without the partner.
    if (partner) entry.RoleIDList[entry.RoleCnt++] = other ? partner->Role : liked;
  }
  void TellLikes(int32_t ranking) {
    if (ranking == kLeagueRanking) return TellLikesOfLeagues();
    stand_in::Tell<net::CSNotifyRankLikeData>(m_server, [&](auto& told) {
      told.RankTypeID = ranking;
      told.IsAll = 1;
      const std::vector<Place> places = PlacesOf(ranking);
      for (size_t i = 0; i < places.size() && told.LikeCnt < told.LikeList.Max(); ++i) {
        const OtherPlayer* other = places[i].Who;
        const uint64_t role = other ? other->Role : m_server.AskingRole();
        net::CSRankLikeEntry& entry = *told.LikeList[Next(told.LikeCnt)];
        entry.Ranking = static_cast<uint32_t>(i + 1);
        entry.Like = (other ? other->Level : 0) + m_likes[{ranking, role}];
        FillLiked(entry, ranking, role);
      }
    });
  }
  // Sends the leagues' likes one by one: a message has room for three, and others may have stood on the podium
  // before.
  void TellLikesOfLeagues() {
    for (const auto& entry : m_likes) {
      if (entry.first.first != kLeagueRanking) continue;
      stand_in::Tell<net::CSNotifyRankLikeData>(m_server, [&](auto& told) {
        told.RankTypeID = kLeagueRanking;
        net::CSRankLikeEntry& likes = *told.LikeList[Next(told.LikeCnt)];
        likes.Like = entry.second;
        FillLiked(likes, kLeagueRanking, entry.first.second);
      });
    }
  }
  void TellToday() {
    stand_in::Tell<net::CSNotifyRankLikePlayerData>(m_server, [this](auto& told) {
      for (const auto& [ranking, role] : m_today[m_server.Asking()]) {
        net::CSRankLikeRecordEntry& record = *told.DataList[Next(told.DataCnt)];
        record.RankTypeID = ranking;
        FillLiked(record, ranking, role);
      }
      told.TodayLikeRemain = LikesOfToday(m_server) - told.DataCnt;
    });
  }

  GameServer& m_server;
  std::map<std::pair<uint32_t, int32_t>, Standing> m_standings;  // in events that go on, by account and ranking
  std::map<std::pair<uint32_t, uint32_t>, Standing> m_ends;      // of races, by account and ranking
  OfRun<uint64_t> m_spent;                                       // diamonds
  std::map<uint32_t, uint32_t> m_lastVisit;                      // by account
  std::map<Liked, uint32_t> m_likes;
  std::map<uint32_t, std::vector<Liked>> m_today;                   // by account
  std::map<uint32_t, std::set<std::array<uint32_t, 3>>> m_claimed;  // race, run and task, by account
};
}  // namespace

// Opens the activities of a race: its ranking, its tasks and its gifts.
static void OpenRace(GameServer& server, const Race& race, uint32_t days) {
  for (uint32_t activity : {0, 1, 2}) server.OpenActivity(race.Activity + activity, days);
}

void Page_rankings(GameServer& server) {
  constexpr uint32_t kDays = 7, kFirstRace = 302;
  auto rankings = std::make_shared<Rankings>(server);
  for (const Race& race : kRaces) {
    server.SeeLonger(race.Activity);
    if (race.Ranking == kFirstRace) OpenRace(server, race, kDays);
    server.Of<ActivityTasks>().Claim[race.Activity + 1] = [=, &race](uint32_t task, auto& rewards) {
      return rankings->ClaimTask(race, task, rewards);
    };
  }
  server.OpenActivity(kSpendingActivity, kDays);
  server.EachDay([=] { rankings->Enter(); });
  server.OnNewDay([=] { rankings->NewDay(); });
  server.OnSecond([=] { rankings->PayAfterEvents(); });
  server.EachRun(kSpendingActivity, [=] { rankings->TakeSpending(); });
  server.Of<Deeds>().AfterSpending.push_back([=](uint32_t currency, uint32_t amount) {
    if (currency == kDiamonds) rankings->Spend(amount);
  });

  Answer<net::CSGetRankReq, net::CSGetRankRes>(
      server, [=](const auto& asked, auto& reply) { rankings->Fill(asked, reply); });
  Answer<net::CSRankLikeReq, net::CSRankLikeRes>(server, [=](const auto& asked, auto& reply) {
    reply.Result->Ret = static_cast<int32_t>(rankings->Like(asked, *reply.BootyAwardList));
  });
  // "race 303": opens this race in place of the present one, as the calendar does each week. There is no room for
  // the activities of all. A second number says how many days it lasts.
  server.Gm("race", [&server](const GmWords& words) {
    const uint32_t wanted = NumberIn(words, 0);
    for (const Race& race : kRaces) {
      for (uint32_t activity : {0, 1, 2})
        if (server.IsOpen(race.Activity + activity)) server.CloseActivity(race.Activity + activity);
      if (race.Ranking == wanted) OpenRace(server, race, NumberIn(words, 1, kDays));
    }
    return std::string();
  });
  // "score 206 90000": sets the player's score in a ranking.
  server.Gm("score", [&server](const GmWords& words) {
    server.AskingPlayer().Of<Ranked>().Scores[static_cast<int32_t>(NumberIn(words, 0))] =
        NumberIn(words, 1, 100000);
    return std::string();
  });
}

}  // namespace stand_in
