#include "client/func_open/func_open_data_mgr.h"

#include "client/func_open/func_open_cfg_mgr.h"
#include "client/player/actor_helper.h"
#include "core/text/text_config_mgr.h"
#include "net/client/game_client.h"
#include "net/client/proto_util.h"
#include "net/client/qex_util.h"
#include "proto/chapter_box.h"
#include "proto/command.h"

void FuncOpenNetMgr::Init() {
  GameClient::Instance().RegCmdHandle(4181, CSMsgDelegate::Of<&FuncOpenNetMgr::NotifySysOpenCfg>(this));
}

void FuncOpenNetMgr::NotifySysOpenCfg(CSMsgResult result, Ref<net::CSPkg> msg) {
  if (QexUtil::CheckHaveError<net::CSNotifySysOpenCfg>(result, msg)) return;
  if (msg->Body->NotifySysOpenCfg) FuncOpenDataMgr::Instance().UpdateFuncOpenData(msg->Body->NotifySysOpenCfg);
}

void FuncOpenDataMgr::UpdateFuncOpenData(const Ref<net::CSNotifySysOpenCfg>& data) {
  Ref<net::CSNotifySysOpenCfg> copy;
  if (!ProtoUtil::Copy(data, copy)) return;
  if (copy->IsAll == 1) m_funcOpenDataDic.Clear();
  for (int32_t i = 0; i < copy->CfgCnt; ++i) m_funcOpenDataDic[copy->CfgList[i]->FuncID] = copy->CfgList[i];
}

// The texts are the server's, the days those of the client's own table.
std::string ActorHelper::GetNotOpenTipsDesc(uint32_t funcType) {
  Ptr<const ResDef::FuncOpenConfig> row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(funcType);
  Ref<net::CSNotifySysOpenCfgEntry> entry = FuncOpenDataMgr::Instance().GetFuncOpenData(funcType);
  if (!row || !entry || entry->NotOpenTipsDesc.empty()) return {};

  auto days = static_cast<uint32_t>(GetPlayerCreateDay());
  uint32_t left = row->CreateRoleDay < days ? 0 : row->CreateRoleDay - days;
  if (left == 0 && row->CreateRoleDay != 0) return entry->NotOpenTipsDesc2;
  constexpr int32_t kDaysMark = 21110001;
  bool namesDays = entry->NotOpenTipsDesc.find(TextConfigMgr::GetText(kDaysMark)) != std::string::npos;
  return namesDays ? Format(entry->NotOpenTipsDesc, left) : entry->NotOpenTipsDesc;
}
