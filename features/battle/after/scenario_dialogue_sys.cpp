#include "features/battle/after/scenario_dialogue_sys.h"

#include <utility>

#include "features/battle/after/after_battle.h"
#include "game/event/IScenarioLogicEvent.h"
#include "game/event/game_event.h"
#include "ui/window/ui_sys.h"

void ScenarioDialogueSys::StartDialogue(uint32_t, const Delegate<void()>& endCallback) {
  m_endCallback = endCallback;
  if (m_curDialogueId != 0) DoStopDialogue();
}

void ScenarioDialogueSys::DoStopDialogue() {
  const uint32_t ended = std::exchange(m_curDialogueId, 0);
  m_state = DialogueState::Idle;
  m_curIdx = 0;
  if (ended != 0) GameEvent::Get<IScenarioLogicEvent>().OnDialogueEnd(ended);
  std::exchange(m_endCallback, nullptr)();
}

class ScenarioUIController : public IUiController {
 public:
  void RegUIMessage() override {
    GameEvent::AddListener<&ScenarioUIController::ShowDialogue>(IScenarioLogicEvent_Event::ShowDialogue, this);
  }

 private:
  void ShowDialogue(uint32_t dialogueId, Delegate<void()> endCallback) {
    ScenarioDialogueSys::Instance().StartDialogue(dialogueId, endCallback);
  }
};

void RegisterScenario() { AddController<ScenarioUIController>(); }
