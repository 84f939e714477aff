// The end of every draw: the window with what was won.
//
//   ShowPrizes({.Awards = reply->BootyAwardList, .Look = ActivityRewardType::LuckWheel});
#pragma once

#include "ui/reward/get_reward_ui.h"

struct Prizes {
  Ref<net::CSBootyAwardList> Awards{};
  ActivityRewardType Look = ActivityRewardType::None;
  std::string Title{}, Info{};  // left out: the common title, and no line below it
  bool PopsIn = false;
  Delegate<void()> OnClose{};  // once; at once when nothing was won
};
void ShowPrizes(const Prizes& prizes);
