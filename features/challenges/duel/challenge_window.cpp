/*
 * Runs the duel window: a list of opponents, the attempts left and the boxes for duels played. An
 * event about duel data, the battle plan or the ranking leads to RefreshUI, which draws everything
 * anew from the data manager. Each row keeps its opponent and offers either a plain fight or,
 * against a much weaker one, a choice between fighting and winning without a battle. Both ways
 * check attempts and battle plan before a request goes out.
 */
#include "client/battle/control/battle_net_mgr.h"
#include "client/challenges/res_level_net_mgr.h"
#include "client/duel/pvp_challenge_net_mgr.h"
#include "config/rows/duel.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "features/challenges/duel/duel_windows.h"
#include "features/challenges/duel/result_windows.h"
#include "features/challenges/page/buy_attempts.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/tips.h"
#include "proto/duel.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/gift/how_many.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/ui_sys.h"

using ResDef::PvpDuelFuncID;

namespace {
float ParamOf(PvpDuelFuncID id) { return PvpConfigMgr::Instance().GetPvpParamCfgVal(id); }
// The parameter table gives floats, so IDs and ranks taken from it are cast to whole numbers.
int32_t DuelChapter() { return static_cast<int32_t>(ParamOf(PvpDuelFuncID::PVP_FUNC_CHAPTER_ID)); }

// The player's score; 0 before the ranking has come.
int32_t OwnScore() {
  const auto ranking = GetRanking(kDuelRanking);
  const bool isKnown = ranking && ranking->Self && ranking->Self->SpecParamCnt > 0;
  return isKnown ? static_cast<int32_t>(ranking->Self->SpecParam[0]) : 0;
}
}  // namespace

// Offers several duels for sale in one go. Without a next price nothing happens; with none left to
// buy the player gets a tip.
void BuyDuels() {
  constexpr int32_t kNoneToBuy = 21150172, kBuyDuels = 21170049, kEachCosts = 21150171;
  const Attempts attempts = PvpChallengeData().GetAttempts();
  const auto price = attempts.NextPrice();
  if (!price) return;
  if (attempts.LeftToBuy() < 1) return ShowTip(kNoneToBuy);
  const auto buy = [price](int32_t count) {
    // Checked again at the moment of buying, because the number left may have changed while the
    // question was open.
    if (count > PvpChallengeData().GetAttempts().LeftToBuy()) return;
    // At a price of 50, three duels cost 150; the request is sent only if the player has that
    // much.
    const uint32_t cost = static_cast<uint32_t>(price->CurrencyNum) * static_cast<uint32_t>(count);
    if (ActorHelper::CheckCurrencyEnough(static_cast<ResDef::CurrencyType>(price->CurrencyType), cost, true))
      PvpChallengeNetMgr::Instance().BuyPvpChallengeCountReq(count);
  };
  const std::string icon =
      UICommonCfg::GetCurrencyIconName(static_cast<ResDef::CurrencyType>(price->CurrencyType));
  AskHowMany({.PayId = static_cast<uint32_t>(price->CurrencyType),
              .Price = static_cast<uint32_t>(price->CurrencyNum),
              .Limit = static_cast<uint32_t>(attempts.LeftToBuy()),
              .Title = TextId(kBuyDuels),
              .Text = G::R(kEachCosts, Format("<img={0}>", icon), price->CurrencyNum),
              .OnBuy = Delegate<void(int32_t)>::Fn(&PvpChallengeData(), buy)});
}

// --- one opponent

void PvpDuelChallengeUIChallengeItem::BindMemberProperty() { m_head = CreateWidget<PlayerHeadItem>(m_itemHead); }

// Fills the row for one opponent. It is called again for each refresh, so everything that depends
// on the opponent is set here, including which of the buttons can be seen.
void PvpDuelChallengeUIChallengeItem::Init(const PvpChallengeDataMgr::Opponent& opponent) {
  constexpr int32_t kWinGives = 21150116;
  m_opponent = opponent;
  const Ref<net::CSRoleBaseShowData>& player = opponent->BaseShowData;
  m_head->SetValue(player, true);
  // The lambda holds its own reference to the player's data and so doesn't depend on what the row
  // shows later.
  m_head->BinkAction(Delegate<void()>::Fn(
      this, [player] { ShowRankedPlayer(*player, {.Own = texts::kThatIsYou, .Robot = 21150178}); }));
  m_textName->SetText(player->RoleName);
  m_textScore->SetText(std::to_string(opponent->Score));
  m_textFight->SetText(TextConfigMgr::Numdispose(player->PvpDuelFightVal));
  // The gain is looked up by the difference in score: an opponent with 1200 against a player with
  // 1000 gives 200. While the own score is unknown it counts as 0, and the refresh after the
  // ranking has come puts the gain right.
  const auto row = PvpConfigMgr::Instance().GetPvpDuelScoreConfig(opponent->Score - OwnScore());
  m_textWinGetScore->SetText(G::R(kWinGives, row ? row->WinAddScore : 0));
  // Just one of the two buttons is active. The crush button leads to a question that still offers
  // the normal fight.
  const bool canCrush = CanCrush();
  m_btnChallenge->SetActive(!canCrush);
  m_btnCrash->SetActive(canCrush);
  const bool isSecret =
      opponent->Rank <= static_cast<int32_t>(ParamOf(PvpDuelFuncID::PVP_FUNC_PRE_N_CANT_CHECK_INFO));
  // The button only looks disabled; a click on it still explains why the information is hidden.
  m_btnInfo->GetNode()->Get<Image>()->SetGray(isSecret);
}

