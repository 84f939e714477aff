// Missions of the day, achievements and the tasks of beginners. What counts is what the player asks this server
// for.
#include "base/format.h"
#include "config/rows/achievement.h"
#include "config/rows/mission.h"
#include "config/rows/plant_growth.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/carnival.h"
#include "proto/farm_own.h"
#include "proto/mission.h"
#include "proto/plant.h"
#include "tools/stand_in_server/after_battle.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/beginner_tasks.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kPointsOfBox = 20, kMissionBoxes = 5;

struct Progress {
  int32_t Now = 0;
  uint32_t DoneAt = 0;
  bool IsDrawn = false;
};
using ProgressOf = std::map<uint32_t, Progress>;

const RowList<ResDef::MissionConfig>& Missions() {
  static ResDictionary<uint32_t, ResDef::MissionConfig> table{&ResDef::MissionConfig::MissionID};
  return table.RawList();
}
const RowList<ResDef::AchieveBaseConfig>& Achievements() {
  static ResDictionary<uint32_t, ResDef::AchieveBaseConfig> table{&ResDef::AchieveBaseConfig::ID};
  return table.RawList();
}

// Whether all plants that the player has are at their highest level.
bool HasRaisedAll(const Fighters& own) {
  const auto canRaise = [](const auto& plant) {
    return plant.second.Level < PlantTables().GetPlantUpLevelCfgsById(plant.first).back()->Level;
  };
  const auto canRaiseHybrid = [](const auto& hybrid) {
    return hybrid.second < PlantTables().GetHybridPlantMaxLv(hybrid.first);
  };
  return !own.Plants.empty() && std::ranges::none_of(own.Plants, canRaise) &&
         std::ranges::none_of(own.Hybrids, canRaiseHybrid);
}

struct MissionPlayer {
  ProgressOf Missions{}, Achievements{};
  std::set<uint32_t> Boxes{};  // the boxes that were taken today
  size_t Task = 0;
  Progress TaskProgress{};
  std::map<MissionDeed, int32_t> Done{};  // all deeds since the player began
  bool HasSeenTask = false;
  bool HasPlayed = false;  // today; without it he has only logged in
  uint32_t Day = 0;        // to which the missions and boxes belong
};

class MissionBook {
 public:
  explicit MissionBook(GameServer& server) : m_server(server) {}

  void Enter() {
    BeginDay();
    if (Mine().Achievements.empty()) SkipTasks();
    if (Mine().Missions.empty()) CountIn(Missions(), Mine().Missions, kLogIn, 1);
    if (Mine().Achievements.empty()) CountIn(Achievements(), Mine().Achievements, kLogIn, 1);
    // Without the missions for raising plants he would never get the last boxes again.
    constexpr int32_t kAll = 100;
    if (HasRaisedAll(m_server.AskingPlayer().Of<Fighters>()))
      CountIn(Missions(), Mine().Missions, kRaisePlant, kAll);
    TellAll();
    stand_in::Tell<net::CSNotifyNewGuidTaskCfg>(m_server, [](auto& told) {
      for (const auto& task : kBeginnerTasks) {
        net::CSNewGuidTaskCfgEntry& entry = *told.TaskDataList[told.TaskDataCnt++];
        entry.TaskID = entry.SortNo = told.TaskDataCnt;
        entry.TaskName = task.Name;
        entry.TaskDesc = task.Text;
        entry.ProgressMax = task.Needed;
        entry.TaskJump = task.Way;
        FillTask(*entry.BootyAwardList, task);
      }
    });
    LookAtTask();
    TellTask();
  }
  void Count(MissionDeed deed, int32_t times = 1) {
    Mine().HasPlayed = true;
    CountIn(Missions(), Mine().Missions, deed, times);
    CountIn(Achievements(), Mine().Achievements, deed, times);
    Mine().Done[deed] += times;
    LookAtTask();
    TellAll();
    TellTask();
  }
  // Levels and lost fights come without a request: the page looks for them itself.
  void Watch() {
    const int32_t before = Mine().TaskProgress.Now;
    LookAtTask();
    if (Mine().TaskProgress.Now != before) TellTask();
  }

