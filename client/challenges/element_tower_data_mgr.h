// The five towers of the elements: how high the player has climbed each of them, which rewards he has claimed, and
// his sweeps. Each floor is a chapter; those of a tower follow each other from its first one
// (ChallengeDataMgr::GetInitChapterID). IElementTowerUI.UpdateElementTowerData tells of changes.
#pragma once

#include <span>
#include <string>

#include "base/dict.h"
#include "base/ref.h"
#include "client/challenges/attempts.h"
#include "config/tables/row_list.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class FuncType : int32_t;
enum class SkillMagicType : int32_t;
struct ChallengeConfig;
struct ChapterConfig;
struct ElementTowerAchieveConfig;
}  // namespace ResDef
namespace net {
enum class FIGHT_PLAN_TYPE : int32_t;
struct CSNotifyElementTowerData;
}  // namespace net

struct ElementTower {
  int32_t ChallengeID = 0;
  ResDef::ActivityType Activity{};
  net::FIGHT_PLAN_TYPE Plan{};  // the line-up that climbs it
  ResDef::SkillMagicType Element{};
  int32_t Rank = 0;            // its ranking (CSRankIDCommonList)
  int32_t Icon = 0;            // its entrance: yst_zjm_tb1 ...
  const char* Look = nullptr;  // how the pictures of its floors end: yst_zdbj_huo1 ...

  static std::span<const ElementTower> All();
  // None for other challenges and activities.
  static Ptr<const ElementTower> Find(int32_t challengeID);
  static Ptr<const ElementTower> Find(ResDef::ActivityType activity);

  Ptr<const ResDef::ChallengeConfig> Cfg() const;
  ResDef::FuncType Function() const;  // FUNC_TYPE_NONE without a row
  int32_t FirstChapter() const;       // 0 while the server doesn't offer it
};

class ElementTowerDataMgr : public BaseLogicSys<ElementTowerDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdateElementTowerData(const Ref<net::CSNotifyElementTowerData>& notify);

  int32_t TotalFloor = 0;           // of all towers
  int32_t GetSaoDangFloor() const;  // the tier that he may sweep now; 0: none yet
  Attempts GetSweeps() const;

  int32_t GetUnlockTowerCnt(int32_t challengeID) const {
    return m_floors.Get(challengeID);
  }  // floors that he has won
  bool CheckTowerChapterIdIsPassed(const ElementTower& tower, int32_t chapterID) const;
  bool CheckTowerChapterCanChallenge(const ElementTower& tower, int32_t chapterID) const;  // the next one
  // The floors around this one that the tower shows, from the top.
  RowList<ResDef::ChapterConfig> GetDisPlayChapterConfig(int32_t challengeID, int32_t chapterID) const;

  // The reward for reaching a floor.
  bool IsClaimed(const ResDef::ElementTowerAchieveConfig& reward) const;
  bool CheckTowerHasRewardCanGet(const ElementTower& tower) const;
  bool CheckHasRewardCanGet() const;    // in any tower
  bool CheckHasFreeSaoDangCnt() const;  // a sweep that costs nothing

 private:
  Dict<int32_t, int32_t> m_floors;   // by tower
  Dict<int32_t, int32_t> m_claimed;  // up to which chapter
  int32_t m_sweeps = 0, m_boughtSweeps = 0;
};
