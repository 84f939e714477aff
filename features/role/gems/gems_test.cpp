#include "config/rows/attribute.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "features/role/gems/gem_panel.h"
#include "features/role/gems/gem_roll.h"
#include "features/role/gems/stone_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/save/save_records.h"
#include "proto/equip.h"
#include "proto/gem.h"
#include "proto/item_use.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_gems();

namespace {
using net::ItemType;

// Stones of two kinds, the gems of the hat, and what rolling costs.
constexpr uint32_t kPower = 20, kHealth = 40, kDust = 9;
constexpr uint32_t kRed = 301, kBetterRed = 302, kFirstOther = 311;

struct GemsTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\n1\tAttack\n");
    std::string goods = "ItemID\tItemType\n9\t1\n", stones = "ItemID\tStoneTypeName\tType\tLevel\tImpactData\n",
                ways = "SrcItemID\tDstItemID\tSrcItemCount\n";
    for (uint32_t level = 1; level <= 9; ++level) {
      for (uint32_t first : {kPower, kHealth}) {
        goods += Format("{0}\t2\n", first + level);
        stones += Format("{0}\tStone {1}\t{1}\t{2}\t1,1,{2}\n", first + level, first / kPower, level);
        if (level < 9) ways += Format("{0}\t{1}\t3\n", first + level, first + level + 1);
      }
    }
    tables.Add<ResDef::GoodsConfig>(goods);
    tables.Add<ResDef::StoneConfig>(stones);
    tables.Add<ResDef::ItemComposeConfig>(ways);
    tables.Add<ResDef::EquipTypeConfig>("Type\tTypeName\n1\tHat\n");
    tables.Add<ResDef::EquipConfig>("ItemID\tType\n101\t1\n");
    tables.Add<ResDef::GemRollConfig>("Quality\tCanRoll\tCostItemID\tCostItemNum\n3\t1\t9\t5\n");
    tables.Add<ResDef::GemBaseConfig>(
        "ItemID\tName\tQuality\tBindPart\tGemType\n301\tRed\t3\t1\t1\n302\tBetter\t4\t1\t1\n311\tA\t3\t1\t2\n"
        "312\tB\t3\t1\t3\n313\tC\t3\t1\t4\n314\tD\t3\t1\t5\n315\tE\t3\t1\t6\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/gems");
    static const bool done = (InGame_gems(), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
  }

  struct Thing {
    uint32_t Id, Count;
    ItemType Type = ItemType::ITEM_GOODS;
    bool IsLocked = false;
    uint32_t Gid = 0;  // 0: the same as Id
  };
  // Puts these things into the bag.
  static void Own(const std::vector<Thing>& things) {
    auto bag = ProtoUtil::New<net::CSBagData>();
    for (const Thing& thing : things) {
      net::CSItemData& item = *bag->ItemData[bag->ItemCnt++];
      item.ItemID = thing.Id;
      item.ItemGID = thing.Gid != 0 ? thing.Gid : thing.Id;
      item.StackCnt = thing.Count;
      item.ItemType = static_cast<uint8_t>(thing.Type);
      if (thing.Type != ItemType::ITEM_GEM) continue;
      item.Detail->GemDetail = ProtoUtil::New<net::CSGemDetail>();
      item.Detail->GemDetail->IsLock = thing.IsLocked;
    }
    Bag().UpdateBagItemData(*bag);
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  }
  // The player wears a hat, with these gems from its first place on; 0 leaves a place out.
  static void Wear(const std::vector<uint32_t>& gems) {
    auto gear = ProtoUtil::New<net::CSEquipData>();
    net::CSItemData& hat = *gear->EquipList[gear->EquipCnt++];
    hat.ItemGID = 1;
    hat.ItemID = 101;
    hat.StackCnt = 1;
    hat.ItemType = static_cast<uint8_t>(ItemType::ITEM_EQUIP);
    hat.Detail->EquipDetail = ProtoUtil::New<net::CSEquipDetail>();
    gear->UsingPageID = gear->GemPageCnt = gear->GemPageData[0]->GemPageID = 1;
    gear->GemPageData[0]->GemPageEquipCnt = 1;
    net::CSEquipGemData& place = *gear->GemPageData[0]->GemPageEquipData[0];
    place.Type = 1;
    int32_t order = 0;
    for (uint32_t id : gems) {
      ++order;
      if (id == 0) continue;
      net::CSEquipInlayGemEntry& entry = *place.GemList[place.GemCnt++];
      entry.OrderID = order;
      entry.GemData->ItemID = id;
      entry.GemData->ItemType = static_cast<uint8_t>(ItemType::ITEM_GEM);
    }
    Bag().UpdateEquipData(gear, false);
    Bag().UpdateEquipGemInlayData(gear);
  }
  static EquipData& Bag() { return *CurPlayer()->EquipData; }

