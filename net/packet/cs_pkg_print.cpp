#include "net/packet/cs_pkg_print.h"

#include "base/codec/field_access.h"
#include "base/codec/pb_print.h"
#include "base/format.h"
#include "net/packet/cs_pkg.h"
#include "proto/command.h"

namespace net {
namespace {
using ProtoBase::PbError;

constexpr int32_t kGroupSize = 50;

const RefCounted* MessageAt(const CSPkgBody& body, const ProtoBase::Field& member) {
  return ProtoBase::GetRef(reinterpret_cast<const char*>(&body) + member.Offset);
}
}  // namespace

int32_t PrintMemberLabel(const CSPkgBody& body, int32_t group, int32_t select, ProtoBase::PbPrintBuf* destBuf,
                         int32_t indent, char16_t separator) {
  int32_t index = tables::CSPkgBody.Pick(select);
  if (index < 0 || index / kGroupSize != group) return PbError::PB_NO_ERROR;
  const ProtoBase::Field& member = tables::CSPkgBody.Fields[index];
  if (!MessageAt(body, member)) return PbError::PB_ERR_ARG_IS_NULL;
  return ProtoBase::PbBufUtil::printVariable(destBuf, indent, separator, Format("[{0}]", member.Name), true);
}

int32_t PrintPacket(ProtoBase::PbPrintBuf& destBuf, const CSPkg& packet) {
  const int32_t result = ProtoBase::PrintRecord(destBuf, tables::CSPkgHead, packet.Head.Get(), 0, u'\n');
  return result ? result : PrintBody(destBuf, *packet.Body, packet.Head->Cmd);
}

int32_t PrintBody(ProtoBase::PbPrintBuf& destBuf, const CSPkgBody& body, int32_t command) {
  const int32_t index = tables::CSPkgBody.Pick(command);
  if (index < 0) return PbError::PB_NO_ERROR;
  const int32_t result = PrintMemberLabel(body, index / kGroupSize, command, &destBuf, 0, u'\n');
  if (result) return result;
  const ProtoBase::Field& member = tables::CSPkgBody.Fields[index];
  return ProtoBase::PrintRecord(destBuf, *member.Nested, MessageAt(body, member), 1, u'\n');
}
}  // namespace net
