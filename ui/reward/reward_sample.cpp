#include "config/rows/activity.h"
#include "program/window_samples.h"
#include "ui/reward/box_windows.h"
#include "ui/reward/get_reward_ui.h"

static const WindowSample kSamples[] = {
    {"GetRewardUI",
     [](SamplePlayer& player) {
       return player.Show<GetRewardUI>([](auto& window) { window.Init(SampleRewards(8), false, false); });
     }},
    {"GetRewardUI/few",
     [](SamplePlayer& player) {
       return player.Show<GetRewardUI>([](auto& window) { window.Init(SampleRewards(3), false, false); });
     }},
    {"GetRewardUI/home",
     [](SamplePlayer& player) {
       return player.Show<GetRewardUI>(
           [](auto& window) { window.Init(SampleRewards(12), false, ActivityRewardType::HomeCollect, false); });
     }},
    {"CommonBoxInfoUI",
     [](SamplePlayer& player) {
       return player.Show<CommonBoxInfoUI>([](auto& window) {
         window.SetValue(SampleRewards(5), 20, {600, 700});
       });
     }},
    {"CommonBoxRewardTipsUI",
     [](SamplePlayer& player) {
       static std::vector<ResDef::BootyConfig> rows(7);
       std::vector<Ptr<const ResDef::BootyConfig>> shown;
       for (ResDef::BootyConfig& row : rows) {
         row.ItemType = 1;
         row.ItemID = 3001 + static_cast<int32_t>(shown.size());
         row.ItemCnt = 25;
         shown.push_back(&row);
       }
       return player.Show<CommonBoxRewardTipsUI>([&](auto& window) {
         window.InitUI({}, {0.5f, 1}, shown, "集齐全部植物 Collection", {});
       });
     }},
};
