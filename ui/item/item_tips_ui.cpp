#include "ui/item/item_tips_ui.h"

#include "config/rows/goods.h"
#include "game/event/IActorLogicEvent.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/window_classes.h"

namespace {
// Currencies lie in the purse, gems count without the one that is inlaid.
uint32_t OwnedOf(uint32_t itemId) {
  const PlayerData& player = *CurPlayer();
  if (auto currency = ItemConfigMgr::Instance().GetCurrencyTypeCfgByItemId(itemId)) {
    return player.GetMoney(static_cast<ResDef::CurrencyType>(currency->CurrencyType));
  }
  Ref<ItemInfo> gem = player.EquipData->GetGemInfo(itemId);
  return gem ? gem->ItemNum() : static_cast<uint32_t>(player.EquipData->GetItemNum(itemId));
}
}  // namespace

void ItemTipsUI::RegisterEvent() {
  AddUIEvent<&ItemTipsUI::ShowOwned>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}

void ItemTipsUI::ShowOwned() {
  constexpr int32_t kOwned = 20010192;
  m_textOwned->SetText(CurPlayer() && m_itemId != 0 ? G::R(kOwned, OwnedOf(m_itemId)) : "");
}

void ItemTipsUI::ShowItem(const ItemTipAsk& ask) {
  if (!m_iconItem) m_iconItem = CreateWidgetByType<RewardItem>(m_tfItemNode);
  m_iconItem->InitItem(ask.Info, false);
  m_itemId = static_cast<uint32_t>(ask.Info->ItemId);
  ShowOwned();
  m_textName->SetText(ask.Info->ItemName);
  m_textDesc->SetText(ask.Info->Des);
  m_textQuaDesc->SetText(UICommonCfg::GetQualityName(ask.Info->Quality));
  m_rectBg->GetRect()->Anchored.y = static_cast<float>(ask.YOffset);
}

void InGame_item() { RegisterWindows<ItemTipsUI>(); }
