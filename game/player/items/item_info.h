// One item: a stack of goods, a piece of equipment, a gem or a rune. Those of the bag come from the server, others
// are only shown: rewards, prices, previews.
#pragma once

#include "base/list.h"
#include "game/player/items/item_config_data.h"

namespace ResDef {
enum class BootyItemType : int32_t;
enum class EquipPosDefine : int32_t;
struct EquipPrefixParamConfig;
struct EquipReforgeConfig;
struct EquipStarLvSuitConfig;
struct EquipSuitConfig;
struct EquipUpLevelConfig;
struct EquipUpStarLvConfig;
struct StoneConfig;
}  // namespace ResDef
namespace net {
struct CSEquipHoleStone;
struct CSEquipInlayGemEntry;
struct CSExtraAttrData;
struct CSItemData;
}  // namespace net

struct ItemInfo : RefCounted {
  using BootyItemType = ResDef::BootyItemType;
  using EquipPosDefine = ResDef::EquipPosDefine;

  // From the bag or worn.
  void UpdateData(const net::CSItemData& itemData);
  void UpdateGemData(const Ref<net::CSEquipInlayGemEntry>& data);
  // Shown, with a level and a count.
  void UpdateData(uint32_t itemId, uint32_t level, uint32_t count);
  // Shown as a reward; `runParam` holds the quality and prefix of equipment.
  void UpdateData(BootyItemType bootyType, uint32_t itemId, uint32_t count, std::span<const int32_t> runParam);
  void SetBootyQuality(int32_t quality) { m_equipQuality = quality; }
  void ClearData();
  // A second item with the same state. Its count leaves out the gem that is inlaid in the page in use.
  Ref<ItemInfo> Copy() const;

  Ptr<const ItemConfigData> ConfigData() const { return m_configData; }
  uint32_t ItemID() const { return m_configData ? m_configData->ItemID() : 0; }
  std::string ItemName() const { return m_configData ? m_configData->ItemName() : ""; }
  std::string Desc() const { return m_configData ? m_configData->Desc() : ""; }
  uint8_t Quality() const { return m_configData ? m_configData->Quality() : 0; }  // 0 for equipment: EquipQuality
  net::ItemType ItemType() const { return m_itemType; }
  uint32_t ItemGID() const { return m_itemGID; }  // the server's number; 0 for what is only shown
  uint32_t CreateTime() const { return m_createTime; }
  uint32_t ItemNum() const;           // without the gem that is inlaid in the page in use
  uint32_t CanOperateGemNum() const;  // without one that is inlaid in any page
  bool EquipOtherPage() const { return IsEquipGem && CurPageGemEquipOrder == 0; }
  int32_t GemBindType() const;  // the slot that a gem is for; 0: none

  // --- Equipment. What the tables say of its present state is none for all other items.
  uint32_t Level() const { return m_level; }
  int32_t EquipQuality() const { return m_equipQuality; }
  int32_t EquipPrefix() const { return m_equipPrefix; }
  uint32_t InitQuality() const { return m_initQuality; }
  uint32_t InitPrefix() const { return m_initPrefix; }
  uint32_t EquipStarLv() const { return m_equipStarLv; }
  uint32_t EquipWishVal() const { return m_equipWishVal; }
  bool EquipLockState() const { return m_equipLockState; }
  bool IsNewGoods() const { return m_isNewGoods; }
  int32_t StoneCnt() const { return m_equipHoleStone.Count(); }
  const List<Ref<net::CSEquipHoleStone>>& EquipHoleStone() const { return m_equipHoleStone; }
  const Ref<net::CSExtraAttrData>& ExtraAttrData() const { return m_extraAttrData; }
  const Ref<net::CSExtraAttrData>& ExtraXiLianAttrData() const {
    return m_extraXiLianAttrData;
  }  // not yet accepted
  int32_t ReforgeReturnQiHun() const;

