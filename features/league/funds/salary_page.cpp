// What the league pays: its pool, the wages of the week and of each position, and who has filled the pool.
#include <algorithm>

#include "config/rows/league.h"
#include "core/time/game_time.h"
#include "core/util/vq_zunda_util.h"
#include "features/league/funds/league_funds.h"
#include "features/league/funds/salary_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/league/league_systems.h"
#include "game/net/entries.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_member.h"
#include "proto/role.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/player_head/player_head_item.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

using ResDef::LeagueParamType;

static float Param(LeagueParamType id) { return LeagueTables().GetFuncParam(id); }

struct LeagueSalaryPaoMaDeng : Bound<LeagueSalaryPaoMaDeng, LeagueSalaryPaoMaDengView, UIWindowWidget> {
  void BindMemberProperty() override { m_head = CreateWidget<PlayerHeadItem>(m_itemHead); }
  void OnClickShowLogBtn() { ShowSalaryLog(); }

  bool IsMoving() const { return m_go->ActiveSelf(); }
  void Start(const net::CSLeagueAddSalaryPoolRecord& record) {
    constexpr int32_t kHeight = 200;
    auto role = MakeRef<net::CSRoleBaseShowData>();
    role->Head = static_cast<uint16_t>(record.HeadID);
    role->HeadSex = record.HeadSex;
    role->Sex = record.Sex;
    m_head->SetValue(role);
    m_textPlayerName->SetText(record.RoleName);
    m_textGetNum->SetText(std::to_string(record.SalaryPoolAddValue));
    m_go->SetActive(true);
    m_go->GetRect()->Anchored = {Edge(), static_cast<float>(VqZundaUtil::RandomRangeInt(-kHeight, kHeight))};
  }
  void Move(float seconds) {
    constexpr float kSpeed = 200;
    float& x = m_go->GetRect()->Anchored.x;
    x -= kSpeed * seconds;
    if (x < -Edge()) m_go->SetActive(false);
  }

 private:
  float Edge() const { return (m_go->GetRect()->SizeDelta.x + UISys::Mgr().GetCanvasWidthAndHeight().x) / 2; }
  Handle<PlayerHeadItem> m_head;
};

void LeagueSalaryPage::RegisterEvent() {
  AddUIEvent<&LeagueSalaryPage::RefreshUI>(ILeagueUI_Event::LeagueLeagueSalaryData);
  AddUIEvent<&LeagueSalaryPage::RefreshBoxState>(ILeagueUI_Event::OnLeagueRoleDataUpdate);
  AddUIEvent<&LeagueSalaryPage::RefreshBoxState>(ILeagueUI_Event::LeagueLeagueGetReward);
}

void LeagueSalaryPage::RefreshUI() {
  const auto& wages = LeagueData().LeagueSalaryData();
  const bool isOpen = wages && wages->IsOpen != 0;
  m_goOpenBottom->SetActive(isOpen);
  m_goBottom->SetActive(!isOpen);
  const float part = Param(LeagueParamType::LEAGUE_CHARGE_DIAMOND_TRANSFORM_RADIO) * 100;
  m_textRatio->SetText(G::R(21210076, part));
  if (isOpen) ShowPool();
  RefreshBoxState();
  CollectNews();
}

