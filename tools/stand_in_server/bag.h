// What players own on the stand-in server, for pages that give, cost or ask for something:
//
//   Pay(server, {.Money = 200, .Item = 3001, .Items = 5});  // refuses whoever has too little
//
// It is always about the player whose request is being answered, or who enters. He hears of all changes himself.
#pragma once

#include <array>
#include <map>
#include <set>
#include <vector>

#include "proto/item.h"
#include "proto/result.h"
#include "tools/stand_in_server/game_server.h"

namespace ResDef {
struct PlayerExpConfig;
}

namespace stand_in {

// Why a payment or a claim fails: texts that the player reads, for several pages.
constexpr uint32_t kNoItems = 20010151, kTooLow = 21001115, kHighest = 21001111, kTakenAlready = 20110004,
                   kNothingDue = 21001122, kIsOver = 20010156, kNotUnlocked = 21001017, kNoneLeft = 21001204,
                   kUsedUp = 21001143, kSoldOut = 21001245, kPackSoldOut = 21001070, kNoneToday = 21001200,
                   kNothingToCompose = 20230018, kNoMoney = 21001047;

// Kinds of rewards (BootyItemType), for several pages. Gold, diamonds and experience have the same numbers as
// currencies (CurrencyType).
constexpr uint32_t kItem = 1, kGold = 2, kDiamonds = 3, kExperience = 4, kOreReward = 6, kWholePlant = 10,
                   kRuneReward = 15, kBeastReward = 20;
constexpr uint32_t kStamina = 1, kScoreOfTeamPass = 14;  // currencies
constexpr uint32_t kStarlight = 3812, kBadge = 3841;     // items that the shops of activities take

struct Reward {
  uint32_t Type, Id, Count;
};

// What a player of that level needs and may have; none, when the tables end below it.
Ptr<const ResDef::PlayerExpConfig> LevelRow(uint32_t level);

uint32_t ItemsOf(GameServer& server, uint32_t itemId);
// A count below 0 takes items away. Raises when there is no such item, or too little of it.
void GiveItems(GameServer& server, uint32_t itemId, int32_t count);
uint32_t MoneyOf(GameServer& server, uint32_t currencyType);
void GiveMoney(GameServer& server, uint32_t currencyType, int32_t count);
void TellMoney(GameServer& server);  // all currencies that don't come with the role itself
// Adds one reward to a list; `type` is a BootyItemType, such as kItem.
void AddReward(net::CSBootyAwardList& list, uint32_t type, uint32_t id, uint32_t count);
// The same for a Reward, or for a prize that has its fields.
void AddReward(net::CSBootyAwardList& list, const auto& prize) {
  AddReward(list, prize.Type, prize.Id, prize.Count);
}
void AddRewards(net::CSBootyAwardList& list, const std::vector<Reward>& rewards);
// Adds the contents of a reward of the tables (BootyConfig).
void AddRewards(net::CSBootyAwardList& list, uint32_t bootyId);
// For claims of several things at once: equal goods are added up.
void AddUpReward(net::CSBootyAwardList& list, uint32_t type, uint32_t id, uint32_t count);
void AddUpRewards(net::CSBootyAwardList& list, uint32_t bootyId);
void AddUpRewards(net::CSBootyAwardList& list, const net::CSBootyAwardList& more);
// Kinds of rewards that lie in no bag, by BootyItemType: whose page has them gives them.
struct OtherRewards {
  std::map<uint32_t, std::function<void(uint32_t id, uint32_t count)>> Give;
};
// Whatever it holds; what the tables don't know is left out.
void GiveRewards(GameServer& server, const net::CSBootyAwardList& rewards);
// For rewards that no reply tells of: the player reads them in the window of rewards.
void GiveAndShow(GameServer& server, const net::CSBootyAwardList& rewards);
// For what a player has earned and not claimed when its time is over: it comes by mail. `of` names where he has
// earned it. False: there is nothing.
bool MailLeft(GameServer& server, const std::string& of, const net::CSBootyAwardList& left);

struct Cost {
  uint32_t MoneyType = kGold;
  uint32_t Money = 0;
  uint32_t Item = 0;
  uint32_t Items = 0;
};
// Takes the whole price, or refuses the request: kNoMoney, kNoItems.
void Pay(GameServer& server, const Cost& cost);
// Takes so many of an item, and diamonds for each one that is missing.
void PayWithDiamonds(GameServer& server, uint32_t item, uint32_t count, uint32_t diamondsEach);
// What something costs for the Nth time, by a ladder of LadderPriceConfig. Raises when there is no such ladder.
Cost LadderPrice(int32_t ladder, int32_t time);

// The bag itself, and the gear that is worn.
class Bag {
 public:
  using Item = Ref<net::CSItemData>;
  static Bag& Of(GameServer& server);
  explicit Bag(GameServer& server);

  uint32_t Count(uint32_t itemId) const;  // without what is worn
  Item Add(uint32_t itemId, uint32_t count);
  Item AddStack(uint32_t itemId, uint32_t count);  // beside other stacks of that kind
  void Take(uint32_t itemId, uint32_t count);
  Item Find(uint32_t gid) const;  // in the bag or worn; null: there is none
  bool IsWorn(const Item& item) const;
  void Remove(Item item);
  void Wear(Item item);  // the piece worn there before goes into the bag, without what it passes on
  void Changed(const Item& item);
  void TellWorn();  // tells the worn gear, and the player's strength with it
  void ForgetChanges() { m_changes.clear(); }

  const std::vector<Item>& Items() const { return m_items; }
  const std::array<Item, 7>& Worn() const { return m_worn; }
  uint32_t Strength() const;  // of the gear that is worn

  std::string Things(bool isWhole);  // CSBagData
  std::string Gear();                // CSEquipData

  // Gems by page, place of the gear and order. They stay in the bag, too.
  std::map<std::array<uint32_t, 3>, uint32_t> Gems;
  int32_t GemPage = 1;
  uint32_t& OreOfToday();  // from what was broken down
  // How much of a currency has come in today; of the team pass's score this week.
  uint32_t& Gained(uint32_t currencyType);

 private:
  GameServer& m_server;
  std::vector<Item> m_items;
  std::array<Item, 7> m_worn;              // by place
  std::map<uint32_t, uint32_t> m_changes;  // the changed items, by number
  bool m_isRestOld = false;                // they are what the message before had no room for, and not new to him
  uint32_t m_lastGid = 1000;
  uint32_t m_oreOfToday = 0, m_oreDay = 0;
  struct Gain {
    uint32_t Since = 0;  // the day or the week
    uint32_t Count = 0;
  };
  std::map<uint32_t, Gain> m_gained;  // by currency
};

}  // namespace stand_in
