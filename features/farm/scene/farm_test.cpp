#include "config/rows/farm.h"
#include "client/audio/audio_mgr.h"
#include "client/audio/audio_sys.h"
#include "config/rows/fashion.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/rows/model.h"
#include "config/tables/test_tables.h"
#include "engine/ui/image.h"
#include "engine/ui/pointer.h"
#include "engine/ui/screen.h"
#include "features/farm/lands/manure.h"
#include "features/farm/scene/home_page.h"
#include "features/farm/scene/scene.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/test_items.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"
#include "proto/fashion.h"
#include "proto/item.h"
#include "proto/result.h"
#include "proto/role.h"
#include "ui/window/test_ui.h"

namespace {
constexpr uint64_t kStranger = 6001;
constexpr int32_t kScenery = 1, kHouse = 2, kLand = 3, kAnimal = 7, kDog = 9, kLook = 10;
constexpr int32_t kWait = 2;  // seconds that a thief needs
using Work = HomeFarmRoleNPCAnimType;

struct FarmWindow : UIWindow {};

struct FarmTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::HomeDecorationTypeConfig>(
        "Type\tParentType\tIsOnlyOne\n1\t2\t1\n2\t2\t1\n3\t2\t1\n7\t3\t0\n9\t0\t1\n101\t0\t0\n");
    tables.Add<ResDef::HomeDecorationConfig>(
        "ID\tType\tFunc."
        "FuncValue\tSortOrder\tImageRes\tModelPath\tSoundEffectID\tName\tShowName\tFunc."
        "ArrFuncParam\n21\t2\t0\t1\thut\t\t7\n22\t2\t0"
        "\t1\thome\t\n23"
        "\t2\t0\t1\t\tFigure"
        "/Farm/hen\n31\t3\t2\t1\tland_"
        "wood_\t\n"
        "71\t7\t4\t1\t\tFigure/Farm/rabbit\t\tRabbit\t1\n72\t7\t4\t1\t\tFigure/Farm/"
        "hen\t\t\t\t4\n73\t7\t4\t1\tcow\t\n91\t9\t9\t1\t\t\n1001\t101\t6\t1\t\tFigure/Farm/"
        "girl\n11\t1\t1\t1\tmeadow\t\n12\t1\t1\t1\t\tFigure/Farm/hen\n"
        "1\t10\t7\t1\t\tFigure/Farm/rabbit\n2\t10\t7\t1\t\tFigure/Farm/girl\n");
    tables.Add<ResDef::FashionConfig>("FashionID\tFashionType\tLittleModelID\n6\t1\t51\n");
    tables.Add<ResDef::ModelConfig>("ModelID\tModelFile\n51\tFigure/Farm/hen\n");
    tables.Add<ResDef::SoundBaseConfig>("SoundID\tSoundName\n7\tfire\n");
    tables.Add<ResDef::AudioEntity>(
        "SoundName\tClipPaths.0.Path\tMinPitch\tMaxPitch\tPlayMode\tMaxPlayNumOnce\nfire\ttap\t1\t1\t3\t1\n");
    tables.Add<ResDef::FarmLandConfig>("LandID\tPos\n1\t0,0\n2\t100,0\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n11\n21\n");
    tables.Add<ResDef::FarmSeedConfig>("ID\tItemID\n1\t11\n");
    tables.Add<ResDef::FarmManureConfig>("ManureID\tItemID\tDayUseCntLimit\n1\t21\t9\n");
    tables.Add<ResDef::HomeDogConfig>("DogID\tModelPath\n1\tFigure/Farm/hen\n");
    tables.Add<ResDef::HomeRandEventConfig>("EventID\tDecorationID\n5\t1001\n");
    tables.Add<ResDef::HomeNpcConfig>(
        "ID\tIsMove\tActionList.0.Pos\tActionList.0.StayTime\tActionList.1.Pos\tActionList.1.StayTime\n"
        "4\t1\t10,0\t1\t90,0\t9\n");
    tables.Add<ResDef::HomeConstantConfig>("Type\tParam\n7\t7\n11\t1000\n12\t80\n14\t1000\n48\t2\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/farm/scene");
    Layouts::AddFolder("features/farm/figures");
    Layouts::AddFolder("features/farm/lands");
    Layouts::AddText("farm_test.ui", "window FarmWindow\n");
    SetCurPlayer(MakeRef<PlayerData>());
    HomeNetMgr::Instance().Init();
    Farm.Init();
    GameEvent::AddListener<&FarmTest::OnTheftEnd>(IHomeUI_Event::OnStealCropEnd, this);
    GameEvent::AddListener<&FarmTest::OnRewards>(IHomeUI_Event::ShowFarmRewards, this);
    TellDecorations();
    Scene = Mgr().ShowWindow<FarmWindow>()->CreateWidgetByType<FarmScene>();
    Scene->ShowFarm(0);
  }
  void OnTheftEnd() { ++Thefts; }
  void OnRewards(Ref<net::CSBootyAwardList>, bool) { ++Rewards; }

  void TellDecorations(int32_t look = 1, int32_t animal = 71) {
    auto notify = MakeRef<net::CSFarmDataNotify>();
    notify->IsTotal = notify->HaveLandData = notify->HaveDecorationData = 1;
    for (auto [type, id] : {std::pair{kHouse, 21}, {kLand, 31}, {kAnimal, animal}, {kLook, look}}) {
      net::CSFarmDecorationEntry& entry = *notify->DecorationData->TypeUseList[notify->DecorationData->TypeNum++];
      entry.DecorationType = static_cast<uint8_t>(type);
      entry.DecorationID = id;
    }
    Server.Receive(notify);
  }
  void Visit() {
    auto notify = MakeRef<net::CSFriendFarmDataNotify>();
    net::CSFarmFriendPubData& farm = *notify->FriendDataList[notify->FriendCnt++];
    farm.RoleID = kStranger;
    farm.IsUnlock = 1;
    net::CSFarmDecorationPubData& shown = *farm.FarmData->DecorationData;
    shown.TypeUseList[shown.TypeNum]->DecorationType = kLand;
    shown.TypeUseList[shown.TypeNum++]->DecorationID = 31;
    shown.TypeUseList[shown.TypeNum]->DecorationType = kDog;
    shown.TypeUseList[shown.TypeNum++]->DecorationID = 91;
    farm.FarmData->GuardData->PetID = 1;
    Server.Receive(notify);
    Scene->ShowFarm(kStranger);
  }
  void TellGuests(const std::vector<int32_t>& guests) {
    auto notify = MakeRef<net::CSPlayerFarmDataNotify>();
    for (int32_t guest : guests) notify->RandEventList[notify->RandEventCnt++] = guest;
    Server.Receive(notify);
    Run(0.1f);
  }
  void Try(int32_t type, int32_t id) {
    GameEvent::Get<IHomeUI>().OnClickHomeDecorationItem(type, HomeTables().GetDecorationConfig(id));
  }
  int32_t Seen(std::string_view widget) const {
    int32_t count = 0;
    for (const Node* each : Scene->m_tfDecorationRoot->Children()) count += each->Name == widget && each->Active();
    return count;
  }
  std::string House() const {
    return Scene->m_tfDecorationRoot->Find("FarmThing/m_imgRes")->Get<Image>()->Shows.Name();
  }

  // The server's answer comes so many seconds after the thief has begun.
  void Steal(float answerAfter) {
    Visit();
    GameEvent::Get<IHomeUI>().OnStealCropStart(kStranger, 2);
    EXPECT_EQ(HomeLands().Work().Type, Work::Steal);
    Run(answerAfter);
    ASSERT_TRUE(Server.Last<net::CSFarmStealVegetableReq>());
    auto reply = MakeRef<net::CSFarmStealVegetableRes>();
    reply->BootyList->AwardItemCnt = 1;
    Server.Reply(reply);
  }

  ScriptedConnection Server;
  HomeDataMgr& Farm = HomeData();
  Handle<FarmScene> Scene;
  int32_t Thefts = 0, Rewards = 0;
};

