// What stands below a plant: its merge level, how many others it can still swallow, an arrow where a tap would
// merge it, and in duels and in the tower its hit points after each change.
#pragma once

#include "client/actor/game_actor.h"

class Sprite;
namespace BattleCore {
struct GridGraphData;
}

// Where the lowest row of a shape ends, from the middle of the shape. Badges and buttons of a plant stand there.
float RightEdge(const BattleCore::GridGraphData& shape, float cell);

class PlantIntgInfo : public ActorCmpt {
 public:
  void Awake() override;
  void LateUpdate() override;
  void OnDestroy() override;
  // Its icons, after a perk or a setting has changed them.
  void RefreshMergeLv();

  // A tap on it merges it with another one, as long as `check` still agrees. Only for plants of the player here.
  using CanQuickMerge = Delegate<bool(uint32_t uid, uint32_t actorId)>;
  void SetCurPlantIsCanQuickMerge(bool canMerge, const CanQuickMerge& check);
  // Empty when nobody would merge it by a tap.
  const CanQuickMerge& QuickMergeCheck() const { return m_canQuickMerge; }
  // The player has tapped it. False when there is nothing to merge.
  bool ManuallyTriggerQuickMerge() const;

  // Two plants have just become this one.
  void ShowMergeSuccEffect();
  // The bar is seen for three seconds after a change, then it fades.
  void ShowHp(int32_t hp, int32_t maxHp);
  void SetHpBarDisplay(bool isShown);  // until it is told otherwise

 private:
  void OnHpChange(const BattleCore::VisualParam&) { m_isHpDirty = true; }
  void SetAlpha(float alpha);
  bool IsSwallowShown() const;

  Handle<Node> m_mergeLvIcon, m_swallowIcon, m_quickMergeArrow, m_light, m_hpBg, m_hpBar;
  CanQuickMerge m_canQuickMerge;
  bool m_isHpDirty = true;
  float m_hpPart = 0, m_alpha = 0, m_hideTime = 0;
};
