#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/service/upcalls.h"
#include "game/data/open_activities.h"
#include "game/player/current_player.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/limited_gift.h"
#include "proto/recharge.h"
#include "ui/gift/gift_tile.h"
#include "ui/window/test_ui.h"

namespace {
struct GiftWindow : UIWindow {};

struct Gifts : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool done = (Layouts::AddText("gift_test.ui", "window GiftWindow\n"), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    Tile = Mgr().ShowWindow<GiftWindow>()->CreateWidgetByType<GiftTile>();
    Tile->OnBuy = Delegate<void()>::Fn(this, [this] { ++Bought; });
  }
  Handle<GiftTile> Tile;
  int32_t Bought = 0;
};

TEST_F(Gifts, WhatCantBeBoughtTellsWhy) {
  struct : IUiUpcalls {
    void ShowTipMsg(const std::string& text, TipSign) override { Said += text; }
    std::string Said;
  } tips;
  BaseClsTemplate<IUiUpcalls>::RegistImp(&tips);
  GiftOffer free{.Limit = 2};
  GiftOffer soldOut = free, locked = free, closed = free, dear = free;
  soldOut.Bought = 2;
  soldOut.Locked = "never seen";
  locked.Locked = "level 9";
  closed.Activity = ResDef::ActivityType::ACTIVITY_TYPE_COUPON;
  dear.How = GiftOffer::Currency;
  dear.PayId = 3;
  dear.Price = 5;
  struct {
    const char* What;
    GiftOffer Offer;
    bool HasButton, IsSold;
    int32_t Says;
  } cases[] = {{"free", free, true, true, 0},
               {"sold out", soldOut, false, false, 21001070},
               {"locked", locked, false, false, 21130005},
               {"closed", closed, true, false, 20010158},
               {"dear", dear, true, false, 0}};
  for (const auto& each : cases) {
    Bought = 0;
    tips.Said.clear();
    Tile->Show(each.Offer);
    Run(1);
    EXPECT_EQ(Tile->m_btnBuy->GetNode()->ActiveSelf(), each.HasButton) << each.What;
    Pointer::Tap(*(each.HasButton ? Tile->m_btnBuy : Tile->m_btnWhyNot)->GetNode());
    EXPECT_EQ(Bought, each.IsSold) << each.What;
    EXPECT_EQ(tips.Said, each.Says != 0 ? G::R(each.Says) : "") << each.What;
  }
  BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr);
}

TEST_F(Gifts, WhatMovesUnderTheFingerIsNotBoughtAtOnce) {
  const GiftOffer free{.Title = "Sun"}, dear{.How = GiftOffer::Currency, .PayId = 3, .Price = 60, .Title = "Rain"};
  Tile->OnAsk = Tile->OnBuy;
  struct {
    const char* What;
    GiftOffer Before, Now;
    bool IsThere, IsBought;
  } cases[] = {{"another one", free, dear, true, false},
               {"the same again", dear, dear, true, true},
               {"another free one", dear, free, true, true},
               {"his finger was elsewhere", free, dear, false, true}};
  for (const auto& each : cases) {
    Tile->Show(each.Before);
    Run(2);
    const Vec2 at = MiddleOnScreen(*Tile->m_btnBuy->GetNode());
    Pointer::Tap(each.IsThere ? at : Vec2{1, 1});
    Run(0.5f);  // a second quick tap at another place is nothing new
    Bought = 0;
    Tile->Show(each.Now);
    Run(0.5f);
    InputState tap;
    tap.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(tap);
    EXPECT_EQ(Bought, each.IsBought) << each.What;
  }
}

TEST_F(Gifts, FreeOnesCallAsLongAsTheirActivityGoesOn) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_COUPON;
  for (const GiftOffer& offer : {GiftOffer{.Activity = kActivity}, GiftOffer{.Shop = kActivity}, GiftOffer{}}) {
    OpenActivities({kActivity});
    Tile->Show(offer);
    EXPECT_TRUE(Tile->m_tfRedPoint->ActiveSelf());
    OpenActivities({});
    const bool hasEnd = offer.Activity == kActivity || offer.Shop == kActivity;
    EXPECT_EQ(Tile->m_tfRedPoint->ActiveSelf(), !hasEnd);
  }
}

