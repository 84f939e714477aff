// Shown below a plant: its merge level, how many others it can still swallow, and an arrow when a tap would merge
// it; in duels and towers also its hit points, after each change.
#pragma once

#include "client/actor/game_actor.h"

namespace BattleCore {
struct GridGraphData;
}

// Where the lowest row of the shape ends, from the middle of the shape: badges and buttons of a plant stand there.
float RightEdge(const BattleCore::GridGraphData& shape, float cell);

class PlantIntgInfo : public ActorCmpt {
 public:
  void Awake() override;
  void LateUpdate() override;
  void OnDestroy() override;
  // Draws the icons anew, after a perk or a setting has changed them.
  void RefreshMergeLv();

  // Whether a tap merges the plant with another one, as long as `check` agrees. Only for the own player's plants.
  using CanQuickMerge = Delegate<bool(uint32_t uid, uint32_t actorId)>;
  void SetCurPlantIsCanQuickMerge(bool canMerge, const CanQuickMerge& check);
  // Empty when a tap wouldn't merge the plant.
  const CanQuickMerge& QuickMergeCheck() const { return m_canQuickMerge; }
  // Merges the plant because the player has tapped it. False when there is nothing to merge it with.
  bool ManuallyTriggerQuickMerge() const;

  // Call it when two plants have just become this one.
  void ShowMergeSuccEffect();
  // Shows the bar of hit points for three seconds, after which it fades.
  void ShowHp(int32_t hp, int32_t maxHp);
  void SetHpBarDisplay(bool isShown);  // stays so until the next call

 private:
  void OnHpChange(const BattleCore::VisualParam&) { m_isHpDirty = true; }
  void SetAlpha(float alpha);
  bool IsSwallowShown() const;

  Handle<Node> m_mergeLvIcon, m_swallowIcon, m_quickMergeArrow, m_light, m_hpBg, m_hpBar;
  CanQuickMerge m_canQuickMerge;
  bool m_isHpDirty = true;
  float m_hpPart = 0, m_alpha = 0, m_hideTime = 0;
};
