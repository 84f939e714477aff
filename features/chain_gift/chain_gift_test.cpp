#include "proto/chain_gift.h"
#include "features/chain_gift/chain_gift_data.h"
#include "game/net/scripted_connection.h"
#include "ui/window/test_ui.h"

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
}  // namespace
