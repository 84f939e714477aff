// What the client knows of the level that is being played: its rows in the tables, and what the server sent for
// it.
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
  // Raises a GameError, and knows no start, when a table lacks the level, its map or its chapter.
  void EnterStage(const Ref<net::CSLevelNotifyEnterStage>& stage);

  int32_t GetCurStage() const { return LevelBaseCfg ? LevelBaseCfg->Stage : 0; }
  // Those of a normal chapter until the first level.
  ResDef::ChapterType ChapterType() const;
  BattleCore::LevelLogicType LevelLogicType() const;
  const BattleCore::GamePlayBattleConfig* GamePlayBattleCfg() const;
  Ptr<const BattleCore::LevelBaseConfig> LevelBaseCfg;
  Ptr<const BattleCore::LevelMapConfig> LevelMapCfg;
  Ptr<const BattleCore::ChapterConfig> ChapterCfg;
  // The rows that windows read: captions, pictures, buttons. Null when there is none.
  Ptr<const ResDef::ChapterConfig> ShownChapter() const;
  Ptr<const ResDef::LevelBaseConfig> ShownLevel() const;
  Ptr<const ResDef::LevelMapConfig> ShownMap() const;
  uint64_t BattleGID = 0;

  // Anew with each call.
  BattleCore::StartLevelParam GenStartLevelParam() const;
  int32_t RandSeed() const;
  int32_t GetPlayerCnt() const;
  // -1, 0 and none for roles and places without a player.
  int32_t GetPlayerIdxByRoleId(uint64_t roleId) const;
  uint64_t GetPlayerRoleIdByIdx(int32_t idx) const;
  int32_t GetPlayerLevel(uint64_t roleId) const;
  Ref<net::CSRoleBaseShowData> GetMiniRoleBaseShowData(int32_t idx) const;

  // The second player of teams and duels sees the board from the other side.
  bool IsFlipYByPlayerIdx(int32_t idx) const;
  bool IsSelfFlipY() const { return m_isSelfFlipY; }
  // Whether a wave is announced like that.
  bool IsBossWave() const { return HasWaveWarning(1); }
  bool IsEliteMonsterWave() const { return HasWaveWarning(2); }

 private:
  void SetLevel(uint32_t levelId, uint32_t mapId);
  bool HasWaveWarning(uint32_t kind) const;
  bool HasPlayer(int32_t idx) const { return idx >= 0 && idx < GetPlayerCnt(); }

  Ref<net::CSLevelNotifyEnterStage> m_stage;
  bool m_isSelfFlipY = false;
};
