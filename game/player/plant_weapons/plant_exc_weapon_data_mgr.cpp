/*
 * Keeps the state of each plant's weapon and works out what can be raised, what is shown and which
 * attributes it all gives. UpdateData is where the server's state comes in: it fills the entries,
 * the two totals and the collection steps, and the other methods of the manager read them. The
 * totals told by the server drive the steps that are taken, while the sums over the entries show
 * what could be taken. AddPlantAttrSources hooks the weapons into the plants' attributes and looks
 * up the current player at each call.
 */
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"

#include <tuple>

#include "config/rows/plant_weapon.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/plant_exc_config_mgr.h"
#include "proto/nature_call.h"

namespace {
bool IsOpen() { return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_PLANT_EXCLUSIVE); }

template <class Row>
bool CanPayForWeapon(const Row& row) {
  // Items and money are both required; one of them alone isn't enough.
  return ActorHelper::HasItems(row.ConsumeItemID, row.ConsumeItemCnt) &&
         ActorHelper::HasMoney(row.ConsumeCurrencyID, row.ConsumeCurrencyCnt);
}

// The last step whose need is met, going on from the step that was reached before.
template <class Row>
int32_t Reached(const RowList<Row>& steps, int32_t Row::*step, int32_t Row::*need, int32_t before, int32_t total) {
  // A step number serves as the index of the step after it, so the rows must be numbered from 1
  // without gaps and sorted by need. With needs 3 and 6, nothing reached and a total of 3, row 0
  // gives step 1 and row 1 ends the loop. The result never falls below the step passed in, even if
  // the total does.
  for (int32_t i = before; i < steps.Count(); ++i) {
    const Row& row = *steps[static_cast<size_t>(i)];
    if (row.*need > total) break;
    before = row.*step;
  }
  return before;
}
template <class Row>
bool CanTake(const RowList<Row>& steps, int32_t Row::*step, int32_t Row::*need, int32_t taken, int32_t total) {
  // Looks at all rows, so their order doesn't matter here. With step 1 taken, a total of 6 and a
  // need of 6 for step 2, the answer is true.
  return std::any_of(steps.begin(), steps.end(),
                     [&](auto row) { return (*row).*step > taken && (*row).*need <= total; });
}
template <class Row>
std::pair<int32_t, bool> NextNeed(const RowList<Row>& steps, int32_t Row::*need, int32_t total) {
  // The first need above the total is the next one, which requires rows sorted by need. With needs
  // 3 and 6, a total of 3 gives 6 and false, and a total of 6 gives 6 and true. An empty list
  // gives 0 and true.
  for (Ptr<const Row> row : steps) {
    if ((*row).*need > total) return {(*row).*need, false};
  }
  return {steps.empty() ? 0 : (*steps.back()).*need, true};
}
using ResDef::PlantExclusiveCollectLevel;
using ResDef::PlantExclusiveCollectStar;
}  // namespace

// --- one weapon

void PlantExcWeaponEntry::Update(const net::CSPlantExclusiveEntry& entry) {
  PlantId = entry.PlantID;
  ExclusiveLev = entry.ExclusiveLev;
  ExclusiveStar = entry.ExclusiveStar;
  ExclusiveFight = entry.ExclusiveFight;
  // Null for a plant without a weapon. The methods below then report quality 0, no limit reached
  // and nothing to do.
  ExclusiveCfg = PlantExcTables().GetPlantExcWeaponBaseConfig(static_cast<int32_t>(PlantId));
}
int32_t PlantExcWeaponEntry::Quality() const { return ExclusiveCfg ? ExclusiveCfg->Quality : 0; }
// False without a config as well, so callers that go on to raise the weapon check the config
// first.
bool PlantExcWeaponEntry::IsMaxLv() const { return ExclusiveCfg && ExclusiveLev >= ExclusiveCfg->LevelLimit; }
bool PlantExcWeaponEntry::IsMaxStar() const { return ExclusiveCfg && ExclusiveStar >= ExclusiveCfg->StarLimit; }

