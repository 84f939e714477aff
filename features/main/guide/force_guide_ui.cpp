#include "features/main/guide/force_guide_ui.h"

#include <cmath>

#include "base/number.h"
#include "client/guide/guide_targets.h"
#include "core/time/game_time.h"
#include "engine/motion/tween.h"
#include "engine/ui/camera.h"
#include "engine/ui/canvas.h"
#include "features/battle/merge_board/merge_item.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/tables/common_effect_id.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/window/ui_sys.h"

using enum ResDef::ForceGuideSequenceType;
using enum ResDef::ForceGuideSequenceMaskType;
using enum ResDef::ForceGuideArrowType;

namespace {
constexpr float kPress = 0.4f, kWay = 1, kPressed = 0.7f;

MergeBoard* Board() { return BattleHud::Open() ? BattleHud::Open()->Board() : nullptr; }

bool IsSamePlace(Vec3 a, Vec3 b) {
  const Vec3 way = a - b;
  return Dot(way, way) < 1e-10f;
}
}  // namespace

Vec3 MiddleOf(const Node& node) {
  Vec3 corners[4];
  node.WorldCorners(corners);
  return (corners[0] + corners[2]) * 0.5f;
}

void ForceGuideUI::OnCreate() {
  constexpr bool kReverse = true, kBottom = true;
  SetFit(m_rectCtrl, kReverse, 0, kBottom, 0);
  m_rectContainer->GetOrAdd<CanvasGroup>().BlocksTaps = false;
}

void ForceGuideUI::OnDestroy() {
  StopHand();
  EndStep();
}

// --- The step

void ForceGuideUI::Init(Step step) {
  if (!step) return;
  EndStep();
  ShowsNews();
  CreateMask({}, 0, 0, false);
  m_curCfg = step;
  m_rectTipsNode->SetActive(!step->TipText.empty());
  m_textTips->SetText(step->TipText);
  Rect& tip = *m_rectTipsNode->GetRect();
  tip.SizeDelta = {static_cast<float>(step->TipWidth), static_cast<float>(step->TipHeight)};
  tip.Anchored = {step->TipPosX, step->TipPosY * UISys::DesignSceneScale};
  UISpriteHelper::SetSprite(m_imgIconLeft, step->TipImage.empty() ? "xsyd_nvzhu" : step->TipImage);
  HideArrow();
  m_btnNextSeq->SetActive(false);
  m_rectMaskNode->SetActive(!IsWeak());
  m_btnSkip->SetActive(true);
  constexpr float kInterval = 0.1f;  // in real time: skills that are offered below may stop the battle
  m_delayCheckTargetTimer = EveryReal<&ForceGuideUI::StarForceGuide>("m_delayCheckTargetTimer", kInterval);
}

void ForceGuideUI::InitCtrlByOther() {
  EndStep();
  CreateMask({}, 0, 0, false);
  HideArrow();
  for (Handle<Node> part : {m_rectTipsNode, m_rectMaskNode}) part->SetActive(false);
  m_btnNextSeq->SetActive(false);
  m_btnSkip->SetActive(false);
}

bool ForceGuideUI::IsWeak() const {
  return m_curCfg && m_curCfg->GuideType == ToInt(GUIDE_SEQUENCE_TYPE_WEAK_GRID);
}

