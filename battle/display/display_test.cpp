/*
 * Checks that point ids survive the way to a name and back, and that new skill elements start with
 * the expected defaults.
 */
#include <gtest/gtest.h>

#include "battle/display/avatar_define.h"
#include "battle/display/skill_disp.h"

namespace BattleCore {
namespace {

TEST(AvatarDefine, EveryPointHasOneName) {
  EXPECT_EQ(AvatarDefine::GetDummyPointName(102), "DM_CORE_FIRE1");
  EXPECT_EQ(AvatarDefine::GetDummyPointName(20), "20");
  EXPECT_EQ(AvatarDefine::GetDummyPointName(1003), "");
  EXPECT_EQ(AvatarDefine::GetDummyPointName(-1), "");
  // Two ids with the same name would fail here, as a name leads back to only one of them.
  for (int32_t id = 0; id < 1003; ++id) {
    EXPECT_EQ(AvatarDefine::GetDummyPointByName(AvatarDefine::GetDummyPointName(id)), id);
  }
  // None of these is a point's name: the end marker, a padded number, an id past the end and the
  // number of a named point.
  for (const char* other : {"", "DM_MAX", "020", "1003", "102"})
    EXPECT_EQ(AvatarDefine::GetDummyPointByName(other), 0);
}

TEST(SkillDisp, NewElementsHaveTheValuesThatAuthorsLeaveOut) {
  const SkillElemShootPoint point;
  EXPECT_EQ(point.m_elemIndex, -1);
  EXPECT_TRUE(point.m_effectInfo.m_defineRotate);
  EXPECT_FALSE(point.m_etraEffectInfo.m_defineRotate);
  EXPECT_EQ(point.m_impactData.m_ImpactType, SkillImpactType::HIT_RECOVERY);
  EXPECT_EQ(point.m_shootFireCount.m_minTargetImpactDurTime, 5 * FP::EN1);  // not exactly a half in fixed point
  EXPECT_EQ(SkillTranslateParam().m_gravity, FP(100));
  EXPECT_EQ(SkillElemLineEffect().m_raycastMask.m_maskActor, 1);
}

}  // namespace
}  // namespace BattleCore
