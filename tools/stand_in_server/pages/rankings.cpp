// Rankings: the player's place among others, likes, what places win by mail, and the races after a server has
// opened.
#include <algorithm>
#include <map>

#include "base/number.h"
#include "config/rows/plant.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/rank_config_mgr.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/result.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/duels.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/rankings.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kSpendingActivity = 160;
int32_t LikesOfToday(const GameServer& server) { return server.IsFirstDay() ? 0 : 3; }

struct Ranking {
  RankId Id;
  bool IsForAllServers = false;                // the others are for players of this server
  bool PaysDaily = false, PaysWeekly = false;  // for places
  uint32_t Activity = 0;                       // or it pays when this one ends
  uint32_t Function = 0;                       // lets a player see it and take part; 0: everybody does
  // A race has tasks and gifts, too: their activities follow its own.
  struct {
    const char* What = nullptr;  // its tasks ask for
    uint32_t Way = 0;            // to where the player does it
    uint32_t Counts = 1;         // what its tasks count by
  } Race{};
  bool IsRace() const { return Race.What != nullptr; }
};
constexpr Ranking kRankings[] = {
    {.Id = RANKID_NOMAL_CHAPTER},
    {.Id = RANKID_ROLE_LEVEL},
    {.Id = RANKID_ROLE_FIGHT_VAL},
    {.Id = RANKID_WORLD_BOSS, .PaysDaily = true},
    {.Id = RANKID_ELEMENT_TOWER_PHYSICAL, .IsForAllServers = true},
    {.Id = RANKID_ELEMENT_TOWER_POISON, .IsForAllServers = true},
    {.Id = RANKID_ELEMENT_TOWER_WATER, .IsForAllServers = true},
    {.Id = RANKID_ELEMENT_TOWER_FIRE, .IsForAllServers = true},
    {.Id = RANKID_ELEMENT_TOWER_THUNDER, .IsForAllServers = true},
    {.Id = RANKID_THREE_STAR},
    {.Id = RANKID_CROSS_WORLD_BOSS, .IsForAllServers = true, .PaysDaily = true},
    {.Id = RANKID_CROSS_PVP_DUEL, .IsForAllServers = true, .PaysDaily = true},
    {.Id = RANKID_TEAM_HELL_DAILY, .IsForAllServers = true, .PaysDaily = true},
    {.Id = RANKID_TEAM_HELL_WEEK, .IsForAllServers = true, .PaysWeekly = true},
    {.Id = RANKID_SVR_OPEN_FIN_CHAPTER, .Activity = 142, .Function = 643, .Race = {"关卡数", 63}},
    {.Id = RANKID_SVR_OPEN_LEVEL, .Activity = 145, .Function = 644, .Race = {"等级", 19}},
    {.Id = RANKID_SVR_OPEN_PLANT_COLLECT, .Activity = 148, .Function = 645, .Race = {"植物数量", 3}},
    {.Id = RANKID_SVR_OPEN_THREE_STAR, .Activity = 154, .Function = 646, .Race = {"三星挑战的星数", 27}},
    {.Id = RANKID_SVR_OPEN_ELEMENT_TOWER, .Activity = 173, .Function = 647, .Race = {"元素之塔的层数", 23}},
    {.Id = RANKID_SVR_OPEN_SHENG_WU_LEVEL, .Activity = 176, .Function = 648, .Race = {"神兽战力", 29, 1000}},
    {.Id = RANKID_FARM_PROSPEROUSVAL},
    {.Id = RANKID_CROSS_CONSUME, .IsForAllServers = true, .Activity = kSpendingActivity, .Function = 718},
    {.Id = RANKID_SPRING_NIEN, .IsForAllServers = true, .Activity = 161},
    {.Id = RANKID_GROTTO_ACT, .Activity = 179},
    {.Id = RANKID_CROSS_GROTTO_ACT, .IsForAllServers = true, .Activity = 180},
};
const Ranking& RowOf(RankId ranking) {
  return Known(kRankings, ranking, &Ranking::Id, "there is no such ranking");
}
bool IsForTeams(RankId ranking) { return ranking == RANKID_TEAM_HELL_DAILY || ranking == RANKID_TEAM_HELL_WEEK; }
bool IsForChapters(RankId ranking) {
  return ranking == RANKID_NOMAL_CHAPTER || ranking == RANKID_SVR_OPEN_FIN_CHAPTER;
}

