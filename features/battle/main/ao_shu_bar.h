// The player's spells as a column of buttons, and a banner for each one that is cast.
#pragma once

#include <array>

#include "features/battle/hud/ao_shu_skill_item.h"
#include "features/battle/main/battle_main_ui.h"

struct AoShuPullStrip : Bound<AoShuPullStrip, AoShuPullStripView, UIWindowWidget> {
  void Begin(int32_t aoShuId);
  void OnUpdate() override;

 private:
  float m_timer = 0;
  Handle<UIEffectGo> m_back, m_top;
};

struct BattleAoShuWidget : Bound<BattleAoShuWidget, BattleAoShuWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }

 private:
  void Refresh();
  void Place();
  void OnSkillCostMP(uint32_t skillId);

  std::vector<Handle<AoShuSkillItem>> m_skillItems;
  std::array<Handle<AoShuPullStrip>, 10> m_strips;  // by their place on the screen
  Handle<Node> m_parent;
  float m_offset = 0;
};
