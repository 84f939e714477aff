/*
 * Checks on a hero in a test world that build effects arrive, can be taken back and vanish on a
 * refresh. The effects are handed straight to the hero's AffixCtrl and not to the player. A
 * refresh reads the player's builds, finds none of these effects and so must clear them.
 */
#include <gtest/gtest.h>

#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/affix_skill_effect_ctrl.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/attr.h"
#include "battle/testing/test_world.h"

namespace BattleCore {
namespace {

TEST(Affixes, AddAttributesToSkillsOrToTheWholeActor) {
  TestWorld world;
  world.Row<CommAttrLibConfig>([](auto& row) {
    row.ID = 5;
    row.AttrData[0].DataType = ActorAttrDataType::CritRatio;
    row.AttrData[0].AddType = ActorAttrAddType::ABSOLUTE_VAL;
    row.AttrData[0].Value = FP::Half;
  });
  ActorEntity& hero = world.Hero();
  const auto critOf = [&](uint32_t skill) {
    return hero.SkillAttr->BuildAttr.GetAttrFinalVal(ActorAttrDataType::CritRatio, skill, 0);
  };
  AffixAttrEffectData effect;
  effect.AttrLibId = 5;
  // The 0 is skipped and 11 is a real skill, so skill 12 must stay without the bonus.
  effect.TargetParam = {0, 11};
  hero.AffixCtrl->AddAffixAttr(effect);
  EXPECT_EQ(critOf(11), FP::Half);
  EXPECT_EQ(critOf(12), FP::Zero);
  hero.AffixCtrl->RmvAffixAttr(effect);
  EXPECT_EQ(critOf(11), FP::Zero);
  // With no skill named, the bonus goes to the whole actor, and skill 12 gets it too.
  effect.TargetParam = {0};
  hero.AffixCtrl->AddAffixAttr(effect);
  EXPECT_EQ(critOf(12), FP::Half);
  hero.AffixCtrl->RefreshAffixAttr();
  EXPECT_EQ(critOf(12), FP::Zero);
  // An id that isn't the hero's makes IsForActor refuse the effect.
  effect.ThisActorIdOnly = hero.ActorID + 1;
  hero.AffixCtrl->AddAffixAttr(effect);
  EXPECT_EQ(critOf(12), FP::Zero) << "meant for somebody else";
}

TEST(Affixes, GiveBuffs) {
  TestWorld world;
  ActorEntity& hero = world.Hero();
  const int32_t id = world.Buff(hero, {});
  // Makes sure that the hero doesn't have the buff yet, so that the check below proves what
  // AddBuffEffect did.
  hero.BuffMgr->RmvBuff(id);
  AffixBuffEffectData effect;
  effect.AddBuffIds = {id};
  hero.AffixCtrl->AddBuffEffect(effect);
  EXPECT_TRUE(hero.BuffMgr->GetBuffItem(id));
  hero.AffixCtrl->RefreshBuff();
  EXPECT_FALSE(hero.BuffMgr->GetBuffItem(id)) << "the player has no such build";
}

}  // namespace
}  // namespace BattleCore
