/*
 * Sends daily missions through a scripted server and reads the titles from the opened window, to
 * check that a mission missing from the tables gets no row.
 */
#include "config/rows/mission.h"
#include "config/tables/test_tables.h"
#include "game/missions/mission_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "proto/mission.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void AddMissionWindows();

namespace {
using MissionWindows = TestUI;

TEST_F(MissionWindows, AMissionThatTheTablesDontKnowIsNotThere) {
  TestTables tables;
  // The tables know 1 and 3, while the server sends 1, 2 and 3.
  tables.Add<ResDef::MissionConfig>("MissionID\tMissionDesc\n1\tDig\n3\tSow\n");
  Layouts::AddFolder("features/main/missions");
  AddMissionWindows();
  ScriptedConnection server;
  MissionNetMgr::Instance().Init();
  auto missions = MakeRef<net::CSDailyMissionNotify>();
  // The old count is the index, so the missions take places 0, 1 and 2.
  for (uint32_t id : {1, 2, 3}) missions->DailyMissionList[missions->DailyMissionCnt++]->MissionID = id;
  server.Receive(missions);
  OpenWindow("MissionUI");
  Run(0.2f);

  std::string shown;
  for (const Text* text : Pointer::Find("MissionUI").GetAll<Text>()) {
    if (text->GetNode()->Name == "m_textTitle" && text->GetNode()->Active()) shown += text->GetText() + " ";
  }
  // Only the end is compared, as other active titles may come before the rows.
  EXPECT_TRUE(shown.ends_with("Dig Sow ")) << shown;
}
}  // namespace