// A score of chapters: the furthest one and how many of its stages are passed.
constexpr uint64_t kEachChapter = 100;
uint64_t ScoreIn(int32_t chapter, int32_t stage) {
  return kEachChapter * static_cast<uint64_t>(chapter) + static_cast<uint64_t>(stage);
}
uint64_t AllStars() {
  constexpr uint64_t kStarsOfChapter = 3;
  return kStarsOfChapter * ThreeStarCfgMgr::Instance().GetEliteChallengeConfigList().size();
}
uint64_t AllPlants() {
  return static_cast<uint64_t>(std::ranges::count_if(PlantTables().GetAllPlantCfgList(),
                                                     [](const auto& plant) { return plant->SortingID != 0; }));
}

// To reach so much: there are twelve chapters, and twelve plants to summon.
CountedTasks::Kind TasksOf(const Ranking& ranking) {
  constexpr std::pair<uint32_t, uint32_t> kDiamondsFor[] = {{1, 10}, {5, 20}, {10, 50}, {12, 100}};
  const auto& race = ranking.Race;
  std::vector<CountedTasks::Row> rows;
  for (const auto& [count, diamonds] : kDiamondsFor) {
    const uint32_t needed = count * race.Counts;
    rows.push_back({Format("{0}达到{1}", race.What, needed), needed, diamonds});
  }
  const auto row = RankConfigMgr::Instance().GetRankCfgById(static_cast<uint32_t>(ranking.Id));
  return {.Name = (row ? row->RankName : "") + "任务",
          .Activity = ranking.Activity + 1,
          .Reward = 0,
          .Way = race.Way,
          .Rows = rows};
}

struct Band {
  int32_t Best, Worst, Spending;
  uint32_t Diamonds, Items;
};
constexpr Band kBands[] = {{1, 1, 5000, 1000, 20}, {2, 2, 4000, 800, 15}, {3, 3, 3000, 600, 12},
                           {4, 10, 1000, 400, 8},  {11, 20, 500, 200, 5}, {21, 100, 100, 100, 3}};

class Rankings {
 public:
  explicit Rankings(GameServer& server) : m_server(server), m_spent(server, kSpendingActivity) {
    for (const Ranking& race : kRankings)
      if (race.IsRace()) m_tasks.try_emplace(race.Id, server, TasksOf(race));
  }

  void Enter() {
    PayPlaces();
    PayAfterEvents();
    stand_in::Tell<net::CSNotifyRankCfg>(m_server, [](auto& told) {
      constexpr int32_t kEachDay = 1, kEachSeason = 4;
      const auto tell = [&told](RankId ranking, int32_t mail) {
        for (const Band& band : kBands)
          FillBand(*told.RankBootyCfgList[Next(told.RankBootyCfgCnt)], ranking, mail, band);
      };
      for (const Ranking& ranking : kRankings)
        if (ranking.PaysDaily || ranking.PaysWeekly || ranking.Activity != 0) tell(ranking.Id, kEachDay);
      tell(RANKID_LEAGUE_BOSS_SCORE, kEachDay);
      tell(RANKID_CROSS_PVP_DUEL, kEachSeason);
    });
    stand_in::Tell<net::CSNotifyRankActRelationCfg>(m_server, [this](auto& told) {
      // Players see the first one that is there: the present one, not that of last week.
      for (const bool isOpen : {true, false}) {
        for (const Ranking& race : kRankings) {
          if (!race.IsRace() || m_server.IsOpen(race.Activity) != isOpen) continue;
          net::CSRankActRelationCfgEntry& entry = *told.RankActCfgList[Next(told.RankActCfgCnt)];
          entry.RankID = static_cast<uint32_t>(race.Id);
          entry.FuncID = race.Function;
          entry.RankActivtyID = race.Activity;
          entry.TaskActivtyID = race.Activity + 1;
          entry.GiftActivtyID = race.Activity + 2;
        }
      }
    });
    for (const Ranking& ranking : kRankings) TellLikes(ranking.Id);
    TellLikes(RANKID_LEAGUE_FIGHT);
    TellToday();
  }

