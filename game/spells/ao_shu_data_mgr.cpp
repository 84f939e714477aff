/*
 * Answers questions about the player's spells from the last server notice, which is kept whole:
 * nothing derived from it is stored, so a new notice can't leave a stale answer behind. Owned
 * spells and slots are read from that notice, prices and level limits from the config tables, and
 * the player's items are asked of ActorHelper. The requests don't touch the kept data; their
 * effect shows when a later notice reaches UpdateAoShuData, which raises an event that the red
 * point is registered with. AoShuNetMgr::Init has to run before notices can arrive, as it
 * registers that handler.
 */
#include "game/spells/ao_shu_data_mgr.h"

#include <tuple>

#include "config/rows/function.h"
#include "config/rows/skill_caster.h"
#include "core/singleton/game_parts.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IAoShuUI.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/red_point/red_points.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "proto/spell.h"

namespace {
// The messages carry unsigned IDs while the tables are asked with signed ones. The row is
// dereferenced, so it must not be null.
uint32_t IdOf(AoShuDataMgr::Row row) { return static_cast<uint32_t>(row->XianFaID); }
}  // namespace

void AoShuDataMgr::UpdateAoShuData(const Ref<net::CSNotifyXianFaData>& data) {
  // Stored before the event is raised, so that listeners who ask during it already get the new
  // data.
  m_aoShuData = data;
  GameEvent::Get<IAoShuUI>().OnAoShuDataUpdate();
}

// --- spells

List<Ref<net::CSXianFaEntry>> AoShuDataMgr::GetAllUnLockAoShuEntrys() const {
  List<Ref<net::CSXianFaEntry>> entries;
  // The test for null stands in the loop's condition, so before the first notice and after logout
  // the result is an empty list. XianFaCnt bounds the loop, since the message's list can have more
  // places than are filled.
  for (uint32_t i = 0; m_aoShuData && i < m_aoShuData->XianFaCnt; ++i)
    entries.push_back(m_aoShuData->XianFaList[i]);
  return entries;
}
List<uint32_t> AoShuDataMgr::GetAllUnLockAoShuEntryIDs() const {
  List<uint32_t> ids;
  for (const auto& entry : GetAllUnLockAoShuEntrys()) ids.push_back(entry->XianFaID);
  return ids;
}
bool AoShuDataMgr::CheckAoShuIsUnLock(uint32_t aoShuId) const {
  return GetAllUnLockAoShuEntryIDs().Contains(aoShuId);
}
uint32_t AoShuDataMgr::GetUnLockAoShuEntryLevel(uint32_t aoShuId) const {
  for (const auto& entry : GetAllUnLockAoShuEntrys()) {
    if (entry->XianFaID == aoShuId) return entry->XianFaLevel;
  }
  return 1;
}

// --- slots

List<Ref<net::CSXianFaSlotEntry>> AoShuDataMgr::GetAllUnLockAoShuSlotEntrys() const {
  List<Ref<net::CSXianFaSlotEntry>> slots;
  for (uint32_t i = 0; m_aoShuData && i < m_aoShuData->XianFaSlotCnt; ++i) {
    slots.push_back(m_aoShuData->XianFaSlotList[i]);
  }
  return slots;
}
Ref<net::CSXianFaSlotEntry> AoShuDataMgr::GetUnLockAoShuSlotEntry(uint32_t slotID) const {
  for (const auto& slot : GetAllUnLockAoShuSlotEntrys()) {
    if (slot->SlotID == slotID) return slot;
  }
  return nullptr;
}
uint32_t AoShuDataMgr::GetEmbattleAoShuSlotId(uint32_t aoShuId) const {
  for (const auto& slot : GetAllUnLockAoShuSlotEntrys()) {
    if (slot->XianFaID == aoShuId) return slot->SlotID;
  }
  return 0;
}
// An empty slot holds spell 0, so a search for spell 0 finds the first free slot. With slots 1 and
// 2 holding spells 1 and 0 the answer is 2; with no free slot it is 0.
uint32_t AoShuDataMgr::GetCanEmbattleSlotId() const { return GetEmbattleAoShuSlotId(0); }

// --- what the player could do

