/*
 * Fills the fields that icons and tips read, from an award of the server, a row of the tables or a
 * bare id. ItemOf settles the item, SetItem copies what its row says, and SetEquip then puts the
 * looks of equipment over that. The order matters, as later steps overwrite earlier ones. Nothing
 * is cleared first: an object that is filled again keeps whatever the new source doesn't set.
 */
#include "ui/item/booty_base_show_data.h"

#include "base/number.h"
#include "config/rows/divine_beast.h"
#include "config/rows/equip.h"
#include "config/rows/reward.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "ui/item/booty_helper.h"
#include "ui/style/ui_common_cfg.h"

namespace {
using enum BootyItemType;

Ptr<const ResDef::EquipConfig> EquipOf(uint32_t id) { return ItemTables().GetEquipCfg(id); }

// A currency has its own item.
uint32_t ItemOf(int32_t id, int32_t type) {
  // An id of 0 is looked up by the type; any other id wins, whatever the type.
  return id != 0 ? static_cast<uint32_t>(id) : ItemTables().GetItemIdByBootyItemType(type);
}
}  // namespace

void BootyBaseShowData::SetQuality(int32_t quality) {
  // Both change together, because the frame is found by the quality.
  Quality = quality;
  QualityIconName = UICommonCfg::GetItemQualityImgName(quality);
}

// Some equipment looks different on women.
void BootyBaseShowData::SetEquip(uint32_t id, const ResDef::EquipConfig& equip) {
  ItemId = static_cast<int32_t>(id);
  // Without a current player the usual picture is taken, as it is when the row has none for women.
  bool isMan = !CurPlayer() || CurPlayer()->BodyType == RoleBodyType::ROLE_BODY_MALE;
  Icon = isMan || equip.IconFemale.empty() ? equip.Icon : equip.IconFemale;
  ItemName = equip.NameTextId;
}

void BootyBaseShowData::SetItem(uint32_t id) {
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(id);
  // Without a row the fields stay as they were; what the caller has set is not lost.
  if (!item) return;
  Icon = item->IconName();
  ItemName = item->ItemName();
  SetQuality(item->Quality());
  Des = item->Desc();
}

void BootyBaseShowData::GenData(const net::CSBootyAwardItem& srvData) {
  type = srvData.AwardItemType == 0 ? BOOTY_ITEM_TYPE_GOODS : static_cast<BootyItemType>(srvData.AwardItemType);
  ItemId = static_cast<int32_t>(ItemOf(srvData.AwardItemID, ToInt(type)));
  // Here the first parameter holds the id to show, so it replaces the one found above.
  if (type == BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP) ItemId = srvData.AwardItemParam[0];
  Num = srvData.AwardItemCnt;

  // This is never null, so its fields can be copied unchecked. For equipment it is empty;
  // BOOTY_ITEM_TYPE_EQUIP gets its name and icon further down.
  Ref<BootyBaseShowData> known = BootyHelper::GetShowDataByBootyItemType(type, srvData.AwardItemID);
  Icon = known->Icon;
  ItemName = known->ItemName;
  Des = known->Des;
  GetWay = known->GetWay;
  int32_t ownQuality = srvData.AwardItemRunParam[0];
  // A quality in the award outranks that of the table: 4 in the award and 3 in the table give 4,
  // while 0 leaves the 3.
  SetQuality(ownQuality != 0 ? ownQuality : known->Quality);

  if (type != BOOTY_ITEM_TYPE_EQUIP) return;
  auto id = static_cast<uint32_t>(srvData.AwardItemID);
  if (Ptr<const ResDef::EquipConfig> equip = EquipOf(id)) {
    SetEquip(id, *equip);
    // For equipment this parameter has the last word; at 0 the quality set above stays.
    if (srvData.AwardItemParam[0] != 0) SetQuality(srvData.AwardItemParam[0]);
    AwardItemRunParam.assign(std::begin(srvData.AwardItemRunParam), std::end(srvData.AwardItemRunParam));
  }
}

void BootyBaseShowData::GenData(const ResDef::BootyConfig& cfg) { GenFromRow(cfg); }
void BootyBaseShowData::GenData(const net::CSBootyConfigEntry& cfg) { GenFromRow(cfg); }

// Rewards from the server and rows of the tables have the same fields.
template <class Row>
void BootyBaseShowData::GenFromRow(const Row& cfg) {
  type = static_cast<BootyItemType>(cfg.ItemType);
  Num = cfg.ItemCnt;
  uint32_t id = ItemOf(cfg.ItemID, cfg.ItemType);
  ItemId = static_cast<int32_t>(id);
  SetItem(id);
  // The parameter goes before the quality of the row, which counts only when the parameter is 0.
  int32_t equipQuality = cfg.ItemParam[0] != 0 ? cfg.ItemParam[0] : static_cast<int32_t>(cfg.BootyQuality);
  if (type == BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP) {
    EqBtyCfg = ItemTables().GetEquipBootyCfg(id);
    // Without this row, what SetItem found remains.
    if (!EqBtyCfg) return;
    if (Ptr<const ResDef::EquipConfig> equip = EquipOf(EqBtyCfg->EquipID)) {
      Icon = equip->Icon;
      ItemName = equip->NameTextId;
    }
    // ItemId now names the piece of equipment, no longer the row that led to it; EqBtyCfg keeps
    // that row.
    ItemId = static_cast<int32_t>(EqBtyCfg->EquipID);
    SetQuality(equipQuality);
  } else if (type == BOOTY_ITEM_TYPE_EQUIP) {
    if (Ptr<const ResDef::EquipConfig> equip = EquipOf(id)) {
      SetEquip(id, *equip);
      SetQuality(equipQuality);
    }
  } else if (type == BOOTY_ITEM_TYPE_SHENGWU) {
    if (Ptr<const ResDef::ShengWuBaseConfig> beast = ShengWuTables().GetBaseConfig(id)) {
      Icon = beast->Icon;
      ItemName = beast->ItemName;
      SetQuality(beast->Quality);
    }
  }
}

void BootyBaseShowData::GenData(uint32_t itemId, int32_t num, BootyItemType bType) {
  type = bType;
  Num = num;
  itemId = ItemOf(static_cast<int32_t>(itemId), ToInt(bType));
  if (bType != BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP) {
    ItemId = static_cast<int32_t>(itemId);
  } else if (Ptr<const ResDef::EquipBootyConfig> fixed = ItemTables().GetEquipBootyCfg(itemId)) {
    EqBtyCfg = fixed;
    ItemId = static_cast<int32_t>(fixed->EquipID);
  }
  // Name, icon and text are looked up by the id that was asked for, even where ItemId has become
  // that of the equipment.
  SetItem(itemId);
}

void BootyBaseShowData::GenShengWuData(uint32_t shengWuID, int32_t num, BootyItemType bType) {
  type = bType;
  Num = num;
  Ptr<const ResDef::ShengWuBaseConfig> beast = ShengWuTables().GetBaseConfig(shengWuID);
  // Type and number are already set, so a missing beast still leaves those two.
  if (!beast) return;
  ItemId = static_cast<int32_t>(shengWuID);
  Icon = beast->Icon;
  ItemName = beast->ItemName;
  SetQuality(beast->Quality);
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(shengWuID);
  // The item with the same id provides the text if it exists, otherwise the beast's own row does.
  Des = item ? item->Desc() : beast->TextDesc;
}
