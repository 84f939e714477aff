/*
 * Opens windows of the user interface with made-up content, so that they can be looked at without
 * a server or a player. RegisterSampleWindows adds a name and an opening function for each sample
 * to WindowClasses. Most of these functions pass a filling function to Open, which asks UISys for
 * the window and returns its handle; the two tips go through other calls and are then looked up by
 * name. Rewards makes the item lists that several samples share.
 */
#include "client/main/samples.h"

#include "config/rows/player_level.h"
#include "proto/result.h"
#include "ui/attr/attr_items.h"
#include "ui/confirm/common_button_tip_ui.h"
#include "ui/confirm/not_enough_confirm_ui.h"
#include "ui/currency/currency_display_block.h"
#include "ui/function/func_open_ui.h"
#include "ui/item/booty_helper.h"
#include "ui/item/cost_item.h"
#include "ui/item_source/get_item_tips_ui.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/plant_item/skill_item.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/popup/common_buy_lv_ui.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/popup/fight_info.h"
#include "ui/reward/box_windows.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/social/comm_give_like_widget.h"
#include "ui/social/comm_title_widget.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
using Numbers = std::vector<int32_t>;

// The entries of AwardItem are used, not made, so count mustn't exceed what a new list already
// holds.
Ref<net::CSBootyAwardList> Rewards(int32_t count) {
  constexpr int32_t kItems[] = {3010, 2101, 3009, 2111, 3001, 2109, 3004, 2104, 3011, 3002, 2107, 3006};
  auto list = MakeRef<net::CSBootyAwardList>();
  list->AwardItemCnt = count;
  for (int32_t i = 0; i < count; ++i) {
    // The second entry differs from the rest in its type and has no item id, so a list of two or
    // more shows both kinds.
    list->AwardItem[i]->AwardItemType = i == 1 ? 3 : 1;
    // The ids repeat after twelve entries: i = 12 would get 3010 again.
    list->AwardItem[i]->AwardItemID = i == 1 ? 0 : kItems[i % 12];
    // The amounts grow quickly, so short and long numbers stand side by side: 1, 38, 149 for the
    // first three and 1814 for the eighth.
    list->AwardItem[i]->AwardItemCnt = i * i * 37 + 1;
  }
  return list;
}

// T has to be named in each call, because it can't be deduced from a lambda. The handle comes from
// a lookup after the request, not out of fill.
template <class T>
Handle<UIWindow> Open(const std::function<void(Handle<T>)>& fill) {
  UISys::Mgr().ShowWindowAsync<T>(fill);
  return UISys::Mgr().GetWindow<T>();
}

