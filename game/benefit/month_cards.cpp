/*
 * Keeps what the server tells of month cards and answers from it. Data and config arrive as
 * separate messages through the handlers that MonthlyCardNetMgr registers, are stored whole, and
 * raise OnMonthlyDataChange; queries search them anew and find nothing while a message is missing.
 * OnUpdate raises the same event when only the clock has changed the answers. Claims go out
 * through MonthlyCardNetMgr and leave the stored data alone.
 */
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/player_level.h"
#include "core/package/sdk_event.h"
#include "game/benefit/benefits.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ImonthlyCard.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "proto/login_award.h"

namespace {
constexpr auto kNormal = static_cast<uint32_t>(net::MonthlyCardType::Normal);
constexpr auto kLuxury = static_cast<uint32_t>(net::MonthlyCardType::Luxury);

// Now and Local both give seconds in the server's zone: an end time has to go through Local before
// it is compared with Now.
uint32_t Now() { return static_cast<uint32_t>(TimeUtil::GetSvrLocalSec()); }
uint32_t Local(double utc) { return static_cast<uint32_t>(TimeUtil::UTCToSvrLocalSec(utc)); }
}  // namespace

// Raises no event itself. m_shown still has the old state, so the next OnUpdate sees that a held
// card is gone and tells the windows.
void MonthlyCardDataMgr::ClearData() {
  m_monthlyCardData = nullptr;
  m_monthlyCardCfg = nullptr;
}

// The server may tell of a new day while the clock here still says yesterday, and is silent when a card runs out.
void MonthlyCardDataMgr::OnUpdate() {
  constexpr uint32_t kDay = 86400;
  // Whole days: 8683200 / 86400 is 100, and from 8726400, the next midnight, it is 101.
  const Shown now{Now() / kDay, HaveBuyYueKa(kNormal), HaveBuyYueKa(kLuxury)};
  // The new state is stored before the event goes out, so a change is told once. m_shown starts at
  // day 0, which makes the first update raise the event too.
  if (std::exchange(m_shown, now) != now) GameEvent::Get<ImonthlyCard>().OnMonthlyDataChange();
}

// The first data after a login is no purchase.
void MonthlyCardDataMgr::OnNotifyMonthlyCardData(const Data& data) {
  // Not held by the old data, held by the new: a longer end for a held card doesn't count, a card
  // bought again after it ran out does. This works only before m_monthlyCardData is replaced
  // below.
  auto isBought = [&](uint32_t type) {
    return m_monthlyCardData && !HaveBuyYueKa(type) && HaveBuyYueKa(data, type);
  };
  if (isBought(kNormal)) ReportToSdk("OtherCustomEvents", "rich_monthcard");
  if (isBought(kLuxury)) ReportToSdk("OtherCustomEvents", "adsfree_monthcard");
  m_monthlyCardData = data;
  GameEvent::Get<ImonthlyCard>().OnMonthlyDataChange();
}
void MonthlyCardDataMgr::OnNotifyMonthlyCardCfg(const Ref<net::CSNotifyMonthCardCfg>& config) {
  m_monthlyCardCfg = config;
  GameEvent::Get<ImonthlyCard>().OnMonthlyDataChange();
}

Ref<net::CSMonthCardDataEntry> MonthlyCardDataMgr::EntryOf(const Data& data, uint32_t type) {
  // The test for data in the condition makes a missing message end as no entry. Only the first
  // MonthCardCnt entries count.
  for (int32_t i = 0; data && i < data->MonthCardCnt; ++i) {
    if (data->MonthCardList[i]->Type == type) return data->MonthCardList[i];
  }
  return nullptr;
}
uint32_t MonthlyCardDataMgr::GetEndTime(const Data& data, uint32_t type) {
  Ref<net::CSMonthCardDataEntry> card = EntryOf(data, type);
  return card ? Local(card->EndTime) : 0;
}
bool MonthlyCardDataMgr::HaveBuyYueKa(const Data& data, uint32_t type) { return Now() < GetEndTime(data, type); }
bool MonthlyCardDataMgr::IsGetDailyReward(uint32_t type) const {
  Ref<net::CSMonthCardDataEntry> card = EntryOf(m_monthlyCardData, type);
  // RecvTime 0 counts as not taken. It goes to IsToday as sent, without Local, unlike the end
  // times.
  return card && card->RecvTime != 0 && TimeUtil::IsToday(card->RecvTime);
}
uint32_t MonthlyCardDataMgr::GetRemainDay(uint32_t type) const {
  bool isHeld = HaveBuyYueKa(type) && GetMonthCardCfg(type);
  return isHeld ? TimeUtil::CalcDiffDay(Now(), GetEndTime(type), 0) : 0;
}

