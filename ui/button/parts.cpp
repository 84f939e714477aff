#include "ui/button/parts.h"

#include "engine/ui/toggle.h"
#include "ui/button/count_picker.h"
#include "ui/button/qex_button.h"
#include "ui/button/qex_dropdown.h"
#include "ui/button/ui_button.h"
#include "ui/button/ui_drag_listener.h"

namespace {
// The game's toggle: it sounds like a button.
class UIToggle : public Toggle {
 public:
  void OnPointerClick(const PointerEvent& event) override {
    constexpr int32_t kClick = 2;
    if (IsInteractable()) UIButton::PlaySound(kClick);
    Toggle::OnPointerClick(event);
  }
};
}  // namespace

void RegisterButtonParts() {
  RegisterComponent<UIButton>();
  RegisterComponent<UIButtonSound>();
  RegisterComponent<QexButton>();
  RegisterComponent<QexDropdown>();
  RegisterComponent<UIDragListener>();
  RegisterComponent<CountPicker>();
  RegisterComponent("Button", TypeOf<UIButton>());
  RegisterComponent("Toggle", TypeOf<UIToggle>());
}
