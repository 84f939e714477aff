#include "features/farm/figures/visitor.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "config/rows/home_farm.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "features/farm/figures/place_in_order.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "ui/farm/farm_figure.h"

using ResDef::HomeConstantType;

namespace {
const Vec3 kStart{10, -236, 0};
float WalkSpeed() { return FarmConstant(HomeConstantType::FARM_PARAM_TYPE_ROLE_NPC_SPEED); }
}  // namespace

void HomeRoleNPCVisitWidget::RegisterEvent() {
  AddUIEvent<&HomeRoleNPCVisitWidget::OnWork>(IHomeUI_Event::PlayRoleNPCAnim);
  AddUIEvent<&HomeRoleNPCVisitWidget::OnFound>(IHomeUI_Event::OnStealCropBeCatched);
  AddUIEvent<&HomeRoleNPCVisitWidget::OnFight>(IHomeUI_Event::OnStealCropEnterPKStage);
  AddUIEvent<&HomeRoleNPCVisitWidget::OnStealEnd>(IHomeUI_Event::ForceRoleBackToIdle);
}

void HomeRoleNPCVisitWidget::InitWidget(uint64_t roleID, HomeEnterPlayerFarmType enterType, FootPrint onStep) {
  const bool isOtherFarm = std::exchange(m_roleID, roleID) != roleID;
  m_enterType = enterType;
  m_onStep = std::move(onStep);
  const bool isThere = roleID != 0 && enterType != HomeEnterPlayerFarmType::None && !HomeData().IsSelfArrested();
  if (!isThere) {
    Rest();
    return Show(false);
  }
  Show(true);
  if (isOtherFarm) {
    Rest();
    GoToStart();
  }
  Dress();
}

void HomeRoleNPCVisitWidget::GoToStart() {
  m_go->SetPosition(kStart);
  PlaceInOrder(*m_go);
}

void HomeRoleNPCVisitWidget::Dress() {
  SetPace(WalkSpeed());
  Wear(IsThief() ? ThiefFigure() : OwnFarmFigure(), m_tfModel);
  if (IsGoing() || m_work != Kind::None || !Figure()) return;
  Figure()->ChangeSpineMirror(false);
  Act("idle2");
}

void HomeRoleNPCVisitWidget::OnUpdate() {
  FarmWalker::OnUpdate();
  if (IsGoing()) PlaceInOrder(*m_go);
  LeavePrints();
}

void HomeRoleNPCVisitWidget::Rest() {
  EndTimer(m_timer);
  EndTimer(m_hopTimer);
  Stop();
  if (const Kind work = std::exchange(m_work, Kind::None); work != Kind::None)
    GameEvent::Get<IHomeUI>().OnRoleOperAnimEnd(work);
}

// --- Work

void HomeRoleNPCVisitWidget::OnWork(Kind kind, int32_t land, Vec3 place) {
  if (m_roleID == 0 || m_work != Kind::None) return;
  m_work = kind;
  if (!Visible() || !m_go->Active() || !Figure()) {
    GameEvent::Get<IHomeUI>().OnRoleMoveToLandPos(kind);
    GameEvent::Get<IHomeUI>().OnRoleOperAnimStart(kind, land);
    return Rest();
  }
  EndTimer(m_timer);
  m_land = m_go->Parent()->World().Inverse(place);
  GoTo(m_land, FarmConstant(HomeConstantType::FARM_PARAM_TYPE_ROLE_NPC_MOVE_TO_LAND_SPEED),
       Delegate<void(bool)>::Fn(this, [this](bool) { Arrive(); }));
}

void HomeRoleNPCVisitWidget::Arrive() {
  Figure()->ChangeSpineMirror(false);
  const Kind work = m_work;
  if (work == Kind::Steal) Steal();
  GameEvent::Get<IHomeUI>().OnRoleMoveToLandPos(work);
  if (work == Kind::Steal) return;
  const std::string_view clip = work == Kind::Assist ? "jiaoshui" : work == Kind::OneKeyAssist ? "jiaoshui2" : "";
  const float seconds = clip.empty() ? 0 : Figure()->GetSpineAnimationDuration(clip);
  if (seconds <= 0) return EndWork();
  Act(clip);
  m_timer = After<&HomeRoleNPCVisitWidget::EndWork>("HomeRoleNPCWidgetVisitOperTimer", seconds);
}

