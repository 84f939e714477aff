// Engravings: a plant stands in one slot, and another slot still rests.
#include "features/role/engraving/engraving_windows.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "program/window_samples.h"
#include "proto/realm.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kPoison = 1, kMushroom = 105, kRose = 111;

KeYinDataMgr::Slot SlotAt(size_t place) {
  auto slots = KeYinDataMgr::SlotsOf(KeYinDataMgr::Instance().GetElementEngraveEntryByEngraveID(kPoison));
  return place < slots.size() ? slots[place] : nullptr;
}
bool Place(SamplePlayer& player, int32_t slot, int32_t plant) {
  KeYinNetMgr::Instance().BattleElementEngraveReq(slot, kPoison, plant);
  return player.Until([=] { return SlotAt(static_cast<size_t>(slot - 1))->PlantID == plant; });
}
bool Prepare(SamplePlayer& player) {
  for (const char* gift :
       {"addplant 105 1", "addplant 111 1", "additem 3721 30", "additem 3722 2", "addmoney 3 500"})
    QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return static_cast<bool>(SlotAt(0)); })) return false;
  // The second slot comes with the fourth level.
  for (int32_t level = 1; level < 4 && !SlotAt(1); ++level)
    KeYinNetMgr::Instance().ElementEngraveUpLevelReq(kPoison);
  if (!player.Until([] { return static_cast<bool>(SlotAt(1)); })) return false;
  if (SlotAt(0)->PlantID == 0 && !Place(player, 1, kRose)) return false;
  if (SlotAt(1)->DownTime != 0) return true;
  if (!Place(player, 2, kMushroom)) return false;
  KeYinNetMgr::Instance().ExitBattleElementEngraveReq(2, kPoison, kMushroom);
  return player.Until([] { return SlotAt(1)->DownTime != 0; });
}
bool ShowPlants(SamplePlayer& player) {
  QexUtil::ExcuteGM("addplant 105 1");
  if (!player.Until([] { return CurPlayer()->PlantDataMgr->IsUnLock(kMushroom) && SlotAt(0); })) return false;
  UISys::Mgr().ShowWindowAsync<SelectElementEngravePlantUI>(
      [](auto window) { window->Init(1, KeYinDataMgr::Instance().GetElementEngraveEntryByEngraveID(kPoison)); });
  return true;
}
const WindowSample kSamples[] = {
    {"ElementEngraveUI",
     [](SamplePlayer& player) { return Prepare(player) && OpenFullWindow("ElementEngraveUI"); }},
    {"SelectElementEngravePlantUI", &ShowPlants},
};
}  // namespace
