/*
 * Keeps the state of the five element towers and answers questions about it with the help of the
 * config tables. A constant table ties each tower's challenge, activity, line-up and element
 * together. Each message from the server overwrites the whole state and raises the event last, so
 * listeners read new values. The floor checks turn a chapter into its distance from the tower's
 * first chapter and compare that with the number of floors won; the reward checks build on them.
 */
#include "client/challenges/element_tower_data_mgr.h"

#include "base/number.h"
#include "client/challenges/challenge_data_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/attribute.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/element.h"
#include "config/rows/function.h"
#include "game/event/IElementTowerUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/tables/challenge_config_managers.h"
#include "game/tables/element_tower_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/element_tower.h"
#include "proto/pet.h"

namespace {
using enum ResDef::ActivityType;
using enum ResDef::SkillMagicType;
using enum net::FIGHT_PLAN_TYPE;
// The order of the rows matters: UpdateElementTowerData pairs them by position with the floor
// counts of the message. The ranking numbers follow another order (207, 209, 210, 208, 211), so
// don't sort by them.
constexpr ElementTower kTowers[] = {
    {401, ACTIVITY_TYPE_PHYSICAL_ELEMENT_TOWER, FIGHT_PLAN_TYPE_PHYSICAL_ELEMENT_TOWER, SKILL_MAGIC_PHYSICAL, 207,
     1, "wuli"},
    {402, ACTIVITY_TYPE_WATER_ELEMENT_TOWER, FIGHT_PLAN_TYPE_WATER_ELEMENT_TOWER, SKILL_MAGIC_WATER, 209, 2,
     "shui"},
    {403, ACTIVITY_TYPE_FIRE_ELEMENT_TOWER, FIGHT_PLAN_TYPE_FIRE_ELEMENT_TOWER, SKILL_MAGIC_FIRE, 210, 4, "huo"},
    {404, ACTIVITY_TYPE_POISON_ELEMENT_TOWER, FIGHT_PLAN_TYPE_POISON_ELEMENT_TOWER, SKILL_MAGIC_POISON, 208, 3,
     "du"},
    {405, ACTIVITY_TYPE_THUNDER_ELEMENT_TOWER, FIGHT_PLAN_TYPE_THUNDER_ELEMENT_TOWER, SKILL_MAGIC_THUNDER, 211, 5,
     "dian"},
};
constexpr auto kElementTower = ResDef::FuncType::FUNC_TYPE_ELEMENT_TOWER;

template <class V>
Ptr<const ElementTower> First(V ElementTower::*field, V value) {
  // Without a match the search ends one past the last row, which must not be read, so it becomes
  // null. A found pointer stays valid, as the table is constant and static.
  const auto found = std::ranges::find(kTowers, value, field);
  return found == std::end(kTowers) ? nullptr : Ptr<const ElementTower>(found);
}
}  // namespace

// --- one tower

std::span<const ElementTower> ElementTower::All() { return kTowers; }
Ptr<const ElementTower> ElementTower::Find(int32_t challengeID) {
  return First(&ElementTower::ChallengeID, challengeID);
}
Ptr<const ElementTower> ElementTower::Find(ResDef::ActivityType activity) {
  return First(&ElementTower::Activity, activity);
}
Ptr<const ResDef::ChallengeConfig> ElementTower::Cfg() const {
  return ChallengeConfigMgr::Instance().GetCfgByActivityType(Activity);
}
ResDef::FuncType ElementTower::Function() const {
  const auto cfg = Cfg();
  return cfg ? ResDef::FuncType(cfg->SysOpenID) : ResDef::FuncType{};
}
int32_t ElementTower::FirstChapter() const { return ChallengeDataMgr::Instance().GetInitChapterID(Function()); }

// --- what the player has done

void ElementTowerDataMgr::OnRoleLogout() {
  TotalFloor = m_sweeps = m_boughtSweeps = 0;
  m_floors.Clear();
  m_claimed.Clear();
}

void ElementTowerDataMgr::UpdateElementTowerData(const Ref<net::CSNotifyElementTowerData>& notify) {
  const int32_t floors[] = {notify->PhysicalTowerFloor, notify->WaterTowerFloor, notify->FireTowerFloor,
                            notify->PoisonTowerFloor, notify->ThunderTowerFloor};
  // Summed up anew from zero, so a repeated message doesn't count floors twice.
  TotalFloor = 0;
  // Row i gets count i: for i = 2 the fire floors go under challenge 403.
  for (size_t i = 0; i < std::size(kTowers); ++i) {
    m_floors[kTowers[i].ChallengeID] = floors[i];
    TotalFloor += floors[i];
  }
  m_sweeps = notify->SaoDangCnt;
  m_boughtSweeps = notify->TodayBuySaoDangCnt;
  // Emptied first, so a tower that the new list leaves out keeps no old claim.
  m_claimed.Clear();
  for (const auto& tower : Entries(notify->TowerAchieveList, notify->TowerAchieveCnt))
    m_claimed[tower->ChallengeID] = tower->ChapterID;
  GameEvent::Get<IElementTowerUI>().UpdateElementTowerData();
}

