#include "game/farm/farm_decorations.h"

#include <set>

#include "base/number.h"
#include "config/rows/fashion.h"
#include "config/rows/home_decoration.h"
#include "core/service/upcalls.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_notify.h"
#include "proto/farm_state.h"

// Order and repeats don't count, nor do types without decorations.
static std::set<std::pair<int32_t, int32_t>> AllIn(const FarmDecorations::ByType& byType, bool withVisitors) {
  std::set<std::pair<int32_t, int32_t>> all;
  for (const auto& [type, ids] : byType) {
    if (!withVisitors && type == ToInt(HomeDecorationTypeDefine::RandomEvent)) continue;
    for (int32_t id : ids) all.emplace(type, id);
  }
  return all;
}

// --- In use

void FarmDecorations::UpdateDecorations(const net::CSFarmDataNotify& notify) {
  if (notify.HaveDecorationData != 1) return;
  const auto before = AllIn(m_usingDecorationDic, false);
  for (auto& [type, ids] : m_usingDecorationDic) ids.clear();
  for (const auto& entry : Entries(notify.DecorationData->TypeUseList, notify.DecorationData->TypeNum)) {
    m_usingDecorationDic[entry->DecorationType].push_back(entry->DecorationID);
  }
  // After a lost line the server may only tell the same once more: what he is choosing stays.
  if (AllIn(m_usingDecorationDic, false) == before) return;
  ResetDecorationDic();
  GameEvent::Get<IHomeUI>().ForceResetHomeDecoration(0, nullptr);
  GameEvent::Get<IHomeUI>().OnUsingDecorationIDChange(nullptr);
}

const List<int32_t>& FarmDecorations::GetTypeUsingDecorationIDList(int32_t type) const {
  static const List<int32_t> kNone;
  const List<int32_t>* ids = m_usingDecorationDic.Find(type);
  return ids ? *ids : kNone;
}
void FarmDecorations::ClearRandomEvents() {
  m_usingDecorationDic[ToInt(HomeDecorationTypeDefine::RandomEvent)].clear();
}
int32_t FarmDecorations::TryGetCurPlayerSelfDecID() const {
  constexpr int32_t kUsualLook = 1;
  const List<int32_t>& looks = GetTypeUsingDecorationIDList(ToInt(HomeDecorationTypeDefine::Player));
  return looks.empty() ? kUsualLook : looks.front();
}

Ptr<const ResDef::FashionConfig> FarmDecorations::GetFashionConfigByFarmDecorationID(int32_t id) {
  constexpr auto kClothes = ResDef::FashionType::ClothFashionType;
  if (m_fashionCfgDic.Empty()) {
    for (const auto& row : FashionTables().GetFashionConfigsByType(kClothes)) {
      m_fashionCfgDic[row->FarmDecorationID] = row;
    }
  }
  return m_fashionCfgDic.Get(id);
}

// --- The editor's choice

void FarmDecorations::ResetDecorationDic() {
  m_cacheSelectedDecorationDic.Clear();
  for (const auto& [type, ids] : m_usingDecorationDic) {
    List<int32_t>& chosen = m_cacheSelectedDecorationDic[type];
    for (int32_t id : ids) {
      const auto row = HomeTables().GetDecorationConfig(id);
      if (row && row->ShowType != ToInt(ResDef::HomeDecorationShowType::HOME_DECORATION_TYPE_HIDE)) {
        chosen.push_back(id);
      }
    }
  }
}

bool FarmDecorations::IsChangeDecorations() const {
  return AllIn(m_cacheSelectedDecorationDic, true) != AllIn(m_usingDecorationDic, false);
}

// --- Owned ones

void FarmDecorations::UpdateOwnedDecorations(const net::CSPlayerFarmDataNotify& notify, bool isFirst) {
  for (int32_t id : Entries(notify.DecorationList, notify.DecorationNum)) {
    if (CheckDecorationIsUnlock(id)) continue;
    m_unlockDecorationList.push_back(id);
    if (isFirst) continue;
    // While the tutorial runs, it shows the new decorations itself.
    if (!Upcall<IUiUpcalls>().HasWindow("ForceGuideUI")) GameEvent::Get<IHomeUI>().OnHomeDecorationUnlock(id);
    const auto row = HomeTables().GetDecorationConfig(id);
    if (IsDecorationNewUnlock(id) || !row || row->IsInit == 1) continue;
    m_newUnlockDecorationList.push_back(id);
    GameEvent::Get<IHomeUI>().OnHomeDecorationNewUnlockStateChange(id);
  }
}

bool FarmDecorations::HasNewUnlockDecorationByType(int32_t type) const {
  return std::ranges::any_of(m_newUnlockDecorationList, [type](int32_t id) {
    const auto row = HomeTables().GetDecorationConfig(id);
    return row && row->Type == type;
  });
}
bool FarmDecorations::HasNewUnlockDecorationByBigType(int32_t parentType) const {
  return std::ranges::any_of(HomeTables().GetDecorationTypeCfgListByBigType(parentType),
                             [this](const auto& row) { return HasNewUnlockDecorationByType(row->Type); });
}
void FarmDecorations::TryDeleteNewUnlockDecoration(int32_t id) {
  if (m_newUnlockDecorationList.Remove(id)) GameEvent::Get<IHomeUI>().OnHomeDecorationNewUnlockStateChange(id);
}

void FarmDecorations::ForgetDecorations() {
  m_usingDecorationDic.Clear();
  m_cacheSelectedDecorationDic.Clear();
  m_unlockDecorationList.clear();
  m_newUnlockDecorationList.clear();
}
