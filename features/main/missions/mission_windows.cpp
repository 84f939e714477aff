/*
 * Shows daily missions and achievements as two tabs of one window and sends the player's claims to
 * the server. At a refresh event a page reads MissionData() and fills its rows again; ShowMission
 * and ShowAchievement bring the two kinds of entry into the one form that ShowRow displays. A
 * claim changes nothing here: it only sends a request, and the page follows when the next refresh
 * event comes. AddMissionWindows must have run before the ShowMissionUI event can open the window.
 */
#include <algorithm>

#include "config/rows/achievement.h"
#include "config/rows/effect.h"
#include "config/rows/mission.h"
#include "features/main/missions/missions_ui.h"
#include "game/event/IMissionUI.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/missions/mission_data_mgr.h"
#include "proto/mission.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/coming_rows.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {

MissionNetMgr& Server() { return MissionNetMgr::Instance(); }

// Serves both kinds of entry, as both have these two fields.
template <class Entry>
ClaimData::State StateOf(const Entry& entry) {
  // Asked first, because a claimed entry may keep its CompleteTime. With CompleteTime 500,
  // HaveDrawn 0 gives CanClaim and HaveDrawn 1 gives Claimed.
  if (entry.HaveDrawn != 0) return ClaimData::Claimed;
  return entry.CompleteTime != 0 ? ClaimData::CanClaim : ClaimData::Open;
}

void ShowRow(ClaimRow& row, ClaimData data, int32_t now, uint32_t needed, uint32_t jumpId,
             std::function<void()> claim) {
  data.Reach(now, needed);
  row.OnClaim = Delegate<void()>::Fn(&row, std::move(claim));
  // Cleared first, so that a row shown again for an entry without a jump doesn't keep the way of
  // an earlier one.
  row.OnGo = {};
  if (jumpId != 0) {
    // The number is captured by value, since the tap comes long after ShowRow has returned.
    row.OnGo = Delegate<void()>::Fn(&row, [jumpId] {
      UISys::Mgr().CloseWindow("MissionUI");
      UIJumpMgr::Instance().JumpUI(jumpId);
    });
  }
  row.Show(data);
}

void ShowMission(ClaimRow& row, const Ref<net::CSDailyMissionEntry>& mission) {
  // The config is used unchecked below, so only missions that passed KnownMissions may come here.
  const auto config = MissionDataMgr::GetDailyMissionCfg(mission->MissionID);
  // A negative ProgressMax is raised to 0 before the cast; otherwise -1 would become 4294967295
  // and the mission could not be reached.
  ShowRow(
      row,
      {.Is = StateOf(*mission), .Title = config->MissionDesc, .RewardId = static_cast<int32_t>(config->RewardId)},
      mission->Progress, static_cast<uint32_t>(std::max(mission->ProgressMax, 0)), config->JumpID,
      [id = mission->MissionID] { Server().RequestDailyMissionAward(id); });
}

void ShowAchievement(ClaimRow& row, const Ref<MissionAchieveInfo>& info) {
  const ResDef::AchieveBaseConfig& config = *info->m_baseConfig;
  // The needed progress comes from the table here, while a daily mission brings its own from the
  // server.
  ShowRow(
      row,
      {.Is = StateOf(*info->AchieveEntry), .Title = config.Desc, .RewardId = static_cast<int32_t>(config.BootyID)},
      info->AchieveEntry->Progress, config.MaxProgress, config.JumpID,
      [id = config.ID] { Server().RequestDrawnAchieveAward(id); });
}

// Leaves out missions that these tables don't know: the server may have newer ones.
MissionDataMgr::Missions KnownMissions() {
  // A copy, so that MissionData keeps the full list.
  MissionDataMgr::Missions known = MissionData().GetDailyMissionList();
  std::erase_if(known, [](const auto& each) { return !MissionDataMgr::GetDailyMissionCfg(each->MissionID); });
  return known;
}

template <class Page>
void ShowClaimAll(Page& page, bool canClaim) {
  // Just one of the two buttons is active at a time; the gray one stands in when there is nothing
  // to claim.
  page.m_btnGetAll->SetActive(canClaim);
  page.m_btnGetAllGray->SetActive(!canClaim);
}
}  // namespace

// The page of the day: a list of missions, and above their claims a bar of boxes that open with
// the points earned.
struct MissionDailyPage : Bound<MissionDailyPage, MissionDailyPageView, ChildPageBase> {
  void BindMemberProperty() override {
    m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
    m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&MissionDailyPage::ClaimBox>(this);
    m_rows = CreateWidget<ClaimList>(m_scrollMissions->GetNode());
  }
  void RegisterEvent() override { AddUIEvent<&MissionDailyPage::Refresh>(IMissionUI_Event::RefreshDailyPage); }
  // Fills the page at once with the data at hand, without waiting for an event.
  void OnCreate() override { Refresh(); }
  void OnClickGetAllBtn() {
    // Asked again at the tap, so no request goes out when nothing can be claimed.
    if (MissionData().IsQuickGetDailyAward()) Server().RequestDailyAllAward();
  }

