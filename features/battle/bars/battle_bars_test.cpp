#include "features/battle/bars/battle_bars.h"

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/monster_entity.h"
#include "battle/config/monster.h"
#include "battle/entity/visual_records.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"
#include "client/actor/actor_manager.h"
#include "config/rows/build.h"
#include "config/rows/monster.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

namespace {

using BattleCore::ActorEntity;

struct BattleBars : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/battle/bars", "client/actor"}) Layouts::AddFolder(folder);
    tables.Add<ResDef::MonsterCfg>("MonsterID\tIsShowHp\n1\t1\n");
    tables.Add<ResDef::ModelConfig>("ModelID\tModelFile\tModelScale\tHpHeight\n1\thero\t1\t1\n");
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nDefaultMaleModelID\t1\n");
    Node* root = new Node("CameraRoot");
    root->Rotation = Quat::FromEuler({90, 0, 0});
    root->EnterScene();
    UISys::Instance().WorldCamera = &root->Add<Camera>();
    ActorManager::Instance().Register(*world.Context().visualFactory);
    InGame_battle_bars();
    BattleBarsUIController().ShowBattleHpBarRootUI();
  }

  static const Node* BarsRoot() {
    const Node* root = nullptr;
    for (const Node* top : Scene::TopNodes()) root = root ? root : top->FindBelow("m_tfBars");
    return root;
  }

  // "left,up fill; " of each bar that is seen, in units of the user interface and percent.
  std::string Bars() {
    Run(0.1f);
    BehaviourSingleSystem::Instance().OnLateUpdate();
    std::string bars;
    for (const Node* bar : BarsRoot()->Children()) {
      if (!bar->Active() || bar->Name != "m_itemMonster") continue;
      const float fill = bar->Find("m_imgBg/m_imgSlider")->Get<Image>()->FillAmount;
      bars += Format("{0},{1} {2}; ", std::lround(bar->Position().x), std::lround(bar->Position().y),
                     std::lround(fill * 100));
    }
    return bars;
  }
  TestTables tables;
  BattleCore::TestWorld world;
};

TEST_F(BattleBars, StandOverTheLivingAndServeAgain) {
  ActorEntity& first = world.Monster({.Hp = 50}, {2, 0, 1});
  world.Monster({.Hp = 50}, {-1, 0, 3});
  EXPECT_EQ(Bars(), "200,200 100; -100,400 100; ");
  first.Data->SetHpValue(10);
  EXPECT_EQ(Bars(), "200,200 20; -100,400 100; ");
  world.Hit(first, first, {.damage = 10});
  EXPECT_EQ(Bars(), "-100,400 100; ");
  world.Monster({.Hp = 50}, {0, 0, 0});
  EXPECT_EQ(Bars(), "0,100 100; -100,400 100; ");
}

TEST_F(BattleBars, EachLayerOfABossHasItsColour) {
  ActorEntity& boss = world.Monster({.HpCount = 3, .Hp = 50}, {});
  const auto look = [&] {
    Bars();
    const Node* bar = BarsRoot()->Children().back();
    const Node* back = bar->Find("m_imgBg/m_imgNxtHpBg");
    return Format("{0} {1} {2}", bar->Find("m_imgBg/m_textHpCount")->Get<Text>()->GetText(),
                  bar->Find("m_imgBg/m_imgSlider")->Get<Image>()->Tint == Color::Hex(0xC76BFB),
                  back->Active() && back->Get<Image>()->Tint == Color::Hex(0xFFAC52));
  };
  EXPECT_EQ(look(), "x3 True False") << "the next one is red";
  boss.Data->SetHpCount(2);
  EXPECT_EQ(look(), "x2 False True");
  boss.Data->SetHpCount(1);
  EXPECT_EQ(look(), " False False");
}

// He drifts to the bank. A screen has other pixels than its windows have units.
TEST_F(BattleBars, TheLifeOfTheOwnHeroStaysOnTheScreen) {
  Screen::SetSize({1125, 2436});
  Run(0.1f);
  SetCurPlayer(MakeRef<PlayerData>());
  CurPlayer()->roleid = world.Hero().OwnActorID;
  auto* field = new Node("Field");
  field->EnterScene();
  for (int32_t side : {-1, 1}) {
    world.Hero().transform.SetPosition({3 * side, 0, 0});
    ActorManager::OnActorCreate(GameActor::Create(world.Hero(), *field));
    Run(0.1f);
    BehaviourSingleSystem::Instance().OnLateUpdate();
    const Node& bar = *BarsRoot()->Children().back();
    const float toSide = bar.Position().x * static_cast<float>(side);
    EXPECT_GT(toSide, 0);
    EXPECT_LT(toSide + bar.Size().x / 2, Mgr().GetCanvasWidthAndHeight().x / 2);
  }
  SetCurPlayer(nullptr);
}

