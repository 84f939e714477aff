// A cup on the stream. It grows as it comes nearer, and rises when its prize is won.
#pragma once

#include "features/events/floating_cups/floating_cups_ui.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/floating_cups.h"
#include "ui/item/reward_item.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/window/ui_window.h"

struct CupPrize {
  uint32_t Id = 0;
  bool IsBig = false;
  float Rate = 0;  // in percent
  Ref<net::CSBootyAwardList> Rewards{};
  int32_t ShowType = 0;    // 0 and 1: an icon; 2, 3, 6, 7 and 8: a figure; others: its frame alone
  int32_t ModelParam = 0;  // for big prizes of the types 7 and 8, whose figure is shown; 0: that of the reward
  float Scale = 0;         // so many times the usual size
};
// All prizes. Big and small ones take turns.
List<CupPrize> CupPrizes();

struct QuShuiLiuShangItem : Bound<QuShuiLiuShangItem, QuShuiLiuShangItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void Init(const CupPrize& prize);
  void RefreshGray();
  bool IsBigReward() const { return m_prize.IsBig; }
  bool Rise(uint32_t cellId);  // false: this cup has another prize
  void Float(Vec2 place, float seconds);
  void OnClickTipsBtn();

 private:
  bool IsIcon() const { return m_prize.ShowType <= 1; }
  bool IsFigure() const;
  void ShowModel();
  float Height(float seconds);

  CupPrize m_prize;
  Handle<RewardItem> m_reward;
  Handle<UIActorWidget> m_model;
  float m_rising = -1;  // for so many seconds it has been rising; below 0: it lies in the water
};
