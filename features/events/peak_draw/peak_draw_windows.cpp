// The window of the peak draw, the choice of its big prize, and the button that leads there.
#include <algorithm>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "features/events/peak_draw/pages.h"
#include "features/events/peak_draw/yong_pan_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/features.h"
#include "game/red_point/red_points.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/item.h"
#include "proto/limited_gift.h"
#include "proto/peak_draw.h"
#include "ui/currency/currency_display_block.h"
#include "ui/main_button/main_buttons.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/reward/rewards_after_battle.h"
#include "ui/roulette/prize_choice.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
constexpr auto kFunction = FuncType::FUNC_TYPE_PEAK_ACT;
}  // namespace

// --- the gifts

void YongPanGiftPage::RegisterEvent() {
  AddUIEvent<&YongPanGiftPage::RefreshAll>(IWelfareUI_Event::UpdateYongPanGiftData);
}
void YongPanGiftPage::OnCreate() {
  constexpr int32_t kTimeLeft = 21001043, kOver = 21001028;
  ShowTimeLeft(m_textTimeLeft, kPeakDraw, kTimeLeft, kOver, FormatTimeType::DayHourMinSecType);
}
// Gifts that are sold out come last.
void YongPanGiftPage::RefreshAll() {
  const auto& welfare = WelfareData();
  auto gifts = welfare.GetLimitGiftCfgListByType(kPeakDraw);
  const auto place = [&](const auto& gift) {
    return std::pair(welfare.GetLimitGiftBuyCnt(kPeakDraw, gift->DangWei) >= gift->MaxBuyCnt, gift->DangWei);
  };
  std::stable_sort(gifts.begin(), gifts.end(), [&](auto& a, auto& b) { return place(a) < place(b); });
  ShowAll(m_superGiftUIItem, gifts, m_tfContent, m_itemGiftTemp, [&](auto& tile, auto& gift) {
    tile.WhenSoldOut = kGiftSoldOut;
    tile.ShowGift(kPeakDraw, *gift);
  });
}

// --- which big prize

struct YongPanDiySelectUI : Bound<YongPanDiySelectUI, YongPanDiySelectUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnCreate() override;
  void OnClickSelectBtnBtn();

 private:
  void SelectPoolCall(int32_t place);

  Handle<PrizeChoice> m_choice;
  YongPanDataMgr::Slot m_slot;
  int32_t m_curSelect = -1;
};

void YongPanDiySelectUI::OnCreate() {
  m_choice = CreateWidget<PrizeChoice>(m_itemChoice);
  m_choice->OnChoose = Delegate<void(int32_t)>::Of<&YongPanDiySelectUI::SelectPoolCall>(this);
  m_slot = YongPanData().GetMaxBootyCfgEntry();
  if (!m_slot) return;
  for (int32_t i = 0; i < m_slot->OptionalBootyCfgCnt; ++i) {
    if (m_slot->OptionalBootyCfgList[static_cast<size_t>(i)] == YongPanData().CurSelect) m_curSelect = i;
  }
  SelectPoolCall(m_curSelect);
}
void YongPanDiySelectUI::SelectPoolCall(int32_t place) {
  m_curSelect = place;
  std::vector<PrizeOption> options;
  for (const auto& choice : Entries(m_slot->OptionalBootyCfgList, m_slot->OptionalBootyCfgCnt)) {
    const bool hasPrize = choice->BootyAwardList->AwardItemCnt > 0;
    options.push_back({.Prize = hasPrize ? choice->BootyAwardList->AwardItem[0] : nullptr});
  }
  m_choice->Show(options, m_curSelect);
}
void YongPanDiySelectUI::OnClickSelectBtnBtn() {
  if (m_curSelect < 0) return;
  const auto& choice = m_slot->OptionalBootyCfgList[static_cast<size_t>(m_curSelect)];
  YongPanNetMgr::Instance().PeakActSetOptionalBootyReq(*m_slot, choice->BootyID);
  Close();
}

// --- both pages together

