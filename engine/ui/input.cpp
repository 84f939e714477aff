#include "engine/ui/input.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/text.h"
#include "base/words.h"
#include "engine/frame/clock.h"
#include "engine/platform/platform.h"
#include "engine/text/caret.h"
#include "engine/text/font.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/stage.h"
#include "engine/ui/text.h"
#include "engine/window/typed_keys.h"

namespace {
constexpr char32_t kHiddenLetter = U'●';

Handle<Input> edited;
std::vector<Touch> leftBy;  // the tap that has ended the editing of a text, and those of fingers that came with it
ComposedText composed;      // drawn at the caret
double lastMove = 0;        // of the caret: after a move it is drawn for a while

bool IsIn(const Node& place, const Component* hit) {
  const Node* node = hit ? hit->GetNode() : nullptr;
  while (node && node != &place) node = node->Parent();
  return node;
}

// Where the label draws its caret, as seen from the label's pivot.
Area CaretIn(Text& label) {
  const Vec2 size = label.GetNode()->Size();
  const TextShape& shape = label.ShapeFor(size);
  const Vec2 pivot = label.GetNode()->GetRect() ? label.GetNode()->GetRect()->Pivot : Vec2();
  const float down = (size.y - shape.Size.y) * 0.5f * static_cast<float>(label.Place);
  const Vec2 corner = Vec2{0, size.y - down} - size * pivot;
  const Area box = CaretBox(shape);
  return {box.Min + corner, box.Max + corner};
}

// Whether the text fits the label in one line, in the smallest letters that the label may use.
bool Fits(Text& label) {
  const float smallest = label.SmallestSize > 0 ? label.SmallestSize / label.Size : 1;
  return label.PreferredWidth() * std::min(smallest, 1.0f) <= label.GetNode()->Size().x;
}

// Chinese keyboards also have digits and Latin letters that are as wide as Chinese ones.
char32_t Narrow(char32_t code) { return code >= U'！' && code <= U'～' ? code - U'！' + U'!' : code; }
bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }
bool IsLatin(char32_t code) { return (code >= 'a' && code <= 'z') || (code >= 'A' && code <= 'Z'); }

// Without what would be seen as a box, such as the emoji of phones.
std::string OnlySeen(std::string_view text) {
  std::string seen;
  for (char32_t code = utf::Next(text); code; code = utf::Next(text)) {
    if (code <= ' ' || Font::Get(true).Has(code)) utf::Append(seen, code);
  }
  return seen;
}

// Appends the next letter of what is selected or being composed, with a line below it.
void AppendMarked(std::string& seen, std::string_view& rest, bool isSecret) {
  const char32_t code = utf::Next(rest);
  utf::Append(seen, isSecret ? kHiddenLetter : code);
  utf::Append(seen, kLineBelow);
}
}  // namespace

Input* Input::Edited() { return edited.Get(); }
bool Input::WasLeftBy(const PointerEvent& tap) {
  const auto isSame = [&](const Touch& each) { return each.Finger == tap.Finger && each.At == tap.Pressed; };
  return std::ranges::any_of(leftBy, isSame);
}

// --- what may stand in it

bool Input::Takes(char32_t code) const {
  if (OnlyNumbers) return IsDigit(code);
  if (OnlyCodes) return IsDigit(code) || IsLatin(code);
  return code != '\r' && (code != '\n' || ManyLines) && !IsCaret(code);
}

// As much of `text` as the field may hold together with `beside`, without letters that it doesn't take.
std::string Input::Accepted(std::string_view text, std::string_view beside) const {
  std::string accepted;
  int32_t units = CharacterLimit > 0 ? utf::Len16(beside) : 0;
  for (char32_t code = utf::Next(text); code; code = utf::Next(text)) {
    if (OnlyNumbers || OnlyCodes) code = Narrow(code);
    if (!Takes(code)) continue;
    units += code >= 0x10000 ? 2 : 1;
    if (CharacterLimit > 0 && units > CharacterLimit) break;
    const size_t before = accepted.size();
    utf::Append(accepted, code);
    if (ByteLimit == 0 || beside.size() + accepted.size() <= static_cast<size_t>(ByteLimit)) continue;
    accepted.resize(before);
    break;
  }
  return accepted;
}

// Puts the caret before the text that followed it; if that isn't at the end any more, to the end.
void Input::SetText(std::string_view text) {
  std::string accepted = Accepted(text);
  const std::string_view rest = std::string_view(m_text).substr(std::min(m_caret, m_text.size()));
  const size_t caret = accepted.size() - (accepted.ends_with(rest) ? rest.size() : 0);
  PutText(std::move(accepted), caret);
}

void Input::PutText(std::string text, size_t caret) {
  PutCaret(caret);
  if (text == m_text) return;
  m_text = std::move(text);
  OnChange(std::string(m_text));
}

void Input::Write(std::string_view text) {
  std::string whole = m_isSelected ? "" : m_text;
  const size_t caret = m_isSelected ? 0 : m_caret;
  const std::string accepted = Accepted(Secret || TakesUnseen ? std::string(text) : OnlySeen(text), whole);
  if (accepted.empty()) return;
  m_isSelected = false;
  PutText(whole.insert(caret, accepted), caret + accepted.size());
}

