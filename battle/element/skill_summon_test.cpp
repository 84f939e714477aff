/*
 * Checks where a skill element puts the monsters it summons and what they take over from their
 * caster. Each case builds its own world, casts once and looks at the actors that were not there
 * before. Only the placement or the target differs between cases, so one set of expected attack,
 * life and target serves them all.
 */
#include <gtest/gtest.h>

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/monster_entity.h"
#include "battle/config/level.h"
#include "battle/display/act.h"
#include "battle/display/skill_disp.h"
#include "battle/move/actor_move_cmpt.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// The line is centred on the caster: with an interval of 4, two monsters stand 2 away from him on
// either side, at z 7 and z 3.
void Align(SkillElemSummonNpc& elem, FP interval) {
  elem.m_summonPos.m_bornPosType = SummonBornPosType::CenterPathAlign;
  elem.m_summonPos.m_interval = interval;
}

// A monster summons two others half way down its path, which leads from (0, 10) to (0, 0) and then to (4, 0).
TEST(SkillSummon, CallsMonstersOntoTheField) {
  struct Case {
    const char* name;
    void (*change)(SkillElemSummonNpc&);
    std::string called;  // "x,z" of each summoned monster
    uint64_t draws = 0;
    bool hasTarget = true;
  };
  // With an interval of 14 they are 7 away along the path. Backwards only 5 are left, so the first
  // stays at the start (0, 10). Forwards 5 lead to the corner and 2 beyond it, to (2, 0).
  const Case cases[] = {
      {"in a line along the path", [](auto& e) { Align(e, 4); }, "0,7 0,3 "},
      {"around the corner", [](auto& e) { Align(e, 14); }, "0,10 2,0 "},
      {"beside it",
       [](auto& e) {
         e.m_summonPos.m_bornPosType = SummonBornPosType::CustomPos;
         e.m_summonPos.m_bornPos = {1, 9, -1};
       },
       "1,4 1,4 "},
      {"around it", [](auto&) {}, "0,5 0,5 ", 2},
      {"without a target", [](auto&) {}, "", 0, false},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    TestWorld world;
    constexpr uint32_t kPath = 2;
    world.Row<MonsterPathConfig>([](auto& row) {
      row.ID = kPath;
      row.MonsterPos.Y = 10;
      row.PathCnt = 2;
      row.PathList[1].X = 4;
    });
    auto& caster = static_cast<MonsterEntity&>(world.Monster({.Atk = 7, .Hp = 300}, {0, 0, 5}));
    caster.CurMovePathID = caster.CreateData.m_monsterParam->m_pathID = kPath;
    MoveCmptParam way;
    // Only the points still ahead of the caster, who already stands at z 5.
    way.movePath = {{0, 0, 0}, {4, 0, 0}};
    caster.MoveCmpt->InitMovePath(way, kPath, 0, false);
    OrderedList<ActorEntity*> before = world.Context().actorMgr->GetAllActors();
    SkillDispData elements;
    SkillElemSummonNpc& elem = elements.m_allElemSummonNpc.emplace_back();
    elem.m_npcResID = 1;
    elem.m_summonNpcCount = 2;
    elem.m_atkExtendPercnet = FP::Half;
    elem.m_hpExtendPercnet = 0;
    each.change(elem);
    SkillBaseConfg config;
    config.SkillType = SkillType::ATTACH_SKILL;
    config.NoTargetCaster = 1;
    const uint32_t skill = world.Skill(elements, config);
    if (each.hasTarget) caster.SetTarget(world.Hero());
    // Read once before the cast, so that the count below has only the draws of the summoning.
    world.Draws();
    caster.Caster->PlaySkill(skill);
    std::string called;
    for (const ActorEntity* actor : world.Context().actorMgr->GetAllActors()) {
      if (before.Contains(const_cast<ActorEntity*>(actor))) continue;
      called += Format("{0},{1} ", FP::Round(actor->Position().x).AsInt(), FP::Round(actor->Position().z).AsInt());
      // Half of 7 is 3.5, which is cut to 3.
      EXPECT_EQ(actor->Data->AttrData().Atk, 3);
      EXPECT_EQ(actor->Data->Hp(), 1) << "never without any";
      EXPECT_EQ(actor->Target().Get(), &world.Hero());
    }
    EXPECT_EQ(called, each.called);
    EXPECT_EQ(world.Draws(), each.draws);
  }
}

}  // namespace
}  // namespace BattleCore
