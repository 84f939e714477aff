// Rewards whose window a battle has closed before the player could: he sees them when he is back on the main
// screen, unless another player has logged in. So a window that owes a prize to the player shows it when the
// window is destroyed, whatever the reason.
#pragma once

#include <string_view>
#include <vector>

#include "base/ref.h"
#include "game/event/game_event.h"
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
  void RegUIMessage() override;

 private:
  void Show();
  void Forget();
};

// For a room's InGame_...(): that window, or page of one, shows the prizes of this event itself, unless it was
// closed before they came. `prizesOf` finds them in the event's values; none when others show them.
//
//   ShowPrizesWithout("SquareTurnTablePage", ISquareTurnTable_Event::TurnTable,
//                     [](const auto& reply) { return reply->BootyAwardList; });
template <class... A, class F>
void ShowPrizesWithout(std::string_view page, EventId<void(A...)> event, F prizesOf) {
  const auto show = [=](const A&... values) {
    if (!UISys::Mgr().CanvasTrans()->FindBelow(page)) RewardsAfterBattle::ShowSoon(prizesOf(values...));
  };
  GameEvent::AddListener(event, Delegate<void(A...)>::Fn(&UISys::Mgr(), show));
}
