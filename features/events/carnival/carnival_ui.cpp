// The window of the carnival, and the button that leads there.
#include <cmath>

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "engine/motion/tween.h"
#include "engine/ui/scroll_view.h"
#include "features/events/carnival/carnival_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/common_effect_id.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/welfare/seven_day_happy.h"
#include "game/welfare/welfare_net_mgr.h"
#include "proto/carnival.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/claim_row.h"
#include "ui/gift/gift_tile.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/style/house.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
using SubTask = SevenDayHappyDataMgr::SubTask;
// The window has this many day buttons, numbered from 1, whatever the config holds.
constexpr uint32_t kDays = 7;

struct Progress {
  uint32_t Done = 0;
  bool IsComplete = false, IsClaimed = false;
};
Progress ProgressOf(const net::CSCarnivalSubTaskCfgEntry& task) {
  const auto data = SevenDayHappyData().GetTaskDataEntry(task.TaskID, task.TaskSubID);
  // A task without data counts as untouched: nothing done, not complete, not claimed.
  if (!data) return {};
  // Clamped before the cast, since -1 would otherwise turn into a huge unsigned number. The
  // complete time serves as a flag: anything but 0 means complete.
  return {static_cast<uint32_t>(std::max(data->Progress, 0)), data->CompleteTime != 0, data->HaveDrawn != 0};
}
bool HasBegun(const net::CSCarnivalSubTaskCfgEntry& task) {
  const auto row = SevenDayHappyData().GetTaskCfg(static_cast<int32_t>(task.TaskID));
  // A task of day 3 has begun once CurDay is 3 or more. A task without a config row never counts
  // as begun, which keeps its reward locked.
  return row && static_cast<int64_t>(SevenDayHappyData().CurDay) >= row->Days;
}
// Decides which of the two widgets shows the row, and with that whether it can be bought or
// claimed.
bool IsGift(const net::CSCarnivalSubTaskCfgEntry& task) { return task.GiftBootyList->AwardItemCnt > 0; }

std::string TitleOf(const net::CSCarnivalSubTaskCfgEntry& task) {
  // Without a maximum there is nothing to count, so the title stays plain. Otherwise the count is
  // capped: 7 done of 5 reads (5/5).
  if (task.MaxProgress == 0) return task.TaskDesc;
  return task.TaskDesc +
         Colored(House::Enough,
                 Format("({0}/{1})", std::min(ProgressOf(task).Done, task.MaxProgress), task.MaxProgress));
}

void Go(uint32_t way) {
  // The window closes before the jump, so it doesn't stay open over the place the player is led
  // to.
  UISys::Mgr().CloseWindow("SevenDayHappyUI");
  UIJumpMgr::Instance().JumpUI(way);
}
constexpr float kFrameSeconds = 0.5f;

void ShowGoal(ClaimRow& row, const SubTask& task) {
  constexpr uint32_t kWayThatLeads = 50;
  constexpr int32_t kClaim = 20570008, kLater = 20570007;
  const Progress progress = ProgressOf(*task);
  // Copies the two ids instead of holding the task, so a click doesn't depend on the config entry
  // still being there.
  row.OnClaim = Delegate<void()>::Fn(&row, [id = task->TaskID, sub = task->TaskSubID] {
    WelfareNetMgr::Instance().ReqDrawnCarnivalTaskAward(id, sub);
  });
  // Rows are reused for other tasks, so a task that leads nowhere has to reset the delegate with
  // null, or a click would still follow the previous one.
  row.OnGo =
      task->JumpWin == kWayThatLeads ? Delegate<void()>::Fn(&row, [way = task->JumpWin] { Go(way); }) : nullptr;
  // The order of the tests matters. A claimed task is also complete and must be caught first. A
  // task finished ahead of its day, say one of day 3 on day 2, is Locked and becomes claimable
  // when the day begins.
  row.Show({.Is = progress.IsClaimed     ? ClaimData::Claimed
                  : !progress.IsComplete ? ClaimData::Open
                  : HasBegun(*task)      ? ClaimData::CanClaim
                                         : ClaimData::Locked,
            .Title = TitleOf(*task),
            .Cost = Format("+{0}", task->TaskPoint),
            .Button = progress.IsComplete ? G::R(kClaim) : "",
            .Why = G::R(kLater),
            .Rewards = task->TaskBootyList,
            .MovingFrame = true});
  row.FadeFramesIn(kFrameSeconds);
}

