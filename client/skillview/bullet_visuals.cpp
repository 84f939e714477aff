#include "client/skillview/bullet_visuals.h"

#include <unordered_map>

#include "battle/actor/actor_entity.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/bullet/focus_laser_bullet.h"
#include "battle/bullet/light_chain_bullet.h"
#include "battle/bullet/ray_bullet.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/display/bullet.h"
#include "battle/display/shoot_point.h"
#include "battle/frame/battle_context.h"
#include "client/actor/actor_manager.h"
#include "client/actor/entity_transform_binder.h"
#include "client/battle/place/battle_core_util.h"
#include "client/effect/effect_sys.h"
#include "client/skillview/skill_effect.h"
#include "core/resources/vq_resources.h"
#include "core/time/game_time.h"
#include "engine/content/content.h"
#include "engine/effects/clips.h"
#include "engine/ui/sprite.h"

using namespace BattleCore;
using enum EntityVisualEvent;

namespace {

constexpr float kSmoothFrames = 1.5f;

class BulletVisual : public Component, public IEntityVisual {
 public:
  virtual void Create(Bullet& bullet) = 0;
  void OnEntityEvent(EntityVisualEvent, const VisualParam&) override {}

 protected:
  // Below this node. None where the skill names none, or while the player drags over a crowded board.
  template <class Info>
  Handle<Node> AddEffect(const Info& info, const Bullet& bullet) {
    const EffectParam param = EffectOf(info, bullet.Caster().Get());
    if (param.Path.empty() || EffectSys::Instance().IsDraggingBlock) return nullptr;
    Handle<Node> effect = VqResources::AllocGameObject(param.Path, GetNode());
    if (!effect) {
      Content::ReportMissing("effect", param.Path);
      return nullptr;
    }
    effect->Scale = param.Scale;
    EffectSys::SetSortingLayer(*effect, param.Layer);
    return effect;
  }
};

// Who shoots gives way.
void Recoil(const Bullet& bullet, Vec3 way) {
  constexpr float kFar = 0.12f;
  const Handle<GameActor> caster = ActorManager::Instance().GetActorByEntity(bullet.Caster());
  if (caster && caster->ActorType() != ActorEntityType::eMonster) caster->Model().Push(way * kFar);
}

// Follows its bullet.
class MovingVisual : public BulletVisual {
 public:
  void OnEntityEvent(EntityVisualEvent event, const VisualParam&) override {
    if (event == BASE_TRANSFROM_CHANGE) m_binder->Sync();
    if (event == BASE_TRANSFROM_INIT_POS) m_binder->SyncInit();
    if (event != BULLET_JUMP_POINT) return;
    // Trails and sparks begin anew there.
    GetNode()->SetActive(false);
    GetNode()->SetActive(true);
    m_binder->SyncInit();
  }

 protected:
  void Follow(const Bullet& bullet, bool keepsRotation) {
    using Turn = EntityTransformBinder::Turn;
    m_binder = &GetNode()->Add<EntityTransformBinder>();
    m_binder->Bind(bullet, bullet.Context().deltaTime.AsFloat() * kSmoothFrames,
                   keepsRotation ? Turn::Never : Turn::AsItFlies);
  }
  Handle<EntityTransformBinder> m_binder;
};

class FlyBulletVisual : public MovingVisual {
 public:
  void Create(Bullet& bullet) override {
    const SkillBulletData& data = static_cast<FlyBullet&>(bullet).ElemData().m_bulletData;
    Follow(bullet, data.m_keepSelfRot != 0);
    for (const SkillBulletEffect* effect :
         {&data.m_bulletEffect, &data.m_bulletEffect2, &data.m_bulletEffect3, &data.m_bulletEffect4}) {
      if (Handle<Node> shown = AddEffect(*effect, bullet)) m_effects.push_back(shown);
    }
    const ActorRef caster = bullet.Caster();
    if (data.m_isSameCasterForward && caster && caster->Forward().x > FP::Zero) m_binder->SetMirrorX(-1);
    m_start = GetNode()->WorldPosition();
    m_delay = data.m_delayShowBullet.AsFloat();
    m_distance = data.m_disShowBullet.AsFloat();
    Show(m_delay <= 0 && m_distance <= 0);
    Recoil(bullet, BattleCoreUtil::ToDirection(bullet.transform.Forward()) * -1);
  }
  void Update() override {
    if (m_isShown) return;
    m_delay -= GameTime::deltaTime;
    if (m_delay <= 0 && (GetNode()->WorldPosition() - m_start).Length() >= m_distance) Show(true);
  }

 private:
  void Show(bool isShown) {
    m_isShown = isShown;
    for (Handle<Node> effect : m_effects) effect->SetActive(isShown);
  }

