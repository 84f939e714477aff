// Boxes from which players draw: two with plants, one of them for some days, one with beasts, and one of the shop
// with items. Something rare is sure after some draws; the rest is chance.
#include <algorithm>

#include "config/rows/divine_beast.h"
#include "config/rows/plant.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "proto/item_use.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
constexpr uint32_t kUsual = 1, kLimited = 2, kBeasts = 3,
                   kShop = 4;  // boxes; their pools and looks have the same numbers
constexpr int32_t kBlessing = 20, kSure = 20, kDrawsForBlessing = 5;
constexpr uint32_t kLimitedFunction = 701;
constexpr uint32_t kFreeDrawAgain = 8 * 3600;
constexpr uint32_t kTicketInDiamonds = 20;
constexpr int32_t kUpPlants[] = {111, 112};

constexpr uint32_t TicketOf(uint32_t box) {
  switch (box) {
    case kLimited: return 3802;
    case kBeasts: return 3801;
    case kShop: return 3009;
    default: return 3003;
  }
}

// One thing that a box holds.
struct BoxPrize {
  uint32_t Id;
  int32_t Quality;
  uint32_t Item;  // the item of a plant's pieces; 0: it is no plant
  uint32_t Count = 10;
  float Weight = 0;  // beside the others; 0: by quality
};
// What the shop's box holds, with the odds in percent: the text 20360900 tells them for each quality.
constexpr BoxPrize kShopPrizes[] = {
    {2101, 2, 0, 10, 50}, {3001, 3, 0, 10, 35}, {3801, 4, 0, 2, 12.5f}, {3004, 5, 0, 5, 2.5f}};
// The weight of a prize beside the others.
float WeightOf(const BoxPrize& prize) {
  if (prize.Weight > 0) return prize.Weight;
  return 1.0f / static_cast<float>(prize.Quality * prize.Quality * prize.Quality);
}
std::vector<BoxPrize> PrizesInBox(uint32_t box) {
  if (box == kShop) return {std::begin(kShopPrizes), std::end(kShopPrizes)};
  std::vector<BoxPrize> prizes;
  if (box == kBeasts) {
    for (auto row : ShengWuTables().GetAllBaseConfig()) {
      prizes.push_back({static_cast<uint32_t>(row->ItemID), static_cast<int32_t>(row->Quality), 0});
    }
    return prizes;
  }
  for (auto row : PlantTables().GetAllPlantCfgList()) {
    if (!IsNormal(*row) || row->NotNeedPick != 0) continue;
    prizes.push_back({static_cast<uint32_t>(row->PlantID), static_cast<int32_t>(row->Quality),
                      static_cast<uint32_t>(row->PlantChipId)});
    const bool isLikelier = box == kLimited && std::ranges::count(kUpPlants, row->PlantID) != 0;
    if (isLikelier) prizes.back().Weight = 3 * WeightOf(prizes.back());
  }
  return prizes;
}
float WeightOf(const std::vector<BoxPrize>& prizes) {
  float sum = 0;
  for (const BoxPrize& prize : prizes) sum += WeightOf(prize);
  return sum;
}

struct DrawRecord {
  uint32_t LastFree = 0;
  int32_t Draws = 0;
  int32_t Blessed = 0;  // the plant that the player has chosen
  uint32_t Blessing = 0;
};
struct Draws {
  std::map<uint32_t, DrawRecord> Boxes{{kUsual, {}}, {kLimited, {}}, {kBeasts, {}}, {kShop, {}}};
  std::map<uint32_t, bool> Likes;  // by plant
};

class Summons {
 public:
  explicit Summons(GameServer& server) : m_server(server) {}

  void Enter() {
    TellBoxes();
    TellChances();
    TellWishes();
    TellRecords();
    TellLikes();
  }

  // --- what the boxes hold

