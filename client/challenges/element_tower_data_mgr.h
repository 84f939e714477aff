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
  net::FIGHT_PLAN_TYPE Plan{};  // the line-up for this tower
  ResDef::SkillMagicType Element{};
  int32_t Rank = 0;            // number of its ranking (CSRankIDCommonList)
  int32_t Icon = 0;            // picture of its entrance: yst_zjm_tb1 ...
  const char* Look = nullptr;  // how the names of its floors' pictures end: yst_zdbj_huo1 ...

  static std::span<const ElementTower> All();
  // Null when the challenge or activity is none of the towers.
  static Ptr<const ElementTower> Find(int32_t challengeID);
  static Ptr<const ElementTower> Find(ResDef::ActivityType activity);

  Ptr<const ResDef::ChallengeConfig> Cfg() const;
  ResDef::FuncType Function() const;  // FUNC_TYPE_NONE when the table has no row for it
  int32_t FirstChapter() const;       // 0 while the server doesn't offer the tower
};

class ElementTowerDataMgr : public BaseLogicSys<ElementTowerDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdateElementTowerData(const Ref<net::CSNotifyElementTowerData>& notify);

  int32_t TotalFloor = 0;           // the floors won in all towers together
  int32_t GetSaoDangFloor() const;  // the highest tier that the player may sweep; 0: none
  Attempts GetSweeps() const;

  int32_t GetUnlockTowerCnt(int32_t challengeID) const {
    return m_floors.Get(challengeID);
  }  // how many floors of the tower he has won
  bool CheckTowerChapterIdIsPassed(const ElementTower& tower, int32_t chapterID) const;
  bool CheckTowerChapterCanChallenge(const ElementTower& tower, int32_t chapterID) const;  // the next floor?
  // The floors around this one that the tower's window shows, from the top down.
  RowList<ResDef::ChapterConfig> GetDisPlayChapterConfig(int32_t challengeID, int32_t chapterID) const;

  // The reward for reaching a floor.
  bool IsClaimed(const ResDef::ElementTowerAchieveConfig& reward) const;
  bool CheckTowerHasRewardCanGet(const ElementTower& tower) const;
  bool CheckHasRewardCanGet() const;    // whether any tower has a reward to claim
  bool CheckHasFreeSaoDangCnt() const;  // a sweep that costs nothing

 private:
  Dict<int32_t, int32_t> m_floors;   // floors won, by tower
  Dict<int32_t, int32_t> m_claimed;  // the chapter up to which rewards were claimed, by tower
  int32_t m_sweeps = 0, m_boughtSweeps = 0;
};
