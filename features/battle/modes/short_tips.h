// What any mode may tell for a while: a hidden wave, something on a cell of the board, a cut between two stages;
// and what only developers read.
#pragma once

#include "features/battle/modes/battle_modes_ui.h"
#include "ui/effect/replay.h"
#include "ui/window/ui_window.h"
#include "ui/window/ui_window_widget.h"

namespace BattleCore {
enum class MapGridState : int32_t;
}

struct BattleMainHideWaveTip : Bound<BattleMainHideWaveTip, BattleMainHideWaveTipView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnUpdate() override;
  void OnClickBoxBtn();

 private:
  enum class Phase { None, Opening, Running };
  void Begin(Phase phase, int32_t endTime);
  void OnShowOpenHideWaveTip(int32_t time) { Begin(Phase::Opening, time); }
  void OnStartHideWave(int32_t time) { Begin(Phase::Running, time); }
  void OnGameplayStart() { Begin(Phase::None, 0); }

  Phase m_phase = Phase::None;
  int32_t m_endTime = 0, m_left = -1;  // seconds of the battle: when the tip ends, and how many are left
};

struct BattleMechanicsTipsWidget
    : Bound<BattleMechanicsTipsWidget, BattleMechanicsTipsWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnUpdate() override;

 private:
  void OnGridStateShowTips(BattleCore::MapGridState state);
  float m_time = -1;  // seconds since the tip appeared; below 0: it isn't shown
  Handle<UIEffectGo> m_effectTips;
};

// What the marks on the merge board mean. Its layout tells all of it.
struct BattleBagWidget : Bound<BattleBagWidget, BattleBagWidgetView, UIWindowWidget> {
  void OnClickCloseBtn() { Show(false); }
};

// The worth of the own plants.
struct BattleMainDebugWidget : Bound<BattleMainDebugWidget, BattleMainDebugWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override { OnShowChanged(); }

 private:
  void OnShowChanged();
  void OnPlantEntityCntChg();
};

// The screen is black for a moment; then the next stage is asked for.
struct CutLevelUI : Bound<CutLevelUI, CutLevelUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool IsFixedUI() override { return true; }
  void OnCreate() override;

 private:
  void GoOn();
};

struct MonsterIntroduceUI : Bound<MonsterIntroduceUI, MonsterIntroduceUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
};
