#include "features/battle_main/wave_warnings.h"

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
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/handbook.h"
#include "engine/motion/tween.h"
#include "game/tables/model_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "ui/window/ui_sys.h"

using namespace BattleCore;

namespace {

constexpr float kSecondsBefore = 3;

std::string PictureOf(uint32_t model) {
  const auto row = ::ModelConfigMgr::Instance().GetModelConfig(model);
  return row ? row->ModelFile : "";
}

std::string NameOf(uint32_t model) {
  static auto& handbook =
      *new ::ResDictionary<int32_t, ResDef::MonsterTuJianConfig>(&ResDef::MonsterTuJianConfig::ModelID);
  const auto row = handbook.TryGetValue(static_cast<int32_t>(model), true);
  return row ? row->NameID : "";
}

// Seconds until its monsters come.
float TimeTo(const LevelWaveConfig& row, const BattleLevelLogic& level) {
  const float prepare = std::max(level.LeftPrepareTime.AsFloat(), 0.0f);
  return prepare + (row.TriggerTime - level.GetMonsterTriggerTime()).AsFloat();
}

// The next row of that path, when it is about to begin.
const LevelWaveConfig* NextOn(uint32_t path, const BattleLevelLogic& level) {
  const LevelWaveConfig* next = nullptr;
  for (const LevelWaveConfig* row : level.GetCurLevelMonsterMgr()->GetLeftLevelWaveConfigList()) {
    if (row->PathID != path || TimeTo(*row, level) > kSecondsBefore) continue;
    if (!next || row->TriggerTime < next->TriggerTime) next = row;
  }
  return next;
}

}  // namespace

WaveProgress ProgressOf(const BattleLevelLogic& level) {
  WaveProgress progress;
  const LevelMonsterMgr* monsters = level.GetCurLevelMonsterMgr();
  const LevelBaseConfig* base = level.GetLevelBaseCfg();
  if (!monsters || !base) return progress;
  FP last;
  for (const LevelWaveConfig* row : level.Context().cfg->Level.GetLevelWaves(base->LevelID)) {
    progress.all = std::max<int32_t>(progress.all, row->VisualWaveID);
    progress.hasBoss |= row->WaveWarning == 1;
    if (last < row->TriggerTime) last = row->TriggerTime;
    if (monsters->GetLeftLevelWaveConfigList().Contains(row)) continue;
    progress.begun = std::max<int32_t>(progress.begun, row->VisualWaveID);
  }
  const float whole = last.AsFloat();
  progress.way = whole > 0 ? std::min(monsters->TriggerTimer().AsFloat() / whole, 1.0f) : 0;
  return progress;
}

void BattleWaveArrow::ShowWave(const LevelWaveConfig* row) {
  constexpr float kAbove = 0.5f, kSwing = 0.45f;
  if (std::exchange(m_row, row) == row) return;
  Tween::Cancel(m_go.Get());
  Show(row != nullptr);
  if (!row) return;
  const ConfigSet& cfg = BattleCoreSys::Instance().Config();
  const MonsterPathConfig* path = cfg.Level.GetMonsterPathConfig(row->PathID);
  const MonsterCfg* monster = cfg.Monster.GetMonsterCfg(row->MonsterID);
  if (!path || !monster) return Show(false);
  const Vec3 head = BattleCoreUtil::ToPlace({path->MonsterPos.X, 0, path->MonsterPos.Y});
  m_go->SetWorldPosition(UISys::Instance().ConvertToUISpace(head + Vec3(0, 0, kAbove)));
  m_imgMonster->SetSprite(PictureOf(monster->ModelID));
  m_go->Scale = {0.8f, 0.8f, 0.8f};
  Tween::Scale(m_go.Get(), {1.05f, 1.05f, 1.05f}, kSwing).Curve(Ease::OutQuad).PingPong().Start();
}

void WaveArrows::Update(UIWindowBase& window, Item<BattleWaveArrowView> sample, const BattleLevelLogic& level) {
  const LevelMonsterMgr* monsters = level.GetCurLevelMonsterMgr();
  if (!monsters) return;
  for (const LevelWaveConfig* row : monsters->GetLeftLevelWaveConfigList()) {
    const auto isOfPath = [&](const Arrow& arrow) { return arrow.path == row->PathID; };
    if (std::any_of(m_arrows.begin(), m_arrows.end(), isOfPath)) continue;
    m_arrows.push_back(
        {row->PathID, window.CreateWidgetByPrefab<BattleWaveArrow>(sample, sample->Parent(), false)});
  }
  for (const Arrow& arrow : m_arrows) arrow.widget->ShowWave(NextOn(arrow.path, level));
}

void BossComingWidget::OnDestroy() { Tween::Cancel(m_go.Get()); }

// It rushes in, stays to be read, and leaves.
void BossComingWidget::Announce(const GameActor& boss) {
  constexpr int32_t kSound = 222;
  constexpr float kFar = 1400, kIn = 0.25f, kOut = 0.2f;
  const uint32_t model = static_cast<const MonsterEntity&>(boss.Entity()).Cfg().ModelID;
  m_imgBoss->SetSprite(PictureOf(model));
  m_textBoss2->SetText(NameOf(model));
  Show(true);
  Tween::Cancel(m_go.Get());
  const float y = m_go->Position().y;
  const float stays = ::ParamConfigMgr::Instance().GetFloatParam(::FuncIdDef::LevelWarnDuration);
  m_go->SetPosition({-kFar, y});
  Tween::MoveLocalX(m_go.Get(), 0, kIn).Curve(Ease::OutBack).Start();
  Tween::MoveLocalX(m_go.Get(), kFar, kOut)
      .Delay(kIn + stays)
      .Done(Delegate<void()>::Fn(this, [this] { Show(false); }))
      .Start();
  AudioSys::GameMgr().PlayAudioEffect(kSound);
}
