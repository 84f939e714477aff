#include "engine/web/curl_web.h"

#include <curl/curl.h>
#include <openssl/ssl.h>

#include <cstdlib>
#include <vector>

namespace {
constexpr long kMostRedirections = 5;
constexpr long kSilentSeconds = 30;  // after so long without a byte the connection counts as lost
constexpr long kIdleSeconds = 15;  // a connection that rested longer may be of another network, and lose requests

std::string PartOf(CURLU* url, CURLUPart part) {
  char* text = nullptr;
  if (curl_url_get(url, part, &text, 0) != CURLUE_OK) return {};
  std::string copy = text;
  curl_free(text);
  return copy;
}

bool IsAllowed(const std::string& address) {
  CURLU* url = curl_url();
  bool isGood = curl_url_set(url, CURLUPART_URL, address.c_str(), 0) == CURLUE_OK;
  std::string scheme = PartOf(url, CURLUPART_SCHEME);
  std::string host = PartOf(url, CURLUPART_HOST);
  curl_url_cleanup(url);
  bool isHere = host == "127.0.0.1" || host == "localhost" || host == "[::1]";
  return isGood && (scheme == "https" || (scheme == "http" && isHere));
}

// Hosts that are asked directly: this machine, and those that the player's system names for all programs.
std::string HostsWithoutProxy() {
  const std::string here = "localhost,127.0.0.1,::1";
  const char* named = std::getenv("no_proxy");
  if (!named) named = std::getenv("NO_PROXY");
  if (!named) return here;
  return std::string_view(named) == "*" ? named : here + "," + named;
}

// Where curl knows of a folder of trusted certificates, it reads the file of all others anew for each connection,
// and the game stands still meanwhile. So it hears of the folder only here, where a certificate is read when it's
// needed.
CURLcode TrustFolder(CURL*, void* context, void*) {
  SSL_CTX_load_verify_locations(static_cast<SSL_CTX*>(context), nullptr,
                                curl_version_info(CURLVERSION_NOW)->capath);
  return CURLE_OK;
}

// A request that is on its way.
class Transfer {
 public:
  explicit Transfer(Ref<WebRequest> request) : Request(std::move(request)), Easy(curl_easy_init()) {
    const WebCall& call = Request->Call;
    Set(CURLOPT_URL, call.Address.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "https,http");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, kMostRedirections);
    Set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    Set(CURLOPT_NOSIGNAL, 1L);
    // Else whoever gives up a request waits until the system has given up the look-up of its host: with dead name
    // servers the whole game would stand still for many seconds.
    Set(CURLOPT_QUICK_EXIT, 1L);
    Set(CURLOPT_ACCEPT_ENCODING, "");
    Set(CURLOPT_TIMEOUT_MS, static_cast<long>(call.Timeout * 1000));
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
    Set(CURLOPT_CONNECTTIMEOUT, kSilentSeconds);  // until then the speed doesn't count
    // A connection of HTTP/2 outlives requests without an answer: after a change of the network it would swallow
    // all further ones, too.
    Set<long>(CURLOPT_HTTP_VERSION, CURL_HTTP_VERSION_1_1);
    Set(CURLOPT_MAXAGE_CONN, kIdleSeconds);
    Set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
    Set(CURLOPT_SSL_CTX_FUNCTION, &TrustFolder);
    Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    Set(CURLOPT_WRITEDATA, this);
    for (const std::string& header : call.Headers) m_headers = curl_slist_append(m_headers, header.c_str());
    Set(CURLOPT_HTTPHEADER, m_headers);
    if (call.Post) FillPost(call);
  }
  ~Transfer() {
    curl_easy_cleanup(Easy);
    curl_mime_free(m_mime);
    curl_slist_free_all(m_headers);
  }
  Transfer(const Transfer&) = delete;

  void End(CURLcode result) {
    ReadStatus();
    if (m_tooLong) return Request->Finish("the answer is too long");
    Request->Finish(result == CURLE_OK ? "" : Reason(result));
  }

