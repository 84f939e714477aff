/*
 * Serves the floors, rewards, looks and sweep rows of the towers. The questions about floors go
 * through one dictionary keyed by ChapterID and step from floor to floor by counting that number
 * up or down. Lists are handed out by reference, except for the sorted rewards, which are a copy.
 */
#include "game/tables/element_tower_config_mgr.h"

#include "config/rows/element.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct ElementTowerConfigMgr::Tables {
  ResDictionary<int32_t, ElementTowerChapterConfig> Floors{&ElementTowerChapterConfig::ChapterID};
  ResDictionaryList<int32_t, ElementTowerAchieveConfig> Rewards{&ElementTowerAchieveConfig::ChallengeID};
  ResDictionary<int32_t, ElementTowerShowConfig> Looks{&ElementTowerShowConfig::TowerID};
  ResDictionary<int32_t, ElementTowerSaoDangBootyConfig> Sweeps{&ElementTowerSaoDangBootyConfig::TotalFloor};
  // Nothing asks for these yet.
  ResDictionary<int32_t, ElementTowerRankAwardConfig> RankAwards{&ElementTowerRankAwardConfig::MaxRank};
  ResDictionary<int32_t, ElementTowerParamCfg> Params{&ElementTowerParamCfg::ChapterID};
  ResDictionary<int32_t, ElementTowerOpenEffectConfig> OpenEffects{&ElementTowerOpenEffectConfig::ChallengeID};
};

ElementTowerConfigMgr::ElementTowerConfigMgr() : m_tables(std::make_unique<Tables>()) {}
// Defined here because the unique_ptr can destroy Tables only where the struct is complete.
ElementTowerConfigMgr::~ElementTowerConfigMgr() = default;

using Floor = Ptr<const ElementTowerChapterConfig>;

Floor ElementTowerConfigMgr::GetElementTowerChapterConfig(int32_t chapterID) {
  return m_tables->Floors.TryGetValue(chapterID);
}
// A floor that does not exist counts as no record, and the lookup logs it.
bool ElementTowerConfigMgr::CheckElementTowerChapterConfigIsRecord(int32_t chapterID) {
  Floor floor = GetElementTowerChapterConfig(chapterID);
  return floor && floor->IsRecord != 0;
}
Floor ElementTowerConfigMgr::GetLastMostRecentRecordCfg(int32_t initChapterID, int32_t chapterID) {
  if (CheckElementTowerChapterConfigIsRecord(chapterID)) return GetElementTowerChapterConfig(chapterID);
  // Walks down silently, since a gap in the numbers is no error here. From floor 7 with records at
  // 1 and 5 this finds 5. It does not go below initChapterID.
  for (int32_t below = chapterID - 1; below >= initChapterID; --below) {
    Floor floor = m_tables->Floors.TryGetValue(below, true);
    if (floor && floor->IsRecord != 0) return floor;
  }
  return nullptr;
}
Floor ElementTowerConfigMgr::GetNextElementTowerChapterCfg(int32_t initChapterID, int32_t chapterID) {
  // With 101 as the first floor, a chapterID of 102 or less gives 101, and 103 gives 104. If the
  // first floor has no row, the next number is tried instead.
  const Floor first =
      chapterID - 1 <= initChapterID ? m_tables->Floors.TryGetValue(initChapterID, kSilent) : nullptr;
  return first ? first : m_tables->Floors.TryGetValue(chapterID + 1, kSilent);
}

const RowList<ElementTowerAchieveConfig>& ElementTowerConfigMgr::GetElementTowerAchieveConfigList(
    int32_t challengeID) {
  return m_tables->Rewards.Rows(challengeID);
}
RowList<ElementTowerAchieveConfig> ElementTowerConfigMgr::GetElementTowerAchieveConfigList(
    int32_t challengeID, const std::function<bool(const ElementTowerAchieveConfig&)>& isClaimed) {
  // A copy, so that sorting leaves the table's own order alone.
  RowList<ElementTowerAchieveConfig> rows = GetElementTowerAchieveConfigList(challengeID);
  // false sorts before true, which puts unclaimed rewards first; rows with equal keys keep their
  // table order. The sort calls isClaimed many times, so its answers must not change meanwhile.
  auto keyOf = [&](auto row) { return std::pair(isClaimed(*row), row->ChapterID); };
  std::stable_sort(rows.begin(), rows.end(), [&](auto a, auto b) { return keyOf(a) < keyOf(b); });
  return rows;
}

const RowList<ElementTowerShowConfig>& ElementTowerConfigMgr::GetElementTowerShowConfigList() {
  return m_tables->Looks.RawList();
}
const RowList<ElementTowerSaoDangBootyConfig>& ElementTowerConfigMgr::GetElementTowerSaoDangBootyConfigList() {
  return m_tables->Sweeps.RawList();
}