  // DrawMission and its neighbours add to `rewards` what is due.
  void DrawMission(uint32_t id, net::CSBootyAwardList& rewards) {
    for (auto row : Missions()) {
      if (row->MissionID == id && Draw(Mine().Missions[id])) AddUpRewards(rewards, row->RewardId);
    }
  }
  void DrawAchievement(uint32_t id, net::CSBootyAwardList& rewards) {
    for (auto row : Achievements()) {
      if (row->ID == id && Draw(Mine().Achievements[id])) AddUpRewards(rewards, row->BootyID);
    }
  }
  void DrawBox(uint32_t points, net::CSBootyAwardList& rewards) {
    if (Points() >= points && Mine().Boxes.insert(points).second) FillBox(rewards, points);
  }
  void DrawAllMissions(net::CSBootyAwardList& rewards) {
    for (auto row : Missions()) DrawMission(row->MissionID, rewards);
  }
  void DrawAllAchievements(net::CSBootyAwardList& rewards) {
    for (auto row : Achievements()) DrawAchievement(row->ID, rewards);
  }
  // Gives the rewards. Refuses when there are none.
  void Give(const net::CSBootyAwardList& rewards) {
    GiveRewards(m_server, rewards);
    TellAll();
    RefuseUnless(rewards.AwardItemCnt > 0, kNothingDue);
  }

  void DrawTask(net::CSRecvNewGuideTaskAwardRes& reply) {
    MissionPlayer& mine = Mine();
    RefuseUnless(Draw(mine.TaskProgress), kNothingDue);
    FillTask(*reply.BootyAwardList, kBeginnerTasks[mine.Task]);
    GiveRewards(m_server, *reply.BootyAwardList);
    mine.TaskProgress = {};
    reply.IsLast = ++mine.Task == std::size(kBeginnerTasks);
    LookAtTask();
    TellTask();
  }
  void SeeTask() {
    Mine().HasSeenTask = true;
    TellTask();
  }
  void FinishTask() {
    Require(Mine().Task < std::size(kBeginnerTasks), "all tasks are done");
    const BeginnerTask& task = kBeginnerTasks[Mine().Task];
    Add(Mine().TaskProgress, task.Needed, task.Needed);
    TellTask();
  }

 private:
  MissionPlayer& Mine() { return m_players[m_server.Asking()]; }
  void BeginDay() {
    MissionPlayer& mine = Mine();
    const uint32_t today = m_server.Today();
    if (std::exchange(mine.Day, today) == today) return;
    constexpr uint32_t kFunction = 207;
    const bool hasPlayed = std::exchange(mine.HasPlayed, false) || Points() > 0;
    net::CSBootyAwardList left;
    DrawAllMissions(left);
    for (uint32_t box = 1; box <= kMissionBoxes; ++box) DrawBox(box * kPointsOfBox, left);
    // To log in isn't worth a letter.
    if (m_server.HasOpened(kFunction) && hasPlayed && !mine.Boxes.empty()) MailLeft(m_server, "每日任务", left);
    mine.Missions.clear();
    mine.Boxes.clear();
    mine.HasSeenTask = false;
  }
  // A newcomer who begins at a higher level has done the tasks of the levels below.
  void SkipTasks() {
    const GameServer::Role& role = m_server.AskingPlayer();
    for (size_t i = 0; role.IsNewcomer && i < std::size(kBeginnerTasks); ++i) {
      const int32_t level = std::max(kBeginnerTasks[i].Chapter, kBeginnerTasks[i].Level);
      if (level != 0 && level < role.Level) Mine().Task = i + 1;
    }
  }
  // What the player has done before the task came counts, too.
  void LookAtTask() {
    MissionPlayer& mine = Mine();
    if (mine.Task >= std::size(kBeginnerTasks) || mine.TaskProgress.DoneAt != 0) return;
    const BeginnerTask& task = kBeginnerTasks[mine.Task];
    mine.TaskProgress.Now = 0;
    Add(mine.TaskProgress, task.Needed, DoneOf(task));
  }
  int32_t DoneOf(const BeginnerTask& task) {
    if (task.Chapter != 0) return HasPassed(m_server, task.Chapter);
    if (task.IsReached) return task.IsReached(m_server);
    return task.Counts == kNothing ? m_server.AskingPlayer().Level : Mine().Done[task.Counts];
  }

