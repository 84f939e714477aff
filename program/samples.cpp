#include "program/samples.h"

#include "base/number.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/player_level.h"
#include "features/battle_result/battle_result_data.h"
#include "features/battle_result/battle_result_window.h"
#include "game/data/common_net_mgr.h"
#include "game/net/proto_util.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/chat.h"
#include "proto/fashion.h"
#include "proto/level.h"
#include "proto/rank.h"
#include "proto/result.h"
#include "proto/role.h"
#include "ui/attr/attr_items.h"
#include "ui/confirm/button_tip_title_confirm_ui.h"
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
#include "ui/player_card/player_detail_ui.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/popup/common_buy_lv_ui.h"
#include "ui/popup/common_rule_ui.h"
#include "ui/popup/fight_info.h"
#include "ui/ranking/comm_huo_jiang_history_ui.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/reward/box_windows.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/social/comm_give_like_widget.h"
#include "ui/social/comm_title_widget.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/tip/tip_windows.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
using Numbers = std::vector<int32_t>;

Ref<net::CSBootyAwardList> Rewards(int32_t count) {
  constexpr int32_t kItems[] = {3010, 2101, 3009, 2111, 3001, 2109, 3004, 2104, 3011, 3002, 2107, 3006};
  auto list = MakeRef<net::CSBootyAwardList>();
  list->AwardItemCnt = count;
  for (int32_t i = 0; i < count; ++i) {
    list->AwardItem[i]->AwardItemType = i == 1 ? 3 : 1;
    list->AwardItem[i]->AwardItemID = i == 1 ? 0 : kItems[i % 12];
    list->AwardItem[i]->AwardItemCnt = i * i * 37 + 1;
  }
  return list;
}

template <class T>
Handle<UIWindow> Open(const std::function<void(Handle<T>)>& fill) {
  UISys::Mgr().ShowWindowAsync<T>(fill);
  return UISys::Mgr().GetWindow<T>();
}

