/*
 * Sends whole and partial state through a scripted connection and checks what the data manager
 * then holds.
 */
#include "features/events/timed_luck/time_luck_data_mgr.h"

#include "game/net/scripted_connection.h"
#include "proto/time_luck.h"

TEST(TimedLuck, HearsOfAllSlotsOrOnlyOfThoseThatChanged) {
  ScriptedConnection server;
  TimeLuckNetMgr::Instance().Init();
  auto& luck = TimeLuckDataMgr::Instance();
  const auto tell = [&](bool isAll, std::initializer_list<std::pair<uint32_t, uint32_t>> slots) {
    auto data = MakeRef<net::CSNotifyTimeLuckActData>();
    data->IsTotal = isAll;
    for (const auto& [slot, prize] : slots) {
      // The count is still the index of the entry being filled; the next line raises it.
      data->BaseDataList[data->BaseDataCnt]->GridID = slot;
      data->BaseDataList[data->BaseDataCnt++]->BootyID = prize;
    }
    server.Receive(data);
  };
  tell(true, {{1, 10}, {2, 20}});
  tell(false, {{2, 21}});
  EXPECT_EQ(luck.Selected[1]->BootyID, 10u);
  EXPECT_EQ(luck.Selected[2]->BootyID, 21u);
  // A whole state drops what it doesn't name: slots 1 and 2 go, 3 stays.
  tell(true, {{3, 30}});
  EXPECT_FALSE(luck.Selected.Contains(1u));
  luck.OnRoleLogout();
  EXPECT_EQ(luck.Selected.Count(), 0);
}
