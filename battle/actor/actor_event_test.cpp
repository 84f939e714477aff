/*
 * Checks in which order an actor's events reach their listeners, and what happens when a listener
 * joins or leaves while an event is being sent. Four listeners write their letters into one shared
 * string, so the string shows both who heard an event and in which order. Through `act`, a
 * listener changes the list from inside its own call.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_entity.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {
namespace {

// Writes its name into `heard` when it is called, and then calls `act`.
struct Listener {
  std::string& heard;
  char name;
  std::function<void()> act = [] {};

  void OnOne(int32_t) { Hear(); }
  void OnThree(ActorRef, uint32_t, int32_t) { Hear(); }
  void Hear() {
    heard += name;
    act();
  }
};

class ActorEvents : public testing::Test, Reporter {
 protected:
  void Report(ReportLevel, const std::string& text) override { reported += text + "\n"; }
  void ReportException(const std::string&, const std::string&) override {}

  std::string reported, heard;
  BattleContext context{30, 1, this};
  ActorEntityEventDispatcher dispatcher{context};
  ActorEvent<int32_t>& one = dispatcher.ActorBuffRmv;
  ActorEvent<ActorRef, uint32_t, int32_t>& three = dispatcher.KillEntity;
  Listener a{heard, 'a'}, b{heard, 'b'}, c{heard, 'c'}, d{heard, 'd'};

  // Clears the string first, so that the result covers this one sending. A listener that sends
  // again from inside has to call one.Send itself, or the letters heard so far would be lost.
  std::string SendOne() {
    heard.clear();
    one.Send(7);
    return heard;
  }
};

TEST_F(ActorEvents, ReachListenersInTheOrderOfRegistration) {
  EXPECT_EQ(SendOne(), "");
  for (Listener* each : {&a, &b, &c, &d}) one.Add<&Listener::OnOne>(each);
  EXPECT_EQ(SendOne(), "abcd");
  one.Remove<&Listener::OnOne>(&b);
  EXPECT_EQ(SendOne(), "acd") << "one that leaves keeps the order";
  // Of a, c, d the first goes and d moves into its place, which gives d, c. Remove closed the gap
  // instead.
  dispatcher.RemoveAllListenerByOwner(&a);
  EXPECT_EQ(SendOne(), "dc") << "an owner's place goes to the last one";
}

TEST_F(ActorEvents, WhoComesWhileItIsToldHearsTheNextOne) {
  a.act = [&] { one.Add<&Listener::OnOne>(&b); };
  one.Add<&Listener::OnOne>(&a);
  EXPECT_EQ(SendOne(), "a");
  a.act = [] {};
  EXPECT_EQ(SendOne(), "ab");
}

TEST_F(ActorEvents, WhoLeavesWhileItIsToldStillHearsItExceptForThreeValues) {
  a.act = [&] {
    one.Remove<&Listener::OnOne>(&b);
    three.Remove<&Listener::OnThree>(&b);
  };
  for (Listener* each : {&a, &b, &c, &d}) {
    one.Add<&Listener::OnOne>(each);
    three.Add<&Listener::OnThree>(each);
  }
  EXPECT_EQ(SendOne(), "abcd");
  a.act = [] {};
  EXPECT_EQ(SendOne(), "adc") << "the last one took the place that became free";

  one.Add<&Listener::OnOne>(&b);
  // b has left this list already, so it now stands at the end: a, c, d, b.
  three.Add<&Listener::OnThree>(&b);
  a.act = [&] { three.Remove<&Listener::OnThree>(&b); };
  heard.clear();
  three.Send({}, 0, 0);
  EXPECT_EQ(heard, "acd");
}

TEST_F(ActorEvents, OneThatLeavesAndComesBackMeanwhileKeepsItsPlace) {
  a.act = [&] {
    // b's entry outlasts the removal until the sending ends. Adding b again revives that entry, so
    // b neither moves to the end nor is called twice.
    one.Remove<&Listener::OnOne>(&b);
    one.Add<&Listener::OnOne>(&b);
  };
  for (Listener* each : {&a, &b, &c}) one.Add<&Listener::OnOne>(each);
  EXPECT_EQ(SendOne(), "abc");
  EXPECT_EQ(reported, "AddEvent hashId deleted, repeat add: ActorBuffRmv\n");
  a.act = [] {};
  one.Add<&Listener::OnOne>(&c);
  EXPECT_EQ(SendOne(), "abc") << "nobody hears anything twice";
}

TEST_F(ActorEvents, PlacesAreFilledOnlyWhenTheOutermostTellingEnds) {
  int depth = 0;
  a.act = [&] {
    if (++depth == 1) {
      one.Remove<&Listener::OnOne>(&b);
      // The inner sending adds "abcd" behind the first a, then the outer one goes on with "bcd".
      one.Send(7);
    }
  };
  for (Listener* each : {&a, &b, &c, &d}) one.Add<&Listener::OnOne>(each);
  EXPECT_EQ(SendOne(), "aabcdbcd");
  EXPECT_EQ(SendOne(), "adc");
}

}  // namespace
}  // namespace BattleCore
