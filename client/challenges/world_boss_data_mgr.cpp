#include "client/challenges/world_boss_data_mgr.h"

#include "base/number.h"
#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/res_level_net_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWorldBossUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/tables/challenge_config_managers.h"
#include "proto/game_play_notify.h"

using ResDef::ActivityType;
using ResDef::FuncType;

// --- both bosses

const BossDataMgr& BossDataMgr::Of(const ResDef::ChapterConfig& chapter) {
  const bool isOfAllServers = chapter.ChapterType == ToInt(ResDef::ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS);
  if (isOfAllServers) return CrossWorldBossDataMgr::Instance();
  return WorldBossDataMgr::Instance();
}
Ptr<const ResDef::ChallengeConfig> BossDataMgr::ChallengeCfg() const {
  return ChallengeConfigMgr::Instance().GetCfgByActivityType(Activity);
}
bool BossDataMgr::CheckRedPoint() const {
  return IsOffered(Function, Activity) && ChallengeCfg() && GetAttempts().Left() > 0;
}
void BossDataMgr::SaoDangReq() const { ResLevelNetMgr::Instance().ChapterSaoDangReq(ChapterID()); }
void BossDataMgr::BuyBattleCountReq() const {
  if (auto cfg = ChallengeCfg()) ChallengeNetMgr::Instance().ChallengeActBuyCountReq(cfg->ChallengeID, 1);
}

// --- the boss of this server

WorldBossDataMgr::WorldBossDataMgr()
    : BossDataMgr(FuncType::FUNC_TYPE_WORLD_BOSS, ActivityType::ACTIVITY_TYPE_WORLD_BOSS) {}

void WorldBossDataMgr::UpdatePlayerWorldBossData(const Ref<net::CSNotifyWorldBossData>& notify) {
  m_worldBossData = notify;
  GameEvent::Get<IWorldBossUI>().OnPlayerWorldBossDataUpdate();
}

Attempts WorldBossDataMgr::GetAttempts() const {
  if (!m_worldBossData) return FightsOf(Function, 0, 0);
  return FightsOf(Function, m_worldBossData->BuyChallengeCnt + m_worldBossData->ItemAddChallengeCnt,
                  m_worldBossData->ChallengeCnt);
}
int32_t WorldBossDataMgr::ChapterID() const { return ChallengeDataMgr::Instance().GetInitChapterID(Function); }
int64_t WorldBossDataMgr::GetTotalDamage() const {
  return m_worldBossData ? static_cast<int64_t>(m_worldBossData->DailyTotalDamage) : 0;
}
int64_t WorldBossDataMgr::GetSaoDangDamage() const {
  return m_worldBossData ? static_cast<int64_t>(m_worldBossData->DailyMaxDamage) : 0;
}
int32_t WorldBossDataMgr::LastStage() const { return m_worldBossData ? m_worldBossData->LastStage : 0; }

// --- the boss of all servers

CrossWorldBossDataMgr::CrossWorldBossDataMgr()
    : BossDataMgr(FuncType::FUNC_TYPE_CROSS_WORLD_BOSS, ActivityType::ACTIVITY_TYPE_CROSS_WORLD_BOSS) {}

void CrossWorldBossDataMgr::UpdatePlayerCrossWorldBossData(const Ref<net::CSNotifyCrossWorldBossData>& notify) {
  m_crossWorldBossData = notify;
  GameEvent::Get<IWorldBossUI>().OnPlayerWorldBossDataUpdate();
}

Attempts CrossWorldBossDataMgr::GetAttempts() const {
  if (!m_crossWorldBossData) return FightsOf(Function, 0, 0);
  return FightsOf(Function, m_crossWorldBossData->BuyBattleNum, m_crossWorldBossData->BattleCount);
}
int32_t CrossWorldBossDataMgr::ChapterID() const {
  return m_crossWorldBossData ? m_crossWorldBossData->ChapterID
                              : ChallengeDataMgr::Instance().GetInitChapterID(Function);
}
int64_t CrossWorldBossDataMgr::GetTotalDamage() const {
  return m_crossWorldBossData ? m_crossWorldBossData->TotalDamage : 0;
}
int64_t CrossWorldBossDataMgr::GetSaoDangDamage() const {
  return m_crossWorldBossData ? m_crossWorldBossData->LastDamage : 0;
}

void WorldBossNetMgr::Init() {
  RegCmdHandle<&WorldBossDataMgr::UpdatePlayerWorldBossData>(&WorldBossDataMgr::Instance());
  RegCmdHandle<&CrossWorldBossDataMgr::UpdatePlayerCrossWorldBossData>(&CrossWorldBossDataMgr::Instance());
}
