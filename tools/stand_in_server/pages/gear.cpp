// What gear can become: worn, raised, reforged, woken, and ore again. The tables have all prices.
#include "tools/stand_in_server/gear.h"

#include <array>

#include "config/rows/equip.h"
#include "config/rows/player_level.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/attribute.h"
#include "proto/battle_player.h"
#include "proto/equip.h"
#include "proto/item_use.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
using Item = Bag::Item;
using ResDef::EquipConfig;

constexpr uint32_t kOre = 5;  // a currency
// Why a request fails: texts that the player reads.
constexpr uint32_t kHighestLevel = 20360063, kHighestQuality = 20360072, kHighestStar = 20720001,
                   kNothingBetter = 21960052;

void Wear(GameServer& server, const Item& item) {
  constexpr uint32_t kFromLevel = 20360071;
  Require(!Bag::Of(server).IsWorn(item), "it is worn already");
  const auto needed = GearRow(*item).WearMinLv;
  if (needed > server.AskingPlayer().Level) throw Refused(kFromLevel, std::to_string(needed));
  Bag::Of(server).Wear(item);
}

// What a piece is worth there by the rule of the arrows in the player's bag: with levels that its whole grade can
// have, and without what passes on to it.
uint32_t WorthAt(const Item& item, uint32_t level) {
  Item piece = MakeRef<net::CSItemData>();
  item->CopyTo(piece);
  net::CSEquipDetail& gear = *piece->Detail->EquipDetail;
  const auto grade = static_cast<uint32_t>(GearRow(*item).PinJie);
  const uint32_t most = Known(ItemTables().GetEquipMaxUpLevelConfig(grade), "no such grade")->MaxLevel;
  gear.Level = std::min(std::max(gear.Level, level), most);
  gear.StarLv = 0;
  gear.StoneCnt = 0;
  std::map<int32_t, float> worth;
  AddWorth(*piece, worth);
  return StrengthOf(worth);
}

void WearTheBest(GameServer& server, net::CSOneClickWearEquipRes& reply) {
  Bag& bag = Bag::Of(server);
  for (size_t place = 1; place < bag.Worn().size(); ++place) {
    const Item& worn = bag.Worn()[place];
    Item best = worn;
    const uint32_t level = worn ? worn->Detail->EquipDetail->Level : 1;
    uint32_t most = worn ? WorthAt(worn, level) : 0;
    for (const Item& item : bag.Items()) {
      if (!item->Detail->EquipDetail || static_cast<size_t>(GearRow(*item).Type) != place) continue;
      if (GearRow(*item).WearMinLv > server.AskingPlayer().Level) continue;
      const uint32_t worth = WorthAt(item, level);
      if (best && worth <= most) continue;
      best = item;
      most = worth;
    }
    if (best == worn) continue;
    reply.WearEquipList[reply.WearEquipCount++]->ItemGID = best->ItemGID;
    bag.Wear(best);
  }
  RefuseUnless(reply.WearEquipCount != 0, kNothingBetter);
}

void RaiseLevel(GameServer& server, const Item& item) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  const EquipConfig& equip = GearRow(*item);
  auto most = ItemTables().GetEquipMaxUpLevelConfig(static_cast<uint32_t>(equip.PinJie),
                                                    static_cast<uint32_t>(gear.Quality));
  auto row = ItemTables().GetEquipUpLevelCfg(static_cast<uint32_t>(equip.Type), gear.Level);
  RefuseUnless(most && row && gear.Level < most->MaxLevel, kHighestLevel);
  Pay(server, {static_cast<uint32_t>(row->MoneyType), static_cast<uint32_t>(row->MoneyNum),
               static_cast<uint32_t>(row->ItemID), static_cast<uint32_t>(row->ItemNum)});
  ++gear.Level;
  Bag::Of(server).Changed(item);
}

Ptr<const ResDef::EquipReforgeConfig> ReforgeRow(const Item& item, uint32_t quality, uint32_t prefix) {
  return ItemTables().GetEquipReforgeCfg(static_cast<uint32_t>(GearRow(*item).PinJie), quality, prefix);
}

