#include "game/share/game_club_data_mgr.h"

#include <algorithm>

#include "core/package/mini_game_lib.h"
#include "core/settings/settings.h"
#include "engine/ui/screen.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "net/http/http_request_url.h"
#include "proto/share_host.h"

namespace {
constexpr const char* kScope = "scope.gameClubData";
using ThenFlags = Delegate<void(bool, bool)>;

// On servers for those who review the game, another service reads the data.
std::string ReportAddress() {
  constexpr const char* kReviews = "club_review_address";
  const WorldDirMgr& worlds = DataCenterSys::Instance().DirMgr();
  const auto world = worlds.GetWorldInfo(worlds.SelectWorldId());
  if (!world || !world->IsWebGLPingShen()) return PlatformConfigMgr::Instance().WXUploadGameClubDataPath();
  return Settings::Has(kReviews) ? Settings::Get(kReviews) + "/wx_game_circle/report_wx_game_circle_behavior.php"
                                 : "";
}
}  // namespace

void GameClubDataMgr::OnRoleLogout() {
  m_tasks.Clear();
  m_progress.Clear();
  m_kinds.reset();
}

// --- tasks

void GameClubDataMgr::NotifyKZPGameClubCfg(const Ref<net::CSNotifyKZPGameCircleCfg>& notify) {
  for (const auto& entry : Entries(notify->TaskList, notify->TaskCnt)) m_tasks[entry->TaskID] = entry;
  m_kinds.emplace();
  for (const auto& kind : Entries(notify->TaskTypeList, notify->TaskTypeCnt)) {
    m_kinds->Types.push_back(kind->TaskType);
    m_kinds->SubKeys.push_back(kind->ParamType >= 1 ? std::to_string(kind->ParamType) : "");
  }
}
void GameClubDataMgr::NotifyKZPGameClubData(const Ref<net::CSNotifyKZPGameCircleData>& notify) {
  for (const auto& entry : Entries(notify->TaskList, notify->TaskCnt)) m_progress[entry->TaskID] = entry;
  GameEvent::Get<IWelfareUI>().UpdateGameClubData();
}

GameClubDataMgr::Task GameClubDataMgr::GetLiftTask() const {
  for (const auto& [id, task] : m_tasks) {
    if (task->IsLife != 0) return task;
  }
  return nullptr;
}
GameClubDataMgr::Task GameClubDataMgr::GetCfgTask() const {
  return m_tasks.Count() > 0 ? m_tasks.At(0).Value : nullptr;
}

bool GameClubDataMgr::IsReceived(const Task& task) const {
  const Progress mine = GetGameClubTaskDataById(task->TaskID);
  return mine && mine->IsRecvAward != 0;
}
bool GameClubDataMgr::CanClaim(const Task& task) const {
  const Progress mine = GetGameClubTaskDataById(task->TaskID);
  return mine && mine->IsRecvAward == 0 && mine->Progress >= task->Progress;
}

// What has just begun, then what can be claimed, then what is claimed.
List<GameClubDataMgr::Task> GameClubDataMgr::GetGameClubTaskCfgSortLstNoLifeTask() const {
  List<Task> tasks;
  for (const auto& [id, task] : m_tasks) {
    if (task->IsLife == 0) tasks.push_back(task);
  }
  const auto place = [this](const Task& task) {
    const bool hasBegun = static_cast<bool>(GetGameClubTaskDataById(task->TaskID));
    return std::tuple(hasBegun, IsReceived(task), !CanClaim(task), task->TaskID);
  };
  std::ranges::sort(tasks, {}, place);
  return tasks;
}

// A task that the server hasn't described ends the search.
bool GameClubDataMgr::CheckHaveTaskIsComplete() const {
  for (const auto& [id, mine] : m_progress) {
    const Task task = m_tasks.Get(id);
    if (!task) return false;
    if (CanClaim(task)) return true;
  }
  return false;
}
bool GameClubDataMgr::CheckHaveLifeTaskRedPoint() const {
  const Task task = GetLiftTask();
  return task && CanClaim(task);
}

// --- the host

bool GameClubDataMgr::CheckPrivacyVersion() { return MiniGameLib::Host().GetWXSDKVersion() >= "2.32.3"; }
bool GameClubDataMgr::CheckKZPSDKVersion() { return MiniGameLib::Host().GetWXSDKVersion() >= "2.25.4"; }
void GameClubDataMgr::DoWXOpenPage(const std::string& openLink) { MiniGameLib::Host().DoWXOpenPage(openLink); }

