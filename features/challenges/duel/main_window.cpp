#include "base/number.h"
#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "config/rows/param.h"
#include "config/rows/player_level.h"
#include "config/rows/ranking.h"
#include "config/rows/shop.h"
#include "features/challenges/duel/duel_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/event/game_event.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/rank_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "game/text/tips.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "proto/shop.h"
#include "ui/style/house.h"
#include "ui/window/countdown.h"
#include "ui/window/ui_sys.h"

using ResDef::ActivityType;
using ResDef::FuncType;

std::string DuelScore(const net::CSPlayerRankData& player) {
  constexpr int32_t kScore = 21150119;
  const uint64_t score = player.SpecParamCnt > 0 ? static_cast<uint32_t>(player.SpecParam[0]) : 0;
  return G::R(kScore, TextConfigMgr::Numdispose(score));
}

void ShowDuelsLeft(Handle<Text> text) {
  constexpr int32_t kLeft = 21150111;
  const int32_t left = PvpChallengeData().GetAttempts().Left();
  text->SetText(G::R(kLeft, Colored((left >= 1 ? House::Enough : House::Missing).On(*text), left)));
}

static PodiumPlace LookOfPlace(int32_t rank) {
  if (rank == 3) return {.Name = "c8e8f5"_rgb, .Outline = "5544a3"_rgb};
  if (rank == 2) return {.Name = "ecdbff"_rgb, .Outline = "58437f"_rgb};
  return {.Name = "ffe96a"_rgb, .Outline = "843f16"_rgb};
}

void PvpDuelMainUI::BindMemberProperty() {
  m_topThree = CreateWidget<RankTopThreeInfoWidget>(m_itemTopThree);
  m_topThree->ValueOf = &DuelScore;
  m_topThree->LookOf = &LookOfPlace;
  m_topThree->Tips = {.Robot = 21150178};
  m_topThree->CloseLikes();
  m_list = CreateWidget<UILoopListViewWidget<RankRow>>(m_scrollRank->GetNode());
  m_self = CreateWidget<RankRow>(m_itemSelfRank);
}
void PvpDuelMainUI::RegisterEvent() {
  AddUIEvent<&PvpDuelMainUI::RefreshUI>(IPvpUI_Event::UpdatePvpDuelData);
  AddUIEvent<&PvpDuelMainUI::RefreshRankUI>(IPlayerRankUI_Event::OnPlayerRankChanged);
}
void PvpDuelMainUI::OnCreate() {
  SetFit(m_rectContent, true, 0, true);
  ShowRedPoint(m_tfRedChallenge, FuncType::FUNC_TYPE_PVP_DUEL);
  ShowRedPoint(m_tfRedZhanLing, FuncType::FUNC_TYPE_PVP_ZHANLING);
  m_topThree->RefreshData(kDuelRanking, true, false, false, true);
  RefreshUI();
  RefreshRankUI();
}

void PvpDuelMainUI::RefreshUI() {
  constexpr int32_t kSeasonEnds = 21150173, kNoSeason = 21170038;
  // A season may have begun while the player looks. Mostly he was only attacked, so he needn't wait.
  AskForRanking(kDuelRanking, GetRanking(kDuelRanking) != nullptr);
  ShowDuelsLeft(m_textLeft);
  // Before the first notice the season counts as long over.
  const auto end = static_cast<uint32_t>(std::max(PvpChallengeData().SeasonEndTime(), 1));
  Countdown::Show(m_textTime, end, [](int32_t seconds) {
    const bool hasBegun = PvpChallengeData().SeasonStartTime() <= TimeUtil::GetServerSeconds();
    return hasBegun && seconds > 0
               ? G::R(kSeasonEnds, TimeUtil::GetFormatTime(seconds, FormatTimeType::ChineseDayHourMinSecType))
               : G::R(kNoSeason);
  });
}

