// The races of new servers: their rankings, what players do and win in each, and their gifts.
#include <algorithm>
#include <set>

#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "features/social/rankings/rankings_ui.h"
#include "features/social/rankings/windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/rank.h"
#include "ui/claim/activity_tasks.h"
#include "ui/gift/activity_gifts.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/ranking/act_rank_pages.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/tabs/activity_tabs.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using ResDef::ActivityType;
using ResDef::FuncType;

namespace {
// Shows the races in a window with one tab for each race and pages for its ranking, tasks and
// rewards, and their gifts in a second window. A race is passed around as the id of its ranking;
// RelationOf turns the id into the relation that names its function and its activities for
// ranking, tasks and gifts. The main button opens the first race that is there, ActRankUI::Init
// asks for its data, and Refresh draws it, again whenever new data arrive. The same helpers decide
// for tabs, button and red point whether a race is there and whether it is red.
enum ActRankType : int32_t { RankPage = 0, TaskPage = 1, RewardPage = 2 };
constexpr int32_t kIsOver = 21001028;

// What the windows need to dress up a race: the sprite behind it and the text ids of its title,
// its rules and its tab among the gifts.
struct RaceLook {
  net::CSRankIDCommonList Ranking;
  const char* Back;
  int32_t Title, Rules, GiftTab;
};
using enum net::CSRankIDCommonList;
// The order of the rows is the order of the gift tabs, and a race without a row gets no gift tab.
// The first row also supplies the background for a ranking that isn't found.
constexpr RaceLook kLooks[] = {{RANKID_SVR_OPEN_FIN_CHAPTER, "kf_bg01", 21060002, 21060001, 21001031},
                               {RANKID_SVR_OPEN_LEVEL, "kf_bg02", 21060003, 21060005, 21001032},
                               {RANKID_SVR_OPEN_PLANT_COLLECT, "kf_bg03", 21060004, 21060006, 21001033},
                               {RANKID_SVR_OPEN_THREE_STAR, "kf_bg04", 21060007, 21060008, 21003001},
                               {RANKID_SVR_OPEN_ELEMENT_TOWER, "kf_bg06", 21060009, 21060010, 21150016},
                               {RANKID_SVR_OPEN_SHENG_WU_LEVEL, "kf_bg05", 21060012, 21060013, 21150017}};
// None for rankings that aren't races.
Ptr<const RaceLook> LookOf(int32_t ranking) {
  const auto found =
      std::ranges::find_if(kLooks, [=](const RaceLook& look) { return ToInt(look.Ranking) == ranking; });
  return found == std::end(kLooks) ? nullptr : &*found;
}

using Relation = PlayerRankDataMgr::Relation;
const List<Relation>& Relations() { return PlayerRankData().RankActRelationCfgs(); }
// The result may be null, so test it before use.
Relation RelationOf(int32_t ranking) {
  return PlayerRankData().GetRankActRelationCfgByRankID(static_cast<uint32_t>(ranking));
}
// Reads through the relation, as Gifts does, so the race must not be null.
ActivityType Tasks(const Relation& race) { return static_cast<ActivityType>(race->TaskActivtyID); }
ActivityType Gifts(const Relation& race) { return static_cast<ActivityType>(race->GiftActivtyID); }

// A race may be seen for a while after its end.
bool IsThere(const Relation& race) {
  const auto activity = static_cast<ActivityType>(race->RankActivtyID);
  const ActivityDataMgr& activities = ActivityDataMgr::Instance();
  // The function must be open in both cases; only the activity may already have ended, as long as
  // it is in its delay.
  return FuncOpenMgr::Instance().CheckFuncOpen(race->FuncID) &&
         (activities.IsActivtyOpen(activity) || activities.IsActivityDelayDisappear(activity));
}
// The server also tells tasks and gifts of races that the player can't open, before and after their activity:
// these don't count.
bool AreGiftsRed(const Relation& race) {
  return ActivityDataMgr::Instance().IsActivtyOpen(Gifts(race)) &&
         WelfareData().CheckLimitGiftRedByType(Gifts(race));
}
bool AreTasksRed(const Relation& race) {
  return ActivityDataMgr::Instance().IsActivtyOpen(Tasks(race)) &&
         UpPoolData().CheckIsHaveTaskStandardCanGet(Tasks(race));
}
// Gifts and tasks count only while their own activity is open. The ranking's own point has no such
// condition, so it can still mark a race that is kept on view after its end.
bool IsRed(const Relation& race) {
  return AreGiftsRed(race) || AreTasksRed(race) ||
         PlayerRankData().CheckRankRedPoint(static_cast<int32_t>(race->RankID));
}
}  // namespace

