/*
 * Keeps the server's last tour notice and decides whether the quick tour's red dot is due.
 * TourNetMgr::Init leads notices to TourDataMgr and quick tour replies to TourNetMgr. Such a reply
 * writes role and time into the save, and the red dot is worked out from that entry, not from the
 * notice, so it outlives a logout.
 */
#include "game/tour/tour_data_mgr.h"

#include "base/text.h"
#include "core/singleton/game_parts.h"
#include "game/event/ICommUI.h"
#include "game/event/ITourUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/text/time_util.h"
#include "proto/tour.h"

namespace {
uint32_t Now() { return static_cast<uint32_t>(TimeUtil::GetServerSeconds()); }

// When this player sent his last quick tour from this device, as "role_seconds".
void SaveTime(const std::string& text) {
  Saved<FastTourSaveData>().m_lastFastTourTimeStr = text;
  Saved<FastTourSaveData>().Save();
}
}  // namespace

void TourDataMgr::RefreshTourData(const Ref<net::CSNotifyTourData>& tour) {
  m_tour = tour;
  GameEvent::Get<ITourUI>().OnRefreshTourInfo();
}
Ref<net::CSBootyAwardList> TourDataMgr::GetHangTourAwardInfo() const {
  return m_tour ? m_tour->HangTourBooty : nullptr;
}
uint32_t TourDataMgr::GetTourStartTimestamp() const { return m_tour ? m_tour->StartTime : 0; }
uint32_t TourDataMgr::QuiTourCnt() const { return m_tour ? m_tour->QuiTourCnt : 0; }

bool TourDataMgr::IsShowFastTourRedDot() const {
  if (!CurPlayer()) return false;
  const std::string text = Saved<FastTourSaveData>().m_lastFastTourTimeStr.value_or("");
  // No entry counts as due.
  if (text.empty()) return true;
  // For "7_1766577600" the parts are role 7 and the second of the tour. Both must parse and the
  // role must be the current one before the time is looked at.
  const std::vector<std::string_view> parts = Split(text, '_');
  uint64_t role = 0;
  uint32_t time = 0;
  const bool isOwn = parts.size() >= 2 && ParseNumber(parts[0], role) && ParseNumber(parts[1], time) &&
                     role == CurPlayer()->roleid;
  if (isOwn) return !TimeUtil::IsToday(time);
  // Another role's entry, or one that doesn't parse, is replaced, so this const query can write to
  // the save.
  SaveTime("");
  return true;
}

void TourNetMgr::Init() {
  RegCmdHandle<&TourDataMgr::RefreshTourData>(&TourData());
  // The quick tour's request is sent from a static method without a handler, so its reply is shown
  // only because of this registration.
  RegCmdHandle<&TourNetMgr::DrawQuickTourBootyRes>(this);
}

void TourNetMgr::DrawHangTourBootyReq() {
  Request<net::CSDrawHangTourBootyReq>().Send<&TourNetMgr::DrawHangTourBootyRes>(this);
}
void TourNetMgr::DrawHangTourBootyRes(const Ref<net::CSDrawHangTourBootyRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList, true);
}

void TourNetMgr::DrawQuickTourBootyReq(int32_t multiple) {
  Request<net::CSDrawQuickTourBootyReq> request;
  request->DangWei = multiple;
  request.SendOnceFor<net::CSDrawQuickTourBootyRes>();
}
void TourNetMgr::DrawQuickTourBootyRes(const Ref<net::CSDrawQuickTourBootyRes>& reply) {
  // Must come before the refresh: a listener that asks for the red dot there would otherwise still
  // get the answer from the old entry.
  if (CurPlayer()) SaveTime(Format("{0}_{1}", CurPlayer()->roleid, Now()));
  GameEvent::Get<ITourUI>().OnRefreshTourInfo();
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList, true);
}

void InGame_game_tour() { AddModule<TourDataMgr, TourNetMgr>(); }
