#include "client/actor/actor_states.h"

#include <utility>

#include "base/format.h"
#include "battle/actor/actor_entity.h"
#include "client/actor/actor_manager.h"
#include "client/effect/effect_sys.h"
#include "core/time/game_timer.h"
#include "game/text/param_config_mgr.h"

using BattleCore::ActorEntityType;
using BattleCore::ActorStateID;
using BattleCore::VisualParam;
using enum BattleCore::EntityVisualEvent;

namespace {

constexpr uint32_t kGhostOfPlant = 514;
constexpr float kGhostSeconds = 1;

void PlaySkill(ActorModel& model, int32_t index) {
  constexpr int32_t kHolds = 100, kIsOver = 101;
  if (index == 0) return model.Play("idle", true);
  if (index == kHolds) return model.Play("loop", true);
  if (index == kIsOver) return model.Play("over", true);
  model.Play(Format("skill{0}", index), false);
}

}  // namespace

void ActorSMVisual::Awake() {
  Actor().On(ACTOR_STATE_CHANGE).Add<&ActorSMVisual::OnStateChanged>(this);
  Actor().On(ACTOR_SKILL_ANIM_ID_CHANGE).Add<&ActorSMVisual::OnSkillAnimChanged>(this);
  Actor().On(ACTOR_SKILL_PLAY_ANIM).Add<&ActorSMVisual::OnPlaySkillAnim>(this);
  m_wasThere = ActorManager::Instance().HasFakeDisplay();
  Enter(Entity().CurrState());
}

void ActorSMVisual::OnStateChanged(const VisualParam&) {
  const ActorStateID state = Entity().CurrState();
  if (state == m_currState) return;
  Leave();
  Enter(state);
}

// The entity is ready to act before its figure has landed: that ends its clip, and then stands.
void ActorSMVisual::Enter(ActorStateID state) {
  const bool lands = std::exchange(m_currState, state) == ActorStateID::Appear;
  if (state == ActorStateID::Idle && !lands) Actor().Model().Play("idle", true);
  if (state == ActorStateID::Move) Actor().Model().Play("run", true);
  if (state == ActorStateID::Appear)
    m_wasThere ? Actor().Model().Play("idle", true) : Actor().Model().PlayOnce("appear");
  if (state != ActorStateID::Die) return;
  const ResDef::ModelConfig* model = Actor().Model().MainModelCfg();
  const bool waits = Actor().ActorType() == ActorEntityType::eMonster && model && model->DelayDeathAnimTime > 0;
  if (!waits) return Die();
  GameTimerMgr::Instance().CreateOnceTimer("MonsterDieStateAnimDelay", model->DelayDeathAnimTime,
                                           GameTimerAction::Of<&ActorSMVisual::Die>(this));
}

void ActorSMVisual::Leave() {
  const bool lostShadow = m_currState == ActorStateID::Die && Actor().ActorType() == ActorEntityType::eMonster;
  if (lostShadow) Actor().Model().SetModelVisible(ModelType::ActorShadowModelType, true);
}

void ActorSMVisual::Die() {
  Actor().Model().PlayDeath();
  if (Actor().ActorType() == ActorEntityType::eMonster) {
    Actor().Model().SetOutLine(0);
    Actor().Model().SetModelVisible(ModelType::ActorShadowModelType, false);
  }
  if (Actor().ActorType() != ActorEntityType::ePlant) return;
  EffectParam ghost = EffectSys::CommonEffect(kGhostOfPlant);
  ghost.Duration = kGhostSeconds;
  EffectSys::Instance().CreateWorldPosEffect(ghost,
                                             Actor().PointPosition(BattleCore::DummyPoint::DM_ACTOR_S_BREAST));
}

void ActorSMVisual::OnSkillAnimChanged(const VisualParam&) {
  if (m_currState == ActorStateID::Skill) PlaySkill(Actor().Model(), Entity().VisualRuntime.SkillAnimIndex());
}

// Plants and pets have no state for shooting: their clip plays beside the present state. A shot while that clip
// still plays changes nothing.
void ActorSMVisual::OnPlaySkillAnim(const VisualParam&) {
  const bool shootsBeside =
      Actor().ActorType() == ActorEntityType::ePlant || Actor().ActorType() == ActorEntityType::ePet;
  const int32_t index = Entity().VisualRuntime.SkillAnimIndex();
  if (!shootsBeside || m_isPlayingSkill) return;
  m_isPlayingSkill = true;
  Actor().Model().Play(index > 0 ? Format("skill{0}", index) : "Attack", false);
  GameTimerMgr::Instance().CreateOnceTimer(
      "OnActorPlaySkillAnim", ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::PlantAtkAnimTime),
      GameTimerAction::Of<&ActorSMVisual::StopSkillAnim>(this));
}

void ActorSMVisual::StopSkillAnim() {
  m_isPlayingSkill = false;
  if (!Entity().IsDied()) Actor().Model().Play("idle", true);
}
