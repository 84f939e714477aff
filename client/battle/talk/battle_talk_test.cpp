#include "client/battle/talk/battle_talk.h"

#include <gtest/gtest.h>

#include <vector>

#include "game/net/proto_util.h"
#include "game/player/current_player.h"
#include "proto/battle_request.h"
#include "proto/chapter_run.h"
#include "proto/level.h"

namespace {
using State = ClientBattleState;
using Next = BattleTalk::Next;
constexpr int32_t kChapter = 7;

struct TalkTest : testing::Test {
  TalkTest() { Become(1); }
  ~TalkTest() override { SetCurPlayer(nullptr); }
  static void Become(uint64_t role) {
    auto player = MakeRef<PlayerData>();
    player->roleid = role;
    SetCurPlayer(player);
  }
};

// The request that is sent in each phase.
const Ref<net::CSPkg>& Sent() {
  static const auto& request = *new Ref(MakeRef<net::CSPkg>());
  return request;
}

// Brings a new BattleTalk into a phase, on the shortest way.
BattleTalk In(State state) {
  BattleTalk talk;
  const auto& request = Sent();
  if (state == State::None) return talk;
  talk.OnStage(kChapter, 1, false);
  talk.BeginStage();
  if (state == State::Loading) return talk;
  talk.OnStageLoaded();
  if (state == State::InBattle) return talk;
  if (state == State::Home) return talk.Leave(), talk;
  if (state == State::GivenUp) talk.Stop(true);
  talk.OnResultTold(request, 0);
  if (state == State::WaitFinStage || state == State::GivenUp) return talk;
  talk.OnResultAnswered(Sent(), true, false);
  talk.OnNextStageAsked(request, 0);
  if (state == State::WaitGoNext) return talk;
  if (state == State::Left) return talk.Leave(), talk.LeaveForNow(), talk;
  talk.OnNextStageAnswered(Sent(), true);
  return talk;
}

// What the server offers to go on with.
Ref<net::CSNotifyUnFinishLevelData> Level(int32_t stage = 1) {
  auto level = ProtoUtil::New<net::CSNotifyUnFinishLevelData>();
  level->Chapter->ChapterID = kChapter;
  level->Stage = stage;
  return level;
}

TEST_F(TalkTest, WhatFollowsDependsOnThePhase) {
  using enum ClientBattleState;
  constexpr auto kStage = [](BattleTalk& talk) { return talk.OnStage(kChapter, 2, false); };
  constexpr auto kOffer = [](BattleTalk& talk) {
    talk.OnLineIsAway();
    return talk.OnUnfinished(Level(), talk.IsRunning());
  };
  constexpr auto kGivesUp = [](BattleTalk& talk) { return talk.Stop(true); };
  constexpr auto kRefusal = [](BattleTalk& talk) { return talk.OnResultAnswered(Sent(), false, false); };
  constexpr auto kMore = [](BattleTalk& talk) { return talk.OnResultAnswered(Sent(), true, false); };
  constexpr auto kNoStage = [](BattleTalk& talk) { return talk.OnNextStageAnswered(Sent(), false); };
  constexpr auto kFree = [](BattleTalk& talk) {
    return talk.OnStatus(net::BattleStatus::BATTLE_STATUS_FREE, true, true);
  };
  const struct {
    const char* comes;
    Next (*what)(BattleTalk& talk);
    std::vector<std::pair<State, Next>> follows;
  } kCases[] = {
      {"a stage",
       kStage,
       {{None, Next::Begin},
        {Home, Next::Begin},
        {Left, Next::Nothing},
        {InBattle, Next::Begin},
        {WaitGoNext, Next::Begin},
        {EndBattle, Next::Begin},
        {GivenUp, Next::GoHomeForNow}}},
      {"the offer to go on",
       kOffer,
       {{None, Next::OfferAtHome},
        {Left, Next::OfferAtHome},
        {Loading, Next::GoOn},
        {InBattle, Next::GoOn},
        {WaitFinStage, Next::Nothing},
        {WaitGoNext, Next::GoOn},
        {GivenUp, Next::Nothing}}},
      {"he gives up",
       kGivesUp,
       {{InBattle, Next::TellResult},
        {WaitFinStage, Next::Nothing},
        {WaitGoNext, Next::GoHomeForNow},
        {EndBattle, Next::GoHomeForNow},
        {Loading, Next::GoHomeForNow}}},
      {"the result is refused", kRefusal, {{WaitFinStage, Next::Nothing}, {GivenUp, Next::GoHome}}},
      {"the next stage is refused", kNoStage, {{WaitGoNext, Next::GoHome}, {WaitFinStage, Next::Nothing}}},
      {"the result is accepted, and there are more stages",
       kMore,
       {{WaitFinStage, Next::AskForNextStage}, {GivenUp, Next::GoHomeForNow}, {InBattle, Next::Nothing}}},
      {"the server has no battle",
       kFree,
       {{Loading, Next::Nothing},
        {InBattle, Next::LogInAgain},
        {WaitFinStage, Next::AskWhatIsLeft},
        {WaitGoNext, Next::AskWhatIsLeft},
        {EndBattle, Next::Nothing}}},
  };
  for (const auto& each : kCases) {
    for (const auto& [state, next] : each.follows) {
      SCOPED_TRACE(testing::Message() << each.comes << " in phase " << static_cast<int32_t>(state));
      BattleTalk talk = In(state);
      ASSERT_EQ(talk.CurState(), state);
      EXPECT_EQ(each.what(talk), next);
    }
  }
}

// Requests and logins are repeated when an answer is only late, and then the server tells everything twice.
TEST_F(TalkTest, WhatRunsHereBeginsAnewOnlyIfSomebodyHasAskedForThat) {
  const struct {
    const char* name;
    void (*ask)(BattleTalk& talk);
    bool isAnew;
  } kCases[] = {
      {"nobody", [](BattleTalk&) {}, false},
      {"he asks for the chapter", [](BattleTalk& talk) { talk.Ask(kChapter); }, true},
      {"he goes on with it", [](BattleTalk& talk) { talk.GoOn(); }, true},
      {"he logs in anew", [](BattleTalk& talk) { talk.OnLineIsAway(); }, true},
      {"the line was away, but he is still in play",
       [](BattleTalk& talk) {
         talk.OnLineIsAway();
         talk.OnKeptInPlay();
       },
       false},
      {"the same, while he waits for the stage after a new login",
       [](BattleTalk& talk) {
         talk.GoOn();
         talk.OnLineIsAway();
         talk.OnKeptInPlay();
       },
       true},
      {"the server is somewhere else",
       [](BattleTalk& talk) { talk.OnStatus(net::BattleStatus::BATTLE_STATUS_FIN_STAGE, true, true); }, true},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    BattleTalk talk = In(State::InBattle);
    each.ask(talk);
    EXPECT_EQ(BattleTalk(talk).OnUnfinished(Level(), true), each.isAnew ? Next::GoOn : Next::SayHeIsIn);
    EXPECT_EQ(talk.OnStage(kChapter, 1, false, true), each.isAnew ? Next::Begin : Next::Nothing);
    EXPECT_EQ(talk.OnStage(kChapter, 1, false, true), Next::Nothing) << "it has begun";
  }
  for (const State state : {State::WaitFinStage, State::GivenUp}) {
    BattleTalk ended = In(state);
    EXPECT_EQ(ended.OnStage(kChapter, 1, false, true), Next::Nothing);
    EXPECT_TRUE(ended.IsAwaitingResult());
  }
}

TEST_F(TalkTest, ARequestIsSentAgainUntilSomethingIsAnswered) {
  constexpr double kPatience = 5;
  BattleTalk talk = In(State::WaitFinStage);
  EXPECT_FALSE(talk.TakeLate(5, kPatience));
  EXPECT_TRUE(talk.TakeLate(5.1, kPatience));
  EXPECT_FALSE(talk.TakeLate(10, kPatience)) << "it was sent just now";
  talk.OnLineIsAway();
  EXPECT_TRUE(talk.TakeLate(10, kPatience)) << "it may be lost with the line";
  Become(2);
  EXPECT_FALSE(talk.TakeLate(99, kPatience)) << "somebody else plays";
  Become(1);
  EXPECT_TRUE(talk.TakeLate(99, kPatience));
  talk.OnUnfinished(Level(), true);
  EXPECT_TRUE(talk.TakeLate(99, kPatience)) << "the server asks for it";
  talk.OnStatus(net::BattleStatus::BATTLE_STATUS_FREE, true, true);
  EXPECT_FALSE(talk.TakeLate(999, kPatience)) << "it is asked whether it knows the battle at all";
  talk.SendAgain();
  EXPECT_TRUE(talk.TakeLate(999, kPatience));
  EXPECT_EQ(talk.OnResultAnswered(Sent(), false, false), Next::GoOn) << "it has offered the stage";
  EXPECT_FALSE(talk.TakeLate(9999, kPatience));
  BattleTalk promised = In(State::EndBattle);
  EXPECT_FALSE(promised.TakeLate(99, kPatience)) << "the next stage is on its way";
  promised.OnLineIsAway();
  EXPECT_TRUE(promised.TakeLate(99, kPatience)) << "it may be lost";
}

TEST_F(TalkTest, WhoDoesntWantAChapterIsCalledBackByHimselfOrHisCaptainOnly) {
  BattleTalk talk;
  talk.DontWant(kChapter);
  EXPECT_EQ(talk.OnStage(kChapter, 2, false), Next::Nothing);
  EXPECT_EQ(BattleTalk(talk).OnStage(kChapter + 1, 1, false), Next::Begin);
  EXPECT_EQ(BattleTalk(talk).OnStage(kChapter, 1, true), Next::Begin);
  BattleTalk later = talk;
  later.LogOut();
  EXPECT_EQ(later.OnStage(kChapter, 1, false), Next::Begin) << "whoever plays next";
  talk.Ask(kChapter);
  EXPECT_EQ(talk.OnStage(kChapter, 1, false), Next::Begin);
}

TEST_F(TalkTest, OnlyABattleThatTheServerGrantsEndsWhatWasBefore) {
  for (const bool isAccepted : {false, true}) {
    SCOPED_TRACE(isAccepted);
    BattleTalk talk = In(State::GivenUp);
    talk.Leave();
    talk.Ask(kChapter);
    EXPECT_FALSE(talk.TakeLate(99, 5)) << "the server may have begun it";
    BattleTalk silent = talk;
    silent.OnAskUnanswered();
    EXPECT_TRUE(silent.TakeLate(99, 5));
    talk.OnAskAnswered(kChapter, isAccepted);
    EXPECT_EQ(static_cast<bool>(talk.TakeLate(99, 5)), !isAccepted);
    EXPECT_EQ(talk.OnStage(kChapter, 2, false), isAccepted ? Next::Begin : Next::Nothing);
  }
}

TEST_F(TalkTest, AResultThatIsNeverAcceptedIsDropped) {
  BattleTalk talk = In(State::WaitFinStage);
  talk.Leave();
  talk.LogOut();
  int32_t told = 0;
  while (talk.OnUnfinished(Level(), false) == Next::Nothing && told < 9) told += talk.TakeLate(0, 5) ? 1 : 0;
  EXPECT_EQ(told, 3) << "he has played on another device";
  EXPECT_FALSE(talk.IsAwaitingResult());
}

TEST_F(TalkTest, ARequestBelongsToTheRoleThatSentIt) {
  BattleTalk talk = In(State::WaitFinStage);
  const Ref<net::CSPkg> result = talk.TakeLate(9, 5);
  ASSERT_TRUE(result);
  talk.Leave();
  talk.LogOut();
  Become(2);
  talk.Ask(kChapter);
  EXPECT_FALSE(talk.TakeLate(99, 5)) << "before his first battle begins";
  talk.OnStage(kChapter, 1, false);
  talk.BeginStage();
  talk.Leave();
  talk.LogOut();
  Become(1);
  EXPECT_EQ(talk.TakeLate(99, 5), result);
}

TEST_F(TalkTest, AfterANewLoginTheResultIsSettledBeforeHeIsAsked) {
  const struct {
    const char* name;
    State left;
    int32_t offered;  // the stage that the server has
    bool isAccepted, isOver;
    Next next;
  } kCases[] = {
      {"it was the last stage", State::WaitFinStage, 1, true, true, Next::Nothing},
      {"there are more", State::WaitFinStage, 1, true, false, Next::OfferAtHome},
      {"it is refused", State::WaitFinStage, 1, false, false, Next::OfferAtHome},
      {"he had given up", State::GivenUp, 1, true, false, Next::OfferAtHome},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    BattleTalk talk = In(each.left);
    talk.Leave();
    talk.LogOut();
    talk.OnOffered(kChapter);  // a server may also offer it before it has told who is playing
    EXPECT_EQ(talk.OnUnfinished(Level(), false), Next::Nothing);
    EXPECT_FALSE(talk.AskHim());
    EXPECT_TRUE(talk.TakeLate(0, 5)) << "at once";
    EXPECT_EQ(talk.OnResultAnswered(Sent(), each.isAccepted, each.isOver), each.next);
    if (each.isOver) talk.OnChapterOver(kChapter);
    EXPECT_EQ(talk.AskHim(), !each.isOver);
  }
  BattleTalk elsewhere = In(State::WaitFinStage);
  elsewhere.Leave();
  elsewhere.LogOut();
  EXPECT_EQ(elsewhere.OnUnfinished(Level(2), false), Next::OfferAtHome) << "he has played on another device";
  EXPECT_FALSE(elsewhere.TakeLate(99, 5));
  BattleTalk between = In(State::WaitGoNext);
  between.Leave();
  between.LogOut();
  EXPECT_FALSE(between.TakeLate(99, 5)) << "he is asked before the next stage begins";
  EXPECT_EQ(between.OnUnfinished(Level(), false), Next::OfferAtHome);
}

TEST_F(TalkTest, AtHomeHeIsAskedWhetherHeGoesOn) {
  const struct {
    const char* phase;
    void (*lead)(BattleTalk& talk);
    Next offered;
    Next noBattle;
    bool isAsked;
  } kCases[] = {
      {"nothing is left", [](BattleTalk&) {}, Next::OfferAtHome, Next::Nothing, false},
      {"offered", [](BattleTalk& talk) { talk.OnOffered(kChapter); }, Next::OfferAtHome, Next::Nothing, true},
      {"asked", [](BattleTalk& talk) { talk.OnOffered(kChapter), talk.AskHim(); }, Next::Nothing,
       Next::AskWhatIsLeft, false},
      {"he has agreed", [](BattleTalk& talk) { talk.OnOffered(kChapter), talk.AskHim(), talk.AcceptOffer(); },
       Next::OfferAtHome, Next::AskWhatIsLeft, false},
      {"a battle has begun", [](BattleTalk& talk) { talk.OnOffered(kChapter), talk.EndOffer(); },
       Next::OfferAtHome, Next::Nothing, false},
      {"he has left", [](BattleTalk& talk) { talk.OnOffered(kChapter), talk.LogOut(); }, Next::OfferAtHome,
       Next::Nothing, false},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.phase);
    BattleTalk talk;
    each.lead(talk);
    EXPECT_EQ(BattleTalk(talk).OnOffered(kChapter), each.offered);
    EXPECT_EQ(BattleTalk(talk).OnNoBattle(talk.CurOffer()), each.noBattle);
    EXPECT_EQ(talk.AskHim(), each.isAsked);
  }
}

