// A league's tasks, and the store where its members lower the price. The line "cut" lets somebody else do so, and
// "uncut" begins the day of the store anew.
#include <algorithm>

#include "config/rows/league.h"
#include "game/tables/league_config_mgr.h"
#include "proto/chat.h"
#include "proto/plant.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/leagues.h"
#include "tools/stand_in_server/other_players.h"

namespace stand_in {
namespace {
class LeagueShops {
 public:
  explicit LeagueShops(GameServer& server) : m_server(server), m_leagues(Leagues::Of(server)) {}

  // --- Tasks
  // What members do elsewhere counts, too.
  void Count(Leagues::Task task, int32_t steps = 1) {
    if (!m_leagues.Own()) return;
    m_leagues.Finish(task, steps);
    m_leagues.TellRole();
  }
  void Claim(int32_t id, net::CSBootyAwardList& rewards) {
    const int32_t active = Leagues::TakeTasks(m_leagues.Mine(), id, rewards);
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    if (m_leagues.Own()) m_leagues.OwnEntry().WeekActive += static_cast<uint32_t>(active);
    GiveRewards(m_server, rewards);
    m_leagues.TellRole();
    m_leagues.TellChanges();
  }
  void OpenBoxes(net::CSBootyAwardList& rewards) {
    Leagues::OpenTaskBoxes(m_leagues.Mine(), rewards);
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    GiveRewards(m_server, rewards);
    m_leagues.TellRole();
  }

  // --- The store
  void LowerPrice(uint64_t role, const std::string& name) {
    League& league = m_leagues.Need();
    const net::LeagueDiscountStoreData& store = *league.Discounts->LeagueDiscountStoreData;
    // Somebody else may have been quicker, or the answer to his first request late.
    RefuseUnless(store.DiscountRecordNum < static_cast<int32_t>(store.MaxDiscountCnt), kNoneToday);
    for (int32_t i = 0; i < store.DiscountRecordNum; ++i)
      RefuseUnless(store.DiscountRecordList[static_cast<size_t>(i)]->RoleID != role, kNoneToday);
    league.LowerPrice(role, name, m_server.Now());
    m_leagues.TellChanges();
  }
  void Buy(net::CSBootyAwardList& rewards) {
    Leagues::Role& me = m_leagues.Mine();
    net::LeagueDiscountStoreData& store = *m_leagues.Need().Discounts->LeagueDiscountStoreData;
    const auto gift =
        Known(LeagueTables().GetLeagueDiscountStoreConfig(store.DiscountGiftID), "there is no such gift");
    RefuseUnless(m_server.Now() - me.BuyDiscountGiftTime >= kDay, kTakenAlready);
    int32_t price = gift->CurrencyNum;
    for (int32_t i = 0; i < store.DiscountRecordNum; ++i)
      price -= store.DiscountRecordList[static_cast<size_t>(i)]->DiscountMoney;
    price = std::max(price, gift->MinCurrencyNum);
    Pay(m_server, {gift->CurrencyType, static_cast<uint32_t>(price)});
    me.BuyDiscountGiftTime = m_server.Now();
    me.DiscountGiftCD = m_server.Now() + kDay;
    AddRewards(rewards, gift->BootyID);
    GiveRewards(m_server, rewards);
    m_leagues.TellRole();
  }

 private:
  GameServer& m_server;
  Leagues& m_leagues;
};
}  // namespace

void Page_league_shops(GameServer& server) {
  const auto shops = std::make_shared<LeagueShops>(server);
  server.Of<Deeds>().AfterWaves.push_back([=](int32_t waves) { shops->Count(Leagues::kEndWaves, waves); });
  server.Of<Deeds>().AfterGifts.push_back([=](int32_t friends) { shops->Count(Leagues::kGiveStamina, friends); });
  server.After(net::CSPlantUpLevelReq::kCommand, [=](const Packet& request) {
    shops->Count(Leagues::kRaisePlants, Unpacked<net::CSPlantUpLevelReq>(request)->UpCnt);
  });
  server.After(net::CSChatSpeakReq::kCommand, [=](const Packet& request) {
    constexpr auto kLeague = static_cast<uint8_t>(net::CS_CHAT_TYPE::CS_CHAT_LEAGUE);
    if (Unpacked<net::CSChatSpeakReq>(request)->ChatType == kLeague) shops->Count(Leagues::kChat);
  });
  server.Gm("cut", [=](const GmWords&) {
    static uint64_t somebody = kFirstMember + 1000;  // who hasn't done so yet
    shops->LowerPrice(++somebody, "Moss");
  });
  server.Gm("uncut", [&server](const GmWords&) {
    Leagues::Of(server).Need().LowerPriceByMembers(server);
    Leagues::Of(server).TellChanges();
  });

  Answer<net::CSLeagueTaskAwardReq, net::CSLeagueTaskAwardRes>(
      server, [=](const auto& asked, auto& reply) { shops->Claim(asked.TaskID, *reply.BootyAwardList); });
  Answer<net::CSLeagueTaskActiveAwardReq, net::CSLeagueTaskActiveAwardRes>(
      server, [=](const auto&, auto& reply) { shops->OpenBoxes(*reply.BootyAwardList); });
  Answer<net::CSLeagueDiscountStoreDiscountReq, net::CSLeagueDiscountStoreDiscountRes>(
      server, [=, &server](const auto&, auto&) {
        shops->LowerPrice(server.AskingRole(), server.AskingPlayer().Name);
        shops->Count(Leagues::kLowerPrice);
      });
  Answer<net::CSLeagueDiscountStoreBuyReq, net::CSLeagueDiscountStoreBuyRes>(
      server, [=](const auto&, auto& reply) { shops->Buy(*reply.BootyAwardList); });
}

}  // namespace stand_in
