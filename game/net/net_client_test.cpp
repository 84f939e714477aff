#include "game/net/net_client.h"

#include <gtest/gtest.h>

#include "game/net/game_client_factory.h"
#include "game/net/test_key.h"
#include "net/socket/tcp_socket.h"
#include "tools/stand_in_server/game_server.h"

namespace {
using stand_in::GameServer;
using stand_in::Mischief;
using stand_in::Out;

// A client that sends the account login and counts what comes back.
struct NetClientTest : testing::Test {
  NetClientTest() {
    Client.RegEventConnected(Delegate<void()>::Of<&NetClientTest::OnConnected>(this));
    Client.RegEventConnectFail(IGameClient::Failure::Of<&NetClientTest::OnConnectFail>(this));
    Client.RegEventClosed(IGameClient::Failure::Of<&NetClientTest::OnClosed>(this));
    Client.RegEventRecvData(Delegate<bool(ProtoBase::PbReadBuf&)>::Of<&NetClientTest::OnRecvData>(this));
  }

  void OnConnected() {
    Events += "connected ";
    Send(2001, Out().U32(7).U32(1).U32(0).Text("").Text("").U8(0).Done());
  }
  void OnConnectFail(int32_t code, const std::string&) { Events += "failed " + std::to_string(code) + " "; }
  void OnClosed(int32_t code, const std::string&) { Events += "closed " + std::to_string(code) + " "; }
  bool OnRecvData(ProtoBase::PbReadBuf& data) {
    uint16_t cmd;
    // The command follows the two bytes at the packet's start, in the layout that Send writes.
    data.readUInt16(cmd, data.position + 2);
    ++Arrived[cmd];
    if (cmd == 2002) Client.SetSimpleEncKey(0x1F2E3D4C);
    // Called after the counting, so a packet whose hook throws is in Arrived all the same.
    if (OnPacket) OnPacket(cmd);
    return true;
  }
  bool Send(uint16_t cmd, const std::string& body) {
    // The head takes 2 + 2 + 4 + 2 + 4 + 4 = 18 bytes, and the length covers head and body: a body
    // of 5 bytes gives 23.
    std::string packet = Out().U16(0x3243).U16(cmd).U32(18 + body.size()).U16(1).U32(1).U32(0).Raw(body).Done();
    ProtoBase::PbWriteBuf buffer(reinterpret_cast<uint8_t*>(packet.data()), static_cast<int32_t>(packet.size()));
    buffer.position = buffer.length;
    return Client.SendCsMsg(buffer, false);
  }
  void Update() {
    try {
      Client.Update();
    } catch (const std::exception&) {
      // The game's loop goes on too.
    }
    Client.LateUpdate();
    Server.Update();
  }
  template <class F>
  bool UpdateUntil(F done) {
    // The limit lets a test fail instead of running forever. `done` is asked once more at the end,
    // so it has to bear an extra call.
    for (int32_t i = 0; i < 100000 && !done(); ++i) Update();
    return done();
  }
  void Enter() {
    Client.SetEncryptKey(kTestKey);
    // A failed ASSERT leaves only Enter; the test that called it goes on.
    ASSERT_TRUE(Client.Connect("127.0.0.1", Server.Port()));
    ASSERT_TRUE(UpdateUntil([&] { return Arrived[2002] == 1; })) << Events;
    ASSERT_EQ(Events, "connected ");
    Events.clear();
  }

  GameServer Server{{.PacketKey = kTestKey}};
  NetClientConfig Config;
  // Config must be declared before this member. NetClient keeps its own copy, so a test that
  // changes Config later doesn't change the settings in this client.
  NetClient Client{std::make_unique<ClientTcpSocket>(Config), Config};
  std::string Events;
  std::map<uint16_t, int32_t> Arrived;
  std::function<void(uint16_t)> OnPacket;
};
}  // namespace

TEST_F(NetClientTest, WithoutAKeyItDoesNotConnect) {
  EXPECT_FALSE(Client.Connect("127.0.0.1", Server.Port()));
  EXPECT_EQ(Events, "failed 4 ");
  EXPECT_EQ(Client.ClientState(), GameClientConnState::StatusConnectFail);
}

TEST_F(NetClientTest, FramesArriveWholeHoweverTheyAreSplitAndAtMostAHundredInOneUpdate) {
  Enter();
  Server.Troubles.Misbehave(Mischief::Split, 2);
  Server.Push(3000, std::string(50, 'x'));
  Server.Push(3000, "", true);
  ASSERT_TRUE(UpdateUntil([&] { return Arrived[3000] == 2; }));

  for (int32_t i = 0; i < 1000; ++i) Server.Push(3001, std::string(60, 'x'));
  Server.Update();
  int32_t before = 0;
  // Asked between updates, so the difference is what one update has handed on. 1000 frames need at
  // least 10 updates.
  UpdateUntil([&] {
    EXPECT_LE(Arrived[3001] - before, 100);
    before = Arrived[3001];
    return before == 1000;
  });
  EXPECT_EQ(before, 1000);
  EXPECT_EQ(Events, "");
}

