#include <set>

#include "config/rows/param.h"
#include "config/rows/rune.h"
#include "features/role/runes/rune_collection.h"
#include "features/role/runes/rune_plans.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IFuWenUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/save/client_save_data.h"
#include "game/save/save_records.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rune.h"

using net::ComposeFuWenType;

static int32_t Need() { return ParamConfigMgr::Instance().GetIntParam(FuncIdDef::FuWenComposeNeedNum); }

static bool IsBeforeInBag(const ItemInfo& a, const ItemInfo& b) {
  auto key = [](const ItemInfo& item) {
    Ptr<const ResDef::FuWenBaseConfig> rune = item.ConfigData()->FuWenBaseCfg();
    return std::tuple(rune->Quality, rune->MagicType, item.CanOperateGemNum(), rune->FuWenID);
  };
  return key(a) > key(b);
}

void FuWenOneClickComUI::RegisterEvent() {
  RefreshOn<&FuWenOneClickComUI::RefreshUI>(IFuWenUI_Event::FuWenGemCompose,
                                            IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

void FuWenOneClickComUI::OnCreate() {
  constexpr std::pair<ComposeFuWenType, int32_t> kTabs[] = {
      {ComposeFuWenType::Normal, 21001106}, {ComposeFuWenType::Core, 21001107}, {ComposeFuWenType::Bag, 21007001}};
  ShowAll(m_tabs, kTabs, m_tfTabNode, Handle<Node>(m_itemTab), [&](SwitchTabItem& item, auto& tab) {
    item.UpdateTabName(G::R(tab.second), false);
    item.BindClickEvent<&FuWenOneClickComUI::OnTab>(this, tab.first);
  });
  m_runes = CreateWidget<RuneBrowser>(m_itemRunes);
  m_runes->Init({.Columns = 5, .IsBefore = &IsBeforeInBag},
                Delegate<void(const Ref<ItemInfo>&)>::Of<&FuWenOneClickComUI::OnPickRune>(this));
  MakeChoice();
  ShowTab(ComposeFuWenType::Normal);
}

// Offers the elements and qualities that can be ticked.
void FuWenOneClickComUI::MakeChoice() {
  m_choice = CreateWidget<ComposeChoice>(m_itemChoice);
  m_choice->OnChoose = Delegate<void()>::Of<&FuWenOneClickComUI::OnChoose>(this);
  m_choice->OnCompose = Delegate<void()>::Of<&FuWenOneClickComUI::OnCompose>(this);
  ComposeChoice::Offer offer;
  offer.Columns = 5;
  offer.ItemType = BootyItemType::BOOTY_ITEM_TYPE_FU_WEN;
  for (auto page : FuWenTables().GetPageShowConfigList()) {
    offer.Kinds.push_back({static_cast<int32_t>(page->MagicType), page->TabName});
  }
  for (auto reroll : FuWenTables().GetXiLianConfigList()) {
    auto quality = static_cast<int32_t>(reroll->Quality);
    if (!offer.Levels.Contains(quality)) offer.Levels.push_back(quality);
  }
  auto& kept = Saved<FuWenSelectSaveData>();
  m_choice->Init({kept, kept.m_attrPlayerSelect, kept.m_levelPlayerSelect}, std::move(offer));
}

void FuWenOneClickComUI::OnAsked(const std::vector<int32_t>& numbers) {
  if (!numbers.empty()) ShowTab(static_cast<ComposeFuWenType>(numbers[0]));
}
void FuWenOneClickComUI::ShowTab(ComposeFuWenType tab) {
  m_tab = tab;
  for (const auto& each : m_tabs) each->SetState(each->EventParam1<ComposeFuWenType>() == tab);
  RefreshUI();
}

void FuWenOneClickComUI::RefreshUI() {
  const bool isBag = m_tab == ComposeFuWenType::Bag;
  m_textTitle->SetText(G::R(isBag ? 21007001 : 21007002));
  m_choice->Show(!isBag);
  m_runes->Show(isBag);
  isBag ? m_runes->Refresh() : RefreshCompose();
  if (!CurPlayer()) return;
  for (const auto& tab : m_tabs) {
    tab->SetRedNote(CurPlayer()->EquipData->CheckFuWenCanComposeByType(tab->EventParam1<ComposeFuWenType>()));
  }
}

static List<ComposeItem> Shown(const List<RunePortion>& runes) {
  List<ComposeItem> items;
  for (const RunePortion& each : runes) items.push_back({each.FuWenID, each.Count});
  return items;
}

void FuWenOneClickComUI::RefreshCompose() {
  if (!CurPlayer()) return;
  List<RunePortion> runes;
  for (const Ref<ItemInfo>& item : CurPlayer()->EquipData->GetAllFuWenList()) {
    const ResDef::FuWenBaseConfig& rune = *item->ConfigData()->FuWenBaseCfg();
    if (rune.FuWenType != static_cast<uint8_t>(m_tab)) continue;
    if (!m_choice->Takes(static_cast<int32_t>(rune.MagicType), rune.Quality)) continue;
    runes.push_back({rune.FuWenID, item->CanOperateGemNum()});
  }
  const int32_t most = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::FuWenComposeConsumeMax);
  m_picked = PickForCompose(runes, Need(), most);
  m_choice->ShowItems(Shown(m_picked), Shown(ComposedOf(m_picked, Need())));
}

void FuWenOneClickComUI::OnChoose() {
  m_choice->Save();
  RefreshUI();
}
void FuWenOneClickComUI::OnCompose() { FuWenNetMgr::Instance().FuWenComposeReq(m_picked, m_tab); }
void FuWenOneClickComUI::OnPickRune(const Ref<ItemInfo>& rune) {
  ShowRuneTip({.Scene = FuWenTipScene::Booty, .FuWenID = rune->ItemID(), .Info = rune});
}
