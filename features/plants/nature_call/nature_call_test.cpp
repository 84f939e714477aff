#include "config/rows/nature_call.h"
#include "config/rows/plant.h"
#include "config/rows/plant_growth.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "features/plants/nature_call/nature_call_page.h"
#include "features/plants/nature_call/nature_call_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/summons/nature_call.h"
#include "proto/nature_call.h"
#include "proto/plant.h"
#include "ui/window/test_ui.h"

void InGame_nature_call();

namespace {
struct HatchingTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tQuality\n1\t1\t3\n2\t1\t5\n3\t1\t6\n");
    tables.Add<ResDef::PlantUpLvCostConfig>("Level\tLvUpChipNum\n29\t58\n");
    tables.Add<ResDef::NatureCallParamConfig>("FuncID\tFuncParam\n1\t4\n");
    tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyType\tCurrencyNum\n4\t1\t3\t20\n4\t2\t3\t50\n");
    tables.Add<ResDef::NatureCallCostConfig>(
        "RewardRate\tTimes\tCostItemID\tCostItemCnt\n1\t1\t7\t0\n3\t1\t7\t0\n");
    tables.Add<ResDef::NatureCallLuckyRoundConfig>(
        "Round\tLuckyValue\tQuality\tIsShow\n1\t10\t3\t1\n1\t20\t4\t1\n1\t30\t5\t1\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plants/nature_call");
    static const bool done = (InGame_nature_call(), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    NatureCallNetMgr::Instance().Init();
    GameEvent::AddListener<&HatchingTest::OnQuestion>(ICommUI_Event::ShowCommonButtonTipUI, this);
  }
  void TearDown() override {
    TestUI::TearDown();
    GameEvent::RemoveListener<&HatchingTest::OnQuestion>(ICommUI_Event::ShowCommonButtonTipUI, this);
  }
  void OnQuestion(Ref<CommonButtonTipUIParam> question) { Question = question; }
  // A run that has asked for its first hatch.
  void BeginRun() {
    Offer({1});
    Mgr().ShowWindowAsync<NatureCallAutoRewardUI>([](auto window) { window->SetAutoInfo(3, {5, 1}); });
    Run(0.6f);
  }
  // The player taps beside the list. Whether he is asked if the run shall stop.
  bool TapBeside() {
    Question = nullptr;
    Mgr().GetWindow<NatureCallAutoRewardUI>()->OnClickModalSpriteBtn();
    return static_cast<bool>(Question);
  }
  void Offer(const std::vector<int32_t>& plants, int32_t luck = 0, uint32_t until = 0) {
    auto data = MakeRef<net::CSNotifyNatureCallData>();
    data->NextRefreshTime = until;
    data->Round = 1;
    data->Rate = 1;
    data->LuckyValue = luck;
    data->TotalDrawTimes = Hatches;
    for (int32_t plant : plants) {
      data->ShowPlantList[static_cast<size_t>(data->ShowPlantCnt)]->ChipCnt = 4;
      data->ShowPlantList[static_cast<size_t>(data->ShowPlantCnt++)]->PlantID = plant;
    }
    Server.Receive(data);
  }
  int32_t Hatches = 0;  // so far
  Ref<CommonButtonTipUIParam> Question;
  ScriptedConnection Server;
};

TEST_F(HatchingTest, OtherPlantsCostLessWhenANewDayBegins) {
  const auto price = [] {
    return Mgr().GetWindow<NatureCallFluashTipUI>()->m_go->FindBelow("m_itemCost")->GetAll<Text>()[0]->GetText();
  };
  NatureCallData().TodayRefreshCnt = 1;
  Mgr().ShowWindow<NatureCallFluashTipUI>();
  EXPECT_NE(price().find("50"), std::string::npos);
  Offer({1, 2, 3});
  EXPECT_NE(price().find("20"), std::string::npos);
}

TEST_F(HatchingTest, APlantOfTheHighestLevelShowsOnlyThat) {
  auto owned = MakeRef<net::CSNotifyPlayerPlantData>();
  for (int32_t plant : {1, 2}) {
    net::CSPlantEntry& entry = *owned->PlantList[owned->PlantCnt++];
    entry.PlantID = plant;
    entry.PlantType = 1;
    entry.Detail->NormalPlantDetail = MakeRef<net::CSNormalPlantDetail>();
    entry.Detail->NormalPlantDetail->Level = 28 + plant;
  }
  CurPlayer()->PlantDataMgr->UpdatePlantData(owned);
  Offer({1, 2});
  const Handle<NatureCallPage> page =
      Mgr().ShowWindow<NatureCallAutoSetting>()->CreateWidgetByType<NatureCallPage>();
  const auto& plants = page->m_tfPlantNode->Children();
  for (size_t plant : {1u, 2u}) {
    EXPECT_EQ(plants[plant]->FindBelow("m_textLv")->Get<Text>()->GetText(), std::to_string(28 + plant));
    EXPECT_EQ(plants[plant]->FindBelow("m_sliderPro")->Active(), plant == 1);
  }
}

