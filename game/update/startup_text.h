// What the start-up says before any bundle can be read: the table StartupTextConfig comes with the program.
#pragma once

#include "base/dict.h"
#include "base/format.h"
#include "config/rows/text.h"
#include "core/singleton/singleton.h"

struct StartupTextDefine {
  enum Id : uint32_t {
    ID_STARTUP_CHECK_UPDATE_JSON_ERROR = 1001,
    ID_STARTUP_CHECK_UPDATE_WWW_ERROR = 1003,
    ID_STARTUP_GAME_ETNERING,
    ID_STARTUP_UPDATE_ASSET_DOWNLOAD_FAILED,
    ID_STARTUP_UPDATE_ASSET_INSTALL_PROGRESS,
    ID_STARTUP_UPDATE_ASSET_SUCCESS,
    ID_STARTUP_UPDATE_CRC_CHECK_FAILED,
    ID_STARTUP_UPDATE_WRITE_FAILED,
    ID_STARTUP_UPDATE_EXTRACT_DOWNFILE_FAILED,
    ID_STARTUP_UPDATE_READ_LOCAL_FAILED,
    ID_STARTUP_UPDATE_READ_LOCAL_FAILED_NO_ERRORCODE,
    ID_STARTUP_ASSETVER_INIT_FAILED,
    ID_STARTUP_ASSET_UPDATE,
    ID_STARTUP_ASSET_UPDATE_FAILED,
    ID_STARTUP_UPDATE_NEED_RESTART,
    ID_STARTUP_ASSET_UPDATE_INFO,
    ID_STARTUP_VERSION_INFO,
    ID_STARTUP_CHECK_UPDATE,
    ID_STARTUP_CHECK_UPDATE_CONTENT,
    ID_STARTUP_CHECK_UPDATE_CONTENT_FAILED,
    ID_STARTUP_CHECK_UPDATE_JSON_DETAIL,
    ID_STARTUP_ENTER_GAME_FAILED = 1029,
    ID_STARTUP_FIND_SDCARD_FAILD,
    ID_STARTUP_PREPARE_FAILED = 1032,
    ID_STARTUP_TXT_DOWNINFO,
    ID_STARTUP_CHECK_VERSION_FAILED,
    ID_STARTUP_DECOMPRESS_FAILED,
    ID_STARTUP_CHECKCRC_FAILED,
    ID_HELP = 1047,  // the layout names the others
    ID_STARTUP_NEW_PROGRAM,
    ID_STARTUP_PREFS_LOCKED,
    ID_STARTUP_AWAIT_OTHER
  };
};

class StartupTextConfigMgr : public BSingleton<StartupTextConfigMgr> {
 public:
  StartupTextConfigMgr();
  // Empty when there is no such text.
  static std::string GetText(uint32_t textId);
  // Empty as well when the text takes another number of arguments.
  template <class... A>
  requires(sizeof...(A) > 0) static std::string GetText(uint32_t textId, const A&... arguments) {
    const FormatArg list[] = {FormatArg(arguments)...};
    return Instance().Fill(textId, list);
  }

 private:
  std::string Fill(uint32_t textId, std::span<const FormatArg> arguments) const;
  Dict<uint32_t, Ptr<const ResDef::SkripTextConfig>> m_TextConfigs;
};
