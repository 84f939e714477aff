/*
 * Builds the list of the open tab and answers taps on it. ShowChooseTapTypeItems is where the list
 * is made: it fetches the things, sorts them, sets the buttons and fills the grid, and the tabs,
 * the filter and OnUpdate all lead there. Changes of the bag, the gear or the gems just set
 * m_isStale, so many of them in one frame cost one rebuild. The open tab, the chosen place and the
 * selected gid outlive a rebuild. The list, the filter and the tabs must exist before the first
 * show, which is the last step of OnCreate.
 */
#include <tuple>

#include "base/number.h"
#include "config/rows/function.h"
#include "features/role/bag/bag.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/player/items/new_item_save_data_mgr.h"
#include "game/text/tips.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/window/open_window.h"

namespace {
using enum EquipPageTabType;
using ItemType = net::ItemType;

constexpr int32_t kTabs = 3, kPlaces = 7;
constexpr float kFoot = 84;  // room for buttons below the list

int32_t NameOf(EquipPageTabType tab) {
  constexpr int32_t kStones = 20210015, kGear = 20210016, kMaterials = 20210017;
  return tab == Material ? kMaterials : tab == Equip ? kGear : kStones;
}

// Best first: the values are negated, so the larger one sorts ahead, and the id decides between
// equals. The 0 stands where gear has its EquipPinJie, which gives both branches the same tuple
// type. Things with equal keys keep the order they came in.
void Sort(EquipPageTabType tab, EquipData::Items& items) {
  auto key = [&](const Ref<ItemInfo>& item) {
    return tab == Equip ? std::tuple(-item->EquipPinJie(), -item->EquipQuality(), item->ItemID())
                        : std::tuple(0, -int32_t{item->Quality()}, item->ItemID());
  };
  std::stable_sort(items.begin(), items.end(), [&](const auto& a, const auto& b) { return key(a) < key(b); });
}

}  // namespace

void EquipPageBagNode::BindMemberProperty() {
  m_loopListViewWidget = CreateWidget<UILoopListViewWidget<EquipPageBagNodeItemGroup>>(m_scrollEquip->GetNode());
  // Read before a tab changes the height; ShowChooseTapTypeItems counts from this value, so
  // repeated shows don't add up.
  m_listHeight = m_scrollEquip->GetNode()->GetRect()->SizeDelta.y;
}
void EquipPageBagNode::RegisterEvent() {
  using Self = EquipPageBagNode;
  using Actor = IActorLogicEvent_Event;
  AddUIEvent<&Self::MarkStale>(Actor::OnMainPlayerBagDataChange);
  AddUIEvent<&Self::MarkStale>(Actor::OnMainPlayerEquipChange);
  AddUIEvent<&Self::MarkStale>(IEquipUI_Event::NotifyEquipGemInlayData);
  AddMoneyEvent<&Self::MarkMoney>();
  AddUIEvent<&Self::ShowTabRedPoints>(IEquipUI_Event::ClickTab);
  AddUIEvent<&Self::ShowTabs>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
void EquipPageBagNode::OnCreate() {
  AddFilter();
  AddTabs();
  ShowChooseTapTypeItems(m_curTabType);
}
// Not by RefreshOn: a list that was just shown for another reason isn't shown again, as the marks of what is new
// come only once.
void EquipPageBagNode::OnUpdate() {
  if (m_isStale) ShowChooseTapTypeItems(m_curTabType);
}

// --- tabs

void EquipPageBagNode::AddTabs() {
  AdjustIconNum(m_tabItems, kTabs, m_hlayTap->GetNode(), Handle<Node>(m_itemTab));
  for (int32_t i = 0; i < kTabs; ++i) {
    SwitchTabItem& tab = *m_tabItems[static_cast<size_t>(i)];
    tab.UpdateTabName(G::R(NameOf(static_cast<EquipPageTabType>(i))), false);
    // The index travels as the parameter of the event and OnClickTab reads it back as an int32_t,
    // so the type must stay the same on both sides.
    tab.BindClickEvent<&EquipPageBagNode::OnClickTab>(this, i);
  }
}
void EquipPageBagNode::ShowTabs() {
  for (size_t i = 0; i < m_tabItems.size(); ++i) m_tabItems[i]->SetState(i == static_cast<size_t>(m_curTabType));
  m_tabItems.back()->Show(FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_GEM));
  ShowTabRedPoints();
}
void EquipPageBagNode::ShowTabRedPoints() {
  // HasNewsInTab reads the player without a check.
  if (!CurPlayer()) return;
  for (size_t i = 0; i < m_tabItems.size(); ++i) {
    m_tabItems[i]->SetRedNote(HasNewsInTab(static_cast<EquipPageTabType>(i)));
  }
}
void EquipPageBagNode::OnClickTab(Handle<SwitchTabItem> tab) {
  auto type = static_cast<EquipPageTabType>(tab->EventParam1<int32_t>());
  ShowChooseTapTypeItems(type);
  if (!CurPlayer()) return;
  // The click is recorded before the event goes out, as the listeners ask HasNewsInTab again and
  // would otherwise still find news here.
  CurPlayer()->EquipData->ClickTab(type);
  GameEvent::Get<IEquipUI>().ClickTab();
}

