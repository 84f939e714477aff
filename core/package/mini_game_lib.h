// The host app, when the game runs as a mini game inside another app: its storage, sharing, friends, subscriptions
// and so on. A host build registers a library that overrides what its host can do. Without one, nothing happens,
// the answers are empty, and no callback is called.
//
//   if (MiniGameLib::IsMiniGame()) MiniGameLib::Host().ShareToWXList(title, imageUrl, imageId, query, false);
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "base/delegate.h"
#include "base/dict.h"
#include "base/list.h"
#include "core/singleton/base_cls_template.h"

class Texture;

// A sound of the host app. Destroying it releases it.
class IAudioSource {
 public:
  virtual ~IAudioSource() = default;
  virtual void StartLoad(Delegate<void()> loaded, Delegate<void()> failed) = 0;
  virtual void Play() = 0;
  virtual void Stop() = 0;
  virtual bool IsPlaying() = 0;
  virtual void SetLoop(bool on) = 0;
  virtual void SetVolume(float volume) = 0;  // 0 to 1
  virtual void SetPitch(float pitch) = 0;
};

class IMiniGameLib {
 public:
  using Text = const std::string&;
  using Texts = Dict<std::string, std::string>;
  template <class... A>
  using Then = Delegate<void(A...)>;

  virtual ~IMiniGameLib() = default;

  // Host and device. The platform is "ios", "android", "windows" or "mac".
  virtual bool IsMiniGame() { return false; }
  virtual bool IsQQGame() { return false; }
  virtual bool IsDyGame() { return false; }
  virtual bool IsHWGame() { return false; }
  virtual bool GetCfgTextFromStreamAsset() { return false; }
  virtual std::string GetConfigText() { return {}; }
  virtual std::string GetPlatform() { return {}; }
  virtual std::string GetWXVersion() { return {}; }
  virtual std::string GetWXSDKVersion() { return {}; }
  virtual std::string GetDeviceModel() { return {}; }
  virtual std::string GetDeviceName() { return {}; }
  virtual std::string GetDeviceOS() { return {}; }
  virtual std::string GetOpenID() { return {}; }
  virtual std::string GetAppID() { return {}; }
  virtual std::string GetHWPlayerId() { return {}; }
  virtual Texts GetLaunchOptionsSync() { return {}; }
  virtual void ExitAppGame() {}

  // Storage.
  virtual void SetStorageSync(Text /*key*/, Text /*value*/) {}
  virtual void SetIntStorageSync(Text /*key*/, int32_t /*value*/) {}
  virtual void SetFloatStorageSync(Text /*key*/, float /*value*/) {}
  virtual std::string GetStorageSync(Text /*key*/) { return {}; }
  virtual int32_t GetIntStorageSync(Text /*key*/) { return 0; }
  virtual float GetFloatStorageSync(Text /*key*/) { return 0; }
  virtual void RemoveStorageSync(Text /*key*/) {}
  virtual void ClearStorageSync() {}
  virtual void WriteFileSync(Text /*path*/, Text /*bytes*/) {}
  virtual std::optional<std::string> ReadFileSync(Text /*path*/) { return {}; }
  virtual std::string GetWxUserDataPath() { return {}; }

  // Screen and input. Places are in the host's own units.
  struct HostArea {
    float Left = 0, Right = 0, Top = 0, Bottom = 0, Width = 0, Height = 0;
    float ScreenWidth = 0, ScreenHeight = 0;
  };
  virtual HostArea GetWXSafeArea() { return {}; }
  virtual HostArea GetWXMenuButtonBoundingClientRect() { return {}; }
  virtual float GetAxisHorizontal() { return 0; }
  virtual float GetAxisVertical() { return 0; }
  virtual void SetPreferredFramesPerSecond(int32_t /*fps*/) {}
  virtual void Vibrate() {}
  virtual void SetClipboardData(Text, Then<> /*success*/, Then<> /*fail*/) {}
  virtual void DYKeyboardComplete(Then<Text>) {}
  virtual void SensitiveWordCheck(Text, Then<Text>) {}

  // Sounds that the host plays itself, such as "button.mp3".
  virtual std::unique_ptr<IAudioSource> CreateAudioSource(Text /*url*/) { return nullptr; }

  // Videos of the screen, and logs.
  virtual void CreateVideo(Text /*name*/, Text /*source*/, HostArea, bool /*loops*/) {}
  virtual void DestroyVideo(Text /*name*/) {}
  virtual void DYStartRecord(Then<int32_t, Text, Text>) {}
  virtual void DYStopRecord(Then<int32_t, Text, Text>) {}
  virtual void DYShareRecordVideo(Then<Text, const Texts&>) {}
  virtual float GetRecordDuration() { return 0; }
  virtual void RealtimeLog(Text) {}
  virtual void RealtimeWarn(Text) {}
  virtual void RealtimeError(Text) {}

