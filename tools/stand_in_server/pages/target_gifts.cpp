// Gifts that the player can have for a time once he has reached a goal: won chapters, levels, and a lost battle.
// The first ones come when he has learnt the game. The line "reach 1" reaches the first goal.
#include "proto/recharge.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"

namespace stand_in {
namespace {

constexpr uint32_t kLevel = 1, kWin = 2, kLoss = 3;
struct TargetGift {
  uint32_t Id, Type;
  int32_t Goal;  // the level, or the chapter: a later one will do, too
  const char *Name, *Desc;
  uint32_t Money, Diamonds;  // the price: either money or diamonds
  int32_t Lasts;
  int32_t Gain;  // how much more it is worth than its price, in percent
  std::vector<Reward> Rewards;
};
const std::vector<TargetGift>& AllGifts() {
  static const std::vector<TargetGift> kGifts = {
      {1,
       kWin,
       3,
       "通关礼包",
       "恭喜通关！补充养分，继续前进",
       0,
       20,
       7200,
       300,
       {{kItem, 3001, 10}, {kItem, 3002, 10}, {kItem, 3003, 2}}},
      {2,
       kLevel,
       26,
       "升级礼包",
       "升级了！让植物也快快长大",
       6,
       0,
       100000,
       460,
       {{kDiamonds, 0, 60}, {kItem, 3001, 20}, {kItem, 3908, 2}}},
      {3,
       kLoss,
       2,
       "逆袭礼包",
       "差一点就赢了，这些能帮上忙",
       0,
       30,
       3600,
       330,
       {{kItem, 3001, 15}, {kItem, 3003, 5}}},
      {4,
       kWin,
       6,
       "收藏礼包",
       "花园越来越漂亮了",
       30,
       0,
       0,
       90,
       {{kDiamonds, 0, 300}, {kItem, 3104, 1}, {kItem, 3003, 10}}},
  };
  return kGifts;
}
uint32_t GoodsOf(const TargetGift& gift) { return gift.Money != 0 ? 2300 + gift.Id : 0; }

class TargetGifts {
 public:
  explicit TargetGifts(GameServer& server) : m_server(server) {}

  void Tell(bool isLogin) {
    stand_in::Tell<net::CSNotifyTargetGiftData>(m_server, [&](auto& told) {
      told.IsLogIn = isLogin;
      for (const TargetGift& gift : AllGifts()) {
        const State& state = Mine()[gift.Id];
        if (state.Reached == 0) continue;
        net::CSTargetGiftEntry& entry = *told.TargetGiftList[told.TypeCnt++];
        entry.GiftID = gift.Id;
        entry.Type = gift.Type;
        entry.GoodID = GoodsOf(gift);
        entry.ReachTime = state.Reached;
        entry.BuyTime = state.Bought;
        entry.DelayTime = gift.Lasts;
        entry.Name = gift.Name;
        entry.Desc = gift.Desc;
        entry.DiscountRate = gift.Gain;
        entry.CurrencyType = gift.Money != 0 ? 0 : kDiamonds;
        entry.CurrencyCount = gift.Diamonds;
        AddRewards(*entry.BootyList, gift.Rewards);
      }
    });
  }
  void Reach(uint32_t id) {
    Find(id);
    uint32_t& reached = Mine()[id].Reached;
    if (reached != 0) return;
    reached = m_server.Now();
    Tell(false);
  }
  // The game shows new gifts by itself, so they wait until their function is open.
  void ReachByChapter(int32_t chapter, bool isWon) {
    constexpr uint32_t kFunction = 622;
    if (!m_server.HasOpened(kFunction)) return;
    for (const TargetGift& gift : AllGifts()) {
      const bool isReached = gift.Type == kLevel ? m_server.AskingPlayer().Level >= gift.Goal
                                                 : isWon == (gift.Type == kWin) && chapter >= gift.Goal;
      if (isReached) Reach(gift.Id);
    }
  }
  void Buy(uint32_t id, net::CSBootyAwardList& rewards) {
    const TargetGift& gift = Find(id);
    Require(gift.Money == 0, "this gift costs money");
    RefuseUnless(IsForSale(gift), kNothingDue);
    Pay(m_server, {.MoneyType = kDiamonds, .Money = gift.Diamonds});
    AddRewards(rewards, gift.Rewards);
    GiveRewards(m_server, rewards);
    Sold(gift);
  }
  void Choose(uint32_t id) { RefuseUnless(IsForSale(Find(id)), kNothingDue); }
  bool IsBought(const TargetGift& gift) { return Mine()[gift.Id].Bought != 0; }
  void Sold(const TargetGift& gift) {
    Mine()[gift.Id].Bought = m_server.Now();
    Tell(false);
  }

 private:
  struct State {
    uint32_t Reached = 0, Bought = 0;
  };
  std::map<uint32_t, State>& Mine() { return m_states[m_server.Asking()]; }
  static const TargetGift& Find(uint32_t id) {
    return Known(AllGifts(), id, &TargetGift::Id, "there is no such gift");
  }
  bool IsForSale(const TargetGift& gift) {
    const State& state = Mine()[gift.Id];
    return state.Reached != 0 && state.Bought == 0 &&
           (gift.Lasts == 0 || m_server.Now() < state.Reached + static_cast<uint32_t>(gift.Lasts));
  }
  GameServer& m_server;
  std::map<uint32_t, std::map<uint32_t, State>> m_states;  // by account and gift
};
}  // namespace

void Page_target_gifts(GameServer& server) {
  auto gifts = std::make_shared<TargetGifts>(server);
  for (const TargetGift& gift : AllGifts()) {
    if (gift.Money == 0) continue;
    Sell(server, GoodsOf(gift),
         {.Price = static_cast<int32_t>(gift.Money),
          .Name = gift.Name,
          .Type = 5,
          .Rewards = [&gift](auto& rewards) { AddRewards(rewards, gift.Rewards); },
          .OnSold = [gifts, &gift] { gifts->Sold(gift); },
          .IsTold = true,
          .IsSoldOut = [gifts, &gift](uint32_t) { return gifts->IsBought(gift); }});
  }
  server.OnEnter([=] { gifts->Tell(true); });
  server.Of<Deeds>().AfterChapter.push_back(
      [=](int32_t chapter, bool isWon) { gifts->ReachByChapter(chapter, isWon); });
  server.Gm("reach", [=](const GmWords& words) { gifts->Reach(NumberIn(words, 0)); });
  Answer<net::CSBuyTargetGiftReq, net::CSBuyTargetGiftRes>(
      server, [=](const auto& asked, auto& reply) { gifts->Buy(asked.GiftID, *reply.BootyList); });
  Answer<net::CSSetTargetGiftReq, net::CSSetTargetGiftRes>(
      server, [=](const auto& asked, auto&) { gifts->Choose(asked.GiftID); });
}

}  // namespace stand_in
