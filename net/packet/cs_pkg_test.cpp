#include "net/packet/cs_pkg.h"

#include <gtest/gtest.h>

#include "base/codec/test_hex.h"
#include "proto/command.h"
#include "proto/login.h"

namespace net {
namespace {
using ProtoBase::PbReadBuf;
using ProtoBase::PbWriteBuf;

Ref<CSPkg> Request(uint16_t command, uint32_t echo) {
  auto packet = MakeRef<CSPkg>();
  packet->Head->Cmd = command;
  packet->Head->Echo = echo;
  packet->create();
  return packet;
}

TEST(CSPkg, AHeartbeatHasItsBytesWhereverItStarts) {
  PbWriteBuf buf(200);
  auto packet = Request(2009, 7);
  packet->Head->PkgLen = 99;
  EXPECT_EQ(packet->pack(buf), 0);
  EXPECT_EQ(Hex(buf),
            "324307d90000001600010000000700000000"
            "00000000");
  EXPECT_EQ(packet->Head->PkgLen, 99u);

  buf.reserve(100 - buf.getUsedSize());
  packet->pack(buf);
  uint32_t length;
  PbReadBuf(buf).readUInt32(length, 104);
  EXPECT_EQ(length, 22u);
}

TEST(CSPkg, OnlyACompletePacketOfThisVersionIsRead) {
  PbWriteBuf buf(64);
  Request(2009, 7)->pack(buf);
  CSPkg packet;
  PbReadBuf whole(buf);
  EXPECT_EQ(packet.unpack(whole), 0);
  EXPECT_EQ(whole.getUsedSize(), 22);
  EXPECT_EQ(packet.Head->Ver, 1);
  EXPECT_TRUE(packet.Body->HeatBeatReq);

  packet.Head->Echo = 5;
  PbReadBuf cut(buf.getBeginPtr(), 21);
  EXPECT_EQ(packet.unpack(cut), 0);
  EXPECT_EQ(cut.getUsedSize(), 0);
  EXPECT_EQ(packet.Head->Echo, 5u);

  buf.writeUInt16(0, 8);
  PbReadBuf old(buf);
  EXPECT_EQ(packet.unpack(old), -20);
  PbReadBuf empty(buf.getBeginPtr(), 0);
  EXPECT_EQ(packet.unpack(empty), -20);
}

TEST(CSPkg, ACommandWithoutMessageIsItsHead) {
  PbWriteBuf buf(64);
  EXPECT_EQ(Request(2011, 0)->pack(buf), 0);
  EXPECT_EQ(buf.getUsedSize(), 18);
  CSPkg packet;
  PbReadBuf read(buf);
  EXPECT_EQ(packet.unpack(read), 0);
  EXPECT_EQ(read.getUsedSize(), 18);
}

TEST(CSMiniPkg, IsShorterAndHoldsTheSameMessages) {
  PbWriteBuf buf(64);
  CSMiniPkg packet;
  packet.Head->Cmd = 2009;
  packet.create();
  EXPECT_EQ(packet.pack(buf), 0);
  EXPECT_EQ(Hex(buf), "324407d90000000e000100000000");
}

TEST(CSPkgBody, ACopyTakesTheSelectedMessageOnly) {
  auto packet = Request(2001, 1);
  packet->Body->ActLoginReq->ChannelName = "here";
  packet->Body->create(2009);
  Ref<CSPkg> copy;
  packet->CopyTo(copy);
  EXPECT_EQ(copy->Body->ActLoginReq->ChannelName, "here");
  EXPECT_NE(copy->Body->ActLoginReq, packet->Body->ActLoginReq);
  EXPECT_FALSE(copy->Body->HeatBeatReq);
  packet->Body->ActLoginReq = nullptr;
  packet->CopyTo(copy);
  EXPECT_FALSE(copy->Body->ActLoginReq);
  PbWriteBuf buf(64);
  EXPECT_EQ(packet->pack(buf), -22);
}

TEST(CSPkgBody, AllCommandsAreThere) {
  const ProtoBase::RecordTable& body = tables::CSPkgBody;
  EXPECT_EQ(body.FieldCount, 1265u);
  struct Case {
    int32_t Command;
    const char* Member;
    const char* Record;
  };
  const Case cases[] = {{2001, "ActLoginReq", "CSActLoginReq"},
                        {4102, "CSNotifyInviteBattle", "CSNotifyInviteBattle"},
                        {10166, "ReveiveGrowFundAwardReq", "CSReceiveGrowFundAwardReq"},
                        {20000, "NotifyPzDesktopData", "CSNotifyMyDesktopData"}};
  for (const Case& test : cases) {
    int32_t index = body.Pick(test.Command);
    ASSERT_GE(index, 0);
    EXPECT_STREQ(body.Fields[index].Name, test.Member);
    EXPECT_STREQ(body.Fields[index].Nested->Name, test.Record);
  }
  for (int32_t command : {-1, 0, 2011, 65535}) EXPECT_EQ(body.Pick(command), -1);
}
}  // namespace
}  // namespace net
