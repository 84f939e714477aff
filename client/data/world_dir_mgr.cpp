/*
 * Holds the list of game servers and remembers which one the login uses. LoadDir() fills the list
 * without asking the network and tells the login window at once; it must run before
 * SetLoginWorldId() can find a server.
 */
#include "client/data/world_dir_mgr.h"

#include "base/format.h"
#include "base/text.h"
#include "client/event/ILoginUI.h"
#include "client/event/game_event.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/msg_result.h"
#include "core/settings/settings.h"
#include "core/text/text_config_mgr.h"

// Tests kOpen first: state 0 gives text 20020018, state 2 gives 20020017, and state 6 lets the
// player in.
bool WorldInfo::CanEnter(std::string& tipsText) const {
  tipsText.clear();
  if ((state & kOpen) == 0) {
    tipsText = TextConfigMgr::GetText(20020018);
  } else if ((state & kRunning) == 0) {
    tipsText = TextConfigMgr::GetText(20020017);
  }
  return tipsText.empty();
}

void WorldDirMgr::LoadDir() {
  WorldInfo world{1, "Server 1", "127.0.0.1", 0, WorldInfo::kOpen | WorldInfo::kRunning};
  if (Settings::Has("game_server")) world.host = Settings::Get("game_server");
  if (Settings::Has("game_port")) ParseNumber(Settings::Get("game_port"), world.port);
  m_listWorld = {world};
  m_selectWorldID = world.world_id;
  GameEvent::Get<ILoginUI>().OnLoadDirResult(CSMsgResult::NoError);
  GameEvent::Get<ILoginUI>().OnLoadDirSuccess();
}

// The result points into m_listWorld, so don't keep it beyond the next LoadDir().
Ptr<const WorldInfo> WorldDirMgr::GetWorldInfo(int32_t worldId) const {
  for (const WorldInfo& world : m_listWorld) {
    if (world.world_id == worldId) return &world;
  }
  return nullptr;
}

void WorldDirMgr::SetLoginWorldId(int32_t worldId) {
  Ptr<const WorldInfo> world = GetWorldInfo(worldId);
  // Messages 1 and 2 go out when the server changes, not when it is set again.
  if (worldId == m_loginWorld || !world) return;
  m_loginWorld = worldId;
  VqQexLib::DealMessage(1, NumberText(worldId));
  VqQexLib::DealMessage(2, world->name);
}
