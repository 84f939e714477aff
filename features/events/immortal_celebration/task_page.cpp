// The tasks of the stages that the player has reached, and what waits for whoever finishes enough of them.
#include <algorithm>

#include "base/format.h"
#include "core/service/upcalls.h"
#include "features/events/immortal_celebration/pages.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/jump/ui_jump_mgr.h"
#include "proto/celebration.h"
#include "proto/item.h"

namespace {
using CelebrationTask = ImmortalCelebrationDataMgr::Task;

void ShowRow(ClaimRow& row, const CelebrationTask& task) {
  row.OnClaim = Delegate<void()>::Fn(&row, [task] {
    ImmortalCelebrationNetMgr::Instance().SendImmortalCelebrationTaskReq(task->TaskID, task->Stage);
  });
  row.OnGo = Delegate<void()>::Fn(&row, [way = task->JumpID] {
    Upcall<IUiUpcalls>().CloseWindow("ImmortalCelebrationMainUI");
    UIJumpMgr::Instance().JumpUI(way);
  });
  const auto state = ImmortalCelebrationData().GetTaskEntry(task);
  ClaimData data{
      .Title = task->TaskDesc, .Rewards = task->BootyAwardList, .MovingFrame = true, .MarksTaken = true};
  data.Reach(state ? state->Progress : 0, task->MaxProgress);
  if (ImmortalCelebrationData().IsFinished(task))
    data.Is = state->HaveDrawn != 0 ? ClaimData::Claimed : ClaimData::CanClaim;
  row.Show(data);
}
}  // namespace

void TaskLiftPage::BindMemberProperty() {
  m_loopTaskItems = CreateWidget<ClaimList>(m_scrollTasks->GetNode());
  m_finRewardItem = CreateWidget<RewardItem>(m_itemAward);
}
void TaskLiftPage::RegisterEvent() {
  AddUIEvent<&TaskLiftPage::Refresh>(IImmortalCelebrationUI_Event::OnImmortalCelebrationTaskDataChanged);
}
void TaskLiftPage::Refresh() {
  const auto tasks = ImmortalCelebrationData().DisplayTaskCfgList();
  m_comingRows.Show(*m_loopTaskItems, tasks, &ShowRow);
  ShowFinalReward(static_cast<uint32_t>(std::count_if(tasks.begin(), tasks.end(), [](const CelebrationTask& task) {
    return ImmortalCelebrationData().IsFinished(task);
  })));
}
void TaskLiftPage::ShowFinalReward(uint32_t finished) {
  const bool isThere = ImmortalCelebrationData().TaskCfg && ImmortalCelebrationData().TaskData &&
                       ImmortalCelebrationData().TaskCfg->FinTaskBootyAwardList->AwardItemCnt > 0;
  m_goFinal->SetActive(isThere);
  if (!isThere) return;
  const uint32_t needed = ImmortalCelebrationData().TaskCfg->FinTaskCnt;
  const bool isTaken = ImmortalCelebrationData().TaskData->IsAwardFinTask == 1;
  m_finRewardItem->InitItem(ImmortalCelebrationData().TaskCfg->FinTaskBootyAwardList->AwardItem[0]);
  m_textFinRewardProgress->SetText(Format("{0}/{1}", std::min(finished, needed), needed));
  m_sliderFinal->Max = static_cast<float>(std::max(needed, 1u));
  m_sliderFinal->SetValue(static_cast<float>(finished));
  m_goFinShine->SetActive(!isTaken);
  m_btnFinReward->SetActive(!isTaken && finished >= needed);
  m_goFinTaken->SetActive(isTaken);
}
