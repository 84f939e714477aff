#include "game/data/world_dir_mgr.h"

#include <algorithm>

#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/vq_event_log_report.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "net/http/http_request.h"
#include "net/http/http_request_url.h"

namespace {
constexpr uint32_t kWaitForDirectory = 1000000;
constexpr int32_t kTimeout = 10;
constexpr int32_t kNone = -1;

// Types of messages to the platform's SDK.
constexpr int32_t kDirectoryStarts = 34;
constexpr int32_t kDirectoryLoaded = 35;

AccountAuthMgr& Auth() { return DataCenterSys::Instance().AuthMgr(); }

std::string DirectoryUrl() {
  const PlatformConfigMgr& platform = PlatformConfigMgr::Instance();
  HttpRequestUrl url(platform.DirUrlPath());
  url.AddParam("channelname", platform.DirChannelName());
  if (Auth().m_currObj) url.AddParam("uin", NumberText(Auth().Uin()));
  if (QexPlatform::IsSDKVersion()) {
    url.AddParam("pid", NumberText(VqQexLib::GetPackageID()));
    url.AddParam("statics_name", VqQexLib::GetStatisticsName());
  }
  url.AddParam("IOS", QexPlatform::IsIosPlatform() ? "1" : "0");
  if (QexPlatform::IsUseAssetBundle()) {
    url.AddParam("ver", BaseConfigInfo::Version());
    url.AddParam("haveHotKroll", VqQexLib::HaveHotKroll() ? "1" : "0");
  }
  return url.UrlFullPath();
}

// New servers first, then the highest number.
void SortForDisplay(List<WorldInfo>& worlds) {
  std::stable_sort(worlds.begin(), worlds.end(), [](const WorldInfo& a, const WorldInfo& b) {
    return a.IsNew() != b.IsNew() ? a.IsNew() : a.world_id > b.world_id;
  });
}
}  // namespace

bool ServerAreaData::IsWorldInArea(int32_t worldId) const {
  return std::any_of(m_listServer.begin(), m_listServer.end(),
                     [&](const WorldInfo& world) { return world.world_id == worldId; });
}

void WorldDirMgr::LoadDir(bool refreshSelect) {
  // Another account has other servers. Until its own list is there, it gets to none.
  auto& record = Saved<LoginSaveData>();
  if (const uint32_t account = Auth().Uin(); account != 0 && account != record.m_uin) {
    // Earlier versions noted no account: then the servers are most likely his.
    if (record.m_uin != 0) record.m_lastLoginSvrId = record.m_switchLoginSvrId = kNone;
    record.m_uin = account;
    m_directory = {};
  }
  // A refresh in between must not forget that a server is still to be chosen.
  m_needRefreshSelect |= refreshSelect;
  m_eDirState = DirState::INIT;
  GameEvent::Get<ICommUI>().ShowWaitUITip(
      kWaitForDirectory, "", Delegate<void()>::Fn(&DataCenterSys::Instance(), [this] { StartLoadDir(); }));
}

void WorldDirMgr::StartLoadDir() {
  VqQexLib::DealMessage(kDirectoryStarts, "");
  VqEventLogReport::StartGetServerList(Auth().Uin());
  if (m_eDirState == DirState::LOADING || m_eDirState == DirState::LOADED) {
    return VqLogger::Warning("dir is loading or has loaded[{0}]", static_cast<int32_t>(m_eDirState));
  }
  m_eDirState = DirState::LOADING;
  m_dirFullPath = DirectoryUrl();
  auto hear = [this, asked = m_dirFullPath](CSMsgResult result, const std::string& text) {
    if (asked == m_dirFullPath) OnDirLoad(result, text);  // else it is for the account before
  };
  VqHttpRequest::Request(m_dirFullPath, VqHttpRequest::CallBack::Fn(&DataCenterSys::Instance(), hear), kTimeout,
                         true);
}

