#include "base/number.h"
#include "config/rows/build.h"
#include "config/rows/function.h"
#include "config/rows/plant.h"
#include "config/rows/player_level.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/text.h"
#include "features/plants/summons/draw_result.h"
#include "features/plants/summons/summon_button.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/ITargetGiftUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/item_helper.h"
#include "game/shop/shop_net_mgr.h"
#include "game/summons/draw_card_data_mgr.h"
#include "game/summons/draw_card_net_mgr.h"
#include "game/summons/nature_call.h"
#include "game/summons/star_sky_wish.h"
#include "game/text/time_util.h"
#include "proto/guide.h"
#include "proto/nature_call.h"
#include "proto/plant_box.h"
#include "proto/plant_box_config.h"
#include "proto/wishing_well.h"
#include "ui/confirm/draw_plant_box_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/reward/new_plants.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"
#include "ui/window/way_out.h"

void InGame_summons();

namespace {
struct SummonButtonWindow : UIWindow {};

constexpr int32_t kBox = 1, kDaisy = 101, kRose = 102, kUnknown = 999;
constexpr int32_t kGold = 2, kDiamonds = 3;

struct SummonWindows : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncOpenConfig>("FuncID\tFuncNameID\n250\tBox\n251\tHatching\n701\tLimited\n");
    tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n21001332\t2\t{0} {1:0.####}%\n");
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tQuality\tName\n101\t1\t2\tDaisy\n102\t1\t5\tRose\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plants/summons");
    static const bool done = [] {
      InGame_summons();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    DrawCardNetMgr::Instance().Init();
    TellBox();
  }
  void TellBox(ResDef::DrawPanelType panel = ResDef::DrawPanelType::DRAW_PANEL_TYPE_COMMOD) {
    auto boxes = MakeRef<net::CSNotifyBuyBoxConfig>();
    auto looks = MakeRef<net::CSNotifyBuyBoxResourceConfig>();
    auto wishes = MakeRef<net::CSNotifyBuyBoxWishConfig>();
    auto chances = MakeRef<net::CSNotifyBuyBoxChanceConfig>();
    auto records = MakeRef<net::CSNotifyBuyBoxData>();
    net::CSBuyBoxConfigEntry& box = *boxes->BoxList[boxes->BoxCnt++];
    box.BoxID = box.ResourceID = box.WishPoolID = box.CardPoolID = kBox;
    box.FreeRefreshInterval = 60;
    looks->ResourceCnt = 1;
    looks->ResourceList[0]->ResourceID = kBox;
    looks->ResourceList[0]->DrawCardPanelType = static_cast<int32_t>(panel);
    for (int32_t plant : {kDaisy, kRose}) {
      net::CSBuyBoxWishEntry& wish = *wishes->WishList[static_cast<size_t>(wishes->WishCnt++)];
      wish.WishPoolID = kBox;
      wish.PlantID = plant;
      net::CSBuyBoxChanceEntry& chance = *chances->BoxList[static_cast<size_t>(chances->BoxCnt++)];
      chance.CardPoolID = kBox;
      chance.CardPoolType = 1;
      chance.ShowID = static_cast<uint32_t>(plant);
      chance.ShowQuality = plant == kRose ? 5 : 2;
    }
    records->BuyBoxDataCount = 1;
    records->BuyBoxDataList[0]->BoxID = kBox;
    records->BuyBoxDataList[0]->BlessPlantData->BlessPlantID = kRose;
    Server.Receive(looks);
    Server.Receive(boxes);
    Server.Receive(wishes);
    Server.Receive(chances);
    Server.Receive(records);
  }
  static void OpenHall() {
    DrawCardDataMgr::AutoSkipDrawCardAnim = true;
    GameEvent::Get<IDrawCardUI>().ShowDrawCardMainUI(DrawCardUIPageType::PlantBox, kBox);
    Run(0.1f);
  }
  static void Draw(const std::vector<int32_t>& plants, int32_t refused = 0) {
    auto res = MakeRef<net::CSBuyPlantBoxRes>();
    res->Result->Ret = static_cast<decltype(res->Result->Ret)>(refused);
    res->BoxID = kBox;
    for (int32_t plant : plants) {
      res->BuyBoxPlantList[static_cast<size_t>(res->BuyBoxPlantCount++)]->PlantID = plant;
    }
    GameEvent::Get<IDrawCardUI>().OnDrawCardRes(res);
  }
  static Ref<net::CSBuyPlantBoxRes> DrawnWith(int32_t prize) {
    auto drawn = MakeRef<net::CSBuyPlantBoxRes>();
    drawn->BoxID = kBox;
    ItemHelper::Add(*drawn->BootyList, prize, 0, 5);
    return drawn;
  }
  static size_t PrizesShown() {
    const UIWindow* rewards = Open("GetRewardUI");
    if (!rewards) return 0;
    return rewards->m_go->FindBelow("m_tfRewardNode")->Children().size() - 1;  // without the template
  }
  static UIWindow* Open(std::string_view name) { return Mgr().GetUIWindowByType(name); }
  void OpenFunction(ResDef::FuncType function) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedCnt = 1;
    opened->FuncOpenedList[0] = static_cast<uint32_t>(function);
    Server.Receive(opened);
  }
  // Opens the page of the usual box, or that of the limited one.
  void OpenPage(bool isLimited, bool isSkipping) {
    using enum ResDef::DrawPanelType;
    FuncOpenMgr::Instance().Init();
    OpenFunction(ResDef::FuncType::FUNC_TYPE_DRAW_UP_BOX);
    TellBox(isLimited ? DRAW_PANEL_TYPE_UP : DRAW_PANEL_TYPE_COMMOD);
    DrawCardDataMgr::AutoSkipDrawCardAnim = DrawCardDataMgr::AutoSkipDrawCardAnimUp = isSkipping;
    GameEvent::Get<IDrawCardUI>().ShowDrawCardMainUI(
        isLimited ? DrawCardUIPageType::UpBox : DrawCardUIPageType::PlantBox, kBox);
    Run(0.1f);
  }
  static bool AreTurned() { return Open("DrawPlantDisplayAllUI")->m_go->FindBelow("m_goBtnRoot")->Active(); }
  ScriptedConnection Server;
};

