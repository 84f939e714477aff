// Stealing ripe crops from others, within the limits of the day; the arrest after a dog has won; how well the
// player's own dog feels. Part of HomeDataMgr.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/object.h"
#include "game/farm/home_guard_data.h"

class GameTimer;
namespace net {
struct CSFarmFriendPubData;
struct CSFarmLandPubEntry;
struct CSFarmStealCropEntry;
struct CSFarmStealVegetableRes;
struct CSPlayerFarmDataNotify;
}  // namespace net

class FarmSteals {
 public:
  using Farm = Ref<net::CSFarmFriendPubData>;
  using FarmLand = Ref<net::CSFarmLandPubEntry>;

  // --- How often today
  int32_t TodaySelfStealCropCnt = 0;
  int32_t GetTodayStealOtherPlayerCnt(uint64_t roleId) const;
  int32_t GetTodayLeftCanStealCnt() const;
  int32_t GetTodayLeftCanStealOtherPlayerCnt(uint64_t roleId) const;

  // --- What can be stolen. With `showTip` the player reads why not.
  bool CheckCanStealRoleCrop(uint64_t roleId, const FarmLand& land, bool showTip) const;
  bool CheckCanOneKeyStealRoleCrop(const Farm& farm) const;  // anything at all
  bool CheckRoleHasCrop(const Farm& farm) const;
  uint32_t GetRoleCropRecentlyRipeTime(const Farm& farm) const;  // the next one; 0: none

  // --- The danger: the chances that the dog of that farm finds the player, and that it wins then. 0 for a farm
  // that isn't known.
  struct DogDanger {
    float Find = 0, Win = 0;
  };
  DogDanger GetDogDanger(uint64_t roleId) const;
  bool IsDogDangerous(uint64_t roleId) const;  // thieves are warned
  // From 0 to 1 by the strengths of owner and thief.
  static float GetLimitRateByFightVal(uint32_t beStealFight, uint32_t stealFight);

  // --- The arrest
  bool IsSelfArrested() const;
  uint32_t CatchFreeTime() const { return m_catchFreeTime; }  // server time; 0: free
  bool IsSelfArrestedInRoleFarm(uint64_t roleId) const;
  std::string CatchRoleName;

  // --- The own dog. Its words by its stamina, the last one is a colour.
  HomeGuardData m_guardData;
  static std::string GetDogStateStr(int32_t tili);
  static std::string GetDogStateStrDesc(int32_t tili);
  static std::string GetDogStateDescStr(int32_t tili);
  static std::string GetDogStateSliderColorStr(int32_t tili);

  // The player has steals left today, and hasn't looked at the strangers since his login.
  bool CheckLeftStealCntRed() const;
  bool IsStealLeftCntRedViewed = false;

  // Hears every reply, refusals too; none: there was no answer.
  void CacheStealCropRes(const Ref<net::CSFarmStealVegetableRes>& reply, int32_t landId, uint64_t roleId);

 protected:
  void UpdateSteals(const net::CSPlayerFarmDataNotify& notify);
  void UpdateArrestData(uint32_t freeTime, const std::string& roleName);
  void ForgetSteals();

 private:
  using Steal = Ref<net::CSFarmStealCropEntry>;
  List<Steal> StealsOf(uint64_t roleId, const net::CSFarmLandPubEntry& land) const;
  bool CheckTodaySelfStealCntIsLimit(uint64_t roleId, bool showTip) const;
  void OnTickFreeTimer();
  void EndArrest();

  Dict<uint64_t, List<Steal>> m_todayStealCropDic;
  uint64_t m_selfArrestedByRoleID = 0;
  uint32_t m_catchFreeTime = 0;
  Handle<GameTimer> m_selfFreeTimer;
};
