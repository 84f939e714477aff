// How players leave a window: by the button that it shows for that, whoever taps it. The back key and a tap on
// the shade around a window do the same, so that nothing is lost that this button cares for.
#pragma once

class UIWindow;

// True when there is such a button. What it does may be to ask first, or nothing yet.
bool TakeWayOut(UIWindow& window);

// For a window whose button does more than close it: a tap on the shade closes it and presses nothing.
struct ShadeOnlyCloses {
  virtual ~ShadeOnlyCloses() = default;
};
