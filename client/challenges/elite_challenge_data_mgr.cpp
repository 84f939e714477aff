/*
 * Holds the server's last message about the three-star chapters and derives stars, attempts,
 * sweeps and red points from it. The stars of a chapter come as a bit mask, which the counts and
 * the checks of single stars read through StarMask. A new message replaces the old one and the
 * index by chapter; then the total is counted again, and the former total is kept so that a gain
 * can be shown. Without a message the getters answer as if nothing had been fought or bought.
 */
#include "client/challenges/elite_challenge_data_mgr.h"

#include <bit>

#include "base/number.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/function.h"
#include "config/rows/plant.h"
#include "game/event/ICommUI.h"
#include "game/event/IEliteChallengeUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/element_tower.h"
#include "proto/pet.h"

namespace {
constexpr auto kThreeStars = ResDef::FuncType::FUNC_TYPE_THREE_STAR;

// Conditions of a star for the plants in the line-up (EliteChallengeStarEntry::Type).
constexpr int32_t kNoneOfElement = 5, kSomeOfElement = 6;

int32_t CountOfElement(const PlantFightPlanData& team, int32_t element) {
  return static_cast<int32_t>(std::ranges::count_if(team.PlantIDList, [element](int32_t id) {
    // An empty slot has ID 0 and is skipped, as is a plant without a row in the table.
    const auto plant = id ? PlantTables().GetPlantConfig(id) : nullptr;
    return plant && static_cast<int32_t>(plant->MagicType) == element;
  }));
}

bool CanEarn(const ResDef::EliteChallengeStarEntry& star, const PlantFightPlanData* team) {
  // Other conditions don't depend on the choice of plants, so they never count as out of reach.
  if (star.Type != kNoneOfElement && star.Type != kSomeOfElement) return true;
  // Without a line-up neither plant condition is met, not even the one that forbids an element.
  if (!team) return false;
  // The meaning of Param depends on the type. Here Param[0] is the forbidden element; below,
  // Param[0] is the number and Param[1] the element, so {3, 2} asks for at least three plants of
  // element 2.
  if (star.Type == kNoneOfElement) return CountOfElement(*team, star.Param[0]) == 0;
  return CountOfElement(*team, star.Param[1]) >= star.Param[0];
}
}  // namespace

void EliteChallengeDataMgr::OnRoleLogout() {
  m_data = nullptr;
  m_chapterDataDic.Clear();
  LastBattleChapterID = 0;
  // Not 0: CheckTotalStarCount takes a negative total as unknown. After 0, all stars of the next
  // role would look like a gain.
  TotalStarCnt = OldTotalStarCnt = -1;
}

void EliteChallengeDataMgr::NotifyEliteChallengeData(const Ref<net::CSNotifyEliteChallengeData>& notify) {
  m_data = notify;
  GameEvent::Get<IEliteChallengeUI>().OnEliteChallengeDataUpdate();
  // Emptied so that chapters which the new message leaves out don't keep old stars.
  m_chapterDataDic.Clear();
  for (const auto& chapter : Entries(notify->ChapterDataList, notify->ChapterDataCount))
    m_chapterDataDic[chapter->Chapter] = chapter;
  // Has to come after the loop, since it counts from the index that the loop fills.
  CheckTotalStarCount();
}

// The first message after a login isn't news, so it shows no gain.
void EliteChallengeDataMgr::CheckTotalStarCount() {
  int32_t total = 0;
  for (auto row : ThreeStarCfgMgr::Instance().GetEliteChallengeConfigList())
    total += GetChapterStarCount(row->ChapterID);
  // If the first message gives 12 stars, both totals are 12. If the next gives 14, the old total
  // is 12 and the gain 2.
  OldTotalStarCnt = TotalStarCnt < 0 ? total : TotalStarCnt;
  TotalStarCnt = total;
}

Attempts EliteChallengeDataMgr::GetAttempts() const {
  return m_data ? FightsOf(kThreeStars, m_data->BuyBattleNum, m_data->BattleCount) : FightsOf(kThreeStars, 0, 0);
}
// The server's count of used sweeps leaves bought ones out.
Attempts EliteChallengeDataMgr::GetSweeps() const {
  if (!m_data) return SweepsOf(kThreeStars, 0, 0);
  // With 2 counted as used and 1 bought, 3 are passed as used.
  return SweepsOf(kThreeStars, m_data->TodayBuySaoDangCnt, m_data->TodaySaoDangCnt + m_data->TodayBuySaoDangCnt);
}
int32_t EliteChallengeDataMgr::GetAwardedStars() const { return m_data ? m_data->AwardCumuMaxStar : 0; }

