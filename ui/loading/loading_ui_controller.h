// Shows and ends the loading windows as the game's events ask for it.
#pragma once

#include "ui/window/ui_sys.h"

class LoadingUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  template <class T>
  void Show(Delegate<void()> onLoaded);
  template <class T>
  void Close();
  template <class T>
  void Finish();
};

void InGame_loading();