void Reforge(GameServer& server, const Item& item) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  auto quality = static_cast<uint32_t>(gear.Quality), prefix = static_cast<uint32_t>(gear.Prefix);
  auto row = Known(ReforgeRow(item, quality, prefix), "no such quality");
  bool hasPrefix = ReforgeRow(item, quality, prefix + 1) != nullptr;
  RefuseUnless(hasPrefix || ReforgeRow(item, quality + 1, 1), kHighestQuality);
  RefuseUnless(row->MinPlayerLv <= server.AskingPlayer().Level, kTooLow);
  Cost cost{static_cast<uint32_t>(row->MoneyType), static_cast<uint32_t>(row->MoneyNum)};
  Pay(server, cost);
  gear.Prefix = hasPrefix ? gear.Prefix + 1 : 1;
  gear.Quality += !hasPrefix;
  gear.ReforgeUseQiHun += row->MoneyNum;
  AddExtras(*item, *gear.ExtraAttrData);
  Bag::Of(server).Changed(item);
}

// Tries once to add a star; full wishes always come true.
void AddStar(GameServer& server, const Item& item, uint32_t material) {
  net::CSEquipDetail& gear = *item->Detail->EquipDetail;
  auto next = ItemTables().GetEquipUpStarLvConfig(GearRow(*item).Type, gear.StarLv + 1);
  RefuseUnless(next != nullptr, kHighestStar);
  RefuseUnless(next->MinPlayerLv <= server.AskingPlayer().Level, kTooLow);
  const auto& costs = next->EquipUpStarCostList;
  auto cost = std::find_if(costs.begin(), costs.end(), [&](auto& each) { return each.ItemID == material; });
  Require(material != 0 && cost != costs.end(), "another material is needed");
  Pay(server, {next->CostMoneyType, next->CostMoneyCnt, cost->ItemID, cost->ItemCnt});
  constexpr uint32_t kAlways = 10000;
  gear.WishVal += cost->WishVal;
  if (Random(kAlways) < cost->SuccRate || gear.WishVal >= next->FullWishVal) {
    ++gear.StarLv;
    gear.WishVal = 0;
  }
  Bag::Of(server).Changed(item);
}

// Breaks gear down. What a piece is worth counts up to a limit each day; what was spent on it comes back in any
// case.
void BreakDown(GameServer& server, const net::CSEquipDecomposeReq& asked, net::CSEquipDecomposeRes& reply) {
  Bag& bag = Bag::Of(server);
  uint32_t plain = 0, back = 0;
  for (int32_t i = 0; i < asked.EquipCnt; ++i) {
    Item item = PieceOf(server, asked.EquipList[i]);
    Require(!bag.IsWorn(item), "it is worn");
    const net::CSEquipDetail& gear = *item->Detail->EquipDetail;
    auto row = Known(ReforgeRow(item, gear.InitQuality, gear.InitPrefix), "this can't be broken down");
    plain += static_cast<uint32_t>(row->DecomposeMoneyNum);
    float rate = ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::EquipReforgeQiHunBackRate);
    back += static_cast<uint32_t>(rate * static_cast<float>(gear.ReforgeUseQiHun));
    for (int32_t k = 0; k < gear.StoneCnt; ++k) bag.Add(gear.EquipHoleStone[k]->StoneID, 1);
    bag.Remove(item);
    reply.EquipList[reply.EquipCnt++] = item->ItemGID;
  }
  const auto level = LevelRow(server.AskingPlayer().Level);
  uint32_t& today = bag.OreOfToday();
  uint32_t most = level ? level->DailyMaxHunQi : 0;
  plain = std::min(plain, most - std::min(today, most));
  today += plain;
  server.TellRolePart(RolePart::Equip);
  GiveMoney(server, kOre, static_cast<int32_t>(plain + back));
  AddReward(*reply.BootyList, kOreReward, 0, plain + back);
}
constexpr int32_t kAttack = 1, kHitPoints = 2, kDefence = 3, kSpeed = 5, kCritical = 13, kCriticalDamage = 15;
// What players begin with: those who wear gear, and newcomers, who have none.
constexpr float kFirstAttack = 60, kFirstHitPoints = 1100, kBareAttack = 320, kBareHitPoints = 4000;

