/*
 * Plays one effect at the pointer for each press outside battles. The effect object is made at the
 * first such press, then moved and replayed, so quick taps share it.
 */
#include "ui/tap_effect/mouse_effect_input_mgr.h"

#include "core/singleton/game_parts.h"
#include "engine/ui/pointer.h"
#include "game/player/features.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr char kEffect[] = "Effect/UI/dianjixiaoguo/eff_ui_dianji";
constexpr int32_t kAboveEverything = 9999;
}  // namespace

bool MouseEffectInputMgr::OnInit() {
  Pointer::OnPress.Add<&MouseEffectInputMgr::OnPress>(this);
  return true;
}

void MouseEffectInputMgr::OnPress(Vec2) {
  if (Features().IsInBattle()) return;
  // The handle turns false once its object is destroyed; the next press then makes a new one.
  if (!m_cursorClickGo) {
    m_cursorClickGo = UIEffectHelper::CreateUIEffectGo(kEffect, UISys::Mgr().CanvasTrans());
    if (!m_cursorClickGo) return;
    m_cursorClickGo->AddUIEffectSortingLayer(kAboveEverything, true);
  }
  m_cursorClickGo->m_GoObj()->SetWorldPosition(UISys::Mgr().GetMouseUiPos());
  m_cursorClickGo->ReplayEffect();
}

void InGame_ui_tap_effect() { AddSystem<MouseEffectInputMgr>(); }
