// The boss, what all have scored against him, and the way into the fight.
#include "client/battle/control/battle_net_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "config/rows/league.h"
#include "features/challenges/grid_line_up/grid_embattle_widget.h"
#include "features/league/boss/league_boss_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/game_event.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/tables/league_config_mgr.h"
#include "game/team/team_sys.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/game_play_notify.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/claim/activity_tasks.h"
#include "ui/claim/box_bar.h"
#include "ui/league/league_windows.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/model/show_figure.h"
#include "ui/player_head/player_head_item.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_LEAGUE_BOSS;
// The value is handed to LeagueBossRankUI as its page, so the order here must match the pages
// there.
enum RankPage : int32_t { kLeagues, kMembers };

void ShowRanks(RankPage page) { OpenFullWindow("LeagueBossRankUI", {page}); }
// Places count from 1; 0 or less stands for unranked and gives a text instead of a number.
std::string PlaceText(int32_t place) { return place > 0 ? std::to_string(place) : G::R(21210113); }
}  // namespace

// A member who has scored.
struct LeagueBossHeadItem
    : Bound<LeagueBossHeadItem, LeagueBossHeadItemView, UILoopItemWidget<LeagueBossHeadItem>> {
  void BindMemberProperty() override { m_playerHeadItem = CreateWidgetByType<PlayerHeadItem>(m_tfHeadRoot); }
  // Place and member travel as one value because the list hands InitData a single argument for
  // each row.
  struct Place {
    int32_t Number;
    Ref<net::CSLeagueMemBerRankListEntry> Member;
  };
  void InitData(const Place& shown) {
    const auto& [place, member] = shown;
    m_playerHeadItem->SetValue(member->RoleBaseData, false);
    // Only the first three places have a picture. The image is switched both ways, since the row
    // may have shown another place before.
    m_imgRankInfo->SetActive(place <= 3);
    if (place <= 3) UISpriteHelper::SetSprite(m_imgRankInfo, UICommonCfg::GetRankIcon(place));
    m_textName->SetText(member->RoleBaseData->RoleName);
  }
  void OnClickRankBtn() { ShowRanks(kMembers); }

 private:
  Handle<PlayerHeadItem> m_playerHeadItem;
};

struct LeagueBossLogItem : Bound<LeagueBossLogItem, LeagueBossLogItemView, UILoopItemWidget<LeagueBossLogItem>> {
  void InitData(const Ref<net::LeagueBossLogEntry>& entry) {
    // The entry's time is UTC and has to become the server's local time before hours and minutes
    // are taken from it.
    m_textTime->SetText(
        TimeUtil::GetFormatTime(TimeUtil::UTCToSvrLocalSec(entry->Time), FormatTimeType::HourMinType, " : "));
    // The entry brings its own format string, which is filled with name, stage and score in this
    // order.
    m_textRecord->SetText(Format(entry->Chat, entry->RoleName, entry->Stage, entry->Score));
  }
};

