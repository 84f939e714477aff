#include "net/socket/web_link.h"

#include <netdb.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <wslay/wslay.h>

#include <algorithm>
#include <chrono>
#include <csignal>

#include "base/format.h"
#include "base/text.h"
#include "net/socket/net_address.h"

using namespace std::chrono_literals;

namespace {
struct Address {
  bool Safe = false;
  std::string Host;
  int32_t Port = 0;
  std::string Path = "/";
};

bool ParseAddress(std::string_view text, Address& address) {
  address.Safe = text.starts_with("wss://");
  if (!address.Safe && !text.starts_with("ws://")) return false;
  text.remove_prefix(address.Safe ? 6 : 5);
  size_t path = text.find('/');
  if (path != text.npos) {
    address.Path = text.substr(path);
    text = text.substr(0, path);
  }
  size_t port = text.rfind(':');
  if (port == text.npos || text.ends_with(']')) port = text.size();
  address.Host = text.substr(0, port);
  address.Port = address.Safe ? 443 : 80;
  if (port < text.size() && !ParseNumber(text.substr(port + 1), address.Port)) return false;
  if (address.Host.starts_with('[') && address.Host.ends_with(']')) {
    address.Host = address.Host.substr(1, address.Host.size() - 2);
  }
  return !address.Host.empty();
}

std::string Base64(std::span<const uint8_t> bytes) {
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
  text.resize(static_cast<size_t>(
      EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), bytes.data(), static_cast<int>(bytes.size()))));
  return text;
}

// The certificates by which this machine decides whom to trust.
SSL_CTX* Trust() {
  static SSL_CTX* const trust = [] {
    SSL_CTX* made = SSL_CTX_new(TLS_client_method());
    SSL_CTX_set_default_verify_paths(made);
    SSL_CTX_set_verify(made, SSL_VERIFY_PEER, nullptr);
    return made;
  }();
  return trust;
}

// Stands for a connection whose address makes no sense: it fails at once.
struct BrokenLink final : WebLink {
  State Poll() override { return State::Failed; }
  void Send(std::span<const uint8_t>) override {}
};

class Link final : public WebLink {
 public:
  Link(const Address& address, int32_t mostBytes, OnMessage onMessage)
      : m_onMessage(std::move(onMessage)),
        m_address(address),
        m_lookup(NetUtil::ResolveAside(address.Host, address.Port)) {
    // Writing to a server that has just left raises SIGPIPE, which would end the process.
    [[maybe_unused]] static const auto before = std::signal(SIGPIPE, SIG_IGN);
    bool isV6 = address.Host.find(':') != std::string::npos;
    std::string host = isV6 ? "[" + address.Host + "]" : address.Host;
    uint8_t key[16];
    RAND_bytes(key, sizeof key);
    m_key = Base64(key);
    m_greeting = Format(
        "GET {0} HTTP/1.1\r\nHost: {1}:{2}\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
        "Sec-WebSocket-Key: {3}\r\nSec-WebSocket-Version: 13\r\n\r\n",
        address.Path, host, address.Port, m_key);
    const wslay_event_callbacks calls{.recv_callback = &Receive,
                                      .send_callback = &Write,
                                      .genmask_callback = &Mask,
                                      .on_frame_recv_start_callback = nullptr,
                                      .on_frame_recv_chunk_callback = nullptr,
                                      .on_frame_recv_end_callback = nullptr,
                                      .on_msg_recv_callback = &Take};
    wslay_event_context_client_init(&m_frames, &calls, this);
    wslay_event_config_set_max_recv_msg_length(m_frames, static_cast<uint64_t>(mostBytes));
    TakeAddresses();
  }

  ~Link() override {
    if (m_state == State::Open) {
      // The closing frame fits into the system's buffer, so this needn't wait until it was sent.
      wslay_event_queue_close(m_frames, WSLAY_CODE_NORMAL_CLOSURE, nullptr, 0);
      wslay_event_send(m_frames);
    }
    wslay_event_context_free(m_frames);
    BIO_free_all(m_line);
  }

