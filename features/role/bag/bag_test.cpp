/*
 * Drives the bag in a window with small tables and checks what the player would see. Own and Wear
 * feed server messages to the player's EquipData, Show opens the node on a tab, and Slots, Ids and
 * Tap work on the slots that are active. Tips and gem events write into s_seen, which tells where
 * a tap has led. Changes that come by events appear after Run has let a frame pass, since they
 * just mark the list stale. SetUp gives each test a new player and an empty s_seen.
 */
#include "features/role/bag/bag.h"
#include "config/rows/attribute.h"
#include "config/rows/equip.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IEquipUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/item_info.h"
#include "proto/guide.h"
#include "proto/item_use.h"
#include "proto/role.h"
#include "ui/item/item_tip.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

// The page on which the bag lies, and the tips that others bring.
struct BagWindow : UIWindow {};
std::string s_seen;
template <class T>
struct SeenTip : UIWindow, ShowsItem {
  void ShowItem(const ItemTipAsk& ask) override { s_seen += Format("{0} {1} ", TypeName<T>(), ask.Info->ItemId); }
};
struct UseGoodsUI : SeenTip<UseGoodsUI> {};
struct EquipTipsUI : SeenTip<EquipTipsUI> {};
struct EquipCompareTipsUI : SeenTip<EquipCompareTipsUI> {};

namespace {
using net::ItemType;

// Fill reads the kind of a thing from its id: goods below 100, gear below 300, gems from there on.
// A new constant must lie in the right range.
constexpr uint32_t kLeaf = 8, kChest = 9, kStone = 21, kHat = 101, kBetterHat = 102, kCoat = 201;
constexpr uint32_t kHatGem = 301, kBetterHatGem = 302, kCoatGem = 303;

struct BagTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::AttrDataConfig>("AttrID\tFightValWeight\n1\t1\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\tItemType\tQuality\tFunc\n8\t1\t1\t2\n9\t1\t3\n10\t1\t3\n21\t2\t2\n");
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n210\n");
    tables.Add<ResDef::StoneConfig>("ItemID\tType\tLevel\n21\t1\t1\n");
    tables.Add<ResDef::EquipTypeConfig>("Type\tTypeName\n1\tHat\n2\tCoat\n");
    // 102 beats 101 for the same place, with a PinJie of 2 against 1; 201 is alone in its place.
    tables.Add<ResDef::EquipConfig>(
        "ItemID\tType\tPinJie\tWearMinLv\tImpactData\n101\t1\t1\t1\t1,1,10\n102\t1\t2\t1\t1,1,20\n201\t2\t1\t1\t1,"
        "1,5"
        "\n");
    // 301 and 302 share place 1 and type 7, with 302 of higher quality; 303 belongs to place 2.
    tables.Add<ResDef::GemBaseConfig>(
        "ItemID\tQuality\tBindPart\tGemType\n301\t2\t1\t7\n302\t3\t1\t7\n303\t2\t2\t8\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/role/bag", "features/role/gems"}) Layouts::AddFolder(folder);
    Layouts::AddText("bag_test.ui",
                     "window BagWindow\nwindow UseGoodsUI\nwindow EquipTipsUI\nwindow EquipCompareTipsUI\n");
    static const bool done = (RegisterWindows<UseGoodsUI, EquipTipsUI, EquipCompareTipsUI>(), true);
    ASSERT_TRUE(done);
    FuncOpenMgr::Instance().Init();
    SetCurPlayer(MakeRef<PlayerData>());
    auto base = ProtoUtil::New<net::CSRoleBaseData>();
    base->Level = 5;
    CurPlayer()->UpdateRoleBaseData(*base, true);
    GameEvent::AddListener<&BagTest::HearGem>(IEquipUI_Event::ShowGemTips, this);
    s_seen.clear();
  }
  void TearDown() override {
    // The listener holds `this`, and the fixture object ends with its test.
    GameEvent::RemoveListener<&BagTest::HearGem>(IEquipUI_Event::ShowGemTips, this);
    TestUI::TearDown();
  }
  void HearGem(Ref<ItemInfo> gem, bool isShown) {
    s_seen += isShown ? Format("gem {0} ", gem->ItemID()) : "no gem ";
  }

  // Puts these things into the bag; the number of a thing is its id.
  static void Own(const std::vector<std::pair<uint32_t, uint32_t>>& things) {
    // Adds to what is there: a thing sent by an earlier call stays in the bag. The event then
    // makes an open bag stale.
    auto bag = ProtoUtil::New<net::CSBagData>();
    for (auto [id, count] : things) Fill(*bag->ItemData[bag->ItemCnt++], id, count);
    Bag().UpdateBagItemData(*bag);
    GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  }
  static void Fill(net::CSItemData& item, uint32_t id, uint32_t count) {
    item.ItemGID = item.ItemID = id;
    item.StackCnt = count;
    ItemType kind = id < 100 ? ItemType::ITEM_GOODS : id < 300 ? ItemType::ITEM_EQUIP : ItemType::ITEM_GEM;
    item.ItemType = static_cast<uint8_t>(kind);
    if (kind == ItemType::ITEM_EQUIP) item.Detail->EquipDetail = ProtoUtil::New<net::CSEquipDetail>();
    if (kind == ItemType::ITEM_GEM) item.Detail->GemDetail = ProtoUtil::New<net::CSGemDetail>();
  }
  static void Wear(uint32_t id) {
    auto gear = ProtoUtil::New<net::CSEquipData>();
    Fill(*gear->EquipList[gear->EquipCnt++], id, 1);
    // The worn copy gets gid 1, which none of the constants above uses, so it doesn't share a gid
    // with the same thing in the bag. No event is sent here; a test with an open bag has to send
    // it.
    gear->EquipList[0]->ItemGID = 1;
    Bag().UpdateEquipData(gear, false);
  }
  static EquipData& Bag() { return *CurPlayer()->EquipData; }

  void Show(EquipPageTabType tab) {
    Handle<BagWindow> window = Mgr().ShowWindow<BagWindow>();
    m_bag = window->CreateWidgetByType<EquipPageBagNode>(window->m_go);
    m_bag->ShowChooseTapTypeItems(tab);
    Run(0.1f);
  }
  std::vector<EquipPageBagNodeItem*> Slots() const {
    std::vector<EquipPageBagNodeItem*> slots;
    for (Handle<EquipPageBagNodeItemGroup> row : m_bag->Rows()) {
      for (const Handle<EquipPageBagNodeItem>& slot : row->GetItemList()) {
        // Leaves out inactive slots, such as those behind the last thing in a row of six. Fetch
        // the pointers anew after a change of the list.
        if (slot->m_go->Active()) slots.push_back(slot.Get());
      }
    }
    return slots;
  }
  std::string Ids() const {
    std::string ids;
    for (EquipPageBagNodeItem* slot : Slots()) ids += Format("{0} ", slot->Item()->ItemID());
    return ids;
  }
  void Tap(size_t slot) {
    Pointer::Tap(*Slots()[slot]->m_go);
    Run(0.1f);
  }
  Handle<EquipPageBagNode> m_bag;
  ScriptedConnection Server;
};

