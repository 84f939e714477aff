#include "config/rows/player_level.h"
#include "program/window_samples.h"
#include "ui/confirm/button_tip_title_confirm_ui.h"
#include "ui/confirm/common_button_tip_ui.h"
#include "ui/confirm/not_enough_confirm_ui.h"

static const WindowSample kSamples[] = {
    {"ButtonTipTitleConfirmUI",
     [](SamplePlayer& player) {
       auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
       question->m_title = "购买体力";
       question->m_content = "要用<img=diamond>50购买60点体力吗？\nYou can do so twice more today.";
       question->m_btnNum = 3;
       question->m_arrBtnName = {"取消", "看广告", "购买"};
       question->m_arrBtnCostIcon[2] = "diamond";
       question->m_arrBtnTip[2] = "50";
       question->m_showOnceTag = "sample";
       return player.Show<ButtonTipTitleConfirmUI>([&](auto& window) { window.Init(question); });
     }},
    {"CommonButtonTipUI",
     [](SamplePlayer& player) {
       auto param = MakeQuestion("要用<img=diamond>50刷新商店吗？\nThe goods change at once.", "提示");
       param->ShowSkipTips = true;
       return player.Show<CommonButtonTipUI>([&](auto& window) { window.RefreshParam(param); });
     }},
    {"RetryLoadAssetConfirmUI",
     [](SamplePlayer& player) {
       auto param = MakeRef<RetryLoadAssetConfirmUIParam>();
       param->Title = "提示";
       param->Content = "资源加载失败，请检查网络后重试";
       param->BtnName = {"取消", "重试"};
       param->BtnColor = {CommonButtonColor::GREY, CommonButtonColor::BLUE};
       return player.Show<RetryLoadAssetConfirmUI>([&](auto& window) { window.RefreshParam(param); });
     }},
    {"NotEnoughConfirmUI",
     [](SamplePlayer& player) {
       auto param = MakeRef<NotEnoughConfirmParam>();
       param->m_title = "金币不足";
       param->m_content = "是否花费钻石购买 12000 金币？";
       param->m_cost = 120;
       param->m_currencyType = ResDef::CurrencyType::CURRENCY_DIAMOND;
       return player.Show<NotEnoughConfirmUI>([&](auto& window) { window.Init(param); });
     }},
};