  // Pays for the places that the player had in events which are over by now, and tells the tasks of races how far
  // he is.
  void PayAfterEvents() {
    for (const Ranking& ranking : kRankings) {
      const bool isSeen = ranking.Function == 0 || m_server.HasOpened(ranking.Function);
      if (ranking.Activity == 0 || !isSeen) continue;
      const Standing last = PayAfter(ranking);
      if (!ranking.IsRace()) continue;
      if (last.Run != 0) m_ends[{m_server.Asking(), ranking.Id}] = last;
      // Tasks count chapters, not their stages.
      const uint64_t reached = OwnScore(ranking.Id) / (IsForChapters(ranking.Id) ? kEachChapter : 1);
      m_tasks.at(ranking.Id).Reach(static_cast<uint32_t>(reached));
    }
  }
  // What is spent counts as long as its ranking lasts.
  void Spend(uint32_t diamonds) {
    if (m_server.IsOpen(kSpendingActivity)) m_spent.Mine() += diamonds;
    TakeSpending();
  }
  void TakeSpending() { m_server.AskingPlayer().Of<Ranked>().Scores[RANKID_CROSS_CONSUME] = m_spent.Mine(); }

  void Fill(const net::CSGetRankReq& asked, net::CSGetRankRes& reply) {
    const Ranking& ranking = RowOf(static_cast<RankId>(asked.RankID));
    reply.RankID = asked.RankID;
    const std::vector<Place> places = PlacesOf(ranking.Id);
    const int32_t shown = std::min({asked.TopCnt, static_cast<int32_t>(places.size()), reply.RankList.Max()});
    for (int32_t i = 0; i < shown; ++i) {
      FillPlace(*reply.RankList[Next(reply.RankCnt)], ranking.Id, places[static_cast<size_t>(i)], i + 1);
    }
    reply.SelfRanking = OwnPlace(places);
    FillPlace(*reply.SelfRankData, ranking.Id, {nullptr, ShownScore(ranking)}, reply.SelfRanking);
  }

  void Like(const net::CSRankLikeReq& asked, net::CSBootyAwardList& rewards) {
    std::vector<Liked>& today = m_today.Mine();
    const auto ranking = static_cast<RankId>(asked.RankTypeID);
    const uint64_t role = asked.RoleIDList[0];
    if (ranking != RANKID_LEAGUE_FIGHT) {
      const std::vector<Place> places = PlacesOf(ranking);
      // The liked player may stand at another place than when this one looked. A pair may be his own; after
      // midnight he still sees it where it was.
      const auto isHe = [role](const Place& place) { return place.Who && place.Who->Role == role; };
      const bool isOwnPair = IsForTeams(ranking) && role == m_server.AskingRole();
      Require(isOwnPair || std::ranges::any_of(places, isHe), "he doesn't stand there");
    }
    RefuseUnless(std::ranges::count(today, Liked{ranking, role}) == 0, kTakenAlready);
    constexpr uint32_t kFromTomorrow = 20200028;
    RefuseUnless(std::ssize(today) < LikesOfToday(m_server), m_server.IsFirstDay() ? kFromTomorrow : kNoneToday);
    today.push_back({ranking, role});
    ++m_likes[{ranking, role}];
    AddReward(rewards, kGold, 0, 100);
    GiveRewards(m_server, rewards);
    TellLikes(ranking);
    TellToday();
  }

