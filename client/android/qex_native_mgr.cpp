#include "client/android/qex_native_mgr.h"

#include "client/android/qex_lib_native.h"
#include "client/android/qex_sdk_listener.h"
#include "client/startup/zadoz_startup.h"
#include "core/service/vq_platform.h"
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
  int32_t CheckPermission() override { return Platform::Get().HasGallery() ? 1 : 0; }
  void RequestPermission() override { m_lib.RequestPermission("android.permission.WRITE_EXTERNAL_STORAGE"); }
  void GetImageFromGallery(Delegate<void(const std::string&)> callback, const std::string&, const std::string&,
                           int32_t) override {
    Platform::Get().PickPicture(std::move(callback));
  }

 private:
  QexLibNative& m_lib;
};
}  // namespace

void QexNativeMgr::Init() {
  static QexLibNative* lib = nullptr;
  if (lib) return;
  lib = new QexLibNative;
  VqQexLib::RegistImp(lib);
  VqPlatform::RegistImp(new PlatformImp(*lib));
  VqQexAdLib::RegistImp(&QexADLib::Instance());
  VqQexShareLib::RegistImp(&QexShareLib::Instance());
  VqNativeGallery::RegistImp(new NativeGalleryImp(*lib));
  QexSdkListener::Init();
}
