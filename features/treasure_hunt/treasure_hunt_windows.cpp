// The window of the treasure hunt with its pages, and the button that leads there.
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/treasure_hunt/choice_window.h"
#include "features/treasure_hunt/pages.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IADLogic.h"
#include "game/event/ICatacombsTreasureUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/game_event.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/grotto.h"
#include "proto/limited_gift.h"
#include "ui/currency/currency_display_block.h"
#include "ui/gift/gift_tile.h"
#include "ui/look/animation_helper.h"
#include "ui/main_button/main_buttons.h"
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
const CatacombsTreasureDataMgr& Hunt() { return CatacombsTreasureDataMgr::Instance(); }

bool AreBoxesRed() { return Hunt().CheckIsHaveAdjectiveRed(); }
bool AreTasksRed() { return UpPoolDataMgr::Instance().CheckIsHaveTaskStandardCanGet(kTasks); }
bool AreGiftsRed() { return WelfareDataMgr::Instance().CheckLimitGiftRedByType(kGifts); }
}  // namespace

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
  static constexpr auto kRows = static_cast<ResDef::AnimationHelperType>(17);
  void RefreshGoods() {
    const auto gifts = WelfareDataMgr::Instance().GetLimitGiftCfgListByType(kGifts);
    if (gifts.empty()) return;
    AdjustIconNum(m_itemList, gifts.Count(), m_tfContent, m_itemGift);
    for (size_t i = 0; i < gifts.size(); ++i) {
      if (gifts[i]->BootyAwardList->AwardItemCnt > 0) m_itemList[i]->ShowGift(kGifts, *gifts[i]);
    }
  }
  std::vector<Handle<GiftTile>> m_itemList;
  AnimationHelper m_animationHelper;
};

// --- all together

namespace {
enum CatacombsUIPageType : int32_t { Treasure = 1, Task, LimitGift, Rank, CrossRank };
constexpr ActivityTab kPages[] = {{.Page = Treasure,
                                   .Function = FuncType::FUNC_TYPE_GROTTO_ACT_PLAY,
                                   .Activity = kHunt,
                                   .Bind = &BindPage<CatacombsTreasurePage>,
                                   .IsRed = &AreBoxesRed},
                                  {.Page = LimitGift,
                                   .Function = FuncType::FUNC_TYPE_GROTTO_ACT_GIFT,
                                   .Activity = kGifts,
                                   .Bind = &BindPage<CatacombsLimitGiftPage>,
                                   .IsRed = &AreGiftsRed}};
}  // namespace

struct CatacombsMainUI : Bound<CatacombsMainUI, CatacombsMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override {
    AddUIEvent<&CatacombsMainUI::RefreshRed>(ICatacombsTreasureUI_Event::OnDataChangeNotify);
    AddUIEvent<&CatacombsMainUI::RefreshRed>(ICatacombsTreasureUI_Event::UpdateGrottoLimitGift);
    AddUIEvent<&CatacombsMainUI::RefreshRed>(IUpPoolUI_Event::UpdateUpToParTaskData);
  }
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) m_tabs->ShowPage(numbers[0]);
  }
  void OnClickCloseBtn() { Close(); }

 private:
  void RefreshRed() {
    if (m_tabs) m_tabs->RefreshRed();
  }
  // Rankings cost nothing.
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
  AddMainButton(kFunction, {.Click = [] { UISys::Mgr().ShowFullWindowAsync<CatacombsMainUI>(); },
                            .IsShown = [] { return ActivityDataMgr::Instance().IsActivtyOpen(kHunt); }});
  AddRedPoint(
      kFunction, [] { return AreBoxesRed() || AreTasksRed() || AreGiftsRed(); },
      ICatacombsTreasureUI_Event::OnDataChangeNotify, ICatacombsTreasureUI_Event::UpdateGrottoLimitGift,
      IUpPoolUI_Event::UpdateUpToParTaskData);
  Features().OnRoleLogout.Add(
      Delegate<void()>::Of<&CatacombsTreasureDataMgr::Forget>(&CatacombsTreasureDataMgr::Instance()));
}
