// How players leave a window: by its close or back button. The back key and a tap on the shade around the window
// press that button, too, so that whatever it does before it closes the window happens then as well.
#pragma once

class UIWindow;

// Presses that button; true when there is one. The window may stay open: some buttons ask the player first.
bool TakeWayOut(UIWindow& window);

// For a window whose close button does more than closing: a tap on the shade closes it and presses nothing.
struct ShadeOnlyCloses {
  virtual ~ShadeOnlyCloses() = default;
};

// The player follows a way that begins at the main screen: whatever covers that closes, also what lies higher than
// UIManager::CloseAllTopWindow reaches, such as rewards. What he can't leave himself stays.
void LeaveForMainScreen();
