// Rewards whose window a battle has closed before the player could: he sees them when he is back on the main
// screen, unless another player has logged in. So a window that owes a prize to the player shows it when the
// window is destroyed, whatever the reason. Prizes whose answer came too late are shown here, too.
#pragma once

#include <string_view>
#include <vector>

#include "base/ref.h"
#include "ui/window/ui_sys.h"

struct BootyBaseShowData;
namespace net {
struct CSBootyAwardList;
}

class RewardsAfterBattle : public IUiController {
 public:
  static void Keep(const std::vector<Ref<BootyBaseShowData>>& records);
  // Prizes that this window shows itself. Only if the window was closed before they came, the player sees them
  // here: after the battle that he is in, or at once.
  static void ShowWithout(std::string_view window, const Ref<net::CSBootyAwardList>& prizes);
  void RegUIMessage() override;

 private:
  void ShowLate(const Ref<net::CSBootyAwardList>& prizes);
  void Show();
  void Forget();
};
