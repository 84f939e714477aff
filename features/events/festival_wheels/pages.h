// The page of a wheel: five prizes around the player in clothes that he could win, and boxes for many turns.
#pragma once

#include "features/events/festival_wheels/festival_wheels_ui.h"
#include "features/events/festival_wheels/wheel_look.h"
#include "game/festival_wheels/celebration_turn_table_data_mgr.h"
#include "ui/claim/box_bar.h"
#include "ui/gift/exchange_page.h"
#include "ui/roulette/spin_buttons.h"
#include "ui/roulette/spin_cells.h"
#include "ui/tabs/child_page_base.h"

struct UIActorWidget;

struct WheelPage : Bound<WheelPage, NewYearTurnTablePageView, ChildPageBase> {
  explicit WheelPage(const WheelLook& look) : m_look(look) {}
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnHidden() override;

  // False when a run was cut short: then its prizes are shown, and the window stays.
  bool IsCanCloseUI();

  void OnToggleSkipAnimChange(bool isOn);
  void OnClickRuleBtn();
  void OnClickOddsBtn();

 private:
  using Data = CelebrationTurnTableDataMgr;
  uint32_t Param(Data::Param id) const { return Data::Instance().GetActParamByFuncID(m_look.Activity, id); }

  bool IsTold() const { return m_shownCfg && Data::Instance().Data(m_look.Activity); }
  void Refresh();
  void ShowCells(const net::CSNotifyNewXianJunActCfg& cfg);
  void ShowButtons();
  void ShowBoxes(const net::CSNotifyNewXianJunActCfg& cfg, uint32_t turns);
  bool MayTurn();
  void Turn(int32_t turns);

  void OnResult(const Ref<net::CSNewXianJunActTurnRes>& reply);
  void OnStop();
  void OnFlickerEnd();
  void ShowWon();

  const WheelLook& m_look;
  Handle<SpinCells> m_cells;
  Handle<SpinButtons> m_buttons;
  Handle<BoxStrip> m_boxes;
  Handle<UIActorWidget> m_figure;
  Ref<net::CSNotifyNewXianJunActCfg> m_shownCfg;
  struct Won {
    Handle<UIEffectGo> First, Second;
  };
  std::vector<Won> m_won;                     // the effects over cells that were hit
  Ref<net::CSNewXianJunActTurnRes> m_result;  // the result of a turn, while the light runs
  int32_t m_stop = -1;                        // the cell that was hit; -1: none
  Handle<GameTimer> m_endTimer;
};
struct NewYearTurnTablePage : WheelPage {
  NewYearTurnTablePage() : WheelPage(kFestivalWheel) {}
};
struct FashionTurnTablePage : WheelPage {
  FashionTurnTablePage() : WheelPage(kFashionWheel) {}
};

struct NewYearTurnTableCashPage : ExchangePage {
  NewYearTurnTableCashPage() : ExchangePage(kFestivalWheel.Activity, FormatTimeType::ChineseDayHourMinSecType) {}
};
struct FashionTurnTableCashPage : ExchangePage {
  FashionTurnTableCashPage() : ExchangePage(kFashionWheel.Activity, FormatTimeType::DayHourMinType, 21210051) {}
};