void ShowGift(GiftTile& tile, const SubTask& task) {
  constexpr int32_t kLater = 20570007, kBought = 20570003;
  constexpr uint32_t kGoodValue = 1;
  const auto price = static_cast<float>(task->SalePrice), before = static_cast<float>(task->OriPrice);
  tile.OnBuy = Delegate<void()>::Fn(
      &tile, [id = task->TaskID, sub = task->TaskSubID, gift = static_cast<int32_t>(task->GiftID)] {
        WelfareNetMgr::Instance().ReqBuyCarnivalGift(id, sub, gift);
      });
  // The discount is in tenths of the former price, with one decimal: 30 instead of 40 gives
  // round(75) / 10 = 7.5. It is 0 when the gift is free or not cheaper, which also keeps a former
  // price of 0 out of the division. Negative prices are shown as 0.
  GiftOffer offer{.How = GiftOffer::Currency,
                  .PayId = static_cast<uint32_t>(task->MoneyType),
                  .Price = static_cast<uint32_t>(std::max(task->SalePrice, 0)),
                  .Former = static_cast<uint32_t>(std::max(task->OriPrice, 0)),
                  .Discount = price > 0 && price < before ? std::round(100 * price / before) / 10 : 0,
                  .Title = TitleOf(*task),
                  .Locked = HasBegun(*task) ? "" : G::R(kLater),
                  .Rewards = task->GiftBootyList,
                  .MovingFrame = true};
  offer.SellAtMost(task->LimitCnt, SevenDayHappyData().GetGiftBuyNum(task->GiftID));
  // Set after SellAtMost, so this wording is the one the tile receives.
  offer.Left = G::R(kBought, SevenDayHappyData().GetGiftBuyNum(task->GiftID), task->LimitCnt);
  tile.Show(std::move(offer));
  tile.FadeFramesIn(kFrameSeconds);
  // Points and the value mark are no part of the offer, so they are set on the tile's own nodes.
  // Both are written each time because tiles are reused.
  tile.FindChildComponent<Text>("m_textPoints")->SetText(Format("+{0}", task->TaskPoint));
  tile.FindChild("m_goValue")->SetActive(task->ValueTag == kGoodValue);
}
}  // namespace

struct CarnivalDay : Bound<CarnivalDay, CarnivalDayView, UIEventItem<CarnivalDay>> {
  void ShowDay(uint32_t day, bool isSelected) {
    m_textDay->SetText(std::to_string(day));
    // A day after CurDay shows as closed; TapDay applies the same comparison when it refuses the
    // tap.
    m_goClose->SetActive(day > SevenDayHappyData().CurDay);
    m_tfRedNote->SetActive(SevenDayHappyData().CheckDayTaskRed(static_cast<int32_t>(day)));
    // Selection comes first, so the chosen day is gold even if it is still closed.
    UISpriteHelper::SetSprite(m_imgBg, isSelected                         ? "btn_gold"
                                       : day > SevenDayHappyData().CurDay ? "btn_grey"
                                                                          : "btn_quiet");
  }
};

