#include "features/events/nian_beast/celebration_data_mgr.h"

#include "base/number.h"
#include "config/rows/activity.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "proto/spring_nien.h"

NianBeastActivityType BeastPhase(const net::CSNotifySpringNienConfig& cfg, int64_t activityEnd, int64_t now) {
  if (activityEnd <= now) return NianBeastActivityType::End;
  return cfg.BeginTime < now && now < cfg.EndTime ? NianBeastActivityType::Open : NianBeastActivityType::Wait;
}

void CelebrationDataMgr::UpdateNianBeastCfg(const Ref<net::CSNotifySpringNienConfig>& cfg) {
  SpringNienConfig = cfg;
  GameEvent::Get<ICelebrationUI>().UpdateNianBeastCfg();
}
uint32_t CelebrationDataMgr::GetSpringNienFuncValue(ResDef::SpringNienParam funcID) const {
  if (!SpringNienConfig) return 0;
  for (const auto& param : Entries(SpringNienConfig->ParamCfgList, SpringNienConfig->ParamCfgCnt)) {
    if (param->FuncID == static_cast<uint32_t>(funcID)) return param->FuncValue;
  }
  return 0;
}
Ref<net::CSSpringNienResrcCfgEntry> CelebrationDataMgr::GetSpringNienResrcCfgEntry(Model model) const {
  if (!SpringNienConfig) return nullptr;
  for (const auto& entry : Entries(SpringNienConfig->ResrcCfgList, SpringNienConfig->ResrcCfgCnt)) {
    if (entry->ResrcID == model) return entry;
  }
  return nullptr;
}

void CelebrationNetMgr::Init() { RegCmdHandle<&CelebrationNetMgr::HandleSpringNianCfg>(this); }
void CelebrationNetMgr::HandleSpringNianCfg(const Ref<net::CSNotifySpringNienConfig>& notify) {
  CelebrationDataMgr::Instance().UpdateNianBeastCfg(notify);
}
void CelebrationNetMgr::SpringNianShotReq(int32_t activityType, int32_t shots) {
  Request<net::CSSpringNienShotReq> request;
  request->ActType = activityType;
  request->ShonCnt = shots;
  request.Send<&CelebrationNetMgr::SpringNianShotRes>(this);
}
void CelebrationNetMgr::SpringNianShotRes(const Ref<net::CSSpringNienShotRes>& reply) {
  GameEvent::Get<ICelebrationUI>().OnSpringNianShotRes(reply);
}
