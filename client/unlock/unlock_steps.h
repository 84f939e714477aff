// The steps in their order: first news of battles and progress, then rewards and offers.
#pragma once

#include "client/unlock/unlock_ui_controller.h"

void AddBattleSteps(std::vector<std::unique_ptr<UnlockProgress>>& steps);
void AddOfferSteps(std::vector<std::unique_ptr<UnlockProgress>>& steps);
