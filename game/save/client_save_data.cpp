/*
 * Carries small records between their members and a JSON text that is stored under one key. Init
 * sets the key and loads; Save writes the present values back under it. Both directions walk
 * through the same Members, and LoadKeptText and KeepText choose the same storage, so what was
 * written can be found again.
 */
#include "game/save/client_save_data.h"

#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_platform.h"
#include "core/util/vq_zunda_util.h"
#include "engine/platform/platform.h"
#include "engine/prefs/prefs.h"
#include "game/player/current_player.h"

namespace {
bool KeptByHost() { return MiniGameLib::IsMiniGame() && !VqPlatform::IsInstantGame(); }
}  // namespace

std::string LoadKeptText(const std::string& key) {
  return KeptByHost() ? MiniGameLib::GetStorageSync(key) : Prefs::GetText(key);
}
void KeepText(const std::string& key, const std::string& text) {
  if (KeptByHost()) return MiniGameLib::SetStorageSync(key, text);
  Prefs::SetText(key, text);
  if (!Prefs::Save()) VqLogger::Error("the record {0} was not written", key);
}

void BaseClientData::Init(const std::string& configName) {
  m_configName = configName;
  Load();
}

void BaseClientData::Load() {
  const std::string text = LoadKeptText(m_configName);
  if (text.empty()) return;
  Ref<VqJsonData> json = VqJson::Deserialize(text);
  // The text may hold what belongs to the player alone, so it is not shown.
  if (!json) return VqLogger::Warning("the record {0} can't be read and starts anew", m_configName);
  SaveMembers members = SaveMembers::Reading(*json);
  Members(members);
  // Runs only after a record was read, not when the start values stay.
  AfterLoad();
}

void BaseClientData::Save() {
  auto json = MakeRef<VqJsonData>();
  SaveMembers members = SaveMembers::Writing(*json);
  Members(members);
  std::optional<std::string> text = VqJson::Serialize(json);
  // When serializing fails or gives nothing, the earlier text stays in place.
  if (text && !text->empty()) KeepText(m_configName, *text);
}

std::string ClientSaveData::MakeKey(std::string_view kind, bool isOfRole) {
  // Worked out once per run. Role 42 gets the device text, the kind and "42" as its key; without a
  // player the key ends after the kind.
  static const std::string device =
      NumberText(VqZundaUtil::GetHashCodeByString(Platform::Get().DataFolder())) + Platform::Get().Device().Id;
  std::string key = device + std::string(kind);
  if (isOfRole && CurPlayer()) key += NumberText(CurPlayer()->roleid);
  return key;
}
