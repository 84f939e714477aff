// The end of every draw: the window with what was won. If the player still reads other rewards, these come next.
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
  bool WithExperience = false;
  bool IsApart = false;  // several things of a kind are shown one by one
  GetRewardAudio Sound = GetRewardAudio::Common;
};
void ShowPrizes(const Prizes& prizes);
