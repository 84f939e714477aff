// The window of the treasure hunt with its pages, and the button that leads there.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/events/treasure_hunt/choice_window.h"
#include "features/events/treasure_hunt/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/ICatacombsTreasureUI.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/player/features.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/grotto.h"
#include "proto/limited_gift.h"
#include "ui/claim/activity_tasks.h"
#include "ui/currency/currency_display_block.h"
#include "ui/gift/activity_goods.h"
#include "ui/gift/gift_tile.h"
#include "ui/look/animation_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/ranking/act_rank_pages.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kHunt = ActivityType::ACTIVITY_TYPE_GROTTO_ACT;
constexpr auto kTasks = ActivityType::ACTIVITY_TYPE_GROTTO_TASK_ACT;
constexpr auto kGifts = ActivityType::ACTIVITY_TYPE_GROTTO_LIMIT_GIFT;
constexpr auto kRanking = ActivityType::ACTIVITY_TYPE_GROTTO_RANK_ACT;
constexpr auto kCrossRanking = ActivityType::ACTIVITY_TYPE_CROSS_GROTTO_RANK_ACT;
constexpr auto kRows = static_cast<ResDef::AnimationHelperType>(17);

bool AreBoxesRed() { return Hunt().CheckIsHaveAdjectiveRed(); }
bool AreTasksRed() {
  return IsOffered(FuncType::FUNC_TYPE_GROTTO_ACT_TASK, kTasks) &&
         UpPoolData().CheckIsHaveTaskStandardCanGet(kTasks);
}
bool AreGiftsRed() {
  return IsOffered(FuncType::FUNC_TYPE_GROTTO_ACT_GIFT, kGifts) && WelfareData().CheckLimitGiftRedByType(kGifts);
}
}  // namespace

// --- tasks

struct CatacombsTaskPage : Bound<CatacombsTaskPage, CatacombsTaskPageView, ChildPageBase> {
  void BindMemberProperty() override { m_tasks = CreateWidget<ClaimList>(m_scrollRect->GetNode()); }
  void RegisterEvent() override {
    AddUIEvent<&CatacombsTaskPage::RefreshPage>(IUpPoolUI_Event::UpdateUpToParTaskData);
  }
  void OnCreate() override { ShowTimeLeft(m_textActivityTime, kTasks, texts::kTimeLeft, texts::kEventIsOver); }
  void OnVisible() override {
    m_comeIn.BeginAnew();
    RefreshPage();
  }

 private:
  void RefreshPage() {
    ShowTasks(*m_tasks,
              {.Activity = kTasks, .Window = "CatacombsMainUI", .MarksTaken = true, .ComeIn = &m_comeIn});
  }
  Handle<ClaimList> m_tasks;
  ComingRows m_comeIn{kRows};
};

// --- gifts

struct CatacombsLimitGiftPage : Bound<CatacombsLimitGiftPage, CatacombsLimitGiftPageView, ChildPageBase> {
  void RegisterEvent() override {
    AddUIEvent<&CatacombsLimitGiftPage::RefreshGoods>(IADLogic_Event::OnADDataChange);
    AddUIEvent<&CatacombsLimitGiftPage::RefreshGoods>(ICatacombsTreasureUI_Event::UpdateGrottoLimitGift);
  }
  void OnCreate() override {
    constexpr int32_t kTimeLeft = 21001043, kOver = 21001028;
    RefreshGoods();
    ShowTimeLeft(m_textActivityTime, kGifts, kTimeLeft, kOver);
  }
  void OnVisible() override {
    for (size_t i = 0; i < m_itemList.size(); ++i)
      m_animationHelper.FadeAndScaleAnimation(kRows, m_itemList[i]->m_go, static_cast<int32_t>(i));
  }