// A thief has one entry for each plant that he carries, for as long as he carries it.
TEST_F(BattleBars, ThievesShowWhatTheyHaveStolen) {
  auto& thief = static_cast<BattleCore::MonsterEntity&>(world.Monster({.Hp = 50}, {}));
  ActorEntity& plant =
      *world.Context().actorMgr->CreateActorEntity(BattleCore::ActorEntityCreateData::CreatePlantCreateData(
          {}, BattleCore::ActorEntitySide::SideAtk, world.Player()));
  const auto stolen = [&] {
    Run(0.1f);
    BehaviourSingleSystem::Instance().OnLateUpdate();
    int32_t count = 0;
    for (const Node* marker : BarsRoot()->Children()) {
      if (!marker->Active() || marker->Name != "m_itemStealing") continue;
      for (const Node* item : marker->Find("m_tfContent")->Children()) count += item->Active();
    }
    return count;
  };
  EXPECT_EQ(stolen(), 0);
  thief.StealingPlant({&plant}, 5);
  world.Frames(1);
  EXPECT_EQ(stolen(), 1);
  world.Frames(5 * 30 + 1);
  EXPECT_EQ(stolen(), 0);
}

// The names of a box rise once, and only over the hero whose box it is.
TEST_F(BattleBars, SkillsOfABoxRiseAboveTheirHero) {
  tables.Add<ResDef::BuildConfig>("BuildID\tName\n7\tVolley\n8\tThorns\n");
  auto* field = new Node("Field");  // the hero was there before the views
  field->EnterScene();
  ActorManager::OnActorCreate(GameActor::Create(world.Hero(), *field));
  BattleCore::LearnSkillBoxParam box;
  box.playerId = world.Hero().OwnPlayer->PlayerID;
  box.Data.GID = 3;
  for (uint32_t build : {7u, 8u}) box.Data.BuildIDs.push_back(build);
  const auto names = [&] {
    std::string shown;
    for (Text* text : BarsRoot()->GetAll<Text>(false)) {
      const CanvasGroup* look = text->GetNode()->GetUpwards<CanvasGroup>();
      if (text->GetNode()->Name == "m_textName" && look && look->Alpha > 0) shown += text->GetText() + "; ";
    }
    return shown;
  };
  const auto play = [](float seconds) {
    for (float rest = seconds; rest > 0; rest -= 0.05f) {
      Run(0.05f);
      BehaviourSingleSystem::Instance().OnLateUpdate();
    }
  };
  ++box.playerId;
  GameEvent::Get<IBattleLogicEvent>().OnShowGetSkillBoxSkipAnim(&box);
  play(0.5f);
  EXPECT_EQ(names(), "") << "somebody else's";
  --box.playerId;
  GameEvent::Get<IBattleLogicEvent>().OnShowGetSkillBoxSkipAnim(&box);
  play(0.3f);
  EXPECT_EQ(names(), "Volley; ");
  play(0.7f);
  EXPECT_EQ(names(), "Volley; Thorns; ");
  play(2);
  GameEvent::Get<IBattleLogicEvent>().OnShowGetSkillBoxSkipAnim(&box);
  play(0.5f);
  EXPECT_EQ(names(), "") << "it was shown already";

  ActorManager::OnActorCreate(GameActor::Create(world.Hero(), *field));
  GameEvent::Get<IBattleLogicEvent>().OnShowGetSkillBoxSkipAnim(&box);
  play(0.5f);
  EXPECT_NE(names(), "") << "the stage has begun anew";
}

TEST_F(BattleBars, GoWhenTheBattleIsLeftForGood) {
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(false);
  Run(0.5f);
  EXPECT_TRUE(BarsRoot() && BarsRoot()->Active()) << "the next stage has them, too";
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
  Run(0.5f);
  EXPECT_FALSE(BarsRoot() && BarsRoot()->Active());
}

}  // namespace
