// The tables of items: goods, currencies, where to get them, what they compose into, equipment and gems. The view
// that all kinds of items share is ItemConfigDataMgr (game/player/items/item_config_data.h).
//
//   Ptr<const ResDef::GoodsConfig> goods = ItemTables().GetGoodsConfig(itemId);  // config/rows/goods.h
//
// None means that there is no such row. Only the look-ups of currencies and of the slots of equipment log that.
#pragma once

#include <memory>
#include <span>
#include <string>

#include "config/tables/row_list.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct CurrencyTypeConfig;
struct EquipBootyConfig;
struct EquipConfig;
struct EquipMaxUpLevelConfig;
struct EquipPrefixParamConfig;
struct EquipQualitySuitConfig;
struct EquipReforgeConfig;
struct EquipStarLvSuitConfig;
struct EquipSuitConfig;
struct EquipTypeConfig;
struct EquipUpLevelConfig;
struct EquipUpStarLvConfig;
struct ExtraAttrCfg;
struct FashionYuanfenConfig;
struct GemBaseConfig;
struct GemRollConfig;
struct GetGoodsWayConfig;
struct GoodsConfig;
struct ItemComposeConfig;
struct StoneConfig;
}  // namespace ResDef

class ItemConfigMgr : public Singleton<ItemConfigMgr> {
 public:
  ItemConfigMgr();
  ~ItemConfigMgr();

  // --- Goods and where to get them (config/rows/goods.h)
  Ptr<const ResDef::GoodsConfig> GetGoodsConfig(uint32_t itemID);
  const RowList<ResDef::GoodsConfig>& GetGoodsAllConfigs();
  Ptr<const ResDef::ItemComposeConfig> GetItemComposCfg(uint32_t itemId);
  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfig(uint32_t wayId);
  // The way with exactly these numbers. To ask whether it is open, another way to the same window will do
  // (`forCheck`), if all of them need the same function.
  Ptr<const ResDef::GetGoodsWayConfig> GetGetGoodsWayConfigByParam(std::span<const uint32_t> param, bool forCheck);
  // The ways to these goods. False when there is none.
  bool TryGetJumpID(uint32_t goodsID, List<uint32_t>& jumpIDs);

  // --- Currencies (config/rows/goods.h)
  Ptr<const ResDef::CurrencyTypeConfig> GetCurrencyTypeCfg(uint32_t type);
  const RowList<ResDef::CurrencyTypeConfig>& DicCurrencyTypeCfgs();
  Ptr<const ResDef::CurrencyTypeConfig> GetCurrencyTypeCfgByItemId(uint32_t itemId);
  // The first currency that rewards of this type (BootyItemType) give.
  Ptr<const ResDef::CurrencyTypeConfig> GetCurrencyTypeCfgByBootyItemType(int32_t bootyItemType);
  uint32_t GetItemIdByBootyItemType(int32_t type);  // 0: none

  // --- Bonds between skins (config/rows/fashion.h)
  Ptr<const ResDef::FashionYuanfenConfig> GetFashionYuanfenConfig(uint32_t id, uint32_t lv);
  List<uint32_t> GetAllYuanFenIDs();
  // The bonds that the player may see. Needs the room `player`, which knows their levels.
  List<uint32_t> GetYuanFenIDList();

  // --- Equipment (config/rows/equip.h). Slots are those of EquipPosDefine, grades are called PinJie.
  Ptr<const ResDef::EquipConfig> GetEquipCfg(uint32_t equipID);
  const RowList<ResDef::EquipConfig>& GetDicEquiCfg();
  Ptr<const ResDef::EquipTypeConfig> GetEquipTypeConfig(int32_t type);
  std::string GetRoleEquipPosTypeName(int32_t pos);
  std::string GetEquipTypeSlotIcon(int32_t type);
  std::string GetEquipTypeTypeIcon(int32_t type);
  const RowList<ResDef::ExtraAttrCfg>& GetExtraAttrCfgList(int32_t planId);
  Ptr<const ResDef::EquipPrefixParamConfig> GetEquipPrefixParamCfg(uint32_t quality, uint32_t prefix);
  Ptr<const ResDef::EquipUpLevelConfig> GetEquipUpLevelCfg(uint32_t type, uint32_t level);
  Ptr<const ResDef::EquipMaxUpLevelConfig> GetEquipMaxUpLevelConfig(uint32_t pinJie, uint32_t quality = 1);
  Ptr<const ResDef::EquipReforgeConfig> GetEquipReforgeCfg(uint32_t equipPinJie, uint32_t quality,
                                                           uint32_t prefix);
  Ptr<const ResDef::EquipBootyConfig> GetEquipBootyCfg(uint32_t bootyId);
  Ptr<const ResDef::EquipSuitConfig> GetEquipSuitCfg(uint32_t suitId);
  Ptr<const ResDef::EquipQualitySuitConfig> GetEquipQualitySuitCfg(uint32_t pinJie, uint32_t quality);
  Ptr<const ResDef::EquipUpStarLvConfig> GetEquipUpStarLvConfig(int32_t pos, uint32_t starLv);
  const RowList<ResDef::EquipUpStarLvConfig>& GetDictEquipStarLvConfig();

  // Every fourth star wakes a suit: these find the one of the last such star.
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipStarLvSuitConfig(uint32_t starLv);
  Ptr<const ResDef::EquipStarLvSuitConfig> GetEquipMinStarLvSuitConfig(uint32_t starLv);
  const List<uint32_t>& GetEquipStarLvList();  // the stars that have a suit, rising
  std::string GetEquipStarSuitIcon(uint32_t starLv);

  // --- Stones for the holes of equipment (config/rows/equip.h)
  Ptr<const ResDef::StoneConfig> GetStoneCfg(uint32_t stoneId) { return GetStoneConfig(stoneId); }
  Ptr<const ResDef::StoneConfig> GetStoneConfig(uint32_t stoneId);
  const RowList<ResDef::StoneConfig>& GetStoneConfigDict();
  std::string GetStoneNormalName(int32_t stoneType);

  // --- Gems (config/rows/goods.h)
  Ptr<const ResDef::GemBaseConfig> GetGemBaseConfig(int32_t itemId);
  const RowList<ResDef::GemBaseConfig>& GetDicGemCfg();
  int32_t GetGemBaseConfigSkillType(int32_t itemId);  // its GemType; 0 for no gem
  int32_t GetGemBaseConfigQuality(int32_t itemId);
  std::string GetGemBaseConfigDesc(uint32_t itemId);
  Ptr<const ResDef::GemRollConfig> GetGemRollConfig(int32_t quality);
  Ptr<const ResDef::GemRollConfig> GetGemRollConfigByItemId(uint32_t itemId);
  bool CheckCanRoll(uint32_t itemId);

 private:
  struct Tables;
  std::unique_ptr<Tables> m_tables;
};
inline ItemConfigMgr& ItemTables() { return ItemConfigMgr::Instance(); }
