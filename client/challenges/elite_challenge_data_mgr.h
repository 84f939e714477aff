// The chapters with three stars: which stars the player has earned, and how often he may still fight and sweep.
// IEliteChallengeUI.OnEliteChallengeDataUpdate is raised before the new stars are counted: to show the new total,
// read it a frame later.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "client/challenges/attempts.h"
#include "core/singleton/logic_sys.h"

namespace ResDef {
struct EliteChallengeConfig;
}  // namespace ResDef
namespace net {
struct CSEliteChapterDataEntry;
struct CSNotifyEliteChallengeData;
struct CSOneKeyAwardECCumuStarRes;
}  // namespace net

class EliteChallengeDataMgr : public BaseLogicSys<EliteChallengeDataMgr> {
 public:
  void OnRoleLogout() override;
  void NotifyEliteChallengeData(const Ref<net::CSNotifyEliteChallengeData>& notify);

  Attempts GetAttempts() const;
  Attempts GetSweeps() const;
  int32_t GetAwardedStars() const;  // the total up to which rewards were claimed

  // By chapter. A chapter that the server hasn't mentioned has no stars.
  bool CheckChapterIsPass(int32_t chapterID) const;
  int32_t GetChapterStarCount(int32_t chapterID) const;
  bool CheckChapterMaxStar(int32_t chapterID) const { return GetChapterStarCount(chapterID) > 2; }
  bool HasStar(int32_t chapterID, int32_t star) const;  // `star`: 0 to 2, as in StarEntryList

  bool CheckUnlockCondition(Ptr<const ResDef::EliteChallengeConfig> config) const;
  // The stars of the chapter that the player hasn't earned, and can't earn with the plants of his line-up.
  List<int32_t> GetStarsOutOfReach(int32_t chapterID) const;

  bool CheckHasCanBattleCnt() const;  // also checks whether the function is open
  bool HasSaoDangRedPoint() const;    // whether a free sweep would bring something

  int32_t TotalStarCnt = -1;        // -1: the server hasn't told it yet
  int32_t OldTotalStarCnt = -1;     // before the last change; whoever shows the gain sets it to the new one
  int32_t LastBattleChapterID = 0;  // the chapter that the player has entered last

 private:
  int32_t StarMask(int32_t chapterID) const;
  void CheckTotalStarCount();

  Ref<net::CSNotifyEliteChallengeData> m_data;
  Dict<int32_t, Ref<net::CSEliteChapterDataEntry>> m_chapterDataDic;
};
inline EliteChallengeDataMgr& EliteChallengeData() { return EliteChallengeDataMgr::Instance(); }

class EliteChallengeNetMgr : public DataCenterModule<EliteChallengeNetMgr> {
 public:
  void Init() override;
  // Claims all rewards for totals that the player has reached.
  void OneKeyAwardECumuStarReq();

 private:
  void OneKeyAwardECCumuStarRes(const Ref<net::CSOneKeyAwardECCumuStarRes>& reply);
};
