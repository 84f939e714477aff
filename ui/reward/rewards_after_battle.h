// Rewards whose window a battle has closed, before the player could: they are shown when he is back on the main
// screen, but not to another player. So whoever owes him a prize shows it when it is destroyed, whatever the
// reason.
#pragma once

#include <vector>

#include "base/ref.h"
#include "ui/window/ui_sys.h"

struct BootyBaseShowData;

class RewardsAfterBattle : public IUiController {
 public:
  static void Keep(const std::vector<Ref<BootyBaseShowData>>& records);
  void RegUIMessage() override;

 private:
  void Show();
  void Forget();
};
