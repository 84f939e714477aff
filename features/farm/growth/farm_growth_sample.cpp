// A farm of level 3 that has come far, with visitors.
#include "config/rows/home_farm.h"
#include "features/farm/growth/farm_windows.h"
#include "game/net/qex_util.h"
#include "game/tables/home_config_mgr.h"
#include "program/window_samples.h"
#include "proto/farm_notify.h"
#include "proto/result.h"
#include "ui/window/open_window.h"

namespace {
bool Prepare(SamplePlayer& player) {
  for (const char* gift : {"additem 3351 9", "addmoney 20 500"}) QexUtil::ExcuteGM(gift);
  auto farm = MakeRef<net::CSPlayerFarmDataNotify>();
  farm->FarmLevel = 3;
  farm->FarmExp = 90;
  farm->ProsperousVal = 270;
  farm->ProsperousLevel = 1;  // two more are reached
  farm->GodStatueLevel = 2;
  for (int32_t task = 1; task <= 4; ++task) {
    net::CSFarmDailyTaskEntry& entry = *farm->DailyTaskList[farm->DailyTaskCnt++];
    entry.TaskID = task;
    entry.Progress = task < 3 ? 5 : 1;
    entry.TaskIsFinish = task < 3;
    entry.TaskIsAward = task < 2;
  }
  auto& gift = *farm->InitGiftBootyList;
  for (uint32_t item : {3301u, 3321u, 3351u}) {
    net::CSBootyAwardItem& award = *gift.AwardItem[gift.AwardItemCnt++];
    award.AwardItemType = 1;
    award.AwardItemID = static_cast<int32_t>(item);
    award.AwardItemCnt = 10;
  }
  auto privileges = MakeRef<net::CSFarmPrivilegeDataNotify>();
  for (int32_t id : {1, 3, 12}) privileges->PrivilegeList[privileges->PrivilegeNum++]->PrivilegeID = id;
  return player.Hear(farm) && player.Hear(privileges);
}
bool Show(SamplePlayer& player, std::string_view window) { return Prepare(player) && OpenWindow(window); }
const WindowSample kSamples[] = {
    {"HomeFarmDetailUI", [](SamplePlayer& player) { return Show(player, "HomeFarmDetailUI"); }},
    {"HomeFarmLevelUpUI", [](SamplePlayer& player) { return Show(player, "HomeFarmLevelUpUI"); }},
    {"HomeBoomDegreeUI", [](SamplePlayer& player) { return Show(player, "HomeBoomDegreeUI"); }},
    {"HomePrivilegeUI", [](SamplePlayer& player) { return Show(player, "HomePrivilegeUI"); }},
    {"HomeGodStatueUpUI", [](SamplePlayer& player) { return Show(player, "HomeGodStatueUpUI"); }},
    {"HomeMissionUI", [](SamplePlayer& player) { return Show(player, "HomeMissionUI"); }},
    {"HomeMissionUI/achievements",
     [](SamplePlayer& player) {
       return Show(player, "HomeMissionUI") && player.TapText("HomeMissionUI", "成就");
     }},
    {"HomeGiftUI", [](SamplePlayer& player) { return Show(player, "HomeGiftUI"); }},
    {"HomeRandomEventUI",
     [](SamplePlayer& player) {
       if (!Prepare(player)) return false;
       return player.Show<HomeRandomEventUI>(
           [](auto& window) { window.Refresh(HomeTables().GetHomeRandEventConfig(1)); });
     }},
};
}  // namespace
