#include "config/rows/home_farm.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "features/farm/growth/farm_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/result.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/window/test_ui.h"

void InGame_farm_growth();

namespace {
struct FarmGrowthTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ProsperousLevelConfig>(
        "ProsperousLevel\tProsperousVal\n1\t20\n2\t100\n3\t200\n4\t300\n5\t400\n");
    tables.Add<ResDef::HomeRandEventConfig>(
        "EventID\tSelectDesc.0\tSelectDesc.1\tSelectDesc.2\tSelectBootyID\n7\tyes\t\tno\t5 7 9\n8\tA\tB\tC\t0 3 "
        "0\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/farm/growth", "ui/farm"}) Layouts::AddFolder(folder);
    InGame_farm_growth();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    SetCurPlayer(MakeRef<PlayerData>());
    HomeNetMgr::Instance().Init();
  }
  Ref<net::CSPlayerFarmDataNotify> Tell(int32_t level) {
    auto farm = MakeRef<net::CSPlayerFarmDataNotify>();
    farm->FarmLevel = level;
    Server.Receive(farm);
    return farm;
  }
  ScriptedConnection Server;
};

TEST_F(FarmGrowthTest, TheBarReachesTheMarkOfEachLevel) {
  for (auto [value, part] :
       {std::pair{0, 0.0f}, {10, 0.5f / 9}, {20, 1.0f / 9}, {150, 4.0f / 9}, {400, 1.0f}, {999, 1.0f}}) {
    EXPECT_NEAR(ProsperityBar(value), part, 1e-5) << value;
  }
}

// The request names no level: each activates the next one.
TEST_F(FarmGrowthTest, LevelsOfProsperityThatAreReachedCanBeActivated) {
  const auto farm = Tell(2);
  farm->ProsperousVal = 250;  // three levels are reached
  farm->ProsperousLevel = 1;
  Server.Receive(farm);
  GameEvent::Get<IHomeUI>().ShowHomeBoomDegreeUI();
  std::string shown;
  for (const Node* level : Mgr().GetWindow<HomeBoomDegreeUI>()->m_tfContent->Children()) {
    const Node* activate = level->FindBelow("m_btnActive");
    if (activate && level->Active()) shown += activate->ActiveSelf() ? '+' : '-';
  }
  EXPECT_EQ(shown, "-++--");
}

TEST_F(FarmGrowthTest, ANewLevelIsCelebratedOnce) {
  Tell(2);
  TellOfFarmGrowth();
  EXPECT_FALSE(Mgr().GetWindow<HomeFarmLevelUpUI>()) << "it has that level since long";
  Tell(3);
  Tell(3);  // other news, while the player still looks at his rewards
  Mgr().ShowWindow<GetRewardUI>()->SetCloseActionCall(Delegate<void()>::Plain<&TellOfFarmGrowth>());
  Mgr().CloseAllWindow(false);  // a battle begins
  TellOfFarmGrowth();
  const auto tap = [] {
    Pointer::Tap("HomeFarmLevelUpUI");
    return Mgr().GetWindowIsExist<HomeFarmLevelUpUI>();
  };
  Run(0.5f);
  EXPECT_TRUE(tap()) << "he has still tapped at his rewards";
  Run(0.6f);
  EXPECT_FALSE(tap());
  TellOfFarmGrowth();
  EXPECT_FALSE(Mgr().GetWindow<HomeFarmLevelUpUI>());
}

TEST_F(FarmGrowthTest, AnswersAreNumberedAsTheyAreShown) {
  for (auto [visitor, place, answer] : {std::tuple{7, 1, 2}, {8, 0, 1}}) {
    GameEvent::Get<IHomeUI>().OnShowRandomEventUI(HomeTables().GetHomeRandEventConfig(visitor));
    const auto window = Mgr().GetWindow<HomeRandomEventUI>();
    std::vector<Node*> shown;
    for (Node* option : window->m_go->FindBelow("m_tfOptionNode")->Children()) {
      if (option->Active()) shown.push_back(option);
    }
    Run(0.5f);
    Pointer::Tap(*shown.at(static_cast<size_t>(place)));
    const auto request = Server.Last<net::CSFarmRandEventReq>();
    ASSERT_TRUE(request);
    EXPECT_EQ(request->EventID * 10 + request->SelectID, visitor * 10 + answer);
    Server.Reply(MakeRef<net::CSFarmRandEventRes>());
    Run(0.5f);
    EXPECT_FALSE(Mgr().GetWindow<HomeRandomEventUI>());
  }
}

TEST_F(FarmGrowthTest, AQuestionClosesWhenItsVisitorHasLeft) {
  GameEvent::Get<IHomeUI>().OnShowRandomEventUI(HomeTables().GetHomeRandEventConfig(7));
  auto farm = MakeRef<net::CSPlayerFarmDataNotify>();
  farm->RandEventCnt = 1;
  for (const int32_t visitor : {7, 8}) {
    farm->RandEventList[0] = visitor;
    Server.Receive(farm);
    EXPECT_EQ(static_cast<bool>(Mgr().GetWindow<HomeRandomEventUI>()), visitor == 7);
  }
}
}  // namespace
