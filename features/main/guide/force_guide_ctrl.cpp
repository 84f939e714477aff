#include "features/main/guide/force_guide_ctrl.h"

#include <algorithm>

#include "base/text.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/guide/force_guide_sys.h"
#include "core/time/game_timer.h"
#include "features/battle/hud/battle_hud.h"
#include "features/main/guide/force_guide_ui.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/game_event.h"
#include "game/gm/client_gm.h"
#include "game/player/features.h"
#include "game/tables/guide_cfg_mgr.h"
#include "ui/window/ui_sys.h"

using namespace ResDef;
using enum ResDef::ForceGuideOpenType;
using enum ResDef::ForceGuideSequenceType;

namespace {
constexpr int32_t kClickSpeed = 102, kClickSpawnMonster = 103;
constexpr int32_t kAny = -1;

ForceGuideSys& Record() { return ForceGuideSys::Instance(); }

ForceGuideSequenceType TypeOf(const ForceGuideSequenceCfg* step) {
  return step ? static_cast<ForceGuideSequenceType>(step->GuideType) : GUIDE_SEQUENCE_TYPE_NONE;
}
bool IsDrag(ForceGuideSequenceType type) {
  return type == GUIDE_SEQUENCE_TYPE_DRAG_ITEM || type == GUIDE_SEQUENCE_TYPE_DRAG_GRID;
}

// Whether the present battle has a guide of its own, for whose end its waves wait.
bool IsBattleOfGuide() {
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  return level && level->IsGuide();
}

// The guide of a level comes before all announcements of the battle, any other one after them.
bool MustWait(ForceGuideOpenType type) {
  const BattleHud* hud = BattleHud::Open();
  const bool isTelling = hud && !hud->Announcements.IsSilent();
  return ForceGuideCtrl::IsBattleCovered() || (isTelling && type != FORCE_GUIDE_OPEN_ENTER_LEVEL);
}
}  // namespace

int32_t GuideNumber(const ForceGuideSequenceCfg& step, size_t index) {
  int32_t number = 0;
  return ParseNumber(step.GuideParam[index], number) ? number : 0;
}

bool ForceGuideCtrl::IsBattleCovered() {
  const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
  return top && top->ClassName() != "BattleMainUI";
}

bool ForceGuideCtrl::OnInit() {
  using L = IBattleLogicEvent_Event;
  using G = IGuideLogicEvent_Event;
  using Ctrl = ForceGuideCtrl;
  GameEvent::AddListener<&Ctrl::OnAwaitingItemChg>(L::OnAwaitingItemChg, this);
  GameEvent::AddListener<&Ctrl::OnLevelStageChg>(L::OnLevelStageChg, this);
  GameEvent::AddListener<&Ctrl::OnChip>(L::OnChipChange, this);
  GameEvent::AddListener<&Ctrl::OnChipBox>(L::OnDropChipBox, this);
  GameEvent::AddListener<&Ctrl::OnClickSpeed>(G::OnClickSpeed, this);
  GameEvent::AddListener<&Ctrl::OnClickSpawnMonster>(G::OnClickSpawnMonster, this);
  GameEvent::AddListener<&Ctrl::OnForceGuideDataChange>(ICommUI_Event::OnForceGuideDataChange, this);
  GameEvent::AddListener<&Ctrl::OnBattleWindowsClose>(IBattleUI_Event::CloseAllBattleUI, this);
  ForceGuideSys::OnGuideOpens.Add<&Ctrl::StartForceGuide>(this);
  ForceGuideSys::OnGuideIsOver.Add<&Ctrl::OnGuideIsOver>(this);
  BattleCoreSys::OnLeaveBattle.Add<&Ctrl::OnLeaveBattle>(this);
  BattleSys::OnStopBattle.Add<&Ctrl::OnStopBattle>(this);
  SetGuide(this);
  return true;
}

void ForceGuideCtrl::OnFixedUpdate() {
  const auto next = std::ranges::find_if_not(m_waitingStarts, &MustWait);
  if (next != m_waitingStarts.end()) StartEnterGuide(m_waitingStarts.extract(next).value());
  if (m_subCtrl) m_subCtrl->OnUpdate();
  for (auto& special : m_specCtrlList) special->Update();
}

