/*
 * Gathers the festival's activities in one window with tabs, and registers it with the pass
 * windows, the main button and its red point. The table kTabs ties each page to its activity, name
 * and red-point test, and the tabs, the scrolling, the clock and the button's red point all read
 * it. InGame_festival has to run before a show event can have an effect. The event then goes to
 * the controller, which opens the window; OnAsked picks the page and OnPage sets the clock for it.
 * A change of the festival's look redresses window and button through one shared event.
 */
#include "features/events/festival/window.h"

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/events/festival/look.h"
#include "features/events/festival/pages.h"
#include "features/events/festival/pass.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/festival/festival_look.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "game/festival/holiday_act_net_mgr.h"
#include "game/net/entries.h"
#include "game/red_point/red_points.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/activity.h"
#include "proto/festival_pass.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/style/house.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;
using enum ResDef::ActivityType;
using enum HolidayActType;

namespace {
constexpr auto kFunction = FuncType::FUNC_TYPE_HOLIDAY_ACT;

// The tests are plain functions, because the table stores a bare pointer for each.
bool HasGifts() { return WelfareData().CheckLimitGiftRedByType(ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT); }
bool HasDays() { return WelfareData().IsCurBuQiLianChongHaveCanGet(ACTIVITY_TYPE_FESTIVAL_BUQI_LIANXU_KJ_ACT); }
bool HasPass() { return HolidayActData().IsShowFestivalZlRed(); }
bool HasTasks() { return HolidayActData().CheckIsMissionHasRed(); }
bool HasCharges() { return HolidayActData().CheckIsCanGetRmbChargeEntry(); }
bool HasSpendings() { return HolidayActData().IsCumuConsumeHaveDoneActive(); }

// Page appears in no argument, so each row of the table has to name it. BindPage<Page> turns the
// type into a pointer, which lets different pages share one array.
template <class Page>
constexpr ActivityTab Tab(HolidayActType page, ResDef::ActivityType activity, int32_t name, bool (*isRed)()) {
  return {.Page = static_cast<int32_t>(page),
          .Activity = activity,
          .Bind = &BindPage<Page>,
          .IsRed = isRed,
          .Text = name};
}
// The page of words has no red point here: it marks its own rows.
constexpr ActivityTab kTabs[] = {
    Tab<HolidayCollectWordsUI>(HolidayAct_FESTIVAL_EXCHANGE, ACTIVITY_TYPE_FESTIVAL_JIZI, 21001134, nullptr),
    Tab<HolidayFestivalZlUI>(HolidayAct_FESTIVAL_ZL, ACTIVITY_TYPE_FESTIVAL_ZHANLING, 21001135, &HasPass),
    Tab<HolidayLevelLimitGiftUI>(HolidayAct_LEVEL_LIMIT_GIFT, ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT, 21001136,
                                 &HasGifts),
    Tab<HolidayTaskUI>(HolidayAct_MISSION_ACT, ACTIVITY_TYPE_FESTIVAL_MISSION, 21001137, &HasTasks),
    Tab<HolidayTotalChargRMBGiftUI>(HolidayAct_CHARGE_RMB_GIFIT, ACTIVITY_TYPE_FEST_RMB_CUMU_KJ, 21001138,
                                    &HasCharges),
    Tab<HolidayLimitConsumeUI>(HolidayAct_CONSUME_GIFT, ACTIVITY_TYPE_FEST_CUMU_CONSUME, 21001139, &HasSpendings),
    Tab<HolidaySevenDayCharge>(HolidayAct_SEVEN_DAY_CHARGE, ACTIVITY_TYPE_FESTIVAL_BUQI_LIANXU_KJ_ACT, 21150066,
                               &HasDays)};
}  // namespace

void HolidayActUI::RegisterEvent() {
  // The same six events stand in InGame_festival for the main button. Keep both lists alike, or
  // the tabs and the button can show different red points.
  RefreshOn<&HolidayActUI::RefreshRed>(
      IHolidayActUI_Event::UpdataLimitChargeData, IHolidayActUI_Event::UpdataTotalChargeData,
      IHolidayActUI_Event::OnFestivalZlDataChange, IHolidayActUI_Event::UpdateTaskUI,
      IWelfareUI_Event::UpdateSevenDayChargeData, IWelfareUI_Event::UpdataLevelLimitGift);
  AddUIEvent<&HolidayActUI::ShowLook>(IHolidayActUI_Event::OnFestActCfgChange);
  AddUIEvent<&HolidayActUI::Close>(IHolidayActUI_Event::CloseHolidayActUI);
}
void HolidayActUI::OnCreate() {
  constexpr int32_t kFitting = 3;  // tabs
  SetFit(m_rectContainer, true, 0, true);
  m_tabs = MakeRef<ActivityTabs>(m_tfTabNode, m_tfActivityPanel, this);
  // Added before Make, so that a switch made while the tabs are built would reach OnPage too.
  m_tabs->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&HolidayActUI::OnPage>(this));
  m_tabs->Make(kTabs, m_itemTab);
  // Counts the tabs that really exist, not the rows of the table. Three stay fixed, and a fourth
  // lets the bar scroll.
  const auto count = std::count_if(std::begin(kTabs), std::end(kTabs),
                                   [this](const ActivityTab& tab) { return m_tabs->HasPage(tab.Page); });
  m_scrollTab->Horizontal = count > kFitting;
  // The charges are asked for only if their page is there to show them.
  if (m_tabs->HasPage(static_cast<int32_t>(HolidayAct_CHARGE_RMB_GIFIT)))
    HolidayActNetMgr::Instance().AskForRmbCharges();
  // Has to follow the making of m_tabs, which ShowLook paints.
  ShowLook();
}

