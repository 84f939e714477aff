#include "features/battle/main/born_nodes.h"

#include <algorithm>
#include <cmath>

#include "battle/level/battle_level_logic.h"
#include "client/audio/audio_sys.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/wave.h"
#include "core/log/vq_logger.h"
#include "engine/effects/clips.h"
#include "engine/frame/clock.h"
#include "engine/ui/camera.h"
#include "features/battle/hud/battle_hud.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/IGuideLogicEvent.h"
#include "game/event/game_event.h"
#include "game/tables/common_effect_id.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/window/ui_sys.h"

using BattleCore::FP;
using Paths = std::vector<Ptr<const ResDef::MonsterPathConfig>>;

static float PrepareTime() {
  const BattleCore::BattleLevelLogic* level = ShownBattle().Logic();
  return level ? level->LeftPrepareTime.AsFloat() : 0;
}

// A climb through the tower prepares only once.
void BattleBornClock::OnBattleLevelStart() {
  const BattleCoreSys& core = ShownBattle();
  if (!core.Logic()) return;
  EndWarning();  // a stage that begins anew may have been in its last seconds
  m_imgSlider->Tint = m_initColor;
  Show(core.IsFirstBattleChapter());
}

void BattleBornClock::UpdateLeftTime(float total, float left) {
  constexpr float kWarning = 5, kSoundFrom = 6, kSoundTo = 4;
  constexpr int32_t kSound = 208;
  if (total <= 0) return RefreshInfo(0, 0);
  if (Clock::Scale() <= 0) return StopSound();
  if (left > kSoundTo && left < kSoundFrom && m_audioID == 0) {
    m_audioID = AudioSys::GameMgr().PlayAudioEffect(kSound);
  }
  if (left < kWarning && !std::exchange(m_isWarning, true)) {
    m_imgSlider->Tint = Color::Hex(0xE2334B);  // the red letters of the last seconds can't be read on red
    m_textTime->GetNode()->Get<Clips>()->Play("Beat");
  }
  RefreshInfo(std::min(left / total, 1.0f), left);
}

void BattleBornClock::RefreshInfo(float rate, float seconds) {
  m_imgSlider->FillAmount = rate;
  const int32_t whole = static_cast<int32_t>(seconds);
  if (std::exchange(m_seconds, whole) == whole) return;
  m_textTime->SetText(TimeUtil::GetFormatTime(whole, FormatTimeType::MinSecType));
}

void BattleBornClock::OnStartSpawnMonster() {
  RefreshInfo(1, 0);
  Show(false);
  EndWarning();
}

void BattleBornClock::EndWarning() {
  if (std::exchange(m_isWarning, false)) m_textTime->GetNode()->Get<Clips>()->Play("Rest");
  StopSound();
}

void BattleBornClock::StopSound() {
  if (m_audioID != 0) AudioSys::GameMgr().StopAudioClip(std::exchange(m_audioID, 0));
}

// The player begins earlier, and gets gold for the rest of the preparation.
void BattleBornClock::OnClickStartBtn() {
  GameEvent::Get<IGuideLogicEvent>().OnClickSpawnMonster();
  if (!IsFreed()) ShownBattle().PrepareTimeChangeGold();
}

void BattleWaveArrow::Refresh() {
  if (!m_path) return;
  const BattleCore::TSVector place =
      BattleCore::TSVector::FromFloat(m_path->WaveArrowPos.X, 0, m_path->WaveArrowPos.Y);
  const float angle = m_path->WaveArrowRot;
  const bool isMirrored = BattleSys::Instance().DataMgr.IsSelfFlipY();
  m_go->SetWorldPosition(UISys::Instance().ConvertToUISpace(BattleCoreUtil::ToPlace(place)));
  m_go->Rotation = Quat::FromEuler({0, 0, isMirrored ? 180 - angle : angle});
  SetEffActive(true);
  if (!m_effArrow) m_effArrow = CreateUIEffect(EffectWaveArrow, m_tfEff);
}

