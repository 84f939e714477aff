// Compares a battle that was played again with its record, value by value. The first difference
// counts.
#include "battle/record/run_data.h"
#include "client/battle/wire/battle_helper.h"
#include "core/log/b_logger.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"

namespace {

using BattleCore::BattlePlayRuntimeData;
using BattleCore::GetAllDamage;
using enum net::CSBattleCheckResult;

// One value from both sides, with the text to log if they differ. The values are copied, but the
// text is only pointed to, so it has to outlive the pair. String literals do.
template <class Mine, class Recorded>
struct Pair {
  Pair(const char* text, Mine one, Recorded other) : warning(text), mine(one), recorded(other) {}
  const char* warning;  // {0}: the value of this battle, {1}: the recorded one, {2}: the role
  Mine mine;
  Recorded recorded;
  // Converts this battle's value to the type of the record first, since the record can't hold more
  // than that. A 32-bit -1 therefore equals a recorded unsigned 4294967295.
  bool IsSame() const { return static_cast<Recorded>(mine) == recorded; }
};

// Remembers the first difference and ignores what comes after it. Callers can run through all
// their checks without testing the result each time, and the order of their calls decides which
// code is returned.
class Comparison {
 public:
  // The role is only used in the log. It stays 0 for values that belong to the whole battle and
  // not to one player.
  explicit Comparison(uint64_t role = 0) : m_role(role) {}

  // For differences that the caller has found itself. The role is added after the values, so its
  // placeholder depends on how many there are: with three values it is {3}.
  void Fail(net::CSBattleCheckResult code, const char* warning, const auto&... values) {
    if (m_result != CS_BATTLE_CHECK_OK) return;
    m_result = code;
    BLogger::Warning(warning, values..., m_role);
  }
  // Compares values that belong together. If one of them differs, all are written to the log.
  template <class... A, class... B>
  void Same(net::CSBattleCheckResult code, const Pair<A, B>&... pairs) {
    // The fold stops at the first pair that differs, but the log below gets all pairs of the call,
    // also the equal ones. Nothing is logged once an earlier check has failed.
    if (m_result != CS_BATTLE_CHECK_OK || (pairs.IsSame() && ...)) return;
    m_result = code;
    (BLogger::Warning(pairs.warning, pairs.mine, pairs.recorded, m_role), ...);
  }
  // Calls `compare` for each pair of entries of the two lists.
  void Each(const auto& mine, const auto& recorded, auto compare) {
    // Stops at the end of this battle's list, at the capacity of the recorded one, or at the first
    // difference. It doesn't compare the lengths: further recorded entries aren't visited, so a
    // count that matters needs its own check before this call. Entries of the record are
    // dereferenced, which is why lists of plain numbers have their own loops.
    for (int32_t i = 0; i < mine.Count() && i < recorded.Max() && m_result == CS_BATTLE_CHECK_OK; ++i) {
      compare(mine[i], *recorded[i]);
    }
  }
  // CS_BATTLE_CHECK_OK as long as nothing has differed.
  net::CSBattleCheckResult Result() const { return m_result; }

