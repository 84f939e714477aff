/*
 * Works out from the wave tables and the running level how far a stage has come, how full the
 * field is and which boss to announce, and plays the boss banner. CourseOf reads what is fixed for
 * a stage, and WayOn sets the level's timer against it. The model that ModelOfBoss finds is what
 * Announce takes for picture and name.
 */
#include "features/battle/main/wave_warnings.h"

#include <algorithm>

#include "battle/actor/monster_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/level_monster_mgr.h"
#include "client/actor/game_actor.h"
#include "client/audio/audio_sys.h"
#include "config/rows/handbook.h"
#include "engine/motion/tween.h"
#include "game/tables/model_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "game/text/param_config_mgr.h"

using BattleCore::BattleLevelLogic;
using BattleCore::LevelMonsterMgr;

namespace {

std::string PictureOf(uint32_t model) {
  const auto row = ModelConfigMgr::Instance().GetModelConfig(model);
  return row ? row->ModelFile : "";
}

std::string NameOf(uint32_t model) {
  const auto row = TuJianTables().GetMonsterTuJianConfigByModelID(static_cast<int32_t>(model));
  return row ? row->NameID : "";
}

}  // namespace

WaveCourse CourseOf(const BattleLevelLogic& level) {
  WaveCourse course;
  const BattleCore::LevelBaseConfig* base = level.GetLevelBaseCfg();
  if (!base) return course;
  for (const BattleCore::LevelWaveConfig* row : level.Context().cfg->Level.GetLevelWaves(base->LevelID)) {
    // A boss at time 0 doesn't count. With waves at 0, 30 and 75 seconds and the boss in the last,
    // the course is 75 seconds long and has a boss.
    course.hasBoss |= row->WaveWarning == 1 && row->TriggerTime > BattleCore::FP::Zero;
    course.seconds = std::max(course.seconds, row->TriggerTime.AsFloat());
  }
  return course;
}

float WayOn(const WaveCourse& course, const BattleLevelLogic& level) {
  const LevelMonsterMgr* monsters = level.GetCurLevelMonsterMgr();
  // At 30 of 75 seconds this is 0.4. A course of 0 seconds gives 0 instead of a division by zero,
  // and a timer past the last wave stays at 1.
  return monsters && course.seconds > 0 ? std::min(monsters->TriggerTimer().AsFloat() / course.seconds, 1.0f) : 0;
}

float PartOfMonsterLimit(const BattleLevelLogic& level) {
  const auto living = static_cast<float>(level.GetLivingMonsterNum()),
             most = static_cast<float>(level.GetLimitMonsterNum());
  return most > 0 ? std::min(living / most, 1.0f) : 0;
}

uint32_t ModelOfBoss(const BattleLevelLogic& level) {
  const LevelMonsterMgr* monsters = level.GetCurLevelMonsterMgr();
  const BattleCore::LevelBaseConfig* base = level.GetLevelBaseCfg();
  const BattleCore::ConfigSet& tables = *level.Context().cfg;
  uint32_t boss = 0;
  if (!monsters || !base) return boss;
  for (const BattleCore::LevelWaveConfig* row : tables.Level.GetLevelWaves(base->LevelID)) {
    if (row->WaveWarning != 1) continue;
    boss = row->MonsterID;
    // Each boss row overwrites the one before, and the loop ends at the first that is present or
    // still to come; if none is, the last boss remains. With bosses in waves 5, 10 and 15 and wave
    // 7 running, 5 already spent, it ends at 10.
    if (row->VisualWaveID == level.GetCurVisualWave() || monsters->GetLeftLevelWaveConfigList().Contains(row))
      break;
  }
  const BattleCore::MonsterCfg* row = tables.Monster.GetMonsterCfg(boss);
  return row ? row->ModelID : 0;
}

// The banner rushes in, stays to be read, and leaves. When a choice of skills holds the battle in that moment, the
// banner is still outside.
float BossComingWidget::Announce(uint32_t model) {
  constexpr int32_t kSound = 222;
  constexpr float kFar = 1400, kWait = 0.1f, kIn = 0.25f, kOut = 0.2f;
  m_imgBoss->SetSprite(PictureOf(model));
  m_textBoss2->SetText(NameOf(model));
  Show(true);
  m_go->SetIndex(static_cast<int32_t>(m_go->Parent()->Children().size()));  // over all others
  // Ends the moves of an earlier announcement, which would otherwise pull at the banner together
  // with the new ones.
  Tween::Cancel(m_go.Get());
  const float y = m_go->Position().y;
  const float stays = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::LevelWarnDuration);
  m_go->SetPosition({-kFar, y});
  Tween::MoveLocalX(m_go.Get(), 0, kIn).Delay(kWait).Curve(Ease::OutBack).Start();
  // Both moves are started now, so this delay spans the wait, the way in and the stay: with a stay
  // of 2 seconds it is 2.35, and the whole takes 2.55. The banner then rests outside at 1400,
  // still active until Leave.
  Tween::MoveLocalX(m_go.Get(), kFar, kOut).Delay(kWait + kIn + stays).Start();
  AudioSys::GameMgr().PlayAudioEffect(kSound);
  return kWait + kIn + stays + kOut;
}
