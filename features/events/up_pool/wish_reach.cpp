#include "features/events/up_pool/wish_reach.h"

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "core/service/upcalls.h"
#include "features/events/up_pool/up_pool_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/activity_extra_cfg_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/player/items/item_config_data.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/god_gift.h"
#include "proto/result.h"
#include "ui/claim/activity_tasks.h"
#include "ui/currency/currency_display_block.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kTasks = ActivityType::ACTIVITY_TYPE_WISHING_WELL_TASK;
constexpr auto kPresent = ActivityType::ACTIVITY_TYPE_WISHING_WELL_GOD_GIFT;

bool IsTaskPageThere() { return IsOffered(FuncType::FUNC_TYPE_WISHING_WELL_TASK, kTasks); }
bool IsPresentThere() { return IsOffered(FuncType::FUNC_TYPE_WISHING_WELL_GOD_GIFT, kPresent); }
bool IsSomethingDue() {
  return (IsPresentThere() && UpPoolData().CheckIsCommGodGiftCanGet(kPresent)) ||
         UpPoolData().CheckIsHaveTaskStandardCanGet(kTasks);
}

void Leave(uint32_t way) {
  Upcall<IUiUpcalls>().CloseWindow("WishReachUI");
  UIJumpMgr::Instance().JumpUI(way);
}
}  // namespace

struct WishReachGiftPage : Bound<WishReachGiftPage, WishReachGiftPageView, ChildPageBase> {
  void BindMemberProperty() override { m_tasks = CreateWidget<ClaimList>(m_scrollRect->GetNode()); }
  void RegisterEvent() override {
    AddUIEvent<&WishReachGiftPage::Refresh>(IUpPoolUI_Event::UpdateUpToParTaskData);
    AddUIEvent<&WishReachGiftPage::RefreshPresent>(IUpPoolUI_Event::UpdateGodGiftData);
  }
  void OnCreate() override;
  void OnClickRuleBtn();
  void OnClickGetRewardBtn();
  void OnClickGoSommonBtn();

 private:
  void Refresh();
  void RefreshPresent();
  Handle<ClaimList> m_tasks;
};

void WishReachGiftPage::OnCreate() {
  Refresh();
  ShowTimeLeft(m_textActivityTime, kTasks, texts::kTimeLeft, texts::kEventIsOver);
}
void WishReachGiftPage::Refresh() {
  ShowTasks(*m_tasks, {.Activity = kTasks, .Window = "WishReachUI", .MarksTaken = true});
  RefreshPresent();
}
void WishReachGiftPage::RefreshPresent() {
  constexpr int32_t kGives = 21001312;
  const auto present = IsPresentThere() ? UpPoolData().GetCSNotifyCommGodGiftConfig(kPresent) : nullptr;
  const auto reward =
      present && present->BootyAwardList->AwardItemCnt > 0 ? present->BootyAwardList->AwardItem[0] : nullptr;
  const auto item =
      reward ? ItemConfigDataMgr::GetItemConfig(static_cast<uint32_t>(reward->AwardItemID)) : nullptr;
  m_btnGetReward->SetActive(static_cast<bool>(item));
  if (!item) return;
  UISpriteHelper::SetSprite(m_imgReward, item->IconName());
  m_textGetRewardNum->SetText(std::to_string(reward->AwardItemCnt));
  m_textGetRewardInfo->SetText(G::R(kGives, reward->AwardItemCnt, item->ItemName()));
  const auto state = UpPoolData().GetCSNotifyCommGodGiftData(kPresent);
  m_rectGetRewardTips->SetActive(state && state->IsGetAward != 1);
  m_goRewardGot->SetActive(state && state->IsGetAward == 1);
}

void WishReachGiftPage::OnClickRuleBtn() {
  constexpr int32_t kRules = 20753001;
  GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(kRules));
}
void WishReachGiftPage::OnClickGetRewardBtn() {
  constexpr int32_t kTaken = 21001179;
  const auto state = UpPoolData().GetCSNotifyCommGodGiftData(kPresent);
  if (state && state->IsGetAward == 1) return ShowTip(kTaken);
  UpPoolNetMgr::Instance().SendCommGodGiftAwardReq(kPresent);
}
void WishReachGiftPage::OnClickGoSommonBtn() {
  constexpr uint32_t kWayToStars = 1;
  if (const auto way = ActivityExtraCfgMgr::Instance().GetTaskStandardParamCfg(kWayToStars)) {
    Leave(static_cast<uint32_t>(way->FuncValue));
  }
}

struct WishReachUI : Bound<WishReachUI, WishReachUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void RegisterEvent() override {
    RefreshOn<&WishReachUI::RefreshRed>(IUpPoolUI_Event::UpdateGodGiftData,
                                        IUpPoolUI_Event::UpdateUpToParTaskData);
  }
  void OnCreate() override {
    static const ActivityTab kPages[] = {{.Function = FuncType::FUNC_TYPE_WISHING_WELL_TASK,
                                          .Activity = kTasks,
                                          .Bind = &BindPage<WishReachGiftPage>,
                                          .IsRed = &IsSomethingDue}};
    SetFit(m_rectContent, true);
    CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency)->SetShowType(ResDef::CurrencyType::CURRENCY_DIAMOND);
    m_pages = MakeRef<ActivityTabs>(m_rectTabContent, m_tfActivityNodeContent, this);
    m_pages->Make(kPages, m_itemTab);
    m_pages->ShowPage(0);
  }

 private:
  void RefreshRed() { m_pages->RefreshRed(); }
  Ref<ActivityTabs> m_pages;
};

void AddWishReach() {
  RegisterWindows<WishReachUI>();
  AddMainButton(FuncType::FUNC_TYPE_WISHING_WELL_ACT_ENTRY, {MainButtonPlace::MiddleLeft, 110},
                {.Click = [] { UISys::Mgr().ShowFullWindowAsync<WishReachUI>(); },
                 .IsShown =
                     [] {
                       const bool isSomethingLeft = UpPoolData().CheckIsHaveTaskNoCom(kTasks) ||
                                                    UpPoolData().CheckIsHaveCommGodGiftDraw(kPresent);
                       return (IsTaskPageThere() || IsPresentThere()) && isSomethingLeft;
                     }},
                IUpPoolUI_Event::UpdateGodGiftData, IUpPoolUI_Event::UpdateUpToParTaskData);
  AddRedPoint(FuncType::FUNC_TYPE_WISHING_WELL_ACT_ENTRY, &IsSomethingDue, IUpPoolUI_Event::UpdateGodGiftData,
              IUpPoolUI_Event::UpdateUpToParTaskData);
}
