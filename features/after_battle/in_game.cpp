/*
 * Sets up what follows a battle by calling its four registrations in turn.
 */
#include "features/after_battle/after_battle.h"

void InGame_after_battle() {
  RegisterLevelUp();
  RegisterChapterSkills();
  RegisterKeptPlant();
  RegisterScenario();
}
