// The client's log on its way to the makers, who want to know why a battle went another way when it was played
// again.
#pragma once

#include <string>

enum class CSMsgResult : int32_t;

struct LogSaveMgr {
  static inline std::string FullFileName;  // named by the program when it writes one
  static std::string FileName();
};

struct BattleBinMgr {
  // Nothing without a log and without the setting log_upload, an https address: a log names its player.
  static void UploadBattleBin();
  static void OnUploadCallback(CSMsgResult result, const std::string& response);
};
