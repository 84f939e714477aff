// The room for chapters: the captain chooses one, and both see what they bring.
#include "config/rows/activity.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "features/challenges/team_room/teamwork_base_ui.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/ILevelUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/passes/team_zhan_ling_helper.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/team/teamwork_net_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/handbook.h"
#include "proto/shop.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/item/reward_list.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/main_button/main_buttons.h"
#include "ui/model/ui_spine_widget.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
using ResDef::ActivityType;
using ResDef::CurrencyType;
using ResDef::FuncType;
constexpr int32_t kForTwo = 2, kNormal = 1;  // types of chapters; the second one is the difficulty, too
constexpr int32_t kNotOpenYet = 21001282;

LevelCfgMgr& Levels() { return LevelTables(); }
}  // namespace

// OnRefreshUI fills m_chapter, m_groups and m_isLocked from the current selection, and the drawing
// and arrow methods work from these three, so they show what the last refresh found. A change of
// chapter goes the other way: Turn hands the new chapter to Team() and then refreshes. m_chapter
// is null when the selected ID has no row, so whatever can run outside a refresh has to check it
// first.
struct TeamworkUI : Bound<TeamworkUI, TeamworkUIView, TeamworkBaseUI> {
  TeamPlayType OwnTeamPlayType() const override { return TeamPlayType::Team; }
  TeamChapterInfo OnGetCurrentTeamChapterInfo() override { return Team().CurSelectCpInfo(); }
  int32_t FightPlan() const override { return 4; }
  // The answer is as old as the last refresh, since m_isLocked is worked out only in OnRefreshUI.
  std::string WhyNoInvite() const override { return m_isLocked ? G::R(kNotOpenYet) : ""; }
  // The list stays empty until a chapter is loaded, and also in the XiaKe state, where
  // StartCostStma isn't asked for.
  List<Ref<IBattleStartCostParam>> GetBattleStartCostParams() override {
    if (!m_chapter || Team().IsXiaKe()) return {};
    return {MakeRef<CurrencyBattleStartCostParam>(CurrencyType::CURRENCY_STMA, m_chapter->StartCostStma)};
  }

  // The base class binds first. If the function table has no row for the pass, its name and
  // picture simply stay as they were.
  void BindMemberProperty() override {
    TeamworkBaseUI::BindMemberProperty();
    m_changes = CreateWidget<ChapterLimitAttrRateWidget>(m_itemTwCpAttr);
    if (const auto pass = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(ToInt(FuncType::FUNC_TYPE_TEAM_ZHANLING))) {
      m_textEnterName->SetText(pass->FuncNameID);
      UISpriteHelper::SetSprite(m_imgZhanLing, pass->FuncIcon);
    }
  }
  // Events about the room, its players or its chapters redraw everything through RefreshUI. Those
  // about activities go to ShowActivities, as they concern only the two activity buttons and their
  // red points, which OnRefreshUI leaves alone.
  void RegisterEvent() override {
    using E = ITeamUI_Event;
    TeamworkBaseUI::RegisterEvent();
    AddUIEvent<&TeamworkUI::RefreshUI>(E::OnSetChapterInfoLock);
    AddUIEvent<&TeamworkUI::RefreshUI>(E::UpdateTeamChapterData);
    AddUIEvent<&TeamworkUI::RefreshUI>(E::UpdateTeamPlayerInfo);
    AddUIEvent<&TeamworkUI::RefreshUI>(ILevelUI_Event::OnChapterDataChange);
    AddUIEvent<&TeamworkUI::RefreshUI>(E::SetXiaKeRoadState);
    AddUIEvent<&TeamworkUI::RefreshUI>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
    AddUIEvent<&TeamworkUI::ShowActivities>(ICommUI_Event::OnActivityOpenCfg);
    AddUIEvent<&TeamworkUI::ShowActivities>(ICommUI_Event::OnActivityOpenChg);
    AddUIEvent<&TeamworkUI::ShowActivities>(IUpPoolUI_Event::UpdateUpToParTaskData);
    AddUIEvent<&TeamworkUI::ShowActivities>(IWelfareUI_Event::UpdateTiLiZhanLingData);
  }
  // ShowActivities has to be called here, or the activity buttons would keep their initial look
  // until the first activity event. StopHelpingIfNew does nothing while m_chapter is null, so it
  // depends on a refresh that has already run.
  void OnCreate() override {
    TeamworkBaseUI::OnCreate();
    ShowActivities();
    StopHelpingIfNew();
  }

