// Rewards whose window a battle has closed before the player could: he sees them when he is back on the main
// screen, unless another player has logged in. So a window that owes a prize to the player shows it when the
// window is destroyed, whatever the reason.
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
  // After the battle that he is in, or at once. Prizes whose answer comes too late for others come here, too.
  static void ShowSoon(const Ref<net::CSBootyAwardList>& prizes);
  // The same for prizes that this window shows itself, unless it was closed before they came.
  static void ShowWithout(std::string_view window, const Ref<net::CSBootyAwardList>& prizes);
  void RegUIMessage() override;

 private:
  void Show();
  void Forget();
};
