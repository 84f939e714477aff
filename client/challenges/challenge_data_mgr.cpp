#include "client/challenges/challenge_data_mgr.h"

#include "base/number.h"
#include "config/rows/function.h"
#include "game/event/IBattleUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/game_play.h"

void ChallengeDataMgr::OnRoleLogout() {
  m_gamePlayCfg.Clear();
  m_gamePlaySysIds.clear();
}

void ChallengeDataMgr::UpdateGamePlayCfg(const Ref<net::CSNotifyGamePlayCfg>& notify) {
  OnRoleLogout();
  for (const Limits& limits : Entries(notify->CfgList, notify->CfgCnt)) {
    m_gamePlayCfg[limits->SystemID] = limits;
    m_gamePlaySysIds.push_back(limits->SystemID);
  }
  GameEvent::Get<IBattleUI>().OnPlayerChallengeDataUpdate();
}

ChallengeDataMgr::Limits ChallengeDataMgr::GetGamePlayCfgBySysOpenID(ResDef::FuncType mode) const {
  return m_gamePlayCfg.Get(ToInt(mode));
}
int32_t ChallengeDataMgr::GetInitChapterID(ResDef::FuncType mode) const {
  const Limits limits = GetGamePlayCfgBySysOpenID(mode);
  return limits ? limits->InitChapterID : 0;
}

void ChallengeNetMgr::Init() { RegCmdHandle<&ChallengeDataMgr::UpdateGamePlayCfg>(&ChallengeDataMgr::Instance()); }

void ChallengeNetMgr::ChallengeActBuyCountReq(int32_t challengeID, int32_t onceBuyCnt) {
  Request<net::CSGamePlayBuyChallengeReq> request;
  request->ChallengeID = challengeID;
  request->OnceBuyCnt = onceBuyCnt;
  request.Send<&ChallengeNetMgr::ChallengeActBuyCountRes>(this);
}
void ChallengeNetMgr::ChallengeActBuyCountRes(const Ref<net::CSGamePlayBuyChallengeRes>&) {
  GameEvent::Get<IWorldBossUI>().ChallengeActBuyCountRes(true);
}