// Every opening function has this signature because WindowClass stores them as plain function
// pointers; the parameters that a sample doesn't use stay unnamed.
Handle<UIWindow> Reward(UIManager&, bool, const Numbers&) {
  return Open<GetRewardUI>([](auto window) { window->Init(Rewards(8), false, false); });
}
Handle<UIWindow> SmallReward(UIManager&, bool, const Numbers&) {
  return Open<GetRewardUI>([](auto window) { window->Init(Rewards(3), false, false); });
}
Handle<UIWindow> Box(UIManager&, bool, const Numbers&) {
  return Open<CommonBoxInfoUI>([](auto window) { window->SetValue(Rewards(5), 20, {600, 700}); });
}
Handle<UIWindow> Rules(UIManager&, bool, const Numbers&) {
  return Open<CommonRuleUI>([](auto window) {
    // One text with line breaks, a colour tag and two scripts, the last line long enough to need
    // wrapping in a narrow window.
    window->InitContent("",
                        "1. 每日5:00刷新挑战次数。\n2. 挑战成功可获得<color=#D9752A>金币</color>和材料。\n"
                        "3. Rewards that were not collected are sent by mail after the event has ended.");
  });
}
Handle<UIWindow> Stronger(UIManager&, bool, const Numbers&) {
  return Open<FightChangeUI>([](auto window) { window->Init(12000, 15480, 2); });
}
Handle<UIWindow> Question(UIManager&, bool, const Numbers&) {
  return Open<CommonButtonTipUI>([](auto window) {
    auto param =
        MakeRef<CommonButtonTipUIParam>("要用<img=diamond>50刷新商店吗？\nThe goods change at once.", "提示");
    // Names and colours belong together by position: the first button is 取消 in blue, the second 刷新
    // in orange. Keep both lists equally long.
    param->BtnName = {"取消", "刷新"};
    param->BtnColor = {CommonButtonColor::BLUE, CommonButtonColor::ORANGE};
    param->ShowSkipTips = true;
    window->RefreshParam(param);
  });
}
Handle<UIWindow> Retry(UIManager&, bool, const Numbers&) {
  return Open<RetryLoadAssetConfirmUI>([](auto window) {
    auto param = MakeRef<RetryLoadAssetConfirmUIParam>();
    param->Title = "提示";
    param->Content = "资源加载失败，请检查网络后重试";
    param->BtnName = {"取消", "重试"};
    param->BtnColor = {CommonButtonColor::GREY, CommonButtonColor::BLUE};
    window->RefreshParam(param);
  });
}
Handle<UIWindow> Offer(UIManager&, bool, const Numbers&) {
  return Open<NotEnoughConfirmUI>([](auto window) {
    auto param = MakeRef<NotEnoughConfirmParam>();
    param->m_title = "金币不足";
    // The 12000 is only part of this text, while the price is passed separately as 120 diamonds;
    // change them together if the offer is to stay plausible.
    param->m_content = "是否花费钻石购买 12000 金币？";
    param->m_cost = 120;
    param->m_currencyType = ResDef::CurrencyType::CURRENCY_DIAMOND;
    window->Init(param);
  });
}
Handle<UIWindow> NewFunction(UIManager&, bool, const Numbers&) {
  return Open<FuncOpenUI>([](auto window) {
    // Sets the widgets of the window directly instead of passing parameters, so they must already
    // be bound when this runs.
    UISpriteHelper::SetSprite(window->m_imgIcon, "corn");
    window->m_textName->SetText("农场 Farm");
  });
}
Handle<UIWindow> ActivityRules(UIManager&, bool, const Numbers&) {
  return Open<CommonActivityRuleUI>([](auto window) {
    window->Init({"规则与概率",
                  {CARTabData::CreatePropertyQuality({5, 4, 3, 2},
                                                     {"传说植物 Legendary", "史诗植物", "精良植物", "其他奖励"},
                                                     {"1.5%", "8.5%", "30%", "60%"}, "概率"),
                   CARTabData::CreateText("Each draw costs one ticket.", "规则")}});
  });
}
Handle<UIWindow> BuyLevels(UIManager&, bool, const Numbers&) {
  return Open<CommonBuyLvUI>([](auto window) {
    CommonBuyLvUIParam param;
    param.m_initLv = 7;
    param.m_maxLv = 12;
    // One reward list and one price for each level that can be bought: from 7 to 12 that makes
    // five of each. Changing either level means changing both lists.
    param.m_awardItemList = {Rewards(6), Rewards(6), Rewards(3), Rewards(3), Rewards(3)};
    param.m_costNumList = {50, 50, 60, 60, 80};
    param.costType = ResDef::CurrencyType::CURRENCY_DIAMOND;
    window->InitUI(param);
    // Calls the handler of the button itself, so that the sample appears as after one click. It
    // must come after InitUI, which supplies the levels and prices.
    window->OnClickAddBtn();
  });
}
Handle<UIWindow> Source(UIManager&, bool, const Numbers&) {
  return Open<GetItemTipsUI>([](auto window) { window->Initdata(3001, 12, {}); });
}
Handle<UIWindow> Bar(UIManager&, bool, const Numbers&) {
  // The word template is needed because window is auto here and its type depends on the
  // instantiation; Widgets names the type and does without it.
  return Open<CommonRuleUI>([](auto window) { window->template CreateWidgetByType<CurrencyDisplayBlock>(); });
}
// Small widgets in rows of four.
Handle<UIWindow> Widgets(UIManager&, bool, const Numbers&) {
  return Open<CommonRuleUI>([](Handle<CommonRuleUI> window) {
    int32_t count = 0;
    auto place = [&](auto widget) {
      // Two columns at x = -145 and 145, with rows 160 apart from y = 270 downwards. The division
      // is done on integers before the cast, so both widgets of a row get the same y: the seventh,
      // with count 6, lands at -145, -210.
      widget->m_go->GetRect()->Anchored = {static_cast<float>(count % 2) * 290 - 145,
                                           270 - static_cast<float>(count / 2) * 160};
      ++count;
      return widget;
    };
    // Calling place right after the creation keeps the position tied to the order of these
    // statements; moving one shifts all that follow.
    auto head = place(window->CreateWidgetByType<CommHeadItem>());
    head->RefreshPlantData(101, 3);
    head->SetLevelStr(12, true);
    place(window->CreateWidgetByType<SkillItem>())->Init("fire", 5, true, true);
    auto title = place(window->CreateWidgetByType<CommTitleWidget>());
    // The row lives only until this function ends, and title gets just a pointer to it.
    ResDef::TitleConfig row;
    row.TitleName = "花园大师 Master";
    row.ColorTop = "FFFFFF";
    row.ColorBottom = "FFE27A";
    title->Init(&row, true, false);
    place(window->CreateWidgetByType<CommGiveLikeWidget>())->SetLikeNum(12345);
    place(window->CreateWidgetByType<CommonAttrItem>())->UpdateItem("攻击力", "1500", "dagger", true);
    place(window->CreateWidgetByType<CostItem>())
        ->RefreshData(ResDef::CurrencyType::CURRENCY_GOLD, 12000, "#9ed35f", "#ff5a5d", true, "#ffffff");
    place(window->CreateWidgetByType<UIActorWidget>())->UpdateModel(1);
  });
}
Handle<UIWindow> Tip(UIManager& manager, bool, const Numbers&) {
  manager.ShowTipMsg(std::string("金币不足，完成关卡可以获得更多金币。You need 300 more gold."));
  // ShowTipMsg hands out no window here, so it is looked up by the name of its class, which must
  // match exactly.
  return manager.GetUIWindowByType("TipUI");
}
Handle<UIWindow> ItemTip(UIManager& manager, bool, const Numbers&) {
  // Takes an id that Rewards uses as well. The result depends on the lookup below alone, not on
  // this call.
  BootyHelper::SimpleClickFunc(3004, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  return manager.GetUIWindowByType("ItemTipsUI");
}
}  // namespace

void RegisterSampleWindows() {
  // Only the first entry names its type. The list takes its element type from that one, and the
  // bare braces of the others are converted to it.
  for (WindowClass sample : {WindowClass{"SampleReward", &Reward},
                             {"SampleSmallReward", &SmallReward},
                             {"SampleBox", &Box},
                             {"SampleRules", &Rules},
                             {"SampleStronger", &Stronger},
                             {"SampleQuestion", &Question},
                             {"SampleRetry", &Retry},
                             {"SampleOffer", &Offer},
                             {"SampleFunction", &NewFunction},
                             {"SampleActivityRules", &ActivityRules},
                             {"SampleBuyLevels", &BuyLevels},
                             {"SampleSource", &Source},
                             {"SampleBar", &Bar},
                             {"SampleWidgets", &Widgets},
                             {"SampleTip", &Tip},
                             {"SampleItemTip", &ItemTip}}) {
    // Nothing checks for names that are already there, so a second call would add every sample
    // again.
    WindowClasses().push_back(sample);
  }
}
