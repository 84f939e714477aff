// The window in which the player chooses among the skills that a battle offers.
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