void ForceGuideCtrl::OnRoleLogout() {
  Leave();
  m_waitWeakGuideID = 0;
  m_waitingStarts.clear();
  m_initSpecCtrlList = false;
  m_specCtrlList.clear();
}

// --- When a guide begins

void ForceGuideCtrl::OnLevelStageChg(bool) { StartWhenSeen(FORCE_GUIDE_OPEN_ENTER_LEVEL); }

// Several guides may wait until the battle is seen, and none takes the place of another: the guide for the first
// chips comes with that of the level, and without the latter the waves would never come.
void ForceGuideCtrl::StartWhenSeen(ForceGuideOpenType type) {
  if (!MustWait(type)) return StartEnterGuide(type);
  m_waitingStarts.insert(type);
}

void ForceGuideCtrl::StartEnterGuide(ForceGuideOpenType type) {
  BattleCoreSys& battle = ShownBattle();
  if (battle.IsVisitMode()) return;
  const int32_t guideID = Record().CheckStartGuide(type);
  if (type != FORCE_GUIDE_OPEN_ENTER_LEVEL) {
    m_mayStartWeakGuides |= guideID > 0;
    if (guideID > 0) StartWeakGuide(guideID);
    return;
  }
  if (guideID > 0) StartForceGuide(guideID);
  // The waves of such a level wait for the end of its guide. When none begins, the waves have to be started here.
  if (!m_isInForceGuide && IsBattleOfGuide()) battle.StartSpawn();
}

void ForceGuideCtrl::StartForceGuide(int32_t guideID) {
  if (m_curGuideID > 0) return;
  Begin(guideID);
  m_mayStartWeakGuides = true;
  SetInForceGuide(true);
  EnterStep(1);
  if (!m_curStep) Leave();  // the guide has no steps
}

void ForceGuideCtrl::StartWeakGuide(int32_t guideID) {
  if (!m_mayStartWeakGuides || Record().HavePassGuide(guideID)) return;
  if (m_isInForceGuide) {
    m_waitWeakGuideID = guideID;
    return;
  }
  const auto first = GuideTables().GetSequenceCfg(guideID, 1);
  if (!first) return;
  Begin(guideID);
  m_curStep = first;
  ShowStep();
}

// When a guide begins, the hand of a special guide makes room; it comes back afterwards.
void ForceGuideCtrl::Begin(int32_t guideID) {
  FreeUICtrl(m_curCtrlUIGuideId);
  m_curGuideID = guideID;
}

void ForceGuideCtrl::StartWaitingWeakGuide() {
  if (const int32_t guideID = std::exchange(m_waitWeakGuideID, 0); guideID > 0) StartWeakGuide(guideID);
}

void ForceGuideCtrl::SetInForceGuide(bool isOn) {
  if (std::exchange(m_isInForceGuide, isOn) && !isOn) ShownBattle().StartSpawn();
}

// --- Its steps

void ForceGuideCtrl::EnterStep(int32_t seqID) {
  m_curStep = GuideTables().GetSequenceCfg(m_curGuideID, seqID);
  if (m_curStep) DoSequenceAction();
}

void ForceGuideCtrl::DoSequenceAction() {
  // The preparation's clock stands still during the guide, and its button would bring no monsters: both are
  // hidden.
  if (m_curStep->SeqID == 1 && m_isInForceGuide && IsBattleOfGuide() && BattleHud::Open()) {
    BattleHud::Open()->ShowHideWaveBornNode(false);
    m_isHideWaveBornRoot = true;
  }
  EndSubCtrl();
  m_sequenceFinishTrigger.ClearRegisterEvent();
  const ForceGuideSequenceType type = TypeOf(m_curStep.Get());
  if (IsDrag(type)) {
    m_moveItemID = GuideNumber(*m_curStep, 0);
    m_moveGridIdx = GuideNumber(*m_curStep, 1);
    m_mergeLv = GuideNumber(*m_curStep, 2);
  }
  if (type == GUIDE_SEQUENCE_TYPE_PROGRAM_CTRL) {
    m_moveItemID = m_moveGridIdx = m_mergeLv = kAny;
    m_subCtrl = std::make_unique<ForceGuideSubCtrl>(GuideNumber(*m_curStep, 0));
    return;
  }
  if (type == GUIDE_SEQUENCE_TYPE_CUSTOM) {
    m_sequenceFinishTrigger.InitTrigger(static_cast<ForceGuideTriggerType>(GuideNumber(*m_curStep, 0)),
                                        Delegate<void()>::Of<&ForceGuideCtrl::OnCustomFinish>(this),
                                        std::string_view(m_curStep->GuideParam[1]));
  }
  ShowStep();
}