void LeagueSalaryPage::ShowPool() {
  const net::CSNotifyLeagueSalaryData& wages = *LeagueData().LeagueSalaryData();
  m_textHuobi5->SetText(std::to_string(wages.BaseSalaryPoolValue));
  m_textHuobi1->SetText(std::to_string(wages.ChargeSalaryPoolValue));
  m_textChargedCnt->SetText(G::R(21210072, wages.ChargeCnt));
  const auto& members = LeagueData().LeagueMemberData();
  m_goMan->SetActive(members && wages.ChargeCnt >= members->MemberCnt);
  const auto most = static_cast<int32_t>(Param(LeagueParamType::LEAGUE_SEND_SALARYPOOL_BOOTY_LIMIT));
  const int32_t all = wages.BaseSalaryPoolValue + wages.ChargeSalaryPoolValue;
  m_textGetNumTtile->SetText(std::to_string(all));
  m_textHuobi3->SetText(std::to_string(std::min(all, most)));

  const float needed = Param(LeagueParamType::LEAGUE_WEEK_SALARY_MIN_CONTRIBUTION);
  const bool isEnough = static_cast<float>(wages.Contribution) >= needed;
  m_textSelfNum->SetText(G::R(isEnough ? 21210074 : 21210073, wages.Contribution));
  m_textEnoughInfo->SetText(G::R(21210075, needed));
  m_goEnoughBottom->SetActive(!isEnough);
  m_textGetNum->SetActive(isEnough);
  m_textGetNum->SetText(G::R(21210071, wages.RecvValue));
}

void LeagueSalaryPage::RefreshBoxState() {
  const auto& role = LeagueData().GetLeagueRoleData();
  if (!role) return;
  const auto show = [](Handle<Button> box, std::string_view picture, uint32_t claimed) {
    UISpriteHelper::SetSprite(box->GetNode()->Find("m_imgBox")->Get<Image>(),
                              std::string(picture) + (claimed != 0 ? "_2" : "_1"));
  };
  show(m_btnWeek, "box_101", role->WeekSalaryLastRecvTime);
  show(m_btnJob, "box_102", role->MonthSalaryLastRecvTime);
}

void LeagueSalaryPage::OnClickRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21210070)); }
void LeagueSalaryPage::OnClickGetRuleBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21180012)); }
void LeagueSalaryPage::OnClickLeiJiRuleBtn() { ShowSalaryLog(); }
void LeagueSalaryPage::OnClickRankBtn() { OpenFullWindow("LeagueSalaryRankUI"); }
void LeagueSalaryPage::OnClickWeekBtn() { ShowSalary(SalaryType::WEEKSALARY); }
void LeagueSalaryPage::OnClickJobBtn() { ShowSalary(SalaryType::JOBSALARY); }
void LeagueSalaryPage::OnClickAddGongXianBtn() { OpenLeagueSystem(LeagueTitleType::Mission); }
void LeagueSalaryPage::OnClickAddPriceBtn() { GameEvent::Get<IShopUI>().ShowQuickBuyUI(); }

// --- Members who have added to the pool: records that the player hasn't seen move over the page, one after
// another.

void LeagueSalaryPage::CollectNews() {
  const auto& wages = LeagueData().LeagueSalaryData();
  m_news = wages ? Entries(wages->RecordList, wages->RecordCnt) : List<Record>();
  std::erase_if(m_news, [](const Record& each) { return each->RecordTime <= LeagueData().LookRecordTime; });
  std::ranges::stable_sort(m_news, {}, [](const Record& each) { return each->RecordTime; });
}
void LeagueSalaryPage::OnUpdate() {
  for (const auto& line : m_pmdList) {
    if (line->IsMoving()) line->Move(GameTime::deltaTime);
  }
  m_nextPmdTime -= GameTime::deltaTime;
  if (m_nextPmdTime < 0) SendNews();
}
void LeagueSalaryPage::SendNews() {
  constexpr float kLeast = 1, kMost = 2.5f;
  m_nextPmdTime = VqZundaUtil::RandomRangeFloat(kLeast, kMost);
  if (m_news.empty()) return;
  const auto record = m_news.front();
  m_news.erase(m_news.begin());
  auto line = std::ranges::find_if(m_pmdList, [](const auto& each) { return !each->IsMoving(); });
  if (line == m_pmdList.end())
    line = m_pmdList.insert(line, CreateWidgetByPrefab<LeagueSalaryPaoMaDeng>(m_itemPmd, m_tfPmdRoot));
  (*line)->Start(*record);
  LeagueData().LookRecordTime = record->RecordTime;
  LeagueNetMgr::Instance().LeagueSalaryPmdRecordReq(record->RecordTime);
}
