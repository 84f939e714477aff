// What every item has, whichever table describes it: goods, equipment, gems and runes have one view each
// (item_views.h).
//
//   Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(itemId);
#pragma once

#include <span>
#include <string>

#include "base/ref.h"

namespace ResDef {
struct EquipConfig;
struct FuWenBaseConfig;
struct GemBaseConfig;
struct GoodsConfig;
struct ItemFuncData;
}  // namespace ResDef
namespace net {
enum class ItemType : int32_t;
}

class ItemConfigData {
 public:
  explicit ItemConfigData(net::ItemType type) : ItemType(type) {}
  virtual ~ItemConfigData() = default;

  virtual Ptr<const ResDef::GoodsConfig> GoodsConfig() const { return nullptr; }
  virtual Ptr<const ResDef::EquipConfig> EquipCfg() const { return nullptr; }
  virtual Ptr<const ResDef::GemBaseConfig> GemBaseConfig() const { return nullptr; }
  virtual Ptr<const ResDef::FuWenBaseConfig> FuWenBaseCfg() const { return nullptr; }
  virtual uint32_t ItemID() const { return 0; }
  virtual uint8_t Quality() const { return 0; }
  virtual std::string ItemName() const { return {}; }
  virtual std::string IconName() const { return {}; }
  virtual std::string Desc() const { return {}; }
  virtual std::span<const uint32_t> GetWayList() const { return {}; }
  virtual Ptr<const ResDef::ItemFuncData> ItemFuncData() const { return nullptr; }
  virtual int32_t WearMinLv() const { return 0; }  // from which level it can be worn or used

  const net::ItemType ItemType;
};

struct ItemConfigDataMgr {
  // The view of an item id; none when no table knows it.
  static Ptr<const ItemConfigData> GetItemConfig(uint32_t itemID);
};
