// Turns the start and the end of a battle into the server's messages, and back. Nothing is rounded, because the
// server plays every battle again.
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
  // The message has everything except the rules of the level: m_levelLogicType stays 0.
  static BattleCore::StartLevelParam CreateBattleParam(const net::CSLevelNotifyEnterStage& stage);
  static BattleCore::BattleFreqLimitCfg GetFreqLimitCfg(const net::CSFreqLimitCfg& limit);

  // The other direction. The caller adds the frame rate and the seed, which belong to the battle and not to the
  // level. Raises a GameError when a list is longer than its message allows.
  static void ConvertInputParamToCsParam(const BattleCore::StartLevelParam& param,
                                         net::CSBattleLevelStartParam& start);

  // Writes how the battle stands now. A list that is too long for its field stays empty, with a warning.
  static void ConvSnap2Cs(const BattleCore::BattleRuntimeCheckSnap& snap, net::CSBattleRunCheckData& check);

  // Compares the end of a battle that was played again with its record (run_check.cpp), and returns the code of
  // the first difference. Up to three frames more or less don't count.
  static net::CSBattleCheckResult CheckResult(const BattleCore::BattleRuntimeCheckSnap& snap, int32_t runFrames,
                                              int32_t recordedFrames, const net::CSBattleRunCheckData& data);
};
