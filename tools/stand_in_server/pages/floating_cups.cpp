// Prizes on a stream. Each draw costs more tickets, which come with payments, and brings one that is still there,
// by its odds; there are as many draws as big prizes. The activity opens by "openact 171", and "cup 1" lets the
// next draw bring the first prize.
#include <algorithm>
#include <vector>

#include "proto/floating_cups.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kFloatingCups = 171;
constexpr uint32_t kCupTicket = 3823;
// Also told to the client in Enter(), so that the price shown and the tickets given in Paid()
// agree.
constexpr int32_t kTicketFor = 6;  // money
// Cells below this number are big prizes; IsBig() depends on it, and through it the number of
// draws.
constexpr uint32_t kFirstSmall = 101;
struct CupPrize {
  uint32_t Cell, Type, Id, Count;
  float Rate;            // in percent
  int32_t ShowType = 0;  // what floats in the cup: its icon
  constexpr bool IsBig() const { return Cell < kFirstSmall; }
};
constexpr int32_t kPlayerInClothes = 3;
// The rates add up to 100: 30 for the four big prizes and 70 for the five small ones. "cup" counts
// places in this table, not cells, so "cup 5" means cell 101.
constexpr CupPrize kCups[] = {
    {1, kItem, 3908, 2, 12},    {2, kItem, 3802, 10, 10},         {3, kItem, 3111, 1, 6, kPlayerInClothes},
    {4, kItem, 3907, 1, 2},     {kFirstSmall, kGold, 0, 500, 20}, {102, kItem, 3001, 10, 15},
    {103, kItem, 3002, 10, 15}, {104, kItem, 3003, 2, 10},        {105, kItem, 3004, 1, 10}};
// Four at present, so a player spends at most 1 + 2 + 3 + 4 = 10 tickets in a run, and five of the
// nine prizes stay in the stream.
constexpr auto kDraws = std::ranges::count_if(kCups, &CupPrize::IsBig);

class Cups {
 public:
  explicit Cups(GameServer& server)
      : m_server(server), m_drawn(server, kFloatingCups), m_paid(server, kFloatingCups) {}

  // The prizes and prices go out before the drawn cells, which name prizes by number.
  void Enter() {
    stand_in::Tell<net::CSNotifyQuShuiBigCellCfg>(m_server, [](auto& told) {
      told.OnceGetItemMoney = kTicketFor;
      for (const CupPrize& prize : kCups) {
        if (!prize.IsBig()) continue;
        auto& cell = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        cell.BigCellID = prize.Cell;
        Fill(cell, prize);
      }
    });
    stand_in::Tell<net::CSNotifyQuShuiSmallCellCfg>(m_server, [](auto& told) {
      for (const CupPrize& prize : kCups) {
        if (prize.IsBig()) continue;
        auto& cell = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        cell.SmallCellID = prize.Cell;
        Fill(cell, prize);
      }
    });
    stand_in::Tell<net::CSNotifyQuShuiDrawPrizeCfg>(m_server, [](auto& told) {
      while (told.CfgCnt < kDraws) {
        auto& price = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        // The count has already grown here, so the first row says that draw 1 costs 1 ticket.
        // Draw() has to charge by the same rule.
        price.DrawPrizeCnt = told.CfgCnt;
        price.ExpendItemID = kCupTicket;
        price.ExpendItemCnt = told.CfgCnt;
      }
    });
    TellDrawn();
  }
  void Draw(net::CSQuShuiDrawPrizeRes& reply) {
    RefuseUnless(m_server.IsOpen(kFloatingCups), kIsOver);
    std::vector<uint32_t>& drawn = m_drawn.Mine();
    // Checked before paying, so that a fifth draw takes no tickets.
    Require(std::ssize(drawn) < kDraws, "nothing is left");
    // The price follows from what was drawn before: with two cells drawn, the third draw costs 3.
    const auto tickets = static_cast<uint32_t>(drawn.size()) + 1;
    // Paying comes before Next(), so that a player without enough tickets doesn't use up the place
    // set by "cup".
    Pay(m_server, {.Item = kCupTicket, .Items = tickets});
    const CupPrize& prize = kCups[Next()];
    drawn.push_back(prize.Cell);
    reply.CellCnt = 1;
    reply.CellList[0] = prize.Cell;
    AddReward(*reply.BootyList, prize);
    GiveRewards(m_server, *reply.BootyList);
    TellDrawn();
  }
  // Small payments add up to a ticket, too.
  void Paid(int32_t price) {
    if (!m_server.IsOpen(kFloatingCups)) return;
    // Tickets are the difference between two totals, which keeps the remainder for later. Who had
    // paid 4 and now pays 9 goes from 0 to 13 / 6 = 2, gets two tickets, and has 1 left over
    // towards the next.
    const int32_t before = m_paid.Mine() / kTicketFor;
    const int32_t tickets = (m_paid.Mine() += price) / kTicketFor - before;
    net::CSBootyAwardList gift;
    AddReward(gift, kItem, kCupTicket, static_cast<uint32_t>(tickets));
    if (tickets > 0) GiveAndShow(m_server, gift);
  }
  void DrawNext(uint32_t place) { m_next = place; }

 private:
  // Gives an index into kCups. A place set by "cup" counts from 1 and holds for one draw, as the
  // exchange sets it back to 0.
  size_t Next() {
    if (m_next != 0) return std::exchange(m_next, 0) - 1;
    // A drawn cell weighs 0 and so can't come again, while the rest keep their weights. Once cell
    // 1 is gone, cell 101 comes in 20 of 88 cases instead of 20 of 100.
    return DrawByOdds(kCups, [this](const CupPrize& prize) {
      return std::ranges::count(m_drawn.Mine(), prize.Cell) != 0 ? 0 : prize.Rate;
    });
  }
  static void Fill(auto& cell, const CupPrize& prize) {
    cell.ShowBootyRatio = prize.Rate;
    cell.ShowType = prize.ShowType;
    AddReward(*cell.BootyAwardList, prize);
  }
  void TellDrawn() {
    stand_in::Tell<net::CSNotifyQuShuiActData>(m_server, [this](auto& told) {
      for (uint32_t cell : m_drawn.Mine())
        told.DrawPrizeList[static_cast<size_t>(told.DrawPrizeCnt++)]->CellID = cell;
    });
  }

  GameServer& m_server;
  // Shared by all players: whoever draws next gets it.
  uint32_t m_next = 0;                   // the next prize; 0: chance decides
  OfRun<std::vector<uint32_t>> m_drawn;  // cells
  OfRun<int32_t> m_paid;
};
}  // namespace

void Page_floating_cups(GameServer& server) {
  auto cups = std::make_shared<Cups>(server);
  server.EachRun(kFloatingCups, [cups] { cups->Enter(); });
  server.Of<Deeds>().AfterPayment.push_back([cups](int32_t price) { cups->Paid(price); });
  Answer<net::CSQuShuiDrawPrizeReq, net::CSQuShuiDrawPrizeRes>(
      server, [cups](const auto&, auto& reply) { cups->Draw(reply); });
  server.Gm("cup", [cups](const GmWords& words) {
    const uint32_t place = NumberIn(words, 0);
    // 0 passes, too, and leaves the next draw to chance again.
    Require(place <= std::size(kCups), "there are nine cups");
    cups->DrawNext(place);
  });
}

}  // namespace stand_in