// A guide that only points hides while something lies above the battle, and has its whole time afterwards. Any
// other one hides while a window lies between it and what it points at, for the player could touch neither.
void ForceGuideUI::MakeRoom() {
  const bool onlyPoints = IsWeak() || ForceGuide().IsSubCtrl();
  const bool isSeen = IsSeen();
  if (isSeen != (onlyPoints ? ForceGuideCtrl::IsBattleCovered() : IsCutOff())) return;
  ShowAll(!isSeen);
  if (!onlyPoints) return;
  EndTimer(m_createWeakgridTimer);
  m_bInit = false;
}
bool ForceGuideUI::IsCutOff() {
  const Node* node = WantsTouch() ? m_dimgMask->Hole.Get() : nullptr;
  const Handle<UIWindow> top = node ? UISys::Mgr().GetWindowInReach() : nullptr;
  if (!top) return false;
  if (top->SortingOrder() > SortingOrder()) return !IsSeen();  // nothing changes below the player's window
  while (node && node != top->m_go.Get()) node = node->Parent();
  return !node;
}
bool ForceGuideUI::WantsTouch() const { return !m_btnNextSeq->GetNode()->ActiveSelf(); }  // else he reads on
bool ForceGuideUI::IsSeen() { return m_go->GetOrAdd<CanvasGroup>().Alpha > 0; }
void ForceGuideUI::ShowAll(bool isOn) {
  CanvasGroup& all = m_go->GetOrAdd<CanvasGroup>();
  all.Alpha = isOn ? 1 : 0;
  all.BlocksTaps = isOn;
}

// Ends everything that the step has shown, so that nothing of it reaches into the next one.
void ForceGuideUI::EndStep() {
  ShowAll(true);
  EndTimer(m_delayCheckTargetTimer);
  EndTimer(m_createWeakgridTimer);
  ForgetTarget();
  if (m_effectGuideCircle) m_effectGuideCircle->SetActive(false);
  m_dimgMask->Hole = nullptr;
  m_curCfg = nullptr;
  m_bInit = false;
}
void ForceGuideUI::ForgetTarget() {
  WaitForTapOn(nullptr);
  m_target = nullptr;
}
void ForceGuideUI::WaitForTapOn(Node* target) {
  if (m_waits) m_waits->OnClick.Remove<&ForceGuideUI::DoNextGuideSequence>(this);
  m_waits = target ? target->Get<Button>() : nullptr;
  if (m_waits) m_waits->OnClick.Add<&ForceGuideUI::DoNextGuideSequence>(this);
}

void ForceGuideUI::StarForceGuide() {
  // Once the monsters come there is no button to begin earlier.
  if (IsWeak() && !ForceGuideCtrl::IsBattleCovered() && FindTarget() && !m_target->Active())
    return ForceGuide().PutOffCurGuide();
  // The button that the step needs has only come now, or its window was closed and is back.
  if (m_bInit && !m_target && m_curCfg->GuideType == ToInt(GUIDE_SEQUENCE_TYPE_CLICK_BTN) && FindTarget())
    m_bInit = false;
  if (!m_bInit && !BeginStep()) return;
  if (!ShowMask()) return;
  if (m_curCfg->ArrowType == ToInt(FORCE_GUIDE_ARROW_NONE)) HideArrow();
  if (m_curCfg->ArrowType == ToInt(FORCE_GUIDE_ARROW_MASK) ||
      m_curCfg->ArrowType == ToInt(FORCE_GUIDE_ARROW_MOVE)) {
    m_isMove = m_curCfg->ArrowType == ToInt(FORCE_GUIDE_ARROW_MOVE);
    StartShowArrow();
  }
  m_bInit = true;
}

// False while the window that the step points into isn't open: then the step is tried again.
bool ForceGuideUI::BeginStep() {
  m_btnNextSeq->SetActive(m_curCfg->GuideType == ToInt(GUIDE_SEQUENCE_TYPE_NORMAL));
  const bool isWeak = IsWeak();
  if (isWeak && ForceGuideCtrl::IsBattleCovered()) return false;
  if (!isWeak && m_curCfg->GuideType != ToInt(GUIDE_SEQUENCE_TYPE_CLICK_BTN)) return true;
  if (!UISys::Mgr().GetUIWindowByType(m_curCfg->GuideParam[0])) return false;
  Node* target = FindTarget();
  if (target) m_startPos = MiddleOf(*target);
  WaitForTapOn(target);
  if (isWeak) {
    constexpr float kShown = 5;
    ShowCircle();
    m_createWeakgridTimer = AfterReal<&ForceGuideUI::OnClickNextSeqBtn>("m_createWeakgridTimer", kShown);
    return true;
  }
  if (target && GuideNumber(*m_curCfg, 2) == 1) ShowCircle();
  return true;
}

