/*
 * Checks the tips with small tables and a board of its own, mostly by reading the texts that an
 * open window shows. SetUp first builds the tables, the camera and the player, then registers the
 * windows and lets the controllers listen. Circles listens to the same events as the battle would
 * and notes what the tips send. The tests open a tip, let time pass with Run and compare the
 * texts.
 */
#include "features/battle/tips/battle_tips.h"

#include <limits>

#include "battle/actor/plant_entity.h"
#include "battle/board/battle_item_data.h"
#include "battle/testing/board_world.h"
#include "client/actor/actor_manager.h"
#include "config/rows/attribute.h"
#include "config/rows/battle_item.h"
#include "config/rows/build.h"
#include "config/rows/model.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "engine/frame/clock.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "ui/window/test_ui.h"

// Declared by hand, as battle_tips.h has only the two functions that open a tip.
void InGame_battle_tips();

namespace {

using BattleCore::BoardWorld;

// Notes the calls in one string, so that a single comparison checks their number, order and range.
struct Circles : Object {
  std::string heard;
  void Show(Vec3, uint32_t range) { heard += Format("shown {0}; ", range); }
  void Hide() { heard += "hidden; "; }
};

struct BattleTips : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/battle/tips", "features/battle/hud", "client/actor"}) {
      Layouts::AddFolder(folder);
    }
    // The ranges of 3 and 0 decide whether a circle is asked for. Only plant 100 has a Desc, with
    // one place for its level and one for what it pays.
    tables.Add<ResDef::PlantConfig>(
        "PlantID\tPlantType\tAttackRange\tName\tDesc\tShowAttrList.0.ShowValue\n"
        "101\t1\t3\tPea\t\tfast\n102\t1\t0\tEmber\t\tslow\n100\t1\t0\tSun\tLevel {0} pays {1}\t\n");
    // The player's plant is of level 1, so skill 7 is open and skill 8, from level 9 on, is
    // locked. Skill 8 is passive as well.
    tables.Add<ResDef::PlantUnlockConfig>(
        "PlantID\tLevel\tUnlockBuildID\tUnlockPassiveBuildID\n101\t1\t7\t0\n101\t9\t0\t8\n");
    // The words of skill 8 ask for a second value, {1}, but DescVal holds just one, so they can't
    // be filled in.
    tables.Add<ResDef::BuildConfig>(
        "BuildID\tName\tDesc\tDescVal\n7\tVolley\t{0} peas\t3\n8\tThorns\tbroken {1}\t3\n");
    // Only level 2 has a row, which is why level 1 has no words to show.
    tables.Add<ResDef::BattleSpPlantMergeCfg>("PlantID\tmergeLv\tFuncParam\n100\t2\t25\n");
    tables.Add<ResDef::SpecialAttrDataConfig>("AttrID\tAttrShowName\n10004\tSpeed\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\n1\tAttack\n");
    tables.Add<ResDef::ModelConfig>("ModelID\tModelFile\tModelScale\n1\thero\t1\n");
    Node* root = new Node("CameraRoot");
    root->Rotation = Quat::FromEuler({90, 0, 0});
    root->EnterScene();
    UISys::Instance().WorldCamera = &root->Add<Camera>();
    ActorManager::Instance().Register(*world.Context().visualFactory);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->PlantDataMgr->GetPlantData(BoardWorld::kPea)->PlantLevel = 1;
    InGame_battle_tips();
    // Comes after InGame_battle_tips, which adds the controller of the text; without this call
    // nobody would hear ShowBattleTipsUI.
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    GameEvent::AddListener<&Circles::Show>(IBattleUI_Event::ShowAtkRange, &circles);
    GameEvent::AddListener<&Circles::Hide>(IBattleUI_Event::OnClickBattlePlantTipUIClose, &circles);
  }
  void TearDown() override {
    SetCurPlayer(nullptr);
    TestUI::TearDown();
  }
  // What stands in the window, in the order of its layout.
  static std::string Read(const char* window = "BattlePlantTipUI") {
    const UIWindow* shown = Mgr().GetUIWindowByType(window);
    std::string texts;
    if (!shown) return "closed";
    for (const Text* text : shown->m_go->GetAll<Text>(false)) {
      if (!text->GetText().empty()) texts += text->GetText() + "; ";
    }
    return texts;
  }
  GameActor& Actor(int32_t cell, int32_t plant) {
    const uint32_t id = world.Plant(cell, plant).ActorID;
    // A frame has to pass between planting and the search, so that the actor for the new plant can
    // be found.
    world.Frames(1);
    return *ActorManager::Instance().GetActorByID(id);
  }

  TestTables tables;
  BoardWorld world;
  Circles circles;
};

