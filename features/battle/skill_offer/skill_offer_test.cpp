#include "features/battle/skill_offer/skill_offer.h"

#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/record/player_records.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/control/test_battle.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/activity.h"
#include "config/rows/build.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "engine/effects/clips.h"
#include "engine/frame/clock.h"
#include "engine/frame/frame.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"
#include "features/battle/skill_offer/chapter_skills.h"
#include "features/battle/skill_offer/level_up_skills.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/tables/skill_config_mgr.h"
#include "ui/confirm/button_tip_title_confirm_ui.h"
#include "ui/confirm/not_enough_confirm_ui.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

namespace {

const std::string kWindow = "BattleLvUpRandomSkillUI";

struct SkillOffer : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/battle/hud", "features/battle/skill_offer"}) Layouts::AddFolder(folder);
    tables.Add<ResDef::BuildConfig>(
        "BuildID\tName\tDesc\tDescVal\tShowQuality\n"
        "101\tStrong peas\t{0} more\t5\t1\n102\tHot embers\thot\t0\t2\n103\tGold\tmore\t0\t1\n");
    tables.Add<ResDef::FuncParamConfig>(
        "FuncID\tFuncVal\nTeamAutoSelectSkillTime\t10\nRandomSkillAutoPlayBattle\t15\n");
    InGame_skill_offer();
    controller.RegUIMessage();
  }
  void Offer(uint32_t gid, const std::vector<uint32_t>& builds, float seconds = 0.5f) {
    offer.GID = gid;
    offer.SelectSkillType = 1;
    offer.BuildIDs.clear();
    for (uint32_t build : builds) offer.BuildIDs.push_back(build);
    controller.ShowRandomSkillUI(&offer);
    Run(seconds);
  }
  // So do battles offer it: it may have to wait.
  void Comes(uint32_t gid, uint32_t build) {
    offer.GID = gid;
    offer.SelectSkillType = 1;
    offer.BuildIDs.clear();
    offer.BuildIDs.push_back(build);
    offers.OnLevelSelectRandomSkill(offer);
    Run(0.5f);
  }
  // The names on the cards that are seen, or on the lines of a box.
  std::string Cards() const { return Texts("m_textSkillName"); }
  static std::string Texts(std::string_view field) {
    std::string texts;
    for (Node* top : Scene::TopNodes()) {
      for (Text* text : top->GetAll<Text>(false)) {
        if (text->GetNode()->Name == field) texts += text->GetText() + "; ";
      }
    }
    return texts;
  }

  TestTables tables;
  SkillOfferUIController controller;
  BattleOffers& offers = BattleSys::Instance().Offers;
  BattleCore::RandomBuildNormalData offer;
};

TEST_F(SkillOffer, ShowsEachSkillUntilOneIsTaken) {
  Offer(1, {101, 102, 103});
  EXPECT_EQ(Cards(), "Strong peas; Hot embers; Gold; ");
  Offer(1, {103});
  EXPECT_EQ(Cards(), "Strong peas; Hot embers; Gold; ") << "it is the same offer";
  Offer(2, {103, 101}, 0.1f);
  Clock::SetScale(0);  // the battle waits for the player
  Run(0.5f);
  EXPECT_EQ(Cards(), "Gold; Strong peas; ") << "chosen anew";
  for (const Clips* card : Scene::Find(kWindow)->GetAll<Clips>(false)) {
    EXPECT_FLOAT_EQ(card->GetNode()->Scale.x, 1) << "it has turned over";
  }
  Clock::SetScale(1);
  Pointer::Tap(kWindow + "/m_rectContainer/m_rectItemGrid/m_itemSkill[1]");
  Run(1);
  EXPECT_EQ(Cards(), "");
}

// It comes by itself, while he may still be tapping his plants.
TEST_F(SkillOffer, NothingIsTakenBeforeTheLastCardHasBeenSeen) {
  Offer(1, {101, 102, 103}, 0.05f);
  const auto tap = [] {
    InputState input;
    input.Pointer = MiddleOnScreen(Pointer::Find(kWindow + "/m_rectContainer/m_rectItemGrid/m_itemSkill"));
    for (const auto what : {Touch::Phase::Began, Touch::Phase::Ended})
      input.Touches.push_back({.What = what, .At = input.Pointer});
    Pointer::Read(input);
  };
  for (int32_t i = 0; i < 5; ++i) {
    tap();
    Run(0.1f);
  }
  Run(0.5f);
  EXPECT_EQ(Cards(), "Strong peas; Hot embers; Gold; ");
  Offer(2, {103, 102, 101}, 0.05f);  // drawn anew
  tap();
  Run(1);
  EXPECT_EQ(Cards(), "Gold; Hot embers; Strong peas; ");
  Offer(2, {103, 102, 101}, 0.05f);  // the battle of a team goes on, and tells of it again
  tap();
  Run(1);
  EXPECT_EQ(Cards(), "");
}

