#include "ui/window/countdown.h"

#include "game/text/time_util.h"

void Countdown::Show(Handle<Text> text, uint32_t until, TextOf textOf) {
  Countdown& countdown = text->GetNode()->GetOrAdd<Countdown>();
  countdown.m_text = text;
  countdown.m_textOf = std::move(textOf);
  countdown.m_until = until;
  countdown.m_shown = -1;
  text->SetText("");
  countdown.Update();
}

void Countdown::Update() {
  if (m_until == 0 || m_shown == 0) return;
  int64_t left = std::max<int64_t>(0, m_until - TimeUtil::GetServerSeconds());
  if (left == m_shown) return;
  m_shown = left;
  m_text->SetText(m_textOf(static_cast<int32_t>(left)));
}
