/*
 * Checks frame by frame that the running battle can be repeated from its serialized start and
 * commands. The constructor turns the start into the wire message and back, compares both and
 * begins the second battle with the copy. StepNext then feeds that battle the commands recorded
 * for the same frame and compares the two states. Failures end in Differ, which sets m_isOver, so
 * that later calls of StepNext return at once.
 */
#include "client/battle/core/battle_native_step_debugger.h"

#include <filesystem>

#include "base/codec/qex_object_compare.h"
#include "battle/command/input_recording.h"
#include "battle/core/battle_sync_check.h"
#include "battle/frame/battle_context.h"
#include "client/battle/core/battle_record.h"
#include "client/battle/wire/battle_helper.h"
#include "core/log/vq_logger.h"
#include "proto/battle_start.h"

using BattleCore::BattleDebugerCheckResult;
using BattleCore::StartLevelParam;

BattleNativeStepDebugger::BattleNativeStepDebugger(BattleCore::Battle& battle, const StartLevelParam& startParam)
    : m_battle(battle), m_debugBattle(*battle.Context().cfg, battle.Context().fps, battle.Context().randomSeed) {
  // A GameError from the conversion must not reach the code that begins the real battle, so it's
  // reported as a difference.
  try {
    Init(startParam);
  } catch (const GameError& error) {
    Differ(Format("FillCSLevelStartParam failed: {0}", error.what()));
  }
}

void BattleNativeStepDebugger::Init(const StartLevelParam& startParam) {
  net::CSBattleLevelStartParam wire;
  BattleHelper::ConvertInputParamToCsParam(startParam, wire);
  m_debugStartParam = BattleHelper::CreateBattleParam(wire);
  // Equal for the comparison only. It's set to 0 before the clone is taken, so that clone and
  // start parameter still match when StepNext compares them.
  m_debugStartParam.m_needRecordInputSet = startParam.m_needRecordInputSet;
  CompareStart(startParam, m_debugStartParam, "start param copy failed: {0}, err:{1}");
  m_debugStartParam.m_needRecordInputSet = 0;
  m_startParamClone = m_debugStartParam;
  // Skipped when the comparison has already failed. StartLevel gets the m_stepInput and m_step
  // that StepNext uses later.
  if (!m_isOver && !m_debugBattle.StartLevel(m_debugStartParam, m_stepInput, m_step)) {
    Differ("the second battle can't begin");
  }
}

void BattleNativeStepDebugger::StepNext(uint32_t frameId) {
  m_isOver = m_isOver || !IsOn;
  if (m_isOver) return;
  // Frames must come without gaps or repeats: after frame 7 only 8 is accepted, and another number
  // ends the check.
  if (frameId != m_step.CurrFrameId() + 1) {
    return Differ(Format("step next failed, frameId not match: {0}, {1}", m_step.CurrFrameId() + 1, frameId));
  }
  uint8_t bytes[4096];
  ProtoBase::PbWriteBuf commands(bytes, sizeof bytes);
  m_battle.InputSet().GetCurrStepSerilizeData(frameId, commands);
  ProtoBase::PbReadBuf read(commands);
  // The input has to be set before the step that plays it.
  m_stepInput.SetFrameInputData(&read);
  m_step.StepNext();
  const BattleDebugerCheckResult result = CheckBattleSync(m_battle, m_debugBattle);
  if (result != BattleDebugerCheckResult::CheckOK) return Differ(Format("check battle failed: {0}", result));
  // The hash also covers gold, shields and the number of random draws.
  if (m_battle.StateHash() != m_debugBattle.StateHash()) return Differ("check battle failed: StateHash");
  CompareStart(m_startParamClone, m_debugStartParam, "start param check failed: {0}, err:{1}");
  // Tested last, so that the frame in which the battle ends is still compared.
  m_isOver = m_isOver || m_battle.HasProcessBattleFin();
}

void BattleNativeStepDebugger::CompareStart(const StartLevelParam& param, const StartLevelParam& other,
                                            std::string_view failure) {
  ProtoBase::PbStack stack;
  std::string error;
  if (ProtoBase::QexObjectCompare::Compare(StartLevelParam::kTable, &param, &other, stack, error)) return;
  Differ(Format(failure, stack.TrackStack(), error));
}

// Raises nothing, because that would end the frame of the running battle. The record goes to the system's folder
// for such files: that of the game is deleted after a walk.
void BattleNativeStepDebugger::Differ(const std::string& text) {
  m_isOver = true;
  const std::string record = SaveCurBattleRecord(std::filesystem::temp_directory_path());
  const std::string line = Format("frame {0}: {1}; recorded in {2}", m_battle.CurrFrameId(), text, record);
  VqLogger::ReportFatal("{0}", line);
  if (Difference.empty()) Difference = line;
}
