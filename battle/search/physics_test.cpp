/*
 * Tests contact on the ground at two levels. The GroundShapes tests call the shape functions with
 * bare coordinates, while the Physics tests place monsters in a world and search for them through
 * ActorPhysics. There, Found turns the result into indexes into `monsters`, in the order the
 * search gave. Many distances are chosen just inside or outside a limit, so small changes to sizes
 * or positions can turn a result around.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_entity_mgr.h"
#include "battle/display/trigger.h"
#include "battle/search/actor_physics.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

constexpr FP kHalf = FP::Half;

TEST(GroundShapes, LinesMeetAtTheirEndsButNotWhenTheyAreParallel) {
  EXPECT_TRUE(IsLineIntersection({0, 0}, {2, 0}, {2, 0}, {2, 2}));
  EXPECT_FALSE(IsLineIntersection({0, 0}, {2, 0}, {1, 0}, {3, 0})) << "one on the other";
  // The lines would cross at x = 3, which is 1.5 times the length of the first one.
  EXPECT_FALSE(IsLineIntersection({0, 0}, {2, 0}, {3, -1}, {3, 1}));
}

// The circle has radius 1 around the origin. The last line ends at x = -1, while the point where
// it would graze the circle is at x = 0.
TEST(GroundShapes, ALineTouchesACircle) {
  const struct {
    TSVector2 from, to;
    bool touches;
  } kCases[] = {
      {{-3, 1}, {3, 1}, true},  // grazes the circle
      {{-3, 1 + FP::EN2}, {3, 1 + FP::EN2}, false},
      {{2, 0}, {5, 0}, false},  // runs away from the circle
      {{0, 0}, {0, 0}, true},   // no length, but inside
      {{2, 0}, {2, 0}, false},
      {{-3, 1}, {-1, 1}, false},  // would graze the circle further on
  };
  for (const auto& [from, to, touches] : kCases) {
    EXPECT_EQ(CheckLineOverlapCircle(from, to, {0, 0}, 1), touches) << from.ToString() << to.ToString();
  }
}

TEST(GroundShapes, EdgesOfBoxesAreOutside) {
  EXPECT_FALSE(IsPosInAABBBox({1, 0}, {-1, -1}, {1, 1}));
  // The box reaches from -2 to 2 along x and from -1 to 1 across.
  const BoxVer box = MakeBoxVer({}, 2, 4, TSVector::right);
  EXPECT_TRUE(IsPosInBox({FP(19) / 10, 0}, box)) << "the length runs along the direction";
  EXPECT_FALSE(IsPosInBox({0, FP(11) / 10}, box));
  EXPECT_TRUE(CheckBoxOverlapCircle(box, {3, 0}, 1 + FP::EN2));
  // The bounds still overlap here, as the circle reaches down to 1.99 and 0.99. The corner (2, 1)
  // is about 1.41 away, though, more than the radius of 1.01.
  EXPECT_FALSE(CheckBoxOverlapCircle(box, {3, 2}, 1 + FP::EN2)) << "past the corner";
}

// Monsters of radius and height one half: the middle of the body lies a quarter above the feet.
class Physics : public testing::Test {
 protected:
  TestWorld world;
  OrderedList<ActorEntity*> found;
  std::vector<ActorEntity*> monsters;

  // Takes the places where the middles of the bodies should be and sets the feet a quarter back
  // along z.
  void Monsters(std::initializer_list<TSVector> places) {
    for (TSVector place : places)
      monsters.push_back(&world.Monster({}, place - TSVector(0, 0, FP::Half * FP::Half)));
  }
  std::string Found() {
    std::string text;
    for (const ActorEntity* actor : found) {
      text += std::to_string(std::find(monsters.begin(), monsters.end(), actor) - monsters.begin());
    }
    return text;
  }
  ActorPhysics& Search() { return world.Context().actorMgr->Physics(); }
};

constexpr auto kEnemy = SkillDispTargetType::SkillTargetEnemy;

TEST_F(Physics, FindsInTheOrderOfCreationAndLeavesOutTheDead) {
  Monsters({{3, 0, 0}, {0, 0, 0}, {2, 0, 0}, {1, 0, 0}});
  monsters[2]->SendStateEvent(ActorStateEvent::Actor_Die);
  // The reach is 2.5 plus the monster's 0.5, exactly the 3 to monster 0. It comes first although
  // it is the farthest.
  Search().SphereOverlapActor({}, 2 + kHalf, found, {ActorEntitySide::SideAtk, false}, kEnemy);
  EXPECT_EQ(Found(), "013") << "touching counts";
  Search().SphereOverlapActor({}, 9, found, {ActorEntitySide::SidePvp1, false}, kEnemy);
  EXPECT_EQ(Found(), "") << "sides of duels have no enemies here";
}

TEST_F(Physics, FollowsWhoMovesGrowsAndLeaves) {
  Monsters({{0, 0, 0}, {9, 0, 0}});
  const auto near = [&] {
    Search().SphereOverlapActor({}, 1, found, {ActorEntitySide::SideAtk, false}, kEnemy);
    return Found();
  };
  EXPECT_EQ(near(), "0");
  monsters[1]->transform.SetPosition({2, 0, 0});
  EXPECT_EQ(near(), "0");
  // At x = 2 the monster was out of reach, with 1 + 0.5. Three times the size gives it a radius of
  // 1.5, which is enough.
  monsters[1]->SetScale(3);
  EXPECT_EQ(near(), "01");
  world.Context().actorMgr->DestroyActor(*monsters[0]);
  EXPECT_EQ(near(), "1");
}

// Monster 2 is 1.1 off the line. The ray misses its radius of 0.5, but a circle of radius 1
// reaches 1.5. Monster 0 stands at the start and is left out as the caster.
TEST_F(Physics, RaysAndMovingCirclesPassTheirCaster) {
  Monsters({{0, 0, 0}, {2, 0, 0}, {4, 0, 1 + FP::EN1}});
  const auto mates = SkillDispTargetType::SkillTargetMate;
  Search().RaycastActor({}, TSVector::right, 5, found, ActorEntitySide::SideDef, mates, monsters[0]);
  EXPECT_EQ(Found(), "1");
  Search().SphereCastActor({}, 1, TSVector::right, 5, found, ActorEntitySide::SideDef, mates, monsters[0], false);
  EXPECT_EQ(Found(), "12");
}

TEST_F(Physics, ASimpleWorldHasCornersWhereACapsuleIsRound) {
  // The simple box ends at x = 3 and z = 1, only 0.3 from the monster's middle at (2.9, 1.3). The
  // round end sits at (2, 0), about 1.58 away, beyond 1 + 0.5.
  Monsters({{2 + FP::EN1 * 9, 0, 1 + FP::EN1 * 3}});
  for (bool isSimple : {true, false}) {
    Search().SphereCastActor({}, 1, TSVector::right, 2, found, ActorEntitySide::SideAtk, kEnemy, {}, isSimple);
    EXPECT_EQ(Found(), isSimple ? "0" : "");
  }
}

TEST_F(Physics, ASectorLooksAtTheFeet) {
  Monsters({{0, 0, 0}, {2, 0, 0}, {0, 0, 2}, {-2, 0, 0}});
  // The center is moved back to the line of the feet, so monster 0 stands exactly on the tip.
  // Monster 2 is straight to the side, outside the 45 degrees, and monster 3 is behind.
  Search().RangeOverlapActor({0, 0, -kHalf * kHalf}, 3, TSVector::right, 90, found,
                             {ActorEntitySide::SideAtk, false}, kEnemy);
  EXPECT_EQ(Found(), "01") << "whoever stands on the tip is in";
}

TEST_F(Physics, CellsAreRoundForCirclesAndSquareForBoxes) {
  BattleMapGridData corner;
  corner.GridPos = {1, 0, 1};
  const OrderedList<BattleMapGridData*> cells{&corner};
  OrderedList<BattleMapGridData*> hit;
  const TSVector2 size(1, 1);
  // The cell's middle is about 1.41 away, more than 0.8 + 0.5 for a round cell. Its square corner
  // at (0.5, 0.5) is only 0.71 away and would have been hit.
  ActorPhysics::SphereOverlapGrid({}, FP::EN1 * 8, cells, hit, size);
  EXPECT_EQ(hit.Count(), 0);
  // The box reaches 0.6 along both axes, past the cell's corner at 0.5.
  ActorPhysics::BoxOverlapGrid({}, FP::EN1 * 12, FP::EN1 * 12, TSVector::forward, cells, hit, size);
  EXPECT_EQ(hit.Count(), 1);
}

}  // namespace
}  // namespace BattleCore
