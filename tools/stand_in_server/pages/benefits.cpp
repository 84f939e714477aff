// Month cards, VIP levels, and the privileges that come with both. The lines "monthcard 2" and "vip 3" stand for
// what players would pay for.
#include "proto/battle_player.h"
#include "proto/login_award.h"
#include "proto/result.h"
#include "proto/role_data.h"
#include "proto/vip.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/privileges.h"

namespace stand_in {
namespace {
constexpr uint32_t kMonthCards = 116;
constexpr uint32_t kMonthCardGoods[] = {2611, 2612};  // the goods of the normal card and of the other one
constexpr uint32_t kNormalCard = 1, kLuxuryCard = 2;
constexpr uint32_t kCardDays = 30;
constexpr uint32_t kScore = 9;  // a reward
constexpr uint32_t kScoreMoney = 6, kScoreOfACard = 60;
constexpr uint32_t kOfBattles = 0;  // no privilege: battles see the card itself
constexpr uint32_t kHighestVip = 5;

struct Customer {
  std::map<uint32_t, net::CSMonthCardDataEntry> Cards{};
  uint32_t RewardedScore = 0;
  uint32_t Vip = 0;
};
const std::pair<uint32_t, uint32_t> kScores[] = {
    {50, 100}, {100, 200}, {200, 500}, {400, 1000}};  // the score, and the diamonds for it

class Benefits {
 public:
  explicit Benefits(GameServer& server) : m_server(server) {}

  void Enter() {
    TellCardConfig();
    TellCards();
    TellVipConfig();
    TellVip();
  }
  void Buy(uint32_t type) {
    Require(type == kNormalCard || type == kLuxuryCard, "there is no such card");
    net::CSMonthCardDataEntry& card = Mine().Cards[type];
    card.Type = type;
    card.BuyTime = m_server.Now();
    card.EndTime =
        static_cast<int32_t>(std::max(m_server.Now(), static_cast<uint32_t>(card.EndTime)) + kCardDays * kDay);
    net::CSBootyAwardList rewards;
    FillDirect(rewards);
    GiveAndShow(m_server, rewards);
    TellCards();
  }
  void TakeToday(uint32_t type, net::CSBootyAwardList& rewards) {
    Require(IsHeld(type), "this card isn't held");
    net::CSMonthCardDataEntry& card = Mine().Cards[type];
    RefuseUnless(GameServer::DayOf(card.RecvTime) != m_server.Today(), kTakenAlready);
    card.RecvTime = m_server.Now();
    FillDaily(rewards, type);
    GiveRewards(m_server, rewards);
    TellCards();
  }
  void TakeScores(net::CSBootyAwardList& rewards) {
    const uint32_t score = MoneyOf(m_server, kScoreMoney);
    for (auto [mark, diamonds] : kScores) {
      if (mark <= Mine().RewardedScore || score < mark) continue;
      AddReward(rewards, kDiamonds, 0, diamonds);
      Mine().RewardedScore = mark;
    }
    Require(rewards.AwardItemCnt > 0, "there is nothing to take yet");
    GiveRewards(m_server, rewards);
    TellCards();
  }
  void BringCards(net::CSBattlePlayerBaseData& fighter) {
    for (uint32_t type : {kNormalCard, kLuxuryCard}) {
      if (!IsHeld(type)) continue;
      fighter.YueKaList[static_cast<size_t>(fighter.YueKaCount++)]->YueKaType = static_cast<int32_t>(type);
    }
  }
  void SetVip(uint32_t level) {
    Mine().Vip = std::min(level, kHighestVip);
    TellVip();
  }

 private:
  Customer& Mine() { return m_customers[m_server.Asking()]; }
  bool IsHeld(uint32_t type) {
    const auto card = Mine().Cards.find(type);
    return card != Mine().Cards.end() && static_cast<uint32_t>(card->second.EndTime) > m_server.Now();
  }
  static void FillDirect(net::CSBootyAwardList& list) {
    AddReward(list, kDiamonds, 0, 300);
    AddReward(list, kScore, 0, kScoreOfACard);
  }
  static void FillDaily(net::CSBootyAwardList& list, uint32_t type) {
    AddReward(list, kDiamonds, 0, type == kNormalCard ? 50 : 100);
    if (type == kLuxuryCard) AddReward(list, kGold, 0, 1000);
  }

