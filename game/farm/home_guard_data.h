// The player's dog: its level and stamina, the thieves that it holds, and what the player has used, be it for the
// dog or for his own steals.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSFarmGuardData;
struct CSFarmGuardPubData;
struct CSFarmItemUseEntry;
struct CSRoleBaseShowData;
}  // namespace net
namespace ResDef {
enum class FARM_ATTR_TYPE : int32_t;
}

struct HomeGuardData {
  using Item = Ref<net::CSFarmItemUseEntry>;

  int32_t PetID = 0;  // a row of HomeDogConfig
  int32_t AlertLevel = 0;
  int32_t PetTiLi = 0;
  int32_t MaxTiLi = 0;
  int32_t TotalCatchCnt = 0;
  uint32_t LastAddTiLiTime = 0;
  int32_t RecoveryTiLiTime = 0;
  List<Ref<net::CSRoleBaseShowData>> PrisonerList;

  const List<Item>& GetItemUseList() const { return m_itemUseEntryList; }
  Item GetStealItemEntry(uint32_t itemId) const;  // none when it isn't in use
  // What all items in use add up to.
  float GetStealItemAttrVal(ResDef::FARM_ATTR_TYPE type) const;

  void UpdateData(const net::CSFarmGuardData& data);

 private:
  List<Item> m_itemUseEntryList;
};

// The same for the dog of another farm.
float GetStealItemAttrVal(const net::CSFarmGuardPubData& guard, ResDef::FARM_ATTR_TYPE type);
