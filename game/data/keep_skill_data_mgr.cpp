#include "game/data/keep_skill_data_mgr.h"

#include "game/net/request.h"
#include "proto/battle_request.h"

bool KeepSkillDataMgr::CheckKeepSkillOpen() const {
  return m_keepSkillData && m_keepSkillData->SavePlantCount > 0;
}

void KeepSkillNetMgr::Init() { RegCmdHandle<&KeepSkillNetMgr::NotifyBattleAfterData>(this); }

void KeepSkillNetMgr::NotifyBattleAfterData(const Ref<net::CSNotifyBattleAfterData>& notify) {
  KeepSkillDataMgr::Instance().UpdataKeepSkillData(notify);
}
