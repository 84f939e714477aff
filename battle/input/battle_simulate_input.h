// Sources that play what was played before: a whole record, or one frame at a time for the battle that runs
// alongside.
#pragma once

#include "base/codec/pb_buf.h"
#include "battle/command/saved_input.h"
#include "battle/input/battle_input.h"

namespace BattleCore {

class BattleSimulateInput : public BattleInput {
 public:
  // The set is used up by playing it.
  void BindRelayData(InputCmdDataSet& input) { m_input = &input; }

 protected:
  void CollectInput(uint32_t frameId) override;

 private:
  InputCmdDataSet* m_input = nullptr;
};

class BattleStepInput : public BattleInput {
 public:
  // The commands of the next frame; none without a buffer. False when the bytes are damaged: it then has none
  // either.
  bool SetFrameInputData(ProtoBase::PbReadBuf* readBuff);

 protected:
  void CollectInput(uint32_t frameId) override;
  void OnEndFrame() override { m_inputValid = false; }

 private:
  BattleStepFrameInputData m_inputData;
  bool m_inputValid = false;
};

}  // namespace BattleCore
