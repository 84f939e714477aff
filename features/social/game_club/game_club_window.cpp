// The club that the game has inside a host app. Its other pages have no content yet, so their functions stay
// closed.
#include "core/package/mini_game_lib.h"
#include "core/package/mini_game_share.h"
#include "features/social/game_club/game_club_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/func_open/func_open_mgr.h"
#include "game/red_point/red_points.h"
#include "game/share/game_club_data_mgr.h"
#include "game/text/tips.h"
#include "proto/share_host.h"
#include "ui/claim/claim_row.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/tabs/switch_tab_item.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_window.h"
#include "ui/window/window_classes.h"

using ResDef::FuncType;
using ClubTask = GameClubDataMgr::Task;

namespace {
constexpr auto kLifePage = FuncType::FUNC_TYPE_WX_GAME_CLUB_XRK;
constexpr auto kTaskPage = FuncType::FUNC_TYPE_WX_GAME_CLUB_RW;

GameClubDataMgr& Club() { return GameClubDataMgr::Instance(); }
bool IsOpen(FuncType page) { return FuncOpenMgr::Instance().CheckFuncOpen(page); }

// Leads the player into the club, or first through what the host and he himself must allow.
void Join(const ClubTask& task) {
  constexpr int32_t kTooOld = 21007022, kRefusedSetting = 21007023, kRefusedAgreement = 21007024;
  if (!task) return;
  if (!GameClubDataMgr::CheckKZPSDKVersion()) return ShowTip(kTooOld);
  if (!Club().AuthorizeState()) {
    return Club().Authorize([](GameClubDataMgr::Refusal why) {
      ShowTip(why == GameClubDataMgr::Refusal::Agreement ? kRefusedAgreement : kRefusedSetting);
    });
  }
  GameClubDataMgr::DoWXOpenPage(task->JumpLink);
}

void Claim(const ClubTask& task) { GameClubNetMgr::Instance().WXGameClubTaskAwardReq(task->TaskID); }

void ShowTask(ClaimRow& row, const ClubTask& task) {
  const GameClubDataMgr::Progress mine = Club().GetGameClubTaskDataById(task->TaskID);
  const uint32_t progress = mine ? mine->Progress : 0;
  ClaimData data{.Is = Club().IsReceived(task)      ? ClaimData::Claimed
                       : progress >= task->Progress ? ClaimData::CanClaim
                                                    : ClaimData::Open,
                 .Title = task->TaskDesc,
                 .Rewards = task->BootyAwardList};
  data.Reach(progress, task->Progress);
  row.OnClaim = Delegate<void()>::Fn(&row, [task] { Claim(task); });
  row.OnGo = Delegate<void()>::Fn(&row, [task] { Join(task); });
  row.Show(data);
}
}  // namespace

struct WXGameClubUI : Bound<WXGameClubUI, WXGameClubUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override { AddUIEvent<&WXGameClubUI::RefreshTasks>(IWelfareUI_Event::UpdateGameClubData); }
  void OnCreate() override {
    MiniGameHostEvents::OnShow.Add<&WXGameClubUI::OnHostShow>(this);
    MakeTabs();
    Refresh();
    Club().DownloadKZPGameClubData(true);
  }
  void OnDestroy() override { MiniGameHostEvents::OnShow.Remove<&WXGameClubUI::OnHostShow>(this); }
  void OnAsked(const std::vector<int32_t>&) override { Refresh(); }

  void OnClickJoinBtn() { Join(Club().GetCfgTask()); }
  void OnClickXrkRewardBtn() {
    if (const ClubTask task = Club().GetLiftTask()) Claim(task);
  }

 private:
  // The host shows the game again: the player may have allowed the club in the host's settings meanwhile.
  void OnHostShow() { Club().DownloadKZPGameClubData(false); }

  void MakeTabs() {
    constexpr int32_t kSunflowers = 21960021, kTasks = 21960022;
    for (FuncType page : {kLifePage, kTaskPage}) {
      if (IsOpen(page)) m_pages.push_back(page);
    }
    ShowAll(m_tabs, m_pages, m_tfTabs, Handle<Node>(m_itemTab), [&](SwitchTabItem& tab, auto& page) {
      tab.UpdateTabName(G::R(page == kLifePage ? kSunflowers : kTasks), false);
      tab.BindClickEvent<&WXGameClubUI::OnClickTab>(this, page);
    });
  }
  void Refresh() {
    ShowPage(m_pages.empty() ? kTaskPage : m_pages[0]);
    RefreshTasks();
  }
  void OnClickTab(Handle<SwitchTabItem> tab) { ShowPage(tab->EventParam1<FuncType>()); }
  void ShowPage(FuncType page) {
    m_goXrk->SetActive(page == kLifePage);
    m_scrollRw->GetNode()->SetActive(page == kTaskPage);
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetState(m_pages[i] == page);
  }

  void RefreshTasks() {
    RefreshXrk();
    const List<ClubTask> tasks = Club().GetGameClubTaskCfgSortLstNoLifeTask();
    ShowAll(m_rwRaceItemList, tasks, m_tfTasks, m_itemTask, [&](auto& row, auto& task) { ShowTask(row, task); });
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetRedNote(IsRed(m_pages[i]));
  }
  // Shows a reward, which can be tapped itself when it is due.
  void RefreshXrk() {
    const ClubTask task = Club().GetLiftTask();
    if (!task) return;
    const bool isDue = Club().CanClaim(task);
    m_textXrkTip->SetText(task->TaskDesc);
    UISpriteHelper::SetGray(m_btnXrkReward->GetNode(), !isDue);
    ShowRewards(*this, m_xrkRewardList, *task->BootyAwardList, m_tfXrkRewards, m_itemReward);
    for (Handle<RewardItem> reward : m_xrkRewardList) {
      reward->ShowFinishIcon(Club().IsReceived(task));
      reward->ShowRedPoint(isDue);
      if (isDue)
        reward->BindClickEvent(RewardItem::Click::Fn(this, [task](const Handle<RewardItem>&) { Claim(task); }));
    }
  }

  List<FuncType> m_pages;  // the pages that are open
  std::vector<Handle<SwitchTabItem>> m_tabs;
  std::vector<Handle<RewardItem>> m_xrkRewardList;
  std::vector<Handle<ClaimRow>> m_rwRaceItemList;
};

void InGame_game_club() {
  RegisterWindows<WXGameClubUI>();
  const auto changed = IWelfareUI_Event::UpdateGameClubData;
  AddRedPoint(
      kLifePage, [] { return IsOpen(kLifePage) && Club().CheckHaveLifeTaskRedPoint(); }, changed);
  // When no page is open the tasks are shown, so they alone light the red point.
  AddRedPoint(
      kTaskPage, [] { return (IsOpen(kTaskPage) || !IsOpen(kLifePage)) && Club().CheckHaveTaskIsComplete(); },
      changed);
  AddRedPoint(
      FuncType::FUNC_TYPE_WX_GAME_CLUB, [] { return IsRed(kLifePage) || IsRed(kTaskPage); }, changed);
  AddMainButton(
      FuncType::FUNC_TYPE_WX_GAME_CLUB, {MainButtonPlace::TopRight, 30},
      {.Click = [] { OpenWindow("WXGameClubUI"); },
       .IsShown =
           [] {
             return MiniGameLib::IsMiniGame() && !MiniGameLib::IsDyGame() && !MiniGameLib::IsHWGame() &&
                    ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_KZP_GAME_CIRCLE);
           }},
      changed);
}
