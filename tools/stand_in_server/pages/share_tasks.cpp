// Tasks outside the game: sharing it, visiting its page, joining a group. Few areas have them, so their activity
// opens by the line "openact 103".
#include <algorithm>
#include <map>

#include "proto/result.h"
#include "proto/social_task.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {

struct ShareTask {
  uint32_t Id, Kind, Needed;
  const char* Text;
};
constexpr ShareTask kShareTasks[] = {
    {101, 1, 1, "分享游戏"}, {102, 2, 1, "访问游戏主页"}, {103, 3, 1, "加入玩家群组"}, {104, 1, 3, "再分享游戏"}};

class ShareTasks {
 public:
  explicit ShareTasks(GameServer& server) : m_server(server) {}

  void Enter() {
    stand_in::Tell<net::CSFbActCfg>(m_server, [](auto& told) {
      for (const ShareTask& task : kShareTasks) {
        net::CSFbActConfigEntry& entry = *told.CSFbActCfgList[told.CSFbActCfgCnt++];
        entry.TaskID = entry.SortID = task.Id;
        entry.TaskType = task.Kind;
        entry.TaskMaxCnt = task.Needed;
        entry.TaskDesc = task.Text;
        entry.JmupUrl = "https://garden.example/";
        Fill(*entry.TaskBooty, task);
      }
    });
    TellState();
  }
  void Do(uint32_t kind) {
    ++Mine().Deeds[kind];
    TellState();
  }
  void Claim(uint32_t id, net::CSBootyAwardList& rewards) {
    const ShareTask& task = Known(kShareTasks, id, &ShareTask::Id, "there is no such task");
    RefuseUnless(Mine().Deeds[task.Kind] >= task.Needed, kNothingDue);
    RefuseUnless(Mine().Claimed.insert(id).second, kTakenAlready);
    Fill(rewards, task);
    GiveRewards(m_server, rewards);
    TellState();
  }

 private:
  struct Player {
    std::map<uint32_t, uint32_t> Deeds{};  // by kind
    std::set<uint32_t> Claimed{};
  };
  Player& Mine() { return m_players[m_server.Asking()]; }
  static void Fill(net::CSBootyAwardList& rewards, const ShareTask& task) {
    AddReward(rewards, kDiamonds, 0, 30 * task.Needed);
    AddReward(rewards, kItem, 3001, 5);
  }
  void TellState() {
    stand_in::Tell<net::CSFbActData>(m_server, [this](auto& told) {
      told.IsOpen = 1;
      for (const ShareTask& task : kShareTasks) {
        net::CSFbActTaskEntry& entry = *told.TaskList[told.TaskListCnt++];
        entry.TaskID = task.Id;
        entry.TaskCnt = std::min(Mine().Deeds[task.Kind], task.Needed);
        entry.IsGetAward = Mine().Claimed.contains(task.Id);
      }
    });
  }
  GameServer& m_server;
  std::map<uint32_t, Player> m_players;  // by account
};
}  // namespace

void Page_share_tasks(GameServer& server) {
  auto tasks = std::make_shared<ShareTasks>(server);
  server.OnEnter([=] { tasks->Enter(); });
  Answer<net::CSFbActOpReq, net::CSFbActOpRes>(server,
                                               [=](const auto& asked, auto&) { tasks->Do(asked.TaskType); });
  Answer<net::CSFbActGetAwardReq, net::CSFbActGetAwardRes>(
      server, [=](const auto& asked, auto& reply) { tasks->Claim(asked.TaskID, *reply.Booty); });
}

}  // namespace stand_in