  std::vector<Handle<Node>> m_effects;
  bool m_isShown = true;
  Vec3 m_start;
  float m_delay = 0, m_distance = 0;  // until it is seen
};

// Lines below a node that stands in the world's middle, so that their points are places.
void Connect(const Node& root, Vec3 from, Vec3 to) {
  for (Line* line : root.GetAll<Line>()) line->Points = {from, to};
}

// From where it starts to where the bullet is.
class BeamVisual : public BulletVisual {
 public:
  void Create(Bullet& bullet) override {
    m_bullet = &bullet;
    if (bullet.GetTypeId() == EntityTypeDefine::EntityRayBullet) {
      AddEffect(static_cast<RayBullet&>(bullet).ElemData().m_bulletData.m_bulletEffect, bullet);
    } else if (EffectSys::Instance().CheckCnt(EffectNumLimitType::LineSkillEffect)) {
      const SkillFocusLaserData& data = static_cast<FocusLaserBullet&>(bullet).ElemData().m_focusLaserData;
      for (const SkillBulletEffect* effect : {&data.m_laserEffect, &data.m_laserEffect1, &data.m_laserEffect2})
        AddEffect(*effect, bullet);
      m_start = AddEffect(data.m_startEffect, bullet);
      EffectSys::Instance().AddCnt(EffectNumLimitType::LineSkillEffect);
      m_counts = true;
    }
    LateUpdate();
  }
  void LateUpdate() override {
    const Vec3 from = BattleCoreUtil::ToPlace(m_bullet->transform.SourcePosition());
    Connect(*GetNode(), from, BattleCoreUtil::ToPlace(m_bullet->transform.Position()));
    if (m_start) m_start->SetPosition(from);
  }
  void OnDestroy() override {
    if (m_counts) EffectSys::Instance().DecCnt(EffectNumLimitType::LineSkillEffect);
  }

 private:
  const Bullet* m_bullet = nullptr;
  Handle<Node> m_start;
  bool m_counts = false;
};

class LightChainBulletVisual : public BulletVisual {
 public:
  void Create(Bullet& bullet) override {
    auto& chain = static_cast<LightChainBullet&>(bullet);
    m_bullet = &chain;
    chain.VisualInter.CreateStartEffect = Delegate<void()>::Of<&LightChainBulletVisual::CreateStartEffect>(this);
    chain.VisualInter.CreateLightNode =
        Delegate<void(uint32_t, TSVector)>::Of<&LightChainBulletVisual::CreateLightNode>(this);
    chain.VisualInter.UpdateNodePos =
        Delegate<void(uint32_t, TSVector)>::Of<&LightChainBulletVisual::UpdateNodePos>(this);
  }
  void OnDestroy() override {
    for (size_t i = 0; i < m_nodes.size(); ++i) EffectSys::Instance().DecCnt(EffectNumLimitType::LineSkillEffect);
  }

 private:
  struct Strike {
    Vec3 from;
    std::vector<Handle<Node>> effects;
  };

  void CreateStartEffect() {
    m_start = AddEffect(m_bullet->ElemData().m_chainData.m_startEffect, *m_bullet);
    if (m_start) m_start->SetPosition(BattleCoreUtil::ToPlace(m_bullet->transform.Position()));
  }
  void CreateLightNode(uint32_t nodeId, TSVector startPos) {
    if (!EffectSys::Instance().CheckCnt(EffectNumLimitType::LineSkillEffect)) return;
    const SkillLightChainData& data = m_bullet->ElemData().m_chainData;
    Strike& strike = m_nodes[nodeId];
    strike.from = BattleCoreUtil::ToPlace(startPos);
    for (const SkillBulletEffect* effect :
         {&data.m_lightingEffect, &data.m_lightingEffect2, &data.m_lightingEffect3}) {
      if (Handle<Node> shown = AddEffect(*effect, *m_bullet)) strike.effects.push_back(shown);
    }
    EffectSys::Instance().AddCnt(EffectNumLimitType::LineSkillEffect);
  }
  void UpdateNodePos(uint32_t nodeId, TSVector endPos) {
    const auto strike = m_nodes.find(nodeId);
    const Vec3 to = BattleCoreUtil::ToPlace(endPos);
    if (m_start) m_start->SetPosition(to);
    if (strike == m_nodes.end()) return;
    for (Handle<Node> effect : strike->second.effects) Connect(*effect, strike->second.from, to);
  }

  const LightChainBullet* m_bullet = nullptr;
  Handle<Node> m_start;
  std::unordered_map<uint32_t, Strike> m_nodes;
};

// Area skills hit again and again, so their effects are rationed: some on each monster, and not too often.
class ShootPointEffectNumCtrl {
 public:
  void Clear() { m_shown.clear(); }
  bool MayShow(const GameActor* bearer, bool isForced) const {
    if (isForced || !bearer || bearer->ActorType() != ActorEntityType::eMonster) return true;
    const auto count = m_count.find(bearer->ActorID());
    return m_total < kMostInAll && (count == m_count.end() || count->second < kMostOnOne);
  }
  void Add(uint32_t bearer, int32_t change) {
    m_total += change;
    if ((m_count[bearer] += change) == 0) m_count.erase(bearer);
  }
  // Those of one element on one target.
  bool IsTimeFor(const ShootPointBullet& bullet) {
    if (bullet.SourceTargetActorId == 0) return true;
    const uint64_t element = static_cast<uint64_t>(bullet.SkillId()) << 32 | bullet.SourceHandleGid;
    double& last = m_shown[bullet.SourceTargetActorId].try_emplace(element, -kPause).first->second;
    if (GameTime::time < last + kPause) return false;
    last = GameTime::time;
    return true;
  }

