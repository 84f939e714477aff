// Rule events that are triggered by shots, kills and other events: they search for more targets, cause another hit
// by chance, or change plants.
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/entity_dummy_point.h"
#include "battle/actor/monster_entity.h"
#include "battle/actor/plant_entity.h"
#include "battle/board/battle_merge_mgr.h"
#include "battle/display/rule_event.h"
#include "battle/element/skill_element_repeat_handle.h"
#include "battle/element/skill_rule_event.h"
#include "battle/frame/battle_context.h"
#include "battle/move/move_cmpt_param.h"
#include "battle/player/battle_plant_mgr.h"
#include "battle/player/battle_player.h"
#include "battle/shot/skill_repeat_mgr.h"

namespace BattleCore {
namespace {

// Sends events along one of three ways. Most go to m_comm, which is given a position first and
// then triggered. The hit-by-chance type picks targets and raises a new shot through the repeat
// manager, at once or after a delay. Special effects change plants directly. The handle owns the
// delay timer and the pooled m_comm, and gives both up in OnDestroy.
class SkillRepeatRuleEventHandle final : public SkillTemplateRepeatHandle<SkillElemRuleEvent> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  std::string CheckElementConfig() const override {
    const SkillRepeatTriggleEvent event = Trigger().m_eventType;
    // A hit that raises a shot with the id it listens to would trigger itself again and again. If
    // it waits for shot 3 and also generates shot 3, the record is rejected.
    const bool firesItself =
        TriggerType() == SkillElemTriggerType::TriggerTypeRepeat &&
        m_elemData.m_eventType == SkillRuleEventType::RuleHitRandomTriggerHit &&
        (event == SkillRepeatTriggleEvent::ShootEvent || event == SkillRepeatTriggleEvent::KillTarget) &&
        Trigger().m_shootId == m_elemData.m_hitRandomTriggerHit.m_shootId;
    return firesItself ? "TriggerShootId is same as generate shootId" : "";
  }

  // The two special types are sorted out first, since they work on the whole list. What remains is
  // done target by target, and only for the types in IsPerTarget.
  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    if (ActorEntityHelper::IsDied(Caster())) return;
    if (m_elemData.m_eventType == SkillRuleEventType::RuleHitRandomTriggerHit) return OnHitRandmonHitEvent(shoot);
    if (m_elemData.m_eventType == SkillRuleEventType::TriggerSpecialEffect) return TriggerSpecialEffect(shoot);
    if (!IsPerTarget()) return;
    // Found once for the shot, so all its targets share one center.
    const TSVector center = m_comm->GetcenterPos(&shoot, {});
    ForEachTarget(shoot, triggleCount, [&](const SkillShootTargetData& each) {
      ActorEntity* target = each.m_target.Remains();  // he may be gone meanwhile
      // The interval is tested again for each target. With an interval of 2 at time 10, the first
      // success stores 10, and the others are skipped until 12. With an interval of zero they can
      // all act.
      if (!target || Context().time < m_triggleTime + m_elemData.m_triggleInterval) return;
      // Position and ignored actor are held in m_comm, so they must be set before Trigger.
      m_comm->SettrigleRuleEventIgnoreActor(*target);
      m_comm->SettrigleRuleEventPos(target->DmPoint->GetDummyPosition(m_elemData.m_shootPoint));
      // An attempt that fails doesn't start the interval, so the next target in the list can still
      // try.
      if (m_comm->Trigger(nullptr, FP::Zero, center)) m_triggleTime = Context().time;
    });
  }
  // The trigger interval isn't applied to kills, nor does a kill start it.
  void OnKillTarget(ActorRef target) override {
    if (!target || ActorEntityHelper::IsDied(Caster())) return;
    if (m_elemData.m_eventType == SkillRuleEventType::RuleHitRandomTriggerHit)
      return OnHitRandmonKillEvent(*target);
    if (!IsPerTarget()) return;
    m_comm->SettrigleRuleEventPos(target->DmPoint->GetDummyPosition(SkillCoreDummyPoint::DM_ACTOR_S_BREAST));
    m_comm->Trigger(nullptr, FP::Zero, m_comm->GetcenterPos(nullptr, target));
  }
  void OnHitScene(const HitWallTriggerData& hit) override {
    if (ActorEntityHelper::IsDied(Caster()) || !IsPerTarget()) return;
    m_comm->SettrigleRuleEventPos(hit.hitPos);
    m_comm->Trigger(nullptr);
  }
  void OnPlaySkill(SkillPlayData& cast) override {
    if (!ActorEntityHelper::IsDied(Caster())) m_comm->Trigger(&cast);
  }
  void OnSelfTrigger() override {
    if (!ActorEntityHelper::IsDied(Caster())) m_comm->Trigger(nullptr);
  }
  void OnTranslateFinish() override { OnSelfTrigger(); }
  // There is no test for a dead caster here, because it would stop an event that comes from the
  // caster's own death.
  void OnKilled() override { m_comm->Trigger(nullptr); }
  void OnHitted() override { m_comm->Trigger(nullptr); }
  void TriggerHpChange() override { m_comm->Trigger(nullptr); }

