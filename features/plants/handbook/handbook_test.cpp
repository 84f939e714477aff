#include "features/plants/handbook/handbook.h"

#include "config/rows/attribute.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "core/service/vq_bugly.h"
#include "game/event/ITuJianUI.h"
#include "game/event/game_event.h"
#include "game/handbook/tu_jian_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/handbook.h"
#include "proto/plant.h"
#include "ui/window/test_ui.h"

void InGame_handbook();

namespace {
constexpr int32_t kNormal = 1, kHybrid = 2;

struct HandbookWindow : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>(
        "PlantID\tPlantType\n101\t1\n102\t1\n103\t1\n104\t1\n201\t2\n202\t2\n203\t2\n");
    tables.Add<ResDef::PlantUnlockConfig>("PlantID\tLevel\tUnlockHybridPlantID\n101\t5\t201\n");
    tables.Add<ResDef::PlantTuJianConfig>(
        "ID\tRelationPlantID\tMergeLv\n11\t101\t1\n21\t102\t1\n31\t103\t1\n41\t104\t1\n");
    tables.Add<ResDef::HybridPlantTuJianConfig>(
        "ID\tRelationPlantID_1\tRelationPlantID_2\n201\t101\t102\n202\t102\t103\n203\t103\t104\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plants/handbook");
    static const bool done = [] {
      InGame_handbook();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    TuJianNetMgr::Instance().Init();
  }

  struct Found {
    int32_t Id, Type;
    bool IsComplete, IsClaimed;
  };
  void Tell(const std::vector<Found>& entries) {
    auto notify = MakeRef<net::CSNotifyTuJianData>();
    notify->IsAll = true;
    for (const Found& found : entries) {
      net::CSTuJianEntry& entry = *notify->TuJianList[notify->TuJianCnt++];
      entry.ID = found.Id;
      entry.Type = static_cast<uint8_t>(found.Type);
      entry.CompleteTime = found.IsComplete;
      entry.Recv = found.IsClaimed;
    }
    Server.Receive(notify);
  }
  static List<int32_t> Formulas(TuJianScene scene) {
    List<int32_t> ids;
    for (auto row : HandbookFormulas(scene)) ids.push_back(row ? row->ID : 0);
    return ids;
  }
  static bool Sees(std::string_view name) {
    return Mgr().GetWindow<TuJianMainUI>()->m_go->FindBelow(name)->Active();
  }
  ScriptedConnection Server;
};

TEST_F(HandbookWindow, KnownPlantsComeFirstAndAmongThemThoseWithAReward) {
  Tell({});
  EXPECT_EQ(HandbookPlants(), (List<int32_t>{0, 101, 102, 103, 104}));
  Tell({{21, kNormal, true, true}, {41, kNormal, true, false}});
  EXPECT_EQ(HandbookPlants(), (List<int32_t>{104, 102, 0, 101, 103}));
}

TEST_F(HandbookWindow, CompleteFormulasComeFirst) {
  Tell({{201, kHybrid, false, false}, {202, kHybrid, true, true}, {203, kHybrid, true, false}});
  EXPECT_EQ(Formulas(TuJianScene::Normal), (List<int32_t>{203, 202, 0, 201}));
  Tell({{201, kHybrid, true, false}, {202, kHybrid, true, true}, {203, kHybrid, true, false}});
  EXPECT_EQ(Formulas(TuJianScene::Normal), (List<int32_t>{201, 203, 202}));
}

TEST_F(HandbookWindow, BattlesListWhatTheirPlantsCanBecome) {
  for (int32_t plant : {101, 102, 103}) CurPlayer()->PlantDataMgr->GetPlantData(plant)->IsActive = true;
  auto before = Features().HasPickedPlant;
  Features().HasPickedPlant = [](int32_t plant) { return plant != 101; };
  Tell({});
  EXPECT_EQ(Formulas(TuJianScene::Battle), (List<int32_t>{0, 202, 201})) << "203 lacks a parent";
  Tell({{201, kHybrid, false, false}});
  EXPECT_EQ(Formulas(TuJianScene::Battle), (List<int32_t>{201, 0, 202}));
  Features().HasPickedPlant = before;
}

TEST_F(HandbookWindow, AFormulaShowsTheLevelToWhichAParentHasJustBeenRaised) {
  GameEvent::Get<ITuJianUI>().ShowTuJianUI(net::TuJianType::TUJIAN_TYPE_HYBRID_PLANT);
  Run(0.1f);
  for (uint32_t level : {1u, 2u}) {
    auto raised = MakeRef<net::CSNotifyPlayerPlantData>();
    net::CSPlantEntry& entry = *raised->PlantList[raised->PlantCnt++];
    entry.PlantID = 101;
    entry.PlantType = 1;
    entry.Detail->NormalPlantDetail = MakeRef<net::CSNormalPlantDetail>();
    entry.Detail->NormalPlantDetail->Level = level;
    CurPlayer()->PlantDataMgr->UpdatePlantData(raised);
    Run(0.1f);
    std::string shown;
    for (const Text* text : Mgr().GetWindow<TuJianMainUI>()->m_go->GetAll<Text>()) shown += text->GetText();
    EXPECT_NE(shown.find(Format("({0}/5)", level)), std::string::npos) << shown;
  }
}

TEST_F(HandbookWindow, AnUnknownPageIsReported) {
  struct Reports : IBugly {
    void ReportException(const std::string& name, const std::string& message, const std::string&) override {
      Seen += name + ": " + message.substr(0, message.find('\n'));
    }
    std::string Seen;
  } reports;
  VqBugly::RegistImp(&reports);
  GameEvent::Get<ITuJianUI>().ShowTuJianUI(static_cast<net::TuJianType>(99));
  VqBugly::RegistImp(nullptr);
  EXPECT_EQ(reports.Seen, "TuJianMainUI: TuJianType:99, scene:0");
}

TEST_F(HandbookWindow, InBattlesThereAreNoTabs) {
  GameEvent::Get<ITuJianUI>().ShowTuJianUI(net::TuJianType::TUJIAN_TYPE_PLANT);
  EXPECT_TRUE(Sees("m_tfTabNode"));
  EXPECT_TRUE(Sees("m_goProgress"));
  Mgr().CloseAllWindow(true);
  GameEvent::Get<ITuJianUI>().ShowBattleTuJianUI();
  EXPECT_FALSE(Sees("m_tfTabNode"));
  EXPECT_FALSE(Sees("m_goProgress"));
  EXPECT_TRUE(Sees("TuJianHybridPlantPage"));
}
}  // namespace
