// What the perks of a player have changed. Perks write it, the rules they change read it.
#pragma once

#include "battle/num/flat_map.h"
#include "battle/num/fp.h"
#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

struct BuildFetterCfg;

// Counters that go on in the next stage.
enum class GPSkillFreqType : int32_t {
  None = 0,
  WishReturnChip = 1,
  RunAoShuReturnMP = 2,
  WishPoolGuaranteeNum = 3,
  UseFreeWishCnt = 4,
  Max = 5,
};

// A plant is offered at the level `m_refreshLv`, a few times, by chance.
struct plantRefreshLvData {
  int32_t m_plantID = 0;
  int32_t m_refreshLv = 0;
  int32_t m_refreshCnt = 0;
  FP m_ratio;
};

// Two different plants that merge like equal ones.
struct mergeABPlantData {
  uint32_t m_mergeAPlant = 0;
  uint32_t m_mergeBPlant = 0;
  uint32_t m_upgradeBPlant = 0;
};

// A merge may raise the plant by more levels.
struct mergeLvUpData {
  uint32_t m_plantID = 0;
  uint32_t m_lvUp = 0;
  FP m_ratio;
};

struct GPSkillTempData {
  GPSkillTempData() = default;
  explicit GPSkillTempData(const BattlePlayerCreateParam& start) {
    for (const GPSkillFreqData& each : start.GPSKillFreqDataList) m_dicFreqData[each.Key] = each.Value;
  }

  int32_t GetFreqData(GPSkillFreqType type) const { return m_dicFreqData.Get(static_cast<int32_t>(type)); }
  void SetFreqData(GPSkillFreqType type, int32_t value) { m_dicFreqData[static_cast<int32_t>(type)] = value; }

  // Whether the first plant merges into the second, different one. The other way round is another pair.
  bool IsPair(int32_t first, int32_t second) const {
    const mergeABPlantData* pair = m_mergeABPlantDatas.Find(static_cast<uint32_t>(second));
    return pair && pair->m_mergeAPlant == static_cast<uint32_t>(first) &&
           pair->m_mergeBPlant == static_cast<uint32_t>(second);
  }

  OrderedList<int32_t> m_listMonsterBuffId;  // buffs with which each monster is born
  FP m_plantAddMaxHpRatio;                   // for plants created from now on
  FP m_petAddMaxHpRatio;
  uint32_t m_extraDropLibraryId = 0;
  FP m_aoshuDamageRatio;  // a factor for spells; 0: none
  FP m_decreCostMpRate;

  // Which items come: rates that are added to the items' weights.
  FlatMap<int32_t, FP> m_dicMergeLvItemGenRate;
  FlatMap<int32_t, FP> m_dicItemTypeGenRate;
  FlatMap<int32_t, FP> m_dictGroupTypeGenRate;
  FlatMap<int32_t, FP> m_dicItemIDGenRate;
  FlatMap<int32_t, plantRefreshLvData> m_gpSkillChangPlantRefreshLv;  // by plant

  // Merging.
  FlatMap<int32_t, FP> m_dicKeepHybridGenRate;              // by hybrid: how likely one of its parts stays
  FlatMap<uint32_t, mergeABPlantData> m_mergeABPlantDatas;  // by the plant that grows
  FlatMap<uint32_t, mergeLvUpData> m_mergeLvUpDatas;        // by plant
  OrderedList<int32_t> m_listSwallowPlant;                  // plants that take in their like
  FP m_mergeRandomRate;                                     // after a merge other plants may rise:
  int32_t m_mergeRandomNum = 0;                             // so many,
  int32_t m_mergeRandomLv = 0;                              // by so many levels
  bool m_canClipGrid = false;

  // Payments.
  FP m_refreshFreeRate;          // how often a payment is waived,
  int32_t m_refreshFreeCnt = 0;  // and how many times still
  bool m_isHasInfiniteSunEffect = false;
  FP m_infiniteSunCurTime;  // seconds left; -1 when the effect has run out

  // Wishes and spells that give something back.
  int32_t m_freeWishCnt = 0;
  FP m_wishReturnChipRate;
  int32_t m_wishReturnChipNum = 0;
  FP m_wishReturnDoubleChipRate;
  int32_t m_wishReturnChipLimit = 0;
  FP m_runAoShuReturnMPRate;
  int32_t m_runAoShuReturnMPNum = 0;
  int32_t m_runAoShuReturnMPLimit = 0;

  // Builds that count as a set, and what the set gives now.
  const BuildFetterCfg* m_buildFetterCfg = nullptr;
  OrderedList<uint32_t> m_fetterInCondBuilds;
  uint32_t m_triggerFetterBuild = 0;

  FlatMap<int32_t, int32_t> m_dicFreqData;
};

}  // namespace BattleCore
