// How much the farm allows, from the table of its constants. Part of HomeDataMgr:
//
//   HomeDataMgr::CanStealCropMaxCnt
#pragma once

#include <cstdint>

struct FarmLimits {
  // --- Lands
  static inline int32_t PerLandCanAccecpManureCnt = 0;
  static inline int32_t MaxLevelUpdatingLandCnt = 0;

  // --- Help, by day. Times are seconds.
  static inline int32_t DailyCanHelpFriendMaxCnt = 0;     // for one friend
  static inline int32_t DailyCanHelpAllFriendMaxCnt = 0;  // for all
  static inline int32_t ByAssistMaxCnt = 0;               // that one farm gets
  static inline int32_t FriendHelpInvitationValidTime = 0;
  static inline int32_t OnekeyReqFriendHelpCDTime = 0;
  static inline int32_t RefreshFriendDataCDTime = 0;
  static inline int32_t RefreshGoodNeighboursDataCDTime = 0;
  static inline int32_t RefreshGoodNeighbourPriceID = 0;

  // --- Stealing
  static inline float StealCropWaitTime = 0;
  static inline int32_t CanStealCropMaxCnt = 0;        // by day
  static inline int32_t CanStealPlayerCropMaxCnt = 0;  // by day, from one player
  static inline int32_t CanStealSingleCropMaxCnt = 0;
  static inline float StealKVal = 0;  // of the chances by strength
  static inline float StealGuardMaxRatio = 0;

  // --- The arrest, and what each minute less of it costs
  static inline uint32_t CatchStateDurationTime = 0;
  static inline uint32_t CatchStateMinutePrice = 0;
  static inline int32_t CatchStateMinuteType = 0;

  // --- The dog's stamina: from here on it feels well, from there on it is hungry
  static inline int32_t DogStateGoodTiLiValue = 0;
  static inline int32_t DogStateNormalTiLiValue = 0;

  static void ReadLimits();
};
