// A shape that hits everything in it as long as it lives. It stays at its place, or follows an actor or a bullet,
// circles, grows, or turns to its targets.
#pragma once

#include <optional>

#include "battle/bullet/bullet.h"
#include "battle/bullet/shoot_point_damage_func.h"

namespace BattleCore {

class BattlePlayer;
class SkillShootPointNumLimit;
struct SkillElemShootPoint;
struct SkillShootPointScaleParam;

struct CreateShootPointBulletParam {
  const SkillElemShootPoint* elemData = nullptr;  // stays until the battle ends
  ActorRef bindEntity = {};                       // the actor on which it is put
  bool isBindActor = false;                       // false: it stays at its first place
  PoolRef<Bullet> bindBullet = {};                // the bullet that it follows
  TSVector initPos = {};
  TSVector initForward = {};
  bool IsInitFaward = false;  // use the given direction also on an actor
  SkillShootPointNumLimit* shareLimit = nullptr;
  uint32_t sourceTargetActorId = 0;
  uint32_t sourceHandleGid = 0;
};

// Makes the element's shoot point at `initPos`, or several of them in a ring or fan, if the element asks for that.
// Only those of a group may be bound to an actor or a bullet.
void CreateShootPointGroup(const CreateBulletBaseParam& baseParam, CreateShootPointBulletParam param);

struct ShootPointBulletVisualInterface {
  Delegate<void()> ShowEtraEffect, DestroyAnim;
};

class ShootPointBullet final : public Bullet {
 public:
  ShootPointBullet();
  ~ShootPointBullet() override;

  std::string name() const override { return "ShootPointBullet"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityShootPointBullet; }
  void SelfDestroy() override;
  const SkillElemShootPoint& ElemData() const { return *m_elemData; }

  void SetDamageRatio(FP ratio) { m_damageRatio = ratio; }
  bool Create(CreateBulletBaseParam baseParam, const CreateShootPointBulletParam& param);
  bool Update(FP nowTime, FP deltaTime) override;
  void OnDestroyTriggerHitSceneEvent() override;

  ActorRef BindActor() const { return m_bindActor; }
  uint32_t SourceTargetActorId = 0;
  uint32_t SourceHandleGid = 0;
  uint32_t SubSkillId() const { return m_source.m_subSkillld; }
  ShootPointBulletVisualInterface VisualInter;

 private:
  enum class TurnState : int32_t { SearchTarget = 0, RotateTarget = 1, ArriveTarget = 2 };
  using MoveUpdate = bool (ShootPointBullet::*)(FP deltaTime);

  void OnDestroy() override;
  void ChangeDuration(uint32_t skillID, FP durationTime);
  FP LifeTime() const;
  void InitFuncs(const CreateShootPointBulletParam& param);
  void InitFunc(ShootPointDamageFunc& func, const SkillImpactData& impact, const SkillShootTestParam& shape,
                SkillShootPointNumLimit* limit) const;
  void FireBeforeEnd(FP nowTime);
  bool TryFire(FP nowTime);
  void FreezeCells(FP nowTime) const;
  void SendHitScenceEvent(FP nowTime);
  void RaiseHitScene(int32_t shootId);

  // Place and movement (shoot_point_move.cpp). Movements answer false when the thing that they follow is gone.
  void ResetMove();
  void BindPosition(const CreateShootPointBulletParam& param);
  void BindPosition(TSVector initPos, TSVector forward);
  TSVector ForwardOnCaster(const CreateShootPointBulletParam& param) const;
  TSVector FirstPosition(const ActorEntity& followed, ActorRef target) const;
  TSVector TowardsShootTarget(TSVector pos, const ActorEntity& actor) const;
  void ChooseMove(FP startAngle);
  void BeginRotate();
  void BeginDistance();
  void SetCenter(TSVector center);
  void SetForward(TSVector forward);
  void SetScale(FP deltaTime);
  void SetEffectScale();
  bool UpdateWorldStatic(FP deltaTime);
  bool UpdateFollowActor(FP deltaTime);
  bool UpdateFollowRotateActor(FP deltaTime);
  bool UpdateFollowRotateActorEx(FP deltaTime);
  bool UpdateWorldStaticRotate(FP deltaTime);
  bool UpdateFollowBulletRotate(FP deltaTime);
  bool UpdateFollowTargetRotate(FP deltaTime);
  bool UpdateRotate(FP deltaTime, FP distance);
  bool WaitsToRotate() const;
  void Turn(FP deltaTime);
  void PlaceAround(TSVector base, TSVector direction, FP distance, FP deltaTime);
  TSVector RotateDirection();
  void CheckPause();
  void CheckGoal(FP distance);
  void SearchTurnTarget();
  void TurnToTarget(FP deltaTime);

  const SkillElemShootPoint* m_elemData = nullptr;
  BattlePlayer* m_ownerPlayer = nullptr;  // whose cells it may freeze
  ActorRef m_bindActor;
  PoolRef<Bullet> m_bindBullet;
  FP m_damageRatio = 1;
  FP m_createTime, m_lifeTime;
  FP m_buffImpactScale, m_attrSkillRange;
  FP m_lastSendTime;
  int32_t m_totalSendCount = 0;

  ShootPointDamageFunc m_damageFunc, m_centerDamageFunc;
  bool m_hasDamageFunc = false, m_hasCenterFunc = false;
  std::unique_ptr<SkillShootPointNumLimit> m_shareLimit;  // shared by the two functions

  MoveUpdate m_updateMove = nullptr;  // null: it doesn't move
  TSVector m_initForward = TSVector::forward;
  // If the movement doesn't set these, they keep the values of the last use.
  const SkillShootPointScaleParam* m_curScaleParam = nullptr;
  FP m_curRotateSpeedFoward = 1;  // 1 or -1
  FP m_curTotalChangeDegree;      // since it last changed its direction

  FP m_scaleCurNum, m_scaleRunTime;
  FP m_rotateDegree, m_startRotateTime;
  bool m_init = false;                 // whether it was placed once
  std::optional<TSVector> m_rotParam;  // the direction from the caster to his target

  // For movements whose distance changes:
  bool m_needUpdateDis = true;
  FP m_curSpeed, m_lastDis, m_outDis, m_inDis;
  int32_t m_curSpeedDire = 1;
  uint32_t m_curBacktrackCnt = 0;
  bool m_needBacktrackKeep = false;  // it has paused at this end of its way
  FP m_lastBacktrackKeepTime;
  bool m_isMaxBacktrackCnt = false;
  bool m_isReverseBacktrack = false;

  TurnState m_curState = TurnState::SearchTarget;
  FP m_arriveTargetTime;
  TSVector m_newForward;
};

}  // namespace BattleCore