Handle<UIWindow> Reward(UIManager&, bool, const Numbers&) {
  return Open<GetRewardUI>([](auto window) { window->Init(Rewards(8), false, false); });
}
Handle<UIWindow> HomeReward(UIManager&, bool, const Numbers&) {
  return Open<GetRewardUI>(
      [](auto window) { window->Init(Rewards(12), false, ActivityRewardType::HomeCollect, false); });
}
Handle<UIWindow> SmallReward(UIManager&, bool, const Numbers&) {
  return Open<GetRewardUI>([](auto window) { window->Init(Rewards(3), false, false); });
}
Handle<UIWindow> Box(UIManager&, bool, const Numbers&) {
  return Open<CommonBoxInfoUI>([](auto window) { window->SetValue(Rewards(5), 20, {600, 700}); });
}
Handle<UIWindow> BoxTips(UIManager&, bool, const Numbers&) {
  return Open<CommonBoxRewardTipsUI>([](auto window) {
    static std::vector<ResDef::BootyConfig> rows(7);
    std::vector<Ptr<const ResDef::BootyConfig>> shown;
    for (ResDef::BootyConfig& row : rows) {
      row.ItemType = 1;
      row.ItemID = 3001 + static_cast<int32_t>(shown.size());
      row.ItemCnt = 25;
      shown.push_back(&row);
    }
    window->InitUI({}, {0.5f, 1}, shown, "集齐全部植物 Collection", {});
  });
}
Handle<UIWindow> SmallTip(UIManager&, bool, const Numbers&) {
  return Open<SmallTipUI>([](auto window) {
    window->Init("体力", "每5分钟恢复1点体力。\nStamina comes back by itself, one point every five minutes.");
  });
}
Handle<UIWindow> Confirm(UIManager&, bool, const Numbers&) {
  return Open<ButtonTipTitleConfirmUI>([](auto window) {
    auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
    question->m_title = "购买体力";
    question->m_content = "要用<img=diamond>50购买60点体力吗？\nYou can do so twice more today.";
    question->m_btnNum = 3;
    question->m_arrBtnName = {"取消", "看广告", "购买"};
    question->m_arrBtnCostIcon[2] = "diamond";
    question->m_arrBtnTip[2] = "50";
    question->m_showOnceTag = "sample";
    window->Init(question);
  });
}
Handle<UIWindow> Rules(UIManager&, bool, const Numbers&) {
  return Open<CommonRuleUI>([](auto window) {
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
    param->m_content = "是否花费钻石购买 12000 金币？";
    param->m_cost = 120;
    param->m_currencyType = ResDef::CurrencyType::CURRENCY_DIAMOND;
    window->Init(param);
  });
}
Handle<UIWindow> NewFunction(UIManager&, bool, const Numbers&) {
  return Open<FuncOpenUI>([](auto window) {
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
    param.m_awardItemList = {Rewards(6), Rewards(6), Rewards(3), Rewards(3), Rewards(3)};
    param.m_costNumList = {50, 50, 60, 60, 80};
    param.costType = ResDef::CurrencyType::CURRENCY_DIAMOND;
    window->InitUI(param);
    window->OnClickAddBtn();
  });
}
Handle<UIWindow> Source(UIManager&, bool, const Numbers&) {
  return Open<GetItemTipsUI>([](auto window) { window->Initdata(3001, 12, {}); });
}
Handle<UIWindow> Bar(UIManager&, bool, const Numbers&) {
  return Open<CommonRuleUI>([](auto window) { window->template CreateWidgetByType<CurrencyDisplayBlock>(); });
}
// What a server would tell of a ranking.
struct SampleRanking : IFeatures {
  SampleRanking() {
    for (int32_t place : {1, 2, 3, 10, 50, 100}) {
      auto band = ProtoUtil::New<net::CSRankBootyCfgEntry>();
      band->MaxRank = place;
      band->MinRank = place <= 3 ? place : place / 2;
      band->BootyList = Rewards(place <= 3 ? 6 : 3);
      Bands.push_back(band);
    }
    for (const char* name : {"Ada", "向日葵农场主", "Grace"}) {
      auto player = ProtoUtil::New<net::CSPlayerRankData>();
      player->BaseShowCnt = 1;
      player->BaseShowData[0]->RoleName = name;
      player->BaseShowData[0]->Sex = Players.size() == 1 ? 1 : 2;
      player->BaseShowData[0]->Level = 30;
      player->SpecParamCnt = 1;
      player->SpecParam[0] = 123456;
      Players.push_back(player);
    }
  }
  Ptr<const List<Ref<net::CSRankBootyCfgEntry>>> RankRewards(int32_t) override { return &Bands; }
  Ptr<const List<Ref<net::CSPlayerRankData>>> ShownRanking() override { return &Players; }

  List<Ref<net::CSRankBootyCfgEntry>> Bands;
  List<Ref<net::CSPlayerRankData>> Players;
};

template <class F>
void WithRanking(const F& show) {
  SampleRanking ranking;
  Ptr<IFeatures> real = std::exchange(BaseClsTemplate<IFeatures>::m_imp, Ptr<IFeatures>(&ranking));
  show();
  BaseClsTemplate<IFeatures>::m_imp = real;
}

