// The views of each kind of item over its row. A view without a row answers nothing.
#pragma once

#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/rune.h"
#include "game/player/items/item_config_data.h"
#include "proto/item.h"

class GoodsConfigData : public ItemConfigData {
 public:
  explicit GoodsConfigData(Ptr<const ResDef::GoodsConfig> row)
      : ItemConfigData(net::ItemType::ITEM_GOODS), m_goodsCfg(row) {}
  Ptr<const ResDef::GoodsConfig> GoodsConfig() const override { return m_goodsCfg; }
  uint32_t ItemID() const override { return m_goodsCfg ? m_goodsCfg->ItemID : 0; }
  uint8_t Quality() const override { return m_goodsCfg ? m_goodsCfg->Quality : 0; }
  std::string ItemName() const override { return m_goodsCfg ? m_goodsCfg->NameTextId : ""; }
  std::string IconName() const override;
  std::string Desc() const override { return m_goodsCfg ? m_goodsCfg->FuncDescTextId : ""; }
  std::span<const uint32_t> GetWayList() const override;
  Ptr<const ResDef::ItemFuncData> ItemFuncData() const override;
  int32_t WearMinLv() const override;

 private:
  Ptr<const ResDef::GoodsConfig> m_goodsCfg;
};

class EquipConfigData : public ItemConfigData {
 public:
  explicit EquipConfigData(Ptr<const ResDef::EquipConfig> row)
      : ItemConfigData(net::ItemType::ITEM_EQUIP), m_equipCfg(row) {}
  Ptr<const ResDef::EquipConfig> EquipCfg() const override { return m_equipCfg; }
  uint32_t ItemID() const override { return m_equipCfg ? m_equipCfg->ItemID : 0; }
  std::string ItemName() const override { return m_equipCfg ? m_equipCfg->NameTextId : ""; }
  std::string IconName() const override;
  std::string Desc() const override;
  int32_t WearMinLv() const override;

 private:
  Ptr<const ResDef::EquipConfig> m_equipCfg;
};

class GemConfigData : public ItemConfigData {
 public:
  explicit GemConfigData(Ptr<const ResDef::GemBaseConfig> row)
      : ItemConfigData(net::ItemType::ITEM_GEM), m_gemBaseConfig(row) {}
  Ptr<const ResDef::GemBaseConfig> GemBaseConfig() const override { return m_gemBaseConfig; }
  uint32_t ItemID() const override { return m_gemBaseConfig ? static_cast<uint32_t>(m_gemBaseConfig->ItemID) : 0; }
  uint8_t Quality() const override { return m_gemBaseConfig ? static_cast<uint8_t>(m_gemBaseConfig->Quality) : 0; }
  std::string ItemName() const override { return m_gemBaseConfig ? m_gemBaseConfig->Name : ""; }
  std::string IconName() const override { return m_gemBaseConfig ? m_gemBaseConfig->Icon : ""; }
  std::string Desc() const override { return ItemName(); }

 private:
  Ptr<const ResDef::GemBaseConfig> m_gemBaseConfig;
};

class FuWenConfigData : public ItemConfigData {
 public:
  explicit FuWenConfigData(Ptr<const ResDef::FuWenBaseConfig> row)
      : ItemConfigData(net::ItemType::ITEM_FU_WEN), m_fuWenBaseCfg(row) {}
  Ptr<const ResDef::FuWenBaseConfig> FuWenBaseCfg() const override { return m_fuWenBaseCfg; }
  uint32_t ItemID() const override { return m_fuWenBaseCfg ? m_fuWenBaseCfg->FuWenID : 0; }
  uint8_t Quality() const override { return m_fuWenBaseCfg ? m_fuWenBaseCfg->Quality : 0; }
  std::string ItemName() const override { return m_fuWenBaseCfg ? m_fuWenBaseCfg->Name : ""; }
  std::string IconName() const override { return m_fuWenBaseCfg ? "QexUIMask" : ""; }
  std::string Desc() const override { return m_fuWenBaseCfg ? m_fuWenBaseCfg->Desc : ""; }
  std::span<const uint32_t> GetWayList() const override;

 private:
  Ptr<const ResDef::FuWenBaseConfig> m_fuWenBaseCfg;
};