void ForceGuideCtrl::ShowStep() {
  if (Handle<ForceGuideUI> window = UISys::Mgr().GetWindow<ForceGuideUI>()) return window->Init(m_curStep);
  UISys::Mgr().ShowWindowAsync<ForceGuideUI>([this](Handle<ForceGuideUI> window) { window->Init(m_curStep); },
                                             true, false);
}

void ForceGuideCtrl::OnCustomFinish() {
  m_sequenceFinishTrigger.ClearRegisterEvent();
  DoNextSequence(-1);
}

void ForceGuideCtrl::DoNextSequence(int32_t nextSeqId) {
  if (nextSeqId == -1) nextSeqId = m_curStep ? m_curStep->NextSeqID : 0;
  nextSeqId == 0 ? FinishCurGuide() : EnterStep(nextSeqId);
}

void ForceGuideCtrl::FinishCurGuide() {
  const int32_t finished = m_curStep ? m_curStep->GuideID : 0;
  Leave();
  if (finished != 0) Record().FinishGuide(finished);
  StartWaitingWeakGuide();
}

void ForceGuideCtrl::SkipGuide(int32_t guideID) {
  if (m_curGuideID == guideID) Leave();
  const Ptr<const ForceGuideConfig> guide = GuideTables().GetGuideConfig(guideID);
  if (guide && !Record().HavePassGuide(guideID)) Record().PassGuideByGroupID(guide->GroupID);
  StartWaitingWeakGuide();
}

void ForceGuideCtrl::PutOffCurGuide() {
  Leave();
  StartWaitingWeakGuide();
}

void ForceGuideCtrl::OnGuideIsOver(int32_t guideID) {
  if (m_curGuideID == guideID) FinishCurGuide();
}

void ForceGuideCtrl::OnStopBattle() {
  if (m_isInForceGuide) SkipGuide(m_curGuideID);
}

// The guide ends: whatever it has hidden or held back is free again.
void ForceGuideCtrl::Leave() {
  const bool hadGuide = std::exchange(m_curGuideID, 0) > 0;
  if (std::exchange(m_isHideWaveBornRoot, false) && BattleHud::Open())
    BattleHud::Open()->ShowHideWaveBornNode(true);
  EndSubCtrl();
  m_sequenceFinishTrigger.ClearRegisterEvent();
  GameTimerMgr::Instance().DestroyTimer(m_updateTimer);
  m_curStep = nullptr;
  SetInForceGuide(false);
  if (hadGuide) UISys::Mgr().CloseWindow<ForceGuideUI>();
}

// A battle that is left ends its guide; the next time the guide begins anew.
void ForceGuideCtrl::OnLeaveBattle() {
  m_waitingStarts.clear();
  m_waitWeakGuideID = 0;
  Leave();
}

// A team may begin its battle while the farm is explained. The guide must be over before that battle is there, as
// its end lets the waves come.
void ForceGuideCtrl::OnBattleWindowsClose(bool isLeaving) {
  if (!isLeaving) OnLeaveBattle();
}

void ForceGuideCtrl::EndSubCtrl() { m_subCtrl = nullptr; }

void ForceGuideCtrl::OnClickSpeed() {
  if (m_curGuideID == kClickSpeed) DoNextSequence(-1);
}
void ForceGuideCtrl::OnClickSpawnMonster() {
  if (m_curGuideID == kClickSpawnMonster) DoNextSequence(-1);
}

