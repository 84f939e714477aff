#include "features/battle/after/after_battle.h"

void InGame_after_battle() {
  RegisterLevelUp();
  RegisterChapterSkills();
  RegisterKeptPlant();
  RegisterScenario();
}