  static Node& Find(std::string_view window, std::string_view name) {
    return *Mgr().GetUIWindowByType(window)->m_go->FindBelow(name);
  }
  static std::string Read(Node& below, std::string_view text) {
    return below.FindBelow(text)->Get<Text>()->GetText();
  }
  ScriptedConnection Server;
};

// --- stones

TEST_F(GemsTest, TheSevenHighestStonesOfAKindMayBeSet) {
  List<Thing> things{{kDust, 1}, {kHealth + 9, 1}};
  for (uint32_t level = 1; level <= 9; ++level) things.push_back({kPower + level, level});
  Own(things);
  OpenWindow("EquipSelectSettingGemUI", {7, 2, 1});
  Run(0.2f);
  const auto& rows = Find("EquipSelectSettingGemUI", "Content").Children();
  ASSERT_EQ(rows.size(), 7u);
  EXPECT_EQ(Read(*rows[0], "m_textAttr"), "Attack+9 ");
  EXPECT_FALSE(rows[0]->FindBelow("m_textAttr2")->Active());

  Pointer::Tap(*rows[1]->FindBelow("m_btnSettingGem"));
  auto asked = Server.Last<net::CSEquipInlayReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->ItemGID, 7u);
  EXPECT_EQ(asked->HoleID, 2u);
  EXPECT_EQ(asked->StoneGID, kPower + 8);
  Server.Reply(MakeRef<net::CSEquipInlayRes>());
  EXPECT_FALSE(Mgr().GetWindow<EquipSelectSettingGemUI>());
}

struct ComposeTest : GemsTest {
  void SetUp() override {
    GemsTest::SetUp();
    Own({{kPower + 1, 7}, {kPower + 2, 2}, {kPower + 9, 30}, {kHealth + 1, 3}});
    Kept().m_typePlayerSelect.clear();
    Kept().m_levelPlayerSelect.clear();
    Open();
  }
  static void Open() {
    Mgr().ShowWindowAsync<GemOneClickComUI>();
    Run(0.2f);
    Pointer::Tap(Find("GemOneClickComUI", "m_btnSelect"));
    Run(0.1f);
  }
  // "21x6 41x3"
  static std::string Items(std::string_view grid) {
    std::string text;
    for (Node* row :
         Find("GemOneClickComUI", grid).Get<LoopListView>()->GetNode()->FindBelow("Content")->Children()) {
      for (Node* cell : row->FindBelow("m_hlayCells")->Children()) {
        if (cell->Active()) text += Read(*cell, "m_textNum") + " ";
      }
    }
    return text;
  }
  static void Tick(std::string_view place, size_t which) {
    std::vector<Node*> ticks;
    for (Node* tick : Find("GemOneClickComUI", place).Children()) {
      if (tick->Active()) ticks.push_back(tick);  // the template is hidden
    }
    Pointer::Tap(*ticks[which]->FindBelow("m_toggleTick"));
    Run(0.1f);
  }
  static GemSelectSaveData& Kept() { return Saved<GemSelectSaveData>(); }
};

TEST_F(ComposeTest, WholeGroupsOfStonesBecomeHigherOnes) {
  EXPECT_EQ(Items("m_scrollUsed"), "6 3 ");
  EXPECT_EQ(Items("m_scrollMade"), "2 1 ");
  Pointer::Tap(Find("GemOneClickComUI", "m_btnSure"));
  auto asked = Server.Last<net::CSItemAutoComposeReq>();
  ASSERT_TRUE(asked);
  ASSERT_EQ(asked->ItemCnt, 2);
  EXPECT_EQ(asked->ItemIDList[0], static_cast<int32_t>(kPower + 1));

  Own({{kPower + 1, 1}, {kHealth + 1, 0}});
  Run(0.1f);
  EXPECT_EQ(Items("m_scrollUsed"), "") << "the bag has changed before the reply";
  EXPECT_TRUE(Find("GemOneClickComUI", "m_goNoUsed").Active());
}

