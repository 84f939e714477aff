// What is special about a wave: when it starts, and what its end does. Most just start. Some open or are a hidden
// wave; some hold the level's clock while they are alive, as a group.
#pragma once

#include <memory>

#include "battle/config/level.h"

namespace BattleCore {

class BattleContext;
class BattleLevelLogic;
class BattlePlayer;
class LevelMonsterMgr;

struct LimitTimeInfo {
  FP leftTime, totalTime;
};

class WaveFuncBase {
 public:
  WaveFuncBase(LevelMonsterMgr& mgr, const LevelWaveConfig& cfg, BattlePlayer& ownPlayer)
      : m_mgr(mgr), m_cfg(cfg), m_ownPlayer(ownPlayer) {}
  virtual ~WaveFuncBase() = default;

  // Whether the wave may start now. Asked in each frame until it is true.
  virtual bool Trigger() { return true; }
  virtual void OnWaveEnd() {}
  virtual void OnDestory() {}
  virtual bool IsLimitTimeType() const { return false; }
  virtual LimitTimeInfo GetLimitTimeInfo() const { return {}; }
  WaveFuncType GetWaveFuncType() const;

 protected:
  BattleContext& Context() const;
  int32_t Param(int32_t index) const;

  LevelMonsterMgr& m_mgr;
  const LevelWaveConfig& m_cfg;
  BattlePlayer& m_ownPlayer;
};

// Made by the row's FunData.Type. A wave of an unknown type just starts.
std::unique_ptr<WaveFuncBase> CreateWaveFunc(LevelMonsterMgr& mgr, const LevelWaveConfig& cfg,
                                             BattlePlayer& ownPlayer);

}  // namespace BattleCore
