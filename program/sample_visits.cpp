#include "program/sample_visits.h"

#include <algorithm>
#include <array>

#include "core/service/sdk_callback.h"
#include "engine/ui/pointer.h"
#include "game/net/qex_util.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "ui/window/ui_sys.h"

bool HasWayHome(std::string_view sample) {
  return std::ranges::none_of(std::array{"Battle", "ForceGuideUI", "HelpBoxUI"},
                              [&](std::string_view name) { return sample.starts_with(name); });
}

bool TryTap(const std::string& button) {
  try {
    Pointer::Tap(button);
    return true;
  } catch (const GameError&) {
    return false;
  }
}

UIWindow* WindowInReach() {
  const std::vector<Handle<UIWindow>> windows = UISys::Mgr().GetSortWindowList();
  const auto takesTaps = [](const Handle<UIWindow>& window) {
    return window->Visible() && (window->GetWindowType() == UIWindowType::WindowNormal ||
                                 window->GetModalType() != ModalType::NoneType);
  };
  const auto top = std::find_if(windows.rbegin(), windows.rend(), takesTaps);
  return top == windows.rend() ? nullptr : top->Get();
}
bool IsInReach(std::string_view window) {
  const UIWindow* const top = WindowInReach();
  return top && top->ClassName() == window;
}

SampleVisits::SampleVisits(StandInWorld& world, uint32_t firstAccount)
    : Player(&world.Server()), m_account(firstAccount) {}

void SampleVisits::Wait(float seconds) {
  Player.Until([] { return false; }, seconds);
}

bool SampleVisits::Open(std::string_view sample) {
  Pointer::Cancel();
  QexUtil::ExcuteGM("kicked");  // leaves his league, so that the next player finds room there
  // Ends the events of other samples: the game can hear of 64 activities at most.
  for (const char* line : {"festival 0", "turn 1"}) QexUtil::ExcuteGM(line);
  ++m_account;
  if (!WalkOut(Player) || !WalkInAgain(Player, std::to_string(m_account))) {
    throw GameError("no new player gets into the game");
  }
  for (const char* gift : {"addmoney 2 99999", "addmoney 3 9999", "addmoney 5 9999"}) QexUtil::ExcuteGM(gift);
  return OpenAgain(sample);
}

bool SampleVisits::OpenAgain(std::string_view sample) {
  constexpr float kNews = 1;  // seconds until all that the sample has caused is seen
  constexpr int32_t kMostWindows = 5;
  for (int32_t i = 0; i < kMostWindows && !IsInReach("GameMainUI"); ++i) {
    SDKCallback::BackBtnClickAction();
    Wait(0.1f);
  }
  const bool isOpen = Player.Open(sample);
  Wait(kNews);
  return isOpen && Walker::IsOpen("GameMainUI") && !UISys::Mgr().IsGameMainInTop();
}