// A much stronger player may win without a battle, except against the first places of the ranking.
bool PvpDuelChallengeUIChallengeItem::CanCrush() const {
  const uint32_t theirs = m_opponent->BaseShowData->PvpDuelFightVal;
  // Without a strength for the opponent there would be a division by zero below. A switch of 0 or
  // less turns crushing off for everyone.
  if (theirs == 0 || ParamOf(PvpDuelFuncID::PVP_FUNC_OPEN_FIGHT_CRASH) <= 0) return false;
  if (m_opponent->Rank <= static_cast<int32_t>(ParamOf(PvpDuelFuncID::PVP_FUNC_CHALLENGE_RANK_X_CANT_CRASH)))
    return false;
  const auto mine = static_cast<float>(PvpChallengeData().FightPlanData->CalcCurPvpEbPlanTotalFightVal());
  // With 3000 against 2000 the ratio is 1.5, which is enough when the parameter is 1.5 or lower.
  return mine / static_cast<float>(theirs) >= ParamOf(PvpDuelFuncID::PVP_FUNC_HIGHER_X_CRASH_TO_WIN);
}

// True when an attempt is left. Otherwise it offers to buy one and returns false, so the duel
// doesn't start by itself after the purchase and the player has to press again.
bool PvpDuelChallengeUIChallengeItem::CanFight() const {
  constexpr BuyAttemptsTexts kTexts{.UsedUp = 21150115, .LeftToday = 21150170, .Question = 21150171};
  const Attempts attempts = PvpChallengeData().GetAttempts();
  if (attempts.Left() >= 1) return true;
  BuyAttempts(attempts, kTexts, Delegate<void()>::Fn(&PvpChallengeData(), [] {
                PvpChallengeNetMgr::Instance().BuyPvpChallengeCountReq(1);
              }));
  return false;
}
// Takes the opponent as an argument instead of reading m_opponent, since a call from the question
// must use the one it was asked about.
void PvpDuelChallengeUIChallengeItem::Fight(const PvpChallengeDataMgr::Opponent& opponent) {
  if (!CanFight()) return;
  const auto chapter = LevelTables().GetChapterCfg(DuelChapter());
  if (!chapter) return;
  // If the plan doesn't pass this check, the window for arranging it opens in place of the duel.
  if (!PvpChallengeData().FightPlanData->CheckCurPlanIsMaxOrMinInPlan(0))
    return GameEvent::Get<IPvpUI>().ShowPvpEmbattleUI(PvpChallengeData().FightPlanData);
  BattleNetMgr::Instance().StartChapterReq(
      {.id = chapter->ChapterID, .difficult = chapter->Difficult, .targetRoleId = opponent->BaseShowData->RoleID});
}
// Wins by a sweep of the duel chapter against this opponent. The plan is checked before the
// attempts, so nobody is asked to buy a duel while the plan still needs work.
void PvpDuelChallengeUIChallengeItem::Crush(const PvpChallengeDataMgr::Opponent& opponent) {
  if (!PvpChallengeData().FightPlanData->CheckCurPlanIsMaxOrMinInPlan(0))
    return GameEvent::Get<IPvpUI>().ShowPvpEmbattleUI(PvpChallengeData().FightPlanData);
  if (!CanFight()) return;
  // By then he also knows his place after the duel before this one.
  const auto show = [player = opponent->BaseShowData](const Ref<net::CSGamePlaySaoDangRes>& result) {
    const auto ranking = GetRanking(kDuelRanking);
    ShowCrushResult(result, player, ranking ? ranking->SelfRanking : 0);
  };
  ResLevelNetMgr::Instance().ChapterSaoDangReq(DuelChapter(), opponent->BaseShowData->RoleID,
                                               ResLevelNetMgr::Swept::Fn(&PvpChallengeData(), show));
}
void PvpDuelChallengeUIChallengeItem::OnClickChallengeBtn() { Fight(m_opponent); }
void PvpDuelChallengeUIChallengeItem::OnClickCrashBtn() {
  // While the question is open, new opponents may take this row.
  const auto with = [this](void (PvpDuelChallengeUIChallengeItem::*what)(const PvpChallengeDataMgr::Opponent&)) {
    // The opponent is copied when the question is made, and both answers act on that copy.
    return Delegate<void()>::Fn(this, [this, what, opponent = m_opponent] { (this->*what)(opponent); });
  };
  auto question = MakeRef<ButtonTipTitleConfirmUIParam>();
  question->m_content = G::R(21150114);
  question->m_arrBtnName = {G::R(21150112), G::R(21150113), ""};
  // The action numbers follow the order of the button names: 0 fights, 1 crushes.
  question->SetClickAction(0, with(&PvpDuelChallengeUIChallengeItem::Fight));
  question->SetClickAction(1, with(&PvpDuelChallengeUIChallengeItem::Crush));
  question->LetSkip("CrashBtnClick");
  GameEvent::Get<ICommUI>().ShowTipTitleConfirmUI(question);
}
void PvpDuelChallengeUIChallengeItem::OnClickInfoBtn() {
  const auto secret = static_cast<int32_t>(ParamOf(PvpDuelFuncID::PVP_FUNC_PRE_N_CANT_CHECK_INFO));
  // The same limit as for the gray button in Init: with a parameter of 10, rank 10 is hidden and
  // rank 11 can be asked for.
  if (m_opponent->Rank <= secret) return ShowTip(21150177, secret);
  PvpChallengeNetMgr::Instance().PvpDuelRoleInfoReq(m_opponent);
}

