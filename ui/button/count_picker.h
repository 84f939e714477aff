// How many? A number to type, minus and plus, which can be held, and "most". In a layout:
//
//   m_goCount = CountPicker
//
// and in the window:
//
//   CountPicker& picker = *m_goCount->Get<CountPicker>();
//   picker.Highest = owned;
//   picker.OnChange = Delegate<void(int32_t)>::Of<&UseGoodsUI::ShowCount>(this);
//   picker.Set(1);
#pragma once

#include "base/delegate.h"
#include "engine/ui/ui_part.h"

class CountPicker : public UiPart {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"value", &CountPicker::m_value}, Field{"less", &CountPicker::m_less},
          Field{"more", &CountPicker::m_more}, Field{"most", &CountPicker::m_most},
          Field{"holdTime", &CountPicker::HoldTime}, Field{"stepTime", &CountPicker::StepTime},
          Field{"readsEachKey", &CountPicker::ReadsEachKey});
  }

  int32_t Lowest = 1;  // also when Highest lies below it
  int32_t Highest = 1;
  float HoldTime = 1;        // seconds until a held button begins to repeat
  float StepTime = 0;        // then from one step to the next; 0: one in each frame
  bool ReadsEachKey = true;  // else only what stands there when the player has finished typing

  std::string MostWords;    // on the button for the most; empty: the usual ones
  bool ShowsLimit = false;  // "3/20", which can't be typed
  bool GraysEnds = false;   // plus at the most and minus at the least look so, and still react

  // After each choice, also when the count is the same.
  Delegate<void(int32_t count)> OnChange;
  // Plus at the highest count (true), minus at the lowest one.
  Delegate<void(bool isHighest)> OnLimit;
  // What "most" chooses; without an answer the highest count.
  Delegate<int32_t()> Most;
  // Adjusts the number that stands there when the player has finished typing.
  Delegate<int32_t(int32_t count)> OnTyped;
  // The player has left the field empty; without an answer it shows the count again.
  Delegate<void()> OnEmpty;

  int32_t Count() const { return m_count; }
  void Set(int32_t count);  // as near as the limits allow
  bool IsEmpty() const;     // the field shows no number

  void Awake() override;
  void Update() override;
  void OnDisable() override { m_held = 0; }

 private:
  void Step(int32_t by);
  void ChooseMost();
  void OnKey(const std::string& text);
  void OnEndEdit(const std::string& text);
  void ShowCount();
  void BindHold(Node* button, int32_t by);

  Handle<Node> m_value, m_less, m_more, m_most;
  int32_t m_count = 0;
  int32_t m_held = 0;  // what each step adds while a button is held
  float m_wait = 0;    // until the next step
  bool m_isShowing = false;
};
