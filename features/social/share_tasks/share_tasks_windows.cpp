#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "core/package/base_config_info.h"
#include "features/social/share_tasks/fb_act_data_mgr.h"
#include "features/social/share_tasks/share_tasks_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IFBActUI.h"
#include "game/event/game_event.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "proto/social_task.h"
#include "ui/claim/claim_row.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;

struct FBTWActUI : Bound<FBTWActUI, FBTWActUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override { AddUIEvent<&FBTWActUI::SetItem>(IFBActUI_Event::RefreshFBActUI); }
  void OnCreate() override { SetItem(); }

 protected:
  virtual List<FBActDataMgr::Task> ShownTasks() const { return FBActData().FbCfgEntryList(); }

 private:
  void SetItem();
  static void ShowTask(ClaimRow& row, const FBActDataMgr::Task& task);
  std::vector<Handle<ClaimRow>> m_fbActItemList;
};
struct FBUSActUI : FBTWActUI {
  List<FBActDataMgr::Task> ShownTasks() const override {
    constexpr uint32_t kFromTop[] = {102, 103};
    List<FBActDataMgr::Task> shown;
    for (uint32_t id : kFromTop) {
      for (const auto& task : FBActData().FbCfgEntryList()) {
        if (task->TaskID == id) shown.push_back(task);
      }
    }
    return shown;
  }
};

// Once the player sees the tasks, the red point is off for today.
void FBTWActUI::SetItem() {
  const List<FBActDataMgr::Task> tasks = ShownTasks();
  ShowAll(m_fbActItemList, tasks, m_tfTasks, m_itemTask, [&](auto& row, auto& task) { ShowTask(row, task); });
  m_goEmpty->SetActive(tasks.empty());
  FBActData().HasLookedToday();
}

void FBTWActUI::ShowTask(ClaimRow& row, const FBActDataMgr::Task& task) {
  constexpr int32_t kDone = 21006003, kToDo = 21006004;
  const auto state = FBActData().GetTaskDataEntry(task->TaskID);
  const uint32_t count = state ? state->TaskCnt : 0;
  const int32_t progress = count >= task->TaskMaxCnt ? kDone : kToDo;
  row.OnClaim = Delegate<void()>::Fn(&row, [id = task->TaskID] { FBActNetMgr::Instance().ReqFBActGetAward(id); });
  row.OnGo = Delegate<void()>::Fn(&row, [task] { FBActData().GoToFBPage(*task); });
  row.Show({.Is = FBActData().HasTaskRecved(task->TaskID)   ? ClaimData::Claimed
                  : FBActData().CheckCanTaskGetAward(*task) ? ClaimData::CanClaim
                                                            : ClaimData::Open,
            .Title = task->TaskDesc + G::R(progress, count, task->TaskMaxCnt),
            .Rewards = task->TaskBooty});
}

namespace {
// The window with the tasks; only two areas have one.
const char* WindowName() {
  switch (BaseConfigInfo::LocalAreaType) {
    case LocalAreaType::TW: return "FBTWActUI";
    case LocalAreaType::US: return "FBUSActUI";
    default: return nullptr;
  }
}

struct FBActController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&FBActController::Show>(IFBActUI_Event::ShowFBActUI, this);
  }
  void Show() {
    if (const char* name = WindowName()) OpenWindow(name);
  }
};
}  // namespace

void InGame_share_tasks() {
  constexpr auto kFunction = FuncType::FUNC_TYPE_FB_OPER_ACT;
  RegisterWindows<FBTWActUI, FBUSActUI>();
  AddController<FBActController>();
  AddModule<FBActNetMgr>();
  AddModule<FBActDataMgr>();
  AddMainButton(kFunction, {MainButtonPlace::MiddleRight, 140},
                {.Click = [] { GameEvent::Get<IFBActUI>().ShowFBActUI(); },
                 .IsShown =
                     [] {
                       const bool isOpen =
                           ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_FB_SHARE);
                       return isOpen && WindowName() && !FBActData().CheckGotAllReward();
                     }},
                IFBActUI_Event::RefreshFBActUI);
  AddRedPoint(kFunction, &FBActDataMgr::CheckFBActRedPoint, IFBActUI_Event::RefreshFBRed,
              IFBActUI_Event::RefreshFBActUI);
}
