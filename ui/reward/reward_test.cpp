#include "config/rows/reward.h"
#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "engine/frame/clock.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "ui/item/booty_helper.h"
#include "ui/reward/box_windows.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/reward/new_plants.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/reward/show_prizes.h"
#include "ui/reward/show_reward.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

namespace {
struct GetReward : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      s_tables.Add<ResDef::GoodsConfig>(
          "ItemID\tNameTextId\tQuality\tFunc.FuncValue\tFunc.ArrFuncParam.0\n1\tone\t5\n2\ttwo\t2\n3\tthree\t7\n"
          "4\tfour\t5\n5\tseed of four\t5\t14\t4\n");
      s_tables.Add<ResDef::PlantConfig>("PlantID\tQuality\n4\t6\n");
      static RewardsAfterBattle afterBattle;
      afterBattle.RegUIMessage();
      s_tables.Add<ResDef::BootyConfig>("BootyID\tItemType\tItemID\tItemCnt\n9\t1\t1\t5\n9\t1\t2\t5\n");
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
  }
  void TearDown() override {
    SetCurPlayer(nullptr);
    TestUI::TearDown();
  }

  static Ref<net::CSBootyAwardList> List(std::initializer_list<int32_t> ids, int32_t count = 1, int32_t type = 1) {
    auto list = MakeRef<net::CSBootyAwardList>();
    for (int32_t id : ids) {
      net::CSBootyAwardItem& item = *list->AwardItem[list->AwardItemCnt++];
      item.AwardItemType = type;
      item.AwardItemID = id;
      item.AwardItemCnt = count;
    }
    return list;
  }
  // The names of what is shown.
  static std::string Shown() {
    std::string names;
    for (Node* row : Mgr().GetWindow<GetRewardUI>()->m_tfRewardNode->Children()) {
      if (!row->ActiveSelf() || !row->Find("m_textName")) continue;
      std::string name = row->Find("m_textName")->Get<Text>()->GetText();
      names += name.substr(name.find('>') + 1, name.rfind('<') - name.find('>') - 1) + " ";
    }
    return names;
  }
  static void TapBesideTheRewards() {
    Pointer::Take({.Finger = 1, .What = Touch::Phase::Began, .At = {375, 100}});
    Pointer::Take({.Finger = 1, .What = Touch::Phase::Ended, .At = {375, 100}});
  }
  static bool IsOpen() { return Mgr().GetWindowIsShow<GetRewardUI>(); }
};

TEST_F(GetReward, ShowsTheBestFirstOneAfterAnother) {
  ShowReward(List({1, 2, 3, 4}), false, false);
  EXPECT_EQ(Shown(), "");
  Run(0.2f);
  EXPECT_TRUE(Shown().starts_with("three "));
  EXPECT_LT(Shown().size(), 15u);
  Run(1);
  EXPECT_EQ(Shown(), "three one four two ");
}

TEST_F(GetReward, OpensOnlyWithSomethingToShow) {
  constexpr int32_t kExp = 4;
  ShowReward(nullptr, true, false);
  ShowReward(List({}), true, false);
  ShowReward(List({0}, 5, kExp), false, false);
  EXPECT_FALSE(IsOpen());
  ShowReward(List({0}, 5, kExp), true, false);
  EXPECT_TRUE(IsOpen());
}

TEST_F(GetReward, CanShowEachPieceApartAsLongAsThatHelps) {
  ShowReward(List({1}, 3), false, true);
  Run(1);
  EXPECT_EQ(Shown(), "one one one ");
  Mgr().CloseWindow<GetRewardUI>();
  ShowReward(List({2}, 2000000000), false, true);
  Run(1);
  EXPECT_EQ(Shown(), "two ");
}

TEST_F(GetReward, GrowsWithTheNumberOfRewards) {
  float before = 0;
  Handle<GetRewardUI> window = Mgr().ShowWindow<GetRewardUI>();
  for (int32_t count : {3, 6, 12}) {
    window->Init(List({1}, count), false, true);
    Run(0.1f);
    float height = window->m_imgBg->GetNode()->Size().y;
    EXPECT_GT(height, before) << count;
    before = height;
  }
  window->Init(List({1}, 100), false, true);
  Run(0.1f);
  EXPECT_LT(window->m_imgBg->GetNode()->Size().y, 900) << "many scroll";
}