// The server may only be busy, or have opened the stage for a line that broke.
TEST_F(TalkTest, WhoseNextStageIsRefusedGoesOnWithItFromHome) {
  BattleTalk talk = In(State::WaitGoNext);
  EXPECT_EQ(talk.OnNextStageAnswered(Sent(), false), Next::GoHome);
  talk.Leave();
  EXPECT_EQ(talk.OnNoBattle(talk.CurOffer()), Next::AskWhatIsLeft);
  EXPECT_EQ(talk.OnAskedWhatIsLeft(talk.CurOffer(), true), Next::OfferAtHome);
  EXPECT_TRUE(talk.AskHim());
}

TEST_F(TalkTest, ALateAnswerToAnEarlierOfferIsOldNews) {
  BattleTalk talk;
  const auto agree = [&] {
    talk.AskHim();
    talk.AcceptOffer();
    return talk.CurOffer();
  };
  talk.OnOffered(kChapter);
  const uint32_t first = agree();
  talk.OnOffered(kChapter);  // offered again, because the line has broken
  const uint32_t second = agree();
  EXPECT_EQ(talk.OnNoBattle(first), Next::Nothing);
  EXPECT_EQ(talk.OnNoBattle(second), Next::AskWhatIsLeft);

  const uint32_t asked = talk.CurOffer();
  EXPECT_EQ(BattleTalk(talk).OnAskedWhatIsLeft(asked, true), Next::OfferAtHome);
  EXPECT_EQ(BattleTalk(talk).OnAskedWhatIsLeft(asked, false), Next::Nothing);
  BattleTalk inBattle = talk;
  inBattle.BeginStage();
  EXPECT_EQ(inBattle.OnAskedWhatIsLeft(asked, true), Next::Nothing);
  talk.LogOut();
  EXPECT_EQ(talk.OnAskedWhatIsLeft(asked, true), Next::Nothing);
}

