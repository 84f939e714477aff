// Shows and ends waits as the game's events ask for it.
#pragma once

#include "ui/window/ui_sys.h"

// Keeps no state of its own: the ids and names that are waited for live in the windows and go with
// them.
class WaittingUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowWaitUI(uint32_t echoSeq) { ShowWaitUITip(echoSeq, "", {}); }
  void ShowWaitUITip(uint32_t echoSeq, const std::string& tip, Delegate<void()> onWaiting);
  void FinWaitUI(uint32_t echoSeq);
  // The empty tip clears the window's text; AsyncWaitingUI has no default to put there.
  void ShowAsyncWaitUI(const std::string& className) { ShowAsyncWaitUITip(className, ""); }
  void ShowAsyncWaitUITip(const std::string& className, const std::string& tip);
  void RemoveAsyncWaitRecord(const std::string& className);
};

void InGame_waiting();
