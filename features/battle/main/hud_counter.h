// Gold or chips: what comes in is counted up for a moment, what is paid is gone at once.
#pragma once

#include "engine/ui/text.h"
#include "ui/effect/replay.h"

class HudCounter {
 public:
  void Open(Handle<Text> text, Handle<Node> effects, uint32_t arrivalEffect);
  void Show(int32_t value);
  void ShowText(std::string_view text);  // in place of a number
  // Coins or chips have flown into the counter.
  void PlayArrival() { Replay(m_arrival, m_arrivalId, m_effects); }
  void Close();

 private:
  void Write(int32_t value);

  Handle<Text> m_text;
  Handle<Node> m_effects;
  uint32_t m_arrivalId = 0;
  Handle<UIEffectGo> m_arrival;
  int32_t m_shown = -1, m_target = 0;  // -1: a text
};
