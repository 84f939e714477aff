#include "ui/window/countdown.h"

#include "game/text/time_util.h"

void Countdown::Show(Handle<Text> text, EndOf end, TextOf textOf) {
  Countdown& countdown = text->GetNode()->GetOrAdd<Countdown>();
  countdown.m_text = text;
  countdown.m_textOf = std::move(textOf);
  countdown.m_end = std::move(end);
  countdown.m_shown = -1;
  text->SetText("");
  countdown.Update();
}

void Countdown::Update() {
  const int64_t end = m_end();
  if (end == 0 && m_shown == -1) return;  // nothing is counted yet
  const int64_t left = std::max<int64_t>(0, end - TimeUtil::GetServerSeconds());
  if (left == m_shown) return;
  m_shown = left;
  m_text->SetText(m_textOf(static_cast<int32_t>(left)));
}
