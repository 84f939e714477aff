#include "net/socket/web_socket.h"

#include <gtest/gtest.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/websocket.hpp>
#include <thread>

#include "engine/frame/frame.h"

namespace {
using boost::asio::ip::tcp;
using Type = ClientSocketEventType;

// Sends every message back, until one says "bye".
class EchoServer {
 public:
  EchoServer() : m_acceptor(m_context, {boost::asio::ip::address_v4::loopback(), 0}) {
    m_thread = std::thread([this] {
      boost::beast::websocket::stream<tcp::socket> stream(m_acceptor.accept());
      stream.accept();
      stream.binary(true);
      for (;;) {
        boost::beast::flat_buffer message;
        stream.read(message);
        stream.write(message.data());
        if (boost::beast::buffers_to_string(message.data()) != "bye") continue;
        return stream.close({boost::beast::websocket::close_code::going_away, "good night"});
      }
    });
  }
  ~EchoServer() { m_thread.join(); }
  int32_t Port() const { return m_acceptor.local_endpoint().port(); }

 private:
  boost::asio::io_context m_context;
  tcp::acceptor m_acceptor;
  std::thread m_thread;
};

struct WebSocketTest : testing::Test {
  WebSocketTest() {
    Socket.RegEventHandle(Delegate<void(Type)>::Fn(this, [this](Type type) {
      Events.push_back(type);
      Reason = Socket.LastErrDesc();
    }));
  }
  template <class F>
  bool UpdateUntil(F done) {
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!done() && std::chrono::steady_clock::now() < end) {
      Socket.Update();
      std::this_thread::yield();
    }
    return done();
  }
  bool Send(std::string_view text) {
    return Socket.Send(reinterpret_cast<const uint8_t*>(text.data()), 0, static_cast<int32_t>(text.size()));
  }
  std::string Receive(size_t size) {
    std::string arrived;
    UpdateUntil([&] {
      uint8_t part[7];
      int32_t count = Socket.Recv(part, 0, sizeof part);
      arrived.append(reinterpret_cast<char*>(part), static_cast<size_t>(count));
      return arrived.size() >= size;
    });
    return arrived;
  }

  ClientWebSocket Socket;
  std::vector<Type> Events;
  std::string Reason;
};
}  // namespace

TEST(WebSocketAddress, CarriesThePortUnlessItIsTheUsualSafeOne) {
  EXPECT_EQ(ClientWebSocket::AddressOf("wss://game.test", 443), "wss://game.test");
  EXPECT_EQ(ClientWebSocket::AddressOf("wss://game.test", 444), "wss://game.test:444");
  EXPECT_EQ(ClientWebSocket::AddressOf("ws://game.test", 443), "ws://game.test:443");
}

TEST_F(WebSocketTest, MessagesBecomeOneStreamUntilTheServerLeaves) {
  EchoServer server;
  EXPECT_FALSE(Send("too early"));
  ASSERT_TRUE(Socket.Connect("ws://127.0.0.1", server.Port(), 5, 1));
  ASSERT_TRUE(UpdateUntil([&] { return Socket.IsConnected(); }));
  ASSERT_TRUE(Send("one message, "));
  ASSERT_TRUE(Send("and another; "));
  ASSERT_TRUE(Send("bye"));
  EXPECT_EQ(Receive(29), "one message, and another; bye");
  ASSERT_TRUE(UpdateUntil([&] { return Events.size() == 2; }));
  EXPECT_EQ(Events, (std::vector{Type::EventConnected, Type::EventDisconnected}));
  EXPECT_EQ(Reason, "errcode:1001, err: good night");
  EXPECT_FALSE(Socket.IsConnected());
}

TEST_F(WebSocketTest, AnAddressWithoutItsKindFails) {
  Socket.Connect("127.0.0.1", 80, 5, 3);
  ASSERT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
  EXPECT_EQ(Events, std::vector{Type::EventConnectFail});
}

TEST_F(WebSocketTest, ASilentHostIsTriedAgainAndGivenUp) {
  // Listens and never answers.
  boost::asio::io_context context;
  tcp::acceptor silent(context, {boost::asio::ip::address_v4::loopback(), 0});
  for (int32_t series = 0; series < 2; ++series) {
    Events.clear();
    ASSERT_TRUE(Socket.Connect("ws://127.0.0.1", silent.local_endpoint().port(), 5, 2));
    Frame::Run(6);
    Socket.Update();
    EXPECT_TRUE(Events.empty());
    Frame::Run(6);
    Socket.Update();
    EXPECT_EQ(Events, std::vector{Type::EventConnectFail});
  }
}
