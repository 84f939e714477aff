// The commands that have run in a battle, by player and frame. With them the server plays the battle again, a
// replay shows it, and the debugger plays a second battle.
#pragma once

#include <deque>

#include "base/codec/pb_buf.h"
#include "battle/command/saved_input.h"
#include "battle/frame/reporter.h"

namespace BattleCore {

struct InputCmdFrameData {
  uint32_t m_frameId;
  List<Ref<BattleFrameCmd>> m_listCmd;  // in the order in which they ran

  bool Compare(const InputCmdFrameData& other, Reporter* reporter) const;
};

class InputCmdDataPlayerSet {
 public:
  explicit InputCmdDataPlayerSet(uint32_t playerID) : m_playerID(playerID) {}

  uint32_t PlayerID() const { return m_playerID; }
  // Only frames with commands, by rising number.
  const std::deque<InputCmdFrameData>& Frames() const { return m_frameData; }
  int32_t CmdCount() const;

  void BeginFrameInput(uint32_t frame);
  void AddCmd(const BattleFrameCmd& cmd);  // keeps a copy of it
  void EndFrameInput() { BeginFrameInput(0); }

  // Removes the oldest frame and hands it over, if `frameId` has reached it: at most one frame for each call, also
  // when several are late. False when there is none.
  bool PopFrameData(uint32_t frameId, InputCmdFrameData& frame);

 private:
  friend class InputCmdDataSet;
  InputCmdFrameData& FindOrCreateFrameData(uint32_t frameId);
  bool ToSerializeData(InputFrameOnePlayerData& onePlayerData, Reporter* reporter) const;
  void FromSerilizeData(const InputFrameOnePlayerData& onePlayerData);
  void GetCurrStepInputData(uint32_t frameId, BattleStepFrameOnePlayer& onePlayerData, Reporter* reporter) const;

  uint32_t m_playerID;  // the player's place in the start parameters, from 1
  std::deque<InputCmdFrameData> m_frameData;
  uint32_t m_currFrameId = 0;
  bool m_hasCurrFrame = false;
};

class InputCmdDataSet {
 public:
  explicit InputCmdDataSet(Reporter* reporter = nullptr) : m_reporter(reporter) {}

  // Call these in each frame, for each player: begin, the commands that ran, end.
  void BeginFrameInput(uint32_t frame, uint32_t playerID);
  void AddCmd(const BattleFrameCmd& cmd);
  void EndFrameInput();
  // Adds a command that comes from elsewhere, for any frame.
  void AddCmd(uint32_t frame, uint32_t playerID, const Ref<BattleFrameCmd>& cmd);

  uint32_t TotalRunFrameCount = 0;  // the last frame that ran

  std::deque<InputCmdDataPlayerSet>& Players() { return m_allPlayerSet; }
  const std::deque<InputCmdDataPlayerSet>& Players() const { return m_allPlayerSet; }

  // Writes an InputFrameSaveData. False, with a report, when it doesn't fit: see GetMaxFrameCmdCnt.
  bool ToSerilizeData(ProtoBase::PbWriteBuf& writeBuff) const;
  // Replaces all commands. If the bytes are damaged, none are left, and the answer is false.
  bool FromSerilizeData(ProtoBase::PbReadBuf& readBuff);
  // Writes a BattleStepFrameInputData with the commands of the frame that ran last, for the second battle.
  void GetCurrStepSerilizeData(uint32_t frameId, ProtoBase::PbWriteBuf& writeBuff) const;

  // Whether both have the same commands in the same frames, whatever the players' numbers.
  bool Compare(const InputCmdDataSet& other) const;
  List<int32_t> GetFrameDataCnt() const;  // number of commands, by player
  static int32_t GetMaxFrameCmdCnt();     // the most that can be saved for a player

 private:
  InputCmdDataPlayerSet& SetOf(uint32_t playerID);
  void Report(ReportLevel level, const std::string& text) const {
    if (m_reporter) m_reporter->Report(level, text);
  }

  Reporter* m_reporter;
  std::deque<InputCmdDataPlayerSet> m_allPlayerSet;  // in the order in which the players came
  InputCmdDataPlayerSet* m_currPlayerSet = nullptr;
  uint32_t m_currFrameId = 0;
  mutable Ref<BattleStepFrameInputData> m_stepFrameInputData;  // made once, and used again
};

}  // namespace BattleCore
