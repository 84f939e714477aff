/*
 * Keeps the skins, worn ids, skill plans and bonds of a player as the server reports them, and
 * answers what he owns, wears or could unlock. An update first changes the entries by id, then
 * fills in the locked skins from the tables and regroups them by type; the worn ids and the search
 * for new hybrids are built on those groups, so the order matters. Bonds arrive separately and
 * replace what was there. Two table queries that depend on the player's level or bonds are
 * answered here too.
 */
#include "game/player/skins/player_fashion_data.h"

#include "base/number.h"
#include "config/rows/fashion.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/fashion.h"

using Skin = PlayerFashionData::Skin;
using Skins = PlayerFashionData::Skins;
using ResDef::FashionType;

// Splits the two ways of wearing: these types are worn one per plant, the others one per type.
static bool IsOfPlant(FashionType type) {
  return type == FashionType::PlantFashionType || type == FashionType::BridPlantFashionType;
}

PlayerFashionData::PlayerFashionData() = default;
PlayerFashionData::~PlayerFashionData() = default;

void PlayerFashionData::UpdateFashionData(const Ref<net::CSFashionData>& fashionData, bool isDirty) {
  if (!fashionData) return;
  m_redSlots.clear();
  for (const auto& entry : Entries(fashionData->FashionList, fashionData->FashionCount)) {
    auto id = static_cast<uint32_t>(entry->FashionID);
    Skin& skin = m_dictFashionInfoMaps[id];
    // Only a skin already known as locked can become new. In the first update there are no entries
    // yet, so nothing that the player owned before is marked, whatever `isDirty` says.
    bool wasLocked = skin && !skin->IsActive();
    if (!skin) skin = MakeRef<FashionInfo>();
    // An existing object is updated in place, so the other lists that hold it see the change.
    // Skins that the message doesn't name keep their state.
    skin->UpdateInfo({id, entry->IsWear != 0, true, entry->StarLevel, entry->EndTime});
    if (wasLocked && isDirty && !NewUnlockFashionIdList.Contains(id)) NewUnlockFashionIdList.push_back(id);
  }
  // This must come before the next step and before CheckNewHybridPlantFashion, which both go
  // through the groups by type that it rebuilds.
  AddMissing();
  RefreshCurWearingFashionInfo();
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdatePlantAttrData();

  m_skillPlanEntryDic.Clear();
  for (const auto& plan : Entries(fashionData->SkillPlanList, fashionData->SkillPlanCnt)) {
    m_skillPlanEntryDic[static_cast<FashionType>(plan->FashionType)].push_back(plan);
  }
  m_curSelectedPlanIdDict.Clear();
  for (const auto& used : Entries(fashionData->SkillPlanUsingList, fashionData->SkillPlanUsingCnt)) {
    m_curSelectedPlanIdDict.Add(static_cast<FashionType>(used->FashionType), used->PlanID);
  }
  // This runs last, when the state of all parents is up to date.
  CheckNewHybridPlantFashion(isDirty);
}

// Finds the skins of hybrids that the skins of both parents have just made possible, and tells windows of them.
void PlayerFashionData::CheckNewHybridPlantFashion(bool isTold) {
  // The old list is taken out and the member starts empty, so a hybrid that has been unlocked
  // meanwhile drops out. If 11 was possible before and now 11 and 12 are, only 12 is news.
  List<uint32_t> before = std::exchange(m_unlockableHybrids, {});
  Skins news;
  for (const Skin& skin : m_dictFashionTypeMaps.Get(FashionType::BridPlantFashionType)) {
    if (!CheckCanActiveHybridPlantFashion(*skin)) continue;
    m_unlockableHybrids.push_back(skin->FashionID());
    // With `isTold` false the hybrids are still recorded, so a later update doesn't announce them
    // as new.
    if (isTold && !before.Contains(skin->FashionID())) news.push_back(skin);
  }
  // The events wait until the list is complete, so a listener doesn't find it half filled.
  for (const Skin& skin : news) GameEvent::Get<IFashionUI>().UnLockHybridPlantFashion(skin);
}

