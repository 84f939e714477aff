// What all parts of a running battle share: time, random numbers, ids, pools, and pointers to the other parts.
// Each battle has a context of its own and uses no global data, so many battles can run at once.
#pragma once

#include "battle/frame/graveyard.h"
#include "battle/frame/pool.h"
#include "battle/frame/reporter.h"
#include "battle/num/ts_random.h"

namespace BattleCore {

class ActorEntityMgr;
class ActorSnapshotMgr;
class Battle;
class BattleInput;
class BattleLevelLogic;
class BulletMgr;
class ConfigSet;
class EntityVisualFactory;
class FTimerMgr;
class PlayerManager;
class SkillDamageHelper;
class SkillShootUtil;

class BattleContext {
 public:
  BattleContext(int32_t fps, int32_t randSeed, Reporter* reporter = nullptr)
      : fps(fps), deltaTime(FP::One / fps), randomSeed(randSeed), random(randSeed), reporter(reporter) {}
  BattleContext(const BattleContext&) = delete;
  BattleContext& operator=(const BattleContext&) = delete;

  int32_t fps;
  FP deltaTime;  // of one frame, in seconds
  FP time;       // of the frame being played: deltaTime * frame number
  int32_t randomSeed;
  TSRandom random;  // for everything without a generator of its own
  bool IsBattleFinish = false;
  bool IsSkillEditor = false;
  FMemPoolMgr pools;
  Graveyard graveyard;
  struct NestedCalls {
    int32_t depth = 0;
    bool isTooDeep = false;
  };
  NestedCalls nestedCalls;  // nested_call.h

  // These are set while the battle is made and started.
  const ConfigSet* cfg = nullptr;  // shared with other battles, never changed
  EntityVisualFactory* visualFactory = nullptr;
  Battle* battle = nullptr;
  FTimerMgr* timerMgr = nullptr;
  ActorEntityMgr* actorMgr = nullptr;
  PlayerManager* playerMgr = nullptr;
  BulletMgr* bulletMgr = nullptr;
  ActorSnapshotMgr* actorSnapshotMgr = nullptr;
  SkillDamageHelper* damageHelper = nullptr;
  SkillShootUtil* shootUtil = nullptr;
  BattleInput* input = nullptr;
  BattleLevelLogic* logic = nullptr;

  FP GetTime() const { return time; }
  FP Next01() { return random.Next01(); }
  int32_t Next(int32_t min, int32_t max) { return random.Next(min, max); }
  FP Next(FP min, FP max) { return random.Next(min, max); }
  TSVector2 RandomInsideCircle(FP radius) { return random.RandomInsideCircle(radius); }

  // These count up: 1, 2, 3 ...
  uint32_t AllocNextSkillGID() { return m_nextSkillGID++; }
  uint32_t AllocNextHandleGID() { return m_nextHandleGID++; }
  uint32_t AllocNextSkillElemDataGID() { return m_nextSkillElemDataGID++; }

  Reporter* reporter;  // may be null
  void Report(ReportLevel level, const std::string& text) {
    if (reporter) reporter->Report(level, text);
  }

 private:
  uint32_t m_nextSkillGID = 1;
  uint32_t m_nextHandleGID = 1;
  uint32_t m_nextSkillElemDataGID = 1;
};

}  // namespace BattleCore
