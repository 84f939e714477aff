// The player's own lands and what grows on them. The server decides each change of a crop; a land is locked until
// the server has told of it. Part of HomeDataMgr.
#pragma once

#include <memory>

#include "base/dict.h"
#include "base/list.h"
#include "base/object.h"
#include "base/ref.h"

class GameTimer;
namespace net {
struct CSFarmDataNotify;
struct CSFarmLandEntry;
struct CSFarmManureUseEntry;
struct CSPlayerFarmDataNotify;
}  // namespace net

class FarmLands {
 public:
  using Land = Ref<net::CSFarmLandEntry>;  // none: locked
  using Lands = List<Land>;

  Land GetHomeFarmLandDataById(int32_t landId) const { return m_homeFarmLandDataDict.Get(landId); }
  bool CheckLandIsUnlock(int32_t landId) const { return m_homeFarmLandDataDict.Contains(landId); }
  int32_t GetAllUnlockPlantLandList() const { return m_homeFarmLandDataDict.Count(); }

  // --- Levels. While a land rises it still has the old one. With `showTip` the player reads the first reason
  // against it.
  int32_t GetFarmLandLevel(int32_t landId) const;
  uint32_t GetSelfLandLevelUpEndTime(int32_t landId) const;  // server time
  bool CheckLandIsLevelUpdating(int32_t landId) const;
  bool CheckFarmLandIsMaxLv(int32_t landId, bool showTip) const;
  // `checkCntLimit`: only some lands may rise at the same time.
  bool CheckFarmLandCanLvUpWithCost(int32_t landId, bool checkCost, bool checkCntLimit, bool showTip) const;
  // Lands whose new level the player hasn't seen yet. Whoever shows them empties the list.
  Lands& NewLevelEndLandList() { return m_newLevelEndLandList; }

  bool CheckFarmLandCanUnlock(int32_t landId) const;  // the player can, if he has the money
  bool CheckFarmLandCanUnlockWithCost(int32_t landId, bool showTip) const;

  // --- What can be done now, by land. Worked out once after a change, whoever asks.
  const Lands& GetAllInInitStateLandList(bool checkLvUpdaing) const;  // empty: without those that rise
  const Lands& GetAllCanLvUpLandList() const;
  const Lands& GetAllCanManureLandList(bool checkLandManureLimit) const;
  const Lands& GetAllCanCollectLandList() const;
  // The next land behind this one, or the first one. None without seeds or manure.
  Land GetNextCanPlantLandEntry(int32_t curSelectLandId) const;
  Land GetNextCanManureLandEntry(int32_t curSelectLandId) const;  // this land itself, as long as it takes some

  bool CheckHasAnySeed() const;
  bool CheckHasAnyManure() const;
  int32_t GetTodayManureUseCnt(int32_t manureId) const;
  bool CheckHasCanOneKeyPlantLand() const;
  bool CheckHasCanOneKeyManureLand() const;
  bool CheckHasAnyCanOperLandInSelfFarm() const;

  // Called when the player's bag, purse or level has changed: what can be done is worked out again.
  void LookAgain() { m_possible.reset(); }

  bool HasSeed = false;        // something was sown since the login
  int32_t CurByAssistCnt = 0;  // how often others have helped today

 protected:
  void UpdateLands(const net::CSFarmDataNotify& notify);
  void UpdateManureUse(const net::CSPlayerFarmDataNotify& notify);
  void ForgetLands();

 private:
  struct Possible {
    int32_t Frame = 0;  // the frame of these answers: time changes them, too
    Lands Empty, Resting, CanLvUp, Growing, CanManure, Ripe;
    bool HasSeed = false, HasManure = false, CanUnlock = false, CanLvUpAny = false;
  };
  const Possible& LookAround() const;
  bool CheckFarmLandNeedFarmLvLimit(int32_t landId, bool showTip) const;  // the farm's level is too low
  int32_t FreeLevelUps() const;                                           // how many more lands may rise now
  void StartLevelUpTickTimer();
  void CheckLandLevelUpEnd();

  Dict<int32_t, Land> m_homeFarmLandDataDict;
  Dict<int32_t, Ref<net::CSFarmManureUseEntry>> m_manureUseDic;  // today
  Lands m_newLevelEndLandList;
  uint32_t m_levelUpsSeenUntil = 0;  // server time; 0: not yet
  Handle<GameTimer> m_levelUpGameTimer;
  mutable std::unique_ptr<Possible> m_possible;
};
