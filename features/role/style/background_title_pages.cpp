#include <tuple>

#include "config/rows/fashion.h"
#include "config/rows/title.h"
#include "features/role/style/role_style_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFashionUI.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/heads/head_net_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/fashion_net_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/style/house.h"

using ResDef::FashionType;

// --- Backgrounds

void BgSettingPage::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<BgPageCardItemGroup>>(m_scrollFashion->GetNode());
}
void BgSettingPage::RegisterEvent() {
  StylePage::RegisterEvent();
  RefreshOn<&StylePage::Refresh>(IFashionUI_Event::UpdateFashionData,
                                 IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&BgSettingPage::OnSelectFashionItemChange>(IFashionUI_Event::OnSelectFashionItemChange);
}
void BgSettingPage::OnPageShowed(int32_t, int32_t) {
  if (m_curSelectFashion) Tell();
  RefreshSoon<&StylePage::Refresh>();
}
void BgSettingPage::Tell() const {
  GameEvent::Get<IFashionUI>().OnSelectFashionItemChange(FashionType::BgFashionType, m_curSelectFashion);
}

void BgSettingPage::Refresh() {
  if (!CurPlayer()) return;
  const PlayerFashionData& skins = *CurPlayer()->FashionData;
  auto shown = skins.GetFashionInfosByFashionType(FashionType::BgFashionType, false, true);
  std::erase_if(shown, [&](const Skin& skin) {
    auto type = static_cast<FashionShowType>(skin->FashionCfgData.ShowType());
    return type == FashionShowType::Hide || (type == FashionShowType::ActiveConditionShow && !skin->IsActive() &&
                                             !skins.CheckCanActiveFashion(*skin));
  });
  auto place = [&](const Skin& skin) {
    return std::tuple(!skin->IsWearing(), !skins.CheckCanActiveFashion(*skin), !skin->IsActive(),
                      -skin->FashionCfgData.FashionQuality(), skin->FashionID());
  };
  std::stable_sort(shown.begin(), shown.end(), [&](const Skin& a, const Skin& b) { return place(a) < place(b); });
  if (shown.empty()) m_curSelectFashion = nullptr;
  if (!shown.empty() && !m_curSelectFashion) {
    m_curSelectFashion = shown[0];
    Tell();
  }
  ShowGrid(*m_list, std::move(shown), 4, [this](FashionCardItem& card, const Skin& skin) {
    card.Refresh(skin);
    card.m_itemStarNode->SetActive(false);
    card.SetRedPointActive(skin->CanActive());
    card.SetSelect(m_curSelectFashion->FashionID());
    card.BindClickEvent<&BgSettingPage::OnClickFashionItem>(this);
  });
  RefreshBtns();
}

void BgSettingPage::OnClickFashionItem(Handle<FashionCardItem> card) {
  if (card->FashionInfo() == m_curSelectFashion) return;
  m_curSelectFashion = card->FashionInfo();
  Tell();
}
void BgSettingPage::OnSelectFashionItemChange(FashionType type, Ref<FashionInfo> skin) {
  if (type != FashionType::BgFashionType) return;
  m_curSelectFashion = skin;
  m_list->LoopRectView->RefreshAllShownItem();
  RefreshBtns();
}
void BgSettingPage::RefreshBtns() {
  auto row = m_curSelectFashion ? m_curSelectFashion->FashionCfgData.FashionConfig : nullptr;
  if (!row) return;
  bool isActive = m_curSelectFashion->IsActive();
  m_btnUnLock->SetActive(!isActive);
  ShowCost(isActive ? Price{} : Price{.Item = row->ActiveItemID, .Needed = row->ActiveItemCnt, .InFull = true});
  m_btnChange->SetActive(isActive && !m_curSelectFashion->IsWearing());
}

void BgSettingPage::OnClickChangeBtn() {
  if (m_curSelectFashion) FashionNetMgr::Instance().WearFashionReq(m_curSelectFashion->FashionID());
}
void BgSettingPage::OnClickUnLockBtn() {
  auto row = m_curSelectFashion ? m_curSelectFashion->FashionCfgData.FashionConfig : nullptr;
  if (!row) return;
  if (ActorHelper::GetItemCountByItemId(row->ActiveItemID) < 1) return ShowSkinTip(row->FashionID);
  FashionNetMgr::Instance().ActiveFashionReq(row->FashionID);
}

// --- Titles

// The price in words. The texts have a place for its picture, too, which stays empty: the cell shows that.
static Price InWords(Price price) {
  constexpr int32_t kItems = 21001172, kMoney = 21001351;
  const int64_t owned = price.Owned();
  const std::string color = ColorCode(price.IsEnough() ? House::Enough : House::Missing);
  price.Words =
      price.Item != 0 ? G::R(kItems, "", color, owned, price.Needed) : G::R(kMoney, "", color, price.Needed);
  return price;
}

void TitleSettingPage::BindMemberProperty() {
  m_titleItemList = CreateWidget<UILoopListViewWidget<TitleSettingTitleGroupItem>>(m_scrollPage->GetNode());
}
void TitleSettingPage::RegisterEvent() {
  StylePage::RegisterEvent();
  RefreshOn<&StylePage::Refresh>(IRoleStyleSettingUI_Event::UpdateHeadInfo,
                                 IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
void TitleSettingPage::OnPageShowed(int32_t, int32_t) {
  if (m_curSelectTitleItem) Select(m_curSelectTitleItem);
  RefreshSoon<&StylePage::Refresh>();
}

void TitleSettingPage::Refresh() {
  HeadDataMgr& heads = HeadDataMgr::Instance();
  HeadDataMgr::Items titles = heads.FilterList(heads.ListTitleFrame());
  if (titles.empty()) return;
  heads.SortList(titles);
  StyleItem first = titles[0];
  ShowGrid(*m_titleItemList, std::move(titles), 3, [this](StyleTitle& cell, const StyleItem& title) {
    cell.SetValue(title, title == m_curSelectTitleItem);
    cell.BindClickEvent<&TitleSettingPage::OnClickTitleItem>(this);
  });
  Select(m_curSelectTitleItem ? m_curSelectTitleItem : first);
}

void TitleSettingPage::OnClickTitleItem(Handle<StyleTitle> title) { Select(title->Item()); }
void TitleSettingPage::Select(const StyleItem& title) {
  m_curSelectTitleItem = title;
  m_titleItemList->LoopRectView->RefreshAllShownItem();
  GameEvent::Get<IRoleStyleSettingUI>().SelectHeadItem(title);
  bool isActive = title->IsActive();
  bool isWorn = HeadDataMgr::Instance().IsCurUseHeadIcon(*title);
  m_btnUnLock->SetActive(!isActive);
  m_btnChange->SetActive(isActive && !isWorn);
  m_btnUnSnatch->SetActive(isActive && isWorn);
  ShowCost(isActive ? Price{} : InWords(PriceOf(*title)));
}

void TitleSettingPage::OnClickChangeBtn() {
  if (m_curSelectTitleItem) HeadNetMgr::Instance().TitleWearReq(m_curSelectTitleItem->ID());
}
void TitleSettingPage::OnClickUnLockBtn() {
  if (m_curSelectTitleItem) Unlock(*m_curSelectTitleItem);
}
void TitleSettingPage::OnClickUnSnatchBtn() {
  if (m_curSelectTitleItem) HeadNetMgr::Instance().TitleUnwearReq(m_curSelectTitleItem->ID());
}