TEST_F(GetReward, MarksBigPrizesOnlyInTheirOwnList) {
  Handle<GetRewardUI> window = Mgr().ShowWindow<GetRewardUI>();
  for (bool isBig : {true, false}) {
    isBig ? window->Init(List({1}), false, ActivityRewardType::MGXBBigReward, false)
          : window->Init(List({1}), false, false);
    Run(0.3f);
    EXPECT_EQ(window->m_tfRewardNode->FindBelow("IconBigRewardComponent") != nullptr, isBig);
    EXPECT_EQ(window->m_goEffMGXBBg->ActiveSelf(), isBig);
  }
}

// Stands for the window of the plants' feature that shows new plants.
struct DrawPlantDisplayPlantUI : UIWindow, ShowsNewPlants {
  void ShowNewPlants(const Ref<DrawPlantDisplayPlantParam>& param) override { Shown = param->newList; }
  std::vector<int32_t> Shown;
};

struct MainScreen {
  void OnActivity(bool isSeen) { WasHidden |= !isSeen; }
  bool WasHidden = false;
};

TEST_F(GetReward, NewPlantsAreShownBeforeItOverTheMainScreen) {
  MainScreen behind;
  GameEvent::AddListener<&MainScreen::OnActivity>(ICommUI_Event::OnActivityMainUI, &behind);
  Layouts::AddText("reward_test.ui", "window DrawPlantDisplayPlantUI\n");
  RegisterWindows<DrawPlantDisplayPlantUI>();
  ShowReward(List({5}), false, false);
  auto window = Mgr().GetWindow<DrawPlantDisplayPlantUI>();
  ASSERT_TRUE(window);
  EXPECT_EQ(window->Shown, std::vector<int32_t>{4});
  EXPECT_FALSE(behind.WasHidden);
  GameEvent::RemoveListener<&MainScreen::OnActivity>(ICommUI_Event::OnActivityMainUI, &behind);
}

TEST_F(GetReward, ChestsTellWhatTheyHoldBesideTheTap) {
  const Vec2 tapped{375, 667};
  Handle<CommonBoxInfoUI> window = Mgr().ShowWindow<CommonBoxInfoUI>();
  for (float offset : {20.0f, -100.0f}) {
    for (bool isTable : {true, false}) {
      isTable ? window->SetValue(9, offset, tapped) : window->SetValue(List({1, 2}), offset, tapped);
      const Node& box = *window->m_tfBoxInfoContent;
      float away = std::abs(box.GetRect()->Anchored.y) - box.Size().y / 2;
      EXPECT_NEAR(away, std::abs(offset), 0.1f) << isTable;
      EXPECT_EQ(box.GetRect()->Anchored.y > 0, offset > 0);
    }
  }
}

TEST_F(GetReward, OnlyTheButtonOfAChestTellsThatItWasClosed) {
  int closed = 0;
  for (bool byButton : {false, true}) {
    Handle<CommonBoxRewardTipsUI> window = Mgr().ShowWindow<CommonBoxRewardTipsUI>();
    window->InitUI({}, {0.5f, 0.5f}, {}, "Plants", Delegate<void()>::Fn(this, [&] { ++closed; }));
    Run(0.5f);
    byButton ? Pointer::Tap(*window->m_btnClose->GetNode()) : TapBesideTheRewards();
    EXPECT_FALSE(Mgr().GetWindowIsShow<CommonBoxRewardTipsUI>());
    EXPECT_EQ(closed, byButton ? 1 : 0);
  }
}

TEST_F(GetReward, ClosesShortlyAfterATapAndTellsIt) {
  int closed = 0;
  ShowReward(List({1}), false, false);
  Mgr().GetWindow<GetRewardUI>()->SetCloseActionCall(Delegate<void()>::Fn(this, [&] { ++closed; }));
  Run(0.2f);
  TapBesideTheRewards();
  EXPECT_TRUE(IsOpen());
  Run(0.2f);
  EXPECT_FALSE(IsOpen());
  EXPECT_EQ(closed, 1);

  ShowReward(List({1}), false, false);
  Run(0.5f);
  Clock::SetScale(0);
  Run(0.05f);
  TapBesideTheRewards();
  EXPECT_FALSE(IsOpen());
  Clock::SetScale(1);
}