TEST_F(HatchingTest, AYesCountsForThePlantsThatHeHasSeen) {
  for (uint32_t until : {50u, 100u}) {
    Offer({1, 2}, 0, 50);
    bool goesOn = false;
    AskAboutHatching({}, Delegate<void()>::Fn(this, [&] { goesOn = true; }));
    Offer({1, 2}, 0, until);  // the same once more, after a new login, or others
    Question->BtnAction[1]();
    EXPECT_EQ(goesOn, until == 50) << until;
  }
}

TEST_F(HatchingTest, WhatHeHasGotElsewhereIsNewNoLongerWhenHeComesBack) {
  Offer({1});
  const Handle<NatureCallPage> page =
      Mgr().ShowWindow<NatureCallAutoSetting>()->CreateWidgetByType<NatureCallPage>();
  const Node* isNew = page->m_tfPlantNode->Children()[1]->FindBelow("m_goNew");
  auto owned = MakeRef<net::CSNotifyPlayerPlantData>();
  owned->PlantCnt = 1;
  owned->PlantList[0]->PlantID = owned->PlantList[0]->PlantType = 1;
  owned->PlantList[0]->Detail->NormalPlantDetail = MakeRef<net::CSNormalPlantDetail>();
  for (const bool isAway : {false, true}) {
    page->m_go->SetActive(!isAway);
    CurPlayer()->PlantDataMgr->UpdatePlantData(owned);
    EXPECT_EQ(isNew->ActiveSelf(), !isAway) << "the light has to reach a plant first that hatches before his eyes";
  }
}

// He may have paid for them, to hatch them at that rate.
TEST_F(HatchingTest, TheRateThatHeHasChosenStaysWhenOtherPlantsCome) {
  Offer({1, 2});
  const Handle<NatureCallPage> page =
      Mgr().ShowWindow<NatureCallAutoSetting>()->CreateWidgetByType<NatureCallPage>();
  Pointer::Tap(*page->m_tfMultipleNode->Children()[2]);  // the first child is the template
  Offer({2, 3});
  page->OnClickResearchBtn();
  ASSERT_TRUE(Server.Last<net::CSNatureCallReq>());
  EXPECT_EQ(Server.Last<net::CSNatureCallReq>()->Rate, 3u);
  NatureCallData().OnRoleLogout();
}

std::string Way(int32_t count, int32_t start, int32_t target) {
  std::string way;
  for (const HatchStep& step : WayOfLight(count, start, target)) {
    way += std::to_string(step.Index) + (step.IsLock ? "!" : "") + " ";
  }
  return way;
}
TEST_F(HatchingTest, TheLightSlowsDownAndStaysOnWhatHasHatched) {
  EXPECT_EQ(Way(2, 1, 1), "1 0 1 0 1 0 1 0 1 1! 1! ");
  EXPECT_EQ(Way(2, 1, 0), "1 0 1 0 1 0 1 0 0! 0! ");
  EXPECT_EQ(Way(0, 0, 0), "");
  EXPECT_FLOAT_EQ(WayOfLight(2, 1, 1)[4].Wait, 0.2f);
  EXPECT_FLOAT_EQ(WayOfLight(2, 1, 1)[8].Wait, 0.2f);
  EXPECT_FLOAT_EQ(WayOfLight(2, 1, 1)[5].Wait, 0.05f);
}

// The light stays on that plant also when the new data come before the reply.
TEST_F(HatchingTest, TheLightStaysOnWhatHasHatchedWhateverComesFirst) {
  Offer({1, 2, 3});
  NatureCallData().GetNatureCallDataEntryList()[2]->IsDraw = 1;
  const Handle<NatureCallAutoSetting> window = Mgr().ShowWindow<NatureCallAutoSetting>();
  const Handle<NatureCallPage> page = window->CreateWidgetByType<NatureCallPage>();
  auto reply = MakeRef<net::CSNatureCallRes>();
  reply->PlantID = 3;
  GameEvent::Get<IDrawCardUI>().OnNatureCall(reply);
  std::string last;
  for (int32_t i = 0; i < 300; ++i) {
    Run(0.05f);
    std::string lit;
    for (const Node* plant : page->m_tfPlantNode->Children()) {
      const Node* burst = plant->FindBelow("m_tfBaoDianEffNode");
      lit += burst && burst->ActiveSelf() ? '!' : '.';
    }
    if (lit.find('!') != std::string::npos) last = lit;
  }
  EXPECT_EQ(last, "...!") << "the template, and three plants";
}

