// Paces the frames that have come: one for each frame time, and more when too many wait. How many may wait grows
// at once when the line stutters, and shrinks again slowly.
#pragma once

#include <cstdint>

namespace BattleCore {

class RelayFrameDataSet;

class RelaySmoothTimeFrame {
 public:
  void BindSource(int32_t fps, const RelayFrameDataSet& frameSet);
  void ResetWindow();

  // Whether the frame may run now. The game sets `isFirst` once in each of its frames, and that keeps the pace.
  bool CanRunNextFrame(uint32_t frameId, bool isFirst, double now);
  int32_t SmoothWindowCount() const { return m_windowCount; }

 private:
  void AdaptWindow(double now);

  const RelayFrameDataSet* m_source = nullptr;
  int32_t MinWindowCount = 0, MaxWindowCount = 0;
  float FrameDeltaTime = 0;
  float MaxTimePreciseDelta = 0;  // how far the pace may lag before it begins anew
  float WindowReduceDurTime = 0;
  int32_t WindowReduceMaxSeq = 5;

  int32_t m_windowCount = 0;
  double m_nextRunFrameTime = 0;  // 0 before the first frame
  // How many frames waited in the queue, since the window was last adapted.
  double m_startStatDeltaFrameTime = 0;
  int32_t m_minFrameCountInQueue = 0, m_maxFrameCountInQueue = 0;  // 0: nothing known yet
  int32_t m_seqDecFrameCount = 0;
};

}  // namespace BattleCore