 private:
  void Refresh() {
    m_comeIn.Show(*m_rows, KnownMissions(), &ShowMission);
    auto points = static_cast<int32_t>(MissionData().DailyMissionActiveDegree());
    m_textActive->SetText(std::to_string(points));
    std::vector<BoxBar::Box> boxes;
    // The boxes keep the order of this list and none is left out, because ClaimBox uses the place
    // in the bar as an index into it.
    for (const auto& box : MissionData().GetDailyMissionActiveDegreeList()) {
      auto state = BoxBar::StateOf(box->CompleteTime != 0, box->HaveDrawn != 0);
      boxes.push_back({static_cast<int32_t>(box->ActiveDegree), state, box->BootyAwardList});
    }
    m_boxes->Show(points, std::move(boxes));
    ShowClaimAll(*this, MissionData().IsQuickGetDailyAward());
  }
  void ClaimBox(int32_t place) {
    // The server is told the points of the box, not its place: in a list of 20, 40 and 60 points,
    // place 1 asks for 40.
    Server().RequestDailyMissionActiveAward(
        MissionData().GetDailyMissionActiveDegreeList()[static_cast<size_t>(place)]->ActiveDegree);
  }
  Handle<BoxBar> m_boxes;
  Handle<ClaimList> m_rows;
  ComingRows m_comeIn{ResDef::AnimationHelperType::MissionDailyPage};
};

struct MissionAchievePage : Bound<MissionAchievePage, MissionAchievePageView, ChildPageBase> {
  void BindMemberProperty() override { m_rows = CreateWidget<ClaimList>(m_scrollMissions->GetNode()); }
  void RegisterEvent() override { AddUIEvent<&MissionAchievePage::Refresh>(IMissionUI_Event::RefreshAchievePage); }
  void OnCreate() override { Refresh(); }
  void OnClickGetAllBtn() { Server().RequestAchieveAllAward(); }

 private:
  void Refresh() {
    m_comeIn.Show(*m_rows, MissionData().GetShowAchieveList(false), &ShowAchievement);
    ShowClaimAll(*this, MissionData().IsQuickGetAchieveAward());
  }
  Handle<ClaimList> m_rows;
  ComingRows m_comeIn{ResDef::AnimationHelperType::MissionAchievePage};
};

struct MissionUI : Bound<MissionUI, MissionUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override {
    m_switchPageMgr = MakeRef<SwitchPageMgr>(m_tfTabs, m_tfPages, this);
    // The tab's number is the key of its page, and Init and RefreshRed use the same keys.
    m_switchPageMgr->BindChildPage<MissionDailyPage>(ToInt(MissionTabType::DailyMission), 20110001);
    m_switchPageMgr->BindChildPage<MissionAchievePage>(ToInt(MissionTabType::Achievement), 20110002);
    m_switchPageMgr->CreatTab<SwitchTabItem>(0, m_itemTab, false, false);
  }
  void RegisterEvent() override {
    // Either event renews the red points of both tabs, so the tab that isn't open stays right too.
    RefreshOn<&MissionUI::RefreshRed>(IMissionUI_Event::RefreshDailyPage, IMissionUI_Event::RefreshAchievePage);
  }
  void OnCreate() override {
    constexpr int32_t kOpenSound = 1000;
    UIButton::PlaySound(kOpenSound);
    Init(MissionTabType::DailyMission);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    // The first number is taken as the tab. An unknown one does no harm, as Init switches only to
    // pages that were bound.
    if (!numbers.empty()) Init(static_cast<MissionTabType>(numbers[0]));
  }
  void Init(MissionTabType tab) {
    if (m_switchPageMgr->ContainsChildPage(ToInt(tab))) m_switchPageMgr->SwichPage(ToInt(tab));
    RefreshRed();
  }

 private:
  void RefreshRed() {
    m_switchPageMgr->SetTabRedNode(ToInt(MissionTabType::DailyMission), MissionData().CheckDailyMissionRedPoint());
    m_switchPageMgr->SetTabRedNode(ToInt(MissionTabType::Achievement), MissionData().CheckAchieveRedPoint());
  }
  Ref<SwitchPageMgr> m_switchPageMgr;
};

// Lets other code open the window by an event alone, as the main button does, without knowing
// MissionUI.
struct MissionUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&MissionUIController::ShowMissionUI>(IMissionUI_Event::ShowMissionUI, this);
  }
  void ShowMissionUI(MissionTabType tab) {
    UISys::Mgr().ShowWindowAsync<MissionUI>([&](auto window) { window->Init(tab); });
  }
};

void AddMissionWindows() {
  RegisterWindows<MissionUI>();
  AddController<MissionUIController>();
}
