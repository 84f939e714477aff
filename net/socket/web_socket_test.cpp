#include "net/socket/web_socket.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <thread>

#include "base/format.h"
#include "engine/frame/frame.h"

namespace {
using Type = ClientSocketEventType;

// A simple web-socket server for one client. It knows only short frames.
class Server {
 public:
  Server() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    bind(m_listener, reinterpret_cast<sockaddr*>(&address), sizeof address);
    listen(m_listener, 5);
    socklen_t length = sizeof address;
    getsockname(m_listener, reinterpret_cast<sockaddr*>(&address), &length);
    m_port = ntohs(address.sin_port);
  }
  ~Server() {
    if (m_thread.joinable()) m_thread.join();
    close(m_client);
    close(m_listener);
  }
  int32_t Port() const { return m_port; }

  // Sends every message back, until one says "bye".
  void Echo() {
    m_thread = std::thread([this] {
      Send(Greeting());
      for (std::string message; message != "bye";) {
        message = ReadFrame();
        Send(Frame(2, message));
      }
      Send(Farewell());
    });
  }
  // Sends everything in one piece, so that it arrives within one frame of the game.
  void SpeakAndLeave(const std::string& message) {
    m_thread = std::thread([=, this] { Send(Greeting() + Frame(2, message) + Farewell()); });
  }

 private:
  std::string Greeting() {
    m_client = accept(m_listener, nullptr, nullptr);
    std::string head;
    while (!head.ends_with("\r\n\r\n")) head += Read(1);
    const std::string name = "Sec-WebSocket-Key: ";
    size_t key = head.find(name) + name.size();
    return "HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: "
           "Upgrade\r\nSec-WebSocket-Accept: " +
           WebLink::AnswerTo(head.substr(key, head.find('\r', key) - key)) + "\r\n\r\n";
  }
  static std::string Frame(int opcode, const std::string& content) {
    return std::string{static_cast<char>(0x80 | opcode), static_cast<char>(content.size())} + content;
  }
  static std::string Farewell() { return Frame(8, "\x03\xE9good night"); }  // 1001
  std::string ReadFrame() {
    std::string head = Read(6);
    std::string content = Read(static_cast<size_t>(head[1] & 0x7F));
    for (size_t i = 0; i < content.size(); ++i) content[i] = static_cast<char>(content[i] ^ head[2 + i % 4]);
    return content;
  }
  std::string Read(size_t length) const {
    std::string bytes(length, '\0');
    if (length > 0) recv(m_client, bytes.data(), length, MSG_WAITALL);
    return bytes;
  }
  void Send(const std::string& bytes) const { send(m_client, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

  int m_listener = socket(AF_INET, SOCK_STREAM, 0);
  int m_client = -1;
  int32_t m_port = 0;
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
  Server server;
  server.Echo();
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

TEST_F(WebSocketTest, AServerThatSpeaksAndLeavesAtOnceIsHeard) {
  Server server;
  server.SpeakAndLeave("full");
  ASSERT_TRUE(Socket.Connect("ws://127.0.0.1", server.Port(), 5, 1));
  ASSERT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
  EXPECT_EQ(Receive(4), "full");
  ASSERT_TRUE(UpdateUntil([&] { return Events.size() == 2; }));
  EXPECT_EQ(Events, (std::vector{Type::EventConnected, Type::EventDisconnected}));
}

TEST_F(WebSocketTest, AMessageWithoutRoomEndsTheConnection) {
  Server server;
  server.Echo();
  const auto link = WebLink::Open(Format("ws://127.0.0.1:{0}", server.Port()), 100,
                                  WebLink::OnMessage::Fn(this, [](auto) { return false; }));
  ASSERT_TRUE(UpdateUntil([&] { return link->Poll() == WebLink::State::Open; }));
  link->Send(std::array<uint8_t, 3>{'b', 'y', 'e'});
  ASSERT_TRUE(UpdateUntil([&] { return link->Poll() == WebLink::State::Closed; }));
  EXPECT_EQ(link->Code, 1009);
}

TEST_F(WebSocketTest, AnAddressWithoutItsKindFails) {
  Socket.Connect("127.0.0.1", 80, 5, 3);
  ASSERT_TRUE(UpdateUntil([&] { return !Events.empty(); }));
  EXPECT_EQ(Events, std::vector{Type::EventConnectFail});
}

TEST_F(WebSocketTest, ASilentHostIsTriedAgainAndGivenUp) {
  Server silent;
  for (int32_t series = 0; series < 2; ++series) {
    Events.clear();
    ASSERT_TRUE(Socket.Connect("ws://127.0.0.1", silent.Port(), 5, 2));
    Frame::Run(6);
    Socket.Update();
    EXPECT_TRUE(Events.empty());
    Frame::Run(6);
    Socket.Update();
    EXPECT_EQ(Events, std::vector{Type::EventConnectFail});
  }
}
