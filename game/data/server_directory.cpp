#include "game/data/server_directory.h"

#include <algorithm>
#include <tuple>

#include "base/text.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_platform.h"
#include "game/text/text_config_mgr.h"

namespace {
using Json = const VqJsonData&;

template <class T>
T Member(Json json, std::string_view key) {
  return AssetBundleUtil::ReadJsonKey<T>(json, key);
}
int32_t Number(Json json, std::string_view key) { return static_cast<int32_t>(Member<int64_t>(json, key)); }
bool Flag(Json json, std::string_view key, bool otherwise) {
  return json.ContainsKey(key) ? Number(json, key) == 1 : otherwise;
}

// Some services write numbers as texts. 0 is no server.
int32_t NumberInText(const std::string& text) {
  int32_t number = 0;
  if (!ParseNumber(text, number)) VqLogger::Warning("the server directory has no number in {0}", text);
  return number;
}

// Elements of another kind are left out.
template <class T>
List<T> Elements(Json json, std::string_view key) {
  List<T> found;
  auto list = Member<Ref<VqJsonData>>(json, key);
  if (!list || !list->m_listData) return found;
  for (const JsonValue& value : *list->m_listData) {
    if (const T* element = std::get_if<T>(&value)) found.push_back(*element);
  }
  return found;
}

int32_t StateOf(std::string_view text) {
  constexpr std::pair<std::string_view, int32_t> kFlags[] = {{"open", WorldInfo::kOpen},
                                                             {"run", WorldInfo::kRunning},
                                                             {"new", WorldInfo::kNew},
                                                             {"hot", WorldInfo::kHot}};
  int32_t state = 0;
  for (std::string_view word : Split(text, '|')) {
    for (const auto& [name, flag] : kFlags) state |= word == name ? flag : 0;
  }
  return state;
}

WorldInfo ReadWorld(Json json) {
  WorldInfo world;
  world.world_id = Number(json, "world_id");
  world.name = Member<std::string>(json, "world_name");
  world.state = StateOf(Member<std::string>(json, "state"));
  world.host = Member<std::string>(json, "conn_ip");
  world.port = Number(json, "conn_port");
  world.enter_svr_notice = Member<std::string>(json, "enter_svr_notice");
  world.uin_open_time = static_cast<uint32_t>(Number(json, "uin_open_time"));
  world.ispingshen = static_cast<uint32_t>(Number(json, "ispingshen"));
  return world;
}

void ReadRoles(Json json, ServerDirectory& directory) {
  directory.HasRoles = json.ContainsKey("role_world_ids");
  for (const Ref<VqJsonData>& role : Elements<Ref<VqJsonData>>(json, "role_world_ids")) {
    int32_t world = NumberInText(Member<std::string>(*role, "world_id"));
    int32_t level = NumberInText(Member<std::string>(*role, "level"));
    AccoundLoginInfo& info = directory.Roles[world];
    info = {world, std::max(info.m_playerLevel, level)};
  }
  for (const std::string& world : Elements<std::string>(json, "last_vist_worlds")) {
    directory.LastVisited.push_back(NumberInText(world));
  }
}

void ReadGrayUpdate(Json json, ServerDirectory& directory) {
  for (int64_t world : Elements<int64_t>(json, "gray_world")) {
    directory.GrayWorlds.push_back(static_cast<int32_t>(world));
  }
  auto update = Member<Ref<VqJsonData>>(json, "gray_update");
  if (!update) return;
  directory.GrayVersion = AssetVerInfo::Parse(*update);
  directory.GrayVersion->m_area = 0;
  directory.GrayVersion->m_help.clear();
  directory.GrayBansOthers = Flag(json, "ban_enter_other", false);
}

void ReadSwitches(Json json, ServerDirectory& directory) {
  if (json.ContainsKey("test_flag")) directory.IsTester = Flag(json, "test_flag", false);
  directory.IsOpenSubscribe = Flag(json, "is_open_subscribe", true);
  directory.IsOpenHeadfunc = Flag(json, "is_open_headfunc", true);
  directory.IsAutoSignPrivacy = Flag(json, "auto_sign", false);
  auto more = Member<Ref<VqJsonData>>(json, "ext");
  if (!more) return;
  directory.IsNewUserAutoSign = Flag(*more, "new_user_auto_sign", false);
  directory.IsOldUserAutoSign = Flag(*more, "auto_sign", false);
}
}  // namespace

bool WorldInfo::IsWebGLPingShen() const { return ispingshen == 1 && VqPlatform::IsWebGLPlatform(); }
bool WorldInfo::IsNotCanShowShop() const {
  return IsWebGLPingShen() && MiniGameLib::IsIosPlatform() && !MiniGameLib::IsDyGame();
}

std::string WorldInfo::StateIconName() const {
  if ((state & kOpen) == 0 || !IsRunning()) return "dl_zhuangtai_3";
  return (state & kHot) != 0 ? "dl_zhuangtai_2" : "dl_zhuangtai_1";
}

bool WorldInfo::CanEnter(std::string& tipsText) const {
  tipsText.clear();
  if ((state & kOpen) == 0) {
    tipsText = TextConfigMgr::GetText(20020018);
  } else if (!IsRunning()) {
    tipsText = TextConfigMgr::GetText(20020017);
  }
  return tipsText.empty();
}

std::optional<ServerDirectory> ServerDirectory::Parse(const std::string& text) {
  Ref<VqJsonData> json = VqJson::Deserialize(text);
  auto list = json ? Member<Ref<VqJsonData>>(*json, "world_list") : Ref<VqJsonData>();
  if (!list || !list->IsArrayType()) {
    VqLogger::Error(json ? "invalid dir json, cant find world_list" : "the server directory is no JSON");
    return std::nullopt;
  }
  ServerDirectory directory;
  for (const Ref<VqJsonData>& world : Elements<Ref<VqJsonData>>(*json, "world_list")) {
    // Nobody could choose one without a number.
    if (world && Number(*world, "world_id") > 0) directory.Worlds.push_back(ReadWorld(*world));
  }
  std::stable_sort(directory.Worlds.begin(), directory.Worlds.end(), [](const WorldInfo& a, const WorldInfo& b) {
    return std::tuple(!a.IsRunning(), !a.IsNew(), a.world_id) < std::tuple(!b.IsRunning(), !b.IsNew(), b.world_id);
  });
  ReadRoles(*json, directory);
  ReadGrayUpdate(*json, directory);
  ReadSwitches(*json, directory);
  return directory;
}
