// Levels of the garden, played with a finger or only looked at.
#include "battle/actor/actor_data.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_map_grid_mgr.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_view.h"
#include "battle/record/player_records.h"
#include "client/actor/actor_manager.h"
#include "client/actor/standing_place.h"
#include "client/battle/board/map_grid_item_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/control/test_battle.h"
#include "config/rows/duel.h"
#include "config/tables/test_tables.h"
#include "core/package/mini_game_lib.h"
#include "engine/effects/clips.h"
#include "engine/platform/recording_platform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/battle/hud/battle_hud.h"
#include "features/battle/main/battle_main_window.h"
#include "features/battle/main/battle_ui_controller.h"
#include "features/battle/merge_board/merge_item.h"
#include "features/battle/skill_offer/level_up_skills.h"
#include "features/battle/skill_offer/skill_offer.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "features/main/guide/force_guide_ui.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/window_classes.h"

void InGame_merge_board();
void InGame_battle_modes();

namespace {

using namespace BattleCore;

struct BattleMain : TestBattle {
  static inline BattleMainUIController controller;
  static inline BattleUIController leaving;
  List<RandomBuildNormalData> Offers;  // of skills, which he hasn't answered in the stage before

  void SetUp() override {
    TestBattle::SetUp();
    for (const char* folder :
         {"features/battle/main", "features/battle/hud", "features/battle/merge_board", "features/battle/modes",
          "features/battle/bars", "client/battle/board", "client/actor", "client/effect"})
      Layouts::AddFolder(folder);
    [[maybe_unused]] static const bool opened =
        (InGame_merge_board(), InGame_battle_modes(), InGame_battle_main(), BattleBoard().OnInit(),
         BattleSys::Instance().OnInit(), controller.RegUIMessage(), leaving.RegUIMessage(), true);
    Begin(2, 100);
  }
  void Begin(uint32_t levelId, int32_t hp, bool isGuide = false, uint32_t plant = 1, int32_t spell = 0) {
    StartLevelParam start = GardenLevel({plant});
    if (spell != 0) {  // and mana is left from before a revival
      BattlePlayerCreateParam& role = start.m_battlePlayerCreateParam[0];
      role.AoShuEntrys.emplace_back().SkillID = spell;
      role.reliveCnt = 1;
      role.mp = 100;
    }
    start.IsGuide = isGuide;
    start.m_levelID = levelId;
    const BattleCore::LevelCfgMgr& levels = core.Config().Level;
    start.m_levelLogicType = levels.GetLevelBaseCfg(levelId)->LogicType;
    start.MultiPlayerBattle = static_cast<LevelLogicType>(start.m_levelLogicType) == LevelLogicType::TeamworkType;
    start.m_mapID = levels.GetChapterCfg(levels.GetLevelBaseCfg(levelId)->ChapterID)->MapID;
    start.m_battlePlayerCreateParam[0].m_baseAttrData.Hp = hp;
    start.m_battlePlayerCreateParam[0].BattleCacheSkill = Offers;
    Enter(start);
    GameEvent::Get<IBattleUI>().ShowBattleMainUI();
    Play(1);
  }
  void TearDown() override {
    End();
    TestBattle::TearDown();
  }
  // A team's battle offers him a skill for his sunflowers, and goes on.
  void OfferSkill() {
    constexpr uint32_t kSunflower = 101, kForSunflowers = 108;
    Layouts::AddFolder("features/battle/skill_offer");
    RegisterComponent<BattleLvUpRandomSkillAnimData>();
    End();
    BattleSys::Instance().DataMgr.ChapterCfg = core.Config().Level.GetChapterCfg(2001);
    RandomBuildNormalData offer;
    offer.GID = offer.SelectSkillType = 1;
    offer.BuildIDs.push_back(kForSunflowers);
    Offers.push_back(offer);
    Begin(20011, 1000, false, kSunflower);
    SkillOfferUIController().ShowRandomSkillUI(&offer);
    Play(1);
  }
  void End() {
    GameEvent::Get<IBattleUI>().CloseAllBattleUI(true);
    core.DestroyBattle();
    level.OnDestroy();
  }

