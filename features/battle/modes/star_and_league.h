// Chapters that earn stars, and the boss of a league.
#pragma once

#include <map>

#include "features/battle/hud/hud_widgets.h"
#include "features/battle/modes/battle_modes_ui.h"
#include "features/battle/modes/boss_widgets.h"
#include "ui/star_condition/three_star_tip_widget.h"

// The conditions, on a panel that can be pushed aside.
struct BattleMainThreeStarWidget
    : Bound<BattleMainThreeStarWidget, BattleMainThreeStarWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }
  void OnClickHideBtn() { SetInfoShow(false); }
  void OnClickOpenBtn() { SetInfoShow(true); }
  void SetInfoShow(bool isShown);

 private:
  void Refresh();
  std::vector<Handle<ThreeStarTipWidget>> m_tipsList;
};

struct BattleLeagueBossWidget : Bound<BattleLeagueBossWidget, BattleLeagueBossWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnClickTechBtn();
  void OnClickAutoBtn();

 private:
  void OnGameplayStart();
  void OnGameScoreChg();
  void RefreshKills();
  void CastOne();
  void TellStart();
  void ShowTipOfStage();
  void HideTip() { m_goTipBgImg->SetActive(false); }

  bool m_autoPlaySkillState = false;  // spells are cast by themselves
  uint32_t m_lastCheckAutoFrameId = 0;
  std::map<uint32_t, float> m_lastCasts;  // when a spell was cast last in this stage, by skill
  int32_t m_seconds = -1;
  Handle<BattleBossHpBarWidget> m_hpBar;
  Handle<GameTimer> m_tipTimer;
  Handle<BattleBanner> m_startBanner;
};
