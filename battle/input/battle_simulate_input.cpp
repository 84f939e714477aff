#include "battle/input/battle_simulate_input.h"

#include "battle/command/input_recording.h"

namespace BattleCore {

void BattleSimulateInput::CollectInput(uint32_t frameId) {
  InputCmdFrameData frame;
  for (InputCmdDataPlayerSet& player : m_input->Players()) {
    if (!player.PopFrameData(frameId, frame)) continue;
    for (const Ref<BattleFrameCmd>& cmd : frame.m_listCmd) AddCmdData(*cmd, player.PlayerID());
  }
}

bool BattleStepInput::SetFrameInputData(ProtoBase::PbReadBuf* readBuff) {
  m_inputValid = readBuff && m_inputData.unpack(*readBuff) == 0;
  return m_inputValid || !readBuff;
}

void BattleStepInput::CollectInput(uint32_t) {
  for (int32_t i = 0; m_inputValid && i < m_inputData.PlayerCount; ++i) {
    const Ref<BattleStepFrameOnePlayer> player = m_inputData.PlayerData[i];
    for (int32_t k = 0; k < player->CmdCount; ++k) AddCmdData(*player->CmdData[k], player->ActorID);
  }
}

}  // namespace BattleCore