Handle<UIWindow> RankRewards(UIManager&, bool, const Numbers&) {
  return Open<CommRankRewardUI>([](auto window) { WithRanking([&] { window->Init(602); }); });
}
Handle<UIWindow> Podium(UIManager&, bool, const Numbers&) {
  return Open<CommonRuleUI>([](Handle<CommonRuleUI> window) {
    auto podium = window->template CreateWidgetByType<RankTopThreeInfoWidget>();
    podium->m_go->GetRect()->Anchored = {0, -420};
    WithRanking([&] { podium->RefreshData(203, true, false, true, true); });
  });
}
Handle<UIWindow> History(UIManager&, bool, const Numbers&) {
  auto record = ProtoUtil::New<net::CSNotifySvrAwardHistoryData>();
  record->Type = ToInt(ResDef::ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE);
  record->AwardHistoryCnt = 20;
  for (int32_t i = 0; i < record->AwardHistoryCnt; ++i) {
    net::ProtoResult& message = *record->AwardHistoryList[i]->FormatMsg;
    message.ParamCnt = 3;
    message.Params[0] = i % 2 == 0 ? "Ada" : "向日葵农场主";
    message.Params[1] = std::to_string(i % 3 == 0 ? 2101 : 3001 + i % 8);
  }
  CommonDataMgr::Instance().NewCommBootyNotifyMgr(record);
  return Open<CommHuoJiangHistoryUI>(
      [](auto window) { window->Init(ResDef::ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE); });
}
Handle<UIWindow> PlayerCard(UIManager&, bool, const Numbers&) {
  return Open<PlayerDetailUI>([](auto window) {
    auto player = MakeRef<OtherPlayerData>();
    player->roleid = 20012345678;
    player->roleName = "向日葵 Ada";
    player->BodyType = RoleBodyType::ROLE_BODY_FEMALE;
    player->HeadInfo->HeadID = PlayerHeadInfo::MakeID(1, 2);
    auto progress = ProtoUtil::New<net::CSLevelData>();
    progress->UnlockCount = 1;
    progress->UnlockList[0]->ChapterType = 1;
    progress->UnlockList[0]->ChapterID = 1;
    player->LevelData->InitData(*progress);
    player->TitleID = 2;
    player->Level = 42;
    player->WorldID = 3;
    player->FightVal = 1234567;
    player->LikeCnt = 12345;
    player->LeagueName = "花园 Garden";
    player->FightPlantList = {{101, 12, 3}, {104, 9, 2}, {106, 20, 5}, {102, 3, 1}};
    player->PetList = {{1, 5, 1}, {4, 9, 3}};
    auto fashions = ProtoUtil::New<net::CSFashionData>();
    fashions->FashionCount = 4;
    for (int32_t i = 0; i < 4; ++i) fashions->FashionList[i]->FashionID = i < 3 ? i + 1 : 22;
    player->FashionData->UpdateFashionData(fashions, false);
    window->Init(player);
  });
}
Handle<UIWindow> Like(UIManager&, bool, const Numbers&) {
  return Open<MainGiveLikeTipsUI>([](auto window) { window->Init("12", "向日葵 Ada"); });
}
Handle<UIWindow> Liked(UIManager&, bool, const Numbers&) {
  return Open<MainGiveLikeTipsUI>([](auto window) { window->Init("向日葵 Ada"); });
}
// Small widgets in rows of four.
Handle<UIWindow> Widgets(UIManager&, bool, const Numbers&) {
  return Open<CommonRuleUI>([](Handle<CommonRuleUI> window) {
    int32_t count = 0;
    auto place = [&](auto widget) {
      Rect& rect = *widget->m_go->GetRect();
      rect.AnchorMin = rect.AnchorMax = {0.5f, 0.5f};
      rect.Anchored = {static_cast<float>(count % 2) * 290 - 145, 270 - static_cast<float>(count / 2) * 160};
      ++count;
      return widget;
    };
    auto head = place(window->CreateWidgetByType<CommHeadItem>());
    head->RefreshPlantData(101, 3);
    head->SetLevelStr(12, true);
    place(window->CreateWidgetByType<SkillItem>())->Init("fire", 5, true, true);
    auto title = place(window->CreateWidgetByType<CommTitleWidget>());
    ResDef::TitleConfig row;
    row.TitleName = "花园大师 Master";
    row.ColorTop = "FFFFFF";
    row.ColorBottom = "FFE27A";
    title->Init(&row, true, false);
    place(window->CreateWidgetByType<CommGiveLikeWidget>())->SetLikeNum(12345);
    place(window->CreateWidgetByType<CommonAttrItem>())->UpdateItem("攻击力", "1500", "dagger", true);
    place(window->CreateWidgetByType<CostItem>())
        ->RefreshData(ResDef::CurrencyType::CURRENCY_GOLD, 12000, "#9ed35f", "#ff5a5d", true, "#ffffff");
    auto figure = place(window->CreateWidgetByType<UIActorWidget>());
    figure->UpdateModel(1);
    figure->m_go->Scale = {0.6f, 0.6f, 1};
    for (bool isGray : {false, true}) {
      auto button = place(window->CreateWidgetByResPath<UIWindowWidget>("UI/DialogButton"));
      button->m_go->GetRect()->Pivot = {0.5f, 0.5f};
      button->m_go->Find("Text")->Get<Text>()->SetText(isGray ? "已领取" : "领取");
      UICommonCfg::SetBtnGrayFormat(button->m_go, isGray);
    }
  });
}
Handle<UIWindow> Tip(UIManager& manager, bool, const Numbers&) {
  manager.ShowTipMsg(std::string("金币不足，完成关卡可以获得更多金币。You need 300 more gold."));
  return manager.GetUIWindowByType("TipUI");
}
Handle<UIWindow> WorldTip(UIManager& manager, bool, const Numbers&) {
  auto message = MakeRef<net::CSBroadcastNotifyRes>();
  message->Msg = "玩家 Clover 获得了传说植物！The spring festival begins tomorrow.";
  GameEvent::Get<ICommUI>().ShowGameWorldTip(message);
  return manager.GetUIWindowByType("GameWorldTip");
}
Handle<UIWindow> ItemTip(UIManager& manager, bool, const Numbers&) {
  BootyHelper::SimpleClickFunc(3004, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
  return manager.GetUIWindowByType("ItemTipsUI");
}

Ref<net::CSNotifyFinChapter> BattleResult(bool isWin) {
  const auto result = ProtoUtil::New<net::CSNotifyFinChapter>();
  result->Chapter->ChapterID = 1;
  result->Stage = isWin ? 10 : 6;
  result->IsFinChapter = isWin;
  result->BootyAwardList = Rewards(7);
  result->FirstBootyAwardList = Rewards(2);
  result->PlayerCount = 1;
  net::CSFinChapterData& player = *result->PlayerStatDataList[0];
  player.PlayerShowData->RoleID = CurPlayer() ? CurPlayer()->roleid : 0;
  const auto did = [](auto& who, int32_t damage) {
    who.DamageCnt = 2;
    for (int32_t i : {0, 1}) {
      who.DamageDataList[i]->Type = 1 + 2 * i;
      who.DamageDataList[i]->Damage = damage >> i;
    }
  };
  did(*player.PlayerEntityData, 12000);
  player.PlantCount = 4;
  for (int32_t i = 0; i < player.PlantCount; ++i) {
    player.PlantShowData[i]->PlantID = 101 + i;
    did(*player.PlantShowData[i], 4000 + 9000 * i);
  }
  BattleResultDataMgr::Instance().UpdateFinData(result);
  return result;
}
Handle<UIWindow> Won(UIManager&, bool, const Numbers&) {
  return Open<BattleResultUI>([](auto window) { window->InitFrame(BattleResult(true), true); });
}
Handle<UIWindow> Lost(UIManager&, bool, const Numbers&) {
  return Open<BattleResultUI>([](auto window) { window->InitFrame(BattleResult(false), true); });
}
Handle<UIWindow> Damage(UIManager&, bool, const Numbers&) {
  return Open<BattleResultDataUI>([](auto window) { window->Init(BattleResult(true)); });
}
}  // namespace

void RegisterSampleWindows() {
  for (WindowClass sample : {WindowClass{"SampleReward", &Reward},
                             {"SampleSmallReward", &SmallReward},
                             {"SampleHomeReward", &HomeReward},
                             {"SampleBox", &Box},
                             {"SampleBoxTips", &BoxTips},
                             {"SampleSmallTip", &SmallTip},
                             {"SampleConfirm", &Confirm},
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
                             {"SampleRankRewards", &RankRewards},
                             {"SamplePodium", &Podium},
                             {"SampleHistory", &History},
                             {"SamplePlayerCard", &PlayerCard},
                             {"SampleLike", &Like},
                             {"SampleLiked", &Liked},
                             {"SampleTip", &Tip},
                             {"SampleItemTip", &ItemTip},
                             {"SampleWorldTip", &WorldTip},
                             {"SampleWon", &Won},
                             {"SampleLost", &Lost},
                             {"SampleDamage", &Damage}}) {
    WindowClasses().push_back(sample);
  }
}
