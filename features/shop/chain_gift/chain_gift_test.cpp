#include "proto/chain_gift.h"
#include "features/shop/chain_gift/serial_gift_ui.h"
#include "game/event/ICommUI.h"
#include "game/net/scripted_connection.h"
#include "ui/window/test_ui.h"

void InGame_chain_gift();

namespace {
struct ChainGiftTest : TestUI {
  static void Tell(std::initializer_list<uint32_t> kinds, uint32_t taken) {
    auto config = MakeRef<net::CSNotifyChainGiftConfig>();
    for (uint32_t kind : kinds) {
      net::CSChainGiftCfgEntry& gift = *config->CfgList[config->CfgCnt++];
      gift.GoodType = kind;
      gift.SortID = gift.MoneyCnt = static_cast<uint32_t>(config->CfgCnt);
    }
    SerialGiftDataMgr::Instance().NotifyChainGiftConfig(config);
    auto data = MakeRef<net::CSNotifyChainGiftData>();
    data->BuyGiftCnt = taken;
    SerialGiftDataMgr::Instance().NotifyChainGiftData(data);
  }
};

TEST_F(ChainGiftTest, IsRedWhileTheNextGiftIsFree) {
  const SerialGiftDataMgr& chain = SerialGiftDataMgr::Instance();
  Tell({0, 1, 0}, 1);
  EXPECT_FALSE(chain.IsRedPointShow());
  Tell({0, 1, 0}, 2);
  EXPECT_TRUE(chain.IsRedPointShow());
  Tell({0, 1, 0}, 3);
  EXPECT_FALSE(chain.IsRedPointShow());
  SerialGiftDataMgr::Instance().OnRoleLogout();
  EXPECT_TRUE(chain.ChainGiftConfigEntrys().empty());
}

// After a lost connection the server tells the chain anew, and only then which gifts are taken.
TEST_F(ChainGiftTest, TheOpenWindowStaysWhereThePlayerIs) {
  Layouts::AddFolder("features/shop/chain_gift");
  InGame_chain_gift();
  const std::initializer_list<uint32_t> free = {0, 0, 0, 0, 0, 0, 0, 0};
  Tell(free, 3);
  const Handle<SerialGiftUI> window = Mgr().ShowWindow<SerialGiftUI>();
  auto next = [&] {  // the gift behind the one that can be taken
    std::string marks;
    for (const Node* gift : window->m_tfGifts->Children()) {
      if (gift->ActiveSelf()) marks += gift->FindBelow("m_goNext")->ActiveSelf() ? "!" : ".";
    }
    return marks;
  };
  EXPECT_EQ(next(), "..!...");
  Tell(free, 3);
  EXPECT_EQ(next(), "..!...");
}

// The next gift slides to where the player has just taken a free one.
TEST_F(ChainGiftTest, AHastyTapDoesNotBuyTheNextGift) {
  Layouts::AddFolder("features/shop/chain_gift");
  InGame_chain_gift();
  const std::initializer_list<uint32_t> kinds = {0, 2, 2, 0, 0, 0, 0, 0};  // two of them cost money
  Tell(kinds, 0);
  Mgr().ShowWindow<SerialGiftUI>();
  const auto& gifts = Mgr().GetWindow<SerialGiftUI>()->m_tfGifts->Children();
  const Node& button = *(*std::ranges::find_if(gifts, &Node::ActiveSelf))->FindBelow("m_btnGetAward");
  int32_t clicks = 0;
  button.Get<Button>()->OnClick.Add(Delegate<void()>::Fn(this, [&] { ++clicks; }));
  const auto tapAfter = [&](float seconds) {
    Run(seconds);
    InputState tap;
    const Vec2 at = MiddleOnScreen(button);
    tap.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(tap);
    return clicks;
  };
  EXPECT_EQ(tapAfter(1), 1);
  Tell(kinds, 1);
  EXPECT_EQ(tapAfter(0.5f), 1);
  EXPECT_EQ(tapAfter(0.6f), 2);

  const auto taken = MakeRef<net::CSNotifyChainGiftData>();
  taken->BuyGiftCnt = 2;
  SerialGiftDataMgr::Instance().NotifyChainGiftData(taken);
  Pointer::Read({});  // he closes the rewards elsewhere, and sees the next one slide there
  GameEvent::Get<ICommUI>().CloseGetRewardUI();
  EXPECT_EQ(tapAfter(2), 3);
}

// Where the line broke after he had paid, the server tells again what he has, but shows no reward a second time.
TEST_F(ChainGiftTest, WaitsForARewardButNotForALostOne) {
  struct GetRewardUI : UIWindow {};
  Layouts::AddFolder("features/shop/chain_gift");
  InGame_chain_gift();
  Tell({2, 2, 2, 2, 2, 2, 2, 2}, 0);
  const Handle<SerialGiftUI> window = Mgr().ShowWindow<SerialGiftUI>();
  const auto tellTaken = [](uint32_t count) {
    const auto data = MakeRef<net::CSNotifyChainGiftData>();
    data->BuyGiftCnt = count;
    SerialGiftDataMgr::Instance().NotifyChainGiftData(data);
  };
  const auto offered = [&](float after) {  // the price of the first gift
    Run(after);
    const auto& gifts = window->m_tfGifts->Children();
    return (*std::ranges::find_if(gifts, &Node::ActiveSelf))->FindBelow("m_textPrice")->Get<Text>()->GetText();
  };
  EXPECT_EQ(offered(0), "1");
  tellTaken(1);
  EXPECT_NE(offered(0), "1") << "he could pay twice";
  EXPECT_EQ(offered(3), "2");

  tellTaken(2);
  const Handle<UIWindow> rewards = Mgr().ShowWindow<GetRewardUI>();
  EXPECT_NE(offered(3), "3") << "he couldn't see the gifts slide";
  rewards->Close();
  GameEvent::Get<ICommUI>().CloseGetRewardUI();
  EXPECT_EQ(offered(3), "3");

  Tell({2, 2, 2, 2, 2, 2, 2, 2}, 0);
  tellTaken(2);
  EXPECT_EQ(offered(0), "3") << "he has heard of neither";
}
}  // namespace