  void TellBoxes() {
    stand_in::Tell<net::CSNotifyBuyBoxResourceConfig>(m_server, [](auto& notify) {
      constexpr struct {
        const char *Name, *Picture;
        int32_t Panel, Rule;
      } kLooks[] = {{"植物召唤", "chest_royal", 1, 20430001},
                    {"限时召唤", "hourglass", 4, 20430001},
                    {"神兽召唤", "egg", 5, 20430001},
                    {"黄金宝箱", "chest_gold", 3, 20360900}};
      for (const auto& look : kLooks) {
        net::CSBuyBoxResourceConfigEntry& entry = *notify.ResourceList[static_cast<size_t>(notify.ResourceCnt++)];
        entry.ResourceID = notify.ResourceCnt;
        entry.BoxName = entry.EntranceName = look.Name;
        entry.BoxIcon = entry.EntranceIcon = look.Picture;
        entry.BoxBg = look.Panel == 4 ? "Lights" : "shrine_violet";
        entry.DrawCardPanelType = look.Panel;
        entry.RuleTextID = look.Rule;
      }
    });
    stand_in::Tell<net::CSNotifyBuyBoxConfig>(m_server, [this](auto& notify) {
      for (uint32_t id : {kUsual, kLimited, kBeasts, kShop}) {
        net::CSBuyBoxConfigEntry& box = *notify.BoxList[static_cast<size_t>(notify.BoxCnt++)];
        box.BoxID = box.CardPoolID = box.WishPoolID = box.UPPoolID = box.ResourceID = static_cast<int32_t>(id);
        box.BoxType = id == kUsual ? 2 : 3;
        box.UnlockLv = id == kLimited ? static_cast<int32_t>(m_server.Functions().at(kLimitedFunction)) : 1;
        box.CostItemID = box.TenCostItemID = static_cast<int32_t>(TicketOf(id));
        box.CostItemCnt = 1;
        box.TenCostItemCnt = 10;
        box.CostMoneyType = box.TenCostMoneyType = kDiamonds;
        box.CostMoneyCnt = kTicketInDiamonds;
        box.TenCostMoneyCnt = 10 * kTicketInDiamonds;
        box.FreeRefreshInterval = id == kLimited ? 0 : kFreeDrawAgain;
        box.Replenish = 1;
        box.UnLockWishPlantCnt = kDrawsForBlessing;
        box.UnLockWishBlessPlantCnt = id >= kBeasts ? -1 : kDrawsForBlessing;
        box.BlessingCnt = id >= kBeasts ? 0 : kBlessing;
        if (id == kShop) box.EnsureDesc = "再抽{0}次必得传说奖励";
      }
    });
    stand_in::Tell<net::CSNotifyUpBoxConfig>(m_server, [](auto& notify) {
      notify.UpBoxCnt = 1;
      notify.UpBoxList[0]->UPPoolID = kLimited;
      for (size_t i = 0; i < std::size(kUpPlants); ++i) {
        net::CSUpBoxPlantEntry& plant = *notify.UpBoxList[0]->UPPlantCfgs[i];
        plant.PlantID = static_cast<uint32_t>(kUpPlants[i]);
        plant.DescPosX = i == 0 ? -170.0f : 170.0f;
      }
    });
  }
  void TellChances() {
    stand_in::Tell<net::CSNotifyBuyBoxChanceConfig>(m_server, [](auto& notify) {
      for (uint32_t box : {kUsual, kLimited, kBeasts}) {
        const std::vector<BoxPrize> prizes = PrizesInBox(box);
        for (const BoxPrize& prize : prizes) {
          net::CSBuyBoxChanceEntry& entry = *notify.BoxList[static_cast<size_t>(notify.BoxCnt++)];
          entry.CardPoolID = static_cast<int32_t>(box);
          entry.ShowQuality = static_cast<uint8_t>(prize.Quality);
          entry.ShowID = prize.Id;
          entry.Chance = WeightOf(prize) / WeightOf(prizes);
          entry.CardPoolType = box == kBeasts ? 2 : 1;
        }
      }
    });
  }
  void TellWishes() {
    stand_in::Tell<net::CSNotifyBuyBoxWishConfig>(m_server, [](auto& notify) {
      for (uint32_t box : {kUsual, kLimited}) {
        for (const BoxPrize& prize : PrizesInBox(box)) {
          if (prize.Quality < 4) continue;
          notify.WishList[static_cast<size_t>(notify.WishCnt)]->WishPoolID = static_cast<int32_t>(box);
          notify.WishList[static_cast<size_t>(notify.WishCnt++)]->PlantID = static_cast<int32_t>(prize.Id);
        }
      }
    });
  }
  void TellRecords() {
    stand_in::Tell<net::CSNotifyBuyBoxData>(m_server, [this](auto& notify) {
      for (const auto& [id, record] : Mine().Boxes) {
        net::CSBuyPlantBoxEntry& entry = *notify.BuyBoxDataList[static_cast<size_t>(notify.BuyBoxDataCount++)];
        entry.BoxType = id == kUsual ? 2 : 3;
        entry.BoxID = id;
        entry.IsFree = id != kLimited;
        entry.LastFreeTime = record.LastFree;
        entry.ActivityOpenTime = 1;
        entry.ActivityEndTime = m_server.Monday();
        entry.EnsureCnt = kSure - record.Draws % kSure;
        entry.UpEnsureCnt = entry.EnsureCnt;  // no others are as rare
        entry.WishPlantData->BuyCnt = record.Draws;
        entry.BlessPlantData->BlessPlantID = record.Blessed;
        entry.BlessPlantData->BlessValue = record.Blessing;
      }
    });
  }
  void TellLikes() {
    stand_in::Tell<net::CSNotifyUpPoolLikeData>(m_server, [this](auto& notify) {
      notify.ActType = 30;
      for (int32_t plant : kUpPlants) {
        net::DbCSUpPoolLikeEntry& like = *notify.LikeList[notify.LikeCnt++];
        like.PlantID = plant;
        like.MineLikeCnt = Mine().Likes[static_cast<uint32_t>(plant)];
        like.TotalLikeCnt = 1200 + like.MineLikeCnt;
      }
    });
  }

