#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"
#include "client/battle/core/battle_core_sys.h"
#include "program/window_samples.h"
#include "proto/battle_report.h"

// Both players of a team have just sent an emoji.
static const WindowSample kEmoji("BattleMainUI/emoji", [](SamplePlayer& player) {
  if (!player.Open("BattleMainUI/team")) return false;
  int32_t gif = 0;
  for (const BattleCore::BattlePlayer* each : ShownBattle().Logic()->Context().playerMgr->Players()) {
    auto sent = MakeRef<net::CSBattleZoneNotifyGif>();
    sent->RoleID = each->PlayerID;
    sent->GifID = ++gif;
    if (!player.Hear(sent)) return false;
  }
  return true;
});