  bool IsLookingUp() const override { return m_lookup.valid(); }

  bool TryNext() override {
    if (m_addresses.empty()) return false;
    const NetAddress next = m_addresses.back();
    m_addresses.pop_back();
    m_unsent = m_greeting;
    m_early.clear();
    char host[NI_MAXHOST] = "";
    getnameinfo(reinterpret_cast<const sockaddr*>(&next.Address), next.Length, host, sizeof host, nullptr, 0,
                NI_NUMERICHOST);
    BIO_free_all(m_line);
    m_line = m_address.Safe ? BIO_new_ssl_connect(Trust()) : BIO_new(BIO_s_connect());
    BIO_set_conn_hostname(m_line, Format("[{0}]:{1}", host, m_address.Port).c_str());
    BIO_set_nbio(m_line, 1);
    SSL* safe = nullptr;
    if (m_address.Safe) BIO_get_ssl(m_line, &safe);
    if (safe) {
      SSL_set_tlsext_host_name(safe, m_address.Host.c_str());
      SSL_set1_host(safe, m_address.Host.c_str());
    }
    return true;
  }

  State Poll() override {
    ERR_clear_error();
    if (IsLookingUp()) TakeAddresses();
    if (m_state == State::Connecting && m_line) Greet();
    if (m_state == State::Open) Exchange();
    return m_state;
  }

  void Send(std::span<const uint8_t> message) override {
    const wslay_event_msg binary{WSLAY_BINARY_FRAME, message.data(), message.size()};
    wslay_event_queue_msg(m_frames, &binary);
    wslay_event_send(m_frames);
  }

 private:
  static Link& Self(void* self) { return *static_cast<Link*>(self); }

  void TakeAddresses() {
    if (m_lookup.wait_for(0s) == std::future_status::timeout) return;
    HostAnswer answer = std::exchange(m_lookup, {}).get();
    m_addresses = std::move(answer.Addresses);
    std::reverse(m_addresses.begin(), m_addresses.end());
    if (!TryNext()) Fail("no connection: " + answer.Error);
  }

  // False when the connection is broken. `count` is how many bytes were moved; 0 when it has to wait.
  bool Moved(int result, size_t& count) {
    count = result > 0 ? static_cast<size_t>(result) : 0;
    return result > 0 || BIO_should_retry(m_line);
  }

  void Greet() {
    constexpr size_t kLongestAnswer = 8192;
    size_t count = 0;
    // While the server doesn't answer, OpenSSL stays in BIO_do_connect, and the game would stand still.
    pollfd waiting{static_cast<int>(BIO_get_fd(m_line, nullptr)), POLLOUT, 0};
    if (waiting.fd >= 0 && poll(&waiting, 1, 0) <= 0) return;
    if (BIO_do_connect(m_line) <= 0) {
      if (!BIO_should_retry(m_line) && !TryNext()) Fail("no connection");
      return;
    }
    while (!m_unsent.empty()) {
      if (!Moved(BIO_write(m_line, m_unsent.data(), static_cast<int>(m_unsent.size())), count)) {
        return Fail("it left");
      }
      if (count == 0) return;
      m_unsent.remove_prefix(count);
    }
    size_t end = std::string::npos;
    while ((end = m_early.find("\r\n\r\n")) == std::string::npos) {
      char part[1024];
      bool isGood = Moved(BIO_read(m_line, part, sizeof part), count);
      if (!isGood || m_early.size() > kLongestAnswer) return Fail("no web-socket server");
      if (count == 0) return;
      m_early.append(part, count);
    }
    std::string answer = m_early.substr(0, end);
    if (!answer.starts_with("HTTP/1.1 101") || answer.find(AnswerTo(m_key)) == std::string::npos) {
      return Fail("refused: " + utf::FromBytes(answer.substr(0, answer.find('\r'))));
    }
    m_early.erase(0, end + 4);
    m_state = State::Open;
  }

