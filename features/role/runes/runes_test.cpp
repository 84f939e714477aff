#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "config/rows/rune.h"
#include "config/tables/test_tables.h"
#include "features/role/runes/rune_collection.h"
#include "features/role/runes/rune_plans.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/IFuWenUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/role.h"
#include "proto/rune.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"
#include "ui/window/way_out.h"

void InGame_runes();

namespace {
// Fire runes by quality: plain ones of two kinds, a core, two unique ones of one group, an effect. Then one of
// water.
constexpr uint32_t kPlain1 = 11, kPlain2 = 12, kPlain3 = 13, kOther1 = 21, kCore = 31, kUnique = 41,
                   kBetterUnique = 42, kPlainOfUnique = 43, kEffect = 51, kWater = 61;
constexpr uint32_t kSoil = 1001, kOfSoil = 90;  // the first of many

struct RunesWindowTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n254\n");
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nFuWenComposeNeedNum\t3\nFuWenComposeConsumeMax\t60\n");
    tables.Add<ResDef::AttrDataConfig>(
        "AttrID\tAttrShowName\tIsShowPercent\n1\tAttack\t0\n2\tLife\t0\n13\tLuck\t1\n");
    std::string ofSoil;
    for (uint32_t rune = 0; rune < kOfSoil; ++rune) ofSoil += Format("{0}\ts\t1\t5\t1\t0\t9\t1\t\n", kSoil + rune);
    tables.Add<ResDef::FuWenBaseConfig>(
        "FuWenID\tName\tFuWenType\tMagicType\tQuality\tIsUnique\tFuWenGroupID\tAttrObjectType\tImpactData\t"
        "SpecialProperty\tSpecialDesc\tSpecialDescNum1\tSpecialDescNum2\n"
        "11\tp1\t1\t4\t1\t0\t1\t1\t1,1,10\n12\tp2\t1\t4\t2\t0\t1\t1\t1,1,20.5\n13\tp3\t1\t4\t3\t0\t1\t1\t2,1,0.5\n"
        "21\to1\t1\t4\t1\t0\t2\t0\t13,1,0.125\n31\tc\t2\t4\t1\t0\t3\t1\t\n41\tu\t1\t4\t5\t1\t4\t1\t\n"
        "42\tU\t1\t4\t6\t1\t4\t1\t\n43\tg\t1\t4\t2\t0\t4\t1\t\n51\te\t1\t4\t4\t0\t5\t1\t\t1\t{0} and {1}\t5\t30\n"
        "61\tw\t1\t3\t1\t0\t6\t1\t\n" +
        ofSoil);
    tables.Add<ResDef::FuWenPageShowConfig>(
        "MagicType\tTabName\tPageBg\n3\tWater\t\n1\tPhysical\t\n5\tSoil\t\n4\tFire\t\n");
    tables.Add<ResDef::FuWenSlotConfig>(
        "SlotID\tFuWenType\tMagicType\tLevelLimit\tSlotScale\tSlotFuWenScale\tSlotPosX\n"
        "1\t1\t4\t1\t1\t1\t-200\n2\t1\t4\t1\t1\t1\t0\n3\t2\t4\t1\t1\t1\t200\n");
    tables.Add<ResDef::FuWenComposeShowConfig>(
        "MagicType\tFuWenType\tQuality\tFuWenID\n4\t1\t2\t12\n4\t1\t3\t13\n");
    tables.Add<ResDef::FuWenXiLianConfig>(
        "FuWenType\tQuality\tCanXiLian\tCostItemID\n1\t1\t1\t9\n1\t2\t1\t9\n1\t3\t0\t9\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\tItemType\n9\t1\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/role/runes", "ui/item", "ui/plant_item", "ui/tabs", "ui/attr"}) {
      Layouts::AddFolder(folder);
    }
    static const bool done = (InGame_runes(), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    auto base = MakeRef<net::CSRoleBaseData>();
    base->Level = 5;
    CurPlayer()->UpdateRoleBaseData(*base, true);
    FuWenNetMgr::Instance().Init();
  }

  using Counts = std::vector<std::pair<uint32_t, uint32_t>>;  // of runes
  static void Bag(const Counts& runes) {
    net::CSBagData bag;
    for (auto [id, count] : runes) {
      net::CSItemData& item = *bag.ItemData[static_cast<size_t>(bag.ItemCnt++)];
      item.ItemGID = 1000 + id;
      item.ItemID = id;
      item.StackCnt = count;
      item.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_FU_WEN);
      item.Detail->FuWenDetail = MakeRef<net::CSFuWenDetail>();
    }
    CurPlayer()->UpdateBagItemData(bag);
    CurPlayer()->EquipData->DropItemsMissingIn(bag);
  }
  void Slots(const std::vector<uint32_t>& runes) {
    auto notify = MakeRef<net::CSNotifyFuWenSlotData>();
    for (uint32_t rune : runes) {
      net::CSFuWenSlotEntry& slot = *notify->SlotList[notify->SlotCnt++];
      slot.SlotID = static_cast<int32_t>(notify->SlotCnt);
      slot.FuWenID = rune;
    }
    Server.Receive(notify);
  }
  Node& Open() {
    OpenFullWindow("FuWenUI", {4, 0});
    Run(0.2f);
    return *Mgr().GetUIWindowByType("FuWenUI")->m_go;
  }
  ScriptedConnection Server;
};

