#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/player_level.h"
#include "features/farm/decorations/editor.h"
#include "features/farm/decorations/outfits.h"
#include "game/farm/home_data_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/shop/shop_net_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/confirm/draw_cost.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::CurrencyType;

namespace {
// The item that unlocks the decoration; 0: none does.
uint32_t ItemOf(const ResDef::HomeDecorationConfig& row) {
  const auto outfit = OutfitOf(row);
  return outfit ? outfit->ActiveItemID : static_cast<uint32_t>(row.CostItemID);
}
int32_t QualityOf(const ResDef::HomeDecorationConfig& row) {
  if (const auto outfit = OutfitOf(row)) return outfit->Quality;
  const auto goods = ItemTables().GetGoodsConfig(static_cast<uint32_t>(row.CostItemID));
  return goods ? int32_t{goods->Quality} : COLOR_LAN;
}
std::string IconOf(const ResDef::HomeDecorationConfig& row) {
  constexpr int32_t kLook = ToInt(ResDef::HomeDecorationFuncType::HOME_DECORATION_FUNC_TYPE_ZHUJUE_FASHION);
  if (row.Func.FuncValue != kLook) return row.CardIcon;
  return CurPlayer() ? row.CardIcon + std::to_string(ToInt(CurPlayer()->BodyType)) : "";
}
}  // namespace

void HomeDecorationCardItem::InitItem(const DecorationCard& card) {
  m_card = card;
  m_goSelect->SetActive(card.IsSelected);
  m_textName->GetNode()->SetIndex(card.IsNameOnTop ? 0 : 1);
  m_goThemeCount->SetActive(static_cast<bool>(card.Theme));
  card.Row ? ShowDecoration() : card.Theme ? ShowTheme() : ShowNothing();
}

void HomeDecorationCardItem::ShowDecoration() {
  const ResDef::HomeDecorationConfig& row = *m_card.Row;
  const auto outfit = OutfitOf(row);
  m_textName->SetText(outfit && !outfit->Name.empty() ? outfit->Name : row.Name);
  UISpriteHelper::SetSprite(m_imgIcon, IconOf(row));
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetPlantQualityImgNameE(QualityOf(row)));
  m_goUsing->SetActive(HomeData().GetTypeUsingDecorationIDList(row.Type).Contains(row.ID));
  m_goNew->SetActive(HomeData().IsDecorationNewUnlock(row.ID));
  m_btnTips->SetActive(ItemOf(row) != 0);
  ShowLock();
}

void HomeDecorationCardItem::ShowLock() {
  const ResDef::HomeDecorationConfig& row = *m_card.Row;
  const bool isSold = row.CurrencyType != 0;
  m_goLocked->SetActive(!HomeData().CheckDecorationIsUnlock(row.ID));
  m_goBoomDegree->SetActive(row.BoomDegree != 0);
  m_textBoomDegree->SetText("+" + std::to_string(row.BoomDegree));
  m_btnBuy->SetActive(isSold);
  m_btnGetWay->SetActive(!isSold);
  m_textGetWay->SetText(row.LockedDesc);
  if (!isSold) return;
  UISpriteHelper::SetSprite(m_imgPrice,
                            UICommonCfg::GetCurrencyIconName(static_cast<CurrencyType>(row.CurrencyType)));
  m_textPrice->SetText(std::to_string(row.CurrencyCnt));
}

void HomeDecorationCardItem::ShowTheme() {
  constexpr int32_t kAll = 21108049, kSome = 21108050;
  const ResDef::HomeThemeConfig& theme = *m_card.Theme;
  const List<int32_t>& parts = HomeTables().GetHomeThemeDecorationCfgList(theme.ThemeID);
  const auto owned =
      std::ranges::count_if(parts, [](int32_t id) { return HomeData().CheckDecorationIsUnlock(id); });
  m_textThemeCount->SetText(G::R(owned == parts.Count() ? kAll : kSome, owned, parts.Count()));
  m_textName->SetText(theme.ThemeName);
  UISpriteHelper::SetSprite(m_imgIcon, theme.ThemeIcon);
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetPlantQualityImgNameE(theme.Quality));
  for (const auto& part : {m_goUsing, m_goNew, m_goLocked}) part->SetActive(false);
  m_btnTips->SetActive(false);
}

void HomeDecorationCardItem::ShowNothing() {
  constexpr int32_t kNone = 21006049;
  m_textName->SetText(G::R(kNone));
  UISpriteHelper::SetSprite(m_imgIcon, "zy_icon_jinzhi");
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetPlantQualityImgNameE(COLOR_LAN));
  for (const auto& part : {m_goUsing, m_goNew, m_goLocked}) part->SetActive(false);
  m_btnTips->SetActive(false);
}

// --- what the player does with it

void HomeDecorationCardItem::OnClickTipsBtn() {
  const uint32_t item = ItemOf(*m_card.Row);
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(item, ActorHelper::GetItemCountByItemId(item),
                                                            BootyItemType::BOOTY_ITEM_TYPE_GOODS));
}
void HomeDecorationCardItem::OnClickGetWayBtn() {
  const uint32_t item = ItemOf(*m_card.Row);
  if (item != 0) Features().ShowItemSources(item, ActorHelper::GetItemCountByItemId(item), {});
}

void HomeDecorationCardItem::OnClickBuyBtn() {
  constexpr int32_t kTitle = 21006047, kQuestion = 21006048;
  const ResDef::HomeDecorationConfig& row = *m_card.Row;
  const auto currency = static_cast<CurrencyType>(row.CurrencyType);
  // The question names its decoration, as this card may show another one by the time of the answer.
  AskToPay({.Title = G::R(kTitle),
            .Content = G::R(kQuestion, row.CurrencyCnt, UICommonCfg::GetCurrencyName(currency)),
            .SkipTag = "HomeDecorationBuyGoodsTip",
            .Currency = currency,
            .Price = static_cast<uint32_t>(row.CurrencyCnt)},
           Delegate<void()>::Fn(&ShopNetMgr::Instance(),
                                [goods = row.GoodsID] { ShopNetMgr::Instance().BuyShopItemReq(goods, 1); }));
}
