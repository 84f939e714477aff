#include "game/net/packet_frame.h"

#include <gtest/gtest.h>

#include <cstring>

#include "game/net/test_key.h"
#include "tools/stand_in_server/server_bytes.h"

namespace {
std::span<const uint8_t> Bytes(const std::string& text) {
  return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

struct PacketFrameTest : testing::Test {
  PacketFrameTest() { Frame.SetEncryptKey(kTestKey); }

  PacketFrame::Opened Open(const std::string& stream) {
    Received.assign(stream.begin(), stream.end());
    PacketFrame::Head head;
    if (!PacketFrame::ReadHead(Received, head)) return PacketFrame::Opened::Incomplete;
    return Frame.Open(head, Received, 1024, Packet, Problem);
  }
  // What is left to read of the packet.
  std::string Content() const {
    return {reinterpret_cast<const char*>(Packet.beginPtr) + Packet.position,
            static_cast<size_t>(Packet.getLeftSize())};
  }

  PacketFrame Frame;
  stand_in::Frames Server{kTestKey};
  std::vector<uint8_t> Received;
  ProtoBase::PbReadBuf Packet;
  std::string Problem;
};
}  // namespace

TEST_F(PacketFrameTest, AServerReadsWhatIsSealedWhateverItsLength) {
  std::vector<uint8_t> frame(400);
  std::string stream;
  for (size_t bodyLen = 0; bodyLen < 40; ++bodyLen) {
    std::string body(bodyLen, 'x');
    std::string packet =
        stand_in::Out().U16(0x3243).U16(2001).U32(18 + bodyLen).U16(1).U32(7).U32(0).Raw(body).Done();
    int32_t length = Frame.Seal(Bytes(packet), false, frame);
    ASSERT_EQ(length, 6 + (packet.size() + 21) / 16 * 16);
    Frame.NextSequence();
    stream.append(reinterpret_cast<char*>(frame.data()), static_cast<size_t>(length));
    auto read = Server.TakeFrom(stream);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Cmd, 2001);
    EXPECT_EQ(read->Echo, 7u);
    EXPECT_EQ(read->Body, body);
    EXPECT_TRUE(stream.empty());
  }
}

TEST_F(PacketFrameTest, APacketThatDoesNotFitIsRefused) {
  std::string packet(11, 'x');
  std::vector<uint8_t> frame(38);
  EXPECT_EQ(Frame.Seal(Bytes(packet), false, frame), 38);
  EXPECT_EQ(Frame.Seal(Bytes(packet), false, std::span(frame).first(37)), 0);
  EXPECT_EQ(Frame.Seal(Bytes(packet), true, frame), 26);
}

TEST_F(PacketFrameTest, TheFillBytesAreZeros) {
  // With the simple key of zeros the frame stays readable.
  std::vector<uint8_t> frame(26, 0xFF);
  ASSERT_EQ(Frame.Seal(Bytes(std::string(11, 'x')), true, frame), 26);
  EXPECT_EQ(std::string(frame.begin() + 23, frame.end()), std::string(3, '\0'));
}

TEST_F(PacketFrameTest, OpensBothWaysOfTheServerAndHidesTheFillBytes) {
  for (bool simple : {false, true}) {
    if (simple) {
      Server.UseSimpleKey(0x01020304);
      Frame.SetSimpleEncKey(0x01020304);
    }
    std::string stream = Server.Wrap({2010, 5, "abc"});
    for (size_t arrived = 0; arrived < stream.size(); ++arrived) {
      ASSERT_EQ(Open(stream.substr(0, arrived)), PacketFrame::Opened::Incomplete) << arrived;
    }
    ASSERT_EQ(Open(stream + "next frame"), PacketFrame::Opened::Good) << Problem;
    EXPECT_EQ(Content().size(), 21u);
    EXPECT_TRUE(Content().ends_with("abc"));
  }
}

TEST_F(PacketFrameTest, RefusesWhatNoServerSends) {
  // With the simple key of zeros, what follows the head is as plain as it looks.
  auto frame = [](uint32_t pkgLen, uint32_t crc, uint32_t packetLen) {
    std::string bytes = stand_in::Out()
                            .U16(PacketFrame::kSimpleMagic)
                            .U32(pkgLen)
                            .U32(crc)
                            .U16(0)
                            .U16(0x3244)
                            .U16(2010)
                            .U32(packetLen)
                            .U16(1)
                            .Done();
    bytes.resize(2000);
    return bytes;
  };
  struct {
    const char* Name;
    std::string Bytes;
    const char* Problem;
  } cases[] = {
      {"no room for a packet", frame(18, 0, 10), "invalid pkg buff len"},
      {"nothing at all", frame(0, 0, 10), "invalid pkg buff len"},
      {"longer than the buffer", frame(1024, 0, 10), "invalid pkg buff len"},
      {"almost 4 GB", frame(0xFFFFFFFE, 0, 10), "invalid pkg buff len"},
      {"no whole blocks", frame(23, 0, 10), "invalid pkg enc body len"},
      {"a packet that is longer than its frame, and no checksum", frame(22, 0, 11), "bad proto content"},
      {"a packet length that would wrap", frame(22, 0, 0xFFFFFFF8), "bad proto content"},
      {"a packet shorter than its head", frame(22, 0, 0), "bad proto content"},
      {"a wrong checksum", frame(22, 1, 10), "Simple Pkg Crc not match"},
  };
  for (auto& each : cases) {
    EXPECT_EQ(Open(each.Bytes), PacketFrame::Opened::Bad) << each.Name;
    EXPECT_NE(Problem.find(each.Problem), std::string::npos) << each.Name << ": " << Problem;
  }
}

TEST_F(PacketFrameTest, EveryDamagedByteIsNoticed) {
  std::string sound = Server.Wrap({2010, 5, "a message"});
  for (size_t at = 6; at < sound.size(); ++at) {
    std::string damaged = sound;
    damaged[at] ^= 1;
    EXPECT_EQ(Open(damaged), PacketFrame::Opened::Bad) << at;
  }
}