  void TellCardConfig() {
    stand_in::Tell<net::CSNotifyMonthCardCfg>(m_server, [](auto& told) {
      for (uint32_t type : {kNormalCard, kLuxuryCard}) {
        net::CSMonthCardCfgEntry& card = *told.CardList[static_cast<size_t>(told.CardCnt++)];
        card.Type = type;
        card.Days = kCardDays;
        card.GoodsID = kMonthCardGoods[type - kNormalCard];
        FillDirect(*card.DirectBootyList);
        FillDaily(*card.DailyBootyList, type);
        auto add = [&](uint32_t privilege, float value, const char* text) {
          net::CSPrivilegeCfgEntry& entry = *card.PrivilegeList[static_cast<size_t>(card.PrivilegeCnt++)];
          entry.Type = privilege;
          entry.Param = value;
          entry.Text = text;
        };
        if (type == kNormalCard) {
          add(kFasterBattles, 3, "解锁三倍战斗速度");
        } else {
          add(kMoreStamina, 20, "体力上限提高20点");
          add(kLongerTours, 50, "巡逻时间延长50%");
          add(kQuickTours, 1, "快速巡逻不限次数");
          add(kOfBattles, 1, "每场战斗免费许愿一次，胜利后再留一株植物");
        }
        add(0, kScoreOfACard, "每次购买，月卡积分+60");
      }
      for (auto [mark, diamonds] : kScores) {
        net::CSMonthCardScoreCfgEntry& score = *told.ScoreCfgList[static_cast<size_t>(told.ScoreCfgCnt++)];
        score.Score = mark;
        AddReward(*score.BootyList, kDiamonds, 0, diamonds);
      }
    });
  }
  void TellCards() {
    stand_in::Tell<net::CSNotifyMonthCardData>(m_server, [&](auto& told) {
      for (const auto& [type, card] : Mine().Cards) {
        told.MonthCardList.Set(static_cast<size_t>(told.MonthCardCnt++), MakeRef<net::CSMonthCardDataEntry>(card));
      }
      told.RecvMaxScore = static_cast<int32_t>(Mine().RewardedScore);
    });
    std::map<uint32_t, uint32_t>& mine = m_server.AskingPlayer().Of<Privileges>().All;
    mine.clear();
    if (IsHeld(kNormalCard)) mine[kFasterBattles] = 3;
    if (IsHeld(kLuxuryCard)) mine.insert({{kMoreStamina, 20}, {kLongerTours, 50}, {kQuickTours, 1}});
    stand_in::Tell<net::CSNotifyPrivilegeData>(m_server, [&](auto& told) {
      for (auto [type, value] : mine) {
        told.PrivilegeList[told.PrivilegeCnt]->PrivilegeType = static_cast<uint8_t>(type);
        told.PrivilegeList[told.PrivilegeCnt++]->Val = value;
      }
    });
  }

  void TellVipConfig() {
    stand_in::Tell<net::CSNotifyVipCfg>(m_server, [](auto& told) {
      for (uint32_t level = 0; level <= kHighestVip; ++level) {
        net::CSVipLevelCfgEntry& entry = *told.LevelCfgList[told.LevelCfgCnt++];
        entry.VipLevel = level;
        entry.NeedScore = level * 100;
        entry.MaxStmaAdd = level * 10;
        entry.DailyStmaBuyCnt = 2 + level;
        entry.ShopRefreshCnt = 3 + level;
      }
    });
  }
  void TellVip() {
    stand_in::Tell<net::CSNotifyVipData>(m_server, [&](auto& told) {
      told.VipLevel = Mine().Vip;
      told.VipScore = Mine().Vip * 100;
    });
  }

  GameServer& m_server;
  std::map<uint32_t, Customer> m_customers;  // by account
};
}  // namespace

void Page_benefits(GameServer& server) {
  auto benefits = std::make_shared<Benefits>(server);
  server.OpenActivity(kMonthCards);
  Sell(server, kMonthCardGoods[0], {.Price = 30, .Name = "月卡", .OnSold = [=] { benefits->Buy(kNormalCard); }});
  Sell(server, kMonthCardGoods[1],
       {.Price = 68, .Name = "至尊月卡", .OnSold = [=] { benefits->Buy(kLuxuryCard); }});
  server.EachDay([=] { benefits->Enter(); });
  AddToBattle(server, [=](auto& fighter) { benefits->BringCards(fighter); });
  Answer<net::CSRecvMonthCardAwardReq, net::CSRecvMonthCardAwardRes>(
      server, [=](const auto& asked, auto& reply) { benefits->TakeToday(asked.Type, *reply.BootyList); });
  Answer<net::CSRecvMonthCardScoreReq, net::CSRecvMonthCardScoreRes>(
      server, [=](const auto&, auto& reply) { benefits->TakeScores(*reply.BootyList); });
  server.Gm("monthcard", [=](const GmWords& words) { benefits->Buy(NumberIn(words, 0)); });
  server.Gm("vip", [=](const GmWords& words) { benefits->SetVip(NumberIn(words, 0)); });
}

}  // namespace stand_in