MonthlyCardDataMgr::CardConfig MonthlyCardDataMgr::GetMonthCardCfg(uint32_t type) const {
  for (int32_t i = 0; m_monthlyCardCfg && i < m_monthlyCardCfg->CardCnt; ++i) {
    if (m_monthlyCardCfg->CardList[i]->Type == type) return m_monthlyCardCfg->CardList[i];
  }
  return nullptr;
}
List<Ref<net::CSPrivilegeCfgEntry>> MonthlyCardDataMgr::GetPrivilegeListByType(uint32_t type) const {
  List<Ref<net::CSPrivilegeCfgEntry>> privileges;
  CardConfig card = GetMonthCardCfg(type);
  for (int32_t i = 0; card && i < card->PrivilegeCnt; ++i) privileges.push_back(card->PrivilegeList[i]);
  return privileges;
}
List<Ref<net::CSMonthCardScoreCfgEntry>> MonthlyCardDataMgr::GetScoreCfgList() const {
  List<Ref<net::CSMonthCardScoreCfgEntry>> scores;
  for (int32_t i = 0; m_monthlyCardCfg && i < m_monthlyCardCfg->ScoreCfgCnt; ++i) {
    scores.push_back(m_monthlyCardCfg->ScoreCfgList[i]);
  }
  return scores;
}

bool MonthlyCardDataMgr::CheckHaveScoreAward() const {
  if (!CurPlayer() || !m_monthlyCardData) return false;
  uint32_t score = CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_MONTH_CARD_SCORE);
  for (const Ref<net::CSMonthCardScoreCfgEntry>& mark : GetScoreCfgList()) {
    // With marks 100 and 200, a score of 100 and nothing taken, the first mark is due; once
    // RecvMaxScore is 100, that one is out and 200 isn't reached. Widening to int64_t keeps signed
    // and unsigned from mixing in the comparison.
    if (int64_t{mark->Score} > m_monthlyCardData->RecvMaxScore && score >= mark->Score) return true;
  }
  return false;
}
bool MonthlyCardDataMgr::CheckHaveRed() const {
  auto isDue = [&](uint32_t type) { return HaveBuyYueKa(type) && !IsGetDailyReward(type); };
  return isDue(kNormal) || isDue(kLuxury) || CheckHaveScoreAward();
}
bool MonthlyCardDataMgr::CheckActiveIsOpen() {
  return ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_MONTH_CARD_ACT) &&
         FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_MONTHLY_CARD);
}

void MonthlyCardNetMgr::Init() {
  RegCmdHandle<&MonthlyCardDataMgr::OnNotifyMonthlyCardCfg>(&MonthlyCards());
  RegCmdHandle<&MonthlyCardDataMgr::OnNotifyMonthlyCardData>(&MonthlyCards());
}
// Changes nothing here: the reward counts as taken only when new data with its RecvTime arrives.
void MonthlyCardNetMgr::MonthlyCardBuyReq(uint32_t type) {
  Request<net::CSRecvMonthCardAwardReq> request;
  request->Type = type;
  request.Claim<net::CSRecvMonthCardAwardRes>();
}
void MonthlyCardNetMgr::MonthlyCardScoreReq() {
  Request<net::CSRecvMonthCardScoreReq>().Claim<net::CSRecvMonthCardScoreRes>();
}
