// One item: a stack of goods, a piece of equipment, a gem or a rune, from the bag or only shown. The bag will
// bring what else the server knows of it; this is what icons need.
#pragma once

#include <span>

#include "config/rows/reward.h"
#include "game/player/item_config_data.h"

struct ItemInfo : RefCounted {
  using BootyItemType = ResDef::BootyItemType;

  // Shown, with a level and a count.
  void UpdateData(uint32_t itemId, uint32_t level, uint32_t count);
  // Shown as a reward; `runParam` holds the quality and prefix of equipment.
  void UpdateData(BootyItemType bootyType, uint32_t itemId, uint32_t count, std::span<const int32_t> runParam);
  void SetBootyQuality(int32_t quality) { m_equipQuality = quality; }

  uint32_t ItemID() const { return m_configData ? m_configData->ItemID() : 0; }
  uint32_t ItemNum() const { return m_num; }
  uint32_t Level() const { return m_level; }
  int32_t EquipQuality() const { return m_equipQuality; }
  bool EquipLockState() const { return m_equipLockState; }
  Ptr<const ItemConfigData> ConfigData() const { return m_configData; }
  Ptr<const ResDef::EquipConfig> EquipCfg() const;
  int32_t EquipPinJie() const;
  Ptr<const ResDef::EquipSuitConfig> GetEquipSuitConfig() const;
  Ptr<const ResDef::StoneConfig> GetStoneConfig() const;
  int32_t GetBaoXianPinJie() const;  // of the equipment in a chest of one grade; else 0

  static bool IsNull(const Ref<ItemInfo>& info) { return !info || !info->m_configData; }
  static bool IsEquip(const Ref<ItemInfo>& info) { return info && info->m_itemType == net::ItemType::ITEM_EQUIP; }
  static bool IsGem(const Ref<ItemInfo>& info) { return info && info->GetStoneConfig(); }
  static bool IsBaoXian(const Ref<ItemInfo>& info) { return info && info->GetBaoXianPinJie() != 0; }

  uint32_t m_num = 0;
  uint32_t m_level = 0;
  int32_t m_equipQuality = 0;
  int32_t m_equipPrefix = 0;
  bool m_equipLockState = false;
  net::ItemType m_itemType = net::ItemType::ITEM_ALL;
  Ptr<const ItemConfigData> m_configData;
};

// What goods do when they are used (ItemFuncData.FuncValue).
enum GoodsFuncType : int32_t {
  GOODS_FUNCTYPE_NORMAL_BOX = 2,
  GOODS_FUNCTYPE_CURRENCY = 3,
  GOODS_FUNCTYPE_MULTI_CUSTOM_BOX = 5,
  GOODS_FUNCTYPE_HEAD = 6,
  GOODS_FUNCTYPE_HEAD_FRAME = 7,
  GOODS_FUNCTYPE_CHAT_FRAME = 8,
  GOODS_FUNCTYPE_FASHION = 9,
  GOODS_FUNCTYPE_TITLE = 10,
  GOODS_FUNCTYPE_SHOW_BOX = 12,
  GOODS_FUNCTYPE_PET = 13,
  GOODS_FUNCTYPE_SHOW_PLANT_CLIP = 14,
  GOODS_FUNCTYPE_AOSHU = 17,
  GOODS_FUNCTYPE_DECORATION = 20,
  GOODS_FUNCTYPE_MULTI_CUSTOM_BOX_NONE_BAG = 23,
  GOODS_FUNCTYPE_FARM_SEED = 24,
  GOODS_FUNCTYPE_BIANSHEN = 25,
  GOODS_FUNCTYPE_PLANT_EXC = 28,
};
