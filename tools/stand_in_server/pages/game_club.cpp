// The tasks of the game's club in a host app, which counts what players do there: "club 2 5" stands in for it.
#include "proto/share_host.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {

struct ClubTask {
  uint32_t Id;
  const char* Words;
  uint32_t Needed, RewardType, Item, Count;
  bool IsLife = false;
};
constexpr ClubTask kClubTasks[] = {
    {1, "加入游戏俱乐部，领一朵永远开放的向日葵", 1, kItem, 3001, 50, true},
    {2, "在俱乐部签到", 3, kGold, 0, 300},
    {3, "发表一篇帖子", 1, kDiamonds, 0, 20},
    {4, "给别人的帖子点赞", 5, kItem, 3010, 1},
};

struct GameClub {
  std::map<uint32_t, std::map<uint32_t, net::CSKZPGameCircleTaskData>> Players;  // by account and task

  void TellTasks(GameServer& server) {
    Tell<net::CSNotifyKZPGameCircleCfg>(server, [](auto& told) {
      for (const ClubTask& each : kClubTasks) {
        net::CSKZPGameCircleTaskCfg& task = *told.TaskList[told.TaskCnt++];
        task.TaskID = each.Id;
        task.TaskType = static_cast<int32_t>(each.Id);
        task.TaskDesc = each.Words;
        task.Progress = each.Needed;
        task.IsLife = each.IsLife;
        task.JumpLink = "club/home";
        AddReward(*task.BootyAwardList, each.RewardType, each.Item, each.Count);
        told.TaskTypeList[told.TaskTypeCnt++]->TaskType = task.TaskType;
      }
    });
    TellProgress(server);
  }
  void TellProgress(GameServer& server) {
    Tell<net::CSNotifyKZPGameCircleData>(server, [&](auto& told) {
      for (const auto& [id, mine] : Players[server.Asking()]) {
        told.TaskList.Set(told.TaskCnt++, MakeRef<net::CSKZPGameCircleTaskData>(mine));
      }
    });
  }
  void Count(GameServer& server, uint32_t task, uint32_t times) {
    net::CSKZPGameCircleTaskData& mine = Players[server.Asking()][task];
    mine.TaskID = task;
    mine.Progress += times;
    TellProgress(server);
  }
  void Give(GameServer& server, uint32_t id, net::CSBootyAwardList& rewards) {
    const ClubTask& task = Known(kClubTasks, id, &ClubTask::Id, "there is no such task");
    net::CSKZPGameCircleTaskData& mine = Players[server.Asking()][id];
    mine.TaskID = id;
    RefuseUnless(mine.IsRecvAward == 0, kTakenAlready);
    RefuseUnless(mine.Progress >= task.Needed, kNothingDue);
    mine.IsRecvAward = 1;
    AddReward(rewards, task.RewardType, task.Item, task.Count);
    GiveRewards(server, rewards);
    TellProgress(server);
  }
};
}  // namespace

void Page_game_club(GameServer& server) {
  auto club = std::make_shared<GameClub>();
  server.OnEnter([=, &server] { club->TellTasks(server); });
  Answer<net::CSRecvKZPGameCircleTaskAwardReq, net::CSRecvKZPGameCircleTaskAwardRes>(
      server,
      [=, &server](const auto& asked, auto& reply) { club->Give(server, asked.TaskID, *reply.BootyAwardList); });
  server.Gm("club",
            [=, &server](const GmWords& words) { club->Count(server, NumberIn(words, 0), NumberIn(words, 1)); });
}

}  // namespace stand_in