// Its second skill is still locked, and its words are broken.
TEST_F(BattleTips, APlantOfTheFieldTellsWhatItCanDo) {
  ShowBattleTip(Actor(6, BoardWorld::kPea));
  Run(0.1f);
  const std::string first = Read();
  EXPECT_NE(first.find("Volley; 3 peas; "), std::string::npos) << first;
  EXPECT_NE(first.find("fast; "), std::string::npos) << first;
  EXPECT_EQ(circles.heard, "shown 3; ");
  Pointer::Tap(
      "BattlePlantTipUI/m_rectContanier/Info/m_tfPlantRoot/BattleTipPlantWidget/m_goSkill/m_tfSkillContent/"
      "m_itemPlantSkill[1]");
  Run(0.1f);
  // Words that can't be filled in show up as the id of a text, and the window stays open.
  EXPECT_NE(Read().find("Thorns; id:21001051; "), std::string::npos) << Read();
  Run(0.3f);  // an earlier tap would count as the second of two quick ones
  Pointer::Tap({375, 1300});
  Run(0.1f);
  EXPECT_EQ(Read(), "closed");
  EXPECT_EQ(circles.heard, "shown 3; hidden; ");
}

TEST_F(BattleTips, APlantWithoutSkillsOrRangeShowsNeither) {
  ShowBattleTip(Actor(6, BoardWorld::kEmber));
  EXPECT_EQ(circles.heard, "");
  EXPECT_NE(Read().find("slow; "), std::string::npos) << Read();
}

TEST_F(BattleTips, SpecialPlantsHaveWordsForEachLevel) {
  // The second tip opens while the first is still there, so this also covers the replacing.
  for (auto [level, words] : {std::pair(2, "Level 2 pays 25; "), std::pair(1, "")}) {
    const auto item = MakeRef<BattleCore::BattleItemData>(world.Context(), 100, level,
                                                          BattleCore::BattleItemType::BATTLE_ITEM_TYPE_PLANT);
    ShowBattleTip(item);
    const std::string read = Read();
    // Every text ends with "", so for level 1 this proves nothing; the next check does, as it
    // wants no "pays" at all.
    EXPECT_TRUE(read.ends_with(words)) << read;
    EXPECT_EQ(read.find("pays") != std::string::npos, level == 2);
  }
}

// Another text gets the rest of the time; the battle's pause holds it.
TEST_F(BattleTips, ATextStaysForItsTime) {
  const IBattleUI& battle = GameEvent::Get<IBattleUI>();
  battle.ShowBattleTipsUI(0, 2, "Wait");
  Run(1.5f);
  EXPECT_EQ(Read("BattleTipsUI"), "Wait; ");
  // At 1.5 of 2 seconds the text is replaced, at 1.8 it is read. The 3 seconds at scale 0 don't
  // count, and the last 0.5 lead to 2.3, past the end. Had the second text begun anew, only 0.8 of
  // its time would be gone by then.
  battle.ShowBattleTipsUI(0, 2, "Go");
  Run(0.3f);
  EXPECT_EQ(Read("BattleTipsUI"), "Go; ");
  Clock::SetScale(0);
  Run(3);
  EXPECT_EQ(Read("BattleTipsUI"), "Go; ");
  Clock::SetScale(1);
  Run(0.5f);
  EXPECT_EQ(Read("BattleTipsUI"), "closed");
}

TEST_F(BattleTips, WhoWaitsForLongSeesWhatHeOpensMeanwhile) {
  // Keeps the modal type of a plain UIWindow, which is not NoneType, and therefore hides a text
  // that waits without an end.
  struct Guide : UIWindow {};
  Layouts::AddText("here", "window Guide\n");
  GameEvent::Get<IBattleUI>().ShowBattleTipsUI(0, std::numeric_limits<float>::infinity(), "Wait");
  const Handle<UIWindow> guide = Mgr().ShowWindow<Guide>();
  Run(0.5f);
  // Empty and not "closed": the text is only hidden and comes back when the guide is gone.
  EXPECT_EQ(Read("BattleTipsUI"), "");
  guide->Close();
  Run(0.5f);
  EXPECT_EQ(Read("BattleTipsUI"), "Wait; ");
}

}  // namespace
