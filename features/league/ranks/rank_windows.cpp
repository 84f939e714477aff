/*
 * Declares the ranking pages and the windows that hold them as tabs. The pages differ in the
 * LeagueRanking they hand to LeagueRankPage, which does the asking and drawing. LeagueRankWindow
 * creates the tab manager, lets the derived window bind its pages by index through AddPages, and
 * then creates the tabs; OnAsked switches to the index the opener gave. The function at the end
 * registers the windows and a controller that opens LeagueRankUI on a UI event.
 */
#include "base/number.h"
#include "features/league/ranks/rank_page.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "proto/league_boss.h"
#include "proto/rank.h"
#include "ui/league/league_windows.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr int32_t kFight = ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_FIGHT);
constexpr int32_t kBossScore = ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE);
constexpr const char* kPoints = "trophy";
}  // namespace

struct LeagueFightRankPage : LeagueRankPage {
  LeagueFightRankPage() : LeagueRankPage({true, kFight, 21170024, "battle"}) {}
};
struct LeagueBossScoreRankPage : LeagueRankPage {
  // The last value sets HasRewards, which shows the reward button on this page.
  LeagueBossScoreRankPage() : LeagueRankPage({true, kBossScore, 21210135, "battle", true}) {}
};
struct LeagueBossMemberRankPage : LeagueRankPage {
  // With false the page sends the member request, so the id is a MemberRanking, not a
  // CSRankIDCommonList.
  LeagueBossMemberRankPage() : LeagueRankPage({false, kBossScoreOfMembers, 21210135, "battle"}) {}
};
struct LeagueSalaryRankPage : LeagueRankPage {
  LeagueSalaryRankPage() : LeagueRankPage({false, kHistory, 21170025, kPoints}) {}
};
struct LeagueSalaryMemberRankPage : LeagueRankPage {
  LeagueSalaryMemberRankPage() : LeagueRankPage({false, kContribution, 21170025, kPoints}) {}
};

// A window with several rankings as tabs; the first one is shown unless the opener names another.
struct LeagueRankWindow : Bound<LeagueRankWindow, LeagueRankWindowView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true, 0, true);
    m_switchPageMgr = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
    // The pages are bound after the manager exists, since AddPages uses it, and before CreatTab
    // makes the tabs.
    AddPages();
    m_switchPageMgr->CreatTab<SwitchTabItem>(0, m_itemTab, false, false);
  }
  void OnAsked(const std::vector<int32_t>& numbers) override {
    m_switchPageMgr->SwichPage(numbers.empty() ? 0 : numbers[0]);
  }

 protected:
  virtual void AddPages() = 0;
  Ref<SwitchPageMgr> m_switchPageMgr;
};
struct LeagueRankUI : LeagueRankWindow {
  void AddPages() override { m_switchPageMgr->BindChildPage<LeagueFightRankPage>(0, 21170022); }
};
// The whole leagues, or what they have earned together, and beside them the members.
struct LeagueAndMemberRanks : LeagueRankWindow {
  void BindMemberProperty() override {
    // Runs first: it creates the manager and the tabs 0 and 1 that the icons below are meant for.
    LeagueRankWindow::BindMemberProperty();
    m_switchPageMgr->SetTabIcon(0, "gh_icon_ghph2", "gh_icon_ghph1");
    m_switchPageMgr->SetTabIcon(1, "gh_icon_cyph2", "gh_icon_cyph1");
  }
};
struct LeagueBossRankUI : LeagueAndMemberRanks {
  void AddPages() override {
    m_switchPageMgr->BindChildPage<LeagueBossScoreRankPage>(0, 21210109);
    m_switchPageMgr->BindChildPage<LeagueBossMemberRankPage>(1, 21210110);
  }
};
struct LeagueSalaryRankUI : LeagueAndMemberRanks {
  void AddPages() override {
    m_switchPageMgr->BindChildPage<LeagueSalaryRankPage>(0, 21210154);
    m_switchPageMgr->BindChildPage<LeagueSalaryMemberRankPage>(1, 21210155);
  }
};

class LeagueRankController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&LeagueRankController::ShowLeagueRankUI>(ILeagueUI_Event::ShowLeagueRankUI, this);
  }

 private:
  // The ranking id in the event isn't used, as the window has a single page.
  void ShowLeagueRankUI(net::CSRankIDCommonList) { OpenFullWindow("LeagueRankUI"); }
};

void InGame_league_ranks() {
  RegisterWindows<LeagueRankUI>();
  RegisterLeagueWindows<LeagueBossRankUI, LeagueSalaryRankUI>();
  AddController<LeagueRankController>();
}
