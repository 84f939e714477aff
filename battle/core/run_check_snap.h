// The result of a battle, as plain data. When a stage ends the client sends it with the recorded commands; the
// server plays them again and compares. It is also what the next stage of a chapter begins with.
#pragma once

#include "battle/num/big_number.h"
#include "battle/num/ts_vector.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class Battle;
class BattlePlayer;

struct BattleMonsterData {
  uint32_t m_actorID = 0;
  uint32_t m_resId = 0;
  int32_t m_hp = 0;
  TSVector m_pos;
};

struct BattlePlayRuntimeData {
  BattlePlayRuntimeData() = default;
  explicit BattlePlayRuntimeData(const BattlePlayer& player);

  uint64_t m_roleID = 0;
  int32_t m_hp = 0;
  int32_t m_mp = 0;
  int64_t m_totalHp = 0;  // of the whole side
  int64_t m_totalMaxHp = 0;
  int32_t m_leftTime = 0;             // of a duel
  int32_t m_infiniteSunLeftTime = 0;  // -1 without end
  int32_t m_gold = 0;
  int32_t m_chip = 0;
  int32_t m_wishNum = 0;
  int32_t m_getGoldSum = 0;
  uint8_t m_learnSkillBoxCnt = 0;
  int32_t m_gamePlayScore = 0;
  int32_t m_level = 0;
  int32_t m_exp = 0;
  int32_t m_shield = 0;  // always
  int32_t m_autoReliveNum = 0;
  int32_t m_totalReliveNum = 0;
  BigNumber m_totalDamage;
  uint32_t m_randomSkillGID = 0;
  uint32_t m_curVisualWave = 0;
  List<BattleFreqLimitData> m_freqLimitRunData;
  List<MapGridData> m_mapGridDataList;
  List<uint64_t> m_buildGroupKeyLists;
  List<BattleGridPlantData> m_gridPlantData;
  List<PlantRunData> m_plantRunData;
  PlayerEntityRunData m_playerEntityRunData;
  List<PetRunData> m_petEntityRunData;
  List<OtherEntityRunData> m_otherEntityRunData;
  List<BattleAwaitingItemData> m_AwaitingItemList;
  List<MergeItemRecordData> m_mergeRecordDatas;
  List<GroupRandomCntData> m_groupRandomCntDatas;
  List<LimitNumItemCntData> m_limitNumItemCntDatas;
  BattleKillMonsterNumData m_battleKillMonsterNumData;
  List<RandomBuildNormalData> m_battleCacheSkills;
  List<BattleAoShuCDData> m_aoShuCdDatas;
  List<StarMissionData> m_starMissionList;
  List<GPSkillData> m_gPSkillDataList;
  BattleTaskEventData TaskEventData;
  List<GPSkillFreqData> m_gpSkillFreqDataList;
  List<BattleRewardTaskData> m_rewardTaskDataList;

 private:
  void SnapSide(const BattlePlayer& player);
  void SnapOffers(const BattlePlayer& player);
};

struct BattleRuntimeCheckSnap {
  uint32_t LeftBattleFightTime = 0;
  bool IsWin = false;
  bool IsFinishHideWave = false;
  List<BattlePlayRuntimeData> m_listPlayerData;
  List<BattleMonsterData> m_listMonsterData;  // the living

  void Snap(Battle& battle);
};

}  // namespace BattleCore