TEST_F(ComposeTest, AStoneOfSeveralStacksIsAskedForOnce) {
  Own({{.Id = kPower + 1, .Count = 5, .Gid = 9}});
  Run(0.1f);
  EXPECT_EQ(Items("m_scrollUsed"), "6 3 3 ");
  Pointer::Tap(Find("GemOneClickComUI", "m_btnSure"));
  const auto asked = Server.Last<net::CSItemAutoComposeReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->ItemCnt, 2);
}

TEST_F(ComposeTest, TicksNarrowWhatIsUsed) {
  constexpr size_t kAllLevels = 8;  // nothing comes of the highest
  Tick("m_tfKinds", 0);
  EXPECT_EQ(Items("m_scrollUsed"), "3 ");
  EXPECT_EQ(Kept().m_typePlayerSelect, (List<int32_t>{2}));
  Tick("m_tfLevels", 0);
  EXPECT_EQ(Items("m_scrollUsed"), "");
  for (size_t level = 1; level < kAllLevels; ++level) Tick("m_tfLevels", level);
  Tick("m_tfKinds", 1);
  EXPECT_EQ(Items("m_scrollUsed"), "6 3 ") << "no tick at all means everything";
  EXPECT_FALSE(Find("GemOneClickComUI", "m_imgLeavesOut").Active());
}

TEST_F(ComposeTest, WhatHeLeavesOutStaysSoTheNextTime) {
  Tick("m_tfKinds", 0);
  Mgr().CloseWindow<GemOneClickComUI>();
  Open();
  EXPECT_EQ(Items("m_scrollUsed"), "3 ");
  Tick("m_tfLevels", 1);
  EXPECT_EQ(Items("m_scrollUsed"), "3 ") << "the ticks show what he has chosen";
  Tick("m_tfKinds", 0);
  EXPECT_EQ(Items("m_scrollUsed"), "6 3 ");
  Tick("m_tfLevels", 1);
  EXPECT_TRUE(Kept().m_typePlayerSelect.empty()) << "all, also kinds that a later version brings";

  for (size_t level = 0; level < 8; ++level) Tick("m_tfLevels", level);
  Mgr().CloseWindow<GemOneClickComUI>();
  Open();
  EXPECT_EQ(Items("m_scrollUsed"), "") << "he keeps them all";
}

// --- gems

struct PanelTest : GemsTest {
  void Open(uint32_t gem) {
    UISys::Mgr().ShowWindowAsync<GemSkillLinkDesUI>(
        [&](Handle<GemSkillLinkDesUI> window) { m_panel = window->CreateWidgetByType<GemTipsUI>(window->m_go); });
    m_panel->Init(Bag().GetGemInfo(gem));
    Run(0.2f);
  }
  bool Shows(std::string_view name) { return m_panel->m_go->FindBelow(name)->Active(); }
  void Tap(std::string_view name) { Pointer::Tap(*m_panel->m_go->FindBelow(name)); }
  Handle<GemTipsUI> m_panel;
};