// The line breaks after the server's yes, and before it tells how the chapter has ended.
TEST_F(TalkTest, APromisedResultIsAskedForUntilItIsThere) {
  const auto promise = [](BattleTalk& talk) { return talk.OnResultAnswered(Sent(), true, true); };
  const struct {
    const char* name;
    State state;
    bool isHome;
    Next inTheEnd;  // when the server doesn't know the result any more
  } kCases[] = {
      {"he sees the stage", State::WaitFinStage, false, Next::SayItIsOver},
      {"he has given up", State::GivenUp, false, Next::SayItIsOver},
      {"he is at home", State::GivenUp, true, Next::Nothing},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    BattleTalk talk = In(each.state);
    if (each.isHome) talk.Leave();
    EXPECT_EQ(promise(talk), Next::Nothing);
    EXPECT_FALSE(talk.TakeLate(9, 5)) << "it is on its way";
    talk.OnLineIsAway();
    EXPECT_TRUE(talk.TakeLate(9, 5));
    for (const bool isAlone : {true, false}) {
      EXPECT_EQ(talk.OnStatus(net::BattleStatus::BATTLE_STATUS_FREE, isAlone, isAlone), Next::Nothing);
    }
    EXPECT_TRUE(talk.TakeLate(99, 5)) << "the server has said only that he isn't in a battle";

    BattleTalk refused = talk, silent = talk;
    EXPECT_EQ(refused.OnResultAnswered(Sent(), false, false), each.inTheEnd);
    EXPECT_FALSE(refused.IsAwaiting());
    int32_t promises = 1;
    while (silent.TakeLate(999 * promises, 5) && ++promises < 9)
      EXPECT_EQ(promise(silent), promises < 4 ? Next::Nothing : each.inTheEnd);
    EXPECT_EQ(promises, 4);

    EXPECT_TRUE(talk.OnChapterOver(kChapter));
    EXPECT_FALSE(talk.TakeLate(999, 5));
  }
}

