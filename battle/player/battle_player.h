// One human side of a battle: the owner of a board, a hero, plants, pets and spells, and of the gold, experience
// and revivals that rule them. Made from a start record, so that a battle begun again from the same record ends
// the same.
#pragma once

#include <memory>
#include <span>

#include "base/delegate.h"
#include "battle/actor/actor_types.h"
#include "battle/num/big_number.h"
#include "battle/num/flat_map.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"
#include "battle/record/player_records.h"
#include "battle/record/start_level_param.h"

namespace BattleCore {

struct BuildConfig;
struct ExpParam;
struct GPSkillTempData;
struct PlantConfig;
class ActorEntity;
class AffixDataMgr;
class Battle;
class BattleContext;
class BattleDropItemMgr;
class BattleMapGridMgr;
class BattleMergeMgr;
class BattlePetEntityMgr;
class BattlePlantMgr;
class BattlePlayerAoShuMgr;
class BattleRandomItemMgr;
class BattleRewardTaskMgr;
class BattleStarMissionMgr;
class BattleWishItemMgr;
class GamePlaySkillCtrl;
class GridEffectDataMgr;
class LevelExpCalc;
class PlayerEntity;
class PlayerEntityMgr;
class RandomBuildCtrl;
class TaskEventDataMgr;
enum class EntityVisualEvent : int32_t;

class BattlePlayer {
 public:
  BattlePlayer(Battle& battle, const BattlePlayerCreateParam& param, ActorEntitySide side, int32_t index);
  ~BattlePlayer();
  BattlePlayer(const BattlePlayer&) = delete;
  BattlePlayer& operator=(const BattlePlayer&) = delete;

  // Makes all managers and actors of the player, whose side, record and number are set by then.
  void Init();
  void OnGamePlayerStart();
  void OnMergeStageEnter();
  void Update();
  void Destroy();

  BattleContext& Context() const;
  const BattlePlayerCreateParam& CreateParam() const { return m_createParam; }
  ActorEntitySide Side() const { return m_side; }
  int32_t Index() const { return m_index; }
  uint64_t PlayerID = 0;  // the role id
  bool FlipX = false;     // sees the board mirrored
  bool FlipY = false;
  // Where the hero or a pet stands for whom the chapter names this place.
  TSVector PlaceOnOwnSide(TSVector place) const;

  // The managers, in the order in which Init() makes them.
  std::unique_ptr<TaskEventDataMgr> m_taskEventDataMgr;
  std::unique_ptr<BattlePlantMgr> m_plantMgr;
  std::unique_ptr<PlayerEntityMgr> m_playerEntityMgr;
  std::unique_ptr<BattlePetEntityMgr> m_petEntityMgr;
  std::unique_ptr<AffixDataMgr> m_affixDataMgr;
  std::unique_ptr<BattleMergeMgr> m_mergeMgr;
  std::unique_ptr<BattleMapGridMgr> m_mapGridMgr;
  std::unique_ptr<GPSkillTempData> m_GPSkillTempData;
  std::unique_ptr<RandomBuildCtrl> m_randomBuildCtrl;
  std::unique_ptr<GamePlaySkillCtrl> m_gpSkillCtrl;
  std::unique_ptr<BattleDropItemMgr> m_dropItemMgr;
  std::unique_ptr<BattleWishItemMgr> m_wishItemMgr;
  std::unique_ptr<BattleRewardTaskMgr> m_rewardTaskMgr;
  std::unique_ptr<BattlePlayerAoShuMgr> m_playerAoShuMgr;
  std::unique_ptr<GridEffectDataMgr> m_gridEffectDataMgr;
  std::unique_ptr<BattleStarMissionMgr> m_starMissionDataMgr;
  // These two are made when play starts.
  std::unique_ptr<BattleRandomItemMgr> m_randomItemMgr;
  std::unique_ptr<LevelExpCalc> m_expCalc;

  PlayerEntity* MainPlayerEntity() const;

  // Gold and chips.
  int32_t Gold() const { return m_gold; }
  void SetGold(int32_t gold);
  void AddGold(int32_t add, bool sendEvent) { ChangeGold(add, sendEvent); }
  // Pays. False, and nothing changed, when there isn't enough. A perk may waive the payment.
  bool DecGold(int32_t cost);
  void AddChip(int32_t add, bool sendEvent);
  bool DecChip(int32_t cost);
  void AddInitStageCurrency(int32_t gold, int32_t chip);
  // `action` runs whenever gold is set.
  void AddGoldChgEvent(Delegate<void()> action) { m_onGoldChgEventList.Add(std::move(action)); }
  void AddGamePlayScore(int32_t add);
  int32_t Chip = 0;
  int32_t WishNum = 0;
  int32_t GetGoldSum = 0;  // gold gained in this chapter
  int32_t InitGetGoldSum = 0;
  int32_t GamePlayScore = 0;

  // Experience.
  void AddExp(int32_t exp);
  void OnExpChg(const ExpParam& param);
  int32_t Level = 1;
  int32_t Exp = 0;
  FP CurExpRate;  // of the level

