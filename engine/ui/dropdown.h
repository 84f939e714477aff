// A choice among several texts. Its child "Text" shows the chosen one; a tap opens its child "List", which holds
// one "Item" as the template of all.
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
  Event<int32_t> OnPick;  // by the player, also when it is the value already

  const List<std::string>& Options() const { return m_options; }
  void SetOptions(List<std::string> options);
  int32_t Value() const { return m_value; }
  // Tells OnChange when the value is another one.
  void SetValue(int32_t value);

  bool IsOpen() const { return static_cast<bool>(m_catcher); }
  void Open();
  void Close();
  void OnPointerClick(const PointerEvent&) override;

 protected:
  // Before the list opens and before it closes.
  virtual void OnListChange() {}
  void OnDisable() override { Close(); }

 private:
  void AddItems(Node& list);
  void ShowValue();

  List<std::string> m_options;
  int32_t m_value = 0;
  Handle<Node> m_catcher;  // behind the open list: a tap beside the list closes it
  std::vector<Handle<Node>> m_items;
};
