// A line that players write. It shows its text in the child "Text" unless told otherwise, and the child "Hint"
// while it is empty.
#pragma once

#include <vector>

#include "engine/pixels/area.h"
#include "engine/ui/control.h"
#include "engine/window/composed_text.h"

class Text;
struct InputState;

class Input : public Control, public ClickHandler {
 public:
  static void Fields(auto&& visit) {
    Control::Fields(visit);
    visit(Field{"text", &Input::m_text}, Field{"limit", &Input::CharacterLimit}, Field{"bytes", &Input::ByteLimit},
          Field{"numbers", &Input::OnlyNumbers}, Field{"lines", &Input::ManyLines},
          Field{"enterEnds", &Input::EnterEnds}, Field{"secret", &Input::Secret}, Field{"shows", &Input::Shows},
          Field{"next", &Input::Next});
  }
  int32_t CharacterLimit = 0;  // in UTF-16 units; 0: none
  int32_t ByteLimit = 0;       // of what messages can carry; 0: none
  bool OnlyNumbers = false;
  bool ManyLines = false;  // the Enter key begins a new one; elsewhere it ends the editing
  bool EnterEnds = false;  // also in one of many lines, whose line breaks are pasted
  bool Secret = false;     // a password: only its length is seen, and nobody copies it
  Handle<Node> Shows;
  Handle<Node> Next;  // the line to which the Tab key leads
  Event<const std::string&> OnChange;
  Event<const std::string&> OnEndEdit;  // however it ended, also with a tap elsewhere
  Event<> OnEnter;                      // after OnEndEdit, when the Enter key ended it

  // For texts that are seen otherwise than they are written: what is shown for a part of it, ...
  Delegate<std::string(std::string_view part)> AsSeen;
  // ... and how many bytes at the front of a part are one piece, such as the name of an emoji; 0: its first
  // letter.
  Delegate<size_t(std::string_view part)> PieceAt;

  const std::string& GetText() const { return m_text; }
  // Tells OnChange when the text is another one.
  void SetText(std::string_view text);

  void BeginEdit();
  void EndEdit();
  // The one that is being edited, or null: then the window should take typed text.
  static Input* Edited();
  // Hands it what was typed in a frame.
  static void Read(const InputState& input, const ComposedText& composed = {});
  // On the screen, in pixels.
  Area CaretOnScreen() const;

  void OnPointerClick(const PointerEvent& event) override;
  void Draw(const Spot& spot) override;

 protected:
  void OnDisable() override { EndEdit(); }

 private:
  std::string Accepted(std::string_view text, std::string_view beside = {}) const;
  void PutText(std::string text, size_t caret);
  void Take(char key);
  void Write(std::string_view text);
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
  size_t m_caret = 0;              // so many bytes of the text are before it
  size_t m_first = 0, m_last = 0;  // the part that is seen, in bytes
  char32_t m_mark = 0;             // what stands for the caret there
  bool m_isShown = false;
};