  // Life and revivals. The first `AutoReliveNum` come by themselves; after these the player is asked for a while.
  bool IsDied() const;
  bool CanRelive() const { return AutoReliveNum > 0 || (!RejectRevive && ReliveNum < MaxReliveNum); }
  bool IsReviveTimeout() const;
  bool IsWaitingRevive() const { return IsDied() && CanRelive() && !IsReviveTimeout(); }
  bool IsVeryDead() const { return IsDied() && (!CanRelive() || IsReviveTimeout()); }
  bool HasRelive() const { return AutoReliveNum >= 1 || ReliveNum > 0; }
  void OnRelive();
  int32_t AutoReliveNum = 0;
  int32_t ReliveNum = 0;
  int32_t MaxReliveNum = 0;
  bool RejectRevive = false;
  FP MaxWaitReviveEndTime;  // until when the player is asked; 0: not asked

  // Commands of the player, and the limits on how often they may be given.
  bool ADGetGoldCmd();
  bool PrepareTimeChangeGoldCmd();
  bool GoldNotEnoughChgTimeCmd();
  bool IsReachMaxLimitVal(BattleParamFuncIdDef key, bool useAd) const;
  // How often the player may do a thing, and how often still: in this level, or in the whole chapter. For views.
  int32_t GetCurLevelFreqLimitVal(BattleParamFuncIdDef key, bool useAd) const;
  int32_t GetChapterFreqLimitVal(BattleParamFuncIdDef key, bool useAd) const;
  int32_t GetCurLevelFreqLeftVal(BattleParamFuncIdDef key, bool useAd) const;
  int32_t GetChapterFreqLeftVal(BattleParamFuncIdDef key, bool useAd) const;
  void AddBattleFreqLimitData(BattleParamFuncIdDef key, bool useAd);
  const BattleFreqLimitData* GetFreqLimitData(BattleParamFuncIdDef key) const;

  // The player takes one, all or some of the skills of an offer. For an offer that isn't there the first two show
  // the open offer again.
  bool CheckAndSelectSkill(uint32_t gid, int32_t index);
  bool CheckAndSelectAllSkill(uint32_t gid);
  bool SelectThreeStarSkill(uint32_t gid, std::span<const int8_t> indexes);

  // The board.
  const PlantConfig* PlannedHybrid(const BattleFightPlanPosData& place) const;  // null for anything else
  int32_t GetMaxPlantCountOnGrid() const;
  bool CanMergeSwallowPlant(int32_t plantId) const;
  bool CanClipGrid() const;
  bool CheckGoldCanRandomBag() const;
  // Remembers that the player had an item at a merge level: each pair once, in the order in which they came.
  void RecordMergeItem(int32_t itemId, int32_t mergeLv);
  uint32_t GetMainGunFashionId() const;
  uint32_t GetHybridPlantLevelSum() const;

  // Kills. A player may kill at a stroke only after some time since the last such kill.
  void RecordKillMonsterNum(const ActorEntity& monster);
  bool CheckSecondKillCD() const;
  void RecordSecondKillTime();

  // The number that a perk handed over from the stage before. It can be taken once.
  bool GPSkillData(int32_t skillId, int32_t& param);
  bool Draging = false;  // the player drags a board item
  bool m_failFlag = false;
  bool CanRotateGrid = false;
  bool HasNormalMonthCard = false;
  bool HasHighMonthCard = false;
  uint8_t LearnSkillBoxCnt = 0;
  uint32_t RandomSkillGID = 0;
  uint32_t TotalPlantFightCnt = 0;
  int32_t MaxNormalChapterId = 0;
  int32_t TeamAverageAtk = 0;
  BigNumber TotalDamage;
  FP m_curSecondKillTime;
  OrderedList<BattleFreqLimitData> FreqLimitDatas;
  List<OtherEntityRunData> OtherEntityRunDataList;
  OrderedList<BattleHybridPlantData> HybridPlantDatas;
  OrderedList<uint32_t> BuildIDs;
  FlatMap<int32_t, int32_t> m_plantFashionDataDict;  // plant id to fashion id
  BattleKillMonsterNumData m_killMonsterNum;
  OrderedList<MergeItemRecordData> m_ItemRecordDataList;  // merge levels that were reached

  // For the commands with which testers change a running battle.
  void AddAutoReliveCntByGm(int32_t add) { AutoReliveNum += add; }
  void AddMpGm(int32_t add);
  void AddBattlePlant(int32_t itemId, int32_t mergeLv);  // it waits beside the board
  // Removes all actors but these, at once.
  void OnlyKeepActors(std::span<const uint32_t> actorIds);

  // Sends an event to the level's view, with the player's id.
  void SendVisualEvent(EntityVisualEvent event) const;

 private:
  void InitRecords();
  void InitCurrency();
  void InitHybridPlants();
  void CreateMgrs();
  void ChangeGold(int32_t add, bool sendEvent);
  bool TakeFreeRefresh();
  void UpdateInfiniteSun();
  void SetLastBattleHp();
  void SelectStartBuilds();
  void CheckAddDefaultBuildLib();
  void CheckAddEngraveBuildLib();
  bool CheckBuildBelongBaseFightPlant(const BuildConfig& build) const;
  void RequestStartSkills();
  void UpdateTeamAverageAttr();

  Battle& m_ownBattle;
  const BattlePlayerCreateParam& m_createParam;
  ActorEntitySide m_side;
  int32_t m_index;
  int32_t m_gold = 0;
  bool m_lastIsWaitingRevive = false;
  OrderedList<Delegate<void()>> m_onGoldChgEventList;
  OrderedList<BattleCore::GPSkillData> m_GPSkillDataList;
};

}  // namespace BattleCore
