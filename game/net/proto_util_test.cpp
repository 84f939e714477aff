#include "game/net/proto_util.h"

#include <gtest/gtest.h>

#include "base/console.h"

namespace {
// Whether the packet is a message when the last `missing` of its bytes are cut off.
template <class P>
bool IsRead(P& packet, auto unpack, int32_t missing) {
  ProtoBase::PbWriteBuf bytes(64);
  EXPECT_EQ(packet.pack(bytes), 0);
  ProtoBase::PbReadBuf received(bytes.getBeginPtr(), bytes.getUsedSize() - missing);
  return static_cast<bool>(unpack(received));
}
}  // namespace

// The message before it is still in the object that all messages share.
TEST(ProtoUtil, ACutPacketIsNoMessage) {
  console::SetPrinting(false);
  Ref<net::CSPkg> packet = ProtoUtil::BuildCSMsg(2009);
  EXPECT_TRUE(IsRead(*packet, ProtoUtil::UnpackCSMsg, 0));
  EXPECT_FALSE(IsRead(*packet, ProtoUtil::UnpackCSMsg, 1));

  net::CSMiniPkg shorter;
  shorter.Head->Cmd = 2009;
  shorter.create();
  EXPECT_TRUE(IsRead(shorter, ProtoUtil::UnpackCSMiniMsg, 0));
  EXPECT_FALSE(IsRead(shorter, ProtoUtil::UnpackCSMiniMsg, 1));
}
