#include "features/battle/pause/reward_tasks.h"

#include <algorithm>

#include "battle/player/battle_player.h"
#include "client/battle/core/battle_core_sys.h"
#include "config/rows/reward_task.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/tables/battle_config_managers.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"

void BattleRewardTaskUIItem::Init(const BattleCore::BattleRewardTaskVisualData& data) {
  constexpr int32_t kPaid = 21180024, kPays = 21180025;
  const auto row = RewardTaskConfigMgr::Instance().GetRewardTaskConfig(data.m_taskID);
  const bool isDone = row && data.m_state == BattleCore::BattleRewardTaskState::Done;
  m_goDoneImg->SetActive(isDone);
  m_textName->SetText(row ? row->TaskName : "");
  m_textReward->SetText(row ? G::R(isDone ? kPaid : kPays, row->RewardDesc) : "");
  const bool isReached = data.iParam1 >= data.iParam2;
  const HouseColor& color = isReached ? House::Enough : House::Missing;
  const std::string progress = Colored(color.On(*m_textDesc), std::min(data.iParam1, data.iParam2));
  m_textDesc->SetText(row ? Format(row->TaskDesc, progress, data.iParam2) : "");
}

void BattleRewardTaskWidget::RegisterEvent() {
  using L = IBattleLogicEvent_Event;
  AddUIEvent<&BattleRewardTaskWidget::OnTasksChanged>(L::OnGenRewardTask);
  AddUIEvent<&BattleRewardTaskWidget::OnTasksChanged>(L::OnRewardTaskStateChg);
  // New plants, hybrids, stages and waves are what the tasks count.
  AddUIEvent<&BattleRewardTaskWidget::OnTasksChanged>(L::OnAwaitingItemChg);
  AddUIEvent<&BattleRewardTaskWidget::OnTasksChanged>(L::OnGameplayStart);
  AddUIEvent<&BattleRewardTaskWidget::OnTasksChanged>(L::OnVisualWaveChg);
}
void BattleRewardTaskWidget::OnClickCloseBtn() { GameEvent::Get<IBattleUI>().HideBattleRewardTaskWidget(); }
void BattleRewardTaskWidget::OnTasksChanged() {
  if (m_go->Active()) Refresh();
}

void BattleRewardTaskWidget::Refresh() {
  const BattleCore::BattlePlayer* player = OwnBattlePlayer();
  if (!player) return;
  const auto tasks = player->m_rewardTaskMgr->GetRewardTaskVisualItemList();
  ShowAll(m_itemList, tasks.Items(), m_tfSelfContent, m_itemTask, &BattleRewardTaskUIItem::Init);
}
