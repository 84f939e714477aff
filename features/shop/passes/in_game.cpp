// The two windows with passes, the tasks of the team pass, and the ways that lead there.
#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "features/shop/passes/pass_page.h"
#include "features/shop/passes/pass_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ITeamUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/passes/team_zhan_ling_helper.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/battle_pass.h"
#include "proto/god_gift.h"
#include "ui/claim/claim_row.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::AnimationHelperType;
using ResDef::FuncType;
using Helper = TeamZhanLingHelper;

namespace {
constexpr auto kBeasts = ActivityType::ACTIVITY_TYPE_SHENGWU_ZHAN_LING_ACT;
constexpr auto kTeamTasks = ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT;

// How much score the player may gain until the limit begins anew. None: there is no limit at his level.
Ptr<const ResDef::CurrencyLimit> ScoreLimit() {
  return PlayerExpConfigMgr::Instance().GetCurrencyLimit(ResDef::CurrencyType::CURRENCY_EXTRA_TEAMWORK_ZHANLING);
}
std::string ScoreLimitText() {
  constexpr int32_t kGainedOf = 21001355;
  const auto limit = ScoreLimit();
  if (!limit) return "";
  return G::R(kGainedOf, CurPlayer()->GetCurDayAddMoneyVal(ResDef::CurrencyType::CURRENCY_EXTRA_TEAMWORK_ZHANLING),
              limit->Num);
}
}  // namespace

// --- pages

struct TiLiZhanLingPage : PassPage {
  TiLiZhanLingPage()
      : PassPage({.Activity = kStaminaPass,
                  .TimeText = 21001324,
                  .OwnedText = 21001323,
                  .Rows = AnimationHelperType::TiLiZhanLingUIBase}) {}
};
struct ShengWuZhanLingPage : PassPage {
  ShengWuZhanLingPage() : PassPage({.Activity = kBeasts, .TimeText = 21109001}) {}
};

struct TeamZhanLingMainUI : Bound<TeamZhanLingMainUI, TeamZhanLingMainUIView, PassPage> {
  TeamZhanLingMainUI()
      : Bound(PassStyle{.Activity = kTeamPass,
                        .TimeText = 21001354,
                        .SellsHere = false,
                        .Leads = PassListLeads::Nowhere,
                        .LastRows = 5,
                        .Rows = AnimationHelperType::TeamZhanLingMainUI}) {}
  void RegisterEvent() override {
    PassPage::RegisterEvent();
    AddUIEvent<&TeamZhanLingMainUI::ShowTasks>(IUpPoolUI_Event::UpdateUpToParTaskData);
  }
  void OnCreate() override {
    PassPage::OnCreate();
    ShowTasks();
  }
  void Refresh() override {
    PassPage::Refresh();
    m_textWeeklyExpLimit->SetText(ScoreLimitText());
  }
  void OnClickWeekTaskBtn() { GameEvent::Get<ITeamUI>().OpenTeamZhanLingTaskUI(); }

 private:
  void ShowTasks() { m_tfWeekTaskRedPoint->SetActive(Helper::HasTaskRedPoint()); }
};

// --- the windows with tabs

struct ZhanLingMainUI : Bound<ZhanLingMainUI, ZhanLingMainUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  virtual PassWindow Kind() const { return PassWindow::Usual; }
  void RegisterEvent() override {
    AddUIEvent<&ZhanLingMainUI::RefreshRed>(IWelfareUI_Event::UpdateTiLiZhanLingData);
    AddUIEvent<&ZhanLingMainUI::RefreshRed>(IUpPoolUI_Event::UpdateUpToParTaskData);
  }
  void OnCreate() override {
    m_tabs = MakeRef<ActivityTabs>(m_tfTabs, m_tfPages, this);
    m_tabs->Make(PassTabs(Kind()), m_itemTab);
    m_tabs->ShowPage(0);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    if (!numbers.empty()) m_tabs->ShowPage(numbers[0]);
  }

 private:
  void RefreshRed() { m_tabs->RefreshRed(); }
  Ref<ActivityTabs> m_tabs;
};
struct TeamElementZhanLingMainUI : ZhanLingMainUI {
  bool PopsIn() override { return false; }
  PassWindow Kind() const override { return PassWindow::Team; }
};

// --- the tasks that raise the team pass

