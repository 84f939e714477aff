/*
 * Checks the spell answers against small config tables, with notices coming in through a scripted
 * connection, so that the registration in AoShuNetMgr::Init is tested as well. The tables are
 * built once for the suite, while the player and the connection are new for each test. Tell sends
 * a notice, and Order turns the sorted list of shown spells into a string to compare.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/goods.h"
#include "config/rows/skill_caster.h"
#include "config/tables/test_tables.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/test_items.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "proto/spell.h"

namespace {
struct Spells : testing::Test {
  static void SetUpTestSuite() {
    // Static, so that the tables outlive this function and serve the whole suite.
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n9\n");
    // Spells 1 and 3 are shown from the start, 2 once it is owned or learnable, and 4 not at all.
    // Spell 1 costs two of item 8 and spell 2 nine of it, so the amount owned decides which can be
    // learnt.
    tables.Add<ResDef::XianFaBaseConfig>(
        "XianFaID\tShowType\tQuality\tActiveItemID\tActiveItemNum\n"
        "1\t1\t3\t8\t2\n2\t2\t4\t8\t9\n3\t1\t3\t9\t1\n4\t0\t5\t9\t1\n");
    tables.Add<ResDef::XianFaLevelUpConfig>(
        "XianFaID\tLevel\tCostItemID\tCostItemNum\n1\t1\t8\t1\n1\t2\t8\t5\n1\t3\t0\t0\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    AoShuNetMgr::Instance().Init();
  }
  // Spells with their levels, and what lies in the slots.
  void Tell(const std::vector<std::pair<uint32_t, uint32_t>>& spells, const std::vector<uint32_t>& slots) {
    auto data = MakeRef<net::CSNotifyXianFaData>();
    for (auto [id, level] : spells) {
      net::CSXianFaEntry& entry = *data->XianFaList[data->XianFaCnt++];
      entry.XianFaID = id;
      entry.XianFaLevel = level;
    }
    for (uint32_t spell : slots) {
      net::CSXianFaSlotEntry& slot = *data->XianFaSlotList[data->XianFaSlotCnt++];
      // The count has already been raised, so slots are numbered from 1, as 0 means no slot.
      slot.SlotID = static_cast<uint8_t>(data->XianFaSlotCnt);
      slot.XianFaID = spell;
    }
    Server.Receive(data);
  }
  std::string Order(bool isCompendium) const {
    RowList<ResDef::XianFaBaseConfig> rows = Data.GetCanShowAoShuCfgs();
    std::stable_sort(rows.begin(), rows.end(), [&](auto a, auto b) {
      return isCompendium ? Data.SortTuJianAoShu(a, b) : Data.SortEmbattlePageAoShu(a, b);
    });
    std::string order;
    for (auto row : rows) order += std::to_string(row->XianFaID) + " ";
    return order;
  }

  ScriptedConnection Server;
  AoShuDataMgr& Data = AoShuData();
};

TEST_F(Spells, WithoutAnyOneCanBeLearnt) {
  EXPECT_FALSE(Data.CheckHasCanUnLockAoShu());
  EXPECT_EQ(Data.GetCanEmbattleSlotId(), 0u);
  OwnItem(8, 2);
  EXPECT_TRUE(Data.CheckHasCanUnLockAoShu());
  // Spell 1 is learnable now, but this check leaves learning out, and without a notice there is
  // nothing to level up or to put in a slot.
  EXPECT_FALSE(Data.CheckNeedShowRedPoint());
  EXPECT_EQ(Data.GetUnLockAoShuEntryLevel(1), 1u);
}

TEST_F(Spells, AFreeSlotWaitsForASpell) {
  // Spell 3 is owned but in no slot, and slot 2 is empty. Spell 1 is at its last level and spell 3
  // has no level rows, so only the free slot can light the point.
  Tell({{1, 3}, {3, 1}}, {1, 0});
  EXPECT_EQ(Data.GetEmbattleAoShuSlotId(1), 1u);
  EXPECT_EQ(Data.GetCanEmbattleSlotId(), 2u);
  EXPECT_TRUE(Data.CheckNeedShowRedPoint());
  Tell({{1, 3}, {3, 1}}, {1, 3});
  EXPECT_FALSE(Data.CheckNeedShowRedPoint());
  Data.OnRoleLogout();
  EXPECT_FALSE(Data.CheckAoShuIsUnLock(1));
}

TEST_F(Spells, ASpellGrowsToItsLastRow) {
  // Five of item 8 pay for level 1, which costs one, and just for level 2, which costs five. At
  // level 3 the limit stops it.
  OwnItem(8, 5);
  auto row = AoShuTables().GetAoShuBaseConfig(1);
  std::pair<uint32_t, bool> levels[] = {{1, true}, {2, true}, {3, false}};
  for (auto [level, can] : levels) {
    Tell({{1, level}}, {});
    EXPECT_EQ(Data.CheckAoShuCanUpLevel(row), can) << level;
  }
  EXPECT_FALSE(Data.CheckAoShuCanUpLevel(AoShuTables().GetAoShuBaseConfig(3)));  // has no levels
}

TEST_F(Spells, WhatCanBeLearntComesFirstInTheCompendium) {
  Tell({{3, 1}}, {3});
  EXPECT_EQ(Order(true), "3 1 ");
  OwnItem(8, 9);
  // Nine of item 8 are enough for spell 1 or 2, each judged by itself. Spell 2 now appears and
  // leads with quality 4 against 3; spell 3 is owned already and falls behind both.
  EXPECT_EQ(Order(true), "2 1 3 ");
  EXPECT_EQ(Order(false), "3 2 1 ");
}
}  // namespace
