// Tasks for whoever wishes on stars.
#pragma once

#include "proto/god_gift.h"
#include "proto/result.h"
#include "proto/wishing_well.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {

// Each request is one wish, however many it asks for.
class WishTasks {
 public:
  static constexpr uint32_t kWishTasks = 85;  // an activity

  explicit WishTasks(GameServer& server) : m_server(server) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyTaskStandardConfig>(m_server, [](auto& told) {
      told.ActivityType = kWishTasks;
      for (const auto& task : kTasks) {
        net::CSTaskStandardCfgEntry& entry = *told.TaskList[told.TaskCnt++];
        entry.TaskID = told.TaskCnt;
        entry.TaskDesc = task.Text;
        entry.MaxProgress = task.Needed;
        entry.TaskJump = kWayToStars;
        AddReward(*entry.BootyList, kItem, kWishTicket, task.Tickets);
      }
    });
    TellState();
  }
  void Wish() {
    ++Mine().Wishes;
    TellState();
  }
  uint32_t Claim(uint32_t asked, net::CSBootyAwardList& rewards) {
    for (uint32_t id = 1; id <= std::size(kTasks); ++id) {
      const bool isDone = Mine().Wishes >= kTasks[id - 1].Needed;
      if ((asked != 0 && asked != id) || !isDone || !Mine().Claimed.insert(id).second) continue;
      AddReward(rewards, kItem, kWishTicket, kTasks[id - 1].Tickets);
    }
    if (rewards.AwardItemCnt == 0) return kNothingDue;
    GiveRewards(m_server, rewards);
    TellState();
    return 0;
  }

 private:
  static constexpr uint32_t kItem = 1, kWishTicket = 3811, kWayToStars = 44;
  static constexpr struct {
    const char* Text;
    uint32_t Needed, Tickets;
  } kTasks[] = {
      {"向星空许愿1次", 1, 1}, {"向星空许愿3次", 3, 2}, {"向星空许愿5次", 5, 3}, {"向星空许愿10次", 10, 5}};
  struct Player {
    uint32_t Wishes = 0;
    std::set<uint32_t> Claimed{};
  };
  Player& Mine() { return m_players[m_server.Asking()]; }
  void TellState() {
    stand_in::Tell<net::CSNotifyTaskStandardData>(m_server, [this](auto& told) {
      told.ActivityType = kWishTasks;
      for (const auto& task : kTasks) {
        net::CSTaskStandardDataEntry& entry = *told.TaskList[told.TaskCnt++];
        entry.TaskID = told.TaskCnt;
        entry.Progress = static_cast<int32_t>(std::min(Mine().Wishes, task.Needed));
        entry.CompleteTime = Mine().Wishes >= task.Needed;
        entry.HaveDrawn = Mine().Claimed.contains(entry.TaskID);
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, Player> m_players;  // by account
};

}  // namespace stand_in
