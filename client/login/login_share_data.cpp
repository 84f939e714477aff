#include "client/login/login_share_data.h"

#include "client/event/ILoginUI.h"
#include "client/event/game_event.h"
#include "client/player/tips.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/service/vq_event_log_report.h"
#include "net/client/game_client.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/command.h"
#include "proto/login.h"
#include "proto/result.h"

static uint32_t AccountUin() { return Upcall<IShellUpcalls>().AccountUin(); }

void LoginShareData::ReqRandomName(RoleBodyType bodyType) {
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2014);
  req->Body->QueryRandNameReq->BodyType = static_cast<uint8_t>(bodyType);
  GameClient::Instance().SendCSMsg(req, 2015, CSMsgDelegate::Of<&LoginShareData::HandleRandomNameRes>(this));
}

void LoginShareData::HandleRandomNameRes(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSQueryRandNameRes>(result, msg)) return;
  const net::CSQueryRandNameRes& reply = *msg->Body->QueryRandNameRes;
  if (reply.Result->Ret != 0) return ShowTip(*reply.Result);
  GameEvent::Get<ILoginUI>().UpdateRandomName(reply.Name);
}

void LoginShareData::RequestCreate(RoleBodyType bodyType, const std::string& roleName) {
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2003);
  req->Body->RoleCreateReq->BodyType = static_cast<uint8_t>(bodyType);
  req->Body->RoleCreateReq->Sex = static_cast<uint8_t>(bodyType);
  req->Body->RoleCreateReq->RoleName = roleName;
  GameClient::Instance().SendCSMsg(req, 2004, CSMsgDelegate::Of<&LoginShareData::HandleRoleCreateRes>(this));
}

void LoginShareData::HandleRoleCreateRes(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSRoleCreateRes>(result, msg)) return;
  const net::CSRoleCreateRes& reply = *msg->Body->RoleCreateRes;
  if (reply.Result->Ret != 0) return ShowTip(*reply.Result);
  uint64_t roleID = reply.RoleID;
  VqQexLib::DealMessage(4, reply.RoleName);
  VqQexLib::DealMessage(15, NumberText(reply.CreateTime));
  VqQexLib::DealMessage(3, NumberText(roleID));
  VqQexLib::DealMessage(11, "");
  VqEventLogReport::EndCreateRole(AccountUin());
  ReqRoleLogin(roleID);
}

void LoginShareData::ReqRoleLogin(uint64_t roleID) {
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2005);
  req->Body->RoleLoginReq->RoleID = roleID;
  VqEventLogReport::StartEnterGameScene(AccountUin());
  GameClient::Instance().SendCSMsg(req, 2006, {});
}
