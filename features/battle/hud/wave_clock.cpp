#include "features/battle/hud/wave_clock.h"

#include <cmath>

#include "battle/level/battle_level_logic.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/frame/clock.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"

using BattleCore::BattleLevelLogic;
using BattleCore::FP;

static float LeftTime(const BattleLevelLogic& level, WaveClock::Kind& kind) {
  if (level.LeftPrepareTime > FP::Zero) {
    kind = WaveClock::Kind::Prepare;
    return level.LeftPrepareTime.AsFloat();
  }
  if (!level.IsLimitTimeWaveType()) {
    kind = WaveClock::Kind::NextWave;
    return level.GetLeftNextVisualWaveTriggerTime().AsFloat();
  }
  kind = WaveClock::Kind::Limit;
  FP left, total;
  level.GetLeftLimitFightTime(left, total);
  return left.AsFloat();
}

bool WaveClock::Update() {
  const BattleLevelLogic* level = ShownBattle().Logic();
  const uint32_t frame = ShownBattle().CurFrameId();
  if (!level || frame == m_frame) return false;
  m_frame = frame;
  const Kind before = m_kind;
  const int32_t seconds = std::max(static_cast<int32_t>(std::floor(LeftTime(*level, m_kind))), 0);
  m_hasSwitched = m_kind != before;
  return std::exchange(m_seconds, seconds) != seconds || m_hasSwitched;
}

float WaveClock::LeftOfLimit() const {
  const BattleLevelLogic* level = ShownBattle().Logic();
  if (!level || m_kind != Kind::Limit) return 1;
  FP left, total;
  level->GetLeftLimitFightTime(left, total);
  return total > FP::Zero ? (left / total).AsFloat() : 1;
}

std::string WaveClock::Text(const std::string& between) const {
  return TimeUtil::GetFormatTime(m_seconds, FormatTimeType::MinSecType, between);
}

StartUpTip::StartUpTip()
    : m_end(Clock::Time() + ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::ReplicaStartUpTipDur)) {}

bool StartUpTip::IsOver() const { return Clock::Time() > m_end; }

bool AreTooManyMonsters(int32_t reserve) {
  const BattleLevelLogic* level = ShownBattle().Logic();
  const int32_t limit = level ? level->GetLimitMonsterNum() : 0;
  return limit >= 1 && level->GetLivingMonsterNum() + reserve >= limit;
}
