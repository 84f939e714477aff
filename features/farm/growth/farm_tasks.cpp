// The board of the farm: the tasks of the day, with a reward for most of them, and the farm's achievements.
#include "base/format.h"
#include "base/number.h"
#include "config/rows/achievement.h"
#include "config/rows/effect.h"
#include "config/rows/home_farm.h"
#include "features/farm/growth/farm_windows.h"
#include "game/event/IHomeUI.h"
#include "game/event/IMissionUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_net_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/missions/mission_data_mgr.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_notify.h"
#include "proto/mission.h"
#include "ui/claim/coming_rows.h"
#include "ui/model/ui_spine_widget.h"

namespace {
using FarmTask = Ptr<const ResDef::HomeTaskConfig>;
constexpr int32_t kTasks = 0, kAchievements = 1;  // pages

void Fill(ClaimRow& row, const ClaimData& data, std::function<void()> claim, std::function<void()> go) {
  row.OnClaim = Delegate<void()>::Fn(&row, std::move(claim));
  row.OnGo = Delegate<void()>::Fn(&row, std::move(go));
  row.Show(data);
}

ClaimData::State StateOf(FarmTask task) {
  const auto entry = HomeData().GetFarmTaskData(task->TaskID);
  if (!entry) return ClaimData::Open;
  if (entry->TaskIsAward != 0) return ClaimData::Claimed;
  return entry->TaskIsFinish != 0 ? ClaimData::CanClaim : ClaimData::Open;
}
void ShowFarmTask(ClaimRow& row, FarmTask task) {
  const auto entry = HomeData().GetFarmTaskData(task->TaskID);
  ClaimData data{.Is = StateOf(task), .Title = task->TaskDesc, .RewardId = task->BootyID, .MovingFrame = true};
  data.Count(entry ? entry->Progress : 0, task->MaxProgress);
  Fill(
      row, data, [task] { HomeNetMgr::Instance().HomeTaskAwardReq(task->TaskID); },
      [task] {
        GameEvent::Get<IHomeUI>().CloseHomeMissionUI();
        UIJumpMgr::Instance().JumpUI(static_cast<uint32_t>(task->JumpID));
      });
}

ClaimData::State StateOf(const MissionAchieveInfo& info) {
  if (info.HaveDrawn()) return ClaimData::Claimed;
  return info.IsDone() ? ClaimData::CanClaim : ClaimData::Open;
}
void ShowFarmAchievement(ClaimRow& row, const Ref<MissionAchieveInfo>& info) {
  const ResDef::AchieveBaseConfig& config = *info->m_baseConfig;
  const int32_t now = info->AchieveEntry ? static_cast<int32_t>(info->AchieveEntry->Progress) : 0;
  ClaimData data{.Is = StateOf(*info), .Title = config.Desc, .RewardId = static_cast<int32_t>(config.BootyID)};
  data.Reach(now, config.MaxProgress);
  Fill(
      row, data, [id = config.ID] { MissionNetMgr::Instance().RequestDrawnAchieveAward(id); },
      [] { GameEvent::Get<IHomeUI>().CloseHomeMissionUI(); });
}
const MissionDataMgr::Achievements& Achievements() { return MissionData().GetShowAchieveList(true); }

int32_t Constant(ResDef::HomeConstantType type) { return ToInt32(FarmConstant(type)); }
}  // namespace

struct HomeTaskPage : Bound<HomeTaskPage, HomeTaskPageView, ChildPageBase> {
  void BindMemberProperty() override {
    m_rows = CreateWidget<ClaimList>(m_scrollTasks->GetNode());
    m_reward = CreateWidget<RewardItem>(m_itemAllReward);
  }
  void RegisterEvent() override { AddUIEvent<&HomeTaskPage::Refresh>(IHomeUI_Event::OnHomeFarmDataChange); }
  void OnCreate() override { Refresh(); }
  void OnClickAllBtn() { HomeNetMgr::Instance().FarmTaskProgressReq(); }

 private:
  void Refresh() {
    auto tasks = HomeTables().GetTaskConfigList();
    std::ranges::stable_sort(tasks, {}, [](FarmTask task) { return ClaimData::Place(StateOf(task)); });
    m_rows->ShowAll(std::move(tasks), &ShowFarmTask);
    ShowAllReward();
  }
  void ShowAllReward() {
    using enum ResDef::HomeConstantType;
    const int32_t done = HomeData().CustomConditionTaskCnt(true, true),
                  needed = Constant(FARM_PARAM_TYPE_TASK_PROGRESS_CNT);
    m_sliderAll->SetValue(needed > 0 ? std::min(static_cast<float>(done) / static_cast<float>(needed), 1.0f) : 0);
    m_textAll->SetText(Format("{0}/{1}", done, needed));
    const bool isTaken = HomeData().IsGotProgressAward();
    m_btnAll->SetActive(done >= needed && !isTaken);
    const auto& rewards = BootyConfigMgr::Instance().GetBootyConfigByBootyID(
        static_cast<uint32_t>(Constant(FARM_PARAM_TYPE_TASK_PROGRESS_BOOTYID)));
    if (rewards.empty()) return;
    m_reward->Show(rewards.front(), {.MovingFrame = true, .IsClaimed = isTaken});
  }
  Handle<ClaimList> m_rows;
  Handle<RewardItem> m_reward;
};

struct HomeAchievePage : Bound<HomeAchievePage, HomeAchievePageView, ChildPageBase> {
  void BindMemberProperty() override { m_rows = CreateWidget<ClaimList>(m_scrollAchievements->GetNode()); }
  void RegisterEvent() override { AddUIEvent<&HomeAchievePage::Refresh>(IMissionUI_Event::RefreshAchievePage); }
  void OnCreate() override { Refresh(); }

 private:
  void Refresh() { m_comeIn.Show(*m_rows, Achievements(), &ShowFarmAchievement); }
  Handle<ClaimList> m_rows;
  ComingRows m_comeIn{static_cast<ResDef::AnimationHelperType>(4)};
};

void HomeMissionUI::RegisterEvent() {
  RefreshOn<&HomeMissionUI::RefreshRed>(IHomeUI_Event::OnHomeFarmDataChange, IMissionUI_Event::RefreshAchievePage);
}
void HomeMissionUI::OnCreate() {
  constexpr uint32_t kBird = 12;
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
  m_pages->BindChildPage<HomeTaskPage>(kTasks, 20110001);
  m_pages->BindChildPage<HomeAchievePage>(kAchievements, 20110002);
  m_pages->CreatTab<SwitchTabItem>(kTasks, m_itemTab);
  RefreshRed();
  CreateUISpine(*this, kBird, m_tfBirdNpc);
}
void HomeMissionUI::RefreshRed() {
  m_pages->SetTabRedNode(kTasks, HomeData().HashTaskRedPoint());
  m_pages->SetTabRedNode(kAchievements, std::ranges::any_of(Achievements(), [](const auto& info) {
                           return StateOf(*info) == ClaimData::CanClaim;
                         }));
}