 private:
  using Liked = std::pair<RankId, uint64_t>;  // and the role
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
    const bool isWeekOver = GameServer::WeekOf(last) != GameServer::WeekOf(now);
    for (const Ranking& ranking : kRankings) {
      if (!ranking.PaysDaily && !(ranking.PaysWeekly && isWeekOver)) continue;
      const int32_t place = OwnPlace(PlacesOf(ranking.Id));
      if (ranking.Id == RANKID_CROSS_PVP_DUEL) {
        const uint32_t end = std::max(std::min(today, DuelSeasonAfter(lastDay)), lastDay + 1);
        Pay(ranking.Id, place, "", end - lastDay);
        if (DuelSeasonOf(lastDay) != DuelSeasonOf(today)) Pay(ranking.Id, place, "赛季");
      } else {
        Pay(ranking.Id, place);
        m_server.AskingPlayer().Of<Ranked>().Scores.erase(ranking.Id);
      }
    }
    Pay(RANKID_LEAGUE_BOSS_SCORE, m_server.Of<PlacesOfLeagues>().WithBoss());
  }
  // How the player stands in an event: a run of its activity.
  struct Standing {
    uint32_t Run = 0;  // 0: none
    uint64_t Score = 0;
  };
  // Returns what it has paid for. The next run may have begun since, and with it another score.
  Standing PayAfter(const Ranking& ranking) {
    const Standing now{.Run = m_server.RunOf(ranking.Activity).Number, .Score = OwnScore(ranking.Id)};
    const bool isOpen = m_server.IsOpen(ranking.Activity);
    const Standing last = std::exchange(m_standings[{m_server.Asking(), ranking.Id}], isOpen ? now : Standing{});
    const bool isSame = last.Run == now.Run;
    if (last.Run == 0 || (isSame && isOpen)) return {};
    const Standing& end = isSame ? now : last;
    const int32_t place = OwnPlace(PlacesOf(ranking, end.Score));
    Pay(ranking.Id, place);
    if (ranking.Id == RANKID_SPRING_NIEN && place == 1) m_server.Of<Titles>().Give(kHuntersTitle);
    m_server.Of<Titles>().GiveLooks(place);
    return end;
  }
  // Sends what the place wins; 0: he has none.
  void Pay(RankId ranking, int32_t place, const std::string& of = "", uint32_t days = 1) {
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

  static void FillBand(net::CSRankBootyCfgEntry& entry, RankId ranking, int32_t mail, const Band& band) {
    entry.RankID = ToInt(ranking);
    entry.MailType = mail;
    entry.MaxRank = band.Best;
    entry.MinRank = band.Worst;
    if (ranking == RANKID_CROSS_CONSUME) entry.MinValue = band.Spending;
    FillRewards(*entry.BootyList, band);
  }
  static void FillRewards(net::CSBootyAwardList& rewards, const Band& band, uint32_t days = 1) {
    AddReward(rewards, kDiamonds, 0, days * band.Diamonds);
    AddReward(rewards, kItem, 3002, days * 10 * band.Items);
    AddReward(rewards, kItem, 3003, days * band.Items);
    if (band.Worst <= 3) AddReward(rewards, kItem, 3802, days * band.Items);
  }

  uint64_t ScoreOf(const OtherPlayer& player, RankId ranking) {
    const uint64_t strength = player.Fight;
    constexpr uint32_t kTowers = 5;
    const uint32_t floors = player.Level / 7;  // of six in each tower
    // Nobody else has all stars or plants yet: who gets there is the first.
    const auto lessThan = [&](uint64_t all) { return std::min<uint64_t>(player.Level / 2, all - 1); };
    switch (ranking) {
      case RANKID_NOMAL_CHAPTER:
      case RANKID_SVR_OPEN_FIN_CHAPTER: {
        const ChapterReached reached = ChapterOf(player);
        return ScoreIn(reached.Chapter, reached.Stage);
      }
      case RANKID_ROLE_FIGHT_VAL: return strength;
      case RANKID_WORLD_BOSS: return strength * 250;
      case RANKID_CROSS_WORLD_BOSS: return strength * 200;
      case RANKID_SPRING_NIEN: return strength * 100;
      case RANKID_SVR_OPEN_SHENG_WU_LEVEL: return strength * 3 / 10;
      case RANKID_CROSS_CONSUME: return strength / 5;
      case RANKID_GROTTO_ACT:
      case RANKID_CROSS_GROTTO_ACT: return strength / 500;
      case RANKID_ELEMENT_TOWER_PHYSICAL:
      case RANKID_ELEMENT_TOWER_POISON:
      case RANKID_ELEMENT_TOWER_WATER:
      case RANKID_ELEMENT_TOWER_FIRE:
      case RANKID_ELEMENT_TOWER_THUNDER: return floors;
      case RANKID_SVR_OPEN_ELEMENT_TOWER: return kTowers * floors;
      case RANKID_THREE_STAR:
      case RANKID_SVR_OPEN_THREE_STAR: return lessThan(AllStars());
      case RANKID_SVR_OPEN_PLANT_COLLECT: return lessThan(AllPlants());
      case RANKID_CROSS_PVP_DUEL: return static_cast<uint64_t>(DuelScoreOf(m_server, player));
      case RANKID_FARM_PROSPEROUSVAL: return static_cast<uint64_t>(FarmProsperityOf(player));
      default: return player.Level;
    }
  }
  // The player's score: what other pages have told of him. His level, strength and chapters are known here.
  uint64_t OwnScore(RankId ranking) {
    const GameServer::Role& player = m_server.AskingPlayer();
    if (ranking == RANKID_ROLE_LEVEL || ranking == RANKID_SVR_OPEN_LEVEL) return player.Level;
    if (ranking == RANKID_ROLE_FIGHT_VAL) return m_server.Strength();
    const auto& progress = player.Of<ChapterProgress>();
    if (IsForChapters(ranking)) return ScoreIn(progress.Chapter, progress.Stage);
    const auto& scores = player.Of<Ranked>().Scores;
    const auto score = scores.find(ranking);
    return score == scores.end() ? 0 : score->second;
  }
  // A race that is over stays as it ended.
  uint64_t ShownScore(const Ranking& ranking) {
    const Standing& end = m_ends[{m_server.Asking(), ranking.Id}];
    const bool isOver = end.Run != 0 && end.Run == m_server.RunOf(ranking.Activity).Number;
    return isOver ? end.Score : OwnScore(ranking.Id);
  }
  std::vector<Place> PlacesOf(RankId id) {
    const Ranking& ranking = RowOf(id);
    const bool isRanked = id != RANKID_CROSS_PVP_DUEL || IsRankedInDuels(m_server);
    return PlacesOf(ranking, isRanked ? ShownScore(ranking) : 0);
  }
  std::vector<Place> PlacesOf(const Ranking& ranking, uint64_t own) {
    const uint64_t least = ranking.Id == RANKID_CROSS_CONSUME ? std::prev(std::end(kBands))->Spending : 1;
    std::vector<Place> places;
    const auto all = OtherPlayers();
    const size_t each = IsForTeams(ranking.Id) ? 2 : 1;
    for (size_t i = each - 1; i < all.size(); i += each) places.push_back({&all[i], ScoreOf(all[i], ranking.Id)});
    if (!ranking.IsForAllServers)
      std::erase_if(places, [](const Place& place) { return place.Who->World != kThisServer; });
    places.push_back({nullptr, own});
    std::erase_if(places, [least](const Place& place) { return place.Score < least; });
    std::stable_sort(places.begin(), places.end(),
                     [](const Place& a, const Place& b) { return a.Score > b.Score; });
    return places;
  }

  // The partner of another player, in the rankings of pairs.
  const OtherPlayer* PartnerOf(RankId ranking, const Place& place) {
    return place.Who ? place.Who - 1 : FindOtherPlayer(m_server.AskingPlayer().Of<Ranked>().Partners[ranking]);
  }

  void FillPlace(net::CSPlayerRankData& row, RankId ranking, const Place& place, int32_t rank) {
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

  // A pair is liked together.
  template <class Entry>
  void FillLiked(Entry& entry, RankId ranking, uint64_t liked) {
    entry.RoleCnt = 1;
    entry.RoleIDList[0] = liked;
    const OtherPlayer* other = FindOtherPlayer(liked);
    const OtherPlayer* partner = IsForTeams(ranking) ? PartnerOf(ranking, {other, 0}) : nullptr;
    // His own pair stays liked when he gets further with somebody else: it is told without the partner.
    if (partner) entry.RoleIDList[entry.RoleCnt++] = other ? partner->Role : liked;
  }
  void TellLikes(RankId ranking) {
    if (ranking == RANKID_LEAGUE_FIGHT) return TellLikesOfLeagues();
    stand_in::Tell<net::CSNotifyRankLikeData>(m_server, [&](auto& told) {
      told.RankTypeID = ToInt(ranking);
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
      if (entry.first.first != RANKID_LEAGUE_FIGHT) continue;
      stand_in::Tell<net::CSNotifyRankLikeData>(m_server, [&](auto& told) {
        told.RankTypeID = ToInt(RANKID_LEAGUE_FIGHT);
        net::CSRankLikeEntry& likes = *told.LikeList[Next(told.LikeCnt)];
        likes.Like = entry.second;
        FillLiked(likes, RANKID_LEAGUE_FIGHT, entry.first.second);
      });
    }
  }
  void TellToday() {
    stand_in::Tell<net::CSNotifyRankLikePlayerData>(m_server, [this](auto& told) {
      for (const auto& [ranking, role] : m_today.Mine()) {
        net::CSRankLikeRecordEntry& record = *told.DataList[Next(told.DataCnt)];
        record.RankTypeID = ToInt(ranking);
        FillLiked(record, ranking, role);
      }
      told.TodayLikeRemain = LikesOfToday(m_server) - told.DataCnt;
    });
  }

  GameServer& m_server;
  std::map<std::pair<uint32_t, RankId>, Standing> m_standings;  // in events that go on, by account and ranking
  std::map<std::pair<uint32_t, RankId>, Standing> m_ends;       // of races, by account and ranking
  std::map<RankId, CountedTasks> m_tasks;                       // of races
  OfRun<uint64_t> m_spent;                                      // diamonds
  std::map<uint32_t, uint32_t> m_lastVisit;                     // by account
  std::map<Liked, uint32_t> m_likes;
  OfDay<std::vector<Liked>> m_today{m_server};
};
}  // namespace

// Opens the activities of a race: its ranking, its tasks and its gifts.
static void OpenRace(GameServer& server, const Ranking& race, uint32_t days) {
  for (uint32_t activity : {0, 1, 2}) server.OpenActivity(race.Activity + activity, days);
}

void Page_rankings(GameServer& server) {
  constexpr uint32_t kDays = 7;
  auto rankings = std::make_shared<Rankings>(server);
  for (const Ranking& race : kRankings) {
    if (!race.IsRace()) continue;
    server.SeeLonger(race.Activity);
    if (race.Id == RANKID_SVR_OPEN_LEVEL) OpenRace(server, race, kDays);
  }
  server.OpenActivity(kSpendingActivity, kDays);
  server.EachDay([=] { rankings->Enter(); });
  server.OnSecond([=] { rankings->PayAfterEvents(); });
  server.EachRun(kSpendingActivity, [=] { rankings->TakeSpending(); });
  server.Of<Deeds>().AfterSpending.push_back([=](uint32_t currency, uint32_t amount) {
    if (currency == kDiamonds) rankings->Spend(amount);
  });

  Answer<net::CSGetRankReq, net::CSGetRankRes>(
      server, [=](const auto& asked, auto& reply) { rankings->Fill(asked, reply); });
  Answer<net::CSRankLikeReq, net::CSRankLikeRes>(
      server, [=](const auto& asked, auto& reply) { rankings->Like(asked, *reply.BootyAwardList); });
  // "race 303": opens this race in place of the present one, as the calendar does each week. There is no room for
  // the activities of all. A second number says how many days it lasts.
  server.Gm("race", [&server](const GmWords& words) {
    const auto wanted = static_cast<RankId>(NumberIn(words, 0));
    for (const Ranking& race : kRankings) {
      if (!race.IsRace()) continue;
      for (uint32_t activity : {0, 1, 2})
        if (server.IsOpen(race.Activity + activity)) server.CloseActivity(race.Activity + activity);
      if (race.Id == wanted) OpenRace(server, race, NumberIn(words, 1, kDays));
    }
  });
  // "score 206 90000": sets the player's score in a ranking.
  server.Gm("score", [&server](const GmWords& words) {
    server.AskingPlayer().Of<Ranked>().Scores[static_cast<RankId>(NumberIn(words, 0))] =
        NumberIn(words, 1, 100000);
  });
}

}  // namespace stand_in