struct TeamZhanLingTaskUI : Bound<TeamZhanLingTaskUI, TeamZhanLingTaskUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override { m_rows = CreateWidget<ClaimList>(m_scrollTaskList->GetNode()); }
  void RegisterEvent() override {
    AddUIEvent<&TeamZhanLingTaskUI::Refresh>(IUpPoolUI_Event::UpdateUpToParTaskData);
    AddUIEvent<&TeamZhanLingTaskUI::Refresh>(IWelfareUI_Event::UpdateTiLiZhanLingData);
  }
  void OnCreate() override { Refresh(); }
  void OnClickBuyExcBtn() { GameEvent::Get<ITeamUI>().OpenTeamZhanLingBuyLevelUI(); }
  void OnClickAllGetBtn() {
    UpPoolNetMgr::Instance().SendTaskStandardAllAwardReq(kTeamTasks);
    Close();
  }

 private:
  using Task = UpPoolDataMgr::Task;
  void Refresh();
  void ShowHead();
  static void ShowRow(ClaimRow& row, const Task& task);

  Handle<ClaimList> m_rows;
};

void TeamZhanLingTaskUI::Refresh() {
  constexpr uint32_t kEachWeek = 2;
  constexpr int32_t kTasksOfWeek = 21010000, kTasks = 21010001;
  const UpPoolDataMgr& data = UpPoolData();
  List<Task> tasks = data.GetTaskStandardCfgsByType(kTeamTasks);
  const auto place = [&](const Task& task) {
    const auto state = data.GetTaskStandardData(kTeamTasks, task->TaskID);
    return ClaimData::Place(state ? TaskData(*task, state).Is
                                  : ClaimData::Claimed);  // unknown ones come last, too
  };
  std::stable_sort(tasks.begin(), tasks.end(), [&](const Task& a, const Task& b) { return place(a) < place(b); });
  const bool isWeekly =
      std::any_of(tasks.begin(), tasks.end(), [](const Task& task) { return task->TaskFlashType == kEachWeek; });
  m_textTitle->SetText(G::R(isWeekly ? kTasksOfWeek : kTasks));
  m_rows->ShowAll(std::move(tasks), &TeamZhanLingTaskUI::ShowRow);
  ShowHead();
}
void TeamZhanLingTaskUI::ShowRow(ClaimRow& row, const Task& task) {
  row.OnClaim = Delegate<void()>::Fn(
      &row, [id = task->TaskID] { UpPoolNetMgr::Instance().SendTaskStandardAwardReq(kTeamTasks, id); });
  row.OnGo = Delegate<void()>::Fn(&row, [way = task->TaskJump] {
    UISys::Mgr().CloseWindow("TeamZhanLingTaskUI");
    UIJumpMgr::Instance().JumpUI(way);
    UISys::Mgr().CloseWindow("TeamElementZhanLingMainUI");
  });
  ShowTask(row, *task, UpPoolData().GetTaskStandardData(kTeamTasks, task->TaskID));
}
void TeamZhanLingTaskUI::ShowHead() {
  const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(kTeamPass);
  if (!pass || !pass->ZhanLingData()) return;
  ShowPassLevel(pass, m_imgLevelBg, m_textLevel);
  ShowPassScore(pass, m_sliderExc, m_textExc);
  constexpr int32_t kWeekly = 21010002, kDaily = 21010003;
  constexpr uint8_t kEachWeek = 2;
  const auto limit = ScoreLimit();
  m_textExcLimit->SetText(ScoreLimitText());
  m_textResetTime->SetText(limit ? G::R(limit->RefreshType == kEachWeek ? kWeekly : kDaily) : "");
}

// --- who asks for them

struct PassUIController : IUiController {
  void RegUIMessage() override {
    GameEvent::AddListener<&PassUIController::ShowTeamPass>(ITeamUI_Event::OpenTeamZhanLingMainUI, this);
    GameEvent::AddListener<&PassUIController::OfferTeamPass>(ITeamUI_Event::OpenTeamZhanLingBuyUI, this);
    GameEvent::AddListener<&PassUIController::OfferTeamLevels>(ITeamUI_Event::OpenTeamZhanLingBuyLevelUI, this);
    GameEvent::AddListener<&PassUIController::ShowStaminaPass>(IWelfareUI_Event::ShowTiLiZhanLingUI, this);
    GameEvent::AddListener<&PassUIController::ShowTeamTasks>(ITeamUI_Event::OpenTeamZhanLingTaskUI, this);
  }
  void ShowTeamPass(TeamElementZhanLingType page) {
    UISys::Mgr().ShowWindowAsync<TeamElementZhanLingMainUI>(
        [&](auto window) { window->OnAsked({static_cast<int32_t>(page)}); });
  }
  void ShowStaminaPass() {
    UISys::Mgr().ShowWindowAsync<ZhanLingMainUI>(
        [](auto window) { window->OnAsked({static_cast<int32_t>(ZhanLingPageType::MXZN)}); });
  }
  void OfferTeamPass() { OfferPass(kTeamPass); }
  void OfferTeamLevels() { OfferPassLevels(kTeamPass); }
  void ShowTeamTasks() { UISys::Mgr().ShowWindowAsync<TeamZhanLingTaskUI>(); }
};