// --- What the player does on the board

bool ForceGuideCtrl::CheckGuideMoveItem(const BattleCore::BattleItemData& item) {
  if (m_subCtrl) return true;
  const ForceGuideSequenceType type = TypeOf(m_curStep.Get());
  if (type == GUIDE_SEQUENCE_TYPE_DRAG_ITEM) return item.ItemID == m_moveItemID;
  return type == GUIDE_SEQUENCE_TYPE_DRAG_GRID && !item.IsPlant();
}

bool ForceGuideCtrl::CheckMoveItemGridVaild(int32_t itemID, int32_t gridIdx) {
  if (!m_curStep) return false;
  if (m_moveItemID == kAny || m_moveGridIdx == kAny) return true;
  return gridIdx == m_moveGridIdx && itemID == m_moveItemID;
}

void ForceGuideCtrl::OnAwaitingItemChg(bool) {
  if (m_isInForceGuide && IsStepDone()) DoNextSequence(-1);
}

bool ForceGuideCtrl::IsStepDone() const {
  const BattleCore::BattlePlayer* player = ShownBattle().GetCurBattlePlayer();
  const auto* cell = player ? player->m_mapGridMgr->GetGridDataByGridIdx(m_moveGridIdx) : nullptr;
  if (!cell) return false;
  const ForceGuideSequenceType type = TypeOf(m_curStep.Get());
  if (type == GUIDE_SEQUENCE_TYPE_DRAG_GRID) return cell->IsUnlock;
  return type == GUIDE_SEQUENCE_TYPE_DRAG_ITEM && m_mergeLv > 0 && cell->LinkPlantEntity &&
         cell->LinkPlantEntity->MergeLv() == m_mergeLv;
}

// The hand hides while the player drags, and comes back when he has let go in the wrong place.
void ForceGuideCtrl::OnBagItemDrag(bool isBack) {
  constexpr float kDelay = 0.3f;
  if (m_subCtrl) return;
  if (!isBack) {
    if (Handle<ForceGuideUI> window = UISys::Mgr().GetWindow<ForceGuideUI>()) window->HideArrow();
    return;
  }
  GameTimerMgr::Instance().DestroyTimer(m_updateTimer);
  m_updateTimer = GameTimerMgr::Instance().CreateOnceTimer(
      "OnBagItemChange", kDelay, GameTimerAction::Of<&ForceGuideCtrl::ShowHandAgain>(this));
}
void ForceGuideCtrl::ShowHandAgain() {
  if (Handle<ForceGuideUI> window = UISys::Mgr().GetWindow<ForceGuideUI>()) window->CheckReStartShowArrow();
}

// --- Special guides

// The special guides are made once for each login.
void ForceGuideCtrl::OnForceGuideDataChange() {
  if (std::exchange(m_initSpecCtrlList, true)) return;
  for (SpecGuideID id : kSpecialGuides) {
    if (Record().CheckGuidePassByGroupID(static_cast<int32_t>(id))) continue;
    m_specCtrlList.push_back(std::make_unique<SpecialGuide>(id));
  }
}

bool ForceGuideCtrl::TryGetUICtrl(SpecGuideID id) {
  if (m_curCtrlUIGuideId != SpecGuideID::None || m_curGuideID > 0) return false;
  m_curCtrlUIGuideId = id;
  return true;
}
void ForceGuideCtrl::FreeUICtrl(SpecGuideID id) {
  if (id == SpecGuideID::None || m_curCtrlUIGuideId != id) return;
  m_curCtrlUIGuideId = SpecGuideID::None;
  UISys::Mgr().CloseWindow<ForceGuideUI>();
}

void InGame_guide() {
  RegisterGuideWindows();
  AddSystem<ForceGuideCtrl>();
  Features().IsGuided = [] { return ForceGuide().IsInForceGuide(); };
  ClientGm::Instance().RegGmCmd("StartGuide", [](const ClientGm::Words& words) {
    int32_t guideID = 0;
    if (!words.empty() && ParseNumber(words[0], guideID)) ForceGuide().StartForceGuide(guideID);
  });
}
