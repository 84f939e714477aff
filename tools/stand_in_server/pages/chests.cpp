// Things that are used: chests with a random reward, chests to choose from, and bags of money.
#include "config/rows/goods.h"
#include "config/rows/reward.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item_use.h"
#include "proto/plant_box.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
using Rows = RowList<ResDef::BootyConfig>;

// What it holds for a player of the level that he has.
Rows ContentsOf(const GameServer& server, uint32_t bootyId) {
  Rows rows = BootyConfigMgr::Instance().GetBootyConfigByBootyID(bootyId);
  const int32_t level = server.AskingPlayer().Level;
  std::erase_if(rows, [=](const auto& row) { return level < row->MinLevel || row->MaxLevel < level; });
  return rows;
}

int32_t WeightOf(const Rows& rows) {
  int32_t weight = 0;
  for (const auto& row : rows) weight += row->RandParam;
  return weight;
}

void Add(net::CSBootyAwardList& rewards, const ResDef::BootyConfig& row, uint32_t times) {
  const auto type = static_cast<uint32_t>(row.ItemType), id = static_cast<uint32_t>(row.ItemID);
  for (int32_t i = 0; i < rewards.AwardItemCnt; ++i) {
    net::CSBootyAwardItem& known = *rewards.AwardItem[static_cast<size_t>(i)];
    if (known.AwardItemType != row.ItemType || known.AwardItemID != row.ItemID) continue;
    known.AwardItemCnt += row.ItemCnt * static_cast<int32_t>(times);
    return;
  }
  AddReward(rewards, type, id, static_cast<uint32_t>(row.ItemCnt) * times);
}

// Chests without weights give all that they hold.
void OpenChest(const Rows& rows, uint32_t times, net::CSBootyAwardList& rewards) {
  const int32_t all = WeightOf(rows);
  for (; times > 0; --times) {
    int32_t drawn = all > 0 ? static_cast<int32_t>(Random(static_cast<uint32_t>(all))) : 0;
    for (const auto& row : rows) {
      drawn -= row->RandParam;
      if (all > 0 && drawn >= 0) continue;
      Add(rewards, *row, 1);
      if (all > 0) break;
    }
  }
}

void TakeFromChest(const Rows& rows, const net::CSItemUseReq& asked, net::CSBootyAwardList& rewards) {
  uint32_t picked = 0;
  for (uint32_t i = 0; i + 1 < asked.ParamCnt; i += 2) {
    const auto row =
        std::find_if(rows.begin(), rows.end(), [&](const auto& each) { return each->ItemID == asked.Param[i]; });
    Require(row != rows.end() && asked.Param[i + 1] > 0, "the chest doesn't hold this");
    Add(rewards, **row, static_cast<uint32_t>(asked.Param[i + 1]));
    picked += static_cast<uint32_t>(asked.Param[i + 1]);
  }
  Require(picked == asked.ItemNum, "each chest is worth one pick");
}

void UseItem(GameServer& server, const net::CSItemUseReq& asked, net::CSItemUseRes& reply) {
  const Bag::Item item = Known(Bag::Of(server).Find(asked.ItemGID), "there is no such item");
  const auto goods = Known(ItemTables().GetGoodsConfig(item->ItemID), "this can't be used");
  Require(asked.ItemID == item->ItemID && asked.ItemNum > 0, "another item is meant");
  RefuseUnless(ItemsOf(server, item->ItemID) >= asked.ItemNum, kNoItems);
  const auto param = static_cast<uint32_t>(goods->Func.ArrFuncParam[0]);
  net::CSBootyAwardList& rewards = *reply.BootyAwardList;
  switch (goods->Func.FuncValue) {
    case GOODS_FUNCTYPE_NORMAL_BOX:
    case GOODS_FUNCTYPE_SHOW_BOX: OpenChest(ContentsOf(server, param), asked.ItemNum, rewards); break;
    case GOODS_FUNCTYPE_MULTI_CUSTOM_BOX:
    case GOODS_FUNCTYPE_MULTI_CUSTOM_BOX_NONE_BAG: TakeFromChest(ContentsOf(server, param), asked, rewards); break;
    case GOODS_FUNCTYPE_CURRENCY: {
      const auto money = Known(ItemTables().GetCurrencyTypeCfg(param), "no such currency");
      AddReward(rewards, money->BootyType, 0, static_cast<uint32_t>(goods->Func.ArrFuncParam[1]) * asked.ItemNum);
      break;
    }
    default: Require(false, "this can't be used");
  }
  reply.ItemGID = asked.ItemGID;
  reply.ItemID = asked.ItemID;
  reply.ItemNum = asked.ItemNum;
  GiveItems(server, item->ItemID, -static_cast<int32_t>(asked.ItemNum));
  GiveRewards(server, rewards);
}
}  // namespace

void Page_chests(GameServer& server) {
  Answer<net::CSItemUseReq, net::CSItemUseRes>(
      server, [&](const auto& asked, auto& reply) { UseItem(server, asked, reply); });
  Answer<net::CSGetBootyCfgReq, net::CSGetBootyCfgRes>(server, [&](const auto& asked, auto& reply) {
    for (const auto& row : ContentsOf(server, asked.BootyID)) {
      if (reply.BootyCfgCnt == static_cast<uint32_t>(reply.BootyConfigList.Max())) break;
      net::CSBootyConfigEntry& entry = *reply.BootyConfigList[reply.BootyCfgCnt++];
      entry.BootyID = row->BootyID;
      entry.RandParam = row->RandParam;
      entry.ItemType = row->ItemType;
      entry.ItemID = row->ItemID;
      entry.ItemCnt = row->ItemCnt;
    }
  });
  Answer<net::CSQueryBootyRatioReq, net::CSQueryBootyRatioRes>(server, [&](const auto& asked, auto& reply) {
    const Rows rows = ContentsOf(server, asked.BootyID);
    const auto all = static_cast<float>(std::max(WeightOf(rows), 1));
    for (const auto& row : rows) {
      if (reply.ItemCnt == static_cast<uint32_t>(reply.ItemList.Max())) break;
      net::CSBootyItemRatioEntry& entry = *reply.ItemList[reply.ItemCnt++];
      entry.ItemType = row->ItemType;
      entry.ItemID = row->ItemID;
      entry.Ratio = static_cast<float>(row->RandParam) / all;
    }
  });
}

}  // namespace stand_in
