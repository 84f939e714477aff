// Which colliders the bullets of a side can hit. In battles between players both sides share a layer, and a tag
// tells them apart.
#pragma once

#include "battle/actor/actor_types.h"
#include "battle/display/hit.h"
#include "battle/num/battle_layer.h"

namespace BattleCore {

// Turns sides and hit options into the layer masks and tags that collision tests need. A shield
// gets one layer and a tag by its owner's side; a bullet gets a mask of scene layers, joined with
// the actor layer that its side filter asks for, and a tag to leave out.
struct ActorEntityLayer {
  struct Shield {
    int32_t layer = 0;
    int32_t colliderTag = 0;
  };
  struct BulletLayers {
    int32_t mask = 0;
    int32_t exceptTag = 0;  // colliders with this tag are left out
  };

  static constexpr int32_t Bit(int32_t layer) { return 1 << layer; }

  static int32_t GetSceneColliderLayerMask(const SkillBulletHitLayerMask& mask) {
    return (mask.m_maskGround ? Bit(BattleLayer::WalkerLayer) : 0) |
           (mask.m_maskWall ? Bit(BattleLayer::BounderLayer) : 0) |
           (mask.m_maskItem ? Bit(BattleLayer::ColliderSceneBoxLayer) : 0);
  }
  static int32_t GetAllSceneColliderLayerMask() { return GetSceneColliderLayerMask({}); }

  static Shield GetShiledLayer(ActorEntitySide actorSide) {
    if (actorSide == ActorEntitySide::SideDef) return {BattleLayer::ColliderDefBox, 0};
    const int32_t tag = ActorEntitySideFilter::PvpTag(actorSide);
    // A side that is neither SideAtk nor SideDef gets the shared layer only if it has a tag;
    // without one, layer and tag stay 0.
    if (actorSide == ActorEntitySide::SideAtk || tag != 0) return {BattleLayer::ColliderAtkBox, tag};
    return {};
  }

  static BulletLayers GetBulletSceneColliderLayer(const ActorEntitySideFilter& filter,
                                                  const SkillBulletHitLayerMask& mask) {
    const int32_t scene = GetSceneColliderLayerMask(mask);
    if (filter.MatchAllSide) return {scene | Bit(BattleLayer::ColliderAtkBox), filter.GetExceptTag()};
    const bool isAtk = filter.m_side == ActorEntitySide::SideAtk,
               isDef = filter.m_side == ActorEntitySide::SideDef;
    if (isAtk || isDef) {
      // A filter for the enemies of SideAtk gives true != true, so the bullet hits ColliderDefBox;
      // one for SideAtk itself gives true != false and hits ColliderAtkBox.
      const bool hitsAtk = isAtk != filter.m_filterEnemy;
      return {scene | Bit(hitsAtk ? BattleLayer::ColliderAtkBox : BattleLayer::ColliderDefBox), 0};
    }
    // For the other sides, a filter for the own side leaves just the scene, while one for enemies
    // takes the shared layer without the excepted tag.
    if (!filter.m_filterEnemy) return {scene, 0};
    return {scene | Bit(BattleLayer::ColliderAtkBox), filter.GetExceptTag()};
  }
};

}  // namespace BattleCore
