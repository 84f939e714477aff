/*
 * Carries packets to one player and remembers what he may not have heard. Send wraps a packet into
 * a frame and queues it, and Flush writes the queue strictly in order. What can't go out now waits
 * in m_unheard until TellMissed sends it through Send again.
 */
#include "tools/stand_in_server/player_line.h"

#include <algorithm>

#include "proto/chapter_run.h"
#include "tools/stand_in_server/told_again.h"

namespace stand_in {

void LineTroubles::Misbehave(Mischief what, int32_t frames) {
  m_mischief = what;
  m_frames = frames;
}

Mischief LineTroubles::OfNextFrame() {
  if (m_frames == 0) return Mischief::None;
  --m_frames;
  return m_mischief;
}

double LineTroubles::LatenessOf(uint16_t cmd) const {
  const auto found = m_lateness.find(cmd);
  return found == m_lateness.end() ? 0 : found->second;
}

void PlayerLine::CloseWith(const Packet& last) {
  m_leaving.push_back({m_frames.Wrap(last), 0, false});
  if (IsOpen()) Flush();
  Close();
}

// Once anything is in Missed, newer packets line up behind it even on an open line, so that he
// hears them in order. Unsure is noted before the mischief is drawn, so a dropped frame can still
// be told again.
void PlayerLine::Send(const Packet& packet) {
  constexpr int64_t kDelay = 60;
  if (!IsOpen() || !m_unheard.Missed.empty()) return Keep(packet);
  if (IsToldAgain(packet)) m_unheard.Unsure.emplace(m_seconds(), packet);
  const Mischief mischief = m_troubles.OfNextFrame();
  std::string frame = m_frames.Wrap(packet);
  if (mischief == Mischief::Drop) return;
  if (mischief == Mischief::Damage) frame[frame.size() / 2] ^= 0x10;
  m_leaving.push_back({frame, mischief == Mischief::Delay ? m_round + kDelay : 0, mischief == Mischief::Split});
  if (mischief == Mischief::Duplicate) m_leaving.push_back({frame, 0, false});
}

// A frame that is delayed or only partly taken holds up all behind it. Delayed in round 10, it
// leaves in the flush that makes the round 70. A split frame loses at most one byte per flush.
void PlayerLine::Flush() {
  ++m_round;
  while (!m_leaving.empty()) {
    Waiting& next = m_leaving.front();
    if (next.NotBefore > m_round) return;
    if (next.ByteByByte) {
      std::string byte = next.Bytes.substr(0, 1);
      m_line.Write(byte);
      if (byte.empty()) next.Bytes.erase(0, 1);
    } else {
      m_line.Write(next.Bytes);
    }
    if (!next.Bytes.empty()) return;
    m_leaving.pop_front();
  }
}

void PlayerLine::TellMissed() {
  constexpr double kOnTheWay = 3;  // the client may have sent this request before it heard the last answer
  m_unheard.Unsure.erase(m_unheard.Unsure.begin(), m_unheard.Unsure.lower_bound(m_seconds() - kOnTheWay));
  // Missed has to be emptied first, or Send would put each packet straight back.
  for (const Packet& missed : std::exchange(m_unheard.Missed, {})) Send(missed);
}

void PlayerLine::KeepFirst(const std::multimap<double, Packet>& unsure) {
  const std::vector<Packet> missed = std::exchange(m_unheard.Missed, {});
  for (const auto& [when, told] : unsure) Keep(told);
  for (const Packet& told : missed) Keep(told);
}

// Nobody waits for most answers any more, and for a stage that begins he is asked again.
void PlayerLine::Keep(const Packet& packet) {
  const bool isAnswer = packet.Echo != 0 && !IsToldAgain(packet);
  if (isAnswer || packet.Cmd == net::CSLevelNotifyEnterStage::kCommand) return;
  if (ReplacesOlder(packet)) {
    // Only the newest of such a kind stays, at the end of the queue.
    std::erase_if(m_unheard.Missed, [&](const Packet& older) { return older.Cmd == packet.Cmd; });
  }
  m_unheard.Missed.push_back(packet);
}

bool PlayerLine::HasMissedTooMuch() const {
  constexpr size_t kMost = 500;
  return m_unheard.Missed.size() > kMost;
}

}  // namespace stand_in
