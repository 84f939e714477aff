// Photos of players on their way to the game: first to the web service, then the game server hears where they lie.
#pragma once

#include <string>

#include "base/delegate.h"
#include "core/singleton/logic_sys.h"

enum class CSMsgResult : int32_t;

struct ImageLoaderMgr {
  static std::string GetFileNameByPath(std::string path);   // empty for a path without folders
  static std::string GetImageMineByPath(std::string path);  // "image/png"
};

// `onStored`: the service has answered that all went well.
void UploadPhoto(const std::string& path, Delegate<void()> onStored);

// In mini games the host app knows the player's picture, if he allows it.
class KZPHeadImageMgr : public BaseLogicSys<KZPHeadImageMgr> {
 public:
  void CheckAuthorizeInfo();  // when the main screen opens
  // Tells the web service where the host's picture lies, and the game server what became of it.
  void WXImageUrlUpload(const std::string& path, const std::string& url);
  void WXImageUrlUpload(const std::string& url);

  bool AuthorizeUserInfoState = false;  // what the host said last

 private:
  void ParseUploadUrlRespone(CSMsgResult result, const std::string& response);
};