// Whether the pass has a tab now. Over the window of duels only the pass of duels is shown.
template <FuncType function, ActivityType activity>
static bool IsShownHere() {
  return IsOffered(function, activity) && !UISys::Mgr().GetUIWindowByType("PvpDuelMainUI");
}

void InGame_passes() {
  AddPassTab(PassWindow::Usual, {.Page = static_cast<int32_t>(ZhanLingPageType::MXZN),
                                 .Function = FuncType::FUNC_TYPE_ZL_MXZN,
                                 .Activity = kStaminaPass,
                                 .Bind = &BindPage<TiLiZhanLingPage>,
                                 .IsThere = &IsShownHere<FuncType::FUNC_TYPE_ZL_MXZN, kStaminaPass>,
                                 .IsRed = [] { return PassRed(kStaminaPass); }});
  AddPassTab(PassWindow::Usual, {.Page = static_cast<int32_t>(ZhanLingPageType::SWZN),
                                 .Function = FuncType::FUNC_TYPE_SHENGWU_ZHANLING,
                                 .Activity = kBeasts,
                                 .Bind = &BindPage<ShengWuZhanLingPage>,
                                 .IsThere = &IsShownHere<FuncType::FUNC_TYPE_SHENGWU_ZHANLING, kBeasts>,
                                 .IsRed = [] { return PassRed(kBeasts); }});
  AddPassTab(PassWindow::Team, {.Page = static_cast<int32_t>(TeamElementZhanLingType::TeamPage),
                                .Function = FuncType::FUNC_TYPE_TEAM_ZHANLING,
                                .Activity = kTeamPass,
                                .Bind = &BindPage<TeamZhanLingMainUI>,
                                .IsRed = [] { return Helper::HasRedPoint() || Helper::HasTaskRedPoint(); },
                                .HasLockIcon = true});

  RegisterWindows<ZhanLingMainUI, TeamElementZhanLingMainUI, ZhanLingBuyUI, TeamZhanLingBuyUI,
                  TeamZhanLingBuyLevelUI, TeamZhanLingTaskUI>();
  AddController<PassUIController>();

  constexpr int32_t kOpenSound = 5;
  AddMainButton(FuncType::FUNC_TYPE_PASS_PHYSICAL, {MainButtonPlace::MiddleRight, 80},
                {.Click = [] { UISys::Mgr().ShowWindowAsync<ZhanLingMainUI>(); },
                 .IsShown = [] { return IsOffered(FuncType::FUNC_TYPE_ZL_MXZN, kStaminaPass); },
                 .Sound = kOpenSound});
  AddRedPoint(
      FuncType::FUNC_TYPE_PASS_PHYSICAL, [] { return IsPassWindowRed(PassWindow::Usual); },
      IWelfareUI_Event::UpdateTiLiZhanLingData);
  AddRedPoint(
      FuncType::FUNC_TYPE_SHENGWU_ZHANLING, [] { return PassRed(kBeasts); },
      IWelfareUI_Event::UpdateTiLiZhanLingData);
  AddMainButton(
      FuncType::FUNC_TYPE_TEAM_ZHANLING, {MainButtonPlace::MiddleRight, 110},
      {.Click = [] { GameEvent::Get<ITeamUI>().OpenTeamZhanLingMainUI(TeamElementZhanLingType::TeamPage); },
       .IsShown =
           [] {
             const auto& tabs = PassTabs(PassWindow::Team);
             return std::any_of(tabs.begin(), tabs.end(),
                                [](auto& tab) { return IsOffered(tab.Function, tab.Activity); });
           }});
  AddRedPoint(
      FuncType::FUNC_TYPE_TEAM_ZHANLING, [] { return IsPassWindowRed(PassWindow::Team); },
      IWelfareUI_Event::UpdateTiLiZhanLingData, IUpPoolUI_Event::UpdateUpToParTaskData);
}