TEST_F(PanelTest, AGemFindsItsPlace) {
  struct Case {
    const char* What;
    std::vector<uint32_t> Set;
    uint32_t Gem;
    uint32_t Order;  // 0: the gem isn't set
  };
  for (const Case& c : {Case{"the first one", {}, kRed, 1},
                        {"into the gap", {311, 312, 0, 313}, kRed, 3},
                        {"in place of a weaker one", {311, kRed}, kBetterRed, 2},
                        {"not beside a better one", {kBetterRed}, kRed, 0},
                        {"there is no place left", {311, 312, 313, 314, 315}, kRed, 0}}) {
    SetCurPlayer(MakeRef<PlayerData>());
    Own({{c.Gem, 1, ItemType::ITEM_GEM}});
    Wear(c.Set);
    Server.Sent.clear();
    Open(c.Gem);
    Tap("m_btnEquip");
    auto asked = Server.Last<net::CSGemInlayReq>();
    EXPECT_EQ(asked ? asked->OrderID : 0, c.Order) << c.What;
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(PanelTest, TheSixthAsksWhichOneToReplace) {
  Own({{kRed, 1, ItemType::ITEM_GEM}});
  Wear({311, 312, 313, 314, 315});
  Open(kRed);
  Node& fourth = *m_panel->m_go->FindBelow("m_tfGemRoot")->Children()[4];
  Pointer::Tap(fourth);
  EXPECT_FALSE(Server.Last<net::CSGemInlayReq>()) << "nobody has asked yet";
  Tap("m_btnEquip");
  EXPECT_TRUE(Shows("m_btnReplaceMask"));
  Pointer::Tap(fourth);
  ASSERT_TRUE(Server.Last<net::CSGemInlayReq>());
  EXPECT_EQ(Server.Last<net::CSGemInlayReq>()->OrderID, 4u);
  EXPECT_FALSE(Shows("m_btnReplaceMask"));
}

TEST_F(PanelTest, OnlyFreeCopiesOfALockedGemAreRolled) {
  struct Case {
    uint32_t Gem, Count;
    bool IsLocked, CanRoll;
  };
  for (const Case& c : {Case{kRed, 1, false, true},
                        {kRed, 1, true, false},
                        {kRed, 2, true, true},
                        {kBetterRed, 5, false, false}}) {
    SetCurPlayer(MakeRef<PlayerData>());
    Own({{c.Gem, c.Count, ItemType::ITEM_GEM, c.IsLocked}});
    Open(c.Gem);
    EXPECT_EQ(Shows("m_btnFresh"), c.CanRoll) << c.Gem << " " << c.Count << " " << c.IsLocked;
    EXPECT_EQ(Shows("m_btnUnlock"), c.IsLocked);
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(GemsTest, ARefusedRollCanBeTriedAgain) {
  Own({{kRed, 1, ItemType::ITEM_GEM}});
  Mgr().ShowWindowAsync<BaoshiXiLianUI>([](Handle<BaoshiXiLianUI> window) { window->Init(kRed, 1, 0); });
  auto roll = [this] {
    Server.Sent.clear();
    Run(0.3f);
    Pointer::Tap(Find("BaoshiXiLianUI", "m_btnSure"));
    return static_cast<bool>(Server.Last<net::CSGemRollReq>());
  };
  EXPECT_FALSE(roll()) << "he can't pay";
  Own({{kDust, 5}});
  EXPECT_TRUE(roll());
  auto sent = Server.Sent;
  EXPECT_FALSE(roll()) << "the server hasn't answered";

  Server.Sent = sent;
  auto refused = MakeRef<net::CSGemRollRes>();
  refused->Result->Ret = 1;
  Server.Reply(refused);
  EXPECT_TRUE(roll());
  auto done = MakeRef<net::CSGemRollRes>();
  done->NewGem->ItemID = kFirstOther;
  Server.Reply(done);
  EXPECT_TRUE(roll());
  EXPECT_EQ(Server.Last<net::CSGemRollReq>()->ItemID, kFirstOther);
  EXPECT_EQ(Server.Last<net::CSGemRollReq>()->Part, 0u) << "the new one lies in the bag";
}

// The second of two quick taps would roll a gem that he hasn't seen. Where the answer was lost, what the window
// offers may be gone.
TEST_F(GemsTest, WhatMayBeGoneIsNotTakenOnceMore) {
  const auto asks = [this](std::string_view window, std::string_view button, float after) {
    Run(after);
    Server.Sent.clear();
    InputState input;
    const Vec2 at = MiddleOnScreen(Find(window, button));
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
    return !Server.Sent.empty();
  };
  const auto loseAnswer = [] {
    GameTime::unscaledTime += 60;
    for (int32_t i = 0; i < 30; ++i) GameClient::Instance().OnUpdate();
  };
  Own({{kRed, 1, ItemType::ITEM_GEM}, {kDust, 50}, {kPower + 1, 1}});
  Mgr().ShowWindowAsync<BaoshiXiLianUI>([](Handle<BaoshiXiLianUI> window) { window->Init(kRed, 1, 0); });
  ASSERT_TRUE(asks("BaoshiXiLianUI", "m_btnSure", 1));
  auto rolled = MakeRef<net::CSGemRollRes>();
  rolled->NewGem->ItemID = kFirstOther;
  Server.Reply(rolled);
  EXPECT_FALSE(asks("BaoshiXiLianUI", "m_btnSure", 0.2f));
  EXPECT_TRUE(asks("BaoshiXiLianUI", "m_btnSure", 1.2f));
  loseAnswer();
  EXPECT_FALSE(Mgr().GetWindow<BaoshiXiLianUI>());

  OpenWindow("EquipSelectSettingGemUI", {7, 2, 1});
  ASSERT_TRUE(asks("EquipSelectSettingGemUI", "m_btnSettingGem", 1));
  EXPECT_FALSE(asks("EquipSelectSettingGemUI", "m_btnSettingGem", 1));
  loseAnswer();
  EXPECT_FALSE(Mgr().GetWindow<EquipSelectSettingGemUI>());
}
}  // namespace
