/*
 * Decides whether a share is still rewarded, and claims the reward once the platform's dialog
 * reports success. Two server messages feed it: the activities with their limits and platforms,
 * and the player's own count with the running activity. Lookups find nothing until both are there,
 * so they may come in either order. Each message is stored before the share UI is told, so whoever
 * then asks the manager gets the new state.
 */
#include "game/share/share_data_mgr.h"

#include "base/stack_trace.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_bugly.h"
#include "game/event/IShareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/text/tips.h"

using enum net::SharePlatformType;

// Takes the first activity whose limit is above the count and which lists the platform. With
// limits 1 and 3, a count of 0 gives the first, 1 the second and 3 none. A count of -1 stands for
// the player's own.
ShareDataMgr::Found ShareDataMgr::Find(net::SharePlatformType type, int32_t sharedTimes) const {
  if (!m_shareTextConfigData || !m_curShareActData) return {};
  if (sharedTimes == -1) sharedTimes = m_curShareActData->SharedTimes;
  for (const auto& activity : Entries(m_shareTextConfigData->CfgList, m_shareTextConfigData->CfgCount)) {
    if (activity->ShareTimes <= sharedTimes) continue;
    // Every slot is looked at, since a platform may stand behind slots that hold others.
    for (int32_t k = 0; k < activity->PlatformList.Max(); ++k) {
      Ref<net::CSPlatformEntry> platform = activity->PlatformList[k];
      if (platform->PlatformID == static_cast<int32_t>(type)) return {activity, platform};
    }
  }
  return {};
}

Ref<net::CSShareTextConfigEntry> ShareDataMgr::GetShareTextConfigEntry(net::SharePlatformType type) const {
  return Find(type, -1).Activity;
}

Ref<net::CSPlatformEntry> ShareDataMgr::GetPlatformEntry(net::SharePlatformType type, int32_t sharedTimes) const {
  return Find(type, sharedTimes).Platform;
}

void ShareDataMgr::UpdateShareData(const Ref<net::CSSharedData>& data) {
  m_curShareActData = data;
  // The check reads the count stored just above, so the assignment has to come first.
  if (!CheckHaveShareCount(SHARE_PLATFORM_TYPE_FACEBOOK)) GameEvent::Get<IShareUI>().HideShareBtn();
  GameEvent::Get<IShareUI>().UpdateShareData();
}

void ShareDataMgr::OnSuccess() {
  if (!m_curShareActData) return;  // there is no activity that would reward it
  ShareNetMgr::Instance().ShareSucceedRewardReq(
      static_cast<int32_t>(m_curShareActData->ActivityID),
      MiniGameLib::IsDyGame() ? SHARE_PLATFORM_TYPE_DOUYIN : SHARE_PLATFORM_TYPE_FACEBOOK);
}

void ShareDataMgr::OnError(int32_t code, const std::string& text) {
  constexpr int32_t kFailed = 21130002;
  // The player sees the tip in either case; only the report depends on the code.
  ShowTip(kFailed);
  // Above 0 the player has only changed his mind.
  if (code <= 0)
    VqBugly::ReportException("share failed", Format("code:{0},msg:{1}", code, text), StackTrace().Text());
}

void ShareNetMgr::Init() {
  VqQexShareLib::Init(&ShareDataMgr::Instance());
  RegCmdHandle<&ShareNetMgr::OnTexts>(this);
  RegCmdHandle<&ShareDataMgr::UpdateShareData>(&ShareDataMgr::Instance());
}

void ShareNetMgr::OnTexts(const Ref<net::CSShareTextConfigData>& notify) {
  ShareDataMgr::Instance().UpdateShareTextConfigData(notify);
  GameEvent::Get<IShareUI>().UpdateShareData();
}

void ShareNetMgr::ShareSucceedRewardReq(int32_t activeId, net::SharePlatformType type) {
  Request<net::CSShareAwardReq> request;
  request->ActivityID = activeId;
  request->PlatformID = static_cast<int32_t>(type);
  request.Claim<net::CSShareAwardRes>();
}
