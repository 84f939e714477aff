// A spell as a button: what it costs, whether the player can pay it, and how long it still cools down.
#pragma once

#include "battle/record/player_records.h"
#include "features/battle/hud/battle_hud_ui.h"
#include "ui/effect/ui_effect_go.h"
#include "ui/window/ui_event_item.h"

struct AoShuSkillItem : Bound<AoShuSkillItem, AoShuSkillItemView, UIEventItem<AoShuSkillItem>> {
  void RegisterEvent() override;
  void OnUpdate() override;

  // In a battle: a tap casts the spell. For line-ups: its picture alone.
  void Init(uint64_t roleId, const BattleCore::BattleAoShuEntry& entry);
  void Init(int32_t aoShuId);
  uint32_t SkillID() const { return static_cast<uint32_t>(m_entry.SkillID); }
  int32_t AoShuID() const { return m_entry.AoShuID; }

 private:
  void OnMpChange(uint64_t playerId);
  void Cast(Handle<AoShuSkillItem>);
  void ShowIcon();
  void ShowGlow(bool isOn);

  uint64_t m_roleId = 0;
  BattleCore::BattleAoShuEntry m_entry;
  Handle<UIEffectGo> m_effDown, m_effUp;
  int32_t m_leftTime = -1;  // the seconds that are shown; -1: none
  int32_t m_costMp = -1;
};