// The first three stand on the podium. Behind the last player a few free places are listed.
void PvpDuelMainUI::RefreshRankUI() {
  constexpr int32_t kOnPodium = 3, kWaiting = 5;
  const auto ranking = GetRanking(kDuelRanking);
  const auto row = RankConfigMgr::Instance().GetRankCfgById(kDuelRanking);
  m_self->UIWindowBase::Show(ranking != nullptr);
  if (!ranking || !row) return;
  const int32_t ranked = ranking->Players.Count();
  List<int32_t> places;
  for (int32_t place = kOnPodium + 1;
       place <= std::min(ranked + kWaiting + kOnPodium, static_cast<int32_t>(row->MaxShow)); ++place)
    places.push_back(place);
  m_list->ShowAll(std::move(places), [ranking, ranked](RankRow& item, int32_t place) {
    item.Tips = {.Own = texts::kThatIsYou, .Robot = 21150178};
    if (place > ranked) return item.Show({.Place = static_cast<uint32_t>(place)});
    const net::CSPlayerRankData& player = *ranking->Players[static_cast<size_t>(place - 1)];
    item.Show(PlayerRow(player, {.Value = DuelScore(player), .ShowsServer = true}));
  });
  m_self->Show(OwnRow(*ranking, ranking->SelfRanking, {.Value = DuelScore(*ranking->Self), .ShowsServer = true}));
}

void PvpDuelMainUI::OnClickHelpBtn() { GameEvent::Get<ICommUI>().ShowCommRuleUI(G::R(21141001)); }
void PvpDuelMainUI::OnClickChallengeBtn() { GameEvent::Get<IPvpUI>().ShowPvpChallengeUI(); }
void PvpDuelMainUI::OnClickAddBtn() { BuyDuels(); }
void PvpDuelMainUI::OnClickRecordBtn() { UISys::Mgr().ShowWindowAsync<PvpWarReportUI>(); }
void PvpDuelMainUI::OnClickRewardBtn() { UISys::Mgr().ShowWindowAsync<PvpRewardPreviewMainUI>(); }
void PvpDuelMainUI::OnClickStoreBtn() {
  GameEvent::Get<ICommUI>().ShowCommQuickBuyUI(net::ShopType::SHOP_TYPE_PVP,
                                               ResDef::CurrencyType::CURRENCY_PVP_COIN, false, false);
}
bool CanReachDuelPass() {
  return IsOffered(FuncType::FUNC_TYPE_ZL_MXZN, ActivityType::ACTIVITY_TYPE_TILI_ZHAN_LING) &&
         IsOffered(FuncType::FUNC_TYPE_PVP_ZHANLING, ActivityType::ACTIVITY_TYPE_PVP_ZHANGLING);
}
void PvpDuelMainUI::OnClickZhanLingBtn() {
  constexpr int32_t kNotYet = 21001115;
  if (!CanReachDuelPass()) return ShowTip(kNotYet);
  UIJumpMgr::Instance().JumpUI(
      static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(ResDef::FuncIdDef::PvpZhanLingJumpID)));
}

// --- rewards

enum RewardTab : int32_t { kDaily = 1, kSeason = 4 };  // as the tables number them

void PvpRewardPreviewMainUI::OnCreate() {
  m_pages = MakeRef<SwitchPageMgr>(m_tfTabNode, m_tfPageNode, this);
  m_pages->BindChildPage<PvpRewardPreviewPage>(kDaily, 21150123);
  m_pages->BindChildPage<PvpRewardPreviewPage>(kSeason, 21150124);
  m_pages->CreatTab<SwitchTabItem>(kDaily, m_itemTab);
}

void PvpRewardPreviewPage::RegisterEvent() {
  AddUIEvent<&PvpRewardPreviewPage::RefreshRankCfgs>(IWorldBossUI_Event::OnWorldBossRankCfgUpdate);
}
void PvpRewardPreviewPage::OnPageShowed(int32_t, int32_t mailType) {
  m_mailType = mailType;
  RefreshRankCfgs();
}
void PvpRewardPreviewPage::RefreshRankCfgs() {
  constexpr int32_t kFromPlace = 21150125;
  const PlayerRankDataMgr& rankings = PlayerRankData();
  const auto tiers = rankings.GetRankBootyCfgs(kDuelRanking, m_mailType);
  ShowAll(m_rankRewardItems, tiers, m_tfContent, m_itemRank,
          [&](auto& item, auto& tier) { item.Refresh(*tier, G::R(kFromPlace, tier->MaxRank)); });

  const auto ranking = GetRanking(kDuelRanking);
  const int32_t place = ranking ? ranking->SelfRanking : 0;
  if (!m_selfRankItem) m_selfRankItem = CreateWidget<ComRankRewardItem>(m_itemSelfRank);
  m_selfRankItem->RefreshOwn(rankings.GetRankBootyCfg(kDuelRanking, place, m_mailType), place);
}
