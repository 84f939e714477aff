// The own hero and pets can be tapped: that shows how far they reach, and the tip about them. A plant whose tip is
// open shows its range through the same circles.
#pragma once

#include "features/battle/hud/hud_widgets.h"
#include "features/battle/main/battle_main_ui.h"

struct BattlePlayerClickWidget : Bound<BattlePlayerClickWidget, BattlePlayerClickWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void Bind(uint32_t actorId, float size);
  void OnUpdate() override;
  void OnClickSelfBtn();
  uint32_t ActorId = 0;

 private:
  void HideAtkRange();
  void ShowAtkRange(Vec3 place, uint32_t range);
  void ShowRange(Vec3 place, uint32_t range);
  Handle<AttackRangeWidget> m_range;
};

// The circles of all heroes and pets, for the battle's window.
struct BattleClickAreas : Bound<BattleClickAreas, BattleClickAreasView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override { ShowPlayerActorClickWidget(); }

 private:
  void ShowPlayerActorClickWidget();
  void OnActorDied(uint32_t actorId);
  std::vector<Handle<BattlePlayerClickWidget>> m_areas;
};