// Each skin of the tables has an entry, whether the player owns it or not.
void PlayerFashionData::AddMissing() {
  for (Ptr<const ResDef::FashionConfig> row : FashionTables().GetDicFashionCfgRawList()) {
    Skin& skin = m_dictFashionInfoMaps[row->FashionID];
    if (skin) continue;
    skin = MakeRef<FashionInfo>();
    // The other fields keep their defaults: not worn, not active, star 0. UpdateInfo makes a
    // default skin active nevertheless, which is why it isn't listed as locked below.
    skin->UpdateInfo({row->FashionID});
    if (!skin->IsDefaultFashion()) m_lockFashionInfo.push_back(skin);
  }
  m_dictFashionTypeMaps.Clear();
  for (const auto& [id, skin] : m_dictFashionInfoMaps) m_dictFashionTypeMaps[skin->FashionType()].push_back(skin);
}

void PlayerFashionData::RefreshCurWearingFashionInfo() {
  // Remembered before clearing, so that taking off the last plant skin is announced too, although
  // nothing is left to wear.
  bool hadPlants = !m_plantWearing.Empty();
  m_wearing.Clear();
  m_plantWearing.Clear();
  for (const auto& [type, skins] : m_dictFashionTypeMaps) {
    for (const Skin& skin : skins) {
      // A skin without a table row has no known type or plant and can't count as worn.
      if (!skin->IsWearing() || !skin->FashionCfgData.FashionConfig) continue;
      if (!IsOfPlant(type)) {
        m_wearing.Add(type, skin->FashionID());
      } else if (uint32_t plant = skin->FashionCfgData.FashionPlantID()) {
        m_plantWearing[plant] = skin->FashionID();
      }
    }
  }
  if (hadPlants || !m_plantWearing.Empty()) GameEvent::Get<IFashionUI>().UpdatePlantFashionData();
}

// --- skins

Skins PlayerFashionData::GetFashionInfosByFashionType(FashionType fashionType, bool needActive,
                                                      bool showDefault) const {
  // A copy is filtered, so the groups themselves stay whole.
  Skins found = m_dictFashionTypeMaps.Get(fashionType);
  std::erase_if(found, [&](const Skin& skin) {
    return (needActive && !skin->IsActive()) || (!showDefault && skin->IsDefaultFashion());
  });
  return found;
}
List<uint32_t> PlayerFashionData::GetFashionsOfType(FashionType fashionType) const {
  Skins owned = GetFashionInfosByFashionType(fashionType, true, true);
  // The best quality comes first, and equal ones keep their order: ids 10, 11 and 12 with
  // qualities 2, 3 and 2 give 11, 10, 12.
  std::stable_sort(owned.begin(), owned.end(), [](auto& a, auto& b) {
    return a->FashionCfgData.FashionQuality() > b->FashionCfgData.FashionQuality();
  });
  List<uint32_t> ids;
  for (const Skin& skin : owned) ids.push_back(skin->FashionID());
  return ids;
}
Skins PlayerFashionData::GetPlantFashionInfos(int32_t plantID, FashionType fashionType) const {
  Skins found = m_dictFashionTypeMaps.Get(fashionType);
  // True means that the skin is left out. Those with ActiveConditionShow stay if the player owns
  // them or could unlock them now, by item or by owning both parents. Hidden ones are left out
  // even when owned.
  std::erase_if(found, [&](const Skin& skin) {
    if (skin->FashionCfgData.FashionPlantID() != static_cast<uint32_t>(plantID)) return true;
    switch (static_cast<FashionShowType>(skin->FashionCfgData.ShowType())) {
      case FashionShowType::Show: return false;
      case FashionShowType::ActiveConditionShow:
        return !skin->IsActive() && !CheckCanActiveFashion(*skin) && !CheckCanActiveHybridPlantFashion(*skin);
      default: return true;
    }
  });
  return found;
}
uint32_t PlayerFashionData::GetWearingFashionIdByFashionType(FashionType fashionType) const {
  uint32_t worn = m_wearing.Get(fashionType);
  // Nothing worn falls back to the default of the type. Plant types are not kept in `m_wearing`
  // and have no default, so they give 0.
  return worn != 0 ? worn : FashionUIHelper::GetFashionDefaultID(fashionType);
}

