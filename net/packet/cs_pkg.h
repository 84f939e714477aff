// What client and server exchange: a head and the one message that the head's command selects from the body.
// To reach a message (`pkg->Body->MailQueryListRes`) also include "proto/command.h" and the message's own list.
#pragma once

#include "proto/packet.h"

namespace ProtoBase {
class PbPrintBuf;
}

namespace net {
struct CSPkgBody;

// The full packet: every request of the client, and every reply to one.
struct CSPkg final : RefCounted {
  Ref<CSPkgHead> Head;
  Ref<CSPkgBody> Body;

  CSPkg();
  // Sets the head's magic number, and makes the message that belongs to the head's command.
  void create();
  // Writes the packet. Length and version are filled in there; the head object keeps its values.
  int32_t pack(ProtoBase::PbWriteBuf& destBuf, uint32_t cutVer = 0, ProtoBase::PbStack* stack = nullptr) const;
  // Reads a packet. If it isn't complete yet, the result is also 0: then the position of `srcBuf` hasn't moved.
  int32_t unpack(ProtoBase::PbReadBuf& srcBuf, uint32_t cutVer = 0, ProtoBase::PbStack* stack = nullptr);
  void CopyTo(Ref<CSPkg>& other) const;
  int32_t print(ProtoBase::PbPrintBuf*, int32_t, char16_t) const { return 0; }
};

// The short packet, which the client only receives.
struct CSMiniPkg final : RefCounted {
  Ref<CSMiniPkgHead> Head;
  Ref<CSPkgBody> Body;

  CSMiniPkg();
  void create();
  int32_t pack(ProtoBase::PbWriteBuf& destBuf, uint32_t cutVer = 0, ProtoBase::PbStack* stack = nullptr) const;
  int32_t unpack(ProtoBase::PbReadBuf& srcBuf, uint32_t cutVer = 0, ProtoBase::PbStack* stack = nullptr);
  void CopyTo(Ref<CSMiniPkg>& other) const;
  int32_t print(ProtoBase::PbPrintBuf*, int32_t, char16_t) const { return 0; }
};

}  // namespace net
