// The line to a player of the stand-in server. What he is told while it is broken waits until he is heard again,
// and what may have been lost with it comes once more.
#pragma once

#include <deque>
#include <functional>
#include <limits>
#include <map>
#include <set>
#include <utility>
#include <vector>

#include "tools/stand_in_server/listener.h"
#include "tools/stand_in_server/server_bytes.h"

namespace stand_in {

// What happens to a frame on its way out.
enum class Mischief { None, Drop, Delay, Duplicate, Damage, Split };

// What goes wrong with all lines, on request: for tests, and for walks that see whether the game gets over it.
class LineTroubles {
 public:
  // Damages, delays or loses the next `frames` frames.
  void Misbehave(Mischief what, int32_t frames = 1);
  Mischief OfNextFrame();

  // From now on requests of this kind are read so many seconds after they have come, though the line works. They
  // get lost with the line. 0: at once, as all others.
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  void ReadLate(uint16_t cmd, double seconds) { m_lateness[cmd] = seconds; }
  void ReadAllAtOnce() { m_lateness.clear(); }
  double LatenessOf(uint16_t cmd) const;
  bool HasReadLate = false;  // any request so far

  // The line breaks right after the next answer to such a request: what should have followed is lost on its way.
  // 0: after none.
  void BreakAfter(uint16_t cmd) {
    m_breakAfter = cmd;
    Lost.clear();
  }
  bool BreaksAfter(uint16_t cmd) const { return cmd == m_breakAfter; }
  std::vector<uint16_t> Lost{};   // the messages that were lost in the last such break
  std::set<uint16_t> Followed{};  // requests whose answer anything has ever followed

  bool TellsFirst = false;  // what is told goes out before the reply

 private:
  Mischief m_mischief = Mischief::None;
  int32_t m_frames = 0;
  std::map<uint16_t, double> m_lateness;  // seconds, by request
  uint16_t m_breakAfter = 0;
};

class PlayerLine {
 public:
  // `seconds`: the server's clock. It and the troubles outlive the line.
  PlayerLine(Line line, std::string_view key, LineTroubles& troubles, const std::function<double()>& seconds)
      : m_line(std::move(line)), m_frames(key), m_troubles(troubles), m_seconds(seconds) {}

  bool IsOpen() const { return m_line.IsOpen(); }
  void Close() { m_line.Close(); }
  void CloseWith(const Packet& last);  // the player hears this at once, if he is still there
  void UseSimpleKey(uint32_t key) { m_frames.UseSimpleKey(key); }

  // Takes what has arrived. False when the player has left.
  bool Read() { return m_line.Read(m_arrived); }
  // The next request, once it is complete. Raises on what no client may send.
  std::optional<Packet> Next() { return m_frames.TakeFrom(m_arrived); }

  void Send(const Packet& packet);
  void Flush();  // writes as much as the other side takes

  // What the player may not have heard. It waits until he is heard himself.
  struct Unheard {
    std::vector<Packet> Missed{};            // told while the line was broken
    std::multimap<double, Packet> Unsure{};  // what went out last, and when: it may be lost
  };
  Unheard TakeUnheard() { return std::exchange(m_unheard, {}); }
  void Keep(const Packet& packet);
  void KeepFirst(const std::multimap<double, Packet>& unsure);
  void TellMissed();
  bool HasMissedTooMuch() const;  // then he logs in anew

 private:
  struct Waiting {
    std::string Bytes;
    int64_t NotBefore;  // a round
    bool ByteByByte;
  };

  Line m_line;
  Frames m_frames;
  LineTroubles& m_troubles;
  const std::function<double()>& m_seconds;
  std::string m_arrived{};
  std::deque<Waiting> m_leaving{};
  int64_t m_round = 0;  // how often it was flushed
  Unheard m_unheard{};
};

}  // namespace stand_in
