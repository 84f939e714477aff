// Sharing the game on a platform, which the server rewards a few times for each activity.
#pragma once

#include "base/ref.h"
#include "core/service/vq_ads_and_share.h"
#include "core/singleton/logic_sys.h"
#include "proto/share.h"

class ShareDataMgr : public Singleton<ShareDataMgr>, public ShareCallbackInterface {
 public:
  // Whether a share on that platform is still rewarded.
  bool CheckHaveShareCount(net::SharePlatformType type) const {
    return static_cast<bool>(GetShareTextConfigEntry(type));
  }
  // The first activity with shares left on that platform, and what it says of the platform; none without one.
  // `sharedTimes`: in place of how often the player has shared.
  Ref<net::CSShareTextConfigEntry> GetShareTextConfigEntry(net::SharePlatformType type) const;
  Ref<net::CSPlatformEntry> GetPlatformEntry(net::SharePlatformType type, int32_t sharedTimes = -1) const;
  // The running activity, and how often he has shared; none before the server tells.
  Ref<net::CSSharedData> GetFbShareData() const { return m_curShareActData; }

  void UpdateShareTextConfigData(const Ref<net::CSShareTextConfigData>& data) { m_shareTextConfigData = data; }
  void UpdateShareData(const Ref<net::CSSharedData>& data);

  // From the platform's share dialog.
  void OnError(int32_t code, const std::string& text) override;
  void OnSuccess() override;

 private:
  struct Found {
    Ref<net::CSShareTextConfigEntry> Activity;
    Ref<net::CSPlatformEntry> Platform;
  };
  Found Find(net::SharePlatformType type, int32_t sharedTimes) const;

  Ref<net::CSShareTextConfigData> m_shareTextConfigData;
  Ref<net::CSSharedData> m_curShareActData;
};

class ShareNetMgr : public DataCenterModule<ShareNetMgr> {
 public:
  void Init() override;
  void ShareSucceedRewardReq(int32_t activeId, net::SharePlatformType type);

 private:
  void OnTexts(const Ref<net::CSShareTextConfigData>& notify);
};