TEST_F(RunesWindowTest, TheBestRunesFillTheSlots) {
  const struct {
    const char* What;
    std::vector<uint32_t> Set;  // in two normal slots and one for cores
    Counts InBag;
    std::string Moves;
  } cases[] = {
      {"nothing of this element", {0, 0, 0}, {{kWater, 2}}, ""},
      {"one stack fills both", {0, 0, 0}, {{kPlain1, 3}}, "11>1 11>2 "},
      {"it stands in one already", {kPlain1, 0, 0}, {{kPlain1, 3}}, "11>2 "},
      {"all stand well", {kPlain2, kPlain2, kCore}, {{kPlain1, 3}}, ""},
      {"the better one comes first, cores have their own",
       {0, 0, 0},
       {{kPlain1, 1}, {kPlain3, 1}, {kCore, 2}},
       "13>1 31>3 11>2 "},
      {"one of a unique group", {0, 0, 0}, {{kUnique, 2}, {kBetterUnique, 1}, {kPlainOfUnique, 2}}, "42>1 "},
      {"it takes the place of its own group", {0, kUnique, 0}, {{kBetterUnique, 1}}, "42>2 "},
      {"that of another", {kPlain1, kPlain2, 0}, {{kPlain3, 1}}, "13>1 "},
  };
  for (const auto& [what, set, inBag, expected] : cases) {
    Bag(inBag);
    List<RuneSlot> slots;
    for (int32_t i = 0; i < 3; ++i) {
      slots.push_back({i + 1, static_cast<uint8_t>(i < 2 ? 1 : 2), false, set[static_cast<size_t>(i)]});
    }
    std::string moves;
    for (auto move : PlanInlays(slots, CurPlayer()->EquipData->GetTargetMagicFuWenItems(4))) {
      moves += Format("{0}>{1} ", move.ItemGID - 1000, move.SlotID);
    }
    EXPECT_EQ(moves, expected) << what;
  }
}

TEST_F(RunesWindowTest, ALockedSlotStaysAsItIs) {
  Bag({{kPlain1, 3}});
  const List<RuneSlot> slots = {{1, 1, true, 0}, {2, 1, false, 0}};
  auto moves = PlanInlays(slots, CurPlayer()->EquipData->GetAllFuWenList());
  ASSERT_EQ(moves.Count(), 1);
  EXPECT_EQ(moves[0].SlotID, 2);
}

