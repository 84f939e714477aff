/*
 * Moves a level from one stage to the next and passes every frame on to the stage that is current.
 * The controller owns the stage objects; a change ends the old stage and enters the new one at
 * once, while OnStart waits for the next Update. Stages reach the level and the battle context
 * back through the controller.
 */
#include "battle/level/battle_stage_logic.h"

#include "battle/entity/visual_records.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/level/stage_init_logic.h"
#include "battle/level/stage_real_time_logic.h"

namespace BattleCore {

BattleLevelLogic& BattleStageLogicBase::Logic() const { return m_owner.OwnerLogic(); }
BattleContext& BattleStageLogicBase::Context() const { return Logic().Context(); }

BattleStageLogicCtrl::BattleStageLogicCtrl(BattleLevelLogic& owner) : m_owner(owner) {
  // The slot of None stays null, so RunningStage() gives null until the first change of stage.
  m_stages[static_cast<size_t>(BattleGamePlayStage::InitStage)] = std::make_unique<BattleStageInitLogic>(*this);
  m_stages[static_cast<size_t>(BattleGamePlayStage::RealTimeStage)] =
      std::make_unique<BattleRealTimeMergeStageLogic>(*this);
}
BattleStageLogicCtrl::~BattleStageLogicCtrl() = default;

void BattleStageLogicCtrl::ChangeStage(BattleGamePlayStage stage, bool isFirstEnter) {
  if (stage == m_curStage) return;
  // OnEnd still sees the old stage in CurStage(), and OnEnter already sees the new one.
  if (RunningStage()) RunningStage()->OnEnd();
  m_curStage = stage;
  if (RunningStage()) {
    RunningStage()->OnEnter();
    m_callStart = true;
  }
  m_owner.SendVisualRecord<LevelStateChangeParam>(EntityVisualEvent::LEVEL_STAGE_CHG, [&](auto& record) {
    record.Stage = stage;
    record.IsFirstEnter = isFirstEnter;
  });
}

void BattleStageLogicCtrl::Update() {
  if (m_owner.Context().IsSkillEditor || !RunningStage()) return;
  // A stage that is entered while another one starts is updated at once, without a start of its own.
  if (m_callStart) RunningStage()->OnStart();
  m_callStart = false;
  // Checked again, because OnStart may have changed the stage to None.
  if (RunningStage()) RunningStage()->OnUpdate();
}

bool BattleStageLogicCtrl::IsWaitFightStage() const {
  return RunningStage() && RunningStage()->IsWaitFightStage();
}

void BattleStageLogicCtrl::ContinueSpawnByGuide() {
  if (RunningStage()) RunningStage()->OnContinueSpawnByGuide();
}

}  // namespace BattleCore
