#include <algorithm>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity.h"
#include "battle/actor/player_entity.h"
#include "battle/level/level_monster_mgr.h"
#include "battle/player/battle_player.h"
#include "client/battle/control/battle_net_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/control/level_logic_visual.h"
#include "client/battle/control/test_battle.h"
#include "config/rows/activity.h"
#include "config/rows/param.h"
#include "config/rows/reward_task.h"
#include "config/tables/test_tables.h"
#include "engine/scene/scene.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/toggle.h"
#include "features/battle/hud/debug_info.h"
#include "features/battle/pause/auto_combat_window.h"
#include "features/battle/pause/pause_window.h"
#include "features/battle/pause/revive_window.h"
#include "features/battle/pause/reward_tasks.h"
#include "features/battle/pause/setting_window.h"
#include "features/battle/pause/statistics.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/items/test_items.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/login.h"

void InGame_battle_pause();

namespace {

using namespace BattleCore;

struct Pause : TestBattle {
  static void SetUpTestSuite() {
    // No table of the game has an item that revives.
    TestTables tables;
    tables.Add<ResDef::FuncParamConfig>(
        "FuncID\tFuncVal\nReliveMaxCdTime\t10\nReliveLadderPrice\t3\nReliveItemID\t3001\nReliveItemCnt\t1\n");
    ParamConfigMgr::Instance();
  }
  void SetUp() override {
    TestBattle::SetUp();
    for (const char* folder :
         {"features/battle/hud", "features/battle/pause", "features/battle/merge_board", "client/volume",
          "ui/attr", "ui/plant_item", "ui/setting", "ui/tabs", "ui/effect"}) {
      Layouts::AddFolder(folder);
    }
    [[maybe_unused]] static const bool opened = (InGame_battle_pause(), true);
    core.InitBattle(GardenLevel({1, 2}), 7);
    GameEvent::AddListener<&Pause::CloseRelive>(IBattleUI_Event::CloseReliveUI, this);
    Play(1);
  }
  void TearDown() override {
    GameEvent::RemoveListener<&Pause::CloseRelive>(IBattleUI_Event::CloseReliveUI, this);
    TestBattle::TearDown();
  }
  void CloseRelive() { Mgr().CloseWindow<BattleReliveUI>(); }
};

TEST_F(Pause, ItTellsWhatWasLearnedAndWhoDidTheDamage) {
  auto window = Mgr().ShowWindow<BattlePauseUI>();
  ASSERT_TRUE(window);
  EXPECT_EQ(window->m_go->FindBelow("m_tfActorSkill")->Children().size(), 3u + 1)
      << "hero, two plants, the template";
  for (int32_t taps = 1; taps <= 6; ++taps) {
    window->OnClickOpenDebugInfoBtn();
    EXPECT_EQ(IsShowDebugInfo, taps >= 3 && taps < 6) << taps;
  }
  window->Close();
}

struct NotEnoughConfirmUI : UIWindow {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
};
TEST_F(Pause, ARevivalIsOfferedUntilTheHourglassIsEmpty) {
  const ScriptedConnection server;
  auto window = Mgr().ShowWindow<BattleReliveUI>();
  ASSERT_TRUE(window);
  const auto digit = [&] { return window->m_textCDTime->GetText(); };
  const std::string first = digit();
  Run(1.5f);
  EXPECT_NE(digit(), first);
  const std::string held = digit();
  const auto question = Mgr().ShowWindow<NotEnoughConfirmUI>();
  Run(3);
  EXPECT_EQ(digit(), held) << "nothing runs out while he reads something else";
  question->Close();
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  Run(3);
  EXPECT_EQ(digit(), held) << "nor while he has no line";
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  Run(20);
  EXPECT_FALSE(window) << "nobody wanted it";
}

// He would pay, and the battle would end before he stands.
TEST_F(Pause, AFallenTeamWaitsForNobodyWhoReadsSomethingElse) {
  const ScriptedConnection server;
  BattleNativeStepDebugger::IsOn = false;  // the heroes fall without a command
  for (const bool isPartnerLeft : {false, true}) {
    StartLevelParam team = GardenLevel({1, 2});
    team.m_levelLogicType = static_cast<int32_t>(LevelLogicType::TeamworkType);
    team.MultiPlayerBattle = 1;
    team.m_battlePlayerCreateParam.push_back(team.m_battlePlayerCreateParam[0]);
    team.m_battlePlayerCreateParam[1].roleId = kRole + 1;
    team.m_battlePlayerCreateParam[1].m_baseAttrData.Hp = 1'000'000;
    core.InitBattle(team, 7);
    Play(1);
    Player().MainPlayerEntity()->Data->SetHP(0, false);
    if (!isPartnerLeft) core.GetPlayerById(kRole + 1)->MainPlayerEntity()->Data->SetHP(0, false);
    const auto window = Mgr().ShowWindow<BattleReliveUI>();
    const auto question = Mgr().ShowWindow<NotEnoughConfirmUI>();
    Play(14);
    EXPECT_TRUE(BattleSys::Instance().IsInBattle());
    question->Close();
    Play(1);
    EXPECT_EQ(static_cast<bool>(window), isPartnerLeft);
  }
}

TEST_F(Pause, WhoStillTapsOnHisPlantsNeitherPaysNorGivesUp) {
  const ScriptedConnection server;
  const auto window = Mgr().ShowWindow<BattleReliveUI>();
  const auto isTooNew = [](Handle<Button> button) {
    return Pointer::IsTooNew(*button->GetNode(), MiddleOnScreen(*button->GetNode()));
  };
  Run(0.7f);
  EXPECT_TRUE(isTooNew(window->m_btnComfirm) && isTooNew(window->m_btnClose));
  Run(0.7f);
  EXPECT_FALSE(isTooNew(window->m_btnComfirm) || isTooNew(window->m_btnClose));
}

TEST_F(Pause, NobodyPaysForARevivalInALostBattle) {
  auto window = Mgr().ShowWindow<BattleReliveUI>();
  core.Logic()->BattleFinish(false);
  Run(0.1f);
  EXPECT_FALSE(window);
}

// The last monster has fallen, and the battle goes on for a moment.
TEST_F(Pause, NobodyPaysForARevivalOnceHisTeamHasWon) {
  BattleNativeStepDebugger::IsOn = false;  // the monsters fall by themselves
  core.DestroyBattle();
  StartLevelParam team = GardenLevel({1, 2});
  team.m_levelLogicType = static_cast<int32_t>(LevelLogicType::TeamworkType);
  core.InitBattle(team, 7);
  const LevelMonsterMgr& waves = *core.Logic()->GetCurLevelMonsterMgr();
  while (!waves.CheckAllWaveEnd()) {
    const OrderedList<ActorEntity*> monsters = waves.GetMonsters();
    for (ActorEntity* monster : monsters) monster->SendStateEvent(ActorStateEvent::Actor_Die);
    Play(0.05f);
  }
  const auto window = Mgr().ShowWindow<BattleReliveUI>();
  Run(0.05f);
  EXPECT_TRUE(core.Logic() && !core.IsCurrBattleFinish());
  EXPECT_FALSE(window);
}

// A team's battle goes on behind the pause.
TEST_F(Pause, ItGivesWayToARevivalAndToTheResult) {
  for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  for (bool isOver : {false, true}) {
    Mgr().ShowWindow<BattlePauseUI>();
    const auto settings = Mgr().ShowWindow<BattleSettingUI>();
    ASSERT_TRUE(settings);
    isOver ? GameEvent::Get<IBattleUI>().ShowBattleResultUI(nullptr, true)
           : GameEvent::Get<IBattleUI>().ShowReliveUI();
    EXPECT_FALSE(Mgr().GetWindow<BattleSettingUI>() || Mgr().GetWindow<BattlePauseUI>()) << isOver;
  }
}

TEST_F(Pause, TheBattleGoesOnByItselfOnceItsFirstChoiceIsOn) {
  for (size_t chosen : {1u, 0u}) {
    const auto window = Mgr().ShowWindow<BattleAutoCombatUI>();
    window->m_tfFuncNode->GetAll<Toggle>(false).at(chosen)->SetIsOn(true);
    window->OnClickCombatBtn();
    Run(0.5f);
    EXPECT_EQ(static_cast<bool>(window), chosen == 1) << chosen;
    if (!window) continue;
    window->OnClickCombatBtn();  // a second tap stops it
    window->Close();
    Run(0.5f);
  }
}

struct TasksWindow : UIWindow {
  void BindMemberProperty() override { CreateWidgetByType<BattleRewardTaskWidget>(m_go); }
};

TEST_F(Pause, ProgressIsSeenWhileTheTasksAreOpen) {
  TestTables tables;
  tables.Add<ResDef::RewardTaskConfig>("TaskID\tTaskType\tTaskDesc\n1\t1\t{0} of {1}\n2\t2\t\n3\t3\t\n");
  Layouts::AddText("tasks_test.ui", "window TasksWindow\n");
  BattleNativeStepDebugger::IsOn = false;  // the second battle gets no tasks
  LevelLogicVisual news;
  BattleCoreSys::OnRegisterViews.Add<&LevelLogicVisual::Register>(&news);
  core.InitBattle(GardenLevel({1, 2}), 7);
  BattleCoreSys::OnRegisterViews.Remove<&LevelLogicVisual::Register>(&news);
  constexpr int32_t kGroup = 1;
  for (int32_t i = 0; i < 9; ++i) Player().m_rewardTaskMgr->GenTaskItem(kGroup);
  const auto window = Mgr().ShowWindow<TasksWindow>();
  const auto isSeen = [&](const std::string& progress) {
    return std::ranges::any_of(window->m_go->GetAll<Text>(false), [&](const Text* text) {
      return text->GetText().find(progress) != std::string::npos;
    });
  };
  Play(1);
  EXPECT_TRUE(isSeen(">1</color> of 5")) << "the stage begins with new plants";
  Player().AddGold(1000, false);
  core.GenNextItems();
  Play(1);
  EXPECT_TRUE(isSeen(">2</color> of 5"));
  window->Close();
}

// --- A revival that the player pays for, with diamonds or an item

struct PaidRevival : Pause {
  static constexpr uint32_t kItem = 3001, kDiamonds = 3;
  static constexpr int32_t kLadder = 3;  // of prices
  static inline ScriptedConnection* server = nullptr;
  bool hasItem = false;