void HolidayActUI::OnAsked(const std::vector<int32_t>& numbers) {
  // Only the first number is used. Without one, -1 is passed, which is no value of HolidayActType.
  m_tabs->ShowPage(numbers.empty() ? -1 : numbers[0]);
}

// Another festival may begin while the player looks at this one.
void HolidayActUI::ShowLook() {
  const auto& look = HolidayActData().FestActCfg;
  // The event may come again for the look already worn; then nothing is redrawn and the effects
  // keep running.
  if (!look || m_look == look) return;
  m_look = look;
  UISpriteHelper::SetSprite(m_imgTopBg, FestivalPicture("bn"));
  UISpriteHelper::SetSprite(m_imgBtmBg, FestivalPicture("bj1"));
  UISpriteHelper::SetSprite(m_imgTitle, FestivalPicture("zt"));
  UISpriteHelper::SetSprite(m_imgTabBg, FestivalPicture("bottom"));
  m_textTitle->SetText(look->EntranceName);
  Paint(m_textTime, look->TipTimeColor, look->TipTimeOutlineColor);
  m_tabs->SetTabBg(FestivalPicture("anniu1"), FestivalPicture("anniu2"));
  m_tabs->SetTabTxtColor(ReadColor(look->ImgTabSelectColor, kNoColor),
                         ReadColor(look->ImgTabNoSelectColor, kNoColor));
  ShowEffects();
}
void HolidayActUI::ShowEffects() {
  // The effects of the former look go first, else they would pile up under the new ones.
  for (Handle<UIEffectGo> effect : m_effects) DestroyUIEffect(effect);
  m_effects.clear();
  // Pos counts from 1, so the first place is a filler: Pos 2 means m_tfEffTitleUp.
  const Handle<Node> places[] = {nullptr, m_tfEffTitleDown, m_tfEffTitleUp, m_tfEffTopMax};
  for (const auto& effect : Entries(m_look->EffectList, m_look->EffectCnt)) {
    // Entries without an effect, and places outside 1 to 3, are skipped rather than read past the
    // array.
    if (effect->ID != 0 && effect->Pos >= 1 && effect->Pos < std::size(places))
      m_effects.push_back(CreateUIEffect(effect->ID, places[effect->Pos]));
  }
}

// Tasks and spending begin anew each day.
static uint32_t EndOf(ResDef::ActivityType activity) {
  constexpr uint32_t kDay = 86400;
  const auto now = static_cast<uint32_t>(TimeUtil::GetServerSeconds());
  const auto entry = ActivityDataMgr::Instance().GetActivityEntry(activity);
  // Without an entry the end is now, so the clock shows at once that the event is over.
  if (!entry) return now;
  const bool isOfDay = activity == ACTIVITY_TYPE_FESTIVAL_MISSION || activity == ACTIVITY_TYPE_FEST_CUMU_CONSUME;
  // The day's end is now plus what is left of 86400 seconds: 80000 seconds into the day, that is
  // 6400 from now. If the activity itself ends sooner, its own end counts.
  return isOfDay ? std::min(now + kDay - TimeUtil::GetServerTodaySeconds(), entry->EndTime) : entry->EndTime;
}
// The clock counts to the end of the shown activity.
void HolidayActUI::OnPage(int32_t, int32_t page) {
  constexpr int32_t kOfTheDay = 21001151;
  const auto* tab =
      std::find_if(std::begin(kTabs), std::end(kTabs), [=](auto& each) { return each.Page == page; });
  // A page that isn't in the table leaves the clock as it was.
  if (tab == std::end(kTabs)) return;
  const bool isTasks = tab->Activity == ACTIVITY_TYPE_FESTIVAL_MISSION;
  // Passed as a function, so that the end is worked out when Countdown asks for it. It captures
  // the activity by value, since it outlives this call.
  const auto end = [activity = tab->Activity] { return EndOf(activity); };
  Countdown::Show(m_textTime, end, [isTasks](int32_t seconds) {
    if (seconds <= 0) return G::R(texts::kEventIsOver);
    // The tasks' clock never has more than a day to run, so it does without days.
    const auto parts = isTasks ? FormatTimeType::ChineseHourMinSecType : FormatTimeType::ChineseDayHourMinSecType;
    return G::R(isTasks ? kOfTheDay : texts::kTimeLeft, TimeUtil::GetFormatTime(seconds, parts, " : "));
  });
}
void HolidayActUI::OnClickRuleBtn() {
  constexpr int32_t kTitle = 21040001, kRules = 21040002;
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(kTitle), G::R(kRules));
}

