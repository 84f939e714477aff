// Levels with bosses: some must be beaten in time, and one mode brings the hero to them.
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/player_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/frame/battle_context.h"
#include "battle/level/belt_level_logic.h"
#include "battle/level/level_modes.h"
#include "battle/move/cobrand_drift_move_cmpt.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

using VisualWaves = WaveLevelRules::VisualWaves;

struct WorldBossLevelLogic : NormalLevelLogic {
  explicit WorldBossLevelLogic(BattleContext& context)
      : NormalLevelLogic(context, {.type = BattleLevelLogicType::WorldBossType,
                                   .visualWaves = VisualWaves::Decide,
                                   .canStartEarly = false}) {}
  bool IsFinishHideWave() const override { return false; }
};

// Like the world boss, but items come on a belt with an interval and item limit of its own.
struct CrossWorldBossLevelLogic : BeltLevelLogic {
  explicit CrossWorldBossLevelLogic(BattleContext& context)
      : BeltLevelLogic(context,
                       {.type = BattleLevelLogicType::CrossWorldBossType,
                        .visualWaves = VisualWaves::Decide,
                        .canStartEarly = false},
                       FuncIdDef::CrossBossMoveBeltIntervalTime, FuncIdDef::CrossBossMoveBeltMaxItemCnt) {}
  bool IsFinishHideWave() const override { return false; }
};

// A time limit for the whole chapter, which runs only while monsters fight.
class LeagueBossLevelLogic : public NormalLevelLogic {
 public:
  // The type can be replaced so that a derived mode keeps this time limit under its own
  // LogicType(). HasFightPlan() compares that type, so it holds for LeagueBoss but not for
  // CobrandDrift.
  explicit LeagueBossLevelLogic(BattleContext& context,
                                BattleLevelLogicType type = BattleLevelLogicType::LeagueBoss)
      : NormalLevelLogic(context, {.type = type}) {}

  // Until monsters come, the whole limit is left. With a limit of 37, a start at 5 and the time
  // now 8, it gives 37 - 8 + 5 = 34. The result never drops below 0.
  FP GetLeftBattleTime() const override {
    if (!IsStartSpawnMonster) return m_limitTime;
    // Once the last wave is beaten the clock stands still at that moment, so the time left no
    // longer shrinks.
    const FP now = m_endKillMonsterTime > FP::Zero ? m_endKillMonsterTime : Context().time;
    return TSMath::Max(FP::Zero, m_limitTime - now + m_startFightTime);
  }
  void OnStartSpawn() override {
    m_startFightTime = Context().time;
    NormalLevelLogic::OnStartSpawn();
  }

 protected:
  // A later stage goes on with the time that the start parameters carry over; the first stage
  // takes the limit from its configuration row. Without a row the limit stays 0, which is exceeded
  // as soon as time moves past the start of the fight.
  bool OnStart() override {
    const GamePlayBattleConfig* battle = GetCurGamePlayBattleConfig();
    if (!CurIsFirstStage()) {
      m_limitTime = static_cast<int32_t>(StartParam().m_leftBattleFightTime);
    } else if (battle) {
      m_limitTime = battle->TimeLimit;
    }
    return NormalLevelLogic::OnStart();
  }
  bool IsOverLimit() override {
    // With a limit of 2 and a start at 0, the difference at time 2 is exactly 0 and the limit
    // still holds; a moment later it is negative and the limit is exceeded.
    return IsStartSpawnMonster && m_limitTime - Context().time + m_startFightTime < FP::Zero;
  }
  void OnAllWavesEnded() override { m_endKillMonsterTime = Context().time; }

 private:
  FP m_limitTime, m_startFightTime;
  FP m_endKillMonsterTime;  // when the last wave was beaten; 0 before that
};

// Adds drifting heroes to the rules of the league boss, whose time limit it keeps.
struct CobrandDriftLevelLogic : LeagueBossLevelLogic {
  explicit CobrandDriftLevelLogic(BattleContext& context)
      : LeagueBossLevelLogic(context, BattleLevelLogicType::CobrandDrift) {}

  void OnPlayersReady() override {
    for (const BattlePlayer* player : Context().playerMgr->Players()) {
      const ActorRef hero = player->MainPlayerEntity();
      if (ActorEntityHelper::IsDied(hero)) continue;
      // The cast gives null for a hero who moves in another way, and he is left as he is.
      if (auto* move = dynamic_cast<CobrandDriftMoveCmpt*>(hero->MoveCmpt)) move->ChangeDriftMoveState(true);
    }
  }

  // The screen goes along with the hero.
  TSVector GetScreenCenter() const override {
    // The first player's hero decides for everyone, so at least one player must exist.
    const PlayerEntity* hero = Context().playerMgr->Players()[0]->MainPlayerEntity();
    // Only z follows him: born at z 4 and now at z 12, he puts the centre at (0, 0, 8). Without a
    // hero it stays at the origin.
    return hero ? TSVector(0, 0, hero->Position().z - hero->CreateData.m_bornPos.z) : TSVector::zero;
  }
};

}  // namespace

LevelLogicPtr MakeWorldBossLevel(BattleContext& context) { return std::make_unique<WorldBossLevelLogic>(context); }
LevelLogicPtr MakeCrossWorldBossLevel(BattleContext& context) {
  return std::make_unique<CrossWorldBossLevelLogic>(context);
}
LevelLogicPtr MakeLeagueBossLevel(BattleContext& context) {
  return std::make_unique<LeagueBossLevelLogic>(context);
}
LevelLogicPtr MakeCobrandDriftLevel(BattleContext& context) {
  return std::make_unique<CobrandDriftLevelLogic>(context);
}

}  // namespace BattleCore