  // --- drawing

  void Draw(uint32_t box, uint32_t count, net::CSBuyPlantBoxRes& reply) {
    DrawRecord& record = RecordOf(box);
    Require(count == 1 || count == 10, "one or ten");
    const bool isOneFree = box != kLimited && m_server.HasCome(record.LastFree + kFreeDrawAgain);
    if (isOneFree && count == 1) {
      record.LastFree = m_server.Now();
    } else {
      PayWithDiamonds(m_server, TicketOf(box), count, kTicketInDiamonds);
    }
    for (uint32_t i = 0; i < count; ++i) DrawOne(box, record, reply);
    Give(box, count, reply);
  }
  // A draw for an advert is shown like any other, before the rewards that it gives.
  void DrawForAdvert(uint32_t box) {
    net::CSBuyPlantBoxRes drawn;
    drawn.BoxID = box;
    DrawOne(box, RecordOf(box), drawn);
    if (box != kBeasts) m_server.Tell(net::CSBuyPlantBoxRes::kCommand, Packed(drawn));
    Give(box, 1, drawn);
  }
  void Bless(uint32_t box, uint32_t plant) {
    RecordOf(box).Blessed = static_cast<int32_t>(plant);
    TellRecords();
  }
  void TakeBlessing(uint32_t box, net::CSBootyAwardList& rewards) {
    DrawRecord& record = RecordOf(box);
    RefuseUnless(record.Blessed != 0 && record.Blessing >= kBlessing, kNothingDue);
    const std::vector<BoxPrize> prizes = PrizesInBox(box);
    auto blessed = std::find_if(prizes.begin(), prizes.end(), [&](const BoxPrize& prize) {
      return static_cast<int32_t>(prize.Id) == record.Blessed;
    });
    Require(blessed != prizes.end(), "there is no such plant");
    record.Blessing -= kBlessing;
    AddReward(rewards, kWholePlant, blessed->Id, blessed->Count);
    GiveRewards(m_server, rewards);
    TellRecords();
  }
  void Like(uint32_t plant, net::CSBootyAwardList& rewards) {
    RefuseUnless(!std::exchange(Mine().Likes[plant], true), kTakenAlready);
    AddReward(rewards, kDiamonds, 0, 5);
    GiveRewards(m_server, rewards);
    TellLikes();
  }

 private:
  Draws& Mine() {
    const auto [mine, isNew] = m_draws.try_emplace(m_server.Asking());
    for (auto& [box, record] : mine->second.Boxes) {
      if (isNew && m_server.IsFirstDay()) record.LastFree = m_server.Now();
    }
    return mine->second;
  }
  DrawRecord& RecordOf(uint32_t box) { return Known(Mine().Boxes, box, "there is no such box"); }