  Ptr<const ResDef::EquipConfig> EquipCfg() const;
  int32_t EquipPinJie() const;  // its grade; 1 without a row
  EquipPosDefine EquipPos() const;
  Ptr<const ResDef::EquipPrefixParamConfig> GetEquipPrefixParamConfig() const;
  Ptr<const ResDef::EquipUpLevelConfig> GetEquipUpLevelConfig() const;
  Ptr<const ResDef::EquipUpLevelConfig> GetNextEquipLevelCfg() const;
  Ptr<const ResDef::EquipReforgeConfig> GetEquipReforgeConfig() const;
  Ptr<const ResDef::EquipReforgeConfig> GetInitEquipReforgeConfig() const;
  Ptr<const ResDef::EquipSuitConfig> GetEquipSuitConfig() const;
  bool IsMaxEquipLv() const;
  float GetUpLvAddValByAddType(int32_t dataType) const;

  // Stars wake the equipment step by step; every fourth one may bring a suit.
  Ptr<const ResDef::EquipUpStarLvConfig> GetEquipUpStarLvConfig() const;
  Ptr<const ResDef::EquipUpStarLvConfig> GetNextEquipUpStarLvConfig() const;
  bool IsMaxEquipStar() const { return !GetNextEquipUpStarLvConfig(); }
  int32_t EquipMaxStarNum();
  int32_t EquipWakeUpLv() const;
  uint32_t EquipLastWakeUpStarLv() const;
  uint32_t EquipWakeUpStarLv() const;
  uint32_t EquipNextWakeUpStarLv();
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipStarLvSuitConfig() const;
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipMinStarLvSuitConfig() const;
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipNextStarLvSuitConfig();
  float GetUpStarAddValByAddType(int32_t dataType) const;

  // --- Goods and gems
  Ptr<const ResDef::GemBaseConfig> GetGemBaseConfig() const;
  Ptr<const ResDef::StoneConfig> GetStoneConfig() const;
  int32_t GetBaoXianPinJie() const;  // of the equipment in a chest of one grade; else 0
  // Whether it is marked as new. The mark of this session is gone after the question.
  bool CheckIsNew();
  bool CheckCanComposeOrUse() const;

  static bool IsNull(const Ref<ItemInfo>& info) { return !info || !info->m_configData; }
  static bool IsEquip(const Ref<ItemInfo>& info);
  static bool IsRoleEquip(const Ref<ItemInfo>& info) { return IsEquip(info); }
  static bool IsGem(const Ref<ItemInfo>& info) { return info && info->GetStoneConfig(); }
  static bool IsBaoXian(const Ref<ItemInfo>& info) { return info && info->GetBaoXianPinJie() != 0; }
  static bool IsWearing(const Ref<ItemInfo>& info);
  // The best grade first, then the best quality.
  static void SortByEquipItem(List<Ref<ItemInfo>>& list);

  uint32_t m_itemGID = 0;
  uint32_t m_num = 0;
  uint32_t m_level = 0;
  uint32_t m_initPrefix = 0;
  uint32_t m_initQuality = 0;
  EquipPosDefine m_equipPos{};
  List<Ref<net::CSEquipHoleStone>> m_equipHoleStone;
  int32_t m_equipQuality = 0;  // ColorQuality
  int32_t m_equipPrefix = 0;
  int32_t m_reforgeReturnQiHun = 0;  // what was spent
  bool m_equipLockState = false;
  uint32_t m_equipStarLv = 0;
  uint32_t m_equipWishVal = 0;
  bool m_isNewGoods = false;
  Ref<net::CSExtraAttrData> m_extraAttrData;
  Ref<net::CSExtraAttrData> m_extraXiLianAttrData;
  Ptr<const ItemConfigData> m_configData;
  net::ItemType m_itemType{};
  int32_t m_maxEquipStarNum = 0;  // 0: not looked up yet
  uint32_t m_createTime = 0;
  bool IsLock = false;  // gems and runes
  // Steps of waking that lie behind the present one, and up to it.
  uint32_t EquipWakeUpMinStarLv = 0;
  uint32_t EquipWakeUpMaxStarLv = 0;
  int32_t CurPageGemEquipOrder = 0;  // its place in the gem page in use; 0: not there
  bool IsEquipGem = false;           // in some page

 private:
  void UpdateEquipData(const net::CSItemData& itemData);
  void UpdateUpStarAttr();
};
