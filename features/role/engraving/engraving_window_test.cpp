#include "config/rows/element.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "features/role/engraving/engraving_windows.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "proto/realm.h"
#include "ui/confirm/confirm_ui_contrller.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_engraving();

namespace {
struct EngravingWindowTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ElementEngraveConfig>("EngraveID\tEngraveName\tMagicType\n1\tFire\t4\n2\tWater\t3\n");
    tables.Add<ResDef::ElementEngraveLevelConfig>(
        "EngraveID\tEngraveLv\tBattleMax\n1\t1\t1\n1\t2\t9\n2\t1\t1\n2\t2\t20\n");
    // A slot is free after 60 seconds, or for a diamond for each.
    tables.Add<ResDef::ElementEngraveFuncConfig>("FuncID\tFuncParam\n1\t60\n2\t1\n3\t3\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/engraving");
    static const bool done = (InGame_engraving(), (new ConfirmUIContrller)->RegUIMessage(), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    KeYinNetMgr::Instance().Init();
  }
  void Tell(std::initializer_list<int32_t> order, int32_t slots) {
    auto told = MakeRef<net::CSNotifyElementEngraveData>();
    for (int32_t id : order) {
      net::CSElementEngraveEntry& entry = *told->List[static_cast<size_t>(told->Count++)];
      entry.EngraveID = id;
      entry.Level = 1;
      entry.BattleCnt = slots;
    }
    Server.Receive(told);
    Run(0.1f);
  }
  static Node* Find(std::string_view name) { return Mgr().GetWindow<ElementEngraveUI>()->m_go->FindBelow(name); }
  int32_t Raised() {
    Pointer::Tap(*Find("m_btnUpLevel"));
    return Server.Last<net::CSElementEngraveUpLevelReq>()->EngraveID;
  }
  static int64_t ShownSlots() {
    const auto& slots = Find("m_tfPlants")->Children();
    return std::count_if(slots.begin(), slots.end(), [](const Node* slot) { return slot->Active(); });
  }
  ScriptedConnection Server;
};

TEST_F(EngravingWindowTest, TheSelectedOneStaysSelectedInAnyOrder) {
  OpenFullWindow("ElementEngraveUI");
  Tell({1, 2}, 1);
  EXPECT_EQ(Raised(), 1);
  Pointer::Tap(*Find("Pos2"));
  Tell({2, 1}, 1);
  EXPECT_EQ(Raised(), 2);
  EXPECT_EQ(ShownSlots(), 2) << "one more would come with a level";
  Tell({2, 1}, 0);
  EXPECT_EQ(ShownSlots(), 2) << "its first slot is open, though nobody has used it";
  Tell({2, 1}, 10);
  EXPECT_EQ(ShownSlots(), 10) << "there are never more";
}

TEST_F(EngravingWindowTest, ASlotIsFreeOnceItsTimeIsOver) {
  OpenFullWindow("ElementEngraveUI");
  Tell({1}, 1);
  auto told = MakeRef<net::CSNotifyElementEngraveData>();
  net::CSElementEngraveEntry& entry = *told->List[static_cast<size_t>(told->Count++)];
  entry.EngraveID = entry.Level = entry.BattleCnt = 1;
  entry.BattleList[0]->SlotID = 1;
  const auto slot = [](std::string_view name) { return Find("m_tfPlants")->Children()[1]->FindBelow(name); };
  const int32_t now = TimeUtil::GetServerSeconds();
  entry.BattleList[0]->DownTime = now;
  Server.Receive(told);
  Run(0.1f);
  EXPECT_FALSE(slot("m_goAdd")->Active());
  TimeUtil::SetServerTime(static_cast<uint64_t>(now) + 61, 0);
  Run(0.1f);
  EXPECT_TRUE(slot("m_goAdd")->Active());
  EXPECT_FALSE(slot("m_goCoolDown")->Active());
  TimeUtil::SetServerTime(static_cast<uint64_t>(now), 0);
}

// The same place then offers to end the waiting for diamonds.
TEST_F(EngravingWindowTest, WhoTakesAPlantOutAndTapsOnPaysNothing) {
  OpenFullWindow("ElementEngraveUI");
  const auto tell = [&](int32_t plant, int32_t downTime) {
    auto told = MakeRef<net::CSNotifyElementEngraveData>();
    net::CSElementEngraveEntry& entry = *told->List[static_cast<size_t>(told->Count++)];
    entry.EngraveID = entry.Level = entry.BattleCnt = 1;
    entry.BattleList[0]->SlotID = 1;
    entry.BattleList[0]->PlantID = plant;
    entry.BattleList[0]->DownTime = downTime;
    Server.Receive(told);
  };
  tell(105, 0);
  Run(1);
  tell(0, TimeUtil::GetServerSeconds());
  const auto takesNoTapAfter = [](float seconds) {
    Run(seconds);
    const Node& slot = *Find("m_tfPlants")->Children()[1];
    return Pointer::IsTooNew(slot, MiddleOnScreen(slot));
  };
  EXPECT_TRUE(takesNoTapAfter(0.7f));
  EXPECT_FALSE(takesNoTapAfter(0.7f));
}

// The slot shows only how long it waits.
TEST_F(EngravingWindowTest, WhoIsntAskedAgainPaysNoMoreThanHeHasAgreedTo) {
  constexpr int32_t kDiamonds = 3;
  CurPlayer()->UpdatePlayerCurrencyData(kDiamonds, 100);
  OpenFullWindow("ElementEngraveUI");
  const auto paysUnasked = [&](int32_t price) {
    auto told = MakeRef<net::CSNotifyElementEngraveData>();
    net::CSElementEngraveEntry& entry = *told->List[static_cast<size_t>(told->Count++)];
    entry.EngraveID = entry.Level = entry.BattleCnt = 1;
    entry.BattleList[0]->SlotID = 1;
    entry.BattleList[0]->DownTime = TimeUtil::GetServerSeconds() - 60 + price;
    Server.Receive(told);
    Run(0.1f);
    Server.Sent.clear();
    Pointer::Tap(*Find("m_tfPlants")->Children()[1]);
    Run(0.5f);
    return static_cast<bool>(Server.Last<net::CSElementEngraveRefreshCDReq>());
  };
  const std::string question = "ButtonTipTitleConfirmUI/m_rectBkg/";
  for (const int32_t price : {1, 9, 60}) {
    EXPECT_FALSE(paysUnasked(price)) << price;
    Pointer::Tap(question + "m_goSkipNode/m_toggleSkipTip");
    Pointer::Tap(question + "m_hlayBtn/Confirm");
    EXPECT_TRUE(Server.Last<net::CSElementEngraveRefreshCDReq>()) << price;
  }
  EXPECT_TRUE(paysUnasked(60));
  EXPECT_TRUE(paysUnasked(5));
}
}  // namespace
