#include "game/net/qex_util.h"

#include <algorithm>
#include <filesystem>

#include "base/text.h"
#include "core/log/vq_logger.h"
#include "core/package/qex_platform.h"
#include "core/resources/vq_resources.h"
#include "core/service/upcalls.h"
#include "core/settings/settings.h"
#include "engine/scene/node.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/game_client.h"
#include "game/net/proto_util.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/command.h"
#include "proto/login.h"

static constexpr uint16_t kGmReq = 2012;

bool QexUtil::ReportError(CSMsgResult result, bool isMissing, std::string_view type, std::string_view fullType) {
  auto report = [&](std::string_view line) {
    ShowTip(Format("{0}{1}", TextConfigMgr::GetText(20010138), type));
    VqLogger::Error(line, fullType);
  };
  if (isMissing) report("package {0} null!");
  if (result != CSMsgResult::NoError) report("package {0} error!");
  return isMissing || result != CSMsgResult::NoError;
}

void QexUtil::ExcuteGM(const std::string& strGM) {
  VqLogger::Error("input : {0}", strGM);
  if (strGM.empty()) return;
  if (strGM[0] == '$') return Upcall<IGmUpcalls>().HandleClientGM(strGM.substr(1));
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(kGmReq);
  req->Body->GMReq->input = strGM;
  GameClient::Instance().SendCSMsg(req);
}

// A part that all addresses of the company's own file server have in common; empty: there is no such server.
static std::string FileServer() { return Settings::Has("file_server") ? Settings::Get("file_server") : ""; }

// Only on systems with drive letters does "share" in a name mean a shared folder: others install into /usr/share.
bool QexUtil::IsSharedFolder(const std::string& folder) {
  char drive = folder.empty() ? '\0' : ToLower(folder.substr(0, 1))[0];
  bool isNetworkDrive = drive >= 'm' && drive <= 'z';
  bool hasDrives = folder.starts_with("\\\\") || (folder.size() > 1 && folder[1] == ':');
  const std::string server = FileServer();
  bool isFileServer = !server.empty() && folder.find(server) != folder.npos;
  return isNetworkDrive || isFileServer || (hasDrives && folder.find("share") != folder.npos);
}

bool QexUtil::CheckValidClient() {
  if (!QexPlatform::IsPcOrEditorPlatform() || QexPlatform::IsEditorPlatform()) return true;
  std::error_code gone;  // so may be the folder where he has started the game
  if (!IsSharedFolder(std::filesystem::current_path(gone).string())) return true;
  const std::string server = FileServer();
  auto question = MakeQuestion(Format("请不要直接打开{0}共享文件服务器上的客户端，请复制到本地磁盘后再打开。",
                                      server.substr(server.rfind('.') + 1)),
                               "Dadi");
  question->BtnAction.fill(Delegate<void()>::Plain<&QexPlatform::QuitGame>());
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(question);
  return false;
}

void QexUtil::SafeDestroyChildren(Node* parent) {
  if (!parent) return;
  const std::vector<Handle<Node>> children(parent->Children().begin(), parent->Children().end());
  for (size_t i = children.size(); i-- > 0;) SafeDestroy(children[i].Get());
}

void QexUtil::SafeDestroy(Node* node, bool bDetach) {
  if (node && bDetach) node->SetParent(nullptr);
  VqResources::DestroyObject(node);
}

void QexUtil::SetLayer(Node* node, int32_t layer, int32_t childLayer) {
  if (!node) return;
  node->Visit([&](Node& each) {
    each.Layer = &each == node || childLayer == 0 ? layer : childLayer;
    return true;
  });
}

void QexUtil::SetGoActive(Node* node, bool active) {
  if (node && node->ActiveSelf() != active) node->SetActive(active);
}

float QexUtil::CalculateProgressBarValue(int32_t value, std::span<const int32_t> args) {
  float progress = 0;
  float parts = static_cast<float>(args.size()) - 1;
  for (size_t i = 0; i + 1 < args.size(); ++i) {
    float along = static_cast<float>(value - args[i]) / static_cast<float>(args[i + 1] - args[i]);
    progress = std::max(progress, static_cast<float>(i) / parts + 1 / parts * along);
  }
  return progress;
}
