// The views of rays, lasers and lightning.
#include <map>

#include "battle/bullet/focus_laser_bullet.h"
#include "battle/bullet/light_chain_bullet.h"
#include "battle/bullet/ray_bullet.h"
#include "battle/display/bullet.h"
#include "battle/display/shoot_point.h"
#include "client/battle/place/battle_core_util.h"
#include "client/skillview/bullet_visual.h"
#include "client/skillview/line_binder.h"
#include "core/time/game_time.h"

using BattleCore::Bullet;
using BattleCore::LightChainBullet;
using BattleCore::SkillBulletEffect;
using BattleCore::TSVector;

namespace {

constexpr auto kLimit = EffectNumLimitType::LineSkillEffect;

// Counts the beams that are shown, because their number in a battle is limited.
class CountedBeams {
 public:
  // Gives back exactly the slots that this object took. The count ends at 0, so a second call
  // gives back nothing.
  void Clear() {
    for (; m_count > 0; --m_count) EffectSys::Instance().DecCnt(kLimit);
  }
  // Only asks. The slot is taken by Add, which callers leave out when the effect couldn't be made.
  static bool HasRoom() { return EffectSys::Instance().CheckCnt(kLimit); }
  void Add() {
    ++m_count;
    EffectSys::Instance().AddCnt(kLimit);
  }

 private:
  int32_t m_count = 0;
};

// A beam from the place where it starts to the place of its bullet.
class BeamVisual : public BulletVisual {
 public:
  // Serves two kinds of bullet, and the casts rely on no other kind coming here. A ray has one
  // effect, isn't counted against the limit and gets the bullet's smoothing time. A focus laser
  // has up to three counted beams and a start effect, and gets 0 for smoothing.
  void Create(Bullet& bullet) override {
    m_bullet = &bullet;
    const bool isRay = bullet.GetTypeId() == BattleCore::EntityTypeDefine::EntityRayBullet;
    m_line.Create(Source(), Dest(), isRay ? SmoothSeconds(bullet) : 0);
    if (isRay) {
      m_line.AddTrans(
          AddEffect(static_cast<BattleCore::RayBullet&>(bullet).ElemData().m_bulletData.m_bulletEffect, bullet));
    } else {
      CreateLaser(static_cast<BattleCore::FocusLaserBullet&>(bullet).ElemData().m_focusLaserData);
    }
  }
  void LateUpdate() override {
    // Both ends are read anew each frame because the source and the bullet may have moved. They
    // are set before UpdateTransformPos, so that the line is placed by this frame's ends.
    m_line.SetTargetSourcePos(Source());
    m_line.SetTargetDestPos(Dest());
    m_line.UpdateTransformPos(GameTime::deltaTime);
    if (m_start) m_start->SetPosition(Source());
  }
  void OnDestroy() override { m_count.Clear(); }

 private:
  Vec3 Source() const { return BattleCoreUtil::ToPlace(m_bullet->transform.SourcePosition()); }
  Vec3 Dest() const { return BattleCoreUtil::ToPlace(m_bullet->transform.Position()); }

  void CreateLaser(const BattleCore::SkillFocusLaserData& data) {
    if (data.m_bCurve) m_line.UseCurveLine(data.m_curveHightOffset.AsFloat(), data.m_curvePosCnt);
    if (data.m_bChangeHE) m_line.ChangeHE();
    for (const SkillBulletEffect* effect : {&data.m_laserEffect, &data.m_laserEffect1, &data.m_laserEffect2}) {
      // Room is asked for before each beam. With two slots left and all effects at hand, the first
      // two beams are shown and the third is left out.
      const Handle<Node> laser = CountedBeams::HasRoom() ? AddEffect(*effect, *m_bullet) : nullptr;
      if (!laser) continue;
      laser->Scale = Vec3(1, 1, 1) * effect->m_scale.AsFloat();
      m_line.AddTrans(laser);
      m_count.Add();
    }
    // The start effect is neither part of the line nor counted. LateUpdate keeps it at the source.
    m_start = AddEffect(data.m_startEffect, *m_bullet);
    if (!m_start) return;
    m_start->Scale = Vec3(1, 1, 1) * data.m_startEffect.m_scale.AsFloat();
    m_start->SetPosition(Source());
  }

