#include "proto/tour.h"
#include "config/rows/chapter.h"
#include "config/rows/param.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/item.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// The window of tours shows the figures of the chapter's row.
TEST_F(PagesTest, ATourFindsAsMuchGoldAsItsWindowShows) {
  Say("tour 3");
  const Ref<net::CSBootyAwardList> found = Last<net::CSNotifyTourData>()->HangTourBooty;
  uint32_t gold = 0;
  for (int32_t i = 0; i < found->AwardItemCnt; ++i) {
    if (found->AwardItem[i]->AwardItemType == kGold)
      gold += static_cast<uint32_t>(found->AwardItem[i]->AwardItemCnt);
  }
  const int32_t chapter = std::max(Player().Of<ChapterProgress>().Chapter, 1);
  const int32_t anHour = LevelTables().GetChapterCfg(chapter)->HangDropCurrency[0].Num;
  EXPECT_EQ(gold, static_cast<uint32_t>(3 * anHour));
}

// Before his first victory its window would greet him half empty.
TEST_F(PagesTest, ANewcomerHearsOfHisTourOnceItIsOpenToHim) {
  Say("level 2");
  Told.clear();
  Say("nextday");
  Wait(2);
  EXPECT_EQ(Count<net::CSNotifyTourData>(), 0);
  Say("level 3");
  EXPECT_GT(Last<net::CSNotifyTourData>()->HangTourBooty->AwardItemCnt, 0);
}

// The first tour has found nothing yet when the task sends the player there.
TEST_F(PagesTest, QuickToursAreToursForTheTask) {
  for (const char* way : {"quick", "advert", "usual"}) {
    int tours = 0;
    Server.Of<Deeds>().AfterTour = {[&] { ++tours; }};
    const auto quick = MakeRef<net::CSDrawQuickTourBootyReq>();
    quick->DangWei = static_cast<int32_t>(ResDef::FuncIdDef::TourRatioFirst);
    if (way[0] == 'q') Send(quick);
    if (way[0] == 'a') Say("watchad 14");
    if (way[0] == 'u') Say("tour 3"), Send(MakeRef<net::CSDrawHangTourBootyReq>());
    EXPECT_EQ(tours, 1) << way;
  }
}

TEST_F(PagesTest, StaminaForDiamondsBringsNoDiamonds) {
  Say("tour 3");
  EXPECT_GT(Held(*Last<net::CSNotifyTourData>()->HangTourBooty)[Holding::key_type(kDiamonds, 0)], 0);
  const auto quick = MakeRef<net::CSDrawQuickTourBootyReq>();
  quick->DangWei = static_cast<int32_t>(ResDef::FuncIdDef::TourRatioFirst);
  ASSERT_EQ(Ask<net::CSDrawQuickTourBootyRes>(quick), 0);
  Holding found = Held(*Last<net::CSDrawQuickTourBootyRes>()->BootyList);
  EXPECT_GT(found[Holding::key_type(kGold, 0)], 0);
  EXPECT_EQ(found[Holding::key_type(kDiamonds, 0)], 0);
}
}  // namespace
}  // namespace stand_in
