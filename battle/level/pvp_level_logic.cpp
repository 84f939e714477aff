// Duels. No monsters come and nobody is revived: the side whose heroes, plants and pets are all down loses. The
// result is told from the attackers' side.
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/timer.h"
#include "battle/level/level_modes.h"
#include "battle/level/normal_level_logic.h"
#include "battle/num/ts_math.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

// Replaces the base's OnUpdate as a whole, so the base's rules for winning and losing don't apply.
// It still moves the stage on, since the fight begins only after the preparation.
class PvpLevelLogic : public NormalLevelLogic {
 public:
  explicit PvpLevelLogic(BattleContext& context)
      : NormalLevelLogic(context, {.type = BattleLevelLogicType::PvpType,
                                   .canStartEarly = false,
                                   .warnsAtStart = false,
                                   .hasWaves = false}) {
    // Attacks are held back until OnStartSpawn, and again once Decide has fixed the result.
    CanAttack = false;
  }

  // The base isn't called, so its monster manager starts no spawning. The time limit counts from
  // here, not from the start of the battle.
  void OnStartSpawn() override {
    CanAttack = true;
    m_startFightTime = Context().time;
  }
  void RelivePlayer(BattlePlayer&, uint8_t) override {}
  bool IsFinishHideWave() const override { return false; }
  int32_t GetLivingMonsterNum() const override { return 0; }
  void GetLeftLimitFightTime(FP& left, FP& total) const override {
    total = LimitTime();
    // Before the fight the whole limit is shown as left; afterwards it never drops below 0.
    left = IsStartSpawnMonster ? TSMath::Max(FP::Zero, LeftTime()) : LimitTime();
  }

 protected:
  bool OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override {
    // The timer's action points to this object, so it is stopped before the rest is torn down.
    Context().timerMgr->DestroyTimer(m_autoPlayAoShuTimer);
    NormalLevelLogic::OnDestroy();
  }

 private:
  FP LimitTime() const { return GetLevelBaseCfg()->LimitTime; }
  // With a limit of 60, a start at 5 and the time now 25, 60 - 25 + 5 = 40 are left.
  FP LeftTime() const { return LimitTime() - Context().time + m_startFightTime; }
  void UpdateAutoPlayAoShuTimer();
  bool CheckSideFightActorIsAllDie(ActorEntitySide side) const;
  void Decide(bool isWin);

  FTimer m_autoPlayAoShuTimer;
  FP m_startFightTime;
  FP m_battleFinishTime;  // 0 while the duel isn't decided
  // Holds the result from Decide until the delay is over.
  bool m_finishResult = false;
};

bool PvpLevelLogic::OnStart() {
  const FP interval = Context().cfg->Level.GetPvpParam(PvpDuelFuncID::PVP_FUNC_AUTO_ADD_MP_INTERVAL);
  // An interval of FP::EN2 or less creates no timer, so neither the mana nor the casting below
  // happens.
  if (interval > FP::EN2) {
    Context().timerMgr->CreateLoopTimer(m_autoPlayAoShuTimer, "AutoPlayAoShuTimer", interval,
                                        TimerAction::Of<&PvpLevelLogic::UpdateAutoPlayAoShuTimer>(this));
  }
  return NormalLevelLogic::OnStart();
}

// In a duel mana comes by itself, and the players' spells are cast by themselves.
void PvpLevelLogic::UpdateAutoPlayAoShuTimer() {
  const int32_t mana = Context().cfg->Level.GetPvpParam(PvpDuelFuncID::PVP_FUNC_AUTO_ADD_MP_VALUE).AsInt();
  for (const BattlePlayer* player : Context().playerMgr->Players()) {
    if (player->IsDied()) continue;
    // Mana is added before the check, so the new amount already counts for a cast in the same
    // tick.
    player->m_playerAoShuMgr->AddMP(mana);
    player->m_playerAoShuMgr->CheckNeedPlayAuShu();
  }
}

// When both sides fall together, the attackers win.
void PvpLevelLogic::OnUpdate() {
  if (Context().IsBattleFinish) return;
  // The result is fixed during this delay: neither the time limit nor further falls are looked at.
  // A duel decided at 30 with a delay of 2 ends at 32.
  if (m_battleFinishTime > FP::Zero) {
    if (Context().time >= m_battleFinishTime) BattleFinish(m_finishResult);
    return;
  }
  if (IsStartSpawnMonster) {
    // Running out of time is a defeat for the attackers, however many of them still stand. With
    // exactly 0 left the duel goes on.
    if (LeftTime() < FP::Zero) return BattleFinish(false);
    if (CheckSideFightActorIsAllDie(ActorEntitySide::SideDef)) return Decide(true);
    if (CheckSideFightActorIsAllDie(ActorEntitySide::SideAtk)) return Decide(false);
  }
  UpdateStage();
}

// An actor that has another bar of hit points isn't down yet.
bool PvpLevelLogic::CheckSideFightActorIsAllDie(ActorEntitySide side) const {
  for (const ActorEntity* actor : Context().actorMgr->GetAllActorsBySide(side)) {
    const ActorEntityType type = actor->ActorType();
    // Monsters and actors of type eAoShu don't keep a side in the duel. A side with no other
    // actors counts as down.
    if (type == ActorEntityType::eMonster || type == ActorEntityType::eAoShu) continue;
    // All three must hold for an actor to be down: it has died, has no hit points, and has no bar
    // left.
    if (!actor->IsDied() || actor->Data->Hp() > 0 || actor->Data->HpCount() > 0) return false;
  }
  return true;
}

void PvpLevelLogic::Decide(bool isWin) {
  m_finishResult = isWin;
  m_battleFinishTime = Context().time + Context().cfg->Param.GetFloatParam(FuncIdDef::PVPFightEndDelayTime);
  // Stops the survivors from attacking while the end is delayed.
  CanAttack = false;
}

}  // namespace

// The class is local to its source, so this is how other code gets a duel.
LevelLogicPtr MakePvpLevel(BattleContext& context) { return std::make_unique<PvpLevelLogic>(context); }

}  // namespace BattleCore
