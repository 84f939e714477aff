#include "features/challenges/bosses/boss_window.h"

#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/shop.h"
#include "features/challenges/page/buy_attempts.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "game/welfare/activity_notices.h"
#include "proto/activity.h"
#include "proto/rank.h"
#include "proto/shop.h"
#include "ui/currency/currency_display_block.h"
#include "ui/model/show_figure.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/countdown.h"

using ResDef::CurrencyType;

namespace {
// Both bosses have their texts in this order; the numbers between these aren't shown here.
enum Texts : int32_t {
  kRule = 1,
  kTimeLeft,
  kAttempts,
  kTotalDamage,
  kOpensIn = 6,
  kBoughtToday = 9,
  kBuyOne,
  kSweepDamage,
  kSweep,
  kNotFoughtYet = 14,
  kBoughtAll,
  kBuyAndSweep,
  kNoAttempts
};

std::string ClockText(int32_t secondsLeft) {
  return TimeUtil::GetFormatTime(secondsLeft, FormatTimeType::DayToHourMinSecType, " : ");
}
}  // namespace

template <class... A>
std::string BossWindow::Words(int32_t which, const A&... values) const {
  return G::R(m_kind.Texts + which, values...);
}
std::string BossWindow::DamageText(int64_t damage) const {
  return TextConfigMgr::Numdispose(static_cast<uint64_t>(damage));
}

void BossWindow::BindMemberProperty() {
  CreateWidgetByType<CurrencyDisplayBlock>(m_rectTop)->SetShowType(CurrencyType::CURRENCY_GOLD,
                                                                   CurrencyType::CURRENCY_DIAMOND);
}
void BossWindow::RegisterEvent() {
  using Self = BossWindow;
  AddUIEvent<&Self::OnNextOpenTime>(ICommUI_Event::UpdateActivityNextOpenTime);
  AddUIEvent<&Self::Init>(IFuncOpenLogic_Event::OnFuncOpenDataChange);
  AddUIEvent<&Self::Init>(ICommUI_Event::OnActivityOpenChg);
  AddUIEvent<&Self::OnBossData>(IWorldBossUI_Event::OnPlayerWorldBossDataUpdate);
  AddUIEvent<&Self::RefreshRankUI>(IPlayerRankUI_Event::OnPlayerRankChanged);
}
void BossWindow::OnCreate() {
  constexpr uint32_t kMist = 176;
  SetFit(m_rectContainer, true);
  CreateUIEffect(kMist, m_tfEffFenWei);
  OnBossData();
}
void BossWindow::AskForPlaces() { AskForRanking(static_cast<int32_t>(m_kind.Ranking), true); }

void BossWindow::OnBossData() {
  Init();
  RefreshSoon<&BossWindow::AskForPlaces>();
}

void BossWindow::Init() {
  if (!Boss().ChallengeCfg()) return;
  m_textSanDangDamage->SetText(Words(kSweepDamage, DamageText(Boss().GetSaoDangDamage())));
  m_textRemainCnt->SetText(Words(kAttempts, Boss().GetAttempts().Left()));
  m_textTotalDamge->SetText(Words(kTotalDamage, DamageText(Boss().GetTotalDamage())));
  m_chapterCfg = LevelTables().GetChapterCfg(Boss().ChapterID());
  ShowTimes();
  ShowBoss();
  RefreshRankUI();
}
// How long the boss can still be fought, or when he comes back.
void BossWindow::ShowTimes() {
  const auto entry = ActivityDataMgr::Instance().GetActivityEntry(Boss().Activity);
  const bool isOpen = static_cast<bool>(entry);
  m_textOpenTime->SetActive(!isOpen);
  m_goWeiKaiQi->SetActive(!isOpen);
  m_textTime->SetActive(isOpen);
  m_goButtonGroup->SetActive(isOpen);
  if (!isOpen) return MainActivityNetMgr::Instance().GetActivityNextOpenTimeReq(Boss().Activity);
  Countdown::Show(m_textTime, entry->EndTime,
                  [this](int32_t secondsLeft) { return Words(kTimeLeft, ClockText(secondsLeft)); });
}
void BossWindow::OnNextOpenTime(int32_t activity, int32_t openTime) {
  if (activity != static_cast<int32_t>(Boss().Activity) || openTime < 0) return;
  Countdown::Show(m_textOpenTime, static_cast<uint32_t>(openTime),
                  [this](int32_t secondsLeft) { return Words(kOpensIn, ClockText(secondsLeft)); });
}
void BossWindow::ShowFigure(uint32_t model, float scale) {
  constexpr int32_t kOrder = 5;
  ::ShowFigure(*this, m_actorModel, m_tfBossModel, {.Model = model, .Scale = scale, .Order = kOrder});
}

