/*
 * Answers questions about the player through CurPlayer(), with a fixed answer where there is none:
 * counts are 0, checks fail, and the chapter numbers are 1. The Check methods compare what he has
 * with a need and, if asked to, have a window opened for what is missing. ChapterIsFin and
 * GetPlantStarViewCount work their answers out with the help of table rows.
 */
#include "game/player/actor_helper.h"

#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/plant_display.h"
#include "config/rows/player_level.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "game/text/param_config_mgr.h"

using ResDef::ChapterConfig;
using ResDef::ChapterType;
using ResDef::LevelDifficultType;

int32_t ActorHelper::GetItemCountByItemId(uint32_t itemId) {
  return CurPlayer() ? CurPlayer()->GetItemCountByItemId(itemId) : 0;
}

bool ActorHelper::CheckItemEnough(uint32_t costItemId, uint32_t needNum, bool showTip, Delegate<void()> onClose) {
  if (!CurPlayer()) return false;
  int32_t count = GetItemCountByItemId(costItemId);
  // int64_t holds the values of both types. A need of 3000000000 turned into int32_t would be
  // negative, and a count of 0 would pass.
  bool isEnough = int64_t{count} >= int64_t{needNum};
  // onClose goes along only with the window. If there is enough, or no tip is wanted, it is
  // dropped without a call.
  if (!isEnough && showTip) Features().ShowItemSources(costItemId, count, std::move(onClose));
  return isEnough;
}

bool ActorHelper::CheckItemEnoughByQuickBuy(uint32_t costItemId, uint32_t needNum, bool showTip) {
  // Without a login the answer is no, and the shop stays closed even with showTip.
  if (!CurPlayer()) return false;
  bool isEnough = int64_t{GetItemCountByItemId(costItemId)} >= int64_t{needNum};
  if (!isEnough && showTip) {
    GameEvent::Get<IShopUI>().ShowShopBuyGoodsUIById(static_cast<int32_t>(costItemId),
                                                     static_cast<int32_t>(needNum));
  }
  return isEnough;
}

bool ActorHelper::CheckShengWuEnough(uint32_t shengWuId, uint32_t needNum, bool showTip,
                                     Delegate<void()> onClose) {
  Ref<ShengWuData> beast = ShengWuDataMgr::Instance().GetShengWuData(static_cast<int32_t>(shengWuId));
  // A beast that isn't known counts as not enough. No window opens for it either, since that call
  // needs its ChipNum.
  if (!CurPlayer() || !beast) return false;
  bool isEnough = int64_t{beast->ChipNum} >= int64_t{needNum};
  if (!isEnough && showTip) Features().ShowShengWuSources(shengWuId, beast->ChipNum, std::move(onClose));
  return isEnough;
}

bool ActorHelper::CheckCurrencyEnough(ResDef::CurrencyType type, uint32_t need, bool showTip,
                                      Delegate<void()> onBuySuccess) {
  // The player object decides about the tip and the purchase. Without a login onBuySuccess is
  // dropped.
  return CurPlayer() && CurPlayer()->CheckCurrencyEnough(type, need, showTip, std::move(onBuySuccess));
}
bool ActorHelper::HasItems(int64_t itemId, int64_t need) {
  // Number 0 passes whatever `need` says, but the login is checked first: without one even a price
  // of nothing can't be met.
  return CurPlayer() && (itemId == 0 || GetItemCountByItemId(static_cast<uint32_t>(itemId)) >= need);
}
bool ActorHelper::HasMoney(int64_t currencyType, int64_t need) {
  return CurPlayer() &&
         (currencyType == 0 || CurPlayer()->GetMoney(static_cast<ResDef::CurrencyType>(currencyType)) >= need);
}

int32_t ActorHelper::GetCurUnlockChapterID(LevelDifficultType difficult, ChapterType type, int32_t challengeId) {
  return CurPlayer() ? CurPlayer()->GetCurUnlockChapterID(difficult, type, challengeId) : 1;
}

int32_t ActorHelper::GetMaxPassStage(int32_t chapterId, LevelDifficultType difficult) {
  // The player object takes the difficulty first and the chapter second, the reverse of this
  // method.
  return CurPlayer() ? CurPlayer()->GetMaxPassStage(difficult, chapterId) : 1;
}

int32_t ActorHelper::GetMaxPassChapterID(LevelDifficultType difficult, ChapterType type) {
  return CurPlayer() ? CurPlayer()->GetMaxPassChapterID(difficult, type) : 1;
}

int32_t ActorHelper::GetMaxNoPassChapterId(LevelDifficultType difficult, ChapterType type) {
  return CurPlayer() ? CurPlayer()->GetMaxNoPassChapterId(difficult, type) : 1;
}

int32_t ActorHelper::GetMaxPassChapterGroupID(LevelDifficultType difficult, ChapterType type) {
  return CurPlayer() ? CurPlayer()->GetMaxPassChapterGroupID(difficult, type) : 1;
}

int32_t ActorHelper::GetMaxNoPassChapterGroupID(LevelDifficultType difficult, ChapterType type) {
  return CurPlayer() ? CurPlayer()->GetMaxNoPassChapterGroupID(difficult, type) : 1;
}

bool ActorHelper::ChapterIsFin(int32_t chapterId) {
  Ptr<const ChapterConfig> config = LevelTables().GetChapterCfg(chapterId);
  if (!config) return false;
  auto difficult = static_cast<LevelDifficultType>(config->Difficult);
  // Chapter numbers are compared within one difficulty and type, where they have to rise in the
  // order of play. If the best chapter is 12, then 11 is finished and 13 isn't; 12 itself is
  // finished only once its highest passed stage has come to StageCount.
  int32_t best = GetMaxPassChapterID(difficult, static_cast<ChapterType>(config->ChapterType));
  if (chapterId != best) return chapterId < best;
  return GetMaxPassStage(chapterId, difficult) >= config->StageCount;
}

bool ActorHelper::IsSelfRoleId(uint64_t roleId) { return CurPlayer() && CurPlayer()->roleid == roleId; }

int32_t ActorHelper::GetPlayerCreateDay() { return CurPlayer() ? CurPlayer()->CreateDay() : 0; }

uint32_t ActorHelper::GetPlantStarViewCount(uint32_t star) {
  return GetPlantStarViewCount(star, PlantTables().GetStarQualityCfg(star));
}

uint32_t ActorHelper::GetPlantStarViewCount(uint32_t star, Ptr<const ResDef::StarQualityConfig> starCfg) {
  // A star number without a row in the table draws no stars.
  if (!starCfg) return 0;
  auto perQuality = static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(FuncIdDef::PlantStarShowNum));
  // Takes off the stars that belong to the lower qualities, which count from 1. If the parameter
  // is 5, a plant with 12 stars and StarQuality 3 shows 12 - 5 * 2 = 2, and one with 10 stars and
  // StarQuality 2 shows 10 - 5 = 5.
  return star - perQuality * (starCfg->StarQuality - 1);
}