  void Add(Progress& progress, int32_t needed, int32_t times) const {
    progress.Now = std::min(progress.Now + times, needed);
    if (progress.Now >= needed && progress.DoneAt == 0) progress.DoneAt = m_server.Now();
  }
  template <class Rows>
  void CountIn(const Rows& rows, ProgressOf& progress, MissionDeed deed, int32_t times) {
    for (auto row : rows) {
      if (row->Behavior.Type == deed) Add(progress[IdOf(*row)], static_cast<int32_t>(row->MaxProgress), times);
    }
  }
  static uint32_t IdOf(const ResDef::MissionConfig& row) { return row.MissionID; }
  static uint32_t IdOf(const ResDef::AchieveBaseConfig& row) { return row.ID; }

  static bool Draw(Progress& progress) { return progress.DoneAt != 0 && !std::exchange(progress.IsDrawn, true); }
  static void FillBox(net::CSBootyAwardList& rewards, uint32_t points) {
    AddUpReward(rewards, kDiamonds, 0, points / 2);
    AddUpReward(rewards, kItem, 3001, points / 4);
    AddUpReward(rewards, kExperience, 0, points);
  }
  static void FillTask(net::CSBootyAwardList& rewards, const BeginnerTask& task) {
    for (const auto& gift : task.Gifts)
      AddReward(rewards, gift.IsRune ? kRuneReward : kItem, gift.Item, gift.Count);
    AddReward(rewards, kDiamonds, 0, 30);
    AddReward(rewards, kGold, 0, 300);
    AddReward(rewards, kItem, 3001, 10);
    // The task brings half a level; the other half comes from victories.
    if (task.BringsExperience)
      AddReward(rewards, kExperience, 0, ExperienceOf(static_cast<uint32_t>(task.Level)) / 2);
  }

  uint32_t Points() {
    uint32_t points = 0;
    for (auto row : Missions()) points += Mine().Missions[row->MissionID].IsDrawn ? row->ActiveDegree : 0;
    return points;
  }
  static std::string Told(const ProgressOf& progress) {
    return Packed<net::CSDailyMissionNotify>([&](auto& told) {
      told.FullList = 1;
      for (auto row : Missions()) {
        net::CSDailyMissionEntry& entry = *told.DailyMissionList[told.DailyMissionCnt++];
        entry.MissionID = row->MissionID;
        entry.ProgressMax = static_cast<int32_t>(row->MaxProgress);
        entry.ActiveDegree = row->ActiveDegree;
        auto done = progress.find(row->MissionID);
        if (done != progress.end()) Fill(entry, done->second);
      }
    });
  }
  template <class Entry>
  static void Fill(Entry& entry, const Progress& progress) {
    entry.Progress = progress.Now;
    entry.CompleteTime = progress.DoneAt;
    entry.HaveDrawn = progress.IsDrawn;
  }
  void TellAll() {
    m_server.Tell(net::CSDailyMissionNotify::kCommand, Told(Mine().Missions));
    stand_in::Tell<net::CSDailyMissionActiveDataNotify>(m_server, [&](auto& told) {
      told.ActiveDegree = Points();
      for (told.ActiveAwardNum = 0; told.ActiveAwardNum < kMissionBoxes; ++told.ActiveAwardNum) {
        net::CSDailyMissionActiveEntry& box = *told.ActiveAwardList[told.ActiveAwardNum];
        box.ActiveDegree = (told.ActiveAwardNum + 1) * kPointsOfBox;
        box.CompleteTime = told.ActiveDegree >= box.ActiveDegree;
        box.HaveDrawn = Mine().Boxes.contains(box.ActiveDegree);
        FillBox(*box.BootyAwardList, box.ActiveDegree);
      }
    });
    stand_in::Tell<net::CSAchieveNotifyRes>(m_server, [&](auto& told) {
      told.FullList = 1;
      for (const auto& [id, progress] : Mine().Achievements) {
        net::CSAchieveEntry& entry = *told.ArrAchieve[told.AchieveCnt++];
        entry.AchieveID = id;
        Fill(entry, progress);
      }
    });
  }
  // After the last one the game hears of a task that it doesn't know, and shows none. It may have missed the
  // answer that says so.
  void TellTask() {
    const MissionPlayer& mine = Mine();
    stand_in::Tell<net::CSNotifyNewGuidTaskData>(m_server, [&](auto& told) {
      told.TaskID = static_cast<int32_t>(mine.Task) + 1;
      told.CurProgress = mine.TaskProgress.Now;
      told.CompleteTime = mine.TaskProgress.DoneAt;
      told.HaveReceive = mine.TaskProgress.IsDrawn;
      told.IsClick = mine.HasSeenTask;
    });
  }

