#include "config/rows/league.h"
#include "features/league/town/league_windows.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "proto/rank.h"
#include "ui/league/league_flag_item.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_loop_list.h"

struct LeagueListItem : Bound<LeagueListItem, LeagueListItemView, UILoopItemWidget<LeagueListItem>> {
  void Refresh(const Ref<net::LeagueShowData>& league) {
    m_data = league;
    LoopItem->About = league->LeagueID;
    m_textName->SetText(league->LeagueName);
    m_textFight->SetText(TextConfigMgr::Numdispose(league->Fight));
    const auto level = LeagueTables().GetLeagueGradeConfig(league->Level);
    m_textNumMsg->SetText(level ? G::R(21150074, league->MemberCnt, level->PlayerNumLimit) : "");
    const int32_t needs = league->JoinCondition->Level;
    m_textJoinCondition->SetText(needs > 0 ? G::R(21150080, needs) : "");
    const bool hasApplied = LeagueData().CheckIsApplied(league->LeagueID);
    m_btnJoin->SetActive(!hasApplied);
    m_btnCancel->SetActive(hasApplied);
    if (!m_flag) m_flag = CreateWidget<LeagueFlagItem>(m_itemLeagueFlag);
    m_flag->Init(
        league->LeagueFlag, league->LeagueTotem, league->Level,
        Delegate<void()>::Fn(this, [id = league->LeagueID] { LeagueNetMgr::Instance().GetLeagueDataReq(id); }));
  }
  void OnClickJoinBtn() { LeagueNetMgr::Instance().LeagueApplyReq(m_data->LeagueID); }
  void OnClickCancelBtn() { LeagueNetMgr::Instance().LeagueCancleApplyReq(m_data->LeagueID); }

 private:
  Ref<net::LeagueShowData> m_data;
  Handle<LeagueFlagItem> m_flag;
};

struct LeagueListUI : Bound<LeagueListUI, LeagueListUIView, UIWindowWidget> {
  void BindMemberProperty() override {
    m_list = CreateWidget<UILoopListViewWidget<LeagueListItem>>(m_scrollRect->GetNode());
  }
  void RegisterEvent() override {
    m_inputFile->OnEnter.Add<&LeagueListUI::OnClickSearchBtn>(this);
    m_inputFile->OnEndEdit.Add<&LeagueListUI::OnTyped>(this);
    AddUIEvent<&LeagueListUI::RefreshPage>(ILeagueUI_Event::NotifyLeagueListUpdate);
    AddUIEvent<&LeagueListUI::OnRole>(ILeagueUI_Event::OnLeagueRoleDataUpdate);
    AddUIEvent<&LeagueListUI::OnLineIsBack>(ICommLogicEvent_Event::OnRoleResumed);
    AddUIEvent<&LeagueListUI::OnLineIsBack>(ICommLogicEvent_Event::OnRoleReconnected);
  }
  void OnCreate() override { OnRole(); }
  // Who comes back to what he has searched for may tap on it at once: no other league may have taken its place.
  void OnVisible() override {
    m_searched.empty() ? LeagueNetMgr::Instance().RefreshLeagueListReq()
                       : LeagueNetMgr::Instance().SearchLeagueReq(m_searched);
  }

  void OnClickSearchBtn() {
    if (LeagueData().HaveOwnLeagueData()) return;
    if (m_inputFile->GetText().empty()) return ShowTip(21150067);
    m_searched = m_inputFile->GetText();
    LeagueNetMgr::Instance().SearchLeagueReq(m_searched);
  }
  void OnClickRandomJoinBtn() { LeagueNetMgr::Instance().LeagueRandEnterReq(); }
  void OnClickCreateBtn() { ShowCreateLeague(); }
  void OnClickRankBtn() {
    GameEvent::Get<ILeagueUI>().ShowLeagueRankUI(net::CSRankIDCommonList::RANKID_LEAGUE_FIGHT);
  }
  void OnClickRuleEnterBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21142003)); }

 private:
  // Who empties the field wants to see all leagues again.
  void OnTyped(const std::string& name) {
    if (name.empty() && !std::exchange(m_searched, "").empty()) OnVisible();
  }
  // The answer may have been lost with the line: then there seem to be no leagues.
  void OnLineIsBack() {
    if (Visible() && LeagueData().GetLeagueList().empty()) OnVisible();
  }
  void OnRole() {
    RefreshPage();
    ShowWait();
  }
  void RefreshPage() {
    const auto& leagues = LeagueData().GetLeagueList();
    m_list->ShowAll(leagues, &LeagueListItem::Refresh);
    m_goEmpty->SetActive(leagues.empty());
    m_btnRandomJoin->SetActive(!leagues.empty());
    m_btnCreate->GetNode()->GetRect()->Anchored.x = leagues.empty() ? 0 : 190;
  }
  // A player who has left a league waits before he may join the next one.
  void ShowWait() {
    const int32_t left = LeagueData().GetJoinTime();
    const uint32_t until = left > 0 ? static_cast<uint32_t>(TimeUtil::GetServerSeconds() + left) : 0;
    Countdown::Show(m_textCoolTime, until, [](int32_t seconds) {
      return seconds > 0 ? G::R(21150078, TimeUtil::GetFormatTime(seconds, FormatTimeType::ChineseHourMinSecType))
                         : "";
    });
  }

  Handle<UILoopListViewWidget<LeagueListItem>> m_list;
  std::string m_searched;  // the list holds only what this has found; empty: all
};

Handle<UIWindowWidget> ShowLeagueList(UIWindowBase& page, Handle<Node> place) {
  return page.CreateWidgetByType<LeagueListUI>(place);
}
