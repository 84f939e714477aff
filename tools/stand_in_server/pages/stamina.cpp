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
  uint32_t& since = server.AskingPlayer().StaminaSince;
  const auto each = static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::StmaRecoveryInterval));
  const uint32_t now = server.Now(), has = MoneyOf(server, kStamina), most = RoomFor(server);
  if (since == 0 || each == 0 || has >= most) {
    since = now;
    return;
  }
  const uint32_t grown = std::min((now - std::min(since, now)) / each, most - has);
  if (grown == 0) return;
  since = has + grown == most ? now : since + grown * each;
  GiveMoney(server, kStamina, static_cast<int32_t>(grown));
}
}  // namespace

void Page_stamina(GameServer& server) {
  server.OnEnter([&server] { Recover(server); });
  server.OnSecond([&server] { Recover(server); });
}

}  // namespace stand_in
