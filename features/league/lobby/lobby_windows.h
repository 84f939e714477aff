// The pages and windows of the lobby.
#pragma once

#include "features/league/lobby/league_lobby_ui.h"
#include "game/league/league_data_mgr.h"
#include "ui/league/league_flag_item.h"
#include "ui/player_head/player_head_item.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_loop_list.h"

constexpr int32_t kNoRight = 21210158;  // the text for who may not do that in his position

// "Are you sure?" with the league's two buttons; the second one does what was asked about.
void AskInLeague(const std::string& question, std::array<int32_t, 2> buttons, std::function<void()> act);

// A member in the list, and what can be done about him.
struct LeagueManagerMemberItem
    : Bound<LeagueManagerMemberItem, LeagueManagerMemberItemView, UILoopItemWidget<LeagueManagerMemberItem>> {
  void BindMemberProperty() override;
  void Refresh(const Ref<net::LeagueMemberEntry>& entry);
  void OnClickManageBtn();

 private:
  void ShowCard();
  Ref<net::LeagueMemberEntry> m_entry;
  Handle<PlayerHeadItem> m_head;
};

struct LeagueManagerPage : Bound<LeagueManagerPage, LeagueManagerPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

  void OnClickHydBtn();
  void OnClickStateBtn();
  void OnClickCloseManagerMumeBtn() { m_btnCloseManagerMume->SetActive(false); }
  void OnClickZhuangRangBtn();
  void OnClickViceChairmanBtn() { Appoint(net::LEAGUE_POS{2}); }
  void OnClickManagerBtn() { Appoint(net::LEAGUE_POS{3}); }
  void OnClickMemeberBtn() { Appoint(net::LEAGUE_POS{4}); }
  void OnClickKickMemberBtn();

 private:
  using Member = Ref<net::LeagueMemberEntry>;
  enum Order { kNone = -1, kContribution, kActivity, kOffline, kOnline };  // the arrows of the headings

  void RefreshMemeberList();
  void RefreshTopInfo();
  void SortBy(Order order);
  void OpenMenu(const Member& member, Vec3 place);
  void ShowMenuOf(const Member& member);
  Member TakeSelected();
  void Appoint(net::LEAGUE_POS pos);
  void AskAbout(int32_t question, std::function<void(uint64_t role)> act);

  Handle<UILoopListViewWidget<LeagueManagerMemberItem>> m_list;
  List<Member> m_dataList;
  Order m_order = kNone;
  Member m_selectMember;
};

// Registers the windows that the lobby opens.
void AddApplicationWindows();
void AddSettingWindows();
void AddDescriptionWindows();
