#include "battle/relay/battle_relay_input.h"

#include "battle/core/battle.h"
#include "battle/level/battle_level_logic.h"
#include "battle/relay/battle_client.h"
#include "battle/relay/relay_frame_data_set.h"

namespace BattleCore {

void BattleRelayInput::BindSource(BattleClient& client, RelayFrameDataSet& source) {
  m_client = &client;
  m_source = &source;
  m_speedUp = static_cast<uint32_t>((client.SpeedUp * 10).AsInt());
}

void BattleRelayInput::CollectInput(uint32_t frameId) {
  const CSRelaySyncOneFrameData& frame = m_source->GetFrameData(frameId);
  if (frame.SpeedUp != m_speedUp) ChangeSpeed(frame.SpeedUp);
  for (int32_t i = 0; i < frame.PlayerCount; ++i) {
    const Ref<CSRelayOnePlayerFrameCmd> player = frame.PlayerFrameData[i];
    for (int32_t n = 0; n < player->FrameCmdCount; ++n) AddCmdData(*player->FrameCmdData[n], player->PlayerID);
  }
}

void BattleRelayInput::ChangeSpeed(uint32_t speedUp) {
  m_speedUp = speedUp;
  m_client->SpeedUp = FP(speedUp) / 10;
  Context().logic->SendVisualEvent(EntityVisualEvent::RELAY_SPEED_UP_CHANGE, speedUp, Queueing::Merge);
}

void BattleRelayInput::OnEndFrame() { m_source->EndFrame(m_source->ClientRunFrameId()); }

void BattleRelayInput::AddInputCmd(const BattleFrameCmd& cmdData, uint64_t) {
  m_client->SendFrameCmdData(cmdData);
}

void BattleRelayInput::LateUpdate() {
  if (Context().battle->HasProcessBattleFin())
    m_client->Close(CSRelayClientCloseReason::CS_RELAY_CLOSE_BATTLE_FIN);
}

}  // namespace BattleCore