// --- the tasks of a race

struct ActRankTaskPage : Bound<ActRankTaskPage, ActRankTaskPageView, ChildPageBase> {
  void BindMemberProperty() override { m_tasks = CreateWidget<ClaimList>(m_scrollTasks->GetNode()); }
  void RegisterEvent() override { AddUIEvent<&ActRankTaskPage::Refresh>(IUpPoolUI_Event::UpdateUpToParTaskData); }
  // Keeps the ranking, so that Refresh can draw the same race again when an event brings new task
  // data.
  void RefreshUI(int32_t ranking) {
    m_curRankType = ranking;
    Refresh();
  }

 private:
  void Refresh() {
    if (const auto race = RelationOf(m_curRankType))
      ShowTasks(*m_tasks, {.Activity = Tasks(race), .Window = "ActRankUI"});
  }
  int32_t m_curRankType = 0;
  Handle<ClaimList> m_tasks;
};

// --- the rankings

struct ActRankUI : Bound<ActRankUI, ActRankUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  bool PopsIn() override { return false; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void Init(int32_t ranking);

  void OnClickRuleBtn();
  void OnClickGiftBtn();

 private:
  void MakeTabs();
  void OnClickTab(Handle<SwitchTabItem> tab);
  void OnPage(int32_t, int32_t page);
  void Refresh();
  void RefreshRed();
  template <class Page>
  void ShowPage() {
    // A page that isn't there yet is skipped; it gets its ranking when OnPage is called for it.
    if (auto page = m_pages->GetChildPage<Page>()) page->RefreshUI(m_currRankType);
  }

  int32_t m_currRankType = 0;
  int32_t m_rules = kLooks[0].Rules;  // the rules of the shown race
  Handle<RankTopThreeInfoWidget> m_podium;
  Ref<SwitchPageMgr> m_pages;
  Dict<int32_t, Handle<SwitchTabItem>> m_tabDic;  // by ranking
};

void ActRankUI::BindMemberProperty() {
  m_podium = CreateWidget<RankTopThreeInfoWidget>(m_itemPodium);
  m_podium->Tips.Own = 0;
  m_pages = MakeRef<SwitchPageMgr>(m_tfPageTabs, m_tfPages, this);
  // Pages are found by their ids and not by the order of these calls, which differs from the order
  // of the ids.
  m_pages->BindChildPage<ActRankTaskPage>(TaskPage, 21001040);
  m_pages->BindChildPage<ActRankRewardPage>(RewardPage, 21001041);
  m_pages->BindChildPage<ActRankPage>(RankPage, 21001042);
  m_pages->CreatTab<SwitchTabItem>(RankPage, m_itemPageTab, false, false);
  // Added after the pages and the tabs are set up, so that nothing before it can call OnPage while
  // m_currRankType is still 0.
  m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&ActRankUI::OnPage>(this));
  MakeTabs();
}

void ActRankUI::MakeTabs() {
  const Handle<Node> tabTemplate = m_itemTab;
  for (const Relation& race : Relations()) {
    const auto ranking = static_cast<int32_t>(race->RankID);
    const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(race->FuncID);
    // A tab needs the function's row for its name and icons. A ranking that appears twice among
    // the relations gets one tab only; a second would take the first one's place in m_tabDic, and
    // the first would never be updated again.
    if (!IsThere(race) || !row || m_tabDic.Contains(ranking)) continue;
    Handle<SwitchTabItem> tab = CreateWidgetByPrefab<SwitchTabItem>(tabTemplate, m_tfTabs);
    tab->UpdateTabName(row->FuncNameID, false);
    tab->SetTabIcon(row->FuncSelectIcon, row->FuncIcon);
    // The ranking travels with the click event; OnClickTab reads it back as the first parameter.
    tab->BindClickEvent<&ActRankUI::OnClickTab>(this, ranking);
    m_tabDic[ranking] = tab;
  }
}

