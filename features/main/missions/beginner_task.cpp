// The task that a beginner has to do next: a strip on the main screen, and its window.
#include "features/main/missions/missions_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/IGuideTaskUI.h"
#include "game/event/IMissionUI.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/missions/beginner_guide_data_mgr.h"
#include "game/missions/mission_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "proto/carnival.h"
#include "ui/claim/claim_row.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

// Defined in mission_windows.cpp; InGame_missions calls it, so that the mission window is
// registered along with the task window.
void AddMissionWindows();

static BeginnerGuideDataMgr& Guide() { return BeginnerGuideDataMgr::Instance(); }

// Only sends the request. The window and the strip change when RefreshGuideTaskData comes. Without
// a current task nothing is sent.
static void ClaimTask() {
  if (auto task = Guide().CurrentTask()) BeginnerGuideNetMgr::Instance().NewGuideTaskRewardReq(task->TaskID);
}

// Shows the current task as a single claim row. It fills the row again at each news of the task,
// and closes once no task is left.
struct GuideTaskUI : Bound<GuideTaskUI, GuideTaskUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&GuideTaskUI::OnNews>(IGuideTaskUI_Event::RefreshGuideTaskData);
    AddUIEvent<&GuideTaskUI::OnHideBtn>(IGuideTaskUI_Event::HideGuideTaskBtn);
  }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 1000;
    UIButton::PlaySound(kOpenSound);
    m_row = CreateWidget<ClaimRow>(m_itemTask);
    m_row->OnClaim = Delegate<void()>::Plain<&ClaimTask>();
    m_row->OnGo = Delegate<void()>::Of<&GuideTaskUI::Go>(this);
    // Init fills m_row, so the row has to be made first.
    Init();
  }

 private:
  void Init() {
    Ref<net::CSNotifyNewGuidTaskData> task = Guide().CurrentTask();
    // This check must stay ahead of the next line, which dereferences the task's info.
    if (!task) return;
    const net::CSNewGuidTaskCfgEntry& info = *Guide().CurrentTaskInfo();
    m_textTaskDesc->SetText(info.TaskDesc);
    // The row is either open or ready to claim. With 3 of 10 steps done, Now is 3.0 and Needed
    // 10.0, while the text gets the whole numbers.
    m_row->Show({.Is = Guide().CheckTaskAwardIsHave() ? ClaimData::CanClaim : ClaimData::Open,
                 .Title = info.TaskName,
                 .Progress = G::R(21001133, task->CurProgress, info.ProgressMax),
                 .Now = static_cast<float>(task->CurProgress),
                 .Needed = static_cast<float>(info.ProgressMax),
                 .Rewards = info.BootyAwardList});
  }
  // Without a task, he has taken the last reward.
  void OnNews() { Guide().CurrentTask() ? Init() : Close(); }
  void Go() {
    if (!Guide().CurrentTask()) return;
    // The way is read into a local before Close, and no member is used after it, so it doesn't
    // matter how soon the window goes.
    auto way = static_cast<uint32_t>(Guide().CurrentTaskInfo()->TaskJump);
    Close();
    UIJumpMgr::Instance().JumpUI(way);
  }
  // The event works one way here: true closes the window, false doesn't bring it back.
  void OnHideBtn(bool isHide) {
    if (isHide) Close();
  }
  Handle<ClaimRow> m_row;
};

