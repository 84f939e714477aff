/*
 * Turns a rectangle or ray shape into a flat area in x and z; Init does nothing while an area is
 * set up, and m_gid outlives Destroy, so a later area keeps the same number.
 */
#include "battle/bullet/bullet_be_hit_param.h"

#include "base/format.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

void BulletBeHitParam::Init(BattleContext& context, TSVector center, TSVector forward,
                            const SkillShootTestParam& param, const ActorEntitySideFilter& side, FP gainVal,
                            const BulletImapctDatas& datas) {
  if (m_init) return;
  if (param.m_type != SkillShootTestType::SHOOTTEST_RECT &&
      param.m_type != SkillShootTestType::SHOOTTEST_DYNAMIC_RAY) {
    return context.Report(ReportLevel::Fatal, Format("未处理的范围类型 {0}", param.m_type));
  }
  if (m_gid < 0) m_gid = context.bulletMgr->AllocBulletBeHitParamGid();
  const FP distance = param.m_centerParam.m_distance;
  // Only the direction of forward counts here, and a negative distance moves the centre back.
  if (FP::Abs(distance) > FP::EN2) center += forward.normalized() * distance;
  m_center = {center.x, center.z};
  m_foward = forward;
  // A width of 2 with a gainVal of 0.5 becomes 3.
  m_size = {param.m_rect.m_width * (1 + gainVal), param.m_rect.m_length * (1 + gainVal)};
  m_sideFilter = side;
  m_bulletImapctDatasdatas = datas;
  m_init = true;
}

}  // namespace BattleCore