TEST_F(SummonWindows, HatchingHasNoTabBeforeItOpens) {
  OpenHall();
  Node* tabs = Open("DrawCardMainUI")->m_go->FindBelow("m_itemTab")->Parent();
  EXPECT_EQ(tabs->Children().size(), 2u) << "the template, and the box";
}

TEST_F(SummonWindows, TheButtonSaysWhenADrawIsFreeAgain) {
  TimeUtil::SetServerTime(1000, 0);
  auto records = MakeRef<net::CSNotifyBuyBoxData>();
  records->BuyBoxDataCount = 1;
  records->BuyBoxDataList[0]->BoxID = kBox;
  records->BuyBoxDataList[0]->IsFree = 1;
  records->BuyBoxDataList[0]->LastFreeTime = 990;
  Server.Receive(records);
  OpenHall();
  const Node* sign = Open("DrawCardMainUI")->m_go->FindBelow("m_goFree");
  EXPECT_FALSE(sign->ActiveSelf());
  TimeUtil::SetServerTime(1050, 0);
  Run(0.2f);
  EXPECT_TRUE(sign->ActiveSelf());
}

TEST_F(SummonWindows, WhoAnswersAfterALimitedBoxHasGoneDrawsNothing) {
  constexpr auto kDiamond = ResDef::CurrencyType::CURRENCY_DIAMOND;
  const auto box = DrawCardData().GetDrawCardPoolCfgEntry(kBox);
  box->CostItemID = 3001;
  box->CostItemCnt = box->Replenish = 1;
  box->CostMoneyType = ToInt(kDiamond);
  box->CostMoneyCnt = 10;
  CurPlayer()->UpdatePlayerCurrencyData(static_cast<uint32_t>(kDiamond), 100);
  Ref<ButtonTipTitleConfirmUIParam> asked;
  const auto hear = Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(
      this, [&](Ref<ButtonTipTitleConfirmUIParam> question) { asked = question; });
  const auto link = GameEvent::AddListener(ICommUI_Event::ShowTipTitleConfirmUI, hear);
  const auto record = DrawCardData().GetDrawCardPoolData(kBox);
  record->ActivityOpenTime = 1000;
  record->ActivityEndTime = 2000;
  for (const bool isOver : {true, false}) {
    TimeUtil::SetServerTime(1999, 0);
    DrawPlantBoxHelper::DrawCardReq(kBox, false);
    if (isOver) TimeUtil::SetServerTime(2000, 0);
    const size_t sent = Server.Sent.size();
    asked->m_arrBtnAction[1]();
    EXPECT_EQ(Server.Sent.size() - sent, isOver ? 0u : 1u);
  }
  GameEvent::RemoveListener(link);
}