  const Ref<WebRequest> Request;
  CURL* const Easy;

 private:
  template <class V>
  void Set(CURLoption option, V value) {
    curl_easy_setopt(Easy, option, value);
  }

  void FillPost(const WebCall& call) {
    Set(CURLOPT_POST, 1L);
    bool hasFile =
        std::any_of(call.Form.begin(), call.Form.end(), [](auto& field) { return !field.FileName.empty(); });
    if (hasFile) return FillMime(call);
    std::string body = call.Body;
    for (const WebField& field : call.Form) {
      if (!body.empty()) body += '&';
      body.append(Web::Escaped(field.Name)).append("=").append(Web::Escaped(field.Value));
    }
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
    Set(CURLOPT_COPYPOSTFIELDS, body.data());
  }

  void FillMime(const WebCall& call) {
    m_mime = curl_mime_init(Easy);
    for (const WebField& field : call.Form) {
      curl_mimepart* part = curl_mime_addpart(m_mime);
      curl_mime_name(part, field.Name.c_str());
      curl_mime_data(part, field.Value.data(), field.Value.size());
      if (!field.FileName.empty()) curl_mime_filename(part, field.FileName.c_str());
      if (!field.ContentType.empty()) curl_mime_type(part, field.ContentType.c_str());
    }
    Set(CURLOPT_MIMEPOST, m_mime);
  }

  // The player reads it at the start. A certificate out of its time nearly always means that his clock is wrong,
  // which he can mend.
  std::string Reason(CURLcode result) {
    long trust = X509_V_OK;
    curl_easy_getinfo(Easy, CURLINFO_SSL_VERIFYRESULT, &trust);
    const bool isOutOfTime = trust == X509_V_ERR_CERT_NOT_YET_VALID || trust == X509_V_ERR_CERT_HAS_EXPIRED;
    return std::string(isOutOfTime ? "请检查设备的日期和时间：" : "") + curl_easy_strerror(result);
  }

  void ReadStatus() {
    long status = 0;
    curl_easy_getinfo(Easy, CURLINFO_RESPONSE_CODE, &status);
    Request->Status = static_cast<int32_t>(status);
  }

  static size_t Receive(char* bytes, size_t, size_t count, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    WebRequest& request = *transfer.Request;
    if (request.Bytes.empty()) transfer.ReadStatus();
    transfer.m_tooLong = request.Bytes.size() + count > request.Call.MostBytes;
    if (transfer.m_tooLong) return 0;
    request.Bytes.append(bytes, count);
    return count;
  }

  curl_slist* m_headers = nullptr;
  curl_mime* m_mime = nullptr;
  bool m_tooLong = false;
};

class CurlWeb : public WebDriver {
 public:
  CurlWeb() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    m_multi = curl_multi_init();
  }
  ~CurlWeb() override {
    for (auto& transfer : m_transfers) curl_multi_remove_handle(m_multi, transfer->Easy);
    m_transfers.clear();
    curl_multi_cleanup(m_multi);
  }

  void Start(Ref<WebRequest> request) override {
    if (!IsAllowed(request->Call.Address)) return request->Finish("not an https address");
    m_transfers.push_back(std::make_unique<Transfer>(std::move(request)));
    curl_multi_add_handle(m_multi, m_transfers.back()->Easy);
  }

  void Poll() override {
    if (m_transfers.empty()) return;
    int running = 0;
    curl_multi_perform(m_multi, &running);
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
      for (auto& transfer : m_transfers) {
        if (transfer->Easy == message->easy_handle) transfer->End(message->data.result);
      }
    }
    std::erase_if(m_transfers, [&](auto& transfer) {
      if (!transfer->Request->IsDone()) return false;
      curl_multi_remove_handle(m_multi, transfer->Easy);
      return true;
    });
  }

 private:
  CURLM* m_multi;
  std::vector<std::unique_ptr<Transfer>> m_transfers;
};
}  // namespace

std::unique_ptr<WebDriver> MakeCurlWeb() { return std::make_unique<CurlWeb>(); }
