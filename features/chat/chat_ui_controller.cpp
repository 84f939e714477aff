#include "features/chat/chat_ui_controller.h"

#include "client/event/IChatUI.h"
#include "client/player/other_player_data.h"
#include "net/client/request.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "ui/player_card/player_detail_ui.h"

void ChatUIController::RegUIMessage() {
  GameEvent::AddListener<&ChatUIController::ShowPlayerDetail>(IChatUI_Event::ShowPlayerDetail, this);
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