  void SetUp() override {
    Pause::SetUp();
    static ScriptedConnection connection;
    static const bool hears = (BattleNetMgr::Instance().Init(), true);
    server = &connection;
    ASSERT_TRUE(hears);
  }
  void TearDown() override {
    BattleNetMgr::Instance().OnRoleLogout();
    Pause::TearDown();
  }
  void Own(uint32_t count) {
    OwnItem(kItem, hasItem ? count : 0);
    CurPlayer()->UpdatePlayerCurrencyData(kDiamonds, hasItem ? 500 : 100 * count);
  }
  static void Wait(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) {
      Run(0.05f);
      GameClient::Instance().OnUpdate();
      if (server->Last<net::CSHeatBeatReq>()) {
        server->Reply(MakeRef<net::CSHeatBeatRes>());
        server->Sent.pop_back();
      }
      BattleNetMgr::Instance().OnUpdate();
    }
  }
  static void TapRevive() { Pointer::Tap("BattleReliveUI/m_rectContainer/Choices/m_btnComfirm"); }
  static size_t Asked() {
    return static_cast<size_t>(std::ranges::count_if(
        server->Sent, [](const auto& packet) { return packet->Head->Cmd == net::CSLevelReliveReq::kCommand; }));
  }
  // The connection is back, and the server has answered the first question: which chapter isn't finished.
  void ComeBack() {
    GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
    Wait(0.05f);
    server->Reply(MakeRef<net::CSQueryUnFinishLevelRes>());
  }
};

