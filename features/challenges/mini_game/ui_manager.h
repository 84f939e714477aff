// The screens of the small game. One of them is seen at a time; those that were opened before wait below it.
//
//   Game::Get<UIManager>().ShowUI<LevelUI>();
#pragma once

#include "base/dict.h"
#include "ui/window/ui_window_widget.h"

namespace MiniGame_10 {

// Screens have layouts with the names of their classes.
class UIBase : public UIWindowWidget {
 public:
  void BindMemberProperty() override;
};

// Slides in a text that says why something isn't possible.
void SlideIn(Handle<Node> tip);

// What every button of a screen does when it is tapped.
void PlayClick();

class UIManager {
 public:
  // Makes the screen when it is first shown. Nothing happens when it is seen already.
  template <class T>
  void ShowUI() {
    Handle<UIBase>& ui = uiInstances[TypeName<T>()];
    if (!ui) ui = Root().CreateWidgetByType<T>(Handle<Node>(), false);
    Push(ui);
  }
  // None when the screen hasn't been shown yet.
  template <class T>
  Handle<T> GetUI() const {
    return static_cast<T*>(uiInstances.Get(TypeName<T>()).Get());
  }
  template <class T>
  bool IsUIVisible() const {
    const Handle<UIBase> ui = uiInstances.Get(TypeName<T>());
    return ui && ui->Visible();
  }
  void Back();  // to the screen before
  void HideAllUI();
  void OnDestroy();

 private:
  static UIWindowBase& Root();
  void Push(Handle<UIBase> ui);

  std::vector<Handle<UIBase>> uiStack;  // the topmost last
  Dict<std::string_view, Handle<UIBase>> uiInstances;
};

}  // namespace MiniGame_10
