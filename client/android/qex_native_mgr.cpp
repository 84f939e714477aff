#include "client/android/qex_native_mgr.h"

#include "client/android/qex_lib_native.h"
#include "client/android/qex_sdk_listener.h"
#include "core/service/vq_platform.h"

namespace {
class PlatformImp : public IPlatform {
 public:
  explicit PlatformImp(QexLibNative& lib) : m_lib(lib) {}
  void Quit() override { m_lib.DoQuit(); }
  bool IsAndroidPlatform() override { return true; }
  void Vibrate() override { m_lib.NativeVibrate(0.5f); }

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
  QexSdkListener::Init();
}
