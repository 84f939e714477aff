// The records that events for views carry. visual_events.h says which event has which record.
#pragma once

#include "base/ref.h"
#include "battle/level/level_logic_type.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"
#include "battle/record/player_records.h"

namespace BattleCore {

struct BuffMangerVisualInter;
struct SkillDispData;
struct SkillEntityImpactVisualInter;
struct SkillRepeatVisualInterface;
class SkillPlayData;
enum class GamePlaySkillFuncType : int32_t;

struct EntityVisualSkillPlayParam {
  uint32_t m_skillGID = 0;
  uint32_t m_skillId = 0;
  int32_t m_skillDispId = 0;
  const SkillDispData* m_dispData = nullptr;
  SkillPlayData* m_entityPlayData = nullptr;
};

struct EntityVisualSkillDestroyParam {
  uint32_t m_skillGID = 0;
  uint32_t m_skillId = 0;
};

// The view stores its own callbacks in these.
struct EntityVisualSkillCreateRepeatMgrParam {
  SkillRepeatVisualInterface* visualInter = nullptr;
};
struct EntityBindSkillImpactParam {
  SkillEntityImpactVisualInter* visualInter = nullptr;
};
struct EntityBuffVisualBind {
  BuffMangerVisualInter* visualInter = nullptr;
};

struct BuffFuncShowTipParam {
  uint64_t PlayerID = 0;
  int32_t TextID = 0;
};

struct EntityBuffStateChangeParam {
  int32_t buffStateId = 0;
};

struct PlayerPlantAddGoldParam {
  uint64_t playerId = 0;
  uint32_t plantActorID = 0;
  int32_t AddGoldNum = 0;
};

struct PlayerDropChipBoxParam {
  TSVector Position;
  int32_t AddChipNum = 0;
};

struct VectorAddGoldParam {
  uint64_t playerId = 0;
  TSVector Position;
  int32_t AddGoldNum = 0;
  bool ForceShow = false;
};

struct PlayerMergeItemSuccParam {
  uint64_t playerId = 0;
  uint32_t ItemUid = 0;
  uint32_t plantActorId = 0;
};

struct BattleItemRefreshInfo {
  uint64_t PlayerId = 0;
  bool isFromBtnClick = false;
};

struct PlayerUnlockItemByADSuccParam {
  uint64_t playerId = 0;
  Ref<RefCounted> Itemdata;  // a BattleItemData; null when the limit is reached
  bool IsMaxADlimit = false;
};

struct LearnSkillBoxParam {
  uint64_t playerId = 0;
  RandomBuildNormalData Data;
  bool HasPosData = false;
  TSVector Pos;
};

// The skills that a player is offered at the start.
struct LevelBoxSkillData {
  int32_t SkillID = 0;
  int32_t SkillLv = 0;
};
struct BattleRollSkillEventParam {
  uint32_t RollSkillEventGID = 0;
  OrderedList<LevelBoxSkillData> SkillList;
};

struct PlayerWishSuccParam {
  uint64_t playerId = 0;
  uint32_t uid = 0;
  int32_t sameSlotNum = 0;
  int32_t itemID = 0;
  int32_t mergeLv = 0;
};

struct EntityJumpPointParam {
  uint32_t curPathID = 0;
  bool isForward = false;
};

struct LevelLogicHideWaveParam {
  uint64_t playerID = 0;
  int32_t time = 0;  // the battle second at which the window closes
};

struct LevelStateChangeParam {
  bool IsFirstEnter = false;
  BattleGamePlayStage Stage = BattleGamePlayStage::None;
};

struct ReplicaVisualWaveChgParam {
  uint32_t CurVisualWaveID = 0;
  uint32_t MaxVisualWaveID = 0;
};

struct GPSkillKeepHybridParam {
  uint64_t PlayerId = 0;
  int32_t ItemId = 0;
  int32_t MergeLv = 0;
};

struct GPSkillMultiUpPlantLvParam {
  uint64_t PlayerId = 0;
  int32_t PlantId = 0;
  int32_t UpLv = 0;
};

struct GPSkillChangPlantRefreshLv {
  uint64_t PlayerId = 0;
  int32_t PlantId = 0;
  int32_t Lv = 0;
  GamePlaySkillFuncType GPSKillFuncType{};
};

struct RandomPlantUpLvData {
  int32_t PlantId = 0;
  int32_t OldLv = 0;
  int32_t UpLv = 0;
};

struct GPSkillUpPlantLvParam {
  uint64_t PlayerId = 0;
  OrderedList<RandomPlantUpLvData> DataList;
  GamePlaySkillFuncType GPSKillFuncType{};
  RandomPlantUpLvData fromData;
};

struct SkillCostMPInfo {
  uint64_t PlayerId = 0;
  uint32_t SkillId = 0;
};

struct GPSkillCommReportParam {
  uint64_t PlayerId = 0;
  GamePlaySkillFuncType GPSKillFuncType{};
  int32_t iParam1 = 0;
};

struct LevelVerifyWaveStartParam {
  int32_t LimitTime = 0;
  int32_t ToVisualWave = 0;
};

}  // namespace BattleCore
