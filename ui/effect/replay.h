// Effects of windows that play again and again: made at the first need, from their beginning at each later one.
// They move to the node that they are asked for. With a DurTime in their row they end after it, and with their
// page.
//
//   Replay(m_flash, kFlash, m_tfFlash);
#pragma once

#include "ui/effect/ui_effect_go.h"

void Replay(Handle<UIEffectGo>& effect, uint32_t effectId, Handle<Node> parent);

// Once: it goes by itself after the time that its row says. Without one it stays, as every effect.
Handle<UIEffectGo> PlayOnce(uint32_t effectId, Handle<Node> parent);