// New ranking data redraw the whole window. The other events change only what can be claimed, so
// they update just the red marks.
void ActRankUI::RegisterEvent() {
  AddUIEvent<&ActRankUI::Refresh>(IPlayerRankUI_Event::OnUpdateActRankData);
  AddUIEvent<&ActRankUI::RefreshRed>(IPlayerRankUI_Event::OnUpdateLikeData);
  AddUIEvent<&ActRankUI::RefreshRed>(IWelfareUI_Event::UpdateActRankGiftData);
  AddUIEvent<&ActRankUI::RefreshRed>(IUpPoolUI_Event::UpdateUpToParTaskData);
  AddUIEvent<&ActRankUI::RefreshRed>(ICommUI_Event::OnActivityOpenChg);
}
void ActRankUI::OnCreate() { SetFit(m_rectContainer, true, 0, true); }

void ActRankUI::Init(int32_t ranking) {
  const auto look = LookOf(ranking);
  m_currRankType = ranking;
  // A ranking without a look keeps the rules set before, so the rule button has a text in any
  // case.
  if (look) m_rules = look->Rules;
  for (const auto& [id, tab] : m_tabDic) tab->SetState(id == ranking);
  UISpriteHelper::SetSprite(m_imgBg, look ? look->Back : kLooks[0].Back);
  m_textTitle->SetText(look ? G::R(look->Title) : "");
  // Refresh doesn't wait for the data: it draws what is known now, and OnUpdateActRankData calls
  // it again.
  AskForRanking(ranking);
  Refresh();
}

void ActRankUI::OnClickTab(Handle<SwitchTabItem> tab) {
  // A tap on the tab of the shown race does nothing, which spares another request.
  if (const auto ranking = tab->EventParam1<int32_t>(); ranking != m_currRankType) Init(ranking);
}

void ActRankUI::Refresh() {
  const auto race = RelationOf(m_currRankType);
  const ActivityDataMgr& activities = ActivityDataMgr::Instance();
  // The task activity decides whether the race counts as running. For a race that has ended but is
  // still on view this is false: the time reads as over, the task tab is hidden, and ranking and
  // rewards remain.
  const bool hasTasks = race && activities.IsActivtyOpen(Tasks(race));
  if (race) ShowTimeLeft(m_textTime, Tasks(race), 21001043, kIsOver, FormatTimeType::DayHourMinSecType);
  // Must come after ShowTimeLeft, whose text it replaces. It also covers a ranking without a
  // relation, for which no time was set.
  if (!hasTasks) m_textTime->SetText(G::R(kIsOver));
  m_btnGift->SetActive(race && activities.IsActivtyOpen(Gifts(race)));
  m_pages->GetTabById(TaskPage)->Show(hasTasks);
  const int32_t page = m_pages->GetCurShowType();
  // A new window has no page yet and starts with the ranking, and a player on the task page is
  // moved there once that tab is hidden. Otherwise the page stays. The switch is asked for even
  // then, because the pages get the current ranking through OnPage.
  m_pages->SwichPage(page == SwitchPageMgr::kNone || (page == TaskPage && !hasTasks) ? RankPage : page);
  m_podium->RefreshData(m_currRankType);
  RefreshRed();
}

void ActRankUI::OnPage(int32_t, int32_t page) {
  switch (page) {
    case TaskPage: return ShowPage<ActRankTaskPage>();
    case RewardPage: return ShowPage<ActRankRewardPage>();
    default: return ShowPage<ActRankPage>();
  }
}

