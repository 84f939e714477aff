// Stamina comes back while there is room for it, also for players who are away.
#include <algorithm>

#include "config/rows/player_level.h"
#include "game/text/param_config_mgr.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/privileges.h"

namespace stand_in {
namespace {

uint32_t RoomFor(GameServer& server) {
  const auto level = LevelRow(server.AskingPlayer().Level);
  return (level ? level->MaxStma : 0) + PrivilegeOf(server, kMoreStamina);
}

void Recover(GameServer& server) {
  GameServer::Role& player = server.AskingPlayer();
  uint32_t& since = player.StaminaSince;
  const auto each = static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::StmaRecoveryInterval));
  const uint32_t now = server.Now();
  if (since == 0 || each == 0) {
    since = now;
    return;
  }
  const uint32_t passed = now - std::min(since, now), most = RoomFor(server);
  const uint32_t room = most - std::min(MoneyOf(server, kStamina), most), grown = std::min(passed / each, room);
  if (grown == room) player.StaminaLost += passed - grown * each;
  since = grown == room ? now : since + grown * each;
  if (grown > 0) GiveMoney(server, kStamina, static_cast<int32_t>(grown));
}
}  // namespace

void Page_stamina(GameServer& server) {
  server.OnEnter([&server] { Recover(server); });
  server.OnSecond([&server] { Recover(server); });
}

}  // namespace stand_in
