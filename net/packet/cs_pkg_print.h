// Packets as readable text, for whoever looks for a fault in the talk with the server.
#pragma once

#include <cstdint>

namespace ProtoBase {
class PbPrintBuf;
}

namespace net {
struct CSPkg;
struct CSPkgBody;

// The head and the message of its command, field by field.
int32_t PrintPacket(ProtoBase::PbPrintBuf& destBuf, const CSPkg& packet);
// Only the message.
int32_t PrintBody(ProtoBase::PbPrintBuf& destBuf, const CSPkgBody& body, int32_t command);

// One line with the member's name in square brackets. The commands lie in 26 groups of 50, in the order of their
// list; a command of another group writes nothing, a missing message gives PB_ERR_ARG_IS_NULL.
int32_t PrintMemberLabel(const CSPkgBody& body, int32_t group, int32_t select, ProtoBase::PbPrintBuf* destBuf,
                         int32_t indent, char16_t separator);
}  // namespace net
