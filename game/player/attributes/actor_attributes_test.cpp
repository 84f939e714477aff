/*
 * Checks how an actor's attributes are stored and how impacts change them. GameActorAttrData is
 * filled value by value or from a server message, while ActorAttrImpactMgr gathers impacts and
 * RefreshFinalAttr applies them to such an actor. Whole-number and fractional attributes are kept
 * apart.
 */
#include "game/player/attributes/actor_attributes.h"

#include <gtest/gtest.h>

#include "game/player/attributes/test_attributes.h"
#include "proto/attribute.h"

namespace {
enum Kind : int32_t { kAdds = 1, kSum = 2, kMul = 3, kOtherSum = 4 };
constexpr int32_t kAtkSpeed = 5;

TEST(ActorAttributes, WholeNumbersAndOthersDontMix) {
  GameActorAttrData actor;
  actor.Set(kAtk, 2.5f);
  actor.Set(kAtkSpeed, 3);
  actor.Set(104, 1.5f);  // damage to world bosses belongs to no actor
  actor.Set(67, 0.5f);
  // The fraction for kAtk and the whole number for kAtkSpeed are each of the wrong kind, so
  // neither is stored.
  EXPECT_EQ(actor.GetAttr(kAtk) + actor.GetAttr(kAtkSpeed) + actor.GetAttr(104) + actor.GetAttr(-1), 0);
  EXPECT_EQ(actor.GetAttr(67), 0.5f);
  EXPECT_EQ(actor.GetValueByKey(67), 0);

  auto all = MakeRef<net::CSActorAttrData>();
  all->Atk = 7;
  all->EachPlantIncreasesDamage = 0.25f;
  all->PVPDamageFix = 9;
  actor.Set(all);
  EXPECT_EQ(actor.Atk(), 7);
  EXPECT_EQ(actor.GetAttr(304), 0.25f);
  EXPECT_EQ(actor.GetAttr(305), 0);

  auto some = MakeRef<net::CSActorAttrKvData>();
  // Two items are filled but AttrItemNum is 1, so the second, for kHp, must be left out.
  some->AttrItemNum = 1;
  for (uint16_t i = 0; i < 2; ++i) {
    some->AttrItem[i]->AttrID = static_cast<uint16_t>(kAtk + i);
    some->AttrItem[i]->Value = 50;
  }
  actor.Set(some);
  EXPECT_EQ(actor.Atk(), 50);
  EXPECT_EQ(actor.Hp(), 0);
}

TEST(ActorAttributes, SharesComeAfterWhatIsAddedAndEachStepIsWhole) {
  struct Case {
    std::vector<std::tuple<int32_t, float>> Impacts;
    int32_t Atk;
  };
  // The first row is 100 + 50 = 150, then 150 * 1.2 * 1.1 * 1.5 = 297: kSum and kOtherSum are
  // separate factors. Two kSum shares add up to 1.3, two kMul shares multiply to 1.32. 101 * 0.85
  // = 85.85 is cut to 85, and kinds 0 and 5 do nothing.
  const Case cases[] = {{{{kAdds, 50}, {kMul, 0.5f}, {kSum, 0.2f}, {kOtherSum, 0.1f}}, 297},
                        {{{kSum, 0.1f}, {kSum, 0.2f}}, 130},
                        {{{kMul, 0.1f}, {kMul, 0.2f}}, 132},
                        {{{kAdds, 1}, {kSum, 0.15f}}, 116},
                        {{{kAdds, 1}, {kSum, -0.15f}}, 85},
                        {{{0, 50}, {5, 50}}, 100}};
  for (const Case& each : cases) {
    GameActorAttrData actor;
    actor.Set(kAtk, 100);
    ActorAttrImpactMgr impacts;
    for (auto [kind, value] : each.Impacts) impacts.AddAttrImpact(kAtk, kind, value);
    impacts.RefreshFinalAttr(actor);
    EXPECT_EQ(actor.Atk(), each.Atk);
  }
}

TEST(ActorAttributes, WhatMultipliesReachesOnlyWhatCameBefore) {
  ActorAttrImpactMgr impacts;
  impacts.AddAttrImpact(kHp, kAdds, 100);
  impacts.MulitImpact(0.5f);
  impacts.AddAttrImpact(kHp, kAdds, 40);
  ResDef::ResAttrImpactData tiny;
  tiny.DataType = kHp;
  tiny.AddType = kAdds;
  tiny.Value = 0.0005f;
  impacts.AddAttrImpact(tiny);
  ASSERT_EQ(impacts.listEffect().Count(), 1);
  // 100 is halved to 50, then 40 comes on top. The 0.0005 is dropped, or this would be 90.0005.
  EXPECT_EQ(impacts.listEffect()[0].Value, 90);
}
}  // namespace
