// The base of all actors: monsters, heroes, plants, pets, and the one that casts a player's spells. It has what
// they share: identity, state, targets, events, and the components with everything else.
#pragma once

#include <memory>
#include <typeinfo>

#include "battle/actor/actor_config_data.h"
#include "battle/actor/actor_create_data.h"
#include "battle/actor/actor_entity_cmpt.h"
#include "battle/actor/actor_event_dispatcher.h"
#include "battle/entity/entity.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {

class ActorData;
class ActorMoveCmpt;
class ActorSM;
class AffixSkillEffectCtrl;
class BuffManger;
class EntityDummyPoint;
class SkillAttrCmpt;
class SkillCaster;
enum class BuffStateID : int32_t;

class ActorEntity : public Entity {
 public:
  explicit ActorEntity(BattleContext& context);
  ~ActorEntity() override;

  // ActorEntityMgr calls these, to make, update and destroy actors.
  void SetBaseData(uint32_t actorID, ActorEntitySide side, BattlePlayer& ownPlayer);
  bool Create(ActorEntityCreateData createData);
  void CallFixedUpdate(FP deltaTime);
  void Destroy();

  uint32_t ActorID = 0;
  ActorEntitySide Side = ActorEntitySide::SideNone;
  BattlePlayer* OwnPlayer = nullptr;
  uint64_t OwnActorID = 0;  // role id of the player
  ActorEntityCreateData CreateData;
  ActorEntityEventDispatcher Event;
  ActorConfigData ConfigData;
  ActorVisualRuntime VisualRuntime;

  // Components that are needed all the time. Each is also in the list of components; null when this kind has none.
  ActorData* Data = nullptr;
  ActorSM* SM = nullptr;
  BuffManger* BuffMgr = nullptr;
  EntityDummyPoint* DmPoint = nullptr;
  ActorMoveCmpt* MoveCmpt = nullptr;
  SkillCaster* Caster = nullptr;
  SkillAttrCmpt* SkillAttr = nullptr;
  AffixSkillEffectCtrl* AffixCtrl = nullptr;

  // The actor's component of exactly this class; the first call makes it. Null, with a report, once the actor is
  // being destroyed.
  template <class T>
  T* AddCmpt() {
    if (!MayAddCmpt(TypeName<T>())) return nullptr;
    T* present = GetCmpt<T>();
    return present ? present : static_cast<T*>(Add(std::make_unique<T>(*this)));
  }
  template <class T>
  T* GetCmpt() const {
    for (ActorEntityCmpt* cmpt : m_listCmpt) {
      if (typeid(*cmpt) == typeid(T)) return static_cast<T*>(cmpt);
    }
    return nullptr;
  }
  template <class T>
  void RemoveCmpt() {
    if (T* cmpt = GetCmpt<T>()) Remove(cmpt);
  }
  void AddSkillCaster();
  void AddPlayerCmpt();  // adds what builds and perks need

  // Answers that differ between the kinds of actors.
  std::string name() const override { return m_actorName; }
  virtual ActorEntityType ActorType() const = 0;
  virtual uint32_t ActorConfigId() const = 0;
  virtual uint32_t GetSkillByIdx(int32_t) const { return 0; }
  virtual int32_t GetAITaskID() const { return 0; }
  virtual bool IsBoss() const { return false; }
  virtual bool IsWorldBoss() const { return false; }
  virtual bool IsElite() const { return false; }
  virtual bool IsPlayer() const { return false; }
  virtual bool CanFly() const { return false; }
  virtual bool CanDragMove() const { return true; }
  virtual uint32_t GetCurMovePathID() const { return 0; }
  virtual int32_t GetLeftPathCount() const { return 0; }
  virtual int32_t GetSkillCostMp(int32_t originCost) const { return originCost; }
  virtual void RecordDamage(const DamageInfo&, int32_t /*monsterType*/) {}
  virtual void SetInitHP();

  // Listeners and the view are told when the state changes.
  ActorStateID CurrState() const { return m_currState; }
  void SetCurrState(ActorStateID state);
  bool IsDied() const { return m_currState == ActorStateID::Die; }
  bool IsDestroyed() const { return m_isDestroyed; }
  // Asks the state machine for another state. It may refuse.
  void SendStateEvent(ActorStateEvent event) { Event.ActorStateEvent.Send(event); }

