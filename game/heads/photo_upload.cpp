/*
 * Brings a picture to the web service and then tells the game server, through HeadNetMgr, where it
 * was stored. UploadPhoto sends the bytes of a local file and keeps the player informed with a
 * wait screen and tips; KZPHeadImageMgr sends only the address of the host's picture and writes
 * failures of the service to the log. Both have the answer parsed by Read, and neither tells the
 * game server anything unless a file was named.
 */
#include "game/heads/photo_upload.h"

#include <algorithm>

#include "base/file.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/mini_game_lib.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/heads/head_net_mgr.h"
#include "game/text/tips.h"
#include "net/http/http_request.h"

std::string ImageLoaderMgr::GetFileNameByPath(std::string path) {
  // Both kinds of slash count: "C:\photos\Me.PNG" becomes "C:/photos/Me.PNG" and gives "Me.PNG".
  // The path is a copy, so the caller's stays as it was.
  std::replace(path.begin(), path.end(), '\\', '/');
  size_t slash = path.rfind('/');
  return slash == std::string::npos ? "" : path.substr(slash + 1);
}
std::string ImageLoaderMgr::GetImageMineByPath(std::string path) {
  std::transform(path.begin(), path.end(), path.begin(),
                 [](unsigned char c) { return static_cast<char>(std::tolower(c)); });
  size_t point = path.rfind('.');
  return "image/" + (point == std::string::npos ? "jpg" : path.substr(point + 1));
}

namespace {
// What the web service says of a picture: {"ret": 0, "data": {"file": "..."}}.
struct Stored {
  bool IsJson = false;
  int32_t Ret = 0;
  std::string File{};  // where it lies now
};
Stored Read(const std::string& response) {
  try {
    Ref<VqJsonData> json = VqJson::Deserialize(response);
    if (!json) return {};
    Ref<VqJsonData> data = json->GetJsonDataByKey("data");
    // Without "data" or "file" the answer still counts as JSON, only with an empty File. The
    // callers have to check for that on their own.
    return {true, json->GetIntDataByKey("ret"), data ? data->GetStringDataByKey("file").value_or("") : ""};
  } catch (const GameError&) {
    return {};  // of another kind than the service promises
  }
}
void LogAnswer(const std::string& response) { VqLogger::Error("upload_img response: {0}", response); }

// Keeps the caller's delegate until the answer comes. It is counted because UploadPhoto has
// returned by then and only the callback still holds it.
struct PhotoExchange : RefCounted {
  void OnAnswer(CSMsgResult result, const std::string& response) {
    if (result != CSMsgResult::NoError) return ShowTip(20080002, EnumName(result));
    Stored stored = Read(response);
    if (!stored.IsJson) {
      if (!response.empty()) LogAnswer(response);
      return ShowTip(20080003);
    }
    // From 1 upwards `ret` is a refusal, and its number goes into the tip.
    if (stored.Ret >= 1) return ShowTip(20080002, stored.Ret);
    // When no file is named, the answer is logged and the game server hears nothing; OnStored is
    // called either way.
    stored.File.empty() ? LogAnswer(response) : HeadNetMgr::Instance().SendUploadPhotoReq(stored.File);
    OnStored();
  }
  Delegate<void()> OnStored;
};
}  // namespace

void UploadPhoto(const std::string& path, Delegate<void()> onStored) {
  constexpr uint32_t kWaits = 1000008;  // for ten seconds at most
  if (path.empty()) return VqLogger::Error("pick image failed: path empty");
  WebField photo{"upload_img", "", ImageLoaderMgr::GetFileNameByPath(path),
                 ImageLoaderMgr::GetImageMineByPath(path)};
  try {
    // Read before the wait screen opens, so a file that can't be read leaves no screen to close.
    photo.Value = OpenedFile(path).ReadAll();
  } catch (const GameError& error) {
    VqLogger::Error("pick image[{0}] failed, error[{1}]", path, error.what());
    return ShowTip(20080004);
  }
  GameEvent::Get<ICommUI>().ShowWaitUI(kWaits);
  auto exchange = MakeRef<PhotoExchange>();
  exchange->OnStored = std::move(onStored);
  VqHttpRequest::Request(PlatformConfigMgr::Instance().UploadImageUrlPath(), {photo},
                         VqHttpRequest::CallBack::Fn(&HeadNetMgr::Instance(),
                                                     [exchange](CSMsgResult result, const std::string& response) {
                                                       // Comes before the result is looked at, so the
                                                       // screen closes after a failure too. It takes the
                                                       // same id it was opened with.
                                                       GameEvent::Get<ICommUI>().FinWaitUI(kWaits);
                                                       exchange->OnAnswer(result, response);
                                                     }),
                         0, true);
}

// --- The host's picture

void KZPHeadImageMgr::CheckAuthorizeInfo() {
  // Outside mini games AuthorizeUserInfoState keeps its false.
  if (!MiniGameLib::IsMiniGame()) return;
  MiniGameLib::Host().GetUserInfoSetting(
      Delegate<void(bool, bool)>::Fn(this, [this](bool, bool isAllowed) { AuthorizeUserInfoState = isAllowed; }));
}
// The single argument is the picture's address, which is the second argument of the other
// overload.
void KZPHeadImageMgr::WXImageUrlUpload(const std::string& url) {
  WXImageUrlUpload(PlatformConfigMgr::Instance().WXUploadImageUrlPath(), url);
}
void KZPHeadImageMgr::WXImageUrlUpload(const std::string& path, const std::string& url) {
  HttpRequestParam param;
  param.m_mapParam["img_url"] = url;
  // The parameters are appended as they are, so `path` has to bring what separates them, like the
  // closing "?" in the tests.
  VqHttpRequest::Request(path + param.ToString(),
                         VqHttpRequest::CallBack::Of<&KZPHeadImageMgr::ParseUploadUrlRespone>(this), 0, false);
}
void KZPHeadImageMgr::ParseUploadUrlRespone(CSMsgResult result, const std::string& response) {
  if (result != CSMsgResult::NoError) return;
  Stored stored = Read(response);
  if (!stored.IsJson || stored.Ret >= 1 || stored.File.empty()) {
    // An empty answer would leave nothing to read in the log, so a text takes its place.
    return LogAnswer(response.empty() ? G::R(20080003) : response);
  }
  HeadNetMgr::Instance().SetWXHeadReq(stored.File);
}