  void Exchange() {
    bool isGood = wslay_event_recv(m_frames) == 0;
    isGood = wslay_event_send(m_frames) == 0 && isGood;
    if (isGood && wslay_event_get_read_enabled(m_frames)) return;
    m_state = State::Closed;
    if (wslay_event_get_close_received(m_frames)) return;  // Take has read the server's reason already
    Code = wslay_event_get_status_code_sent(m_frames);
    Reason = Code == WSLAY_CODE_MESSAGE_TOO_BIG ? "no room for its message" : "it broke off without a farewell";
  }

  void Fail(const std::string& why) {
    m_state = State::Failed;
    Code = -1;
    const char* detail = ERR_reason_error_string(ERR_peek_last_error());
    Reason = detail ? Format("{0}: {1}", why, detail) : why;
  }

  static ssize_t Waits(wslay_event_context_ptr frames, const Link& link) {
    wslay_event_set_error(frames,
                          BIO_should_retry(link.m_line) ? WSLAY_ERR_WOULDBLOCK : WSLAY_ERR_CALLBACK_FAILURE);
    return -1;
  }
  static ssize_t Receive(wslay_event_context_ptr frames, uint8_t* to, size_t length, int, void* self) {
    Link& link = Self(self);
    if (!link.m_early.empty()) {  // this came together with the answer to the greeting
      length = link.m_early.copy(reinterpret_cast<char*>(to), length);
      link.m_early.erase(0, length);
      return static_cast<ssize_t>(length);
    }
    int count = BIO_read(link.m_line, to, static_cast<int>(length));
    return count > 0 ? count : Waits(frames, link);
  }
  static ssize_t Write(wslay_event_context_ptr frames, const uint8_t* from, size_t length, int, void* self) {
    int count = BIO_write(Self(self).m_line, from, static_cast<int>(length));
    return count > 0 ? count : Waits(frames, Self(self));
  }
  static int Mask(wslay_event_context_ptr, uint8_t* mask, size_t length, void*) {
    return RAND_bytes(mask, static_cast<int>(length)) == 1 ? 0 : -1;
  }
  static void Take(wslay_event_context_ptr frames, const wslay_event_on_msg_recv_arg* message, void* self) {
    Link& link = Self(self);
    if (message->opcode == WSLAY_CONNECTION_CLOSE) {
      constexpr size_t kCodeBytes = 2;
      link.Code = message->status_code;
      link.Reason =
          utf::FromBytes(std::string_view(reinterpret_cast<const char*>(message->msg), message->msg_length)
                             .substr(std::min(message->msg_length, kCodeBytes)));
    } else if (!wslay_is_ctrl_frame(message->opcode) && !link.m_onMessage({message->msg, message->msg_length})) {
      wslay_event_shutdown_read(frames);
      wslay_event_queue_close(frames, WSLAY_CODE_MESSAGE_TOO_BIG, nullptr, 0);
    }
  }

  OnMessage m_onMessage;
  const Address m_address;
  std::shared_future<HostAnswer> m_lookup;  // until the addresses are taken
  std::vector<NetAddress> m_addresses;      // not tried yet; the next one is the last
  State m_state = State::Connecting;
  BIO* m_line = nullptr;
  wslay_event_context_ptr m_frames = nullptr;
  std::string m_key;
  std::string m_greeting;
  std::string_view m_unsent;  // the rest of the greeting
  std::string m_early;        // was read with the server's greeting, but belongs to the frames
};
}  // namespace

std::string WebLink::AnswerTo(const std::string& key) {
  std::string joined = key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
  uint8_t digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  EVP_Digest(joined.data(), joined.size(), digest, &length, EVP_sha1(), nullptr);
  return Base64({digest, length});
}

std::unique_ptr<WebLink> WebLink::Open(const std::string& address, int32_t mostBytes, OnMessage onMessage) {
  Address parsed;
  if (ParseAddress(address, parsed)) return std::make_unique<Link>(parsed, mostBytes, std::move(onMessage));
  auto broken = std::make_unique<BrokenLink>();
  broken->Code = -1;
  broken->Reason = "no web-socket address";
  return broken;
}
