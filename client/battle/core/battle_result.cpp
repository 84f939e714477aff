// Collects what the server needs to play the battle again.
#include "base/codec/pb_buf.h"
#include "base/format.h"
#include "base/stack_trace.h"
#include "battle/command/input_recording.h"
#include "battle/core/battle.h"
#include "battle/frame/battle_context.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/wire/battle_helper.h"
#include "core/log/vq_logger.h"
#include "core/service/vq_bugly.h"
#include "game/text/param_config_mgr.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/chapter_run.h"

using BattleCore::BattleRuntimeCheckSnap;
using BattleCore::InputCmdDataSet;

namespace {

// A recording has a limit for the commands of each player. Reports those that come near it.
void WarnOfFullRecord(const InputCmdDataSet& input, float battleTime) {
  // Compares whole numbers: with a limit of 1000, a count of 949 stays silent and 950 is reported,
  // because 950 * 100 equals 1000 * 95.
  const int32_t most = InputCmdDataSet::GetMaxFrameCmdCnt();
  const List<int32_t> counts = input.GetFrameDataCnt();
  for (int32_t i = 0; i < counts.Count(); ++i) {
    if (counts[i] * 100 < most * 95) continue;
    VqBugly::ReportException("BattleInputDataCnt warning: ",
                             Format("idx:{0}, current OtherFrameCnt: {1}, maxCnt: {2}, battleTime: {3}", i,
                                    counts[i], most, battleTime),
                             StackTrace().Text());
  }
}

// Writes the commands straight into the message.
bool PackInput(const InputCmdDataSet& input, net::CSBattlePackData& data) {
  // The buffer is just as large as the array in the message, so whatever fits into it can be
  // copied below without another check.
  ProtoBase::PbWriteBuf buf(data.Data.Max());
  // On failure DataSize and Data stay untouched, and the caller gives up the whole record.
  if (!input.ToSerilizeData(buf)) return false;
  data.DataSize = buf.getUsedSize();
  for (int32_t i = 0; i < data.DataSize; ++i) data.Data[i] = buf.getBeginPtr()[i];
  return true;
}

// Lists that don't fit are left out of the record, which the server compares: it would take the battle for a
// forged one.
void WarnOfMissingData(const BattleRuntimeCheckSnap& snap, const net::CSBattleRunCheckData& check) {
  const auto tell = [](std::string_view message, int32_t count, int32_t most) {
    VqBugly::ReportException("checkData array not enough!", Format(message, count, most), "");
  };
  for (int32_t i = 0; i < snap.m_listPlayerData.Count(); ++i) {
    // Such a player has no entry in the message to compare with, so he is reported and his lists
    // are skipped.
    if (i >= check.PlayerCount) {
      tell("snap m_listPlayerData Count > checkData.PlayerCount. i:{0}. check:{1}", i, check.PlayerCount);
      continue;
    }
    const BattleCore::BattlePlayRuntimeData& player = snap.m_listPlayerData[i];
    const net::CSBattlePlayerRunData& told = *check.PlayerRunData[i];
// Compares the length of a snapshot list with the room in the message's array, not with the part
// in use. #list puts the member's name into the report, while `name` is only text and may differ
// from the array: GridPlantList is reported as PlantList. For m_mapGridDataList the report begins
// "snap m_mapGridDataList Count > checkData MapGridList.Length".
#define LIST(list, array, name)                                                                        \
  if (player.list.Count() > told.array.Max()) {                                                        \
    tell("snap " #list " Count > checkData " name ".Length. snap:{0}. check:{1}", player.list.Count(), \
         told.array.Max());                                                                            \
  }
    LIST(m_buildGroupKeyLists, BuildGroupKeyLists, "BuildGroupKeyLists")
    LIST(m_gPSkillDataList, GPSkillCacheData, "GPSkillCacheData")
    LIST(m_freqLimitRunData, FreqLimitList, "FreqLimitList")
    LIST(m_mapGridDataList, MapGridList, "MapGridList")
    LIST(m_AwaitingItemList, AwaitItemList, "AwaitItemList")
    LIST(m_gridPlantData, GridPlantList, "PlantList")
#undef LIST
  }
}

}  // namespace

// Fills three messages from the running battle: how it began, which commands were given and what
// state it is in now. When this returns false, some of them may already be filled, so the caller
// must not use them.
bool BattleCoreSys::FillCSLevelStartParam(net::CSBattleLevelStartParam& start, net::CSBattlePackData& input,
                                          net::CSBattleRunCheckData& check) {
  // Has to come first, because the lines below use m_currBattle without a test for null.
  if (HasFailed()) return false;
  try {
    // Raises GameError when the start doesn't fit the message. It's caught here, so that callers
    // need only look at the result.
    BattleHelper::ConvertInputParamToCsParam(m_currStartParam, start);
  } catch (const GameError& error) {
    VqLogger::Warning("the start of the battle doesn't fit its message: {0}", error.what());
    return false;
  }
  // Seed and frame rate are taken from the battle's context, the values it really runs with, and
  // are written after the conversion so that they stand in the end.
  start.RandomSeed = m_currBattle->Context().randomSeed;
  start.Fps = m_currBattle->Context().fps;
  // Only reports; a recording that is nearly full is still packed.
  WarnOfFullRecord(m_currBattle->InputSet(), GetBattleTime());
  if (!PackInput(m_currBattle->InputSet(), input)) {
    VqLogger::EditorFatal("save serilize data failed");
    return false;
  }
  const BattleRuntimeCheckSnap& snap = m_currBattle->GetCurrSnap();
  BattleHelper::ConvSnap2Cs(snap, check);
  // Compares the snapshot with the filled message, so it must follow the conversion. What it finds
  // is reported but doesn't make the call fail.
  WarnOfMissingData(snap, check);
  return true;
}

bool BattleCoreSys::FillClientData(net::CSLevelFinStageClientData& data) {
  // Battle version and time are added only to a complete record.
  if (!FillCSLevelStartParam(*data.StartParam, *data.InputData, *data.PlayerRunCheckData)) {
    VqLogger::Warning("FillCSLevelStartParam failed: {0}", false);
    return false;
  }
  data.BattleVersion = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BattleVersion);
  // The cast drops the fraction: 59.9 becomes 59.
  data.LastTime = static_cast<uint32_t>(GetBattleTime());
  return true;
}
