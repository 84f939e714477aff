// The bag, gear, stones and gems: what each request changes, and what it costs by the tables.
#include <random>

#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "proto/equip.h"
#include "proto/gem.h"
#include "proto/item_use.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
using Item = Bag::Item;
using ResDef::EquipConfig;

constexpr uint32_t kOre = 5, kOreReward = 6;
// Why not: texts that the player reads.
constexpr uint32_t kHighestLevel = 20360063, kHighestQuality = 20360072, kHighestStar = 20720001;
constexpr uint32_t kNothingToCompose = 20230018, kGemDoesntFit = 20360074;

ItemConfigMgr& Tables() { return ItemConfigMgr::Instance(); }

uint32_t Random(uint32_t below) {
  static std::mt19937 random;
  return static_cast<uint32_t>(random() % below);
}

template <class T>
T Known(T row, const char* what) {
  Require(row != nullptr, what);
  return row;
}

Item GearOf(GameServer& server, uint32_t gid) {
  Item item = Bag::Of(server).Find(gid);
  Require(item && item->Detail->EquipDetail, "there is no such piece");
  return item;
}
const EquipConfig& RowOf(const Item& item) { return *Known(Tables().GetEquipCfg(item->ItemID), "no such gear"); }

// --- gear

uint32_t Wear(GameServer& server, const Item& item) {
  Require(!Bag::Of(server).IsWorn(item), "it is worn already");
  if (RowOf(item).WearMinLv > server.AskingPlayer().Level) return kTooLow;
  Bag::Of(server).Wear(item);
  return 0;
}

void WearTheBest(GameServer& server, net::CSOneClickWearEquipRes& reply) {
  Bag& bag = Bag::Of(server);
  for (size_t place = 1; place < bag.Worn().size(); ++place) {
    const Item& worn = bag.Worn()[place];
    Item best = worn;
    for (const Item& item : bag.Items()) {
      if (!item->Detail->EquipDetail || static_cast<size_t>(RowOf(item).Type) != place) continue;
      bool canWear = RowOf(item).WearMinLv <= server.AskingPlayer().Level;
      if (canWear && (!best || StrengthOf(*item) > StrengthOf(*best))) best = item;
    }
    if (best == worn) continue;
    reply.WearEquipList[reply.WearEquipCount++]->ItemGID = best->ItemGID;
    bag.Wear(best);
  }
}

uint32_t RaiseLevel(GameServer& server, const Item& item) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  const EquipConfig& equip = RowOf(item);
  auto most =
      Tables().GetEquipMaxUpLevelConfig(static_cast<uint32_t>(equip.PinJie), static_cast<uint32_t>(gear.Quality));
  auto row = Tables().GetEquipUpLevelCfg(static_cast<uint32_t>(equip.Type), gear.Level);
  if (!most || !row || gear.Level >= most->MaxLevel) return kHighestLevel;
  uint32_t why = Pay(server, {static_cast<uint32_t>(row->MoneyType), static_cast<uint32_t>(row->MoneyNum),
                              static_cast<uint32_t>(row->ItemID), static_cast<uint32_t>(row->ItemNum)});
  if (why != 0) return why;
  ++gear.Level;
  Bag::Of(server).Changed(item);
  return 0;
}

// As many as its quality has, of those that its grade may get.
Ref<net::CSExtraAttrData> NewExtras(const Item& item) {
  const net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  auto extras = MakeRef<net::CSExtraAttrData>();
  auto prefix =
      Tables().GetEquipPrefixParamCfg(static_cast<uint32_t>(gear.Quality), static_cast<uint32_t>(gear.Prefix));
  const auto& all = Tables().GetExtraAttrCfgList(RowOf(item).ExtraAttrLibID);
  for (int32_t i = 0; prefix && !all.empty() && i < prefix->ExtraAttrNum; ++i) {
    const ResDef::ResZhaoShiAttrImpactData& from = all[Random(static_cast<uint32_t>(all.size()))]->ImpactData;
    net::CSExtraAttrEntry& extra = *extras->ExtraAttrList[extras->ExtraAttrCount++];
    extra.AttrID = static_cast<uint8_t>(from.DataType);
    extra.AddType = from.AddType;
    extra.AttrValue = from.Value * static_cast<float>(1 + Random(3));
  }
  return extras;
}

