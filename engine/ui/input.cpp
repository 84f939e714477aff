#include "engine/ui/input.h"

#include <cmath>

#include "base/text.h"
#include "engine/frame/clock.h"
#include "engine/ui/text.h"
#include "engine/window/input_state.h"

namespace {
Handle<Input> edited;

void RemoveLast(std::string& text) {
  while (!text.empty()) {
    bool isStart = (text.back() & 0xC0) != 0x80;
    text.pop_back();
    if (isStart) return;
  }
}

std::string Hidden(std::string_view text) {
  std::string hidden;
  while (utf::Next(text)) hidden += "●";
  return hidden;
}
}  // namespace

Input* Input::Edited() { return edited.Get(); }

std::string Input::Accepted(std::string_view text) const {
  std::string accepted;
  int32_t units = 0;
  for (char32_t code = utf::Next(text); code; code = utf::Next(text)) {
    if ((code == '\n' && !ManyLines) || code == '\r' || (OnlyNumbers && (code < '0' || code > '9'))) continue;
    units += code >= 0x10000 ? 2 : 1;
    if (CharacterLimit > 0 && units > CharacterLimit) break;
    const size_t before = accepted.size();
    utf::Append(accepted, code);
    if (ByteLimit == 0 || accepted.size() <= static_cast<size_t>(ByteLimit)) continue;
    accepted.resize(before);
    break;
  }
  return accepted;
}

void Input::SetText(std::string_view text) {
  std::string accepted = Accepted(text);
  if (accepted == m_text) return;
  m_text = std::move(accepted);
  OnChange(std::string(m_text));
}

void Input::BeginEdit() {
  if (edited.Get() == this) return;
  if (edited) edited->EndEdit();
  edited = this;
}

void Input::EndEdit() {
  if (edited.Get() != this) return;
  edited = nullptr;
  OnEndEdit(std::string(m_text));
}

void Input::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) BeginEdit();
}

void Input::Read(const InputState& input) {
  // A tap elsewhere ends it; a tap on the field itself begins it again with the click.
  for (const Touch& touch : input.Touches) {
    if (edited && touch.What == Touch::Phase::Began) edited->EndEdit();
  }
  if (!edited) return;
  if (input.WasPressed(Key::Backspace)) {
    std::string text = edited->m_text;
    RemoveLast(text);
    edited->SetText(text);
  }
  if (edited && !input.Typed.empty()) edited->SetText(edited->m_text + input.Typed);
  if (edited && edited->Next && input.WasPressed(Key::Tab)) edited->Next->Get<Input>()->BeginEdit();
  if (edited && input.WasPressed(Key::Escape)) edited->EndEdit();
  if (edited && input.WasPressed(Key::Enter)) {
    const Handle<Input> entered = edited;
    entered->EndEdit();
    if (entered) entered->OnEnter();
  }
}

void Input::Draw(const Spot& spot) {
  Control::Draw(spot);
  bool editing = edited.Get() == this;
  Node* shown = Shows ? Shows.Get() : GetNode()->Find("Text");
  Text* text = shown ? shown->Get<Text>() : nullptr;
  bool caret = editing && std::fmod(Clock::UnscaledTime(), 1.0) < 0.5;
  if (text) text->Tags = false;
  std::string seen = Secret ? Hidden(m_text) : m_text;
  if (caret) seen += '|';
  if (text && text->GetText() != seen) text->SetText(seen);
  Node* hint = GetNode()->Find("Hint");
  if (hint) hint->SetActive(m_text.empty() && !editing);
}
