// What the player asks of the server for his heads, frames, bubbles and titles. They change only by what the
// server tells then (IRoleStyleSettingUI_Event::UpdateHeadInfo).
#pragma once

#include <string>

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGetHeadInfoRes;
struct CSOneClickUnlockAllHeadRes;
struct CSSetChatFrameRes;
struct CSSetHeadFrameRes;
struct CSSetHeadRes;
struct CSTitleDataNotify;
struct CSUploadPhotoRes;
}  // namespace net

class HeadNetMgr : public DataCenterModule<HeadNetMgr> {
 public:
  void Init() override;

  void SendHeadInfoReq();
  // What he wears, from now on.
  void SendSetHeadReq(uint32_t id, uint8_t sex, uint64_t gid);  // `gid`: of a photo, else 0
  void SendSetHeadFrameReq(uint32_t id);
  void SetChatFrameReq(uint32_t id);
  void TitleWearReq(uint32_t id);
  void TitleUnwearReq(uint32_t TitleID);
  // What he gets, and pays for.
  void SendUnlockHeadReq(uint32_t id, uint8_t sex);
  void SendUnlockHeadFrameReq(uint32_t id);
  void UnlockChatFrameReq(uint32_t id);
  void TitleUnlockReq(uint32_t id);
  void SendUnlockAllHeadReq();
  // Photos that lie on the web service already.
  void SendUploadPhotoReq(const std::string& url);
  void SetWXHeadReq(const std::string& path);

 private:
  void HandHeadInfoRes(const Ref<net::CSGetHeadInfoRes>& reply);
  void NotifyPlayerLingChiData(const Ref<net::CSTitleDataNotify>& notify);
  void HandSetHeadRes(const Ref<net::CSSetHeadRes>& reply);
  void OnSetFrame(const Ref<net::CSSetHeadFrameRes>& reply);
  void OnSetBubble(const Ref<net::CSSetChatFrameRes>& reply);
  void OnUnlockAll(const Ref<net::CSOneClickUnlockAllHeadRes>& reply);
  void OnUploadPhoto(const Ref<net::CSUploadPhotoRes>& reply);
};