Ptr<const ResDef::EquipReforgeConfig> ReforgeRow(const Item& item, uint32_t quality, uint32_t prefix) {
  return Tables().GetEquipReforgeCfg(static_cast<uint32_t>(RowOf(item).PinJie), quality, prefix);
}

uint32_t Reforge(GameServer& server, const Item& item) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  auto quality = static_cast<uint32_t>(gear.Quality), prefix = static_cast<uint32_t>(gear.Prefix);
  auto row = Known(ReforgeRow(item, quality, prefix), "no such quality");
  bool hasPrefix = ReforgeRow(item, quality, prefix + 1) != nullptr;
  if (!hasPrefix && !ReforgeRow(item, quality + 1, 1)) return kHighestQuality;
  if (row->MinPlayerLv > server.AskingPlayer().Level) return kTooLow;
  Cost cost{static_cast<uint32_t>(row->MoneyType), static_cast<uint32_t>(row->MoneyNum)};
  if (uint32_t why = Pay(server, cost)) return why;
  gear.Prefix = hasPrefix ? gear.Prefix + 1 : 1;
  gear.Quality += !hasPrefix;
  gear.ReforgeUseQiHun += row->MoneyNum;
  gear.ExtraAttrData = NewExtras(item);
  Bag::Of(server).Changed(item);
  return 0;
}

// One try; full wishes always come true.
uint32_t AddStar(GameServer& server, const Item& item, uint32_t material) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  auto next = Tables().GetEquipUpStarLvConfig(RowOf(item).Type, gear.StarLv + 1);
  if (!next) return kHighestStar;
  if (next->MinPlayerLv > server.AskingPlayer().Level) return kTooLow;
  const auto& costs = next->EquipUpStarCostList;
  auto cost = std::find_if(costs.begin(), costs.end(), [&](auto& each) { return each.ItemID == material; });
  Require(material != 0 && cost != costs.end(), "another material is needed");
  if (uint32_t why = Pay(server, {next->CostMoneyType, next->CostMoneyCnt, cost->ItemID, cost->ItemCnt}))
    return why;
  constexpr uint32_t kAlways = 10000;
  gear.WishVal += cost->WishVal;
  if (Random(kAlways) < cost->SuccRate || gear.WishVal >= next->FullWishVal) {
    ++gear.StarLv;
    gear.WishVal = 0;
  }
  Bag::Of(server).Changed(item);
  return 0;
}

void BreakDown(GameServer& server, const net::CSEquipDecomposeReq& asked, net::CSEquipDecomposeRes& reply) {
  Bag& bag = Bag::Of(server);
  constexpr float kBack = 0.8f;  // of what reforging has cost
  uint32_t ore = 0;
  for (int32_t i = 0; i < asked.EquipCnt; ++i) {
    Item item = GearOf(server, asked.EquipList[i]);
    Require(!bag.IsWorn(item), "it is worn");
    const net::CSEquipDetail& gear = *item->Detail->EquipDetail;
    auto row = ReforgeRow(item, static_cast<uint32_t>(gear.Quality), static_cast<uint32_t>(gear.Prefix));
    ore += static_cast<uint32_t>(row ? row->DecomposeMoneyNum : 0);
    ore += static_cast<uint32_t>(kBack * static_cast<float>(gear.ReforgeUseQiHun));
    for (int32_t k = 0; k < gear.StoneCnt; ++k) bag.Add(gear.EquipHoleStone[k]->StoneID, 1);
    bag.Remove(item);
    reply.EquipList[reply.EquipCnt++] = item->ItemGID;
  }
  bag.OreOfToday += ore;
  server.TellRolePart(RolePart::Equip);
  GiveMoney(server, kOre, static_cast<int32_t>(ore));
  AddReward(*reply.BootyList, kOreReward, 0, ore);
}

// --- stones in the holes of gear

Ref<net::CSEquipHoleStone> StoneIn(const net::CSEquipDetail& gear, uint32_t hole) {
  for (int32_t i = 0; i < gear.StoneCnt; ++i) {
    if (gear.EquipHoleStone[i]->HoleID == hole) return gear.EquipHoleStone[i];
  }
  return nullptr;
}