// The server goes on telling of likes, and nobody could give them.
TEST_F(SummonWindows, LikesWaitOnlyWhileThereIsALimitedBox) {
  auto likes = MakeRef<net::CSNotifyUpPoolLikeData>();
  likes->ActType = 30;
  likes->LikeCnt = 1;
  likes->LikeList[0]->PlantID = kRose;
  Server.Receive(likes);
  EXPECT_TRUE(DrawCardData().CheckUpPoolGiveLikeCanShowRedPoint(30));
  EXPECT_FALSE(IsLimitedBoxRed());
}

TEST_F(SummonWindows, TheTutorialHearsOfWhatWaitsBehindANewFunction) {
  Layouts::AddText("summons_test.ui", "window SummonButtonWindow\n  m_itemButton = MainLevelPageBtnBase\n");
  bool isRed = false;
  using FindButton = const Delegate<Handle<Node>()>&;
  const auto hear = Delegate<void(bool, FindButton)>::Fn(this, [&](bool isShown, FindButton) { isRed = isShown; });
  const auto link = GameEvent::AddListener(IGuideLogicEvent_Event::OnSummonRedPointStateChg, hear);
  FuncOpenMgr::Instance().Init();
  OpenFunction(ResDef::FuncType::FUNC_TYPE_NATURE_CALL);
  TellBox(ResDef::DrawPanelType::DRAW_PANEL_TYPE_UP);
  const auto window = Mgr().ShowWindow<SummonButtonWindow>();
  ASSERT_TRUE(MakeMainButton(ResDef::FuncType::FUNC_TYPE_NATURE_CALL, *window, window->FindChild("m_itemButton"),
                             window->m_go));
  Run(0.1f);
  EXPECT_FALSE(isRed);
  OpenFunction(ResDef::FuncType::FUNC_TYPE_DRAW_UP_BOX);
  Run(0.1f);
  EXPECT_TRUE(isRed);
  GameEvent::RemoveListener(link);
}

TEST_F(SummonWindows, NewPlantsAreSeenOneByOne) {
  OpenHall();
  Draw({kRose, kUnknown, kDaisy, kRose});
  for (const char* which : {"the roses, both at once", "the daisy"}) {
    Run(2);
    ASSERT_TRUE(Open("DrawPlantDisplayPlantUI")) << which;
    EXPECT_FALSE(AreTurned());
    Pointer::Tap(Vec2{20, 300});  // beside the plant
  }
  Run(2);
  EXPECT_FALSE(Open("DrawPlantDisplayPlantUI"));
  EXPECT_TRUE(AreTurned()) << "also without the plant that nobody knows";
}

TEST_F(SummonWindows, ASecondQuickTapSkipsNoNewPlant) {
  auto rewards = MakeRef<DrawPlantDisplayPlantParam>();
  rewards->awardList = MakeRef<net::CSBootyAwardList>();
  rewards->newList = {kRose, kDaisy};
  ASSERT_TRUE(OpenNewPlants(rewards));
  const auto staysAfter = [](float seconds) {
    Run(seconds);
    InputState input;
    input.Touches = {{1, Touch::Phase::Began, {20, 300}}, {1, Touch::Phase::Ended, {20, 300}}};
    Pointer::Read(input);
    return Open("DrawPlantDisplayPlantUI") != nullptr;
  };
  EXPECT_TRUE(staysAfter(1)) << "the daisy";
  EXPECT_TRUE(staysAfter(0.2f));
  EXPECT_FALSE(staysAfter(0.4f));
}

TEST_F(SummonWindows, ATapThatWasMeantToHurryTheCardsDrawsNoOthers) {
  auto drawn = MakeRef<net::CSBuyPlantBoxRes>();
  drawn->BoxID = kBox;
  drawn->BuyBoxPlantCount = 1;
  drawn->BuyBoxPlantList[0]->PlantID = kDaisy;
  OpenHall();
  Mgr().ShowWindow<DrawPlantDisplayAllUI>()->InitUI(drawn, {});
  while (!AreTurned()) Run(0.05f);
  const auto drawsAfter = [this](float seconds) {
    Run(seconds);
    const size_t before = Server.Sent.size();
    const Vec2 at = MiddleOnScreen(*Open("DrawPlantDisplayAllUI")->m_go->FindBelow("m_itemTen"));
    InputState input;
    input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
    Pointer::Read(input);
    return Server.Sent.size() != before;
  };
  EXPECT_FALSE(drawsAfter(0.05f));
  EXPECT_FALSE(drawsAfter(0.2f));
  EXPECT_TRUE(drawsAfter(0.2f));
}

