/*
 * Holds the handbook entries told by the server, one list per type, and works out from them which
 * plants are known and which rewards wait. Notices arrive by the handler that Init registers,
 * UpdateNotifyTuJianData merges them, and its event is one of the two that the red point is tied
 * to. SendRecvTuJianAward asks for a reward but doesn't mark the entry itself; CanClaim turns
 * false once a notice brings Recv.
 */
#include "game/handbook/tu_jian_data_mgr.h"

#include "config/rows/function.h"
#include "config/rows/handbook.h"
#include "core/singleton/game_parts.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/ITuJianUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "proto/handbook.h"

using net::TuJianType;

void TuJianData::Update(const Ref<net::CSTuJianEntry>& entry) {
  // Keeps the server's entry itself, which IsComplete and IsRecv read; both are false as long as
  // there is none.
  m_tJSrvEntry = entry;
  Type = static_cast<TuJianType>(entry->Type);
  ID = entry->ID;
}
bool TuJianData::IsComplete() const { return m_tJSrvEntry && m_tJSrvEntry->CompleteTime > 0; }
bool TuJianData::IsRecv() const { return m_tJSrvEntry && m_tJSrvEntry->Recv != 0; }

void TuJianDataMgr::OnRoleLogout() {
  for (List<Entry>& entries : m_entries) entries.clear();
}

void TuJianDataMgr::UpdateNotifyTuJianData(const Ref<net::CSNotifyTuJianData>& notify) {
  // A full notice replaces everything, so what it doesn't name is gone; others only add and
  // update.
  if (notify->IsAll != 0) OnRoleLogout();
  for (const auto& news : Entries(notify->TuJianList, notify->TuJianCnt)) {
    // Lists exist for types 1 to 3. Type 0 is dropped as well, because Of falls back to list 0 and
    // relies on it being empty.
    if (news->Type == 0 || news->Type >= m_entries.size()) continue;
    Entry entry = GetTuJianData(news->ID, static_cast<TuJianType>(news->Type));
    // Listed while still blank; the list and `entry` share one object, so the Update below fills
    // both.
    if (!entry) m_entries[news->Type].push_back(entry = MakeRef<TuJianData>());
    entry->Update(news);
  }
  GameEvent::Get<ITuJianUI>().UpdateNotifyTuJianData();
}

const List<TuJianDataMgr::Entry>& TuJianDataMgr::Of(TuJianType type) const {
  // A negative type turns into a huge index here and ends at the empty list 0, like one that is
  // too large.
  auto index = static_cast<size_t>(type);
  return m_entries[index < m_entries.size() ? index : 0];
}
TuJianDataMgr::Entry TuJianDataMgr::GetTuJianData(int32_t id, TuJianType type) const {
  for (const Entry& entry : Of(type)) {
    if (entry->ID == id) return entry;
  }
  return nullptr;
}

List<int32_t> TuJianDataMgr::GetUnlockNormalPlantIDList(bool filter) const {
  List<int32_t> plants;
  for (const Entry& entry : Of(TuJianType::TUJIAN_TYPE_PLANT)) {
    Ptr<const ResDef::PlantTuJianConfig> row = TuJianTables().GetCfgByTuJianID(entry->ID);
    // Several entries can share a plant: if 11 and 12 both lead to 101, it is listed once, where
    // the first of them stood.
    if (!row || plants.Contains(row->RelationPlantID)) continue;
    if (filter && !PlantTables().CheckPlantCanShow(row->RelationPlantID)) continue;
    plants.push_back(row->RelationPlantID);
  }
  return plants;
}

static bool CanClaim(const Ref<TuJianData>& entry) { return entry->IsComplete() && !entry->IsRecv(); }

bool TuJianDataMgr::CheckNormalPlantRedPoint() const {
  const List<Entry>& entries = Of(TuJianType::TUJIAN_TYPE_PLANT);
  return std::any_of(entries.begin(), entries.end(), &CanClaim);
}
bool TuJianDataMgr::CheckHybridPlantRedPoint() const {
  const List<Entry>& entries = Of(TuJianType::TUJIAN_TYPE_HYBRID_PLANT);
  return std::any_of(entries.begin(), entries.end(), &CanClaim);
}
bool TuJianDataMgr::CheckAllRed() const {
  return FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_TUJIAN) &&
         (CheckNormalPlantRedPoint() || CheckHybridPlantRedPoint());
}
bool TuJianDataMgr::CheckNormalPlantCanGetReward(int32_t plantId) const {
  const List<Entry>& entries = Of(TuJianType::TUJIAN_TYPE_PLANT);
  return std::any_of(entries.begin(), entries.end(), [&](const Entry& entry) {
    // The table is asked only for entries that can be claimed, and one of them is enough for the
    // plant.
    Ptr<const ResDef::PlantTuJianConfig> row =
        CanClaim(entry) ? TuJianTables().GetCfgByTuJianID(entry->ID) : nullptr;
    return row && row->RelationPlantID == plantId;
  });
}

void TuJianNetMgr::Init() { RegCmdHandle<&TuJianDataMgr::UpdateNotifyTuJianData>(&TuJianDataMgr::Instance()); }
void TuJianNetMgr::SendRecvTuJianAward(int32_t id, TuJianType type) {
  Request<net::CSRecvTuJianReq> request;
  request->Type = static_cast<int32_t>(type);
  request->ID = id;
  request.Claim<net::CSRecvTuJianRes>();
}

void InGame_game_handbook() {
  AddModule<TuJianNetMgr, TuJianDataMgr>();
  Features().HasClaimedBeast = [](int32_t beast) {
    auto entry = TuJianDataMgr::Instance().GetTuJianData(beast, TuJianType::TUJIAN_TYPE_SHENGWU);
    return entry && entry->IsRecv();
  };
  // Two events, because CheckAllRed depends both on the entries and on whether the function is
  // open.
  AddRedPoint(ResDef::FuncType::FUNC_TYPE_TUJIAN, &TuJianDataMgr::CheckAllRed,
              ITuJianUI_Event::UpdateNotifyTuJianData, IFuncOpenLogic_Event::OnFuncOpenDataChange);
}
