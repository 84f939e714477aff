// What the farm's lands open: the panels below them, levels, and the rewards of all that is done on farms.
#include "config/rows/farm.h"
#include "features/farm/lands/land_level.h"
#include "features/farm/lands/manure.h"
#include "features/farm/lands/planting.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/reward/show_prizes.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
// Turns events about the farm into windows. Whoever raises an event needs to know no window, and
// what is open is decided here alone.
struct FarmLandsController : IUiController {
  using Self = FarmLandsController;
  using Land = HomeFarmLandMgr::Land;

  void RegUIMessage() override {
    using E = IHomeUI_Event;
    GameEvent::AddListener<&Self::ShowPlanting>(E::ShowHomeFarmPlantUI, this);
    GameEvent::AddListener<&Self::ShowManure>(E::ShowHomeFarmManureUI, this);
    GameEvent::AddListener<&Self::ClosePlanting>(E::CloseHomeFarmPlantUI, this);
    GameEvent::AddListener<&Self::CloseManure>(E::CloseHomeFarmManureUI, this);
    GameEvent::AddListener<&Self::ShowLevels>(E::ShowHomeFarmLandLvUpPreviewUI, this);
    GameEvent::AddListener<&Self::ShowRewards>(E::ShowFarmRewards, this);
  }

  // The panels share one place below the farm, so only one is open.
  void ShowPlanting(Land, HomeFarmLandOperState state) {
    // The other panel goes first, as both use the same place. ShowManure does the same the other
    // way round.
    CloseManure();
    UISys::Mgr().ShowNoTweenWindow<HomeFarmPlantUI>([&](auto window) { window->InitUI(state); });
  }
  // With a land, the panel for that land opens; with null, the one that manures all of them. The
  // manure panel that may be open already is not closed here.
  void ShowManure(Land land) {
    ClosePlanting();
    land ? UISys::Mgr().ShowNoTweenWindow<HomeFarmManureUI>()
         : UISys::Mgr().ShowNoTweenWindow<HomeFarmOneKeyManureUI>();
  }
  void ClosePlanting() { UISys::Mgr().CloseWindow<HomeFarmPlantUI>(); }
  // Closes both kinds, so the caller need not know which of them is open.
  void CloseManure() {
    UISys::Mgr().CloseWindow<HomeFarmManureUI>();
    UISys::Mgr().CloseWindow<HomeFarmOneKeyManureUI>();
  }

  // Unlike ShowManure, this needs a land: its id is read without a check.
  void ShowLevels(Land land) {
    UISys::Mgr().ShowWindowAsync<HomeFarmLandLvUpPreviewUI>([&](auto window) { window->InitUI(land->LandID); });
  }

  // Only a harvest has a title and a look of its own; other rewards get an empty title. News of
  // the farm's growth waits until the prizes are closed, so the two do not overlap.
  void ShowRewards(Ref<net::CSBootyAwardList> rewards, bool isHarvest) {
    constexpr int32_t kHarvestTitle = 21150179;
    ShowPrizes({.Awards = rewards,
                .Look = isHarvest ? ActivityRewardType::HomeCollect : ActivityRewardType::None,
                .Title = isHarvest ? G::R(kHarvestTitle) : "",
                .OnClose = Delegate<void()>::Plain<&TellOfFarmGrowth>()});
  }
};
}  // namespace

void InGame_farm_lands() {
  // The windows must be known before an event can open them; the controller starts to listen when
  // its RegUIMessage is called.
  RegisterWindows<HomeFarmPlantUI, HomeFarmManureUI, HomeFarmOneKeyManureUI, HomeFarmLandLvUpPreviewUI>();
  AddController<FarmLandsController>();
}