TEST_F(Gifts, WhatIsLeftIsSaidAsTheCallerWants) {
  for (const auto& [told, bought, shown] :
       {std::tuple{"", 1, G::R(21001030, 1)}, {"", 2, G::R(21001030, 0)}, {"2/2", 2, std::string("2/2")}}) {
    Tile->Show({.Bought = static_cast<uint32_t>(bought), .Limit = 2, .Left = told});
    EXPECT_EQ(Tile->m_textLeft->GetText(), shown) << told << bought;
  }
}

TEST_F(Gifts, OffersOfTheServerKnowHowTheyArePaid) {
  net::CSLevelLimitGiftCfgEntry entry;
  entry.CurrencyType = 3;
  entry.GoodID = 12;
  std::pair<uint32_t, GiftOffer::Pay> cases[] = {
      {1, GiftOffer::Currency}, {2, GiftOffer::Advert}, {3, GiftOffer::Money}};
  for (auto [type, how] : cases) {
    entry.BuyType = type;
    EXPECT_EQ(OfferOf(entry, 0, {}).How, how) << type;
  }
  EXPECT_EQ(OfferOf(entry, 0, {}).PayId, 12u);
}

TEST_F(Gifts, PricesInMoneyFollowTheServerAlsoOnATileThatIsUsedAgain) {
  BaseConfigInfo::LocalAreaType = LocalAreaType::KR;
  const auto readsAt = [this](const char* price) {
    auto goods = MakeRef<net::CSQueryGoodsInfoRes>();
    goods->GoodsCount = 1;
    goods->GoodsList[0]->GoodsID = 12;
    goods->GoodsList[0]->ShowPrice1 = price;
    ShopData().UpdateGoodsInfo(goods);
    return Tile->m_textPrice->GetText();
  };
  Tile->Show({.How = GiftOffer::Money, .PayId = 12});
  EXPECT_EQ(readsAt("$1"), "$1");
  EXPECT_EQ(readsAt("$2"), "$2");
  Tile->Show({.How = GiftOffer::Currency, .PayId = 3, .Price = 60});
  EXPECT_EQ(readsAt("$3"), "60");
  BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
}

// Tiles are used again for other offers.
TEST_F(Gifts, PricesInAHostsCoinsHavePicturesOfTheirOwn) {
  struct Host : IMiniGameLib {
    Host() { MiniGameLib::RegistImp(this); }
    ~Host() override { MiniGameLib::RegistImp(nullptr); }
    bool IsDyGame() override { return true; }
    std::string GetPlatform() override { return "ios"; }
  };
  const auto pictures = [this](GiftOffer::Pay how) {
    Tile->Show({.How = how, .PayId = 3, .Price = 6});
    return Tile->m_go->Get<Image>()->Shows.Name() + " " + Tile->m_btnBuy->GetNode()->Get<Image>()->Shows.Name();
  };
  const std::string usual = "row btn_gold", theirs = "ty_frame_itme2 shop_tc_btn_2";
  EXPECT_EQ(pictures(GiftOffer::Money), usual);
  const Host host;
  for (int32_t i = 0; i < 2; ++i) {
    EXPECT_EQ(pictures(GiftOffer::Money), theirs);
    EXPECT_EQ(pictures(GiftOffer::Currency), usual);
  }
}

TEST_F(Gifts, OffersOfTheServerAreSoldOutAtTheirLimit) {
  net::CSLevelLimitGiftCfgEntry entry;
  EXPECT_TRUE(OfferOf(entry, 0, {}).IsSoldOut()) << "there is none";
  entry.MaxBuyCnt = 2;
  EXPECT_FALSE(OfferOf(entry, 1, {}).IsSoldOut());
  EXPECT_TRUE(OfferOf(entry, 2, {}).IsSoldOut());
}
}  // namespace