// The chosen day and task are the whole selection. Taps change these and then call Refresh, which
// redraws days, boxes, tabs and rows from SevenDayHappyData, the same way the data events do.
// Claiming and buying just send a request; the window changes when the data does.
struct SevenDayHappyUI : Bound<SevenDayHappyUI, SevenDayHappyUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override { GameEvent::Get<IWelfareUI>().OnSevenDayClose(); }
  void OnClickHelpBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(20570004)); }

 private:
  void Refresh();
  void ShowBoxes();
  void ClaimBox(int32_t place);
  void TapDay(Handle<CarnivalDay> day);
  void TapTab(Handle<SwitchTabItem> tab);
  void ShowTask(int32_t task);
  int32_t TaskOfTheDay() const;

  Handle<BoxBar> m_boxes;
  // Points of the boxes in ascending order, matching the boxes last shown: ClaimBox turns a place
  // on the bar back into points through it.
  List<int32_t> m_marks;
  std::vector<Handle<CarnivalDay>> m_days;
  std::vector<Handle<SwitchTabItem>> m_tabs;
  // Goals and gifts are separate pools under one parent node. They are reused from task to task,
  // and ShowTask puts them in order.
  std::vector<Handle<ClaimRow>> m_goals;
  std::vector<Handle<GiftTile>> m_gifts;
  // The window opens on day 1, even when later days are already open.
  uint32_t m_day = 1;
  int32_t m_task = 0;
  bool m_likesGifts = false;  // the player chose the tab with gifts last
};

void SevenDayHappyUI::BindMemberProperty() {
  CreateUIEffect(EffectSevenDayHappyUI_Appear, m_tfEffAppear);
  CreateUIEffect(EffectSevenDayHappyUI_Title, m_tfEffTitle);
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&SevenDayHappyUI::ClaimBox>(this);
  AdjustIconNum(m_days, kDays, m_tfDays, m_itemDay);
  // The day travels as a uint32_t, and TapDay has to read it back as the same type.
  for (uint32_t i = 0; i < kDays; ++i) m_days[i]->BindClickEvent<&SevenDayHappyUI::TapDay>(this, i + 1);
}
void SevenDayHappyUI::RegisterEvent() {
  // Config and progress arrive in separate messages, in no order that the window relies on; each
  // of them redraws everything.
  RefreshOn<&SevenDayHappyUI::Refresh>(
      IWelfareUI_Event::OnSevenDayTaskCfgChange, IWelfareUI_Event::OnSevenDayDataChange,
      IWelfareUI_Event::OnSevenDaySubTaskCfgChange, IWelfareUI_Event::OnSevenDayTaskCntAwardCfgChange);
}
static void ShowAfter(float seconds, Handle<ScrollView> list) {
  Node* node = list->GetNode();
  node->SetActive(false);
  // The tween serves as a timer: its value from 0 to 1 is used nowhere, and the end makes the list
  // visible. Being unscaled, it runs on even when game time is slowed or stopped.
  Tween::Value(node, 0, 1, seconds, {})
      .Unscaled()
      .Done(Delegate<void()>::Fn(node, [node] { node->SetActive(true); }))
      .Start();
}
void SevenDayHappyUI::OnCreate() {
  constexpr float kUntilTasks = 0.15f, kUntilTabs = 0.33f;
  ShowAfter(kUntilTasks, m_scrollTasks);
  ShowAfter(kUntilTabs, m_scrollTabs);
  m_task = TaskOfTheDay();
  Refresh();
  // The countdown holds a handle and tests it before use, because the window may be gone when a
  // tick comes. At 0 the player gets a tip and the window closes; the text is clamped so that a
  // late tick shows no negative time.
  Countdown::Show(m_textLeftTime, SevenDayHappyData().EndTime,
                  [window = Handle<SevenDayHappyUI>(this)](int32_t seconds) {
                    if (seconds <= 0 && window) {
                      ShowTip(texts::kActivityIsOver);
                      window->Close();
                    }
                    return TimeUtil::GetFormatTime(std::max(seconds, 0), FormatTimeType::DayHourMinType, " : ");
                  });
}