void EquipPageBagNode::ShowChooseTapTypeItems(EquipPageTabType tabType) {
  constexpr int32_t kCounter = 21007054, kMost = 1024;
  // Cleared even when there is no player, so OnUpdate doesn't come back here every frame. A show
  // for another reason uses up a pending mark, too.
  m_isStale = false;
  if (!CurPlayer()) return;
  const EquipData& bag = *CurPlayer()->EquipData;
  EquipData::Items items;
  bag.GetItemListByTabType(tabType, items, m_curSelectPos);
  Sort(tabType, items);
  m_curTabType = tabType;
  m_goEmpty->SetActive(items.empty());
  m_textBackTitle->SetText(G::R(kCounter, bag.GetAllBagItemCnt(), kMost));

  m_goDropDown->SetActive(tabType == Stone);
  m_btnOneKeyCompose->SetActive(tabType == Stone);
  m_btnFenjie->SetActive(tabType == Equip);
  m_btnOneKeyWear->SetActive(tabType == Equip);
  // On the tab for materials both buttons for gear and the one for gems are off, so the list takes
  // their room: with m_listHeight at -84 it becomes 0, and -84 again on another tab.
  m_scrollEquip->GetNode()->GetRect()->SizeDelta.y = m_listHeight + (tabType == Material ? kFoot : 0);
  m_tfComposeRedRoot->SetActive(bag.CheckGemCanCompose());
  ShowTabs();

  ShowGrid(*m_loopListViewWidget, std::move(items), 6,
           [this](EquipPageBagNodeItem& slot, const Ref<ItemInfo>& item) {
             slot.Init(item);
             // A currency has gid 0, which in m_curSelectGid means that nothing is selected; the
             // first test keeps the two from matching.
             slot.SetSelectState(m_curSelectGid != 0 && item->ItemGID() == m_curSelectGid);
             slot.BindClickEvent<&EquipPageBagNode::OnClickItem>(this);
           });
}

float EquipPageBagNode::GetScrollRectFitOffset() const {
  constexpr float kRow = 110, kRows = 4.5f;
  // A node 700 high with m_listHeight at -84 gives 700 - 84 - 495 = 121; where fewer than four and
  // a half rows fit, the result is 0. The room added for materials isn't counted.
  return std::max(m_go->Size().y + m_listHeight - kRows * kRow, 0.0f);
}

// --- the filter for gems

