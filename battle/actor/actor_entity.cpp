/*
 * Runs the life of an actor: Create builds its components in a fixed order, CallFixedUpdate drives
 * them, and Destroy ends them in reverse. Two flags, for being destroyed and for being destroyed
 * right now, keep these steps from running into each other. The remaining methods change state,
 * targets or body, and tell listeners, the view or the physics about it.
 */
#include "battle/actor/actor_entity.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/actor_sm.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/actor/skill_attr_cmpt.h"
#include "battle/buff/affix_skill_effect_ctrl.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/battle_plant_cfg_mgr.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/player/affix_data_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/search/actor_physics.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

BattleContext& ActorEntityCmpt::Context() const { return m_actor.Context(); }

ActorEntity::ActorEntity(BattleContext& context) : Entity(context), Event(context), VisualRuntime(*this) {}
ActorEntity::~ActorEntity() = default;

// Has to run before Create, whose components and hooks may read the owner and the side.
void ActorEntity::SetBaseData(uint32_t actorID, ActorEntitySide side, BattlePlayer& ownPlayer) {
  ActorID = actorID;
  Side = side;
  OwnPlayer = &ownPlayer;
  OwnActorID = ownPlayer.PlayerID;
  ConfigData.SetFlipY(ownPlayer.FlipY);
}

// Components run in the order in which they are added here.
bool ActorEntity::Create(ActorEntityCreateData createData) {
  // Stored first, because everything below reads from CreateData.
  CreateData = std::move(createData);
  transform.SetInitPos(CreateData.m_bornPos, CreateData.m_bornForward);
  transform.SetScale(CreateData.m_bornScale);
  // Comes before OnCreate and InitCmpts, since the attributes and hit points set there live in it.
  Data = AddCmpt<ActorData>();
  // On failure the components made so far stay, and there is no visual.
  if (!OnCreate() || !InitCmpts()) return false;
  CreateVisual();
  for (ActorEntityCmpt* cmpt : m_listCmpt) cmpt->OnVisualReady();
  // Set after the loop: components that are there by now have been told, and those added later are
  // told by Add.
  m_isVisualReady = true;
  AfterCreated();
  return true;
}

// The order matters: attributes first, then the size of the body, then the hit points made from
// the attributes. Only after that are the buff manager and the dummy points added, so OnEnterMap
// finds all of them in place.
bool ActorEntity::InitCmpts() {
  SM = AddCmpt<ActorSM>();
  if (!OnInitActorAttr()) return false;
  InitModelAttr();
  OnBodyChanged();
  // A bar count other than 0 means that OnInitActorAttr has already set the hit points, for
  // example with a residue, and they must not be overwritten.
  if (Data->HpCount() == 0 && !IsDied()) SetInitHP();
  BuffMgr = AddCmpt<BuffManger>();
  DmPoint = AddCmpt<EntityDummyPoint>();
  return OnEnterMap();
}

void ActorEntity::CallFixedUpdate(FP deltaTime) {
  if (m_isDestroyed || m_isDestroyAlling) return;
  for (ActorEntityCmpt* cmpt : m_listCmpt) {
    // Start runs right before the component's own first update, not when it is added, so earlier
    // components in the list may already have updated in this frame.
    if (!cmpt->m_callStart) {
      cmpt->Start();
      cmpt->m_callStart = true;
    }
    cmpt->FixedUpdate(deltaTime);
  }
}

void ActorEntity::Destroy() {
  if (m_isDestroyed || m_isDestroyAlling) return;
  SetSkillerInfo(0, 0, {});
  // While this is set, a nested Destroy, Remove or update returns at once and no component can be
  // added, so the list doesn't change under the loop below.
  m_isDestroyAlling = true;
  OnDestroy();
  // In reverse, so that a component can still use those added before it, such as Data, which goes
  // last.
  m_listCmpt.ForEachFromLast([](ActorEntityCmpt* cmpt) {
    // The flag is set before the call, so each component gets OnDestroy at most once, even if
    // Remove has already ended it.
    if (!std::exchange(cmpt->m_calledOnDestroy, true)) cmpt->OnDestroy();
  });
  // Empties only the list for updates. The objects stay in m_ownedCmpt, so pointers such as Data
  // can still be read.
  m_listCmpt.Clear();
  m_isDestroyed = true;
  m_isDestroyAlling = false;
  DestoryVisual();
}

void ActorEntity::AddSkillCaster() { Caster = AddCmpt<SkillCaster>(); }

void ActorEntity::AddPlayerCmpt() {
  SkillAttr = AddCmpt<SkillAttrCmpt>();
  AffixCtrl = AddCmpt<AffixSkillEffectCtrl>();
}

// Says whether components may still be added, and reports a fatal error if not. The name is used
// for the message alone.
bool ActorEntity::MayAddCmpt(std::string_view className) const {
  if (!m_isDestroyed && !m_isDestroyAlling) return true;
  Context().Report(ReportLevel::Fatal, Format("Actor is destoryed, cant add component: {0}, IsDestrying[{1}]",
                                              className, m_isDestroyAlling));
  return false;
}

ActorEntityCmpt* ActorEntity::Add(std::unique_ptr<ActorEntityCmpt> cmpt) {
  ActorEntityCmpt* added = cmpt.get();
  m_ownedCmpt.push_back(std::move(cmpt));
  // Awake runs before the component joins the list, so it isn't updated until Awake is done.
  // Components that Awake itself adds come before it in the list.
  added->Awake();
  m_listCmpt.Add(added);
  if (m_isVisualReady && HasVisual()) added->OnVisualReady();
  return added;
}

