/*
 * Points a hand at one button of the main screen for as long as that button's red point is on. The
 * events end in OnRedPoint, which decides whether the guide may show and keeps the way to find the
 * button; TakeWindow then claims the guide window and places the hand. Update retries a claim that
 * failed and hides the window while the button is out of sight. A window is touched only while
 * ForceGuide() grants it to this guide's number, and LeaveWindow gives it back.
 */
#include "features/main/guide/special_guides.h"

#include "client/guide/force_guide_sys.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "features/main/guide/force_guide_ui.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

using E = IGuideLogicEvent_Event;

SpecialGuide::SpecialGuide(SpecGuideID id) : m_id(id) {
  const auto hear = [this](auto redPoint, auto click) {
    m_heard = {GameEvent::AddListener<&SpecialGuide::OnRedPoint>(redPoint, this),
               GameEvent::AddListener<&SpecialGuide::OnClick>(click, this)};
  };
  switch (id) {
    case SpecGuideID::ChapterBox:
      // This event hands over a Button instead of a Node, so it goes through OnButton, which
      // adapts it for OnRedPoint.
      m_heard = {GameEvent::AddListener<&SpecialGuide::OnButton>(E::OnChapterRewardRedPointStateChg, this),
                 GameEvent::AddListener<&SpecialGuide::OnClick>(E::OnClickChapterRewardBtn, this)};
      break;
    case SpecGuideID::TaskReward: hear(E::OnTaskRewardRedPointStateChg, E::OnClickTaskRewardBtn); break;
    case SpecGuideID::FreeSummon: hear(E::OnSummonRedPointStateChg, E::OnClickSummonBtn); break;
    case SpecGuideID::LvUpPlant: hear(E::OnLvUpPlantStateChg, E::OnClickPlantPage); break;
    case SpecGuideID::None: break;
  }
}

SpecialGuide::~SpecialGuide() {
  LeaveWindow();
  // The listeners hold a plain pointer to this guide, so they must go before it does.
  for (EventLink link : m_heard) GameEvent::RemoveListener(link);
}

bool SpecialGuide::IsPassed() const {
  const ForceGuideSys& record = ForceGuideSys::Instance();
  const auto group = static_cast<int32_t>(m_id);
  return m_id == SpecGuideID::ChapterBox ? record.HavePassGuide(group) : record.CheckGuidePassByGroupID(group);
}

void SpecialGuide::OnButton(bool isRed, Delegate<Handle<Button>()> target) {
  if (!target) return OnRedPoint(false, {});
  // The button is looked up anew at each call, and a missing one gives a null node instead of a
  // stale one.
  OnRedPoint(isRed, FindTarget::Fn(&ForceGuide(), [target]() -> Handle<Node> {
               const Handle<Button> button = target();
               return button ? button->GetNode() : nullptr;
             }));
}

void SpecialGuide::OnRedPoint(bool isRed, FindTarget target) {
  if (m_isDone) return;
  const bool isOpen = FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_4_OUTSIDE_GUIDE);
  // The target is asked last, only if the other conditions hold.
  const Handle<Node> button = isRed && isOpen && !IsPassed() && target ? target() : nullptr;
  m_canShowGuide = button && button->Active();
  if (!m_canShowGuide) return LeaveWindow();
  // Has to be stored before TakeWindow, as PlaceHand calls it.
  m_getTarget = std::move(target);
  TakeWindow();
}

// A player who has tapped the button needs no hand there any more, even if the hand pointed elsewhere.
void SpecialGuide::OnClick() {
  // A tap while no guide may show doesn't count as passing it.
  if (!m_canShowGuide) return;
  m_isDone = true;
  ForceGuideSys::Instance().PassGuideByGroupID(static_cast<int32_t>(m_id));
  LeaveWindow();
}

void SpecialGuide::TakeWindow() {
  if (!ForceGuide().TryGetUICtrl(m_id)) return;
  m_isSeen = true;
  UISys::Mgr().ShowWindowAsync<ForceGuideUI>({}, false, false);
  PlaceHand();
}

void SpecialGuide::LeaveWindow() { ForceGuide().FreeUICtrl(m_id); }

void SpecialGuide::PlaceHand() {
  const Handle<ForceGuideUI> window = UISys::Mgr().GetWindow<ForceGuideUI>();
  const Handle<Node> target = m_getTarget();
  if (!window || !target) return;
  // The tab of plants lies at the lower edge: a hand from below wouldn't be seen there.
  const Vec3 beside = m_id == SpecGuideID::FreeSummon  ? Vec3{-1, 0.8f, 0}
                      : m_id == SpecGuideID::LvUpPlant ? Vec3{0.5f, 1, 0}
                                                       : Vec3{};
  window->InitCtrlByOther();
  window->JustGuideClick(*target, beside);
}

void SpecialGuide::Update() {
  if (!ForceGuide().HasUICtrl(m_id)) {
    // This is the second chance after another guide held the window. m_canShowGuide stays true
    // after the tap, so m_isDone has to be asked too.
    if (m_canShowGuide && !m_isDone) TakeWindow();
    return;
  }
  // The button itself may go for a while, as that of the boxes does on a page without a chapter.
  const Handle<Node> target = m_getTarget();
  const bool isSeen = UISys::Mgr().IsGameMainInTop() && !Features().IsMainMenuOpen() && target && target->Active();
  // Stores the new state and goes on only if it differs from the old one, so the window isn't
  // switched at each update.
  if (std::exchange(m_isSeen, isSeen) == isSeen) return;
  const Handle<ForceGuideUI> window = UISys::Mgr().GetWindow<ForceGuideUI>();
  if (!window) return;
  window->m_go->SetActive(isSeen);
  if (isSeen) PlaceHand();
}
