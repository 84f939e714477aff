// The panels below the farm, with seeds and manure in the bag.
#include "base/number.h"
#include "config/rows/farm.h"
#include "features/battle/after/look_at_news.h"
#include "features/farm/lands/land_level.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "program/window_samples.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"

namespace {
using State = HomeFarmLandOperState;

// Plays the server's part: a total notice about six lands, the look of the land, and then farm
// level 3. Times are counted from the server's clock, so the samples look alike whenever they run.
void TellFarm(SamplePlayer& player) {
  const auto now = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
  auto notify = MakeRef<net::CSFarmDataNotify>();
  notify->IsTotal = notify->HaveLandData = notify->HaveDecorationData = 1;
  struct {
    int32_t Crop, Status, Level;
    uint32_t Left;
  } lands[] = {{101, 4, 1, 0}, {102, 3, 2, 100}, {0, 0, 2, 0}, {107, 4, 3, 0}, {108, 4, 2, 0}, {103, 1, 1, 3000}};
  for (const auto& each : lands) {
    net::CSFarmLandEntry& land = *notify->LandData->LandList[notify->LandData->LandNum++];
    // LandNum was raised while the entry was picked, so the ids run from 1 to 6 in the order of
    // the table.
    land.LandID = notify->LandData->LandNum;
    land.LandLevel = each.Level;
    land.CropID = land.SeedID = each.Crop;
    land.Status = static_cast<uint8_t>(each.Status);
    land.RipeTime = each.Left > 0 ? now + each.Left : 0;
    // Land 3 is empty and told as level 2 with 25 seconds to go, which a land item shows as level
    // 1 and rising. HomeFarmPlantUI/rising opens this land.
    if (land.LandID == 3) land.LevelUpEndTime = now + 25;
  }
  net::CSFarmDecorationEntry& look = *notify->DecorationData->TypeUseList[notify->DecorationData->TypeNum++];
  look.DecorationType = ToInt(HomeDecorationTypeDefine::Land);
  look.DecorationID = 31;
  player.Hear(notify);
  auto own = MakeRef<net::CSPlayerFarmDataNotify>();
  own->FarmLevel = 3;
  player.Hear(own);
}
// The bag and the lands have to be there before the farm is entered, so that its windows find them
// at once. A false return ends the sample.
bool Prepare(SamplePlayer& player) {
  for (const char* gift :
       {"level 20", "additem 3301 12", "additem 3302 3", "additem 3321 8", "additem 3351 9", "addmoney 20 500"}) {
    QexUtil::ExcuteGM(gift);
  }
  // 3351 is the last item in the list of gifts, so the wait ends on it.
  if (!player.Until([] { return ActorHelper::GetItemCountByItemId(3351) > 0; }) || !SeeWhatBattleBrought(player)) {
    return false;
  }
  TellFarm(player);
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME);
}
// Goes through the state of the lands, as a tap in the game does. Land 0 stands for no single
// land: with it, Manure opens the panel for all lands, while land 2 gets the panel for one.
bool ShowPanel(SamplePlayer& player, State state, int32_t landId) {
  if (!Prepare(player)) return false;
  HomeLands().ChangeLandOperState(state, HomeTables().GetHomeFarmLandConfigById(landId));
  return true;
}
const WindowSample kSamples[] = {
    {"HomeFarmPlantUI", [](SamplePlayer& player) { return ShowPanel(player, State::Plant, 0); }},
    {"HomeFarmPlantUI/levels", [](SamplePlayer& player) { return ShowPanel(player, State::LevelUp, 2); }},
    {"HomeFarmPlantUI/rising", [](SamplePlayer& player) { return ShowPanel(player, State::LevelUp, 3); }},
    {"HomeFarmManureUI", [](SamplePlayer& player) { return ShowPanel(player, State::Manure, 2); }},
    {"HomeFarmOneKeyManureUI", [](SamplePlayer& player) { return ShowPanel(player, State::Manure, 0); }},
    {"HomeFarmLandLvUpPreviewUI",
     [](SamplePlayer& player) {
       // The preview has no state of its own, so it is shown directly, for land 2.
       if (!Prepare(player)) return false;
       return player.Show<HomeFarmLandLvUpPreviewUI>([](auto& window) { window.InitUI(2); });
     }},
};
}  // namespace
