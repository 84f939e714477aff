// Sends the client's log to the developers when a battle that is played again goes another way, so that they can
// find out why.
#pragma once

#include <string>

enum class CSMsgResult : int32_t;

struct LogSaveMgr {
  static inline std::string FullFileName;  // the log's path, set by the program when it writes one
  static std::string FileName();
};

struct BattleBinMgr {
  // Does nothing without a log, or without the setting log_upload, an https address: a log names its player.
  static void UploadBattleBin();
  static void OnUploadCallback(CSMsgResult result, const std::string& response);
};
