#include "config/rows/player_level.h"
#include "program/window_samples.h"
#include "proto/item.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/popup/common_buy_lv_ui.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/popup/fight_info.h"

static const WindowSample kSamples[] = {
    {"CommonRuleUI",
     [](SamplePlayer& player) {
       return player.Show<CommonRuleUI>([](auto& window) {
         window.InitContent("",
                            "1. 每日5:00刷新挑战次数。\n2. 挑战成功可获得<color=#D9752A>金币</color>和材料。\n"
                            "3. Rewards that were not collected are sent by mail after the event has ended.");
       });
     }},
    {"FightChangeUI",
     [](SamplePlayer& player) {
       return player.Show<FightChangeUI>([](auto& window) { window.Init(12000, 15480, 2); });
     }},
    {"CommonActivityRuleUI",
     [](SamplePlayer& player) {
       return player.Show<CommonActivityRuleUI>([](auto& window) {
         window.Init({"规则与概率",
                      {CARTabData::CreatePropertyQuality(
                           {5, 4, 3, 2}, {"传说植物 Legendary", "史诗植物", "精良植物", "其他奖励"},
                           {"1.5%", "8.5%", "30%", "60%"}, "概率"),
                       CARTabData::CreateText("Each draw costs one ticket.", "规则")}});
       });
     }},
    {"CommonBuyLvUI",
     [](SamplePlayer& player) {
       CommonBuyLvUIParam param;
       param.m_initLv = 7;
       param.m_maxLv = 12;
       for (int32_t count : {6, 6, 3, 3, 3}) param.m_awardItemList.push_back(SampleRewards(count));
       param.m_costNumList = {50, 50, 60, 60, 80};
       param.costType = ResDef::CurrencyType::CURRENCY_DIAMOND;
       return player.Show<CommonBuyLvUI>([&](auto& window) {
         window.InitUI(param);
         window.OnClickAddBtn();
       });
     }},
};