// Before the function opens, the tab isn't there either.
TEST_F(BagTest, GemsAreNoNewsUntilTheirFunctionOpens) {
  // A gem for a bare place would be news, but HasNewsInTab asks first whether the function is
  // open.
  Own({{303, 1}});
  EXPECT_FALSE(HasNewsInTab(EquipPageTabType::Stone));
  auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
  opened->FuncOpenedList[opened->FuncOpenedCnt++] = 210;
  Server.Receive(opened);
  EXPECT_TRUE(HasNewsInTab(EquipPageTabType::Stone));
}

TEST_F(BagTest, EachTabHasItsThingsInTheirOrder) {
  Own({{kLeaf, 3},
       {10, 1},
       {kChest, 2},
       {kStone, 4},
       {kHat, 1},
       {kBetterHat, 1},
       {kCoat, 1},
       {kHatGem, 1},
       {kCoatGem, 1}});
  Show(EquipPageTabType::Material);
  // 9 and 10 have quality 3 and go by id, though 10 was sent first; 8 has quality 1.
  EXPECT_EQ(Ids(), "9 10 8 ");
  m_bag->ShowChooseTapTypeItems(EquipPageTabType::Equip);
  Run(0.1f);
  EXPECT_EQ(Ids(), "102 101 201 ");
  m_bag->ShowChooseTapTypeItems(EquipPageTabType::Stone);
  Run(0.1f);
  EXPECT_EQ(Ids(), "21 301 303 ");

  Pointer::Tap(*m_bag->m_go->FindBelow("m_btnDropDown"));
  Run(0.1f);
  Pointer::Tap(*m_bag->m_go->FindBelow("m_tfTitleNode")->Children()[3]);  // behind the template and "all"
  Run(0.1f);
  // Child 3 is entry 2 of the filter, the place of 303; 301 is bound to place 1 and drops out.
  EXPECT_EQ(Ids(), "21 303 ") << "stones fit everywhere";
}

