// The window in which the player chooses among the skills that a battle offers. Until adverts are there, nobody can
// watch one for another choice or for all skills.
#pragma once

#include "ui/window/ui_sys.h"

namespace BattleCore {
struct RandomBuildNormalData;
}

class SkillOfferUIController : public IUiController {
 public:
  void RegUIMessage() override;
  void ShowRandomSkillUI(const BattleCore::RandomBuildNormalData* offer);
};

void InGame_skill_offer();
