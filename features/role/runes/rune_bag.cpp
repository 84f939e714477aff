#include "features/role/runes/rune_bag.h"

#include <algorithm>

#include "config/rows/rune.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFuWenUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rune.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/open_window.h"

// --- the list

void RuneBrowser::BindMemberProperty() {
  constexpr int32_t kNames = 21001103;
  m_list = CreateWidget<UILoopListViewWidget<RuneRow>>(m_scrollFuWen->GetNode());
  m_attrTabs = CreateWidget<PlantAttrTypeTabWidget>(m_itemAttrNode);
  AdjustIconNum(m_typeTabs, static_cast<int32_t>(FuWenTypeTab::Max), m_tfTypeTabNode, Handle<Node>(m_itemTypeTab));
  for (int32_t i = 0; i < static_cast<int32_t>(FuWenTypeTab::Max); ++i) {
    SwitchTabItem& tab = *m_typeTabs[static_cast<size_t>(i)];
    tab.UpdateTabName(G::R(kNames + i), false);
    tab.BindClickEvent<&RuneBrowser::OnClickType>(this, static_cast<FuWenTypeTab>(i));
  }
}

void RuneBrowser::Init(const Style& style, Delegate<void(const Item&)> onPick) {
  m_style = style;
  m_onPick = std::move(onPick);
  m_attrTabs->Init(PlantAttrTypeTabWidget::Chosen::Of<&RuneBrowser::OnClickAttrTab>(this));
}

void RuneBrowser::ShowRunes(uint32_t magicType, FuWenTypeTab type, bool isFixed) {
  m_magicType = magicType;
  m_type = type;
  m_isFixed = isFixed;
  m_picked = -1;
  Refresh();
}

void RuneBrowser::ShowTabs() {
  for (size_t i = 0; i < m_typeTabs.size(); ++i) m_typeTabs[i]->SetState(static_cast<FuWenTypeTab>(i) == m_type);
  int32_t attribute = UICommonCfg::GetAttrTypeByMagicType(static_cast<int32_t>(m_magicType));
  m_attrTabs->SwithTargetType(static_cast<ResDef::ActorAttrDataType>(attribute), false);
}

void RuneBrowser::Refresh() {
  ShowTabs();
  if (!CurPlayer()) return;
  m_runes = CurPlayer()->EquipData->GetTargetMagicFuWenItems(m_magicType);
  if (m_type != FuWenTypeTab::All) {
    std::erase_if(m_runes, [this](const Item& rune) {
      return rune->ConfigData()->FuWenBaseCfg()->FuWenType != static_cast<uint8_t>(m_type);
    });
  }
  std::stable_sort(m_runes.begin(), m_runes.end(),
                   [this](const Item& a, const Item& b) { return m_style.IsBefore(*a, *b); });
  m_textNone->SetActive(m_runes.empty());
  Highlight(m_picked);
  m_list->LoopRectView->ResetListView();
}

void RuneBrowser::Highlight(int32_t index) {
  m_picked = index;
  List<int32_t> places;
  for (int32_t i = 0; i < m_runes.Count(); ++i) places.push_back(i);
  ShowGrid(*m_list, std::move(places), static_cast<size_t>(m_style.Columns), [this](RewardItem& icon, int32_t i) {
    const Item& rune = m_runes[static_cast<size_t>(i)];
    icon.InitItem(rune, BootyItemType::BOOTY_ITEM_TYPE_FU_WEN, false);
    icon.SetNumStr(Format("{0}", rune->ItemNum()));
    icon.SetSelect(m_style.Highlights && i == m_picked);
    icon.BindClickEvent<&RuneBrowser::OnClickRune>(this, i);
  });
}

void RuneBrowser::OnClickType(Handle<SwitchTabItem> tab) {
  auto type = tab->EventParam1<FuWenTypeTab>();
  if (!m_isFixed && type != m_type) ShowRunes(m_magicType, type, false);
}
void RuneBrowser::OnClickAttrTab(ResDef::ActorAttrDataType type) {
  if (m_isFixed || !m_style.IsBefore) return ShowTabs();
  int32_t magicType = UICommonCfg::GetSkillMagicTypeByAttrType(static_cast<int32_t>(type));
  ShowRunes(static_cast<uint32_t>(magicType), m_type, false);
}
void RuneBrowser::OnClickRune(Handle<RewardItem> icon) {
  auto index = icon->EventParam1<int32_t>();
  const Item rune = m_runes[static_cast<size_t>(index)];
  if (m_style.Highlights) Highlight(index);
  m_onPick(rune);
}

// --- setting a rune

void FuWenBagOperWidget::BindMemberProperty() {
  m_tip1 = CreateWidget<FuWenTipWidget>(m_itemTip1);
  m_tip2 = CreateWidget<FuWenTipWidget>(m_itemTip2);
  m_tip1->OnLeave = Delegate<void()>::Of<&FuWenBagOperWidget::Clear>(this);
  Clear();
}
void FuWenBagOperWidget::ShowParts(bool first, bool second, bool equip, bool exchange) {
  m_goTip1->SetActive(first);
  m_goTip2->SetActive(second);
  m_btnEquip->SetActive(equip);
  m_btnExchange->SetActive(exchange);
}

