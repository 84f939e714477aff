// Plays only the frames that the relay server has sent: at an even pace, or fast while the client catches up.
#pragma once

#include "battle/relay/relay_smooth_time_frame.h"
#include "battle/step/battle_step.h"

namespace BattleCore {

class BattleClient;
class RelayFrameDataSet;

class BattleRelayStep final : public BattleStep {
 public:
  using BattleStep::BattleStep;

  void BindSource(const BattleClient& client, const RelayFrameDataSet& source);
  // Call it when the battle has begun, or when its speed has changed.
  void RefreshSmoothFrame();
  void UpdateStep() override;

  int32_t RealFps();  // frames in a second, measured over a fifth of a second
  int32_t SmoothWindowCount() const { return m_smoothFrame.SmoothWindowCount(); }

 private:
  bool MayPlay(int32_t played);
  void CountFrame();

  const BattleClient* m_client = nullptr;
  const RelayFrameDataSet* m_relaySource = nullptr;
  RelaySmoothTimeFrame m_smoothFrame;
  bool m_traceReady = false;  // the last update was catching up
  bool m_isBound = false;
  double m_statPrevFrameTime = 0, m_statFpsDurTime = 0;
  int32_t m_statFrameCnt = 0, m_lastStatFps = 0;
};

}  // namespace BattleCore