TEST_F(SummonWindows, WhoTapsBesideCardsThatLieFaceDownMissesNothing) {
  OpenHall();
  Draw({kRose, kDaisy});
  for (const char* which : {"the rose", "the daisy"}) {
    Run(0.1f);
    Pointer::Tap(Vec2{20, 300});
    ASSERT_TRUE(Open("DrawPlantDisplayAllUI")) << which;
    EXPECT_TRUE(Open("DrawPlantDisplayAllUI")->IsFixedUI());
    Run(2);
    ASSERT_TRUE(Open("DrawPlantDisplayPlantUI")) << which;
    Pointer::Tap(Vec2{20, 300});
  }
  Run(0.5f);
  EXPECT_TRUE(AreTurned());
  Pointer::Tap(Vec2{20, 300});
  EXPECT_FALSE(Open("DrawPlantDisplayAllUI"));
}

// The second draw may come while the cards of the first one still appear, or turn, or its plant is looked at.
TEST_F(SummonWindows, TheSecondOfTwoDrawsAtOnceEnds) {
  for (float between : {0.0f, 0.1f, 0.45f, 2.0f}) {
    OpenHall();
    Draw({kRose, kDaisy, kRose});
    Run(between);
    Draw({kRose, kDaisy, kRose});
    Run(0.4f);  // the roses turn
    Mgr().CloseWindow("DrawPlantDisplayPlantUI");
    for (int plants = 0; plants < 3 && !AreTurned(); ++plants) {
      Run(2);
      Mgr().CloseWindow("DrawPlantDisplayPlantUI");
    }
    EXPECT_TRUE(AreTurned()) << between;
    Pointer::Tap(Vec2{20, 300});
    Run(0.5f);
    EXPECT_FALSE(Open("DrawPlantDisplayAllUI")) << "a tap beside the cards closes them";
    Mgr().CloseWindow("DrawCardMainUI");
  }
}

TEST_F(SummonWindows, RewardsThatComeMeanwhileDontStopADraw) {
  OpenHall();
  Draw({kDaisy});
  Run(2);
  auto rewards = MakeRef<DrawPlantDisplayPlantParam>();
  rewards->awardList = MakeRef<net::CSBootyAwardList>();
  rewards->newList = {kRose};
  dynamic_cast<ShowsNewPlants*>(Open("DrawPlantDisplayPlantUI"))->ShowNewPlants(rewards);
  Mgr().CloseWindow("DrawPlantDisplayPlantUI");
  Run(1);
  EXPECT_TRUE(AreTurned());
}

TEST_F(SummonWindows, AWatchedDrawEndsHoweverThePlayerLeavesIt) {
  std::string told;
  const EventLink link = GameEvent::AddListener(
      ITargetGiftUI_Event::CheckAutoTargetGiftUIPop,
      Delegate<void()>::Fn(this, [&] { told += DrawPlantBoxHelper::IsDrawing ? "too early " : "offers "; }));
  OpenHall();
  Draw({kDaisy});
  EXPECT_TRUE(DrawPlantBoxHelper::IsDrawing);
  Mgr().CloseWindow("DrawPlantDisplayAllUI");
  EXPECT_FALSE(DrawPlantBoxHelper::IsDrawing);
  GameEvent::RemoveListener(link);
  EXPECT_EQ(told, "offers ") << "they have waited for its end";
  Draw({kDaisy});
  Mgr().CloseWindow("DrawCardMainUI");
  EXPECT_FALSE(DrawPlantBoxHelper::IsDrawing);
}

TEST_F(SummonWindows, ARefusedDrawShowsNothing) {
  OpenHall();
  Draw({}, 5);
  EXPECT_FALSE(Open("DrawPlantDisplayAllUI"));
  EXPECT_FALSE(DrawPlantBoxHelper::IsDrawing);
}

