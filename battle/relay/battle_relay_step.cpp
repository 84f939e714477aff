#include "battle/relay/battle_relay_step.h"

#include "battle/core/battle.h"
#include "battle/relay/battle_client.h"
#include "battle/relay/relay_frame_data_set.h"
#include "core/log/b_logger.h"

namespace BattleCore {

void BattleRelayStep::BindSource(const BattleClient& client, const RelayFrameDataSet& source) {
  m_client = &client;
  m_relaySource = &source;
}

void BattleRelayStep::RefreshSmoothFrame() {
  const int32_t fps = m_ownBattle->Context().fps;
  BLogger::Warning("[BattleFpsLog]Refresh fps:{0}. speedUp:{1}. currFrame:{2}", fps, m_client->SpeedUp.AsFloat(),
                   CurrFrameId());
  m_smoothFrame.BindSource((fps * m_client->SpeedUp).AsInt(), *m_relaySource);
  m_isBound = true;
}

void BattleRelayStep::UpdateStep() {
  if (!IsPlaying()) return;
  if (!m_isBound) RefreshSmoothFrame();
  if (std::exchange(m_traceReady, m_client->IsTraceReady()) && !m_traceReady) m_smoothFrame.ResetWindow();
  for (int32_t played = 0; MayPlay(played); ++played) {
    StepNext();
    CountFrame();
  }
}

bool BattleRelayStep::MayPlay(int32_t played) {
  constexpr int32_t kMostWhileCatchingUp = 50;
  const uint32_t next = CurrFrameId() + 1;
  if (!m_traceReady) return m_smoothFrame.CanRunNextFrame(next, played == 0, m_clock());
  return played < kMostWhileCatchingUp && m_relaySource->CanRunNextFrame(next);
}

void BattleRelayStep::CountFrame() {
  const double now = m_clock();
  if (m_statPrevFrameTime > 0.001f) {
    ++m_statFrameCnt;
    m_statFpsDurTime += now - m_statPrevFrameTime;
  }
  m_statPrevFrameTime = now;
}

int32_t BattleRelayStep::RealFps() {
  if (m_statFpsDurTime <= 0.001f) return m_lastStatFps;
  m_lastStatFps = static_cast<int32_t>(m_statFrameCnt / m_statFpsDurTime);
  if (m_statFpsDurTime > 0.2f) m_statFrameCnt = 0, m_statFpsDurTime = 0;
  return m_lastStatFps;
}

}  // namespace BattleCore