// --- who asks for it

namespace {
struct HolidayActUIController : IUiController {
  void RegUIMessage() override {
    using Event = IHolidayActUI_Event;
    GameEvent::AddListener<&HolidayActUIController::ShowFestival>(Event::ShowHolidayActUI, this);
    GameEvent::AddListener<&HolidayActUIController::SellPass>(Event::ShowFestivalZlBuyUI, this);
    GameEvent::AddListener<&HolidayActUIController::SellLevels>(Event::ShowFestivalZlBuyLvUI, this);
  }
  void ShowFestival(HolidayActType page) {
    // Without a look there is nothing to dress the window with, so the request is dropped.
    if (!HolidayActData().FestActCfg) return;  // there is no festival
    // The window is ready only later, so the page travels in the callback by value.
    UISys::Mgr().ShowFullWindowAsync<HolidayActUI>(
        [page](Handle<HolidayActUI> window) { window->OnAsked({static_cast<int32_t>(page)}); });
  }
  void SellPass() { UISys::Mgr().ShowWindowAsync<HolidayFestivalZlBuyUI>(); }
  void SellLevels() {
    constexpr int32_t kHighest = 21001140;
    // At the highest level there is nothing left to buy, and a tip takes the window's place.
    if (HolidayActData().IsCheckMaxLevel()) return ShowTip(kHighest);
    UISys::Mgr().ShowWindowAsync<HolidayFestivalZlBuyLvUI>();
  }
};

struct MainLvPageHolidayActBtn : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&MainLvPageHolidayActBtn::ShowLook>(IHolidayActUI_Event::OnFestActCfgChange);
  }
  void Init(FuncType type) override {
    MainLevelPageBtnBase::Init(type);
    // Runs after the base's Init, so the festival's icon and name replace what the base has set.
    // RefreshFestivalIcon keeps the same order.
    ShowLook();
  }
  void RefreshFestivalIcon() override {
    MainLevelPageBtnBase::RefreshFestivalIcon();
    ShowLook();
  }
  // One open activity out of these four is enough. The pass, the charges and the spending don't
  // bring up the button on their own.
  bool IsShown() override {
    const auto isOpen = [](ResDef::ActivityType type) { return ActivityDataMgr::Instance().IsActivtyOpen(type); };
    return isOpen(ACTIVITY_TYPE_FESTIVAL_JIZI) || isOpen(ACTIVITY_TYPE_FESTIVAL_LIMIT_GIFT_ACT) ||
           isOpen(ACTIVITY_TYPE_FESTIVAL_MISSION) || isOpen(ACTIVITY_TYPE_FESTIVAL_BUQI_LIANXU_KJ_ACT);
  }
  // Asks for the page of words, whichever activity is open.
  void OnClick() override { GameEvent::Get<IHolidayActUI>().ShowHolidayActUI(HolidayAct_FESTIVAL_EXCHANGE); }

 private:
  void ShowLook() {
    // Without a look the button keeps what the base gave it.
    if (!HolidayActData().FestActCfg) return;
    SetIcon(HolidayActData().FestActCfg->EntranceIcon);
    SetName(HolidayActData().FestActCfg->EntranceName);
  }
};
// The second test belongs to no tab in the table, so it is asked apart.
bool IsFestivalRed() { return IsAnyRed(kTabs) || HolidayActData().CheckIsCanGetChargeEntry(); }
}  // namespace

void InGame_festival() {
  using Event = IHolidayActUI_Event;
  RegisterWindows<HolidayActUI, HolidayFestivalZlBuyUI, HolidayFestivalZlBuyLvUI>();
  AddController<HolidayActUIController>();
  AddMainButton<MainLvPageHolidayActBtn>(kFunction, {MainButtonPlace::MiddleLeft, 130});
  // The events listed after the test are those on which the red point is looked at again.
  AddRedPoint(kFunction, &IsFestivalRed, Event::UpdataLimitChargeData, Event::UpdataTotalChargeData,
              Event::OnFestivalZlDataChange, Event::UpdateTaskUI, IWelfareUI_Event::UpdateSevenDayChargeData,
              IWelfareUI_Event::UpdataLevelLimitGift);
}
