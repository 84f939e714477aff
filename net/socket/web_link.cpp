#include "net/socket/web_link.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <vector>

#include "base/text.h"

namespace {
namespace beast = boost::beast;
namespace asio = boost::asio;
namespace ssl = boost::asio::ssl;
using boost::system::error_code;
using Plain = beast::tcp_stream;
using Secure = beast::ssl_stream<beast::tcp_stream>;

struct Address {
  bool Safe = false;
  std::string Host;
  std::string Port;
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
  address.Port = port < text.size() ? text.substr(port + 1) : address.Safe ? "443" : "80";
  if (address.Host.starts_with('[') && address.Host.ends_with(']')) {
    address.Host = address.Host.substr(1, address.Host.size() - 2);
  }
  return !address.Host.empty();
}

// For an address that makes no sense.
struct BrokenLink final : WebLink {
  State Poll() override { return State::Failed; }
  void Send(std::span<const uint8_t>) override {}
};

template <class Stream>
class Link final : public WebLink {
 public:
  Link(Address address, int32_t mostBytes, OnMessage onMessage)
      : m_address(std::move(address)), m_onMessage(std::move(onMessage)), m_stream(MakeStream()) {
    m_stream.binary(true);
    m_stream.read_message_max(static_cast<size_t>(mostBytes));
    m_resolver.async_resolve(m_address.Host, m_address.Port, [this](error_code error, auto found) {
      if (Failed(error)) return;
      beast::get_lowest_layer(m_stream).async_connect(found, [this](error_code problem, auto) {
        if (!Failed(problem)) Secured();
      });
    });
  }

  ~Link() override {
    if (m_state != State::Open) return;
    // The farewell fits into the system's buffer; nobody waits for its answer.
    m_stream.async_close(beast::websocket::close_code::normal, [](error_code) {});
    m_context.poll();
  }

  State Poll() override {
    m_context.restart();
    m_context.poll();
    return m_state;
  }

  void Send(std::span<const uint8_t> message) override {
    m_waiting.emplace_back(message.begin(), message.end());
    if (m_waiting.size() == 1) SendNext();
  }

 private:
  auto MakeStream() {
    if constexpr (std::is_same_v<Stream, Secure>) {
      m_secrets.set_default_verify_paths();
      m_secrets.set_verify_mode(ssl::verify_peer);
      return beast::websocket::stream<Stream>(m_context, m_secrets);
    } else {
      return beast::websocket::stream<Stream>(m_context);
    }
  }

  void Secured() {
    if constexpr (std::is_same_v<Stream, Secure>) {
      Secure& layer = m_stream.next_layer();
      layer.set_verify_callback(ssl::host_name_verification(m_address.Host));
      SSL_set_tlsext_host_name(layer.native_handle(), m_address.Host.c_str());
      layer.async_handshake(ssl::stream_base::client, [this](error_code error) {
        if (!Failed(error)) Greet();
      });
    } else {
      Greet();
    }
  }

  void Greet() {
    std::string host = m_address.Host.find(':') == std::string::npos ? m_address.Host : "[" + m_address.Host + "]";
    m_stream.async_handshake(host + ":" + m_address.Port, m_address.Path, [this](error_code error) {
      if (Failed(error)) return;
      m_state = State::Open;
      ReadNext();
    });
  }

  void ReadNext() {
    m_stream.async_read(m_message, [this](error_code error, size_t) {
      if (Failed(error)) return;
      auto bytes = m_message.cdata();
      m_onMessage({static_cast<const uint8_t*>(bytes.data()), bytes.size()});
      m_message.clear();
      ReadNext();
    });
  }

  void SendNext() {
    m_stream.async_write(asio::buffer(m_waiting.front()), [this](error_code error, size_t) {
      if (Failed(error)) return;
      m_waiting.pop_front();
      if (!m_waiting.empty()) SendNext();
    });
  }

  bool Failed(error_code error) {
    if (!error) return false;
    if (m_state == State::Connecting) {
      m_state = State::Failed;
      Code = -1;
      Reason = utf::FromBytes(error.message());
    } else if (m_state == State::Open) {
      m_state = State::Closed;
      if (error == beast::websocket::error::closed) {
        Code = m_stream.reason().code;
        Reason = utf::FromBytes(m_stream.reason().reason.c_str());
      } else {
        Code = beast::websocket::close_code::abnormal;  // it broke off without a farewell
        Reason = utf::FromBytes(error.message());
      }
    }
    return true;
  }

  Address m_address;
  OnMessage m_onMessage;
  State m_state = State::Connecting;
  asio::io_context m_context;
  ssl::context m_secrets{ssl::context::tls_client};
  asio::ip::tcp::resolver m_resolver{m_context};
  beast::websocket::stream<Stream> m_stream;
  beast::flat_buffer m_message;
  std::deque<std::vector<uint8_t>> m_waiting;
};
}  // namespace

std::unique_ptr<WebLink> WebLink::Open(const std::string& address, int32_t mostBytes, OnMessage onMessage) {
  Address parsed;
  if (!ParseAddress(address, parsed)) {
    auto broken = std::make_unique<BrokenLink>();
    broken->Code = -1;
    broken->Reason = "no web-socket address";
    return broken;
  }
  if (parsed.Safe) return std::make_unique<Link<Secure>>(std::move(parsed), mostBytes, std::move(onMessage));
  return std::make_unique<Link<Plain>>(std::move(parsed), mostBytes, std::move(onMessage));
}
