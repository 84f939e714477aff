#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// As the game does it: it asks for what came after the letters that it knows, whenever it hears of new ones.
TEST_F(PagesTest, AFullMailboxShowsItsNewestLetter) {
  for (int32_t day = 0; day < 6; ++day) {
    for (int32_t i = 0; i < 10; ++i) Say("letter");
    Server.Command("nextday");
    Wait(1);
  }
  Say("letter newest");
  const auto query = MakeRef<net::CSMailQueryListReq>();
  std::set<std::string> seen;
  for (int64_t heard = -1; std::exchange(heard, Count<net::CSMailQueryNewNumRes>()) != heard;) {
    Send(query);
    const auto letters = Last<net::CSMailQueryListRes>();
    for (size_t i = 0; i < static_cast<size_t>(letters->MailCount); ++i) {
      seen.insert(letters->MailListData[i]->Title);
      query->LatestTime = std::max(query->LatestTime, letters->MailListData[i]->SendTime);
    }
  }
  EXPECT_TRUE(seen.contains("newest"));
}
}  // namespace
}  // namespace stand_in
