/*
 * Writes a number or a text into a label and lets a rising number run up with a tween on the
 * label's node. Each new value first stops the running count, so an old target can't overwrite it.
 * The callbacks hold `this`, so Close must come before the counter goes away.
 */
#include "features/battle/main/hud_counter.h"

#include "engine/motion/tween.h"

void HudCounter::Open(Handle<Text> text, Handle<Node> effects, uint32_t arrivalEffect) {
  m_text = text;
  m_effects = effects;
  m_arrivalId = arrivalEffect;
}

void HudCounter::Close() {
  if (m_text) Tween::Cancel(m_text->GetNode());
}

void HudCounter::Write(int32_t value) {
  m_shown = value;
  m_text->SetText(std::to_string(value));
}

// Counts up by a step in each frame; what is left comes at the end.
void HudCounter::Show(int32_t value) {
  constexpr float kSeconds = 0.4f;
  Close();
  m_target = value;
  // After a text (-1), or when the number falls, there is nothing to count up. From 10 to 500,
  // some 24 frames reach about 34, then Done writes 500.
  if (m_shown < 0 || m_shown >= value) {
    if (m_shown != value) Write(value);
    return;
  }
  Node* node = m_text->GetNode();
  Tween::Value(node, 0, 1, kSeconds,
               Delegate<void(float)>::Fn(node,
                                         [this](float) {
                                           if (m_shown < m_target) Write(m_shown + 1);
                                         }))
      .Done(Delegate<void()>::Fn(node, [this] { Write(m_target); }))
      .Start();
}

void HudCounter::ShowText(std::string_view text) {
  Close();
  m_shown = -1;
  m_text->SetText(text);
}
