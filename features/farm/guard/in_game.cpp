// What thieves and dogs do to each other, for the player on both sides.
#include "core/singleton/game_parts.h"
#include "features/farm/guard/guard_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "proto/farm_visit.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct FarmGuardController : IUiController {
  using Self = FarmGuardController;

  void RegUIMessage() override {
    using E = IHomeUI_Event;
    GameEvent::AddListener<&Self::Show<HomeStealUseItemUI>>(E::ShowHomeStealUseItemUI, this);
    GameEvent::AddListener<&Self::Show<HomeArrestedUI>>(E::ShowHomeArrestedUI, this);
    GameEvent::AddListener<&Self::Show<HomeArrestRewardUI>>(E::ShowHomeCatchSuccessAwardUI, this);
    GameEvent::AddListener<&Self::Show<HomeDogFosterUI>>(E::ShowHomeDogFosterUI, this);
    GameEvent::AddListener<&Self::ShowDog>(E::ShowHomeDogInfoUI, this);
    GameEvent::AddListener<&Self::ShowFight>(E::ShowHomePKUI, this);
    GameEvent::AddListener<&Self::ShowBuffs>(E::OnClickHomeStealUsingItem, this);
  }
  template <class T>
  void Show() {
    UISys::Mgr().ShowWindowAsync<T>();
  }
  void ShowDog(uint64_t role) {
    UISys::Mgr().ShowWindowAsync<HomeDogInfoUI>([&](auto window) { window->ShowInfo(role); });
  }
  void ShowFight(Ref<net::CSFarmStealVegetableRes> outcome) {
    UISys::Mgr().ShowWindowAsync<HomePKUI>([&](auto window) { window->InitUI(*outcome); });
  }
  void ShowBuffs(Handle<HomeStealUsingItem> tapped) {
    UISys::Mgr().ShowNoTweenWindow<HomeStealUseItemTipsUI>([&](auto window) { window->InitUI(*tapped); });
  }
};
}  // namespace

void InGame_farm_guard() {
  RegisterWindows<HomeStealUseItemUI, HomeStealUseItemTipsUI, HomePKUI, HomeArrestedUI, HomeArrestRewardUI,
                  HomeDogFosterUI, HomeDogInfoUI>();
  AddController<FarmGuardController>();
  ShowPrizesWithout("GameMainUI", IHomeUI_Event::OnFarmStealCropRes,
                    [](const auto& outcome, int32_t) { return outcome ? outcome->BootyList : nullptr; });
}
