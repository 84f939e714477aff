#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/battle/after/look_at_news.h"
#include "features/farm/decorations/editor.h"
#include "game/farm/home_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/shop.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kHen = 73, kHouse = 22, kRabbit = 71;
const std::string kPage = "GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/HomePage/m_goTopUI/m_goDownNode/";
const std::string kPanel = "HomeDecorationUI/Panel/";

Handle<Node> CardOf(int32_t decoration) {
  const auto editor = UISys::Mgr().GetWindow<HomeDecorationUI>();
  return editor ? editor->GetCardItem(decoration) : nullptr;
}
bool TapCard(Walker& player, int32_t decoration) {
  return player.Until([=] { return static_cast<bool>(CardOf(decoration)); }) && player.Tap(*CardOf(decoration));
}
bool Stands(int32_t type, int32_t decoration) {
  return HomeData().GetTypeUsingDecorationIDList(type).Contains(decoration);
}
bool OpensEditor(Walker& player, std::string_view tab) {
  return player.Tap(kPage + "m_goSelfHomeNode/Buttons/m_btnDecoration") && player.TapText("HomeDecorationUI", tab);
}

// The player buys a decoration: that is celebrated, and stands on its card.
bool Buys(Walker& player, int32_t decoration) {
  if (!player.Until([=] { return static_cast<bool>(CardOf(decoration)); }) ||
      !player.Tap(*CardOf(decoration)->FindBelow("m_btnBuy")) ||
      !player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk))) {
    return false;
  }
  if (!player.TapBeside("GetRewardUI") || !player.TapBeside("HomeDecorationActiveUI")) return false;
  return player.Until([=] { return HomeData().CheckDecorationIsUnlock(decoration); });
}
}  // namespace

// The player buys a hen and a house, puts up both, sends the rabbit away, and leaves another choice unsaved.
bool Walk_farm_decorations(Walker& player) {
  for (const char* gift : {"level 9", "addmoney 20 2000"}) QexUtil::ExcuteGM(gift);
  const auto isShopOpen = [] {
    constexpr auto kShop = net::ShopType::SHOP_TYPE_HOME_DECORATION_SHOP;
    return ShopData().GetShopItemDataByShoptype(static_cast<int32_t>(kShop)) != nullptr;
  };
  if (!player.Until(isShopOpen) || !SeeWhatBattleBrought(player) ||
      !player.TapMain(ResDef::FuncType::FUNC_TYPE_HOME) || !player.Tap("HomeGiftUI/Panel/m_btnBuy")) {
    return false;
  }
  constexpr int32_t kHouses = 2, kAnimals = 7;  // types
  if (!OpensEditor(player, "动物") || !Buys(player, kHen) || !TapCard(player, kHen) || !TapCard(player, kRabbit) ||
      !player.TapText("HomeDecorationUI", "建筑") || !Buys(player, kHouse) || !TapCard(player, kHouse) ||
      !player.Tap(kPanel + "Buttons/m_btnSavePlan") || !player.Until([] {
        return Stands(kHouses, kHouse) && Stands(kAnimals, kHen) && !Stands(kAnimals, kRabbit);
      })) {
    return false;
  }
  player.Say("The farm has another house, and a hen in place of the rabbit.");
  if (!OpensEditor(player, "动物") || !TapCard(player, kRabbit) || !player.Tap(kPanel + "m_btnClose") ||
      !player.TapText("ButtonTipTitleConfirmUI", G::R(21006056)) || HomeData().IsChangeDecorations()) {
    return false;
  }
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
