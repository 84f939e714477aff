// The buttons below what waits: new items for gold, new ones for an advert, and the wish pool.
#pragma once

#include "engine/ui/just_seen.h"
#include "features/battle/merge_board/merge_board_ui.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
enum class AdType : int32_t;
}
struct BattleMergeUIWidget;
struct BattleWishPoolWidget;

struct MergeBoardButtons : Bound<MergeBoardButtons, MergeBoardButtonsView, UIWindowWidget> {
  void Init(BattleMergeUIWidget& board);
  void RegisterEvent() override;
  void OnUpdate() override;
  void OnClickRefreshBtn();
  void OnClickRefreshByADBtn();
  void OnClickSlotBtn();

  // Whether this chapter has a wish pool. Its button shines when the player can wish.
  bool RefreshChipState();

 private:
  void OnGameplayStart();
  void OnLevelStageChg();
  void OnInfiniteSunEffectTimeChg();
  void RefreshBtn();
  void RefreshADBtn();
  void RefreshRefreshBtn();
  void ShowPrice(const std::string& price, bool isEnough);
  void ShowFace(bool hasAdvert, bool hasPrice, float size);
  void AskForLessTime(bool hasAdvert);
  void RefreshChip();
  void RefreshButtonLayout();
  void OnAdWatchNotify(ResDef::AdType type);
  void HideBattleWishPoolWidget();
  void HideRefreshLight() { m_effGoRefreshBtn->SetActive(false); }

  BattleMergeUIWidget* m_board = nullptr;
  Handle<BattleWishPoolWidget> m_wishPoolWidget;
  Handle<UIEffectGo> m_effGoRefreshBtn;
  bool m_isEditorGridMode = false;
  bool m_hasSendGoldNotEnoughChgTimeCmd = false;  // the shorter preparation is asked for once in each stage
  double m_oldRefreshTime = -1;
  JustSeen m_price{1};  // new items cost gold where he has just had free ones
};