void GameClubDataMgr::ShareScreen(const std::string& errorTip) {
  const auto width = static_cast<int32_t>(Screen::Size().x), height = static_cast<int32_t>(Screen::Size().y);
  MiniGameLib::Host().ShareCanvasToGameCenter(
      {.Width = width, .Height = height, .DestWidth = width, .DestHeight = height}, errorTip, errorTip, "", "");
}

void GameClubDataMgr::GetAuthorizeSetting(bool doAuthorize, std::function<void(int32_t)> then) {
  const auto onSetting = [this, doAuthorize, then](bool isAnswered, bool isGranted) {
    if (isGranted || isAnswered || !doAuthorize) return then(isGranted ? 1 : isAnswered ? 0 : -1);
    MiniGameLib::Host().Authorize(
        kScope, ThenFlags::Fn(this, [then](bool isAllowed, bool) { then(isAllowed ? 1 : 2); }), false);
  };
  MiniGameLib::Host().GetAuthorizeSetting(kScope, ThenFlags::Fn(this, onSetting));
}

void GameClubDataMgr::Authorize(std::function<void(Refusal)> onRefused) {
  if (!CheckPrivacyVersion()) return AskForScope(onRefused);
  const auto onAgreement = [this, onRefused](bool hasAgreed) {
    hasAgreed ? AskForScope(onRefused) : onRefused(Refusal::Agreement);
  };
  const auto onPrivacy = [this, onRefused, onAgreement](int32_t needed) {
    if (needed == 0) AskForScope(onRefused);
    if (needed == 1) MiniGameLib::Host().RequirePrivacyAuthorize(Delegate<void(bool)>::Fn(this, onAgreement));
  };
  MiniGameLib::Host().GetPrivacySetting(Delegate<void(int32_t)>::Fn(this, onPrivacy));
}

// A player who has refused before can only change that in the host's settings.
void GameClubDataMgr::AskForScope(std::function<void(Refusal)> onRefused) {
  GetAuthorizeSetting(true, [this, onRefused](int32_t state) {
    if (state != 0) return;
    const auto onSetting = [onRefused](bool isAllowed) {
      if (!isAllowed) onRefused(Refusal::Setting);
    };
    MiniGameLib::Host().OpenSetting(Delegate<void(bool)>::Fn(this, onSetting), false);
  });
}

// --- what he has done in the club

void GameClubDataMgr::DownloadKZPGameClubData(bool doAuthorize) {
  if (!MiniGameLib::IsMiniGame()) return;
  const auto onState = [this](int32_t state) {
    m_authorizeState = state == 1;
    GameEvent::Get<IWelfareUI>().UpdateGameClubAuthorizeStaus(m_authorizeState);
    if (m_authorizeState) DoDownloadKZPGameClubData();
  };
  m_authorizeState ? onState(1) : GetAuthorizeSetting(doAuthorize, onState);
}
void GameClubDataMgr::DoDownloadKZPGameClubData() {
  if (!CheckKZPSDKVersion() || !m_kinds) return;
  using Text = const std::string&;
  MiniGameLib::Host().GetWXGameClubData(
      m_kinds->Types, m_kinds->SubKeys,
      Delegate<void(Text, Text, Text)>::Of<&GameClubDataMgr::UploadKZPGameClubData>(this));
}
void GameClubDataMgr::UploadKZPGameClubData(const std::string& encryptedData, const std::string& iv,
                                            const std::string& signature) {
  const std::string address = ReportAddress();
  if (encryptedData.empty() || !CurPlayer() || address.empty()) return;
  const AccountAuthMgr& account = DataCenterSys::Instance().AuthMgr();
  HttpRequestUrl url(address);
  url.AddParam("roleID", std::to_string(CurPlayer()->roleid));
  url.AddParam("worldID", std::to_string(CurPlayer()->WorldID));
  url.AddParam("signature", signature);
  url.AddParam("iv", iv);
  url.AddParam("appID", account.AppID);
  url.AddParam("uin", std::to_string(account.Uin()));
  Web::Send({.Address = url.UrlFullPath(), .Post = true, .Body = encryptedData});
}

// --- the game server

void GameClubNetMgr::Init() {
  RegCmdHandle<&GameClubDataMgr::NotifyKZPGameClubCfg>(&GameClubDataMgr::Instance());
  RegCmdHandle<&GameClubDataMgr::NotifyKZPGameClubData>(&GameClubDataMgr::Instance());
}
void GameClubNetMgr::WXGameClubTaskAwardReq(uint32_t taskId) {
  Request<net::CSRecvKZPGameCircleTaskAwardReq> request;
  request->TaskID = taskId;
  request.Send<&GameClubNetMgr::WXGameClubTaskAwardRes>(this);
}
void GameClubNetMgr::WXGameClubTaskAwardRes(const Ref<net::CSRecvKZPGameCircleTaskAwardRes>& reply) {
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
}
