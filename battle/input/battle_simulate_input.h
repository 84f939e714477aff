// Commands that were recorded: a whole recording for a replay, or single frames for a second battle that runs
// beside the first.
#pragma once

#include "base/codec/pb_buf.h"
#include "battle/command/saved_input.h"
#include "battle/input/battle_input.h"

namespace BattleCore {

class BattleSimulateInput : public BattleInput {
 public:
  // The recording is emptied while it is played.
  void BindRelayData(InputCmdDataSet& input) { m_input = &input; }

 protected:
  void CollectInput(uint32_t frameId) override;

 private:
  InputCmdDataSet* m_input = nullptr;
};

class BattleStepInput : public BattleInput {
 public:
  // Sets the commands of the next frame; null: there are none. False when the bytes are damaged: then the frame
  // has no commands, either.
  bool SetFrameInputData(ProtoBase::PbReadBuf* readBuff);

 protected:
  void CollectInput(uint32_t frameId) override;
  void OnEndFrame() override { m_inputValid = false; }

 private:
  BattleStepFrameInputData m_inputData;
  bool m_inputValid = false;
};

}  // namespace BattleCore
