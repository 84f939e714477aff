/*
 * Draws the state of the running battle as coloured lines. The switch hooks a plain function into
 * the screen layer's draw event; on each draw it wraps that layer in a Gizmoz, draws the actors
 * and bullets, and then lets the shown actors add lines of their own. The tint is state shared
 * through the Gizmoz: each shape takes the colour set last, so set it before drawing.
 */
#include "features/developers/debug/battle_gizmos.h"

#include "battle/actor/actor_entity.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/ai/ai_search_target_helper.h"
#include "battle/bullet/bullet_mgr.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/bullet/focus_laser_bullet.h"
#include "battle/bullet/light_chain_bullet.h"
#include "battle/bullet/ray_bullet.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/core/battle.h"
#include "battle/display/skill_disp.h"
#include "battle/frame/battle_context.h"
#include "battle/search/ground_shapes.h"
#include "client/actor/actor_manager.h"
#include "client/battle/core/battle_core_sys.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "features/developers/debug/debug_sys.h"
#include "ui/window/ui_sys.h"

using BattleCore::ActorEntity;
using BattleCore::Battle;
using BattleCore::Bullet;
using BattleCore::SkillShootTestType;
using BattleCore::TSVector;

namespace {
constexpr Color kBody{224, 58, 0}, kForward{0, 0, 255}, kReach{0, 255, 0}, kChain{255, 0, 0};

// Follows the actor's AI task to its search settings, whose id is the task's second parameter.
// Without a task of type PathActorType, a search of type DirRectBox and a box from the helper,
// nothing is drawn. The colour is the caller's.
void DrawSearchBox(const ActorEntity& actor, Gizmoz& gizmoz) {
  const BattleCore::MonsterConfigMgr& tables = actor.Context().cfg->Monster;
  const BattleCore::AITaskConfig* task = tables.GetAITaskConfig(static_cast<uint32_t>(actor.GetAITaskID()));
  const BattleCore::AISearchTargetConfig* search =
      task && task->Type == BattleCore::AITaskType::PathActorType
          ? tables.GetAISearchTargetConfig(static_cast<uint32_t>(task->Param[1].AsInt()))
          : nullptr;
  BattleCore::BoxVer box;
  if (!search || search->Type != BattleCore::AISearchTargetType::DirRectBox ||
      !BattleCore::AISearchTargetHelper::GetSearchBox(actor, *search, box))
    return;
  // The box is flat, and its y is the z of the world. From (1, 2) to (5, 4) it gives a cube around
  // (3, 0, 3) with the size (4, 1, 2).
  const BattleCore::TSVector2 middle = (box.min + box.max) * BattleCore::FP::Half, size = box.max - box.min;
  gizmoz.DrawGizmozCube({middle.x, 0, middle.y}, {size.x, 1, size.y});
}

// The centre lies m_distance ahead of the place, whatever the length of forward, as that is
// normalized first. A distance of 3 along z from (0, 0, 0) gives (0, 0, 3). Both round types are
// drawn with their outer radius only; every other type is drawn as a box turned to forward, with
// its width on x and its length on z.
void DrawShape(TSVector place, TSVector forward, const BattleCore::SkillShootTestParam& shape, Gizmoz& gizmoz) {
  const TSVector center = place + forward.normalized() * shape.m_centerParam.m_distance;
  const bool isRound =
      shape.m_type == SkillShootTestType::SHOOTTEST_RADIUS || shape.m_type == SkillShootTestType::SHOOTTEST_RANGE;
  isRound ? gizmoz.DrawGizmozDrawSphere(center, shape.m_range.m_radiusOut)
          : gizmoz.DrawGizmozCube(center, {shape.m_rect.m_width, 1, shape.m_rect.m_length}, forward);
}

// An inactive area leaves no lines, so a ray or beam shows only while its area is active.
void DrawArea(const BattleCore::ShootPointDamageFunc& area, Gizmoz& gizmoz) {
  if (area.IsActive()) DrawShape(area.Center(), area.Forward(), area.Shape(), gizmoz);
}

// Picks the drawing by the bullet's real class; a bullet of none of these classes draws nothing.
// The first two use the bullet's own place and direction, while rays and beams bring those of
// their area, and chains the two ends of each node.
void DrawReach(const Bullet& bullet, Gizmoz& gizmoz) {
  const TSVector place = bullet.transform.Position(), forward = bullet.transform.Forward();
  gizmoz.Tint = kReach;
  if (const auto* area = dynamic_cast<const BattleCore::ShootPointBullet*>(&bullet)) {
    DrawShape(place, forward, area->ElemData().m_shootTestParam, gizmoz);
  } else if (const auto* flying = dynamic_cast<const BattleCore::FlyBullet*>(&bullet)) {
    const auto& test = flying->ElemData().m_bulletTestParam;
    gizmoz.DrawGizmozSphere(place, test.m_radius);
    // A flying bullet can have two reaches: the sphere of its own body, and a shape only if it has
    // a shoot point.
    if (test.m_hasShootPoint) DrawShape(place, forward, test.m_shootTestParam, gizmoz);
  } else if (const auto* ray = dynamic_cast<const BattleCore::RayBullet*>(&bullet)) {
    DrawArea(ray->Area(), gizmoz);
  } else if (const auto* beam = dynamic_cast<const BattleCore::FocusLaserBullet*>(&bullet)) {
    DrawArea(beam->Area(), gizmoz);
  } else if (const auto* chain = dynamic_cast<const BattleCore::LightChainBullet*>(&bullet)) {
    gizmoz.Tint = kChain;
    for (const BattleCore::LightChainNode& node : chain->Nodes()) gizmoz.DrawLine(node.m_startPos, node.m_endPos);
  }
}

// Compares places on the screen, so the distance of 60 stays the same however far the camera is.
// Without a camera no actor counts as pointed at.
bool IsBelowPointer(const Node& node) {
  constexpr float kNear = 60;
  const Handle<Camera> camera = UISys::Instance().WorldCamera;
  return camera && (camera->WorldToScreen(node.WorldPosition()) - Pointer::Position()).Length() < kNear;
}

// Handler of the layer's draw event. The Gizmoz lives only for this call and sends its lines to
// the layer, which accepts them only during that event.
void DrawOverBattle(DebugOnGuiBehaviour& layer) {
  const Battle* battle = ShownBattle().CurrentBattle();
  if (!battle) return;
  Gizmoz gizmoz(Gizmoz::Draw::Of<&DebugOnGuiBehaviour::DrawLine>(&layer));
  OnDrawGizmos(*battle, gizmoz);
  for (const ActorEntity* actor : battle->Context().actorMgr->GetAllActors()) {
    // The battle's actors and the shown ones are separate objects joined by their id. An actor
    // that isn't shown, or has no debug component, adds nothing.
    const Handle<GameActor> shown = ActorManager::Instance().GetActorByID(actor->ActorID);
    auto* debuger = shown ? shown->GetNode()->Get<ActorDebugerBehaviour>() : nullptr;
    if (!debuger) continue;
    debuger->m_onGizmos(gizmoz);
    if (IsBelowPointer(*shown->GetNode())) debuger->m_onGizmosSelect(gizmoz);
  }
}
}  // namespace