// Ends the component and drops its listeners, but keeps the object in m_ownedCmpt, so that a
// caller still inside one of its methods doesn't lose it.
void ActorEntity::Remove(ActorEntityCmpt* cmpt) {
  if (m_isDestroyAlling) return;
  if (!std::exchange(cmpt->m_calledOnDestroy, true)) cmpt->OnDestroy();
  Event.RemoveAllListenerByOwner(cmpt);
  m_listCmpt.Remove(cmpt);
}

// Uses SetHpValue, which neither caps nor checks for death. An HpCount of 0 in the attributes
// counts as one bar.
void ActorEntity::SetInitHP() {
  const ActorAttrData& attr = Data->AttrData();
  Data->SetMaxHp(attr.Hp);
  Data->SetHpValue(attr.Hp);
  Data->SetHpCount(attr.HpCount == 0 ? 1 : attr.HpCount);
}

void ActorEntity::InitModelAttr() {
  ConfigData.SetCapusRadius(FP::Half);
  ConfigData.SetCapusHeight(FP::Half);
}

void ActorEntity::SetCurrState(ActorStateID state) {
  if (m_currState == state) return;
  // The new state is stored before the event, so listeners that ask the actor already see it.
  const ActorStateID old = std::exchange(m_currState, state);
  Event.ActorStateChanged.Send(old, state);
  SendVisualEvent(EntityVisualEvent::ACTOR_STATE_CHANGE, Queueing::Merge);
}

// `current` refers to the member itself, so one comparison and one assignment serve all three
// kinds of target. Setting the same target again sends nothing.
void ActorEntity::ChangeTarget(ActorRef& current, ActorRef target, EntityVisualEvent event) {
  if (current == target) return;
  current = target;
  SendVisualEvent(event, Queueing::Merge);
}
void ActorEntity::SetTarget(ActorRef target) {
  ChangeTarget(m_target, target, EntityVisualEvent::ACTOR_TARGET_CHANGE);
}
void ActorEntity::SetShootTarget(ActorRef target) {
  ChangeTarget(m_shootTarget, target, EntityVisualEvent::ACTOR_SHOOT_TARGET_CHANGE);
}
void ActorEntity::SetMainLockTarget(ActorRef target) {
  ChangeTarget(m_mainlockTarget, target, EntityVisualEvent::ACTOR_MAIN_SHOOT_TARGET_CHANGE);
}

void ActorEntity::SetIsAICanAttackState(bool canAttack) {
  if (std::exchange(m_isAICanAttackState, canAttack) == canAttack) return;
  SendVisualEvent(EntityVisualEvent::ACTOR_AI_CAN_ATTACK_STATE, Queueing::Merge);
}

void ActorEntity::SetSkillerInfo(uint32_t killerId, int32_t magicType, const SkillImpactSource& source) {
  KillCasterId = killerId;
  KillMagicType = magicType;
  KillerSkillImpactSource = source;
}

void ActorEntity::OnBodyChanged() { Context().actorMgr->Physics().OnBodyChanged(Side); }

// Transform, body sizes and physics must change together. The physics comes last, so that it is
// told when the new sizes are in place.
void ActorEntity::SetScale(FP scale) {
  transform.SetScale(scale);
  ConfigData.SetActorScale(scale);
  OnBodyChanged();
}

// The middle of the body lies half its height from the actor's place along z: for a height of 2
// that is +1, or -1 for a flipped actor.
TSVector ActorEntity::GetCurCollideCenterV3() const {
  const FP offset = ConfigData.CollideOffset();
  return Position() + TSVector(0, 0, ConfigData.FlipY() ? -offset : offset);
}

AABBBoxVer ActorEntity::GetCurCollideAABBox() {
  // The cached box lies around the origin, so moving the actor needs no rebuild, only this shift.
  return ConfigData.RuntimeBaseAABBBox().AddOffset(transform.Position2d());
}

void ActorEntity::ImpactSkillAttr(ActorAttrDataType type, FP& value, uint32_t skillId, uint32_t subSkillId) const {
  if (SkillAttr) value += SkillAttr->GetImpactSkillAttr(type, skillId, subSkillId);
}

bool ActorEntity::CheckSetBuffStateId(BuffStateID buffStateId) const {
  // BuffMgr is null until InitCmpts has added it; until then the actor is in no buff state.
  return BuffMgr && BuffMgr->StateMgr().IsBuffState(buffStateId);
}

void ActorEntity::AddBuild(uint32_t buildID, uint32_t actorId) {
  if (OwnPlayer) OwnPlayer->m_affixDataMgr->AddAffix(buildID, actorId, true);
}
void ActorEntity::RmvBuild(uint32_t buildID, uint32_t actorId) {
  if (OwnPlayer) OwnPlayer->m_affixDataMgr->RmvAffix(buildID, actorId);
}

// Adds the passive builds of all levels up to this one: at level 3 the rows for 1, 2 and 3 count.
// Level 0 adds nothing.
void ActorEntity::AddPassiveBuilds(int32_t plantID, int32_t plantLevel) {
  if (plantLevel == 0) return;
  for (const PlantUnlockConfig* unlock : Context().cfg->Plant.GetPlantUnlockConfig(plantID)) {
    const bool isHeros = unlock->IsInitiallyCarried == 1;
    // Rows marked as initially carried go to the player's actor and the others to actors that
    // aren't players, so each actor takes only its own part of the table. A build ID of 0 means
    // that the row unlocks none.
    if (unlock->Level <= plantLevel && unlock->UnlockPassiveBuildID > 0 && isHeros == IsPlayer()) {
      AddBuild(unlock->UnlockPassiveBuildID, ActorID);
    }
  }
}

}  // namespace BattleCore
