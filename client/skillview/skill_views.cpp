/*
 * Gives new actors their views of casts, hits and buffs, and hands the views of bullets to a
 * battle's factory.
 */
#include "client/skillview/skill_views.h"

#include "client/actor/actor_manager.h"
#include "client/skillview/buff_visual.h"
#include "client/skillview/bullet_visuals.h"
#include "client/skillview/skill_caster_visual.h"
#include "client/skillview/skill_impact_visual.h"

namespace {

void AddSkillCmpts(GameActor& actor) {
  Node& node = *actor.GetNode();
  node.Add<SkillCasterVisualCmpt>();
  // Actors of this type only get the view of casting, none for hits or buffs.
  if (actor.ActorType() == BattleCore::ActorEntityType::eAoShu) return;
  node.Add<SkillImpactCmptVisual>();
  node.Add<BuffVisualCmpt>();
}

}  // namespace

void SkillViews::Open() { ActorManager::OnActorCreate.Add(Delegate<void(GameActor&)>::Plain<AddSkillCmpts>()); }

void SkillViews::Register(BattleCore::EntityVisualFactory& factory) {
  BulletVisuals::OnEnterBattle();
  BulletVisuals::Register(factory);
}
