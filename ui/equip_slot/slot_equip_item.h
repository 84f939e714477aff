// The place of a piece of equipment: the piece with its level, or a picture of what belongs there.
//
//   slot->RefreshData(equips->GetEquippedEquipDataByPos(pos), pos);
//
// A tap opens the piece's tip, unless SetClickAction says something else.
#pragma once

#include "game/player/items/item_info.h"
#include "game/player/other_player_data.h"
#include "ui/equip_slot/equip_slot_ui.h"
#include "ui/item/com_item.h"

struct SlotEquipItem : Bound<SlotEquipItem, SlotEquipItemView, UIEventItem<SlotEquipItem>> {
  using EquipPosDefine = ResDef::EquipPosDefine;
  using RedPointFunc = Delegate<bool(const SlotEquipItem&)>;

  void BindMemberProperty() override;
  void OnCreate() override { SetClickAction(Click::Of<&SlotEquipItem::OnClickSlot>(this)); }

  // Without a piece the place is empty. `pos`: none for a piece that stands in a list. `owner`: another player.
  void RefreshData(const Ref<ItemInfo>& data, EquipPosDefine pos = {}, Ref<OtherPlayerData> owner = nullptr);
  void SetSlotEquipType(EquipPosDefine pos);
  const Ref<ItemInfo>& GetItemInfo() const { return m_info; }  // none in an empty place
  bool IsEmptySlot() const { return !m_info; }
  void ShowRoleEquipTipsUI();

  void SetClickAction(Click action) { BindClickEvent(std::move(action)); }
  void SetSelect(bool isSelected) { m_imgSelect->SetActive(isSelected); }
  // The owner's rule, asked with each RefreshData. An empty place has no red point.
  void BindRedPointFunc(RedPointFunc rule) { m_refreshRedPointFunc = std::move(rule); }
  void RefreshRedPoint();
  void SetRedPointStatus(bool isShown) { m_tfRedPoint->SetActive(isShown); }

  EquipPosDefine PosType{};
  int32_t SlotIndex = 0;  // the owner's

 private:
  void OnClickSlot(Handle<SlotEquipItem>) { ShowRoleEquipTipsUI(); }

  Ref<ItemInfo> m_info;
  Ref<OtherPlayerData> m_owner;
  Handle<ComItem> m_comItem;
  RedPointFunc m_refreshRedPointFunc;
};
