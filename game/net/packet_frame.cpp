#include "game/net/packet_frame.h"

#include <algorithm>
#include <cstring>

#include "base/format.h"
#include "core/cipher/fast_xxtea.h"

using ProtoBase::PbReadBuf;
using ProtoBase::PbWriteBuf;

namespace {
constexpr int32_t kCrcAt = 6;
constexpr int32_t kCmdAt = 14;
constexpr int32_t kPacketLenAt = 16;

size_t RoundUp(size_t size, size_t block) { return (size + block - 1) / block * block; }
}  // namespace

void PacketFrame::SetEncryptKey(std::string_view keyText) { m_encKey = FastXXTEA::ToUInt32Array(keyText, false); }

void PacketFrame::SetSimpleEncKey(uint32_t key) {
  for (int32_t i = 0; i < 4; ++i) m_simpleEncKey[i] = static_cast<uint8_t>(key >> (24 - 8 * i));
}

int32_t PacketFrame::Seal(std::span<const uint8_t> packet, bool simpleEnc, std::span<uint8_t> frame) {
  size_t start = SecPkgPartLen + packet.size();
  size_t end = SecHeadLen + RoundUp(start - SecHeadLen, simpleEnc ? 4 : 16);
  if (end > frame.size()) return 0;

  PbWriteBuf out(frame.data(), SecPkgPartLen);
  out.writeUInt16(simpleEnc ? kSimpleMagic : kBlockMagic);
  out.writeUInt32(static_cast<uint32_t>(end));
  out.writeUInt32(m_crc.ComputeChecksum(packet));
  out.writeUInt16(m_encSeq);
  std::copy(packet.begin(), packet.end(), frame.begin() + SecPkgPartLen);
  std::fill(frame.begin() + start, frame.begin() + end, 0);

  int32_t bodyLen = static_cast<int32_t>(end) - SecHeadLen;
  if (simpleEnc) {
    EncSimpleBuff(frame.subspan(SecHeadLen, bodyLen));
  } else {
    FastXXTEA::DoxxV2(frame, SecHeadLen, bodyLen, m_encKey);
  }
  return static_cast<int32_t>(end);
}

void PacketFrame::EncSimpleBuff(std::span<uint8_t> bytes) const {
  uint32_t key;
  std::memcpy(&key, m_simpleEncKey, sizeof key);
  for (size_t i = 0; i + sizeof key <= bytes.size(); i += sizeof key) {
    uint32_t word;
    std::memcpy(&word, &bytes[i], sizeof word);
    word ^= key;
    std::memcpy(&bytes[i], &word, sizeof word);
  }
}

bool PacketFrame::ReadHead(std::span<const uint8_t> received, Head& head) {
  if (received.size() < SecHeadLen) return false;
  PbReadBuf in(received.data(), SecHeadLen);
  in.readUInt16(head.Magic);
  in.readUInt32(head.PkgLen);
  return true;
}

PacketFrame::Opened PacketFrame::Open(const Head& head, std::span<uint8_t> received, size_t mostBytes,
                                      PbReadBuf& packet, std::string& problem) {
  if (head.PkgLen < SecPkgPartLen + kShortestPacket || head.PkgLen >= mostBytes) {
    problem = Format("invalid pkg buff len: {0}", head.PkgLen);
    return Opened::Bad;
  }
  bool simple = head.Magic == kSimpleMagic;
  int32_t bodyLen = static_cast<int32_t>(head.PkgLen) - SecHeadLen;
  if (simple && bodyLen % 4 != 0) {
    problem = Format("invalid pkg enc body len: {0}", bodyLen);
    return Opened::Bad;
  }
  if (head.PkgLen > received.size()) return Opened::Incomplete;

  std::span<uint8_t> frame = received.first(head.PkgLen);
  if (simple) {
    EncSimpleBuff(frame.subspan(SecHeadLen));
  } else {
    FastXXTEA::DexxV2(frame, SecHeadLen, bodyLen, m_encKey);
  }

  PbReadBuf in(frame.data(), static_cast<int32_t>(frame.size()));
  uint32_t storedCrc;
  uint16_t cmdId;
  uint32_t packetLen;
  in.readUInt32(storedCrc, kCrcAt);
  in.readUInt16(cmdId, kCmdAt);
  in.readUInt32(packetLen, kPacketLenAt);
  if (packetLen < kShortestPacket || packetLen > frame.size() - SecPkgPartLen) {
    problem = Format("bad proto content, CmdID[{0}]", cmdId);
    return Opened::Bad;
  }
  uint32_t crc = m_crc.ComputeChecksum(frame.subspan(SecPkgPartLen, packetLen));
  if (crc != storedCrc) {
    problem = Format("{0} Pkg Crc not match: {1}, {2}, bodyLen[{3}] Cmd[{4}] LastCmd[{5}]",
                     simple ? "Simple" : "Complex", storedCrc, crc, bodyLen, cmdId, m_lastPrevCmdId);
    return Opened::Bad;
  }
  m_lastPrevCmdId = cmdId;
  // Nothing behind the packet is readable: what an older server doesn't send yet must read as 0.
  packet.set(frame.data(), SecPkgPartLen + static_cast<int32_t>(packetLen));
  packet.setUsedSize(SecPkgPartLen);
  return Opened::Good;
}
