// Bullets that fly: straight, in curves, around their caster or along the monsters' paths. When they hit somebody,
// they end, go through, jump to the next enemy or come back. Shapes with hits of their own may fly along.
#pragma once

#include <optional>

#include "battle/bullet/bullet.h"
#include "battle/bullet/shoot_point_damage_func.h"

namespace BattleCore {

class EntityMovePathCmpt;
struct EntityMovePathParam;
struct PathFlip;
struct SkillBulletData;
struct SkillBulletHitSceneParam;
struct SkillElemBullet;
struct SkillFlyBulletMoveMode;

struct CreatFlyBulletParam {
  const SkillElemBullet* elemData = nullptr;  // stays until the battle ends
  TSVector initPos = {};
  TSVector initForward = TSVector::forward;
  std::optional<TSVector> destPos = {};
  ActorRef target = {};
  FP damageRatio = 1;
  FP rangeRatio = 1;
  ActorRef firstIgnorActor = {};                    // from whom it comes: it doesn't hit him the first time
  SkillShootPointNumLimit* m_shardLimit = nullptr;  // belongs to an object that lives longer
};

// Set by the view.
struct FlyBulletVisualInterface {
  Delegate<void(FP flyDistance, FP shootRange, TSVector scale)> FlyBulletScaleChage;
};

class FlyBullet final : public Bullet {
 public:
  FlyBullet();
  ~FlyBullet() override;

  std::string name() const override { return "FlyBullet"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityFlyBullet; }
  void SelfDestroy() override;
  const SkillElemBullet& ElemData() const { return *m_elemData; }

  bool Create(const CreateBulletBaseParam& baseParam, const CreatFlyBulletParam& param);
  bool Update(FP nowTime, FP deltaTime) override;
  void OnDestroyTriggerHitSceneEvent() override;
  void SendCheckHiBulletEvent(const BulletBeHitParam& area) override;
  void MarkWaitDestroy() override;

  FlyBulletVisualInterface VisualInter;

 private:
  // The movement of one frame.
  struct Flight {
    TSVector pos, vel;
    TSVector dir = {};        // of length 1
    FP speed = {};            // the length of `vel` at the start
    bool hasReflect = false;  // something has turned the bullet
  };
  // What is left to do in this frame after the move.
  enum class Moved { GoesOn, IsDone, Ends };
  enum class HitResult { Ends, GoesThrough, Turns };
  struct HitSceneTimer {
    FP lastSendTime;
    int32_t totalSendCount = 0;
  };
  struct BulletHitActorImpact {
    uint32_t m_actorGid;
    FP m_destroyImpactTime;
  };

  FP GetBulletImpactScale() const { return 1 + m_attrSkillRange + m_bulletImpactScale + m_buffImpactScale; }
  void SetPosition(TSVector pos);
  void SetForward(TSVector forward);

  // From start to end (fly_bullet.cpp).
  void BeginFlight(const CreatFlyBulletParam& param);
  void BeginHits(const CreatFlyBulletParam& param);
  void SetGravity(const CreatFlyBulletParam& param);
  void InitShootPoints(const CreatFlyBulletParam& param);
  void InitShootPoint(ShootPointDamageFunc& func, const SkillImpactData& impact, const SkillShootTestParam& shape,
                      SkillShootPointNumLimit* limit);
  void BeginBezier();
  void BeginDiagonal();
  void BeginAround(const CreatFlyBulletParam& param);
  void ChangeDuration(uint32_t skillID, FP durationTime);
  void OnDestroy() override;

  // Movement (fly_bullet_flight.cpp).
  bool HasLeftField() const;
  bool ReturnOnReached();
  Moved EndFlight();
  Moved Move(Flight& flight, FP deltaTime);
  Moved MoveBezier(Flight& flight);
  Moved MoveAround(const Flight& flight, FP deltaTime);
  Moved MoveFixed(const Flight& flight);
  Moved MoveBack(Flight& flight, FP deltaTime);
  Moved MoveFree(Flight& flight, FP deltaTime);
  void Steer(Flight& flight, FP deltaTime);
  bool WaitsForTarget() const;
  void Accelerate(const Flight& flight, FP deltaTime);
  void ChangeFlyForward(TSVector dir);
  void TellScale();
  void ChangeLockTarget();
  ActorEntity* SearchLockTarget() const;
  ActorEntity* FindNextNearActor(TSVector centerPos, ActorRef oldTarget) const;
  void OnStartFly();
  void StartRandomChangeDir();
  void ChangeRandomDir();
  TSVector RotateToRandomDir(TSVector dir, FP deltaTime);
  void CheckSelfEvent(FP deltaTime);

  // Along the monsters' paths (fly_bullet_path.cpp).
  void BeginPath();
  Moved MovePath(const Flight& flight, FP deltaTime);
  void FollowLastHitActor();
  bool CheckovePathBulletHasNextTarget() const;
  void Follow(const EntityMovePathParam& param);
  void OnJumpPoint(uint32_t lastPathID, uint32_t curPathID, TSVector curPos, TSVector lastPos, bool isForward);
  void OnRebuildPath(EntityMovePathCmpt& path);
  PathFlip GetFlip() const;

