// The tasks that all members of a league have on a day.
#include <algorithm>

#include "config/rows/effect.h"
#include "config/rows/league.h"
#include "config/rows/reward.h"
#include "features/league/shops/discount_store.h"
#include "features/league/shops/league_shops_ui.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/player/items/item_helper.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "proto/item.h"
#include "proto/league.h"
#include "proto/league_member.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/coming_rows.h"
#include "ui/league/league_windows.h"
#include "ui/window/ui_sys.h"

using ResDef::LeagueTaskConfig;

static ClaimData::State StateOf(const LeagueTaskConfig& task) {
  const auto entry = LeagueData().GetTaskEntry(static_cast<int32_t>(task.TaskID));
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
      static_cast<int32_t>(
          LeagueTables().GetFuncParam(ResDef::LeagueParamType::LEAGUE_LEAGUE_MISSION_REWARD_ICON)),
      static_cast<int32_t>(task.Liveness));
  for (const auto& row : BootyConfigMgr::Instance().GetBootyConfigByBootyID(task.BootyID))
    ItemHelper::Add(*all, row->ItemType, row->ItemID, row->ItemCnt);
  return all;
}

struct LeagueMissionUI : Bound<LeagueMissionUI, LeagueMissionUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_rows = CreateWidget<ClaimList>(m_scrollRect->GetNode());
    m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
    m_boxes->OnClaim =
        Delegate<void(int32_t)>::Fn(this, [](int32_t) { LeagueNetMgr::Instance().LeagueTaskActiveAwardReq(); });
  }
  void RegisterEvent() override {
    AddUIEvent<&LeagueMissionUI::RefreshUI>(ILeagueUI_Event::OnLeagueRoleDataUpdate);
  }
  void OnCreate() override { RefreshUI(); }
  void OnClickGetAllBtn() {
    if (LeagueData().CheckHasTaskCanGet()) LeagueNetMgr::Instance().LeagueTaskAwardReq(0);
  }

 private:
  void RefreshUI() {
    RowList<LeagueTaskConfig> tasks = LeagueTables().GetLeagueTaskConfigs();
    std::ranges::stable_sort(tasks, {}, [](const auto& task) { return ClaimData::Place(StateOf(*task)); });
    m_comeIn.Show(*m_rows, std::move(tasks), [](ClaimRow& row, const auto& task) { ShowLeagueTask(row, *task); });
    ShowBoxes();
    const bool canClaim = LeagueData().CheckHasTaskCanGet();
    m_btnGetAll->SetActive(canClaim);
    m_btnNoGetAll->SetActive(!canClaim);
  }
  static void ShowLeagueTask(ClaimRow& row, const LeagueTaskConfig& task) {
    const auto id = static_cast<int32_t>(task.TaskID);
    row.OnClaim = Delegate<void()>::Fn(&row, [id] { LeagueNetMgr::Instance().LeagueTaskAwardReq(id); });
    row.OnGo = {};
    if (task.JumpID != 0) {
      row.OnGo = Delegate<void()>::Fn(&row, [way = task.JumpID] { Go(way); });
    }
    ClaimData data{.Is = StateOf(task), .Title = task.TaskDesc, .Rewards = RewardsOf(task)};
    const auto entry = LeagueData().GetTaskEntry(id);
    data.Reach(entry ? entry->Progress : 0, task.TotalProgress);
    row.Show(data);
  }
  // Closes the lobby, too: it would hide the page that the way leads to.
  static void Go(uint32_t way) {
    if (!UIJumpMgr::IsWayOpen(ItemTables().GetGetGoodsWayConfig(way))) return;
    UISys::Mgr().CloseAllTopWindow();
    UIJumpMgr::Instance().JumpUI(way);
  }
  void ShowBoxes() {
    m_textActiveNum->SetText(std::to_string(LeagueData().TaskActive()));
    std::vector<BoxBar::Box> boxes;
    for (const auto& row : LeagueTables().GetLeagueTaskRewardConfigs()) {
      const BoxBar::State state = BoxBar::StateOf(LeagueData().CheckTaskActiveCanGet(row->Liveness),
                                                  LeagueData().CheckTaskActiveHasGet(row->Liveness));
      boxes.push_back({.Needed = row->Liveness, .Is = state, .RewardId = row->RewardId});
    }
    m_boxes->Show(LeagueData().TaskActive(), std::move(boxes));
  }

  Handle<ClaimList> m_rows;
  Handle<BoxBar> m_boxes;
  ComingRows m_comeIn{ResDef::AnimationHelperType::LeagueMissionUI};
};

void InGame_league_shops() { RegisterLeagueWindows<LeagueMissionUI, LeagueDiscountStoreUI>(); }
