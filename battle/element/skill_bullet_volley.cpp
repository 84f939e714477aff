/*
 * Places the bullets of one shot around the start and direction given in flyParam. Fire chooses a
 * pattern by the group type; the pattern works out offsets, headings and damage factors and hands
 * them to CreateBulletByType, directly or by way of FireParallel for lines of bullets. The return
 * value keeps a sequence going: the caller fires again with the next index while it is above 0.
 * Attributes of the caster can add shots, bullets and size, so those numbers are FP and may have
 * fractions. The volley itself keeps no count between shots.
 */
#include "battle/element/skill_bullet_volley.h"

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/ray_bullet.h"
#include "battle/config/config_set.h"
#include "battle/config/skill_config_mgr.h"
#include "battle/display/bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/num/ts_math.h"

namespace BattleCore {
namespace {

struct FixedDir {
  int32_t count;
  int32_t degrees[2];
};
// The directions, in the order of SkillFixedBulletDir.
constexpr FixedDir kFixedDirs[] = {
    {1, {0}},   {1, {180}}, {2, {-90, 90}}, {2, {-45, 45}}, {2, {225, 135}}, {1, {5}},   {1, {10}},  {1, {15}},
    {1, {20}},  {1, {25}},  {1, {30}},      {1, {35}},      {1, {40}},       {1, {45}},  {1, {-5}},  {1, {-10}},
    {1, {-15}}, {1, {-20}}, {1, {-25}},     {1, {-30}},     {1, {-35}},      {1, {-40}}, {1, {-45}},
};

template <class T>
T ValueAt(const std::vector<T>& values, int32_t index, T missing) {
  return index < static_cast<int32_t>(values.size()) ? values[index] : missing;
}

}  // namespace

// Remains() is used because the caster's reference may be empty by now, a case for which
// GetAttrUpdateVal has its own check.
BattleContext& SkillBulletVolley::Context() const { return baseParam.caster.Remains()->Context(); }

FP SkillBulletVolley::GetAttrUpdateVal(ActorAttrDataType type) const {
  if (!baseParam.caster) return FP::Zero;
  FP value;
  baseParam.caster->ImpactSkillAttr(type, value, baseParam.skillId, flyParam.elemData->m_subSkillID);
  return Context().cfg->Skill.IgnoresAttributes(baseParam.skillId) ? FP::Zero : value;
}

FP SkillBulletVolley::ShotCount() const {
  return flyParam.elemData->m_bulletData.m_seqTimeBulletNum + GetAttrUpdateVal(ActorAttrDataType::ShootTimes);
}

int32_t SkillBulletVolley::Fire(int32_t index) const {
  const FP shots = ShotCount();
  switch (flyParam.elemData->m_bulletData.m_fireGroup.m_groupType) {
    case SkillBulletFireGroupType::DirAuto: return FireAuto(index, shots);
    // The list of directions sets the length, so FireFixed needs to know only whether there is
    // more than one shot.
    case SkillBulletFireGroupType::DirFixed: return FireFixed(index, shots > FP::One);
    // Rows, rings and bullets side by side lead to the 0 at the end, so they are fired once
    // whatever the number of shots.
    case SkillBulletFireGroupType::DirNone: FireRow(); break;
    case SkillBulletFireGroupType::FollowTarget:
      Context().Report(ReportLevel::Fatal, "子弹分组 角度类型:随机目标方向已弃用");
      break;
    case SkillBulletFireGroupType::DirAuto360: FireRing(); break;
    case SkillBulletFireGroupType::withoutOverlap: FireSideBySide(); break;
    case SkillBulletFireGroupType::ToleftOrToRight: return FireLeftOrRight(index, shots);
  }
  return 0;
}

// Fires a fan. If its number is even, the first bullet flies straight ahead.
int32_t SkillBulletVolley::FireAuto(int32_t index, FP shots) const {
  const SkillBulletGroup& group = flyParam.elemData->m_bulletData.m_fireGroup;
  const FP count = group.m_autoDegreeCount + GetAttrUpdateVal(ActorAttrDataType::ShootCount);
  const FP least = group.m_degreeRandomDeltaMin, most = group.m_degreeRandomDeltaMax;
  const bool isScattered = FP::Abs(most - least) > FP::EN1;
  // EN1 * 5 is one half: three bullets 15 degrees apart start at -15 * floor(1) = -15 and end at
  // 15, while four start at -15 * floor(1.5) = -15 and end at 30.
  const FP first = -group.m_autoDegreeDelta * FP::Floor((count - 1) * FP::EN1 * 5);
  for (int32_t i = 0; i < count; ++i) {
    const FP random = isScattered ? Context().Next(least, most) : FP::Zero;
    FireParallel(first + group.m_autoDegreeDelta * i + random, group.m_autoParallelBulletCount);
  }
  // Counts bullets, not shots, and rounds after multiplying: 2.5 shots of two bullets give 5 - 2 =
  // 3, 5 - 4 = 1 and 5 - 6 = -1, so a third fan is fired.
  return shots > FP::One ? (shots * count).AsInt() - ((index + 1) * count).AsInt() : 0;
}

// Fires in all directions of the list at once, or in one of them with each shot.
int32_t SkillBulletVolley::FireFixed(int32_t index, bool isSequence) const {
  const SkillBulletGroup& group = flyParam.elemData->m_bulletData.m_fireGroup;
  const int32_t count = static_cast<int32_t>(group.m_fixedDir.size());
  // In a sequence only the entry at `index` is fired; an index past the end fires nothing and
  // returns 0.
  const int32_t end = isSequence ? std::min(count, index + 1) : count;
  for (int32_t i = index; i < end; ++i) {
    const FP ratio = ValueAt(group.m_fixDirDamageRatio, i, FP::One);
    const int32_t lines = ValueAt(group.m_fixDirParallelBulletNum, i, 1);
    const FixedDir& dir = kFixedDirs[static_cast<size_t>(group.m_fixedDir[i])];
    for (int32_t j = 0; j < dir.count; ++j) FireParallel(dir.degrees[j], lines, ratio);
  }
  return count - end;
}

void SkillBulletVolley::FireParallel(FP degree, int32_t count, FP ratio) const {
  const SkillBulletData& data = flyParam.elemData->m_bulletData;
  const FP ahead = data.m_fireGroup.m_fireOffset;
  const TSVector forward = TSQuaternionUtil::RotateYAxis(flyParam.initForward, degree);
  if (count <= 1 && ahead <= FP::EN2) return CreateBulletByType({}, forward, ratio);
  const FP heading = degree + TSQuaternionUtil::DirToYAxisDegree(flyParam.initForward);
  // Centres the line: three bullets with a distance of 1 lie at -1, 0 and 1, two at -0.5 and 0.5.
  // FP keeps the half that an integer division would lose.
  FP aside = -FP(count - 1) / 2 * data.m_parallelBulletDist;
  for (int32_t i = 0; i < count; ++i) {
    const TSVector offset = TSQuaternionUtil::RotateYAxis({aside, 0, ahead}, heading);
    CreateBulletByType(offset, forward, ratio);
    aside += data.m_parallelBulletDist;
  }
}

void SkillBulletVolley::FireRow() const {
  const SkillBulletGroup& group = flyParam.elemData->m_bulletData.m_fireGroup;
  const TSVector forward = flyParam.initForward;
  const bool isAlongZ = forward == TSVector::forward || forward == TSVector::back;
  const bool isAlongX = forward == TSVector::left || forward == TSVector::right;
  FP aside = -FP(group.m_NoneNum - 1) / 2 * group.m_internalDis;
  for (int32_t i = 0; i < group.m_NoneNum; ++i) {
    TSVector offset(forward.x * aside, 0, -forward.z * aside);
    if (isAlongZ) offset = {aside, 0, 0};
    if (isAlongX) offset = {0, 0, aside};
    offset.z += group.m_fireOffset;
    CreateBulletByType(offset, forward);
    aside += group.m_internalDis;
  }
}

void SkillBulletVolley::FireRing() const {
  const FP count =
      flyParam.elemData->m_bulletData.m_fireGroup.m_NoneNum + GetAttrUpdateVal(ActorAttrDataType::ShootCount);
  for (int32_t i = 0; i < count; ++i) {
    // Four bullets fly at 0, 90, 180 and 270 degrees from the direction of the shot. With a count
    // of 0 the loop doesn't run, so nothing is divided by it.
    const TSVector forward = TSQuaternionUtil::RotateYAxis(flyParam.initForward, 360 / count * i);
    CreateBulletByType({}, forward);
  }
}

// Fires side by side, as close as the size of the bullets allows.
void SkillBulletVolley::FireSideBySide() const {
  const FP count =
      flyParam.elemData->m_bulletData.m_fireGroup.m_NoneNum + GetAttrUpdateVal(ActorAttrDataType::ShootCount);
  const FP radius =
      flyParam.elemData->m_bulletTestParam.m_radius * (1 + GetAttrUpdateVal(ActorAttrDataType::SkillRange));
  for (int32_t i = 0; i < count; ++i) {
    // The first bullet stays at the start and the others follow towards greater x. A radius of 0.1
    // with a SkillRange of 0.2 becomes 0.12 and gives steps of 0.24.
    const TSVector offset(2 * radius * i, 0, 0);
    CreateBulletByType(offset, flyParam.initForward);
  }
}

// Each shot begins one step further to the side; after half of them the way may lead back.
int32_t SkillBulletVolley::FireLeftOrRight(int32_t index, FP shots) const {
  const SkillBulletGroup& group = flyParam.elemData->m_bulletData.m_fireGroup;
  const int32_t count = shots.AsInt(), rest = count - index - 1;
  // With m_changeToAnother, five shots lead away for the first two and then count down by `rest`:
  // the steps are 0, 1, 2, 1, 0.
  const int32_t outward = group.m_changeToAnother ? (count * FP::Half).AsInt() : count;
  const FP aside = (index < outward ? index : rest) * group.m_internalDis;
  const TSVector offset(group.m_startToRight ? -aside : aside, 0, 0);
  CreateBulletByType(offset, flyParam.initForward);
  return rest;
}

void SkillBulletVolley::CreateBulletByType(TSVector offset, TSVector forward, FP ratio) const {
  // Works on a copy, as the same flyParam serves the other bullets of the shot.
  CreatFlyBulletParam param = flyParam;
  param.initPos += offset;
  param.initForward = forward;
  param.damageRatio *= ratio;
  BulletMgr& bullets = *Context().bulletMgr;
  if (flyParam.elemData->m_bulletData.m_bulletType == SkillBulletType::FlyBullet) {
    bullets.CreateFlyBullet(baseParam, param);
  } else if (RayBullet* ray = bullets.CreateRayBullet(baseParam, param); ray && rays) {
    rays->Add(ray);
  }
}

}  // namespace BattleCore
