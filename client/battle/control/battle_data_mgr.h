// What the client knows of the level that is being played: its rows in the config tables, and the message with
// which the server has opened the stage.
#pragma once

#include "base/ref.h"
#include "battle/config/level.h"
#include "battle/level/level_logic_type.h"
#include "battle/record/start_level_param.h"
#include "config/rows/challenge.h"

namespace ResDef {
struct ChapterConfig;
struct LevelBaseConfig;
struct LevelMapConfig;
}  // namespace ResDef
namespace net {
struct CSLevelNotifyEnterStage;
struct CSRoleBaseShowData;
}  // namespace net

class BattleDataMgr {
 public:
  // Raises a GameError, and keeps no stage, when the config tables lack the level, its map or its chapter.
  void EnterStage(const Ref<net::CSLevelNotifyEnterStage>& stage);
  // Whether the server has only told again which stage it has opened last. A team's goes on in its relay's room.
  bool IsCopy(const net::CSLevelNotifyEnterStage& stage) const;

  int32_t GetCurStage() const { return LevelBaseCfg ? LevelBaseCfg->Stage : 0; }
  // Before the first level these two answer the types of a normal chapter.
  ResDef::ChapterType ChapterType() const;
  BattleCore::LevelLogicType LevelLogicType() const;
  const BattleCore::GamePlayBattleConfig* GamePlayBattleCfg() const;
  Ptr<const BattleCore::LevelBaseConfig> LevelBaseCfg;
  Ptr<const BattleCore::LevelMapConfig> LevelMapCfg;
  Ptr<const BattleCore::ChapterConfig> ChapterCfg;
  // The rows with what windows show of the level: captions, pictures, buttons. Null when a table has none.
  Ptr<const ResDef::ChapterConfig> ShownChapter() const;
  Ptr<const ResDef::LevelBaseConfig> ShownLevel() const;
  Ptr<const ResDef::LevelMapConfig> ShownMap() const;
  uint64_t BattleGID = 0;

  // Builds the parameters from the server's message, anew with each call.
  BattleCore::StartLevelParam GenStartLevelParam() const;
  int32_t RandSeed() const;
  int32_t GetPlayerCnt() const;
  // For a role or an index that no player of this battle has, these answer -1, 0 or null.
  int32_t GetPlayerIdxByRoleId(uint64_t roleId) const;
  uint64_t GetPlayerRoleIdByIdx(int32_t idx) const;
  int32_t GetPlayerLevel(uint64_t roleId) const;
  Ref<net::CSRoleBaseShowData> GetMiniRoleBaseShowData(int32_t idx) const;

  // The second player of teams and duels sees the board from the other side.
  bool IsFlipYByPlayerIdx(int32_t idx) const;
  bool IsSelfFlipY() const { return m_isSelfFlipY; }
  // Whether a wave of this level is announced as a boss, or as an elite monster.
  bool IsBossWave() const { return HasWaveWarning(1); }
  bool IsEliteMonsterWave() const { return HasWaveWarning(2); }

 private:
  void SetLevel(uint32_t levelId, uint32_t mapId);
  bool HasWaveWarning(uint32_t kind) const;
  bool HasPlayer(int32_t idx) const { return idx >= 0 && idx < GetPlayerCnt(); }

  Ref<net::CSLevelNotifyEnterStage> m_stage;
  bool m_isSelfFlipY = false;
};
