// What icons and tips show of a reward, a price or an item, whatever it comes from:
//
//   Ref<BootyBaseShowData> gold = BootyHelper::GetBaseShowData(0, 300, BootyItemType::BOOTY_ITEM_TYPE_GOLD);
//
// Rows that are missing leave their fields empty.
#pragma once

#include <string>
#include <vector>

#include "base/list.h"
#include "base/ref.h"
#include "config/rows/reward.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/result.h"

namespace ResDef {
struct EquipBootyConfig;
struct EquipConfig;
enum class CurrencyType : int32_t;
}  // namespace ResDef

using ResDef::BootyItemType;

struct BootyBaseShowData : RefCounted {
  void GenData(const net::CSBootyAwardItem& srvData);
  void GenData(const ResDef::BootyConfig& cfg);
  void GenData(const net::CSBootyConfigEntry& cfg);
  void GenData(uint32_t itemId, int32_t num, BootyItemType bType);
  void GenShengWuData(uint32_t shengWuID, int32_t num, BootyItemType bType);

  int32_t ItemId = 0;  // of a currency: its item
  std::string Icon;
  std::string ItemName;
  int32_t Num = 0;
  std::string QualityIconName;  // the frame
  int32_t Quality = 0;          // ColorQuality
  std::string Des;
  BootyItemType type{};
  std::string GetWay;
  std::vector<int32_t> AwardItemRunParam;        // of equipment from the server: quality and prefix
  Ptr<const ResDef::EquipBootyConfig> EqBtyCfg;  // of equipment with fixed attributes

 private:
  template <class Row>
  void GenFromRow(const Row& cfg);
  void SetQuality(int32_t quality);
  void SetEquip(uint32_t id, const ResDef::EquipConfig& equip);
  void SetItem(uint32_t id);
};

struct BootyBaseShowDataList : RefCounted {
  std::vector<Ref<BootyBaseShowData>> List;
};