void SevenDayHappyUI::Refresh() {
  for (uint32_t i = 0; i < kDays; ++i) m_days[i]->ShowDay(i + 1, i + 1 == m_day);
  ShowBoxes();

  constexpr uint8_t kMustBuy = 2;
  const List<int32_t> tasks = SevenDayHappyData().GetTaskIDListByDay(static_cast<int32_t>(m_day));
  // New config can remove the chosen task, and the first drawing starts with task 0; in both cases
  // the choice falls back to the day's default before the tabs are marked.
  if (!tasks.Contains(m_task)) m_task = TaskOfTheDay();
  ShowAll(m_tabs, tasks, m_tfTabNode, Handle<Node>(m_itemSwitchTab), [&](SwitchTabItem& tab, auto& each) {
    // The row may be missing even though its id is listed. The tab then has an empty name and no
    // must-buy mark, but still exists.
    const auto task = SevenDayHappyData().GetTaskCfg(each);
    tab.UpdateTabName(task ? task->TaskTitle : "", true);
    tab.SetRedNote(SevenDayHappyData().CheckTaskHasRed(static_cast<uint32_t>(each)));
    tab.FindChild("m_goMustBuy")->SetActive(task && task->Type == kMustBuy);
    tab.SetState(each == m_task);
    tab.BindClickEvent<&SevenDayHappyUI::TapTab>(this, each);
  });
  ShowTask(m_task);
}

// The first task of the day, or the gifts behind it if the player looks for gifts.
int32_t SevenDayHappyUI::TaskOfTheDay() const {
  const List<int32_t> tasks = SevenDayHappyData().GetTaskIDListByDay(static_cast<int32_t>(m_day));
  // With tasks 11 and 12, a player who looks for gifts gets 12 and others get 11. A single task is
  // taken either way, and a day without tasks gives 0.
  return tasks.empty() ? 0 : tasks[m_likesGifts && tasks.size() > 1 ? 1 : 0];
}

void SevenDayHappyUI::TapDay(Handle<CarnivalDay> day) {
  constexpr int32_t kIsLocked = 20570005;
  const auto chosen = day->EventParam1<uint32_t>();
  // Refused before anything changes, so the present day stays selected.
  if (chosen > SevenDayHappyData().CurDay) return ShowTip(kIsLocked);
  m_day = chosen;
  // Chosen afresh even if the old task also belongs to the new day, so that the liking for gifts
  // counts on each change of day.
  m_task = TaskOfTheDay();
  Refresh();
}
void SevenDayHappyUI::TapTab(Handle<SwitchTabItem> tab) {
  m_task = tab->EventParam1<int32_t>();
  for (const auto& each : SevenDayHappyData().GetSubTaskCfgDic(static_cast<uint32_t>(m_task))) {
    // Rows with neither gift nor reward say nothing about the tab. The first row that has one of
    // them decides; if there is none, the earlier liking stays.
    if (!IsGift(*each.Value) && each.Value->TaskBootyList->AwardItemCnt == 0) continue;
    m_likesGifts = IsGift(*each.Value);
    break;
  }
  Refresh();
}

void SevenDayHappyUI::ShowTask(int32_t task) {
  List<SubTask> rows;
  for (const auto& each : SevenDayHappyData().GetSubTaskCfgDic(static_cast<uint32_t>(task)))
    rows.push_back(each.Value);
  // False sorts before true, so finished tasks waiting to be claimed come first, then unfinished
  // ones, then claimed ones, each group by TaskSubID. In numbers: (0,0,id), (0,1,id), (1,0,id).
  const auto place = [](const SubTask& row) {
    const Progress progress = ProgressOf(*row);
    return std::tuple(progress.IsClaimed, !progress.IsComplete, row->TaskSubID);
  };
  std::stable_sort(rows.begin(), rows.end(), [&](auto& a, auto& b) { return place(a) < place(b); });

  const auto gifts = std::count_if(rows.begin(), rows.end(), [](const SubTask& row) { return IsGift(*row); });
  // Both pools get their exact size before the loop, which counts through them with gift and goal
  // and would run past the end otherwise.
  AdjustIconNum(m_gifts, static_cast<int32_t>(gifts), m_tfItemNode, Handle<Node>(m_itemGift));
  AdjustIconNum(m_goals, rows.Count() - static_cast<int32_t>(gifts), m_tfItemNode, m_itemGoal);
  size_t gift = 0, goal = 0;
  for (const SubTask& row : rows) {
    UIWindowWidget* shown;
    if (IsGift(*row)) {
      shown = m_gifts[gift++].Get();
      ShowGift(static_cast<GiftTile&>(*shown), row);
    } else {
      shown = m_goals[goal++].Get();
      ShowGoal(static_cast<ClaimRow&>(*shown), row);
    }
    constexpr int32_t kLast = 1000;
    // Each row in turn moves behind its siblings, which brings goals and gifts from the two pools
    // into one sorted sequence. Without it they would stay in the order of their creation.
    shown->m_go->SetIndex(kLast);
  }
}

