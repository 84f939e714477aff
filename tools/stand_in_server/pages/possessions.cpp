// The bag itself: what the player is told of it, single items, and lines that fill it.
#include <algorithm>

#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "game/tables/goods_func_type.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item_use.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"

namespace stand_in {
namespace {
using Item = Bag::Item;

Item WornBy(const OtherPlayer& player, uint32_t gid) {
  const auto gear = MakeRef<net::CSEquipData>();
  Dress(*gear, player.Level);
  for (size_t i = 0; i < static_cast<size_t>(gear->EquipCnt); ++i) {
    if (gear->EquipList[i]->ItemGID == gid) return gear->EquipList[i];
  }
  return nullptr;
}

// Gear of all kinds and qualities, and stacks of goods that stay in the bag.
void FillBag(GameServer& server, uint32_t items) {
  Bag& bag = Bag::Of(server);
  const auto& gear = ItemTables().GetDicEquiCfg();
  const auto& goods = ItemTables().GetGoodsAllConfigs();
  for (uint32_t i = 0; bag.Items().size() < items; ++i) {
    if (i % 2 == 0) {
      constexpr int32_t kQualities = 7, kPrefixes = 3;
      Item piece = bag.Add(gear[i / 2 % gear.size()]->ItemID, 1);
      MakeGear(*piece, static_cast<int32_t>(i) / 2 % kQualities + 1, static_cast<int32_t>(i) / 14 % kPrefixes + 1);
    } else if (const auto& kind = goods[i / 2 % goods.size()]; kind->Func.FuncValue != GOODS_FUNCTYPE_DECORATION) {
      bag.AddStack(kind->ItemID, i);
    }
  }
}
}  // namespace

void Page_possessions(GameServer& server) {
  server.AddRolePart(RolePart::Bag, [&](bool isWhole) { return Bag::Of(server).Things(isWhole); });
  server.AddRolePart(RolePart::Equip, [&](bool) { return Bag::Of(server).Gear(); });
  server.AddStrength([&] { return Bag::Of(server).Strength(); });
  server.EachDay([&] {
    TellMoney(server);
    server.TellRolePart(RolePart::Equip);  // the ore from breaking gear down counts anew
  });

  Answer<net::CSItemDetailReq, net::CSItemDetailRes>(server, [&](const auto& asked, auto& reply) {
    const GameServer::Role* owner = server.PlayerWith(asked.RoleID);
    const auto bag = owner ? owner->Of<std::shared_ptr<Bag>>() : nullptr;
    Item item = bag ? bag->Find(asked.ItemGID) : nullptr;
    if (const OtherPlayer* other = FindOtherPlayer(asked.RoleID)) item = WornBy(*other, asked.ItemGID);
    constexpr uint32_t kGone = 20010151;
    RefuseUnless(item != nullptr, kGone);
    item->CopyTo(reply.ItemDetail);
  });
  Answer<net::CSItemDecomposeReq, net::CSItemDecomposeRes>(server, [&](const auto& asked, auto& reply) {
    Item item = Known(Bag::Of(server).Find(static_cast<uint32_t>(asked.ItemGID)), "there is no such item");
    auto goods = Known(ItemTables().GetGoodsConfig(item->ItemID), "this can't be broken down");
    GiveItems(server, item->ItemID, -asked.StackCnt);
    const auto pieces = static_cast<uint32_t>(asked.StackCnt);
    if (auto money = ItemTables().GetCurrencyTypeCfg(goods->DecomposeMoneyType);
        goods->DecomposeMoneyType && money) {
      AddReward(*reply.BootyList, money->BootyType, 0, goods->DecomposeMoneyCnt * pieces);
    } else if (goods->DecomposeItemID != 0) {
      AddReward(*reply.BootyList, kItem, goods->DecomposeItemID, goods->DecomposeItemCnt * pieces);
    }
    GiveRewards(server, *reply.BootyList);
  });

  server.Gm("additem", [&](const GmWords& words) {
    GiveItems(server, NumberIn(words, 0), static_cast<int32_t>(NumberIn(words, 1)));
  });
  server.Gm("addgear", [&](const GmWords& words) {  // a piece, its quality, prefix and stars
    Item piece = Bag::Of(server).Add(NumberIn(words, 0), 1);
    Require(piece->Detail->EquipDetail != nullptr, "this is no gear");
    MakeGear(*piece, static_cast<int32_t>(NumberIn(words, 1)), static_cast<int32_t>(NumberIn(words, 2)));
    piece->Detail->EquipDetail->StarLv = NumberIn(words, 3, 0);
  });
  server.Gm("fillbag", [&](const GmWords& words) {
    constexpr uint32_t kMost = 1024;
    FillBag(server, std::min(NumberIn(words, 0, kMost), kMost));
  });
  server.Gm("steal", [&](const GmWords& words) {  // "steal": the player hears of it when he logs in again
    Bag::Of(server).Take(NumberIn(words, 0), NumberIn(words, 1));
    Bag::Of(server).ForgetChanges();
  });
  server.Gm("gold", [&](const GmWords& words) {  // all that he has from now on
    server.AskingPlayer().Money[kGold] = NumberIn(words, 0);
    server.TellRole();
  });
  server.Gm("addmoney", [&](const GmWords& words) {
    GiveMoney(server, NumberIn(words, 0), static_cast<int32_t>(NumberIn(words, 1)));
  });
}

}  // namespace stand_in
