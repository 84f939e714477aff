#include "battle/relay/relay_smooth_time_frame.h"

#include <algorithm>

#include "battle/relay/relay_frame_data_set.h"
#include "core/log/b_logger.h"

namespace BattleCore {

void RelaySmoothTimeFrame::BindSource(int32_t fps, const RelayFrameDataSet& frameSet) {
  m_source = &frameSet;
  const auto frames = static_cast<float>(fps);
  FrameDeltaTime = 1 / frames;
  MaxTimePreciseDelta = 3 / frames;
  WindowReduceDurTime = std::max(6 / frames, 3 / static_cast<float>(frameSet.SvrFps()));
  MinWindowCount = frameSet.ClientFrameBuffCount();
  MaxWindowCount = MinWindowCount + static_cast<int32_t>(0.3f / FrameDeltaTime);
  WindowReduceMaxSeq = MinWindowCount / 2 + 2;
  ResetWindow();
  BLogger::Info("Smooth Fps:{0}, TimePrecise:{1}, ReduceDur:{2}, WindowRange:{3}-{4} SvrFps:{5}", fps,
                MaxTimePreciseDelta, WindowReduceDurTime, MinWindowCount, MaxWindowCount, frameSet.SvrFps());
}

void RelaySmoothTimeFrame::ResetWindow() {
  m_windowCount = MinWindowCount;
  m_nextRunFrameTime = m_startStatDeltaFrameTime = 0;
  m_minFrameCountInQueue = m_maxFrameCountInQueue = m_seqDecFrameCount = 0;
}

bool RelaySmoothTimeFrame::CanRunNextFrame(uint32_t frameId, bool isFirst, double now) {
  if (!isFirst) return m_source->CanRunNextFrame(frameId) && m_source->FrameCountInQueue() >= m_windowCount;
  if (now < m_nextRunFrameTime) return false;
  AdaptWindow(now);
  if (!m_source->CanRunNextFrame(frameId)) return false;
  const bool keepsPace = m_nextRunFrameTime > 1 && now <= m_nextRunFrameTime + MaxTimePreciseDelta;
  m_nextRunFrameTime = (keepsPace ? m_nextRunFrameTime : now) + FrameDeltaTime;
  return true;
}

void RelaySmoothTimeFrame::AdaptWindow(double now) {
  const int32_t queued = m_source->FrameCountInQueue();
  if (queued > m_windowCount) {
    m_windowCount = std::min(MaxWindowCount, queued);
    return;
  }
  m_maxFrameCountInQueue = std::max(m_maxFrameCountInQueue, queued);
  if (m_minFrameCountInQueue < 1) {
    m_startStatDeltaFrameTime = now;
    m_minFrameCountInQueue = queued;
  } else {
    m_minFrameCountInQueue = std::min(m_minFrameCountInQueue, queued);
  }
  if (now <= m_startStatDeltaFrameTime + WindowReduceDurTime) return;
  const int32_t needed = std::min(m_windowCount, m_maxFrameCountInQueue) - m_minFrameCountInQueue + 1;
  if (m_windowCount - 1 >= std::max(MinWindowCount, needed)) --m_windowCount;
  if (++m_seqDecFrameCount < WindowReduceMaxSeq) return;
  m_minFrameCountInQueue = m_maxFrameCountInQueue = m_seqDecFrameCount = 0;
}

}  // namespace BattleCore
