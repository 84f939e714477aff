// A dialog for questions before the game's own dialogs can be loaded.
#pragma once

#include "engine/ui/ui_part.h"

class ReleaseConfirmBehaviour : public UiPart {
 public:
  void ShowConfirm(const std::string& content, bool showCancel, Delegate<void()> confirmAction,
                   Delegate<void()> cancelAction = {});
  // The second button is for help. This dialog stays open whatever the player taps.
  void ShowConfirmWithHelp(const std::string& content, Delegate<void()> confirmAction,
                           Delegate<void()> helpAction);

 private:
  void Show(const std::string& content, Delegate<void()> confirmAction, Delegate<void()> secondAction);
  void ConfirmOnClick() { Run(m_confirmAction); }
  void SecondOnClick() { Run(m_secondAction); }
  void Run(Delegate<void()> action);

  bool m_stays = false;
  bool m_listens = false;
  Delegate<void()> m_confirmAction;
  Delegate<void()> m_secondAction;
};