// The node that the step names is searched once; then the hand follows it.
Node* ForceGuideUI::FindTarget() {
  if (m_target) return m_target.Get();
  const UIWindow* window = UISys::Mgr().GetUIWindowByType(m_curCfg->GuideParam[0]);
  m_target = window ? window->m_go->FindBelow(m_curCfg->GuideParam[1]) : nullptr;
  return m_target.Get();
}

void ForceGuideUI::ShowCircle() {
  if (!m_effectGuideCircle) m_effectGuideCircle = CreateUIEffect(EffectBattleGuideCircle, m_tfEffect);
  if (!m_effectGuideCircle) return;
  m_effectGuideCircle->SetActive(true);
  const Handle<Node> circle = m_effectGuideCircle->m_GoObj();
  circle->SetWorldPosition(m_startPos);
  // The circle is as large as what it surrounds, with some room.
  constexpr float kRoom = 40;
  Node* wide = circle->Find("Wide");
  if (wide && m_target) wide->GetRect()->SizeDelta = m_target->Size() + Vec2{kRoom, kRoom};
}

void ForceGuideUI::DoNextGuideSequence() {
  ForgetTarget();
  ForceGuide().DoNextSequence(-1);
}

// Shows the dark around the target. False when the step has nothing else to do now.
bool ForceGuideUI::ShowMask() {
  const auto width = static_cast<float>(m_curCfg->MaskWidth), height = static_cast<float>(m_curCfg->MaskHeight);
  switch (static_cast<ResDef::ForceGuideSequenceMaskType>(m_curCfg->MaskType)) {
    case FORCE_GUIDE_SEQUENCE_MASK_NONE: m_rectMaskNode->SetActive(false); return true;
    case FORCE_GUIDE_SEQUENCE_MASK_BTN: return ShowTarget(FindTarget(), width, height);
    case FORCE_GUIDE_SEQUENCE_MASK_POS: {
      const Vec2 place{static_cast<float>(m_curCfg->MaskParam[0]), static_cast<float>(m_curCfg->MaskParam[1])};
      if (m_bInit && place == m_targetPos) return false;
      CreateMask(place, height, width, true);
      return true;
    }
    case FORCE_GUIDE_SEQUENCE_MASK_CUSTOM: return ShowCustomTarget();
    case FORCE_GUIDE_SEQUENCE_MASK_ITEM: break;
  }
  return true;
}

// For targets that can't be named by a window and a node, such as a land of the farm.
bool ForceGuideUI::ShowCustomTarget() {
  if (m_curCfg->GuideType != ToInt(GUIDE_SEQUENCE_TYPE_CUSTOM)) return true;
  const auto trigger = static_cast<ForceGuideTriggerType>(GuideNumber(*m_curCfg, 0));
  const Handle<Node> target = GuideTarget(trigger, m_curCfg->GuideParam[1]);
  const auto width = static_cast<float>(m_curCfg->MaskWidth), height = static_cast<float>(m_curCfg->MaskHeight);
  const bool isCard = trigger == ForceGuideTriggerType::SELECT_HOMEDECORATION_ITEM;
  return isCard ? ShowTarget(target.Get(), height, width) : ShowTarget(target.Get(), width, height);
}

// What the player shall touch may still come. If it was there, he has found a way elsewhere, where he could touch
// nothing: he is taught when he comes back.
bool ForceGuideUI::ShowTarget(Node* target, float width, float height) {
  const bool isThere = target && target->Active();
  if (isThere) OpenHoleAt(*target, width, height);
  if (!isThere && m_bInit && WantsTouch() && !IsCutOff()) ForceGuide().PutOffCurGuide();
  return isThere;
}

// --- The hole

