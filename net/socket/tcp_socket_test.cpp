#include "net/socket/tcp_socket.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <poll.h>
#include <unistd.h>

#include <string_view>

#include "engine/frame/frame.h"
#include "net/socket/test_hosts.h"
#include "net/socket/web_socket.h"

namespace {
using Type = ClientSocketEventType;

// Listens on a port of this machine, and takes one connection.
struct Listener {
  explicit Listener(int backlog = 8, const char* host = "127.0.0.1", int32_t port = 0) {
    m_socket = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = inet_addr(host);
    address.sin_port = htons(static_cast<uint16_t>(port));
    bind(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
    listen(m_socket, backlog);
    socklen_t size = sizeof address;
    getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
    Port = ntohs(address.sin_port);
  }
  ~Listener() {
    close(m_socket);
    if (Peer >= 0) close(Peer);
  }
  void Accept() { Peer = accept(m_socket, nullptr, nullptr); }
  bool HasGuest() const {
    pollfd waiting{m_socket, POLLIN, 0};
    return poll(&waiting, 1, 20000) > 0;
  }

  int32_t Port = 0;
  int Peer = -1;

 private:
  int m_socket;
};

// Once the queue of a listener is full, the system leaves new connections without an answer.
struct SilentListener : Listener {
  SilentListener() : Listener(0) {
    first.Connect("127.0.0.1", Port, 0, 1);
    second.Connect("127.0.0.1", Port, 0, 1);
  }
  TcpSocket first{64, 64, false}, second{64, 64, false};
};

struct TcpSocketTest : testing::Test {
  TcpSocketTest() { Socket.RegEventHandle(Delegate<void(Type)>::Of<&TcpSocketTest::OnEvent>(this)); }
  void OnEvent(Type type) { Events.push_back(type); }
  template <class F>
  bool UpdateUntil(F done) {
    for (int32_t i = 0; i < 100000 && !done(); ++i) {
      Socket.Update();
      usleep(100);  // a busy machine needs time for the other side, or to look up a host
    }
    return done();
  }
  void ConnectTo(Listener& listener) {
    ASSERT_TRUE(Socket.Connect("127.0.0.1", listener.Port, 5, 1));
    listener.Accept();
    ASSERT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
    ASSERT_EQ(Events, std::vector{Type::EventConnected});
    Events.clear();
  }

