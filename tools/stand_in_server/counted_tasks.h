// The tasks of an activity that all count the same deed, which is a request that the server has granted:
//
//   ServeTasks(server, {.Name = "wishes", .Activity = 85, .Reward = ticket, .Rows = {{"wish once", 1, 1}}},
//              CSWishingWellReq::kCommand);
#pragma once

#include <algorithm>

#include "proto/god_gift.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {

// The tasks of activities, by activity: 0, or why there is no reward. Task 0 means all of them.
struct ActivityTasks {
  std::map<uint32_t, std::function<uint32_t(uint32_t task, net::CSBootyAwardList&)>> Claim;
};

class CountedTasks {
 public:
  struct Row {
    const char* Text;
    uint32_t Needed, Count;  // the deeds that are needed, and how many of the reward there are
  };
  struct Kind {
    const char* Name;           // for the letter with what is left when the activity ends
    uint32_t Activity, Reward;  // the reward is an item
    uint32_t Way;               // leads the player to where the deed is done
    std::vector<Row> Rows;
  };
  CountedTasks(GameServer& server, Kind kind)
      : m_server(server),
        m_players(server, kind.Activity,
                  {kind.Name, [this](Player& last, auto& left) { Take(last, 0, left); }, [this] { TellState(); }}),
        m_kind(std::move(kind)) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyTaskStandardConfig>(m_server, [this](auto& told) {
      told.ActivityType = m_kind.Activity;
      for (const Row& row : m_kind.Rows) {
        net::CSTaskStandardCfgEntry& entry = *told.TaskList[told.TaskCnt++];
        entry.TaskID = told.TaskCnt;
        entry.TaskDesc = row.Text;
        entry.MaxProgress = row.Needed;
        entry.TaskJump = m_kind.Way;
        AddReward(*entry.BootyList, kItem, m_kind.Reward, row.Count);
      }
    });
    TellState();
  }
  uint32_t Claim(uint32_t asked, net::CSBootyAwardList& rewards) {
    Take(Mine(), asked, rewards);
    if (rewards.AwardItemCnt == 0) return kNothingDue;
    GiveRewards(m_server, rewards);
    TellState();
    return 0;
  }
  void Count(uint32_t times = 1) {
    if (!m_players.IsOpen()) return;
    Mine().Deeds += times;
    TellState();
  }

 private:
  struct Player {
    uint32_t Deeds = 0;
    std::set<uint32_t> Claimed{};
  };
  Player& Mine() { return m_players.Mine(); }
  // Task 0 means all of them.
  void Take(Player& player, uint32_t asked, net::CSBootyAwardList& rewards) const {
    for (uint32_t id = 1; id <= m_kind.Rows.size(); ++id) {
      const Row& row = m_kind.Rows[id - 1];
      if ((asked != 0 && asked != id) || player.Deeds < row.Needed || !player.Claimed.insert(id).second) continue;
      AddUpReward(rewards, kItem, m_kind.Reward, row.Count);
    }
  }

  void TellState() {
    stand_in::Tell<net::CSNotifyTaskStandardData>(m_server, [this](auto& told) {
      told.ActivityType = m_kind.Activity;
      for (const Row& row : m_kind.Rows) {
        net::CSTaskStandardDataEntry& entry = *told.TaskList[told.TaskCnt++];
        entry.TaskID = told.TaskCnt;
        entry.Progress = static_cast<int32_t>(std::min(Mine().Deeds, row.Needed));
        entry.CompleteTime = Mine().Deeds >= row.Needed;
        entry.HaveDrawn = Mine().Claimed.contains(entry.TaskID);
      }
    });
  }

  GameServer& m_server;
  OfRun<Player> m_players;
  Kind m_kind;
};

// `times` says how many deeds a request stands for; without it one.
inline void ServeTasks(GameServer& server, CountedTasks::Kind kind, uint16_t deed,
                       std::function<uint32_t(const Packet& request)> times = {}) {
  const uint32_t activity = kind.Activity;
  auto tasks = std::make_shared<CountedTasks>(server, std::move(kind));
  server.EachRun(activity, [tasks] { tasks->Enter(); });
  server.After(deed, [=](const Packet& request) { tasks->Count(times ? times(request) : 1); });
  server.Of<ActivityTasks>().Claim[activity] = [tasks](uint32_t task, auto& rewards) {
    return tasks->Claim(task, rewards);
  };
}

}  // namespace stand_in
