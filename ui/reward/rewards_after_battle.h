// Rewards whose window a battle has closed, before the player could: they are shown when he is back on the main
// screen, but not to another player. So whoever owes him a prize shows it when it is destroyed, whatever the
// reason.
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
  // Prizes that this window shows itself, unless something has closed it before they came. Without a battle he
  // sees them at once then.
  static void ShowWithout(std::string_view window, const Ref<net::CSBootyAwardList>& prizes);
  void RegUIMessage() override;

 private:
  void Show();
  void Forget();
};