TEST_F(FarmTest, TheEditorTriesDecorations) {
  EXPECT_EQ(House(), "hut");
  Try(kHouse, 22);
  EXPECT_EQ(House(), "home");
  EXPECT_EQ(Seen("FarmThing"), 1);
  Try(kAnimal, 72);
  EXPECT_EQ(Seen("FarmAnimal"), 2);
  Try(kAnimal, 72);
  EXPECT_EQ(Seen("FarmAnimal"), 1) << "a second tap takes it away";
  Try(kAnimal, 73);
  const Node* picture = Scene->m_tfDecorationRoot->Children().back()->Find("m_imgRes");
  EXPECT_TRUE(picture->Active()) << "an animal without a figure";
  GameEvent::Get<IHomeUI>().ForceResetHomeDecoration(kHouse, nullptr);
  EXPECT_EQ(House(), "hut");
}

TEST_F(FarmTest, AnAnimalStandsStillUntilItIsPutUp) {
  constexpr int32_t kHen = 72;
  Try(kAnimal, kHen);
  const Node& hen = *Scene->m_tfDecorationRoot->Children().back()->Find("m_tfWalker");
  Run(3);
  EXPECT_EQ(hen.Position().x, 10);
  TellDecorations(1, kHen);
  Run(3);
  EXPECT_EQ(hen.Position().x, 90);
  TellDecorations();
  Try(kAnimal, kHen);
  EXPECT_EQ(hen.Position().x, 10) << "he has taken it away, and tries it again";
}

