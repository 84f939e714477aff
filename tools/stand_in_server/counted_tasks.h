// The tasks of an activity, which all count the same deeds:
//
//   const CountedTasks::Kind kWishes{.Name = "wishes", .Activity = 85, .Rows = {{"wish once", 1, 1}}};
//   const auto tasks = std::make_shared<CountedTasks>(server, kWishes);
//   server.After(CSWishingWellReq::kCommand, [=] { tasks->Count(); });
#pragma once

#include <algorithm>

#include "proto/god_gift.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {

// The tasks of activities, by activity. Task 0 means all of them.
struct ActivityTasks {
  std::map<uint32_t, std::function<void(uint32_t task, net::CSBootyAwardList&)>> Claim;
};

class CountedTasks {
 public:
  struct Row {
    std::string Text;
    uint32_t Needed, Count;  // the deeds that are needed, and how many of the reward there are
  };
  struct Kind {
    std::string Name;           // for the letter with what is left when the activity ends
    uint32_t Activity, Reward;  // the reward is an item; 0: diamonds
    uint32_t Way;               // leads the player to where the deed is done
    std::vector<Row> Rows;
    bool IsWeekly = false;  // players read that there are new ones each week
    uint32_t Function = 0;  // lets a player see them, and then the letter; 0: everybody does
  };
  CountedTasks(GameServer& server, Kind kind)
      : m_server(server),
        m_players(server, kind.Activity,
                  {kind.Name, [this](Player& last, auto& left) { Take(last, 0, left); }, [this] { TellState(); },
                   kind.Function}),
        m_kind(std::move(kind)) {
    server.EachRun(m_kind.Activity, [this] { Enter(); });
    server.Of<ActivityTasks>().Claim[m_kind.Activity] = [this](uint32_t task, auto& rewards) {
      Claim(task, rewards);
    };
  }

  // Returns how many tasks are done with it.
  uint32_t Count(uint32_t times = 1) { return Reach(Mine().Deeds + times); }
  uint32_t Reach(uint32_t deeds) {
    const uint32_t before = Mine().Deeds;
    if (!m_players.IsOpen() || deeds == before) return 0;
    Mine().Deeds = deeds;
    TellState();
    const auto isNew = [=](const Row& row) { return before < row.Needed && row.Needed <= deeds; };
    return static_cast<uint32_t>(std::ranges::count_if(m_kind.Rows, isNew));
  }

 private:
  struct Player {
    uint32_t Deeds = 0;
    std::set<uint32_t> Claimed{};
  };
  Player& Mine() { return m_players.Mine(); }
  uint32_t RewardType() const { return m_kind.Reward == 0 ? kDiamonds : kItem; }
  void Enter() {
    constexpr uint32_t kEachWeek = 2;
    stand_in::Tell<net::CSNotifyTaskStandardConfig>(m_server, [this](auto& told) {
      told.ActivityType = m_kind.Activity;
      for (const Row& row : m_kind.Rows) {
        net::CSTaskStandardCfgEntry& entry = *told.TaskList[told.TaskCnt++];
        entry.TaskID = told.TaskCnt;
        entry.TaskDesc = row.Text;
        entry.MaxProgress = row.Needed;
        entry.TaskJump = m_kind.Way;
        if (m_kind.IsWeekly) entry.TaskFlashType = kEachWeek;
        AddReward(*entry.BootyList, RewardType(), m_kind.Reward, row.Count);
      }
    });
    TellState();
  }
  void Claim(uint32_t asked, net::CSBootyAwardList& rewards) {
    RefuseUnless(m_players.IsOpen(), kIsOver);
    Take(Mine(), asked, rewards);
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    GiveRewards(m_server, rewards);
    TellState();
  }
  // Task 0 means all of them.
  void Take(Player& player, uint32_t asked, net::CSBootyAwardList& rewards) const {
    for (uint32_t id = 1; id <= m_kind.Rows.size(); ++id) {
      const Row& row = m_kind.Rows[id - 1];
      if ((asked != 0 && asked != id) || player.Deeds < row.Needed || !player.Claimed.insert(id).second) continue;
      AddUpReward(rewards, RewardType(), m_kind.Reward, row.Count);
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

}  // namespace stand_in
