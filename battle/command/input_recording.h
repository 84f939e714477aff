// The commands that ran in a battle, by player and frame. The server runs the battle again with them, a replay
// shows it, and a second battle alongside gets them frame by frame.
#pragma once

#include <deque>

#include "base/codec/pb_buf.h"
#include "battle/command/saved_input.h"
#include "battle/frame/reporter.h"

namespace BattleCore {

struct InputCmdFrameData {
  uint32_t m_frameId;
  List<Ref<BattleFrameCmd>> m_listCmd;  // in the order they ran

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
  void AddCmd(const BattleFrameCmd& cmd);  // keeps a copy
  void EndFrameInput() { BeginFrameInput(0); }

  // Takes the oldest frame out when its turn has come: at most one each time, late ones too. False when there is
  // none.
  bool PopFrameData(uint32_t frameId, InputCmdFrameData& frame);

 private:
  friend class InputCmdDataSet;
  InputCmdFrameData& FindOrCreateFrameData(uint32_t frameId);
  bool ToSerializeData(InputFrameOnePlayerData& onePlayerData, Reporter* reporter) const;
  void FromSerilizeData(const InputFrameOnePlayerData& onePlayerData);
  void GetCurrStepInputData(uint32_t frameId, BattleStepFrameOnePlayer& onePlayerData, Reporter* reporter) const;

  uint32_t m_playerID;  // place among the players, from 1
  std::deque<InputCmdFrameData> m_frameData;
  uint32_t m_currFrameId = 0;
  bool m_hasCurrFrame = false;
};

class InputCmdDataSet {
 public:
  explicit InputCmdDataSet(Reporter* reporter = nullptr) : m_reporter(reporter) {}

  // In each frame, for each player: begin, the commands that ran, end.
  void BeginFrameInput(uint32_t frame, uint32_t playerID);
  void AddCmd(const BattleFrameCmd& cmd);
  void EndFrameInput();
  // One that comes from elsewhere, for any frame.
  void AddCmd(uint32_t frame, uint32_t playerID, const Ref<BattleFrameCmd>& cmd);

  uint32_t TotalRunFrameCount = 0;  // the last frame that ran

  std::deque<InputCmdDataPlayerSet>& Players() { return m_allPlayerSet; }
  const std::deque<InputCmdDataPlayerSet>& Players() const { return m_allPlayerSet; }

  // An InputFrameSaveData. False, with a report, when it doesn't fit: see GetMaxFrameCmdCnt.
  bool ToSerilizeData(ProtoBase::PbWriteBuf& writeBuff) const;
  // Replaces everything. Empty, and false, when the bytes are damaged.
  bool FromSerilizeData(ProtoBase::PbReadBuf& readBuff);
  // A BattleStepFrameInputData with the commands of the frame that ran last, for the second battle.
  void GetCurrStepSerilizeData(uint32_t frameId, ProtoBase::PbWriteBuf& writeBuff) const;

  // Whether the same commands ran in the same frames. Players' numbers don't count.
  bool Compare(const InputCmdDataSet& other) const;
  List<int32_t> GetFrameDataCnt() const;  // commands of each player
  static int32_t GetMaxFrameCmdCnt();     // that can be saved for one player

 private:
  InputCmdDataPlayerSet& SetOf(uint32_t playerID);
  void Report(ReportLevel level, const std::string& text) const {
    if (m_reporter) m_reporter->Report(level, text);
  }

  Reporter* m_reporter;
  std::deque<InputCmdDataPlayerSet> m_allPlayerSet;  // in the order in which they came
  InputCmdDataPlayerSet* m_currPlayerSet = nullptr;
  uint32_t m_currFrameId = 0;
  mutable Ref<BattleStepFrameInputData> m_stepFrameInputData;  // made once
};

}  // namespace BattleCore
