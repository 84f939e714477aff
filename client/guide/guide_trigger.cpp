#include "client/guide/guide_trigger.h"

#include "base/number.h"
#include "base/text.h"
#include "core/service/upcalls.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "proto/farm_state.h"

using Type = ForceGuideTriggerType;

namespace {
constexpr int32_t kFirstLand = 1;
constexpr int32_t kRipe = ToInt(net::FarmCropLifeCycleType::CROP_LIFE_CYCLE_TYPE_RIPE);
}  // namespace

void ForceGuideTrigger::InitTrigger(Type type, Delegate<void()> cb, std::string_view param) {
  ClearRegisterEvent();
  m_triggeredCB = std::move(cb);
  m_paramStr = param;
  RegisterEvent(type);
}

void ForceGuideTrigger::InitTrigger(Type type, Delegate<void()> cb, Delegate<void()> errCB) {
  ClearRegisterEvent();
  m_triggeredCB = std::move(cb);
  m_errorCB = std::move(errCB);
  RegisterEvent(type);
}

void ForceGuideTrigger::RegisterEvent(Type type) {
  m_curType = type;
  m_link = Listen();
  if (type == Type::OPEN_HOMEPAGE_CAN_MANURE) {
    m_growth =
        GameEvent::AddListener<&ForceGuideTrigger::OnGrowth>(IHomeUI_Event::OnHomeFarmLandPlantStateChange, this);
  }
}

EventLink ForceGuideTrigger::Listen() {
  using T = ForceGuideTrigger;
  using E = IHomeUI_Event;
  switch (m_curType) {
    case Type::OPEN_HOMEPAGE:
    case Type::OPEN_HOMEPAGE_CAN_MANURE:
    case Type::OPEN_HOMEPAGE_FINISH_GUIDE:
      return GameEvent::AddListener<&T::OnHomePageShow>(E::OnHomePageShow, this);
    case Type::SHOW_HOMEFARMPLANT: return GameEvent::AddListener<&T::OnShown>(E::OnShowHomeFarmPlantUI, this);
    case Type::SHOW_HOMEFARMMANUREUI: return GameEvent::AddListener<&T::OnShown>(E::OnShowHomeFarmManureUI, this);
    case Type::SELECT_HOMEDECORATION_TAB:
      return GameEvent::AddListener<&T::OnDecorationTab>(E::SelectDecorationTab, this);
    case Type::SELECT_HOMEDECORATION_ITEM:
      return GameEvent::AddListener<&T::OnDecorationItem>(E::SelectDecorationItem, this);
    case Type::NONE: break;
  }
  return {};
}

void ForceGuideTrigger::ClearRegisterEvent() {
  GameEvent::RemoveListener(std::exchange(m_link, {}));
  GameEvent::RemoveListener(std::exchange(m_growth, {}));
  m_curType = Type::NONE;
}

void ForceGuideTrigger::OnHomePageShow() {
  const HomeDataMgr& home = HomeData();
  // The farm's page reports again when the player is on his own farm, and when windows above it have closed.
  if (home.ShownRoleID != 0 || !Upcall<IUiUpcalls>().IsMainScreenOnTop()) return;
  if (m_curType == Type::OPEN_HOMEPAGE_FINISH_GUIDE) return m_triggeredCB();
  if (!home.HasHomeData()) return;
  if (m_curType == Type::OPEN_HOMEPAGE) return home.HasSeed ? m_errorCB() : m_triggeredCB();
  const Ref<net::CSFarmLandEntry> firstLand = home.GetHomeFarmLandDataById(kFirstLand);
  if (!firstLand || firstLand->SeedID == 0) return;
  firstLand->Status == kRipe || firstLand->ManUreUseCnt >= HomeDataMgr::PerLandCanAccecpManureCnt
      ? m_errorCB()
      : m_triggeredCB();
}

// A ripe plant can't be manured any more, so the guide is over, even in its middle. In a window above the farm it
// goes on: manure may just have made the plant ripe, and the last step leads the player out.
void ForceGuideTrigger::OnGrowth(int32_t land, uint8_t, uint8_t now) {
  if (land == kFirstLand && now == kRipe && Upcall<IUiUpcalls>().IsMainScreenOnTop()) m_errorCB();
}

void ForceGuideTrigger::OnNumber(int32_t number) {
  int32_t wanted = 0;
  if (ParseNumber(m_paramStr, wanted) && wanted == number) m_triggeredCB();
}
