#include "proto/title.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// A frame that lies in the drawer makes him stronger, too, until its days are over.
TEST_F(PagesTest, AFrameThatEndsWhileHeIsAwayIsToldOnce) {
  constexpr uint32_t kRoses = 8003;
  Say("additem 2111 10");
  const auto buy = MakeRef<net::CSUnlockHeadFrameReq>();
  buy->HeadFrameID = kRoses;
  ASSERT_EQ(Ask<net::CSUnlockHeadFrameRes>(buy), 0);
  Wait(2);
  const std::string letter = "玫瑰头像框到期了，可以换一个";
  EXPECT_TRUE(Letters(letter).empty());
  LogOut();
  Server.Command("settime 2026-12-23 12:01:00");
  for (int visit = 0; visit < 2; ++visit) {
    Enter();
    Wait(2);
    EXPECT_EQ(Letters(letter).size(), 1u);
  }
}
}  // namespace
}  // namespace stand_in