 private:
  void RefreshGoods() {
    const auto gifts = WelfareData().GetLimitGiftCfgListByType(kGifts);
    if (gifts.empty()) return;
    ShowAll(m_itemList, gifts, m_tfContent, m_itemGift, [&](auto& tile, auto& gift) {
      if (gift->BootyAwardList->AwardItemCnt == 0) return;
      tile.ShowGift(kGifts, *gift);
      OpenFirstOnTap(tile, gift->BootyAwardList);
    });
  }
  std::vector<Handle<GiftTile>> m_itemList;
  AnimationHelper m_animationHelper;
};

// --- who has dug most

struct CatacombsRankPage : Bound<CatacombsRankPage, CatacombsRankPageView, ChildPageBase> {
  enum CatacombsRankType : int32_t { RankPage, RewardPage };

  void BindMemberProperty() override;
  void RegisterEvent() override {
    AddUIEvent<&CatacombsRankPage::Refresh>(IPlayerRankUI_Event::OnUpdateActRankData);
    AddUIEvent<&CatacombsRankPage::RefreshRankPageRedPoint>(IPlayerRankUI_Event::OnUpdateLikeData);
  }
  void OnCreate() override;
  void OnPageShowed(int32_t, int32_t) override { AskForRanking(m_currRankType); }
  void OnClickRuleBtn() {
    constexpr int32_t kRules = 21143002;
    ShowRules(kRules);
  }

 private:
  void OnPage(int32_t, int32_t page);
  void Refresh();
  void RefreshRankPageRedPoint() {
    m_pages->SetTabRedNode(RankPage, PlayerRankData().CheckRankRedPoint(m_currRankType));
  }

  int32_t m_currRankType = 0;
  Handle<RankTopThreeInfoWidget> m_podium;
  Ref<SwitchPageMgr> m_pages;
};

void CatacombsRankPage::BindMemberProperty() {
  constexpr int32_t kRewards = 21001041, kPlaces = 21001042;
  if (Hunt().GrottoActConfig) m_currRankType = static_cast<int32_t>(Hunt().GrottoActConfig->RankID);
  m_podium = CreateWidget<RankTopThreeInfoWidget>(m_itemPodium);
  m_podium->Tips.Own = 0;
  m_pages = MakeRef<SwitchPageMgr>(m_tfRankPageTabNode, m_tfPageNode, this);
  m_pages->BindChildPage<ActRankRewardPage>(RewardPage, kRewards);
  m_pages->BindChildPage<ActRankPage>(RankPage, kPlaces);
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&CatacombsRankPage::OnPage>(this));
  m_pages->CreatTab<SwitchTabItem>(RankPage, m_itemRankPageTab, true, false);
}
void CatacombsRankPage::OnCreate() {
  constexpr int32_t kTitle = 21150022, kTimeLeft = 21150173;
  m_textTitle->SetText(G::R(kTitle));
  const bool isOwnServer = ActivityDataMgr::Instance().IsActivtyOpen(kRanking);
  ShowTimeLeft(m_textActivityTime, isOwnServer ? kRanking : kCrossRanking, kTimeLeft, texts::kEventIsOver);
  Refresh();
}
void CatacombsRankPage::OnPage(int32_t, int32_t page) {
  if (auto places = m_pages->GetChildPage<ActRankPage>(); places && page == RankPage)
    places->RefreshUI(m_currRankType);
  if (auto rewards = m_pages->GetChildPage<ActRankRewardPage>(); rewards && page == RewardPage)
    rewards->RefreshUI(m_currRankType);
}
void CatacombsRankPage::Refresh() {
  m_podium->RefreshData(m_currRankType);
  RefreshRankPageRedPoint();
}

// --- all together