bool PlantExcWeaponEntry::CanActPlantExcWeapon() const {
  // Waking takes one item whose ID is that of the weapon itself.
  return !IsActive() && ExclusiveCfg && IsOpen() && ActorHelper::HasItems(ExclusiveCfg->ID, 1);
}
bool PlantExcWeaponEntry::CanPlantExcWeaponUpLevel() const {
  if (!ExclusiveCfg || IsMaxLv() || !CurPlayer() || !IsOpen()) return false;
  // The price stands in the row of the current level, not of the next. This table is shared by all
  // weapons, while the star table is also keyed by the weapon's ID. Without a row the weapon can't
  // be raised.
  auto row = PlantExcTables().GetPlantExcWeaponUpLevelConfig(ExclusiveLev);
  return row && CanPayForWeapon(*row);
}
bool PlantExcWeaponEntry::CanPlantExcWeaponUpStar() const {
  if (!ExclusiveCfg || IsMaxStar() || !CurPlayer() || !IsOpen()) return false;
  auto row = PlantExcTables().GetPlantExcWeaponUpStarConfig(static_cast<uint32_t>(ExclusiveCfg->ID),
                                                            static_cast<uint32_t>(ExclusiveStar));
  return row && CanPayForWeapon(*row);
}
bool PlantExcWeaponEntry::HasRedPoint() const {
  // A sleeping weapon is judged only by whether it can be woken, even if a level or a star could
  // be paid for.
  return IsActive() ? CanPlantExcWeaponUpLevel() || CanPlantExcWeaponUpStar() : CanActPlantExcWeapon();
}

// --- all of them

// The event comes first: who hears it still sees the weapon as it was.
void PlantExcWeaponDataMgr::UpdateData(const net::CSNotifyPlantExclusiveData& notify) {
  m_activeTotalLv = notify.ActiveTotalLv;
  // The step follows from the total that the server tells, not from the sum of the entries, so
  // levels that are there but not yet claimed don't move it.
  CollectLevel = Reached(PlantExcTables().GetPlantExclusiveCollectLevelList(), &PlantExclusiveCollectLevel::Level,
                         &PlantExclusiveCollectLevel::NeedLevel, CollectLevel, m_activeTotalLv);
  m_activeTotalStar = notify.ActiveTotalStar;
  CollectStar = Reached(PlantExcTables().GetPlantExclusiveCollectStarList(), &PlantExclusiveCollectStar::Star,
                        &PlantExclusiveCollectStar::NeedStar, CollectStar, m_activeTotalStar);
  for (const auto& news : Entries(notify.ExclusiveList, notify.ExclusiveCnt)) {
    // A weapon told for the first time has no earlier state to compare with, so it raises no
    // event. Otherwise the first notice would announce the weapons the player has long had.
    if (Entry known = m_dict.Get(news->PlantID)) {
      bool isWoken = !known->IsActive() && news->ExclusiveLev > 0;
      // A higher level alone isn't announced: only waking, from level 0 to more, or a higher star.
      if (isWoken || known->ExclusiveStar < news->ExclusiveStar) {
        GameEvent::Get<IPlantExcWeapon>().UnlockNewPlant(news->PlantID);
      }
    }
    // Adds an empty reference for a new plant, which is filled at once. A known entry is updated
    // in place, so those who hold a reference to it see the new values.
    Entry& entry = m_dict[news->PlantID];
    if (!entry) entry = MakeRef<PlantExcWeaponEntry>();
    entry->Update(*news);
  }
}