void SetStone(GameServer& server, const Item& item, uint32_t hole, uint32_t stoneGid) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  Item stone = Known(Bag::Of(server).Find(stoneGid), "there is no such stone");
  auto row = Known(Tables().GetStoneConfig(stone->ItemID), "this is no stone");
  const auto& holes = RowOf(item).OpenHoleList;
  bool fits = hole - 1 < static_cast<uint32_t>(holes.Count()) && holes[hole - 1].StoneType == row->Type &&
              static_cast<uint32_t>(holes[hole - 1].OpenLevel) <= gear.StarLv;
  Require(fits, "the hole is closed or for other stones");
  uint32_t id = stone->ItemID;
  GiveItems(server, id, -1);
  Ref<net::CSEquipHoleStone> place = StoneIn(gear, hole);
  if (place) GiveItems(server, place->StoneID, 1);
  if (!place) place = gear.EquipHoleStone[gear.StoneCnt++];
  place->HoleID = static_cast<uint8_t>(hole);
  place->StoneID = id;
  Bag::Of(server).Changed(item);
}

void TakeStone(GameServer& server, const Item& item, uint32_t hole) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  Ref<net::CSEquipHoleStone> place = Known(StoneIn(gear, hole), "the hole is empty");
  GiveItems(server, place->StoneID, 1);
  gear.EquipHoleStone[--gear.StoneCnt]->CopyTo(place);
  Bag::Of(server).Changed(item);
}

uint32_t RaiseStone(GameServer& server, const Item& item, uint32_t hole) {
  Ref<net::CSEquipHoleStone> place = Known(StoneIn(*item->Detail->EquipDetail, hole), "the hole is empty");
  auto row = Tables().GetItemComposCfg(place->StoneID);
  if (!row) return kNothingToCompose;
  if (uint32_t why = Pay(server, {.Item = place->StoneID, .Items = row->SrcItemCount - 1})) return why;
  place->StoneID = row->DstItemID;
  Bag::Of(server).Changed(item);
  return 0;
}

uint32_t Compose(GameServer& server, const net::CSItemAutoComposeReq& asked, net::CSBootyAwardList& made) {
  for (int32_t i = 0; i < asked.ItemCnt; ++i) {
    auto row = Tables().GetItemComposCfg(static_cast<uint32_t>(asked.ItemIDList[i]));
    uint32_t count = row ? ItemsOf(server, row->SrcItemID) / row->SrcItemCount : 0;
    if (count == 0) continue;
    GiveItems(server, row->SrcItemID, -static_cast<int32_t>(count * row->SrcItemCount));
    GiveItems(server, row->DstItemID, static_cast<int32_t>(count));
    AddReward(made, 1, row->DstItemID, count);
  }
  return made.AwardItemCnt == 0 ? kNothingToCompose : 0;
}

// --- gems in their pages

uint32_t Inlay(GameServer& server, const net::CSGemInlayReq& asked) {
  constexpr uint32_t kPages = 3, kPlaces = 6, kOrders = 5;
  Require(asked.Page - 1 < kPages && asked.Part - 1 < kPlaces && asked.OrderID - 1 < kOrders, "no such place");
  auto gem = Known(Tables().GetGemBaseConfig(static_cast<int32_t>(asked.ItemID)), "this is no gem");
  Require(ItemsOf(server, asked.ItemID) > 0, "there is no such gem");
  auto& gems = Bag::Of(server).Gems;
  for (auto [at, id] : gems) {
    bool isBeside = at[0] == asked.Page && at[1] == asked.Part && at[2] != asked.OrderID;
    if (isBeside && Tables().GetGemBaseConfigSkillType(static_cast<int32_t>(id)) == gem->GemType)
      return kGemDoesntFit;
  }
  if (static_cast<uint32_t>(gem->BindPart) != asked.Part) return kGemDoesntFit;
  gems[{asked.Page, asked.Part, asked.OrderID}] = asked.ItemID;
  server.TellRolePart(RolePart::Equip);
  return 0;
}

