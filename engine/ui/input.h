// A line that players write. It shows its text in the child "Text" unless told otherwise, and the child "Hint"
// while it is empty.
#pragma once

#include "engine/ui/control.h"

struct InputState;

class Input : public Control, public ClickHandler {
 public:
  static void Fields(auto&& visit) {
    Control::Fields(visit);
    visit(Field{"text", &Input::m_text}, Field{"limit", &Input::CharacterLimit}, Field{"bytes", &Input::ByteLimit},
          Field{"numbers", &Input::OnlyNumbers}, Field{"lines", &Input::ManyLines},
          Field{"secret", &Input::Secret}, Field{"shows", &Input::Shows}, Field{"next", &Input::Next});
  }
  int32_t CharacterLimit = 0;  // in UTF-16 units; 0: none
  int32_t ByteLimit = 0;       // of what messages can carry; 0: none
  bool OnlyNumbers = false;
  bool ManyLines = false;  // keeps the line breaks of a pasted text
  bool Secret = false;     // a password: only its length is seen
  Handle<Node> Shows;
  Handle<Node> Next;  // the line to which the Tab key leads
  Event<const std::string&> OnChange;
  Event<const std::string&> OnEndEdit;  // however it ended, also with a tap elsewhere
  Event<> OnEnter;                      // after OnEndEdit, when the Enter key ended it

  const std::string& GetText() const { return m_text; }
  // Tells OnChange when the text is another one.
  void SetText(std::string_view text);

  void BeginEdit();
  void EndEdit();
  // The one that is being edited, or null: then the window should take typed text.
  static Input* Edited();
  // Hands it what was typed in a frame.
  static void Read(const InputState& input);

  void OnPointerClick(const PointerEvent&) override;
  void Draw(const Spot& spot) override;

 protected:
  void OnDisable() override { EndEdit(); }

 private:
  std::string Accepted(std::string_view text) const;

  std::string m_text;
};
