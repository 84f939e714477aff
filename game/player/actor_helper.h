// Questions about the player that may be asked at any time: without a login they have a fixed answer.
#pragma once

#include "base/delegate.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/plant_display.h"
#include "config/rows/player_level.h"

struct ActorHelper {
  using ChapterType = ResDef::ChapterType;
  using LevelDifficultType = ResDef::LevelDifficultType;

  static int32_t GetItemCountByItemId(uint32_t itemId);
  // With `showTip` what is missing opens a window: where to get the item, or the shop that sells it.
  static bool CheckItemEnough(uint32_t costItemId, uint32_t needNum, bool showTip, Delegate<void()> onClose = {});
  static bool CheckItemEnoughByQuickBuy(uint32_t costItemId, uint32_t needNum, bool showTip);
  static bool CheckShengWuEnough(uint32_t shengWuId, uint32_t needNum, bool showTip,
                                 Delegate<void()> onClose = {});
  static bool CheckCurrencyEnough(ResDef::CurrencyType type, uint32_t need, bool showTip,
                                  Delegate<void()> onBuySuccess = {});
  // The two parts of a price as the tables have it. What has no number (0) costs nothing.
  static bool HasItems(int64_t itemId, int64_t need);
  static bool HasMoney(int64_t currencyType, int64_t need);

  // Chapters: 1 without a login.
  static int32_t GetCurUnlockChapterID(LevelDifficultType difficult, ChapterType type, int32_t challengeId);
  static int32_t GetMaxPassStage(int32_t chapterId, LevelDifficultType difficult);
  static int32_t GetMaxPassChapterID(LevelDifficultType difficult, ChapterType type);
  static int32_t GetMaxNoPassChapterId(LevelDifficultType difficult, ChapterType type);
  static int32_t GetMaxPassChapterGroupID(LevelDifficultType difficult, ChapterType type);
  static int32_t GetMaxNoPassChapterGroupID(LevelDifficultType difficult, ChapterType type);
  static bool ChapterIsFin(int32_t chapterId);

  static bool IsSelfRoleId(uint64_t roleId);
  static int32_t GetPlayerCreateDay();
  // The stars that are drawn within a plant's quality.
  static uint32_t GetPlantStarViewCount(uint32_t star);
  static uint32_t GetPlantStarViewCount(uint32_t star, Ptr<const ResDef::StarQualityConfig> starCfg);
};