  TcpSocket Socket{1 << 20, 64, false};
  std::vector<Type> Events;
};
}  // namespace

TEST_F(TcpSocketTest, ALargeMessageArrivesWholeThoughTheSystemTakesItInParts) {
  Listener listener;
  ConnectTo(listener);
  std::vector<uint8_t> message(1000000);
  for (size_t i = 0; i < message.size(); ++i) message[i] = static_cast<uint8_t>(i * 31 >> 5);
  ASSERT_TRUE(Socket.Send(message.data(), 0, static_cast<int32_t>(message.size())));

  fcntl(listener.Peer, F_SETFL, O_NONBLOCK);
  std::vector<uint8_t> arrived(message.size());
  size_t count = 0;
  UpdateUntil([&] {
    ssize_t got = recv(listener.Peer, arrived.data() + count, arrived.size() - count, 0);
    if (got > 0) count += static_cast<size_t>(got);
    return count == arrived.size();
  });
  EXPECT_EQ(arrived, message);
  EXPECT_TRUE(Events.empty());
}

TEST_F(TcpSocketTest, WhatDoesNotFitWaitsUntilThereIsRoom) {
  Listener listener;
  ConnectTo(listener);
  std::string sent;
  for (int32_t i = 0; i < 500; ++i) sent += static_cast<char>('a' + i % 26);
  ASSERT_EQ(send(listener.Peer, sent.data(), sent.size(), 0), 500);
  std::string arrived;
  UpdateUntil([&] {
    uint8_t part[40];
    int32_t count = Socket.Recv(part, 0, sizeof part);
    arrived.append(reinterpret_cast<char*>(part), static_cast<size_t>(count));
    return arrived.size() == sent.size();
  });
  EXPECT_EQ(arrived, sent);
}

TEST_F(TcpSocketTest, TheEndOfTheConnectionIsReportedOnce) {
  Listener listener;
  ConnectTo(listener);
  close(std::exchange(listener.Peer, -1));
  ASSERT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
  for (int32_t i = 0; i < 10; ++i) Socket.Update();
  EXPECT_EQ(Events, std::vector{Type::EventDisconnected});
  EXPECT_FALSE(Socket.IsConnected());
}

TEST_F(TcpSocketTest, AClosedPortFailsWithTheReason) {
  int32_t port = Listener().Port;
  EXPECT_TRUE(Socket.Connect("127.0.0.1", port, 5, 3));
  EXPECT_FALSE(Socket.Connect("127.0.0.1", port, 5, 3)) << "one attempt at a time";
  std::string reason;
  Socket.RegEventHandle(Delegate<void(Type)>::Fn(this, [&](Type) { reason = Socket.LastErrDesc(); }));
  ASSERT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
  EXPECT_EQ(Events, std::vector{Type::EventConnectFail});
  EXPECT_NE(reason.find("10061"), std::string::npos) << reason;
}

TEST_F(TcpSocketTest, AHostIsReachedOverIPv4WhenItsIPv6AddressRefuses) {
  Listener listener;
  ASSERT_TRUE(Socket.Connect("localhost", listener.Port, 5, 1));
  EXPECT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
  EXPECT_EQ(Events, std::vector{Type::EventConnected});
}

TEST_F(TcpSocketTest, AnUnknownHostFailsOnce) {
  // Inside the call, unless the system takes long to know.
  if (Socket.Connect("no host has this name.invalid", 1, 5, 3)) {
    UpdateUntil([&] { return !Events.empty(); });
  }
  Socket.Update();
  EXPECT_EQ(Events, std::vector{Type::EventConnectFail});
}

TEST_F(TcpSocketTest, WhoTriesASlowHostAgainWaitsForTheSameAnswer) {
  Listener listener;
  ClientWebSocket web;
  web.RegEventHandle(Delegate<void(Type)>::Of<&TcpSocketTest::OnEvent>(this));
  for (int32_t attempt = 1; attempt <= 2; ++attempt) {
    Socket.Close();
    web.Close();
    ASSERT_TRUE(Socket.Connect("slow.example", listener.Port, 5, 1));
    ASSERT_TRUE(web.Connect("ws://slow.example", listener.Port, 5, 1));
    Frame::Run(10);
    Socket.Update();
    web.Update();
    EXPECT_TRUE(Events.empty()) << "nothing is late before there is an address";
  }
  SlowHost::Answer();
  UpdateUntil([&] { return !Events.empty(); });
  EXPECT_EQ(Events, std::vector{Type::EventConnected});
  EXPECT_EQ(SlowHost::Lookups, 1);
}

TEST_F(TcpSocketTest, ASilentHostIsTriedAgainAndGivenUp) {
  SilentListener listener;
  ASSERT_TRUE(Socket.Connect("127.0.0.1", listener.Port, 5, 3));
  for (int32_t attempt = 1; attempt <= 3; ++attempt) {
    Frame::Run(4);
    Socket.Update();
    EXPECT_TRUE(Events.empty()) << attempt;
    Frame::Run(2);
    Socket.Update();
  }
  EXPECT_EQ(Events, std::vector{Type::EventConnectFail});
}

TEST_F(TcpSocketTest, AfterASilenceTheNextAddressIsTried) {
  SilentListener silent;
  Listener next(8, "127.0.0.2", silent.Port);
  ASSERT_TRUE(Socket.Connect("127.0.0.1..127.0.0.2", silent.Port, 5, 2));
  Frame::Run(6);
  Socket.Update();
  EXPECT_TRUE(next.HasGuest());
}

TEST_F(TcpSocketTest, AWebSocketGreetsTheNextAddressAfterASilence) {
  SilentListener silent;
  Listener speechless(8, "127.0.0.2", silent.Port), last(8, "127.0.0.3", silent.Port);
  ClientWebSocket web;
  ASSERT_TRUE(web.Connect("ws://127.0.0.1..127.0.0.2..127.0.0.3", silent.Port, 5, 3));
  web.Update();
  for (Listener* each : {&speechless, &last}) {
    web.Update();
    Frame::Run(6);
    web.Update();
    ASSERT_TRUE(each->HasGuest());
    each->Accept();
    char greeting[4] = "";
    for (int32_t i = 0; i < 20000 && recv(each->Peer, greeting, 3, MSG_DONTWAIT) < 0; ++i) {
      web.Update();
      usleep(1000);
    }
    EXPECT_STREQ(greeting, "GET");
  }
}

TEST(NetUtil, TriesOneAddressOfIPv6BeforeThoseOfIPv4) {
  std::string order;
  for (const NetAddress& each : NetUtil::ResolveAside("127.0.0.1..::1..127.0.0.2..::2", 1).get().Addresses) {
    char host[NI_MAXHOST];
    getnameinfo(reinterpret_cast<const sockaddr*>(&each.Address), each.Length, host, sizeof host, nullptr, 0,
                NI_NUMERICHOST);
    order += std::string(host) + " ";
  }
  EXPECT_EQ(order, "::1 127.0.0.1 127.0.0.2 ::2 ");
}
