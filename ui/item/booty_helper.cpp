/*
 * Builds show data for rewards, currencies and fashion, each from the table of its kind.
 * GetShowDataByBootyItemType picks the table by the type and takes types that it doesn't list for
 * currencies. Both overloads for award lists end in one loop, which makes one entry per award.
 * Lookups by type or currency give an object with empty fields when the row is missing, whereas
 * fashion and an absent award list give null, which callers have to check.
 */
#include "ui/item/booty_helper.h"

#include "base/number.h"
#include "config/rows/divine_beast.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/rows/player_level.h"
#include "config/rows/rune.h"
#include "game/player/current_player.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "ui/style/ui_common_cfg.h"

using enum BootyItemType;

// For an unknown beast the result still has its type and number, but neither icon nor name.
Ref<BootyBaseShowData> BootyHelper::GetShengWuBaseShowData(uint32_t itemId, int32_t num, BootyItemType bType) {
  auto data = MakeRef<BootyBaseShowData>();
  data->GenShengWuData(itemId, num, bType);
  return data;
}

void BootyHelper::AllocOrSetBaseShowData(Ref<BootyBaseShowData>& showData, uint32_t itemId, int32_t num,
                                         BootyItemType bType) {
  // An existing object is filled in place, so whoever else holds it sees the new values too.
  if (!showData) showData = MakeRef<BootyBaseShowData>();
  showData->GenData(itemId, num, bType);
}

// Leaves Num at 0 and type at its default; a caller that needs them sets them on the result.
static Ref<BootyBaseShowData> MakeShown(int32_t id, const std::string& icon, const std::string& name,
                                        int32_t quality, const std::string& des) {
  auto data = MakeRef<BootyBaseShowData>();
  data->ItemId = id;
  data->Icon = icon;
  data->ItemName = name;
  data->Quality = quality;
  data->QualityIconName = UICommonCfg::GetItemQualityImgName(quality);
  data->Des = des;
  return data;
}

Ref<BootyBaseShowData> BootyHelper::GetShowDataByBootyItemType(BootyItemType type, int32_t id) {
  auto itemId = static_cast<uint32_t>(id);
  switch (type) {
    case BOOTY_ITEM_TYPE_GOODS:
      if (auto item = ItemConfigDataMgr::GetItemConfig(itemId)) {
        return MakeShown(id, item->IconName(), item->ItemName(), item->Quality(), item->Desc());
      }
      break;
    case BOOTY_ITEM_TYPE_PLANT:
      if (auto plant = PlantTables().GetPlantConfig(id)) {
        return MakeShown(id, plant->HeadIcon, plant->Name, static_cast<int32_t>(plant->Quality), plant->Desc);
      }
      break;
    case BOOTY_ITEM_TYPE_FU_WEN:
      if (auto rune = FuWenTables().GetFuWenBaseCfg(itemId)) {
        // All runes share one picture; only name, quality and text come from the row.
        return MakeShown(id, "QexUIMask", rune->Name, rune->Quality, rune->Desc);
      }
      break;
    case BOOTY_ITEM_TYPE_SHENGWU:
      if (auto beast = ShengWuTables().GetBaseConfig(itemId)) {
        return MakeShown(id, beast->Icon, beast->ItemName, beast->Quality, beast->TextDesc);
      }
      break;
    case BOOTY_ITEM_TYPE_EQUIP:
    // An id isn't enough to describe equipment, so it comes back empty. For BOOTY_ITEM_TYPE_EQUIP,
    // GenData fills in the rest from the award.
    case BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP: break;
    // The id plays no part here, since a currency is found by its type alone. A type without a
    // currency row gives an empty object.
    default: return GetCurrencyBaseShowData(type);
  }
  return MakeRef<BootyBaseShowData>();
}