 private:
  uint64_t m_role;
  net::CSBattleCheckResult m_result = CS_BATTLE_CHECK_OK;
};

// The recorded side of GetAllDamage. Only the total is compared, so two entries of 5 equal one
// entry of 10. The count comes from the message and may be larger than the list, hence the second
// bound; a count of 0 or less gives 0.
int64_t RecordedDamage(const auto& data) {
  int64_t sum = 0;
  for (int32_t i = 0; i < data.DamageCnt && i < data.DamageDataList.Max(); ++i)
    sum += data.DamageDataList[i]->Damage;
  return sum;
}

// Compares the single numbers of a player. Their order is part of the result: if both gold and
// level differ, the code for gold is returned.
void CompareNumbers(Comparison& check, const BattlePlayRuntimeData& mine, const net::CSBattlePlayerRunData& data) {
// Compares one field and builds its log text from the name. It uses the variables check, mine and
// data of the function around it, so each function that uses it has to name its parameters like
// this. It stays defined up to the end of CompareOthers.
#define SAME(code, name, field, wire) \
  check.Same(CS_BATTLE_CHECK_##code,  \
             Pair("check simulate " name " failed:{0},{1} role:{2}", mine.field, data.wire))
  // Players are matched by their position in the two lists, so this makes sure first that both
  // entries are the same role. A wrong role gets the code for HP, and only the log tells the two
  // apart.
  check.Same(CS_BATTLE_CHECK_PLAYER_HP_ERR,
             Pair("check simulate m_roleID failed:{0},{1} ", mine.m_roleID, data.RoleID));
  SAME(PLAYER_HP_ERR, "hp", m_hp, HP);
  SAME(PLAYER_MP_ERR, "mp", m_mp, MP);
  SAME(PLAYER_GOLD_ERR, "Gold", m_gold, Gold);
  SAME(PLAYER_CHIP_ERR, "Chip", m_chip, Chip);
  SAME(PLAYER_WISH_NUM_ERR, "WishNum", m_wishNum, WishNum);
  SAME(PLAYER_GET_GOLD_SUM_ERR, "GetGoldSum", m_getGoldSum, GetGoldSum);
  SAME(PLAYER_LEARN_SKILL_BOX_CNT_ERR, "LearnSkillBoxCnt", m_learnSkillBoxCnt, LearnSkillBoxCnt);
  SAME(PLAYER_LV_ERR, "Level", m_level, Level);
  SAME(PLAYER_EXP_ERR, "Exp", m_exp, Exp);
  SAME(PLAYER_SCORE_ERR, "Score", m_gamePlayScore, Score);
  SAME(VISUAL_WAVE_CNT_ERROR, "Visual Wave", m_curVisualWave, VisualWave);
  SAME(PLAYER_SHIELD_ERR, "Shield", m_shield, Shield);
  // This and the next check share one code. The name in the log tells which of them failed.
  SAME(TOTAL_HP, "TotalHP", m_totalHp, TotalHp);
  SAME(TOTAL_HP, "TotalMaxHp", m_totalMaxHp, TotalMaxHp);
  SAME(LEFT_TIME, "LeftTime", m_leftTime, LeftTime);
  SAME(INFINITE_SUN_LEFT_TIME, "InfiniteSunLeftTime", m_infiniteSunLeftTime, InfSunLeftTime);
  SAME(PLAYER_AUTORELIVENUM_ERR, "AutoReliveNum", m_autoReliveNum, AutoReliveNum);
  SAME(PLAYER_TOTALRELIVENUM_ERR, "TotalReliveNum", m_totalReliveNum, TotalReliveNum);
  // Only the count. The entries follow in CompareBoard, which runs after this function.
  SAME(PLAYER_FREQLIMITRUNDATA_ERR, "FreqLimitCnt", m_freqLimitRunData.Count(), FreqLimitCnt);
  SAME(PLAYER_TOTALDAMAGE_ERR, "TotalDamage", m_totalDamage, TotalDamage);
  SAME(PLAYER_RANDOM_SKILL_GID_ERR, "randomSkillGID", m_randomSkillGID, RandomSkillGID);
}

void CompareBoard(Comparison& check, const BattlePlayRuntimeData& mine, const net::CSBattlePlayerRunData& data) {
  check.Each(mine.m_starMissionList, data.StarMissionList, [&](const auto& a, const auto& b) {
    // Both values are converted to int32_t before they are compared. Each call is a check of its
    // own, so only the first field that differs is logged, not the whole entry.
    const auto same = [&](const char* warning, int32_t x, int32_t y) {
      check.Same(CS_BATTLE_CHECK_STAR_MISSION_DATA_EXCEPTION, Pair(warning, x, y));
    };
    same("check simulate StarMission starType is failed: {0}, {1}", a.starType, b.StarType);
    same("check simulate StarMission starParam1 is failed: {0}, {1}", a.starParam1, b.StarParam1);
    same("check simulate StarMission starParam2 is failed: {0}, {1}", a.starParam2, b.StarParam2);
    same("check simulate StarMission starParam3 is failed: {0}, {1}", a.starParam3, b.StarParam3);
    same("check simulate StarMission IsFin is failed: {0}, {1}", a.isFin, b.IsFin);
  });
  // The four values are one group: if the key differs, the other three are logged as well, which
  // shows the limit it belongs to.
  check.Each(mine.m_freqLimitRunData, data.FreqLimitList, [&](const auto& a, const auto& b) {
    check.Same(CS_BATTLE_CHECK_PLAYER_FREQLIMITRUNDATA_ERR,
               Pair("check simulate AdCnt failed:{0},{1} ", a.adCnt, b.AdCnt),
               Pair("check simulate Key failed:{0},{1} ", a.key, b.Key),
               Pair("check simulate Value failed:{0},{1} ", a.val, b.Value),
               Pair("check simulate LevelAdCnt failed:{0},{1} ", a.levelAdCnt, b.LevelAdCnt));
  });
  // The count comes before the entries, because the loop over the entries wouldn't notice that the
  // record has more of them.
  SAME(PLAYER_UNLOCKGRIDLIST_ERR, "MapGridCnt", m_mapGridDataList.Count(), MapGridCnt);
  check.Each(mine.m_mapGridDataList, data.MapGridList, [&](const auto& a, const auto& b) {
    const auto same = [&](const char* warning, int32_t x, int32_t y) {
      check.Same(CS_BATTLE_CHECK_PLAYER_UNLOCKGRIDLIST_ERR, Pair(warning, x, y));
    };
    same("check simulate  MapGrid Unlock  is failed: {0}, {1}", a.Unlock, b.Unlock);
    same("check simulate  MapGrid GridIdx  is failed: {0}, {1}", a.GridIdx, b.GridIdx);
    // Uses the same Comparison as the loop around it, so a difference in one state ends both
    // loops.
    check.Each(a.GridStateList, b.GridList, [&](const auto& state, const auto& recorded) {
      same("check simulate MapGrid GridState is failed: {0}, {1}", state.GridState, recorded.GridState);
      same("check simulate MapGrid GridParam is failed: {0}, {1}", state.GridParam, recorded.GridParam);
    });
  });
  SAME(PLAYER_BUILDGROUPKEYLISTS_ERR, "BuildGroupKeyCount", m_buildGroupKeyLists.Count(), BuildGroupKeyCount);
  // The keys are plain numbers and not records, so Each can't be used. This loop keeps its two
  // bounds and can log the index as well.
  for (int32_t i = 0; i < mine.m_buildGroupKeyLists.Count() && i < data.BuildGroupKeyLists.Max(); ++i) {
    // The battle's keys are unsigned. A recorded -1 becomes the key with all 64 bits set, so it
    // equals ~0ull.
    const auto recorded = static_cast<uint64_t>(data.BuildGroupKeyLists[i]);
    if (mine.m_buildGroupKeyLists[i] == recorded) continue;
    // The loop goes on after a difference, but Fail keeps the first one and logs nothing for those
    // that follow.
    check.Fail(CS_BATTLE_CHECK_PLAYER_BUILDGROUPKEYLISTS_ERR,
               "check simulate m_buildGroupKeyLists failed:{0},{1}    index : {2}   role : {3}",
               mine.m_buildGroupKeyLists[i], data.BuildGroupKeyLists[i], i);
  }
  check.Each(mine.m_gPSkillDataList, data.GPSkillCacheData, [&](const auto& a, const auto& b) {
    check.Same(CS_BATTLE_CHECK_GAME_PLAY_SKILL_DATA_ERR,
               Pair("check simulate  gPSkillData SkillID failed:{0},{1} ", a.SkillID, b.GPSKillID),
               Pair("check simulate gPSkillData Param failed:{0},{1} ", a.Param, b.Param),
               Pair("check simulate gPSkillData FromBuildID failed:{0},{1} ", a.FromBuildID, b.FromBuildID));
  });
  // The log calls this count GridItemCnt, and the count of the plants on the grid below as well.
  // The result code tells which list it was.
  SAME(PLAYER_AWAITINGITEMDATA_ERR, "GridItemCnt", m_AwaitingItemList.Count(), AwaitItemCnt);
  check.Each(mine.m_AwaitingItemList, data.AwaitItemList, [&](const auto& a, const auto& b) {
    check.Same(CS_BATTLE_CHECK_PLAYER_AWAITINGITEMDATA_ERR,
               Pair("check simulate MergeLevel failed:{0},{1} ", a.MergeLevel, b.MergeLevel),
               Pair("check simulate ItemId failed:{0},{1} ", a.ItemId, b.ItemId),
               Pair("check simulate IsADItem failed:{0},{1} ", a.IsADItem, b.IsADItem),
               Pair("check simulate uid failed:{0},{1} ", a.Uid, b.Uid),
               Pair("check simulate ResidueHp failed:{0},{1} ", a.ResidueHp, b.ResidueHp),
               Pair("check simulate SwallowNum failed:{0},{1} ", a.SwallowNum, b.SwallowNum));
  });
  SAME(PLAYER_BATTLEGRIDPLANTDATA_ERR, "GridItemCnt", m_gridPlantData.Count(), GridPlantCnt);
  // Some names differ between the two sides: ItemID in the record is compared with PlantId, and
  // MergeLv with MergeLevel.
  check.Each(mine.m_gridPlantData, data.GridPlantList, [&](const auto& a, const auto& b) {
    check.Same(CS_BATTLE_CHECK_PLAYER_BATTLEGRIDPLANTDATA_ERR,
               Pair("check simulate MergeLevel failed:{0},{1} ", a.MergeLevel, b.MergeLv),
               Pair("check simulate PlantId failed:{0},{1} ", a.PlantId, b.ItemID),
               Pair("check simulate GridIdx failed:{0},{1} ", a.GridIdx, b.GridIdx),
               Pair("check simulate ActorID failed:{0},{1} ", a.ActorID, b.ActorID),
               Pair("check simulate ResidueHp failed:{0},{1} ", a.ResidueHp, b.ResidueHp),
               Pair("check simulate SwallowNum failed:{0},{1} ", a.SwallowNum, b.SwallowNum));
  });
}

// Compares what the plants and the player's own entity have done. Damage is compared as a total
// for each of them, not by monster.
void CompareActors(Comparison& check, const BattlePlayRuntimeData& mine, const net::CSBattlePlayerRunData& data) {
  // Both sides are widened to int64_t, so IDs and damage totals can go through the same helper
  // without losing bits.
  const auto same = [&](net::CSBattleCheckResult code, const char* warning, int64_t a, int64_t b) {
    check.Same(code, Pair(warning, a, b));
  };
  SAME(PLAYER_FIGHT_PLANT_CNT_ERR, "PlantRunDataCnt", m_plantRunData.Count(), PlantRunDataCnt);
  // Plants are matched by position. The same plants in another order are a difference, and it is
  // reported as a wrong ID before any damage is compared.
  check.Each(mine.m_plantRunData, data.PlantRunDataList, [&](const auto& a, const auto& b) {
    same(CS_BATTLE_CHECK_PLAYER_PLANT_ID_ERR, "check simulate PlantID failed:{0},{1} role:{2}", a.PlantID,
         b.PlantID);
    same(CS_BATTLE_CHECK_PLAYER_FIGHT_PLANT_DAMAGE_ERR, "check simulate PlantDamage failed:{0},{1} role:{2}",
         GetAllDamage(a.DamageDataList), RecordedDamage(b));
  });
  same(CS_BATTLE_CHECK_PLAYER_ENTITY_DAMAGE_ERR, "check simulate PlantEntity Damage failed:{0},{1} role:{2}",
       GetAllDamage(mine.m_playerEntityRunData.DamageDataList), RecordedDamage(*data.PlayerEntityRunData));
}

// Three lists, each with its count first and then its entries, and the numbers of killed monsters
// at the end. A count and its entries share one code, so the log is needed to tell them apart.
void CompareDraws(Comparison& check, const BattlePlayRuntimeData& mine, const net::CSBattlePlayerRunData& data) {
  SAME(PLAYER_MERGEWEAPONRECORDDATA_ERR, "WeaponRecordDataCnt", m_mergeRecordDatas.Count(), MergeRecordDataCnt);
  check.Each(mine.m_mergeRecordDatas, data.MergeRecordDataList, [&](const auto& a, const auto& b) {
    check.Same(CS_BATTLE_CHECK_PLAYER_MERGEWEAPONRECORDDATA_ERR,
               Pair("check simulate ItemId failed:{0},{1} ", a.ItemId, b.ItemId),
               Pair("check simulate MaxMergeLevel failed:{0},{1} ", a.MaxMergeLevel, b.MaxMergeLv));
  });
  SAME(PLAYER_GROUPRANDOMCNTDATA_ERR, "GroupRandomDataCnt", m_groupRandomCntDatas.Count(), GroupRandomDataCnt);
  check.Each(mine.m_groupRandomCntDatas, data.GroupRandomDataList, [&](const auto& a, const auto& b) {
    check.Same(CS_BATTLE_CHECK_PLAYER_GROUPRANDOMCNTDATA_ERR,
               Pair("check simulate GroupID failed:{0},{1} ", a.GroupID, b.GroupID),
               Pair("check simulate Cnt failed:{0},{1} ", a.Cnt, b.Cnt),
               Pair("check simulate FetchCnt failed:{0},{1} ", a.FetchCnt, b.FetchCnt));
  });
  SAME(PLAYER_LIMITNUMITEMCNTDATA_ERR, "LimitNumItemRecordCnt", m_limitNumItemCntDatas.Count(),
       LimitNumItemRecordCnt);
  check.Each(mine.m_limitNumItemCntDatas, data.LimitNumItemRecordList, [&](const auto& a, const auto& b) {
    check.Same(CS_BATTLE_CHECK_PLAYER_LIMITNUMITEMCNTDATA_ERR,
               Pair("check simulate GroupID failed:{0},{1} ", a.GroupID, b.GroupID),
               Pair("check simulate Cnt failed:{0},{1} ", a.Cnt, b.Cnt),
               Pair("check simulate ItemID failed:{0},{1} ", a.ItemID, b.ItemID));
  });
  // Not a list but one record for each player. If one of the three numbers differs, all three are
  // logged.
  const BattleCore::BattleKillMonsterNumData& kills = mine.m_battleKillMonsterNumData;
  check.Same(
      CS_BATTLE_CHECK_PLAYER_BATTLEKILLMONSTERNUMDATA_ERR,
      Pair("check simulate BossNum failed:{0},{1} ", kills.BossNum, data.KillMonsterNumData->BossNum),
      Pair("check simulate EliteNum failed:{0},{1} ", kills.EliteNum, data.KillMonsterNumData->EliteNum),
      Pair("check simulate NormalNum failed:{0},{1} ", kills.NormalNum, data.KillMonsterNumData->NormalNum));
}

void CompareOffers(Comparison& check, const BattlePlayRuntimeData& mine, const net::CSBattlePlayerRunData& data) {
  SAME(BATTLE_CACHE_SKILL_DATA_ERR, "CacheSkillCnt", m_battleCacheSkills.Count(), CacheSkillCnt);
  check.Each(mine.m_battleCacheSkills, data.BattleCacheSkill, [&](const auto& a, const auto& b) {
    // All checks of a cached skill return the same code. They are split into several calls so that
    // the log shows only the group that differs.
    const auto same = [&](const auto&... pairs) {
      check.Same(CS_BATTLE_CHECK_BATTLE_CACHE_SKILL_DATA_ERR, pairs...);
    };
    // Checked alone and first: if the skill belongs to another player, the values below aren't
    // logged.
    same(Pair("check simulate battleCacheSkill playerId failed:{0},{1} ", a.playerId, b.PlayerID));
    same(Pair("check simulate battleCacheSkill GID failed:{0},{1} ", a.GID, b.GID),
         Pair("check simulate battleCacheSkill LogicType failed:{0},{1} ", a.LogicType, b.LogicType),
         Pair("check simulate battleCacheSkill BoxLibId failed:{0},{1} ", a.BoxLibId, b.BoxLibId));
    same(Pair("check simulate battleCacheSkill BuildIDs.Count failed:{0},{1} ", a.BuildIDs.Count(), b.BuildCnt));
    // Build IDs are plain numbers, so this loop takes the place of Each. It has to respect the
    // capacity of the recorded list too.
    for (int32_t i = 0; i < a.BuildIDs.Count() && i < b.BuildIDs.Max(); ++i) {
      same(Pair("check simulate battleCacheSkill BuildIDs failed:{0},{1} ", a.BuildIDs[i], b.BuildIDs[i]));
    }
    same(Pair("check simulate battleCacheSkill SelectSkillType failed:{0},{1} ", a.SelectSkillType,
              b.SelectSkillType));
  });
}

void CompareTasks(Comparison& check, const BattlePlayRuntimeData& mine, const net::CSBattlePlayerRunData& data) {
// Like SAME, but for the fields inside TaskEventData, which have the same names on both sides. The
// log name is given separately, since it can differ from the field: FourPlantCnt is logged as
// MergeLvFourPlantCnt.
#define TASK(code, name, field)                                                                              \
  check.Same(CS_BATTLE_CHECK_TASKEVENT_##code, Pair("check simulate TaskEventData " name " failed:{0},{1} ", \
                                                    mine.TaskEventData.field, data.TaskEventData->field))
  TASK(WISH_CNT, "WishCnt", WishCnt);
  TASK(MERGE_LV_FOUR_CNT, "MergeLvFourPlantCnt", FourPlantCnt);
  TASK(MERGE_HYBRID_CNT, "MergeHybridPlantCnt", HybridPlantCnt);
  TASK(REFRESH_PLANT_CNT, "RefreshPlantCnt", RefreshPlantCnt);
#undef TASK
}

