// How players leave a window: by its close or back button. The back key and a tap on the shade around the window
// press that button, too, so that whatever it does before it closes the window happens then as well. Where a panel
// lies open in the window, that is left first.
#pragma once

class UIWindow;

// Presses that button; true when there is one. The window may stay open: some buttons ask the player first.
bool TakeWayOut(UIWindow& window);
bool HasWayOut(const UIWindow& window);
// For the back key: does the same as a tap beside the window or, where that does nothing, takes its way out. False
// when the player can't leave the window yet: a reel still turns in it, or it waits for others.
bool LeaveByKey(UIWindow& window);

// For a window whose close button does more than closing: a tap on the shade closes it and presses nothing.
struct ShadeOnlyCloses {
  virtual ~ShadeOnlyCloses() = default;
};

// The player follows a way that begins at the main screen: whatever covers that closes, also what lies higher than
// UIManager::CloseAllTopWindow reaches, such as rewards. What he can't leave himself stays.
void LeaveForMainScreen();
