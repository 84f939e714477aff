// Stones in the holes of gear, and gems in their pages.
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "proto/equip.h"
#include "proto/gem.h"
#include "proto/item_use.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
using Item = Bag::Item;

// Why a request fails: a text that the player reads.
constexpr uint32_t kGemDoesntFit = 20360075;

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
  auto row = Known(ItemTables().GetStoneConfig(stone->ItemID), "this is no stone");
  Require(CanHold(*item, hole, row->Type), "the hole is closed or for other stones");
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

void RaiseStone(GameServer& server, const Item& item, uint32_t hole) {
  Ref<net::CSEquipHoleStone> place = Known(StoneIn(*item->Detail->EquipDetail, hole), "the hole is empty");
  auto row = ItemTables().GetItemComposCfg(place->StoneID);
  RefuseUnless(row != nullptr, kNothingToCompose);
  Pay(server, {.Item = place->StoneID, .Items = row->SrcItemCount - 1});
  place->StoneID = row->DstItemID;
  Bag::Of(server).Changed(item);
}

// Composes what the player has, as the window shows it: what comes of it stays.
void Compose(GameServer& server, const net::CSItemAutoComposeReq& asked, net::CSBootyAwardList& made) {
  for (int32_t i = 0; i < asked.ItemCnt; ++i) {
    auto row = ItemTables().GetItemComposCfg(static_cast<uint32_t>(asked.ItemIDList[i]));
    uint32_t count = row ? ItemsOf(server, row->SrcItemID) / row->SrcItemCount : 0;
    if (count == 0) continue;
    GiveItems(server, row->SrcItemID, -static_cast<int32_t>(count * row->SrcItemCount));
    AddReward(made, kItem, row->DstItemID, count);
  }
  RefuseUnless(made.AwardItemCnt != 0, kNothingToCompose);
  GiveRewards(server, made);
}

// --- gems in their pages

void Inlay(GameServer& server, const net::CSGemInlayReq& asked) {
  constexpr uint32_t kPages = 3, kPlaces = 6, kOrders = 5;
  Require(asked.Page - 1 < kPages && asked.Part - 1 < kPlaces && asked.OrderID - 1 < kOrders, "no such place");
  auto gem = Known(ItemTables().GetGemBaseConfig(static_cast<int32_t>(asked.ItemID)), "this is no gem");
  Require(ItemsOf(server, asked.ItemID) > 0, "there is no such gem");
  auto& gems = Bag::Of(server).Gems;
  for (auto [at, id] : gems) {
    const bool isBeside = at[0] == asked.Page && at[1] == asked.Part && at[2] != asked.OrderID;
    RefuseUnless(!isBeside || ItemTables().GetGemBaseConfigSkillType(static_cast<int32_t>(id)) != gem->GemType,
                 kGemDoesntFit);
  }
  RefuseUnless(static_cast<uint32_t>(gem->BindPart) == asked.Part, kGemDoesntFit);
  gems[{asked.Page, asked.Part, asked.OrderID}] = asked.ItemID;
  server.TellRolePart(RolePart::Equip);
}

// The gems of the page that the player has chosen.
std::vector<Ptr<const ResDef::GemBaseConfig>> GemsInUse(GameServer& server) {
  std::vector<Ptr<const ResDef::GemBaseConfig>> gems;
  for (auto [at, id] : Bag::Of(server).Gems) {
    if (at[0] != static_cast<uint32_t>(Bag::Of(server).GemPage)) continue;
    if (auto gem = ItemTables().GetGemBaseConfig(static_cast<int32_t>(id))) gems.push_back(gem);
  }
  return gems;
}

// Turns a gem into another one of the same quality.
void Roll(GameServer& server, const net::CSGemRollReq& asked, net::CSItemData& made) {
  auto row = ItemTables().GetGemRollConfigByItemId(asked.ItemID);
  Require(row && row->CanRoll == 1 && ItemsOf(server, asked.ItemID) > 0, "this can't be rolled");
  std::vector<uint32_t> others;
  for (auto gem : ItemTables().GetDicGemCfg()) {
    auto id = static_cast<uint32_t>(gem->ItemID);
    if (gem->Quality == row->Quality && id != asked.ItemID) others.push_back(id);
  }
  Require(!others.empty(), "there is no other gem of its quality");
  Pay(server, {.Item = static_cast<uint32_t>(row->CostItemID), .Items = static_cast<uint32_t>(row->CostItemNum)});
  Bag& bag = Bag::Of(server);
  GiveItems(server, asked.ItemID, -1);
  // Once the last one is gone, its places are empty.
  const auto isGone = [&](const auto& place) { return place.second == asked.ItemID; };
  if (bag.Count(asked.ItemID) == 0 && std::erase_if(bag.Gems, isGone) > 0) server.TellRolePart(RolePart::Equip);
  made.ItemID = others[Random(static_cast<uint32_t>(others.size()))];
  made.ItemGID = bag.Add(made.ItemID, 1)->ItemGID;
  made.StackCnt = 1;
  made.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_GEM);
  made.Detail->GemDetail = MakeRef<net::CSGemDetail>();
}
}  // namespace

void Page_gems(GameServer& server) {
  AddToBattle(server, [&](auto& fighter) {
    std::set<uint32_t> skills;  // each counts once
    for (auto gem : GemsInUse(server)) skills.insert(gem->LinkSkill.begin(), gem->LinkSkill.end());
    for (uint32_t skill : skills) Learn(fighter, skill);
  });
  server.AddAttributes([&](auto& all) {
    for (auto gem : GemsInUse(server)) AddImpacts(std::span(&gem->Attr, 1), all);
  });
  Answer<net::CSEquipInlayReq, net::CSEquipInlayRes>(server, [&](const auto& asked, auto& reply) {
    SetStone(server, PieceOf(server, asked.ItemGID), asked.HoleID, asked.StoneGID);
    reply.ItemGID = asked.ItemGID;
  });
  Answer<net::CSEquipRemoveStoneReq, net::CSEquipRemoveStoneRes>(server, [&](const auto& asked, auto& reply) {
    TakeStone(server, PieceOf(server, asked.ItemGID), asked.EquipHoleID);
    reply.ItemGID = asked.ItemGID;
  });
  Answer<net::CSEquipStoneComposeReq, net::CSEquipStoneComposeRes>(server, [&](const auto& asked, auto& reply) {
    reply.ItemGID = asked.ItemGID;
    RaiseStone(server, PieceOf(server, asked.ItemGID), asked.EquipHoleID);
  });
  Answer<net::CSItemAutoComposeReq, net::CSItemAutoComposeRes>(
      server, [&](const auto& asked, auto& reply) { Compose(server, asked, *reply.BootyList); });
  Answer<net::CSGemInlayReq, net::CSGemInlayRes>(server, [&](const auto& asked, auto&) { Inlay(server, asked); });
  Answer<net::CSGemRollReq, net::CSGemRollRes>(
      server, [&](const auto& asked, auto& reply) { Roll(server, asked, *reply.NewGem); });
  Answer<net::CSGemLockReq, net::CSGemLockRes>(server, [&](const auto& asked, auto&) {
    for (const Item& item : Bag::Of(server).Items()) {
      if (item->ItemID != asked.ItemID) continue;
      item->Detail->GemDetail->IsLock = asked.IsLock;
      Bag::Of(server).Changed(item);
    }
  });
}
}  // namespace stand_in