void WorldDirMgr::OnDirLoad(CSMsgResult result, const std::string& text) {
  GameEvent::Get<ICommUI>().FinWaitUI(kWaitForDirectory);
  bool isRead = result == CSMsgResult::NoError && (text.empty() || ParseDirJson(text));
  // An empty answer leaves the earlier list and lets it be loaded again. Without any server the player can't go
  // on.
  m_eDirState = text.empty() ? DirState::INIT : DirState::LOADED;
  if (!isRead || worldList().empty()) m_eDirState = DirState::FAILED;
  if (m_eDirState == DirState::FAILED) {
    // A refresh may end when the player is in the game already: he needs no list.
    if (!CurPlayer()) AskToRetry();
    return;
  }
  if (m_needRefreshSelect) SelectFirst();
  GameEvent::Get<ILoginUI>().OnLoadDirResult(CSMsgResult::NoError);
  GameEvent::Get<ILoginUI>().OnLoadDirSuccess();
  VqQexLib::DealMessage(kDirectoryLoaded, "");
  VqEventLogReport::EndGetServerList(Auth().Uin());
}

void WorldDirMgr::AskToRetry() {
  auto param = MakeRef<NotEnoughConfirmParam>();
  param->m_title = G::R(20020013);
  param->m_content = G::R(20020014);
  param->BtnText = G::R(20020015);
  param->m_confirmCallback = Delegate<void()>::Fn(&DataCenterSys::Instance(), [this] { LoadDir(false); });
  GameEvent::Get<ICommUI>().ShowNotEnoughConfirmUI(param);
  GameEvent::Get<ILoginUI>().TryClosePopUIWhileError();
}

bool WorldDirMgr::ParseDirJson(const std::string& text) {
  std::optional<ServerDirectory> read = ServerDirectory::Parse(text);
  if (!read) return false;
  if (!read->HasRoles) read->Roles = std::move(m_directory.Roles);
  m_directory = std::move(*read);
  m_isWhiteFlag = m_directory.IsTester.value_or(m_isWhiteFlag);
  InitAreaData();
  return true;
}

void WorldDirMgr::InitAreaData() {
  m_dicSvrArea.Clear();
  int32_t span = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::SelectSvrGroupSpan);
  for (const WorldInfo& world : m_directory.Worlds) {
    int32_t index = world.world_id == 0 || span == 0 ? 1 : (world.world_id - 1) / span + 1;
    ServerAreaData& area = m_dicSvrArea[index];
    area.m_areaIdx = index;
    area.m_listServer.push_back(world);
  }
}

void WorldDirMgr::SelectFirst() {
  const auto& record = Saved<LoginSaveData>();
  int32_t candidate = GetWorldInfo(record.m_lastLoginSvrId) ? record.m_lastLoginSvrId : kNone;
  if (candidate == kNone) candidate = GetLastVisitWorldId();
  if (candidate == kNone) candidate = GetValidMaxLvRoleWorldId();
  if (candidate == kNone) candidate = GetFirstNewWorldId();
  m_canAutoLogin = CheckCanAutoLogin(record.m_lastLoginSvrId);
  if (record.m_switchLoginSvrId > 0) {
    candidate = record.m_switchLoginSvrId;
  } else if (record.m_lastLoginSvrId > 0) {
    candidate = record.m_lastLoginSvrId;
  }
  candidate = std::max(candidate, 1);
  if (!GetWorldInfo(candidate) && !worldList().empty()) candidate = worldList()[0].world_id;
  SetSelectWorldId(candidate);
  m_needRefreshSelect = !GetWorldInfo(m_selectWorldID);
}

int32_t WorldDirMgr::GetLastVisitWorldId() const {
  for (int32_t world : m_directory.LastVisited) {
    if (GetWorldInfo(world)) return world;
  }
  return kNone;
}

int32_t WorldDirMgr::GetValidMaxLvRoleWorldId() const {
  int32_t found = kNone;
  for (const auto& [world, role] : m_directory.Roles) {
    if (role.m_playerLevel >= 1 && GetWorldInfo(world)) found = world;
  }
  return found;
}

int32_t WorldDirMgr::GetFirstNewWorldId() const {
  for (const WorldInfo& world : worldList()) {
    if (world.IsNew()) return world.world_id;
  }
  return worldList().empty() ? kNone : worldList().back().world_id;
}

