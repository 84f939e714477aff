// The pairs that have come furthest, today and this week.
#include "base/dict.h"
#include "config/rows/ranking.h"
#include "features/challenges/team_hell/team_hell_ui.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/rankings/player_rank_net_mgr.h"
#include "game/tables/rank_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/role.h"
#include "ui/ranking/act_rank_pages.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/social/comm_give_like_widget.h"
#include "ui/tabs/switch_page_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

namespace {
constexpr int32_t kDaily = ToInt(net::CSRankIDCommonList::RANKID_TEAM_HELL_DAILY);
constexpr int32_t kWeekly = ToInt(net::CSRankIDCommonList::RANKID_TEAM_HELL_WEEK);
}  // namespace

enum class EmTeamRankType : int32_t { RankPage, RewardPage };

struct EmTeamRankUI : Bound<EmTeamRankUI, EmTeamRankUIView, UIWindow> {
  bool IsFullScreen() override { return true; }
  void BindMemberProperty() override {
    SetFit(m_rectContainer, true, 0, true);
    for (Item<RankUIShowModelItemView> place : {m_itemFirst, m_itemSecond}) {
      m_best.push_back(CreateWidget<RankUIShowModelItem>(place));
      m_best.back()->CloseModelLikeBtn();
      m_best.back()->m_imgRankNum->SetActive(false);  // both players of a pair share their place
      m_best.back()->BindClickEvent<&EmTeamRankUI::OnClickPlayer>(this);
    }
    m_like = CreateWidget<CommGiveLikeWidget>(m_itemLike);
    m_like->Init(Delegate<void()>::Of<&EmTeamRankUI::Like>(this));
    const int32_t rankings[] = {kDaily, kWeekly};
    ShowAll(m_tabs, rankings, m_tfTabs, Handle<Node>(m_itemTab), [&](SwitchTabItem& tab, int32_t ranking) {
      const auto row = RankConfigMgr::Instance().GetRankCfgById(static_cast<uint32_t>(ranking));
      tab.UpdateTabName(row ? row->RankName : "", false);
      tab.BindClickEvent<&EmTeamRankUI::OnClickTab>(this, ranking);
    });
    m_pages = MakeRef<SwitchPageMgr>(m_tfPageTabs, m_tfPages, this);
    m_pages->BindChildPage<ActRankPage>(ToInt(EmTeamRankType::RankPage), 21001042);
    m_pages->BindChildPage<ActRankRewardPage>(ToInt(EmTeamRankType::RewardPage), 21001041);
    m_pages->AddSwitchAction(Delegate<void(int32_t, int32_t)>::Of<&EmTeamRankUI::OnPage>(this));
  }
  void RegisterEvent() override { AddUIEvent<&EmTeamRankUI::Refresh>(IPlayerRankUI_Event::OnPlayerRankChanged); }

  void Init(int32_t ranking, int32_t page) {
    m_ranking = ranking;
    m_pages->CreatTab<SwitchTabItem>(page, m_itemPageTab, true, false);
    ShowRanking(ranking);
  }
  void OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUITakeTitle(G::R(20360082), G::R(21170067)); }

 private:
  void OnClickTab(Handle<SwitchTabItem> tab) {
    if (tab->EventParam1<int32_t>() != m_ranking) ShowRanking(tab->EventParam1<int32_t>());
  }
  void ShowRanking(int32_t ranking) {
    constexpr int32_t kToday = 21150183, kThisWeek = 21150185;
    m_ranking = ranking;
    m_textTitle->SetText(G::R(ranking == kDaily ? kToday : kThisWeek));
    AskForRanking(ranking);
    OnPage(0, m_pages->GetCurShowType());
    Refresh();
  }
  void OnPage(int32_t, int32_t page) {
    constexpr int32_t kDayIsOver = 21170070, kWeekIsOver = 21170071;
    m_textRewardHint->SetActive(page == ToInt(EmTeamRankType::RewardPage));
    m_textRewardHint->SetText(G::R(m_ranking == kDaily ? kDayIsOver : kWeekIsOver));
    if (page == ToInt(EmTeamRankType::RankPage)) {
      if (const auto shown = m_pages->GetChildPage<ActRankPage>()) shown->RefreshUI(m_ranking);
    } else if (const auto shown = m_pages->GetChildPage<ActRankRewardPage>()) {
      shown->RefreshUI(m_ranking);
    }
  }

  // Refreshes the head of the window. The pages follow the ranking by themselves.
  void Refresh() {
    const auto ranking = GetRanking(m_ranking);
    const PlayerRankDataMgr& rankings = PlayerRankData();
    m_first = ranking && !ranking->Players.empty() ? ranking->Players[0] : nullptr;
    for (int32_t i = 0; i < 2; ++i) m_best[static_cast<size_t>(i)]->RefreshItem(m_ranking, m_first, 1, i);
    for (size_t i = 0; i < m_tabs.size(); ++i) {
      const int32_t tab = i == 0 ? kDaily : kWeekly;
      m_tabs[i]->SetState(tab == m_ranking);
      m_tabs[i]->SetRedNote(rankings.CheckRankRedPoint(tab));
    }
    m_pages->SetTabRedNode(ToInt(EmTeamRankType::RankPage), rankings.CheckRankRedPoint(m_ranking));
    ShowLikes();
  }
  // A pair is liked together.
  void ShowLikes() {
    const PlayerRankDataMgr& rankings = PlayerRankData();
    m_like->Show(m_first && m_first->BaseShowCnt > 1);
    if (!m_like->Visible()) return;
    const auto likes = rankings.GetRankLikeEntry(m_ranking, Pair());
    const bool isLiked = rankings.IsLiked(m_ranking, Pair());
    m_like->SetGray(isLiked);
    m_like->SetLikeNum(likes ? likes->Like : 0);
    if (!likes || likes->Like == 0) {
      m_like->m_textLikeNum->SetActive(false);
      m_like->m_textLikeNum_Gray->SetActive(false);
    }
    m_like->SetRedPointActive(!isLiked && rankings.GetTodayLikeRemain() > 0);
  }
  PlayerRankDataMgr::RoleIds Pair() const {
    return {m_first->BaseShowData[0]->RoleID, m_first->BaseShowData[1]->RoleID};
  }
  void Like() {
    const auto [one, other] = Pair();
    if (one != 0 && other != 0) PlayerRankNetMgr::Instance().SetRankLikeReq(m_ranking, one, other, 1);
  }
  void OnClickPlayer(Handle<RankUIShowModelItem> item) {
    if (const auto player = item->Player()) ShowRankedPlayer(*player, {.Own = 0});
  }

  int32_t m_ranking = kDaily;
  Ref<net::CSPlayerRankData> m_first;  // none: nobody yet
  std::vector<Handle<RankUIShowModelItem>> m_best;
  Handle<CommGiveLikeWidget> m_like;
  std::vector<Handle<SwitchTabItem>> m_tabs;
  Ref<SwitchPageMgr> m_pages;
};

class TeamRanksController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&TeamRanksController::ShowRanks>(ITeamUI_Event::OnShowEmTeamRankUI, this);
  }

 private:
  void ShowRanks(net::CSRankIDCommonList ranking, EmTeamRankType page) {
    UISys::Mgr().ShowFullWindowAsync<EmTeamRankUI>(
        [=](auto window) { window->Init(ToInt(ranking), ToInt(page)); });
  }
};

void RegisterTeamRanks() {
  RegisterWindows<EmTeamRankUI>();
  AddController<TeamRanksController>();
}