  GameServer& m_server;
  std::map<uint32_t, MissionPlayer> m_players;  // by account
};
using Book = std::shared_ptr<MissionBook>;

void AnswerClaims(GameServer& server, const Book& book) {
  Answer<net::CSDrawnDailyMissionAwardReq, net::CSDrawnDailyMissionAwardRes>(
      server, [=](const auto& asked, auto& reply) {
        book->DrawMission(asked.MissionID, *reply.BootyList);
        book->Give(*reply.BootyList);
      });
  Answer<net::CSDailyMissionAllAwardReq, net::CSDailyMissionAllAwardRes>(server, [=](const auto&, auto& reply) {
    book->DrawAllMissions(*reply.BootyList);
    book->Give(*reply.BootyList);
  });
  Answer<net::CSDrawnDailyActiveAwardReq, net::CSDrawnDailyActiveAwardRes>(
      server, [=](const auto& asked, auto& reply) {
        book->DrawBox(asked.ActiveDegree, *reply.BootyList);
        book->Give(*reply.BootyList);
      });
  Answer<net::CSDrawnAchieveAwardReq, net::CSDrawnAchieveAwardRes>(server, [=](const auto& asked, auto& reply) {
    book->DrawAchievement(asked.AchieveID, *reply.BootyList);
    book->Give(*reply.BootyList);
  });
  Answer<net::CSAchieveAllAwardReq, net::CSAchieveAllAwardRes>(server, [=](const auto&, auto& reply) {
    book->DrawAllAchievements(*reply.BootyList);
    book->Give(*reply.BootyList);
  });
  Answer<net::CSRecvNewGuideTaskAwardReq, net::CSRecvNewGuideTaskAwardRes>(
      server, [=](const auto&, auto& reply) { book->DrawTask(reply); });
  Answer<net::CSClickNewGuideTaskReq, net::CSClickNewGuideTaskRes>(server,
                                                                   [=](const auto&, auto&) { book->SeeTask(); });
}
}  // namespace

void Page_missions(GameServer& server) {
  constexpr uint32_t kBeginnersActivity = 22;
  server.OpenActivity(kBeginnersActivity);
  auto book = std::make_shared<MissionBook>(server);
  server.EachDay([=] { book->Enter(); });
  server.OnSecond([=] { book->Watch(); });
  AnswerClaims(server, book);
  for (auto [command, deed] : kMissionDeeds) {
    server.After(static_cast<uint16_t>(command), [=, deed = deed] { book->Count(deed); });
  }
  server.After(net::CSPlantUpLevelReq::kCommand, [=](const Packet& request) {
    book->Count(kRaisePlant, Unpacked<net::CSPlantUpLevelReq>(request)->UpCnt);
  });
  server.After(net::CSFarmSeedReq::kCommand, [=](const Packet& request) {
    book->Count(kSowSeeds, Unpacked<net::CSFarmSeedReq>(request)->LandCnt);
  });
  server.Of<Deeds>().AfterWaves.push_back([=](int32_t waves) { book->Count(kFinishWave, waves); });
  server.Of<Deeds>().AfterGifts.push_back([=](int32_t friends) { book->Count(kGiveStamina, friends); });
  server.Of<Deeds>().AfterForge.push_back([=](int32_t levels) { book->Count(kStrengthenGear, levels); });
  server.Of<Deeds>().AfterTour.push_back([=] { book->Count(kTakeFinds); });
  server.Of<Deeds>().AfterDraw.push_back([=] { book->Count(kSummon); });
  server.Gm("deed", [=](const GmWords& words) {  // 1 log in, 2 wave, 3 stamina, 4 plant, 5 finds, 6 seeds
    book->Count(static_cast<MissionDeed>(NumberIn(words, 0)), static_cast<int32_t>(NumberIn(words, 1)));
  });
  server.Gm("task", [=](const GmWords&) {  // finishes the beginner's task
    book->FinishTask();
  });
}

}  // namespace stand_in