TEST_F(SkillOffer, TheTakenCardStaysLarge) {
  Offer(1, {101, 102});
  const Node& card = Pointer::Find(kWindow + "/m_rectContainer/m_rectItemGrid/m_itemSkill[1]");
  Pointer::Tap(MiddleOnScreen(card));
  for (int32_t i = 0; i < 15; ++i) Frame::Run(1.0f / 60);  // short frames tell which motion ends last
  EXPECT_GT(card.Scale.x, 1.05f);
}

TEST_F(SkillOffer, NoCardIsTakenWhileOthersAreDrawn) {
  const auto tap = [] {
    Pointer::Tap(kWindow + "/m_rectContainer/m_rectItemGrid/m_itemSkill[1]");
    Run(1);
  };
  for (uint32_t next : {2u, 1u}) {  // the same offer comes again if none could be drawn
    Offer(1, {101, 102});
    GameEvent::Get<IADLogic>().AdWatchNotify(ResDef::AdType::AD_TYPE_REFRESH_BATTLE_SKILL);
    tap();
    EXPECT_EQ(Cards(), "Strong peas; Hot embers; ");
    Offer(next, {101, 102});
    tap();
    EXPECT_EQ(Cards(), "") << next;
  }
}

TEST_F(SkillOffer, NothingIsTakenWhileThePlayerLooksAtTheField) {
  constexpr int64_t kOther = 7;
  const std::string container = kWindow + "/m_rectContainer/";
  Offer(1, {101, 102, 103}, 2);
  const Vec2 eye = MiddleOnScreen(Pointer::Find(container + "m_rectRandom/m_goHide"));
  const Vec2 card = MiddleOnScreen(Pointer::Find(container + "m_rectItemGrid/m_itemSkill"));
  const auto tapCard = [&] {
    for (const auto what : {Touch::Phase::Began, Touch::Phase::Ended}) Pointer::Take({kOther, what, card});
    Run(1);
  };
  Pointer::Take({.What = Touch::Phase::Began, .At = eye});
  Run(0.5f);
  tapCard();
  EXPECT_EQ(Cards(), "Strong peas; Hot embers; Gold; ");
  Pointer::Take({.What = Touch::Phase::Ended, .At = eye});
  Run(0.5f);
  tapCard();
  EXPECT_EQ(Cards(), "");
}

TEST_F(SkillOffer, NothingIsChosenForWhoWaitsForOtherSkills) {
  ScriptedConnection server;  // it doesn't answer
  Offer(1, {101, 102});
  const auto window = Mgr().GetWindow<BattleLvUpRandomSkillUI>();
  window->OnToggleAutoChange(true);
  Run(9.5f);
  window->OnClickReRandBtn();
  Run(3);
  EXPECT_EQ(Cards(), "Strong peas; Hot embers; ");
  Run(9);
  EXPECT_EQ(Cards(), "") << "the answer never comes";
  BattleSys::Instance().Offers.SetAutoSelectSkill(false);
}

TEST_F(SkillOffer, WhoGetsNoOtherSkillsHasHisTimeAnew) {
  Offer(1, {101, 102});
  Mgr().GetWindow<BattleLvUpRandomSkillUI>()->OnToggleAutoChange(true);
  Run(9.5f);
  GameEvent::Get<IADLogic>().AdWatchNotify(ResDef::AdType::AD_TYPE_REFRESH_BATTLE_SKILL);
  Run(3);
  Offer(1, {101, 102}, 3);
  EXPECT_EQ(Cards(), "Strong peas; Hot embers; ");
  BattleSys::Instance().Offers.SetAutoSelectSkill(false);
}

