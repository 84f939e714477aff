/*
 * Keeps the commands of each player by frame, saves and reads them as one record, and hands them
 * out again for a replay. Live input runs from BeginFrameInput through AddCmd to EndFrameInput and
 * is appended, while saved commands and those given with their frame are sorted in. Popping from
 * the front and the binary search both need a player's frames in rising order. A saved entry holds
 * one command with its frame number, so frames are split up when saved and joined again when read.
 */
#include "battle/command/input_recording.h"

#include <algorithm>

#include "base/format.h"
#include "battle/command/frame_cmds.h"

namespace BattleCore {
namespace {

constexpr int32_t kVersion = 1;

Ref<BattleFrameCmd> CopyOf(const BattleFrameCmd& cmd) {
  Ref<BattleFrameCmd> copy;
  cmd.CopyTo(copy);
  return copy;
}

// The ranges must also have the same length, and the order of the items counts.
template <class T, class F>
bool AllEqual(const T& items, const T& others, F isEqual) {
  return std::equal(items.begin(), items.end(), others.begin(), others.end(), isEqual);
}

}  // namespace

bool InputCmdFrameData::Compare(const InputCmdFrameData& other, Reporter* reporter) const {
  return m_frameId == other.m_frameId &&
         AllEqual(m_listCmd, other.m_listCmd,
                  [&](const auto& cmd1, const auto& cmd2) { return CompareCmdData(*cmd1, *cmd2, reporter); });
}

int32_t InputCmdDataPlayerSet::CmdCount() const {
  int32_t count = 0;
  for (const InputCmdFrameData& frame : m_frameData) count += frame.m_listCmd.Count();
  return count;
}

// Just notes the number. The frame is stored with its first command, so frames without input take
// no room.
void InputCmdDataPlayerSet::BeginFrameInput(uint32_t frame) {
  m_currFrameId = frame;
  m_hasCurrFrame = false;
}

// Appends without a search, so frames have to be begun in rising order: a lower number after a
// higher one would break the order that FindOrCreateFrameData searches by.
void InputCmdDataPlayerSet::AddCmd(const BattleFrameCmd& cmd) {
  if (!m_hasCurrFrame) m_frameData.push_back({m_currFrameId, {}});
  m_hasCurrFrame = true;
  m_frameData.back().m_listCmd.push_back(CopyOf(cmd));
}

// Gives one frame at most, the oldest, if its number is frameId or less. A replay that has skipped
// ahead can call it until it returns false.
bool InputCmdDataPlayerSet::PopFrameData(uint32_t frameId, InputCmdFrameData& frame) {
  if (m_frameData.empty() || m_frameData.front().m_frameId > frameId) return false;
  frame = std::move(m_frameData.front());
  m_frameData.pop_front();
  return true;
}

InputCmdFrameData& InputCmdDataPlayerSet::FindOrCreateFrameData(uint32_t frameId) {
  auto isBefore = [](const InputCmdFrameData& frame, uint32_t id) { return frame.m_frameId < id; };
  // Finds the first frame not below frameId, which is either the one wanted or the place to insert
  // it: with 7 stored, 4 goes in front of it.
  auto place = std::lower_bound(m_frameData.begin(), m_frameData.end(), frameId, isBefore);
  if (place != m_frameData.end() && place->m_frameId == frameId) return *place;
  return *m_frameData.insert(place, {frameId, {}});
}

bool InputCmdDataPlayerSet::ToSerializeData(InputFrameOnePlayerData& onePlayerData, Reporter* reporter) const {
  onePlayerData.ActorID = m_playerID;
  onePlayerData.FrameCount = 0;
  for (const InputCmdFrameData& frame : m_frameData) {
    for (const Ref<BattleFrameCmd>& cmd : frame.m_listCmd) {
      // Each command takes an entry of its own: two commands in frame 3 and one in frame 5 make
      // three entries. The check comes before the write, so a full array isn't written past its
      // end.
      if (onePlayerData.FrameCount == onePlayerData.FrameData.Max()) {
        const std::string text = Format("Invalid frame count: {0}", frame.m_listCmd.Count());
        if (reporter) reporter->Report(ReportLevel::Fatal, text);
        return false;
      }
      const auto entry = onePlayerData.FrameData[onePlayerData.FrameCount++];
      entry->FrameID = frame.m_frameId;
      entry->CmdData = cmd;
    }
  }
  return true;
}

void InputCmdDataPlayerSet::FromSerilizeData(const InputFrameOnePlayerData& onePlayerData) {
  for (int32_t i = 0; i < onePlayerData.FrameCount; ++i) {
    const auto entry = onePlayerData.FrameData[i];
    FindOrCreateFrameData(entry->FrameID).m_listCmd.push_back(entry->CmdData);
  }
}

void InputCmdDataPlayerSet::GetCurrStepInputData(uint32_t frameId, BattleStepFrameOnePlayer& onePlayerData,
                                                 Reporter* reporter) const {
  onePlayerData.ActorID = m_playerID;
  // GetCurrStepSerilizeData uses the same record again for later steps, so the count must be
  // cleared before the early return, or a player without commands would repeat those of an earlier
  // frame.
  onePlayerData.CmdCount = 0;
  if (m_frameData.empty() || m_frameData.back().m_frameId != frameId) return;
  const List<Ref<BattleFrameCmd>>& cmds = m_frameData.back().m_listCmd;
  const int32_t max = onePlayerData.CmdData.Max();
  // Commands beyond the room are left out and reported; the first ones are kept.
  onePlayerData.CmdCount = std::min(cmds.Count(), max);
  for (int32_t i = 0; i < onePlayerData.CmdCount; ++i) onePlayerData.CmdData.Set(i, cmds[i]);
  if (cmds.Count() > max && reporter) {
    reporter->Report(ReportLevel::Fatal,
                     Format("too more cmd in one frame. cmdCnt:{0}. maxLimit:{1}", cmds.Count(), max));
  }
}

InputCmdDataPlayerSet& InputCmdDataSet::SetOf(uint32_t playerID) {
  for (InputCmdDataPlayerSet& player : m_allPlayerSet) {
    if (player.PlayerID() == playerID) return player;
  }
  return m_allPlayerSet.emplace_back(playerID);
}

void InputCmdDataSet::BeginFrameInput(uint32_t frame, uint32_t playerID) {
  m_currFrameId = frame;
  m_currPlayerSet = &SetOf(playerID);
  m_currPlayerSet->BeginFrameInput(frame);
}

// Stores the given reference itself, whereas the AddCmd without frame and player stores a copy.
void InputCmdDataSet::AddCmd(uint32_t frame, uint32_t playerID, const Ref<BattleFrameCmd>& cmd) {
  SetOf(playerID).FindOrCreateFrameData(frame).m_listCmd.push_back(cmd);
}

void InputCmdDataSet::AddCmd(const BattleFrameCmd& cmd) {
  if (m_currPlayerSet) m_currPlayerSet->AddCmd(cmd);
}

void InputCmdDataSet::EndFrameInput() {
  if (m_currPlayerSet) m_currPlayerSet->EndFrameInput();
  m_currPlayerSet = nullptr;
}

bool InputCmdDataSet::ToSerilizeData(ProtoBase::PbWriteBuf& writeBuff) const {
  auto saved = MakeRef<InputFrameSaveData>();
  if (m_allPlayerSet.size() > static_cast<size_t>(saved->PlayerData.Max())) {
    Report(ReportLevel::Fatal, Format("the input of {0} players can't be saved", m_allPlayerSet.size()));
    return false;
  }
  saved->Version = kVersion;
  saved->TotalRunFrameCount = TotalRunFrameCount;
  int32_t cmdCount = 0;
  for (const InputCmdDataPlayerSet& player : m_allPlayerSet) {
    const auto onePlayerData = saved->PlayerData[saved->PlayerCount++];
    // A player with too many commands ends the saving before pack, so nothing is written to
    // writeBuff.
    if (!player.ToSerializeData(*onePlayerData, m_reporter)) return false;
    cmdCount += onePlayerData->FrameCount;
  }
  if (saved->pack(writeBuff) != ProtoBase::PbError::PB_NO_ERROR) return false;
  Report(ReportLevel::Info,
         Format("RunFrame:{0} HasDataFrame:{1} size: {2}", TotalRunFrameCount, cmdCount, writeBuff.getUsedSize()));
  return true;
}

bool InputCmdDataSet::FromSerilizeData(ProtoBase::PbReadBuf& readBuff) {
  m_allPlayerSet.clear();
  // The old players are gone after the clear, so the pointer to one of them must go too.
  m_currPlayerSet = nullptr;
  auto saved = MakeRef<InputFrameSaveData>();
  if (saved->unpack(readBuff) != ProtoBase::PbError::PB_NO_ERROR) return false;
  m_currFrameId = 0;
  TotalRunFrameCount = saved->TotalRunFrameCount;
  for (int32_t i = 0; i < saved->PlayerCount; ++i) {
    const auto onePlayerData = saved->PlayerData[i];
    m_allPlayerSet.emplace_back(onePlayerData->ActorID).FromSerilizeData(*onePlayerData);
  }
  return true;
}

void InputCmdDataSet::GetCurrStepSerilizeData(uint32_t frameId, ProtoBase::PbWriteBuf& writeBuff) const {
  if (!m_stepFrameInputData) m_stepFrameInputData = MakeRef<BattleStepFrameInputData>();
  BattleStepFrameInputData& step = *m_stepFrameInputData;
  const size_t count = std::min(m_allPlayerSet.size(), static_cast<size_t>(step.PlayerData.Max()));
  step.FrameID = m_currFrameId;
  step.PlayerCount = static_cast<uint8_t>(count);
  for (size_t i = 0; i < count; ++i) {
    m_allPlayerSet[i].GetCurrStepInputData(frameId, *step.PlayerData[i], m_reporter);
  }
  step.pack(writeBuff);
}

// Players are matched by their place in the list, which is the order they were added in.
// TotalRunFrameCount isn't compared.
bool InputCmdDataSet::Compare(const InputCmdDataSet& other) const {
  return AllEqual(m_allPlayerSet, other.m_allPlayerSet, [&](const auto& player1, const auto& player2) {
    return AllEqual(player1.Frames(), player2.Frames(),
                    [&](const auto& frame1, const auto& frame2) { return frame1.Compare(frame2, m_reporter); });
  });
}

List<int32_t> InputCmdDataSet::GetFrameDataCnt() const {
  List<int32_t> counts;
  for (const InputCmdDataPlayerSet& player : m_allPlayerSet) counts.push_back(player.CmdCount());
  return counts;
}

int32_t InputCmdDataSet::GetMaxFrameCmdCnt() {
  // Field 2 is FrameData, after ActorID and FrameCount. A field added ahead of it would need
  // another index here.
  return static_cast<int32_t>(tables::InputFrameOnePlayerData.Fields[2].Max);
}

}  // namespace BattleCore