TEST_F(TalkTest, AResultIsReadOnce) {
  const auto fight = [](BattleTalk& talk) {
    talk.Ask(kChapter);
    talk.OnStage(kChapter, 1, false);
    talk.BeginStage();
    talk.OnStageLoaded();
  };
  BattleTalk talk = In(State::WaitFinStage);
  talk.OnResultAnswered(Sent(), true, true);
  EXPECT_TRUE(talk.OnChapterOver(kChapter, "30 damage"));
  EXPECT_FALSE(talk.OnChapterOver(kChapter, "30 damage"));
  talk.Leave();
  EXPECT_FALSE(talk.OnChapterOver(kChapter)) << "also at home";
  fight(talk);
  EXPECT_TRUE(BattleTalk(talk).OnChapterOver(kChapter, "30 damage")) << "nobody has asked for the first one twice";
  talk.OnLineIsAway();
  EXPECT_TRUE(BattleTalk(talk).OnChapterOver(kChapter, "40 damage")) << "the server ends this one";
  talk.OnResultTold(Sent(), 0);
  EXPECT_FALSE(talk.OnChapterOver(kChapter, "30 damage")) << "the same chapter once more";
  EXPECT_EQ(talk.CurState(), State::WaitFinStage);
  EXPECT_TRUE(BattleTalk(talk).OnChapterOver(kChapter, "30 damage")) << "no copy is left";
  talk.OnResultAnswered(Sent(), true, true);
  EXPECT_TRUE(talk.TakeLate(9, 5)) << "or it was the new one, told before its yes";
  EXPECT_TRUE(talk.OnChapterOver(kChapter, "30 damage")) << "it went like the first";
  fight(talk);
  EXPECT_TRUE(talk.OnChapterOver(kChapter, "30 damage")) << "so did this one, and each has been told";
  talk.Leave();
  talk.LogOut();
  Become(2);
  EXPECT_TRUE(talk.OnChapterOver(kChapter, "30 damage")) << "that of somebody else";
}

