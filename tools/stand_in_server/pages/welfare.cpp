// The gifts of activities: small packs each day, and offers by price tier. Each is free, or costs an advert, one
// of the game's currencies or money; its limit is for a day, a week or a month.
#include "proto/grow_fund.h"
#include "proto/limited_gift.h"
#include "proto/result.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/peak_points.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kOfADay = 117, kOfAWeek = 118, kOfAMonth = 119, kForNew = 43;  // activities
constexpr uint32_t kStarGifts = 159, kNewPlantGifts = 34, kPeakGifts = 89, kHuntGifts = 168;
constexpr uint32_t kFestivalGifts = 140;                           // opens with its festival
// The order matters: WithRaces numbers the goods by place, from 2031 for 144 to 2036 for 178, and
// the list of adverts in SellGifts picks races by index. A race put in the middle would shift
// both.
constexpr uint32_t kRaceGifts[] = {144, 147, 150, 156, 175, 178};  // rankings of a new server
// These numbers go to the game as BuyType, so they can't be renumbered freely.
enum PaidBy : uint32_t { kCurrency = 1, kAdvert = 2, kMoney = 3 };

// Activity and Id together identify a tier; Id alone repeats in each activity. A tier is free when
// How is kCurrency and Price is 0.
struct GiftTier {
  uint32_t Activity, Id;
  const char* Title;
  PaidBy How;
  uint32_t With, Price;  // a currency and its price, or the number of goods that cost money
  // How often a player can have it in one run of its activity, so the length of the run decides
  // whether this is a limit for a day, a week or a month.
  uint32_t Most;
  std::vector<Reward> Rewards;
  float Discount = 0;
};
// Adds the same four tiers for each race. Only the fourth costs money, so each race uses up one
// number of goods.
std::vector<GiftTier> WithRaces(std::vector<GiftTier> tiers) {
  uint32_t goods = 2031;
  for (uint32_t race : kRaceGifts) {
    tiers.push_back({race, 1, "起跑礼包", kCurrency, 0, 0, 1, {{kItem, 3001, 5}, {kGold, 0, 200}}});
    tiers.push_back({race, 2, "加油礼包", kAdvert, 0, 0, 1, {{kItem, 3002, 5}, {kItem, 3009, 1}}});
    tiers.push_back({race, 3, "冲刺礼包", kCurrency, kDiamonds, 60, 3, {{kItem, 3003, 5}, {kItem, 3002, 10}}, 5});
    tiers.push_back({race, 4, "冠军礼包", kMoney, goods++, 12, 2, {{kDiamonds, 0, 120}, {kItem, 3802, 6}}, 5});
  }
  return tiers;
}
const std::vector<GiftTier>& Tiers() {
  constexpr uint32_t kPeakPoints = 14, kShovel = 3822;
  // The points and limits of the peak gifts come from kPointGifts, by place: tier 1 uses entry 0,
  // tier 5 entry 4. The two lists must keep the same order.
  const auto points = [](size_t gift) { return Reward{kPeakPoints, 0, kPointGifts[gift].Points}; };
  // Built once and never changed afterwards. SellGifts keeps references to single tiers in its
  // handlers, so the vector must neither be rebuilt nor grow.
  static const std::vector<GiftTier> kTiers = WithRaces({
      {kForNew, 1, "见面礼", kCurrency, 0, 0, 1, {{kDiamonds, 0, 50}, {kItem, 3001, 5}}},
      {kForNew, 2, "新手工具箱", kCurrency, kDiamonds, 30, 1, {{kItem, 3002, 10}, {kItem, 3003, 2}}, 5},
      {kForNew, 3, "起步礼包", kMoney, 2001, 6, 1, {{kDiamonds, 0, 100}, {kItem, 3003, 5}, {kItem, 3908, 1}}, 2},
      {kOfADay, 1, "每日补给", kCurrency, 0, 0, 1, {{kGold, 0, 200}, {kItem, 3001, 2}, {kItem, 3912, 2}}},
      {kOfADay, 2, "每日惊喜", kAdvert, 0, 0, 1, {{kItem, 3001, 5}, {kItem, 3009, 1}}},
      {kOfADay, 3, "园丁包", kCurrency, kDiamonds, 20, 2, {{kItem, 3002, 10}, {kItem, 3912, 3}}, 6},
      {kOfADay, 4, "每日礼包", kMoney, 2002, 6, 1, {{kDiamonds, 0, 60}, {kItem, 3003, 3}}, 5},
      {kOfAWeek, 1, "每周补给", kCurrency, 0, 0, 1, {{kGold, 0, 1000}, {kItem, 3001, 10}}},
      {kOfAWeek, 2, "丰收包", kCurrency, kDiamonds, 120, 2, {{kItem, 3003, 6}, {kItem, 3908, 1}}, 5},
      {kOfAWeek,
       3,
       "每周礼包",
       kMoney,
       2003,
       30,
       1,
       {{kDiamonds, 0, 300}, {kItem, 3003, 10}, {kItem, 3004, 5}},
       5},
      {kOfAMonth, 1, "每月补给", kCurrency, 0, 0, 1, {{kGold, 0, 3000}, {kItem, 3009, 3}, {kItem, 3014, 6}}},
      {kOfAMonth,
       2,
       "每月礼包",
       kMoney,
       2004,
       68,
       1,
       {{kDiamonds, 0, 680}, {kItem, 3908, 5}, {kItem, 3003, 20}},
       4},
      {kStarGifts, 1, "星光见面礼", kCurrency, 0, 0, 1, {{kItem, 3811, 1}}},
      {kStarGifts, 2, "流星礼包", kAdvert, 0, 0, 2, {{kItem, 3812, 3}}},
      {kStarGifts, 3, "许愿小包", kCurrency, kDiamonds, 96, 3, {{kItem, 3811, 3}}, 8},
      {kStarGifts, 4, "银河礼包", kMoney, 2011, 12, 2, {{kDiamonds, 0, 120}, {kItem, 3811, 5}}, 4},
      {kStarGifts, 5, "星空礼包", kMoney, 2012, 30, 1, {{kDiamonds, 0, 300}, {kItem, 3811, 15}}, 3},
      {kNewPlantGifts, 1, "庆典见面礼", kCurrency, 0, 0, 1, {{kItem, 3802, 1}}},
      {kNewPlantGifts, 2, "庆典惊喜", kAdvert, 0, 0, 1, {{kItem, 3802, 1}, {kItem, 3001, 5}}},
      {kNewPlantGifts, 3, "召唤小包", kCurrency, kDiamonds, 75, 3, {{kItem, 3802, 5}}, 7.5f},
      {kNewPlantGifts, 4, "庆典礼包", kMoney, 2013, 30, 2, {{kDiamonds, 0, 300}, {kItem, 3802, 15}}, 5},
      {kPeakGifts, 1, "登顶补给", kCurrency, 0, 0, kPointGifts[0].Most, {points(0)}},
      {kPeakGifts, 2, "登顶惊喜", kAdvert, 0, 0, kPointGifts[1].Most, {points(1)}},
      {kPeakGifts, 3, "登顶小包", kCurrency, kDiamonds, 60, kPointGifts[2].Most, {points(2)}, 8},
      {kPeakGifts, 4, "登顶礼包", kMoney, 2021, 12, kPointGifts[3].Most, {{kDiamonds, 0, 120}, points(3)}, 5},
      {kPeakGifts, 5, "登顶大礼包", kMoney, 2022, 30, kPointGifts[4].Most, {{kDiamonds, 0, 300}, points(4)}, 4.5f},
      {kFestivalGifts, 1, "节日问候", kCurrency, 0, 0, 1, {{kGold, 0, 500}, {kItem, 3835, 1}}},
      {kFestivalGifts, 2, "节日惊喜", kAdvert, 0, 0, 2, {{kItem, 3836, 1}, {kItem, 3001, 5}}},
      {kFestivalGifts, 3, "节日小包", kCurrency, kDiamonds, 60, 3, {{kItem, 3837, 2}, {kItem, 3003, 3}}, 8},
      {kFestivalGifts, 4, "节日礼包", kMoney, 2025, 12, 2, {{kDiamonds, 0, 120}, {kItem, 3838, 3}}, 6},
      {kFestivalGifts, 5, "节日大礼包", kMoney, 2026, 30, 1, {{kDiamonds, 0, 300}, {kItem, 3802, 15}}, 5},
      {kHuntGifts, 1, "寻宝补给", kCurrency, 0, 0, 1, {{kItem, kShovel, 2}}},
      {kHuntGifts, 2, "寻宝惊喜", kAdvert, 0, 0, 2, {{kItem, kShovel, 1}}},
      {kHuntGifts, 3, "寻宝小包", kCurrency, kDiamonds, 80, 5, {{kItem, kShovel, 5}}, 5.5f},
      {kHuntGifts, 4, "寻宝礼包", kMoney, 2023, 12, 2, {{kDiamonds, 0, 120}, {kItem, kShovel, 10}}, 3},
      {kHuntGifts, 5, "寻宝大礼包", kMoney, 2024, 30, 1, {{kDiamonds, 0, 300}, {kItem, kShovel, 30}}, 2.5f},
  });
  return kTiers;
}

