// Claims for the tasks of activities, whichever page has them (counted_tasks.h).
#include "proto/god_gift.h"
#include "proto/result.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
void Page_activity_tasks(GameServer& server) {
  const auto claim = [&server](uint32_t activity, uint32_t task, net::CSBootyAwardList& rewards) {
    Known(server.Of<ActivityTasks>().Claim, activity, "this activity has no tasks")(task, rewards);
  };
  Answer<net::CSTaskStandardAwardReq, net::CSTaskStandardAwardRes>(server, [=](const auto& asked, auto& reply) {
    Require(asked.TaskID != 0, "there is no such task");
    claim(asked.ActivityType, asked.TaskID, *reply.BootyAwardList);
  });
  Answer<net::CSTaskStandardAllAwardReq, net::CSTaskStandardAllAwardRes>(
      server, [=](const auto& asked, auto& reply) { claim(asked.ActivityType, 0, *reply.BootyAwardList); });
}
}  // namespace stand_in
