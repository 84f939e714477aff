#include "ui/button/parts.h"

#include "ui/button/count_picker.h"
#include "ui/button/qex_button.h"
#include "ui/button/qex_dropdown.h"
#include "ui/button/ui_button.h"
#include "ui/button/ui_drag_listener.h"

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