 private:
  static constexpr int32_t kMostInAll = 1000, kMostOnOne = 100;
  static constexpr double kPause = 0.3;

  int32_t m_total = 0;
  std::unordered_map<uint32_t, int32_t> m_count;  // by bearer
  std::unordered_map<uint32_t, std::unordered_map<uint64_t, double>> m_shown;
};
ShootPointEffectNumCtrl& Rations() {
  static ShootPointEffectNumCtrl& rations = *new ShootPointEffectNumCtrl;
  return rations;
}

class ShootPointBulletVisual : public MovingVisual {
 public:
  void Create(Bullet& bullet) override {
    auto& point = static_cast<ShootPointBullet&>(bullet);
    m_bullet = &point;
    const SkillEffectInfo& info = point.ElemData().m_effectInfo;
    Follow(bullet, info.m_defineRotate != 0);
    Recoil(bullet, {0, 0, -1});
    if (info.m_defineRotate) GetNode()->Rotation = Quat::FromEuler(BattleCoreUtil::ToVec(info.m_rotate));
    point.VisualInter.DestroyAnim = Delegate<void()>::Of<&ShootPointBulletVisual::DestroyAnim>(this);
    point.VisualInter.ShowEtraEffect = Delegate<void()>::Of<&ShootPointBulletVisual::ShowEtraEffect>(this);
    const Handle<GameActor> bearer = ActorManager::Instance().GetActorByEntity(point.BindActor());
    const bool isOfBoss = bullet.Caster() && bullet.Caster()->IsBoss();
    if (!Rations().MayShow(bearer.Get(), isOfBoss) || !Rations().IsTimeFor(point)) return;
    m_delay = info.m_delayShowTime.AsFloat();
    m_effect = AddEffect(info, bullet);
    if (!m_effect) return;
    m_effect->SetActive(m_delay <= 0);
    m_bearer = bearer ? bearer->ActorID() : 0;
    Rations().Add(m_bearer, 1);
    m_counts = true;
  }
  void Update() override {
    if (!m_effect || m_delay <= 0) return;
    m_delay -= GameTime::deltaTime;
    if (m_delay <= 0) m_effect->SetActive(true);
  }
  void OnDestroy() override {
    if (m_counts) Rations().Add(m_bearer, -1);
  }

 private:
  void DestroyAnim() {
    if (!m_effect || !m_bullet->ElemData().m_effectInfo.m_destroyAnim) return;
    for (Clips* clips : m_effect->GetAll<Clips>()) clips->SetBool("Destroy", true);
  }
  // Each hit of the centre shows it anew, where it happened.
  void ShowEtraEffect() {
    const SkillEffectInfo& info = m_bullet->ElemData().m_etraEffectInfo;
    EffectParam param = EffectOf(info, m_bullet->Caster().Get());
    param.Duration = (info.m_delayShowTime + info.m_lifeTime).AsFloat();
    param.DelayShow = info.m_delayShowTime.AsFloat();
    param.DelayDestroy = info.m_delayDestroyTime.AsFloat();
    EffectSys::DestroyEffect(m_extra, true);
    m_extra = EffectSys::Instance().CreateWorldPosEffect(param, GetNode()->WorldPosition());
  }

  const ShootPointBullet* m_bullet = nullptr;
  Handle<Node> m_effect;
  Handle<EffectObject> m_extra;
  float m_delay = 0;
  uint32_t m_bearer = 0;
  bool m_counts = false;
};

template <class Visual>
IEntityVisual* Make(EntityTypeDefine, Entity& entity) {
  Node* node = new Node(entity.name(), &EffectSys::Instance().WorldEffectRoot());
  Visual& visual = node->Add<Visual>();
  visual.Create(static_cast<Bullet&>(entity));
  return &visual;
}

void Free(EntityTypeDefine, IEntityVisual* visual) { ::Destroy(static_cast<BulletVisual*>(visual)->GetNode()); }

}  // namespace

void BulletVisuals::Register(EntityVisualFactory& factory) {
  using enum EntityTypeDefine;
  using Alloc = EntityVisualFactory::Alloc;
  const struct {
    EntityTypeDefine type;
    Alloc alloc;
  } kKinds[] = {{EntityFlyBullet, Alloc::Plain<Make<FlyBulletVisual>>()},
                {EntityLightChainBullet, Alloc::Plain<Make<LightChainBulletVisual>>()},
                {EntityRayBullet, Alloc::Plain<Make<BeamVisual>>()},
                {EntityShootPointBullet, Alloc::Plain<Make<ShootPointBulletVisual>>()},
                {EntityFocusLaser, Alloc::Plain<Make<BeamVisual>>()}};
  for (const auto& [type, alloc] : kKinds)
    factory.RegVisualFactory(type, alloc, EntityVisualFactory::Free::Plain<Free>());
}

void BulletVisuals::OnEnterBattle() { Rations().Clear(); }
