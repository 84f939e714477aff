/*
 * RefreshData stores the piece and its owner, then brings picture, item and red point in line with
 * them. The tap and the red point later read the same m_info, so a null there makes the place
 * empty for both.
 */
#include "ui/equip_slot/slot_equip_item.h"

#include "base/number.h"
#include "game/tables/item_config_mgr.h"
#include "ui/item/item_tip.h"
#include "ui/look/ui_sprite_helper.h"

void SlotEquipItem::BindMemberProperty() { m_comItem = CreateWidget<ComItem>(m_itemCom, false); }

void SlotEquipItem::SetSlotEquipType(EquipPosDefine pos) {
  PosType = pos;
  UISpriteHelper::SetSprite(m_imgSlot, ItemTables().GetEquipTypeSlotIcon(ToInt(pos)));
}

void SlotEquipItem::RefreshData(const Ref<ItemInfo>& data, EquipPosDefine pos, Ref<OtherPlayerData> owner) {
  SetSlotEquipType(pos);
  // Data that isn't equipment counts as no piece.
  m_info = ItemInfo::IsEquip(data) ? data : nullptr;
  m_owner = std::move(owner);
  m_goEmpty->SetActive(!m_info);
  m_comItem->RefreshData(m_info);
  if (m_info) m_comItem->ShowType(EquipItemShowType::ShowLv, true);
  RefreshRedPoint();
}

void SlotEquipItem::RefreshRedPoint() {
  // The rule is asked only when there is a piece, so it may rely on GetItemInfo.
  SetRedPointStatus(m_info && m_refreshRedPointFunc && m_refreshRedPointFunc(*this));
}

void SlotEquipItem::ShowRoleEquipTipsUI() {
  if (m_info) ShowItemTip("EquipTipsUI", {.Goods = m_info, .Owner = m_owner});
}
