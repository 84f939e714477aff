/*
 * Connects the game's service interfaces with Android, and carries messages from Android to the
 * game. Init registers one object for each service; those for the platform and the gallery share
 * one QexLibNative. In the other direction SendMessage puts a message into a locked letterbox from
 * any thread, and DeliverAll empties it at the input step of a frame. Deliver then picks the
 * receiver by the object's name, so listeners run on the thread of the frame and need no locks of
 * their own.
 */
#include "client/android/qex_native_mgr.h"

#include <memory>
#include <mutex>
#include <vector>

#include "base/console.h"
#include "client/android/qex_lib_native.h"
#include "client/android/qex_sdk_listener.h"
#include "client/startup/zadoz_startup.h"
#include "core/log/b_logger.h"
#include "core/service/vq_platform.h"
#include "core/service/vq_web_view.h"
#include "engine/frame/frame.h"
#include "engine/platform/platform.h"

namespace {
class PlatformImp : public IPlatform {
 public:
  explicit PlatformImp(QexLibNative& lib) : m_lib(lib) {}
  void Quit() override { m_lib.DoQuit(); }
  bool IsAndroidPlatform() override { return true; }
  void Vibrate() override { m_lib.NativeVibrate(0.5f); }
  void OnGameAppLoaded() override { ZAdozStartup::DestroyStartupGo(); }

 private:
  QexLibNative& m_lib;
};

class NativeGalleryImp : public INativeGallery {
 public:
  explicit NativeGalleryImp(QexLibNative& lib) : m_lib(lib) {}
  // Answers 1 if the platform has a gallery. Android's own permission isn't asked about here.
  int32_t CheckPermission() override { return Platform::Get().HasGallery() ? 1 : 0; }
  void RequestPermission() override { m_lib.RequestPermission("android.permission.WRITE_EXTERNAL_STORAGE"); }
  // Only the callback is used; the platform's picker takes neither the texts nor the number.
  void GetImageFromGallery(Delegate<void(const std::string&)> callback, const std::string&, const std::string&,
                           int32_t) override {
    Platform::Get().PickPicture(std::move(callback));
  }

 private:
  QexLibNative& m_lib;
};

// Shows a web page over the game, one at a time.
class WebViewImp : public IWebView {
 public:
  void OpenWebView(int32_t left, int32_t top, int32_t right, int32_t bottom, const std::string& url) override {
    // An open page stays as it is: to place a new one, CloseWebView has to come first.
    if (m_page) return;
    m_page = Platform::Get().MakeWebPage();
    if (!m_page) return;
    // The order differs from the parameters because designated initializers must follow the order
    // of the members.
    m_page->SetInsets({.Left = static_cast<float>(left),
                       .Right = static_cast<float>(right),
                       .Top = static_cast<float>(top),
                       .Bottom = static_cast<float>(bottom)});
    m_page->Load(url);
  }
  void OpenWebView(const std::string& url) override {
    if (m_page) m_page->Load(url);
  }
  // Makes a page without insets if none is open; otherwise the url is ignored. The callback gets
  // its empty text at once in both cases, and doesn't wait for the page to close.
  void OpenH5GameWebView(const std::string& url, Delegate<void(const std::string&)> callback) override {
    if (!m_page) {
      m_page = Platform::Get().MakeWebPage();
      OpenWebView(url);
    }
    callback("");
  }
  // Destroys the page, so a later ShowWebView has nothing to show.
  void CloseWebView() override { m_page = nullptr; }
  void HideWebView() override { SetVisible(false); }
  void ShowWebView() override { SetVisible(true); }

 private:
  void SetVisible(bool on) {
    if (m_page) m_page->SetVisible(on);
  }
  std::unique_ptr<DevicePage> m_page;
};

struct Message {
  std::string Object, Method, Text;
};
struct Letterbox {
  std::mutex Lock;
  std::vector<Message> Waiting;
};
Letterbox& Arrived() {
  // Never destroyed, so a thread of the phone can still send while the program's static objects
  // are being torn down.
  static auto* arrived = new Letterbox;
  return *arrived;
}

void Deliver(const Message& message) {
  if (message.Object == QexSdkListener::kName) return QexSdkListener::OnMessage(message.Method, message.Text);
  // The advert and share objects know just this one method, while the SDK listener above sorts out
  // method names by itself.
  bool isKnown = message.Method == "OnMessage";
  if (isKnown && message.Object == QexADLib::kName) return QexADLib::Instance().OnMessage(message.Text);
  if (isKnown && message.Object == QexShareLib::kName) return QexShareLib::Instance().OnMessage(message.Text);
  BLogger::Warning("nobody hears {0}.{1}", message.Object, message.Method);
}

void DeliverAll() {
  std::vector<Message> messages;
  {
    std::lock_guard guard(Arrived().Lock);
    // Swapped out so that the lock is free during delivery. A handler may then call SendMessage
    // without blocking itself, and its message waits for the next frame.
    messages.swap(Arrived().Waiting);
  }
  for (const Message& message : messages) Guarded(message.Object, [&] { Deliver(message); });
}
}  // namespace

void QexNativeMgr::SendMessage(std::string object, std::string method, std::string text) {
  std::lock_guard guard(Arrived().Lock);
  Arrived().Waiting.push_back({std::move(object), std::move(method), std::move(text)});
}

// The bridge has to be registered before the first call: without it SetListener is lost, and
// further calls return before they reach it.
void QexNativeMgr::Init() {
  static QexLibNative* lib = nullptr;
  if (lib) return;
  // Lives until the program ends, because the objects registered below hold references to it.
  lib = new QexLibNative;
  VqQexLib::RegistImp(lib);
  VqPlatform::RegistImp(new PlatformImp(*lib));
  VqQexAdLib::RegistImp(&QexADLib::Instance());
  VqQexShareLib::RegistImp(&QexShareLib::Instance());
  VqNativeGallery::RegistImp(new NativeGalleryImp(*lib));
  if (Platform::Get().HasWebPages()) VqWebView::RegistImp(new WebViewImp);
  Frame::OnInput.Add(Delegate<void()>::Plain<&DeliverAll>());
  // Comes last, when messages from the SDK already have a way into the game.
  QexSdkListener::Init();
}
