/*
 * Checks boxes, hatching and star wishes by feeding server messages through a scripted connection
 * and looking at the managers, the events and what was sent. Summons sets up a player, a fixed
 * server time and two boxes; Hatching adds the hatching messages and a log of events. The managers
 * are singletons reached through Instance, so a test that leaves a flag or an unanswered draw
 * behind puts it back at its end. Most expectations lean on the small numbers given in TellBoxes.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/build.h"
#include "config/rows/goods.h"
#include "config/rows/nature_call.h"
#include "config/tables/test_tables.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/summons/nature_call.h"
#include "game/summons/star_sky_wish.h"
#include "game/text/time_util.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/nature_call.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "proto/wishing_well.h"

namespace {
using Panel = ResDef::DrawPanelType;
constexpr int32_t kUsual = 1, kUp = 2;
constexpr uint32_t kNow = 1'000'000;

struct Summons : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    TimeUtil::SetServerTime(kNow, 0);
    // Init registers the box handlers, so it has to come before TellBoxes, whose messages would
    // otherwise reach nobody.
    DrawCardNetMgr::Instance().Init();
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = 252;
    Server.Receive(opened);
    TellBoxes();
  }
  void TellBoxes() {
    auto boxes = MakeRef<net::CSNotifyBuyBoxConfig>();
    auto looks = MakeRef<net::CSNotifyBuyBoxResourceConfig>();
    for (int32_t id : {kUsual, kUp}) {
      // The entry at the old count is filled while the count goes up, so the two can't drift
      // apart.
      net::CSBuyBoxConfigEntry& box = *boxes->BoxList[boxes->BoxCnt++];
      box.BoxID = id;
      box.ResourceID = id + 10;
      // The tests below count on these three: a free draw returns after 100 seconds, a blessing is
      // full at 5, and blessings open after 3 draws.
      box.FreeRefreshInterval = 100;
      box.BlessingCnt = 5;
      box.UnLockWishBlessPlantCnt = box.UnLockWishPlantCnt = 3;
      net::CSBuyBoxResourceConfigEntry& look = *looks->ResourceList[looks->ResourceCnt++];
      // The panel type stands in the look and not in the box, so a box is found by panel only
      // through this shared id.
      look.ResourceID = box.ResourceID;
      look.DrawCardPanelType =
          static_cast<int32_t>(id == kUsual ? Panel::DRAW_PANEL_TYPE_COMMOD : Panel::DRAW_PANEL_TYPE_UP);
    }
    Server.Receive(boxes);
    Server.Receive(looks);
  }
  // What a test leaves out is zero. Designated initializers must follow the order of these fields.
  struct Told {
    uint8_t IsFree = 0;
    uint32_t LastFree = 0, Opens = 0, Ends = 0;
    int32_t Draws = 0, Blessed = 0;
    uint32_t Blessing = 0;
  };
  // Only the usual box gets a record; the other one has its config but no player data.
  void Tell(const Told& told) {
    auto data = MakeRef<net::CSNotifyBuyBoxData>();
    data->BuyBoxDataCount = 1;
    net::CSBuyPlantBoxEntry& box = *data->BuyBoxDataList[0];
    box.BoxID = kUsual;
    box.IsFree = told.IsFree;
    box.LastFreeTime = told.LastFree;
    box.ActivityOpenTime = told.Opens;
    box.ActivityEndTime = told.Ends;
    box.WishPlantData->BuyCnt = told.Draws;
    box.BlessPlantData->BlessPlantID = told.Blessed;
    box.BlessPlantData->BlessValue = told.Blessing;
    Server.Receive(data);
  }
  static DrawCardDataMgr& Boxes() { return DrawCardData(); }
  ScriptedConnection Server;
};

struct Hatching : Summons {
  void SetUp() override {
    Summons::SetUp();
    NatureCallNetMgr::Instance().Init();
    GameEvent::AddListener<&Hatching::OnIndex>(IDrawCardUI_Event::OnHandleAutoNatureCallRewardIndex, this);
    GameEvent::AddListener<&Hatching::OnData>(IDrawCardUI_Event::UpdateNatureCallData, this);
  }
  void OnIndex(int32_t index) { Heard += std::to_string(index) + " "; }
  void OnData() { Heard += "data "; }
  // This hides the Tell of Summons, so the hatching tests can't send box records by that name.
  void Tell(uint32_t rate, int32_t drawn) {
    auto data = MakeRef<net::CSNotifyNatureCallData>();
    data->Rate = rate;
    data->DrawTimes = drawn;
    Server.Receive(data);
  }
  std::string Heard;
};

TEST_F(Hatching, TheRateStaysForTheNextSeries) {
  NatureCallDataMgr& mine = NatureCallData();
  Tell(1, 0);
  EXPECT_EQ(mine.Rate, 1u);
  Tell(3, 2);
  // No hatch has been made in this series, so the 3 from the notice before must survive the
  // server's 1.
  Tell(1, 0);
  EXPECT_EQ(mine.Rate, 3u);
  // Logout sets the rate to 0, and only then is the server's 1 taken again at zero hatches.
  mine.OnRoleLogout();
  Tell(1, 0);
  EXPECT_EQ(mine.Rate, 1u);
}

TEST_F(Hatching, ItIsRedWhileTheNextHatchCanBePaid) {
  static TestTables tables;
  tables.Add<ResDef::GoodsConfig>("ItemID\n8\n");
  tables.Add<ResDef::NatureCallParamConfig>("FuncID\tFuncParam\n3\t8\n");
  // At rate 1 the first hatch costs one of item 8 and the second two; at rate 3 the first already
  // costs three. The bag below holds just one.
  tables.Add<ResDef::NatureCallCostConfig>(
      "RewardRate\tTimes\tCostItemID\tCostItemCnt\n1\t1\t8\t1\n1\t2\t8\t2\n3\t1\t8\t3\n");
  auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
  opened->FuncOpenedList[opened->FuncOpenedCnt++] = 251;
  Server.Receive(opened);
  net::CSBagData bag;
  bag.ItemCnt = 1;
  bag.ItemData[0]->ItemGID = bag.ItemData[0]->ItemID = 8;
  bag.ItemData[0]->StackCnt = 1;
  bag.ItemData[0]->ItemType = static_cast<uint8_t>(net::ItemType::ITEM_GOODS);
  bag.ItemData[0]->Detail->GoodsDetail = MakeRef<net::CSGoodsDetail>();
  CurPlayer()->UpdateBagItemData(bag);

  Tell(1, 1);
  EXPECT_FALSE(NatureCallData().CheckHaveRed()) << "the second one costs two";
  // The kept rate plays no part at zero hatches: the check takes rate 1, time 1, which costs the
  // one item in the bag.
  Tell(3, 0);
  EXPECT_TRUE(NatureCallData().CheckHaveRed()) << "the next series may be a cheap one";
}

TEST_F(Hatching, AnAutomaticRunHearsWhatHasHatchedBeforeTheNextPlants) {
  NatureCallData().IsInAutoHatching = true;
  NatureCallNetMgr::Instance().NatureCallReq(1, true);
  auto reply = MakeRef<net::CSNatureCallRes>();
  reply->Index = 2;
  Server.Reply(reply);
  // The first notice tells index 2 and then the data. The second has no hatch before it, so it
  // tells -1.
  Tell(1, 1);
  Tell(1, 1);
  EXPECT_EQ(Heard, "2 data -1 data ");
  // The flag lives in the singleton and would let later tests hear indexes too.
  NatureCallData().IsInAutoHatching = false;
}

TEST_F(Summons, APoolWithoutAChosenPrizeAsksForOne) {
  StarSkyWishNetMgr::Instance().Init();
  auto pool = MakeRef<net::CSNotifyWishingWellData>();
  pool->BootyCnt = 3;
  pool->BootyList[1]->IsBigPrize = 1;
  pool->BootyList[1]->BootyID = 7;
  Server.Receive(pool);
  const StarSkyWishDataMgr& stars = StarWishes();
  EXPECT_EQ(stars.BigReward->BootyID, 7u);
  EXPECT_EQ(stars.SmallRewardList.Count(), 2);
  // The same pool comes again with its mark taken off, which shows that the old prize is really
  // cleared.
  pool->BootyList[1]->IsBigPrize = 0;
  Server.Receive(pool);
  EXPECT_FALSE(stars.BigReward);
}

TEST_F(Summons, ABoxIsThereWhileItsRecordSaysSo) {
  EXPECT_TRUE(Boxes().GetUnlockBuyBoxCfgList(Panel::DRAW_PANEL_TYPE_NONE).empty())
      << "nothing is known of the player";
  // The end, 5, is long past at kNow, but it doesn't count while the opening time is 0.
  Tell({.Ends = 5});
  EXPECT_EQ(Boxes().GetUnlockBuyBoxCfgList(Panel::DRAW_PANEL_TYPE_NONE).Count(), 1)
      << "without a beginning it's always open";
  EXPECT_TRUE(Boxes().GetUnlockBuyBoxCfgList(Panel::DRAW_PANEL_TYPE_UP).empty());
  // The opening second belongs to the box and the closing one doesn't: it's open at Opens == kNow
  // and shut at Ends == kNow.
  Tell({.Opens = kNow, .Ends = kNow + 1});
  EXPECT_TRUE(Boxes().CheckBoxOpen(kUsual));
  Tell({.Opens = 1, .Ends = kNow});
  EXPECT_FALSE(Boxes().CheckBoxOpen(kUsual));
  Boxes().OnRoleLogout();
  EXPECT_FALSE(Boxes().GetDrawCardPoolCfgEntry(kUsual));
}

TEST_F(Summons, AFreeDrawComesBackAfterItsTime) {
  // 99 of the 100 seconds have passed, so the draw isn't free yet; at exactly 100 it is.
  Tell({.IsFree = 1, .LastFree = kNow - 99});
  EXPECT_FALSE(Boxes().CheckHasBoxFree(Panel::DRAW_PANEL_TYPE_COMMOD));
  Tell({.IsFree = 1, .LastFree = kNow - 100});
  EXPECT_TRUE(Boxes().CheckBoxRedByPanelType(Panel::DRAW_PANEL_TYPE_COMMOD));
  // The interval is long over here, but the record doesn't mark the draw as free, and both are
  // needed.
  Tell({.LastFree = 0});
  EXPECT_FALSE(Boxes().IsBoxFree(kUsual));
}

TEST_F(Summons, AFullBlessingComesBeforeTheNextDraw) {
  // This stands in for a player who presses the first button at once, which is what sends the
  // award request checked at the end.
  std::function<void(Ref<CommonButtonTipUIParam>)> asked = [](Ref<CommonButtonTipUIParam> message) {
    message->BtnAction[0]();
  };
  GameEvent::AddListener(ICommUI_Event::ShowCommonButtonTipUI,
                         Delegate<void(Ref<CommonButtonTipUIParam>)>::Fn(this, asked));
  Tell({.Opens = 1, .Draws = 2});
  EXPECT_FALSE(Boxes().CheckBlessRed(kUsual)) << "it opens after three draws";
  // Three draws have opened the blessing, but 4 of 5 isn't full; the next record, with 5, is.
  Tell({.Opens = 1, .Draws = 3, .Blessed = 101, .Blessing = 4});
  EXPECT_FALSE(Boxes().CheckBlessRed(kUsual));
  EXPECT_FALSE(Boxes().CheckBlessShowTips(kUsual));
  Tell({.Opens = 1, .Draws = 3, .Blessed = 101, .Blessing = 5});
  EXPECT_TRUE(Boxes().CheckBlessRed(kUsual));
  EXPECT_TRUE(Boxes().CheckBlessShowTips(kUsual));
  EXPECT_TRUE(Server.Last<net::CSBuyBoxAwardBlessPlantReq>());
}

// Whoever asks: plants, beasts and the shop.
TEST_F(Summons, ADrawWaitsForTheLastOne) {
  DrawCardNetMgr& draws = DrawCardNetMgr::Instance();
  ShopNetMgr& shop = ShopNetMgr::Instance();
  shop.Init();
  // A draw that is held back leaves no trace but an unchanged number of sent messages.
  const auto isSent = [&](auto draw) {
    const size_t before = Server.Sent.size();
    draw();
    return Server.Sent.size() > before;
  };
  const auto one = [&] { draws.BuyShopBoxReq(kUsual, 1); };
  const auto ten = [&] { shop.BuyBoxReq(kUsual, 10, 0); };
  EXPECT_TRUE(isSent(one));
  // The two calls come from different managers, yet share one wait.
  EXPECT_FALSE(isSent(ten));
  auto refusal = MakeRef<net::CSBuyPlantBoxRes>();
  refusal->Result->Ret = 5;
  // A refusal is an answer too and must end the wait.
  Server.Receive(refusal);
  EXPECT_TRUE(isSent(ten));
  EXPECT_FALSE(isSent(one));
  // No reply has come to the ten; only the clock moves, and 60 seconds are enough to let the next
  // draw out.
  GameTime::unscaledTime += 60;
  EXPECT_TRUE(isSent(one)) << "the answer was lost";
  shop.OnRoleLogout();
}
}  // namespace
