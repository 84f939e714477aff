/*
 * Copies the answers of the platform and the channel's library into static flags, which are false
 * until Init has run.
 */
#include "core/package/qex_platform.h"

#include "core/package/mini_game_lib.h"
#include "core/package/vq_qex_lib.h"

void QexPlatform::Init() {
  m_isPcOrEditor = VqPlatform::IsPcOrEditorPlatform();
  m_isEditor = VqPlatform::IsEditorPlatform();
  m_isPc = VqPlatform::IsPcPlatform();
  m_isAndroid = VqPlatform::IsAndroidPlatform();
  m_isIos = VqPlatform::IsIosPlatform();
  // The library must be registered by now, or the flag stays false.
  m_isSdk = VqQexLib::IsSDKVersion();
  m_isUseAssetBundle = VqPlatform::IsUseAssetBundle();
}

bool QexPlatform::IsMiniGameScreen() { return debugWXScreen || (!m_isPcOrEditor && MiniGameLib::IsMiniGame()); }