void ForceGuideUI::OpenHoleAt(Node& target, float width, float height) {
  m_dimgMask->Hole = &target;
  const Vec3 place = MiddleOf(target);
  if (m_bInit && m_width.wanted > 0 && IsSamePlace(place, m_startPos)) return;
  m_startPos = place;
  const Vec2 screen = UISys::Mgr().GetCamera()->WorldToScreen(place);
  CreateMask(ScreenToLocal(*m_rectMaskNode, screen), width, height, true);
}

void ForceGuideUI::CreateMask(Vec2 place, float width, float height, bool tween) {
  constexpr float kOpens = 1000;
  const bool isRound = !m_curCfg || m_curCfg->MaskShapeType == 0;
  m_imgHole->SetSprite(isRound ? "hole_round" : "hole_box");
  m_targetPos = place;
  m_tweenMask = tween && width != 0 && height != 0;
  m_width = {.now = m_tweenMask ? kOpens : width, .wanted = width};
  m_height = {.now = m_tweenMask ? kOpens : height, .wanted = height};
  DrawHole(m_tweenMask ? 0 : width, m_tweenMask ? 0 : height);
}

// Draws the dark around the hole in four pieces.
void ForceGuideUI::DrawHole(float width, float height) {
  constexpr float kFar = 3000;
  const Vec2 half = Vec2{width, height} * 0.5f;
  const Vec2 low = m_targetPos - half, high = m_targetPos + half;
  const auto cover = [](Handle<Image> piece, Vec2 from, Vec2 to) {
    piece->GetNode()->GetRect()->SetOffsets(from, to);
  };
  cover(m_imgLeft, {-kFar, -kFar}, {low.x, kFar});
  cover(m_imgRight, {high.x, -kFar}, {kFar, kFar});
  cover(m_imgBelow, {low.x, -kFar}, {high.x, low.y});
  cover(m_imgAbove, {low.x, high.y}, {high.x, kFar});
  cover(m_imgHole, low, high);
}

// The hole closes fast at first, and gently at its end.
void ForceGuideUI::Closing::Step(float seconds) {
  constexpr float kSmoothTime = 0.3f;
  const float omega = 2 / kSmoothTime, x = omega * seconds;
  const float rest = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  const float way = now - wanted, pull = (speed + omega * way) * seconds;
  speed = (speed - omega * pull) * rest;
  now = wanted + (way + pull) * rest;
}

void ForceGuideUI::OnUpdate() {
  MakeRoom();
  if (m_pointsAt) m_tfArrow->SetWorldPosition(MiddleOf(*m_pointsAt) + m_beside);
  if (m_target && m_effectGuideCircle) m_effectGuideCircle->m_GoObj()->SetWorldPosition(MiddleOf(*m_target));
  if (!m_tweenMask) return;
  const float before = m_width.now;
  m_width.Step(GameTime::unscaledDeltaTime);
  m_height.Step(GameTime::unscaledDeltaTime);
  m_tweenMask = std::abs(m_width.now - before) > 1e-6f * std::max(m_width.now, before);
  DrawHole(m_width.now, m_height.now);
}

// --- The hand

void ForceGuideUI::StartShowArrow() {
  const bool isDrag = m_curCfg && (m_curCfg->GuideType == ToInt(GUIDE_SEQUENCE_TYPE_DRAG_ITEM) ||
                                   m_curCfg->GuideType == ToInt(GUIDE_SEQUENCE_TYPE_DRAG_GRID));
  if (isDrag && Board()) {
    m_endPos = Board()->GetMoveGridPosByItemID(ForceGuide().MoveGridIdx());
    if (Handle<BattleMergeUIItem> item = Board()->GetItemByID(static_cast<uint32_t>(ForceGuide().MoveItemID()))) {
      item->SetGuideItem(SortingOrder());
      m_startPos = item->m_go->WorldPosition();
      // The items may still move to their places, and the hand goes with its own.
      m_pointsAt = item->m_go;
      m_beside = {};
      // An item that is larger than a cell is held in its middle.
      const UISys& ui = UISys::Instance();
      m_endPos = ui.ConvertToUISpace(ui.ConvertFromUISpace(m_endPos) + item->GetWorldCenterOffset());
    }
  }
  ShowArrowAt(m_startPos);
  SetArrowClickDown();
}

