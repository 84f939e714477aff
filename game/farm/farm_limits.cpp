#include "game/farm/farm_limits.h"

#include "base/number.h"
#include "config/rows/home_farm.h"
#include "game/tables/home_config_mgr.h"

void FarmLimits::ReadLimits() {
  using enum ResDef::HomeConstantType;
  const auto whole = [](ResDef::HomeConstantType type) { return ToInt32(FarmConstant(type)); };
  const auto count = [whole](ResDef::HomeConstantType type) {
    return static_cast<uint32_t>(std::max(whole(type), 0));
  };

  PerLandCanAccecpManureCnt = whole(FARM_PARAM_TYPE_CROP_MANURE_CNT);
  MaxLevelUpdatingLandCnt = whole(FAME_PARAM_TYPE_LAND_LEVEL_UP_MAX_CNT);

  DailyCanHelpFriendMaxCnt = whole(FARM_PARAM_TYPE_DAILY_HELP_SINGLE_CNT);
  DailyCanHelpAllFriendMaxCnt = whole(FARM_PARAM_TYPE_DAY_CAN_ASSIST_MAX_CNT);
  ByAssistMaxCnt = whole(FARM_PARAM_TYPE_DAY_ACCEPT_ASSIST_MAX_CNT);
  FriendHelpInvitationValidTime = whole(FARM_PARAM_TYPE_HELP_REQ_DURATION);
  OnekeyReqFriendHelpCDTime = whole(FARM_PARAM_TYPE_ONE_KEY_REQ_HELP_CD);
  RefreshFriendDataCDTime = whole(FARM_PARAM_TYPE_REFRESH_FRIEND_CD);
  RefreshGoodNeighboursDataCDTime = whole(FARM_PARAM_TYPE_REFRESH_NEIGHBOUR_LIST_CD);
  RefreshGoodNeighbourPriceID = whole(FAME_PARAM_TYPE_REFRESH_STEAL_PRICE_ID);

  StealCropWaitTime = FarmConstant(FARM_PARAM_TYPE_STEAL_CROP_WAIT_TIME);
  CanStealCropMaxCnt = whole(FARM_PARAM_TYPE_DAILY_CAN_STEAL_CROP_MAX_CNT);
  CanStealPlayerCropMaxCnt = whole(FARM_PARAM_TYPE_DAILY_CAN_STEAL_SINGLE_PLAYER_CNT);
  CanStealSingleCropMaxCnt = whole(FARM_PARAM_TYPE_DAILY_CAN_STEAL_SINGLE_CROP_CNT);
  StealKVal = FarmConstant(FAME_PARAM_TYPE_STEAL_K_VAL);
  StealGuardMaxRatio = FarmConstant(FAME_PARAM_TYPE_STEAL_GUARD_MAX_RATE);

  CatchStateDurationTime = count(FARM_PARAM_TYPE_ARRESTED_TIME);
  CatchStateMinutePrice = count(FARM_PARAM_TYPE_CATCH_FREE_COST_CURRENCY_CNT);
  CatchStateMinuteType = whole(FARM_PARAM_TYPE_CATCH_FREE_COST_CURRENCY_TYPE);

  DogStateGoodTiLiValue = RoundToInt(FarmConstant(FAME_PARAM_TYPE_DOG_TILI_LIANGHAO));
  DogStateNormalTiLiValue = RoundToInt(FarmConstant(FAME_PARAM_TYPE_DOG_TILI_JIE));
}
