// Shows and ends the loading windows as the game's events ask for it.
#pragma once

#include "ui/window/ui_sys.h"

class LoadingUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowLoadingUI(Delegate<void()> onLoaded);
  void CloseLoadingUI();
  void OnLoadFinish();
};

void InGame_loading();