void BossWindow::RefreshRankUI() {
  const Ptr<const ::Ranking> ranking = GetRanking(static_cast<int32_t>(m_kind.Ranking));
  if (!ranking) return;
  const bool hasPlace = ranking->SelfRanking > 0;
  m_textRank->SetActive(hasPlace);
  m_goZanWuTips->SetActive(!hasPlace);
  m_textRank->SetText(std::to_string(ranking->SelfRanking));
  ShowTopThree(*ranking);
}

void BossWindow::OnClickHelpBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(Words(kRule)); }
void BossWindow::OnClickRewardBtn() { GameEvent::Get<ICommUI>().ShowCommRankRewardUI(m_kind.Ranking); }
void BossWindow::OnClickDuiHuanBtn() {
  GameEvent::Get<ICommUI>().ShowCommQuickBuyUI(m_kind.Shop, m_kind.Coin, false, false);
}
void BossWindow::OnClickShowRankBtn() {
  GameEvent::Get<IPlayerRankUI>().ShowPlayerRankUI(m_kind.Ranking, true, true);
}

void BossWindow::OnClickChallengeBtn() {
  if (!m_chapterCfg) return;
  if (Boss().GetAttempts().Left() < 1) return OnClickAddBtn();
  GameEvent::Get<ICommUI>().ShowChapterStartUI(
      m_chapterCfg->ChapterID, static_cast<ResDef::LevelDifficultType>(m_chapterCfg->Difficult), false);
}

void BossWindow::OnClickAddBtn() {
  BuyAttempts(Boss().GetAttempts(),
              {.UsedUp = m_kind.Texts + kBoughtAll,
               .LeftToday = m_kind.Texts + kBoughtToday,
               .Question = m_kind.Texts + kBuyOne,
               .AsksAnyway = true,
               .Activity = Boss().Activity},
              Delegate<void()>::Fn(this, [this] { Boss().BuyBattleCountReq(); }));
}

// A player without attempts buys one, and it is used at once.
void BossWindow::OnClickSaoDangBtn() {
  const int64_t damage = Boss().GetSaoDangDamage();
  if (damage == 0) return ShowTip(Words(kNotFoughtYet));
  const Attempts attempts = Boss().GetAttempts();
  const auto price = attempts.NextPrice();
  if (!price) return;
  const bool needsOne = attempts.Left() < 1;
  if (needsOne && attempts.LeftToBuy() < 1) return ShowTip(Words(kNoAttempts));

  const auto currency = static_cast<CurrencyType>(price->CurrencyType);
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_smallTipsContent = Words(kSweepDamage, DamageText(damage));
  question->m_content =
      needsOne ? Words(kBuyAndSweep, UICommonCfg::GetCurrencyIconName(currency, true), price->CurrencyNum)
               : Words(kSweep);
  const auto cost = static_cast<uint32_t>(price->CurrencyNum);
  if (needsOne) {
    question->m_isNewlyPaid = !m_wasPaid;
    question->m_isRichButton = true;
    question->m_arrBtnIcon[1] = UICommonCfg::GetCurrencyIconName(currency, true);
    question->m_arrBtnName[1] = std::to_string(cost);
  }
  question->SetClickAction(1, Delegate<void()>::Fn(this, [this, needsOne, currency, cost] {
                             m_wasPaid = needsOne;
                             if (TellIfOver(Boss().Activity)) return;
                             if (needsOne && Boss().GetAttempts().Left() < 1) {
                               if (!ActorHelper::CheckCurrencyEnough(currency, cost, true)) return;
                               Boss().BuyBattleCountReq();
                             }
                             if (m_chapterCfg) Boss().SaoDangReq();
                           }));
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
