// A widget that stays over its actor until he dies; then another one may have it.
#pragma once

#include "battle/actor/actor_entity.h"
#include "client/actor/game_actor.h"
#include "ui/window/ui_sys.h"
#include "ui/window/ui_window_widget.h"

template <class Self, class View>
struct OverActor : Bound<Self, View, UIWindowWidget> {
  Handle<GameActor> m_gameActor;
  bool m_isActive = true;  // testers can hide the widgets over monsters

  bool IsDie() const { return !m_gameActor || m_gameActor->Entity().IsDied(); }
  // `offset`: from the actor's feet; on the board up is along z.
  void Follow(Vec3 offset) {
    this->Show(!IsDie() && m_isActive);
    if (IsDie()) return;
    const Vec3 feet = m_gameActor->DisplayRoot().WorldPosition();
    this->m_go->SetWorldPosition(UISys::Instance().ConvertToUISpace(feet + offset));
  }
  void Follow(float height) { Follow(Vec3(0, 0, height)); }
};
