// Founding a league, and what others see of one.
#include "features/league/town/league_windows.h"

#include "base/number.h"
#include "config/rows/league.h"
#include "config/rows/player_level.h"
#include "game/event/IChatUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "proto/league_manage.h"
#include "proto/role.h"
#include "ui/item/cost_item.h"
#include "ui/league/league_flag_item.h"
#include "ui/model/ui_actor_widget.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"
#include "ui/window/window_classes.h"

using net::LEAGUE_POS;
using ResDef::LeagueParamType;

static void ShowPosition(Handle<Text> text, LEAGUE_POS pos) {
  text->SetText(LeagueConfigMgr::GetPosName(pos));
  text->Tint = LeagueHelper::GetLeagueTitleColor(ToInt(pos));
}

struct CreateLeagueUI : Bound<CreateLeagueUI, CreateLeagueUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override {
    AddUIEvent<&CreateLeagueUI::Close>(ILeagueUI_Event::OnCreateLeagueSuccess);
    AddUIEvent<&CreateLeagueUI::OnRole>(ILeagueUI_Event::OnLeagueRoleDataUpdate);
  }
  void OnCreate() override {
    ShowPosition(m_textTitle, LEAGUE_POS::LEAGUE_POS_LEADER);
    m_costItem = CreateWidget<CostItem>(m_itemCostItem);
    m_costItem->Show({.Currency = CostType(), .Needed = Cost()});  // the widget counts his money anew by itself
    if (!CurPlayer()) return;
    m_textPlayerName->SetText(CurPlayer()->roleName);
    CreateWidgetByType<UIActorWidget>(m_tfPlayerModelRoot)->UpdateMainPlayerModel();
  }
  void OnClickCreateBtn() {
    if (!CurPlayer() || !ActorHelper::CheckCurrencyEnough(CostType(), Cost(), true)) return;
    if (LeagueData().HaveOwnLeagueData()) return;
    if (m_inputNode->GetText().empty()) return ShowTip(21150067);
    LeagueNetMgr::Instance().CreateLeagueReq(m_inputNode->GetText());
  }

 private:
  // Another league may have let the player in meanwhile: then he founds none.
  void OnRole() {
    if (LeagueData().HaveOwnLeagueData()) Close();
  }
  static int32_t Param(LeagueParamType id) { return ToInt32(LeagueTables().GetFuncParam(id)); }
  static ResDef::CurrencyType CostType() {
    return static_cast<ResDef::CurrencyType>(Param(LeagueParamType::LEAGUE_CREATE_CURRENCY_TYPE));
  }
  static uint32_t Cost() { return static_cast<uint32_t>(Param(LeagueParamType::LEAGUE_CREATE_CURRENCY_NUM)); }

  Handle<CostItem> m_costItem;
};
void ShowCreateLeague() { UISys::Mgr().ShowWindowAsync<CreateLeagueUI>(); }