TEST_F(PaidRevival, WhoHasPaidGetsItAndOthersMayTryAgain) {
  const struct {
    const char* name;
    void (*happens)(PaidRevival&);
    bool isRevived;
  } kCases[] = {
      {"paid", [](PaidRevival&) { server->Reply(MakeRef<net::CSLevelReliveRes>()); }, true},
      {"refused",
       [](PaidRevival&) {
         auto refusal = MakeRef<net::CSLevelReliveRes>();
         refusal->Result->Ret = 1;
         server->Reply(refusal);
       },
       false},
      {"the answer is lost with the line",
       [](PaidRevival& test) {
         test.Own(2);
         test.ComeBack();
       },
       true},
      {"the answer is lost, and he is given more than he has paid",
       [](PaidRevival& test) {
         const auto price = LadderPriceCfgMgr::Instance().GetLadderPriceCfg(kLadder, 1)->CurrencyNum;
         test.Own(2);
         if (!test.hasItem) CurPlayer()->UpdatePlayerCurrencyData(kDiamonds, 300 - static_cast<uint32_t>(price));
         GameEvent::Get<ICommUI>().OnRoleDataUpdate();
         test.Own(4);
         GameEvent::Get<ICommUI>().OnRoleDataUpdate();
         test.ComeBack();
       },
       true},
      {"the request is lost with the line", [](PaidRevival& test) { test.ComeBack(); }, false},
      {"the line is lost again",
       [](PaidRevival& test) {
         GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
         Wait(0.05f);
         test.Own(2);
         test.ComeBack();
       },
       true},
      {"no answer comes",
       [](PaidRevival& test) {
         Wait(2.5f * GameClient::Instance().MsgTimeout());  // a late answer has half of that time
         ASSERT_TRUE(server->Last<net::CSQueryUnFinishLevelReq>());
         test.Own(2);
         server->Reply(MakeRef<net::CSQueryUnFinishLevelRes>());
       },
       true},
  };
  for (const auto& each : kCases) {
    for (bool isItem : {false, true}) {
      SCOPED_TRACE(Format("{0} {1}", each.name, isItem));
      BattleSys::Instance().Offers.ForgetPaid();  // he hasn't fallen, so the battle counts no revival
      hasItem = isItem;
      Own(3);
      const auto window = Mgr().ShowWindow<BattleReliveUI>();
      Wait(0.5f);
      const size_t before = Asked();
      TapRevive();
      const std::string digit = window->m_textCDTime->GetText();
      Wait(2);
      EXPECT_EQ(window->m_textCDTime->GetText(), digit) << "time stands still";
      window->OnClickComfirmBtn();
      EXPECT_EQ(Asked(), before + 1) << "nobody pays twice";
      each.happens(*this);
      Wait(2.5f);
      EXPECT_EQ(!window, each.isRevived);
      if (!window) continue;
      TapRevive();
      EXPECT_EQ(Asked(), before + 2);
      server->Reply(MakeRef<net::CSLevelReliveRes>());
      Wait(2.5f);
      EXPECT_FALSE(window);
    }
  }
}

