// The view of places that hit all who are there: thorns, clouds, rings of blades.
#include <unordered_map>

#include "battle/actor/actor_entity.h"
#include "battle/bullet/shoot_point_bullet.h"
#include "battle/display/shoot_point.h"
#include "client/actor/actor_manager.h"
#include "client/battle/place/battle_core_util.h"
#include "client/skillview/bullet_visual.h"
#include "client/skillview/skill_effect.h"
#include "core/time/game_time.h"
#include "engine/effects/clips.h"
#include "engine/effects/effect_lines.h"

using BattleCore::ShootPointBullet;
using BattleCore::SkillEffectInfo;

namespace {

// Limits the effects of area skills, which hit again and again: only some on each monster, and not too often.
class ShootPointEffectNumCtrl {
 public:
  // Forgets only the times of past effects. The counts stay, because visuals that still exist take
  // back their share in OnDestroy.
  void Clear() { m_shown.clear(); }
  // This only asks; the effect is booked by Add once it exists. With 100 effects on a monster the
  // next one is refused. Forced effects and those on other actors pass even then, though Add
  // counts them towards the total.
  bool MayShow(const GameActor* bearer, bool isForced) const {
    if (isForced || !bearer || bearer->ActorType() != BattleCore::ActorEntityType::eMonster) return true;
    const auto count = m_count.find(bearer->ActorID());
    return m_total < kMostInAll && (count == m_count.end() || count->second < kMostOnOne);
  }
  // Each +1 needs a later -1 with the same id, or the total creeps up until monsters get no more
  // effects. An id without an entry starts from 0.
  void Add(uint32_t bearer, int32_t change) {
    m_total += change;
    if ((m_count[bearer] += change) == 0) m_count.erase(bearer);
  }
  // Whether enough time has passed since the last effect of the same element on the same target.
  bool IsTimeFor(const ShootPointBullet& bullet) {
    if (bullet.SourceTargetActorId == 0) return true;
    // The cast comes before the shift, because shifting a 32-bit number by 32 is undefined.
    const uint64_t element = static_cast<uint64_t>(bullet.SkillId()) << 32 | bullet.SourceHandleGid;
    // A key that is new starts at -0.3, so its first effect passes even at time 0.
    double& last = m_shown[bullet.SourceTargetActorId].try_emplace(element, -kPause).first->second;
    // A refused request leaves the time as it is: after an effect at 1.0, one at 1.2 is refused
    // and one at 1.4 passes.
    if (GameTime::time < last + kPause) return false;
    last = GameTime::time;
    return true;
  }

 private:
  static constexpr int32_t kMostInAll = 1000, kMostOnOne = 100;
  static constexpr double kPause = 0.3;

  int32_t m_total = 0;
  std::unordered_map<uint32_t, int32_t> m_count;  // by the actor on which they are shown
  std::unordered_map<uint32_t, std::unordered_map<uint64_t, double>> m_shown;
};
ShootPointEffectNumCtrl& Rations() {
  // Never deleted, so a visual that is destroyed while the program exits can still give back its
  // share.
  static ShootPointEffectNumCtrl& rations = *new ShootPointEffectNumCtrl;
  return rations;
}

class ShootPointBulletVisual : public MovingVisual {
 public:
  void Create(BattleCore::Bullet& bullet) override {
    auto& point = static_cast<ShootPointBullet&>(bullet);
    m_bullet = &point;
    const SkillEffectInfo& info = point.ElemData().m_effectInfo;
    Follow(bullet, info.m_defineRotate != 0);
    Recoil(bullet, {0, 0, -1});
    if (info.m_defineRotate) GetNode()->Rotation = Quat::FromEuler(BattleCoreUtil::ToVec(info.m_rotate));
    point.VisualInter.DestroyAnim = Delegate<void()>::Of<&ShootPointBulletVisual::DestroyAnim>(this);
    point.VisualInter.ShowEtraEffect = Delegate<void()>::Of<&ShootPointBulletVisual::ShowEtraEffect>(this);
    m_bearer = ActorManager::Instance().GetActorByEntity(point.BindActor());
    const bool isOfBoss = bullet.Caster() && bullet.Caster()->IsBoss();
    // The order matters: IsTimeFor notes the time, so a request that the counts refuse must not
    // reach it and use up the pause. A boss as caster gets past the counts, but not past the
    // pause.
    if (Rations().MayShow(m_bearer.Get(), isOfBoss) && Rations().IsTimeFor(point)) ShowEffect(info);
  }
  void Update() override {
    // A delay of 0.1 with frames of 0.04 goes to 0.06, 0.02 and -0.02, so the third frame shows
    // the effect. From then on this line returns at once.
    if (!m_effect || m_delay <= 0) return;
    m_delay -= GameTime::deltaTime;
    if (m_delay <= 0) m_effect->SetActive(true);
  }
  void OnDestroy() override {
    // The id was saved when the effect was counted, because the bearer may be gone by now.
    if (m_counts) Rations().Add(m_bearerId, -1);
    EffectSys::DestroyEffect(m_extra, true);
  }

