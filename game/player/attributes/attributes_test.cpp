/*
 * Gives a player equipment with gems and checks the final attributes that ActorAttrDataMgr works
 * out from them. The equipment has to be in the player before UpdateGemAttr is called, since the
 * call itself is given nothing.
 */
#include <gtest/gtest.h>

#include "config/rows/attribute.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "game/net/scripted_connection.h"
#include "game/player/attributes/actor_attr_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "proto/item.h"

namespace {
// The gems of the page in use: what each has itself, and what its library has.
TEST(AttributesTest, GemsOfThePageInUseStrengthenThePlayer) {
  ScriptedConnection server;
  TestTables tables;
  // Gem 7 brings 10 attack itself, and its library 3 adds 5 more and a share of 1. Gem 8 would
  // bring 50 hp.
  tables.Add<ResDef::GemBaseConfig>("ItemID\tAttr\tAttrLibraryID\n7\t1,1,10\t3\n8\t2,1,50\t0\n");
  tables.Add<ResDef::CommAttrLibConfig>("ID\tAttrData\n3\t1,1,5\n3\t1,2,1\n");
  SetCurPlayer(MakeRef<PlayerData>());
  auto gear = MakeRef<net::CSEquipData>();
  gear->UsingPageID = 2;
  gear->GemPageCnt = 2;
  for (int32_t page = 0; page < 2; ++page) {
    net::CSGemPageData& data = *gear->GemPageData[static_cast<size_t>(page)];
    data.GemPageID = page + 1;
    data.GemPageEquipCnt = 1;
    net::CSEquipGemData& gems = *data.GemPageEquipData[0];
    gems.Type = 1;
    // Gem 99 has no row in the tables and must not change the result. GemCnt is raised before
    // OrderID is taken from it, so the order starts at 1.
    for (uint32_t id : {page == 0 ? 8u : 7u, 99u}) {
      net::CSEquipInlayGemEntry& entry = *gems.GemList[static_cast<size_t>(gems.GemCnt++)];
      entry.OrderID = gems.GemCnt;
      entry.GemData->ItemID = id;
      entry.GemData->Detail->GemDetail = MakeRef<net::CSGemDetail>();
    }
  }
  CurPlayer()->UpdataEquipData(gear);

  ActorAttrDataMgr::Instance().UpdateGemAttr();
  const GameActorAttrData& gained = ActorAttrDataMgr::Instance().GemAttr.m_attrData.m_finalAttrData;
  // (10 + 5) * (1 + 1) = 30.
  EXPECT_EQ(gained.Atk(), 30) << "10 and 5, doubled";
  EXPECT_EQ(gained.Hp(), 0) << "that gem lies in another page";
}
}  // namespace