struct QuickBuyUI : UIWindow {};
TEST_F(SkillOffer, NothingIsChosenForWhoReadsSomethingElse) {
  Layouts::AddText("diamonds.ui", "window QuickBuyUI\n");
  Offer(1, {101, 102});
  Mgr().GetWindow<BattleLvUpRandomSkillUI>()->OnToggleAutoChange(true);
  const auto read = [](Handle<UIWindow> above) {
    Run(3);
    above->Close();
    Run(9);
  };
  Run(9.5f);
  read(Mgr().ShowWindow<ButtonTipTitleConfirmUI>());
  read(Mgr().ShowWindow<QuickBuyUI>());
  EXPECT_EQ(Cards(), "Strong peas; Hot embers; ");
  Run(3);
  EXPECT_EQ(Cards(), "");
  BattleSys::Instance().Offers.SetAutoSelectSkill(false);
}

TEST_F(SkillOffer, ATowerWaitsForWhoBuysDiamondsOrHasNoLine) {
  const ScriptedConnection server;
  constexpr int32_t kAllAtOnce = 3;
  Layouts::AddText("diamonds.ui", "window QuickBuyUI\n");
  offer.GID = 1;
  offer.SelectSkillType = kAllAtOnce;
  controller.ShowRandomSkillUI(&offer);
  const auto isOffered = [] { return static_cast<bool>(Mgr().GetUIWindowByType("BattleChapterRandomSkillUI")); };
  Run(13);
  const auto lookAway = [&](Handle<UIWindow> above) {
    Run(20);
    above->Close();
    Run(10);
    EXPECT_TRUE(isOffered());
  };
  lookAway(Mgr().ShowWindow<QuickBuyUI>());
  lookAway(Mgr().ShowWindow<NotEnoughConfirmUI>());
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  Run(20);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  Run(10);
  EXPECT_TRUE(isOffered());
  Run(10);
  EXPECT_FALSE(isOffered());
}

TEST_F(SkillOffer, WhoStillTapsToBeginATowerPaysForNoOtherSkills) {
  const ScriptedConnection server;
  constexpr int32_t kAllAtOnce = 3;
  offer.GID = 1;
  offer.SelectSkillType = kAllAtOnce;
  controller.ShowRandomSkillUI(&offer);
  const Node& button = Pointer::Find("BattleChapterRandomSkillUI/m_rectContainer/m_btnRandom");
  Run(0.7f);
  EXPECT_TRUE(Pointer::IsTooNew(button, MiddleOnScreen(button)));
  Run(0.7f);
  EXPECT_FALSE(Pointer::IsTooNew(button, MiddleOnScreen(button)));
}

TEST_F(SkillOffer, AThumbOnTheEdgeOfThePhoneDoesntKeepItAway) {
  Pointer::Take({.What = Touch::Phase::Began, .At = {2, 700}});
  Comes(1, 101);
  EXPECT_EQ(Cards(), "") << "it may be about to drag a plant";
  Run(1);
  Comes(2, 102);
  EXPECT_EQ(Cards(), "Hot embers; ");
  Pointer::Take({.What = Touch::Phase::Ended, .At = {2, 700}});
  offers.ForgetDrag();
}

// A team's battle goes on beside the choice.
TEST_F(SkillOffer, DrawnAnewItIsShownAlsoToWhoHoldsAPlant) {
  Comes(1, 101);
  offers.SetPlayerIsCtrlMerge(true);
  Comes(2, 102);
  EXPECT_EQ(Cards(), "Hot embers; ");
  Mgr().CloseWindow(kWindow);
  Comes(3, 103);
  EXPECT_EQ(Cards(), "") << "nothing comes between him and what he holds";
  offers.ForgetDrag();
}

// Each battle numbers its offers from 1 on.
TEST_F(SkillOffer, EndsWithItsBattle) {
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"the next stage begins", [] { GameEvent::Get<IBattleUI>().CloseAllBattleUI(false); }},
      {"the player leaves", [] { GameEvent::Get<IBattleUI>().CloseAllBattleUI(true); }},
      {"the battle is over", [] { GameEvent::Get<IBattleLogicEvent>().OnBattleFinish(); }}};
  for (const auto& [what, end] : ends) {
    Offer(1, {101, 102});
    end();
    Run(0.1f);
    EXPECT_EQ(Cards(), "") << what;
    Offer(1, {103});
    EXPECT_EQ(Cards(), "Gold; ") << what;
    end();
  }
}

TEST_F(SkillOffer, AnEmptyOneCanBeClosed) {
  Offer(1, {});
  Pointer::Tap(kWindow + "/m_btnClose");
  Run(0.2f);
  Offer(2, {101});
  EXPECT_EQ(Cards(), "Strong peas; ");
}

