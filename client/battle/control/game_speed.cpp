/*
 * Works out how fast the battle's clock runs from the requested level, the battle's mode and the
 * pauses. Each change is first stored in GameSpeed, then ReCalcTimeScale reads the whole state
 * again and sets the clock, so the order in which pauses and speed changes arrive doesn't matter.
 * A pause wins over the speed, and outside the fight stage the level has no effect. BattlePause
 * objects enter their own address in the list of the GameSpeed that BattleSys holds.
 */
#include "client/battle/control/game_speed.h"

#include <algorithm>

#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "client/battle/control/battle_sys.h"
#include "engine/frame/clock.h"
#include "game/benefit/benefits.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"

using BattleCore::BattleLevelLogicType;

namespace {
float Param(FuncIdDef id) { return ParamConfigMgr::Instance().GetFloatParam(id); }
}  // namespace

void GameSpeed::BeginStage() {
  m_reqGameSpeedLv = Saved<ActorSaveData>().LastGameSpeed;
  // Holders from the last stage are forgotten here. When such a window closes later, LetGo finds
  // nothing to erase and leaves the scale alone.
  m_pauses.clear();
  m_reqPause4Relive = false;
  ReCalcTimeScale();
}

int32_t GameSpeed::MaxSpeedLv() const {
  constexpr uint32_t kSpeedCard = 1;
  return MonthlyCards().HaveBuyYueKa(kSpeedCard) ? 3 : 2;
}

void GameSpeed::SetGameSpeedLv(int32_t level, bool save) {
  // Without the card the top level is 2, so a request for 3 becomes 2, and 0 becomes 1.
  m_reqGameSpeedLv = std::clamp(level, kMinSpeedLv, MaxSpeedLv());
  if (save) {
    Saved<ActorSaveData>().LastGameSpeed = m_reqGameSpeedLv;
    Saved<ActorSaveData>().Save();
  }
  ReCalcTimeScale();
}

void GameSpeed::ManuallyForceAddSpeed(int32_t level, bool force) {
  m_reqGameSpeedLv = force ? level : std::clamp(level, kMinSpeedLv, MaxSpeedLv());
  m_forceAdjustSpeed = force;
  ReCalcTimeScale();
}

// Some modes have a speed of their own, and battles of a team go as fast as the relay server lets them.
float GameSpeed::GetFinalTimeScale(int32_t level) const {
  // The first case that fits wins: a forced level 5 gives scale 5 even in a team battle, where the
  // level would otherwise count for nothing.
  if (m_forceAdjustSpeed) return static_cast<float>(level);
  if (ShownBattle().IsTeamBattle()) return std::max(1.0f, ShownBattle().RelayClientSpeedUp().AsFloat());
  const BattleLevelLogicType mode = ShownBattle().GetCurBattleLevelLogicType();
  if (mode == BattleLevelLogicType::ThreeStarType || mode == BattleLevelLogicType::CrossWorldBossType) {
    return std::max(1.0f, Param(FuncIdDef::ThreeStarFixBattleSpeed));
  }
  if (level == 2) return Param(FuncIdDef::BattleDoubleSpeed);
  if (level == 3) return Param(FuncIdDef::BattleTripleSpeed);
  return static_cast<float>(level);
}

// Between two fights, while the merge board is put back, time runs as usual.
void GameSpeed::ReCalcTimeScale() {
  if (!BattleSys::Instance().IsInBattle()) return Clock::SetScale(1);
  const BattleCore::BattleLevelLogic* logic = ShownBattle().Logic();
  // The revival has a flag of its own, so the last window that lets go doesn't end its pause.
  if (!m_pauses.empty() || m_reqPause4Relive) {
    Clock::SetScale(0);
  } else {
    Clock::SetScale(logic && logic->IsFightStage() ? GetFinalTimeScale(m_reqGameSpeedLv) : 1);
  }
  GameEvent::Get<IBattleLogicEvent>().OnBattleTimeScaleChg();
}

// Windows can't stop the battle of a team. In the hell mode (TeamHellType) the offer of a revival still does.
void BattlePause::Hold() {
  const bool isOfTeam = ShownBattle().IsTeamBattle() && ShownBattle().IsMultiPlayerBattle();
  GameSpeed& speed = BattleSys::Instance().Speed;
  // A holder stands in the list once at most: after two calls of Hold, one LetGo is enough.
  const bool isHeld = std::find(speed.m_pauses.begin(), speed.m_pauses.end(), this) != speed.m_pauses.end();
  if (isHeld || isOfTeam) return;
  speed.m_pauses.push_back(this);
  speed.ReCalcTimeScale();
}

void BattlePause::LetGo() {
  GameSpeed& speed = BattleSys::Instance().Speed;
  // The destructor comes through here too, so the list keeps no address of a destroyed holder.
  if (std::erase(speed.m_pauses, this) > 0) speed.ReCalcTimeScale();
}

void GameSpeed::PauseGame4Relive(bool pause) {
  const BattleCoreSys& core = ShownBattle();
  if (core.GetCurBattleLevelLogicType() == BattleLevelLogicType::TeamworkType && core.IsMultiPlayerBattle())
    return;
  m_reqPause4Relive = pause;
  ReCalcTimeScale();
}