// Updates the tabs of all races, since an event may concern one that isn't shown. The marks on the
// gift button and the page tabs belong to the shown race alone.
void ActRankUI::RefreshRed() {
  for (const auto& [ranking, tab] : m_tabDic) {
    if (const auto race = RelationOf(ranking)) tab->SetRedNote(IsRed(race));
  }
  const auto race = RelationOf(m_currRankType);
  m_tfGiftRed->SetActive(race && AreGiftsRed(race));
  m_pages->SetTabRedNode(RankPage, PlayerRankData().CheckRankRedPoint(m_currRankType));
  m_pages->SetTabRedNode(TaskPage, race && AreTasksRed(race));
}

void ActRankUI::OnClickRuleBtn() {
  GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(20360082), G::R(m_rules));
}

// --- the gifts of all races

struct ActRankGiftPage : Bound<ActRankGiftPage, ActRankGiftPageView, ChildPageBase> {
  void BindMemberProperty() override { m_gifts = CreateWidget<GiftList>(m_scrollGifts->GetNode()); }
  void RegisterEvent() override { AddUIEvent<&ActRankGiftPage::Refresh>(IWelfareUI_Event::UpdateActRankGiftData); }
  // ActRankGiftUI binds each page under the id of its ranking, so the page id received here is the
  // ranking. That is how one class serves all races.
  void OnPageShowed(int32_t, int32_t ranking) override {
    m_currRankType = ranking;
    Refresh();
  }

 private:
  void Refresh() {
    const auto race = RelationOf(m_currRankType);
    if (!race) return;
    ShowGifts(*m_gifts, Gifts(race), [](GiftTile& tile) {
      tile.PercentOnlyInOtherLanguages = true;
      tile.WhenSoldOut = kGiftSoldOut;
    });
    // The time is that of the gift activity, which may differ from the time in ActRankUI, taken
    // from the tasks.
    ShowTimeLeft(m_textTime, Gifts(race), 0, kIsOver, FormatTimeType::DayHourMinSecType);
  }
  int32_t m_currRankType = 0;
  Handle<GiftList> m_gifts;
};

struct ActRankGiftUI : Bound<ActRankGiftUI, ActRankGiftUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&ActRankGiftUI::RefreshRed>(IWelfareUI_Event::UpdateActRankGiftData);
    AddUIEvent<&ActRankGiftUI::RefreshRed>(ICommUI_Event::OnActivityOpenChg);
  }
  void OnCreate() override;
  void Init(int32_t ranking);

 private:
  void RefreshRed();
  Ref<SwitchPageMgr> m_pages;
  int32_t m_firstPage = 0;  // the page that is shown first; 0: none
};

void ActRankGiftUI::OnCreate() {
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabs, m_tfPages, this);
  for (const RaceLook& look : kLooks) {
    const int32_t id = ToInt(look.Ranking);
    const auto race = RelationOf(id);
    // Only races whose gifts are offered get a page, so the tabs may be fewer than the rows of
    // kLooks, or none at all.
    if (!race || !IsOffered(static_cast<FuncType>(race->FuncID), Gifts(race))) continue;
    m_pages->BindChildPage<ActRankGiftPage>(id, look.GiftTab);
    m_pages->CreateSingleTab<SwitchTabItem>(id, m_itemTab);
    // The first page bound becomes the one to fall back on in Init.
    if (m_firstPage == 0) m_firstPage = id;
  }
  // Six tabs fill the row; up to three are wider.
  const auto& tabs = m_tfTabs->Children();
  // Only active children count, so a hidden node in the row doesn't make it look fuller than it
  // is.
  const auto shown = std::count_if(tabs.begin(), tabs.end(), [](const Node* tab) { return tab->ActiveSelf(); });
  // With four tabs or more the width stays as designed; with two, for example, each is set to 190.
  if (shown > 3) return;
  for (Node* tab : tabs) tab->GetRect()->SizeDelta.x = 190;
}

