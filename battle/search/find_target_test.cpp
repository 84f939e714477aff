/*
 * Runs target searches in a small world and checks who is found, in what order and with how many
 * random draws. The fixture places a hero and four monsters, and its Search turns a result into a
 * string of indexes into `monsters`, so "12" means the one at depth 2, then the one at depth 4.
 * Most tests change `param` and go through Search; the last one calls the finders for single
 * actors directly.
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/config/buff.h"
#include "battle/config/monster.h"
#include "battle/search/find_target_helper.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

using Find = SkillDispFindTargetType;
using Sort = FindNearSortType;

// Enemies at these depths before the hero, who stands at the origin, 0 to 3. The last one is a boss.
class Targets : public testing::Test {
 protected:
  TestWorld world;
  ActorEntity* hero = nullptr;
  std::vector<ActorEntity*> monsters;
  SearchTargetParam param;

  // The monsters are created out of depth order, so a result in order of creation can't pass for a
  // sorted one. Their hit points are 106, 102, 104 and 108, which rise with depth. The one at
  // depth 8 uses the row with MonsterID 3 and so becomes the boss.
  void SetUp() override {
    world.Row<MonsterCfg>([](auto& row) {
      row.MonsterID = 3;
      row.Type = MonsterType::Boss;
    });
    hero = &world.Hero();
    hero->WeaponSkillId = 7;
    hero->transform.SetPosition({});
    const int32_t depths[] = {6, 2, 4, 8};
    for (int32_t depth : depths) {
      monsters.push_back(&world.Monster({.Hp = 100 + depth}, {0, 0, depth}, depth == 8 ? 3 : 1));
    }
    param = {};
    param.m_distance = 100;
    param.m_sortType = Sort::SortByEuclideanDis;
  }
  // The numbers of the found monsters, in order.
  std::string Search(int32_t count, ActorEntity* caster = nullptr) {
    OrderedList<ActorEntity*> result;
    // Reads the count before the search, so that the caller's next call to Draws tells only what
    // this search drew.
    world.Draws();
    world.Context().actorMgr->FindTarget().FindTargetBySeleEnemyParam(
        {.caster = caster ? *caster : *hero, .centerPos = {}, .param = param, .skillId = 9, .searchCount = count},
        result);
    std::string text;
    for (ActorEntity* actor : result) {
      const auto place = std::find(monsters.begin(), monsters.end(), actor);
      text += place == monsters.end() ? "?" : std::to_string(place - monsters.begin());
    }
    return text;
  }
};

TEST_F(Targets, ComeInTheOrderThatWasAskedFor) {
  struct Case {
    const char* name;
    std::function<void(SearchTargetParam&)> set;
    int32_t count;
    const char* expected;
  };
  // Two results need a closer look. Within a distance of 5 there are only monsters 1 and 2, so
  // filling five places repeats them as 12121. With boss priority, monster 3 takes the first
  // place, and the other four go to the nearest, 1203, where it turns up again.
  const Case cases[] = {
      {"the nearest", [](auto&) {}, 2, "12"},
      {"all", [](auto&) {}, 9, "1203"},
      {"in reach", [](auto& p) { p.m_distance = 5; }, 9, "12"},
      {"over the screen", [](auto& p) { p.m_selectRangeType = SkillElemRuleSelectRangeType::SrceenRange; }, 9, ""},
      {"by depth", [](auto& p) { p.m_sortType = Sort::SortByZ, p.m_maxDis = 0; }, 3, "120"},
      {"the weakest", [](auto& p) { p.m_targetSelectType = Find::MinHp; }, 2, "12"},
      {"the strongest", [](auto& p) { p.m_targetSelectType = Find::MaxHp; }, 2, "30"},
      {"again from the start", [](auto& p) { p.m_distance = 5, p.m_fillTarget = 1; }, 5, "12121"},
      {"bosses first, and once more", [](auto& p) { p.m_bossPriority = 1; }, 5, "31203"},
      {"a hero looks over the screen", [](auto& p) { p.m_targetSelectType = Find::FindRand; }, 2, ""},
      {"friends", [](auto& p) { p.m_targetType = SearchTargetType::SkillTargetPlayer; }, 9, ""},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    const SearchTargetParam before = param;
    each.set(param);
    EXPECT_EQ(Search(each.count), each.expected);
    EXPECT_EQ(world.Draws(), 0u);
    param = before;
  }
}

// Monster 0 comes first although two others are nearer. Monster 1 is the nearest of all but is
// left out, as the rule for its state sets DontFind. That leaves exactly the three that were asked
// for.
TEST_F(Targets, WhoTauntIsFoundFirstAndWhoHidesNever) {
  world.Row<BuffStateForbidRule>([](auto& row) {
    row.StateID = static_cast<int32_t>(BuffStateID::BUFF_STATE_HIDE);
    row.DontFind = 1;
  });
  world.Buff(*monsters[0], {.state = BuffStateID::BUFF_STATE_TAUNT});
  world.Buff(*monsters[1], {.state = BuffStateID::BUFF_STATE_HIDE});
  EXPECT_EQ(Search(3), "023");
}

TEST_F(Targets, AtRandomAreDrawnWhileThereIsAChoice) {
  param.m_targetSelectType = Find::FindRand;
  EXPECT_EQ(Search(1).size(), 1u);
  EXPECT_EQ(world.Draws(), 1u);
  param.m_distance = 5;
  hero->transform.SetPosition({});
  // This caster stands at depth 8, yet a distance of 5 is enough, because it is measured from
  // `centerPos` at the origin, where the hero is. With one candidate for nine places there is
  // nothing to draw.
  ActorEntity& monster = *monsters[3];
  param.m_targetType = SearchTargetType::SkillTargetEnemy;
  EXPECT_EQ(Search(9, &monster), "?") << "a monster finds the hero";
  EXPECT_EQ(world.Draws(), 0u);
}

TEST_F(Targets, AloneAreFoundByTheirMeasure) {
  FindTargetHelper& find = world.Context().actorMgr->FindTarget();
  const ActorEntitySideFilter enemies(hero->Side, true);
  EXPECT_EQ(find.FindNearActorBySide({}, enemies), monsters[1]);
  EXPECT_EQ(find.FindNearActorByHP({}, enemies, 0, {}, true), monsters[3]);
  // With monster 1 and its 102 hit points ignored, the 104 of monster 2 are the lowest.
  EXPECT_EQ(find.FindNearActorByHP({}, enemies, 0, monsters[1], false), monsters[2]);
  world.Draws();
  // Only monster 1 lies within 3, so the outcome is certain, but this finder draws all the same.
  // Leaving that draw out would shift every later one in a battle.
  EXPECT_EQ(find.FindNearRandomActor({}, enemies, 3, {}), monsters[1]);
  EXPECT_EQ(world.Draws(), 1u);
  OrderedList<ActorEntity*> nearest;
  find.FindNearActor(*hero, {}, enemies, -1, 1, {}, false, false, Sort::SortByZ, nearest);
  ASSERT_EQ(nearest.Count(), 1);
  EXPECT_EQ(nearest[0], monsters[1]);
}

}  // namespace
}  // namespace BattleCore
