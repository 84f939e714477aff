// Levels that several players defend together. A revival pays gold, and the fight goes on.
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/level_modes.h"
#include "battle/level/normal_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/player_manager.h"

namespace BattleCore {
namespace {

using VisualWaves = WaveLevelRules::VisualWaves;

class TeamLevelLogic : public NormalLevelLogic {
 public:
  explicit TeamLevelLogic(BattleContext& context, BattleLevelLogicType type = BattleLevelLogicType::TeamworkType,
                          VisualWaves visualWaves = VisualWaves::Shown)
      : NormalLevelLogic(context, {.type = type,
                                   .visualWaves = visualWaves,
                                   .canStartEarly = false,
                                   .waitsForBoard = false,
                                   .warnsAtStart = false}) {}

 protected:
  // When no hero is left, the team loses only if a wave is there that isn't hidden.
  void OnNobodyLeft() override { BattleFinish(GetCurLevelMonsterMgr()->CheckAllNormalWaveEnd()); }
  void Revive(BattlePlayer& player) override {
    player.OnRelive();
    player.AddGold(Context().cfg->Param.GetIntParam(FuncIdDef::TeamModeReviveAddSun), true);
    SendVisualEvent(EntityVisualEvent::LEVEL_PLAYER_CHANGE_HP, player.PlayerID, Queueing::Flush);
  }
};

// The battle is lost when too many monsters are alive at once, and each new wave pays the players.
class TeamHellLevelLogic : public TeamLevelLogic {
 public:
  explicit TeamHellLevelLogic(BattleContext& context)
      : TeamLevelLogic(context, BattleLevelLogicType::TeamHellType, VisualWaves::Decide) {}

  int32_t GetLimitMonsterNum() const override { return GetLevelBaseCfg()->MaxMonsterNumLimit; }
  int32_t GetLearnSkillBoxLimitCnt() const override {
    const GamePlayBattleConfig* battle = GetCurGamePlayBattleConfig();
    return battle ? battle->LearnSkillBoxLimitCnt : TeamLevelLogic::GetLearnSkillBoxLimitCnt();
  }
  bool IsPathBulletNeedFlip() const override { return false; }
  void OnVisualWaveTrigger(uint32_t visualWaveId) override {
    if (visualWaveId > 1) PayForWaves(1);
  }
  void OnJumpVisualWave(int32_t oldVisualWave, int32_t newVisualWave) override {
    if (newVisualWave > oldVisualWave) PayForWaves(newVisualWave - oldVisualWave);
  }

 protected:
  bool IsOverLimit() override {
    return GetLimitMonsterNum() != 0 && GetLivingMonsterNum() >= GetLimitMonsterNum();
  }

 private:
  // Pays every player for new waves, up to a limit of gold for the whole battle.
  void PayForWaves(int32_t waves) {
    const NightmareTeamCfgMgr& cfg = Context().cfg->NightmareTeam;
    const int32_t most = cfg.GetIntParam(TeamHellBattleFuncIdDef::MaxGetGoldCnt);
    for (BattlePlayer* player : Context().playerMgr->Players()) {
      const int32_t gold =
          std::min(waves * cfg.GetIntParam(TeamHellBattleFuncIdDef::AotuNextAddGold), most - player->GetGoldSum);
      if (gold <= 0) continue;
      player->GetGoldSum += gold;
      player->AddGold(gold, true);
    }
  }
};

}  // namespace

LevelLogicPtr MakeTeamLevel(BattleContext& context) { return std::make_unique<TeamLevelLogic>(context); }
LevelLogicPtr MakeTeamHellLevel(BattleContext& context) { return std::make_unique<TeamHellLevelLogic>(context); }

}  // namespace BattleCore
