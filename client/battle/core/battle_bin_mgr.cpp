/*
 * Posts the log file as a form field to the address in the settings, and shows a tip if the
 * request ends with an error. The whole file is read before the request is made, so one that can't
 * be read leads to a line in the log and nothing is sent.
 */
#include "client/battle/core/battle_bin_mgr.h"

#include "base/file.h"
#include "core/log/vq_logger.h"
#include "core/settings/settings.h"
#include "game/text/tips.h"
#include "net/http/http_request.h"

// Without a slash rfind gives npos, and npos + 1 is 0, so the whole name is kept; "/tmp/a.log"
// gives "a.log".
std::string LogSaveMgr::FileName() { return FullFileName.substr(FullFileName.rfind('/') + 1); }

void BattleBinMgr::UploadBattleBin() {
  constexpr char kSetting[] = "log_upload", kPath[] = "/battle_php/upload_file.php";
  const std::string address = Settings::Has(kSetting) ? Settings::Get(kSetting) : "";
  if (LogSaveMgr::FullFileName.empty() || !address.starts_with("https://")) return;
  WebField log{"upload_file", "", LogSaveMgr::FileName(), "text/plain"};
  try {
    log.Value = OpenedFile(LogSaveMgr::FullFileName).ReadAll();
  } catch (const GameError& error) {
    return VqLogger::Error("{0}", error.what());
  }
  VqLogger::Warning("start upload client log file");
  VqHttpRequest::Request(address + kPath, {log}, VqHttpRequest::CallBack::Plain<&OnUploadCallback>(), 0, true);
}

void BattleBinMgr::OnUploadCallback(CSMsgResult result, const std::string& response) {
  VqLogger::Warning("upload_file response is {0}", response);
  if (result != CSMsgResult::NoError) ShowTip(Format("upload client log failed: {0}", result));
}
