/*
 * Fills an item from the tables, either by its id or as a reward, and looks up the further rows
 * that belong to it. The lookups start from m_configData, so after an unknown id they give null or
 * a neutral number.
 */
#include "game/player/item_info.h"

#include "game/tables/config_managers.h"

void ItemInfo::UpdateData(uint32_t itemId, uint32_t level, uint32_t count) {
  m_configData = ItemConfigDataMgr::GetItemConfig(itemId);
  // An unknown id counts as goods, but IsNull() still tells it apart.
  m_itemType = m_configData ? m_configData->ItemType : net::ItemType::ITEM_GOODS;
  m_level = level;
  m_num = count;
}

void ItemInfo::UpdateData(BootyItemType bootyType, uint32_t itemId, uint32_t count,
                          std::span<const int32_t> runParam) {
  // A shorter list leaves the quality and prefix as they were before the call.
  if (runParam.size() >= 2) {
    m_equipQuality = runParam[0];
    m_equipPrefix = runParam[1];
  }
  ItemConfigMgr& items = ItemConfigMgr::Instance();
  bool isEquip = bootyType == BootyItemType::BOOTY_ITEM_TYPE_EQUIP;
  // Here the id names a row of fixed equipment, not an item. The row gives the real item id and a
  // quality that replaces the one from runParam; without a row the id stays and the item counts as
  // goods.
  if (bootyType == BootyItemType::BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP) {
    if (Ptr<const ResDef::EquipBootyConfig> fixed = items.GetEquipBootyCfg(itemId)) {
      itemId = fixed->EquipID;
      m_equipQuality = fixed->EquipQuality;
      isEquip = true;
    }
  }
  // A reward without an id takes the item that stands for its type, so this must come before the
  // config is looked up.
  if (itemId == 0) itemId = items.GetItemIdByBootyItemType(ToInt(bootyType));
  m_configData = ItemConfigDataMgr::GetItemConfig(itemId);
  m_num = count;
  m_itemType = isEquip ? net::ItemType::ITEM_EQUIP : net::ItemType::ITEM_GOODS;
}

Ptr<const ResDef::EquipConfig> ItemInfo::EquipCfg() const {
  return m_configData && m_itemType == net::ItemType::ITEM_EQUIP ? m_configData->EquipCfg() : nullptr;
}

int32_t ItemInfo::EquipPinJie() const { return EquipCfg() ? EquipCfg()->PinJie : 1; }

Ptr<const ResDef::EquipSuitConfig> ItemInfo::GetEquipSuitConfig() const {
  return EquipCfg() ? ItemConfigMgr::Instance().GetEquipSuitCfg(EquipCfg()->SuitID) : nullptr;
}

Ptr<const ResDef::StoneConfig> ItemInfo::GetStoneConfig() const {
  return m_configData ? ItemConfigMgr::Instance().GetStoneConfig(ItemID()) : nullptr;
}

int32_t ItemInfo::GetBaoXianPinJie() const {
  Ptr<const ResDef::ItemFuncData> func = m_configData ? m_configData->ItemFuncData() : nullptr;
  // For a normal box the third parameter holds the grade.
  return func && func->FuncValue == GOODS_FUNCTYPE_NORMAL_BOX ? func->ArrFuncParam[2] : 0;
}
