// Skills that put a shoot point somewhere.
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_element_handle.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

class SkillShootPointHandle final : public SkillTemplateHandle<SkillElemShootPoint> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  // Puts the shoot point into the world with the skill's damage data. The cast's target is bound
  // to it only when the element asks for that.
  void OnStart() override {
    BulletMgr& bullets = *Context().bulletMgr;
    const CreateBulletBaseParam baseParam =
        bullets.CreateBaseParam(CasterActor, m_skillId, m_playData->m_baseConfig->AttrDamageData, m_playData);
    CreateShootPointBulletParam param{.elemData = &m_elemData, .isBindActor = true};
    if (m_elemData.m_bindPlayDataLockTarget) param.bindEntity = m_playData->m_targetActor;
    ShootPointBullet* made = bullets.CreateShootPointBullet(baseParam, param);
    const bool endsWithSkill =
        m_elemData.m_shootPointLife.m_lifeType == SkillShootPointLifeType::LifeBindWithSkill;
    // Other shoot points are not remembered, so they outlive the element and OnStop leaves them
    // alone.
    if (endsWithSkill) m_bindBullet = made;
  }

  void OnStop() override {
    // The bullet is only marked here, not freed. The reference is empty when there was none to
    // bind or it has already gone back to its pool.
    if (m_bindBullet) m_bindBullet->m_waitFree = true;
    m_bindBullet = {};
  }

  PoolRef<ShootPointBullet> m_bindBullet;
};

}  // namespace

// The class is private to this file, so this is the way to make one.
SkillElementHandlePtr MakeHandle(const SkillElemShootPoint& elemData) {
  return std::make_unique<SkillShootPointHandle>(elemData);
}

}  // namespace BattleCore