  // Hits (fly_bullet_hit.cpp).
  bool CheckBulletHit(Flight& flight, bool isFlyBacking);
  ActorEntity* FindHitActor(TSVector way);
  void FilterListActor(OrderedList<ActorEntity*>& list) override;
  HitResult ProcessHitActor(Flight& flight, ActorEntity& actor, bool isFlyBacking);
  HitResult AfterHit(Flight& flight, ActorEntity& actor);
  HitResult GoThrough(ActorEntity& actor);
  HitResult Reflect(Flight& flight, const ActorEntity& actor);
  void Rebound(Flight& flight, const ActorEntity& actor);
  ActorEntity* FindNextNearEnemyActor(const ActorEntity& center) const;
  void OnHitTarget(TSVector flyDir, ActorEntity& actor);
  void FillDamage(ActorEntity& actor, DamageInfo& damage) const;
  void SetHitActorImpact(const ActorEntity& actor);
  FP CalAfterHitActorSpeed(FP speed) const;
  void TriggleHitDelayFly();
  void FireShootPoints();
  void FireShootPoint(ShootPointDamageFunc& func, int32_t shootId);
  void CheckBulletBeHit(const BulletBeHitParam& area, TSVector lastPos, TSVector curPos, TSVector dir);
  void AddBulletImapct(const BulletImapctData& data);
  bool CheckBulltHit(TSVector dir, TSVector pos, TSVector& newDir) const;
  bool ProcessHitScene(Flight& flight);
  void SendHitScenceEvent();
  void SendHitScenceEvent(const SkillBulletHitSceneParam& param, HitSceneTimer& timer);
  void RaiseHitScene(int32_t shootId, TSVector inDir, TSVector normal, Bullet* bullet);

  const SkillElemBullet* m_elemData = nullptr;
  const SkillBulletData* m_bulletData = nullptr;
  const SkillFlyBulletMoveMode* m_flyMoveParam = nullptr;
  bool m_remote = false;

  // State:
  bool m_isFlying = false;   // false: it waits for its start
  bool m_reachDest = false;  // it has arrived, and waits for its end
  FP m_startFlyTime, m_shootFlyTime, m_waitFreeTime;
  FP m_shootRange, m_flyDistance;
  bool m_needFlyBack = false, m_isFlyBacking = false;

  // Movement.
  TSVector m_startPos;
  TSVector m_lastCheckPos;  // the place up to which hits were tested
  TSVector m_currFlyVel;
  TSVector m_forward, m_forwardNormal;  // the last direction that was set, and its normalized form
  FP m_speedAtrrEffect;                 // the caster's bonus that is part of the speed
  FP m_parabolaSpeed;                   // replaces all other speeds; 0: none
  bool m_isFlyDirChanged = false;
  bool m_hasGravity = false;
  FP m_graivty;
  // For bullets that lock no target these keep the values of the last use.
  FP m_changeLockTargetTime;
  TSVector m_randBaseVelDir;
  FTimer m_randomChangeDirTimer;
  bool m_isRotateToRandomTarget = false;
  TSVector m_randomTargetFlyVel;
  FP m_randomRotateSpeed;
  TSVector m_bezierPos, m_firstPoint, m_secondPoint;
  FP m_bezierTime, m_bezierRunTime;
  TSVector m_aroundCenter;
  FP m_curAwaySpeed;
  EntityMovePathCmpt* m_movePathCmpt = nullptr;

  // Size and strength:
  TSVector m_InitScale;
  FP m_attrSkillRange, m_buffImpactScale;
  FP m_damageRatio;
  FP m_bulletThrough;
  // Changes by areas through which it flew:
  FP m_bulletImpactSpeed, m_bulletImpactScale, m_bulletImpactDamageRatio;
  OrderedList<const BulletBeHitParam*> m_allBulletBeHitParams;
  IdSet m_allBulletBeHitParamsState;  // ids of areas that have changed it already

  // Hits:
  int32_t m_hitActorCount = 0, m_reflectActorCount = 0, m_hitSceneCount = 0;
  FlatMap<uint32_t, int32_t> m_perActorHitCount;
  ActorRef m_firstIgnorActor;
  ActorRef m_lastHitActor;
  FP m_lastHitActorTime;
  ActorRef m_lastHitInfo;          // the actor that the last test has found
  ActorRef m_nextReflectHitActor;  // the next actor to hit: so near that no test is needed
  SkillShootPointNumLimit* m_shareLimit = nullptr;
  SkillTriggleShootData m_shootData;
  FP m_hitStartFlyTime, m_nextTriggleDelayFlyTime;  // a hit stops the bullet for a while
  OrderedList<BulletHitActorImpact> m_listAllBulletHitActorImpacts;
  ShootPointDamageFunc m_shootPointFunc, m_centerShootPointFunc;
  TSVector2 m_viewLastPos2D;
  HitSceneTimer m_hitSceneTimer, m_hitSceneTimer2;
  FP m_selfEventParamCounter;
};

}  // namespace BattleCore
