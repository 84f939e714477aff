// A fallen hero may come back, for a price or an advert, until the hourglass has run out.
#pragma once

#include "client/battle/control/game_speed.h"
#include "config/rows/shop.h"
#include "features/battle/pause/battle_pause_ui.h"
#include "ui/window/ui_window.h"

namespace ResDef {
enum class AdType : int32_t;
}

struct BattleReliveUI : Bound<BattleReliveUI, BattleReliveUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
  ModalType GetModalType() override { return ModalType::NormalType; }
  bool IsFixedUI() override { return true; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;
  void OnClickComfirmBtn();
  void OnClickAdBtn();
  void OnClickCloseBtn();

 private:
  enum class Phase { Counting, Revived, Leaving };
  void SetCostItemType();
  void OnAdWatchNotify(ResDef::AdType type);
  void OnAdPlayFail(ResDef::AdType type);
  void Revive();
  void CountDown(float seconds);
  void ShowDigit();
  void PlaySuccess(float before);
  void Leave();
  void GoOn(int32_t reliveType);

  BattlePause m_pause;
  Phase m_phase = Phase::Counting;
  float m_time = 0;  // seconds left of the count-down; afterwards seconds since the player's choice
  int32_t m_digit = -1;
  bool m_isWatching = false;  // an advert
  bool m_isSendRelive = false;
  double m_canCloseTime = 0;
  Ptr<const ResDef::LadderPriceConfig> m_pricecfg;
  uint32_t m_audioGID1 = 0;
};
