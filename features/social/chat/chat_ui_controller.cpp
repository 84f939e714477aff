#include "features/social/chat/chat_ui_controller.h"

#include "core/service/upcalls.h"
#include "features/social/chat/chat_link.h"
#include "features/social/chat/chat_windows.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/other_player_data.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "ui/player_card/player_detail_ui.h"
#include "ui/window/open_window.h"

void ChatUIController::RegUIMessage() {
  UseChatTexts();
  GameEvent::AddListener<&ChatUIController::CreatePrivateChatChannal>(IChatUI_Event::CreatePrivateChatChannal,
                                                                      this);
  GameEvent::AddListener<&ChatUIController::ShowPlayerDetail>(IChatUI_Event::ShowPlayerDetail, this);
  GameEvent::AddListener<&ChatUIController::ShowLeagueChat>(IChatUI_Event::ShowLeagueChat, this);
  GameEvent::AddListener<&ChatUIController::ShowChannel>(IChatUI_Event::SeletChatTbale, this);
  GameEvent::AddListener<&ChatUIController::ShowVoice>(IChatUI_Event::ShowChatVoiceUI, this);
  GameEvent::AddListener<&ChatUIController::CloseVoice>(IChatUI_Event::CloseChatVoiceUI, this);
}

void ChatUIController::ShowChannel(Ref<ChatShowData> shown) { OpenChat(*shown); }
void ChatUIController::ShowVoice() { OpenWindow("ChatVoiceUI"); }
void ChatUIController::CloseVoice() { Upcall<IUiUpcalls>().CloseWindow("ChatVoiceUI"); }

void ChatUIController::CreatePrivateChatChannal(const ChatBaseData& peer) {
  if (!CurPlayer() || !ChatSys::Instance().CreatePrivateChatChannal(peer)) return;
  ChatShowData shown;
  shown.chatType = kPrivateChat;
  shown.roleID = peer.roleId;
  shown.worldID = peer.WorldID;
  shown.uin = peer.Uin;
  OpenChat(shown);
}

void ChatUIController::ShowLeagueChat() {
  if (!CurPlayer()) return;
  ChatShowData shown;
  shown.chatType = static_cast<uint32_t>(net::CS_CHAT_TYPE::CS_CHAT_LEAGUE);
  OpenChat(shown);
}

void ChatUIController::ShowPlayerDetail(uint64_t roleID, int32_t worldID, uint32_t uin, const std::string&) {
  Request<net::CSRoleDetailReq> request;
  request->RoleID = roleID;
  request->WorldID = worldID;
  request->Uin = uin;
  request.Send<&ChatUIController::OnRoleDetail>(this);
}

void ChatUIController::OnRoleDetail(const Ref<net::CSRoleDetailRes>& reply) {
  auto player = MakeRef<OtherPlayerData>();
  player->ProcessRoleData(*reply->RoleData);
  UISys::Mgr().ShowWindowAsync<PlayerDetailUI>([&](auto window) { window->Init(player); });
}
