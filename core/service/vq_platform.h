// Where the game runs. Without a registered service all answers are no, and nothing happens.
#pragma once

#include <string>

#include "core/settings/game_core_config.h"
#include "core/singleton/base_cls_template.h"

class IPlatform {
 public:
  virtual ~IPlatform() = default;
  virtual void Quit() {}
  virtual bool IsPcOrEditorPlatform() { return false; }
  virtual bool IsPcPlatform() { return false; }
  virtual bool IsEditorPlatform() { return false; }
  virtual bool IsAndroidPlatform() { return false; }
  virtual bool IsWebGLPlatform() { return false; }
  virtual bool IsIosPlatform() { return false; }
  virtual bool IsWebGLMode() { return false; }
  virtual bool IsInstantGame() { return false; }
  virtual bool IsSmallPkg() { return false; }
  virtual void Vibrate() {}
  virtual void OnGameAppLoaded() {}
};

struct VqPlatform : BaseClsTemplate<IPlatform> {
  static void QuitGame() { Service().Quit(); }
  static bool IsPcOrEditorPlatform() { return Service().IsPcOrEditorPlatform(); }
  static bool IsPcPlatform() { return Service().IsPcPlatform(); }
  static bool IsEditorPlatform() { return Service().IsEditorPlatform(); }
  static bool IsAndroidPlatform() { return Service().IsAndroidPlatform(); }
  static bool IsWebGLPlatform() { return Service().IsWebGLPlatform(); }
  static bool IsIosPlatform() { return Service().IsIosPlatform(); }
  static bool IsWebGLMode() { return Service().IsWebGLMode(); }
  static bool IsInstantGame() { return Service().IsInstantGame(); }
  static bool IsSmallPkg() { return Service().IsSmallPkg(); }
  static void Vibrate() { Service().Vibrate(); }
  static void OnGameAppLoaded() { Service().OnGameAppLoaded(); }

  static bool IsUseAssetBundle() { return GameCoreConfig::UseAssetBundle; }
  static std::string GetCurPlatformName() {
    if (IsIosPlatform()) return "ios";
    if (IsAndroidPlatform()) return "android";
    return IsWebGLMode() ? "webgl" : "ERROR";
  }

  // The address that tells whether the client is new enough, for the package's version or the given one. Needs the
  // room `package`, which knows the parts of the address.
  static std::string GetCheckVersionUrl(bool repairClient);
  static std::string GetCheckVersionUrl(const std::string& version, bool repairClient);

 private:
  static IPlatform& Service() {
    static IPlatform nowhere;
    return m_imp ? *m_imp : nowhere;
  }
};