void Input::Remove(size_t from, size_t to) { PutText(std::string(m_text).erase(from, to - from), from); }

// --- the caret

void Input::PutCaret(size_t place) {
  m_caret = place;
  m_isShown = false;
  lastMove = Clock::UnscaledTime();
}

size_t Input::Behind(size_t place) const {
  std::string_view rest = std::string_view(m_text).substr(place);
  if (const size_t piece = PieceAt ? PieceAt(rest) : 0) return place + piece;
  utf::Next(rest);
  return m_text.size() - rest.size();
}

size_t Input::Before(size_t place) const {
  size_t before = 0;
  for (size_t next = 0; next < place; next = Behind(next)) before = next;
  return before;
}

// All places between the two where the caret may stand.
std::vector<size_t> Input::Places(size_t from, size_t to) const {
  std::vector<size_t> places;
  for (size_t place = 0; place < to; place = Behind(place)) {
    if (place >= from) places.push_back(place);
  }
  places.push_back(to);
  return places;
}

// Only the label knows where its letters are, so the caret is put to one place after another, and looked for.
size_t Input::NearestTo(Vec2 point) {
  Text* label = Label();
  if (!label) return m_text.size();
  if (!m_isShown) ChoosePart(*label);
  const auto boxAt = [&](size_t place) {
    Show(*label, place, kHiddenCaret);
    return CaretIn(*label);
  };
  const float highest = boxAt(m_first).Center().y, lowest = boxAt(m_last).Center().y;
  point.y = std::max(std::min(point.y, highest), lowest);

  const std::vector<size_t> places = Places(m_first, m_last);
  const auto next = std::partition_point(places.begin(), places.end(), [&](size_t place) {
    const Area box = boxAt(place);
    return box.Min.y > point.y || (box.Max.y > point.y && box.Min.x <= point.x);
  });
  if (next == places.begin()) return m_first;
  const size_t before = *(next - 1);
  if (next == places.end()) return before;
  const Area left = boxAt(before), right = boxAt(*next);
  if (right.Max.y <= point.y) return before;
  // Where a long line was broken, the place before its rest counts as the end of the line above.
  if (left.Min.y > point.y) return m_text[before] == '\n' ? *next : before;
  return point.x - left.Min.x <= right.Min.x - point.x ? before : *next;
}

// Moves the caret by so many lines up, or to the start or end of its line.
void Input::MoveCaret(Vec2 by) {
  Text* label = Label();
  if (!label || !label->Wrap) return PutCaret(by.x < 0 ? 0 : by.x > 0 ? m_text.size() : m_caret);
  ChoosePart(*label);
  Show(*label, m_caret, kHiddenCaret);
  const Area box = CaretIn(*label);
  PutCaret(NearestTo(box.Center() + by * box.Size().y));
}

Area Input::CaretOnScreen() const {
  Text* label = Label();
  const Node& node = label ? *label->GetNode() : *GetNode();
  const Area box = label ? CaretIn(*label) : Area{};
  return {LocalToScreen(node, box.Min), LocalToScreen(node, box.Max)};
}

// --- editing

void Input::BeginEdit() {
  m_isSelected = WritesAnew;
  if (edited.Get() == this) return;
  if (edited) edited->EndEdit();
  edited = this;
  PutCaret(m_text.size());
}

void Input::EndEdit() {
  if (edited.Get() != this) return;
  edited = nullptr;
  m_isShown = m_isSelected = false;
  // Keyboards and pasted names bring blanks along.
  if (!Secret && !ManyLines && !KeepsBlanks) SetText(words::Trimmed(m_text));
  OnEndEdit(std::string(m_text));
}

void Input::OnPointerClick(const PointerEvent& event) {
  if (!IsInteractable()) return;
  const Text* label = Label();
  // Found before BeginEdit, which puts the caret to the end and so may move the text that is seen.
  const size_t place = label && composed.Text.empty() ? NearestTo(event.In(*label->GetNode())) : m_caret;
  BeginEdit();
  PutCaret(m_isSelected ? m_text.size() : std::min(place, m_text.size()));
}

// A tap beside the field ends the editing. What is still being composed stands in the field, too: it counts.
void Input::LeaveByTap(const Touch& touch) {
  if (IsIn(*GetNode(), Stage::At(touch.At))) return;
  Write(std::exchange(composed, {}).Text);
  if (!m_text.empty()) leftBy = {touch};
  EndEdit();
}

