/*
 * Checks what a tap on a beast's item does, which marks it shows, and how counts and qualities are
 * coloured. Each test gets a new item and a beast of level 1, while a scripted connection takes
 * the requests that the item sends.
 */
#include "config/rows/divine_beast.h"
#include "config/tables/test_tables.h"
#include "engine/text/colored.h"
#include "game/event/IShengWuUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/features.h"
#include "proto/handbook.h"
#include "proto/sheng_wu.h"
#include "ui/beast_item/beast_quality.h"
#include "ui/beast_item/sheng_wu_item.h"
#include "ui/window/test_ui.h"

namespace {
struct BeastWindow : UIWindow {};

struct BeastItemTest : TestUI {
  static void SetUpTestSuite() {
    // Static, so that the rows outlive this function and serve all tests of the suite.
    static TestTables tables;
    Layouts::AddText("beast_item_test.ui", "window BeastWindow\n");
    tables.Add<ResDef::ShengWuBaseConfig>("ItemID\tQuality\tInitLevel\n1\t3\t1\n2\t5\t1\n");
    tables.Add<ResDef::ShengWuUpTuJianConfig>("ShengWuItemID\tShengActiveID\n1\t9\n2\t9\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    // Stands in for the window with the description: the id that a tap asks for ends up in
    // Described.
    GameEvent::AddListener<&BeastItemTest::OnDescribe>(IShengWuUI_Event::ShowShengWuTuJianDescUI, this);
    Item = Mgr().ShowWindow<BeastWindow>()->CreateWidgetByType<ShengWuItem>();
    auto entry = ProtoUtil::New<net::CSShengWuEntry>();
    // The id is that of the first row in both tables, so the beast has a base row and a handbook
    // entry.
    entry->ShengWuID = entry->Level = 1;
    Fox->Update(*entry);
  }
  void OnDescribe(int32_t id) { Described = id; }

  ScriptedConnection Server;
  Ref<ShengWuData> Fox = MakeRef<ShengWuData>();
  Handle<ShengWuItem> Item;
  int32_t Described = 0;
};

TEST_F(BeastItemTest, ItsRewardInTheHandbookIsTakenBeforeItIsDescribed) {
  Item->InitItem(Fox, ScrollType::TuJian, true);
  EXPECT_TRUE(Item->m_textCanGetAward->GetNode()->Active());
  Item->OnClickClickBtn();
  ASSERT_TRUE(Server.Last<net::CSRecvTuJianReq>());
  EXPECT_EQ(Server.Last<net::CSRecvTuJianReq>()->Type, 3);
  // From here the reward counts as taken. The item must be filled again, because its state is
  // worked out in InitItem.
  Features().HasClaimedBeast = [](int32_t) { return true; };
  Item->InitItem(Fox, ScrollType::TuJian, true);
  EXPECT_FALSE(Item->m_goSuo->Active());
  Item->OnClickClickBtn();
  EXPECT_EQ(Described, 1);
}

TEST_F(BeastItemTest, OnlyOnesOwnBeastCanBeGreeted) {
  Item->InitItem(Fox, ScrollType::Main, true);
  EXPECT_TRUE(Item->m_btnActive->GetNode()->Active());
  Item->InitItem(Fox, ScrollType::Main, false);
  // Another player's beast shows neither the button nor the lock, as it is active but can't be
  // woken from here.
  EXPECT_FALSE(Item->m_btnActive->GetNode()->Active() || Item->m_goSuo->Active());
}

TEST_F(BeastItemTest, WhatIsMissingIsRed) {
  // 3 is less than 5 and gets the colour for missing; an equal count is already enough.
  EXPECT_EQ(ShengWuHelper::GetEnoughStr(3, 5), "<color=#c22a3c>3</color>/5");
  EXPECT_EQ(ShengWuHelper::GetEnoughStr(5, 5), "<color=#24661f>5</color>/5");
  // 8 lies above the highest known quality, so the fallback colour is used.
  EXPECT_EQ(ShengWuHelper::GetShengWuQualityColor(8), "e6ffd4"_rgb);
}
}  // namespace
