// Opens the reward window for ICommUI.ShowGetRewardUI, after the window of new plants if there are any.
#pragma once

#include "base/ref.h"

namespace net {
struct CSBootyAwardList;
}

// Nothing opens without anything to show.
void ShowReward(const Ref<net::CSBootyAwardList>& awardList, bool bShowExp, bool isApartAward, bool popsIn = true);

void InGame_reward();
