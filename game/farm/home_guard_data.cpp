#include "game/farm/home_guard_data.h"

#include "base/number.h"
#include "config/rows/home_farm.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_state.h"
#include "proto/role.h"

static float SumOf(const List<HomeGuardData::Item>& items, ResDef::FARM_ATTR_TYPE type) {
  float sum = 0;
  for (const auto& item : items) {
    const auto row = HomeTables().GetStealItemConfig(static_cast<uint32_t>(item->ItemID));
    if (row && row->AttrType == ToInt(type)) sum += row->AttrVal;
  }
  return sum;
}

HomeGuardData::Item HomeGuardData::GetStealItemEntry(uint32_t itemId) const {
  const auto found = std::ranges::find(m_itemUseEntryList, static_cast<int32_t>(itemId),
                                       [](const Item& item) { return item->ItemID; });
  return found != m_itemUseEntryList.end() ? *found : nullptr;
}
float HomeGuardData::GetStealItemAttrVal(ResDef::FARM_ATTR_TYPE type) const {
  return SumOf(m_itemUseEntryList, type);
}
float GetStealItemAttrVal(const net::CSFarmGuardPubData& guard, ResDef::FARM_ATTR_TYPE type) {
  return SumOf(Entries(guard.ItemUseList, guard.ItemUseCnt), type);
}

void HomeGuardData::UpdateData(const net::CSFarmGuardData& data) {
  PetID = data.PetID;
  AlertLevel = data.AlertLevel;
  PetTiLi = data.PetTiLi;
  TotalCatchCnt = data.TotalCatchCnt;
  LastAddTiLiTime = data.LastAddTiLiTime;
  m_itemUseEntryList = Entries(data.ItemUseList, data.ItemUseCnt);
  GameEvent::Get<IHomeUI>().OnFarmStealItemUseDataChange();
  PrisonerList = Entries(data.PrisonerList, data.PrisonerCnt);
  if (const auto dog = HomeTables().GetDogCfg(PetID)) {
    MaxTiLi = dog->BaseTiLi;
    RecoveryTiLiTime = dog->RecoveryTiLi;
  }
}
