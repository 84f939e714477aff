#include "client/challenges/res_level_data_mgr.h"

#include "base/number.h"
#include "config/rows/function.h"
#include "game/event/IResLevelUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/game_play_notify.h"

void ResLevelDataMgr::UpdateResLevelData(const Ref<net::CSNotifyReplicaChallengeData>& notify) {
  m_resLevelDataList.Clear();
  for (const auto& page : Entries(notify->List, notify->Count)) m_resLevelDataList[page->SystemID] = page;
  GameEvent::Get<IResLevelUI>().OnPlayerResLevelDataUpdate();
}

bool ResLevelDataMgr::HasData(ResDef::FuncType page) const { return m_resLevelDataList.Find(ToInt(page)); }

// Here the server tells how many fights are left, not how many were used.
Attempts ResLevelDataMgr::GetAttempts(ResDef::FuncType page) const {
  const auto data = m_resLevelDataList.Get(ToInt(page));
  Attempts fights = FightsOf(page, data ? data->BuyBattleNum : 0, 0);
  fights.Used = fights.Left() - (data ? data->BattleCount : 0);
  return fights;
}

bool ResLevelDataMgr::CheckResLevelRedPoint() const {
  return std::ranges::any_of(m_resLevelDataList, [](const auto& page) { return page.Value->BattleCount > 0; });
}