void CompareOthers(Comparison& check, const BattlePlayRuntimeData& mine, const net::CSBattlePlayerRunData& data) {
  const auto same = [&](net::CSBattleCheckResult code, const char* warning, int64_t a, int64_t b) {
    check.Same(code, Pair(warning, a, b));
  };
  // The count and each of the three values of an entry have their own code here, unlike in the
  // lists that follow.
  same(CS_BATTLE_CHECK_AOSHU_NUM_FAIL, "check simulate AoShuCDCnt failed:{0},{1} ", mine.m_aoShuCdDatas.Count(),
       data.AoShuCDCnt);
  check.Each(mine.m_aoShuCdDatas, data.AoShuCDList, [&](const auto& a, const auto& b) {
    same(CS_BATTLE_CHECK_AOSHU_CD_SKILL_FAIL, "check simulate AoShuCDData SkillID failed:{0},{1} ", a.SkillID,
         b.SkillID);
    same(CS_BATTLE_CHECK_AOSHU_CD_USEDAY_FAIL, "check simulate AoShuCDData UseDay failed:{0},{1} ", a.UseDay,
         b.UseDay);
    same(CS_BATTLE_CHECK_AOSHU_USE_CNT_FAIL, "check simulate AoShuCDData UseCnt failed:{0},{1} ", a.UseCnt,
         b.UseCnt);
  });
  SAME(OTHER_ENTITY_DAMAGE_ERR, "OtherEntityRunDataCnt", m_otherEntityRunData.Count(), OtherRunDataCnt);
  // The count, the ID and the damage all give the same code, so only the log shows what differed.
  check.Each(mine.m_otherEntityRunData, data.OtherRunDataList, [&](const auto& a, const auto& b) {
    same(CS_BATTLE_CHECK_OTHER_ENTITY_DAMAGE_ERR, "check simulate OtherRunDataID failed:{0},{1} role:{2}", a.ID,
         b.ID);
    same(CS_BATTLE_CHECK_OTHER_ENTITY_DAMAGE_ERR, "check simulate OtherRunDataDamage failed:{0},{1} role:{2}",
         GetAllDamage(a.DamageDataList), RecordedDamage(b));
  });
  SAME(PET_ENTITY_DAMAGE_ERR, "PetEntityRunDataCnt", m_petEntityRunData.Count(), PetRunDataCnt);
  check.Each(mine.m_petEntityRunData, data.PetRunDataList, [&](const auto& a, const auto& b) {
    same(CS_BATTLE_CHECK_PET_ENTITY_HP_ERR, "check simulate PetRunData ResidueHp failed:{0},{1} role:{2}",
         a.ResidueHp, b.ResidueHp);
    // Only a recorded 1 means dead. For a pet that is dead in this battle, a recorded 2 becomes 0
    // on the right side, and 1 against 0 is a difference.
    same(CS_BATTLE_CHECK_PET_ENTITY_HP_ERR, "check simulate PetRunData IsDead failed:{0},{1} role:{2}", a.IsDead,
         b.IsDead == 1);
    // Cut to 32 signed bits before both sides are widened to int64_t. An ID with the bits
    // 0xFFFFFFFF is thus compared as -1 and not as 4294967295.
    same(CS_BATTLE_CHECK_PET_ENTITY_DAMAGE_ERR, "check simulate PetRunDataID failed:{0},{1} role:{2}",
         static_cast<int32_t>(a.PetID), b.PetID);
    same(CS_BATTLE_CHECK_PET_ENTITY_DAMAGE_ERR, "check simulate PetRunDataDamage failed:{0},{1} role:{2}",
         GetAllDamage(a.DamageDataList), RecordedDamage(b));
  });
  SAME(GAME_PLAY_SKILL_FREQ_DATA_ERR, "GPSkillFreqCnt", m_gpSkillFreqDataList.Count(), GPSkillFreqCnt);
  check.Each(mine.m_gpSkillFreqDataList, data.GPSkillFreqData, [&](const auto& a, const auto& b) {
    same(CS_BATTLE_CHECK_GAME_PLAY_SKILL_FREQ_DATA_ERR,
         "check simulate GPSkillFreqData.Key failed:{0},{1} role:{2}", a.Key, b.Key);
    same(CS_BATTLE_CHECK_GAME_PLAY_SKILL_FREQ_DATA_ERR,
         "check simulate GPSkillFreqData.Value failed:{0},{1} role:{2}", a.Value, b.Value);
  });
  SAME(REWARD_TASK_ERR, "RewardTaskCnt", m_rewardTaskDataList.Count(), RewardTaskCnt);
  // The log calls the two values Key and Value, but they are the ID of the task and its state.
  check.Each(mine.m_rewardTaskDataList, data.RewardTaskDataList, [&](const auto& a, const auto& b) {
    same(CS_BATTLE_CHECK_REWARD_TASK_ERR, "check simulate RewardTaskDataList.Key failed:{0},{1} role:{2}",
         a.TaskID, b.TaskID);
    same(CS_BATTLE_CHECK_REWARD_TASK_ERR, "check simulate RewardTaskDataList.Value failed:{0},{1} role:{2}",
         a.State, b.State);
  });
#undef SAME
}

}  // namespace

