// Dialogues of a story. There is none yet: whoever builds the first one shows it, step by step, between
// StartDialogue and StopDialogue.
#pragma once

#include "base/delegate.h"
#include "core/singleton/singleton.h"

enum class DialogueState : int32_t { Idle, Running };

class ScenarioDialogueSys : public Singleton<ScenarioDialogueSys> {
 public:
  // Takes the place of a dialogue that runs. The callback runs once, when this dialogue stops.
  void StartDialogue(uint32_t dialogueID, const Delegate<void()>& endCallback);
  void StopDialogue() { DoStopDialogue(); }
  void UIStopDialogue() {}

 private:
  void DoStopDialogue();

  DialogueState m_state = DialogueState::Idle;
  int32_t m_curIdx = 0;
  uint32_t m_curDialogueId = 0;
  Delegate<void()> m_endCallback;
};
