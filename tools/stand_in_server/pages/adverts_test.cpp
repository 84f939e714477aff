#include "proto/advert.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {

// A request may come between midnight and the moment in which the server begins the day.
TEST_F(PagesTest, AnAdvertThatIsWatchedRightAfterMidnightStaysCounted) {
  Server.ServeAs(kUin, [this] {
    Server.Command("nextday");
    Server.Command("watchad 2");
  });
  PassSecond();
  EXPECT_EQ(Last<net::CSNotifyAdData>()->AdTypeDataList[1]->WatchNum, 1);
}

}  // namespace stand_in