// The answer to the payment is lost, and the player logs in again.
TEST_F(TalkTest, WhatHePaysForIsKeptUntilHeGoesOn) {
  using Payments = BattlePayments;
  constexpr Payments::Purchase kRevival{Payments::Paid::Revival, kChapter, 1};
  for (const bool isPaid : {true, false}) {
    SCOPED_TRACE(isPaid);
    BattleTalk talk = In(State::InBattle);
    Payments& payments = talk.Payments();
    const Payments::Purse purse{[] { return 100; }, 30};
    const auto payment = payments.Begin(kRevival, purse, nullptr);
    EXPECT_FALSE(payments.Begin(kRevival, purse, nullptr)) << "for one thing at a time";
    EXPECT_FALSE(payments.TakeUnsure(0)) << "the answer may come";
    talk.Leave();
    talk.LogOut();
    payments.Doubt();
    Become(2);
    EXPECT_FALSE(talk.Payments().TakeUnsure(0)) << "somebody else";
    EXPECT_TRUE(talk.Payments().Begin(kRevival, purse, nullptr));
    Become(1);
    EXPECT_EQ(payments.TakeUnsure(0), payment);
    if (isPaid) payments.OnPaid(payment->Bought);
    payments.End(payment, isPaid);
    EXPECT_FALSE(payments.IsDue(kRevival)) << "he is at home";
    talk.GoOn();
    EXPECT_EQ(payments.IsDue(kRevival), isPaid);
    payments.Forget();
    EXPECT_FALSE(payments.IsDue(kRevival));
  }
}

