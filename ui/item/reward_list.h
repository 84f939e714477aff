// A place full of rewards, each with its count:
//
//   ShowRewards(*this, m_rewards, *mail->AttachData, m_tfRewardRoot, m_itemReward);
//   ShowRewards(*this, m_rewards, *day->Rewards, m_tfRewards, m_itemReward, {.MovingFrame = true});
#pragma once

#include "ui/item/reward_item.h"

namespace net {
struct CSBootyAwardList;
}

// `items` are those that the window showed there before; there will be as many as rewards.
void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items,
                 const net::CSBootyAwardList& rewards, Handle<Node> place, Item<RewardItemView> itemTemplate,
                 const RewardLook& look = {});
// What a reward of the tables holds. Empty without such a reward.
void ShowRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t bootyId, Handle<Node> place,
                 Item<RewardItemView> itemTemplate, const RewardLook& look = {});
// What a victory brings. What only the first victory brings comes first, with a mark; returns how many these are.
int32_t ShowVictoryRewards(UIWindowBase& window, std::vector<Handle<RewardItem>>& items, int32_t firstBootyId,
                           int32_t bootyId, Handle<Node> place, Item<RewardItemView> itemTemplate);