// Draws the boss, the countdowns, the log, the boxes and the ranks. What it shows of the boss, the
// log and the total score is read from LeagueData() at each redraw, so the events need only
// trigger one; the ranks are different, as their handlers take them from the reply itself. The
// window keeps no copy of the data that could grow old.
struct LeagueBossUI : Bound<LeagueBossUI, LeagueBossUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true, 0, true);
    m_heads = CreateWidget<UILoopListViewWidget<LeagueBossHeadItem>>(m_scrollX->GetNode());
    m_log = CreateWidget<UILoopListViewWidget<LeagueBossLogItem>>(m_scrollViewLog->GetNode());
    m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
    // The place is an index into the config rows, which ShowScore walks in the same order when it
    // builds the boxes. The server is asked by the score the box needs, not by the index.
    m_boxes->OnClaim = Delegate<void(int32_t)>::Fn(this, [](int32_t place) {
      const auto& box = *LeagueTables().GetLeagueBossBoxConfig()[static_cast<size_t>(place)];
      LeagueNetMgr::Instance().LeagueBossGetBoxRewardReq(static_cast<int32_t>(box.Score));
    });
  }
  // Only a change of the boss goes to OnBoss, which asks the server for the ranks again. The other
  // league events lead to RefreshUI, a plain redraw, so that they cause no further requests.
  void RegisterEvent() override {
    using L = ILeagueUI_Event;
    AddUIEvent<&LeagueBossUI::RefreshRankInfo>(L::LeagueShowRankUI);
    AddUIEvent<&LeagueBossUI::RefreshMemberRankInfo>(L::LeagueLeagueRankChange);
    AddUIEvent<&LeagueBossUI::OnBoss>(L::LeagueBossDataChange);
    AddUIEvent<&LeagueBossUI::RefreshUI>(L::NotifyLeagueData);
    AddUIEvent<&LeagueBossUI::RefreshUI>(L::LeagueLeagueGlobaBossChange);
    AddUIEvent<&LeagueBossUI::RefreshUI>(L::NotifyLeagueLogData);
    AddUIEvent<&LeagueBossUI::RefreshTask>(IUpPoolUI_Event::UpdateUpToParTaskData);
    AddUIEvent<&LeagueBossUI::ShowTime>(ICommUI_Event::OnActivityOpenChg);
    AddUIEvent<&LeagueBossUI::OnLineUp>(IPlantUI_Event::RefreshGridFightPlan);
  }
  void OnCreate() override { OnBoss(); }

  void OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21210112)); }
  void OnClickRankBtn() { ShowRanks(kLeagues); }
  void OnClickJumpRank1Btn() { ShowRanks(kLeagues); }
  void OnClickJumpRank2Btn() { ShowRanks(kMembers); }
  void OnClickJumpRank3Btn() { ShowRanks(kMembers); }
  void OnClickMissonBtn() {
    if (!ActivityDataMgr::Instance().IsActivtyOpen(kActivity)) return ShowTip(21210150);
    OpenWindow("LeagueBossMissionUI");
  }
  void OnClickChallengeBtn() {
    // When this returns true the tap ends here: neither the time is checked nor the line-up
    // opened.
    if (Team().TryQuitTeamState()) return;
    if (!LeagueData().CurTimeCanChallengeLeagueBoss()) return ShowTip(21220004);
    // Raised as an event, which LeagueBossController below passes on with the plan.
    GameEvent::Get<ILeagueUI>().ShowLeagueBossEmbattleUI(LeagueData().FightPlanData);
  }

 private:
  static constexpr int32_t kBossScore = 2;  // LEAGUE_MEMBER_RANK_TYPE

  // The next boss may come while the player looks: nobody is ranked for him yet. Mostly he has only opened a box,
  // so he needn't wait for the ranks.
  void OnBoss() {
    // The answers come back through RefreshRankInfo and RefreshMemberRankInfo, which compare them
    // with the rank id and type asked for here and ignore others.
    LeagueNetMgr::Instance().GetLeagueRankReq(ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE), true);
    LeagueNetMgr::Instance().LeagueSalaryRankReq(kBossScore, true);
    RefreshUI();
  }
  void RefreshUI() {
    ShowTime();
    ShowBoss();
    ShowLog();
    ShowScore();
    RefreshTask();
    m_tfChangeRed->SetActive(LeagueData().CanStartBattle());
  }
  // A new line-up can change whether a battle may start, so only this mark is redrawn and not the
  // whole window.
  void OnLineUp() { m_tfChangeRed->SetActive(LeagueData().CanStartBattle()); }
  // While the activity is open the challenge button shows, otherwise the settlement takes its
  // place. Both countdowns are set either way and run to the boss's NextChapterTime, or get 0 as
  // long as no boss is known.
  void ShowTime() {
    const bool isOpen = ActivityDataMgr::Instance().IsActivtyOpen(kActivity);
    m_btnChallenge->SetActive(isOpen);
    m_goSettlement->SetActive(!isOpen);
    const auto& boss = LeagueData().LeagueBossData();
    const uint32_t until = boss ? static_cast<uint32_t>(boss->NextChapterTime) : 0;
    Countdown::Show(m_textTime, until, [](int32_t left) {
      // Below 1 there is no time left to format, so a fixed text takes over.
      return left < 1 ? G::R(21210151)
                      : G::R(21210115, TimeUtil::GetFormatTime(left, FormatTimeType::DayHourMinSecType, " : "));
    });
    Countdown::Show(m_textSettlement, until, [](int32_t left) {
      return G::R(21210152, TimeUtil::GetFormatTime(left, FormatTimeType::HourMinSecType));
    });
  }
  void ShowBoss() {
    const auto& boss = LeagueData().LeagueBossData();
    const auto row = boss ? LeagueTables().GetLeagueBossConfig(static_cast<uint32_t>(boss->ChapterID)) : nullptr;
    // Without a boss, or without a config row for his chapter, the name and the figure stay as
    // they are.
    if (!row) return;
    m_textBossName->SetText(row->BossName);
    ShowFigure(*this, m_actorModel, m_tfBossRoot,
               {.Model = static_cast<uint32_t>(row->ModelID),
                .At = {static_cast<float>(row->ModelPosX), static_cast<float>(row->ModelPosY)}});
  }
  void ShowLog() {
    const auto& log = LeagueData().LogData();
    // A log that hasn't arrived counts as an empty one: the sign for no entries shows, and ShowAll
    // still runs, with no lines.
    auto lines = log ? Entries(log->BossLogList, log->BossLogCnt) : List<Ref<net::LeagueBossLogEntry>>();
    m_goEmtry->SetActive(lines.empty());
    m_log->ShowAll(std::move(lines), &LeagueBossLogItem::InitData);
  }
  // The boxes open by the score of all members together.
  void ShowScore() {
    const auto& all = LeagueData().LeagueGlobalBossData();
    const uint64_t score = all ? all->TotalScore : 0;
    m_textIntegral->SetText(Format("{0}", score));
    std::vector<BoxBar::Box> boxes;
    for (const auto& row : LeagueTables().GetLeagueBossBoxConfig()) {
      const auto needed = static_cast<int32_t>(row->Score);
      // A box is earned by the total and closed by having been claimed. With a total of 1200, a
      // box that needs 1000 is earned and one that needs 1500 is not. The comparison uses the
      // row's own score, while HasBossBox knows the box by the int32_t.
      const BoxBar::State state = BoxBar::StateOf(score >= row->Score, LeagueData().HasBossBox(needed));
      boxes.push_back({.Needed = needed,
                       .Is = state,
                       .RewardId = row->BootyID,
                       .Picture = state == BoxBar::Claimed ? row->BoxIconOpen : row->BoxIcon});
    }
    // The total has 64 bits but the bar takes an int32_t, so it is capped at 2147483647. Uncapped,
    // a total of 3000000000 would arrive as a negative number. The text above still tells the
    // whole total.
    constexpr uint64_t kMost = INT32_MAX;
    m_boxes->Show(static_cast<int32_t>(std::min(score, kMost)), std::move(boxes));
  }
  void RefreshTask() { m_tfTaskRed->SetActive(LeagueData().CheckBossTaskRed()); }

  void RefreshRankInfo(Ref<net::CSGetLeagueRankRes> reply) {
    // Replies about other ranks are passed over, so they can't overwrite the league's place.
    if (reply->RankID == ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE))
      m_textLeagueRank->SetText(PlaceText(reply->SelfRanking));
  }
  void RefreshMemberRankInfo(Ref<net::CSGetLeagueMemberRankRes> reply) {
    if (reply->RankType != kBossScore) return;
    const auto members = LeagueDataMgr::RankedMembers(*reply);
    const auto self = std::ranges::find_if(
        members, [](const auto& each) { return ActorHelper::IsSelfRoleId(each->RoleBaseData->RoleID); });
    const bool isIn = self != members.end();
    // The place is the index in the ranked list plus 1, so index 4 is place 5. If the player isn't
    // among the members, 0 goes to PlaceText, which gives the text for unranked, and his score is
    // shown as 0.
    m_textSelfRank->SetText(PlaceText(isIn ? static_cast<int32_t>(self - members.begin()) + 1 : 0));
    m_textSelfintegral->SetText(isIn ? std::to_string((*self)->SpecParam[0]) : "0");
    m_textChangeNum->SetText(G::R(21210114, members.size()));
    List<LeagueBossHeadItem::Place> places;
    // Count() is read before the new entry is added, so the first member gets 1 and the second 2.
    for (const auto& member : members) places.push_back({places.Count() + 1, member});
    m_heads->ShowAll(std::move(places), &LeagueBossHeadItem::InitData);
  }

  Handle<UILoopListViewWidget<LeagueBossHeadItem>> m_heads;
  Handle<UILoopListViewWidget<LeagueBossLogItem>> m_log;
  Handle<BoxBar> m_boxes;
  Handle<UIActorWidget> m_actorModel;
};