TEST_F(RunesWindowTest, ComposingTakesWholeSetsAndSparesTheSmallestStacks) {
  const struct {
    const char* What;
    std::vector<RunePortion> Runes;
    int32_t Need, Most;
    std::string Picked, Made;
  } cases[] = {
      {"one stack is held back", {{kPlain1, 1}, {kOther1, 6}}, 3, 60, "21x6 ", "12x2 "},
      {"a part of one", {{kPlain1, 2}, {kOther1, 6}}, 3, 60, "21x6 ", "12x2 "},
      {"it splits a stack", {{kPlain1, 4}, {kOther1, 6}}, 3, 60, "21x6 11x3 ", "12x3 "},
      {"too few", {{kPlain1, 2}}, 3, 60, "", ""},
      {"two qualities", {{kPlain1, 3}, {kPlain2, 4}}, 3, 60, "12x3 11x3 ", "13x1 12x1 "},
      {"the limit cuts the second", {{kPlain1, 9}, {kPlain2, 6}}, 3, 10, "12x1 11x9 ", "13x0 12x3 "},
      {"nothing can be needed", {{kPlain1, 9}}, 0, 60, "", ""},
      {"no rune that is known", {{999, 9}}, 3, 60, "", ""},
  };
  auto text = [](const List<RunePortion>& runes) {
    std::string all;
    for (const RunePortion& each : runes) all += Format("{0}x{1} ", each.FuWenID, each.Count);
    return all;
  };
  for (const auto& [what, runes, need, most, expectedPicked, expectedMade] : cases) {
    List<RunePortion> own;
    own.assign(runes.begin(), runes.end());
    const auto picked = PickForCompose(own, need, most);
    EXPECT_EQ(text(picked), expectedPicked) << what;
    EXPECT_EQ(text(ComposedOf(picked, need)), expectedMade) << what;
  }
}

TEST_F(RunesWindowTest, TheBackKeyClosesTheTicksBeforeTheirWindow) {
  const Handle<FuWenOneClickComUI> window = Mgr().ShowWindow<FuWenOneClickComUI>();
  Run(0.5f);
  Pointer::Tap(*window->m_go->FindBelow("m_btnSelect"));
  LeaveByKey(*window);
  ASSERT_FALSE(window->IsFreed());
  EXPECT_FALSE(window->m_go->FindBelow("m_goSelect")->Active());
  LeaveByKey(*window);
  EXPECT_TRUE(window->IsFreed());
}

TEST_F(RunesWindowTest, AttributesAreSummedByReceiverAndEffectsByGroup) {
  RowList<ResDef::FuWenBaseConfig> runes;
  for (uint32_t id : {kPlain1, kPlain2, kPlain3, kOther1, kEffect, kEffect}) {
    runes.push_back(FuWenTables().GetFuWenBaseCfg(id));
  }
  std::string text;
  RuneSums sums = SumOfRunes(runes);
  for (const AttrRowData& row : sums.Attributes) text += row.Name + " " + row.Value + "; ";
  EXPECT_EQ(text, "id:21002023Attack +30; id:21002023Life ; Luck +12.5%; ") << "less than one isn't shown";
  ASSERT_EQ(sums.Effects.Count(), 1);
  EXPECT_EQ(sums.Effects[0], "10 and 60");
}

TEST_F(RunesWindowTest, WhatIsOfferedStaysMarkedWhenTheBagChanges) {
  Bag({{kPlain1, 1}, {kPlain2, 1}});
  Slots({0, 0, 0});
  Node& window = Open();
  Pointer::Tap(*window.FindBelow("m_tfSlotParent")->Children()[1]);
  auto marks = [&] {
    Run(0.2f);
    std::string all;
    for (const Node* cell :
         window.FindBelow("m_itemBag")->FindBelow("RuneRow")->FindBelow("m_hlayCells")->Children()) {
      if (cell->ActiveSelf()) all += cell->FindBelow("m_imgSelect")->ActiveSelf() ? "!" : ".";
    }
    return all;
  };
  EXPECT_EQ(marks(), "!.");
  Bag({{kPlain1, 1}, {kPlain2, 1}, {kPlain3, 1}});
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  EXPECT_EQ(marks(), ".!.") << "a better one has come";
}