// The attributes of the player himself, of all that he wears, and of what he has learnt.
GameServer::Attributes AttributesOf(GameServer& server) {
  const auto raised = static_cast<float>(server.AskingPlayer().Level) - 1;
  const bool isBare = server.AskingPlayer().IsNewcomer;
  GameServer::Attributes all{{kAttack, (isBare ? kBareAttack : kFirstAttack) + 10 * raised},
                             {kHitPoints, (isBare ? kBareHitPoints : kFirstHitPoints) + 100 * raised},
                             {kCritical, 0.05f},
                             {kCriticalDamage, 0.5f}};
  for (const Item& item : Bag::Of(server).Worn()) {
    if (item) AddWorth(*item, all);
  }
  server.CountAttributes(all);
  return all;
}

void FillAttributes(GameServer& server, net::CSActorAttrKvData& data) {
  GameServer::Attributes all = AttributesOf(server);
  // An attribute that the player no longer has is named, too: the client keeps what it isn't told.
  for (int32_t attribute : {3, 5, 18, 51, 52, 53, 54, 55, 56, 61, 62, 63, 64, 65, 66})
    all.try_emplace(attribute, 0);
  // Each attribute takes either whole numbers or fractions.
  for (auto [attribute, value] : all) {
    auto& whole = *data.AttrItem[static_cast<size_t>(data.AttrItemNum++)];
    whole.AttrID = static_cast<uint16_t>(attribute);
    whole.Value = static_cast<int32_t>(value);
    auto& real = *data.AttrFloatItem[static_cast<size_t>(data.AttrFloatItemNum++)];
    real.AttrID = static_cast<uint16_t>(attribute);
    real.Value = value;
  }
}

// The hero in a battle has what the player has. Plants and pets inherit their share of it, and hit critically as
// often.
void Strengthen(GameServer& server, net::CSBattlePlayerBaseData& fighter) {
  GameServer::Attributes own = AttributesOf(server);
  fighter.PlayerLevel = server.AskingPlayer().Level;
  net::CSActorBattleAttrData& hero = *fighter.AttrData;
  hero.Atk = static_cast<int32_t>(own[kAttack]);
  hero.Hp = static_cast<int32_t>(own[kHitPoints]);
  hero.Shield = static_cast<int32_t>(own[kDefence]);
  hero.AtkSpeed = ForBattle(own[kSpeed]);
  hero.CritRatio = ForBattle(own[kCritical]);
  hero.CritMulti = ForBattle(own[kCriticalDamage]);
  AddToSums(*fighter.GlobalAttrData,
            std::array{Impact{kCritical, own[kCritical]}, Impact{kCriticalDamage, own[kCriticalDamage]}});
}

// What the pieces give together: those of one suit; and once every place is taken, the least grade with its
// quality and the least stars.
void AddSuits(GameServer& server, GameServer::Attributes& all) {
  constexpr int32_t kPlaces = 6;
  int32_t pieces = 0, grade = 0, quality = 0;
  uint32_t stars = 0;
  std::map<int32_t, int32_t> suits;  // how many pieces of each
  for (const Item& item : Bag::Of(server).Worn()) {
    if (!item) continue;
    const EquipConfig& row = GearRow(*item);
    const net::CSEquipDetail& gear = *item->Detail->EquipDetail;
    const bool isFirst = pieces++ == 0;
    grade = isFirst ? row.PinJie : std::min(grade, row.PinJie);
    quality = isFirst ? gear.Quality : std::min(quality, gear.Quality);
    stars = isFirst ? gear.StarLv : std::min(stars, gear.StarLv);
    ++suits[row.SuitID];
  }
  for (auto [id, count] : suits) {
    auto suit = id != 0 ? ItemTables().GetEquipSuitCfg(static_cast<uint32_t>(id)) : nullptr;
    if (!suit) continue;
    for (const ResDef::SuitActiveConfig& step : suit->SuitActiveList) {
      if (step.Num > 0 && step.Num <= count) AddImpacts(std::span(&step.ImpactData, 1), all);
    }
  }
  if (pieces < kPlaces) return;
  auto make = ItemTables().GetEquipQualitySuitCfg(static_cast<uint32_t>(grade), static_cast<uint32_t>(quality));
  if (make) AddImpacts(make->ImpactData, all);
  Ptr<const ResDef::EquipStarLvSuitConfig> woken;
  for (; stars > 0 && !woken; --stars) woken = ItemTables().GetEquipMinStarLvSuitConfig(stars);
  if (woken) AddImpacts(woken->ImpactData, all);
}
}  // namespace