// The strip tells what the task is, and how far the player has come. Once the task is done, a tap takes the
// reward.
struct MainLvPageGuideTaskBtn : MainLevelPageBtnBase {
  void Init(FuncType funcType) override {
    MainLevelPageBtnBase::Init(funcType);
    AddUIEvent<&MainLvPageGuideTaskBtn::Refresh>(IGuideTaskUI_Event::RefreshGuideTaskData);
    AddUIEvent<&MainLvPageGuideTaskBtn::OnHideBtn>(IGuideTaskUI_Event::HideGuideTaskBtn);
    AddUIEvent<&MainLvPageGuideTaskBtn::OnPageShows>(ICommUI_Event::OnVisibleMainLevelPage);
    AddUIEvent<&MainLvPageGuideTaskBtn::OnPageHides>(ICommUI_Event::OnHideMainLevelPage);
  }
  void OnDestroy() override {
    // Takes the red point back before the button goes, so that the guide lets go of the window and
    // no longer asks this button for its node.
    TellGuide(false);
    MainLevelPageBtnBase::OnDestroy();
  }
  bool IsShown() override {
    constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_NEW_GUIDE_TASK;
    return Guide().CurrentTask() && ActivityDataMgr::Instance().IsActivtyOpenAndDelay(kActivity);
  }
  void OnClick() override {
    // The guide must hear of the tap before the claim is sent: SpecialGuide::OnClick counts it
    // only while the red point is still on.
    GameEvent::Get<IGuideLogicEvent>().OnClickTaskRewardBtn();
    // A waiting reward is claimed right from the strip, without opening the window.
    if (Guide().CheckTaskAwardIsHave()) return ClaimTask();
    if (Guide().IsTodayFirstClick()) BeginnerGuideNetMgr::Instance().NewGuideTaskClickReq(1);
    UISys::Mgr().ShowWindowAsync<GuideTaskUI>();
  }
  void InitIcon(bool) override { ShowIcon(); }
  void InitName() override {
    Ref<net::CSNotifyNewGuidTaskData> task = Guide().CurrentTask();
    if (!task) return;
    const net::CSNewGuidTaskCfgEntry& info = *Guide().CurrentTaskInfo();
    auto shown = [](int32_t number) { return TextConfigMgr::Numdispose(static_cast<uint64_t>(number)); };
    // Used only for a completed task. A ShowProgress of 3 wins over a CurProgress of 5, while a
    // ShowProgress of 0 gives 5.
    int32_t done = info.ShowProgress < 1 ? task->CurProgress : info.ShowProgress;
    SetName(info.TaskName + (task->CompleteTime != 0
                                 ? G::R(20250002, done, info.ProgressMax)
                                 : G::R(20250001, shown(task->CurProgress), shown(info.ProgressMax))));
  }

 private:
  void ShowIcon() {
    Ref<net::CSNotifyNewGuidTaskData> task = Guide().CurrentTask();
    SetIcon(task && task->CompleteTime != 0 ? "main_xsrw_2" : "main_xsrw_1");
  }
  void Refresh() {
    ShowIcon();
    InitName();
    // Comes before TellGuide, which reads whether the strip is active.
    CheckFuncOpen();
    TellGuide(true);
  }
  void OnHideBtn(bool isHide) {
    // IsShown is asked again, so the end of hiding doesn't bring back a strip that has no task or
    // whose activity is closed.
    m_go->SetActive(!isHide && IsShown());
    TellGuide(true);
  }
  void OnPageShows() { TellGuide(true); }
  void OnPageHides() { TellGuide(false); }
  // Tells the tutorial, which points at a reward that waits.
  void TellGuide(bool isSeen) {
    // All three must hold: the page is visible, the strip itself is active and a reward waits.
    // When the page hides, isSeen is false and the hand goes, though the reward still waits.
    bool isRed = isSeen && m_go->ActiveSelf() && Guide().CheckTaskAwardIsHave();
    GameEvent::Get<IGuideLogicEvent>().OnTaskRewardRedPointStateChg(
        isRed, Delegate<Handle<Node>()>::Fn(this, [this] { return Handle<Node>(m_textName->GetNode()); }));
  }
};

void InGame_missions() {
  using enum ResDef::FuncType;
  AddMissionWindows();
  RegisterWindows<GuideTaskUI>();
  // The number beside the place is the order within the region: MainButtonRegion puts lower ones
  // first.
  AddMainButton(FUNC_TYPE_TASK_ACHIEVE, {MainButtonPlace::TopRight, 70},
                {.Click = [] { GameEvent::Get<IMissionUI>().ShowMissionUI(MissionTabType::DailyMission); }});
  AddRedPoint(FUNC_TYPE_TASK_ACHIEVE, &MissionDataMgr::CheckAllMissionRed, IMissionUI_Event::RefreshDailyPage,
              IMissionUI_Event::RefreshAchievePage);
  AddMainButton<MainLvPageGuideTaskBtn>(FUNC_TYPE_NEW_GUIDE_TASK, {MainButtonPlace::Task, 10});
  // The same check as in TellGuide, so the red point and the hand depend on the same reward.
  AddRedPoint(FUNC_TYPE_NEW_GUIDE_TASK, &BeginnerGuideDataMgr::CheckTaskAwardIsHave,
              IGuideTaskUI_Event::RefreshGuideTaskData, IGuideTaskUI_Event::RefreshRed);
}