TEST_F(RunesWindowTest, ASlotIsFilledAndExchangedFromTheBag) {
  Bag({{kPlain1, 1}, {kPlain2, 1}, {kCore, 1}});
  Slots({0, 0, 0});
  Node& window = Open();
  Pointer::Tap(*window.FindBelow("m_tfSlotParent")->Children()[1]);
  Run(0.2f);
  Pointer::Tap(*window.FindBelow("m_btnEquip"));
  ASSERT_TRUE(Server.Last<net::CSFuWenInlayReq>());
  EXPECT_EQ(Server.Last<net::CSFuWenInlayReq>()->ItemGID, 1000 + kPlain2) << "the best one is offered";
  Bag({{kPlain1, 1}, {kCore, 1}});
  Run(0.1f);
  EXPECT_TRUE(window.FindBelow("m_itemBag")->Active());
  Server.Reply(MakeRef<net::CSFuWenInlayRes>());
  Slots({kPlain2, 0, 0});
  EXPECT_FALSE(window.FindBelow("m_itemBag")->Active());

  GameEvent::Get<IFuWenUI>().ShowFuWenBag({FuWenBagScene::Exchange, 4, 1, kPlain2});
  Run(0.2f);
  Bag({});
  Run(0.1f);
  EXPECT_FALSE(window.FindBelow("m_btnExchange")->Active()) << "what is gone can't be set";
}

TEST_F(RunesWindowTest, AnotherSlotShowsItsRunesFromTheTop) {
  Counts runes;
  for (uint32_t rune = 0; rune < kOfSoil; ++rune) runes.push_back({kSoil + rune, 1});
  Bag(runes);
  Slots({0, 0, 0});
  Node& window = Open();
  const auto show = [&] {
    GameEvent::Get<IFuWenUI>().ShowFuWenBag({FuWenBagScene::Bag, 5, 0, 0});
    Run(0.2f);
  };
  show();
  LoopListView& list = *window.FindBelow("m_itemBag")->FindBelow("m_scrollFuWen")->Get<LoopListView>();
  list.MovePanelToItemIndex(14);
  ASSERT_FALSE(list.GetShownItemByItemIndex(0));
  Pointer::Tap(*list.GetShownItemByItemIndex(14)->GetNode()->FindBelow("m_hlayCells")->Children()[1]);
  Run(0.1f);
  EXPECT_FALSE(list.GetShownItemByItemIndex(0)) << "a tap moves nothing";
  show();
  EXPECT_TRUE(list.GetShownItemByItemIndex(0));
}

TEST_F(RunesWindowTest, ElementsWithoutAPlaceOfTheirOwnComeFirst) {
  std::string names;
  for (Node* tab : Open().FindBelow("m_itemTabs")->Children()) {
    if (tab->Active()) names += tab->FindBelow("NoSelectText")->Get<Text>()->GetText() + " ";
  }
  EXPECT_EQ(names, "Soil Physical Water Fire ");
}

TEST_F(RunesWindowTest, RunesThatNoTableKnowsDoNoHarm) {
  Node& window = Open();
  Slots({999, kPlain1, 999});
  Run(0.1f);
  Pointer::Tap(*window.FindBelow("m_tfSlotParent")->Children()[1]);
  Run(0.2f);
  ASSERT_TRUE(Mgr().GetWindow<FuWenDetailTipsUI>());
  Pointer::Tap(*Mgr().GetWindow<FuWenDetailTipsUI>()->m_go->FindBelow("m_btnUnload"));
  EXPECT_TRUE(Server.Last<net::CSRemoveFuWenReq>()) << "it can be taken out";
}

TEST_F(RunesWindowTest, ATipGoesWithItsRuneAlsoWithoutAnAnswer) {
  ShowRuneTip({.Scene = FuWenTipScene::SlotEquiped, .FuWenID = kPlain1, .SlotID = 1});
  for (uint32_t left : {kPlain1, 0u}) {
    Slots({left});
    Run(0.2f);
    EXPECT_EQ(static_cast<bool>(Mgr().GetWindow<FuWenDetailTipsUI>()), left != 0);
  }
}

TEST_F(RunesWindowTest, AnOfferForAnotherRuneIsNotShown) {
  Mgr().ShowWindowAsync<FuWenXiLian>([](Handle<FuWenXiLian> window) { window->Init({{0, 1}, kPlain1, 0}); });
  GameEvent::Get<IFuWenUI>().OnXiLianDataUpdate(static_cast<int32_t>(kPlain2));
  Node& window = *Mgr().GetWindow<FuWenXiLian>()->m_go;
  EXPECT_TRUE(window.FindBelow("m_goNewCaoWei")->Active());
  const size_t sent = Server.Sent.size();
  Run(0.3f);
  Pointer::Tap(*window.FindBelow("m_btnTiHuan"));
  EXPECT_EQ(Server.Sent.size(), sent) << "there is nothing to take";
}

