// Elements that fire bullets after a hit, a kill, a wall, a movement or another bullet.
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/display/bullet.h"
#include "battle/element/skill_bullet_volley.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/frame/timer.h"
#include "battle/level/battle_level_logic.h"
#include "battle/move/move_cmpt_param.h"
#include "battle/num/ts_math.h"
#include "battle/search/find_target_helper.h"
#include "battle/shot/skill_repeat_play_data.h"
#include "battle/shot/skill_shoot_util.h"

namespace BattleCore {
namespace {

using Place = SkillElemPositionType;
using FireDir = SkillBulletFireDir;

// Turns each kind of event into a start position and a direction, and passes both to
// CreateBulletInst as one shot. There the shot becomes a volley, whose first part is fired at once
// and whose rest, if there is more than one shot, comes from a loop timer. The handle holds the
// state of one such sequence at a time, while single shots don't need that state.
class SkillRepeatBulletHandle final : public SkillTemplateRepeatHandle<SkillElemBullet> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  std::string CheckElementConfig() const override { return CheckShootId(m_elemData.m_impactData.m_shootId, true); }

  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    if (!Caster()) return;
    // Unless the caster aims at targets, the direction doesn't depend on who was hit, so the event
    // gets one shot and the list is not walked through.
    if (m_place.m_type == Place::FromCaster && m_place.m_fireDir != FireDir::FireToTarget) return FireAhead();
    ForEachTarget(shoot, triggleCount, [&](const SkillShootTargetData& each) {
      if (each.m_target.Remains() && CanTriggerTarget(each)) AnswerTarget(shoot, each);
    });
  }

  // The bullet starts on the victim, who is entered as the first actor to ignore, but it flies in
  // the caster's direction.
  void OnKillTarget(ActorRef target) override {
    if (!target) return;
    CreatFlyBulletParam shot = CreateFlyParam(target->DmPoint->GetDummyPosition(m_place, m_place.m_posOffset));
    shot.firstIgnorActor = target;
    FireForward(shot);
  }
  void OnSelfTrigger() override {
    if (Caster()) FireForward(CreateFlyParam(CasterPoint()));
  }
  void OnTranslateFinish() override { OnSelfTrigger(); }
  // The start is taken from TranslatePos rather than from a dummy point, and the offset is added
  // without turning it.
  void OnTranslateStart() override {
    if (Caster()) FireForward(CreateFlyParam(Caster()->TranslatePos + m_place.m_posOffset));
  }

  // The order of steps matters: the start is set first, then the aim is measured from it, and last
  // the start is moved along the aim.
  void OnHitScene(const HitWallTriggerData& hit) override {
    if (!Caster()) return;
    CreatFlyBulletParam shot = CreateFlyParam({});
    if (m_place.m_type == Place::FromCaster) {
      shot.initPos =
          Caster()->DmPoint->GetDummyPosition(m_place.m_shootPoint, m_place.m_posOffset, m_place.m_isGlobalPos);
    } else if (m_place.m_type == Place::FromHitPoint) {
      // The offset runs along the wall's normal. A hit at x = 5 on a wall with normal (-1, 0, 0)
      // and an offset of 0.5 starts at x = 4.5.
      shot.initPos = hit.hitPos + hit.hitNormal * m_place.m_posOffsetNormal;
    } else {
      return Context().Report(ReportLevel::Fatal,
                              Format("Invalid skill fire type: {0}, SkillId[{1}]", m_place.m_type, m_skillId));
    }
    // No bullet is fired if an enemy was wanted and none was found.
    if (!AimFromWall(hit, shot)) return;
    const SkillBulletTestParam& test = m_elemData.m_bulletTestParam;
    if (m_place.m_type == Place::FromHitPoint && test.m_type == SkillBulletTestType::SphereRay) {
      // The direction can have any length, so it is normalized before the step. A radius of 0.3
      // moves the start by 0.6.
      shot.initPos += shot.initForward.normalized() * test.m_radius * 2;  // so that it doesn't begin in the wall
    }
    CreateBulletInst(shot);
  }

