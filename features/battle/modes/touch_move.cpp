#include "features/battle/modes/touch_move.h"

#include <cmath>

#include "battle/level/battle_level_logic.h"
#include "client/battle/control/in_put_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "core/package/mini_game_lib.h"
#include "engine/ui/event_trigger.h"
#include "engine/ui/keys.h"
#include "engine/ui/pointer.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/text/time_util.h"

static bool IsZero(Vec2 way) { return way.x == 0 && way.y == 0; }

void BattleTouchMove::OnCreate() {
  EventTrigger& touch = *m_rectTouch->Get<EventTrigger>();
  touch.FollowsPress = true;
  touch.Down.Add<&BattleTouchMove::OnPointDown>(this);
  touch.Drag.Add<&BattleTouchMove::OnDrag>(this);
  touch.Up.Add<&BattleTouchMove::OnPointUp>(this);
  // A node that takes clicks, too, keeps the press while the finger moves.
  touch.Click.Add(Delegate<void(const PointerEvent&)>::Fn(this, [](const PointerEvent&) {}));
  InPutSys::Instance().MoveCtrlUI = Delegate<bool(Vec2&)>::Of<&BattleTouchMove::TryGetMoveDir>(this);
}
void BattleTouchMove::OnDestroy() { InPutSys::Instance().MoveCtrlUI = {}; }

bool BattleTouchMove::TryGetMoveDir(Vec2& direction) const {
  direction = IsZero(m_moveScreenDir) ? m_keyMoveScreenDir : m_moveScreenDir;
  return !IsZero(direction);
}

// The first finger keeps the stick, unless it only rests on the edge of the phone.
void BattleTouchMove::OnPointDown(const PointerEvent& event) {
  if (m_moveTouchFingerId && !IsZero(m_moveScreenDir)) return;
  if (m_moveTouchFingerId) EndPress();
  m_moveTouchFingerId = event.Finger;
  m_moveTouchCenterPos = event.In(*m_rectTouch);
  m_moveTouchInitPos = m_imgTouchBG->GetNode()->Position().XY();
  m_imgTouchBG->GetNode()->SetPosition(m_moveTouchCenterPos);
  GameEvent::Get<IBattleLogicEvent>().StartTouchMove();
}

// The hero doesn't walk while the finger has moved only a little.
void BattleTouchMove::OnDrag(const PointerEvent& event) {
  constexpr float kReach = 150, kSmallest = 10;
  if (!m_moveTouchFingerId) OnPointDown(event);  // it had rested, and another one had the stick meanwhile
  if (event.Finger != m_moveTouchFingerId) return;
  const Vec2 way = event.In(*m_rectTouch) - m_moveTouchCenterPos;
  const float length = way.Length();
  const Vec2 shown = length > kReach ? way * (kReach / length) : way;
  m_rectTouchButton->SetPosition(shown);
  m_moveScreenDir = {std::abs(way.x) < kSmallest ? 0 : shown.x, std::abs(way.y) < kSmallest ? 0 : shown.y};
}

void BattleTouchMove::OnPointUp(const PointerEvent& event) {
  if (event.Finger == m_moveTouchFingerId) EndPress();
}
void BattleTouchMove::EndPress() {
  m_moveTouchFingerId.reset();
  m_moveScreenDir = {};
  m_imgTouchBG->GetNode()->SetPosition(m_moveTouchInitPos);
  m_rectTouchButton->SetPosition({0, 0});
  InPutSys::Instance().HeroStopManualMove();
}

void BattleTouchMove::OnUpdate() {
  if (const auto* level = ShownBattle().Logic())  // all monsters have to fall in time
    m_textTime->SetText(TimeUtil::GetFormatTime(level->SnapLeftBattleTime(), FormatTimeType::MinSecType));
  // A finger that was lifted while something hid the stick.
  if (m_moveTouchFingerId && !Pointer::IsDown(*m_moveTouchFingerId)) EndPress();
  m_keyMoveScreenDir = {Keys::Horizontal(), Keys::Vertical()};
  if (!IsZero(m_keyMoveScreenDir) || !MiniGameLib::IsMiniGame()) return;
  m_keyMoveScreenDir = {MiniGameLib::Host().GetAxisHorizontal(), MiniGameLib::Host().GetAxisVertical()};
}
