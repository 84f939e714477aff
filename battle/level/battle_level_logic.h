// The rules of one mode: how a battle begins, what happens in each frame after everything has moved, and when it
// is won or lost. Modes derive from it and override what they do differently; level_logics.cpp names them all.
#pragma once

#include <limits>

#include "battle/entity/entity.h"
#include "battle/level/level_logic_type.h"
#include "battle/level/map_info.h"
#include "battle/record/start_level_param.h"

namespace BattleCore {

struct ChapterConfig;
struct GamePlayBattleConfig;
struct LevelBaseConfig;
class BattlePlayer;
class BattleStageLogicCtrl;
class LevelMonsterMgr;
class LevelWave;

// The belt that brings items, in modes that have one (MoveBeltMgr).
struct BattleFuncParamData {
  int32_t MoveBeltMaxItemCnt = 0;
  FP MoveBeltIntervalTime;
};

class BattleLevelLogic : public Entity {
 public:
  BattleLevelLogic(BattleContext& context, BattleLevelLogicType type) : Entity(context), m_levelLogicType(type) {}

  std::string name() const override { return {}; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::BattleLevelLogic; }

  // The battle calls these, in this order. False means that the battle can't begin.
  bool Init();
  bool Start(const StartLevelParam& startParam);
  void GamePlayStart() { OnGameplayStart(); }
  void Update();
  virtual void ProcessBattleFin() {}
  void Destroy();

  // From now on monsters come.
  void StartSpawn();
  // Ends the battle. Only the first call counts, so a later one can't turn a defeat into a win.
  void BattleFinish(bool isWin);

  // Rows of the configuration that describe this level; null, 0 or false while there are none.
  const LevelBaseConfig* GetLevelBaseCfg() const { return m_curLevelBaseCfg; }
  const ChapterConfig* GetCurChapterConfig() const;
  const GamePlayBattleConfig* GetCurGamePlayBattleConfig() const;
  int32_t CurChapterID() const;
  int32_t GetCurProgress() const;  // which stage of its chapter, from 1
  int32_t GetCurResidueProgress() const;
  // Whether nothing goes on from an earlier stage.
  bool CurIsFirstStage() const { return GetCurProgress() == 1 && IsFirstBattleChapter(); }
  bool CheckIsStartStage() const { return GetStartStage() == GetCurProgress(); }
  int32_t GetBeginAddGoldCnt() const;
  bool IsWishPoolOpen() const;
  bool IsSupportAd() const;

  const StartLevelParam& StartParam() const { return m_startParam; }
  bool IsGuide() const { return m_startParam.IsGuide; }
  bool IsMultiPlayerBattle() const { return m_startParam.MultiPlayerBattle; }
  uint64_t GetCaptainRoleID() const { return m_startParam.CaptainRoleID; }
  int32_t GetStartStage() const { return m_startParam.m_startStage; }

  BattleLevelLogicType LogicType() const { return m_levelLogicType; }
  bool IsDuel() const { return m_levelLogicType == BattleLevelLogicType::PvpType; }
  bool IsTeamBattle() const;
  bool IsBossBattle() const;  // the damage counts, not who wins
  // Whether the hybrids of the player's fight plan stand on the board from the start, and only those count.
  bool HasFightPlan() const { return IsDuel() || m_levelLogicType == BattleLevelLogicType::LeagueBoss; }
  // Whether the second player sees the board mirrored.
  bool IsNeedCheckFlipY() const { return IsDuel() || IsTeamBattle(); }
  MapInfo& GetMapInfo() const { return *m_mapInfo; }

  FP LeftPrepareTime;  // seconds until monsters come
  bool IsStartSpawnMonster = false;
  bool CanAttack = true;

