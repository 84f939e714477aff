// What stands below a plant: its merge level, and in duels and in the tower its hit points after each change.
#pragma once

#include "client/actor/game_actor.h"

class Sprite;

class PlantIntgInfo : public ActorCmpt {
 public:
  void Awake() override;
  void LateUpdate() override;
  // Two plants have just become this one.
  void ShowMergeSuccEffect();
  // The bar is seen for three seconds after a change, then it fades.
  void ShowHp(int32_t hp, int32_t maxHp);

 private:
  void OnHpChange(const BattleCore::VisualParam&) { m_isHpDirty = true; }
  void SetAlpha(float alpha);

  Handle<Node> m_mergeLvIcon, m_light, m_hpBg, m_hpBar;
  bool m_isHpDirty = true;
  float m_hpPart = 0, m_alpha = 0, m_hideTime = 0;
};
