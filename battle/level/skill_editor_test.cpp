/*
 * Checks three promises of the skill editor level: which caster and target each actor type yields,
 * that a replaced skill plays its new data, and where the view ends for bullets. Each test works
 * on a level that EditorWorld has already started, and reaches it through Logic().
 */
#include <gtest/gtest.h>

#include "battle/actor/actor_data.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/plant.h"
#include "battle/level/level_logic_type.h"
#include "battle/level/skill_editor_logic.h"
#include "battle/skill/skill_caster.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

// The start parameters and the plant row are filled in before Start(). The row's id 1 matches
// casterResID and the npcId that a test passes later, so a plant can be found both as caster and
// as target.
struct EditorWorld : TestWorld {
  explicit EditorWorld(int32_t actorType) {
    startParam.m_levelLogicType = static_cast<int32_t>(LevelLogicType::SkillEditorType);
    startParam.SkillEditorParam.actorType = actorType;
    startParam.SkillEditorParam.casterResID = 1;
    Row<PlantConfig>([](auto& row) { row.PlantID = 1; });
    Start();
  }
  // The cast is unchecked. It holds because the constructor asks for SkillEditorType.
  BattleSkillEditorLogic& Logic() { return static_cast<BattleSkillEditorLogic&>(*Context().logic); }
};

TEST(SkillEditor, HasOneCasterAndHisTargets) {
  using Type = ActorEntityType;
  // Types 0 and 2 both give a hero. Type 7 gives no caster, and without a caster no target can be
  // made either.
  const struct {
    int32_t actorType;
    Type caster, target;
  } kCases[] = {{0, Type::eGamePlayer, Type::eMonster},
                {1, Type::eMonster, Type::ePlant},
                {2, Type::eGamePlayer, Type::eMonster},
                {3, Type::ePlant, Type::eMonster},
                {7, Type::eActorNone, Type::eActorNone}};
  const auto typeOf = [](ActorRef actor) { return actor ? actor->ActorType() : Type::eActorNone; };
  for (const auto& [actorType, caster, target] : kCases) {
    SCOPED_TRACE(actorType);
    EditorWorld world(actorType);
    EXPECT_EQ(typeOf(world.Logic().CasterActor()), caster);
    EXPECT_EQ(typeOf(world.Logic().CreateActorInSkillEditor(1, {1, 0, 1}, 1, false)), target);
    // The battle must still run after a second, even in the row that has no caster.
    world.Seconds(1);
    EXPECT_FALSE(world.Context().IsBattleFinish);
  }
}

// The same steps run in the editor and in a plain world. The plain world is the control: there the
// old data must still play.
TEST(SkillEditor, PlaysWhatWasJustChanged) {
  // The buff waits for a self event, so the test decides when it is given.
  const auto givesBuff = [](int32_t buff) {
    SkillDispData elements;
    SkillElemBuff& elem = elements.m_allElemBuff.emplace_back();
    elem.m_objectType = SkillBufferObjetType::SKILL_BUFF_OBJECT_CASTER;
    elem.m_buffId = buff;
    elem.m_triggerType = SkillElemTriggerType::TriggerTypeRepeat;
    elem.m_triggleRepeat.m_eventType = SkillRepeatTriggleEvent::TriggerSelf;
    return elements;
  };
  for (const bool isEditor : {true, false}) {
    std::unique_ptr<TestWorld> world = isEditor ? std::make_unique<EditorWorld>(0) : std::make_unique<TestWorld>();
    ActorEntity& caster = isEditor ? *static_cast<EditorWorld&>(*world).Logic().CasterActor() : world->Hero();
    const int32_t buffs[] = {world->Buff(caster, {}), world->Buff(caster, {})};
    // With both buffs taken off, a stack at the end can come only from the skill.
    for (int32_t buff : buffs) caster.BuffMgr->RmvBuff(buff);
    SkillBaseConfg config;
    config.SkillType = SkillType::ATTACH_SKILL;
    config.NoTargetCaster = 1;
    const uint32_t skill = world->Skill(givesBuff(buffs[0]), config);
    caster.Caster->PlaySkill(skill);
    world->Start().UpdateSkillDispData(static_cast<int32_t>(skill), givesBuff(buffs[1]));
    caster.Caster->StopAllSkill();
    caster.Caster->PlaySkill(skill);
    caster.Caster->RepeatMgr().TriggerSelfEvent(skill, 0);
    // The bool is the index: false expects buffs[0], the old data, and true expects buffs[1], the
    // new.
    EXPECT_EQ(caster.BuffMgr->GetBuffStackNum(buffs[isEditor]), 1) << isEditor;
  }
}

TEST(SkillEditor, BulletsTurnAtTheEndOfTheView) {
  EditorWorld world(0);
  const TSVector2 middle = world.Logic().CasterActor()->transform.Position2d();
  // The view reaches 8 to each side, and its edge, corners included, is still inside.
  EXPECT_TRUE(world.Logic().IsBulletInView(middle + TSVector2(8, -8), {}, 0));
  EXPECT_FALSE(world.Logic().IsBulletInView(middle + TSVector2(8 + FP::EN3, 0), {}, 0));
  // Normals point back into the view: leaving on the right gives left. The path from (-7, 7) to
  // (-9, 9) goes through the corner (-8, 8), where the left side decides. A zero normal marks a
  // path with no hit, such as one that runs along a side.
  const struct {
    TSVector2 from, to;
    TSVector normal;
  } kCases[] = {{{0, 0}, {9, 0}, TSVector::left}, {{0, 0}, {-9, 0}, TSVector::right},
                {{0, 0}, {0, 9}, TSVector::back}, {{0, 0}, {1, -9}, TSVector::forward},
                {{0, 0}, {7, 7}, TSVector::zero}, {{-7, 7}, {-9, 9}, TSVector::right},
                {{8, -1}, {8, 1}, TSVector::zero}};  // along a side
  for (const auto& [from, to, normal] : kCases) {
    TSVector reflect;
    EXPECT_EQ(world.Logic().GetIntersectionPoint(middle + from, middle + to, {}, 0, reflect),
              normal != TSVector::zero);
    EXPECT_EQ(reflect, normal);
  }
}

}  // namespace
}  // namespace BattleCore
