#include "config/rows/attribute.h"
#include "config/rows/build.h"
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "features/role/skins/star_windows.h"
#include "game/event/IFashionUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/test_items.h"
#include "game/player/own_money.h"
#include "game/player/skins/fashion_net_mgr.h"
#include "proto/fashion.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/role_data.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_skins();

namespace {
struct SkinWindows : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FashionConfig>(
        "FashionID\tName\tFashionType\tIconMale\tIconFemale\tQuality\tActiveItemID\tActiveItemCnt\tShowType\n"
        "11\tWorn\t1\tworn\tworn\t1\t90\t1\t0\n12\tAvailable\t1\tavailable\tavailable\t1\t91\t1\t0\n"
        "13\tRising\t1\trising\trising\t1\t90\t1\t0\n14\tSecret\t1\tsecret\tsecret\t5\t90\t1\t1\n"
        "15\tMissing\t1\tmissing\tmissing\t5\t90\t1\t0\n"
        "41\tTulip\t4\ttulip\t\t1\t0\t0\t0\n42\tEggplant\t4\teggplant\t\t1\t0\t0\t0\n"
        "51\tBoth\t5\trose\t\t1\t0\t0\t0\n");
    tables.Add<ResDef::BridPlantFashionConfig>("FashionID\tMainPlantFashionID\tVicePlantFashionID\n51\t41\t42\n");
    tables.Add<ResDef::FashionUpStarConfig>(
        "FashionID\tFashionStar\tConsume\tBuildID\tImpactData\n"
        "11\t1\t90,1 92,1\t70\t1,1,5\n11\t2\t90,1 92,1\t70\t1,1,8\n11\t3\t\t71\t1,1,9\n13\t1\t90,1 "
        "91,1\t70\t1,1,5\n13\t2\t\t71\t1,1,8\n51\t1\t41,0 42,0\t\t\n51\t2\t\t\t\n");
    tables.Add<ResDef::FashionSlotConfig>("SlotID\tType\tSlotSubID\tUnlockParam\n1\t1\t1\t0\n2\t1\t1\t0\n");
    tables.Add<ResDef::FashionYuanfenConfig>(
        "YuanfenID\tName\tYuanfenLevel\tUpNeedDemand\tIsActive\tMaxStarNum\tUpLvNeedCurrencyId\tUpLvNeedCurrencyNu"
        "m\n"
        "5\tFriends\t1\t11,1 13,1\t1\t2\t2\t100\n");
    tables.Add<ResDef::BuildConfig>(
        "BuildID\tName\tDesc\tDescVal\n70\tHit\tHits {0} times\t3\n71\tHit\tHits {0} times\t4\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\n1\tAttack\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n90\n91\n92\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/skins");
    static const bool done = [] {
      InGame_skins();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    FashionNetMgr::Instance().Init();
    OwnItem(91, 1);
    Tell({{11, 1}, {13, 1}});
  }
  // Tells the player's skins, of which he wears the first one. `inSlot`: the skin in the first slot.
  void Tell(std::vector<std::pair<int32_t, uint8_t>> skins, int32_t inSlot = 0) {
    auto data = ProtoUtil::New<net::CSFashionData>();
    for (auto [id, star] : skins) {
      net::CSFashionEntry& entry = *data->FashionList[static_cast<size_t>(data->FashionCount)];
      entry.FashionID = id;
      entry.StarLevel = star;
      entry.IsWear = data->FashionCount++ == 0;
    }
    data->SkillPlanCnt = 2;
    for (size_t i = 0; i < 2; ++i) {
      net::CSFashionSkillPlanEntry& plan = *data->SkillPlanList[i];
      plan.FashionType = 1;
      plan.PlanID = static_cast<uint32_t>(i) + 1;
      plan.SlotTypeCnt = 2;
      for (int32_t slot = 0; slot < 2; ++slot) {
        plan.SlotTypeList[static_cast<size_t>(slot)]->SlotID = slot + 1;
        plan.SlotTypeList[static_cast<size_t>(slot)]->SlotCnt = 1;
      }
    }
    data->SkillPlanList[0]->SlotTypeList[0]->SlotList[0]->FashionID = inSlot;
    CurPlayer()->FashionData->UpdateFashionData(data, true);
    GameEvent::Get<IFashionUI>().UpdateFashionData();
    Run(0.1f);
  }
  void Open(int32_t page) {
    OpenFullWindow("FashionUI", {page});
    Run(0.1f);
  }
  static Node* Find(std::string_view name) { return Mgr().GetUIWindowByType("FashionUI")->m_go->FindBelow(name); }
  ScriptedConnection Server;
};