// The farm plays only one such sound at a time: as long as another one can't begin, this one is heard.
TEST_F(FarmTest, AHouseIsHeardUntilItIsGone) {
  const auto isHeard = [] {
    AudioMgr& audio = AudioSys::GameMgr();
    audio.Update();
    const uint32_t other = audio.PlayAudioEffect(7);
    audio.StopAudioClip(other);
    audio.Update();
    return other == 0;
  };
  EXPECT_TRUE(isHeard());
  GameEvent::Get<IHomeUI>().ForceResetHomeDecoration(kHouse, nullptr);
  EXPECT_TRUE(isHeard()) << "the whole scene is laid out anew";
  Try(kHouse, 22);
  EXPECT_FALSE(isHeard());
  Try(kHouse, 21);
  EXPECT_TRUE(isHeard());
  Scene->Destroy();
  EXPECT_FALSE(isHeard());
}

// The farmer can't follow a tap into the sky.
TEST_F(FarmTest, ATapOnTheGroundCallsTheFarmer) {
  std::vector<Vec3> called;
  const EventLink link = GameEvent::AddListener(
      IHomeUI_Event::OnClickHomeDecorationBg,
      Delegate<void(Vec3)>::Fn(this, [&](Vec3 place) { called.push_back(Scene->m_go->World().Inverse(place)); }));
  Try(kScenery, 11);
  Run(0.1f);
  const Vec2 middle = Screen::Size() * 0.5f;
  for (const Vec2 way : {Vec2{40, -100}, Vec2{40, 500}}) {
    for (const auto phase : {Touch::Phase::Began, Touch::Phase::Ended})
      Pointer::Take({kMouseFinger, phase, middle + way});
  }
  GameEvent::RemoveListener(link);
  ASSERT_EQ(called.size(), 1u);
  EXPECT_NEAR(called[0].x, 40, 5);
  EXPECT_NEAR(called[0].y, -100, 5);
}