// The first answer was so late that the player has paid once more.
TEST_F(TalkTest, ALateYesCounts) {
  constexpr BattlePayments::Purchase kRevival{BattlePayments::Paid::Revival, kChapter, 1};
  BattlePayments payments;
  const auto pay = [&](uint32_t request) {
    payments.Begin(kRevival, {[] { return 100; }, 30}, nullptr)->Request = request;
  };
  pay(1);
  payments.End(payments.TakeUnsure(std::numeric_limits<double>::infinity()), false);
  pay(2);
  for (const uint32_t request : {1u, 2u, 2u}) {
    if (const auto answered = payments.TakeAnswered(request)) payments.OnPaid(answered->Bought);
  }
  const auto next = [&](int32_t count) { return BattlePayments::Purchase{kRevival.What, kChapter, count}; };
  EXPECT_TRUE(payments.IsDue(next(2))) << "the next one is free";
  EXPECT_FALSE(payments.IsDue(next(3)));
  payments.Forget();
  pay(3);
  payments.Forget();
  EXPECT_FALSE(payments.TakeUnsure(std::numeric_limits<double>::infinity())) << "that battle is over";
}

TEST_F(TalkTest, WhatHeIsGivenDoesntHideWhatHeHasSpent) {
  const struct {
    const char* name;
    std::vector<uint32_t> told;  // what he owns, one message after another
    bool hasSpent;
  } kCases[] = {
      {"he has paid", {70}, true},
      {"he hasn't", {100}, false},
      {"he has paid, and gets more", {70, 500}, true},
      {"he gets more, and has paid", {500, 470}, true},
      {"he only gets more", {500}, false},
      {"old values are told again", {10, 100}, false},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(each.name);
    BattlePayments payments;
    uint32_t owned = 100;
    const auto payment = payments.Begin({}, {[&] { return owned; }, 30}, nullptr);
    for (const uint32_t value : each.told) {
      owned = value;
      payments.LookIntoPurse();
    }
    EXPECT_EQ(payment->HasSpent(), each.hasSpent);
  }
}
}  // namespace
