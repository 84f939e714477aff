// A farm of level 3 with some seeds, whose workshop has made a few.
#include "base/number.h"
#include "config/rows/activity.h"
#include "features/battle/after/look_at_news.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/player/actor_helper.h"
#include "game/shop/shop_data_mgr.h"
#include "program/window_samples.h"
#include "proto/farm_notify.h"
#include "proto/shop.h"
#include "ui/window/open_window.h"

namespace {
bool Prepare(SamplePlayer& player) {
  for (const char* gift :
       {"additem 3301 12", "additem 3302 3", "additem 3305 1", "additem 3308 2", "addmoney 20 500"}) {
    QexUtil::ExcuteGM(gift);
  }
  auto farm = MakeRef<net::CSPlayerFarmDataNotify>();
  farm->FarmLevel = 3;
  auto workshop = MakeRef<net::CSFarmFactoryDataNotify>();
  workshop->FactoryScore = 15;
  for (int32_t seed : {1, 2, 3}) workshop->GetSeedList[static_cast<size_t>(workshop->GetSeedNum++)] = seed;
  workshop->SeedTuJianList[static_cast<size_t>(workshop->SeedTuJianNum++)] = 1;
  return player.Until([] { return ActorHelper::GetItemCountByItemId(3308) > 0; }) && player.Hear(farm) &&
         player.Hear(workshop);
}
bool Show(std::string_view window) { return static_cast<bool>(OpenWindow(window)); }

template <net::ShopType shop>
bool OpenShop(SamplePlayer& player) {
  QexUtil::ExcuteGM("level 9");
  const auto isThere = [] { return ShopData().GetShopItemDataByShoptype(ToInt(shop)) != nullptr; };
  if (!player.Until(isThere) || !SeeWhatBattleBrought(player) || !Prepare(player)) return false;
  GameEvent::Get<IHomeUI>().ShowHomeShopUI(shop);
  return true;
}
bool OpenPass(SamplePlayer& player) {
  QexUtil::ExcuteGM("pass 164 620");
  return player.Until([] { return PassRed(ResDef::ActivityType::ACTIVITY_TYPE_HOME_FARM_ZHANGLING); }) &&
         Show("HomeZhanLingMainUI");
}
const WindowSample kSamples[] = {
    {"HomeSeedProcessingMainUI",
     [](SamplePlayer& player) {
       return Prepare(player) && Show("HomeSeedProcessingMainUI") &&
              player.Tap("HomeSeedProcessingMainUI/Panel/Buttons/m_btnOneKey");
     }},
    {"HomeSeedTuJianUI", [](SamplePlayer& player) { return Prepare(player) && Show("HomeSeedTuJianUI"); }},
    {"HomeShopUI", &OpenShop<net::ShopType::SHOP_TYPE_HOME_FARM_SHOP>},
    {"HomeShopUI/decorations", &OpenShop<net::ShopType::SHOP_TYPE_HOME_DECORATION_SHOP>},
    {"HomeZhanLingMainUI", &OpenPass},
};
}  // namespace