// A skin without such an item can't be unlocked by one.
bool PlayerFashionData::CheckFashionActiveGoodCondition(uint32_t itemID, uint32_t needCnt) {
  return itemID != 0 && ActorHelper::HasItems(itemID, needCnt);
}
// False doesn't imply that the player owns the skin: a hidden one, or one without a row, also
// fails, and so neither way of unlocking is open to it.
static bool IsLocked(const FashionInfo& info) {
  return info.FashionCfgData.FashionConfig && !info.IsActive() &&
         info.FashionCfgData.ShowType() != ToInt(FashionShowType::Hide);
}
bool PlayerFashionData::CheckCanActiveFashion(const FashionInfo& info) const {
  if (!IsLocked(info)) return false;
  const ResDef::FashionConfig& row = *info.FashionCfgData.FashionConfig;
  return CheckFashionActiveGoodCondition(row.ActiveItemID, row.ActiveItemCnt);
}
bool PlayerFashionData::CheckCanActiveHybridPlantFashion(const FashionInfo& info) const {
  // This is the second way to unlock a hybrid, apart from the item. It asks that both parents are
  // owned, but not how many stars they have.
  if (!IsLocked(info) || info.FashionType() != FashionType::BridPlantFashionType) return false;
  auto id = static_cast<int32_t>(info.FashionID());
  auto parents = FashionTables().GetBridPlantFashionConfigByFashionID(id);
  auto owns = [&](int32_t parent) {
    Skin skin = GetFashionInfoByID(static_cast<uint32_t>(parent));
    return skin && skin->IsActive();
  };
  return parents && owns(parents->MainPlantFashionID) && owns(parents->VicePlantFashionID);
}

// --- bonds

void PlayerFashionData::UpdateFashionYuanFen(const Ref<net::CSFashionYuanfenData>& yuanfenData) {
  if (!yuanfenData) return;
  // Unlike the skins, the bonds are replaced as a whole: one that is missing from the message is
  // gone afterwards.
  m_yuanFenCfgList.clear();
  m_yuanfenLvDic.Clear();
  for (const auto& entry : Entries(yuanfenData->YuanfenList, yuanfenData->YuanfenCount)) {
    m_yuanfenLvDic[entry->YuanfenID] = entry->Level;
    auto id = static_cast<uint32_t>(entry->YuanfenID);
    auto row = ItemTables().GetFashionYuanfenConfig(id, entry->Level);
    // A level without a table row is still kept in `m_yuanfenLvDic` and counts for the score; it
    // just adds no row here.
    if (row) m_yuanFenCfgList.push_back(row);
  }
  m_yuanFenFightVal = static_cast<uint32_t>(yuanfenData->FightVal);
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
}
uint32_t PlayerFashionData::GetFashionYuanFenScore() const {
  uint32_t sum = 0;
  // The score is the sum of the levels: bonds at 2, 3 and 1 give 6.
  for (const auto& [id, level] : m_yuanfenLvDic) sum += level;
  return sum;
}

// --- what the tables cannot answer without the player

List<uint32_t> ItemConfigMgr::GetYuanFenIDList() {
  List<uint32_t> ids;
  if (!CurPlayer()) return ids;
  for (uint32_t id : GetAllYuanFenIDs()) {
    uint32_t level = CurPlayer()->FashionData->GetFashionYuanFenLv(static_cast<int32_t>(id));
    // The row of the next level decides whether the bond is hidden. At the top there is no such
    // row, and the present one decides: at level 2 row 3 is asked first, then row 2.
    auto row = GetFashionYuanfenConfig(id, level + 1);
    if (!row) row = GetFashionYuanfenConfig(id, level);
    if (row && row->IsHide == 0) ids.push_back(id);
  }
  return ids;
}
int32_t FashionConfigMgr::GetSubSlotUnlockCntBySlotID(int32_t slot, FashionType type) {
  // Without a player the level is 0, so only slots that need no level count as open.
  int64_t level = CurPlayer() ? CurPlayer()->Level() : 0;
  int32_t open = 0;
  for (Ptr<const ResDef::FashionSlotConfig> row : GetSubSlotCfgListBySlotID(slot, type)) {
    // The comparison adds 1 for each row whose level is reached: needs of 10, 20 and 30 at level
    // 20 give 2.
    open += row->UnlockParam <= level;
  }
  return open;
}
