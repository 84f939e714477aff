// An area that changes bullets of its own side that fly through it. It belongs to the shape that has set it up.
#pragma once

#include "battle/actor/actor_types.h"
#include "battle/display/hit.h"
#include "battle/display/shoot_point.h"

namespace BattleCore {

class BattleContext;

struct BulletBeHitParam {
  int64_t m_gid = -1;  // bullets remember it by this number
  TSVector2 m_center;
  TSVector2 m_size;  // width and length
  TSVector m_foward;
  ActorEntitySideFilter m_sideFilter;
  BulletImapctDatas m_bulletImapctDatasdatas;
  bool m_init = false;

  // Sets up the area. It stays at this place until Destroy. Only boxes change bullets.
  void Init(BattleContext& context, TSVector center, TSVector forward, const SkillShootTestParam& param,
            const ActorEntitySideFilter& side, FP gainVal, const BulletImapctDatas& datas);
  void Destroy() { m_init = false; }
};

}  // namespace BattleCore