  // The hooks of the modes: each mode overrides those in which it differs from the answer given here.
  virtual void RelivePlayer(BattlePlayer&, uint8_t /*reliveType*/) {}
  virtual LevelMonsterMgr* GetCurLevelMonsterMgr() const { return nullptr; }
  virtual BattleStageLogicCtrl* GetCurStageLogic() const { return nullptr; }
  virtual BattleGamePlayStage GetCurGamePlayStage() const { return BattleGamePlayStage::None; }
  virtual bool IsFightStage() const { return false; }
  virtual bool IsFirstBattleChapter() const { return true; }  // false: it goes on from the chapter before
  virtual void OnStartSpawn() {}
  virtual void OnMergeStageEnter() {}
  virtual void OnDropBoxItem() {}
  virtual void OnWaveTrigger(LevelWave&) {}
  virtual void OnVisualWaveTrigger(uint32_t /*visualWaveId*/) {}
  virtual void OnJumpVisualWave(int32_t /*oldVisualWave*/, int32_t /*newVisualWave*/) {}
  virtual uint32_t GetCurVisualWave() const { return 0; }
  virtual uint32_t GetMaxVisualValue() const { return 0; }
  virtual FP GetLeftNextVisualWaveTriggerTime() const { return FP::Zero; }
  virtual bool IsLimitTimeWaveType() const { return false; }
  virtual bool IsFinishHideWave() const { return false; }
  virtual int32_t GetLivingMonsterNum() const { return 0; }
  virtual int32_t GetLimitMonsterNum() const { return 0; }
  virtual bool IsTimeOver() const { return true; }
  virtual FP GetLeftBattleTime() const { return FP::Zero; }
  virtual void GetLeftLimitFightTime(FP& /*left*/, FP& /*total*/) const {}
  virtual const BattleFuncParamData* GetCurBattleParamData() const { return nullptr; }
  virtual int32_t GetMaxPlayerLv() const { return std::numeric_limits<int32_t>::max(); }
  virtual int32_t GetMaxPlantCountOnGrid() const { return std::numeric_limits<int32_t>::max(); }
  virtual int32_t GetLearnSkillBoxLimitCnt() const { return std::numeric_limits<int32_t>::max(); }
  virtual void AddInitStageCurrency(BattlePlayer& player);
  virtual void TriggerSkillEvent(ActorEntity&, uint32_t /*skillId*/) {}
  virtual void TriggerRandomSkillEvent(uint64_t /*roleId*/) {}
  // From where skills count that are placed on the screen. It moves only along with a hero who drifts.
  virtual TSVector GetScreenCenter() const { return TSVector::zero; }
  // The edges at which flying bullets turn back, and whether a bullet can still be seen.
  virtual TSVector2 GetRangeConfig() const { return {}; }
  virtual bool IsPathBulletNeedFlip() const { return true; }
  virtual bool GetIntersectionPoint(TSVector2 /*from*/, TSVector2 /*to*/, TSVector2 /*cast*/, uint64_t /*caster*/,
                                    TSVector& reflectNormal) const {
    reflectNormal = TSVector::zero;
    return false;
  }
  virtual bool IsBulletInView(TSVector2 /*bullet*/, TSVector2 /*caster*/, uint32_t /*casterActorId*/) const {
    return false;
  }

  // The time left of the battle, in whole seconds, rounded up.
  uint32_t SnapLeftBattleTime() const;
  FP GetMonsterTriggerTime() const;
  struct WaveInfo {
    int32_t curWave = 0, totalWave = 0;
  };
  WaveInfo GetMonsterWaveInfo() const;

 protected:
  virtual bool OnInit() { return true; }
  virtual bool OnStart() { return true; }
  virtual void OnGameplayStart() {}
  virtual void OnUpdate() {}
  virtual void OnDestroy() {}

 private:
  StartLevelParam m_startParam;
  std::unique_ptr<MapInfo> m_mapInfo;
  const LevelBaseConfig* m_curLevelBaseCfg = nullptr;
  BattleLevelLogicType m_levelLogicType;
};

// The rules for a `levelLogicType` of the start parameters (LevelLogicType); any other number is a normal level.
std::unique_ptr<BattleLevelLogic> MakeLevelLogic(int32_t levelLogicType, BattleContext& context);

}  // namespace BattleCore
