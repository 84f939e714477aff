#include "program/broken_lines.h"

#include <string>
#include <vector>

#include "game/net/game_client.h"
#include "game/net/qex_util.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "game/text/text_config_mgr.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"

namespace {
constexpr int32_t kNormal = 1, kForTwo = 2001;  // chapters
constexpr const char* kQuestion = "CommonButtonTipUI";

bool SeesBattle() { return Walker::IsOpen("BattleMainUI") && !Walker::IsOpen("LoadingUI"); }
bool IsAsked() { return Walker::IsOpen(kQuestion); }
bool SaysYes(Walker& player) { return player.TapText(kQuestion, G::R(20010081)); }
bool StartsChapter(int32_t chapter) {
  Features().StartChapter(chapter);
  return true;
}

bool FindsPartner(Walker& player, const std::string& account) {
  if (!WalkInAgain(player, account)) return false;
  for (const char* line : {"level 20", "chapter 2", "addmoney 1 100", "partner"}) QexUtil::ExcuteGM(line);
  return player.Until([] { return Team().IsCurRoomHasOtherPlayers(); });
}
bool LeavesBattle(Walker& player, const std::string& account) {
  return WalkInAgain(player, account) && StartsChapter(kNormal) && player.Until(&SeesBattle) && WalkOut(player) &&
         WalkInAgain(player, account) && player.Until(&IsAsked);
}

// The line breaks `First` to `Last` steps after he has begun.
constexpr float kStep = 0.02f;  // seconds
const struct Beginning {
  const char* Name;
  bool (*GetReady)(Walker& player, const std::string& account);
  bool (*Begin)(Walker& player);
  int32_t First, Last;
  std::vector<const char*> Breaks{"close", "restart"};  // the second: the server has forgotten who is there
  bool IsLearning = false;
} kBeginnings[] = {
    {"A battle", &WalkInAgain, [](Walker&) { return StartsChapter(kNormal); }, 1, 5},
    {"A team's battle", &FindsPartner, [](Walker&) { return StartsChapter(kForTwo); }, 1, 4},
    {"A battle that goes on", &LeavesBattle, &SaysYes, 0, 3},
    {"The first battle", &WalkToName, &GiveName, 5, 14, {"restart"}, true},
};

// He may be asked once more whether he goes on.
bool GetsIntoBattle(Walker& player) {
  const auto isSomewhere = [] { return SeesBattle() || IsAsked(); };
  return player.Until(isSomewhere) && (SeesBattle() || (SaysYes(player) && player.Until(&SeesBattle)));
}
}  // namespace

bool BeginOverBrokenLines(StandInWorld& world) {
  Walker player;
  int32_t account = 3000;
  for (const Beginning& each : kBeginnings) {
    world.Server().BeginRoles({});
    if (each.IsLearning) world.Server().TeachNewRoles();
    for (const char* way : each.Breaks) {
      for (int32_t step = each.First; step <= each.Last; ++step) {
        if (!each.GetReady(player, world.LetIn(std::to_string(++account))) || !each.Begin(player)) return false;
        player.Until([] { return false; }, kStep * static_cast<float>(step));
        world.Server().Command(way);
        const bool isBroken = player.Until([] { return !GameClient::Instance().IsEntered(); });
        if (!isBroken || !GetsIntoBattle(player)) {
          player.Say("{0} never begins when the line breaks after {1} steps ({2}).", each.Name, step, way);
          return false;
        }
        if (!WalkOut(player)) return false;
      }
    }
    player.Say("{0} begins, though the line breaks.", each.Name);
  }
  world.Server().BeginRoles({});
  return true;
}