TEST_F(PaidRevival, AnAnswerEndsNoOtherPayment) {
  Own(3);
  const auto window = Mgr().ShowWindow<BattleReliveUI>();
  Wait(0.5f);
  TapRevive();
  std::vector<Ref<net::CSPkg>> asked;
  for (int i = 0; i < 2; ++i) {  // the connection is lost twice
    GameEvent::Get<ICommLogicEvent>().OnRoleResumed();
    Wait(0.05f);
    asked.push_back(server->Sent.back());
  }
  const auto answer = [](const Ref<net::CSPkg>& request) {
    const Ref<net::CSPkg> reply = ProtoUtil::BuildCSMsg(net::CSQueryUnFinishLevelRes::kCommand);
    reply->Head->Echo = request->Head->Echo;
    server->Receive(reply);
  };
  answer(asked[0]);  // nothing was paid
  TapRevive();
  const Ref<net::CSPkg> again = server->Sent.back();
  ASSERT_EQ(again->Head->Cmd, net::CSLevelReliveReq::kCommand);
  answer(asked[1]);
  server->Reply(MakeRef<net::CSLevelReliveRes>());
  Wait(2.5f);
  EXPECT_FALSE(window);
}

TEST_F(PaidRevival, NobodyPaysForWhatIsDue) {
  Own(3);
  BattleOffers& offers = BattleSys::Instance().Offers;
  offers.OnPaid(offers.Next(BattleOffers::Paid::Revival));
  const size_t before = Asked();
  Mgr().ShowWindow<BattleReliveUI>()->OnClickComfirmBtn();  // tapped in the moment in which it opens
  EXPECT_EQ(Asked(), before);
}

TEST_F(PaidRevival, WhoHasNoLineTriesAgainLater) {
  Own(3);
  Mgr().ShowWindow<BattleReliveUI>();
  Wait(0.5f);
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  TapRevive();
  Run(0.05f);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  const size_t before = Asked();
  TapRevive();
  EXPECT_EQ(Asked(), before + 1);
}

TEST_F(Pause, AnAdvertRevivesAfterAMoment) {
  auto window = Mgr().ShowWindow<BattleReliveUI>();
  ASSERT_TRUE(window);
  GameEvent::Get<IADLogic>().AdWatchNotify(ResDef::AdType::AD_TYPE_BATTLE_RANDOM_BAG);
  GameEvent::Get<IADLogic>().AdWatchNotify(ResDef::AdType::AD_TYPE_RELIVE);
  window->OnClickCloseBtn();
  Run(1);
  EXPECT_TRUE(window) << "it is too late to give up";
  Run(1.5f);
  EXPECT_FALSE(window);
}

}  // namespace
