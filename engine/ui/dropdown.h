// A choice among several texts. Its child "Text" shows the chosen one. A tap opens its child "List", whose child
// "Item" is the template of all choices.
#pragma once

#include "base/list.h"
#include "engine/ui/control.h"

class Dropdown : public Control, public ClickHandler {
 public:
  static void Fields(auto&& visit) {
    Control::Fields(visit);
    visit(Field{"value", &Dropdown::m_value});
  }
  Event<int32_t> OnChange;
  Event<int32_t> OnPick;  // the player has picked a value, maybe the present one

  const List<std::string>& Options() const { return m_options; }
  void SetOptions(List<std::string> options);
  int32_t Value() const { return m_value; }
  // Raises OnChange if the value is another one.
  void SetValue(int32_t value);

  bool IsOpen() const { return static_cast<bool>(m_catcher); }
  void Open();
  void Close();
  void OnPointerClick(const PointerEvent&) override;

 protected:
  // Called before the list opens, and before it closes.
  virtual void OnListChange() {}
  void OnDisable() override { Close(); }

 private:
  void AddItems(Node& list);
  void ShowValue();

  List<std::string> m_options;
  int32_t m_value = 0;
  Handle<Node> m_catcher;  // lies behind the open list: a tap on it closes the list
  std::vector<Handle<Node>> m_items;
};
