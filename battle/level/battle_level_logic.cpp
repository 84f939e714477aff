#include "battle/level/battle_level_logic.h"

#include "base/format.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/core/battle.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/player/battle_player.h"

namespace BattleCore {

bool BattleLevelLogic::Init() {
  CreateVisual();
  return OnInit();
}

bool BattleLevelLogic::Start(const StartLevelParam& startParam) {
  const ConfigSet& cfg = *Context().cfg;
  m_startParam = startParam;
  m_curLevelBaseCfg = cfg.Level.GetLevelBaseCfg(startParam.m_levelID);
  if (!m_curLevelBaseCfg) {
    Context().Report(ReportLevel::Warning, Format("获取{0}的关卡配置信息失败", startParam.m_levelID));
    return false;
  }
  LeftPrepareTime = IsFirstBattleChapter()
                        ? m_curLevelBaseCfg->PrepareTime
                        : FP(cfg.Param.GetIntParam(FuncIdDef::ElementTowerAotuNextLeftPrepareTime));
  const LevelMapConfig* map = cfg.Level.GetMapCfg(startParam.m_mapID);
  if (!map) {
    Context().Report(ReportLevel::Warning, Format("获取{0}的地图信息失败", startParam.m_mapID));
    return false;
  }
  m_mapInfo = std::make_unique<MapInfo>(Context(), *map);
  return OnStart();
}

void BattleLevelLogic::Update() {
  OnUpdate();
  FlushVisualEvent();
}

void BattleLevelLogic::Destroy() {
  DestoryVisual();
  OnDestroy();
}

void BattleLevelLogic::StartSpawn() {
  IsStartSpawnMonster = true;
  OnStartSpawn();
}

void BattleLevelLogic::BattleFinish(bool isWin) {
  if (std::exchange(Context().IsBattleFinish, true)) return;
  Context().battle->IsBattleWin = isWin;
}

const ChapterConfig* BattleLevelLogic::GetCurChapterConfig() const {
  return m_curLevelBaseCfg ? Context().cfg->Level.GetChapterCfg(m_curLevelBaseCfg->ChapterID) : nullptr;
}

const GamePlayBattleConfig* BattleLevelLogic::GetCurGamePlayBattleConfig() const {
  const ChapterConfig* chapter = GetCurChapterConfig();
  return chapter ? Context().cfg->Level.GetGamePlayBattleConfg(chapter->ChapterType, chapter->ChallengeID)
                 : nullptr;
}

int32_t BattleLevelLogic::CurChapterID() const { return m_curLevelBaseCfg ? m_curLevelBaseCfg->ChapterID : 0; }
int32_t BattleLevelLogic::GetCurProgress() const { return m_curLevelBaseCfg ? m_curLevelBaseCfg->Stage : 0; }

int32_t BattleLevelLogic::GetCurResidueProgress() const {
  const ChapterConfig* chapter = GetCurChapterConfig();
  return chapter ? chapter->StageCount - GetCurProgress() : 0;
}

int32_t BattleLevelLogic::GetBeginAddGoldCnt() const {
  return m_curLevelBaseCfg ? m_curLevelBaseCfg->BeginAddGoldCnt : 0;
}

bool BattleLevelLogic::IsWishPoolOpen() const {
  const ChapterConfig* chapter = GetCurChapterConfig();
  return chapter && chapter->IsOpenWish == 1;
}

bool BattleLevelLogic::IsSupportAd() const {
  const ChapterConfig* chapter = GetCurChapterConfig();
  return chapter && chapter->IsSupportAd == 1;
}

bool BattleLevelLogic::IsTeamBattle() const {
  return m_levelLogicType == BattleLevelLogicType::TeamworkType ||
         m_levelLogicType == BattleLevelLogicType::TeamHellType;
}
bool BattleLevelLogic::IsBossBattle() const {
  return m_levelLogicType == BattleLevelLogicType::WorldBossType ||
         m_levelLogicType == BattleLevelLogicType::CrossWorldBossType ||
         m_levelLogicType == BattleLevelLogicType::LeagueBoss;
}

void BattleLevelLogic::AddInitStageCurrency(BattlePlayer& player) {
  if (!m_curLevelBaseCfg) return;
  player.AddInitStageCurrency(m_curLevelBaseCfg->BeginAddGoldCnt, m_curLevelBaseCfg->BeginAddChipCnt);
}

uint32_t BattleLevelLogic::SnapLeftBattleTime() const {
  return std::max(0, FP::Ceiling(GetLeftBattleTime()).AsInt());
}

FP BattleLevelLogic::GetMonsterTriggerTime() const {
  const LevelMonsterMgr* monsters = GetCurLevelMonsterMgr();
  return monsters ? monsters->TriggerTimer() : FP::Zero;
}

BattleLevelLogic::WaveInfo BattleLevelLogic::GetMonsterWaveInfo() const {
  const LevelMonsterMgr* monsters = GetCurLevelMonsterMgr();
  return monsters ? WaveInfo{monsters->GetCurWaveNum(), monsters->TotalWaveNum()} : WaveInfo();
}

}  // namespace BattleCore
