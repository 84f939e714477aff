// The idle tour: what it has found while the player was away, and the quick one that finds it at once.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardList;
struct CSDrawHangTourBootyRes;
struct CSDrawQuickTourBootyRes;
struct CSNotifyTourData;
}  // namespace net

class TourDataMgr : public DataCenterModule<TourDataMgr> {
 public:
  void OnRoleLogout() override { m_tour = nullptr; }
  // Raises ITourUI.OnRefreshTourInfo.
  void RefreshTourData(const Ref<net::CSNotifyTourData>& tour);

  Ref<net::CSBootyAwardList> GetHangTourAwardInfo() const;  // none until the server has told of it
  uint32_t GetTourStartTimestamp() const;                   // server seconds; 0: no tour
  uint32_t QuiTourCnt() const;                              // quick tours today

  // The player hasn't sent a quick tour today.
  bool IsShowFastTourRedDot() const;

 private:
  Ref<net::CSNotifyTourData> m_tour;
};
inline TourDataMgr& TourData() { return TourDataMgr::Instance(); }

class TourNetMgr : public DataCenterModule<TourNetMgr> {
 public:
  void Init() override;

  void DrawHangTourBootyReq();
  // The multiple is named by its parameter: 165 to 167. Nobody waits for the reply.
  static void DrawQuickTourBootyReq(int32_t multiple);

 private:
  void DrawHangTourBootyRes(const Ref<net::CSDrawHangTourBootyRes>& reply);
  void DrawQuickTourBootyRes(const Ref<net::CSDrawQuickTourBootyRes>& reply);
};