void EquipPageBagNode::AddFilter() {
  AdjustIconNum(m_ddItemList, kPlaces, m_tfTitleNode, m_itemTitle);
  for (int32_t i = 0; i < kPlaces; ++i) {
    EquipPageBagNodeDDItem& entry = *m_ddItemList[static_cast<size_t>(i)];
    entry.InitItem(static_cast<EquipPosDefine>(i));
    entry.UpdateSelectState(entry.CurPos == m_curSelectPos);
    entry.BindClickEvent<&EquipPageBagNode::OnClickFilter>(this);
  }
  m_textDDTip->SetText(m_ddItemList[0]->m_textTitle->GetText());
}
void EquipPageBagNode::ShowFilter(bool isShown) {
  m_goTitleNode->SetActive(isShown);
  m_tfDDArrow->Scale = {1, isShown ? -1.0f : 1.0f, 1};
}
void EquipPageBagNode::OnClickFilter(Handle<EquipPageBagNodeDDItem> entry) {
  // Closed first, so a tap on the entry that is chosen already just shuts the filter.
  ShowFilter(false);
  if (entry->CurPos == m_curSelectPos) return;
  m_curSelectPos = entry->CurPos;
  for (Handle<EquipPageBagNodeDDItem> each : m_ddItemList) each->UpdateSelectState(each == entry);
  m_textDDTip->SetText(entry->m_textTitle->GetText());
  ShowChooseTapTypeItems(m_curTabType);
}

// --- buttons

void EquipPageBagNode::OnClickBackTitleTipBtn() {
  constexpr int32_t kHint = 21007053;
  ShowNote(kHint);
}
void EquipPageBagNode::OnClickFenjieBtn() {
  constexpr int32_t kBreakDown = 5, kHat = 1, kFirst = 1, kEnd = 6;
  OpenFullWindow("EquipDevelopMainUI", {kBreakDown, kHat, kFirst, kEnd});
}
void EquipPageBagNode::OnClickOneKeyWearBtn() { EquipNetMgr::Instance().OneKeyWearReq(); }
void EquipPageBagNode::OnClickOneKeyComposeBtn() { OpenWindow("GemOneClickComUI"); }

// --- things

void EquipPageBagNode::OnClickItem(Handle<EquipPageBagNodeItem> slot) {
  constexpr auto kAsItIs = BootyItemType::BOOTY_ITEM_TYPE_RESERVED;
  const Ref<ItemInfo> shown = slot->Item();
  const uint32_t gid = shown->ItemGID();
  if (gid == 0) return BootyHelper::CommonClickFunc(shown, kAsItIs, 0, true, true);  // a currency
  // A second tap on the same thing deselects it. OpenTip reads the outcome from m_curSelectGid, so
  // this comes first.
  Select(gid == m_curSelectGid ? 0 : gid);
  NewItemSaveDataMgr::Instance().RemoveTemp(gid);
  slot->ClearNewTag();
  // Looked up afresh, as the slot may still show a thing that has left the bag; then no tip opens.
  Ref<ItemInfo> item = CurPlayer() ? CurPlayer()->EquipData->GetItemDataByGID(gid, false) : nullptr;
  if (item) OpenTip(item);
}

void EquipPageBagNode::OpenTip(const Ref<ItemInfo>& item) {
  switch (item->ItemType()) {
    // A tap on a gem opens the panel beside the bag; the next tap on it closes the panel.
    case ItemType::ITEM_GEM:
      return GameEvent::Get<IEquipUI>().ShowGemTips(m_curSelectGid != 0 ? item : nullptr, m_curSelectGid != 0);
    case ItemType::ITEM_EQUIP: {
      bool isBare = !ItemInfo::IsEquip(CurPlayer()->EquipData->GetEquippedEquipDataByPos(item->EquipPos()));
      return ShowItemTip(isBare ? "EquipTipsUI" : "EquipCompareTipsUI", {.Goods = item, .IsFromBag = true});
    }
    default: BootyHelper::CommonClickFunc(item, BootyItemType::BOOTY_ITEM_TYPE_RESERVED, 0, true, false);
  }
}

void EquipPageBagNode::Select(uint32_t gid) {
  m_curSelectGid = gid;
  // Marks just the rows that exist now; the callback in ShowChooseTapTypeItems compares with
  // m_curSelectGid when it fills a slot. A slot may have no item, hence the test below.
  for (Handle<EquipPageBagNodeItemGroup> row : Rows()) {
    for (const Handle<EquipPageBagNodeItem>& slot : row->GetItemList()) {
      const Ref<ItemInfo>& item = slot->Item();
      slot->SetSelectState(gid != 0 && item && item->ItemGID() == gid);
    }
  }
}
void EquipPageBagNode::ClearSelection() { Select(0); }
