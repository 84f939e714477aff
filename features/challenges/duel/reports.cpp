#include "config/rows/duel.h"
#include "features/challenges/duel/damage.h"
#include "features/challenges/duel/duel_windows.h"
#include "game/event/IPvpUI.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/duel.h"
#include "proto/role.h"
#include "ui/window/ui_sys.h"

static std::string TimeOf(uint32_t time) {
  const Date then = TimeUtil::UTCToSvrLocalDateTime(time);
  const bool isToday = then.DayNumber() == TimeUtil::GetSvrDateTime().DayNumber();
  return then.Text(isToday ? "HH:mm" : "yyyy-MM-dd HH:mm");
}

void PvpWarReportUIReportItem::BindMemberProperty() { m_head = CreateWidget<PlayerHeadItem>(m_itemHead); }
void PvpWarReportUIReportItem::Init(const PvpChallengeDataMgr::Report& report) {
  constexpr int32_t kServer = 21150118, kWon = 21150127, kLost = 21150128, kAttack = 21170042, kDefence = 21170043;
  m_report = report;
  const net::CSRoleBaseShowData& other = *report->OtherPlayerData;
  const bool isAttack = report->Atk != 0, hasWon = isAttack == (report->Win != 0);
  m_head->SetValue(report->OtherPlayerData, true);
  m_textName->SetText(other.RoleName);
  m_textFight->SetText(TextConfigMgr::Numdispose(other.PvpDuelFightVal));
  m_textServer->SetActive(other.WorldID > 0);
  m_textServer->SetText(G::R(kServer, other.WorldID));
  m_textAddRank->SetText(G::R(hasWon ? kWon : kLost, report->AddScore));
  m_goWinNode->SetActive(hasWon);
  m_goLoseNode->SetActive(!hasWon);
  m_textBehavior->SetText(G::R(isAttack ? kAttack : kDefence));
  m_textTime->SetText(TimeOf(report->Time));
}
void PvpWarReportUIReportItem::OnClickDetailsBtn() {
  UISys::Mgr().CloseWindow<PvpDamageResultUI>();  // the window may show another report
  UISys::Mgr().ShowWindowAsync<PvpDamageResultUI>(
      [this](Handle<PvpDamageResultUI> window) { window->Init(m_report); });
}

void PvpWarReportUI::BindMemberProperty() {
  m_list = CreateWidget<UILoopListViewWidget<PvpWarReportUIReportItem>>(m_scrollContent->GetNode());
}
void PvpWarReportUI::RegisterEvent() {
  AddUIEvent<&PvpWarReportUI::RefreshUI>(IPvpUI_Event::UpdatePvpDuelBattleRecordData);
}
void PvpWarReportUI::RefreshUI() {
  List<PvpChallengeDataMgr::Report> reports = PvpChallengeData().BattleRecordEntryList();
  const auto most = static_cast<size_t>(
      PvpConfigMgr::Instance().GetPvpParamCfgVal(ResDef::PvpDuelFuncID::PVP_FUNC_WAR_REPORT_MAX_SHOW_COUNT));
  if (reports.size() > most) reports.resize(most);
  m_goEmpty->SetActive(reports.empty());
  m_list->ShowAll(std::move(reports), &PvpWarReportUIReportItem::Init);
}