TEST_F(SkinWindows, CardsBeginWithWhatCallsForThePlayer) {
  Open(1);
  std::string shown;
  for (const Node* card : Find("SkinPageNodeItemGroup")->FindBelow("m_tfItemRoot")->Children()) {
    if (card->Active()) shown += card->FindBelow("m_imgFashionIcon")->Get<Image>()->Shows.Name() + " ";
  }
  EXPECT_EQ(shown, "worn available rising missing ") << "the secret one can't be had yet";
  EXPECT_FALSE(Find("m_btnLeft")->Active());
  EXPECT_TRUE(Find("m_btnUnWear")->Active());
  Pointer::Tap(*Find("m_btnRight"));
  EXPECT_EQ(Read("m_textFashionName"), "Available");
  Pointer::Tap(*Find("m_btnActive"));
  ASSERT_TRUE(Server.Last<net::CSActiveFashionReq>());
  EXPECT_EQ(Server.Last<net::CSActiveFashionReq>()->FashionID, 12u);
}

TEST_F(SkinWindows, MoneyForABondCallsForThePlayerAtOnce) {
  FuncOpenMgr::Instance().Init();
  auto open = ProtoUtil::New<net::CSGuideFuncOpenedRes>();
  open->FuncOpenedCnt = 1;
  open->FuncOpenedList[0] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_FASHION_YUANFEN);
  Server.Receive(open);
  Open(1);
  EXPECT_FALSE(Find("m_tfYuanFenRedPoint")->ActiveSelf());
  OwnMoney(2, 100);
  Run(0.1f);
  EXPECT_TRUE(Find("m_tfYuanFenRedPoint")->ActiveSelf());
}

TEST_F(SkinWindows, AStarCostsEitherOfTwoThingsAndTheLastOneClosesItsWindow) {
  Mgr().ShowWindowAsync<FashionUpStarUI>([](Handle<FashionUpStarUI> window) { window->Init(13); });
  Run(0.3f);
  Handle<FashionUpStarUI> window = Mgr().GetWindow<FashionUpStarUI>();
  Pointer::Tap(*window->m_btnUpStar->GetNode());
  ASSERT_TRUE(Server.Last<net::CSUpFashionStarReq>()) << "the second one is there";
  auto reply = MakeRef<net::CSUpFashionStarRes>();
  reply->FashionID = 13;
  Server.Reply(reply);
  EXPECT_TRUE(Mgr().GetWindow<FashionStarUpSuccessUI>());
  EXPECT_TRUE(Mgr().GetWindow<FashionUpStarUI>());
  Tell({{11, 1}, {13, 2}});
  EXPECT_FALSE(Mgr().GetWindow<FashionUpStarUI>());
}

TEST_F(SkinWindows, TheRareThingPaysForNoTapThatWasMeantForTheUsualOne) {
  for (uint32_t item : {90, 92}) OwnItem(item, 1);
  Mgr().ShowWindowAsync<FashionUpStarUI>([](Handle<FashionUpStarUI> window) { window->Init(11); });
  Run(1);
  const Node& button = *Mgr().GetWindow<FashionUpStarUI>()->m_btnUpStar->GetNode();
  EXPECT_FALSE(Pointer::IsTooNew(button, MiddleOnScreen(button)));
  OwnItem(90, 0);
  Tell({{11, 2}});
  Run(0.5f);
  EXPECT_TRUE(Pointer::IsTooNew(button, MiddleOnScreen(button)));
  Run(0.5f);
  EXPECT_FALSE(Pointer::IsTooNew(button, MiddleOnScreen(button)));
}

