#include "proto/chain_gift.h"
#include "features/shop/chain_gift/serial_gift_ui.h"
#include "game/net/scripted_connection.h"
#include "ui/window/test_ui.h"

void InGame_chain_gift();

namespace {
struct ChainGiftTest : TestUI {
  static void Tell(std::initializer_list<uint32_t> kinds, uint32_t taken) {
    auto config = MakeRef<net::CSNotifyChainGiftConfig>();
    for (uint32_t kind : kinds) config->CfgList[config->CfgCnt++]->GoodType = kind;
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
}  // namespace