bool AoShuDataMgr::CheckAoShuCanUnLock(Row cfg) const {
  return cfg && !CheckAoShuIsUnLock(IdOf(cfg)) && ActorHelper::HasItems(cfg->ActiveItemID, cfg->ActiveItemNum);
}
// Doesn't ask whether the player has the spell: one he lacks is judged as level 1.
// CheckHasCanUpLevelAoShu therefore starts from the owned IDs.
bool AoShuDataMgr::CheckAoShuCanUpLevel(Row cfg) const {
  if (!cfg) return false;
  auto level = static_cast<int32_t>(GetUnLockAoShuEntryLevel(IdOf(cfg)));
  // The last level can have a row too, so the limit is asked before any price is looked at.
  if (AoShuTables().CheckAoShuIsLimitedLevel(cfg->XianFaID, level)) return false;
  // The row of the current level holds the price of leaving it. A spell without such a row gives
  // null and can't grow.
  Ptr<const ResDef::XianFaLevelUpConfig> cost = AoShuTables().GetAoShuLevelUpCfg(cfg->XianFaID, level);
  return cost && ActorHelper::HasItems(cost->CostItemID, cost->CostItemNum);
}
bool AoShuDataMgr::CheckHasCanUpLevelAoShu() const {
  const auto owned = AoShuTables().GetUnLockAoShuBaseConfigByIds(GetAllUnLockAoShuEntryIDs());
  return std::any_of(owned.begin(), owned.end(), [&](Row row) { return CheckAoShuCanUpLevel(row); });
}
bool AoShuDataMgr::CheckHasCanUnLockAoShu() const {
  const auto& all = AoShuTables().GetAllAoShuBaseConfig();
  return std::any_of(all.begin(), all.end(), [&](Row row) { return CheckAoShuCanUnLock(row); });
}
bool AoShuDataMgr::CheckHasCanEmbattleAoShu() const {
  const List<uint32_t> owned = GetAllUnLockAoShuEntryIDs();
  return CheckHasEmptySlot() &&
         std::any_of(owned.begin(), owned.end(), [&](uint32_t id) { return !CheckAoShuIsEmbattle(id); });
}

// --- lists

RowList<ResDef::XianFaBaseConfig> AoShuDataMgr::GetCanShowAoShuCfgs() const {
  constexpr int32_t kAlways = 1, kOnceReached = 2;
  RowList<ResDef::XianFaBaseConfig> shown;
  for (Row row : AoShuTables().GetAllAoShuBaseConfig()) {
    // Such a row appears once the player has the spell or could learn it now. Rows with another
    // ShowType, such as 0, stay hidden even then.
    bool isReached = row->ShowType == kOnceReached && (CheckAoShuIsUnLock(IdOf(row)) || CheckAoShuCanUnLock(row));
    if (row->ShowType == kAlways || isReached) shown.push_back(row);
  }
  return shown;
}
bool AoShuDataMgr::SortEmbattlePageAoShu(Row a, Row b) const {
  auto key = [&](Row row) {
    // Tuples compare from left to right and false comes before true, so the negated checks put
    // spells in slots first, then owned ones. The minus signs put higher quality and higher level
    // first; the level is unsigned and has to become signed before it is negated.
    return std::tuple(!CheckAoShuIsEmbattle(IdOf(row)), !CheckAoShuIsUnLock(IdOf(row)), -row->Quality,
                      -static_cast<int64_t>(GetUnLockAoShuEntryLevel(IdOf(row))));
  };
  return key(a) < key(b);
}
bool AoShuDataMgr::SortTuJianAoShu(Row a, Row b) const {
  bool first = CheckAoShuCanUnLock(a);
  // Learnable spells go first; only when both or neither can be learnt does the other page's order
  // decide. Both comparisons must use the same rule for a and b, or sorting would break.
  return first != CheckAoShuCanUnLock(b) ? first : SortEmbattlePageAoShu(a, b);
}

// --- requests

void AoShuNetMgr::Init() { RegCmdHandle<&AoShuDataMgr::UpdateAoShuData>(&AoShuData()); }

void AoShuNetMgr::StudyAoShuReq(uint32_t aoShuId) {
  Request<net::CSStudyXianFaReq> request;
  request->XianFaID = aoShuId;
  // The ID is captured by value because the reply comes after this method has returned. The reply
  // only triggers the success display; the spell counts as owned when a notice lists it.
  request.Send<net::CSStudyXianFaRes>(this, [aoShuId](const auto&) {
    if (AoShuDataMgr::Row row = AoShuTables().GetAoShuBaseConfig(static_cast<int32_t>(aoShuId))) {
      GameEvent::Get<IFashionUI>().ActiveAoShuSuccessResult(row);
    }
  });
}
void AoShuNetMgr::UpAoShuLevelReq(uint32_t aoShuId) {
  Request<net::CSUpXianFaLvReq> request;
  request->XianFaID = aoShuId;
  request.Send<net::CSUpXianFaLvRes>();
}
void AoShuNetMgr::InstallAoShuReq(uint32_t aoShuId, uint8_t slotID) {
  Request<net::CSInstallXianFaReq> request;
  request->XianFaID = aoShuId;
  request->SlotID = slotID;
  request.Send<net::CSInstallXianFaRes>();
}
// Names only the slot, so whoever starts from a spell gets its slot from GetEmbattleAoShuSlotId
// first.
void AoShuNetMgr::UnInstallAoShuReq(uint8_t slotID) {
  Request<net::CSUninstallXianFaReq> request;
  request->SlotID = slotID;
  request.Send<net::CSUninstallXianFaRes>();
}

void InGame_game_spell() {
  AddModule<AoShuDataMgr, AoShuNetMgr>();
  // CheckNeedShowRedPoint leaves out learning, so it is added here. Both events are needed: a
  // notice changes spells and slots, while a change in the bag alone can make a spell affordable.
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_AO_SHU,
      [] {
        const AoShuDataMgr& spells = AoShuData();
        return spells.CheckNeedShowRedPoint() || spells.CheckHasCanUnLockAoShu();
      },
      IAoShuUI_Event::OnAoShuDataUpdate, IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