int32_t EliteChallengeDataMgr::StarMask(int32_t chapterID) const {
  const auto chapter = m_chapterDataDic.Get(chapterID);
  // A negative mask counts as no stars; otherwise -1 would have all 32 bits set and count as 32
  // stars.
  return chapter ? std::max(chapter->BattleStar, 0) : 0;
}
bool EliteChallengeDataMgr::CheckChapterIsPass(int32_t chapterID) const {
  const auto chapter = m_chapterDataDic.Get(chapterID);
  // The time of the first victory decides here, not the stars.
  return chapter && chapter->FirstPassTime != 0;
}
int32_t EliteChallengeDataMgr::GetChapterStarCount(int32_t chapterID) const {
  return std::popcount(static_cast<uint32_t>(StarMask(chapterID)));
}
bool EliteChallengeDataMgr::HasStar(int32_t chapterID, int32_t star) const {
  // The shift binds tighter than the &. Mask 5 is binary 101: stars 0 and 2 are earned, star 1
  // isn't.
  return (StarMask(chapterID) >> star & 1) != 0;
}

bool EliteChallengeDataMgr::CheckUnlockCondition(Ptr<const ResDef::EliteChallengeConfig> config) const {
  LevelCfgMgr& levels = LevelTables();
  const auto chapter = config ? levels.GetChapterCfg(config->ChapterID) : nullptr;
  // Without a row or a player the chapter counts as locked.
  if (!chapter || !CurPlayer()) return false;
  return std::ranges::all_of(chapter->UnlockChapterCondition, [&](int32_t needed) {
    // 0 marks an unused entry, which asks for nothing.
    if (needed == 0) return true;
    // Progress is looked up by the type of the needed chapter, not of the one to unlock.
    const auto type = ResDef::ChapterType(levels.GetChapterType(needed));
    return needed <= CurPlayer()->GetMaxNoPassChapterId(ResDef::LevelDifficultType::DifficultNormal, type);
  });
}

List<int32_t> EliteChallengeDataMgr::GetStarsOutOfReach(int32_t chapterID) const {
  List<int32_t> stars;
  const auto config = ThreeStarCfgMgr::Instance().GetEliteChallengeConfig(chapterID);
  if (!config || !CurPlayer()) return stars;
  const auto team = CurPlayer()->PlantDataMgr->GetFightPlanData(
      static_cast<uint32_t>(net::FIGHT_PLAN_TYPE::FIGHT_PLAN_TYPE_THREE_STAR));
  for (int32_t star = 0; star < config->StarEntryList.Count(); ++star) {
    if (!HasStar(chapterID, star) && !CanEarn(config->StarEntryList[static_cast<size_t>(star)], team.Get()))
      stars.push_back(star);
  }
  return stars;
}

bool EliteChallengeDataMgr::CheckHasCanBattleCnt() const {
  return FuncOpenMgr::Instance().CheckFuncOpen(kThreeStars) && GetAttempts().Left() > 0;
}
bool EliteChallengeDataMgr::HasSaoDangRedPoint() const {
  // Without data GetSweeps would report nothing used, so the data is checked first.
  if (!m_data || GetSweeps().Left() < 1) return false;
  return std::ranges::any_of(
      ThreeStarCfgMgr::Instance().GetAllEliteChallengeSaoDangBootyConfig(),
      [this](const auto& tier) { return tier->ChallengeStar != 0 && tier->ChallengeStar <= TotalStarCnt; });
}

void EliteChallengeNetMgr::Init() {
  RegCmdHandle<&EliteChallengeDataMgr::NotifyEliteChallengeData>(&EliteChallengeData());
}
void EliteChallengeNetMgr::OneKeyAwardECumuStarReq() {
  Request<net::CSOneKeyAwardECCumuStarReq>().Send<&EliteChallengeNetMgr::OneKeyAwardECCumuStarRes>(this);
}
void EliteChallengeNetMgr::OneKeyAwardECCumuStarRes(const Ref<net::CSOneKeyAwardECCumuStarRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyList);
}
