#include "features/role/gems/gem_roll.h"

#include "config/rows/goods.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/tips.h"
#include "proto/gem.h"
#include "ui/window/ui_sys.h"

void BaoshiXiLianUI::BindMemberProperty() {
  m_gemItem = CreateWidget<GemItem>(m_itemGem);
  m_costItem = CreateWidget<CostItem>(m_itemCost);
  m_gemItem->BindClickEvent<&BaoshiXiLianUI::OnClickGem>(this);
}
void BaoshiXiLianUI::RegisterEvent() {
  AddUIEvent<&BaoshiXiLianUI::GemRoll>(IEquipUI_Event::GemRoll);
  AddUIEvent<&BaoshiXiLianUI::RefreshUI>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
  AddUIEvent<&BaoshiXiLianUI::RefreshUI>(IEquipUI_Event::NotifyEquipGemInlayData);
}

void BaoshiXiLianUI::Init(uint32_t itemId, int32_t type, int32_t order) {
  m_itemId = itemId;
  m_type = type;
  m_orderId = order;
  RefreshUI();
}

void BaoshiXiLianUI::RefreshUI() {
  auto& tables = ItemTables();
  auto gem = tables.GetGemBaseConfig(static_cast<int32_t>(m_itemId));
  if (!CurPlayer() || !gem) return;
  auto roll = tables.GetGemRollConfigByItemId(m_itemId);
  auto cost = static_cast<uint32_t>(roll ? roll->CostItemID : 0);
  int32_t count = roll ? roll->CostItemNum : 0;
  m_costItem->Show(cost != 0);
  m_costItem->Show({.Item = cost, .Needed = count});
  m_EnoughCost = CurPlayer()->GetItemCountByItemId(cost) >= count;

  // A gem that has just been rolled may not have arrived in the bag yet.
  Ref<ItemInfo> owned = CurPlayer()->EquipData->GetGemInfo(m_itemId);
  owned ? m_gemItem->RefreshData(owned) : m_gemItem->RefreshData(*gem);
  m_textTip->SetText(tables.GetGemBaseConfigDesc(m_itemId));
  // Another roll loses this gem, so he has to see it first.
  UISys::Mgr().SetPaid(m_btnSure->GetNode(), true, std::to_string(m_itemId));
}

void BaoshiXiLianUI::OnClickGem(Handle<GemItem>) {
  Ref<ItemInfo> owned = CurPlayer() ? CurPlayer()->EquipData->GetGemInfo(m_itemId) : nullptr;
  if (owned) ShowItemTip("GemTipsOutsideBag", {.Goods = owned});
}

void BaoshiXiLianUI::OnClickSureBtn() {
  constexpr int32_t kTooDear = 20010194, kStillRolling = 20360052;
  if (!m_EnoughCost) return ShowTip(kTooDear);
  if (m_rolling) return ShowTip(kStillRolling);
  m_rolling = true;
  EquipNetMgr::Instance().GemRollReq(m_itemId, CurPlayer()->EquipData->CurSelectPage(), m_type, m_orderId,
                                     Delegate<void(CSMsgResult)>::Of<&BaoshiXiLianUI::OnAnswer>(this));
}
void BaoshiXiLianUI::OnAnswer(CSMsgResult result) {
  m_rolling = false;
  // Where the answer was lost, the gem may have become another one all the same, which lies in the bag.
  if (result == CSMsgResult::MsgTimeOut) Close();
}

// The new gem lies in the bag, on no page.
void BaoshiXiLianUI::GemRoll(Ref<net::CSGemRollRes> reply) { Init(reply->NewGem->ItemID, 0, 0); }
