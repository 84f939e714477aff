#include "tools/stand_in_server/told_again.h"

#include <algorithm>

#include "proto/battle_report.h"
#include "proto/battle_request.h"
#include "proto/chain_gift.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/chat.h"
#include "proto/custom_bag.h"
#include "proto/farm_notify.h"
#include "proto/game_play.h"
#include "proto/item_use.h"
#include "proto/limited_gift.h"
#include "proto/login_award.h"
#include "proto/matchmaking.h"
#include "proto/recharge.h"
#include "proto/role_data.h"
#include "proto/team_room.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint16_t kShownEachTime[] = {
    // Prizes: he has them in his bag.
    net::CSBootyNotifyRes::kCommand, net::CSChainGiftBuyRes::kCommand, net::CSLevelLimitGiftBuyRes::kCommand,
    net::CSLoginAwardRes::kCommand, net::CSNotifyCustomBagBuySuccAward::kCommand, net::CSNotifyKJSucc::kCommand,
    // Battles: he asks for the result, and is asked whether he goes on.
    net::CSLevelNotifyEnterStage::kCommand, net::CSNotifyFinChapter::kCommand,
    net::CSNotifyUnFinishLevelData::kCommand,
    // What others do.
    net::CSCommBootyNotifyMgrRecord::kCommand, net::CSBroadcastNotifyRes::kCommand,
    net::CSNotifyTeamWorkLikData::kCommand, net::CSBattleZoneNotifyGif::kCommand,
    net::CSNotifyInviteBattle::kCommand, net::CSNotifyRefuseInviteBattle::kCommand,
    net::CSNotifyMatchSucc::kCommand, net::CSNotifyMatchFailed::kCommand};
}  // namespace

// Nobody waits for most answers any more. Only those to sweeps bring a result.
bool IsToldAgain(const Packet& packet) {
  const bool isSweep =
      packet.Cmd == net::CSGamePlaySaoDangRes::kCommand || packet.Cmd == net::CSGamePlayOneKeySaoDangRes::kCommand;
  if (packet.Echo != 0) return isSweep;
  const bool isOfFarm = packet.Cmd == net::CSFarmDataNotify::kCommand;
  if (isOfFarm && Unpacked<net::CSFarmDataNotify>(packet)->HaveOperRecordData) return false;  // a line of a log
  return std::ranges::find(kShownEachTime, packet.Cmd) == std::end(kShownEachTime);
}

bool ReplacesOlder(const Packet& packet) { return packet.Cmd == net::CSNotifyTargetGiftData::kCommand; }

}  // namespace stand_in
