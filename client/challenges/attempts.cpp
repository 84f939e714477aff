#include "client/challenges/attempts.h"

#include "client/challenges/challenge_data_mgr.h"
#include "config/rows/function.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "proto/game_play.h"

Ptr<const ResDef::LadderPriceConfig> Attempts::NextPrice() const {
  return PriceId ? LadderPriceCfgMgr::Instance().GetLadderPriceCfg(static_cast<int32_t>(PriceId), Bought + 1)
                 : nullptr;
}

Attempts FightsOf(ResDef::FuncType mode, int32_t bought, int32_t used) {
  Attempts fights{.Bought = bought, .Used = used};
  if (auto limits = ChallengeDataMgr::Instance().GetGamePlayCfgBySysOpenID(mode)) {
    fights.Free = limits->DailyFreeChallengeCnt;
    fights.CanBuy = static_cast<int32_t>(limits->DailyBuyChallengeCnt);
    fights.PriceId = limits->PriceID;
  }
  return fights;
}

Attempts SweepsOf(ResDef::FuncType mode, int32_t bought, int32_t used) {
  Attempts sweeps{.Bought = bought, .Used = used};
  if (auto limits = ChallengeDataMgr::Instance().GetGamePlayCfgBySysOpenID(mode)) {
    sweeps.Free = limits->TodayFreeSaoDangCnt;
    sweeps.CanBuy = limits->TodayBuySaoDangCnt;
    sweeps.PriceId = limits->SaoDangPriceID;
  }
  return sweeps;
}