List<PlantExcWeaponDataMgr::Entry> PlantExcWeaponDataMgr::GetExcWeaponDataList() const {
  List<Entry> shown;
  for (const auto& [plant, entry] : m_dict) {
    if (!entry->ExclusiveCfg) continue;
    bool mayBeSeen =
        entry->ExclusiveCfg->IsHide == 0 && PlantTables().CheckPlantCanShow(static_cast<int32_t>(plant));
    // A woken weapon is shown even if it is hidden or its plant can't be shown.
    if (entry->IsActive() || mayBeSeen) shown.push_back(entry);
  }
  auto key = [](const Entry& entry) {
    // Tuples compare from left to right and false comes before true, so woken weapons lead. The
    // minus signs put higher quality first, then more stars, then higher levels. The stable sort
    // leaves equal weapons in the order of the dictionary.
    return std::tuple(!entry->IsActive(), -entry->Quality(), -entry->ExclusiveStar, -entry->ExclusiveLev);
  };
  std::stable_sort(shown.begin(), shown.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
  return shown;
}

bool PlantExcWeaponDataMgr::CheckPlantExcRedNoteState() const {
  if (!IsOpen()) return false;
  const List<Entry> shown = GetExcWeaponDataList();
  // Only listed weapons count, so a hidden one that sleeps can't light the red point.
  return std::any_of(shown.begin(), shown.end(), [](const Entry& weapon) { return weapon->HasRedPoint(); });
}
bool PlantExcWeaponDataMgr::CheckHaveLvRed() const {
  // Compares the levels that the entries have now with the step already taken. Entries at levels 4
  // and 2 make 6, so step 2 with need 6 can be taken while CollectLevel is still 1.
  return CanTake(PlantExcTables().GetPlantExclusiveCollectLevelList(), &PlantExclusiveCollectLevel::Level,
                 &PlantExclusiveCollectLevel::NeedLevel, CollectLevel, GetAllLevel());
}
bool PlantExcWeaponDataMgr::CheckHaveStarRed() const {
  return CanTake(PlantExcTables().GetPlantExclusiveCollectStarList(), &PlantExclusiveCollectStar::Star,
                 &PlantExclusiveCollectStar::NeedStar, CollectStar, GetAllStar());
}
bool PlantExcWeaponDataMgr::HaveRedPoint() const { return IsOpen() && (CheckHaveStarRed() || CheckHaveLvRed()); }

int32_t PlantExcWeaponDataMgr::GetAllLevel() const {
  int32_t sum = 0;
  // Entries without a config are counted too.
  for (const auto& [plant, entry] : m_dict) sum += entry->ExclusiveLev;
  return sum;
}
int32_t PlantExcWeaponDataMgr::GetAllStar() const {
  int32_t sum = 0;
  for (const auto& [plant, entry] : m_dict) sum += entry->ExclusiveStar;
  return sum;
}
std::pair<int32_t, bool> PlantExcWeaponDataMgr::GetNextStateNeedLevel() const {
  // Uses the server's total, so a step that could be taken but hasn't been is still the next one.
  return NextNeed(PlantExcTables().GetPlantExclusiveCollectLevelList(), &PlantExclusiveCollectLevel::NeedLevel,
                  m_activeTotalLv);
}
std::pair<int32_t, bool> PlantExcWeaponDataMgr::GetNextStateNeedStar() const {
  return NextNeed(PlantExcTables().GetPlantExclusiveCollectStarList(), &PlantExclusiveCollectStar::NeedStar,
                  m_activeTotalStar);
}

// --- what they give

void PlantExcWeaponDataMgr::AddExcWeaponPlantAttr(ActorAttrImpactMgr& impacts, int32_t plantId) const {
  Entry entry = GetPlantExcWeaponEntry(plantId);
  // A sleeping weapon gives nothing, even if it has stars.
  if (!entry || !entry->IsActive()) return;
  // Base, level and star rows add up, and one that is missing is skipped. With 10 from the base, 3
  // from level 2 and 5 from star 1 the plant gets 18.
  if (entry->ExclusiveCfg) impacts.AddAttrImpact(entry->ExclusiveCfg->PlantAttr);
  if (auto level = PlantExcTables().GetPlantExcWeaponUpLevelConfig(entry->ExclusiveLev)) {
    impacts.AddAttrImpact(level->PlantAttr);
  }
  if (auto star = PlantExcTables().GetPlantExcStarCfgByPlantId(entry->PlantId, entry->ExclusiveStar)) {
    impacts.AddAttrImpact(star->PlantAttr);
  }
}

List<ExtraGlobalAttrData> PlantExcWeaponDataMgr::GetGlobAttr() const {
  List<ExtraGlobalAttrData> gifts;
  // Generic, because weapon levels and collection steps are different row types with the same two
  // columns. The count is taken after the attributes are copied, as it is read from the copy.
  auto give = [&gifts](const auto& row) {
    ExtraGlobalAttrData& gift = gifts.emplace_back();
    gift.extraType = row.ExtraAttrTarget;
    gift.CloneAttrData(row.ExtraAttr);
    gift.attrCount = gift.attrData.Count();
  };
  for (const auto& [plant, entry] : m_dict) {
    auto level =
        entry->IsActive() ? PlantExcTables().GetPlantExcWeaponUpLevelConfig(entry->ExclusiveLev) : nullptr;
    if (level) give(*level);
  }
  // Only the row of the step reached is given; the rows of earlier steps aren't added. CollectStar
  // gives nothing here.
  if (auto step = PlantExcTables().GetPlantExclusiveCollectLevel(CollectLevel)) give(*step);
  return gifts;
}

void PlantExcWeaponDataMgr::AddPlantAttrSources() {
  // Neither callback captures a player. Both ask for the current one when called, so they stay
  // valid when the player changes, and without a player they add nothing.
  PlantAttrSources::Add(PlantAttrSource::Weapon, [](const PlantData& plant, ActorAttrImpactMgr& impacts) {
    if (CurPlayer()) CurPlayer()->PlantExcWeaponDataMgr->AddExcWeaponPlantAttr(impacts, plant.PlantID);
  });
  PlantAttrSources::Add(PlantAttrSource::Weapons, [](const PlantDataMgr&, const PlantAttrSources::Give& give) {
    if (!CurPlayer()) return;
    for (const ExtraGlobalAttrData& gift : CurPlayer()->PlantExcWeaponDataMgr->GetGlobAttr()) {
      give({static_cast<uint32_t>(gift.extraType), 0, 0, gift.attrData});
    }
  });
}
