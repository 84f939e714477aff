#include "ui/button/count_picker.h"

#include <algorithm>
#include <limits>

#include "base/format.h"
#include "base/text.h"
#include "engine/frame/clock.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/text.h"
#include "ui/button/qex_button.h"

namespace {
// Digits only; what is too large for a count is the largest one.
int32_t NumberIn(const std::string& digits) {
  int32_t number = 0;
  return ParseNumber(digits, number) ? number : std::numeric_limits<int32_t>::max();
}
}  // namespace

void CountPicker::Awake() {
  if (Input* value = m_value ? m_value->Get<Input>() : nullptr) {
    value->OnlyNumbers = value->WritesAnew = true;
    value->OnChange.Add<&CountPicker::OnKey>(this);
    value->OnEndEdit.Add<&CountPicker::OnEndEdit>(this);
  }
  if (m_less) BindHold(m_less.Get(), -1);
  if (m_more) BindHold(m_more.Get(), 1);
  if (m_most) m_most->Get<Button>()->OnClick.Add<&CountPicker::ChooseMost>(this);
}

void CountPicker::BindHold(Node* node, int32_t by) {
  QexButton& button = *node->Get<QexButton>();
  button.durationThreshold = HoldTime;
  button.onClick.Add(Delegate<void()>::Fn(this, [this, by] { Step(by); }));
  button.onLongPress.Add(Delegate<void()>::Fn(this, [this, by] {
    m_held = by;
    m_wait = StepTime;
  }));
  button.onLongPressCancel.Add(Delegate<void()>::Fn(this, [this] { m_held = 0; }));
}

void CountPicker::Update() {
  if (m_held == 0) return;
  m_wait -= Clock::UnscaledDelta();
  if (m_wait > 0) return;
  m_wait = StepTime;
  Step(m_held);
}

void CountPicker::Step(int32_t by) {
  const int32_t before = m_count;
  const bool isAtLimit = by > 0 ? before >= Highest : before <= Lowest;
  if (!isAtLimit) return Set(before + by);
  m_held = 0;
  OnLimit(by > 0);
}

void CountPicker::ChooseMost() { Set(Most ? Most() : Highest); }

void CountPicker::Set(int32_t count) {
  m_count = std::max(std::min(count, Highest), Lowest);
  ShowCount();
  OnChange(m_count);
}

void CountPicker::ShowCount() {
  if (Input* value = m_value ? m_value->Get<Input>() : nullptr) {
    m_isShowing = true;
    value->OnlyNumbers = !ShowsLimit;
    value->Interactable = !ShowsLimit;
    value->SetText(ShowsLimit ? Format("{0}/{1}", m_count, Highest) : NumberText(m_count));
    m_isShowing = false;
  }
  if (m_most && !MostWords.empty()) {
    for (Text* words : m_most->GetAll<Text>()) words->SetText(MostWords);
  }
  const auto setGray = [](const Handle<Node>& button, bool isGray) {
    if (!button) return;
    for (Image* picture : button->GetAll<Image>()) picture->SetGray(isGray);
  };
  setGray(m_less, GraysEnds && m_count <= Lowest);
  setGray(m_more, GraysEnds && m_count >= Highest);
}

bool CountPicker::IsEmpty() const {
  const Input* value = m_value ? m_value->Get<Input>() : nullptr;
  return value && value->GetText().empty();
}

void CountPicker::OnKey(const std::string& text) {
  if (m_isShowing || !ReadsEachKey || text.empty()) return;
  Set(NumberIn(text));
}
void CountPicker::OnEndEdit(const std::string& text) {
  if (text.empty()) return OnEmpty ? OnEmpty() : ShowCount();
  const int32_t typed = NumberIn(text);
  Set(OnTyped ? OnTyped(typed) : typed);
}
