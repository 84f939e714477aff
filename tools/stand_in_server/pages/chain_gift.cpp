// A chain of gifts: free ones, and between them one for gold, one for an advert, one for money.
#include "proto/chain_gift.h"
#include "config/rows/activity.h"
#include "proto/item.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kChainGift = 141, kGiftsInChain = 10, kChainGoods = 2701, kChainPrice = 100, kForMoney = 6;
constexpr int32_t kChainAdvert = 46;
using enum net::ChainGiftBuyType;

// Both the list told to the game and the taking of a gift ask here, so the price shown and the
// price paid agree. Gifts 2, 4 and 6 have a price; the others are free.
net::ChainGiftBuyType HowToTake(uint32_t sort) {
  switch (sort) {
    case 2: return CHAIN_GIFT_BUY_TYPE_MONEY;
    case 4: return CHAIN_GIFT_BUY_TYPE_AD;
    case kForMoney: return CHAIN_GIFT_BUY_TYPE_RMB;
    default: return CHAIN_GIFT_BUY_TYPE_FREE;
  }
}
// Gift 3 holds 30 diamonds; gift 4 holds 40 and also 4 of item 3003.
void FillChainGift(net::CSBootyAwardList& rewards, uint32_t sort) {
  AddReward(rewards, kDiamonds, 0, 10 * sort);
  if (sort % 2 == 0) AddReward(rewards, kItem, 3003, sort);
}

// The whole state is one number for the run, how many gifts were taken, so the next gift is always
// that number plus one. Requests, adverts and payments all move it on through Count, which also
// tells the game.
class Chain {
 public:
  explicit Chain(GameServer& server)
      : m_server(server), m_taken(server, kChainGift, {"连环礼包", &Chain::TakeLeft, [this] { TellTaken(); }}) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyChainGiftConfig>(m_server, [](auto& notify) {
      notify.ActivityType = kChainGift;
      for (uint32_t sort = 1; sort <= kGiftsInChain; ++sort) {
        net::CSChainGiftCfgEntry& gift = *notify.CfgList[notify.CfgCnt++];
        const net::ChainGiftBuyType how = HowToTake(sort);
        gift.SortID = sort;
        gift.GoodType = static_cast<uint32_t>(how);
        if (how == CHAIN_GIFT_BUY_TYPE_RMB) gift.GoodID = kChainGoods;
        if (how == CHAIN_GIFT_BUY_TYPE_MONEY) {
          gift.MoneyType = kGold;
          gift.MoneyCnt = kChainPrice;
        }
        FillChainGift(*gift.BootyAwardList, sort);
      }
    });
    TellTaken();
  }
  void Take(uint32_t sort, net::CSBootyAwardList& rewards) {
    // Gifts go strictly in order: with 3 taken only gift 4 passes. After the tenth the next would
    // be 11, which the second condition refuses.
    RefuseUnless(sort == Mine() + 1 && sort <= kGiftsInChain, kNothingDue);
    // Payment comes before the rewards and the count, so a refused payment leaves the chain where
    // it was.
    if (HowToTake(sort) == CHAIN_GIFT_BUY_TYPE_MONEY) Pay(m_server, {.MoneyType = kGold, .Money = kChainPrice});
    FillChainGift(rewards, sort);
    GiveRewards(m_server, rewards);
    Count();
  }
  uint32_t Next() { return Mine() + 1; }
  void Count() {
    ++Mine();
    TellTaken();
  }
  // A gift was paid with money. No request waits for an answer: the game shows what the player got, and the chain
  // moves on after that.
  void Sold() {
    stand_in::Tell<net::CSChainGiftBuyRes>(m_server,
                                           [](auto& notify) { FillChainGift(*notify.BootyAwardList, kForMoney); });
    Count();
  }

 private:
  uint32_t& Mine() { return m_taken.Mine(); }
  // Who has paid for one has paid for the free ones after it, too.
  static void TakeLeft(uint32_t& taken, net::CSBootyAwardList& left) {
    // With 6 taken, gifts 7 to 10 are added: 340 diamonds and 18 of item 3003. With 5 or fewer
    // nothing is owed. The count ends at 10, so a second call adds nothing.
    while (taken >= kForMoney && taken < kGiftsInChain) {
      // A fresh list for each gift, which is then added to the sum.
      net::CSBootyAwardList one;
      FillChainGift(one, ++taken);
      AddUpRewards(left, one);
    }
  }
  void TellTaken() {
    stand_in::Tell<net::CSNotifyChainGiftData>(m_server, [this](auto& notify) {
      notify.ActivityType = kChainGift;
      notify.BuyGiftCnt = notify.BuyCnt = Mine();
    });
  }

  GameServer& m_server;
  OfRun<uint32_t> m_taken;
};
}  // namespace

void Page_chain_gift(GameServer& server) {
  // The handlers below hold copies of this pointer, which keep the chain alive after the page's
  // function returns.
  auto chain = std::make_shared<Chain>(server);
  server.OpenActivity(kChainGift, 7);
  server.EachRun(kChainGift, [=] { chain->Enter(); });
  Sell(server, kChainGoods,
       {.Price = 6,
        .Name = "连环礼包",
        .Rewards = [](net::CSBootyAwardList& rewards) { FillChainGift(rewards, kForMoney); },
        .OnSold = [=] { chain->Sold(); },
        .IsTold = true,
        .Activities = {kChainGift},
        .IsSoldOut = [=](uint32_t) { return chain->Next() != kForMoney; }});
  server.Of<AdvertGifts>().Give[kChainAdvert] = [=](const auto&, net::CSBootyAwardList& rewards) {
    // The rewards must be filled before the count moves on, or they would be those of the gift
    // after.
    FillChainGift(rewards, chain->Next());
    chain->Count();
  };
  Answer<net::CSChainGiftBuyReq, net::CSChainGiftBuyRes>(
      server, [=](const auto& asked, auto& reply) { chain->Take(asked.SortID, *reply.BootyAwardList); });
}

}  // namespace stand_in