  const Bullet* m_bullet = nullptr;
  LineRenderTransformBinder m_line;
  Handle<Node> m_start;
  CountedBeams m_count;
};

class LightChainBulletVisual : public BulletVisual {
 public:
  // Draws nothing yet. The bullet itself tells through these three delegates when the chain
  // starts, gets a new node or moves one.
  void Create(Bullet& bullet) override {
    auto& chain = static_cast<LightChainBullet&>(bullet);
    m_bullet = &chain;
    chain.VisualInter.CreateStartEffect = Delegate<void()>::Of<&LightChainBulletVisual::CreateStartEffect>(this);
    chain.VisualInter.CreateLightNode =
        Delegate<void(uint32_t, TSVector)>::Of<&LightChainBulletVisual::CreateLightNode>(this);
    chain.VisualInter.UpdateNodePos =
        Delegate<void(uint32_t, TSVector)>::Of<&LightChainBulletVisual::UpdateNodePos>(this);
  }
  void LateUpdate() override {
    for (auto& [id, node] : m_nodes) node.UpdateTransformPos(GameTime::deltaTime);
  }
  void OnDestroy() override { m_count.Clear(); }

 private:
  void CreateStartEffect() {
    const SkillBulletEffect& effect = m_bullet->ElemData().m_chainData.m_startEffect;
    m_start = AddEffect(effect, *m_bullet);
    if (!m_start) return;
    m_start->Scale = Vec3(1, 1, 1) * effect.m_scale.AsFloat();
    m_start->SetPosition(BattleCoreUtil::ToPlace(m_bullet->transform.Position()));
  }
  void CreateLightNode(uint32_t nodeId, TSVector startPos) {
    // Asked once for the whole node, unlike the laser's beams, so a full limit leaves out the node
    // and not single effects of it.
    if (!CountedBeams::HasRoom()) return;
    const BattleCore::SkillLightChainData& data = m_bullet->ElemData().m_chainData;
    const Vec3 from = BattleCoreUtil::ToPlace(startPos);
    LineRenderTransformBinder& node = m_nodes[nodeId];
    // Both ends lie at the start, so the line has no length until UpdateNodePos gives it another
    // end.
    node.Create(from, from, SmoothSeconds(*m_bullet));
    for (const SkillBulletEffect* effect :
         {&data.m_lightingEffect, &data.m_lightingEffect2, &data.m_lightingEffect3}) {
      const Handle<Node> shown = AddEffect(*effect, *m_bullet);
      if (!shown) continue;
      node.AddTrans(shown);
      m_count.Add();
    }
  }
  void UpdateNodePos(uint32_t nodeId, TSVector endPos) {
    const Vec3 to = BattleCoreUtil::ToPlace(endPos);
    // The start effect goes along to the newest end, whichever node was moved.
    if (m_start) m_start->SetPosition(to);
    // A node that was left out for lack of room has no entry here, and its moves are ignored.
    const auto node = m_nodes.find(nodeId);
    if (node != m_nodes.end()) node->second.SetTargetDestPos(to);
  }

  const LightChainBullet* m_bullet = nullptr;
  Handle<Node> m_start;
  std::map<uint32_t, LineRenderTransformBinder> m_nodes;
  CountedBeams m_count;
};

}  // namespace

// One maker for rays and focus lasers, which Create tells apart by type id.
BulletVisualMaker BeamVisuals() { return BulletVisualMaker::Plain<MakeBulletVisual<BeamVisual>>(); }
BulletVisualMaker LightChainVisuals() {
  return BulletVisualMaker::Plain<MakeBulletVisual<LightChainBulletVisual>>();
}
