// An advert for something in the battle: a locked piece of the board, gold, or a handful of new pieces.
#pragma once

#include "client/battle/control/game_speed.h"
#include "features/battle/hud/watch_ad_data.h"
#include "features/battle/pause/battle_pause_ui.h"
#include "ui/window/ui_window.h"

struct BattleMergeUIItem;

struct BattleWatchADUI : Bound<BattleWatchADUI, BattleWatchADUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void InitUI(const BattleWatchADData& data);
  void OnClickAdBtn();
  void OnClickBuyBtn();
  void OnClickCloseBtn();

 private:
  void OnLeaveBattle();
  void ShowItem();
  void ShowTexts(int32_t title, std::string_view tip);
  void RefreshAdFreeCardData();
  void OnAdWatchNotify(ResDef::AdType type);
  bool DoWhatWasMeant();
  void Tell(bool isSuccess);

  BattlePause m_pause;
  BattleWatchADData m_data;
  Handle<BattleMergeUIItem> m_item;
};