void SwitchBattleGizmos() {
  static bool isOn = false;
  // Built from the same function at each call, with no object bound, so that Remove can match what
  // an earlier call added.
  const auto draw = Delegate<void(DebugOnGuiBehaviour&)>::Plain<&DrawOverBattle>();
  const Handle<DebugOnGuiBehaviour> layer = DebugSys::Instance().GetOnGuiBehaviour();
  // Leaves before the flag flips, so a failed call doesn't put it out of step with the event.
  if (!layer) return;
  isOn = !isOn;
  isOn ? layer->m_onGui.Add(draw) : layer->m_onGui.Remove(draw);
}

void OnDrawGizmos(const Battle& battle, Gizmoz& gizmoz) {
  for (const ActorEntity* actor : battle.Context().actorMgr->GetAllActors()) {
    // The dead and destroyed are skipped here only; the layer's handler still asks their debug
    // components.
    if (actor->IsDestroyed() || actor->IsDied()) continue;
    DebugDrawCollideGizmos(*actor, gizmoz);
    DebugDrawForward(*actor, gizmoz);
    // The direction line has just set its own colour, so this has to come after it.
    gizmoz.Tint = kReach;
    DrawSearchBox(*actor, gizmoz);
  }
  for (const Bullet* bullet : battle.Context().bulletMgr->GetBullets()) DrawReach(*bullet, gizmoz);
}

void DebugDrawCollideGizmos(const ActorEntity& actor, Gizmoz& gizmoz) {
  gizmoz.Tint = kBody;
  const BattleCore::ActorConfigData& body = actor.ConfigData;
  const TSVector center = actor.GetCurCollideCenterV3();
  // The cube takes full sizes, hence twice the radius: a radius of 0.5 gives a width of 1. The
  // body's height is laid along z.
  body.m_isOverlapByAABB ? gizmoz.DrawGizmozCube(center, {2 * body.RuntimeCapusRadius, 1, body.RuntimeCapusHeight})
                         : gizmoz.DrawGizmozSphere(center, body.RuntimeCapusRadius);
}

void DebugDrawForward(const ActorEntity& actor, Gizmoz& gizmoz) {
  gizmoz.Tint = kForward;
  // The line is as long as the actor's forward vector.
  gizmoz.DrawLine(actor.Position(), actor.Position() + actor.Forward());
}
