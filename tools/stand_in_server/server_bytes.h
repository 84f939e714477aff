// The protocol as a server sees it, written on its own: it shares nothing with the client, so that a mistake on
// one side can't hide behind the same mistake on the other.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace stand_in {

// Builds a message, most significant byte first.
class Out {
 public:
  Out& U8(uint8_t value) { return Number(value, 1); }
  Out& U16(uint16_t value) { return Number(value, 2); }
  Out& U32(uint32_t value) { return Number(value, 4); }
  Out& U64(uint64_t value) { return Number(value, 8); }
  Out& Text(std::string_view text);
  Out& Raw(std::string_view bytes);
  Out& Zeros(size_t count);
  std::string Done() { return std::move(m_bytes); }

 private:
  Out& Number(uint64_t value, int32_t size);
  std::string m_bytes;
};

// Reads a message; raises when it is too short.
class In {
 public:
  explicit In(std::string_view bytes) : m_rest(bytes) {}
  uint8_t U8() { return static_cast<uint8_t>(Number(1)); }
  uint16_t U16() { return static_cast<uint16_t>(Number(2)); }
  uint32_t U32() { return static_cast<uint32_t>(Number(4)); }
  uint64_t U64() { return Number(8); }
  std::string Text();
  std::string_view Rest() const { return m_rest; }

 private:
  uint64_t Number(size_t size);
  std::string_view Take(size_t size);
  std::string_view m_rest;
};

// Raises when a client sends what no real server takes: the line ends, and the console says why.
void Require(bool holds, const char* what);

struct Packet {
  uint16_t Cmd = 0;
  uint32_t Echo = 0;  // the number of the request that this one answers; 0: none
  std::string Body;
  bool Short = false;  // the frame has no Echo at all
};

class Frames {
 public:
  explicit Frames(std::string_view key) : m_key(key) {}
  // Until this is called, only the packet key is used.
  void UseSimpleKey(uint32_t key) { m_simpleKey = key; }

  std::string Wrap(const Packet& packet);
  // Takes the first frame off the stream, when it is complete. Raises on what no client may send.
  std::optional<Packet> TakeFrom(std::string& stream);

 private:
  std::string m_key;
  std::optional<uint32_t> m_simpleKey;
  uint16_t m_sent = 0;
  uint16_t m_received = 0;
};

}  // namespace stand_in