// The second of two quick taps would throw away what the first one has brought.
TEST_F(RunesWindowTest, AnOfferIsSeenBeforeTheNextIsPaid) {
  Mgr().ShowWindowAsync<FuWenXiLian>([](Handle<FuWenXiLian> window) { window->Init({{0, 1}, kPlain1, 0}); });
  const auto asksAfter = [&](float seconds) {
    Run(seconds);
    Server.Sent.clear();
    InputState input;
    const Vec2 at = MiddleOnScreen(*Mgr().GetWindow<FuWenXiLian>()->m_go->FindBelow("m_btnXiLian"));
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
    return static_cast<bool>(Server.Last<net::CSFuWenXilianReq>());
  };
  ASSERT_TRUE(asksAfter(1));
  auto offer = MakeRef<net::CSFuWenXilianRes>();
  offer->NewFuWenID = kPlain2;
  Server.Reply(offer);
  EXPECT_FALSE(asksAfter(0.2f));
  EXPECT_TRUE(asksAfter(1.2f));
}

// The answer to a reroll was lost with the line.
TEST_F(RunesWindowTest, WhatTheServerOffersIsShown) {
  const auto shown = [] {
    return Mgr().GetWindow<FuWenXiLian>()->m_go->FindBelow("m_itemNewFuWen")->Active() ? "an offer" : "none";
  };
  Slots({kPlain1});
  Mgr().ShowWindowAsync<FuWenXiLian>([](Handle<FuWenXiLian> window) { window->Init({{0, 1}, kPlain1, kPlain2}); });
  Slots({kPlain1});
  EXPECT_STREQ(shown(), "none");
  Slots({kPlain2});
  EXPECT_FALSE(Mgr().GetWindow<FuWenXiLian>()) << "it was replaced";

  Bag({{kPlain1, 1}});
  Mgr().ShowWindowAsync<FuWenXiLian>([](Handle<FuWenXiLian> window) {
    window->Init({{1000 + kPlain1, 0}, kPlain1, 0});
  });
  GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
  ASSERT_TRUE(Server.Last<net::CSItemDetailReq>());
  auto rune = MakeRef<net::CSItemDetailRes>();
  rune->ItemDetail->ItemGID = 1000 + kPlain1;
  rune->ItemDetail->ItemType = static_cast<uint8_t>(net::ItemType::ITEM_FU_WEN);
  rune->ItemDetail->Detail->FuWenDetail = MakeRef<net::CSFuWenDetail>();
  rune->ItemDetail->Detail->FuWenDetail->XiLianFuwenID = static_cast<int32_t>(kPlain2);
  Server.Reply(rune);
  EXPECT_STREQ(shown(), "an offer");
  Bag({});
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  EXPECT_FALSE(Mgr().GetWindow<FuWenXiLian>()) << "it was replaced";

  Mgr().ShowWindowAsync<FuWenXiLian>([](Handle<FuWenXiLian> window) {
    window->Init({{1000 + kPlain2, 0}, kPlain1, 0});
  });
  Bag({{kPlain2, 1}});
  GameEvent::Get<IActorLogicEvent>().OnMainPlayerBagDataChange();
  EXPECT_FALSE(Mgr().GetWindow<FuWenXiLian>()) << "another one lies there now";
}

// The line holds, but the answer to a reroll comes after the player has been told that there is none.
TEST_F(RunesWindowTest, WhatALateAnswerOffersIsAskedFor) {
  Bag({{kPlain1, 1}});
  FuWenNetMgr::Instance().FuWenXiLianReq(1, {1000 + kPlain1, 0});
  GameTime::unscaledTime += 60;
  for (int32_t i = 0; i < 30; ++i) GameClient::Instance().OnUpdate();
  ASSERT_TRUE(Server.Last<net::CSItemDetailReq>());
  EXPECT_EQ(Server.Last<net::CSItemDetailReq>()->ItemGID, 1000 + kPlain1);
}
}  // namespace