  // Triggers the next event, whose number is in the record.
  void TriggerBulletSelfEvent(Bullet& bullet, uint8_t triggerId) override {
    // For other types the bullet merely serves as a trigger, and its number is ignored.
    if (m_elemData.m_eventType != SkillRuleEventType::TriggerBulletSelfEvent) return OnSelfTrigger();
    const int32_t next = m_elemData.m_bulletSelfTrigger.m_triggerId;
    // An element that names its own number as the next would call itself without end, so that case
    // stops here.
    if (!ActorEntityHelper::IsDied(Caster()) && triggerId != next) {
      m_repeatMgr->TriggerBulletSelfEvent(bullet, static_cast<uint8_t>(next));
    }
  }

 private:
  void OnInit() override {
    m_comm = Context().pools.Alloc<SkillRuleEventHandleComm>();
    m_comm->Init(m_repeatMgr->OwnActor(), m_skillId, m_elemData);
  }
  // The timer's action points to this handle and must not run later. m_comm is null if OnInit
  // hasn't run.
  void OnDestroy() override {
    Context().timerMgr->DestroyTimer(m_delayTriggerTimer);
    if (m_comm) m_comm->LetGo();
  }

  // The two types that answer shots, kills and walls through m_comm. Other types ignore those
  // events there but still act on a self trigger or a cast.
  bool IsPerTarget() const {
    return m_elemData.m_eventType == SkillRuleEventType::RuleSelectRandomEnemy ||
           m_elemData.m_eventType == SkillRuleEventType::RuleSelfTrigger;
  }

  // A hit may cause another one, by chance, if the target has enough or few enough hit points.
  bool HasWantedHp(const ActorEntity& target) const {
    const SkillRuleEventHitRandomTriggerHit& hit = m_elemData.m_hitRandomTriggerHit;
    const FP hp = target.Data->HpPercent();
    // A lower limit of zero or an upper one of one sets no condition and falls through to true.
    // With Below and 0.3, a target at 0.25 passes and one at 0.5 doesn't.
    if (hit.m_hpType == SkillElemRuleHPTriggerType::Below && hit.m_triggerHP > FP::Zero)
      return hp <= hit.m_triggerHP;
    if (hit.m_hpType == SkillElemRuleHPTriggerType::Above && hit.m_triggerHP < FP::One)
      return hp >= hit.m_triggerHP;
    return true;
  }
  void OnHitRandmonHitEvent(const SkillTriggleShootData& shoot) {
    const SkillRuleEventHitRandomTriggerHit& hit = m_elemData.m_hitRandomTriggerHit;
    m_shootData.Reset(hit.m_shootId);
    m_shootData2.Reset(hit.m_shootId2);
    for (const SkillShootTargetData& each : shoot.m_listTarget) {
      const ActorEntity* target = each.m_target.Remains();
      if (!target || !HasWantedHp(*target)) continue;
      // One number is drawn per target that has passed the test of its hit points. With a chance
      // of 0.3, a draw of 0.2 puts it in the first list. A draw of 0.7 puts it in the second for
      // TwoChooseOne and drops it otherwise.
      if (Context().Next01() <= hit.m_random) {
        m_shootData.m_listTarget.Add(each);
      } else if (hit.m_rollType == SkillElemRuleRollType::TwoChooseOne) {
        m_shootData2.m_listTarget.Add(each);
      }
    }
    // Raising a shot with the id that has just arrived would lead back here, so both lists are
    // dropped if either id matches.
    const bool firesItself = shoot.m_shootId == m_shootData.m_shootId || shoot.m_shootId == m_shootData2.m_shootId;
    const bool isNobody = m_shootData.m_listTarget.Empty() && m_shootData2.m_listTarget.Empty();
    if (!firesItself && !isNobody) Delay(TimerAction::Of<&SkillRepeatRuleEventHandle::RaiseShots>(this));
  }
  void OnHitRandmonKillEvent(ActorEntity& victim) {
    const SkillRuleEventHitRandomTriggerHit& hit = m_elemData.m_hitRandomTriggerHit;
    if (!HasWantedHp(victim)) return;
    const bool isChosen = Context().Next01() <= hit.m_random;
    // A failed roll ends here for the normal type. Otherwise the victim gets the second shoot id
    // instead of the first.
    if (!isChosen && hit.m_rollType == SkillElemRuleRollType::Normal) return;
    // Tested before the victim is stored, or the shot that is waiting would hit the wrong actor.
    // Delay tests it too, but that would be too late.
    if (IsShotWaiting()) return;
    m_victim = victim;
    m_victimShootId = isChosen ? hit.m_shootId : hit.m_shootId2;
    Delay(TimerAction::Of<&SkillRepeatRuleEventHandle::RaiseVictimShot>(this));
  }

