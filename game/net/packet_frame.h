// The frame around every packet that travels between client and game server:
//
//   Magic u16, PkgLen u32 | Crc u32, Seq u16, packet, fill bytes
//
// What stands behind the bar is enciphered: with the packet key (magic 12869) in blocks of 16 bytes, or XORed with
// the login's simple key (magic 12870) in blocks of 4. The checksum covers the packet without the fill bytes.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/codec/pb_buf.h"
#include "core/cipher/crc32.h"

class PacketFrame {
 public:
  static constexpr int32_t SecHeadLen = 6;      // what travels in clear
  static constexpr int32_t SecPkgPartLen = 12;  // what stands before the packet
  static constexpr int32_t kShortestPacket = 10;
  static constexpr uint16_t kBlockMagic = 12869;
  static constexpr uint16_t kSimpleMagic = 12870;

  void SetEncryptKey(std::string_view keyText);
  bool HasEncryptKey() const { return !m_encKey.empty(); }
  void SetSimpleEncKey(uint32_t key);
  void ResetSequence() { m_encSeq = 0; }

  // Writes the whole frame and answers its length; 0, and nothing written, when there is no room for it.
  int32_t Seal(std::span<const uint8_t> packet, bool simpleEnc, std::span<uint8_t> frame);
  // Called once the sealed frame is on its way: the next frame gets the next number.
  void NextSequence() { ++m_encSeq; }

  struct Head {
    uint16_t Magic = 0;
    uint32_t PkgLen = 0;

    bool HasKnownMagic() const { return Magic == kBlockMagic || Magic == kSimpleMagic; }
  };
  // The command of the last good frame: tells where a broken stream went wrong.
  uint16_t LastCmdId() const { return m_lastPrevCmdId; }
  // False while the whole head hasn't arrived.
  static bool ReadHead(std::span<const uint8_t> received, Head& head);

  enum class Opened { Incomplete, Good, Bad };
  // Deciphers the first frame in place, once it is there, and points `packet` at what it holds. A frame must be
  // shorter than `mostBytes`. When it is bad, `problem` says why.
  Opened Open(const Head& head, std::span<uint8_t> received, size_t mostBytes, ProtoBase::PbReadBuf& packet,
              std::string& problem);

 private:
  void EncSimpleBuff(std::span<uint8_t> bytes) const;

  std::vector<uint32_t> m_encKey;
  uint8_t m_simpleEncKey[4] = {};
  uint16_t m_encSeq = 0;
  uint16_t m_lastPrevCmdId = 0;
  Crc32 m_crc;
};
