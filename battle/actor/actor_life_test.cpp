/*
 * Plays small battles in a TestWorld to check the life of actors: their states, ids, death and
 * revival, their components, and how hit points and attributes are counted. Time passes only
 * through Frames and Seconds, so a test can name the exact frame in which something has to happen.
 * Reports are collected by the world and compared as text.
 */
#include <gtest/gtest.h>

#include <array>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Wish = ActorStateEvent;

TEST(ActorStates, OnlyChangeWhereTheTableSaysSo) {
  // The wishes are sent in turn to an actor that starts idle. For example, Stun, Die, Finish_Stun
  // ends in Die: the stunned actor may die, but a dead one doesn't know the end of a stun.
  struct Case {
    std::vector<Wish> wishes;
    ActorStateID expected;
  };
  const Case cases[] = {
      {{Wish::Actor_Move}, ActorStateID::Move},
      {{Wish::Actor_Move, Wish::Actor_EnterAppear}, ActorStateID::Move},
      {{Wish::Actor_Move, Wish::Actor_Skill_Cast, Wish::Actor_Move}, ActorStateID::Move},
      {{Wish::Actor_Skill_Cast, Wish::Actor_Finish_Cast}, ActorStateID::Idle},
      {{Wish::Actor_EnterAppear, Wish::Actor_Die}, ActorStateID::Appear},
      {{Wish::Actor_Enter_Stun, Wish::Actor_Move}, ActorStateID::Stun},
      {{Wish::Actor_Enter_Stun, Wish::Actor_Die, Wish::Actor_Finish_Stun}, ActorStateID::Die},
      {{Wish::Actor_Die, Wish::Actor_Relive}, ActorStateID::Idle},
      {{Wish::Actor_Enter_Freeze}, ActorStateID::Idle},
  };
  TestWorld world;
  for (const Case& each : cases) {
    // Each case needs a monster of its own, since the state left by the case before would change
    // the result.
    ActorEntity& actor = world.Monster();
    for (Wish wish : each.wishes) actor.SendStateEvent(wish);
    EXPECT_EQ(actor.CurrState(), each.expected) << &each - cases;
  }
}

TEST(ActorStates, EndByThemselves) {
  TestWorld world;
  ActorEntity& actor = world.Monster();
  actor.SendStateEvent(Wish::Actor_EnterAppear);
  // Appearing lasts a tenth of a second, which is three frames at 30 frames a second. The test
  // looks after two and after four, so it doesn't depend on rounding in the third.
  world.Frames(2);
  EXPECT_EQ(actor.CurrState(), ActorStateID::Appear);
  world.Frames(2);
  EXPECT_EQ(actor.CurrState(), ActorStateID::Idle);
  actor.SendStateEvent(Wish::Actor_Skill_Cast);
  // The limit of 20 seconds is 600 frames. Nothing finishes this cast, so ActorSM has to end it
  // and report it.
  world.Frames(599);
  EXPECT_EQ(actor.CurrState(), ActorStateID::Skill);
  world.Frames(1);
  EXPECT_EQ(actor.CurrState(), ActorStateID::Idle);
  EXPECT_EQ(world.Reported(), "skill state timeout ,maybe bug now....\n");
}

TEST(Actors, GetTheirIdsByTheRule) {
  TestWorld world;
  ActorEntityMgr& actors = *world.Context().actorMgr;
  // An id of 0 asks for the next free one; any other number is a wish for that id.
  const auto create = [&](uint32_t id) {
    return actors.CreateActorEntity(ActorEntityCreateData::CreateAoShuData(world.Player()), id)->ActorID;
  };
  EXPECT_EQ(create(20), 20u);
  EXPECT_EQ(create(0), 22u) << "one id is left out behind one that was asked for";
  EXPECT_EQ(create(0), 23u);
  // The wish for 20 can't be met, so the counter goes on from 23 to 24. The caller has to read the
  // id from the actor instead of relying on the one it asked for.
  EXPECT_EQ(create(20), 24u) << "an id that is taken gives way to a new one";
  EXPECT_EQ(world.Reported(), "actor id 20 is taken, 24 is used\n");
}

TEST(Actors, ADeadOneGoesAfterItsCorpseTime) {
  TestWorld world;
  ActorEntity& monster = world.Monster();
  const ActorRef target = monster;
  // One second, so the corpse stays for 29 frames and is gone after the 30th.
  monster.ConfigData.m_diedDestroyTime = 1;
  monster.Data->SetHP(40, false);
  // The event alone is enough to die. The 40 hit points stay, which lets the test recognise them
  // in the remains below.
  monster.SendStateEvent(Wish::Actor_Die);
  world.Frames(29);
  EXPECT_TRUE(target);
  world.Frames(1);
  EXPECT_FALSE(target);
  EXPECT_EQ(target, ActorRef()) << "whoever is gone equals nobody";
  EXPECT_EQ(target.Remains()->Data->Hp(), 40) << "and can still be read";
  EXPECT_THROW(target->Position(), GameError);
  EXPECT_TRUE(world.Context().actorMgr->GetAllActorsBySide(ActorEntitySide::SideDef).Empty());
}