// Another one of the same quality.
uint32_t Roll(GameServer& server, const net::CSGemRollReq& asked, net::CSItemData& made) {
  auto row = Tables().GetGemRollConfigByItemId(asked.ItemID);
  Require(row && row->CanRoll == 1 && ItemsOf(server, asked.ItemID) > 0, "this can't be rolled");
  std::vector<uint32_t> others;
  for (auto gem : Tables().GetDicGemCfg()) {
    if (gem->Quality == row->Quality) others.push_back(static_cast<uint32_t>(gem->ItemID));
  }
  if (uint32_t why = Pay(server, {.Item = static_cast<uint32_t>(row->CostItemID),
                                  .Items = static_cast<uint32_t>(row->CostItemNum)}))
    return why;
  Bag& bag = Bag::Of(server);
  if (bag.Gems.erase({asked.Page, asked.Part, asked.OrderID}) > 0) server.TellRolePart(RolePart::Equip);
  GiveItems(server, asked.ItemID, -1);
  made.ItemID = others[Random(static_cast<uint32_t>(others.size()))];
  made.ItemGID = bag.Add(made.ItemID, 1)->ItemGID;
  made.StackCnt = 1;
  made.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_GEM);
  made.Detail->GemDetail = MakeRef<net::CSGemDetail>();
  return 0;
}

void AnswerAboutGear(GameServer& server) {
  Answer<net::CSEquipItemAllReadReq, net::CSEquipItemAllReadRes>(server, [&](const auto&, auto&) {
    for (const Item& item : Bag::Of(server).Items()) {
      if (item->Detail->EquipDetail) item->Detail->EquipDetail->IsNew = 0;
    }
  });
  Answer<net::CSWearEquipReq, net::CSWearEquipRes>(server, [&](const auto& asked, auto& reply) {
    reply.ItemGID = asked.ItemGID;
    reply.Result->Ret = Wear(server, GearOf(server, asked.ItemGID));
  });
  Answer<net::CSOneClickWearEquipReq, net::CSOneClickWearEquipRes>(
      server, [&](const auto&, auto& reply) { WearTheBest(server, reply); });
  Answer<net::CSUpEquipLevelReq, net::CSUpEquipLevelRes>(server, [&](const auto& asked, auto& reply) {
    Item item = GearOf(server, asked.ItemGID);
    reply.ItemGID = asked.ItemGID;
    reply.Result->Ret = RaiseLevel(server, item);
    constexpr int32_t kMore = 9;
    for (int32_t i = 0; asked.IsTen && i < kMore && reply.Result->Ret == 0; ++i) {
      if (RaiseLevel(server, item) != 0) break;
    }
  });
  Answer<net::CSEquipReforgeReq, net::CSEquipReforgeRes>(server, [&](const auto& asked, auto& reply) {
    reply.ItemGID = asked.ItemGID;
    reply.Result->Ret = Reforge(server, GearOf(server, asked.ItemGID));
  });
  Answer<net::CSEquipUpStarLvReq, net::CSEquipUpStarLvRes>(server, [&](const auto& asked, auto& reply) {
    Item item = GearOf(server, asked.ItemGID);
    reply.ItemGID = asked.ItemGID;
    reply.OldStarLv = item->Detail->EquipDetail->StarLv;
    reply.Result->Ret = AddStar(server, item, asked.UseItemID);
    while (asked.IsAuto && reply.Result->Ret == 0 && item->Detail->EquipDetail->StarLv == reply.OldStarLv) {
      if (AddStar(server, item, asked.UseItemID) != 0) break;
    }
  });
  Answer<net::CSEquipXilianReq, net::CSEquipXilianRes>(server, [&](const auto& asked, auto& reply) {
    Item item = GearOf(server, asked.ItemGID);
    net::CSEquipDetail& gear = *item->Detail->EquipDetail;
    auto row = Known(ReforgeRow(item, static_cast<uint32_t>(gear.Quality), static_cast<uint32_t>(gear.Prefix)),
                     "no such quality");
    reply.ItemGID = asked.ItemGID;
    reply.Result->Ret =
        Pay(server, {static_cast<uint32_t>(row->XiLianMoneyType), static_cast<uint32_t>(row->XiLianMoneyNum)});
    if (reply.Result->Ret != 0) return;
    gear.HaveXiLianTmpData = 1;
    gear.XiLianTmpExtraAttrData = NewExtras(item);
    Bag::Of(server).Changed(item);
  });
  Answer<net::CSDealXilianResultReq, net::CSDealXilianResultRes>(server, [&](const auto& asked, auto& reply) {
    Item item = GearOf(server, asked.ItemGID);
    net::CSEquipDetail& gear = *item->Detail->EquipDetail;
    Require(gear.HaveXiLianTmpData != 0, "there is nothing to decide");
    if (asked.Agree) gear.ExtraAttrData = gear.XiLianTmpExtraAttrData;
    gear.HaveXiLianTmpData = 0;
    reply.ItemGID = asked.ItemGID;
    Bag::Of(server).Changed(item);
  });
  Answer<net::CSEquipDecomposeReq, net::CSEquipDecomposeRes>(
      server, [&](const auto& asked, auto& reply) { BreakDown(server, asked, reply); });
  Answer<net::CSItemDecomposeReq, net::CSItemDecomposeRes>(server, [&](const auto& asked, auto& reply) {
    Item item = Known(Bag::Of(server).Find(static_cast<uint32_t>(asked.ItemGID)), "there is no such item");
    auto goods = Known(Tables().GetGoodsConfig(item->ItemID), "this can't be broken down");
    GiveItems(server, item->ItemID, -asked.StackCnt);
    uint32_t gold = static_cast<uint32_t>(asked.StackCnt) * static_cast<uint32_t>(goods->SellGold);
    GiveMoney(server, 2, static_cast<int32_t>(gold));
    AddReward(*reply.BootyList, 2, 0, gold);
  });
}

