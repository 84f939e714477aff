// What windows of battle passes ask beside the pass itself. Each takes a pass that may be none.
#pragma once

#include <string_view>

#include "engine/text/colored.h"
#include "game/passes/zhan_ling_data.h"

struct TeamZhanLingHelper {
  using Pass = Ref<ZhanlingData>;
  using ItemCounts = Dict<uint32_t, int32_t>;  // in the order in which they first appear

  static uint32_t GetCurLevel(const Pass& pass) { return pass ? pass->ReachLv() : 0; }
  static uint32_t GetCurExp(const Pass& pass);
  static uint32_t GetCurLevelExcLimit(const Pass& pass,
                                      uint32_t level);  // what fills this level; 0: no such level
  static uint32_t GetZhanLingMaxLevel(const Pass& pass);
  // The score that he still needs from `level`, where he is, to `newLevel`.
  static uint32_t GetNeedTotalExp(const Pass& pass, uint32_t level, uint32_t newLevel);
  // All rewards of a column, of the levels above `from` and up to `to`.
  static ItemCounts GetRewardItemList(const Pass& pass, ZhanLingType column, uint32_t from = 0,
                                      uint32_t to = UINT32_MAX);
  // The next level after this one whose rewards are advertised. None: there is none.
  static ZhanlingData::Level GetRecommendCfg(const List<ZhanlingData::Level>& levels, uint32_t level);

  // How the level looks: by the dearest column that he owns.
  struct Look {
    std::string_view Badge;
    Color TextColor, TextOutline;
  };
  static Look GetLook(const Pass& pass);

  // The pass of teams, and its tasks.
  static bool HasRedPoint();
  static bool HasTaskRedPoint();
};
