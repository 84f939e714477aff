// Effects of windows that play again and again: made at the first need, from their beginning at each later one.
// They move to the node that they are asked for. With a DurTime in their row they end after it, and with their
// page.
//
//   Replay(m_flash, kFlash, m_tfFlash);
#pragma once

#include "ui/effect/ui_effect_go.h"

void Replay(Handle<UIEffectGo>& effect, uint32_t effectId, Handle<Node> parent);

// Plays the effect once: it goes away after the time in its row. Without such a time it stays.
Handle<UIEffectGo> PlayOnce(uint32_t effectId, Handle<Node> parent);
