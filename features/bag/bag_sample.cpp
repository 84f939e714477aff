#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "program/window_samples.h"

// What others see of the player: he wears what the server has given him.
static const WindowSample kOwnCard("PlayerDetailUI/own", [](SamplePlayer& player) {
  const PlayerData& me = *CurPlayer();
  GameEvent::Get<IChatUI>().ShowPlayerDetail(me.roleid, static_cast<int32_t>(me.WorldID), me.SvrUin, me.roleName);
  return player.Until([] { return Walker::IsOpen("PlayerDetailUI"); });
});
