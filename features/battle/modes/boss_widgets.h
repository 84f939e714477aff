// Large enemies: their life across the screen, who is coming, and what they can do.
#pragma once

#include "features/battle/bars/monster_hp_bar.h"
#include "features/battle/modes/battle_modes_ui.h"

namespace ResDef {
struct ResBossSkillAttrImpactData;
}

// The boss's life; full before he is there.
struct BattleBossHpBarWidget : Bound<BattleBossHpBarWidget, BattleBossHpBarWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  void OnActorCreate(GameActor& actor);
  void Refresh();
  Handle<MonsterHpBarUI> m_bar;
};

// The damage that the player has done to a world boss.
struct BattleWorldBossWidget : Bound<BattleWorldBossWidget, BattleWorldBossWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void RefreshDamage();
  int64_t m_lastDamage = -1;
};

struct BossInfoAttrItem : Bound<BossInfoAttrItem, BossInfoAttrItemView, UIWindowWidget> {
  void Init(const ResDef::ResBossSkillAttrImpactData& skill);
};

// The skills of the boss of all servers.
struct BattleBossInfoWidget : Bound<BattleBossInfoWidget, BattleBossInfoWidgetView, UIWindowWidget> {
  void OnVisible() override;
  void OnClickCloseBtn() { Show(false); }

 private:
  std::vector<Handle<BossInfoAttrItem>> m_bossInfoList;
};

struct BattleCrossWorldBossWidget
    : Bound<BattleCrossWorldBossWidget, BattleCrossWorldBossWidgetView, UIWindowWidget> {
  void OnCreate() override;
};

// One line of text about buffs or skills.
struct BattleBuffTipWidget : Bound<BattleBuffTipWidget, BattleBuffTipWidgetView, UIWindowWidget> {
  void RegisterEvent() override;

 private:
  void OnShowBuffTip(int32_t textId);
  void OnShowSkillTip(int32_t textId, float seconds, float y);
  void Hide() { m_tfBuffTips->SetActive(false); }
  Handle<GameTimer> m_timer;
};
