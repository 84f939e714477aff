// Opens the chat with a player, and the card of a player: a tap on a head anywhere in the game.
#pragma once

#include "base/ref.h"
#include "game/event/chat_base_data.h"
#include "ui/window/ui_sys.h"

namespace net {
struct CSRoleDetailRes;
}
struct ChatShowData;

class ChatUIController : public IUiController {
 public:
  void RegUIMessage() override;
  void CreatePrivateChatChannal(const ChatBaseData& peer);
  void ShowLeagueChat();
  void ShowPlayerDetail(uint64_t roleID, int32_t worldID, uint32_t uin, const std::string& roleName);

 private:
  void ShowChannel(Ref<ChatShowData> shown);  // a channel, or a conversation
  void ShowVoice();
  void CloseVoice();
  void OnRoleDetail(const Ref<net::CSRoleDetailRes>& reply);
};