  void Give(uint32_t box, uint32_t count, net::CSBuyPlantBoxRes& drawn) {
    GiveRewards(m_server, *drawn.BootyList);
    GiveRewards(m_server, *drawn.BuyBoxBootyList);
    if (box == kBeasts) {
      ShowBeasts(drawn);
      for (const auto& hear : m_server.Of<Deeds>().AfterBeasts) hear(count);
    }
    for (int32_t i = 0; i < drawn.BuyBoxPlantCount; ++i) {
      Unlock(static_cast<uint32_t>(drawn.BuyBoxPlantList[static_cast<size_t>(i)]->PlantID));
    }
    for (const auto& hear : m_server.Of<Deeds>().AfterDraw) hear();
    TellRecords();
  }
  void DrawOne(uint32_t box, DrawRecord& record, net::CSBuyPlantBoxRes& reply) {
    ++record.Draws;
    if (box != kBeasts) ++record.Blessing;
    std::vector<BoxPrize> prizes = PrizesInBox(box);
    if (record.Draws % kSure == 0) std::erase_if(prizes, [](const BoxPrize& prize) { return prize.Quality < 5; });
    const float percent = WeightOf(prizes) / 100;
    const BoxPrize& drawn =
        prizes[DrawByOdds(prizes, [&](const BoxPrize& prize) { return WeightOf(prize) / percent; })];
    if (box == kShop) return AddReward(*reply.BuyBoxBootyList, kItem, drawn.Id, drawn.Count);
    net::CSBuyBoxPlantEntry& plant = *reply.BuyBoxPlantList[static_cast<size_t>(reply.BuyBoxPlantCount++)];
    plant.PlantID = static_cast<int32_t>(drawn.Id);
    plant.Count = static_cast<int32_t>(drawn.Count);
    AddPieces(*reply.BootyList, drawn);
  }
  // The game shows beasts as any rewards.
  void ShowBeasts(net::CSBuyPlantBoxRes& reply) {
    stand_in::Tell<net::CSBootyNotifyRes>(m_server,
                                          [&](auto& notify) { std::swap(*notify.BootyList, *reply.BootyList); });
    reply.BuyBoxPlantCount = 0;
  }
  static void AddPieces(net::CSBootyAwardList& rewards, const BoxPrize& prize) {
    const bool isBeast = prize.Item == 0;
    AddReward(rewards, isBeast ? kBeastReward : kItem, isBeast ? prize.Id : prize.Item, prize.Count);
  }
  // Unlocks a plant whose pieces the player has already got.
  void Unlock(uint32_t plant) { m_server.Of<OtherRewards>().Give[kWholePlant](plant, 0); }

  GameServer& m_server;
  std::map<uint32_t, Draws> m_draws;  // by account
};
}  // namespace

void Page_summons(GameServer& server) {
  auto summons = std::make_shared<Summons>(server);
  server.EachDay([=] { summons->Enter(); });
  Answer<net::CSBuyPlantBoxReq, net::CSBuyPlantBoxRes>(server, [=](const auto& asked, auto& reply) {
    reply.BoxID = asked.BoxID;
    summons->Draw(asked.BoxID, asked.BuyCnt, reply);
  });
  constexpr int32_t kForPlant = 13, kForBeast = 51;
  server.Of<AdvertGifts>().Give[kForPlant] = [=](auto&, auto&) { summons->DrawForAdvert(kUsual); };
  server.Of<AdvertGifts>().Give[kForBeast] = [=](auto&, auto&) { summons->DrawForAdvert(kBeasts); };
  Answer<net::CSBuyBoxBlessPlantReq, net::CSBuyBoxBlessPlantRes>(
      server, [=](const auto& asked, auto&) { summons->Bless(asked.BoxID, asked.PlantID); });
  Answer<net::CSBuyBoxAwardBlessPlantReq, net::CSBuyBoxAwardBlessPlantRes>(
      server, [=](const auto& asked, auto& reply) { summons->TakeBlessing(asked.BoxID, *reply.BootyList); });
  Answer<net::CSUpPoolGiveLikeReq, net::CSUpPoolGiveLikeRes>(
      server, [=](const auto& asked, auto& reply) { summons->Like(asked.PlantID, *reply.BootyList); });
}

}  // namespace stand_in
