/*
 * Takes the server's general messages and passes their content on: the clock to TimeUtil, activity
 * settings to ActivityDataMgr, tips to the windows, tracking data to VqQexLib. OnInit() binds the
 * handlers to command numbers before it initialises the modules. From then on OnUpdate() drives
 * the network and, while there is a player, the modules in the order in which InitModule() listed
 * them. What a listener needs is copied out of the packet first, since later packets may overwrite
 * it while listeners run.
 */
#include "client/data/data_center_sys.h"

#include <algorithm>

#include "client/data/activity_data_mgr.h"
#include "client/event/ICommUI.h"
#include "client/event/game_event.h"
#include "client/player/features.h"
#include "core/json/vq_json.h"
#include "core/package/vq_qex_lib.h"
#include "core/text/time_util.h"
#include "core/time/game_runtime.h"
#include "net/client/game_client.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/chat.h"
#include "proto/command.h"
#include "proto/guide.h"
#include "proto/login.h"
#include "proto/role.h"
#include "proto/role_data.h"

bool DataCenterSys::OnInit() {
  BaseClsTemplate<IShellUpcalls>::RegistImp(this);
  RegCmdHandle();
  // The entries of Modules are functions that return a module, so a module is fetched when its
  // turn comes.
  for (ModuleOf module : Modules) InitModule(module());
  Features().InitOther();
  if (GameRuntime::IsSkillEditor()) {
    // The skill editor has a player without a login; otherwise OnUpdate() would skip the modules
    // there.
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 1;
  }
  VqQexLib::DealMessage(31, "");
  return true;
}

// A module that is already listed is left alone, so it is neither initialised nor updated twice.
// The list keeps the address, so the module must outlive its place in it.
void DataCenterSys::InitModule(IDataCenterModule& module) {
  if (std::find(m_listModule.begin(), m_listModule.end(), &module) != m_listModule.end()) return;
  module.Init();
  m_listModule.push_back(&module);
}

void DataCenterSys::RegCmdHandle() {
  GameClient& client = GameClient::Instance();
  using Center = DataCenterSys;
  client.RegCmdHandle(2002, CSMsgDelegate::Of<&Center::HandleActLoginRes>(this));
  client.RegCmdHandle(2006, CSMsgDelegate::Of<&Center::HandleRoleLoginRes>(this));
  client.RegCmdHandle(2021, CSMsgDelegate::Of<&Center::HandleNotifyRoleDataDirty>(this));
  client.RegCmdHandle(2008, CSMsgDelegate::Of<&Center::HandleActLoginOutRes>(this));
  client.RegCmdHandle(2028, CSMsgDelegate::Of<&Center::HandleNotifySvrTime>(this));
  client.RegCmdHandle(4702, CSMsgDelegate::Of<&Center::HandleActivityOpenConfig>(this));
  client.RegCmdHandle(4707, CSMsgDelegate::Of<&Center::HandleActivityEntryConfig>(this));
  client.RegCmdHandle(18006, CSMsgDelegate::Of<&Center::HandleNotifyWorldTip>(this));
  client.RegCmdHandle(2039, CSMsgDelegate::Of<&Center::HandleOtherCurrencyData>(this));
  client.RegCmdHandle(2042, CSMsgDelegate::Of<&Center::HandleCreateRoleDataToReport>(this));
  client.RegCmdHandle(3021, CSMsgDelegate::Of<&Center::HandleNotifyEventTracking>(this));
  client.RegCmdHandle(2056, CSMsgDelegate::Of<&Center::NotifyTeamWorkLikData>(this));
}

// The network lives during the login screens too; the modules only with a player.
void DataCenterSys::OnUpdate() {
  GameClient::Instance().OnUpdate();
  // CurPlayer() is asked again before each module, because an update may log the player out; the
  // modules after it are then skipped.
  for (size_t i = 0; CurPlayer() && i < m_listModule.size(); ++i) m_listModule[i]->OnUpdate();
}

void DataCenterSys::HandleNotifySvrTime(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifySvrTime>(result, msg)) return;
  TimeUtil::SetServerTime(msg->Body->NotifySvrTime->SvrTime, msg->Body->NotifySvrTime->tz_minuteswest);
}

// Unlike its neighbours this passes the result on unchecked, so ActivityDataMgr receives failed
// results as well.
void DataCenterSys::HandleActivityOpenConfig(CSMsgResult result, Ref<net::CSPkg> msg) {
  ActivityDataMgr::Instance().OnActivityOpenConfig(result, msg);
}

void DataCenterSys::HandleActivityEntryConfig(CSMsgResult result, Ref<net::CSPkg> msg) {
  ActivityDataMgr::Instance().OnActivityEntryConfig(result, msg);
}

void DataCenterSys::HandleNotifyWorldTip(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSBroadcastNotifyRes>(result, msg)) return;
  auto& notify = msg->Body->BroadcastNotifyRes;
  // A tip that arrives during a battle is dropped, not kept for later.
  if (!notify || notify->Msg.empty() || Features().IsInBattle()) return;
  Ref<net::CSBroadcastNotifyRes> copy;
  if (ProtoUtil::Copy(notify, copy)) GameEvent::Get<ICommUI>().ShowGameWorldTip(copy);
}

// VqQexLib takes text, so the time and the role's id go through NumberText(). Name, time and id
// are handed over one by one, each under its own message number, before message 11.
void DataCenterSys::HandleCreateRoleDataToReport(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifyCreateRole>(result, msg)) return;
  const net::CSNotifyCreateRole& notify = *msg->Body->NotifyCreateRole;
  VqQexLib::DealMessage(4, notify.RoleData->BaseData->RoleName);
  VqQexLib::DealMessage(15, NumberText(notify.CreateTime));
  VqQexLib::DealMessage(3, NumberText(notify.UinInfo->RoleID));
  VqQexLib::DealMessage(11, "");
}

// Wraps the event's name in JSON: an event "x" becomes an object with CustomDataType
// "OtherCustomEvents" and CustomDataValue "x". If serialising fails, message 1000 still goes out,
// with the fallback text.
void DataCenterSys::HandleNotifyEventTracking(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifyClientEventTracking>(result, msg)) return;
  if (!msg->Body->NotifyClientEventTracking) return;
  auto json = MakeRef<VqJsonData>();
  json->AddDictData("CustomDataType", "OtherCustomEvents");
  json->AddDictData("CustomDataValue", msg->Body->NotifyClientEventTracking->EventName);
  VqQexLib::DealMessage(1000, VqJson::Serialize(json).value_or(""));
}

// The window needs just the name, so a copied string does here what ProtoUtil::Copy() does for the
// world tip.
void DataCenterSys::NotifyTeamWorkLikData(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifyTeamWorkLikData>(result, msg)) return;
  if (!msg->Body->NotifyTeamWorkLikData) return;
  // Handlers may cause further packets, which overwrite this one.
  std::string roleName = msg->Body->NotifyTeamWorkLikData->RoleName;
  GameEvent::Get<ICommUI>().ShowMainGiveLikeTipsUI(roleName);
}