void ForceGuideUI::StopHand() {
  Tween::Cancel(m_tfArrow.Get());
  Tween::Cancel(m_goArrow.Get());
}
void ForceGuideUI::ShowArrowAt(Vec3 place) {
  StopHand();
  m_tfArrow->SetActive(true);
  m_tfArrow->SetWorldPosition(place);
  m_tfArrow->Rotation = {};
  m_goArrow->Scale = {1, 1, 1};
}
void ForceGuideUI::HideArrow() {
  m_pointsAt = nullptr;
  m_isArrowMoving = false;
  m_tfArrow->SetActive(false);
  StopHand();
}
void ForceGuideUI::CheckReStartShowArrow() {
  if (m_curCfg && m_curCfg->DragStop != 0 && m_curCfg->ArrowType != ToInt(FORCE_GUIDE_ARROW_NONE))
    StartShowArrow();
}

void ForceGuideUI::SetArrowClickDown() {
  const auto then = m_isMove ? Delegate<void()>::Of<&ForceGuideUI::SetArrowMove>(this)
                             : Delegate<void()>::Of<&ForceGuideUI::SetArrowClickUp>(this);
  Tween::Scale(m_goArrow.Get(), {kPressed, kPressed, kPressed}, kPress).Done(then).Start();
}
void ForceGuideUI::SetArrowMove() {
  m_pointsAt = nullptr;
  Tween::Move(m_tfArrow.Get(), m_endPos, kWay)
      .Done(Delegate<void()>::Of<&ForceGuideUI::SetArrowClickUp>(this))
      .Start();
}
void ForceGuideUI::SetArrowClickUp() {
  Tween::Scale(m_goArrow.Get(), {1, 1, 1}, kPress)
      .Done(Delegate<void()>::Of<&ForceGuideUI::StartShowArrow>(this))
      .Start();
}

void ForceGuideUI::JustGuideClick(Node& target, Vec3 beside) {
  constexpr float kFingertip = 0.2f, kDegrees = 57.29578f;
  constexpr float kUpright = -68;  // where the hand lies, seen from its fingertip
  m_pointsAt = &target;
  m_beside = beside * kFingertip;
  ShowArrowAt(MiddleOf(target) + m_beside);
  if (Dot(beside, beside) > 0) {
    m_tfArrow->Rotation = Quat::FromEuler({0, 0, std::atan2(beside.y, beside.x) * kDegrees - kUpright});
  }
  Tween::Scale(m_goArrow.Get(), {kPressed, kPressed, kPressed}, kPress).PingPong().Start();
}

void ForceGuideUI::JustGuideMoveArrow(Vec3 startPos, Vec3 endPos, bool chgImmediately) {
  m_startPos = startPos;
  m_endPos = endPos;
  if (std::exchange(m_isArrowMoving, true) && !chgImmediately) return;
  MoveAgain();
}
void ForceGuideUI::MoveAgain() {
  ShowArrowAt(m_startPos);
  Tween::Move(m_tfArrow.Get(), m_endPos, kWay).Done(Delegate<void()>::Of<&ForceGuideUI::MoveAgain>(this)).Start();
}

// --- Buttons

void ForceGuideUI::OnClickNextSeqBtn() { ForceGuide().DoNextSequence(-1); }

void ForceGuideUI::OnClickSkipBtn() {
  constexpr int32_t kSkip = 21001099;
  auto question = MakeQuestion(G::R(kSkip), G::R(texts::kNotice));
  // Another guide may have begun by the time the player answers.
  question->BtnAction[1] =
      Delegate<void()>::Fn(&ForceGuide(), [asked = m_curCfg->GuideID] { ForceGuide().SkipGuide(asked); });
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
}
