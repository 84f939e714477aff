// Where the game runs; found out once at the program's start.
#pragma once

#include "core/service/vq_platform.h"

class QexPlatform {
 public:
  // Call it before anything else of the application runs.
  static void Init();

  static bool IsPcOrEditorPlatform() { return m_isPcOrEditor; }
  static bool IsEditorPlatform() { return m_isEditor; }
  static bool IsPcPlatform() { return m_isPc; }
  static bool IsAndroidPlatform() { return m_isAndroid; }
  static bool IsIosPlatform() { return m_isIos; }
  static bool IsSDKVersion() { return m_isSdk; }
  static bool IsUseAssetBundle() { return m_isUseAssetBundle; }
  // Whether a host app owns the screen. Testers can set debugWXScreen to pretend so.
  static bool IsMiniGameScreen();
  static inline bool debugWXScreen = false;

  static void QuitGame() { VqPlatform::QuitGame(); }

 private:
  static inline bool m_isPcOrEditor = false;
  static inline bool m_isEditor = false;
  static inline bool m_isPc = false;
  static inline bool m_isAndroid = false;
  static inline bool m_isIos = false;
  static inline bool m_isSdk = false;
  static inline bool m_isUseAssetBundle = false;
};