TEST(Actors, AHeroStaysAndComesBack) {
  TestWorld world;
  PlayerEntity& hero = world.Hero({.Hp = 50});
  world.Player().AutoReliveNum = 1;
  hero.Data->SetHP(0, false);
  EXPECT_EQ(hero.Data->Hp(), 50) << "the automatic revival comes at once";
  EXPECT_EQ(world.Player().AutoReliveNum, 0);

  // The one automatic revival is used up, so this death lasts until OnRelive is called.
  world.Player().MaxReliveNum = 1;
  hero.Data->SetHP(0, false);
  // Harmless if the hero is dead already: the state Die has no transition for this event.
  hero.SendStateEvent(Wish::Actor_Die);
  EXPECT_TRUE(world.Player().IsDied());
  world.Seconds(5);
  ASSERT_FALSE(hero.IsDestroyed());
  world.Player().OnRelive();
  EXPECT_EQ(hero.CurrState(), ActorStateID::Idle);
  EXPECT_EQ(hero.Data->Hp(), 50);
}

TEST(Actors, OnlyThoseWhoAreNamedMayBeKept) {
  TestWorld world;
  const uint32_t hero = world.Hero().ActorID;
  // The comma makes two monsters and takes the id of the second. The one to keep thus stands
  // between two that have to go.
  const uint32_t kept = (world.Monster(), world.Monster().ActorID);
  world.Monster();
  world.Player().OnlyKeepActors(std::array{hero, kept});
  const OrderedList<ActorEntity*>& left = world.Context().actorMgr->GetAllActors();
  ASSERT_EQ(left.Count(), 2);
  EXPECT_TRUE(left[0]->ActorID == hero && left[1]->ActorID == kept);
}

// Writes down when its functions are called.
class Diary : public ActorEntityCmpt {
 public:
  using ActorEntityCmpt::ActorEntityCmpt;
  // Shared by all diaries of a thread, so that the order between several actors can be seen. A
  // test has to clear it before it starts to count.
  static inline thread_local std::string s_text;

 protected:
  void Awake() override { s_text += "awake "; }
  void Start() override { s_text += "start "; }
  void FixedUpdate(FP) override { s_text += "frame "; }
  void OnDestroy() override { s_text += "end "; }
};

TEST(Actors, ComponentsLiveOnce) {
  TestWorld world;
  ActorEntity& actor = world.Monster();
  Diary::s_text.clear();
  EXPECT_EQ(actor.AddCmpt<Diary>(), actor.AddCmpt<Diary>());
  world.Frames(2);
  world.Context().actorMgr->DestroyActor(actor);
  // The second call finds the actor destroyed and returns false, and "end" is written only once.
  EXPECT_FALSE(world.Context().actorMgr->DestroyActor(actor));
  EXPECT_EQ(Diary::s_text, "awake start frame frame end ");
  EXPECT_EQ(actor.AddCmpt<Diary>(), nullptr);
  EXPECT_NE(world.Reported().find("Actor is destoryed, cant add component"), std::string::npos);
}

TEST(Actors, OneMadeInAFramePlaysInIt) {
  TestWorld world;
  ActorEntity& first = world.Monster();
  first.AddCmpt<Diary>();
  // Cleared after the first diary awoke, so the "awake" in the result belongs to the second one.
  Diary::s_text.clear();
  world.Context().timerMgr->CreateOnceTimer("", 0,
                                            TimerAction::Fn(&world, [&] { world.Monster().AddCmpt<Diary>(); }));
  world.Frames(1);
  // The timer runs before the actors do: the new diary awakes, then the first one starts and plays
  // its frame, and then the new one does the same.
  EXPECT_EQ(Diary::s_text, "awake start frame start frame ");
}

TEST(ActorHitPoints, AreCountedOverAllBars) {
  TestWorld world;
  ActorAttrData attributes;
  attributes.HpCount = 3;
  attributes.Hp = 100;
  ActorData& data = *world.Monster(attributes).Data;
  EXPECT_EQ(data.HpPercent(), FP(1));
  data.SetHpCount(2);
  // The present bar counts among the two that are left: one full bar of 100 and 50 of the other
  // are 150 out of 300.
  data.SetHP(50, false);
  EXPECT_LT(FP::Abs(data.HpPercent() - FP::Half), FP::EN5);
  data.SetHP(500, false);
  EXPECT_EQ(data.Hp(), 100);
  data.SetMP(500);
  EXPECT_EQ(data.MP(), 100);
  data.SetMP(-3);
  EXPECT_EQ(data.MP(), 0);
}

TEST(ActorAttributes, RuntimeSharesCountOnTopOfBaseOnes) {
  TestWorld world;
  ActorData& data = *world.Monster({.Atk = 100}).Data;
  data.RegAttrImpact().AddAttrImpact(ActorAttrDataType::Atk, ActorAttrAddType::SUM_PERCENT_VAL, FP::Half);
  ActorAttrImpactMgr buffs;
  data.RegRuntimgAttrImpact(buffs);
  buffs.AddAttrImpact(ActorAttrDataType::Atk, ActorAttrAddType::SUM_PERCENT_VAL, FP::Half);
  buffs.SetDirty();
  // The base share makes 150 of 100, and the runtime share takes its half from that: 225. If both
  // were added up first, it would be 200.
  EXPECT_EQ(data.AttrData().Atk, 225);
  data.UnRegRuntimeAttrImpact(buffs);
  EXPECT_EQ(data.AttrData().Atk, 225) << "until the next refresh";
  data.RefreshAttr();
  EXPECT_EQ(data.AttrData().Atk, 150);
}

}  // namespace
}  // namespace BattleCore
