/*
 * Tests the red dot and the kept notice by delivering messages through a ScriptedConnection, with
 * the server time and the player set by hand. SetUp registers the handlers before anything is
 * received, and adds up the awards passed to the reward window in Shown.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/text/time_util.h"
#include "game/tour/tour_data_mgr.h"
#include "proto/item.h"
#include "proto/result.h"
#include "proto/tour.h"

namespace {
// 1766577600 is 20446 days of 86400 seconds and 43200 seconds more, so noon in UTC; kNoon + kDay
// is the same hour a day later.
constexpr uint64_t kNoon = 1766577600, kDay = 86400;

struct TourTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    TourNetMgr::Instance().Init();
    TimeUtil::SetServerTime(kNoon, 0);
    LogIn(7);
    GameEvent::AddListener(
        ICommUI_Event::ShowGetRewardUI,
        Delegate<void(Ref<net::CSBootyAwardList>, bool, bool)>::Fn(
            this, [this](Ref<net::CSBootyAwardList> rewards, bool, bool) { Shown += rewards->AwardItemCnt; }));
  }
  void TearDown() override { SetCurPlayer(nullptr); }
  static void LogIn(uint64_t role) {
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = role;
  }
  static bool IsRed() { return TourData().IsShowFastTourRedDot(); }

  ScriptedConnection Server;
  int32_t Shown = 0;
};

TEST_F(TourTest, AQuickTourIsDueOnceADay) {
  EXPECT_TRUE(IsRed());
  auto reply = MakeRef<net::CSDrawQuickTourBootyRes>();
  reply->BootyList->AwardItemCnt = 2;
  // No request is needed before: the handler from Init takes the reply, saves "7_1766577600" and
  // shows the 2 awards.
  Server.Receive(reply);
  EXPECT_EQ(Shown, 2);
  EXPECT_FALSE(IsRed());
  TimeUtil::SetServerTime(kNoon + kDay, 0);
  EXPECT_TRUE(IsRed());
  // Back to the time of the saved tour, so that in the next check only the other role can make the
  // dot due.
  TimeUtil::SetServerTime(kNoon, 0);
  LogIn(8);
  EXPECT_TRUE(IsRed()) << "somebody else's tour";
  SetCurPlayer(nullptr);
  EXPECT_FALSE(IsRed());
}

TEST_F(TourTest, NothingIsLeftAfterTheLogout) {
  auto tour = MakeRef<net::CSNotifyTourData>();
  tour->StartTime = 5;
  tour->HangTourBooty->AwardItemCnt = 1;
  Server.Receive(tour);
  EXPECT_EQ(TourData().GetTourStartTimestamp(), 5u);
  EXPECT_TRUE(TourData().GetHangTourAwardInfo());
  TourData().OnRoleLogout();
  EXPECT_EQ(TourData().GetTourStartTimestamp(), 0u);
  EXPECT_FALSE(TourData().GetHangTourAwardInfo());
}
}  // namespace
