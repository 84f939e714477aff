// Challenges for one player: replicas, the tower of an element, and levels that earn stars.
#include "battle/board/battle_merge_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/belt_level_logic.h"
#include "battle/level/level_modes.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

using VisualWaves = WaveLevelRules::VisualWaves;

// The battle is lost when too many monsters are alive at once.
struct ReplicaLevelLogic : NormalLevelLogic {
  explicit ReplicaLevelLogic(BattleContext& context)
      : NormalLevelLogic(context, {.type = BattleLevelLogicType::ReplicaType,
                                   .visualWaves = VisualWaves::Decide,
                                   .warnsAtStart = false}) {}

  int32_t GetLimitMonsterNum() const override { return GetLevelBaseCfg()->MaxMonsterNumLimit; }
  // While there is no visual wave information, the first wave counts as the current one.
  uint32_t GetCurVisualWave() const override {
    return m_waveVisualInfo ? m_waveVisualInfo->GetCurVisualWave() : 1;
  }
  bool IsFinishHideWave() const override { return false; }

 protected:
  // Besides answering, this marks all players as failed when the limit is reached, so it isn't a
  // mere query.
  bool IsOverLimit() override {
    // A limit of 0 means none. Reaching the limit is enough: with a limit of 2, the second living
    // monster already loses the battle.
    if (GetLimitMonsterNum() == 0 || GetLivingMonsterNum() < GetLimitMonsterNum()) return false;
    Context().playerMgr->SetAllPlayerFailFlag(true);
    return true;
  }
};

// A climb through chapters. Only the first chapter of the climb counts as its beginning.
class ElementTowerLevelLogic : public NormalLevelLogic {
 public:
  // The waves' time limits are shown but don't decide the battle, unlike in modes with
  // VisualWaves::Decide.
  explicit ElementTowerLevelLogic(BattleContext& context)
      : NormalLevelLogic(context,
                         {.type = BattleLevelLogicType::ElementTowerType, .visualWaves = VisualWaves::Shown}) {}

  bool IsFirstBattleChapter() const override {
    // A climb that began in chapter 1 is at its beginning in a level of chapter 1; if it began in
    // chapter 9, that same level is a continuation. Without a level row the answer is false.
    return GetLevelBaseCfg() && StartParam().m_beginChapterID == GetLevelBaseCfg()->ChapterID;
  }
  uint32_t GetCurVisualWave() const override {
    return m_waveVisualInfo ? m_waveVisualInfo->GetCurVisualWave() : 1;
  }
  bool IsFinishHideWave() const override { return false; }
  int32_t GetMaxPlayerLv() const override { return Param(FuncIdDef::ElementTowetMaxPlayerLv); }
  int32_t GetMaxPlantCountOnGrid() const override {
    const GamePlayBattleConfig* battle = GetCurGamePlayBattleConfig();
    // Without a row for this battle, the limit of an ordinary level applies.
    return battle ? battle->MaxPlantCntOnGrid : NormalLevelLogic::GetMaxPlantCountOnGrid();
  }
  int32_t GetLearnSkillBoxLimitCnt() const override {
    const GamePlayBattleConfig* battle = GetCurGamePlayBattleConfig();
    return battle ? battle->LearnSkillBoxLimitCnt : NormalLevelLogic::GetLearnSkillBoxLimitCnt();
  }

  // A player gets only a limited sum of gold in the whole climb.
  void AddInitStageCurrency(BattlePlayer& player) override {
    // The first chapter pays what its level row says, and a later one pays a fixed sum from the
    // parameters.
    const int32_t gold =
        IsFirstBattleChapter() ? GetBeginAddGoldCnt() : Param(FuncIdDef::ElementTowerAotuNextAddGold);
    // What the player got earlier in the climb counts against the maximum. With a maximum of 35
    // and 15 already received, 20 are left, so a payment of 30 shrinks to 20. The chips aren't
    // limited this way.
    const int32_t left = Param(FuncIdDef::ElementTowerMaxGetGoldCnt) - player.GetGoldSum;
    player.AddInitStageCurrency(std::min(gold, left), GetLevelBaseCfg()->BeginAddChipCnt);
  }
  void OnMergeStageEnter() override {
    const GamePlayBattleConfig* battle = GetCurGamePlayBattleConfig();
    // The items are handed out only in stage 1 of the climb's first chapter. In later stages
    // nothing is created here, so players don't get the set a second time.
    if (!CurIsFirstStage() || !battle || battle->IsUseCustomStartItems != 1) return;
    for (BattlePlayer* player : Context().playerMgr->Players()) player->m_mergeMgr->CreateEveryPlantTypeItem();
  }

 private:
  int32_t Param(FuncIdDef id) const { return Context().cfg->Param.GetIntParam(id); }
};

// Items come on a belt with its own parameters. As in the tower, the time of a wave is shown
// without deciding the battle.
struct ThreeStarLevelLogic : BeltLevelLogic {
  explicit ThreeStarLevelLogic(BattleContext& context)
      : BeltLevelLogic(context,
                       {.type = BattleLevelLogicType::ThreeStarType,
                        .visualWaves = VisualWaves::Shown,
                        .canStartEarly = false,
                        .waitsForBoard = false},
                       FuncIdDef::ThreeStarMoveBeltIntervalTime, FuncIdDef::ThreeStarMoveBeltMaxItemCnt) {}
  bool IsFinishHideWave() const override { return false; }
};

}  // namespace

LevelLogicPtr MakeReplicaLevel(BattleContext& context) { return std::make_unique<ReplicaLevelLogic>(context); }
LevelLogicPtr MakeElementTowerLevel(BattleContext& context) {
  return std::make_unique<ElementTowerLevelLogic>(context);
}
LevelLogicPtr MakeThreeStarLevel(BattleContext& context) { return std::make_unique<ThreeStarLevelLogic>(context); }

}  // namespace BattleCore