  ActorRef Target() const { return m_target; }
  void SetTarget(ActorRef target);
  ActorRef ShootTarget() const { return m_shootTarget; }
  void SetShootTarget(ActorRef target);
  ActorRef MainLockTarget() const { return m_mainlockTarget; }
  void SetMainLockTarget(ActorRef target);
  // The last target of each skill.
  ActorRef GetCurTarget(uint32_t skillId) const { return m_targetRecord.Get(skillId); }
  void RecordTarget(uint32_t skillId, ActorRef target) { m_targetRecord[skillId] = target; }
  bool IsAICanAttackState() const { return m_isAICanAttackState; }
  void SetIsAICanAttackState(bool canAttack);

  // Remembers who has killed the actor, until the actor is destroyed.
  void SetSkillerInfo(uint32_t killerId, int32_t magicType, const SkillImpactSource& killerSkillImpactSource);
  int32_t KillMagicType = 0;
  uint32_t KillCasterId = 0;
  SkillImpactSource KillerSkillImpactSource;

  uint32_t WeaponSkillId = 0;
  int32_t ActorAttrID = 0;
  int32_t BornIdx = 0;
  FP m_waitDestroyTime;  // when the corpse is removed
  int32_t SkillDispSwitchLevel = 0;
  TSVector TranslatePos;
  bool IsLeaveMap = false;

  // For views. The components that move the actor set these.
  ActorModelForward ModelForward = ActorModelForward::NONE;
  ActorMoveDir MoveDir = ActorMoveDir::None;
  TSVector MoveForward = TSVector::forward;
  bool IsMoveToLeft = false;

  TSVector Position() const { return transform.Position(); }
  TSVector Forward() const { return transform.Forward(); }
  void SetScale(FP scale);
  // The middle of the body on the ground.
  TSVector2 GetCurCollideCenter() const {
    const FP offset = ConfigData.CollideOffset();
    return transform.Position2d() + TSVector2(0, ConfigData.FlipY() ? -offset : offset);
  }
  TSVector GetCurCollideCenterV3() const;
  AABBBoxVer GetCurCollideAABBox();

  // Adds to `value` what builds, perks and buffs give for this skill.
  void ImpactSkillAttr(ActorAttrDataType type, FP& value, uint32_t skillId, uint32_t subSkillId) const;
  bool CheckSetBuffStateId(BuffStateID buffStateId) const;

  // Adds or removes a build of the player, which also counts for other actors.
  void AddBuild(uint32_t buildID, uint32_t actorId);
  void RmvBuild(uint32_t buildID, uint32_t actorId);

 protected:
  void OnPlaceChanged() override { OnBodyChanged(); }

  // Steps of Create, in this order. When one answers false, the actor isn't made.
  virtual bool OnCreate() { return true; }
  virtual bool OnInitActorAttr() { return true; }
  virtual void InitModelAttr();
  virtual bool OnEnterMap() { return true; }
  virtual void AfterCreated() {}
  virtual void OnDestroy() {}

  // Adds the builds that a plant of this level brings for this actor: some are the hero's, the others its own.
  void AddPassiveBuilds(int32_t plantID, int32_t plantLevel);

  std::string m_actorName;

 private:
  void OnBodyChanged();
  bool MayAddCmpt(std::string_view className) const;
  ActorEntityCmpt* Add(std::unique_ptr<ActorEntityCmpt> cmpt);
  void Remove(ActorEntityCmpt* cmpt);
  bool InitCmpts();
  void ChangeTarget(ActorRef& current, ActorRef target, EntityVisualEvent event);

  OrderedList<ActorEntityCmpt*> m_listCmpt;
  std::vector<std::unique_ptr<ActorEntityCmpt>> m_ownedCmpt;  // also those that were removed
  ActorStateID m_currState = ActorStateID::Idle;
  ActorRef m_target, m_shootTarget, m_mainlockTarget;
  FlatMap<uint32_t, ActorRef> m_targetRecord;
  bool m_isAICanAttackState = false;
  bool m_isVisualReady = false;
  bool m_isDestroyAlling = false;
  bool m_isDestroyed = false;
};

inline bool ActorRef::Present() const { return m_actor && !m_actor->IsDestroyed(); }
inline ActorRef::operator bool() const { return Present(); }
inline ActorEntity* ActorRef::Get() const { return Present() ? m_actor : nullptr; }
inline ActorEntity* ActorRef::operator->() const {
  if (!Present()) RaiseNone("ActorEntity");
  return m_actor;
}
inline ActorEntity& ActorRef::operator*() const { return *operator->(); }
inline bool ActorRef::operator==(ActorRef other) const {
  return m_actor == other.m_actor || (!Present() && !other.Present());
}

}  // namespace BattleCore