TEST_F(HatchingTest, AnAutomaticRunSendsOneHatchAfterAnother) {
  BeginRun();
  EXPECT_TRUE(NatureCallData().IsInAutoHatching);
  auto asked = Server.Last<net::CSNatureCallReq>();
  ASSERT_TRUE(asked);
  EXPECT_EQ(asked->Rate, 3u);  // for a blue plant
  EXPECT_EQ(asked->IsAuto, 1);

  const size_t sent = Server.Sent.size();
  Offer({1});  // new plants at midnight, before the answer
  Run(1);
  EXPECT_EQ(Server.Sent.size(), sent) << "the last hatch isn't there yet";
  ++Hatches;
  Offer({1, 2});
  Run(0.1f);
  EXPECT_TRUE(Mgr().GetWindowIsShow<NatureCallAutoTargetTipUI>());
  Offer({1, 2});  // new plants at midnight
  Run(1);
  EXPECT_EQ(Server.Sent.size(), sent) << "only his answer counts";
  Mgr().GetWindow<NatureCallAutoTargetTipUI>()->OnClickGoBtn();
  Run(0.1f);
  EXPECT_FALSE(Mgr().GetWindowIsShow<NatureCallAutoRewardUI>());
  EXPECT_FALSE(NatureCallData().IsInAutoHatching);
}

TEST_F(HatchingTest, WhatIsStillTurningIsShownBeforeTheNextHatch) {
  Offer({1, 2, 3});
  const auto window = Mgr().ShowWindow<NatureCallAutoSetting>();
  window->CreateWidgetByType<NatureCallPage>();
  auto reply = MakeRef<net::CSNatureCallRes>();
  reply->PlantID = 3;
  reply->BootyList->AwardItemCnt = 1;
  GameEvent::Get<IDrawCardUI>().OnNatureCall(reply);
  EXPECT_FALSE(Mgr().GetUIWindowByType("GetRewardUI"));
  GameEvent::Get<IDrawCardUI>().OnNatureCall(reply);
  EXPECT_TRUE(Mgr().GetUIWindowByType("GetRewardUI"));
}

// He taps beside the window and goes on, while a hatch is on its way over a slow line.
TEST_F(HatchingTest, AnAutomaticRunNeverPaysForTwoHatchesAtOnce) {
  BeginRun();
  const size_t sent = Server.Sent.size();
  TapBeside();
  Question->BtnAction[0]();
  Run(1);
  EXPECT_EQ(Server.Sent.size(), sent);

  TapBeside();
  Question->BtnAction[1]();
  Run(1);
  EXPECT_TRUE(TapBeside()) << "else the next run could begin before the end of this one";
  ++Hatches;
  Offer({1});
  Run(1);
  EXPECT_FALSE(TapBeside()) << "he has wanted no more";
  EXPECT_EQ(Server.Sent.size(), sent);
}

TEST_F(HatchingTest, AnAutomaticRunPaysNothingWhileHeIsAskedWhetherItShallStop) {
  for (const bool stops : {false, true}) {
    BeginRun();
    const size_t sent = Server.Sent.size();
    TapBeside();
    ++Hatches;  // that was on its way
    Offer({1});
    Run(1);
    EXPECT_EQ(Server.Sent.size(), sent);
    Question->BtnAction[stops]();
    Run(1);
    EXPECT_EQ(Server.Sent.size(), stops ? sent : sent + 1);
    EXPECT_EQ(TapBeside(), !stops);
    Mgr().CloseWindow<NatureCallAutoRewardUI>();
  }
}

// Without that end the run would wait for ever.
TEST_F(HatchingTest, AnAutomaticRunEndsWhenAHatchIsRefused) {
  BeginRun();
  auto refused = MakeRef<net::CSNatureCallRes>();
  refused->Result->Ret = 20010151;
  Server.Reply(refused);
  const size_t sent = Server.Sent.size();
  Run(1);
  EXPECT_EQ(Server.Sent.size(), sent);
  EXPECT_FALSE(TapBeside());
  Run(0.5f);
  EXPECT_FALSE(Mgr().GetWindowIsShow<NatureCallAutoRewardUI>()) << "a tap closes it, without a question";
}
}  // namespace
