// Packets as readable text, to look for faults in what client and server say to each other.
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
// Prints the message alone, without the head.
int32_t PrintBody(ProtoBase::PbPrintBuf& destBuf, const CSPkgBody& body, int32_t command);

// Prints a line with the name of the message's member in square brackets. Commands come in 26 groups of 50, in the
// order of their list: one of another group prints nothing. A missing message gives PB_ERR_ARG_IS_NULL.
int32_t PrintMemberLabel(const CSPkgBody& body, int32_t group, int32_t select, ProtoBase::PbPrintBuf* destBuf,
                         int32_t indent, char16_t separator);
}  // namespace net