void AnswerAboutGems(GameServer& server) {
  Answer<net::CSEquipInlayReq, net::CSEquipInlayRes>(server, [&](const auto& asked, auto& reply) {
    SetStone(server, GearOf(server, asked.ItemGID), asked.HoleID, asked.StoneGID);
    reply.ItemGID = asked.ItemGID;
  });
  Answer<net::CSEquipRemoveStoneReq, net::CSEquipRemoveStoneRes>(server, [&](const auto& asked, auto& reply) {
    TakeStone(server, GearOf(server, asked.ItemGID), asked.EquipHoleID);
    reply.ItemGID = asked.ItemGID;
  });
  Answer<net::CSEquipStoneComposeReq, net::CSEquipStoneComposeRes>(server, [&](const auto& asked, auto& reply) {
    reply.Result->Ret = RaiseStone(server, GearOf(server, asked.ItemGID), asked.EquipHoleID);
    reply.ItemGID = asked.ItemGID;
  });
  Answer<net::CSItemAutoComposeReq, net::CSItemAutoComposeRes>(server, [&](const auto& asked, auto& reply) {
    reply.Result->Ret = Compose(server, asked, *reply.BootyList);
  });
  Answer<net::CSGemInlayReq, net::CSGemInlayRes>(
      server, [&](const auto& asked, auto& reply) { reply.Result->Ret = Inlay(server, asked); });
  Answer<net::CSGemRollReq, net::CSGemRollRes>(
      server, [&](const auto& asked, auto& reply) { reply.Result->Ret = Roll(server, asked, *reply.NewGem); });
  Answer<net::CSGemLockReq, net::CSGemLockRes>(server, [&](const auto& asked, auto&) {
    for (const Item& item : Bag::Of(server).Items()) {
      if (item->ItemID != asked.ItemID) continue;
      item->Detail->GemDetail->IsLock = asked.IsLock;
      Bag::Of(server).Changed(item);
    }
  });
}
}  // namespace

void Page_possessions(GameServer& server) {
  for (uint32_t function : {201, 202, 210, 221, 222, 223}) server.OpenFunction(function);  // gear, stones, gems
  server.AddRolePart(RolePart::Bag, [&](bool isWhole) { return Bag::Of(server).Things(isWhole); });
  server.AddRolePart(RolePart::Equip, [&](bool) { return Bag::Of(server).Gear(); });
  server.OnEnter([&] { TellMoney(server); });
  AnswerAboutGear(server);
  AnswerAboutGems(server);
  server.Gm("additem", [&](const GmWords& words) {
    GiveItems(server, NumberIn(words, 0), static_cast<int32_t>(NumberIn(words, 1)));
    return "";
  });
  server.Gm("steal", [&](const GmWords& words) {  // he hears of it when he logs in again
    Bag::Of(server).Take(NumberIn(words, 0), NumberIn(words, 1));
    Bag::Of(server).ForgetChanges();
    return "";
  });
  server.Gm("addmoney", [&](const GmWords& words) {
    GiveMoney(server, NumberIn(words, 0), static_cast<int32_t>(NumberIn(words, 1)));
    return "";
  });
}

}  // namespace stand_in
