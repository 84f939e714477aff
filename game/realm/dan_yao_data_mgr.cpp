/*
 * Keeps how many of each pill the player has eaten and derives from it the attribute sums and
 * whether another pill can be eaten. The counts change by the server's notices and are cleared at
 * logout; nothing is counted up here when a request is sent.
 */
#include "game/realm/dan_yao_data_mgr.h"

#include <algorithm>

#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/pill.h"
#include "game/event/IJingJieUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/tables/dan_yao_config_mgr.h"
#include "proto/realm.h"

void DanYaoDataMgr::OnRoleLogout() {
  m_eaten.Clear();
  AwakeLv = 0;
}
void DanYaoDataMgr::UpdateUseData(const net::CSNotifyDanYaoUseData& notify) {
  // A notice with Total set holds the whole list, so older counts go first. Otherwise it
  // overwrites just the pills it names: a stored 3 and a told 4 give 4, not 7.
  if (notify.Total != 0) m_eaten.Clear();
  for (const auto& entry : Entries(notify.DanYaoUseList, notify.DanYaoUseCnt)) {
    m_eaten[entry->DanYaoItemID] = entry->UseCnt;
  }
  AwakeLv = notify.AwakeLevel;
  GameEvent::Get<IJingJieUI>().OnDanYaoDataChange();
}

// Nothing yet, of that attribute.
static ResDef::ResAttrImpactData SumOf(ResDef::ResAttrImpactData attr) {
  // The row came by value, so the table keeps its own number.
  attr.Value = 0;
  return attr;
}
List<ResDef::ResAttrImpactData> DanYaoDataMgr::GetAttrSums() const {
  List<ResDef::ResAttrImpactData> sums;
  for (const auto& [pill, eaten] : m_eaten) {
    auto row = DanYaoTables().GetDanYaoCfg(pill);
    if (!row) continue;
    auto step = DanYaoTables().GetSameDanYaoAttrAddCfg(pill, eaten);
    for (size_t i = 0; i < static_cast<size_t>(row->AttrList.Count()); ++i) {
      const ResDef::ResAttrImpactData& attr = row->AttrList[i];
      // Empty slots are skipped without closing the gap, because AddRate is read with the same
      // index as AttrList.
      if (attr.DataType == 0) continue;
      auto sum =
          std::find_if(sums.begin(), sums.end(), [&](auto& each) { return each.DataType == attr.DataType; });
      // Takes the iterator that insert returns, since the old one may no longer hold once the list
      // has grown.
      if (sum == sums.end()) sum = sums.insert(sums.end(), SumOf(attr));
      // Value 10, eaten 3 times with an AddRate of 1, gives (1 + 1) * 30 = 60; without a step it
      // is 30.
      sum->Value += (1 + (step ? step->AddRate[i] : 0)) * (attr.Value * static_cast<float>(eaten));
    }
  }
  return sums;
}

// Without a row for the player's level there is no more; with 0 there is no end.
bool DanYaoDataMgr::CheckDanYaoIsEatLimit(uint32_t pill) const {
  // No player means no limit here, so a caller has to check for the player itself, as
  // CheckCanEatingById does.
  if (!CurPlayer()) return false;
  auto limit = DanYaoTables().GetDanYaoItemLimitCntCfg(pill, CurPlayer()->Level());
  return !limit || (limit->MaxUseCnt != 0 && GetDanYaoUseCnt(pill) >= limit->MaxUseCnt);
}
bool DanYaoDataMgr::CheckCanEatingById(uint32_t pill) const {
  return CurPlayer() && CurPlayer()->GetItemCountByItemId(pill) > 0 && !CheckDanYaoIsEatLimit(pill);
}
bool DanYaoDataMgr::CheckCanEating() const {
  if (!FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_DANYAO)) return false;
  const auto& pills = DanYaoTables().GetDanYaoCfgList();
  return std::any_of(pills.begin(), pills.end(),
                     [this](auto pill) { return CheckCanEatingById(pill->DanYaoItemID); });
}