// --- boxes, each at its points along the bar

void SevenDayHappyUI::ShowBoxes() {
  const int32_t points = SevenDayHappyData().TaskCompleteCnt;
  m_marks.clear();
  for (const auto& box : SevenDayHappyData().GetTaskCntAwardDic()) m_marks.push_back(box.Key);
  // Sorted before use, because back() has to be the highest mark and places have to rise along the
  // bar.
  std::sort(m_marks.begin(), m_marks.end());
  std::vector<BoxBar::Box> boxes;
  std::vector<float> places;
  for (int32_t mark : m_marks) {
    const bool isTaken = SevenDayHappyData().TaskCntAwardIsTaked(static_cast<uint32_t>(mark));
    boxes.push_back(
        {mark, BoxBar::StateOf(points >= mark, isTaken), SevenDayHappyData().GetTaskCntAwardDic().Get(mark)});
    boxes.back().Shows = BoxBar::Box::FirstReward;
    boxes.back().ComesAfter = 0.15f;
    // A place is the share of the highest mark: 20, 50 and 100 stand at 0.2, 0.5 and 1. If the
    // highest is 0, the box goes to the end instead of dividing by it.
    places.push_back(m_marks.back() > 0 ? static_cast<float>(mark) / static_cast<float>(m_marks.back()) : 1);
  }
  m_boxes->Show(points, std::move(boxes), std::move(places));
  m_textActiveNum->SetText(std::to_string(points));
}
void SevenDayHappyUI::ClaimBox(int32_t place) {
  // The server is asked by points, not by place. The place must come from the boxes last shown,
  // since m_marks is rebuilt with them.
  WelfareNetMgr::Instance().ReqDrawnCarnivalTaskCntAward(m_marks[place]);
}

// Each player's carnival begins and ends at a time of its own, and no event tells of that: the button has to ask.
struct CarnivalButton : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&CarnivalButton::CheckFuncOpen>(IWelfareUI_Event::CheckSevenDayEntrance);
    AddUIEvent<&CarnivalButton::CheckFuncOpen>(IWelfareUI_Event::OnSevenDayDataChange);
  }
  bool IsShown() override {
    constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_CARNIVAL;
    // Both must agree: the player's own period and the state of the activity as a whole.
    return SevenDayHappyData().CheckActivityIsOpen() &&
           ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kActivity);
  }
  void OnUpdate() override {
    const bool isOpen = SevenDayHappyData().CheckActivityIsOpen();
    // Stores the new state and compares it with the old in one step, so the check runs only in a
    // frame where the state turns. As m_isOpen starts as false, a carnival already open causes one
    // check at the first update.
    if (std::exchange(m_isOpen, isOpen) != isOpen) CheckFuncOpen();
  }
  void OnClick() override { UISys::Mgr().ShowNoTweenWindow<SevenDayHappyUI>(); }

 private:
  bool m_isOpen = false;
};

void InGame_carnival() {
  constexpr auto kButton = ResDef::FuncType::FUNC_TYPE_CUSTOM_SEVEN_DAY;
  RegisterWindows<SevenDayHappyUI>();
  AddMainButton<CarnivalButton>(kButton, {MainButtonPlace::MiddleLeft, 40});
  // Uses the same function type as the button, which ties the red point to it, and is asked again
  // whenever the carnival's data changes.
  AddRedPoint(
      kButton, [] { return SevenDayHappyData().ShowRed; }, IWelfareUI_Event::OnSevenDayDataChange);
}