 private:
  void ShowEffect(const SkillEffectInfo& info) {
    m_effect = AddEffect(info, *m_bullet);
    // Without an effect m_counts stays false, so OnDestroy takes nothing off the counts.
    if (!m_effect) return;
    m_delay = info.m_delayShowTime.AsFloat();
    m_effect->SetActive(m_delay <= 0);
    m_bearerId = m_bearer ? m_bearer->ActorID() : 0;
    Rations().Add(m_bearerId, 1);
    m_counts = true;
    const auto trails =
        info.m_isLocalTrailEffect ? m_effect->GetAll<LocalTrailRender>() : std::vector<LocalTrailRender*>();
    if (!trails.empty() && m_bearer) trails.front()->SetAnchorTransform(m_bearer->GetNode());
  }

  void DestroyAnim() {
    if (!m_effect || !m_bullet->ElemData().m_effectInfo.m_destroyAnim) return;
    for (Clips* clips : m_effect->GetAll<Clips>()) clips->SetBool("Destroy", true);
  }

  // Shown anew at the place of each hit of the centre. It has the size of the shoot point, and ends with it.
  void ShowEtraEffect() {
    const BattleCore::SkillElemShootPoint& element = m_bullet->ElemData();
    const SkillEffectInfo& info = element.m_etraEffectInfo;
    EffectSys::DestroyEffect(m_extra, true);
    // This effect obeys the counts but isn't added to them, and a boss as caster doesn't force it.
    // The last one has been ended already, even when this one is refused.
    if (!Rations().MayShow(m_bearer.Get(), false)) return;
    EffectParam param = EffectOf(info, m_bullet->Caster().Get());
    param.Path = FindGroupPath(info, m_bullet->SkillId());
    param.Scale = EffectOf(element.m_effectInfo, nullptr).Scale;
    // The duration includes the delay: 0.5 of delay and 2 of life make 2.5.
    if (info.m_lifeTime > BattleCore::FP::Zero)
      param.Duration = (info.m_delayShowTime + info.m_lifeTime).AsFloat();
    param.DelayShow = info.m_delayShowTime.AsFloat();
    param.DelayDestroy = info.m_delayDestroyTime.AsFloat();
    const Vec3 heading = BattleCoreUtil::ToVec(m_bullet->transform.Forward());
    const Quat turn = info.m_defineRotate ? Quat::FromEuler(BattleCoreUtil::ToVec(info.m_rotate))
                                          : BattleCoreUtil::LookAlong(heading);
    m_extra = EffectSys::Instance().CreateWorldPosEffect(param, GetNode()->WorldPosition(), turn);
  }

  const ShootPointBullet* m_bullet = nullptr;
  Handle<GameActor> m_bearer;
  uint32_t m_bearerId = 0;
  Handle<Node> m_effect;
  Handle<EffectObject> m_extra;
  float m_delay = 0;
  bool m_counts = false;
};

}  // namespace

BulletVisualMaker ShootPointVisuals() {
  return BulletVisualMaker::Plain<MakeBulletVisual<ShootPointBulletVisual>>();
}
void ForgetShownShootPoints() { Rations().Clear(); }