TEST_F(FarmTest, AHouseMayMove) {
  const auto hasModel = [&] {
    return !Scene->m_tfDecorationRoot->Find("FarmThing/m_tfModel")->Children().empty();
  };
  Try(kHouse, 23);
  Run(0.1f);
  EXPECT_TRUE(hasModel());
  EXPECT_FALSE(Scene->m_tfDecorationRoot->Find("FarmThing/m_imgRes")->ActiveSelf());
  Try(kHouse, 22);
  Run(0.1f);
  EXPECT_FALSE(hasModel());
  EXPECT_EQ(House(), "home");
}

TEST_F(FarmTest, ASceneryMayMoveAndAnAnimalHasAName) {
  Try(kScenery, 12);
  EXPECT_FALSE(Scene->m_tfDecorationRoot->Find("FarmScenery/m_tfModel")->Children().empty());
  const Node& name = *Scene->m_tfDecorationRoot->Find("FarmAnimal/m_itemName");
  EXPECT_TRUE(name.Active());
  Try(kAnimal, 72);
  EXPECT_FALSE(Scene->m_tfDecorationRoot->Children().back()->Find("m_itemName")->Active()) << "its row has none";
}

TEST_F(FarmTest, WhoTriesALookOnKeepsItOverClothesWithAFigure) {
  const auto farmer = [&] {
    return Scene->m_tfFigures->Find("HomeRoleNPCWidget/m_tfModel")->Children().back()->Name;
  };
  auto clothes = MakeRef<net::CSFashionData>();
  clothes->FashionCount = 1;
  clothes->FashionList[0]->FashionID = 6;
  clothes->FashionList[0]->IsWear = 1;
  CurPlayer()->FashionData->UpdateFashionData(clothes, false);
  Scene->OnPageVisible();
  EXPECT_EQ(farmer(), "hen");
  TellDecorations();
  EXPECT_EQ(farmer(), "hen") << "he has tried nothing on";
  GameEvent::Get<IHomeUI>().RefreshXiaoRenFashion(HomeTables().GetDecorationConfig(2));
  TellDecorations(2);
  EXPECT_EQ(farmer(), "girl");
  Scene->OnPageVisible();
  EXPECT_EQ(farmer(), "girl") << "he comes back from another page";
  clothes->FashionList[0]->IsWear = 0;
  CurPlayer()->FashionData->UpdateFashionData(clothes, false);
  TellDecorations(1);
  Scene->OnPageVisible();
  EXPECT_EQ(farmer(), "rabbit");
}

TEST_F(FarmTest, GuestsComeAndGoAndStayAtHome) {
  TellGuests({5});
  EXPECT_EQ(Seen("FarmGuest"), 1);
  Visit();
  Run(0.1f);
  EXPECT_EQ(Seen("FarmGuest"), 0);
  Scene->ShowFarm(0);
  EXPECT_EQ(Seen("FarmGuest"), 1);
  TellGuests({});
  EXPECT_EQ(Seen("FarmGuest"), 0);
}

// At home the reward, to whoever is held himself the way out; others have nothing to do with it.
TEST_F(FarmTest, ATapOnTheCageOpensWhatConcernsThePlayer) {
  constexpr int32_t kNow = 1000;
  TimeUtil::SetServerTime(kNow, 0);
  std::string opened;
  const auto hear = [&](const char* what) {
    return Delegate<void()>::Fn(this, [&opened, what] { opened += what; });
  };
  const EventLink links[] = {GameEvent::AddListener(IHomeUI_Event::ShowHomeCatchSuccessAwardUI, hear("reward ")),
                             GameEvent::AddListener(IHomeUI_Event::ShowHomeArrestedUI, hear("way out "))};
  const auto tap = [&] {
    Run(0.1f);
    Pointer::Tap("HomeRoleArrestedNPCWidget/m_goArrestNode/m_uibtnClick");
    return std::exchange(opened, "");
  };
  Farm.m_guardData.TotalCatchCnt = 2;
  Scene->ShowFarm(0);
  EXPECT_EQ(tap(), "reward ");

  Visit();
  Farm.GetRoleGuardPubDataById(kStranger)->TotalCatchCnt = 1;
  Scene->ShowFarm(kStranger);
  EXPECT_EQ(tap(), "") << "he isn't held here";

  HomeNetMgr::Instance().HomeFarmStealReq(kStranger, 1);
  auto reply = MakeRef<net::CSFarmStealVegetableRes>();
  reply->IsCatch = reply->IsStealFail = 1;
  Server.Reply(reply);
  auto news = MakeRef<net::CSPlayerFarmDataNotify>();
  news->CatchFreeTime = kNow + 60;
  Server.Receive(news);
  opened.clear();
  EXPECT_EQ(tap(), "way out ");
  for (const EventLink& link : links) GameEvent::RemoveListener(link);
}

