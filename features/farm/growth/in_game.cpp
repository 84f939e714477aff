#include "config/rows/home_farm.h"
#include "core/singleton/game_parts.h"
#include "features/farm/growth/farm_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct FarmGrowthController : IUiController {
  using Self = FarmGrowthController;

  void RegUIMessage() override {
    using E = IHomeUI_Event;
    GameEvent::AddListener<&Self::Show<HomeFarmDetailUI>>(E::ShowHomeFarmDetailUI, this);
    GameEvent::AddListener<&Self::Show<HomeBoomDegreeUI>>(E::ShowHomeBoomDegreeUI, this);
    GameEvent::AddListener<&Self::Show<HomePrivilegeUI>>(E::ShowHomePrivilegeUI, this);
    GameEvent::AddListener<&Self::Show<HomeGodStatueUpUI>>(E::ShowGodStatueUpUI, this);
    GameEvent::AddListener<&Self::Show<HomeMissionUI>>(E::ShowHomeMissionUI, this);
    GameEvent::AddListener<&Self::Close<HomeMissionUI>>(E::CloseHomeMissionUI, this);
    GameEvent::AddListener<&Self::Close<HomeRandomEventUI>>(E::OnCloseRandomEventUI, this);
    GameEvent::AddListener<&Self::ShowVisitor>(E::OnShowRandomEventUI, this);
    GameEvent::AddListener<&Self::OnGrowth>(E::OnFarmLevelOrExpChange, this);
  }
  template <class T>
  void Show() {
    UISys::Mgr().ShowWindowAsync<T>();
  }
  template <class T>
  void Close() {
    UISys::Mgr().CloseWindow<T>();
  }
  void ShowVisitor(Ptr<const ResDef::HomeRandEventConfig> visitor) {
    UISys::Mgr().ShowWindowAsync<HomeRandomEventUI>([&](auto window) { window->Refresh(visitor); });
  }
  // A farm begins at level 1, which isn't celebrated. When a battle closes all windows nobody would see it: then
  // it comes after the farm's next rewards.
  void OnGrowth(bool isNewLevel, bool) {
    if (!isNewLevel || UISys::Mgr().IsClosingAll()) return;
    HomeData().LevelChange = false;
    if (HomeData().FarmLevel > 1) UISys::Mgr().ShowNoTweenWindow<HomeFarmLevelUpUI>();
  }
};
}  // namespace

void InGame_farm_growth() {
  RegisterWindows<HomeFarmDetailUI, HomeFarmLevelUpUI, HomeBoomDegreeUI, HomePrivilegeUI, HomePrevueUI,
                  HomeGodStatueUpUI, HomeMissionUI, HomeRandomEventUI, HomeGiftUI>();
  AddController<FarmGrowthController>();
}