// After two quick taps this is called twice.
void ActRankGiftUI::Init(int32_t ranking) {
  // No page was bound, so the window closes instead of staying empty.
  if (m_firstPage == 0) return Close();
  // The race the player comes from may have no gifts on offer. If only the level race has some, a
  // player from the chapter race sees those of the level race.
  m_pages->SwichPage(m_pages->ContainsChildPage(ranking) ? ranking : m_firstPage);
  RefreshRed();
}

void ActRankGiftUI::RefreshRed() {
  // Goes through all relations and not just the bound pages, so SetTabRedNode also gets ids that
  // have no tab here.
  for (const Relation& race : Relations()) {
    m_pages->SetTabRedNode(static_cast<int32_t>(race->RankID), AreGiftsRed(race));
  }
}

void ActRankUI::OnClickGiftBtn() {
  // The ranking is copied now, because the window opens later and the player may have changed the
  // tab by then.
  UISys::Mgr().ShowWindowAsync<ActRankGiftUI>([ranking = m_currRankType](auto window) { window->Init(ranking); });
}

// --- in the game

namespace {
// The order of the relations decides which race comes first. Null means that there is none, and
// IsShown then hides the button.
Relation FirstRace() {
  for (const Relation& race : Relations()) {
    if (IsThere(race)) return race;
  }
  return nullptr;
}
void ShowRaces() {
  const auto race = FirstRace();
  // If no race is left at the time of the tap, Init still gets a ranking that has a row in kLooks.
  const int32_t ranking = race ? static_cast<int32_t>(race->RankID) : ToInt(RANKID_SVR_OPEN_FIN_CHAPTER);
  UISys::Mgr().ShowWindowAsync<ActRankUI>([ranking](auto window) { window->Init(ranking); });
}

// The button asks for the races, so that it can tell whom the player could like before he has looked.
struct RacesButton : MainLevelPageBtnBase {
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    // These three events cover what IsThere depends on: the relations, the activities and the open
    // functions. Each can make a race appear or vanish.
    AddUIEvent<&RacesButton::Refresh>(IPlayerRankUI_Event::OnUpdateRankActRelationCfg);
    AddUIEvent<&RacesButton::Refresh>(ICommUI_Event::OnActivityOpenChg);
    AddUIEvent<&RacesButton::Refresh>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
  }
  void OnCreate() override { AskForRaces(); }
  bool IsShown() override { return FirstRace() != nullptr; }
  void OnClick() override { ShowRaces(); }

 private:
  void Refresh() {
    CheckFuncOpen();
    // Catches the races that have appeared since the last call; those asked for before are
    // skipped.
    AskForRaces();
  }
  void AskForRaces() {
    for (const Relation& race : Relations()) {
      const auto ranking = static_cast<int32_t>(race->RankID);
      // The order of the two tests matters. The ranking is noted only if the race is there, so one
      // that opens later is still asked for then. With the insertion first, a closed race would be
      // noted at once and never asked for.
      if (IsThere(race) && m_asked.insert(ranking).second) AskForRanking(ranking, true);
    }
  }
  // The rankings already asked for, so that repeated events don't send the same request again.
  std::set<int32_t> m_asked;
};
}  // namespace

void AddRaces() {
  RegisterWindows<ActRankUI, ActRankGiftUI>();
  AddMainButton<RacesButton>(FuncType::FUNC_TYPE_ACT_RANK, {MainButtonPlace::MiddleLeft, 140});
  // One race that is both there and red is enough. The events listed here bring the data that
  // IsRed reads, so a new source of red marks in IsRed needs its event here too.
  AddRedPoint(
      FuncType::FUNC_TYPE_ACT_RANK,
      [] {
        return std::any_of(Relations().begin(), Relations().end(),
                           [](const Relation& race) { return IsThere(race) && IsRed(race); });
      },
      IPlayerRankUI_Event::OnUpdateActRankData, IPlayerRankUI_Event::OnUpdateLikeData,
      IPlayerRankUI_Event::OnUpdateRankActRelationCfg, IWelfareUI_Event::UpdateActRankGiftData,
      IUpPoolUI_Event::UpdateUpToParTaskData);
}