// After a tap the window is still closing when the next prizes come, and the action that follows the last prizes
// brings some, too: these belong together, so they are first.
TEST_F(GetReward, WhatComesRightAfterATapIsShown) {
  std::string followed;
  ShowPrizes({.Awards = List({1}), .OnClose = Delegate<void()>::Fn(this, [&] {
                                     followed += "first ";
                                     ShowPrizes({.Awards = List({3}), .OnClose = Delegate<void()>::Fn(this, [&] {
                                                                        followed += "next ";
                                                                      })});
                                   })});
  Run(0.2f);
  TapBesideTheRewards();
  ShowPrizes({.Awards = List({2})});
  Run(1);
  EXPECT_EQ(Shown(), "three ");
  EXPECT_EQ(followed, "first ");
  TapBesideTheRewards();
  Run(1);
  EXPECT_EQ(Shown(), "two ");
  EXPECT_EQ(followed, "first next ");
}

TEST_F(GetReward, WhatComesWhileHeReadsOthersIsShownNext) {
  ShowReward(List({1}), false, false);
  ShowPrizes({.Awards = List({2})});
  ShowReward(List({3}), false, false);
  for (const char* seen : {"one ", "two ", "three "}) {
    Run(1);
    EXPECT_EQ(Shown(), seen);
    TapBesideTheRewards();
  }
  Run(0.2f);
  EXPECT_FALSE(IsOpen());
}

TEST_F(GetReward, HoweverManyWaitABattleAndTheNextPlayerSeeNone) {
  constexpr int kMany = 20;
  for (bool isLogout : {false, true}) {
    for (int i = 0; i < kMany; ++i) ShowPrizes({.Awards = List({2})});
    Mgr().CloseAllWindow(isLogout);
    EXPECT_FALSE(IsOpen());
    if (isLogout) Features().OnRoleLogout();
    GameEvent::Get<ICommUI>().MainUIShowed();
    ASSERT_EQ(IsOpen(), !isLogout);
    if (isLogout) break;
    Run(3);
    EXPECT_EQ(Shown().size(), kMany * std::string_view("two ").size());
    Mgr().GetWindow<GetRewardUI>()->Close();
  }
}

TEST_F(GetReward, WhatABattleClosesComesAfterIt) {
  struct OwingUI : UIWindow {
    void OnDestroy() override { ShowReward(List({2}), false, false); }
  };
  Layouts::AddText("owing.ui", "window OwingUI\n");
  for (bool isLogout : {false, true}) {
    ShowReward(List({1}), false, false);
    Mgr().ShowWindow<OwingUI>();
    Run(0.2f);
    Mgr().CloseAllWindow(false);
    if (isLogout) Features().OnRoleLogout();
    GameEvent::Get<ICommUI>().MainUIShowed();
    Run(1);
    ASSERT_EQ(IsOpen(), !isLogout);
    if (isLogout) break;
    EXPECT_EQ(Shown(), "one two ");
    TapBesideTheRewards();
    Mgr().CloseAllWindow(false);  // he has seen them
    GameEvent::Get<ICommUI>().MainUIShowed();
    EXPECT_FALSE(IsOpen());
  }
}

TEST_F(GetReward, WhatCameOnTheWayHomeIsShownWithWhatWaited) {
  for (bool hasSeenIt : {false, true}) {
    RewardsAfterBattle::Keep(BootyHelper::GetBootyBaseShowDataList(List({1}), false)->List);
    ShowReward(List({2}), false, false);
    Run(0.15f);
    if (hasSeenIt) TapBesideTheRewards();
    GameEvent::Get<ICommUI>().MainUIShowed();
    Run(1);
    ASSERT_TRUE(IsOpen());
    EXPECT_EQ(Shown(), hasSeenIt ? "one " : "one two ");
    Mgr().GetWindow<GetRewardUI>()->Close();
  }
}
}  // namespace
