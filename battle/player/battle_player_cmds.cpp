// What players do about gold and the time before the monsters come, and how often they may.
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {

// Null means that the thing was not used yet; the callers then count with a default record.
const BattleFreqLimitData* BattlePlayer::GetFreqLimitData(BattleParamFuncIdDef key) const {
  for (const BattleFreqLimitData& each : FreqLimitDatas) {
    if (each.key == static_cast<int32_t>(key)) return &each;
  }
  return nullptr;
}

// A thing without a row of limits is not allowed at all.
bool BattlePlayer::IsReachMaxLimitVal(BattleParamFuncIdDef key, bool useAd) const {
  const BattleFreqLimitCfg* limit = Context().playerMgr->GetFreqLimitCfg(key);
  if (!limit) return true;
  const BattleFreqLimitData* known = GetFreqLimitData(key);
  const BattleFreqLimitData used = known ? *known : BattleFreqLimitData();
  if (used.val >= limit->totalCnt) return true;
  // A limit of 0 for ads means that there is no separate one, whereas a total of 0 forbids the
  // thing altogether. Uses without an ad are held against the total only.
  return useAd && ((limit->battleAdCnt > 0 && used.adCnt >= limit->battleAdCnt) ||
                   (limit->levelAdCnt > 0 && used.levelAdCnt >= limit->levelAdCnt));
}

// Counts one use, and makes the record at the first one. It checks no limit, so callers ask
// IsReachMaxLimitVal before. A use by ad raises all three counts, any other only the total.
void BattlePlayer::AddBattleFreqLimitData(BattleParamFuncIdDef key, bool useAd) {
  if (!GetFreqLimitData(key)) {
    BattleFreqLimitData first;
    first.key = static_cast<int32_t>(key);
    FreqLimitDatas.Add(first);
  }
  for (BattleFreqLimitData& each : FreqLimitDatas) {
    if (each.key != static_cast<int32_t>(key)) continue;
    ++each.val;
    each.adCnt += useAd;
    each.levelAdCnt += useAd;
  }
}

bool BattlePlayer::ADGetGoldCmd() {
  if (IsReachMaxLimitVal(BattleParamFuncIdDef::ADGetBattleCurrency, true)) return false;
  AddBattleFreqLimitData(BattleParamFuncIdDef::ADGetBattleCurrency, true);
  AddGold(Context().cfg->Param.GetIntParam(FuncIdDef::BattleADGetCurrencyNum), true);
  return true;
}

// Pays the player for the whole seconds that are left, and ends the preparation.
bool BattlePlayer::PrepareTimeChangeGoldCmd() {
  BattleLevelLogic& logic = *Context().logic;
  if (logic.LeftPrepareTime <= FP::Zero) return false;
  // Only whole seconds are paid: 7.9 seconds at a rate of 10 bring 70 gold. With a rate of 0 there
  // is no event and no gold, but the preparation still ends.
  const int32_t gold = logic.GetLevelBaseCfg()->PrepareTimeChangeGoldRate * logic.LeftPrepareTime.AsInt();
  if (gold > 0) SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_ADD_GOLD);
  AddGold(gold, true);
  // This also keeps the player from being paid twice, since the next command finds no time left
  // and is refused.
  logic.LeftPrepareTime = FP::Zero;
  return true;
}

// Cuts the preparation down to the configured time and never lengthens it: with 8 configured, 60
// seconds become 8 and 5 stay 5, and both return true. It is refused in battles of several
// players, where the time in the level logic isn't one player's own.
bool BattlePlayer::GoldNotEnoughChgTimeCmd() {
  BattleLevelLogic& logic = *Context().logic;
  const FP shortened = Context().cfg->Param.GetFloatParam(FuncIdDef::GoldNotEnoughChgTime);
  if (logic.LeftPrepareTime <= FP::Zero || logic.IsMultiPlayerBattle()) return false;
  if (logic.LeftPrepareTime > shortened) logic.LeftPrepareTime = shortened;
  return true;
}

int32_t BattlePlayer::GetChapterFreqLimitVal(BattleParamFuncIdDef key, bool useAd) const {
  const BattleFreqLimitCfg* limit = Context().playerMgr->GetFreqLimitCfg(key);
  if (!limit) return 0;
  // With 5 in total and 3 by ad this is 3 for ads and 5 otherwise.
  return useAd && limit->battleAdCnt > 0 ? std::min(limit->battleAdCnt, limit->totalCnt) : limit->totalCnt;
}

int32_t BattlePlayer::GetCurLevelFreqLimitVal(BattleParamFuncIdDef key, bool useAd) const {
  const BattleFreqLimitCfg* limit = Context().playerMgr->GetFreqLimitCfg(key);
  const int32_t ofChapter = GetChapterFreqLimitVal(key, useAd);
  // The level can only narrow the limit of the chapter: 2 for each level out of 5 gives 2, while 9
  // out of 5 stays 5.
  return limit && useAd && limit->levelAdCnt > 0 ? std::min(limit->levelAdCnt, ofChapter) : ofChapter;
}

int32_t BattlePlayer::GetChapterFreqLeftVal(BattleParamFuncIdDef key, bool useAd) const {
  const BattleFreqLimitCfg* limit = Context().playerMgr->GetFreqLimitCfg(key);
  const BattleFreqLimitData* known = GetFreqLimitData(key);
  const BattleFreqLimitData used = known ? *known : BattleFreqLimitData();
  if (!limit) return 0;
  // With 5 in total, 3 by ad and 2 ads used, 3 are left of the total but only 1 by ad, so the
  // answer is 1. Counts above a limit would go below zero and are raised to 0.
  int32_t left = limit->totalCnt - used.val;
  if (useAd && limit->battleAdCnt > 0) left = std::min(left, limit->battleAdCnt - used.adCnt);
  return std::max(left, 0);
}

int32_t BattlePlayer::GetCurLevelFreqLeftVal(BattleParamFuncIdDef key, bool useAd) const {
  const BattleFreqLimitCfg* limit = Context().playerMgr->GetFreqLimitCfg(key);
  const BattleFreqLimitData* used = GetFreqLimitData(key);
  const int32_t ofChapter = GetChapterFreqLeftVal(key, useAd);
  if (!limit || !useAd || limit->levelAdCnt <= 0) return ofChapter;
  // The smaller remainder wins: if 4 of 5 are used in the chapter and none of 2 in this level, 1
  // is left.
  return std::max(std::min(ofChapter, limit->levelAdCnt - (used ? used->levelAdCnt : 0)), 0);
}

}  // namespace BattleCore