struct YongPanCenterUI : Bound<YongPanCenterUI, YongPanCenterUIView, UIWindow> {
  enum YongPanType : int32_t { YongPanMain, YongPanActive };

  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool PopsIn() override { return false; }
  void RegisterEvent() override {
    RefreshOn<&YongPanCenterUI::RefreshRed>(IWelfareUI_Event::UpdateYongPanData,
                                            IWelfareUI_Event::UpdateYongPanGiftData,
                                            ICommUI_Event::OnActivityOpenChg);
    AddUIEvent<&YongPanCenterUI::ShowYongPanGiftPage>(IWelfareUI_Event::ShowYongPanGiftPage);
  }
  void OnCreate() override;
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) m_switchPageMgr->SwichPage(numbers[0]);
  }
  void ShowYongPanGiftPage() { m_switchPageMgr->SwichPage(YongPanActive); }
  void OnClickCloseBtn() {
    const auto floors = m_switchPageMgr->GetChildPage<YongPanUI>();
    if (!floors || floors->IsCanCloseActUI()) Close();
  }

 private:
  void RefreshRed() {
    if (!m_switchPageMgr || !YongPanData().YongPanData) return;
    const bool isFree = YongPanData().IsFree() && ActivityDataMgr::Instance().IsActivtyOpen(kPeakDraw);
    m_switchPageMgr->SetTabRedNode(YongPanMain, isFree || YongPanData().CheckHaveCanGetRoundsAward());
    m_switchPageMgr->SetTabRedNode(YongPanActive, WelfareData().CheckLimitGiftRedByType(kPeakDraw));
  }
  Ref<SwitchPageMgr> m_switchPageMgr;
};

void YongPanCenterUI::OnCreate() {
  constexpr int32_t kFloors = 21001313, kGifts = 21001314;
  SetFit(m_rectContent, true);
  m_switchPageMgr = MakeRef<SwitchPageMgr>(m_rectTabContent, m_tfActivityNodeContent, this);
  m_switchPageMgr->BindChildPage<YongPanUI>(YongPanMain, kFloors);
  m_switchPageMgr->BindChildPage<YongPanGiftPage>(YongPanActive, kGifts);
  m_switchPageMgr->CreatTab<SwitchTabItem>(YongPanMain, m_itemTab, true, false);
  m_switchPageMgr->SetTabIcon(YongPanMain, "ypgf_icon_ypgf_1", "ypgf_icon_ypgf_2");
  m_switchPageMgr->SetTabIcon(YongPanActive, "ypgf_icon_dflb_1", "ypgf_icon_dflb_2");
  RefreshRed();
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectCurrency)
      ->SetShowType(ResDef::CurrencyType::CURRENCY_PEAKACT, ResDef::CurrencyType::CURRENCY_DIAMOND);
}

// --- who asks for it

namespace {
struct YongPanUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&YongPanUIController::Show>(IWelfareUI_Event::ShowYongPanUI, this);
  }
  void Show() { UISys::Mgr().ShowWindowAsync<YongPanCenterUI>(); }
};

uint32_t PrizeOf(int32_t awardNo) {
  const auto slot = YongPanData().GetRewardIDByOrderID(static_cast<uint32_t>(awardNo));
  if (!slot || slot->OptionalBootyCfgCnt <= 0) return 0;
  const net::CSBootyAwardList& prizes = *slot->OptionalBootyCfgList[0]->BootyAwardList;
  return prizes.AwardItemCnt > 0 ? static_cast<uint32_t>(prizes.AwardItem[0]->AwardItemID) : 0;
}
}  // namespace

void InGame_peak_draw() {
  AddModule<YongPanDataMgr, YongPanNetMgr>();
  RegisterWindows<YongPanCenterUI, YongPanDiySelectUI>();
  AddController<YongPanUIController>();
  ShowPrizesWithout("YongPanUI", IWelfareUI_Event::YongPanStartTurn,
                    [] { return YongPanNetMgr::Instance().LastDraw->BootyAwardList; });
  AddMainButton(kFunction, {MainButtonPlace::MiddleLeft, 90},
                {.Click = [] { GameEvent::Get<IWelfareUI>().ShowYongPanUI(); },
                 .IsShown = [] { return ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kPeakDraw); }});
  AddRedPoint(kFunction, &YongPanDataMgr::IsRed, IWelfareUI_Event::UpdateYongPanData,
              IWelfareUI_Event::UpdateYongPanGiftData);
  Features().IsBigReward[static_cast<int32_t>(ActivityRewardType::YongPan)] =
      Delegate<bool(int32_t)>::Of<&YongPanDataMgr::IsBigReward>(&YongPanData());
  Features().PeakPrizeItem = &PrizeOf;
}
