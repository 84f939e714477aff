// Elements that send a chain of lightning, at a time of their cast or when a shot has hit.
#include "battle/actor/actor_entity.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/light_chain_bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/timer.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

using Place = SkillElemPositionType;

// Sends chains from the caster to the target of the cast, the first one directly and the rest from
// a loop timer. The timer calls back into this handle, so it must not outlive the run.
class SkillLightChainHandle final : public SkillTemplateHandle<SkillElemLightChain> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

  // Any text returned is an error. A cast has no hit or rule event to start from, so only the
  // caster is accepted as the place.
  std::string CheckElementConfig() const override {
    return m_data.m_position.m_type == Place::FromCaster ? "" : "只能caster类型的发射";
  }

 private:
  // Sends one chain at once, and then as many more as the element says.
  void OnStart() override {
    CreateBulletInst();
    // The first chain may already have ended the cast. A timer created after that would start
    // behind the OnStop that should destroy it.
    if (m_data.m_seqTimeBulletNum <= 0 || !IsRunning()) return;
    Context().timerMgr->CreateLoopTimer(m_fireSeqTimer, "LightChainHandle", m_data.m_seqTimeBulletInterval,
                                        TimerAction::Of<&SkillLightChainHandle::FireForFullSeq>(this));
  }
  void OnStop() override { Context().timerMgr->DestroyTimer(m_fireSeqTimer); }

  void FireForFullSeq() {
    CreateBulletInst();
    // The count goes up after the chain is sent. With m_seqTimeBulletNum at 3, the timer sends
    // three chains and stops on the third, which makes four with the one from OnStart.
    if (++m_seqFireIndex >= m_data.m_seqTimeBulletNum) Context().timerMgr->DestroyTimer(m_fireSeqTimer);
  }
  void CreateBulletInst() {
    const SkillDamageAttr& attr = m_playData->m_baseConfig->AttrDamageData;
    // Target and caster are read anew for each chain, so a later chain uses whatever the cast
    // holds by then.
    Context().bulletMgr->CreateLightChainBullet(
        BulletMgr::CreateBaseParam(CasterActor, m_skillId, attr, m_playData),
        {.elemData = &m_elemData, .target = m_playData->m_targetActor});
  }

  const SkillLightChainData& m_data = m_elemData.m_chainData;
  // Counts the chains sent by the timer, without the first one.
  int32_t m_seqFireIndex = 0;
  FTimer m_fireSeqTimer;
};

// Answers hits with one chain per accepted target, and walls, self triggers and finished movements
// with a single chain that has no target.
class SkillRepeatLightChainHandle final : public SkillTemplateRepeatHandle<SkillElemLightChain> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  std::string CheckElementConfig() const override { return CheckShootId(m_elemData.m_impactData.m_shootId); }

  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    // Only this place type takes its start from the shot. For the others a zero vector is passed,
    // and the bullet has the element's record to go by.
    const bool isAtRule = PlaceType() == Place::FromTriggerRuleEventPos;
    const TSVector start = isAtRule ? shoot.m_trigleRuleEventPos : TSVector::zero;
    ForEachTarget(shoot, triggleCount, [&](const SkillShootTargetData& each) {
      if (CanTriggerTarget(each)) CreateBullet(start, each.m_target);
    });
  }
  // The wall's position isn't passed on, and the place type isn't checked as it is for a self
  // trigger.
  void OnHitScene(const HitWallTriggerData&) override { CreateBullet(); }
  void OnSelfTrigger() override {
    if (PlaceType() == Place::FromCaster) CreateBullet();
  }
  void OnTranslateFinish() override { OnSelfTrigger(); }

 private:
  Place PlaceType() const { return m_elemData.m_chainData.m_position.m_type; }

  void CreateBullet(TSVector start = {}, ActorRef target = {}) {
    // The caster may be gone when the event arrives, and the base parameters are built from him.
    if (!Caster()) return;
    Context().bulletMgr->CreateLightChainBullet(
        BulletMgr::CreateBaseParam(Caster(), m_skillId, m_skill->AttrDamageData, CurrentCast()),
        {.elemData = &m_elemData, .initPos = start, .target = target});
  }
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemLightChain& elemData) {
  return std::make_unique<SkillLightChainHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemLightChain& elemData) {
  return std::make_unique<SkillRepeatLightChainHandle>(elemData);
}

}  // namespace BattleCore
