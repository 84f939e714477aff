// A battle with everything in it that changes, from the first random number to the last monster. Battles share
// only their tables, so any number of them can run at once, each on a thread.
//
//   Battle battle(config, 30, seed);
//   battle.StartLevel(startParam, input, step);
//   while (!battle.HasProcessBattleFin()) step.StepNext();
#pragma once

#include <memory>

#include "battle/entity/visual_factory.h"
#include "battle/frame/timer.h"
#include "battle/record/run_check_snap.h"
#include "battle/record/start_level_param.h"

namespace BattleCore {

class BattleStep;
class BattleSystem;
class InputCmdDataSet;
struct SkillDispData;

struct BattleGlobalCfg {
  FP BattleMaxTime;
  FP BattleMaxWaitReviveTime;  // how long a player can decide on a revival
  int32_t BattleTeamModeReviveAddSunCnt = 0;
};

class Battle {
 public:
  Battle(const ConfigSet& config, int32_t fps, int32_t randSeed, Reporter* reporter = nullptr);
  ~Battle();
  Battle(const Battle&) = delete;
  Battle& operator=(const Battle&) = delete;

  BattleContext& Context() { return m_context; }
  const BattleContext& Context() const { return m_context; }
  // Register views here before the level starts. Without them the battle runs without pictures.
  EntityVisualFactory& VisualFactory() { return m_visualFactory; }
  const BattleGlobalCfg& GlobalCfg() const { return m_globalCfg; }

  // False, with a report, when the level can't begin. `input` and `step` aren't owned, and outlive the battle.
  bool StartLevel(const StartLevelParam& startParam, BattleInput& input, BattleStep& step);
  bool IsStartBattle() const { return m_isStarted; }
  int32_t CurBattleType() const { return m_curBattleType; }  // LevelLogicType, as in the start parameters

  // Plays a frame. The step calls it (battle_step.h).
  void FixedUpdate(uint32_t frameId);
  void FlushVisualEvent();
  uint32_t CurrFrameId() const { return m_currFrameId; }

  // True when the level is over, and nothing changes any more.
  bool HasProcessBattleFin() const { return m_hasProcessBattleFin; }
  bool IsBattleWin = false;

  // Call it when an error has ended a frame early. The battle can't go on after half a frame, so it stands still.
  void MarkBroken(const std::string& place, const std::exception& error);
  bool IsBroken() const { return m_isBroken; }

  // For the skill editor: casts that begin later use the new data, running ones keep the old data.
  void UpdateSkillDispData(int32_t skillDispId, SkillDispData dispData);

  // The values that the server compares. Once the battle has finished, they are those of its last frame.
  const BattleRuntimeCheckSnap& GetCurrSnap();
  const InputCmdDataSet& InputSet() const { return *m_inputSet; }
  // Two runs of a battle that differ in anything that matters get different hashes, from that frame on.
  uint64_t StateHash() const;

 private:
  template <class T>
  T* AddSystem();
  bool DoStartLevel(const StartLevelParam& startParam);
  void Finish();

  BattleContext m_context;
  EntityVisualFactory m_visualFactory;
  FTimerMgr m_timers{m_context};
  BattleGlobalCfg m_globalCfg;
  std::unique_ptr<BattleLevelLogic> m_logic;
  std::vector<std::unique_ptr<BattleSystem>> m_listSystem;
  std::unique_ptr<SkillDamageHelper> m_damageHelper;
  std::unique_ptr<SkillShootUtil> m_shootUtil;
  std::unique_ptr<InputCmdDataSet> m_inputSet;
  BattleRuntimeCheckSnap m_snap;
  int32_t m_curBattleType = 0;
  uint32_t m_currFrameId = 0;
  bool m_needRecordInputSet = false;
  bool m_isStarted = false;
  bool m_hasProcessBattleFin = false;
  bool m_isBroken = false;
};

}  // namespace BattleCore
