// Elements that fire bullets at a time of their cast.
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/display/bullet.h"
#include "battle/element/skill_bullet_volley.h"
#include "battle/element/skill_element_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/timer.h"
#include "battle/level/battle_level_logic.h"
#include "battle/move/move_cmpt_param.h"
#include "battle/shot/skill_shoot_util.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

// Fires the first shot when the element starts and leaves the rest of the sequence to a loop
// timer, which ends once a shot reports that none is left. For three shots of one bullet, Fire
// returns 2, 1 and 0 for the indexes 0, 1 and 2.
class SkillBulletHandle final : public SkillTemplateHandle<SkillElemBullet> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  void OnStart() override {
    // The element may no longer run after the first shot. OnStop is what ends the timer early, so
    // none is started then.
    if (CreateBulletInst(m_seqFireIndex++) < 1 || !IsRunning()) return;
    Context().timerMgr->CreateLoopTimer(m_fireSeqTimer, "Bullet", m_elemData.m_bulletData.m_seqTimeBulletInterval,
                                        TimerAction::Of<&SkillBulletHandle::FireForDirSeq>(this));
  }

  // When the skill ends, bullets fly on, but rays end.
  void OnStop() override {
    Context().timerMgr->DestroyTimer(m_fireSeqTimer);
    // The volley adds only rays to this list, which is why flying bullets are left alone here.
    for (const PoolRef<Bullet>& ray : m_listBindBullet) {
      if (ray) ray->m_waitFree = true;
    }
    m_listBindBullet.Clear();
  }

  void FireForDirSeq() {
    if (CreateBulletInst(m_seqFireIndex++) < 1) Context().timerMgr->DestroyTimer(m_fireSeqTimer);
  }

  // Fires a shot, and returns how many are left. If it has no place or no target, it is the last one.
  int32_t CreateBulletInst(int32_t index) {
    CreatFlyBulletParam shot{
        .elemData = &m_elemData, .destPos = m_playData->m_destPos, .rangeRatio = m_distanceRatio};
    // A dead target is left out of the shot, so FireToTarget then fires nothing. FromTarget reads
    // the target from m_playData instead and isn't affected by this.
    if (!ActorEntityHelper::IsDied(m_playData->m_targetActor)) shot.target = m_playData->m_targetActor;
    // The place comes before the aim, because FireToTarget measures its direction from initPos and
    // Horizontal may replace initPos.x.
    if (!GetFirePosition(shot)) return 0;
    const CreateBulletBaseParam baseParam =
        BulletMgr::CreateBaseParam(CasterActor, m_skillId, m_playData->m_baseConfig->AttrDamageData, m_playData);
    if (!Aim(shot)) return 0;
    const int32_t left = SkillBulletVolley{baseParam, shot, &m_listBindBullet}.Fire(index);
    // Changes only after the shot, so the first one flies with ratio 1. With an m_seqDistanceRatio
    // of 0.5 the next ones get 0.5 and 0.25.
    m_distanceRatio *= m_elemData.m_bulletData.m_seqDistanceRatio;
    return left;
  }

  bool GetFirePosition(CreatFlyBulletParam& shot) const {
    const SkillBulletPosition& place = m_elemData.m_bulletData.m_position;
    if (place.m_type == SkillElemPositionType::FromScreenCenter) {
      shot.initPos = Context().logic->GetScreenCenter() + place.m_posOffset;
      return true;
    }
    ActorRef origin;
    if (place.m_type == SkillElemPositionType::FromCaster) origin = CasterActor;
    if (place.m_type == SkillElemPositionType::FromTarget) origin = m_playData->m_targetActor;
    // Other place types, such as FromHitPoint, set no origin and end here too.
    if (!origin) return false;
    shot.initPos = origin->DmPoint->GetDummyPosition(place, place.m_posOffset);
    shot.initForward = origin->Forward();
    if (place.m_fixXByEnemyPos) StartBelowTarget(shot);
    return true;
  }

  // The start may lie further outside on the right side than on the left.
  void StartBelowTarget(CreatFlyBulletParam& shot) const {
    shot.initForward = TSVector::forward;
    FP& x = shot.initPos.x;
    if (m_playData->m_targetActor) x = m_playData->m_targetActor->Position().x;
    const TSVector2 range = Context().logic->GetRangeConfig();
    // A range of zero stands for no limits, so x stays as it is.
    if (range == TSVector2::zeroVector) return;
    const FP radius = m_elemData.m_bulletTestParam.m_radius;
    if (x <= -range.x + radius) {
      x = -range.x + radius;
    } else if (x >= range.x + radius) {
      x = range.x + radius;
    }
  }

  // False when there is nobody to aim at.
  bool Aim(CreatFlyBulletParam& shot) const {
    const SkillBulletPosition& place = m_elemData.m_bulletData.m_position;
    switch (place.m_fireDir) {
      case SkillBulletFireDir::FireToTarget: {
        if (!shot.target) return false;
        const TSVector aim = shot.target->DmPoint->GetDummyPosition(place, place.m_posOffset);
        shot.initForward = MoveUtil::GetXZForward(aim, shot.initPos).normalized();
        // A shot without a destination stays without one; an existing one is moved to the point
        // aimed at.
        if (shot.destPos) shot.destPos = aim;
        break;
      }
      case SkillBulletFireDir::Horizontal:
        shot.initForward = TSVector::right;
        // m_posOffset.x is used as a coordinate of the world here, not as a distance from the
        // origin.
        if (place.m_lockX) shot.initPos.x = place.m_posOffset.x;
        break;
      case SkillBulletFireDir::vertical: shot.initForward = TSVector::forward; break;
      case SkillBulletFireDir::ModelForward:
        shot.initForward = SkillShootUtil::GetActorModelForward(*CasterActor);
        break;
      case SkillBulletFireDir::MonsterMoveForward:
        shot.initForward = CasterActor->IsMoveToLeft ? TSVector::left : TSVector::right;
        break;
      // Keeps what GetFirePosition left in initForward: the origin's own direction, or
      // TSVector::forward with m_fixXByEnemyPos. FromScreenCenter sets none.
      default: break;
    }
    return true;
  }

  int32_t m_seqFireIndex = 0;
  FTimer m_fireSeqTimer;
  FP m_distanceRatio = 1;
  SkillBulletVolley::Rays m_listBindBullet;
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemBullet& elemData) {
  return std::make_unique<SkillBulletHandle>(elemData);
}

}  // namespace BattleCore
