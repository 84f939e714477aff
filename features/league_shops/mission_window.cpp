// The tasks that all members of a league have on a day.
#include <algorithm>

#include "config/rows/effect.h"
#include "config/rows/league.h"
#include "config/rows/reward.h"
#include "features/league_shops/discount_store.h"
#include "features/league_shops/league_shops_ui.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "proto/item.h"
#include "proto/league.h"
#include "proto/league_member.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/claim_row.h"
#include "ui/look/animation_helper.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::LeagueTaskConfig;

static LeagueConfigMgr& Tables() { return LeagueConfigMgr::Instance(); }
static LeagueDataMgr& Mine() { return LeagueDataMgr::Instance(); }

static ClaimData::State StateOf(const LeagueTaskConfig& task) {
  const auto entry = Mine().GetTaskEntry(static_cast<int32_t>(task.TaskID));
  if (!entry) return ClaimData::Open;
  if (entry->IsGetAward != 0) return ClaimData::Claimed;
  return entry->CompleteTime > 0 ? ClaimData::CanClaim : ClaimData::Open;
}
// The points that fill the bar come first.
static Ref<net::CSBootyAwardList> RewardsOf(const LeagueTaskConfig& task) {
  constexpr int32_t kGoods = 1;
  auto all = MakeRef<net::CSBootyAwardList>();
  const auto add = [&](int32_t type, int32_t id, int32_t count) {
    const auto item = all->AwardItem[static_cast<size_t>(all->AwardItemCnt++)];
    item->AwardItemType = type;
    item->AwardItemID = id;
    item->AwardItemCnt = count;
  };
  add(kGoods,
      static_cast<int32_t>(Tables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_LEAGUE_MISSION_REWARD_ICON)),
      static_cast<int32_t>(task.Liveness));
  for (const auto& row : BootyConfigMgr::Instance().GetBootyConfigByBootyID(task.BootyID))
    add(row->ItemType, row->ItemID, row->ItemCnt);
  return all;
}

struct LeagueMissionUI : Bound<LeagueMissionUI, LeagueMissionUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_rows = CreateWidget<UILoopListViewWidget<ClaimRow>>(m_scrollRect->GetNode());
    m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
    m_boxes->OnClaim =
        Delegate<void(int32_t)>::Fn(this, [](int32_t) { LeagueNetMgr::Instance().LeagueTaskActiveAwardReq(); });
  }
  void RegisterEvent() override { AddUIEvent<&LeagueMissionUI::OnRole>(ILeagueUI_Event::OnLeagueRoleDataUpdate); }
  void OnCreate() override {
    RefreshUI();
    m_isFirst = false;
  }
  void OnClickGetAllBtn() {
    if (Mine().CheckHasTaskCanGet()) LeagueNetMgr::Instance().LeagueTaskAwardReq(0);
  }
  void OnClickCloseBtn() { Close(); }

 private:
  void OnRole() { Mine().HaveOwnLeagueData() ? RefreshUI() : Close(); }
  void RefreshUI() {
    RowList<LeagueTaskConfig> tasks = Tables().GetLeagueTaskConfigs();
    std::ranges::stable_sort(tasks, {}, [](const auto& task) { return ClaimData::Place(StateOf(*task)); });
    m_rows->ShowAll(std::move(tasks), [this](ClaimRow& row, const auto& task) { ShowTask(row, *task); });
    ShowBoxes();
    const bool canClaim = Mine().CheckHasTaskCanGet();
    m_btnGetAll->SetActive(canClaim);
    m_btnNoGetAll->SetActive(!canClaim);
  }
  void ShowTask(ClaimRow& row, const LeagueTaskConfig& task) {
    if (m_isFirst)
      m_animationHelper.FadeAndScaleAnimation(ResDef::AnimationHelperType::LeagueMissionUI, row.m_go, m_shown++);
    const int32_t id = static_cast<int32_t>(task.TaskID);
    const auto entry = Mine().GetTaskEntry(id);
    const int32_t needed = std::max(static_cast<int32_t>(task.TotalProgress), 1);
    const int32_t now = std::min(entry ? entry->Progress : 0, needed);
    row.OnClaim = Delegate<void()>::Fn(&row, [id] { LeagueNetMgr::Instance().LeagueTaskAwardReq(id); });
    row.OnGo = {};
    if (task.JumpID != 0) {
      row.OnGo = Delegate<void()>::Fn(&row, [jump = task.JumpID] {
        UISys::Mgr().CloseWindow<LeagueMissionUI>();
        UIJumpMgr::Instance().JumpUI(jump);
      });
    }
    row.Show({.Is = StateOf(task),
              .Title = task.TaskDesc,
              .Progress = Format("{0}/{1}", now, needed),
              .Now = static_cast<float>(now),
              .Needed = static_cast<float>(needed),
              .Rewards = RewardsOf(task)});
  }
  void ShowBoxes() {
    m_textActiveNum->SetText(std::to_string(Mine().TaskActive()));
    std::vector<BoxBar::Box> boxes;
    for (const auto& row : Tables().GetLeagueTaskRewardConfigs()) {
      const BoxBar::State state = Mine().CheckTaskActiveHasGet(row->Liveness)   ? BoxBar::Claimed
                                  : Mine().CheckTaskActiveCanGet(row->Liveness) ? BoxBar::CanClaim
                                                                                : BoxBar::Ahead;
      boxes.push_back({.Needed = row->Liveness, .Is = state, .RewardId = row->RewardId});
    }
    m_boxes->Show(Mine().TaskActive(), std::move(boxes));
  }

  Handle<UILoopListViewWidget<ClaimRow>> m_rows;
  Handle<BoxBar> m_boxes;
  AnimationHelper m_animationHelper;
  int32_t m_shown = 0;
  bool m_isFirst = true;  // its rows come in one after another
};

void InGame_league_shops() { RegisterWindows<LeagueMissionUI, LeagueDiscountStoreUI>(); }