  // The new bullet starts where the old one is. Two fire directions are handled, the old bullet's
  // own and the nearest enemy, and with others nothing is fired.
  void TriggerBulletSelfEvent(Bullet& bullet, uint8_t) override {
    if (ActorEntityHelper::IsDied(bullet.Caster())) return;
    CreatFlyBulletParam shot = CreateFlyParam(bullet.transform.Position());
    shot.damageRatio = m_data.m_hitActorDamageRatio;
    if (m_place.m_fireDir == FireDir::BulletForward) {
      shot.initForward = bullet.transform.Forward();
      // Only the z part of the offset is used, and it is measured along the flight, so a positive
      // value starts the new bullet ahead of the old one.
      shot.initPos += shot.initForward * m_place.m_posOffset.z;
    } else if (m_place.m_fireDir != FireDir::FireAsNearEnemy || !AimAtNearEnemy(shot, {})) {
      return;
    }
    CreateBulletInst(shot);
  }

 private:
  // The timer's action points to this handle, so a running sequence must end with it.
  void OnDestroy() override { Context().timerMgr->DestroyTimer(m_fireSeqTimer); }

  // Needs a living reference to the caster, which the event methods test before they come here.
  TSVector CasterPoint() const { return Caster()->DmPoint->GetDummyPosition(m_place, m_place.m_posOffset); }

  CreatFlyBulletParam CreateFlyParam(TSVector start) {
    const FP interval = m_elemData.m_impactData.m_shareFireInterval;
    // An interval below FP::EN4 means no shared limit. Otherwise the bullet gets a pointer to a
    // limit that m_ownPlayData keeps, so several shots can be counted against the same one.
    return {.elemData = &m_elemData,
            .initPos = start,
            .m_shardLimit = interval >= FP::EN4 ? &m_ownPlayData->TryGetOrCreateShareLimit(interval) : nullptr};
  }

  // Fires one shot for the whole event, whatever the number of targets.
  void FireAhead() {
    CreatFlyBulletParam shot = CreateFlyParam(CasterPoint());
    switch (m_place.m_fireDir) {
      case FireDir::Horizontal: shot.initForward = TSVector::right; break;
      // Leaves the direction as the parameter sets it by default, as FireForward does for this
      // type.
      case FireDir::vertical: break;
      case FireDir::ModelForward: shot.initForward = SkillShootUtil::GetActorModelForward(*Caster()); break;
      case FireDir::MonsterMoveForward:
        shot.initForward = Caster()->IsMoveToLeft ? TSVector::left : TSVector::right;
        break;
      default: shot.initForward = Caster()->Forward(); break;
    }
    CreateBulletInst(shot);
  }

