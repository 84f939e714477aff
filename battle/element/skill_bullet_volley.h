// Turns one shot of a bullet element into a pattern: fans, rings, rows, or lines side by side.
#pragma once

#include "battle/bullet/fly_bullet.h"

namespace BattleCore {

struct SkillBulletVolley {
  using Rays = SwapList<PoolRef<Bullet>>;

  CreateBulletBaseParam baseParam;
  CreatFlyBulletParam flyParam;  // the shot: its element, start and direction
  Rays* rays = nullptr;          // new rays are added to it; null: they end by their age

  // Fires the shot number `index` of a sequence, counted from 0, and returns how many are left.
  int32_t Fire(int32_t index) const;
  // The number of shots in the sequence, with what the caster's attributes add.
  FP ShotCount() const;

 private:
  int32_t FireAuto(int32_t index, FP shots) const;
  int32_t FireFixed(int32_t index, bool isSequence) const;
  void FireRow() const;
  void FireRing() const;
  void FireSideBySide() const;
  int32_t FireLeftOrRight(int32_t index, FP shots) const;
  void FireParallel(FP degree, int32_t count, FP ratio = 1) const;
  // `ratio`: a factor for the damage.
  void CreateBulletByType(TSVector offset, TSVector forward, FP ratio = 1) const;
  FP GetAttrUpdateVal(ActorAttrDataType type) const;
  BattleContext& Context() const;
};

}  // namespace BattleCore