  // Sharing and ways out of the game.
  virtual void ShareToWXList(Text /*title*/, Text /*imageUrl*/, Text /*imageUrlId*/, Text /*query*/,
                             bool /*toCurrentGroup*/) {}
  virtual void ShareImageToGameCenter(Text /*url*/, Text /*loadingTip*/, Text /*errTip*/, Text /*title*/,
                                      Text /*content*/) {}
  struct CanvasPart {
    int32_t X = 0, Y = 0, Width = 0, Height = 0, DestWidth = 0, DestHeight = 0;
  };
  virtual void ShareCanvasToGameCenter(CanvasPart, Text /*shareErrTip*/, Text /*deriveErrTip*/, Text /*title*/,
                                       Text /*content*/) {}
  virtual void NavigateToMiniProgram(Text /*appId*/, Text /*path*/, const Texts& /*extraData*/) {}
  virtual void KZPJump(Text /*appId*/) {}
  virtual void DoWXOpenPage(Text /*openLink*/) {}
  virtual void OpenCustomerService() {}

  // What the player allows the game to know, and who he is.
  virtual void AuthorizeUserInfo(Then<bool, bool>) {}
  virtual void AuthorizeWxFriendInteraction(Then<bool, bool>, bool /*again*/) {}
  virtual void Authorize(Text /*scope*/, Then<bool, bool>, bool /*again*/) {}
  virtual void GetUserInfoSetting(Then<bool, bool>) {}
  virtual void GetAuthorizeSetting(Text /*scope*/, Then<bool, bool>) {}
  virtual void GetPrivacySetting(Then<int32_t>) {}
  virtual void RequirePrivacyAuthorize(Then<bool>) {}
  virtual void OpenPrivacyContract(Then<bool, Text>) {}
  virtual void OpenSetting(Then<bool>, bool /*withSubscriptions*/) {}
  virtual void GetUserInfo(Then<Text, Text>) {}
  virtual void CreateUserInfoButton(Then<bool, Text, Text> /*onTap*/, HostArea, Text /*language*/) {}
  virtual void ShowUserInfoButton() {}
  virtual void HideUserInfoButton() {}
  virtual void DestroyUserInfoButton() {}
  virtual void DeleteAccount(uint32_t /*uin*/, uint32_t /*authtime*/, Text /*loginkey*/, Then<bool, Text>) {}

  // The game's club and the player's friends in the host app.
  virtual void CreateGameClubButton(float /*ratioX*/, float /*ratioY*/) {}
  virtual void HideGameClubButton() {}
  virtual void GetWXGameClubData(const List<int32_t>& /*types*/, const List<std::string>& /*subKeys*/,
                                 Then<Text, Text, Text>) {}
  virtual void GetFriendCloudAuth(Then<int32_t>) {}
  virtual void GetFriendCloudAuthGuid(Then<int32_t>) {}
  // The host draws its ranking of friends into the texture, for this part of the screen.
  virtual void ShowOpenData(Texture&, HostArea) {}
  virtual void HideOpenData() {}
  virtual void PostMessage(Text /*type*/) {}

  // Subscriptions and shortcuts.
  virtual void RequestSubscribeMessage(const List<std::string>& /*templates*/, Then<Text, const Texts&>) {}
  virtual void GetSubscribeSetting(Then<bool>) {}
  virtual void OnTouchSubscribe(Then<int64_t, int32_t>, int32_t /*type*/) {}
  virtual void OffTouchSubscribe(Then<int64_t, int32_t>) {}
  virtual void CheckFeedSubscribeStatus(Then<bool> /*success*/, Then<int32_t, Text> /*failed*/) {}
  virtual void RequestFeedSubscribe(Then<bool> /*success*/, Then<int32_t, Text> /*failed*/) {}
  virtual bool GetCanIUseFeedSubscribe() { return false; }
  virtual void CheckScene(int32_t /*scene*/, Then<bool>) {}
  virtual void NavigateToScene(int32_t /*scene*/, Then<bool>) {}
  virtual void CheckShortcut(Then<bool>) {}
  virtual void CreateShortcut(Then<bool>) {}
  virtual void ReportScene(int32_t /*sceneId*/) {}
  virtual void AddIdentifiers(Text /*urls*/) {}
};

struct MiniGameLib : BaseClsTemplate<IMiniGameLib> {
  static IMiniGameLib& Host() {
    static IMiniGameLib nobody;
    return m_imp ? *m_imp : nobody;
  }

  // Short forms for questions that many callers ask.
  static bool IsMiniGame() { return Host().IsMiniGame(); }
  static bool IsQQGame() { return Host().IsQQGame(); }
  static bool IsDyGame() { return Host().IsDyGame(); }
  static bool IsHWGame() { return Host().IsHWGame(); }
  static bool IsIosPlatform() { return Host().GetPlatform() == "ios"; }
  static bool IsAndroidPlatform() { return Host().GetPlatform() == "android"; }
  static bool IsPcPlatform() { return Host().GetPlatform() == "windows" || Host().GetPlatform() == "mac"; }
  static bool IsDouZuanPay() { return IsDyGame() && IsIosPlatform(); }
  static std::string GetStorageSync(const std::string& key) { return Host().GetStorageSync(key); }
  static void SetStorageSync(const std::string& key, const std::string& value) {
    Host().SetStorageSync(key, value);
  }
};