// Also while the battle stands still; an unknown one has no line.
TEST_F(SkillOffer, SkillsOfABoxComeOneAfterAnother) {
  const std::string box = "BattleGetBoxSkillUI/";
  for (uint32_t build : {101u, 7u, 102u, 103u}) offer.BuildIDs.push_back(build);
  offer.GID = 5;
  controller.OnDropSkillBox(&offer);
  Clock::SetScale(0);
  Run(0.1f);
  EXPECT_EQ(Texts("m_textName"), "");
  Run(0.2f);
  EXPECT_EQ(Texts("m_textName"), "Strong peas; ");
  Pointer::Tap(box + "m_btnSkipAnim");
  EXPECT_EQ(Texts("m_textName"), "Strong peas; ") << "too late to hurry";
  Run(0.6f);
  EXPECT_EQ(Texts("m_textName"), "Strong peas; Hot embers; Gold; ");
  Clock::SetScale(1);
}

TEST_F(SkillOffer, ABoxCanBeHurried) {
  for (uint32_t build : {101u, 102u}) offer.BuildIDs.push_back(build);
  offer.GID = 5;
  controller.OnDropSkillBox(&offer);
  Run(0.1f);
  Pointer::Tap("BattleGetBoxSkillUI/m_btnSkipAnim");
  EXPECT_EQ(Texts("m_textName"), "Strong peas; Hot embers; ");
  Run(0.5f);
  const Node& last = Pointer::Find("BattleGetBoxSkillUI/m_rectContainer/Scroll/m_tfSkillContent/m_itemSkill[1]");
  Pointer::Tap(MiddleOnScreen(last) - Vec2{0, last.Size().y});
  Run(0.1f);
  EXPECT_EQ(Texts("m_textName"), "") << "a tap below the skills closes it";
}

// The battle announces a box again until it hears that the player has taken it.
TEST_F(SkillOffer, ABoxIsShownOnceInABattle) {
  const auto isShown = [&] {
    controller.OnDropSkillBox(&offer);
    Run(0.1f);
    const bool isOpen = Mgr().GetUIWindowByType("BattleGetBoxSkillUI");
    Mgr().CloseWindow("BattleGetBoxSkillUI");
    return isOpen;
  };
  offer.GID = 5;
  EXPECT_TRUE(isShown());
  EXPECT_FALSE(isShown());
  offer.GID = 6;
  EXPECT_TRUE(isShown());
  GameEvent::Get<IBattleUI>().CloseAllBattleUI(false);
  EXPECT_TRUE(isShown()) << "the stage begins anew";
}

// The server may say that he has paid in the very frame in which his time is over.
TEST_F(TestBattle, ATowerBeginsWithTheSkillsThatThePlayerHasPaidFor) {
  for (const char* folder : {"features/battle/hud", "features/battle/skill_offer"}) Layouts::AddFolder(folder);
  const ScriptedConnection server;
  core.InitBattle(GardenLevel(), 7);
  BattleCore::RandomBuildNormalData offer;
  offer.GID = 1;
  Mgr().ShowWindow<BattleChapterRandomSkillUI>()->UpdateRandomSkillData(offer);
  const auto begins = [] {
    Mgr().GetWindow<BattleChapterRandomSkillUI>()->OnClickStartBtn();
    return !Mgr().GetWindow<BattleChapterRandomSkillUI>();
  };
  BattleOffers& offers = BattleSys::Instance().Offers;
  offers.OnPaid(offers.Next(BattleOffers::Paid::Skills));
  ASSERT_FALSE(begins());
  Run(0.1f);
  EXPECT_TRUE(begins()) << "the battle has been asked for them";
  offers.ForgetPaid();
}

TEST(SkillOfferContent, EverySkillOfTheGardenHasACard) {
  const BattleCore::BuildConfigMgr& builds = ShownBattle().Config().Build;
  for (const BattleCore::BuildLibraryConfig* group : builds.GetBuildLibraryCfgList(1)) {
    for (const BattleCore::BuildConfig* build : builds.GetBuildGroupCfgList(group->GroupID)) {
      EXPECT_TRUE(SkillConfigMgr::Instance().GetBuildConfig(build->BuildID)) << build->BuildID;
    }
  }
}

}  // namespace