// Counts how many of each tier a player has had in each run of an activity. Currency gifts go
// through Buy, adverts through GiveForAdvert, and gifts for money through HasAll and Sell, which
// the payments call with the run of the order.
class Gifts {
 public:
  explicit Gifts(GameServer& server) : m_server(server) {
    // Each activity of the tiers gets its counter here, because the methods below use at(), which
    // throws for an activity that isn't in the map.
    for (uint32_t activity : Activities()) m_bought.try_emplace(activity, server, activity);
  }

  void Enter(uint32_t activity) {
    stand_in::Tell<net::CSNotifyLevelLimitGiftCfg>(m_server, [&](auto& told) {
      told.ActivityType = activity;
      for (const GiftTier& tier : Tiers()) {
        // Free gifts are left out on the first day, so the list can grow on the second day within
        // the same run.
        if (tier.Activity != activity || IsForTomorrow(tier)) continue;
        FillOffer(*told.GiftDataList[static_cast<size_t>(told.GiftCnt++)], tier);
      }
    });
    TellBought(activity);
  }
  static std::set<uint32_t> Activities() {
    std::set<uint32_t> activities;
    for (const GiftTier& tier : Tiers()) activities.insert(tier.Activity);
    return activities;
  }

  void Buy(const net::CSLevelLimitGiftBuyReq& asked, net::CSBootyAwardList& rewards) {
    // Find returns null for a tier that doesn't exist, and the next line turns that away along
    // with tiers for adverts or money. Gifts of those kinds can't be had by this request.
    const GiftTier* tier = Find(asked.ActivityType, asked.DangWei);
    Require(tier && tier->How == kCurrency, "this isn't sold for a currency");
    RefuseUnless(!IsSoldOut(*tier), kPackSoldOut);
    // Free tiers pass through here too, with a price of 0. The limit is checked before, so a tier
    // that is sold out costs nothing: the third 园丁包 of a day is refused before its 20 diamonds are
    // asked for.
    stand_in::Pay(m_server, {.MoneyType = tier->With, .Money = tier->Price});
    // The list of the reply is filled first and then given, so the player is shown just what he
    // gets.
    AddRewards(rewards, tier->Rewards);
    GiveRewards(m_server, rewards);
    Count(*tier);
  }
  // Asks about the run of an order, which needn't be the present one; IsSoldOut asks about the
  // present run. The rule for the first day is left out, as it concerns free gifts only.
  bool HasAll(const GiftTier& tier, uint32_t run) {
    return m_bought.at(tier.Activity).Mine(run)[tier.Id] >= tier.Most;
  }
  // In the run in which he has ordered it: when that is over, the next one has the gift once more. The game also
  // shows the player what was in it.
  void Sell(const GiftTier& tier, uint32_t run) {
    // Counts and tells, but gives nothing itself: the rewards are part of the goods that SellGifts
    // registers. TellBought reports the present run, so an order from a run that is over doesn't
    // change the numbers shown.
    ++m_bought.at(tier.Activity).Mine(run)[tier.Id];
    TellBought(tier.Activity);
    stand_in::Tell<net::CSLevelLimitGiftBuyRes>(
        m_server, [&](auto& told) { AddRewards(*told.BootyAwardList, tier.Rewards); });
  }
  // Takes the first advert tier of the activity that isn't used up. It only fills the caller's
  // list and doesn't give the rewards. If no tier is left, the list stays as it came and nothing
  // is counted.
  void GiveForAdvert(uint32_t activity, net::CSBootyAwardList& rewards) {
    for (const GiftTier& tier : Tiers()) {
      if (tier.Activity != activity || tier.How != kAdvert || IsSoldOut(tier)) continue;
      AddRewards(rewards, tier.Rewards);
      return Count(tier);
    }
  }

