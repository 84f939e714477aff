#include "game/func_open/func_open_data_mgr.h"

#include "core/service/upcalls.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/text/text_config_mgr.h"
#include "proto/chapter_box.h"

void FuncOpenNetMgr::Init() { RegCmdHandle<&FuncOpenDataMgr::UpdateFuncOpenData>(&FuncOpenDataMgr::Instance()); }

void FuncOpenDataMgr::UpdateFuncOpenData(const Ref<net::CSNotifySysOpenCfg>& data) {
  if (data->IsAll == 1) m_funcOpenDataDic.Clear();
  for (const auto& entry : Entries(data->CfgList, data->CfgCnt)) m_funcOpenDataDic[entry->FuncID] = entry;
}

// The texts are the server's, the days those of the client's own table.
std::string FuncOpenDataMgr::GetNotOpenTipsDesc(uint32_t funcType) const {
  Ptr<const ResDef::FuncOpenConfig> row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(funcType);
  Ref<net::CSNotifySysOpenCfgEntry> entry = GetFuncOpenData(funcType);
  if (!row || !entry || entry->NotOpenTipsDesc.empty()) return {};

  auto days = static_cast<uint32_t>(Upcall<IShellUpcalls>().RoleCreateDay());
  uint32_t left = row->CreateRoleDay < days ? 0 : row->CreateRoleDay - days;
  if (left == 0 && row->CreateRoleDay != 0) return entry->NotOpenTipsDesc2;
  constexpr int32_t kDaysMark = 21110001;
  bool namesDays = entry->NotOpenTipsDesc.find(TextConfigMgr::GetText(kDaysMark)) != std::string::npos;
  return namesDays ? Format(entry->NotOpenTipsDesc, left) : entry->NotOpenTipsDesc;
}
