// A stage that loads: the routine that tells how it begins, and the window that covers the screen meanwhile.
#pragma once

#include "base/routine.h"

class StageLoading {
 public:
  // The stage may begin as long as its routine runs. It takes the place of one that still loads.
  void Begin(Routine routine);
  bool IsRunning() const { return static_cast<bool>(m_routine); }
  void Cover();  // opens the window, which needs a moment until it covers the screen
  bool HasWindow() const { return m_hasWindow; }
  bool IsCovering() const { return m_hasWindow && m_isOpening; }
  void End();   // and shows what is below the window
  void Halt();  // the next stage goes on below the same window

 private:
  void OnCovered();

  Handle<Task> m_routine;
  bool m_hasWindow = false;
  bool m_isOpening = false;
};
