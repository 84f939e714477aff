// What client and server exchange: a head and the one message that the head's command selects from the body.
// To reach a message (`pkg->Body->MailQueryListRes`) also include "proto/command.h" and the message's own list.
#pragma once

#include "proto/packet.h"

namespace ProtoBase {
class PbPrintBuf;
}

namespace net {
struct CSPkgBody;

// The full packet: every request, and every reply that a request waits for.
struct CSPkg final : RefCounted {
  Ref<CSPkgHead> Head;
  Ref<CSPkgBody> Body;

  CSPkg();
  // Sets the head's magic number and makes the message of its command.
  void create();
  // Fills in length and version on the wire; the head object keeps its own.
  int32_t pack(ProtoBase::PbWriteBuf& destBuf, uint32_t cutVer = 0, ProtoBase::PbStack* stack = nullptr) const;
  // A packet that is not complete gives 0 too: then nothing was read and the buffer's position hasn't moved.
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