namespace {
enum CatacombsUIPageType : int32_t { Treasure = 1, Task, LimitGift, Rank, CrossRank };
constexpr ActivityTab kPages[] = {{.Page = Treasure,
                                   .Function = FuncType::FUNC_TYPE_GROTTO_ACT_PLAY,
                                   .Activity = kHunt,
                                   .Bind = &BindPage<CatacombsTreasurePage>,
                                   .IsRed = &AreBoxesRed},
                                  {.Page = Task,
                                   .Function = FuncType::FUNC_TYPE_GROTTO_ACT_TASK,
                                   .Activity = kTasks,
                                   .Bind = &BindPage<CatacombsTaskPage>,
                                   .IsRed = &AreTasksRed},
                                  {.Page = LimitGift,
                                   .Function = FuncType::FUNC_TYPE_GROTTO_ACT_GIFT,
                                   .Activity = kGifts,
                                   .Bind = &BindPage<CatacombsLimitGiftPage>,
                                   .IsRed = &AreGiftsRed},
                                  {.Page = Rank,
                                   .Function = FuncType::FUNC_TYPE_GROTTO_ACT_RANK,
                                   .Activity = kRanking,
                                   .Bind = &BindPage<CatacombsRankPage>},
                                  {.Page = CrossRank,
                                   .Function = FuncType::FUNC_TYPE_GROTTO_ACT_RANK,
                                   .Activity = kCrossRanking,
                                   .Bind = &BindPage<CatacombsRankPage>}};
}  // namespace

struct CatacombsMainUI : Bound<CatacombsMainUI, CatacombsMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override {
    RefreshOn<&CatacombsMainUI::RefreshRed>(ICatacombsTreasureUI_Event::OnDataChangeNotify,
                                            ICatacombsTreasureUI_Event::UpdateGrottoLimitGift,
                                            IUpPoolUI_Event::UpdateUpToParTaskData);
  }
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) m_tabs->ShowPage(numbers[0]);
  }

 private:
  void RefreshRed() {
    if (m_tabs) m_tabs->RefreshRed();
  }
  // Rankings cost nothing, so they need no currency bar.
  void OnTab(int32_t, int32_t page) { m_rectCurrency->SetActive(page != Rank && page != CrossRank); }
  Ref<ActivityTabs> m_tabs;
};

void CatacombsMainUI::OnCreate() {
  SetFit(m_rectContent, true);
  m_tabs = MakeRef<ActivityTabs>(m_rectTabContent, m_tfActivityNodeContent, this);
  m_tabs->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&CatacombsMainUI::OnTab>(this));
  m_tabs->Make(kPages, m_itemTab);
  m_tabs->ShowPage(Treasure);
  auto purse = CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency);
  purse->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
  if (Hunt().GrottoActConfig)
    purse->SetShowItemType(std::array{static_cast<int32_t>(Hunt().GrottoActConfig->CostItemID)});
}

void InGame_treasure_hunt() {
  constexpr auto kFunction = FuncType::FUNC_TYPE_GROTTO_ACT;
  AddModule<CatacombsTreasureNetMgr>();
  RegisterWindows<CatacombsMainUI, TreasureSelectPopUI>();
  ShowPrizesWithout("CatacombsTreasurePage", ICatacombsTreasureUI_Event::OnCatacombsLtEnd,
                    [](const auto& reply) { return reply ? reply->BootyAwardList : nullptr; });
  AddMainButton(kFunction, {MainButtonPlace::MiddleLeft, 120},
                {.Click = [] { UISys::Mgr().ShowFullWindowAsync<CatacombsMainUI>(); },
                 .IsShown = [] { return ActivityDataMgr::Instance().IsActivtyOpen(kHunt); }});
  AddRedPoint(
      kFunction, [] { return AreBoxesRed() || AreTasksRed() || AreGiftsRed(); },
      ICatacombsTreasureUI_Event::OnDataChangeNotify, ICatacombsTreasureUI_Event::UpdateGrottoLimitGift,
      IUpPoolUI_Event::UpdateUpToParTaskData);
  Features().OnRoleLogout.Add(Delegate<void()>::Of<&CatacombsTreasureDataMgr::Forget>(&Hunt()));
}