void HomeRoleNPCVisitWidget::EndWork() {
  const Kind work = std::exchange(m_work, Kind::None);
  Act(IsThief() ? "idle2" : "idle");
  m_timer = After<&HomeRoleNPCVisitWidget::WalkBack>(
      "HomeVisitRoleOperEndStayTimer", FarmConstant(HomeConstantType::FARM_PARAM_TYPE_ROLE_OPER_END_STAY_TIME));
  GameEvent::Get<IHomeUI>().OnRoleOperAnimEnd(work);
}

void HomeRoleNPCVisitWidget::WalkBack() {
  GoTo(kStart, WalkSpeed(), Delegate<void(bool)>::Fn(this, [this](bool) {
         if (!Figure()) return;
         Figure()->ChangeSpineMirror(false);
         Act(IsThief() ? "idle2" : "idle");
       }));
}

// --- Stealing

void HomeRoleNPCVisitWidget::Steal() {
  constexpr float kHop = 0.5f;
  m_spot = 0;
  m_goTextName->SetActive(false);
  Act("toucai");
  m_hopTimer = Every<&HomeRoleNPCVisitWidget::Hop>("HomeRoleVisitWidgetStealChangePosTimer", kHop);
}

// The thief hops round the crop: in front of it, below, and on its other side.
void HomeRoleNPCVisitWidget::Hop() {
  const Vec3 kSpots[] = {{0, 0, 0}, {-50, -80, 0}, {-140, 0, 0}};
  if (!Figure()) return;
  m_spot = (m_spot + 1) % std::ssize(kSpots);
  Act(m_spot == 1 ? "toucai2" : "toucai");
  Figure()->ChangeSpineMirror(m_spot == 2);
  m_go->SetPosition(m_land + kSpots[m_spot]);
  PlaceInOrder(*m_go);
}

void HomeRoleNPCVisitWidget::OnFound() {
  if (m_work != Kind::Steal) return;
  EndTimer(m_hopTimer);
  m_spot = 0;
  Hop();  // to the place where he is seen best
  Act("beifaxian");
}
void HomeRoleNPCVisitWidget::OnFight() {
  if (m_work == Kind::Steal) Act("idle2");
}

void HomeRoleNPCVisitWidget::OnStealEnd() {
  m_work = Kind::None;  // the lands have ended the work
  Rest();
  m_goTextName->SetActive(true);
  if (!HomeData().IsSelfArrested()) return WalkBack();
  GoToStart();
  Show(false);
}

// --- Footprints

void HomeRoleNPCVisitWidget::LeavePrints() {
  constexpr float kStep = 10, kFoot = 7;
  const Vec3 way = m_go->Position() - m_lastStep;
  if (!m_onStep || std::hypot(way.x, way.y) <= kStep) return;
  m_lastStep = m_go->Position();
  if (way.x == 0 || way.y == 0) return;
  // Left and right of the way, one after the other.
  const float side = std::exchange(m_isRightFoot, !m_isRightFoot) ? 1.0f : -1.0f;
  const Vec3 foot(way.y > 0 ? kFoot : -kFoot, way.x > 0 ? -kFoot : kFoot);
  m_onStep(m_go->Parent()->World().Point(m_lastStep + foot * side));
}

void FootPrints::Show(Vec3 place) {
  constexpr float kSeconds = 2.5f;
  auto free =
      std::find_if(m_prints.begin(), m_prints.end(), [](const auto& print) { return !print->ActiveSelf(); });
  if (free == m_prints.end()) {
    Node* print = m_itemFootPrint->Clone(m_go.Get());
    free = m_prints.insert(m_prints.end(), Handle<Node>(print));
  }
  Node* print = free->Get();
  print->SetActive(true);
  print->SetWorldPosition(place);
  Image* image = print->Get<Image>();
  image->Tint.a = 255;
  Tween::Fade(image, 0, kSeconds)
      .Done(Delegate<void()>::Fn(this, [print = *free] { print->SetActive(false); }))
      .Start();
}

void FootPrints::Clear() {
  for (const Handle<Node>& print : m_prints) {
    Tween::Cancel(print.Get());
    print->SetActive(false);
  }
}