// The battle begins as soon as the line-up is saved.
struct LeagueBossEmbattleUI : Bound<LeagueBossEmbattleUI, LeagueBossEmbattleUIView, UIWindow>, ShowsGridPlan {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    m_gridEmbattle = CreateWidget<GridEmbattleWidget>(m_itemGridEmbattle);
    SetFit(m_itemGridEmbattle, true, 0, true, 0);
  }
  void RegisterEvent() override {
    AddUIEvent<&LeagueBossEmbattleUI::OnSaved>(IPlantUI_Event::OnRefreshGridFightPlanSucc);
    AddUIEvent<&LeagueBossEmbattleUI::OnRefused>(IPlantUI_Event::OnRefreshGridFightPlanFail);
  }
  void Init(const Ref<BattleFightPlanData>& plan) override { m_gridEmbattle->Init(plan); }
  void OnClickChallengeBtn() {
    // The exchange sets the flag and returns its old value, so a second tap during a pending save
    // does nothing.
    if (std::exchange(m_isWaitEnter, true)) return;
    // False means that no save was sent and no answer will come, so OnSaved is called directly.
    // The flag must be set by then, or OnSaved would not start the battle.
    if (!m_gridEmbattle->TrySaveDirtyPlan()) OnSaved();
  }

 private:
  void OnSaved() {
    // A save may also be answered while nobody has tapped the button; then the flag is false and
    // no battle starts. Clearing it here makes one tap start one battle at most.
    if (std::exchange(m_isWaitEnter, false)) StartBattle();
  }
  // Without this the flag would stay set after a refused save, and the button would ignore further
  // taps.
  void OnRefused() { m_isWaitEnter = false; }
  static void StartBattle() {
    const auto& boss = LeagueData().LeagueBossData();
    // With no boss known nothing is sent. The flag is already cleared, so the player can tap
    // again.
    if (boss) BattleNetMgr::Instance().StartChapterReq({.id = boss->ChapterID});
  }

  Handle<GridEmbattleWidget> m_gridEmbattle;
  bool m_isWaitEnter = false;  // the battle begins with the answer to a save
};

