// The server's words for a battle and the battle's own: how it starts, and how it ended. Nothing is rounded, for
// the server plays every battle again.
#pragma once

#include "battle/record/run_check_snap.h"
#include "battle/record/start_level_param.h"

namespace net {
struct CSBattleLevelStartParam;
struct CSBattleRunCheckData;
struct CSFreqLimitCfg;
struct CSLevelNotifyEnterStage;
enum class CSBattleCheckResult : int32_t;
}  // namespace net

struct BattleHelper {
  static BattleCore::StartLevelParam CreateBattleParam(const net::CSBattleLevelStartParam& start);
  // The server's notify has everything but the rules of the level: m_levelLogicType stays 0.
  static BattleCore::StartLevelParam CreateBattleParam(const net::CSLevelNotifyEnterStage& stage);
  static BattleCore::BattleFreqLimitCfg GetFreqLimitCfg(const net::CSFreqLimitCfg& limit);

  // The way back. The frame rate and the seed are the battle's, not the level's: the caller adds them.
  // Raises a GameError when a list is longer than its message allows.
  static void ConvertInputParamToCsParam(const BattleCore::StartLevelParam& param,
                                         net::CSBattleLevelStartParam& start);

  // How the battle stands now. A list that is too long stays empty, with a warning; the rest still travels.
  static void ConvSnap2Cs(const BattleCore::BattleRuntimeCheckSnap& snap, net::CSBattleRunCheckData& check);

  // Whether a battle that was played again ended as recorded (run_check.cpp): the code of the first difference. Up
  // to three frames don't matter.
  static net::CSBattleCheckResult CheckResult(const BattleCore::BattleRuntimeCheckSnap& snap, int32_t runFrames,
                                              int32_t recordedFrames, const net::CSBattleRunCheckData& data);
};
