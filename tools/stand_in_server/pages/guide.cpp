// A player who makes a role learns the game first (line "tutorial 0": not any more); all others know it.
#include "proto/guide.h"
#include "game/tables/guide_cfg_mgr.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/tutorial.h"

namespace stand_in {
namespace {

// Keeps for each player the set of tutorial groups he has passed, and tells the client the whole
// set when he enters and whenever a handler here changes it. GuidesOf leads to that set and fills
// it for players who aren't learning, so the other functions go through it. IsGuided compares it
// with the table to see whether entering a level still starts a guide.
void TellGroups(GameServer& server) {
  Tell<net::CSForceGuideNotify>(server, [&](auto& notify) {
    for (uint32_t group : GuidesOf(server)) notify.ForceGuideList[notify.ForceGuideCnt++] = group;
  });
}

void Pass(GameServer& server, uint32_t group) {
  GuidesOf(server).insert(group);
  TellGroups(server);
}

}  // namespace

std::set<uint32_t>& GuidesOf(GameServer& server) {
  struct PassedGuides {
    std::set<uint32_t> Groups;
  };
  // The reference points into the player's own state, so what callers insert or erase stays.
  std::set<uint32_t>& passed = server.AskingPlayer().Of<PassedGuides>().Groups;
  // An empty set counts as not filled yet: for a player who isn't learning, all groups of the
  // table are entered at the first call.
  if (!server.AskingPlayer().IsLearning && passed.empty()) {
    for (auto guide : GuideTables().GetForceGuideConfigs()) {
      passed.insert(static_cast<uint32_t>(guide->GroupID));
    }
  }
  return passed;
}

bool IsGuided(GameServer& server, uint32_t levelId) {
  for (auto guide : GuideTables().GetForceGuideConfigs()) {
    const bool isHere =
        guide->OpenType == static_cast<uint8_t>(ResDef::ForceGuideOpenType::FORCE_GUIDE_OPEN_ENTER_LEVEL) &&
        guide->OpenParam == static_cast<int32_t>(levelId);
    // A level can have several rows, so the search goes on past groups already passed.
    if (isHere && !GuidesOf(server).contains(static_cast<uint32_t>(guide->GroupID))) return true;
  }
  return false;
}

void Page_guide(GameServer& server) {
  server.OnEnter([&server] { TellGroups(server); });
  Answer<net::CSForceGuideCompleteReq, net::CSForceGuideCompleteRes>(
      server, [&server](const auto& asked, auto&) { Pass(server, asked.TypeID); });
  Answer<net::CSFinGuideReq, net::CSFinGuideRes>(server, [&server](const auto&, auto&) {
    server.AskingPlayer().IsFinGuide = true;
    server.TellRole();
  });
  server.Gm("tutorial", [&server](const GmWords& words) {
    NumberIn(words, 0) != 0 ? server.TeachNewRoles() : server.BeginRoles({});
  });
  server.Gm("guide", [&server](const GmWords& words) {  // the player has passed that group
    Pass(server, NumberIn(words, 0));
  });
  server.Gm("unlearn", [&server](const GmWords& words) {  // "unlearn 201 202": the player needs those groups again
    for (size_t i = 0; i < words.size(); ++i) GuidesOf(server).erase(NumberIn(words, i));
    TellGroups(server);
  });
}

}  // namespace stand_in
