#include "program/sample_visits.h"

#include <algorithm>
#include <array>

#include "core/service/sdk_callback.h"
#include "engine/ui/button.h"
#include "engine/ui/pointer.h"
#include "engine/ui/toggle.h"
#include "game/net/qex_util.h"
#include "program/random_taps.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr float kSeen = 0.4f;  // until then the back key doesn't close what has opened

// Rows that repeat their buttons have two of each here: the rest does the same.
bool IsOneOfMany(std::string_view path) {
  for (size_t at = path.find('['); at != path.npos; at = path.find('[', at + 1)) {
    if (path.substr(at, 3) != "[0]" && path.substr(at, 3) != "[1]") return true;
  }
  return false;
}

// Such buttons come after all others.
bool ClosesWindow(std::string_view path) {
  return path.ends_with("Close") || path.ends_with("Back") || path.ends_with("/ModalSprite");
}

// The player's own choice of a chapter stands as long as he is in the room, whatever the server says: then there
// is no way further.
bool IsOwnChoice(std::string_view button) {
  return button.find("TeamworkUI/m_rectContainer/Chapter/") != button.npos;
}
}  // namespace

bool HasWayHome(std::string_view sample) {
  return std::ranges::none_of(std::array{"Battle", "ForceGuideUI", "HelpBoxUI"},
                              [&](std::string_view name) { return sample.starts_with(name); });
}

bool IsOfGame(std::string_view sample) {
  constexpr std::string_view kOthers[] = {"MainLoginUI", "InputRoleNameUI", "ServerSelectorUI", "GMPanel"};
  return std::ranges::find(kOthers, sample) == std::end(kOthers);
}

bool TryTap(const std::string& button) {
  try {
    Pointer::Tap(button);
    return true;
  } catch (const GameError&) {
    return false;
  }
}

std::vector<std::string> ButtonsInReach() {
  std::vector<std::string> paths;
  UISys::Mgr().GetWindowInReach()->m_go->Visit([&](Node& node) {
    if (!node.ActiveSelf()) return false;
    if (!node.Get<Button>() && !node.Get<Toggle>()) return true;
    if (const std::string path = PathOf(node); !IsOneOfMany(path) && !IsOwnChoice(path) && !LeadsOut(path))
      paths.push_back(path);
    return true;
  });
  std::ranges::reverse(paths);
  std::stable_partition(paths.begin(), paths.end(), &ClosesWindow);
  return paths;
}

SampleVisits::SampleVisits(StandInWorld& world, uint32_t firstAccount)
    : Player(&world.Server()), m_account(firstAccount) {}

void SampleVisits::Enter() {
  Pointer::Cancel();
  QexUtil::ExcuteGM("kicked");  // leaves his league, so that the next player finds room there
  // Ends the events of other samples: the game can hear of 64 activities at most.
  for (const char* line : {"festival 0", "turn 1"}) QexUtil::ExcuteGM(line);
  ++m_account;
  if (!WalkOut(Player) || !WalkInAgain(Player, std::to_string(m_account))) {
    throw GameError("no new player gets into the game");
  }
  for (const char* gift : {"addmoney 2 99999", "addmoney 3 9999", "addmoney 5 9999"}) QexUtil::ExcuteGM(gift);
}

bool SampleVisits::OpenAgain(std::string_view sample) {
  constexpr float kNews = 1;  // seconds until all that the sample has caused is seen
  constexpr int32_t kMostWindows = 5;
  for (int32_t i = 0; i < kMostWindows && !UISys::Mgr().IsGameMainInTop(); ++i) {
    SDKCallback::BackBtnClickAction();
    Player.Wait(kSeen);
  }
  const bool isOpen = Player.Open(sample);
  Player.Wait(kNews);
  return isOpen && Walker::IsOpen("GameMainUI") && !UISys::Mgr().IsGameMainInTop();
}

bool SampleVisits::BringToReach(std::string_view window) {
  constexpr int32_t kMost = 5;
  for (int32_t tries = 0; tries < kMost; ++tries) {
    if (UISys::Mgr().IsInReach(window)) return true;
    if (!Walker::IsOpen(window)) return false;
    SDKCallback::BackBtnClickAction();
    Player.Wait(kSeen);
  }
  return false;
}