bool WorldDirMgr::CheckCanAutoLogin(int32_t lastLogin) const {
  if (m_directory.Roles.Empty()) return lastLogin < 1;
  return m_directory.Roles.Count() == 1 && lastLogin != kNone && lastLogin == GetLastVisitWorldId();
}

void WorldDirMgr::SetSelectWorldId(int32_t value) {
  if (value == m_selectWorldID) return;
  if (GetWorldInfo(value)) m_selectWorldID = value;
  m_selectWorldID = std::max(m_selectWorldID, 1);
  VqEventLogReport::EndSelectServer(Auth().Uin());
  GameEvent::Get<ILoginUI>().OnCurrDirChanged();
}

void WorldDirMgr::SetLoginWorldId(int32_t worldId) {
  Ptr<const WorldInfo> world = GetWorldInfo(worldId);
  if (worldId == m_loginWorld || !world) return;
  m_loginWorld = worldId;
  VqQexLib::DealMessage(1, NumberText(worldId));
  VqQexLib::DealMessage(2, world->name);
}

bool WorldDirMgr::CanShowShop() const {
  Ptr<const WorldInfo> world = GetWorldInfo(m_loginWorld);
  return !world || !world->IsNotCanShowShop();
}

Ptr<const WorldInfo> WorldDirMgr::GetWorldInfo(int32_t worldId) const {
  for (const WorldInfo& world : worldList()) {
    if (world.world_id == worldId) return &world;
  }
  return nullptr;
}

Ptr<const WorldInfo> WorldDirMgr::GetLastOpenWorldInfo() const {
  Ptr<const WorldInfo> last;
  for (const WorldInfo& world : worldList()) {
    bool isLater = !last || (world.IsNew() != last->IsNew() ? world.IsNew() : world.world_id > last->world_id);
    if (isLater) last = &world;
  }
  return last;
}

List<WorldInfo> WorldDirMgr::GetAllHaveRoleDataSvrInfo() const {
  List<WorldInfo> found;
  for (const auto& [id, role] : m_directory.Roles) {
    if (Ptr<const WorldInfo> world = GetWorldInfo(id)) found.push_back(*world);
  }
  SortForDisplay(found);
  return found;
}

List<WorldInfo> WorldDirMgr::GetAllRecommendSvrInfo() const {
  List<WorldInfo> found;
  for (const WorldInfo& world : worldList()) {
    if (world.IsNew()) found.push_back(world);
  }
  SortForDisplay(found);
  return found;
}

List<ServerAreaData> WorldDirMgr::GetServerAreaList() const {
  List<ServerAreaData> areas;
  for (const auto& [index, area] : m_dicSvrArea) areas.push_back(area);
  std::stable_sort(areas.begin(), areas.end(),
                   [](const ServerAreaData& a, const ServerAreaData& b) { return a.m_areaIdx < b.m_areaIdx; });
  return areas;
}

Ptr<const ServerAreaData> WorldDirMgr::GetSvrAreaData(int32_t areaIdx) const { return m_dicSvrArea.Find(areaIdx); }
Ptr<const AccoundLoginInfo> WorldDirMgr::GetAccoundSvrLoginInfo(int32_t worldID) const {
  return m_directory.Roles.Find(worldID);
}

Ref<AssetVerInfo> WorldDirMgr::CheckNeedGrayUpdate(int32_t worldId) const {
  const List<int32_t>& worlds = m_directory.GrayWorlds;
  bool takesPart = std::find(worlds.begin(), worlds.end(), worldId) != worlds.end();
  return takesPart ? m_directory.GrayVersion : nullptr;
}

Ref<AssetVerInfo> WorldDirMgr::GetCurrGrayDownVerInfo() const {
  auto info = MakeRef<AssetVerInfo>();
  info->m_assetUrl = m_directory.GrayVersion->m_assetUrl;
  info->m_updateType = AssetUpdateType::UPDATE_ASSET;
  VqLogger::Warning("start update down version: {0}", Web::ForLog(info->m_assetUrl));
  return info;
}

bool WorldDirMgr::GetPrivacyState() const {
  if (!MiniGameLib::IsMiniGame()) return m_directory.IsAutoSignPrivacy;
  return m_directory.Roles.Empty() ? m_directory.IsNewUserAutoSign : m_directory.IsOldUserAutoSign;
}
