#include "net/packet/cs_pkg.h"

#include "base/codec/pb_buf.h"
#include "proto/command.h"

namespace net {
namespace {
using ProtoBase::PbError;
using ProtoBase::PbReadBuf;
using ProtoBase::PbWriteBuf;

// The heads of full and short packets have these fields at the same place.
constexpr int32_t kLengthAt = 4;
constexpr int32_t kVersionAt = 8;
constexpr uint16_t kVersion = 1;

template <class P>
void Create(P& packet) {
  packet.Head->create();
  packet.Body->create(packet.Head->Cmd);
}

template <class P>
int32_t Pack(const P& packet, PbWriteBuf& buf) {
  int32_t start = buf.getUsedSize();
  if (int32_t result = packet.Head->pack(buf)) return result;
  if (int32_t result = packet.Body->pack(packet.Head->Cmd, buf)) return result;
  if (int32_t result = buf.writeUInt16(kVersion, start + kVersionAt)) return result;
  return buf.writeUInt32(static_cast<uint32_t>(buf.getUsedSize() - start), start + kLengthAt);
}

template <class P>
int32_t Unpack(P& packet, PbReadBuf& buf) {
  int32_t start = buf.getUsedSize();
  uint32_t length = 0;
  uint16_t version = 0;
  if (int32_t result = buf.readUInt32(length, start + kLengthAt)) return result;
  if (static_cast<int64_t>(buf.getLeftSize()) < static_cast<int64_t>(length)) return PbError::PB_NO_ERROR;
  if (int32_t result = buf.readUInt16(version, start + kVersionAt)) return result;
  if (version != kVersion) return PbError::PB_ERR_NET_CUTVER_INVALID;
  if (int32_t result = packet.Head->unpack(buf)) return result;
  return packet.Body->unpack(packet.Head->Cmd, buf);
}

template <class P>
void Copy(const P& packet, Ref<P>& other) {
  if (!other) other = MakeRef<P>();
  if (packet.Body && packet.Head) {
    packet.Body->CopyTo(packet.Head->Cmd, other->Body);
  } else {
    other->Body = nullptr;
  }
  if (packet.Head) {
    packet.Head->CopyTo(other->Head);
  } else {
    other->Head = nullptr;
  }
}
}  // namespace

CSPkg::CSPkg() : Head(MakeRef<CSPkgHead>()), Body(MakeRef<CSPkgBody>()) {}
void CSPkg::create() { Create(*this); }
int32_t CSPkg::pack(PbWriteBuf& buf, uint32_t, ProtoBase::PbStack*) const { return Pack(*this, buf); }
int32_t CSPkg::unpack(PbReadBuf& buf, uint32_t, ProtoBase::PbStack*) { return Unpack(*this, buf); }
void CSPkg::CopyTo(Ref<CSPkg>& other) const { Copy(*this, other); }

CSMiniPkg::CSMiniPkg() : Head(MakeRef<CSMiniPkgHead>()), Body(MakeRef<CSPkgBody>()) {}
void CSMiniPkg::create() { Create(*this); }
int32_t CSMiniPkg::pack(PbWriteBuf& buf, uint32_t, ProtoBase::PbStack*) const { return Pack(*this, buf); }
int32_t CSMiniPkg::unpack(PbReadBuf& buf, uint32_t, ProtoBase::PbStack*) { return Unpack(*this, buf); }
void CSMiniPkg::CopyTo(Ref<CSMiniPkg>& other) const { Copy(*this, other); }

}  // namespace net
