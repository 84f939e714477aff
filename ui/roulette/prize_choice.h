// The big prize that the player plays for: the chosen one above all that there are.
//
//   m_choice->OnChoose = Delegate<void(int32_t)>::Of<&YongPanDiySelectUI::Choose>(this);
//   m_choice->Show({{.Prize = plant}, {.Prize = pet, .Note = "from floor 3 on", .IsLocked = true}}, 0);
#pragma once

#include "ui/item/reward_item.h"
#include "ui/roulette/roulette_ui.h"
#include "ui/window/ui_window_widget.h"

struct PrizeOption {
  Ref<net::CSBootyAwardItem> Prize{};
  std::string Note{};     // below it
  bool IsLocked = false;  // it can't be chosen yet
  bool IsGone = false;    // it can't be chosen either: it was won as often as it can be
};

struct PrizeOptionItem : Bound<PrizeOptionItem, PrizeOptionItemView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_reward = CreateWidget<RewardItem>(m_itemReward); }
  void Show(const PrizeOption& option, bool isChosen);
  void OnClickShowBtn();

  Handle<RewardItem> m_reward;

 private:
  Ref<net::CSBootyAwardItem> m_prize;
};

struct PrizeChoice : Bound<PrizeChoice, PrizeChoiceView, UIWindowWidget> {
  using UIWindowBase::Show;
  void BindMemberProperty() override { m_chosen = CreateWidget<RewardItem>(m_itemChosen); }

  Delegate<void(int32_t place)> OnChoose;                              // the first option is 0
  void Show(const std::vector<PrizeOption>& options, int32_t chosen);  // -1: none yet

 private:
  void Choose(Handle<RewardItem> option) { OnChoose(option->EventParam1<int32_t>()); }

  Handle<RewardItem> m_chosen;
  std::vector<Handle<PrizeOptionItem>> m_options;
};
