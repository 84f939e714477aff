// An area that changes bullets of the same side as they fly through it. Each shape that lays one out has its own.
#pragma once

#include "battle/actor/actor_types.h"
#include "battle/display/hit.h"
#include "battle/display/shoot_point.h"

namespace BattleCore {

class BattleContext;

struct BulletBeHitParam {
  int64_t m_gid = -1;  // by which bullets know it again
  TSVector2 m_center;
  TSVector2 m_size;  // width, length
  TSVector m_foward;
  ActorEntitySideFilter m_sideFilter;
  BulletImapctDatas m_bulletImapctDatasdatas;
  bool m_init = false;

  // The first place counts until Destroy(). Only boxes change bullets.
  void Init(BattleContext& context, TSVector center, TSVector forward, const SkillShootTestParam& param,
            const ActorEntitySideFilter& side, FP gainVal, const BulletImapctDatas& datas);
  void Destroy() { m_init = false; }
};

}  // namespace BattleCore