void Page_gear(GameServer& server) {
  server.AddRolePart(RolePart::MoreAttributes, [&](bool) {
    return Packed<net::CSActorAttrKvData>([&](auto& data) { FillAttributes(server, data); });
  });
  server.AddAttributes([&](auto& all) { AddSuits(server, all); });
  AddToBattle(server, [&](auto& fighter) { Strengthen(server, fighter); });
  server.AddStrength([&] {
    GameServer::Attributes all;
    server.CountAttributes(all);
    return StrengthOf(all);
  });
  Answer<net::CSEquipItemAllReadReq, net::CSEquipItemAllReadRes>(server, [&](const auto&, auto&) {
    for (const Item& item : Bag::Of(server).Items()) {
      if (item->Detail->EquipDetail) item->Detail->EquipDetail->IsNew = 0;
    }
  });
  Answer<net::CSWearEquipReq, net::CSWearEquipRes>(server, [&](const auto& asked, auto& reply) {
    reply.ItemGID = asked.ItemGID;
    Wear(server, PieceOf(server, asked.ItemGID));
  });
  Answer<net::CSOneClickWearEquipReq, net::CSOneClickWearEquipRes>(
      server, [&](const auto&, auto& reply) { WearTheBest(server, reply); });
  Answer<net::CSUpEquipLevelReq, net::CSUpEquipLevelRes>(server, [&](const auto& asked, auto& reply) {
    Item item = PieceOf(server, asked.ItemGID);
    reply.ItemGID = asked.ItemGID;
    const int32_t gained = Repeat(asked.IsTen ? 10 : 1, [&] { RaiseLevel(server, item); });
    for (const auto& hear : server.Of<Deeds>().AfterForge) hear(gained);
  });
  Answer<net::CSEquipReforgeReq, net::CSEquipReforgeRes>(server, [&](const auto& asked, auto& reply) {
    reply.ItemGID = asked.ItemGID;
    Reforge(server, PieceOf(server, asked.ItemGID));
  });
  Answer<net::CSEquipUpStarLvReq, net::CSEquipUpStarLvRes>(server, [&](const auto& asked, auto& reply) {
    Item item = PieceOf(server, asked.ItemGID);
    reply.ItemGID = asked.ItemGID;
    reply.OldStarLv = item->Detail->EquipDetail->StarLv;
    const auto tryOnce = [&] { AddStar(server, item, asked.UseItemID); };
    tryOnce();
    while (asked.IsAuto && item->Detail->EquipDetail->StarLv == reply.OldStarLv && IsGranted(tryOnce)) {
    }
  });
  Answer<net::CSEquipXilianReq, net::CSEquipXilianRes>(server, [&](const auto& asked, auto& reply) {
    Item item = PieceOf(server, asked.ItemGID);
    net::CSEquipDetail& gear = *item->Detail->EquipDetail;
    auto row = Known(ReforgeRow(item, static_cast<uint32_t>(gear.Quality), static_cast<uint32_t>(gear.Prefix)),
                     "no such quality");
    reply.ItemGID = asked.ItemGID;
    Pay(server, {static_cast<uint32_t>(row->XiLianMoneyType), static_cast<uint32_t>(row->XiLianMoneyNum)});
    gear.HaveXiLianTmpData = 1;
    gear.XiLianTmpExtraAttrData = MakeRef<net::CSExtraAttrData>();
    AddExtras(*item, *gear.XiLianTmpExtraAttrData);
    Bag::Of(server).Changed(item);
  });
  Answer<net::CSDealXilianResultReq, net::CSDealXilianResultRes>(server, [&](const auto& asked, auto& reply) {
    Item item = PieceOf(server, asked.ItemGID);
    net::CSEquipDetail& gear = *item->Detail->EquipDetail;
    reply.ItemGID = asked.ItemGID;
    if (gear.HaveXiLianTmpData == 0) return server.Refuse();  // he decides again because the answer is late
    if (asked.Agree) gear.ExtraAttrData = gear.XiLianTmpExtraAttrData;
    gear.HaveXiLianTmpData = 0;
    Bag::Of(server).Changed(item);
  });
  Answer<net::CSEquipDecomposeReq, net::CSEquipDecomposeRes>(
      server, [&](const auto& asked, auto& reply) { BreakDown(server, asked, reply); });
}

}  // namespace stand_in
