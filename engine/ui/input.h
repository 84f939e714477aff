// A field for text that players write. The child "Text" shows the text, unless `Shows` names another node; the
// child "Hint" is shown while the field is empty.
#pragma once

#include <vector>

#include "engine/pixels/area.h"
#include "engine/ui/control.h"
#include "engine/window/composed_text.h"

class Text;
struct InputState;
struct Touch;

class Input : public Control, public ClickHandler {
 public:
  static void Fields(auto&& visit) {
    Control::Fields(visit);
    visit(Field{"text", &Input::m_text}, Field{"limit", &Input::CharacterLimit}, Field{"bytes", &Input::ByteLimit},
          Field{"numbers", &Input::OnlyNumbers}, Field{"codes", &Input::OnlyCodes},
          Field{"anew", &Input::WritesAnew}, Field{"lines", &Input::ManyLines},
          Field{"enterEnds", &Input::EnterEnds}, Field{"keepsBlanks", &Input::KeepsBlanks},
          Field{"unseen", &Input::TakesUnseen}, Field{"secret", &Input::Secret}, Field{"shows", &Input::Shows},
          Field{"next", &Input::Next});
  }
  int32_t CharacterLimit = 0;  // in UTF-16 units; 0: no limit
  int32_t ByteLimit = 0;       // in bytes, for messages with a limit; 0: no limit
  bool OnlyNumbers = false;
  bool OnlyCodes = false;   // letters and digits, as in gift codes
  bool WritesAnew = false;  // a tap selects the whole text, and the first key replaces it: for counts
  bool ManyLines = false;   // the Enter key begins a new line, where it else ends the editing
  bool EnterEnds = false;   // the Enter key ends the editing in spite of ManyLines: line breaks can only be pasted
  bool KeepsBlanks = false;  // at the ends of a single line; else they go when the editing ends
  bool TakesUnseen = false;  // also what the fonts lack: for names that exist already, as of accounts
  bool Secret = false;       // a password: only its length is seen, and nobody copies it
  Handle<Node> Shows;
  Handle<Node> Next;  // the field to which the Tab key leads
  Event<const std::string&> OnChange;
  Event<const std::string&> OnEndEdit;  // the editing has ended, in whatever way: also by a tap elsewhere
  Event<> OnEnter;                      // the Enter key has ended it; raised after OnEndEdit

  // For texts that are drawn otherwise than they are written, such as emojis: what is drawn for a part of it.
  Delegate<std::string(std::string_view part)> AsSeen;
  // For such texts, too: how many bytes at the front of a part belong together, such as the name of an emoji. 0:
  // only the first letter.
  Delegate<size_t(std::string_view part)> PieceAt;

  const std::string& GetText() const { return m_text; }
  // Raises OnChange if the text is another one.
  void SetText(std::string_view text);

  void BeginEdit();
  void EndEdit();
  // The field that is being edited, or null. While there is one, the window should take typed text.
  static Input* Edited();
  // Whether the tap has ended the editing of some text, as players put away the keyboard, or is that of another
  // finger which was down meanwhile.
  static bool WasLeftBy(const PointerEvent& tap);
  // Hands the field that is being edited what was typed in this frame.
  static void Read(const InputState& input, const ComposedText& composed = {});
  // Where the caret is drawn, in pixels of the screen.
  Area CaretOnScreen() const;

  void OnPointerClick(const PointerEvent& event) override;
  void Draw(const Spot& spot) override;

 protected:
  void OnDisable() override { EndEdit(); }

 private:
  bool Takes(char32_t code) const;
  std::string Accepted(std::string_view text, std::string_view beside = {}) const;
  void PutText(std::string text, size_t caret);
  void Take(char key);
  void Write(std::string_view text);
  void LeaveByTap(const Touch& touch);
  void Remove(size_t from, size_t to);

  void PutCaret(size_t place);
  void MoveCaret(Vec2 by);
  size_t Before(size_t place) const;
  size_t Behind(size_t place) const;
  std::vector<size_t> Places(size_t from, size_t to) const;
  size_t NearestTo(Vec2 point);

  Text* Label() const;
  std::string Seen(size_t from, size_t to) const;
  void Show(Text& label, size_t caret, char32_t mark);
  void ChoosePart(Text& label);

  std::string m_text;
  bool m_isSelected = false;       // the whole text
  size_t m_caret = 0;              // its place in the text, in bytes
  size_t m_first = 0, m_last = 0;  // the part of the text that is drawn, in bytes
  char32_t m_mark = 0;             // the character that marks the caret there
  bool m_isShown = false;
};