  // Only one shot at a time can wait for its delay.
  bool IsShotWaiting() const {
    if (FTimer::IsNull(m_delayTriggerTimer)) return false;
    Context().Report(ReportLevel::Warning, "Delay Trigger timer is not null.maybe other skill is running");
    return true;
  }
  void Delay(const TimerAction& raise) {
    const FP delay = m_elemData.m_hitRandomTriggerHit.m_delayTime;
    // Without a delay the shot is raised inside the current event, and no timer is involved.
    if (delay == FP::Zero) return raise();
    if (IsShotWaiting()) return;
    m_delayTriggerTimer = Context().timerMgr->CreateOnceTimer("delayTriggerTimer", delay, raise);
  }
  // The lists stay apart because each has its own shoot id. An empty one raises nothing.
  void RaiseShots() {
    if (!m_shootData.m_listTarget.Empty()) m_repeatMgr->TriggerShootEvent(m_skillId, m_shootData, false);
    if (!m_shootData2.m_listTarget.Empty()) m_repeatMgr->TriggerShootEvent(m_skillId, m_shootData2, false);
  }
  void RaiseVictimShot() {
    // The victim is dead and may be gone, so his remains give the position. The direction runs
    // from the owner to him, and if they stand at nearly the same place, straight ahead replaces
    // it.
    TSVector dir = MoveUtil::GetXZForward(m_victim.Remains()->Position(), m_repeatMgr->OwnActor().Position());
    if (dir.sqrMagnitude() <= FP::EN5) dir = TSVector::forward;
    SkillTriggleShootData shot;
    shot.Set(m_victim, m_victimShootId, dir, nullptr);
    m_repeatMgr->TriggerShootEvent(m_skillId, shot, false);
  }

  // Effects of monsters on plants.
  void TriggerSpecialEffect(const SkillTriggleShootData& shoot) {
    const SkillRuleEventSpecialEffect& effect = m_elemData.m_specialEffect;
    // Stealing takes all targets in one call, while the other effects treat each plant separately.
    if (effect.m_effectType == SkillSpecialEffectType::StealingPlant) return StealPlants(shoot);
    ForEachTarget(shoot, shoot.m_listTarget.Count(), [&](const SkillShootTargetData& each) {
      // The cast gives null for an actor that isn't a plant and for a target that is gone, and
      // both are skipped.
      auto* plant = dynamic_cast<PlantEntity*>(each.m_target.Get());
      if (plant) ChangePlant(*plant, effect);
    });
  }
  static void ChangePlant(PlantEntity& plant, const SkillRuleEventSpecialEffect& effect) {
    BattlePlayer& owner = *plant.OwnPlayer;
    switch (effect.m_effectType) {
      case SkillSpecialEffectType::PlantDownLv:
        // Only ordinary plants above level 1 go down, by one level: 3 becomes 2, and 1 stays.
        if (plant.PlantType() == BattlePlantType::PLANT_TYPE && plant.MergeLv() > 1) {
          owner.m_plantMgr->DownPlantLv(plant, plant.MergeLv() - 1);
        }
        break;
      case SkillSpecialEffectType::LockGrid: owner.m_mergeMgr->MovePlantToBag(plant); break;
      case SkillSpecialEffectType::ChangePlant:
        // Hybrids are spared only if m_dontEffectHybrid is set.
        if (!effect.m_dontEffectHybrid || plant.PlantType() != BattlePlantType::HYBRID_PLANT_TYPE) {
          owner.m_plantMgr->ChangePlantToNewPlant(plant, effect.m_param);
        }
        break;
      default: break;
    }
  }
  void StealPlants(const SkillTriggleShootData& shoot) const {
    auto* thief = dynamic_cast<MonsterEntity*>(Caster().Get());
    // Only a monster can steal, so with another caster or none nothing happens.
    if (!thief) return;
    Scratch<ActorEntity*> targets(Context().pools);
    for (const SkillShootTargetData& each : shoot.m_listTarget) {
      if (each.m_target) targets->Add(each.m_target.Get());
    }
    thief->StealingPlant(*targets, m_elemData.m_specialEffect.m_param);
  }

  SkillRuleEventHandleComm* m_comm = nullptr;
  // The lowest value lets the first trigger pass whatever the interval is.
  FP m_triggleTime = FP::MinValue;  // when it last acted
  FTimer m_delayTriggerTimer;
  // Kept as members because a delayed shot reads them after the event that filled them is over.
  SkillTriggleShootData m_shootData, m_shootData2;
  ActorRef m_victim;
  int32_t m_victimShootId = 0;
};

}  // namespace

SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemRuleEvent& elemData) {
  return std::make_unique<SkillRepeatRuleEventHandle>(elemData);
}

}  // namespace BattleCore
