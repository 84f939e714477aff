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
  StopCoroutine(m_cor);
  m_tfWaveTips->SetActive(false);
  m_tfLevelTips->SetActive(false);
  BattleHud::Open()->Announcements.Tell(Announcer::Show::Of<&BattleWaveTipWidget::ShowName>(this));
}

// What is special about the stage comes after its boss.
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
  m_textLevel->SetText(level->LevelTips);
  if (!level->LevelTips.empty()) {
    BattleHud::Open()->Announcements.Tell(Announcer::Show::Of<&BattleWaveTipWidget::ShowTips>(this));
  }
  return ShowFor(m_tfWaveTips, 0, Seconds(FuncIdDef::BattleWaveTipDur));
}

float BattleWaveTipWidget::ShowTips() {
  return ShowFor(m_tfLevelTips, Seconds(FuncIdDef::LevelEventPromptDelay),
                 Seconds(FuncIdDef::LevelEventPromptStayTime));
}

static Routine ShowLater(Handle<Node> text, float delay, float seconds) {
  if (delay > 0) co_await WaitSeconds(delay);
  text->SetActive(true);
  co_await WaitSeconds(seconds);
  text->SetActive(false);
}

// While the battle is paused the text stays.
float BattleWaveTipWidget::ShowFor(Handle<Node> text, float delay, float seconds) {
  m_cor = StartCoroutine("BattleWaveTipWidget", ShowLater(text, delay, seconds));
  return delay + seconds;
}