Ref<BootyBaseShowData> BootyHelper::GetFashionShowData(uint32_t fashionId, RoleBodyType bodyType) {
  auto fashion = FashionTables().GetFashionConfig(fashionId);
  if (!fashion) return nullptr;
  // This decides on the picture, not on the player: it also holds for women when the row has no
  // picture for them.
  bool isMan = bodyType == RoleBodyType::ROLE_BODY_MALE || fashion->IconFemale.empty();
  const auto item = ItemConfigDataMgr::GetItemConfig(fashion->ActiveItemID);
  // Id and text belong to the item named in the row, name and quality to the fashion itself.
  // Without that item only the text is empty.
  return MakeShown(static_cast<int32_t>(fashion->ActiveItemID), isMan ? fashion->IconMale : fashion->IconFemale,
                   fashion->Name, fashion->Quality, item ? item->Desc() : "");
}

int32_t BootyHelper::GetItemIdByBootyItemType(BootyItemType type) {
  return static_cast<int32_t>(ItemTables().GetItemIdByBootyItemType(ToInt(type)));
}

Ref<BootyBaseShowData> BootyHelper::GetCurrencyBaseShowData(BootyItemType bootyItemType) {
  auto data = MakeRef<BootyBaseShowData>();
  auto row = ItemTables().GetCurrencyTypeCfgByBootyItemType(ToInt(bootyItemType));
  // The reserved type stays empty even if the table has a row for it.
  if (!row || bootyItemType == BOOTY_ITEM_TYPE_RESERVED) return data;
  data->ItemId = static_cast<int32_t>(row->ItemId);
  data->Icon = row->Icon;
  data->ItemName = row->CurrencyName;
  data->Quality = row->Quality;
  data->Des = row->DescText;
  if (CurPlayer()) {
    // Num is what the player owns at this moment, not an amount to win or pay, and it doesn't
    // follow later changes. Without a player it stays 0.
    data->Num = static_cast<int32_t>(CurPlayer()->GetMoney(static_cast<ResDef::CurrencyType>(row->CurrencyType)));
  }
  return data;
}

Ref<BootyBaseShowData> BootyHelper::GetCurrencyBaseShowData(ResDef::CurrencyType currencyType) {
  auto row = ItemTables().GetCurrencyTypeCfg(ToInt(currencyType));
  if (!row) return MakeRef<BootyBaseShowData>();
  Ptr<const ItemConfigData> item = ItemConfigDataMgr::GetItemConfig(row->ItemId);
  // Unlike the overload for reward types, this one leaves Num at 0, sets the type, and takes the
  // quality from the currency's item, or COLOR_BAI if that has no row.
  auto data = MakeShown(static_cast<int32_t>(row->ItemId), row->Icon, row->CurrencyName,
                        item ? item->Quality() : int32_t{COLOR_BAI}, row->DescText);
  data->type = static_cast<BootyItemType>(row->BootyType);
  return data;
}

Ref<BootyBaseShowDataList> BootyHelper::GetBootyBaseShowDataList(const Ref<net::CSBootyAwardList>& awardList,
                                                                 bool isShowExp) {
  if (!awardList) return nullptr;
  List<Ref<net::CSBootyAwardItem>> items;
  // The count decides, not the size of the array: with a count of 2, entries 0 and 1 are taken.
  for (int32_t i = 0; i < awardList->AwardItemCnt; ++i) items.push_back(awardList->AwardItem[i]);
  return GetBootyBaseShowDataList(items, isShowExp);
}

Ref<BootyBaseShowDataList> BootyHelper::GetBootyBaseShowDataList(const List<Ref<net::CSBootyAwardItem>>& awardList,
                                                                 bool isShowExp) {
  auto shown = MakeRef<BootyBaseShowDataList>();
  for (const Ref<net::CSBootyAwardItem>& item : awardList) {
    // The result can be shorter than the awards, so positions needn't match: of gold, experience
    // and goods, the goods move from index 2 to 1 when experience is left out.
    if (item->AwardItemType == ToInt(BOOTY_ITEM_TYPE_EXP) && !isShowExp) continue;
    shown->List.push_back(GetBaseShowData(*item));
  }
  return shown;
}