// Rows that the tab before didn't have get their marks, too.
TEST_F(BagTest, WhatIsNewIsMarkedUntilTheBagChanges) {
  // With the better hat on, the one in the bag gets no arrow, which would hide the mark of what is
  // new.
  Wear(kBetterHat);
  auto bag = ProtoUtil::New<net::CSBagData>();
  Fill(*bag->ItemData[bag->ItemCnt++], kHat, 1);
  bag->ItemData[0]->Detail->EquipDetail->IsNew = 1;
  Bag().UpdateBagItemData(*bag);
  Show(EquipPageTabType::Equip);
  auto isMarked = [&] { return Slots()[0]->m_goNew->Active(); };
  EXPECT_TRUE(isMarked());
  // Money marks the list stale just on the tab for materials, so gear isn't shown again and keeps
  // its mark.
  GameEvent::Get<IActorLogicEvent>().OnPlayerOtherCurrencyChange({}, 5);
  Run(0.1f);
  EXPECT_TRUE(isMarked());
  // A leaf belongs to another tab, yet this change of the bag rebuilds the open one, and the mark
  // doesn't come a second time.
  Own({{kLeaf, 1}});
  Run(0.1f);
  EXPECT_FALSE(isMarked());

  // It came while the page was hidden, and the player is led straight to its tab.
  m_bag->Show(false);
  bag->ItemData[0]->StackCnt = 2;
  Bag().UpdateBagItemData(*bag);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  m_bag->Show(true);
  // The event has left the list stale; this show clears that, or the next OnUpdate would show the
  // list again and lose the mark.
  m_bag->ShowChooseTapTypeItems(EquipPageTabType::Equip);
  Run(0.1f);
  EXPECT_TRUE(isMarked());
}

TEST_F(BagTest, ATapLeadsToTheTipThatSuitsTheThing) {
  Own({{kLeaf, 3}, {kHat, 1}, {kCoat, 1}, {kHatGem, 1}, {kCoatGem, 1}});
  Wear(kHat);
  Show(EquipPageTabType::Material);
  Tap(0);
  EXPECT_EQ(std::exchange(s_seen, ""), "UseGoodsUI 8 ");
  Mgr().CloseWindow("UseGoodsUI");

  m_bag->ShowChooseTapTypeItems(EquipPageTabType::Equip);
  Run(0.1f);
  Tap(0);
  Mgr().CloseWindow("EquipCompareTipsUI");
  Tap(1);
  EXPECT_EQ(std::exchange(s_seen, ""), "EquipCompareTipsUI 101 EquipTipsUI 201 ") << "he wears a hat, but no coat";
  Mgr().CloseWindow("EquipTipsUI");

  m_bag->ShowChooseTapTypeItems(EquipPageTabType::Stone);
  Run(0.1f);
  // Slot 0 is 301 and slot 1 is 303; the second tap on 303 deselects it, which is heard as "no
  // gem".
  for (size_t slot : {0u, 1u, 1u}) Tap(slot);
  EXPECT_EQ(s_seen, "gem 301 gem 303 no gem ");
}

TEST_F(BagTest, ArrowsAndShadesFollowWhatIsWornAndSet) {
  Own({{kHat, 1}, {kBetterHat, 1}, {kHatGem, 1}, {kBetterHatGem, 1}});
  Wear(kHat);
  Show(EquipPageTabType::Equip);
  auto shows = [&](size_t slot, std::string_view mark) { return Slots()[slot]->m_go->FindBelow(mark)->Active(); };
  EXPECT_TRUE(shows(0, "m_goChange"));
  EXPECT_FALSE(shows(1, "m_goChange"));
  Wear(kBetterHat);
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerEquipChange();
  Run(0.1f);
  EXPECT_FALSE(shows(0, "m_goChange"));

  auto gear = ProtoUtil::New<net::CSEquipData>();
  gear->UsingPageID = gear->GemPageCnt = gear->GemPageData[0]->GemPageID = 1;
  gear->GemPageData[0]->GemPageEquipCnt = 1;
  net::CSEquipGemData& place = *gear->GemPageData[0]->GemPageEquipData[0];
  place.Type = place.GemCnt = place.GemList[0]->OrderID = 1;
  Fill(*place.GemList[0]->GemData, kHatGem, 1);
  m_bag->ShowChooseTapTypeItems(EquipPageTabType::Stone);
  // Own just marks the list stale, so the data of the gem that is set arrives before the next
  // frame rebuilds it.
  Own({{kHatGem, 2}});
  Bag().UpdateEquipGemInlayData(gear);
  Run(0.1f);
  EXPECT_EQ(Ids(), "302 301 ");
  EXPECT_TRUE(shows(0, "m_tfRedRoot")) << "it is better than the one that is set";
  EXPECT_TRUE(shows(1, "m_goMask")) << "one of these is set already";
}
}  // namespace
