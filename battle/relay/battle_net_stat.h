// How much goes over the line to the relay server, and how long it takes. Times are seconds of the real clock.
#pragma once

#include <cstdint>
#include <utility>
#include <vector>

namespace BattleCore {

class BattleNetStat {
 public:
  void ReportSize(int32_t bytes, double now);
  void Reset() { *this = {}; }

  double StartTime() const { return m_startTime; }  // of the first report; 0 before it
  int32_t TotalSize() const { return m_totalSize; }
  int32_t Speed() const { return m_thisSecSpeed; }  // bytes in the last second that is over

 private:
  double m_startTime = 0;
  int32_t m_totalSize = 0;
  int64_t m_thisSecTime = 0;
  int32_t m_thisSecSize = 0;
  int32_t m_thisSecSpeed = 0;
};

// Half of the time between a request and its answer, which bear the same number.
class BattlePing {
 public:
  void RecordReqTime(uint32_t seqID, double now);
  void RefrshPing(uint32_t seqID, double now);
  // In milliseconds. A request that waits for its answer already counts with what it has waited.
  int32_t CurPing(double now) const;

 private:
  std::vector<std::pair<uint32_t, double>> m_seqID2Time;
  uint32_t m_lastCalcSeqID = 0;
  int32_t m_curPing = 20;
};

}  // namespace BattleCore
