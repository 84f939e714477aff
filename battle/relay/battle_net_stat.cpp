#include "battle/relay/battle_net_stat.h"

#include <algorithm>

namespace BattleCore {
namespace {

int32_t HalfInMilliseconds(double seconds) { return static_cast<int32_t>(std::min(seconds, 1e6) * 500); }

}  // namespace

void BattleNetStat::ReportSize(int32_t bytes, double now) {
  const auto second = static_cast<int64_t>(now);
  if (m_startTime <= 0) {
    m_startTime = now;
    m_thisSecTime = second;
    m_thisSecSpeed = bytes;
  }
  if (second != m_thisSecTime) {
    m_thisSecTime = second;
    m_thisSecSpeed = std::exchange(m_thisSecSize, 0);
  }
  m_thisSecSize += bytes;
  m_totalSize += bytes;
}

void BattlePing::RecordReqTime(uint32_t seqID, double now) {
  if (std::ranges::find(m_seqID2Time, seqID, &std::pair<uint32_t, double>::first) == m_seqID2Time.end())
    m_seqID2Time.emplace_back(seqID, now);
}

void BattlePing::RefrshPing(uint32_t seqID, double now) {
  const auto sent = std::ranges::find(m_seqID2Time, seqID, &std::pair<uint32_t, double>::first);
  if (sent == m_seqID2Time.end()) return;
  m_lastCalcSeqID = std::max(m_lastCalcSeqID, seqID);
  m_curPing = HalfInMilliseconds(now - sent->second);
  m_seqID2Time.erase(sent);
}

int32_t BattlePing::CurPing(double now) const {
  constexpr int32_t kMost = 999;
  for (const auto& [seqID, sent] : m_seqID2Time) {
    if (m_lastCalcSeqID != 0 && seqID > m_lastCalcSeqID) return std::min(HalfInMilliseconds(now - sent), kMost);
  }
  return m_curPing;
}

}  // namespace BattleCore