TEST_F(FarmTest, AThiefGetsHisCropWhenHisTimeIsUp) {
  Steal(kWait - 0.2f);
  EXPECT_EQ(Rewards, 0);
  Run(2);
  EXPECT_EQ(Rewards, 1);
  EXPECT_EQ(Thefts, 1);
  EXPECT_EQ(HomeLands().Work().Type, Work::None);
}

TEST_F(FarmTest, AnAnswerThatComesLateIsStillShown) {
  Steal(kWait + 3);
  EXPECT_EQ(Rewards, 1);
  EXPECT_EQ(Thefts, 1);
}

// The news of the theft come right after the reply to the thief.
TEST_F(FarmTest, TheDogIsAngryUntilTheyFight) {
  Visit();
  const auto shows = [&](const char* sign) { return Scene->m_tfDecorationRoot->FindBelow(sign)->ActiveSelf(); };
  GameEvent::Get<IHomeUI>().OnStealCropBeCatched();
  Visit();
  EXPECT_TRUE(shows("m_goAttack"));
  GameEvent::Get<IHomeUI>().OnStealCropEnterPKStage();
  EXPECT_FALSE(shows("m_goAttack"));
  GameEvent::Get<IHomeUI>().OnStealCropEnd();
  EXPECT_TRUE(shows("m_goDangerous")) << "as before";
}

TEST_F(FarmTest, WhoLeavesTheFarmStealsNothing) {
  Visit();
  GameEvent::Get<IHomeUI>().OnStealCropStart(kStranger, 2);
  Scene->ShowFarm(0);
  Run(kWait + 1);
  EXPECT_FALSE(Server.Last<net::CSFarmStealVegetableReq>());
  EXPECT_EQ(Thefts, 1);
  EXPECT_EQ(HomeLands().Work().Type, Work::None);
}

TEST_F(FarmTest, WhoLeavesAfterTheServerWasAskedStillLearnsHowItEnds) {
  Visit();
  GameEvent::Get<IHomeUI>().OnStealCropStart(kStranger, 2);
  Run(kWait - 0.2f);
  ASSERT_TRUE(Server.Last<net::CSFarmStealVegetableReq>());
  Scene->ShowFarm(0);
  EXPECT_EQ(Thefts, 1) << "nobody steals on his own farm";
  auto reply = MakeRef<net::CSFarmStealVegetableRes>();
  reply->BootyList->AwardItemCnt = 1;
  Server.Reply(reply);
  EXPECT_EQ(Rewards, 1);
}

TEST_F(FarmTest, TheChosenLandWaitsForItsSeed) {
  HomeFarmLandMgr& works = HomeLands();
  const auto chosen = HomeTables().GetHomeFarmLandConfigById(1);
  const auto harvest = [&](uint8_t firstLand) {
    auto notify = MakeRef<net::CSFarmDataNotify>();
    notify->IsTotal = notify->HaveLandData = 1;
    for (uint8_t status : {firstLand, uint8_t{0}}) {
      net::CSFarmLandEntry& land = *notify->LandData->LandList[notify->LandData->LandNum++];
      land.LandID = notify->LandData->LandNum;
      land.CropID = land.Status = status;
    }
    Server.Receive(notify);
    works.SetSelectedLandCfg(chosen);
    GameEvent::Get<IHomeUI>().OnRoleOperAnimEnd(Work::Collect);
    return works.SelectedLandCfg()->LandID;
  };
  OwnItem(11, 5);
  works.ChangeLandOperState(HomeFarmLandOperState::Plant, chosen);
  EXPECT_EQ(harvest(0), 1);
  EXPECT_EQ(harvest(1), 2) << "it is sown";
  works.ChangeLandOperState(HomeFarmLandOperState::None, nullptr);
}

