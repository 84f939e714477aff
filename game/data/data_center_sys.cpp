#include "game/data/data_center_sys.h"

#include <algorithm>

#include "base/format.h"
#include "base/words.h"
#include "core/package/sdk_event.h"
#include "core/package/vq_qex_lib.h"
#include "core/time/game_runtime.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/box_net_mgr.h"
#include "game/data/common_net_mgr.h"
#include "game/data/keep_skill_data_mgr.h"
#include "game/data/red_node_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/features.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/chat.h"
#include "proto/guide.h"
#include "proto/login.h"
#include "proto/role.h"
#include "proto/role_data.h"

bool DataCenterSys::OnInit() {
  BaseClsTemplate<IShellUpcalls>::RegistImp(this);
  HearServer();
  GameEvent::AddListener<&DataCenterSys::OnServerChosen>(ILoginUI_Event::OnCurrDirChanged, this);
  for (const auto& module : Modules) InitModule(module.Instance());
  if (GameRuntime::IsSkillEditor()) {
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 1;
  }
  VqQexLib::DealMessage(31, "");
  return true;
}

void DataCenterSys::InitModule(IDataCenterModule& module) {
  if (std::find(m_listModule.begin(), m_listModule.end(), &module) != m_listModule.end()) return;
  module.Init();
  m_listModule.push_back(&module);
}

void DataCenterSys::HearServer() {
  RegCmdHandle<&DataCenterSys::HandleActLoginRes>(this);
  RegCmdHandle<&DataCenterSys::HandleRoleLoginRes>(this);
  RegCmdHandle<&DataCenterSys::HandleNotifyRoleDataDirty>(this);
  RegCmdHandle<&DataCenterSys::HandleActLoginOutRes>(this);
  RegCmdHandle<&DataCenterSys::HandleNotifySvrTime>(this);
  RegCmdHandle<&ActivityDataMgr::OnActivityOpenConfig>(&ActivityDataMgr::Instance());
  RegCmdHandle<&ActivityDataMgr::OnActivityEntryConfig>(&ActivityDataMgr::Instance());
  RegCmdHandle<&DataCenterSys::HandleNotifyWorldTip>(this);
  RegCmdHandle<&DataCenterSys::HandleOtherCurrencyData>(this);
  RegCmdHandle<&DataCenterSys::HandleCreateRoleDataToReport>(this);
  RegCmdHandle<&DataCenterSys::HandleNotifyEventTracking>(this);
  RegCmdHandle<&DataCenterSys::NotifyTeamWorkLikData>(this);
}

// The network lives during the login screens too; the modules only with a player.
void DataCenterSys::OnUpdate() {
  GameClient::Instance().OnUpdate();
  ActivityDataMgr::Instance().OnUpdate();
  for (size_t i = 0; CurPlayer() && i < m_listModule.size(); ++i) m_listModule[i]->OnUpdate();
}

void DataCenterSys::HandleNotifySvrTime(const Ref<net::CSNotifySvrTime>& notify) {
  TimeUtil::SetServerTime(notify->SvrTime, notify->tz_minuteswest);
}

void DataCenterSys::HandleNotifyWorldTip(const Ref<net::CSBroadcastNotifyRes>& notify) {
  if (!notify->Msg.empty() && !Features().IsInBattle()) GameEvent::Get<ICommUI>().ShowGameWorldTip(notify);
}

void DataCenterSys::HandleCreateRoleDataToReport(const Ref<net::CSNotifyCreateRole>& notify) {
  VqQexLib::DealMessage(4, words::AsWritten(notify->RoleData->BaseData->RoleName));
  VqQexLib::DealMessage(15, NumberText(notify->CreateTime));
  VqQexLib::DealMessage(3, NumberText(notify->UinInfo->RoleID));
  VqQexLib::DealMessage(11, "");
}

void DataCenterSys::HandleNotifyEventTracking(const Ref<net::CSNotifyClientEventTracking>& notify) {
  ReportToSdk("OtherCustomEvents", notify->EventName);
}

void DataCenterSys::NotifyTeamWorkLikData(const Ref<net::CSNotifyTeamWorkLikData>& notify) {
  GameEvent::Get<ICommUI>().ShowMainGiveLikeTipsUI(notify->RoleName);
}

void InGame_data_center() {
  AddSystem<DataCenterSys>();
  AddSystem<KeepSkillDataMgr>();
  AddModule<BoxNetMgr, CommonDataMgr, CommonNetMgr, KeepSkillNetMgr, RedNodeNetMgr, RedNodeDataMgr>();
}
