// Prizes on a stream. Each draw costs more tickets, which come with payments, and brings the next big one; the
// activity opens by "openact 171".
#include <map>

#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

#include "proto/floating_cups.h"
#include "proto/result.h"

namespace stand_in {
namespace {
constexpr uint32_t kFloatingCups = 171;
constexpr uint32_t kCupTicket = 3823;
constexpr int32_t kTicketFor = 6;  // money
struct CupPrize {
  uint32_t Type, Id, Count;
  float Rate;
};
constexpr CupPrize kBigCups[] = {
    {kItem, 3908, 2, 12}, {kItem, 3802, 3, 10}, {kDiamonds, 0, 200, 6}, {kItem, 3907, 1, 2}};
constexpr CupPrize kSmallCups[] = {
    {kGold, 0, 500, 20}, {kItem, 3001, 10, 15}, {kItem, 3002, 10, 15}, {kItem, 3003, 2, 10}, {kItem, 3004, 1, 10}};

void TellDrawn(GameServer& server, int32_t drawn) {
  Tell<net::CSNotifyQuShuiActData>(server, [drawn](auto& told) {
    for (told.DrawPrizeCnt = 0; told.DrawPrizeCnt < drawn; ++told.DrawPrizeCnt)
      told.DrawPrizeList[static_cast<size_t>(told.DrawPrizeCnt)]->CellID =
          static_cast<uint32_t>(told.DrawPrizeCnt + 1);
  });
}
void TellPrizes(GameServer& server) {
  Tell<net::CSNotifyQuShuiBigCellCfg>(server, [](auto& told) {
    told.OnceGetItemMoney = kTicketFor;
    for (const CupPrize& prize : kBigCups) {
      auto& cell = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
      cell.BigCellID = static_cast<uint32_t>(told.CfgCnt);
      cell.ShowBootyRatio = prize.Rate;
      AddReward(*cell.BootyAwardList, prize.Type, prize.Id, prize.Count);
    }
  });
  Tell<net::CSNotifyQuShuiSmallCellCfg>(server, [](auto& told) {
    constexpr uint32_t kFirst = 101;
    for (const CupPrize& prize : kSmallCups) {
      auto& cell = *told.CfgList[static_cast<size_t>(told.CfgCnt)];
      cell.SmallCellID = kFirst + static_cast<uint32_t>(told.CfgCnt++);
      cell.ShowBootyRatio = prize.Rate;
      AddReward(*cell.BootyAwardList, prize.Type, prize.Id, prize.Count);
    }
  });
  Tell<net::CSNotifyQuShuiDrawPrizeCfg>(server, [](auto& told) {
    while (told.CfgCnt < static_cast<int32_t>(std::size(kBigCups))) {
      auto& price = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
      price.DrawPrizeCnt = told.CfgCnt;
      price.ExpendItemID = kCupTicket;
      price.ExpendItemCnt = told.CfgCnt;
    }
  });
}
}  // namespace

void Page_floating_cups(GameServer& server) {
  auto drawn = std::make_shared<std::map<uint32_t, int32_t>>();  // by account
  server.OnEnter([&server, drawn] {
    TellPrizes(server);
    TellDrawn(server, (*drawn)[server.Asking()]);
  });
  server.AfterPayment.push_back([&server](int32_t price) {
    if (server.IsOpen(kFloatingCups) && price >= kTicketFor) GiveItems(server, kCupTicket, price / kTicketFor);
  });
  Answer<net::CSQuShuiDrawPrizeReq, net::CSQuShuiDrawPrizeRes>(server, [&server, drawn](const auto&, auto& reply) {
    RefuseUnless(server.IsOpen(kFloatingCups), kIsOver);
    int32_t& mine = (*drawn)[server.Asking()];
    Require(mine < static_cast<int32_t>(std::size(kBigCups)), "nothing is left");
    reply.Result->Ret =
        static_cast<int32_t>(Pay(server, {.Item = kCupTicket, .Items = static_cast<uint32_t>(mine + 1)}));
    if (reply.Result->Ret != 0) return;
    const CupPrize& prize = kBigCups[mine++];
    reply.CellCnt = 1;
    reply.CellList[0] = static_cast<uint32_t>(mine);
    AddReward(*reply.BootyList, prize.Type, prize.Id, prize.Count);
    GiveRewards(server, *reply.BootyList);
    TellDrawn(server, mine);
  });
}

}  // namespace stand_in
