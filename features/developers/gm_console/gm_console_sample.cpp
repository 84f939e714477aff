/*
 * Shows the console with developer mode switched on beforehand, one answer in it and the second
 * quick command tapped.
 */
#include "core/package/developer.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/gm/client_gm.h"
#include "program/window_samples.h"

static const WindowSample kConsole("GMPanel", [](SamplePlayer& player) {
  Developer::IsOn = true;
  GameEvent::Get<ICommUI>().ShowGmPannel();
  ClientGm::OnText("done: gold 999");
  return player.Tap("GMPanel/Panel/Lists/Left/Rows/m_tfLeft/GMQuickItem[1]");
});
