#include "game/net/proto_util.h"

#include "core/log/vq_logger.h"
#include "proto/command.h"
#include "proto/item.h"
#include "proto/result.h"

using ProtoBase::PbError;
using ProtoBase::PbReadBuf;

namespace {
constexpr int32_t kLongestCopy = 1048576;

uint16_t CommandOf(const PbReadBuf& srcBuff) {
  uint16_t cmdId = 0;
  srcBuff.readUInt16(cmdId, srcBuff.position + 2);
  return cmdId;
}

// A packet that announces more than there is reads nothing and reports success: its object still holds the message
// before it.
template <class P>
bool ReadWhole(P& packet, PbReadBuf& srcBuff, int32_t& result) {
  int32_t start = srcBuff.getUsedSize();
  result = packet.unpack(srcBuff);
  return result == PbError::PB_NO_ERROR && srcBuff.getUsedSize() != start;
}
}  // namespace

Ref<net::CSPkg> ProtoUtil::BuildCSMsg(uint16_t cmdID) {
  auto packet = MakeRef<net::CSPkg>();
  packet->Head->Cmd = cmdID;
  packet->Head->Echo = GetNextSequeue();
  packet->create();
  return packet;
}

Ref<net::CSPkg> ProtoUtil::UnpackCSMsg(PbReadBuf& srcBuff) {
  static const auto cache = MakeRef<net::CSPkg>();
  uint16_t cmdId = CommandOf(srcBuff);
  int32_t result = 0;
  if (ReadWhole(*cache, srcBuff, result)) return cache;
  VqLogger::EditorFatal("unpack msg failed, CmdID[{0}], error[{1}] stack[{2}]", cmdId,
                        PbError::getErrorString(result), "");
  return nullptr;
}

Ref<net::CSMiniPkg> ProtoUtil::UnpackCSMiniMsg(PbReadBuf& srcBuff) {
  static const auto cache = MakeRef<net::CSMiniPkg>();
  int32_t result = 0;
  return ReadWhole(*cache, srcBuff, result) ? cache : nullptr;
}

bool ProtoUtil::Check(int32_t errorType) {
  if (errorType == PbError::PB_NO_ERROR) return false;
  VqLogger::Error("PBData Copy Error:{0}", PbError::getErrorString(errorType));
  return true;
}

ProtoBase::PbWriteBuf& ProtoUtil::CopyBuffer() {
  static ProtoBase::PbWriteBuf buffer(kLongestCopy);
  buffer.clearUsedData();
  return buffer;
}

int32_t ProtoUtil::AwardItemLength(const Ref<net::CSBootyAwardList>& awardList) {
  return awardList->AwardItem.Max();
}

Ref<net::CSBootyAwardItem> ProtoUtil::GetAwardItemByIdx(const Ref<net::CSBootyAwardList>& awardList, int32_t idx) {
  if (idx < 0 || idx >= AwardItemLength(awardList)) return nullptr;
  return awardList->AwardItem[static_cast<size_t>(idx)];
}