// Lists the tasks of the boss activity and has a button to claim all that are done. Tasks and the
// boss's time change by different events, so each event redraws only its own part, and OnCreate
// draws both.
struct LeagueBossMissionUI : Bound<LeagueBossMissionUI, LeagueBossMissionUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override { m_tasks = CreateWidget<ClaimList>(m_scrollRect->GetNode()); }
  void RegisterEvent() override {
    AddUIEvent<&LeagueBossMissionUI::RefreshUI>(IUpPoolUI_Event::UpdateUpToParTaskData);
    AddUIEvent<&LeagueBossMissionUI::ShowTime>(ILeagueUI_Event::LeagueBossDataChange);
  }
  void OnCreate() override {
    RefreshUI();
    ShowTime();
  }
  // Only sends the request; the list and the buttons change when the event for the task data calls
  // RefreshUI.
  void OnClickGetAllBtn() { UpPoolNetMgr::Instance().SendTaskStandardAllAwardReq(kActivity); }

 private:
  void ShowTime() {
    const auto& boss = LeagueData().LeagueBossData();
    Countdown::Show(m_textTime, boss ? static_cast<uint32_t>(boss->NextChapterTime) : 0, [](int32_t left) {
      return G::R(21210108, TimeUtil::GetFormatTime(left, FormatTimeType::ChineseDayHourMinSecType, " : "));
    });
  }
  void RefreshUI() {
    // The address of m_comeIn is passed, so it is a member and not a local: each refresh works
    // with the same object instead of beginning anew.
    ShowTasks(*m_tasks, {.Activity = kActivity, .Window = "LeagueBossMissionUI", .ComeIn = &m_comeIn});
    const bool canClaim = UpPoolData().CheckIsHaveTaskStandardCanGet(kActivity);
    // The two buttons exclude each other, so they must be switched together.
    m_btnGetAll->SetActive(canClaim);
    m_btnNoGetAll->SetActive(!canClaim);
  }
  Handle<ClaimList> m_tasks;
  ComingRows m_comeIn{ResDef::AnimationHelperType::LeagueMissionUI};
};

// Turns the league's event for the line-up into the one for pvp line-ups and passes the plan on
// unchanged. LeagueBossUI raises the first and needn't know who opens the window.
class LeagueBossController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&LeagueBossController::ShowLineUp>(ILeagueUI_Event::ShowLeagueBossEmbattleUI, this);
  }

 private:
  void ShowLineUp(Ref<BattleFightPlanData> plan) { GameEvent::Get<IPvpUI>().ShowPvpEmbattleUI(plan); }
};

// Has to run before the windows are opened or the line-up is asked for. Without the controller,
// nothing here would answer the event behind the challenge button.
void InGame_league_boss() {
  RegisterLeagueWindows<LeagueBossUI, LeagueBossEmbattleUI, LeagueBossMissionUI>();
  AddController<LeagueBossController>();
}