TEST_F(SummonWindows, ARefusedFurtherDrawLeavesTheCardsOfTheLimitedBox) {
  for (bool isLimited : {false, true}) {
    OpenPage(isLimited, true);
    Draw({kUnknown});
    ASSERT_TRUE(Open("DrawPlantDisplayAllUI"));
    DrawPlantBoxHelper::IsReDraw = true;
    Draw({}, 5);
    EXPECT_EQ(Open("DrawPlantDisplayAllUI") != nullptr, isLimited);
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(SummonWindows, WhatADrawHasBroughtIsShownAfterTheNextOne) {
  OpenPage(false, false);
  for (int32_t prize : {kGold, kDiamonds}) {
    DrawPlantBoxHelper::IsReDraw = prize == kDiamonds;
    GameEvent::Get<IDrawCardUI>().OnDrawCardRes(DrawnWith(prize));
    Run(3);
    EXPECT_FALSE(Open("GetRewardUI"));
  }
  Mgr().CloseWindow("DrawPlantDisplayAllUI");
  Run(0.1f);
  EXPECT_EQ(PrizesShown(), 2u);
}

// Those of the draw before would cover the box that he has paid for, and look like what it holds.
TEST_F(SummonWindows, WhoLeavesTheCardsBeforeTheNextDrawIsAnsweredSeesNoRewardsTooEarly) {
  ShopNetMgr::Instance().Init();
  for (const std::string_view answer : {"lost", "refused", "late"}) {
    OpenPage(false, false);
    Server.Receive(DrawnWith(kGold));
    Run(3);
    ASSERT_TRUE(DrawPlantBoxHelper::DrawCardReq(kBox, true, true));
    Mgr().CloseWindow("DrawPlantDisplayAllUI");
    Run(0.1f);
    EXPECT_EQ(PrizesShown(), 0u) << answer;
    if (answer == "lost") Mgr().CloseWindow("DrawCardMainUI");
    if (answer == "refused") Draw({}, 5);
    if (answer == "late") {
      Server.Receive(DrawnWith(kDiamonds));
      Run(3);
      EXPECT_EQ(PrizesShown(), 0u);
      Mgr().CloseWindow("DrawPlantDisplayAllUI");
    }
    Run(0.1f);
    EXPECT_EQ(PrizesShown(), answer == "late" ? 2u : 1u) << answer;
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(SummonWindows, TheCardsOfTheLimitedBoxComeSooner) {
  for (bool isLimited : {false, true}) {
    OpenPage(isLimited, false);
    Draw({kUnknown});
    Run(1.8f);
    EXPECT_FALSE(Open("DrawPlantDisplayAllUI"));
    Run(0.3f);
    EXPECT_EQ(Open("DrawPlantDisplayAllUI") != nullptr, isLimited);
    Run(0.7f);
    EXPECT_TRUE(Open("DrawPlantDisplayAllUI"));
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(SummonWindows, OnlyAnotherBlessedPlantIsTold) {
  auto tap = [](std::string_view part, size_t child = 0) {
    Node* node = Open("DrawPlantBlessingUI")->m_go->FindBelow(part);
    Pointer::Tap(child == 0 ? *node : *node->Children()[child]);
  };
  for (bool isOther : {false, true}) {
    OpenWindow("DrawPlantBlessingUI", {kBox});
    Run(0.5f);
    if (isOther) tap("m_tfWishPoolContent", 1);
    tap("m_btnConfirm");
    auto asked = Server.Last<net::CSBuyBoxBlessPlantReq>();
    ASSERT_EQ(static_cast<bool>(asked), isOther);
    EXPECT_EQ(asked ? static_cast<int32_t>(asked->PlantID) : kDaisy, kDaisy);
    EXPECT_FALSE(Open("DrawPlantBlessingUI"));
  }
}

// Two of the prizes bring a rose.
TEST_F(SummonWindows, TheTappedWishStaysUntilTheServerNamesOne) {
  StarSkyWishNetMgr::Instance().Init();
  auto prizes = MakeRef<net::CSNotifyWishingWellBigConfig>();
  for (uint32_t prize : {71, 72}) {
    net::CSWishingWellBigCfgEntry& entry = *prizes->BigPrizeList[prizes->BigPrizeCnt++];
    entry.BootyID = prize;
    entry.PlantID = kRose;
  }
  Server.Receive(prizes);
  OpenWindow("DrawPlantBlessingUI", {0, 5});
  Run(0.5f);
  const Node& window = *Open("DrawPlantBlessingUI")->m_go;
  Pointer::Tap(*window.FindBelow("m_tfWishPoolContent")->Children()[2]);
  Server.Receive(MakeRef<net::CSNotifyWishingWellData>());
  Pointer::Tap(*window.FindBelow("m_btnConfirm"));
  const auto asked = Server.Last<net::CSWishingWellChooseBigPrizeReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->BootyID, 72u);
}

TEST_F(SummonWindows, TheBestQualityIsFirstAmongTheOdds) {
  OpenWindow("DrawPlantChancePreviewUI", {kBox});
  Run(0.1f);
  const auto& groups = Open("DrawPlantChancePreviewUI")->m_go->FindBelow("m_tfGroups")->Children();
  ASSERT_EQ(groups.size(), 2u) << "a row for each quality";
  EXPECT_EQ(groups[0]->FindBelow("m_tfCards")->Children()[1]->FindBelow("m_textName")->Get<Text>()->GetText(),
            "Rose");
}

TEST_F(SummonWindows, OddsOfHatchingAreToldInHundredthsOfAPercent) {
  auto chances = MakeRef<net::CSNotifyNatureCallChanceConfig>();
  chances->PlantCnt = 1;
  chances->PlantList[0]->PlantID = kRose;
  chances->PlantList[0]->Chance = 2.0f / 9;
  NatureCallData().UpdateNatureCallChance(chances);
  OpenWindow("DrawPlantChancePreviewUI", {0});
  Run(0.1f);
  const Node* title = Open("DrawPlantChancePreviewUI")->m_go->FindBelow("m_tfGroups")->FindBelow("m_textName");
  EXPECT_NE(title->Get<Text>()->GetText().find("22.22%"), std::string::npos) << title->Get<Text>()->GetText();
}

TEST_F(SummonWindows, TheHallStaysUntilThePlayerHasSeenWhatHePaidFor) {
  ShopNetMgr::Instance().Init();
  OpenHall();
  DrawCardDataMgr::AutoSkipDrawCardAnim = false;
  const Handle<UIWindow> hall = Open("DrawCardMainUI");
  Run(0.5f);
  EXPECT_FALSE(hall->IsFixedUI());
  DrawCardNetMgr::Instance().BuyShopBoxReq(kBox, 1);
  TakeWayOut(*hall);
  ASSERT_TRUE(hall->IsFixedUI());
  auto drawn = MakeRef<net::CSBuyPlantBoxRes>();
  drawn->BoxID = kBox;
  drawn->BuyBoxPlantCount = 1;
  drawn->BuyBoxPlantList[0]->PlantID = kDaisy;
  drawn->BootyList->AwardItemCnt = 1;
  Server.Receive(drawn);
  TakeWayOut(*hall);
  ASSERT_TRUE(hall->IsFixedUI()) << "the box opens";
  hall->Close();  // the hall goes on, whatever closes it
  EXPECT_TRUE(Open("GetRewardUI"));
}

TEST_F(SummonWindows, WhatADrawBringsDuringABattleIsShownAfterIt) {
  static RewardsAfterBattle afterBattle;
  afterBattle.RegUIMessage();
  OpenHall();
  Mgr().CloseAllWindow(false);
  Features().IsRunningBattle = [] { return true; };
  auto drawn = MakeRef<net::CSBuyPlantBoxRes>();
  drawn->BoxID = kBox;
  drawn->BootyList->AwardItemCnt = 1;
  Server.Receive(drawn);
  EXPECT_FALSE(Open("GetRewardUI"));
  Features().IsRunningBattle = {};
  GameEvent::Get<ICommUI>().MainUIShowed();
  EXPECT_TRUE(Open("GetRewardUI"));
}

TEST_F(SummonWindows, HatchesOfTheAutomaticRunOpenNothingWithoutTheHall) {
  auto hatched = MakeRef<net::CSNatureCallRes>();
  hatched->BootyList->AwardItemCnt = 1;
  for (bool isAutomatic : {true, false}) {
    NatureCallData().IsInAutoHatching = isAutomatic;
    GameEvent::Get<IDrawCardUI>().OnNatureCall(hatched);
    EXPECT_EQ(Open("GetRewardUI") != nullptr, !isAutomatic);
  }
}
}  // namespace