  // The three fields must be set before the Show methods run: ShowBoss reads m_isLocked,
  // ShowArrows looks up the chapter's place in m_groups, and all of them use m_chapter without a
  // check.
  void OnRefreshUI() override {
    m_chapter = Levels().GetChapterCfg(Team().CurSelectCpInfo().ChapterID);
    if (!m_chapter) return;
    m_groups = TeamSys::GetAllTeamworkChapterGroupNums();
    const List<int32_t> open = TeamSys::GetUnlockTeamworkChapterNums();
    // Chapters are unlocked by group, so the ID compared here is that of the group and not that of
    // the chapter.
    m_isLocked = !open.Contains(m_chapter->ChapterGroupID);
    m_textTitle->SetText(m_chapter->Name);
    ShowBoss();
    ShowArrows(open.Count());
    ShowRewards();
    m_changes->RefreshCurChapterAttrImpact(m_chapter->ChapterID, true);
  }

  void OnClickLeftBtn() { Turn(-1); }
  void OnClickRightBtn() { Turn(1); }
  void OnClickRulesBtn() override { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21000031)); }
  void OnClickInfoTipBtn() {
    if (m_chapter) OpenWindow("ChapterDetailUI", {m_chapter->ChapterID, kForTwo});
  }
  void OnClickStoreBtn() {
    GameEvent::Get<ICommUI>().ShowCommQuickBuyUI(net::ShopType::SHOP_TYPE_TEAMWORK,
                                                 CurrencyType::CURRENCY_TEAMWORK, true, false);
  }
  void OnClickZhanLingEnterBtn() {
    constexpr auto kChapters = static_cast<TeamElementZhanLingType>(1);
    GameEvent::Get<ITeamUI>().OpenTeamZhanLingMainUI(kChapters);
  }
  void OnClickTaskBtn() { GameEvent::Get<ITeamUI>().OpenTeamZhanLingTaskUI(); }

 private:
  // --- which chapter

  int32_t Place() const {
    // Needs a loaded m_chapter. A group that isn't in the list gives m_groups.Count(), one past
    // the end: ShowArrows then hides the right arrow, and Turn(-1) leads to the last group.
    return static_cast<int32_t>(std::ranges::find(m_groups, m_chapter->ChapterGroupID) - m_groups.begin());
  }
  // The captain can look as far as the first chapter that is closed. Some chapters the server doesn't show at all.
  void ShowArrows(int32_t open) {
    const bool isCaptain = Team().CheckCurPlayerIsCaptain();
    const int32_t next = Place() + 1;
    // The place counts from 0, so next > 1 means that at least one group lies to the left.
    m_btnLeft->SetActive(isCaptain && next > 1);
    // With 3 open groups, place 2 gives next = 3, which still passes, so the captain can look at
    // the fourth group; from there next = 4 fails. The test against m_groups.Count() must stand
    // before m_groups[next] is read.
    m_btnRight->SetActive(isCaptain && next <= open && next < m_groups.Count() &&
                          !Levels().CheckChapterCfgIsLock(kForTwo, m_groups[next], kNormal));
  }
  void Turn(int32_t by) {
    // Without a chapter the place becomes -1, which the range check below turns away together with
    // steps past either end.
    const int32_t place = m_chapter ? Place() + by : -1;
    if (place < 0 || place >= m_groups.Count()) return;
    const auto next = Levels().GetChapterCfgByUnLockGroupNumType(kForTwo, m_groups[place], kNormal);
    if (!next) return;
    // Team() must have the new chapter before RefreshUI, because OnRefreshUI reads it back from
    // CurSelectCpInfo. StopHelpingIfNew comes after the refresh for a like reason: it judges
    // m_chapter, which would still be the old one.
    Team().OnEnterTeamRoom({next->ChapterID, next->Difficult});
    RefreshUI();
    StopHelpingIfNew();
    // The request goes out only when somebody else is in the room to see the change.
    if (Team().IsCurRoomHasOtherPlayers())
      TeamworkNetMgr::Instance().TeamChangeSelectChapterReq(next->ChapterID, next->Difficult);
  }
  void ShowBoss() {
    // Refreshes come with many events, so the model is built anew only when its path differs from
    // the one kept by SetPathStr. If creation failed, m_boss is null and the next refresh tries
    // again.
    if (!m_boss || !m_boss->ComparePathStr(m_chapter->ChapterModelPath)) {
      if (m_boss) m_boss->Destroy();
      m_boss = CreateWidgetByResPath<UISpineWidget>(m_chapter->ChapterModelPath, m_tfChapterIcon);
      if (m_boss) m_boss->SetPathStr(m_chapter->ChapterModelPath);
    }
    // Set on each refresh and not just with a new model, since a chapter can be unlocked while its
    // model stays the same.
    UISpriteHelper::SetGray(m_tfChapterIcon, m_isLocked);
    m_goLock->SetActive(m_isLocked);
    if (m_isLocked) m_textLockTips->SetText(LockText());
  }
  // Which chapter the player still has to reach alone; else it waits for the one before it.
  std::string LockText() const {
    constexpr int32_t kAfterChapter = 21001274, kAfterLast = 20230012;
    const int32_t reached = ActorHelper::GetMaxPassChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                                             ResDef::ChapterType::CHAPTER_TYPE_NORMAL);
    std::string text = G::R(kAfterLast);
    // Each unmet condition overwrites the text, so the last one in the list wins: with conditions
    // 5 and 8 and 4 reached, the text names chapter 8. Zeros, IDs without a row and chapters of
    // other types are skipped. Progress is compared by ID, which relies on later chapters having
    // greater IDs.
    for (int32_t needed : m_chapter->UnlockChapterCondition) {
      const auto row = needed != 0 ? Levels().GetChapterCfg(needed) : nullptr;
      if (row && row->ChapterType == kNormal && reached < needed)
        text = G::R(kAfterChapter, row->ChapterGroupID, row->ChapterNum, row->Name);
    }
    return text;
  }

  // --- what it brings

  // Whether the player has won this chapter before: only then does he play it for the sake of others.
  bool IsWon() const {
    // A missing player, chapter or record counts as not won.
    const auto progress =
        CurPlayer() && m_chapter ? CurPlayer()->LevelData->GetChapterInfo(m_chapter->ChapterID) : nullptr;
    return progress && progress->FirstPassTime() != 0;
  }
  // Asks the server to end the XiaKe state for a chapter that the player hasn't won yet. It runs
  // on creation and after Turn, not on each refresh.
  void StopHelpingIfNew() {
    if (m_chapter && Team().IsXiaKe() && !IsWon())
      TeamworkNetMgr::Instance().SetXiaKeStateReq(static_cast<uint32_t>(m_chapter->ChapterID), false);
  }
  void ShowRewards() {
    if (Team().IsXiaKe() && Team().XiakeRoadCfg()) return ShowHelpersReward();
    // Once the chapter is won, 0 takes the place of FirstPassBootyID, so that reward is no longer
    // offered.
    ShowVictoryRewards(*this, m_rewards, IsWon() ? 0 : m_chapter->FirstPassBootyID, m_chapter->ShowBootyID,
                       m_tfAwardNode, m_itemReward);
  }
  void ShowHelpersReward() {
    const auto& told = Team().XiakeRoadCfg();
    const auto all = Entries(told->XiaKeRoadValueCfg, told->CfgCnt);
    // The table has one entry per rewarded chapter. A chapter without an entry, or an entry whose
    // currency is unknown, leaves currency null; the list then shrinks to no items, and the return
    // below keeps m_rewards[0] from being read.
    const auto coins = std::ranges::find(all, static_cast<uint32_t>(m_chapter->ChapterID),
                                         [](const auto& each) { return each->ChapterID; });
    const auto currency = coins == all.end() ? nullptr : ItemTables().GetCurrencyTypeCfg((*coins)->PassCurrencyID);
    AdjustIconNum(m_rewards, currency ? 1 : 0, m_tfAwardNode, m_itemReward);
    if (!currency) return;
    // ShowVictoryRewards fills the same items, so this one may still carry a first-pass mark from
    // an earlier refresh.
    m_rewards[0]->RemoveIconComponent(IconSys::IconType::FirstPass);
    m_rewards[0]->InitItem(currency->ItemId, (*coins)->PassCurrencyCnt, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
    m_rewards[0]->ActiveNum(true);
  }

  void ShowActivities() {
    const ActivityDataMgr& activities = ActivityDataMgr::Instance();
    m_btnZhanLingEnter->SetActive(activities.IsActivtyOpen(ActivityType::ACTIVITY_TYPE_TEAM_WORK_ZHAN_LING_ACT));
    m_btnTask->SetActive(activities.IsActivtyOpen(ActivityType::ACTIVITY_TYPE_TEAM_WORK_TASK_ACT));
    m_tfZhanLIngEnterRedPoint->SetActive(TeamZhanLingHelper::HasRedPoint());
    m_tfTaskRedPoint->SetActive(TeamZhanLingHelper::HasTaskRedPoint());
  }

  Ptr<const ResDef::ChapterConfig> m_chapter;
  // The order of the groups is the order in which the arrows walk through them.
  List<int32_t> m_groups;
  bool m_isLocked = false;
  Handle<UISpineWidget> m_boss;
  Handle<ChapterLimitAttrRateWidget> m_changes;
  std::vector<Handle<RewardItem>> m_rewards;
};

