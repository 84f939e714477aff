#include "tools/stand_in_server/server_bytes.h"

#include <zlib.h>

#include <vector>

#include "base/error.h"

namespace stand_in {
namespace {
constexpr size_t kFrameHead = 6;
constexpr size_t kLongestFrame = 1 << 20;

uint32_t CheckSum(std::string_view bytes) {
  return static_cast<uint32_t>(
      crc32(0, reinterpret_cast<const Bytef*>(bytes.data()), static_cast<uInt>(bytes.size())));
}

// The published cipher over all bytes, whose number is a multiple of 16.
void Cipher(std::string& bytes, std::string_view keyText, bool lock) {
  auto words = [](std::string_view text, size_t count) {
    std::vector<uint32_t> list(count);
    for (size_t i = 0; i < text.size() && i / 4 < count; ++i) {
      list[i / 4] |= static_cast<uint32_t>(static_cast<uint8_t>(text[i])) << i % 4 * 8;
    }
    return list;
  };
  std::vector<uint32_t> key = words(keyText, 4);
  std::vector<uint32_t> v = words(bytes, bytes.size() / 4);
  size_t n = v.size();
  uint32_t rounds = 6 + 52 / static_cast<uint32_t>(n);
  auto mix = [&](uint32_t sum, size_t p) {
    uint32_t y = v[(p + 1) % n];
    uint32_t z = v[(p + n - 1) % n];
    return ((z >> 5 ^ y << 2) + (y >> 3 ^ z << 4)) ^ ((sum ^ y) + (key[(p & 3) ^ (sum >> 2 & 3)] ^ z));
  };
  constexpr uint32_t kDelta = 0x9E3779B9;
  if (lock) {
    for (uint32_t round = 1; round <= rounds; ++round) {
      for (size_t p = 0; p < n; ++p) v[p] += mix(round * kDelta, p);
    }
  } else {
    for (uint32_t round = rounds; round > 0; --round) {
      for (size_t p = n; p-- > 0;) v[p] -= mix(round * kDelta, p);
    }
  }
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>(v[i / 4] >> i % 4 * 8);
}

void Xor(std::string& bytes, uint32_t key) {
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= static_cast<char>(key >> (24 - i % 4 * 8));
}
}  // namespace

void Require(bool holds, const char* what) {
  if (!holds) throw GameError(std::string("client breaks the protocol: ") + what);
}

Out& Out::Number(uint64_t value, int32_t size) {
  for (int32_t i = size - 1; i >= 0; --i) m_bytes += static_cast<char>(value >> 8 * i);
  return *this;
}

Out& Out::Text(std::string_view text) {
  U32(static_cast<uint32_t>(text.size()) + 1);
  return Raw(text).U8(0);
}

Out& Out::Raw(std::string_view bytes) {
  m_bytes += bytes;
  return *this;
}

Out& Out::Zeros(size_t count) {
  m_bytes.append(count, '\0');
  return *this;
}

std::string_view In::Take(size_t size) {
  Require(size <= m_rest.size(), "a message is too short");
  std::string_view taken = m_rest.substr(0, size);
  m_rest.remove_prefix(size);
  return taken;
}

uint64_t In::Number(size_t size) {
  uint64_t value = 0;
  for (char each : Take(size)) value = value << 8 | static_cast<uint8_t>(each);
  return value;
}

std::string In::Text() {
  uint32_t size = U32();
  Require(size > 0, "a text without its end");
  std::string_view text = Take(size);
  Require(text.back() == 0, "a text without its end");
  return std::string(text.substr(0, size - 1));
}

std::string Frames::Wrap(const Packet& packet) {
  Out head;
  size_t size = (packet.Short ? 10 : 18) + packet.Body.size();
  head.U16(packet.Short ? 0x3244 : 0x3243).U16(packet.Cmd).U32(static_cast<uint32_t>(size)).U16(1);
  if (!packet.Short) head.U32(packet.Echo).U32(0);
  std::string content = head.Raw(packet.Body).Done();

  std::string secret = Out().U32(CheckSum(content)).U16(m_sent++).Raw(content).Done();
  size_t block = m_simpleKey ? 4 : 16;
  // Real servers leave old bytes here: clients must not look at them.
  while (secret.size() % block != 0) secret += '\xEE';
  if (m_simpleKey) {
    Xor(secret, *m_simpleKey);
  } else {
    Cipher(secret, m_key, true);
  }
  Out frame;
  frame.U16(m_simpleKey ? 0x3246 : 0x3245).U32(static_cast<uint32_t>(kFrameHead + secret.size()));
  return frame.Raw(secret).Done();
}

std::optional<Packet> Frames::TakeFrom(std::string& stream) {
  if (stream.size() < kFrameHead) return {};
  In head(stream);
  Require(head.U16() == 0x3245, "requests come with the packet key");
  size_t size = head.U32();
  Require(size > kFrameHead && size <= kLongestFrame && (size - kFrameHead) % 16 == 0, "length of a frame");
  if (stream.size() < size) return {};

  std::string secret = stream.substr(kFrameHead, size - kFrameHead);
  stream.erase(0, size);
  Cipher(secret, m_key, false);
  In in(secret);
  uint32_t sum = in.U32();
  Require(in.U16() == m_received++, "frames are numbered from 0 on");

  std::string_view content = in.Rest();
  Require(in.U16() == 0x3243, "requests are full packets");
  Packet packet;
  packet.Cmd = in.U16();
  uint32_t length = in.U32();
  Require(length >= 18 && length <= content.size() && content.size() - length < 16, "length of a packet");
  Require(CheckSum(content.substr(0, length)) == sum, "checksum");
  Require(in.U16() == 1, "version");
  packet.Echo = in.U32();
  in.U32();
  packet.Body = in.Rest().substr(0, length - 18);
  return packet;
}

}  // namespace stand_in
