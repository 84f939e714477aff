#include "features/farm/scene/land_widget.h"

#include <utility>

#include "config/rows/farm.h"
#include "config/rows/home_decoration.h"
#include "engine/ui/canvas.h"
#include "features/farm/lands/manure.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/player/features.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_state.h"
#include "ui/effect/replay.h"
#include "ui/window/ui_sys.h"

namespace {
using State = HomeFarmLandOperState;
bool IsOfAll(HomeFarmRoleNPCAnimType kind) {
  using enum HomeFarmRoleNPCAnimType;
  return kind == OneKeyPlant || kind == OneKeyManure || kind == OneKeyAssist || kind == OneKeyWater ||
         kind == OneKeyPesticide;
}
}  // namespace

void HomeDecorationLandWidget::RegisterEvent() {
  using Self = HomeDecorationLandWidget;
  using E = IHomeUI_Event;
  using A = IActorLogicEvent_Event;
  HomeDecorationWidgetBase::RegisterEvent();
  RefreshOn<&Self::DrawLands>(E::OnHomeFarmDataChange, E::OnFarmLevelOrExpChange, A::OnMainPlayerLevelChange,
                              A::OnMainPlayerLevelDataChange, A::OnMainPlayerBagDataChange);
  RefreshOnMoney<&Self::DrawLands>();
  AddUIEvent<&Self::OnLands>(E::OnHomeFarmLandDataChange);
  AddUIEvent<&Self::OnFarm>(E::OnHomeFarmFriendDataChange);
  AddUIEvent<&Self::OnChoice>(E::OnSelectedLandIDChange);
  AddUIEvent<&Self::OnWorkStart>(E::OnRoleOperAnimStart);
  AddUIEvent<&Self::OnWorkEnd>(E::OnRoleOperAnimEnd);
  AddUIEvent<&Self::OnLevelUpEnd>(E::OnLandLevelUpEnd);
}

void HomeDecorationLandWidget::OnCreate() {
  for (const auto& land : HomeTables().GetAllFarmLandCfgList()) {
    m_lands.push_back(CreateWidgetByType<HomeFarmLandItem>(m_tfLandRoot));
    m_lands.back()->m_go->SetPosition({land->Pos.X, land->Pos.Y, 0});
  }
}

Handle<HomeFarmLandItem> HomeDecorationLandWidget::GetFarmLandItem(int32_t landID) const {
  for (const Handle<HomeFarmLandItem>& land : m_lands) {
    if (land->LandID() == landID) return land;
  }
  return nullptr;
}

void HomeDecorationLandWidget::RefreshWidget() {
  m_theft.Forget(m_owner);
  const auto& rows = HomeTables().GetAllFarmLandCfgList();
  for (size_t i = 0; i < m_lands.size(); ++i)
    m_lands[i]->SetData(rows[static_cast<int32_t>(i)], m_owner, m_row, 0);
  ShowFinishedLevels();
}

// While a figure works on them, they keep their looks.
void HomeDecorationLandWidget::DrawLands() {
  if (HomeLands().IsRoleAnimPlaying()) return RefreshSoon<&HomeDecorationLandWidget::DrawLands>();
  for (const Handle<HomeFarmLandItem>& land : m_lands) land->Refresh();
}

void HomeDecorationLandWidget::OnHomePageVisible() {
  RefreshSoon<&HomeDecorationLandWidget::DrawLands>();
  ShowFinishedLevels();
}
void HomeDecorationLandWidget::OnHomePageHide() {
  m_theft.Forget(0);
  for (const Handle<HomeFarmLandItem>& land : m_lands) land->HideAllEffect();
}

void HomeDecorationLandWidget::OnChoice() {
  for (const Handle<HomeFarmLandItem>& land : m_lands) land->RefreshSelectState();
}

// --- Work on the lands

// Lands that wait for a figure's work keep their looks until it is there.
void HomeDecorationLandWidget::OnLands(int32_t count, Ref<Boxed<List<Ref<net::CSFarmLandEntry>>>> lands) {
  if (!IsOwn()) return;
  int32_t waiting = 0;
  for (int32_t i = 0; i < count; ++i) {
    const int32_t id = lands->Value[i]->LandID;
    if (HomeLands().IsAtWork(id)) {
      waiting = id;
    } else if (const Handle<HomeFarmLandItem> land = GetFarmLandItem(id)) {
      land->Refresh();
    }
  }
  if (waiting != 0 && !HomeLands().IsRoleAnimPlaying()) Play(waiting);
}