  void AnswerTarget(const SkillTriggleShootData& shoot, const SkillShootTargetData& hit) {
    ActorEntity& target = *hit.m_target.Remains();  // if he is gone meanwhile, the place where he was
    switch (m_place.m_type) {
      case Place::FromCaster: return FireFromCaster(target);
      case Place::FromTarget: return FireFromTarget(hit);
      case Place::FromTriggerRuleEventPos: {
        const TSVector start = shoot.m_trigleRuleEventPos + m_place.m_posOffset;
        TSVector forward = MoveUtil::GetXZForward(target.Position(), start);
        // The flat direction is zero if the target stands right at the start, and a bullet needs
        // some direction. A random point of (0.6, -0.3) gives (0.6, 0, -0.3), which stays level.
        if (forward == TSVector::zero) {
          const TSVector2 random = Context().RandomInsideCircle(1);
          forward = {random.x, 0, random.y};
        }
        return FireAt(target, start, forward, shoot.m_TrigleRuleEventIgnoreEntity);
      }
      case Place::FromScreenCenter:
        return FireAt(target, Context().logic->GetScreenCenter() + m_place.m_posOffset, TSVector::forward,
                      shoot.m_TrigleRuleEventIgnoreEntity);
      // The start is measured from the target's dummy point, not from the caster. If the offset
      // puts it 10 above the breast, the direction points 10 straight down at the target.
      case Place::FromCasterOffset: {
        const TSVector start = target.DmPoint->GetDummyPosition(m_place, m_place.m_posOffset);
        const TSVector breast = target.DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_BREAST);
        return FireAt(target, start, breast - start, shoot.m_TrigleRuleEventIgnoreEntity);
      }
      default: return;
    }
  }

  // Builds a fresh shot, so values that a caller has set on its own shot get lost unless they are
  // passed in here. The direction is taken as it comes, without being normalized.
  void FireAt(ActorEntity& target, TSVector start, TSVector forward, ActorRef ignored) {
    CreatFlyBulletParam shot = CreateFlyParam(start);
    shot.initForward = forward;
    shot.destPos = target.Position();
    shot.target = target;
    shot.firstIgnorActor = ignored;
    CreateBulletInst(shot);
  }

  void FireFromCaster(ActorEntity& target) {
    CreatFlyBulletParam shot = CreateFlyParam(CasterPoint());
    // This must come before the forward offset, which needs the direction and may find the start
    // already moved in x.
    FixStartPos(target, shot);
    if (m_place.m_openFireForwardOffset) {
      // Begins nearer to the target, but never on it.
      const FP squared = TSVector(shot.initForward.x, 0, shot.initForward.z).sqrMagnitude();
      const FP offset = Caster()->ConfigData.RuntimeFireOffset;
      const bool isFar = squared >= offset * offset;
      const FP step = isFar ? offset : TSMath::Max(FP::Zero, FP::Sqrt(squared) - FP::EN4);
      shot.initPos += shot.initForward.normalized() * step;
    }
    FireAt(target, shot.initPos, shot.initForward, {});
  }

  // Flies on in the direction of the hit.
  void FireFromTarget(const SkillShootTargetData& hit) {
    CreatFlyBulletParam shot =
        CreateFlyParam(hit.m_target.Remains()->DmPoint->GetDummyPosition(m_place, m_place.m_posOffset));
    shot.initForward = hit.m_inDir;
    shot.damageRatio = m_data.m_hitActorDamageRatio;
    // The bullet starts at this target, so he is marked as the first to ignore.
    shot.firstIgnorActor = hit.m_target;
    if (m_place.m_fireDir == FireDir::Horizontal) {
      shot.initForward = TSVector::right;
      // The offset is used here as an absolute x. With -4 the bullet starts at x = -4 wherever the
      // target stands.
      if (m_place.m_lockX) shot.initPos.x = m_place.m_posOffset.x;
    } else if (m_place.m_fireDir == FireDir::FireAsNearEnemy) {
      // An empty reference excludes nobody, so the target that was hit may be chosen again.
      // Without an enemy in reach no bullet is fired.
      if (!AimAtNearEnemy(shot, m_place.m_searchContainSelf ? ActorRef() : hit.m_target)) return;
    }
    CreateBulletInst(shot);
  }

  // This direction also counts for elements that fire to the side.
  void FireForward(CreatFlyBulletParam shot) {
    if (!Caster()) return;
    if (m_place.m_fireDir == FireDir::Horizontal && m_place.m_lockX) shot.initPos.x = m_place.m_posOffset.x;
    // For the vertical type the default direction stays. The other types, Horizontal included,
    // take the caster's, unlike in FireAhead.
    if (m_place.m_fireDir != FireDir::vertical) shot.initForward = Caster()->Forward();
    CreateBulletInst(shot);
  }

  // The normal is the direction unless a case replaces it. The result is false only when a near
  // enemy was asked for and none was found.
  bool AimFromWall(const HitWallTriggerData& hit, CreatFlyBulletParam& shot) {
    shot.initForward = hit.hitNormal;
    switch (m_place.m_fireDir) {
      // Mirrors the flight at the wall: a direction of (1, 0, 1) against a normal of (-1, 0, 0)
      // becomes (-1, 0, 1).
      case FireDir::FireAsReflect: shot.initForward = TSVector::Reflect(hit.hitInDir, hit.hitNormal); break;
      case FireDir::FireAsInDir: shot.initForward = hit.hitInDir; break;
      case FireDir::FireFromCasterToPoint:
        // This reads initPos, so the caller must have set it. The destination is the hit point
        // brought down to ground height.
        shot.initForward = hit.hitPos - shot.initPos;
        shot.destPos = {hit.hitPos.x, MoveUtil::GroundHeight, hit.hitPos.z};
        break;
      case FireDir::FireAsNearEnemy:
        if (!AimAtNearEnemy(shot, {})) return false;
        // The enemy has given the direction, but without m_lockTarget the bullet doesn't get him
        // as its target.
        if (!m_data.m_lockTarget) shot.target = {};
        break;
      case FireDir::vertical:
        shot.initForward = TSVector::back;
        shot.initPos.z += m_place.m_posZOffset;
        break;
      default: break;
    }
    return true;
  }

  // Changes the shot only on success. A caller that gets false still has its earlier direction,
  // and the callers here then fire nothing.
  bool AimAtNearEnemy(CreatFlyBulletParam& shot, ActorRef ignored) {
    ActorEntity* enemy = FindNearEnemy(shot.initPos, ignored);
    if (!enemy) return false;
    shot.target = enemy;
    shot.initForward = MoveUtil::GetXZForward(enemy->Position(), shot.initPos);
    // An enemy right on the start gives no direction, so straight ahead is used.
    if (shot.initForward == TSVector::zero) shot.initForward = TSVector::forward;
    return true;
  }

  // Searches around the given point, not around the caster, who serves to tell which side is
  // hostile. A null result means that nobody was found or the search type isn't handled here.
  ActorEntity* FindNearEnemy(TSVector center, ActorRef ignored) {
    FindTargetHelper& find = Context().actorMgr->FindTarget();
    ActorEntity& caster = *Caster();
    const ActorEntitySideFilter side = ActorEntityHelper::GetEnemySide(caster);
    const FP distance = m_place.m_distanceEnemy;
    const SkillDispFindTargetType type = m_place.m_targetSelectType;
    switch (type) {
      case SkillDispFindTargetType::FindNear: {
        Scratch<ActorEntity*> found(Context().pools);
        find.FindNearActor(caster, center, side, distance, 1, ignored, false, false, FindNearSortType::SortByZ,
                           *found);
        // The list goes back to the pool at the end of this block, but the pointer is copied out
        // before that.
        return found->Empty() ? nullptr : (*found)[0];
      }
      case SkillDispFindTargetType::FindRand: return find.FindNearRandomActor(center, side, distance, ignored);
      case SkillDispFindTargetType::MinHp:
      // Both types share one search, and the last argument picks the highest hit points over the
      // lowest.
      case SkillDispFindTargetType::MaxHp:
        return find.FindNearActorByHP(center, side, distance, ignored, type == SkillDispFindTargetType::MaxHp);
      case SkillDispFindTargetType::FindDisMainActor:
        return find.FindNearActorByDisMainActor(center, side, distance, ignored);
    }
    return nullptr;
  }

  // Bullets that start below their targets keep some distance from the last one.
  void FixStartPos(ActorEntity& target, CreatFlyBulletParam& shot) const {
    // The aim at the target's dummy point is what remains unless m_fixXByEnemyPos is set. With it,
    // the bullet flies straight ahead from the target's x.
    shot.initForward = target.DmPoint->GetDummyPosition(m_place.m_targetPoint) - shot.initPos;
    if (!m_place.m_fixXByEnemyPos) return;
    shot.initForward = TSVector::forward;
    FP& x = shot.initPos.x;
    x = target.Position().x;
    const FP offset = x - m_lastTrrigleBulletPosX;
    if (FP::Abs(offset) >= m_place.m_fixXLastBulletDis) return;
    // If the last shot began at this same x, the side is chosen towards zero. With both at x = 2
    // and a radius of 0.3, the start moves to 1.4, and with both at -2 it moves to -1.4.
    const bool toLeft = offset == FP::Zero ? x > FP::Zero : offset > FP::Zero;
    x += 2 * m_elemData.m_bulletTestParam.m_radius * (toLeft ? -1 : 1);
  }

  void CreateBulletInst(const CreatFlyBulletParam& shot) {
    // Kept for the next FixStartPos. Every shot that comes through here counts, even if it is then
    // refused, but the later shots of a sequence don't.
    m_lastTrrigleBulletPosX = shot.initPos.x;
    const SkillBulletVolley volley{
        BulletMgr::CreateBaseParam(Caster(), m_skillId, m_skill->AttrDamageData, CurrentCast()), shot};
    // A single shot needs no timer and no stored state, so it can be fired even while a sequence
    // is running.
    if (volley.ShotCount() <= FP::One) {
      volley.Fire(0);
      return;
    }
    // There is room for one sequence only. A second one would overwrite the volley and index that
    // the timer is using, so it is dropped with a warning.
    if (!FTimer::IsNull(m_fireSeqTimer)) {
      return Context().Report(ReportLevel::Warning,
                              Format("CreateBulletInst failed, now is firing  skill : {0}", m_skillId));
    }
    m_volley = volley;
    // Shot 0 is fired just below, so the timer goes on with 1.
    m_seqFireIndex = 1;
    // Firing can have effects that destroy this handle, and a timer set up afterwards would call
    // into it. If the first shot gives no bullet, the sequence doesn't start either.
    if (volley.Fire(0) < 1 || IsDestroyed()) return;
    // AimAgain skips the actors on this list, so the first target has to be on it before the timer
    // runs.
    if (shot.target) m_ignoreList.Add(shot.target.Get());
    Context().timerMgr->CreateLoopTimer(m_fireSeqTimer, "Bullet", m_data.m_seqTimeBulletInterval,
                                        TimerAction::Of<&SkillRepeatBulletHandle::FireForDirSeq>(this));
  }

  // The sequence ends on the tick in which the volley fires nothing. Clearing the list then lets
  // the next sequence choose the same targets again.
  void FireForDirSeq() {
    const bool isAlone = ActorEntityHelper::IsDied(m_volley.flyParam.target);
    // With m_reSearchTarget a new aim is taken on every tick, and with m_killReSearchTarget only
    // once the present target is dead.
    if (m_data.m_reSearchTarget || (m_data.m_killReSearchTarget && isAlone)) AimAgain();
    if (m_volley.Fire(m_seqFireIndex++) > 0) return;
    m_ignoreList.Clear();
    Context().timerMgr->DestroyTimer(m_fireSeqTimer);
  }

  // Aims at another target with each shot of a sequence.
  void AimAgain() {
    // Without a caster the old aim stays and the sequence goes on, and the same holds if the
    // search finds nobody.
    if (!Caster()) return;
    Scratch<ActorEntity*> found(Context().pools);
    Context().actorMgr->FindTarget().FindTargetBySeleEnemyParam({.caster = *Caster(),
                                                                 .centerPos = Caster()->Position(),
                                                                 .param = m_data.m_searchTargetParam,
                                                                 .skillId = m_skillId,
                                                                 .subSkillId = m_elemData.m_subSkillID,
                                                                 .ignoreList = &m_ignoreList,
                                                                 .forSkillTarget = true},
                                                                *found);
    if (found->Empty()) return;
    ActorEntity& target = *(*found)[0];
    m_volley.flyParam.target = target;
    // Changes the direction of the stored volley and, with m_fixXByEnemyPos, its x. The rest of
    // the start stays as it was for the first shot.
    FixStartPos(target, m_volley.flyParam);
    m_ignoreList.Add(&target);
  }

  const SkillBulletData& m_data = m_elemData.m_bulletData;
  // Refers into m_data, so it must stay declared after it, since members are initialized in the
  // order of their declaration.
  const SkillBulletPosition& m_place = m_data.m_position;
  // The distance to this value is so large that the first shot isn't shifted. Half of the maximum
  // leaves room for the subtraction in FixStartPos.
  FP m_lastTrrigleBulletPosX = FP::MaxValue * FP::Half;  // far from any real place
  FTimer m_fireSeqTimer;
  // Of the running sequence:
  SkillBulletVolley m_volley;
  int32_t m_seqFireIndex = 0;
  // Plain pointers that own nothing, to be compared during the search.
  OrderedList<ActorEntity*> m_ignoreList;
};

}  // namespace

SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemBullet& elemData) {
  return std::make_unique<SkillRepeatBulletHandle>(elemData);
}

}  // namespace BattleCore
