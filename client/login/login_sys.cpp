#include "client/login/login_sys.h"

#include "client/data/data_center_sys.h"
#include "client/event/ILoginUI.h"
#include "client/event/game_event.h"
#include "client/player/tips.h"
#include "net/client/game_client.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/command.h"
#include "proto/login.h"
#include "proto/result.h"

LoginSys::LoginSys() {
  BaseClsTemplate<ILoginUpcalls>::RegistImp(this);
  GameEvent::AddListener<&LoginSys::OnAuthSuccess>(ILoginUI_Event::OnAuthSuccess, this);
  GameEvent::AddListener<&LoginSys::OnActLoginOK>(ILoginUI_Event::OnAccountLoginOK, this);
}

void LoginSys::OnPlatformLogout() { DataCenterSys::Instance().AuthMgr().OnPlatformLogout(); }

void LoginSys::OnAuthSuccess() { DataCenterSys::Instance().DirMgr().LoadDir(); }

void LoginSys::OnActLoginOK(bool haveRole, uint64_t roleID) {
  haveRole ? ReqRoleLogin(roleID) : GameEvent::Get<ILoginUI>().ShowCreateRoleUI();
}

void LoginSys::ReqRoleLogin(uint64_t roleID) {
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2005);
  req->Body->RoleLoginReq->RoleID = roleID;
  GameClient::Instance().SendCSMsg(req, 2006, {});
}

void LoginSys::ReqRoleCreate(const std::string& name, uint8_t bodyType) {
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2003);
  req->Body->RoleCreateReq->BodyType = bodyType;
  req->Body->RoleCreateReq->Sex = bodyType;
  req->Body->RoleCreateReq->RoleName = name;
  GameClient::Instance().SendCSMsg(req, 2004, CSMsgDelegate::Of<&LoginSys::OnRoleCreated>(this));
}

void LoginSys::OnRoleCreated(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSRoleCreateRes>(result, msg)) return;
  const net::CSRoleCreateRes& reply = *msg->Body->RoleCreateRes;
  reply.Result->Ret == 0 ? ReqRoleLogin(reply.RoleID) : ShowTip(*reply.Result);
}