void HomeDecorationLandWidget::OnFarm(uint64_t role) {
  if (role != m_owner || IsOwn()) return;
  const FarmWork& work = HomeLands().Work();
  const bool isHelp = work.Type == Kind::Assist || work.Type == Kind::OneKeyAssist;
  if (isHelp && work.Farm == role && !work.Lands.empty() && !work.IsPlaying) return Play(work.Lands[0]);
  RefreshSoon<&HomeDecorationLandWidget::DrawLands>();
}

void HomeDecorationLandWidget::Play(int32_t landID) {
  const Handle<HomeFarmLandItem> land = GetFarmLandItem(landID);
  if (!land) return HomeLands().EndWork();
  const Kind kind = HomeLands().Work().Type;
  HomeLands().PlayWork();
  const Handle<Node> place = IsOfAll(kind) ? m_tfOneKeyPos : land->NPCPos();
  GameEvent::Get<IHomeUI>().PlayRoleNPCAnim(kind, landID, place->WorldPosition());
}

void HomeDecorationLandWidget::OnWorkStart(Kind kind, int32_t landID) {
  constexpr uint32_t kAllHarvested = 209;
  if (kind == Kind::Collect) {
    if (const Handle<HomeFarmLandItem> land = GetFarmLandItem(landID)) land->PlayEffect();
  } else if (kind == Kind::OneKeyCollect) {
    for (const Handle<HomeFarmLandItem>& land : m_lands) {
      if (land->IsRipe()) land->HideCollectBtn();
    }
    PlayOnce(kAllHarvested, m_tfOneKeyEffect);
  }
}

void HomeDecorationLandWidget::OnWorkEnd(Kind kind) {
  if (kind == Kind::Steal) return;
  HomeLands().EndWork();
  ChooseNext();
  RefreshSoon<&HomeDecorationLandWidget::DrawLands>();
}

// The panel stays open for the next land. After the last harvest nothing is left to manure.
void HomeDecorationLandWidget::ChooseNext() {
  if (!IsOwn()) return;
  const auto chosen = HomeLands().SelectedLandCfg();
  const State state = HomeLands().OperState();
  if (!chosen) {
    const bool isBare =
        HomeData().GetAllCanManureLandList(false).empty() && HomeData().GetAllCanCollectLandList().empty();
    if (state == State::Manure && isBare) HomeLands().ChangeLandOperState(State::None, nullptr);
    return;
  }
  // The player looks at this land's next level, and would pay for another one.
  const auto panel = UISys::Mgr().GetWindow<HomeFarmManureUI>();
  if (panel && panel->ShowsLevels()) return;
  const auto land = HomeData().GetHomeFarmLandDataById(chosen->LandID);
  // News of other lands change nothing for a land that still waits for its seed.
  if (state == State::Plant && HomeData().GetAllInInitStateLandList(true).Contains(land)) return;
  const auto next = state == State::Manure  ? HomeData().GetNextCanManureLandEntry(chosen->LandID)
                    : state == State::Plant ? HomeData().GetNextCanPlantLandEntry(chosen->LandID)
                                            : nullptr;
  if (next && next->LandID != chosen->LandID) {
    HomeLands().ChangeLandOperState(state, HomeTables().GetHomeFarmLandConfigById(next->LandID));
  } else if (!next && state == State::Manure && land && land->CropID == 0) {
    HomeLands().ChangeLandOperState(State::None, nullptr);
  }
}

// --- Levels

void HomeDecorationLandWidget::OnLevelUpEnd() {
  if (!IsOwn()) return;
  RefreshSoon<&HomeDecorationLandWidget::DrawLands>();
  ShowFinishedLevels();
}
// A new level is kept until the player sees the land.
void HomeDecorationLandWidget::ShowFinishedLevels() {
  if (!IsOwn() || !m_go->Active()) return;
  for (const auto& risen : std::exchange(HomeData().NewLevelEndLandList(), {})) {
    if (const Handle<HomeFarmLandItem> land = GetFarmLandItem(risen->LandID)) land->ShowLevelUpEndTip();
  }
}
