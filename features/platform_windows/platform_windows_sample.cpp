/*
 * Opens DaoKeAppUI with a sample address and is ready once the window is seen open.
 */
#include "features/platform_windows/platform_windows.h"
#include "program/window_samples.h"

static const WindowSample kOtherGame("DaoKeAppUI", [](SamplePlayer& player) {
  ShowDaoKeApp("https://news.example/other_game");
  return player.Until([] { return Walker::IsOpen("DaoKeAppUI"); });
});
