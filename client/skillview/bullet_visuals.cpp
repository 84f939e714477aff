/*
 * Gives bullets their views and releases them again. Register ties five kinds of bullet to makers
 * and to one release function. A maker puts a view on a node of its own, and the view's Create can
 * load effects below that node through AddEffect. A moving view also calls Follow, after which
 * battle events move its node through m_binder. Free ends the path: it hands the effects back and
 * destroys the node.
 */
#include "client/skillview/bullet_visuals.h"

#include "battle/actor/actor_entity.h"
#include "battle/display/bullet.h"
#include "battle/display/show.h"
#include "battle/frame/battle_context.h"
#include "client/actor/actor_manager.h"
#include "client/skillview/bullet_visual.h"
#include "client/skillview/skill_effect.h"
#include "core/resources/vq_resources.h"
#include "engine/content/content.h"

using BattleCore::Bullet;
using BattleCore::EntityTypeDefine;
using BattleCore::EntityVisualEvent;
using BattleCore::EntityVisualFactory;
using enum EntityVisualEvent;

template <class Info>
Handle<Node> BulletVisual::AddEffect(const Info& info, const Bullet& bullet, bool* keepsRotation) {
  if (EffectSys::Instance().IsDraggingBlock) return nullptr;
  const std::string path = FindGroupPath(info, bullet.SkillId(), keepsRotation);
  if (path.empty()) return nullptr;
  const Handle<Node> effect = VqResources::AllocGameObject(path, GetNode());
  if (!effect) {
    Content::ReportMissing("effect", path);
    return nullptr;
  }
  EffectSys::SetSortingLayer(*effect, LayerOf(info, bullet.Caster().Get()));
  m_effects.push_back(effect);
  return effect;
}
// The body of the template stands in this source file, so views elsewhere link against these two
// instantiations; another type of Info needs its own line here.
template Handle<Node> BulletVisual::AddEffect(const BattleCore::SkillBulletEffect&, const Bullet&, bool*);
template Handle<Node> BulletVisual::AddEffect(const BattleCore::SkillEffectInfo&, const Bullet&, bool*);

void BulletVisual::Free() {
  // The effects go back through VqResources, where AddEffect got them, before the node above them
  // is destroyed. The exchange empties m_effects first, so that a handle isn't released twice.
  for (Handle<Node> effect : std::exchange(m_effects, {})) VqResources::DestroyObject(effect);
  ::Destroy(GetNode());
}

void BulletVisual::Recoil(const Bullet& bullet, Vec3 way) {
  constexpr float kFar = 0.12f;
  const Handle<GameActor> caster = ActorManager::Instance().GetActorByEntity(bullet.Caster());
  if (caster && caster->ActorType() != BattleCore::ActorEntityType::eMonster) caster->Model().Push(way * kFar);
}

float BulletVisual::SmoothSeconds(const Bullet& bullet) {
  // One and a half battle frames, so that a glide is still under way when the next frame brings a
  // new place. With frames of 0.1 s it takes 0.15 s.
  constexpr float kSmoothFrames = 1.5f;
  return bullet.Context().deltaTime.AsFloat() * kSmoothFrames;
}

void MovingVisual::Follow(const Bullet& bullet, bool keepsRotation) {
  using Turn = EntityTransformBinder::Turn;
  // OnEntityEvent uses m_binder without a check, so Create must call Follow before the first place
  // or jump event arrives.
  m_binder = &GetNode()->Add<EntityTransformBinder>();
  m_binder->Bind(bullet, SmoothSeconds(bullet), keepsRotation ? Turn::Never : Turn::AsItFlies);
}

void MovingVisual::OnEntityEvent(EntityVisualEvent event, const BattleCore::VisualParam&) {
  if (event == BASE_TRANSFROM_CHANGE) m_binder->Sync();
  if (event == BASE_TRANSFROM_INIT_POS) m_binder->SyncInit();
  if (event != BULLET_JUMP_POINT) return;
  // Switched off and on, so that trails and sparks begin anew at the new place.
  GetNode()->SetActive(false);
  GetNode()->SetActive(true);
  m_binder->SyncInit();
}

namespace {
// The cast holds only for views that derive from BulletVisual, so a maker of other views can't be
// registered with this function.
void Free(EntityTypeDefine, BattleCore::IEntityVisual* visual) { static_cast<BulletVisual*>(visual)->Free(); }
}  // namespace

void BulletVisuals::Register(EntityVisualFactory& factory) {
  using enum EntityTypeDefine;
  const std::pair<EntityTypeDefine, BulletVisualMaker> kinds[] = {{EntityFlyBullet, FlyBulletVisuals()},
                                                                  {EntityLightChainBullet, LightChainVisuals()},
                                                                  {EntityRayBullet, BeamVisuals()},
                                                                  {EntityShootPointBullet, ShootPointVisuals()},
                                                                  {EntityFocusLaser, BeamVisuals()}};
  for (const auto& [type, make] : kinds) {
    factory.RegVisualFactory(type, make, EntityVisualFactory::Free::Plain<Free>());
  }
}

void BulletVisuals::OnEnterBattle() { ForgetShownShootPoints(); }
