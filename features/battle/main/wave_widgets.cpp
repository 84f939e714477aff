#include "features/battle/main/wave_widgets.h"

#include "battle/entity/visual_records.h"
#include "battle/level/battle_level_logic.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/place/battle_core_util.h"
#include "config/rows/chapter.h"
#include "config/rows/level.h"
#include "features/battle/hud/battle_hud.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"

using BattleCore::BattleLevelLogicType;
using ResDef::FuncIdDef;

namespace {
bool IsBossTypeLevelLogic() {
  const BattleLevelLogicType type = ShownBattle().GetCurBattleLevelLogicType();
  return type == BattleLevelLogicType::WorldBossType || type == BattleLevelLogicType::CrossWorldBossType;
}
float Seconds(FuncIdDef id) { return ParamConfigMgr::Instance().GetFloatParam(id); }
}  // namespace

// The conditions of the three-star mode stand at the clock's usual place, so it stands beside them.
void BattleWaveCountDownWidget::BindMemberProperty() {
  m_timeWave = CreateWidget<BattleTimeWaveWidget>(m_itemTimeWave);
  m_clock.Open(m_timeWave, CreateWidget<BattleLimitTimeClock>(m_itemLimitTimeClock, false));
  const bool isAside = BattleSys::Instance().DataMgr.ChapterType() == ResDef::ChapterType::CHAPTER_TYPE_THREE_STAR;
  m_itemTimeWave->SetParent((isAside ? m_tfTimeWavePos_2 : m_tfTimeWavePos_1).Get(), false);
}

void BattleWaveCountDownWidget::RegisterEvent() {
  AddUIEvent<&BattleWaveCountDownWidget::OnVisualWaveChg>(IBattleLogicEvent_Event::OnVisualWaveChg);
  AddUIEvent<&BattleWaveCountDownWidget::OnGameplayStart>(IBattleLogicEvent_Event::OnGameplayStart);
}

// In levels with a boss his life is shown in place of the waves.
void BattleWaveCountDownWidget::OnGameplayStart() {
  constexpr int32_t kPreparation = 21001054;
  m_timeWave->SetWaveText(TextConfigMgr::GetText(kPreparation));
  m_clock.ShowWave(!IsBossTypeLevelLogic());
}

void BattleWaveCountDownWidget::OnVisualWaveChg(const BattleCore::ReplicaVisualWaveChgParam* wave) {
  constexpr int32_t kWave = 21001049;
  m_timeWave->SetWaveText(G::R(kWave, wave->CurVisualWaveID, wave->MaxVisualWaveID));
}

void BattleWaveTipWidget::RegisterEvent() {
  AddUIEvent<&BattleWaveTipWidget::TellStage>(IBattleLogicEvent_Event::OnGameplayStart);
}

void BattleWaveTipWidget::TellStage() {
  using Self = BattleWaveTipWidget;
  BattleHud::Open()->Announcements.Tell(Announcer::Show::Of<&Self::ShowName>(this),
                                        Announcer::Hide::Of<&Self::HideName>(this));
}

float BattleWaveTipWidget::ShowName() {
  constexpr int32_t kFloor = 20200022, kStage = 20100025;
  const BattleDataMgr& data = BattleSys::Instance().DataMgr;
  const auto chapter = data.ShownChapter();
  const auto level = data.ShownLevel();
  const auto map = data.ShownMap();
  if (!chapter || !level || !map) return 0;
  const auto place = BattleCore::TSVector::FromFloat(map->WaveTipPos.X, 0, map->WaveTipPos.Y);
  m_rectCotainer->SetWorldPosition(UISys::Instance().ConvertToUISpace(BattleCoreUtil::ToVec(place)));
  const bool isTower = data.ChapterType() == ResDef::ChapterType::CHAPTER_TYPE_ELEMENT_TOWER;
  m_textWave->SetText(isTower ? G::R(kFloor, chapter->ChapterNum) : G::R(kStage, level->Stage));
  m_tfWaveTips->SetActive(true);
  return Seconds(FuncIdDef::BattleWaveTipDur);
}

// What is special about the stage comes after its boss, who is announced by now, and after a pause.
void BattleWaveTipWidget::HideName() {
  using Self = BattleWaveTipWidget;
  m_tfWaveTips->SetActive(false);
  const auto level = BattleSys::Instance().DataMgr.ShownLevel();
  if (!level || level->LevelTips.empty()) return;
  m_textLevel->SetText(level->LevelTips);
  Announcer& announcements = BattleHud::Open()->Announcements;
  announcements.Tell(Announcer::Show::Fn(this, [] { return Seconds(FuncIdDef::LevelEventPromptDelay); }), {});
  announcements.Tell(Announcer::Show::Of<&Self::ShowTips>(this), Announcer::Hide::Of<&Self::HideTips>(this));
}

float BattleWaveTipWidget::ShowTips() {
  m_tfLevelTips->SetActive(true);
  return Seconds(FuncIdDef::LevelEventPromptStayTime);
}
void BattleWaveTipWidget::HideTips() { m_tfLevelTips->SetActive(false); }
