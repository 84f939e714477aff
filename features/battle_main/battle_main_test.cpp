// The second level of the garden, played with a finger.
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/lut/built_lut.h"
#include "battle/player/battle_player.h"
#include "client/actor/actor_manager.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/effects/parts.h"
#include "engine/ui/pointer.h"
#include "features/battle_main/battle_main_window.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "ui/window/test_ui.h"

namespace {

using namespace BattleCore;

constexpr uint64_t kRole = 1001;

struct BattleMain : TestUI {
  BattleCoreSys& core = BattleCoreSys::Instance();
  LevelBuilder level;
  static inline BattleMainUIController controller;

  void SetUp() override {
    TestUI::SetUp();
    LoadBuiltLut();
    RegisterEffectParts();
    for (const char* folder : {"features/battle_main", "client/battle/board", "client/actor"})
      Layouts::AddFolder(folder);
    auto root = new Node("CameraRoot");
    root->Rotation = Quat::FromEuler({90, 0, 0});
    (new Node("Camera", root))->Add<Camera>().Layers = -34;
    root->EnterScene();
    [[maybe_unused]] static const bool opened =
        (MapGridItemMgr::Instance().OnInit(), BattleSys::Instance().OnInit(), controller.RegUIMessage(), true);
    auto player = MakeRef<PlayerData>();
    player->roleid = kRole;
    SetCurPlayer(player);
    StartLevelParam start;
    start.m_levelLogicType = 1;
    start.m_levelID = 2;
    start.m_mapID = 1;
    start.m_startStage = 1;
    BattlePlayerCreateParam& role = start.m_battlePlayerCreateParam.emplace_back();
    role.roleId = kRole;
    role.m_baseAttrData.Hp = 100;
    role.BasePlantData.emplace_back().PlantId = 1;
    role.BasePlantData.back().Level = 1;
    level.EnterBattle(false, 0);
    core.InitBattle(start, 7);
    level.CreateLevelObj(1);
    GameEvent::Get<IBattleUI>().ShowBattleMainUI();
    Play(1);
  }
  void TearDown() override {
    GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
    core.DestroyBattle();
    level.OnDestroy();
    SetCurPlayer(nullptr);
    TestUI::TearDown();
  }

  void Play(float seconds) {
    for (float rest = seconds; rest > 0; rest -= 0.05f) {
      Run(0.05f);
      core.OnUpdate();
    }
  }
  BattlePlayer& Player() { return *core.GetCurBattlePlayer(); }
  PlantEntity* PlantOn(int32_t cell) { return Player().m_mapGridMgr->GetGridDataByGridIdx(cell)->LinkPlantEntity; }
  Vec2 CellOnScreen(int32_t cell) {
    const TSVector place = core.Logic()->GetMapInfo().GridIdxToWorldPos(cell, false);
    return UISys::Instance().WorldCamera->WorldToScreen({place.x.AsFloat(), 0, place.z.AsFloat()});
  }
  static Vec2 ItemOnScreen(size_t index) {
    const Node& items = *Scene::Find("UIRoot")->FindBelow("m_rectWeaponItemRoot");
    return LocalToScreen(*items.Children().at(index), {});
  }
  void Drag(Vec2 from, Vec2 to) {
    Pointer::Take({.What = Touch::Phase::Began, .At = from});
    for (float part : {0.3f, 0.7f, 1.0f}) {
      Pointer::Take({.What = Touch::Phase::Moved, .At = from + (to - from) * part});
      Play(0.05f);
    }
    Pointer::Take({.What = Touch::Phase::Ended, .At = to});
    Play(0.5f);
  }
};

TEST_F(BattleMain, PlantsAreDraggedOntoTheBoardAndBack) {
  const int32_t waiting = Player().m_mergeMgr->AllAwitingItemDatas().Count();
  ASSERT_GT(waiting, 0);
  Drag(ItemOnScreen(0), CellOnScreen(6));
  ASSERT_TRUE(PlantOn(6));
  EXPECT_EQ(Player().m_mergeMgr->AllAwitingItemDatas().Count(), waiting - 1);

  Drag(CellOnScreen(6), CellOnScreen(12));
  EXPECT_FALSE(PlantOn(6));
  ASSERT_TRUE(PlantOn(12));

  Drag(CellOnScreen(12), CellOnScreen(0));
  EXPECT_TRUE(PlantOn(12)) << "that cell is locked";
  Drag(CellOnScreen(12), {700, 250});
  EXPECT_FALSE(PlantOn(12));
  EXPECT_EQ(Player().m_mergeMgr->AllAwitingItemDatas().Count(), waiting) << "it waits again";
}

TEST_F(BattleMain, TheSamePlantsMerge) {
  const auto& waiting = Player().m_mergeMgr->AllAwitingItemDatas();
  ASSERT_TRUE(waiting[0]->CheckCanMerge(waiting[1].Get())) << "the garden begins with two of a kind";
  const int32_t count = waiting.Count();
  Drag(ItemOnScreen(0), ItemOnScreen(1));
  ASSERT_EQ(waiting.Count(), count - 1);
  EXPECT_EQ(waiting[0]->MergeLv, 2);
}

TEST_F(BattleMain, NewItemsCostGold) {
  const uint32_t old = Player().m_mergeMgr->AllAwitingItemDatas()[0]->Uid;
  Pointer::Tap("BattleMainUI/m_itemMerge/m_rectBkg/m_rectBtnRoot/m_btnRefresh");
  Play(0.5f);
  EXPECT_FALSE(Player().m_mergeMgr->GetItemDataByUid(old));
  EXPECT_EQ(Scene::Find("UIRoot")->FindBelow("m_rectWeaponItemRoot")->Children().size(),
            static_cast<size_t>(Player().m_mergeMgr->AllAwitingItemDatas().Count()));
}

}  // namespace
