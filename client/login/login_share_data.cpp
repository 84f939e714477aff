#include "client/login/login_share_data.h"

#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/service/vq_event_log_report.h"
#include "game/data/data_center_sys.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "proto/login.h"

static uint32_t AccountUin() { return Upcall<IShellUpcalls>().AccountUin(); }

void LoginShareData::ReqRandomName(RoleBodyType bodyType) {
  Request<net::CSQueryRandNameReq> request;
  request->BodyType = static_cast<uint8_t>(bodyType);
  request.Send<&LoginShareData::HandleRandomNameRes>(this);
}

void LoginShareData::HandleRandomNameRes(const Ref<net::CSQueryRandNameRes>& reply) {
  GameEvent::Get<ILoginUI>().UpdateRandomName(reply->Name);
}

// The window with the name stays open, and takes taps, until the loading window covers it.
void LoginShareData::RequestCreate(RoleBodyType bodyType, const std::string& roleName) {
  if (DataCenterSys::Instance().HasRole()) return;
  Request<net::CSRoleCreateReq> request;
  request->BodyType = static_cast<uint8_t>(bodyType);
  request->Sex = static_cast<uint8_t>(bodyType);
  request->RoleName = roleName;
  request.Send<&LoginShareData::HandleRoleCreateRes>(this);
}

// Without an answer the role may have been made, or will be soon: then the next one is refused. A new line tells
// of it, and logs it in.
void LoginShareData::HandleRoleCreateRes(CSMsgResult result, const Ref<net::CSRoleCreateRes>& reply) {
  const bool isLate = result == CSMsgResult::MsgTimeOut;
  const bool mayHaveRole = isLate || m_mayHaveRole == AccountUin();
  m_mayHaveRole = isLate ? std::optional(AccountUin()) : std::nullopt;
  if (!HasSucceeded(result, reply)) {
    GameClient& client = GameClient::Instance();
    if (mayHaveRole && client.IsEntered() && !DataCenterSys::Instance().HasRole()) client.Reconnect();
    return;
  }
  VqQexLib::DealMessage(4, reply->RoleName);
  VqQexLib::DealMessage(15, NumberText(reply->CreateTime));
  VqQexLib::DealMessage(3, NumberText(reply->RoleID));
  VqQexLib::DealMessage(11, "");
  VqEventLogReport::EndCreateRole(AccountUin());
  ReqRoleLogin(reply->RoleID);
}

void LoginShareData::ReqRoleLogin(uint64_t roleID) {
  m_mayHaveRole.reset();
  VqEventLogReport::StartEnterGameScene(AccountUin());
  DataCenterSys::Instance().RequestRoleLogin(roleID);
}
