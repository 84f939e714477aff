#include "engine/web/curl_web.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <unistd.h>

#include <atomic>
#include <cstdlib>
#include <thread>

#include "base/console.h"
#include "engine/frame/frame.h"
#include "net/socket/test_hosts.h"

namespace {
// A web server for the test, on this machine. It answers one request after another, until it is destroyed.
class LocalServer {
 public:
  LocalServer() : m_socket(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    bool good = bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) == 0 && listen(m_socket, 8) == 0 &&
                getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size) == 0;
    if (!good) throw GameError("no local server");
    Root = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    m_thread = std::thread([this] { Serve(); });
  }
  ~LocalServer() {
    m_stopping = true;
    m_thread.join();
    close(m_socket);
  }
  std::string Root;

 private:
  static bool IsReadable(int socket) {
    pollfd one{socket, POLLIN, 0};
    return poll(&one, 1, 20) > 0;
  }

  void Serve() {
    std::vector<int> open;  // connections that never get an answer
    while (!m_stopping) {
      if (!IsReadable(m_socket)) continue;
      int client = accept(m_socket, nullptr, nullptr);
      std::string answer = AnswerTo(ReadRequest(client));
      if (answer.empty()) {
        open.push_back(client);
        continue;
      }
      (void)!write(client, answer.data(), answer.size());
      close(client);
    }
    for (int client : open) close(client);
  }

  std::string ReadRequest(int client) {
    std::string request;
    char bytes[4096];
    while (!m_stopping) {
      size_t head = request.find("\r\n\r\n");
      size_t length = request.find("Content-Length: ");
      size_t body = length < head ? std::stoul(request.substr(length + 16)) : 0;
      if (head != std::string::npos && request.size() >= head + 4 + body) break;
      if (!IsReadable(client)) continue;
      ssize_t count = read(client, bytes, sizeof(bytes));
      if (count <= 0) break;
      request.append(bytes, static_cast<size_t>(count));
    }
    return request;
  }

  static std::string AnswerTo(const std::string& request) {
    auto asks = [&](const char* path) { return request.find(path) < request.find("\r\n"); };
    auto whole = [](const std::string& body) {
      return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    };
    if (asks("/silent")) return "";
    if (asks("/cut")) return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this";
    if (asks("/missing")) return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    if (asks("/moved")) return "HTTP/1.1 302 Found\r\nLocation: /echo\r\nContent-Length: 0\r\n\r\n";
    return whole(request);
  }

  int m_socket;
  std::atomic<bool> m_stopping = false;
  std::thread m_thread;
};

struct CurlWebTest : testing::Test {
  LocalServer m_server;

  void SetUp() override {
    console::SetPrinting(false);
    Web::Use(MakeCurlWeb());
  }
  void TearDown() override { Web::Use(nullptr); }

  // Sends the request, and lets frames pass until the answer is there, for some seconds at most.
  Ref<WebRequest> Ask(WebCall call) {
    if (call.Address.starts_with('/')) call.Address = m_server.Root + call.Address;
    Ref<WebRequest> request = Web::Send(call);
    for (int i = 0; i < 5000 && !request->IsDone(); ++i) {
      Frame::Run(0.001f);
      usleep(1000);
    }
    return request;
  }
};

TEST_F(CurlWebTest, SendsWhatIsAsked) {
  Ref<WebRequest> got = Ask({.Address = "/echo?a=1", .Headers = {"X-Mark: 7"}});
  ASSERT_TRUE(got->Succeeded()) << got->Error;
  EXPECT_EQ(got->Status, 200);
  EXPECT_TRUE(got->Bytes.starts_with("GET /echo?a=1 HTTP/1.1\r\n"));
  EXPECT_NE(got->Bytes.find("X-Mark: 7"), std::string::npos);

  got = Ask({.Address = "/echo", .Post = true, .Form = {{"name", "a b&c"}, {"id", "阳"}}});
  EXPECT_TRUE(got->Bytes.ends_with("\r\n\r\nname=a%20b%26c&id=%E9%98%B3")) << got->Bytes;
  got = Ask({.Address = "/echo", .Post = true});
  EXPECT_TRUE(got->Bytes.starts_with("POST ") && got->Bytes.ends_with("\r\n\r\n")) << got->Bytes;
  std::string bytes("\0\1", 2);
  got = Ask({.Address = "/echo", .Post = true, .Form = {{"upload", bytes, "log.txt", "text/plain"}}});
  EXPECT_NE(got->Bytes.find("name=\"upload\"; filename=\"log.txt\"\r\nContent-Type: text/plain\r\n\r\n" + bytes),
            std::string::npos);
}

TEST_F(CurlWebTest, SaysWhatWentWrong) {
  struct Case {
    WebCall Call;
    int32_t Status;
  };
  const Case cases[] = {
      {{.Address = "/missing"}, 404},
      {{.Address = "/cut"}, 200},
      {{.Address = "/silent", .Timeout = 0.1f}, 0},
      {{.Address = "/echo", .MostBytes = 10}, 200},
      {{.Address = "/moved"}, 302},  // to plain http
      {{.Address = "http://a.example/"}, 0},
      {{.Address = "file:///etc/hostname"}, 0},
      {{.Address = "http://127.0.0.1@a.example/"}, 0},
      {{.Address = "nonsense"}, 0},
  };
  for (const Case& c : cases) {
    Ref<WebRequest> request = Ask(c.Call);
    EXPECT_TRUE(request->IsDone()) << c.Call.Address;
    EXPECT_FALSE(request->Succeeded()) << c.Call.Address;
    EXPECT_EQ(request->Status, c.Status) << c.Call.Address << ": " << request->Error;
  }
}

TEST_F(CurlWebTest, TheGameWaitsForNoNameServer) {
  const WebCall slow{.Address = "https://slow.example/", .Timeout = 0.1f};
  EXPECT_TRUE(Ask(slow)->IsDone());
  Web::Send(slow);
  Frame::Run(0);
  Web::Use(nullptr);
  SlowHost::Answer();
}

TEST_F(CurlWebTest, ThePlayersProxyIsAskedOnlyForOtherHosts) {
  setenv("https_proxy", m_server.Root.c_str(), 1);
  for (const char* variable : {"no_proxy", "NO_PROXY"}) unsetenv(variable);
  const WebCall elsewhere{.Address = "https://127.0.0.2:1/"};  // where nobody listens
  const std::string direct = Ask({.Address = "https://127.0.0.1:1/"})->Error;
  EXPECT_NE(Ask(elsewhere)->Error, direct);
  for (const char* hosts : {"a.example,127.0.0.2", "*"}) {
    setenv("no_proxy", hosts, 1);
    EXPECT_EQ(Ask(elsewhere)->Error, direct) << hosts;
  }
}
}  // namespace
