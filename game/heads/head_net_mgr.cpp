/*
 * Carries what the player wants of his looks to the server, and passes what comes back on to
 * HeadDataMgr or to a tip. The class keeps no state: ids go into the packet unchecked, and the
 * only handlers that hand data on are those for CSGetHeadInfoRes and CSTitleDataNotify. Init has
 * to run before these can be heard. Most other requests name their reply, or the handler for it,
 * in the call to Send.
 */
#include "game/heads/head_net_mgr.h"

#include "core/package/mini_game_lib.h"
#include "core/service/vq_platform.h"
#include "game/heads/head_data_mgr.h"
#include "game/net/owed_answers.h"
#include "game/player/current_player.h"
#include "game/text/tips.h"
#include "proto/title.h"

void HeadNetMgr::Init() {
  RegCmdHandle<&HeadNetMgr::HandHeadInfoRes>(this);
  RegCmdHandle<&HeadNetMgr::HandSetHeadRes>(this);
  RegCmdHandle<&HeadNetMgr::NotifyPlayerLingChiData>(this);
}

// Photos may not be worn any more: whoever still has one as his head gets a common one.
void HeadNetMgr::HandHeadInfoRes(const Ref<net::CSGetHeadInfoRes>& reply) {
  constexpr uint32_t kCommonHead = 1001;
  HeadDataMgr& heads = HeadDataMgr::Instance();
  // The two methods below differ by one letter in their names: UpdataPlayerHeadInfo takes the
  // reply where photos exist, UpdatePlayerHeadInfo takes it elsewhere.
  bool hasPhotos = MiniGameLib::IsMiniGame() && !VqPlatform::IsInstantGame();
  hasPhotos ? heads.UpdataPlayerHeadInfo(reply) : heads.UpdatePlayerHeadInfo(reply);
  // Asked only after the update, so that it is the head this very reply tells of.
  auto worn = heads.GetCurUseHeadParamByType(HeadUIType::Head_IconPage);
  if (!worn || !worn->m_isCustom) return;
  // The gid is 0 since a common head is no photo, and without a player the sex falls back to 1.
  // The answer reaches HandSetHeadRes, as it does for a head he has picked himself.
  SendSetHeadReq(kCommonHead, CurPlayer() ? static_cast<uint8_t>(CurPlayer()->BodyType) : 1, 0);
}
void HeadNetMgr::NotifyPlayerLingChiData(const Ref<net::CSTitleDataNotify>& notify) {
  HeadDataMgr::Instance().UpdataPlayerTitleInfo(notify);
}

// The replies to these two go to the handlers that Init registers.
void HeadNetMgr::SendHeadInfoReq() { AskUntilAnswered<net::CSGetHeadInfoRes>(Request<net::CSGetHeadInfoReq>()); }
void HeadNetMgr::SendSetHeadReq(uint32_t id, uint8_t sex, uint64_t gid) {
  Request<net::CSSetHeadReq> request;
  request->HeadID = id;
  request->Sex = sex;
  request->GID = gid;
  request.Send();
}

void HeadNetMgr::SendSetHeadFrameReq(uint32_t id) {
  Request<net::CSSetHeadFrameReq> request;
  request->HeadFrameID = id;
  // The template argument binds the reply to a handler here, so Init need not register it.
  request.Send<&HeadNetMgr::OnSetFrame>(this);
}
void HeadNetMgr::SetChatFrameReq(uint32_t id) {
  Request<net::CSSetChatFrameReq> request;
  request->ChatFrameID = id;
  request.Send<&HeadNetMgr::OnSetBubble>(this);
}
void HeadNetMgr::TitleWearReq(uint32_t id) {
  Request<net::CSTitleWearReq> request;
  request->TitleID = id;
  // Only the type of the reply is named, without a handler, so this class shows no message when it
  // comes.
  request.Send<net::CSTitleWearRes>();
}
void HeadNetMgr::TitleUnwearReq(uint32_t TitleID) {
  Request<net::CSTitleUnwearReq> request;
  request->TitleID = TitleID;
  request.Send<net::CSTitleUnwearRes>();
}

void HeadNetMgr::SendUnlockHeadReq(uint32_t id, uint8_t sex) {
  Request<net::CSUnlockHeadReq> request;
  request->HeadID = id;
  request->Sex = sex;
  request.Send<net::CSUnlockHeadRes>();
}
void HeadNetMgr::SendUnlockHeadFrameReq(uint32_t id) {
  Request<net::CSUnlockHeadFrameReq> request;
  request->HeadFrameID = id;
  request.Send<net::CSUnlockHeadFrameRes>();
}
void HeadNetMgr::UnlockChatFrameReq(uint32_t id) {
  Request<net::CSUnlockChatFrameReq> request;
  request->ChatFrameID = id;
  request.Send<net::CSUnlockChatFrameRes>();
}
void HeadNetMgr::TitleUnlockReq(uint32_t id) {
  Request<net::CSTitleUnlockReq> request;
  request->TitleID = id;
  request.Send<net::CSTitleUnlockRes>();
}
void HeadNetMgr::SendUnlockAllHeadReq() {
  Request<net::CSOneClickUnlockAllHeadReq>().Send<&HeadNetMgr::OnUnlockAll>(this);
}

void HeadNetMgr::SendUploadPhotoReq(const std::string& url) {
  Request<net::CSUploadPhotoReq> request;
  request->URL = url;
  request.Send<&HeadNetMgr::OnUploadPhoto>(this);
}
void HeadNetMgr::SetWXHeadReq(const std::string& path) {
  Request<net::CSSetKZPHeadReq> request;
  request->URL = path;
  request.Send<net::CSSetKZPHeadRes>();
}

// None of these five handlers reads its reply or changes data; the arrival alone brings the
// message.
void HeadNetMgr::HandSetHeadRes(const Ref<net::CSSetHeadRes>&) { ShowDone(20080016); }
void HeadNetMgr::OnSetFrame(const Ref<net::CSSetHeadFrameRes>&) { ShowDone(20080016); }
void HeadNetMgr::OnSetBubble(const Ref<net::CSSetChatFrameRes>&) { ShowDone(20080016); }
void HeadNetMgr::OnUnlockAll(const Ref<net::CSOneClickUnlockAllHeadRes>&) { ShowDone(21001018); }
void HeadNetMgr::OnUploadPhoto(const Ref<net::CSUploadPhotoRes>&) { ShowDone(20080005); }
