// The home farm as the server has told of it: the player's own one, those of others, and what they do to each
// other. One manager, described topic by topic in the headers below. HomeNetMgr sends the requests,
// HomeFarmLandMgr knows what is being done on the lands.
//
// All changes are told by events of IHomeUI. Those of one notice come in a row, while it is being taken in.
#pragma once

#include "core/singleton/logic_sys.h"
#include "game/farm/farm_decorations.h"
#include "game/farm/farm_friends.h"
#include "game/farm/farm_growth.h"
#include "game/farm/farm_lands.h"
#include "game/farm/farm_limits.h"
#include "game/farm/farm_logs.h"
#include "game/farm/farm_steals.h"

namespace net {
struct CSBootyAwardList;
}

class HomeDataMgr : public DataCenterModule<HomeDataMgr>,
                    public FarmLimits,
                    public FarmLands,
                    public FarmLogs,
                    public FarmSteals,
                    public FarmFriends,
                    public FarmDecorations,
                    public FarmGrowth {
 public:
  using Farm = FarmFriends::Farm;
  using FarmLand = FarmFriends::FarmLand;

  void Init() override;
  void OnRoleLogout() override;

  void UpdateHomeFarmData(const Ref<net::CSFarmDataNotify>& notify);
  void UpdatePlayerFarmData(const Ref<net::CSPlayerFarmDataNotify>& notify);

  // Whether each of these two notices has come since the login.
  bool HasHomeData() const { return m_hasHomeData; }
  bool IsPlayerDataInited() const { return m_isPlayerDataInited; }

  // The present for a new farm, until it was taken. None, or empty.
  const Ref<net::CSBootyAwardList>& InitGift() const { return m_InitGift; }
  bool HasInitGift() const;
  const List<int32_t>& CurHasRandomEventList() const { return m_randomEvents; }

  // --- Likes
  int32_t LikesCnt = 0;                                                    // given today
  int32_t RecvLikesCnt = 0;                                                // received
  const List<uint64_t>& SendLikesList() const { return m_sendLikesList; }  // whom the player has liked today

 private:
  void UpdateLikes(const net::CSPlayerFarmDataNotify& notify);

  bool m_hasHomeData = false;
  bool m_isPlayerDataInited = false;
  Ref<net::CSBootyAwardList> m_InitGift;
  List<int32_t> m_randomEvents;
  List<uint64_t> m_sendLikesList;
};
inline HomeDataMgr& HomeData() { return HomeDataMgr::Instance(); }
