#include "game/net/request.h"

#include <optional>

#include "core/time/game_timer.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/command.h"

bool IsRefused(const net::ProtoResult& result) {
  if (result.Ret == 0) return false;
  ShowTip(result);
  return true;
}

RefCounted* request::MessageIn(const Ref<net::CSPkg>& packet, int32_t command) {
  return packet ? packet->Body->Member(command) : nullptr;
}

void request::ShowRewards(const Ref<net::CSBootyAwardList>& rewards, bool withExperience) {
  if (rewards->AwardItemCnt > 0) GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards, withExperience);
}

// Whoever sends may set only afterwards that he waits. So a request that can't be sent ends in the next frame;
// when the player has left by then, as all that is open ends at the logout.
void request::Send(const Ref<net::CSPkg>& packet, int32_t reply, const CSMsgDelegate& hear, bool showsWait) {
  GameClient& client = GameClient::Instance();
  const bool hasLine = client.IsEntered();
  // The client tells some failures itself, and others not at all.
  const auto receive = [hear](CSMsgResult result, const Ref<net::CSPkg>& answer) {
    if (result != CSMsgResult::InternalError) hear(result, answer);
  };
  if (client.SendCSMsg(packet, reply, CSMsgDelegate::Fn(&client, receive), showsWait)) return;
  const auto end = [=, &client] {
    // Some ask again what has failed once they hear that the line is back: after that it mustn't fail any more.
    if (!hasLine && client.IsEntered()) return Send(packet, reply, hear, showsWait);
    const bool hasLeft = client.Status() == GameClientStatus::StatusInit;
    std::optional<NobodyReadsTips> silence;
    if (!hasLine || hasLeft) silence.emplace();  // he has just read that there is no connection
    hear(hasLeft ? CSMsgResult::NetworkError : CSMsgResult::InternalError, nullptr);
  };
  GameTimerMgr::Instance().CreateOnceFrameTimer("Request::Send", GameTimerAction::Fn(&client, end));
}
