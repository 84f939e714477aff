/*
 * Checks when the rules of red points are asked and when their dots change. The rules are
 * registered once and read static flags, which the tests switch. Each test gets a new window with
 * two dots, raises events or changes the player, and lets NextFrame run one frame. It then looks
 * at the dots and at how often the first rule was asked.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "engine/frame/frame.h"
#include "engine/scene/node.h"
#include "game/event/ICommUI.h"
#include "game/event/IFriendUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IMailUI.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"

namespace {
constexpr auto kMail = ResDef::FuncType::FUNC_TYPE_MAIL, kMore = ResDef::FuncType::FUNC_TYPE_MORE;

struct RedPointTest : testing::Test {
  // RedPoints is a singleton that keeps its rules, so adding them in SetUp would pile up copies
  // with each test. The third rule names no event: it can only follow the mail place by asking for
  // it.
  static void SetUpTestSuite() {
    AddRedPoint(
        kMail, [] { return ++s_asked, s_hasMail; }, IMailUI_Event::UpdateMail);
    AddRedPoint(
        kMail, [] { return s_hasGift; }, IMailUI_Event::UpdateMail, IFriendUI_Event::UpdateApplyRedNote);
    AddRedPoint(kMore, [] { return IsRed(kMail); });
  }
  void SetUp() override {
    SetCurPlayer(MakeRef<PlayerData>());
    Features().OnLoginData();
    s_hasMail = s_hasGift = false;
    Window = new Node("Window");
    Dot = new Node("Dot", Window.Get());
    Other = new Node("Other", Window.Get());
    Window->EnterScene();
    ShowRedPoint(Dot, kMail);
    // This frame answers everything that login and ShowRedPoint have marked, so tests start with
    // nothing left to ask.
    NextFrame();
  }
  void TearDown() override {
    Destroy(Window.Get());
    FreeDestroyed();
    SetCurPlayer(nullptr);
  }
  // How often the first rule was asked for it.
  static int32_t NextFrame(float seconds = 0) {
    s_asked = 0;
    Frame::Run(seconds);
    return s_asked;
  }

  static inline int32_t s_asked = 0;
  static inline bool s_hasMail = false, s_hasGift = false;
  Handle<Node> Window, Dot, Other;
};

TEST_F(RedPointTest, IsAskedOnceForManyEvents) {
  EXPECT_EQ(NextFrame(), 0);
  s_hasMail = true;
  for (int32_t i = 0; i < 100; ++i) GameEvent::Get<IMailUI>().UpdateMail();
  EXPECT_FALSE(Dot->ActiveSelf());
  EXPECT_EQ(NextFrame(), 1);
  EXPECT_TRUE(Dot->ActiveSelf());
  // The second dot takes the kept answer at once, without a new question to the rules.
  ShowRedPoint(Other, kMail);
  EXPECT_TRUE(Other->ActiveSelf() && IsRed(kMail));
  EXPECT_EQ(NextFrame(), 0);
}

TEST_F(RedPointTest, AnyRuleLightsIt) {
  // The first rule still says no, so only the second one can light the dot.
  s_hasGift = true;
  GameEvent::Get<IFriendUI>().UpdateApplyRedNote(true);
  NextFrame();
  EXPECT_TRUE(Dot->ActiveSelf());
}

TEST_F(RedPointTest, FollowsThePlacesThatItsRulesAskFor) {
  ShowRedPoint(Other, kMore);
  NextFrame();
  // Going on, off and on again shows that the link between the places outlasts a single answer.
  for (bool hasMail : {true, false, true}) {
    s_hasMail = hasMail;
    GameEvent::Get<IMailUI>().UpdateMail();
    NextFrame();
    EXPECT_EQ(Other->ActiveSelf(), hasMail);
  }
}

TEST_F(RedPointTest, IsAskedAgainWhenSomethingOpens) {
  s_hasMail = true;
  GameEvent::Get<IFuncOpenLogic>().OnFuncOpenDataChange({});
  NextFrame();
  EXPECT_TRUE(Dot->ActiveSelf());
  s_hasMail = false;
  GameEvent::Get<ICommUI>().OnActivityOpenChg();
  NextFrame();
  EXPECT_FALSE(Dot->ActiveSelf());
}

TEST_F(RedPointTest, WaitsUntilSomethingShowsIt) {
  Window->SetActive(false);
  s_hasMail = true;
  GameEvent::Get<IMailUI>().UpdateMail();
  // The hidden window leaves the place marked, so showing it again is enough and no second event
  // is needed.
  EXPECT_EQ(NextFrame(), 0);
  Window->SetActive(true);
  EXPECT_EQ(NextFrame(), 1);
  EXPECT_TRUE(Dot->ActiveSelf());
}

TEST_F(RedPointTest, IsAskedAgainEachMinuteAndForTheNextPlayer) {
  s_hasMail = true;
  // No event tells of the mail; only the passing of more than 60 seconds makes the rule run.
  EXPECT_EQ(NextFrame(61), 1);
  EXPECT_TRUE(Dot->ActiveSelf());
  SetCurPlayer(nullptr);
  Features().OnRoleLogout();
  // Without a player the answer is no, although the flag is still set.
  EXPECT_FALSE(IsRed(kMail));
  SetCurPlayer(MakeRef<PlayerData>());
  Features().OnLoginData();
  EXPECT_EQ(NextFrame(), 1);
  EXPECT_TRUE(Dot->ActiveSelf());
}
}  // namespace
