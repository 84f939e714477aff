#include "config/rows/activity.h"
#include "core/singleton/game_parts.h"
#include "features/farm/trade/farm_trade_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/red_point/red_points.h"
#include "proto/item.h"
#include "proto/shop.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
struct FarmTradeController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&FarmTradeController::ShowShop>(IHomeUI_Event::ShowHomeShopUI, this);
    GameEvent::AddListener<&FarmTradeController::OnProcessed>(IHomeUI_Event::PlaySeedProcessAnim, this);
  }
  void ShowShop(net::ShopType shopType) {
    UISys::Mgr().ShowWindowAsync<HomeShopUI>([&](auto window) { window->InitUI(shopType); });
  }
  // The workshop's window shows the rewards when its machine has stopped; if the player has left it, they are
  // shown here.
  void OnProcessed(Ref<net::CSBootyAwardList> rewards) {
    if (UISys::Mgr().GetWindow<HomeSeedProcessingMainUI>()) return;
    GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards);
  }
};
}  // namespace

void InGame_farm_trade() {
  RegisterWindows<HomeSeedProcessingMainUI, HomeSeedTuJianUI, HomeShopUI, HomeZhanLingMainUI>();
  AddController<FarmTradeController>();
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_FARM_ZHANLING,
      [] { return PassRed(ResDef::ActivityType::ACTIVITY_TYPE_HOME_FARM_ZHANGLING); },
      IWelfareUI_Event::UpdateTiLiZhanLingData);
}
