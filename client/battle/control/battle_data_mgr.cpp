#include "client/battle/control/battle_data_mgr.h"

#include <tuple>

#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/wire/battle_helper.h"
#include "core/log/vq_logger.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/battle_player.h"
#include "proto/chapter_run.h"
#include "proto/role.h"

using BattleCore::StartLevelParam;

void BattleDataMgr::EnterStage(const Ref<net::CSLevelNotifyEnterStage>& stage) {
  m_stage = nullptr;
  BattleGID = stage->BattleGID;
  SetLevel(static_cast<uint32_t>(stage->LevelID), static_cast<uint32_t>(stage->MapID));
  m_stage = stage;
  m_isSelfFlipY = IsFlipYByPlayerIdx(GetPlayerIdxByRoleId(CurPlayer() ? CurPlayer()->roleid : 0));
}

bool BattleDataMgr::IsCopy(const net::CSLevelNotifyEnterStage& stage) const {
  const auto told = [](const net::CSLevelNotifyEnterStage& each) {
    return std::tuple(each.LevelID, each.Stage, each.RandSeed, each.BattleGID, each.RelayRoomInfo->RoomID,
                      each.RelayRoomInfo->RoomSeq);
  };
  return m_stage && told(*m_stage) == told(stage);
}

void BattleDataMgr::SetLevel(uint32_t levelId, uint32_t mapId) {
  const auto found = [](auto* row, const char* missing, int64_t id) {
    if (!row) VqLogger::Fatal(missing, id);
    return row;
  };
  const BattleCore::LevelCfgMgr& levels = ShownBattle().Config().Level;
  LevelBaseCfg =
      found(levels.GetLevelBaseCfg(levelId), "[EnterBattle] get levelBaseConfig failed. levelId:{0}", levelId);
  GameEvent::Get<IBattleLogicEvent>().OnBattleProcessChg();
  LevelMapCfg = found(levels.GetMapCfg(mapId), "[EnterBattle] get LevelMapCfg failed. mapId:{0}", mapId);
  ChapterCfg = found(levels.GetChapterCfg(LevelBaseCfg->ChapterID),
                     "[EnterBattle] get ChapterCfg failed. ChapterID:{0}", LevelBaseCfg->ChapterID);
}

ResDef::ChapterType BattleDataMgr::ChapterType() const {
  return ChapterCfg ? static_cast<ResDef::ChapterType>(ChapterCfg->ChapterType)
                    : ResDef::ChapterType::CHAPTER_TYPE_NORMAL;
}
BattleCore::LevelLogicType BattleDataMgr::LevelLogicType() const {
  using Type = BattleCore::LevelLogicType;
  return LevelBaseCfg ? static_cast<Type>(LevelBaseCfg->LogicType) : Type::NormalLevelType;
}
const BattleCore::GamePlayBattleConfig* BattleDataMgr::GamePlayBattleCfg() const {
  if (!ChapterCfg) return nullptr;
  return ShownBattle().Config().Level.GetGamePlayBattleConfg(ChapterCfg->ChapterType, ChapterCfg->ChallengeID);
}

Ptr<const ResDef::ChapterConfig> BattleDataMgr::ShownChapter() const {
  return ChapterCfg ? LevelTables().GetChapterCfg(ChapterCfg->ChapterID) : nullptr;
}
Ptr<const ResDef::LevelBaseConfig> BattleDataMgr::ShownLevel() const {
  return LevelBaseCfg ? LevelTables().GetLevelBaseCfg(LevelBaseCfg->LevelID) : nullptr;
}
Ptr<const ResDef::LevelMapConfig> BattleDataMgr::ShownMap() const {
  return LevelMapCfg ? LevelTables().GetMapCfg(LevelMapCfg->MapID) : nullptr;
}

StartLevelParam BattleDataMgr::GenStartLevelParam() const {
  StartLevelParam param = BattleHelper::CreateBattleParam(*m_stage);
  param.m_levelLogicType = LevelBaseCfg->LogicType;
  return param;
}
int32_t BattleDataMgr::RandSeed() const { return m_stage ? m_stage->RandSeed : 0; }
int32_t BattleDataMgr::GetPlayerCnt() const {
  return m_stage ? std::min(m_stage->PlayerCnt, m_stage->PlayerData.Max()) : 0;
}
int32_t BattleDataMgr::GetPlayerIdxByRoleId(uint64_t roleId) const {
  for (int32_t i = 0; i < GetPlayerCnt(); ++i) {
    if (GetPlayerRoleIdByIdx(i) == roleId) return i;
  }
  return -1;
}
uint64_t BattleDataMgr::GetPlayerRoleIdByIdx(int32_t idx) const {
  return HasPlayer(idx) ? m_stage->PlayerData[idx]->PlayerBattleData->RoleID : 0;
}
int32_t BattleDataMgr::GetPlayerLevel(uint64_t roleId) const {
  const int32_t idx = GetPlayerIdxByRoleId(roleId);
  return HasPlayer(idx) ? m_stage->PlayerData[idx]->PlayerBattleData->PlayerBaseData->PlayerLevel : 0;
}
Ref<net::CSRoleBaseShowData> BattleDataMgr::GetMiniRoleBaseShowData(int32_t idx) const {
  return HasPlayer(idx) ? m_stage->PlayerData[idx]->PlayerShowData : nullptr;
}

bool BattleDataMgr::IsFlipYByPlayerIdx(int32_t idx) const {
  const ResDef::ChapterType type = ChapterType();
  return idx == 1 &&
         (type == ResDef::ChapterType::CHAPTER_TYPE_TEAM_WORK || type == ResDef::ChapterType::CHAPTER_TYPE_PVP ||
          type == ResDef::ChapterType::CHAPTER_TYPE_TEAM_HELL);
}

bool BattleDataMgr::HasWaveWarning(uint32_t kind) const {
  if (!LevelBaseCfg) return false;
  for (const BattleCore::LevelWaveConfig* wave :
       ShownBattle().Config().Level.GetLevelWaves(LevelBaseCfg->LevelID)) {
    if (wave->WaveWarning == kind) return true;
  }
  return false;
}