struct LeagueDetailMessageUI : Bound<LeagueDetailMessageUI, LeagueDetailMessageUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  void RegisterEvent() override {
    AddUIEvent<&LeagueDetailMessageUI::ShowButtons>(ILeagueUI_Event::OnLeagueRoleDataUpdate);
  }
  void OnCreate() override {
    ShowPosition(m_textPresidentTitle, LEAGUE_POS::LEAGUE_POS_LEADER);
    ShowPosition(m_textViceChairmanTitle, LEAGUE_POS::LEAGUE_POS_VICE_LEADER);
    m_flagItem = CreateWidget<LeagueFlagItem>(m_itemLeagueFlag);
    m_leader.Model = CreateWidgetByType<UIActorWidget>(m_tfPresidentPlayerModelRoot);
    m_deputy.Model = CreateWidgetByType<UIActorWidget>(m_tfViceChairmanPlayerModelRoot);
    const int32_t wait = LeagueData().GetJoinTime();
    const bool waits = !LeagueData().HaveOwnLeagueData() && wait > 0;
    m_textCoolTime->SetActive(waits);
    if (!waits) return;
    Countdown::Show(m_textCoolTime, static_cast<uint32_t>(TimeUtil::GetServerSeconds() + wait), [](int32_t left) {
      return left > 0 ? G::R(21150078, TimeUtil::GetFormatTime(left, FormatTimeType::ChineseHourMinSecType)) : "";
    });
  }

  void Init(const Ref<net::CSGetLeagueDataRes>& reply) {
    m_base = reply->LeagueBaseData;
    const net::LeagueBaseData& league = *m_base;
    m_flagItem->Init(league.LeagueFlag, league.LeagueTotem, league.Level);
    m_textLeagueName->SetText(league.LeagueName);
    m_textLeagueLevel->SetText(Format("Lv.{0}", league.Level));
    m_textLeagueUid->SetText(Format("UID：{0}", league.LeagueID));
    m_textFight->SetText(TextConfigMgr::Numdispose(league.Fight));
    m_textNotice->SetText(league.LeagueNotice.empty() ? G::R(21150075) : league.LeagueNotice);
    const auto level = LeagueTables().GetLeagueGradeConfig(league.Level);
    m_textLeagueNum->SetText(level ? G::R(21150074, reply->LeagueMemberData->MemberCnt, level->PlayerNumLimit)
                                   : "");
    ShowCondition(*league.JoinCondition);
    ShowLeaders(*reply->LeagueMemberData);
    ShowButtons();
  }

  void OnClickApplyBtn() {
    LeagueNetMgr::Instance().LeagueApplyReq(m_base->LeagueID);
    Close();
  }
  void OnClickCancelBtn() {
    LeagueNetMgr::Instance().LeagueCancleApplyReq(m_base->LeagueID);
    Close();
  }
  void OnClickPresidentMsgBtn() { ShowCard(m_leader); }
  void OnClickViceChairmanMsgBtn() { ShowCard(m_deputy); }

 private:
  struct Leader {
    Handle<UIActorWidget> Model;
    Ref<net::CSRoleBaseShowData> Role;  // none: the place is free
  };
  void ShowButtons() {
    if (!m_base) return;
    const LeagueDataMgr& mine = LeagueData();
    const bool hasApplied = mine.CheckIsApplied(m_base->LeagueID);
    m_btnApply->SetActive(!mine.HaveOwnLeagueData() && !hasApplied);
    m_btnCancel->SetActive(!mine.HaveOwnLeagueData() && hasApplied);
  }
  void ShowCondition(const net::CSLeagueJoinCondition& needs) {
    m_textConditionLevel->SetText(needs.Level >= 1 ? G::R(21150076, needs.Level) : "");
    m_textVailType->SetText(needs.CheckType == 1 ? G::R(21150077) : "");
  }
  void ShowLeaders(const net::LeagueMemberData& members) {
    m_leader.Role = m_deputy.Role = nullptr;
    for (const auto& member : Entries(members.MemberList, members.MemberCnt)) {
      if (member->Pos == ToInt(LEAGUE_POS::LEAGUE_POS_LEADER)) m_leader.Role = member->RoleBaseData;
      if (member->Pos == ToInt(LEAGUE_POS::LEAGUE_POS_VICE_LEADER)) m_deputy.Role = member->RoleBaseData;
    }
    Show(m_leader, m_textPresidentPlayerName);
    Show(m_deputy, m_textViceChairmanPresidentPlayerName);
    m_goPresidentPlayer->SetActive(static_cast<bool>(m_leader.Role));
    m_goViceChairmanEmpty->SetActive(!m_deputy.Role);
  }
  static void Show(const Leader& leader, Handle<Text> name) {
    leader.Model->m_go->SetActive(static_cast<bool>(leader.Role));
    name->SetText(leader.Role ? leader.Role->RoleName : "");
    if (leader.Role)
      leader.Model->UpdatePlayerModel(static_cast<ResDef::RoleBodyType>(leader.Role->Sex), leader.Role->ClothID,
                                      leader.Role->GunID);
  }
  static void ShowCard(const Leader& leader) {
    if (leader.Role)
      GameEvent::Get<IChatUI>().ShowPlayerDetail(leader.Role->RoleID, leader.Role->WorldID, leader.Role->Uin,
                                                 leader.Role->RoleName);
  }

  Ref<net::LeagueBaseData> m_base;
  Handle<LeagueFlagItem> m_flagItem;
  Leader m_leader, m_deputy;
};

// When a second answer comes, it fills the window that is open.
static void ShowDetails(const Ref<net::CSGetLeagueDataRes>& reply) {
  UISys::Mgr().ShowWindowAsync<LeagueDetailMessageUI>([&](auto window) { window->Init(reply); });
}

void AddLeagueWindows() {
  RegisterWindows<CreateLeagueUI, LeagueDetailMessageUI>();
  GameEvent::AddListener(ILeagueUI_Event::OnGetLeagueDataRes,
                         Delegate<void(Ref<net::CSGetLeagueDataRes>)>::Fn(&LeagueData(), &ShowDetails));
}