  PlantEntity* PlantOn(int32_t cell) { return Player().m_mapGridMgr->GetGridDataByGridIdx(cell)->LinkPlantEntity; }
  static Vec2 ItemOnScreen(size_t index) {
    const Node& items = *Scene::Find("UIRoot")->FindBelow("m_rectWeaponItemRoot");
    return LocalToScreen(*items.Children().at(index), {});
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
  Drag(CellOnScreen(12), {40, 60});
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

// Each spell pauses after a cast, also where the chapter demands no pause.
TEST_F(BattleMain, WhoTapsASpellReadsHowLongItPauses) {
  constexpr int32_t kFireball = 21;
  End();
  Begin(2, 10000, false, 1, kFireball);
  std::string tips;
  const auto show = std::exchange(UIManager::OpenTip, decltype(UIManager::OpenTip)::Fn(
                                                          this, [&](auto& text, TipSign) { tips += text + " "; }));
  const auto tipsAfter = [&](float seconds) {
    Play(seconds);
    tips.clear();
    Pointer::Tap("AoShuSkillItem");
    return tips;
  };
  while (core.Logic()->GetLivingMonsterNum() < 1) Play(1);
  EXPECT_EQ(tipsAfter(0), "");
  EXPECT_EQ(tipsAfter(1), G::R(21002002, 3) + " ");
  EXPECT_EQ(tipsAfter(3), "");
  UIManager::OpenTip = show;
}

// Who drifts to the bank stands beside his spells.
TEST_F(BattleMain, ASpellIsTappedAlsoWhereTheHeroStands) {
  constexpr int32_t kFireball = 21;
  End();
  Begin(2, 10000, false, 1, kFireball);
  const Node& spell = *Scene::Find("UIRoot")->FindBelow("AoShuSkillItem");
  Scene::Find("UIRoot")->FindBelow("BattleClickAreas")->Children().at(1)->SetWorldPosition(spell.WorldPosition());
  Pointer::Tap("AoShuSkillItem");
}

// Items still move to their places when the first battle begins.
TEST_F(BattleMain, TheHandOfTheTutorialStaysAtItsPlantUntilItLeads) {
  constexpr int32_t kGuide = 101, kPlant = 101, kCell = 12;
  Layouts::AddFolder("features/main/guide");
  End();
  Begin(5, 1000, true, kPlant);
  ForceGuide().StartForceGuide(kGuide);
  MergeBoard& board = *BattleHud::Open()->Board();
  const Handle<BattleMergeUIItem> item = board.GetItemByID(kPlant);
  const Node& hand = *Mgr().GetWindow<ForceGuideUI>()->m_tfArrow;
  const auto isAt = [&](Vec3 place) { return (hand.WorldPosition() - place).Length() < 0.01f; };
  Play(0.1f);
  item->LeanTweenToLocPos(200, 0.1f);
  Play(0.2f);
  EXPECT_TRUE(isAt(item->m_go->WorldPosition()));
  Play(1.3f);
  EXPECT_TRUE(isAt(board.GetMoveGridPosByItemID(kCell)));
  EXPECT_GT(hand.Get<Canvas>()->SortingOrder, item->m_go->Get<Canvas>()->SortingOrder) << "the plant hides it";
  ForceGuide().OnRoleLogout();
}

// Where monsters have been seen, with their heads.
struct SeenArea {
  float left = 100, right = -100, low = 100, high = -100;
  void Add(const GameActor& monster) {
    constexpr float kHalf = 0.4f, kHead = 0.9f;
    const Vec3 feet = monster.DisplayRoot().WorldPosition();
    const float size = monster.Entity().transform.Scale().x.AsFloat();
    left = std::min(left, feet.x - kHalf * size);
    right = std::max(right, feet.x + kHalf * size);
    low = std::min(low, feet.z);
    high = std::max(high, feet.z + kHead * size);
  }
};

// Where monsters stand unseen, even a good defence can't win: they have to appear between the text of the wave
// above and the board below.
TEST_F(BattleMain, NobodyComesUnseen) {
  for (uint32_t levelId = 1; core.Config().Level.GetLevelBaseCfg(levelId); ++levelId) {
    SCOPED_TRACE(levelId);
    End();
    Screen::SetSize({750, 1334});
    Begin(levelId, 100'000'000);
    SeenArea seen;
    for (int32_t second = 0; second < 90; ++second) {
      Play(1);
      for (const GameActor* each : ActorManager::Instance().GetAllActorByType(ActorEntityType::eMonster))
        seen.Add(*each);
    }
    ASSERT_LT(seen.left, seen.right) << "nobody came";
    const MapInfo& map = core.Logic()->GetMapInfo();
    const int32_t lastCell = map.GetAllBattleZoneGridCnt() - 1;
    for (Vec2 size : {Vec2{750, 1334}, Vec2{640, 1500}, Vec2{1536, 2048}, Vec2{900, 900}}) {
      SCOPED_TRACE(testing::Message() << size.x << "x" << size.y);
      Screen::SetSize(size);
      Play(0.5f);
      level.Camera().UpdateCamera();
      const Camera& world = *UISys::Instance().WorldCamera;
      Vec3 plate[4];
      Scene::Find("UIRoot")->FindBelow("m_goWave")->WorldCorners(plate);
      EXPECT_GE(world.WorldToScreen({seen.left, 0, 0}).x, 0);
      EXPECT_LE(world.WorldToScreen({seen.right, 0, 0}).x, size.x);
      EXPECT_GT(world.WorldToScreen({0, 0, seen.low}).y, CellOnScreen(lastCell).y);
      EXPECT_LT(world.WorldToScreen({0, 0, seen.high}).y, Mgr().GetCamera()->WorldToScreen(plate[0]).y);
    }
  }
}

// Whether an arrow as large as the screen shows it would lie behind this part of the clock.
static bool Covers(const Node& part, const Node& arrow) {
  constexpr float kArrow = 42;
  const Vec2 away = ScreenToLocal(part, LocalToScreen(arrow, {})) - ScreenToLocal(part, MiddleOnScreen(part));
  return std::abs(away.x) < part.Size().x * 0.5f + kArrow && std::abs(away.y) < part.Size().y * 0.5f + kArrow;
}

TEST_F(BattleMain, ArrowsShowTheWaysInAWindowOfAnySize) {
  End();
  constexpr uint32_t kWithBoss = 5;
  const Vec3 kWays[] = {{-1.3f, 0, 4.4f}, {1.3f, 0, 4.4f}, {0, 0, 4.2f}};
  BattleSys::Instance().DataMgr.LevelBaseCfg = core.Config().Level.GetLevelBaseCfg(kWithBoss);
  Begin(kWithBoss, 100);
  Play(6);  // so near is the first wave
  const Node& root = *Scene::Find("UIRoot");
  for (Vec2 size : {Vec2{750, 1334}, Vec2{750, 1500}, Vec2{900, 900}, Vec2{400, 1500}}) {
    SCOPED_TRACE(testing::Message() << size.x << "x" << size.y);
    Screen::SetSize(size);
    Play(0.5f);
    level.Camera().UpdateCamera();
    Play(0.1f);
    for (size_t i = 0; i < std::size(kWays); ++i) {
      const Node& arrow = *root.FindBelow("m_tfWaveArrow")->Children().at(i);
      const Vec2 way = UISys::Instance().WorldCamera->WorldToScreen(kWays[i]), seen = LocalToScreen(arrow, {});
      EXPECT_NEAR(seen.x, way.x, 3) << i;
      EXPECT_GT(seen.y, way.y - 3) << i;
      for (const char* part : {"m_btnStart", "m_imgSlider"}) {
        EXPECT_FALSE(Covers(*root.FindBelow("m_itemClock")->FindBelow(part), arrow)) << i << " " << part;
      }
    }
  }
  Screen::SetSize({750, 1334});
  BattleSys::Instance().DataMgr.LevelBaseCfg = nullptr;
}

TEST_F(BattleMain, TheFieldStaysWhereItIsWhenTheNextStageBegins) {
  Screen::SetSize({640, 1500});
  Play(0.5f);
  level.Camera().UpdateCamera();
  const float before = CellOnScreen(0).y;
  Begin(2, 100);
  EXPECT_EQ(CellOnScreen(0).y, before);
}

// The server may let him begin his stage anew, without a moment between the two battles.
TEST_F(BattleMain, AStageThatBeginsAnewHasItsOwnLastSeconds) {
  constexpr uint32_t kLevel = 5;
  End();
  BattleSys::Instance().DataMgr.LevelBaseCfg = core.Config().Level.GetLevelBaseCfg(kLevel);
  const auto clip = [] {
    return std::string(
        Scene::Find("UIRoot")->FindBelow("m_itemClock")->FindBelow("m_textTime")->Get<Clips>()->Playing());
  };
  const auto tint = [] {
    return Scene::Find("UIRoot")->FindBelow("m_itemClock")->FindBelow("m_imgSlider")->Get<Image>()->Tint;
  };
  Begin(kLevel, 100);
  const Color usual = tint();
  for (int32_t times = 0; times < 2; ++times) {
    SCOPED_TRACE(times);
    EXPECT_NE(clip(), "Beat");
    EXPECT_EQ(tint(), usual);
    while (core.Logic()->LeftPrepareTime.AsFloat() > 3) Play(0.2f);
    EXPECT_EQ(clip(), "Beat");
    EXPECT_NE(tint(), usual);
    Begin(kLevel, 100);
  }
  BattleSys::Instance().DataMgr.LevelBaseCfg = nullptr;
}

// Players may read the result of a duel that has ended early for long.
TEST_F(BattleMain, NothingIsAnnouncedOnceADuelIsOver) {
  struct Heard {
    int32_t tips = 0;
    void Hear(int32_t, float, const std::string&) { ++tips; }
  } heard;
  TestTables tables;  // the first test that looks at a duel: the game keeps the rows
  tables.Add<ResDef::PvpDuelParamConfig>("FuncID\tFuncParam\n42\t3\n45\t6\n");
  GameEvent::AddListener<&Heard::Hear>(IBattleUI_Event::ShowBattleTipsUI, &heard);
  End();
  BattleSys::Instance().DataMgr.ChapterCfg = core.Config().Level.GetChapterCfg(9001);
  Begin(2, 1'000'000);
  Play(3);
  EXPECT_EQ(heard.tips, 1);
  GameEvent::Get<IBattleLogicEvent>().OnBattleFinish();
  Play(4);
  EXPECT_EQ(heard.tips, 1);
  GameEvent::RemoveListener<&Heard::Hear>(IBattleUI_Event::ShowBattleTipsUI, &heard);
  End();
  BattleSys::Instance().DataMgr.ChapterCfg = nullptr;
}

// The clock between them would cover it on tall screens.
TEST_F(BattleMain, InDuelsTheNameOfASpellStandsBelowThePlayersBars) {
  constexpr int32_t kDuel = 90011;
  BattleSys::Instance().DataMgr.ChapterCfg = core.Config().Level.GetChapterCfg(9001);
  for (const Vec2 screen : {Vec2{750, 1334}, Vec2{1125, 2436}, Vec2{1536, 2048}}) {
    End();
    Screen::SetSize(screen);
    Run(0.1f);
    Begin(kDuel, 1000);
    const Node& hud = *Scene::Find("UIRoot")->FindBelow("BattleMainUI");
    const Node& bar = *hud.FindBelow("m_itemLeft");
    const Node& names = *hud.FindBelow("m_tfPullStipContent");
    const float lowest = LocalToScreen(bar, {0, -bar.GetRect()->Pivot.y * bar.Size().y}).y;
    constexpr float kHalfOfBanner = 44;
    EXPECT_LT(LocalToScreen(names, {0, kHalfOfBanner}).y, lowest) << screen.y;
  }
  End();
  BattleSys::Instance().DataMgr.ChapterCfg = nullptr;
}

// In duels there is no tray: the field sinks, as the other player's plants stand at the upper edge.
TEST_F(BattleMain, TheFieldRisesWithItsTrayAboveTheDevicesBar) {
  constexpr int32_t kChapter = 1, kDuel = 9001;
  RecordingPlatform& phone = RecordingPlatform::Install();
  phone.Insets.Bottom = 60;
  CameraMgr& camera = BattleSys::Instance().Camera();
  camera.Init(Scene::Find("CameraRoot"));
  camera.OnEnterBattle();
  camera.SetBkgHeight(1334);
  for (int32_t chapter : {kChapter, kDuel}) {
    End();
    BattleSys::Instance().DataMgr.ChapterCfg = core.Config().Level.GetChapterCfg(chapter);
    GameEvent::Get<IBattleUI>().ShowBattleMainUI();
    camera.UpdateCamera();
    EXPECT_NEAR(camera.GetCamera()->GetNode()->Position().y, chapter == kDuel ? 1.3f : -0.6f, 0.001f) << chapter;
  }
  BattleSys::Instance().DataMgr.ChapterCfg = nullptr;
  phone.Insets = {};
}

TEST_F(BattleMain, TakesTouchesAsSoonAsTheNextStageBegins) {
  GameEvent::Get<IBattleUI>().ShowBattleMainUI();
  EXPECT_FALSE(Mgr().GetUIWindowByType("BattleMainUI")->IsNew());
  End();
  GameEvent::Get<IBattleUI>().ShowBattleMainUI();
  EXPECT_TRUE(Mgr().GetUIWindowByType("BattleMainUI")->IsNew()) << "he comes from home";
}

TEST_F(BattleMain, MonstersStandAroundTheHero) {
  End();
  Begin(2, 100'000'000);
  Play(60);
  const auto monsters = ActorManager::Instance().GetAllActorByType(ActorEntityType::eMonster);
  ASSERT_GT(monsters.size(), 10u);
  std::set<std::pair<int64_t, int64_t>> places;
  for (const GameActor* one : monsters) {
    const Vec3 seen = one->DisplayRoot().WorldPosition(), hit = one->GetNode()->WorldPosition();
    EXPECT_LT((seen - hit).Length(), StandingPlace::kAside + 0.05f) << one->ActorID();
    places.emplace(std::lround(seen.x * 5), std::lround(seen.z * 5));
  }
  EXPECT_GE(places.size(), monsters.size() / 2) << "they hide each other";
}

TEST_F(BattleMain, WhoIsFrozenDoesNotRunOnTheSpot) {
  constexpr int32_t kIce = 411;
  constexpr float kSeconds = 2;
  Layouts::AddFolder("ui/figure");
  End();
  Begin(2, 100'000'000);
  Play(12);
  BattleNativeStepDebugger::IsOn = false;  // no command freezes him
  const auto monsters = ActorManager::Instance().GetAllActorByType(ActorEntityType::eMonster);
  ASSERT_FALSE(monsters.empty());
  ActorEntity& monster = monsters[0]->Entity();
  const Node& body = *monsters[0]->GetNode()->FindBelow("Body");
  const auto moves = [&] {
    const Vec3 before = body.Position();
    Play(0.1f);
    return body.Position() != before;
  };
  EXPECT_TRUE(moves());
  ASSERT_TRUE(monster.BuffMgr->AddBuff(kIce, monster, BuffSource::None));
  EXPECT_FALSE(moves());
  Play(kSeconds);
  EXPECT_TRUE(moves());
  monster.BuffMgr->AddBuff(kIce, monster, BuffSource::None);
  monster.SendStateEvent(ActorStateEvent::Actor_Die);
  Play(0.1f);
  EXPECT_TRUE(moves()) << "but he falls";
}

// Each kind counts once.
TEST_F(BattleMain, ATowerCountsTheKindsOnTheBoard) {
  End();
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  data.ChapterCfg = core.Config().Level.GetChapterCfg(6001);
  data.LevelBaseCfg = core.Config().Level.GetLevelBaseCfg(60011);
  Begin(2, 100);
  const auto badge = [](const char* name) {
    return Scene::Find("UIRoot")->FindBelow("m_itemElementBuff")->FindBelow(name)->Get<Text>()->GetText();
  };
  EXPECT_EQ(badge("m_textCurGear"), "0");
  Drag(ItemOnScreen(0), CellOnScreen(6));
  EXPECT_EQ(badge("m_textCurGear"), "1");
  Drag(ItemOnScreen(0), CellOnScreen(7));
  ASSERT_TRUE(PlantOn(6) && PlantOn(7));
  EXPECT_EQ(badge("m_textCurGear"), PlantOn(6)->PlantID() == PlantOn(7)->PlantID() ? "1" : "2");
  EXPECT_NE(badge("m_textTotalGearInfo"), "");
  data.ChapterCfg = nullptr;
  data.LevelBaseCfg = nullptr;
}

TEST_F(BattleMain, PlantsOfATowerShowTheirLifeOnceTheyAreHurt) {
  End();
  StartLevelParam start = GardenLevel({101});
  start.m_levelLogicType = static_cast<int32_t>(BattleLevelLogicType::ElementTowerType);
  Enter(start);
  BattleNativeStepDebugger::IsOn = false;  // what this test does to the battle is no command
  PlantEntity& plant = *Player().m_plantMgr->CreatePlant({.plantID = 101, .mergeLv = 1, .gridIdx = 12});
  Play(0.1f);
  const Node& bar = *ActorManager::Instance().GetActorByEntity(&plant)->GetNode()->FindBelow("HpBg");
  EXPECT_FALSE(bar.ActiveSelf());
  plant.Data->SetHP(plant.Data->Hp() / 2, false);
  Play(0.1f);
  EXPECT_TRUE(bar.ActiveSelf());
}

TEST_F(BattleMain, WorldBossesShowTheDamageThatTheyTake) {
  End();
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  data.ChapterCfg = core.Config().Level.GetChapterCfg(5001);
  Begin(2, 100'000'000);
  const Text& damage = *Scene::Find("UIRoot")->FindBelow("m_textDamage")->Get<Text>();
  EXPECT_EQ(damage.GetText(), "0");
  Drag(ItemOnScreen(0), CellOnScreen(6));
  Play(60);
  EXPECT_GT(GetCurAllDamage(Player()), 0);
  EXPECT_EQ(damage.GetText(), TextConfigMgr::Numdispose(static_cast<uint64_t>(GetCurAllDamage(Player()))));
  data.ChapterCfg = nullptr;
}

// Plays, and tells in which order the announcements appear. There is never more than one.
std::vector<std::string> Told(TestBattle& game, float seconds) {
  std::vector<std::string> told;
  std::string before;
  for (float time = 0; time < seconds; time += 0.1f) {
    game.Play(0.1f);
    std::string now;
    for (const char* name : {"m_tfWaveTips", "m_itemBossComing", "m_tfLevelTips", "BattleChallengeStartWidget"}) {
      const Node* text = Scene::Find("UIRoot")->FindBelow(name);
      if (text && std::string_view(name).starts_with("Battle")) text = text->Find("m_goContainer");
      if (!text || !text->Active()) continue;
      EXPECT_EQ(now, "") << name << " at " << time;
      now = name;
    }
    if (now != before && !now.empty()) told.push_back(now);
    before = now;
  }
  return told;
}

using Names = std::vector<std::string>;

TEST_F(BattleMain, AStageIsAnnouncedOnceTheGuideIsOver) {
  End();
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  const BattleCore::LevelCfgMgr& levels = core.Config().Level;
  data.LevelBaseCfg = levels.GetLevelBaseCfg(5);
  data.ChapterCfg = levels.GetChapterCfg(data.LevelBaseCfg->ChapterID);
  data.LevelMapCfg = levels.GetMapCfg(data.ChapterCfg->MapID);
  Begin(5, 1000, true);
  EXPECT_EQ(Told(*this, 5), Names());
  core.StartSpawn();
  EXPECT_EQ(Told(*this, 9), (Names{"m_tfWaveTips", "m_itemBossComing", "m_tfLevelTips"}));
  EXPECT_FALSE(core.Logic()->IsStartSpawnMonster) << "there is time to read it";
  data.ChapterCfg = nullptr;
  data.LevelBaseCfg = nullptr;
  data.LevelMapCfg = nullptr;
}

TEST_F(BattleMain, ABossIsAnnouncedOnce) {
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  const BattleCore::LevelCfgMgr& levels = core.Config().Level;
  const struct {
    uint32_t level;
    Names told;
  } kCases[] = {{50011, {"m_tfWaveTips", "m_itemBossComing"}},
                {80011, {"m_tfWaveTips", "m_itemBossComing"}},
                {110011, {"m_tfWaveTips", "m_itemBossComing", "BattleChallengeStartWidget"}}};
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.level);
    End();
    data.LevelBaseCfg = levels.GetLevelBaseCfg(each.level);
    data.ChapterCfg = levels.GetChapterCfg(data.LevelBaseCfg->ChapterID);
    data.LevelMapCfg = levels.GetMapCfg(data.ChapterCfg->MapID);
    Begin(each.level, 1'000'000);
    EXPECT_EQ(Told(*this, 15), each.told);
    EXPECT_TRUE(core.Logic()->IsStartSpawnMonster);
  }
  data.ChapterCfg = nullptr;
  data.LevelBaseCfg = nullptr;
  data.LevelMapCfg = nullptr;
}

TEST_F(BattleMain, NoBossComesUnannounced) {
  constexpr uint32_t kFirst = 5, kLast = 200'000;  // the levels before are for tests
  for (uint32_t id = kFirst; id < kLast; ++id) {
    if (!core.Config().Level.GetLevelBaseCfg(id)) continue;
    for (const LevelWaveConfig* wave : core.Config().Level.GetLevelWaves(id)) {
      const bool isBoss = core.Config().Monster.GetMonsterCfg(wave->MonsterID)->Type == MonsterType::Boss;
      EXPECT_EQ(wave->WaveWarning == 1, isBoss) << "wave " << wave->WaveID << " of level " << id;
    }
  }
}

// The player may look at one thing at a time, and closes it where he has opened it.
TEST_F(BattleMain, OnePanelIsOpenAtATime) {
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  End();
  data.ChapterCfg = core.Config().Level.GetChapterCfg(6001);
  Begin(2, 1000);
  const Node& window = *Scene::Find("UIRoot")->FindBelow("BattleMainUI");
  const Node &badge = *window.FindBelow("m_itemElementBuff"), &details = *badge.FindBelow("m_goDetail");
  const auto tap = [&](const Node& place, const char* button) {
    Pointer::Tap(*place.FindBelow(button));
    Play(0.1f);
  };
  tap(badge, "m_btnShowDetail");
  EXPECT_TRUE(details.Active());
  tap(badge, "m_btnShowDetail");
  EXPECT_FALSE(details.Active());
  tap(badge, "m_btnShowDetail");
  tap(window, "m_btnBag");
  const Node& help = *window.FindBelow("BattleBagWidget");
  EXPECT_TRUE(help.Active());
  EXPECT_FALSE(details.Active());
  tap(badge, "m_btnShowDetail");
  EXPECT_TRUE(details.Active());
  EXPECT_FALSE(help.Active());
  data.ChapterCfg = nullptr;
}

// Pushed aside, the conditions leave their button at the edge of the screen, however wide that is.
TEST_F(BattleMain, TheConditionsOfAStarCanBePushedAsideAndBack) {
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  for (Vec2 size : {Vec2{750, 1334}, Vec2{750, 1624}, Vec2{1536, 2048}}) {
    SCOPED_TRACE(size.x);
    End();
    Screen::SetSize(size);
    data.ChapterCfg = core.Config().Level.GetChapterCfg(7001);
    Begin(2, 1000);
    const Node& place = *Scene::Find("UIRoot")->FindBelow("BattleMainThreeStarWidget");
    const Node& panel = *place.FindBelow("m_rectContain");
    const Vec2 home = LocalToScreen(panel, {});
    Pointer::Tap(*panel.Find("m_btnHide"));
    Play(0.5f);
    EXPECT_GT(LocalToScreen(panel, {}).x, size.x);
    Pointer::Tap(*panel.Find("m_btnOpen"));
    Play(0.5f);
    EXPECT_LT((LocalToScreen(panel, {}) - home).Length(), 1);
  }
  Screen::SetSize({750, 1334});
  data.ChapterCfg = nullptr;
}

// Where too many monsters lose the battle, the bar tells how near that is.
TEST_F(BattleMain, TheBarShowsWhatItsTextCounts) {
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  End();
  data.LevelBaseCfg = core.Config().Level.GetLevelBaseCfg(30011);
  data.ChapterCfg = core.Config().Level.GetChapterCfg(3001);
  Begin(30011, 1'000'000);
  const Node& block = *Scene::Find("UIRoot")->FindBelow("m_goWave");
  const auto share = [&] { return block.FindBelow("m_imgWave")->Get<Image>()->FillAmount; };
  EXPECT_EQ(share(), 0);
  Play(25);
  const int32_t living = core.Logic()->GetLivingMonsterNum(), most = core.Logic()->GetLimitMonsterNum();
  ASSERT_GT(living, 0);
  EXPECT_EQ(block.FindBelow("m_textWave")->Get<Text>()->GetText(), Format("{0}/{1}", living, most));
  EXPECT_FLOAT_EQ(share(), static_cast<float>(living) / static_cast<float>(most));
  data.ChapterCfg = nullptr;
  data.LevelBaseCfg = nullptr;
}

// When a stage can't begin there is no battle, and the window stays until the player leaves.
TEST_F(BattleMain, EveryModeStandsTheTimeWithoutABattle) {
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  const auto& events = GameEvent::Get<IBattleLogicEvent>();
  for (int32_t chapter : {1, 2001, 3001, 5001, 6001, 7001, 8001, 9001, 10001, 11001, 3004}) {
    SCOPED_TRACE(chapter);
    End();
    data.ChapterCfg = core.Config().Level.GetChapterCfg(chapter);
    data.LevelBaseCfg =
        core.Config().Level.GetLevelBaseCfg(static_cast<uint32_t>(chapter == 1 ? 5 : chapter * 10 + 1));
    ASSERT_TRUE(data.ChapterCfg && data.LevelBaseCfg);
    Begin(2, 100);
    ASSERT_TRUE(BattleHud::Open());
    core.DestroyBattle();
    Run(0.2f);
    for (auto event :
         {&IBattleLogicEvent::OnGameplayStart, &IBattleLogicEvent::OnStartSpawnMonster,
          &IBattleLogicEvent::OnGoldChange, &IBattleLogicEvent::OnChipChange, &IBattleLogicEvent::OnExpChange,
          &IBattleLogicEvent::OnMosnterNumChg, &IBattleLogicEvent::OnAwaitingItemInit}) {
      (events.*event)();
    }
    Run(0.2f);
    events.OnGameplayStart();
    GameEvent::Get<IBattleUI>().CloseAllBattleUI(false);
    ASSERT_TRUE(BattleHud::Open()) << "the next stage goes on in it";
    EXPECT_TRUE(BattleHud::Open()->Announcements.IsSilent()) << "it has its own news";
  }
  End();
  data.ChapterCfg = nullptr;
  data.LevelBaseCfg = nullptr;
  EXPECT_FALSE(BattleHud::Open());
}

TEST_F(BattleMain, ATeamsBattleThatBeginsDuringADuelHasItsBoard) {
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  for (int32_t chapter : {9001, 2001}) {
    data.ChapterCfg = core.Config().Level.GetChapterCfg(chapter);
    ASSERT_TRUE(data.ChapterCfg);
    GameEvent::Get<IBattleUI>().ShowBattleMainUI();
    ASSERT_TRUE(BattleHud::Open());
    EXPECT_EQ(BattleHud::Open()->Board() != nullptr, chapter == 2001);
  }
  data.ChapterCfg = nullptr;
}

TEST_F(BattleMain, WhoIsOfferedSkillsCountsHisPlantsAndReadsHisPanels) {
  OfferSkill();
  const Node& cards = *Scene::Find("UIRoot")->FindBelow("BattleLvUpRandomSkillUI");
  const auto count = [&] {
    return cards.FindBelow("m_rectItemGrid")
        ->Children()
        .back()
        ->FindBelow("m_textActorNum")
        ->Get<Text>()
        ->GetText();
  };
  EXPECT_EQ(count(), "x0");
  Drag(ItemOnScreen(0), CellOnScreen(12));
  EXPECT_EQ(count(), "x1");

  const Node& choice = *cards.FindBelow("m_toggleAuto");
  EXPECT_NO_THROW(Pointer::Tap(choice));
  Pointer::Tap(*Scene::Find("UIRoot")->FindBelow("m_btnBag"));
  Play(0.1f);
  EXPECT_THROW(Pointer::Tap(choice), GameError) << "the panel lies above it";
  UISys::Mgr().CloseWindow<BattleLvUpRandomSkillUI>();
  BattleSys::Instance().DataMgr.ChapterCfg = nullptr;
}

// A team's battle hears of his choice with the relay's next answer. Until then it may tell of the offer again.
TEST_F(BattleMain, WhoHasTakenASkillIsNotOfferedTheSameOnceMore) {
  OfferSkill();
  const auto isOpen = [] { return static_cast<bool>(UISys::Mgr().GetWindow<BattleLvUpRandomSkillUI>()); };
  Pointer::Tap(*Pointer::Find("BattleLvUpRandomSkillUI").FindBelow("m_rectItemGrid")->Children().back());
  Run(0.8f);  // the battle doesn't go on meanwhile
  EXPECT_TRUE(isOpen());
  Play(0.1f);
  EXPECT_FALSE(isOpen());
  BattleSys::Instance().DataMgr.ChapterCfg = nullptr;
}

TEST_F(BattleMain, WhoIsFastAlreadyIsNotShownHowToBecomeSo) {
  constexpr int32_t kSpeed = 102;
  struct : BattleGuide {
    void StartWeakGuide(int32_t guide) override { Shown.push_back(guide); }
    std::vector<int32_t> Shown;
  } tutorial;
  SetGuide(&tutorial);
  BattleSys::Instance().DataMgr.ChapterCfg = core.Config().Level.GetChapterCfg(1);
  for (const bool isFast : {false, true}) {
    End();
    Begin(2, 100'000'000);
    tutorial.Shown.clear();
    const Node& button = *Scene::Find("UIRoot")->FindBelow("m_btnSpeed");
    if (isFast) Pointer::Tap(button);
    while (!core.Logic()->IsStartSpawnMonster) Play(0.1f);
    Play(5);
    EXPECT_EQ(std::ranges::count(tutorial.Shown, kSpeed), isFast ? 0 : 1);
    if (isFast) Pointer::Tap(button);  // the game keeps what he has chosen
  }
  BattleSys::Instance().DataMgr.ChapterCfg = nullptr;
  SetGuide(nullptr);
}

// Where films can be shared, the stages of bosses are filmed.
TEST_F(BattleMain, BossesAreFilmed) {
  struct Host : IMiniGameLib {
    Host() { MiniGameLib::RegistImp(this); }
    ~Host() override { MiniGameLib::RegistImp(nullptr); }
    bool IsDyGame() override { return true; }
    void DYStartRecord(Then<int32_t, Text, Text>) override { ++Running; }
    void DYStopRecord(Then<int32_t, Text, Text>) override { --Running; }
    int32_t Running = 0;
  } host;
  BattleDataMgr& data = BattleSys::Instance().DataMgr;
  for (uint32_t levelId : {1, 5, 5, 1, 5}) {
    data.LevelBaseCfg = core.Config().Level.GetLevelBaseCfg(levelId);
    GameEvent::Get<IBattleLogicEvent>().OnGameplayStart();
    EXPECT_EQ(host.Running, levelId == 5 ? 1 : 0) << "only level 5 has a boss";
  }
  End();
  EXPECT_EQ(host.Running, 0) << "nothing is filmed without a battle";
  data.LevelBaseCfg = nullptr;
}

struct BattleAutoCombatUI : UIWindow {};
struct BattleFirstPassBoxInfoUI : UIWindow {
  void OnAsked(const std::vector<int32_t>& numbers) override { place = numbers; }
  std::vector<int32_t> place;
};

TEST_F(BattleMain, EventsOpenWindowsThatHaveNoButton) {
  Layouts::AddText("asked.ui", "window BattleAutoCombatUI\nwindow BattleFirstPassBoxInfoUI\n");
  RegisterWindows<BattleAutoCombatUI, BattleFirstPassBoxInfoUI>();
  GameEvent::Get<IBattleUI>().ShowBattleAutoCombatUI();
  EXPECT_TRUE(Mgr().GetWindow<BattleAutoCombatUI>());
  GameEvent::Get<IBattleUI>().ShowBattleFirstPassBoxInfoUI(Mgr().GetCamera()->ScreenToWorld({600, 700}));
  ASSERT_TRUE(Mgr().GetWindow<BattleFirstPassBoxInfoUI>());
  EXPECT_EQ(Mgr().GetWindow<BattleFirstPassBoxInfoUI>()->place, (std::vector{600, 700}));
}

// A duel goes on behind the question whether to give it up.
TEST_F(BattleMain, NobodyGivesUpABattleThatIsOver) {
  struct Asked {
    Ref<ButtonTipTitleConfirmUIParam> question;
    void Hear(Ref<ButtonTipTitleConfirmUIParam> heard) { question = heard; }
  } asked;
  GameEvent::AddListener<&Asked::Hear>(ICommUI_Event::ShowTipTitleConfirmUI, &asked);
  GameEvent::Get<IBattleUI>().ShowEndBattleConfirmUI();
  GameEvent::RemoveListener<&Asked::Hear>(ICommUI_Event::ShowTipTitleConfirmUI, &asked);
  ASSERT_TRUE(asked.question);
  Talk().OnEndShown();
  asked.question->m_arrBtnAction[1]();
  EXPECT_TRUE(BattleHud::Open()) << "its result stays, too";
}

// Gold runs up to its new value, and what is paid is gone at once.
TEST_F(BattleMain, GoldIsCountedUp) {
  BattleNativeStepDebugger::IsOn = false;  // no command gives the gold
  const Text& gold = *Scene::Find("UIRoot")->FindBelow("m_textGold")->Get<Text>();
  Player().AddGold(10 - Player().Gold(), true);
  Play(0.5f);
  Player().AddGold(40, true);
  Play(0.1f);
  EXPECT_GT(std::stoi(gold.GetText()), 10);
  EXPECT_LT(std::stoi(gold.GetText()), 20);
  Play(0.5f);
  EXPECT_EQ(gold.GetText(), "50");
  Player().AddGold(-30, true);
  Play(0.05f);
  EXPECT_EQ(gold.GetText(), "20");
}

TEST_F(BattleMain, NewItemsCostGold) {
  const uint32_t old = Player().m_mergeMgr->AllAwitingItemDatas()[0]->Uid;
  Pointer::Tap(
      "BattleMainUI/m_rectContainer/m_rectMergeNode/BattleMergeUIWidget/m_rectBkg/m_rectBtnRoot/m_btnRefresh");
  Play(0.5f);
  EXPECT_FALSE(Player().m_mergeMgr->GetItemDataByUid(old));
  EXPECT_EQ(Scene::Find("UIRoot")->FindBelow("m_rectWeaponItemRoot")->Children().size(),
            static_cast<size_t>(Player().m_mergeMgr->AllAwitingItemDatas().Count()));
}

}  // namespace