class TeamRoomController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&TeamRoomController::ShowRoom>(ITeamUI_Event::ShowTeamworkUI, this);
    GameEvent::AddListener<&TeamRoomController::OnJumpToUI>(ITeamUI_Event::JumpToUI, this);
  }

 private:
  void ShowRoom() { UISys::Mgr().ShowFullWindowAsync<TeamworkUI>(); }
  // Closing comes before opening, so a jump from this room to itself closes the window and then
  // asks for a new one.
  void OnJumpToUI(TeamPlayType curType, TeamPlayType jumpType) {
    if (curType == TeamPlayType::Team) UISys::Mgr().CloseWindow<TeamworkUI>();
    if (jumpType == TeamPlayType::Team) ShowRoom();
  }
};

// The button that opens the room for two. Wherever it comes into sight, the player is told who has invited him,
// and who waits for him in a room.
struct MainLvPageTeamTipsBtn : MainLevelPageBtnBase {
  // The name's place from the layout has to be kept before InitIcon first moves it, or it couldn't
  // be put back when the second button appears.
  void BindMemberProperty() override { m_namePlace = m_textName->GetNode()->GetRect()->Anchored; }
  void RegisterEvent() override {
    MainLevelPageBtnBase::RegisterEvent();
    AddUIEvent<&MainLvPageTeamTipsBtn::OnFuncOpen>(IFuncOpenLogic_Event::OnFuncOpen);
  }
  // When the mode for hard teams has a button beside this one, the two need pictures that can be told apart.
  void InitIcon(bool) override {
    const bool hasSibling = FuncOpenMgr::Instance().CheckFuncOpen(FuncType::FUNC_TYPE_TEAM_HELL);
    UISpriteHelper::SetSprite(m_imgIcon, hasSibling ? "main_btn_team" : "main_btn_team_1", true);
    m_textName->GetNode()->GetRect()->Anchored = hasSibling ? m_namePlace : Vec2{0, 3};
  }
  void OnVisible() override { GameEvent::Get<ITeamUI>().ShowInviteFromOthersUI(false, true); }
  void OnClick() override { Team().TryEnterTeamRoomByTeamPlayType(TeamPlayType::Team); }

 private:
  // Any function that opens may be the one for hard teams, so the picture is chosen again each
  // time.
  void OnFuncOpen() { InitIcon(true); }
  Vec2 m_namePlace;
};

// Connects the room to the game: the window class, the controller that opens it on ShowTeamworkUI,
// and the main button, which is tied to FUNC_TYPE_TEAM_WORK.
void InGame_team_room() {
  RegisterWindows<TeamworkUI>();
  AddController<TeamRoomController>();
  AddMainButton<MainLvPageTeamTipsBtn>(FuncType::FUNC_TYPE_TEAM_WORK, {MainButtonPlace::Match, 10});
}