// Not every star raises the skill: the player reads what he doesn't have yet, and from which star on.
TEST_F(SkinWindows, TheNextSkillIsThatOfTheStarThatRaisesIt) {
  constexpr char kFromStar[] = "id:21001044：", kNextStar[] = "id:21002016";
  for (auto [skin, from] : {std::pair{11u, kFromStar}, {13u, kNextStar}}) {
    Mgr().ShowWindowAsync<FashionUpStarUI>([skin = skin](Handle<FashionUpStarUI> window) { window->Init(skin); });
    Run(0.3f);
    const Node& skill = *Mgr().GetWindow<FashionUpStarUI>()->m_itemSkillDetail2;
    EXPECT_EQ(skill.Find("m_textDesc")->Get<Text>()->GetText(), from);
    Mgr().CloseWindow<FashionUpStarUI>();
  }
}

TEST_F(SkinWindows, AStarOfAHybridsSkinNeedsThoseOfItsParents) {
  Tell({{11, 1}, {41, 2}, {42, 1}, {51, 1}});
  Mgr().ShowWindowAsync<FashionUpStarUI>([](Handle<FashionUpStarUI> window) { window->Init(51); });
  Run(0.3f);
  Handle<FashionUpStarUI> window = Mgr().GetWindow<FashionUpStarUI>();
  auto starsOf = [&](std::string_view parent) {
    const Node* price = window->m_go->FindBelow(parent);
    return price->Active() ? price->FindBelow("m_textStars")->Get<Text>()->GetText() : "";
  };
  EXPECT_NE(starsOf("m_itemParent1").find("2<"), std::string::npos) << starsOf("m_itemParent1");
  EXPECT_NE(starsOf("m_itemParent2").find("1<"), std::string::npos) << starsOf("m_itemParent2");
  EXPECT_TRUE(window->m_goPlantFashionText->Active());
  Pointer::Tap(*window->m_btnUpStar->GetNode());
  EXPECT_FALSE(Server.Last<net::CSUpFashionStarReq>());
  Tell({{11, 1}, {41, 2}, {42, 2}, {51, 1}});
  Pointer::Tap(*window->m_btnUpStar->GetNode());
  EXPECT_TRUE(Server.Last<net::CSUpFashionStarReq>());
}

TEST_F(SkinWindows, SkillsGoIntoTheSelectedSlotOfThePlanInUse) {
  Open(2);
  EXPECT_TRUE(Find("m_itemNoSelectRoot")->Active());
  Pointer::Tap(*Find("m_tfSlotPosRoot")->Children()[2]->FindBelow("m_btnClick"));
  Run(0.1f);
  Pointer::Tap(*Find("SlotChooseSkillItem")->FindBelow("m_btnWear"));
  Ref<net::CSEquipFashionBuildReq> asked = Server.Last<net::CSEquipFashionBuildReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->SlotID, 2);
  EXPECT_EQ(asked->PlanID, 1u);
  Server.Reply(MakeRef<net::CSEquipFashionBuildRes>());
  const size_t sent = Server.Sent.size();
  Node* plans = Find("m_rectToggleRoot");
  Pointer::Tap(*plans->Children()[1]);
  EXPECT_EQ(Server.Sent.size(), sent) << "it is in use already";
  Pointer::Tap(*plans->Children()[2]);
  EXPECT_TRUE(Server.Last<net::CSChangeFashionSkillPlanReq>());
}

TEST_F(SkinWindows, ABondIsAskedForOnlyWithAllThatItNeeds) {
  OpenWindow("FashionYuanFenUI");
  Run(0.3f);
  auto tap = [] {
    Pointer::Tap(*Mgr()
                      .GetUIWindowByType("FashionYuanFenUI")
                      ->m_go->FindBelow("FashionYuanFenListItem")
                      ->FindBelow("m_btnUpLv"));
  };
  tap();
  EXPECT_FALSE(Server.Last<net::CSUpFashionYuanfenLevelReq>()) << "he is short of money";
  CurPlayer()->UpdatePlayerCurrencyData(2, 100);
  tap();
  EXPECT_TRUE(Server.Last<net::CSUpFashionYuanfenLevelReq>());
}
}  // namespace