void BattleBornNodeWidget::RegisterEvent() {
  AddUIEvent<&BattleBornNodeWidget::OnGamePlayStart>(IBattleLogicEvent_Event::OnGameplayStart);
  AddUIEvent<&BattleBornNodeWidget::SetStartSpawnMonsterState>(IBattleLogicEvent_Event::OnStartSpawnMonster);
}

void BattleBornNodeWidget::OnCreate() {
  m_arrowDurTime = ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::WaveDirectShowTime);
  OnGamePlayStart();
}

void BattleBornNodeWidget::OnGamePlayStart() {
  const BattleCore::LevelBaseConfig* level = BattleSys::Instance().DataMgr.LevelBaseCfg.Get();
  m_hasStartSpawnMonster = true;
  if (!level || PrepareTime() <= 0) return;
  m_hasStartSpawnMonster = false;
  m_totalPrepareTime = level->PrepareTime.AsFloat();
  m_clock->OnBattleLevelStart();
  ShowPaths(level->LevelID);
}

// One arrow for each way, however many waves take it.
void BattleBornNodeWidget::ShowPaths(uint32_t levelId) {
  LevelCfgMgr& levels = LevelTables();
  const auto& waves = levels.GetLevelWaves(levelId);
  if (waves.empty()) return VqLogger::EditorFatal("波次配置为空! 波次ID:{0}", levelId);
  Paths paths;
  for (const auto& wave : waves) {
    const auto path = levels.GetMonsterPathConfig(wave->PathID);
    const bool isNew = std::find(paths.begin(), paths.end(), path) == paths.end();
    if (path && isNew && path->HideWaveArrow != 1) paths.push_back(path);
  }
  ShowAll(m_arrowList, paths, m_tfWaveArrow, [&](auto& item, auto& path) {
    item.Init(path);
    item.SetEffActive(false);
  });
}

// The ways keep their distance from the lower edge, the clock keeps its own from the upper one. An arrow that
// would lie behind the clock or its button stands above them.
void BattleBornNodeWidget::KeepClearOfClock(Node& arrow) const {
  constexpr float kArrow = 48;  // from its middle to its edge, at its largest
  for (const Node* part : {m_clock->m_btnStart->GetNode(), m_clock->m_imgSlider->GetNode()}) {
    const Vec2 middle = ScreenToLocal(*arrow.Parent(), MiddleOnScreen(*part)),
               room = part->Size() * 0.5f + Vec2{kArrow, kArrow};
    const Vec3 place = arrow.Position();
    const bool isCovered = std::abs(place.x - middle.x) < room.x && std::abs(place.y - middle.y) < room.y;
    if (isCovered) arrow.SetPosition({place.x, middle.y + room.y, place.z});
  }
}

void BattleBornNodeWidget::OnUpdate() {
  if (m_hasStartSpawnMonster || Guide().IsInForceGuide()) return;
  const float left = PrepareTime() > 0 ? PrepareTime() + 1 : 0;
  if (left <= 0) return SetStartSpawnMonsterState();
  m_clock->UpdateLeftTime(m_totalPrepareTime, left);
  if (left >= m_arrowDurTime) return;
  // On the screen the ways move when the window changes its size.
  for (Handle<BattleWaveArrow> arrow : m_arrowList) {
    arrow->Refresh();
    KeepClearOfClock(*arrow->m_go);
  }
}

void BattleBornNodeWidget::SetStartSpawnMonsterState() {
  constexpr int32_t kSound = 240;
  if (std::exchange(m_hasStartSpawnMonster, true)) return;
  m_clock->OnStartSpawnMonster();
  for (Handle<BattleWaveArrow> arrow : m_arrowList) arrow->SetEffActive(false);
  AudioSys::GameMgr().PlayAudioEffect(kSound);
}