void FuWenBagOperWidget::Clear() {
  m_rune = nullptr;
  ShowParts(false, false, false, false);
}
void FuWenBagOperWidget::ShowBagFuWen(const Ref<ItemInfo>& rune) {
  Clear();
  ShowParts(true, false, false, false);
  m_tip1->Init({.Scene = FuWenTipScene::Bag, .FuWenID = rune->ItemID(), .Info = rune});
}
void FuWenBagOperWidget::ShowEquip(const Ref<ItemInfo>& rune, int32_t slot) {
  m_rune = rune;
  m_slot = slot;
  ShowParts(true, false, true, false);
  m_tip1->Init({.Scene = FuWenTipScene::Equip, .FuWenID = rune->ItemID(), .Info = rune});
}
void FuWenBagOperWidget::ShowExchange(uint32_t now, const Ref<ItemInfo>& rune, int32_t slot) {
  const bool hasRune = rune != nullptr;
  m_rune = rune;
  m_slot = slot;
  ShowParts(true, hasRune, false, hasRune);
  m_tip1->Init({.Scene = FuWenTipScene::Exchange, .FuWenID = now});
  m_tip1->SetSelectTip(true);
  if (rune) m_tip2->Init({.Scene = FuWenTipScene::Exchange, .FuWenID = rune->ItemID(), .Info = rune});
}
void FuWenBagOperWidget::Set() const {
  if (m_rune) FuWenNetMgr::Instance().FuWenInlayReq({m_rune->ItemGID(), m_slot});
}

// --- the bag above the slots

static bool IsBetterToSet(const ItemInfo& a, const ItemInfo& b) {
  auto key = [](const ItemInfo& item) {
    Ptr<const ResDef::FuWenBaseConfig> rune = item.ConfigData()->FuWenBaseCfg();
    return std::tuple(-int32_t{rune->Quality}, -int32_t{rune->FuWenType}, rune->IsUnique != 1, rune->FuWenID);
  };
  return key(a) < key(b);
}

void FuWenEquipSolutionWidget::BindMemberProperty() {
  m_oper = CreateWidget<FuWenBagOperWidget>(m_itemBagOper);
  m_runes = CreateWidget<RuneBrowser>(m_itemRunes);
  m_runes->Init({.Columns = 6, .IsBefore = &IsBetterToSet, .Highlights = true},
                Delegate<void(const Ref<ItemInfo>&)>::Of<&FuWenEquipSolutionWidget::OnPick>(this));
}
void FuWenEquipSolutionWidget::RegisterEvent() {
  RefreshOn<&FuWenEquipSolutionWidget::OnBag>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&FuWenEquipSolutionWidget::CloseBag>(IFuWenUI_Event::OnFuWenInlaySucc);
  AddUIEvent<&FuWenEquipSolutionWidget::OnSlots>(IFuWenUI_Event::OnSlotDataUpdate);
}

void FuWenEquipSolutionWidget::Init(const ShowFuWenBagParam& param) {
  m_param = param;
  Show(true);
  auto slot = param.Scene != FuWenBagScene::Bag ? FuWenTables().GetSlotConfig(param.SlotID) : nullptr;
  const bool isOneKind = slot && (slot->FuWenType == 1 || slot->FuWenType == 2);
  m_runes->ShowRunes(param.MagicType, isOneKind ? static_cast<FuWenTypeTab>(slot->FuWenType) : FuWenTypeTab::All,
                     param.Scene != FuWenBagScene::Bag);
  m_runes->Highlight(0);
  ShowOperation(m_runes->Runes().empty() ? nullptr : m_runes->Runes()[0]);
  RefreshRedPoint();
}

void FuWenEquipSolutionWidget::OnPick(const Ref<ItemInfo>& rune) {
  if (m_param.Scene != FuWenBagScene::Bag) return ShowOperation(rune);
  m_picked = rune->ItemID();
  m_oper->ShowBagFuWen(rune);
}
void FuWenEquipSolutionWidget::ShowOperation(const Ref<ItemInfo>& rune) {
  m_picked = rune ? rune->ItemID() : 0;
  if (m_param.Scene == FuWenBagScene::Exchange) {
    m_oper->ShowExchange(m_param.FuWenID, rune, m_param.SlotID);
  } else if (m_param.Scene == FuWenBagScene::Equip && rune) {
    m_oper->ShowEquip(rune, m_param.SlotID);
  } else {
    m_oper->Clear();
  }
}

// A rune that was set or composed elsewhere can't be picked any more.
void FuWenEquipSolutionWidget::OnBag() {
  m_runes->Refresh();
  RefreshRedPoint();
  const auto& runes = m_runes->Runes();
  auto picked =
      std::find_if(runes.begin(), runes.end(), [this](auto& rune) { return rune->ItemID() == m_picked; });
  const bool isBag = m_param.Scene == FuWenBagScene::Bag;
  if (picked == runes.end() && !isBag) picked = runes.begin();
  m_runes->Highlight(picked == runes.end() ? -1 : static_cast<int32_t>(picked - runes.begin()));
  if (!isBag) ShowOperation(picked == runes.end() ? nullptr : *picked);
}

// The slot may have got its rune, though the server's answer is late.
void FuWenEquipSolutionWidget::OnSlots() {
  if (m_param.Scene == FuWenBagScene::Bag) return;
  const auto slot = FuWenData().GetSlotEntry(m_param.SlotID);
  if ((slot ? slot->FuWenID : 0) != m_param.FuWenID) CloseBag();
}

void FuWenEquipSolutionWidget::CloseBag() {
  m_oper->Clear();
  Show(false);
}
void FuWenEquipSolutionWidget::OnClickOneKeyMergeBtn() { OpenWindow("FuWenOneClickComUI"); }
void FuWenEquipSolutionWidget::RefreshRedPoint() {
  if (CurPlayer()) m_tfComposeRedPoint->SetActive(CurPlayer()->EquipData->CheckFuWenCanCompose());
}