// Of all tiers that the player has reached the last one counts.
int32_t ElementTowerDataMgr::GetSaoDangFloor() const {
  int32_t tier = 0;
  // Each match overwrites the one before, so the rows must be in ascending order. With tiers at
  // 10, 20 and 30 and 25 floors won, the result is 20.
  for (auto row : ElementTowerConfigMgr::Instance().GetElementTowerSaoDangBootyConfigList())
    if (row->TotalFloor <= TotalFloor) tier = row->TotalFloor;
  return tier;
}
// A bought sweep is used at once, so it counts as bought and as used.
Attempts ElementTowerDataMgr::GetSweeps() const {
  // With 2 sweeps used and 1 bought, this passes 1 as bought and 3 as used.
  return SweepsOf(kElementTower, m_boughtSweeps, m_sweeps + m_boughtSweeps);
}
bool ElementTowerDataMgr::CheckHasFreeSaoDangCnt() const {
  return GetSaoDangFloor() > 0 && GetSweeps().Left() > 0;
}

// --- floors

bool ElementTowerDataMgr::CheckTowerChapterIdIsPassed(const ElementTower& tower, int32_t chapterID) const {
  // Example: the first chapter is 1001 and 3 floors are won. Chapter 1003 has distance 2, and 3 >
  // 2, so it is passed; 1004 has distance 3 and isn't.
  return GetUnlockTowerCnt(tower.ChallengeID) > chapterID - tower.FirstChapter();
}
bool ElementTowerDataMgr::CheckTowerChapterCanChallenge(const ElementTower& tower, int32_t chapterID) const {
  // In the same example only 1001 + 3 = 1004 can be fought: won floors can't be repeated and none
  // can be skipped.
  return chapterID == tower.FirstChapter() + GetUnlockTowerCnt(tower.ChallengeID);
}

// At both ends of a tower more floors are shown on the other side, so that the window is full there, too.
RowList<ResDef::ChapterConfig> ElementTowerDataMgr::GetDisPlayChapterConfig(int32_t challengeID,
                                                                            int32_t chapterID) const {
  constexpr int32_t kAtAnEnd = 3, kCountParam = 6;
  const auto param = ChallengeConfigMgr::Instance().GetChallengeParamCfg(
      ResDef::ChapterType::CHAPTER_TYPE_ELEMENT_TOWER, kCountParam);
  // The number of floors on each side, not of the whole window; 2 when the table has no such row.
  const int32_t around = param ? ToInt32(param->FuncVal) : 2;
  const RowList<ResDef::ChapterConfig>& floors = LevelTables().GetChapterCfgListByChallengeID(challengeID);
  const auto found =
      std::ranges::find_if(floors, [&](const auto& floor) { return floor->ChapterID == chapterID; });
  if (found == floors.end()) return {};

  RowList<ResDef::ChapterConfig> shown = {*found};
  const int32_t at = static_cast<int32_t>(found - floors.begin()), last = floors.Count() - 1;
  // Walks from the chosen floor in the direction of `step` until `most` floors are taken or the
  // tower ends. A skipped locked floor doesn't use up `most`: from index 5 downwards with 2 to
  // take and index 4 locked, it takes 3 and 2.
  const auto take = [&](int32_t step, int32_t most, bool withLocked) {
    for (int32_t i = at + step; i >= 0 && i <= last && most > 0; i += step) {
      const auto floor = floors[static_cast<size_t>(i)];
      if (floor->IsLocked != 0 && !withLocked) continue;
      shown.push_back(floor);
      --most;
    }
  };
  // A tower with a single floor meets both conditions, but both walks stop at once and the floor
  // is shown alone.
  if (at == 0) take(1, kAtAnEnd, true);
  if (at == last) take(-1, kAtAnEnd, true);
  if (at != 0 && at != last) {
    take(-1, around, false);
    take(1, around, false);
  }
  // The floors were collected from the middle outwards, for example 5, 4, 3, 6, 7; the window
  // needs 7, 6, 5, 4, 3.
  std::ranges::sort(shown, std::greater(), [](const auto& floor) { return floor->ChapterID; });
  return shown;
}

// --- rewards for a height

bool ElementTowerDataMgr::IsClaimed(const ResDef::ElementTowerAchieveConfig& reward) const {
  // One chapter per tower is enough, because a claim covers all rewards below it, too.
  return m_claimed.Get(reward.ChallengeID) >= reward.ChapterID;
}
bool ElementTowerDataMgr::CheckTowerHasRewardCanGet(const ElementTower& tower) const {
  // A first chapter of 0 means that the tower isn't offered; distances counted from 0 would mean
  // nothing.
  if (tower.FirstChapter() == 0) return false;
  return std::ranges::any_of(ElementTowerConfigMgr::Instance().GetElementTowerAchieveConfigList(tower.ChallengeID),
                             [&](const auto& reward) {
                               return CheckTowerChapterIdIsPassed(tower, reward->ChapterID) && !IsClaimed(*reward);
                             });
}
bool ElementTowerDataMgr::CheckHasRewardCanGet() const {
  return std::ranges::any_of(kTowers, [this](const auto& tower) { return CheckTowerHasRewardCanGet(tower); });
}