 private:
  // The count in the present run. A tier that he hasn't had yet is created with 0, so the
  // reference can be raised at once.
  uint32_t& Bought(const GiftTier& tier) { return m_bought.at(tier.Activity).Mine()[tier.Id]; }
  static const GiftTier* Find(uint32_t activity, uint32_t id) {
    const auto found = std::find_if(Tiers().begin(), Tiers().end(), [&](const GiftTier& tier) {
      return tier.Activity == activity && tier.Id == id;
    });
    return found == Tiers().end() ? nullptr : &*found;
  }
  bool IsForTomorrow(const GiftTier& tier) const {
    // Advert tiers have a price of 0 as well, so How must be tested too; they are offered from the
    // first day.
    return tier.How == kCurrency && tier.Price == 0 && m_server.IsFirstDay();
  }
  // A free gift counts as sold out on the first day, so Buy refuses it even if the game asks for
  // it without an offer.
  bool IsSoldOut(const GiftTier& tier) { return Bought(tier) >= tier.Most || IsForTomorrow(tier); }
  void Count(const GiftTier& tier) {
    ++Bought(tier);
    TellBought(tier.Activity);
  }

  static void FillOffer(net::CSLevelLimitGiftCfgEntry& offer, const GiftTier& tier) {
    offer.DangWei = tier.Id;
    offer.Title = tier.Title;
    offer.BuyType = tier.How;
    // With has two meanings, so it goes into one of two fields and the other stays 0. The daily
    // gift for money sends GoodID 2002 and no currency; a gift for diamonds sends the currency and
    // its price and no goods.
    offer.GoodID = tier.How == kMoney ? tier.With : 0;
    offer.CurrencyType = tier.How == kCurrency ? tier.With : 0;
    offer.CurrencyCnt = tier.How == kCurrency ? tier.Price : 0;
    offer.MaxBuyCnt = tier.Most;
    offer.Discount = tier.Discount;
    offer.ActResrcID = 1;
    AddRewards(*offer.BootyAwardList, tier.Rewards);
  }
  void TellBought(uint32_t activity) {
    stand_in::Tell<net::CSNotifyLevelLimitGiftData>(m_server, [&](auto& told) {
      told.ActivityType = activity;
      for (const GiftTier& tier : Tiers()) {
        if (tier.Activity != activity) continue;
        const uint32_t count = Bought(tier);
        // Tiers that he hasn't had are left out, so the list holds only counts above 0.
        if (count == 0) continue;
        net::CSLevelLimitGiftEntry& entry = *told.LevelLimitGiftList[static_cast<size_t>(told.GiftCnt++)];
        entry.DangWei = tier.Id;
        entry.BuyCnt = count;
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, OfRun<std::map<uint32_t, uint32_t>>> m_bought;  // by activity and tier
};

// --- small packs, new every day, as the gifts of a day are

constexpr int32_t kFreePack = 0, kSinglePack = 2, kAllPacks = 3;
// The number of the goods and of the pack are the same, so a payment, an advert and a request from
// the game all find a pack by Id.
struct SmallPack {
  int32_t Id;    // also the number of the goods
  int32_t Kind;  // DailyTehuiShopType
  int32_t Price;
  const char* Name;
  std::vector<Reward> Rewards;
};
const std::vector<SmallPack>& SmallPacks() {
  // Built once, for the handlers in SellPacks keep references to single packs.
  static const std::vector<SmallPack> kSmallPacks = {
      {2101, kFreePack, 0, "", {{kGold, 0, 100}, {kItem, 3001, 1}}},
      {2102, 1, 0, "", {{kItem, 3001, 3}, {kItem, 3002, 3}}},
      {2103, kSinglePack, 1, "一元小包", {{kDiamonds, 0, 10}, {kItem, 3001, 5}}},
      {2104, kSinglePack, 3, "三元小包", {{kDiamonds, 0, 30}, {kItem, 3002, 10}}},
      {2105, kSinglePack, 6, "六元小包", {{kDiamonds, 0, 60}, {kItem, 3003, 3}}},
      {2106,
       kAllPacks,
       8,
       "全部小包",
       {{kDiamonds, 0, 100}, {kItem, 3001, 5}, {kItem, 3002, 10}, {kItem, 3003, 3}}},
  };
  return kSmallPacks;
}

// Each pack can be had once a day, so a set of numbers is enough and no counts are kept. The set
// belongs to a run of kOfADay, which Page_welfare opens for one day at a time; that is what
// empties it.
class DailyPacks {
 public:
  explicit DailyPacks(GameServer& server) : m_server(server), m_taken(server, kOfADay) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyDailyTehuiActConfig>(m_server, [&](auto& told) {
      for (const SmallPack& pack : SmallPacks()) {
        if (pack.Kind == kFreePack && m_server.IsFirstDay()) continue;
        net::CSDailyTehuiActCfgEntry& entry =
            *told.DailyTehuiCfgList[static_cast<size_t>(told.DailyTehuiCfgCnt++)];
        entry.ShopID = pack.Id;
        entry.ShopType = pack.Kind;
        // Goes with the fixed BuyCnt of 1 in TellBought: a pack in the set is used up.
        entry.LimitCnt = 1;
        AddRewards(*entry.BootyAwardList, pack.Rewards);
      }
    });
    TellBought();
  }
  void TakeFree(int32_t id) {
    // Known deals with numbers that belong to no pack, and the next line keeps packs for adverts
    // or money from being taken without them.
    const SmallPack& pack = Known(SmallPacks(), id, &SmallPack::Id, "there is no such pack");
    Require(pack.Kind == kFreePack, "this pack isn't free");
    RefuseUnless(!m_taken.Mine().contains(id), kPackSoldOut);
    Give(pack);
  }
  void Give(const SmallPack& pack) {
    net::CSBootyAwardList rewards;
    AddRewards(rewards, pack.Rewards);
    GiveRewards(m_server, rewards);
    Count(pack, m_taken.Mine());
  }
  // For adverts, whose handler puts the rewards into its own list; Give would hand them out a
  // second time.
  void CountToday(const SmallPack& pack) { Count(pack, m_taken.Mine()); }
  bool IsTaken(const SmallPack& pack, uint32_t day) { return m_taken.Mine(day).contains(pack.Id); }
  // On the day on which he has ordered it, which may be over.
  void Sell(const SmallPack& pack, uint32_t day) { Count(pack, m_taken.Mine(day)); }

 private:
  // A player who buys all packs at once has each of them.
  void Count(const SmallPack& taken, std::set<int32_t>& ofThatDay) {
    for (const SmallPack& pack : SmallPacks()) {
      if (pack.Id == taken.Id || (taken.Kind == kAllPacks && pack.Kind == kSinglePack)) ofThatDay.insert(pack.Id);
    }
    // Reports today's packs, even if the pack was counted on an earlier day.
    TellBought();
  }
  void TellBought() {
    stand_in::Tell<net::CSNotifyDailyTehuiActData>(m_server, [&](auto& told) {
      for (int32_t id : m_taken.Mine()) {
        net::CSDailyTehuiActDataEntry& entry =
            *told.DailyTehuiDataList[static_cast<size_t>(told.DailyTehuiDataCnt++)];
        entry.ShopID = id;
        entry.BuyCnt = 1;
      }
    });
  }
  GameServer& m_server;
  OfRun<std::set<int32_t>> m_taken;
};

// Registers each tier for money as goods and connects the adverts. The handlers hold the tier by
// reference, which works because Tiers() lives as long as the program, and share ownership of the
// gifts.
void SellGifts(GameServer& server, std::shared_ptr<Gifts> gifts) {
  for (const GiftTier& tier : Tiers()) {
    if (tier.How != kMoney) continue;
    Sell(server, tier.With,
         {.Price = static_cast<int32_t>(tier.Price),
          .Name = tier.Title,
          .Rewards = [&tier](auto& rewards) { AddRewards(rewards, tier.Rewards); },
          .IsTold = true,
          .Activities = {tier.Activity},
          .OnSoldFor = [gifts, &tier](uint32_t run) { gifts->Sell(tier, run); },
          .IsSoldOut = [gifts, &tier](uint32_t run) { return gifts->HasAll(tier, run); }});
  }
  // Number of the advert and the activity whose gift it gives.
  const std::pair<int32_t, uint32_t> kAdverts[] = {
      {28, kOfADay},        {29, kOfAWeek},      {30, kOfAMonth},      {45, kForNew},       {54, kStarGifts},
      {43, kNewPlantGifts}, {44, kPeakGifts},    {47, kFestivalGifts}, {55, kHuntGifts},    {48, kRaceGifts[0]},
      {49, kRaceGifts[1]},  {50, kRaceGifts[2]}, {52, kRaceGifts[3]},  {56, kRaceGifts[4]}, {57, kRaceGifts[5]}};
  for (const auto& entry : kAdverts) {
    // The activity is copied into the handler, since the array ends with this function.
    server.Of<AdvertGifts>().Give[entry.first] = [gifts, activity = entry.second](auto&, auto& rewards) {
      gifts->GiveForAdvert(activity, rewards);
    };
  }
}
void SellPacks(GameServer& server, std::shared_ptr<DailyPacks> packs) {
  constexpr int32_t kPackAdvert = 42;
  for (const SmallPack& pack : SmallPacks()) {
    // Packs without a price are the free one and the one for an advert; they aren't goods.
    if (pack.Price == 0) continue;
    Sell(server, static_cast<uint32_t>(pack.Id),
         {.Price = pack.Price,
          .Name = pack.Name,
          .Discount = pack.Kind == kAllPacks ? 8.0f : 0.0f,
          .Rewards = [&pack](auto& rewards) { AddRewards(rewards, pack.Rewards); },
          .Activities = {kOfADay},
          .OnSoldFor = [packs, &pack](uint32_t day) { packs->Sell(pack, day); },
          .IsSoldOut = [packs, &pack](uint32_t day) { return packs->IsTaken(pack, day); }});
  }
  server.Of<AdvertGifts>().Give[kPackAdvert] = [packs](const auto& saved, auto& rewards) {
    for (const SmallPack& pack : SmallPacks()) {
      // The first saved value names the pack that the advert was for. If nothing was saved or no
      // pack has that number, nothing is given or counted.
      if (saved.empty() || pack.Id != saved[0]) continue;
      AddRewards(rewards, pack.Rewards);
      packs->CountToday(pack);
    }
  };
}
}  // namespace

void Page_welfare(GameServer& server) {
  constexpr uint32_t kPackActivity = 25, kSomeDays = 7, kMonth = 30;
  // The other gifts open with the festival or the race that they belong to.
  server.OpenActivity(kForNew, kSomeDays);
  for (uint32_t activity : {kPackActivity, kOfAWeek}) server.KeepOpen(activity, [] { return kSomeDays; });
  // The length of a run sets how soon the limits start anew: one day here, seven for the weekly
  // gifts and thirty for the monthly ones.
  server.KeepOpen(kOfADay, [] { return 1u; });
  server.KeepOpen(kOfAMonth, [] { return kMonth; });

  auto gifts = std::make_shared<Gifts>(server);
  auto packs = std::make_shared<DailyPacks>(server);
  SellGifts(server, gifts);
  SellPacks(server, packs);
  for (uint32_t activity : Gifts::Activities()) {
    server.OnRun(activity, [=] { gifts->Enter(activity); });
    // The offers are also sent each day because they can change within a run: the free gift of a
    // run of seven days is held back on the first day and must appear on the second.
    server.EachDay([=] { gifts->Enter(activity); });
  }
  server.EachDay([=] { packs->Enter(); });
  Answer<net::CSLevelLimitGiftBuyReq, net::CSLevelLimitGiftBuyRes>(server, [=](const auto& asked, auto& reply) {
    reply.DangWei = asked.DangWei;
    gifts->Buy(asked, *reply.BootyAwardList);
  });
  // The reply carries no rewards; TakeFree gives them and tells which packs are taken.
  Answer<net::CSAwardDailyTehuiActReq, net::CSAwardDailyTehuiActRes>(
      server, [=](const auto& asked, auto&) { packs->TakeFree(asked.ShopID); });
}

}  // namespace stand_in
