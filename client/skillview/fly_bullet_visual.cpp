// The view of bullets that fly.
#include "battle/actor/actor_entity.h"
#include "battle/bullet/fly_bullet.h"
#include "battle/display/bullet.h"
#include "client/battle/place/battle_core_util.h"
#include "client/skillview/bullet_visual.h"
#include "core/resources/vq_resources.h"
#include "core/time/game_time.h"

using BattleCore::FlyBullet;
using BattleCore::FP;

namespace {

// Create loads up to four effects, binds the node to the bullet and decides whether the effects
// are seen at once; if not, Update shows them later. A thrown bullet also takes its size from a
// curve, through FlyBulletScaleChage.
class FlyBulletVisual : public MovingVisual {
 public:
  void Create(BattleCore::Bullet& bullet) override {
    auto& flying = static_cast<FlyBullet&>(bullet);
    const BattleCore::SkillBulletData& data = flying.ElemData().m_bulletData;
    // One flag serves the bullet's own setting and its effects, since they share the node that
    // Follow turns. So Follow has to come after the loop.
    bool keepsRotation = data.m_keepSelfRot != 0;
    for (const BattleCore::SkillBulletEffect* effect :
         {&data.m_bulletEffect, &data.m_bulletEffect2, &data.m_bulletEffect3, &data.m_bulletEffect4}) {
      if (Handle<Node> shown = AddEffect(*effect, bullet, &keepsRotation)) m_shown.push_back(shown);
    }
    Follow(bullet, keepsRotation);
    const bool looksLeft = bullet.Caster() && bullet.Caster()->Forward().x < FP::Zero;
    if (data.m_isSameCasterForward && !looksLeft) m_binder->SetMirrorX(-1);
    m_parabola = &data.m_bulletParabola;
    if (m_parabola->open) LoadCurve(flying);
    m_start = GetNode()->WorldPosition();
    m_delay = data.m_delayShowBullet.AsFloat();
    m_distance = data.m_disShowBullet.AsFloat();
    Show(m_delay <= 0 && m_distance <= 0);
    Recoil(bullet, BattleCoreUtil::ToDirection(bullet.transform.Forward()) * -1);
  }
  void Update() override {
    if (m_isShown) return;
    // A delay of 0 means that none is set, so it must not count as over. With a delay of 0.5 s, a
    // distance of 100 and speed 6, time decides after 3 units.
    const bool isTime = m_delay > 0 && (m_delay -= GameTime::deltaTime) <= 0;
    const bool isFar = m_distance > 0 && (GetNode()->WorldPosition() - m_start).Length() >= m_distance;
    if (isTime || isFar) Show(true);
  }

 private:
  // Hides the effects and not the node, which goes on following the bullet, so that Update can
  // still measure its way.
  void Show(bool isShown) {
    m_isShown = isShown;
    for (Handle<Node> effect : m_shown) effect->SetActive(isShown);
  }

  void LoadCurve(FlyBullet& bullet) {
    bullet.VisualInter.FlyBulletScaleChage =
        decltype(bullet.VisualInter.FlyBulletScaleChage)::Of<&FlyBulletVisual::FlyBulletScaleChage>(this);
    VqResources::LoadAnimationCurveAsync(
        m_parabola->m_curve,
        Delegate<void(std::optional<AnimationCurve>)>::Fn(
            this, [this](std::optional<AnimationCurve> curve) { m_curve = std::move(curve); }));
  }
  // Things that are thrown get larger on their way, as if they came nearer. Only the picture grows, not what it
  // hits.
  void FlyBulletScaleChage(FP distance, FP range, BattleCore::TSVector scale) {
    // The curve is loaded asynchronously, and until it has come the size is left alone. A range of
    // 0 would divide by zero.
    if (!m_curve || range <= FP::Zero) return;
    // At distance 3 of a range of 6, with 2 on the curve at 0.5, m_actualValue 1 and m_ratio 0.1,
    // size is first 2 and then 2 * 1.3 = 2.6.
    float size = m_curve->Evaluate((distance / range).AsFloat()) * m_parabola->m_actualValue.AsFloat();
    if (m_parabola->m_ratio > FP::Zero) size *= (distance * m_parabola->m_ratio).AsFloat() + 1;
    m_binder->SetScale(BattleCoreUtil::ToVec(scale) * size);
  }

  std::vector<Handle<Node>> m_shown;
  const BattleCore::SkillBulletParabola* m_parabola = nullptr;
  std::optional<AnimationCurve> m_curve;
  bool m_isShown = true;
  Vec3 m_start;
  float m_delay = 0, m_distance = 0;  // the bullet is hidden until one of these is over; 0: not hidden
};

}  // namespace

BulletVisualMaker FlyBulletVisuals() { return BulletVisualMaker::Plain<MakeBulletVisual<FlyBulletVisual>>(); }