// Goes from the whole battle to its players and back: frames, hidden wave and number of players,
// then each player in turn, then monsters and victory. Moving a check changes which code is
// returned when several values differ.
net::CSBattleCheckResult BattleHelper::CheckResult(const BattleCore::BattleRuntimeCheckSnap& snap,
                                                   int32_t runFrames, int32_t recordedFrames,
                                                   const net::CSBattleRunCheckData& data) {
  constexpr int32_t kFramesOff = 3;
  // Works in both directions: 97 and 103 frames against 100 pass, 96 and 104 fail. Nothing else is
  // compared after that.
  if (std::abs(runFrames - recordedFrames) > kFramesOff) {
    BLogger::Warning("check simulate frameCnt failed:{0},{1}, playerCount:{2}", runFrames, recordedFrames,
                     snap.m_listPlayerData.Count());
    return CS_BATTLE_CHECK_FRAMECOUNT_ERR;
  }
  Comparison check;
  check.Same(CS_BATTLE_CHECK_HIDE_WAVE_RESULT_ERROR,
             Pair("check IsFinishHideWave failed ,IsFinishHideWave is :{0},{1} ", snap.IsFinishHideWave,
                  data.IsFinishHideWave));
  check.Same(CS_BATTLE_CHECK_PLAYER_COUNT,
             Pair("check playerCnt failed:snap playerCnt is {0}, verify playerCnt is {1}",
                  snap.m_listPlayerData.Count(), data.PlayerCount));
  // Must stay before the loop. It runs up to the recorded number of players and reads the snapshot
  // with the same index, so the two counts have to be equal by then.
  if (check.Result() != CS_BATTLE_CHECK_OK) return check.Result();
  for (int32_t i = 0; i < data.PlayerCount; ++i) {
    const BattlePlayRuntimeData& mine = snap.m_listPlayerData[i];
    // A new Comparison for each player, so that the log lines carry the role of that player.
    Comparison player(mine.m_roleID);
    // The functions need identical parameters, because the list deduces a single pointer type from
    // them. Their order decides which difference counts as the first.
    for (auto* compare :
         {CompareNumbers, CompareBoard, CompareActors, CompareDraws, CompareOffers, CompareTasks, CompareOthers}) {
      compare(player, mine, *data.PlayerRunData[i]);
    }
    // Differences of the first player hide those of the second, and those of any player hide the
    // checks below.
    if (player.Result() != CS_BATTLE_CHECK_OK) return player.Result();
  }
  // Only the number of monsters is compared, not the monsters themselves.
  check.Same(CS_BATTLE_CHECK_MONSTER_COUNT_ERR,
             Pair("check MonsterCount failed:snap m_listMonsterData is {0}, verify MonsterCount is {1}",
                  snap.m_listMonsterData.Count(), data.MonsterCount));
  // The last check, so this code means that everything compared before it agreed.
  check.Same(CS_BATTLE_CHECK_LEVEL_RESULT_ERROR,
             Pair("check IsWin failed ,Win is :{0},{1} ", snap.IsWin, data.IsWin));
  return check.Result();
}
