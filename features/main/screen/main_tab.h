// A tab of the main screen: closed, open or the one that is shown.
#pragma once

#include "features/main/screen/main_screen_ui.h"
#include "game/player/features.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
struct FuncOpenConfig;
enum class FuncType : int32_t;
}  // namespace ResDef

struct GameMainBtnBase : Bound<GameMainBtnBase, GameMainBtnBaseView, UIWindowWidget> {
  using FuncType = ResDef::FuncType;

  void RegisterEvent() override;
  void OnDestroy() override;
  void Init(GameMainButton tab, FuncType function, Delegate<void(GameMainButton)> onClick);
  // The tab of a league that is closed isn't seen at all.
  void RefreshOpenState();
  void SetSelectState(GameMainButton shown);
  void OnClickClickBtn() { m_onClick(Tab); }

  GameMainButton Tab{};
  FuncType Function{};

 private:
  void RefreshFestivalIcon();
  void RefreshScale();

  Delegate<void(GameMainButton)> m_onClick;
  Ptr<const ResDef::FuncOpenConfig> m_cfg;
  bool m_isSelected = false;
};

// The tab of the plants: the tutorial points at it as long as a plant can be raised.
struct GameMainBtnPlant : GameMainBtnBase {
  void RegisterEvent() override;
  void OnDestroy() override;
  // The tutorial doesn't point at it while the player is at his farm.
  void ResendGuideEvent(bool isWanted);

 private:
  void AskPlants();

  bool m_canRaise = false;
  bool m_isWanted = true;
};
