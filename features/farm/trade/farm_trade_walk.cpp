#include "client/walk/walker.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "features/battle/after/look_at_news.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_activity.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/shop.h"
#include "ui/window/open_window.h"

namespace {
constexpr uint32_t kCarrotSeed = 3301, kBlueberrySeed = 3305;
constexpr int32_t kGrowsSooner = 1;  // HomePrivilegeConfig.PrivilegeType
uint32_t Coins() { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_FARM_COIN); }
int32_t Owned(uint32_t item) { return ActorHelper::GetItemCountByItemId(item); }
void Show(std::string_view window) { OpenWindow(window); }

// Two seeds of blueberries bring 80 of the 100 points, and coins pay the others; then seeds alone are enough.
bool MakesSeeds(Walker& player) {
  const std::string window = "HomeSeedProcessingMainUI/Panel/", book = "HomeSeedTuJianUI/Panel/";
  const uint32_t coins = Coins();
  Show("HomeSeedProcessingMainUI");
  const std::string best = window + "m_scrollSeeds/Content/HomeSeedProcessItem/m_itemIcon";
  if (!player.Tap(best) || !player.Tap(best) || !player.Tap(window + "Buttons/m_btnProcess") ||
      !player.TapText("CommonButtonTipUI", G::R(texts::kOk)) || !player.TapBeside("GetRewardUI")) {
    return false;
  }
  player.Say("Two seeds and {0} coins have become something else.", coins - Coins());
  if (coins - Coins() != 20 + 20 * 2) return false;
  if (!player.Tap(window + "Buttons/m_btnOneKey") || !player.Tap(window + "Buttons/m_btnProcess") ||
      !player.TapBeside("GetRewardUI") || Owned(kBlueberrySeed) != 0) {
    return false;
  }
  const int32_t known = HomeData().GetUnLockSeedIDList().Count();
  if (!player.Tap(window + "Stage/m_btnHandbook") ||
      !player.Tap(book +
                  "m_scrollEntries/Content/HomeSeedTuJianItemGroup/m_tfEntries/m_itemEntry[0]/m_itemIcon") ||
      !player.TapBeside("GetRewardUI") ||
      !player.Until([&] { return HomeData().GetUnLockSeedIDList().Count() == known + 1; })) {
    return false;
  }
  player.Say("The handbook has given its first present.");
  return player.Tap(book + "m_btnClose") && player.Tap(window + "m_btnClose");
}

bool Buys(Walker& player) {
  const int32_t seeds = Owned(kCarrotSeed), decorations = HomeData().GetAllUnlockDecorationList().Count();
  GameEvent::Get<IHomeUI>().ShowHomeShopUI(net::ShopType::SHOP_TYPE_HOME_FARM_SHOP);
  if (!player.TapText("HomeShopUI", G::R(texts::kFree)) || !player.TapBeside("GetRewardUI") ||
      Owned(kCarrotSeed) != seeds + 5) {
    return false;
  }
  player.Say("The shop gives five seeds a day.");
  constexpr uint32_t kTomatoSeed = 3302;
  const int32_t tomatoes = Owned(kTomatoSeed);
  const std::string ask = "ShopBuyGoodsUI/m_rectContainer/";
  if (!player.TapText("HomeShopUI", "30") || !player.Tap(ask + "m_goCount/More") ||
      !player.Tap(ask + "m_goBtn/m_btnConfirm") || !player.TapBeside("GetRewardUI") ||
      Owned(kTomatoSeed) != tomatoes + 2 * 3) {
    return false;
  }
  player.Say("Two bags of other seeds are bought at once.");
  return player.TapText("HomeShopUI", G::R(21006076)) && player.TapText("HomeShopUI", "300") &&
         player.TapBeside("GetRewardUI") && player.TapBeside("HomeDecorationActiveUI") &&
         player.Until([&] { return HomeData().GetAllUnlockDecorationList().Count() == decorations + 1; }) &&
         player.Tap("HomeShopUI/Case/m_btnClose");
}

bool TakesFromThePass(Walker& player) {
  const std::string window = "HomeZhanLingMainUI/Panel/";
  QexUtil::ExcuteGM("pass 164 420");
  if (!player.Until([] { return PassRed(kFarmPass); })) return false;
  Show("HomeZhanLingMainUI");
  if (!player.Tap(window + "m_itemPage/m_tfFoot/m_btnOneKeyGet") || !player.TapBeside("GetRewardUI") ||
      !player.Until([] { return !PassRed(kFarmPass); })) {
    return false;
  }
  if (!player.Tap(window + "m_itemPage/m_tfFoot/m_btnUnlock") ||
      !player.Tap("TeamZhanLingBuyUI/Panel/m_itemHigh/m_btnBuy") || !player.TapBeside("GetRewardUI") ||
      !player.Until([] { return PassRed(kFarmPass); }) ||
      !player.Until([] { return !HomeData().GetCurPrivilegeByType(kGrowsSooner).empty(); })) {
    return false;
  }
  player.Say("The farm's pass is bought: its second column waits, and crops ripen sooner.");
  return player.Tap("TeamZhanLingBuyUI/Panel/m_btnClose") && player.Tap(window + "m_btnClose");
}
}  // namespace

bool Walk_farm_trade(Walker& player) {
  for (const char* gift : {"level 9", "farmlevel 3", "additem 3305 3", "additem 3301 12", "addmoney 20 1000"})
    QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return Coins() >= 1000 && HomeData().FarmLevel >= 3 && Owned(kCarrotSeed) >= 12; }))
    return false;
  constexpr int32_t kDecorations = 11;  // ShopType
  if (!player.Until([] { return ShopData().GetShopItemDataByShoptype(kDecorations) != nullptr; }) ||
      !SeeWhatBattleBrought(player)) {
    return false;
  }
  return MakesSeeds(player) && Buys(player) && TakesFromThePass(player);
}