TEST_F(FarmTest, WhoLeavesThePageSeesWhatAFigureHasBrought) {
  Layouts::AddFolder("features/farm/guard");
  for (bool isAnswered : {true, false}) {
    const auto page = Mgr().GetWindow<FarmWindow>()->CreateWidgetByType<HomePage>();
    HomeNetMgr::Instance().HomeFarmCollectReq({1}, true);
    HomeLands().PlayWork();
    auto reply = MakeRef<net::CSFarmHarvestRes>();
    reply->BootyList->AwardItemCnt = 1;
    if (isAnswered) Server.Reply(reply);
    EXPECT_EQ(std::exchange(Rewards, 0), 0);
    isAnswered ? page->Show(false) : page->Destroy();
    if (!isAnswered) Server.Reply(reply);
    EXPECT_EQ(std::exchange(Rewards, 0), 1);
  }
}

TEST_F(FarmTest, TheLandWhoseNextLevelIsReadStaysChosen) {
  constexpr uint8_t kGrowing = 2;
  constexpr size_t kLevels = 1;
  OwnItem(21, 5);
  auto notify = MakeRef<net::CSFarmDataNotify>();
  notify->IsTotal = notify->HaveLandData = 1;
  for (uint8_t used : {uint8_t{7}, uint8_t{0}}) {
    net::CSFarmLandEntry& land = *notify->LandData->LandList[notify->LandData->LandNum++];
    land.LandID = notify->LandData->LandNum;
    land.Status = kGrowing;
    land.ManUreUseCnt = used;
  }
  Server.Receive(notify);
  const auto panel = Mgr().ShowWindow<HomeFarmManureUI>();
  Run(0.5f);
  for (size_t tab : {kLevels, size_t{0}}) {
    Pointer::Tap(MiddleOnScreen(*panel->m_tfPageTabNode->GetAll<Button>(false).at(tab)->GetNode()));
    HomeLands().ChangeLandOperState(HomeFarmLandOperState::Manure, HomeTables().GetHomeFarmLandConfigById(1));
    GameEvent::Get<IHomeUI>().OnRoleOperAnimEnd(Work::Manure);
    EXPECT_EQ(HomeLands().SelectedLandCfg()->LandID, tab == kLevels ? 1 : 2);
  }
  for (size_t land : {0, 1}) notify->LandData->LandList[land]->Status = 0;
  Server.Receive(notify);
  for (int32_t panelOf : {2, 0}) {  // 0: all lands
    const auto chosen = panelOf != 0 ? HomeTables().GetHomeFarmLandConfigById(panelOf) : nullptr;
    HomeLands().ChangeLandOperState(HomeFarmLandOperState::Manure, chosen);
    GameEvent::Get<IHomeUI>().OnRoleOperAnimEnd(Work::Collect);
    EXPECT_EQ(HomeLands().OperState(), HomeFarmLandOperState::None) << "all is harvested";
  }
}

// The work of a hidden figure ends at once, so that nobody waits for it.
TEST_F(FarmTest, HiddenFiguresEndTheirWorkAtOnce) {
  Scene->Show(false);
  HomeLands().BeginWork({.Type = Work::OneKeyPlant, .Lands = {1}});
  auto notify = MakeRef<net::CSFarmDataNotify>();
  notify->HaveLandData = notify->LandData->LandNum = 1;
  notify->LandData->LandList[0]->LandID = 1;
  Server.Receive(notify);
  EXPECT_FALSE(HomeLands().IsRoleAnimPlaying());
}
}  // namespace