TEST_F(NetClientTest, ADamagedFrameClosesOnceWithItsReason) {
  Enter();
  Server.Troubles.Misbehave(Mischief::Damage);
  Server.Push(3000, "");
  Server.Push(3000, "");
  UpdateUntil([&] { return !Events.empty(); });
  // Gives the socket time to report the end of the connection too; that must not add a second
  // event.
  for (int32_t i = 0; i < 10; ++i) Update();
  EXPECT_EQ(Events, "closed 3 ");
  EXPECT_EQ(Arrived[3000], 0);
  EXPECT_EQ(Client.ClientState(), GameClientConnState::StatusClosed);
}

TEST_F(NetClientTest, AHandlerThatThrowsLosesNoFrame) {
  Enter();
  OnPacket = [](uint16_t) { throw std::runtime_error("handler"); };
  for (int32_t i = 0; i < 3; ++i) Server.Push(3000, "");
  UpdateUntil([&] { return Arrived[3000] == 3; });
  // Three throws on one frame that is never consumed would also count to 3; these further updates
  // would then raise the count.
  for (int32_t i = 0; i < 10; ++i) Update();
  EXPECT_EQ(Arrived[3000], 3);
  EXPECT_EQ(Events, "");
}

TEST_F(NetClientTest, AHandlerMayStartTheNextConnection) {
  Enter();
  OnPacket = [&](uint16_t cmd) {
    if (cmd == 2008) Client.Connect("127.0.0.1", Server.Port());
  };
  Server.Push(2008, Out().U32(6).Text("").Done());
  for (int32_t i = 0; i < 5; ++i) Server.Push(3000, "");
  ASSERT_TRUE(UpdateUntil([&] { return Arrived[2002] == 2; }));
  EXPECT_EQ(Arrived[3000], 0) << "what followed belonged to the old connection";
  EXPECT_EQ(Events, "connected ");
}

TEST_F(NetClientTest, TheHandlerOfAFailureMayStartTheNextAttempt) {
  Client.SetEncryptKey(kTestKey);
  Client.RegEventConnectFail(IGameClient::Failure::Fn(this, [this](int32_t, const std::string&) {
    Events += "failed ";
    Client.Connect("127.0.0.1", Server.Port());
  }));
  EXPECT_FALSE(Client.Connect("255.255.255.255", 1));  // nobody has to be asked to know that no server is there
  // The outer Connect has returned false, yet the attempt begun inside it must still be alive.
  EXPECT_TRUE(UpdateUntil([&] { return Arrived[2002] == 1; }));
  EXPECT_EQ(Events, "failed connected ");
}

TEST_F(NetClientTest, APacketThatCanNotBeSentLeavesNoGap) {
  Enter();
  // The body alone is as large as the send buffer, so together with its head it can't fit and Seal
  // gives 0.
  EXPECT_FALSE(Send(2009, std::string(static_cast<size_t>(Config.m_sendBuffSize), 'x')));
  EXPECT_TRUE(Send(2001, Out().U32(7).U32(1).U32(0).Text("").Text("").U8(0).Done()));
  EXPECT_TRUE(UpdateUntil([&] { return Arrived[2002] == 2; }));
}

TEST_F(NetClientTest, AClientMayBeFreedByItsOwnEvent) {
  GameClientFactoryImp& factory = *GameClientFactoryImp::Instance();
  Config.encKey = kTestKey;
  Ptr<IGameClient> first = factory.CreateTcpClient(Config), second = factory.CreateTcpClient(Config);
  first->RegEventConnected(Delegate<void()>::Fn(this, [&] {
    factory.FreeClient(first);
    Events += "first ";
  }));
  second->RegEventConnected(Delegate<void()>::Fn(this, [&] { Events += "second "; }));
  for (Ptr<IGameClient> each : {first, second}) ASSERT_TRUE(each->Connect("127.0.0.1", Server.Port()));
  UpdateUntil([&] {
    factory.Update();
    // The text of the first client has 6 characters; once it is there, anything longer means that
    // the second has reported too.
    return Events.size() > 6;
  });
  EXPECT_EQ(Events, "first second ");
  factory.FreeClient(second);
  factory.Update();
}

TEST_F(NetClientTest, TheEndOfTheConnectionIsReported) {
  Enter();
  Server.CloseAll();
  ASSERT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
  EXPECT_EQ(Events, "closed 2 ");
}