// --- the window

void PvpDuelChallengeUI::BindMemberProperty() {
  m_boxes = CreateWidget<BoxBar>(m_itemBoxes);
  m_boxes->OnClaim = Delegate<void(int32_t)>::Of<&PvpDuelChallengeUI::ClaimBox>(this);
  m_list = CreateWidget<UILoopListViewWidget<PvpDuelChallengeUIChallengeItem>>(m_scrollChallenge->GetNode());
}
// The ranking is among the events because the score each row promises depends on the player's own
// score.
void PvpDuelChallengeUI::RegisterEvent() {
  AddUIEvent<&PvpDuelChallengeUI::RefreshUI>(IPvpUI_Event::UpdatePvpDuelData);
  AddUIEvent<&PvpDuelChallengeUI::RefreshUI>(IPvpUI_Event::UpdatePvpDuelNotifyMatchData);
  AddUIEvent<&PvpDuelChallengeUI::RefreshUI>(IPvpUI_Event::NotifyPvpDuelEmbattleChange);
  AddUIEvent<&PvpDuelChallengeUI::RefreshUI>(IPlayerRankUI_Event::OnPlayerRankChanged);
}
void PvpDuelChallengeUI::OnCreate() {
  auto* refresh = dynamic_cast<UIButton*>(m_btnRefresh.Get());
  refresh->protect_Click = true;
  // The pause between refreshes is set from the duel parameters, not in the window's layout.
  refresh->protectTime = ParamOf(PvpDuelFuncID::PVP_FUNC_REFRESH_COLD_TIME);
  if (!GetRanking(kDuelRanking)) AskForRanking(kDuelRanking);  // it has the player's score
  RefreshUI();
}

// Redraws the whole window from the data manager and keeps no state of its own, so it can be
// called at any time after the widgets are bound.
void PvpDuelChallengeUI::RefreshUI() {
  ShowDuelsLeft(m_textLeft);
  m_textSelfFight->SetText(TextConfigMgr::Numdispose(
      static_cast<uint64_t>(PvpChallengeData().FightPlanData->CalcCurPvpEbPlanTotalFightVal())));
  m_textCurNum->SetText(std::to_string(PvpChallengeData().TotalChallengeCnt()));
  // The boxes are added in the order of the configuration rows. ClaimBox relies on this when it
  // turns a place back into a row.
  std::vector<BoxBar::Box> boxes;
  for (auto row : PvpConfigMgr::Instance().GetPvpDuelProgressCfgs()) {
    const auto needed = static_cast<int32_t>(row->Progress);
    const bool isClaimed = PvpChallengeData().CheckHasGetBoxAward(needed);
    boxes.push_back({.Needed = needed,
                     .Is = BoxBar::StateOf(PvpChallengeData().CheckCanGetBoxAward(needed), isClaimed),
                     .RewardId = row->BootyID,
                     .Picture = isClaimed ? row->BoxOpenIcon : row->BoxCloseIcon});
  }
  m_boxes->Show(PvpChallengeData().TotalChallengeCnt(), std::move(boxes));
  m_goEmpty->SetActive(PvpChallengeData().PvpDuelMatchEntryList().empty());
  m_list->ShowAll(PvpChallengeData().PvpDuelMatchEntryList(), &PvpDuelChallengeUIChallengeItem::Init);
}
// The place must be an index into the rows shown by RefreshUI. The request carries the duels
// needed, not the place: with rows for 5, 10 and 15 duels, place 1 sends 10.
void PvpDuelChallengeUI::ClaimBox(int32_t place) {
  const auto& rows = PvpConfigMgr::Instance().GetPvpDuelProgressCfgs();
  PvpChallengeNetMgr::Instance().PvpDuelRecvBoxAwardReq(
      static_cast<int32_t>(rows[static_cast<size_t>(place)]->Progress));
}
void PvpDuelChallengeUI::OnClickAddBtn() { BuyDuels(); }
void PvpDuelChallengeUI::OnClickRefreshBtn() { PvpChallengeNetMgr::Instance().PvpDuelRefreshMatchReq(); }
void PvpDuelChallengeUI::OnClickEmbattleBtn() {
  GameEvent::Get<IPvpUI>().ShowPvpEmbattleUI(PvpChallengeData().FightPlanData);
}