void Input::Read(const InputState& input, const ComposedText& nowComposed) {
  const std::string_view text = input.Typed;
  const auto isKey = [](char each) { return typed::IsKey(static_cast<unsigned char>(each)); };
  for (size_t at = 0; at < text.size() && edited;) {
    const auto key = std::find_if(text.begin() + at, text.end(), isKey);
    const size_t end = static_cast<size_t>(key - text.begin());
    if (end > at) edited->Write(text.substr(at, end - at));
    if (key != text.end() && edited) edited->Take(*key);
    at = end + 1;
  }
  if (nowComposed != composed) {
    composed = nowComposed;
    if (edited) edited->PutCaret(edited->m_caret);
  }
  const auto isTap = [](const Touch& touch) { return touch.What == Touch::Phase::Began; };
  const auto isDown = [](const Touch& touch) { return Pointer::IsDown(touch.Finger); };
  if (std::ranges::any_of(input.Touches, isTap) && std::ranges::none_of(leftBy, isDown)) leftBy.clear();
  // What he has typed until the tap counts, so this comes last.
  for (const Touch& touch : input.Touches) {
    if (!isTap(touch)) continue;
    if (!leftBy.empty()) leftBy.push_back(touch);
    if (edited) edited->LeaveByTap(touch);
  }
}

void Input::Take(char key) {
  constexpr float kFar = 1e6f;
  const bool wasSelected = key != typed::kCopy && std::exchange(m_isSelected, false);
  if (wasSelected && (key == typed::kBackspace || key == typed::kDelete)) return Remove(0, m_text.size());
  switch (key) {
    case typed::kBackspace: return Remove(Before(m_caret), m_caret);
    case typed::kDelete: return Remove(m_caret, Behind(m_caret));
    case typed::kLeft: return PutCaret(Before(m_caret));
    case typed::kRight: return PutCaret(Behind(m_caret));
    case typed::kUp: return MoveCaret({0, 1});
    case typed::kDown: return MoveCaret({0, -1});
    case typed::kHome: return MoveCaret({-kFar, 0});
    case typed::kEnd: return MoveCaret({kFar, 0});
    case typed::kCopy:
      if (!Secret && !m_text.empty()) Platform::Get().SetClipboard(m_text);
      return;
    case typed::kTab:
      if (Next) Next->Get<Input>()->BeginEdit();
      return;
    case typed::kEscape: return EndEdit();
    case typed::kEnter: {
      if (ManyLines && !EnterEnds) return Write("\n");
      const Handle<Input> entered = this;
      EndEdit();
      if (entered) entered->OnEnter();
      return;
    }
    default: return;
  }
}

// --- what is seen

Text* Input::Label() const {
  Node* shown = Shows ? Shows.Get() : GetNode()->Find("Text");
  return shown ? shown->Get<Text>() : nullptr;
}

std::string Input::Seen(size_t from, size_t to) const {
  std::string_view part = std::string_view(m_text).substr(from, to - from);
  if (AsSeen) return AsSeen(part);
  std::string seen;
  if (m_isSelected) {
    while (!part.empty()) AppendMarked(seen, part, Secret);
  } else if (Secret) {
    while (utf::Next(part)) utf::Append(seen, kHiddenLetter);
  } else {
    seen = part;
  }
  return seen;
}

// Draws the text with the caret in it, which may stand among letters that are still being composed.
void Input::Show(Text& label, size_t caret, char32_t mark) {
  if (!AsSeen) label.Tags = false;
  std::string seen = Seen(m_first, caret);
  std::string_view rest = edited.Get() == this ? composed.Text : std::string_view();
  for (int32_t before = composed.Caret; before > 0 && !rest.empty(); --before) AppendMarked(seen, rest, Secret);
  utf::Append(seen, mark);
  while (!rest.empty()) AppendMarked(seen, rest, Secret);
  label.SetText(seen + Seen(caret, m_last));
}

// Chooses what to draw of a line that is too long: the part with the caret, as near to the last part as possible.
void Input::ChoosePart(Text& label) {
  const size_t end = m_text.size(), before = m_first;
  const auto fits = [&](size_t first, size_t last) {
    m_first = first;
    m_last = last;
    Show(label, m_caret, kHiddenCaret);
    return Fits(label);
  };
  if (fits(0, end) || label.Wrap) return;
  const std::vector<size_t> left = Places(0, m_caret), right = Places(m_caret, end);
  const auto firstWith = [&](size_t last) {
    return std::partition_point(left.begin(), left.end() - 1, [&](size_t first) { return !fits(first, last); });
  };
  auto first = std::max(firstWith(m_caret), std::lower_bound(left.begin(), left.end() - 1, before));
  const auto last =
      std::partition_point(right.begin() + 1, right.end(), [&](size_t to) { return fits(*first, to); });
  if (last == right.end()) first = std::min(first, firstWith(end));
  m_first = *first;
  m_last = *(last - 1);
}

void Input::Draw(const Spot& spot) {
  Control::Draw(spot);
  const bool isEdited = edited.Get() == this;
  const bool isSeen = isEdited && std::fmod(Clock::UnscaledTime() - lastMove, 1.0) < 0.5;
  const char32_t mark = isSeen ? kCaret : kHiddenCaret;
  if (Text* label = m_isShown && mark == m_mark ? nullptr : Label()) {
    if (!m_isShown) ChoosePart(*label);
    Show(*label, m_caret, mark);
    m_mark = mark;
    m_isShown = true;
  }
  if (Node* hint = GetNode()->Find("Hint")) hint->SetActive(m_text.empty() && !isEdited);
}
