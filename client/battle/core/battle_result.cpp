// What the server needs to play the battle again.
#include "base/codec/pb_buf.h"
#include "base/format.h"
#include "battle/command/input_recording.h"
#include "battle/core/battle.h"
#include "battle/frame/battle_context.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/wire/battle_helper.h"
#include "core/log/vq_logger.h"
#include "core/service/vq_bugly.h"
#include "proto/battle_check.h"
#include "proto/battle_start.h"

using namespace BattleCore;

namespace {

// Recordings have a limit for each player: those that come near it are worth knowing.
void WarnOfFullRecord(const InputCmdDataSet& input, float battleTime) {
  const int32_t most = InputCmdDataSet::GetMaxFrameCmdCnt();
  const List<int32_t> counts = input.GetFrameDataCnt();
  for (int32_t i = 0; i < counts.Count(); ++i) {
    if (counts[i] * 100 < most * 95) continue;
    VqBugly::ReportException("BattleInputDataCnt warning: ",
                             Format("idx:{0}, current OtherFrameCnt: {1}, maxCnt: {2}, battleTime: {3}", i,
                                    counts[i], most, battleTime),
                             "");
  }
}

// Straight into the message.
bool PackInput(const InputCmdDataSet& input, net::CSBattlePackData& data) {
  ProtoBase::PbWriteBuf buf(data.Data.Max());
  if (!input.ToSerilizeData(buf)) return false;
  data.DataSize = buf.getUsedSize();
  for (int32_t i = 0; i < data.DataSize; ++i) data.Data[i] = buf.getBeginPtr()[i];
  return true;
}

}  // namespace

bool BattleCoreSys::FillCSLevelStartParam(net::CSBattleLevelStartParam& start, net::CSBattlePackData& input,
                                          net::CSBattleRunCheckData& check) {
  if (HasFailed()) return false;
  try {
    BattleHelper::ConvertInputParamToCsParam(m_currStartParam, start);
  } catch (const GameError& error) {
    VqLogger::Warning("the start of the battle doesn't fit its message: {0}", error.what());
    return false;
  }
  start.RandomSeed = m_currBattle->Context().randomSeed;
  start.Fps = m_currBattle->Context().fps;
  WarnOfFullRecord(m_currBattle->InputSet(), GetBattleTime());
  if (!PackInput(m_currBattle->InputSet(), input)) {
    VqLogger::EditorFatal("save serilize data failed");
    return false;
  }
  BattleHelper::ConvSnap2Cs(m_currBattle->GetCurrSnap(), check);
  return true;
}
