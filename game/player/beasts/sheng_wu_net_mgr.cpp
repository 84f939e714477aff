/*
 * Sends the player's requests about beasts and passes the server's notices on to ShengWuDataMgr.
 * Init has to run first, as it registers the three notice handlers; each of them stores its notice
 * and then raises OnUpdateShengWuData, so that listeners read the new state. Replies to requests
 * bring no data into the manager: they only announce success by an event, a window or a tip.
 */
#include "game/player/beasts/sheng_wu_net_mgr.h"

#include "core/service/upcalls.h"
#include "game/event/IShengWuUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/text/tips.h"
#include "proto/chain_gift.h"
#include "proto/sheng_wu.h"

namespace {
constexpr int32_t kDrawActivity = 151;  // the boxes that fill with each draw of beasts

// The numbers depend on the caller: old level, quality and beast after a level, but beast and old
// level after a refining.
void Celebrate(const std::vector<int32_t>& numbers) {
  Upcall<IUiUpcalls>().ShowWindow("ShengWuBreakSuccessUI", false, numbers);
}
}  // namespace

void ShengWuNetMgr::Init() {
  // Only notices are registered here; replies are tied to their request by Send.
  RegCmdHandle<&ShengWuNetMgr::OnBeasts>(this);
  RegCmdHandle<&ShengWuNetMgr::OnBoxes>(this);
  RegCmdHandle<&ShengWuNetMgr::OnBoxProgress>(this);
}

// After the logout the notice is ignored: the next player would inherit these beasts.
void ShengWuNetMgr::OnBeasts(const Ref<net::CSNotifyShengWuData>& notify) {
  if (!CurPlayer()) return;
  ShengWuDataMgr::Instance().UpdateShengWuData(notify);
  // This comes after the manager has the new stars, from which plants gain attributes, and before
  // the event, so that listeners find both up to date.
  CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
  GameEvent::Get<IShengWuUI>().OnUpdateShengWuData();
}
void ShengWuNetMgr::OnBoxes(const Ref<net::CSNotyfyBuyBoxProgressConfig>& notify) {
  // Logout clears this field, and a late notice would fill it again.
  if (!CurPlayer()) return;
  ShengWuDataMgr::Instance().DrawCardProgressCfg = notify;
  GameEvent::Get<IShengWuUI>().OnUpdateShengWuData();
}
void ShengWuNetMgr::OnBoxProgress(const Ref<net::CSNotyfyBuyBoxProgressData>& notify) {
  if (!CurPlayer()) return;
  // Boxes and progress arrive in separate notices, so either can be there without the other.
  ShengWuDataMgr::Instance().DrawCardProgressData = notify;
  GameEvent::Get<IShengWuUI>().OnUpdateShengWuData();
}

void ShengWuNetMgr::ShengWuUpLevelReq(int32_t shengWuId, int32_t oldLv, bool isBreak, int32_t quality) {
  Request<net::CSShengwuUpLevelReq> request;
  request->ShengwuID = shengWuId;
  // The values are copied, because the reply comes after this method has returned. The caller
  // gives the old level, since the beast may have changed by then.
  request.Send<net::CSShengwuUpLevelRes>(this, [=](const Ref<net::CSShengwuUpLevelRes>&) {
    GameEvent::Get<IShengWuUI>().OnShengWuUpLevelSucc();
    if (isBreak) Celebrate({oldLv, quality, shengWuId});
  });
}
void ShengWuNetMgr::ShengWuUpStarReq(int32_t shengWuId) {
  Request<net::CSShengwuUpStarLevelReq> request;
  request->ShengwuID = shengWuId;
  request.Send<&ShengWuNetMgr::OnUpStar>(this);
}
void ShengWuNetMgr::ShengWuSvrActiveReq(int32_t shengWuId) {
  Request<net::CSShengwuActiveReq> request;
  request->ShengwuID = shengWuId;
  // Nothing waits for this reply; a greeted beast shows only in the next notice.
  request.Send<net::CSShengwuActiveRes>();
}
void ShengWuNetMgr::ShengWuRefineReq(int32_t shengwuID, bool isFive, uint32_t itemID) {
  Request<net::CSShengWuSmeltReq> request;
  request->ShengWuID = shengwuID;
  request->IsFive = isFive;
  request->ItemID = itemID;
  // Here too the result comes only by a notice.
  request.Send<net::CSShengWuSmeltRes>();
}
void ShengWuNetMgr::ShengWuRefineTuPoReq(int32_t shengwuID, int32_t oldLv) {
  Request<net::CSShengWuSmeltTuPoReq> request;
  request->ShengWuID = shengwuID;
  request.Send<net::CSShengWuSmeltTuPoRes>(this, [=](const Ref<net::CSShengWuSmeltTuPoRes>&) {
    Celebrate({shengwuID, oldLv});
  });
}
void ShengWuNetMgr::ShengWuRefineTotalLevelReq(int32_t level) {
  Request<net::CSShengWuSmeltTotalLevelReq> request;
  request->Level = static_cast<uint32_t>(level);
  request.Send<&ShengWuNetMgr::OnResonance>(this);
}
void ShengWuNetMgr::ShengWuGetJifenRewardReq() {
  Request<net::CSBuyBoxProgressArardReq> request;
  // The request is a general one for activities, and this picks the draws of beasts.
  request->ActivityType = kDrawActivity;
  request.Claim<net::CSBuyBoxProgressArardRes>();
}

void ShengWuNetMgr::OnUpStar(const Ref<net::CSShengwuUpStarLevelRes>&) {
  GameEvent::Get<IShengWuUI>().OnShengWuUpStarSucc();
}
// The reply itself isn't read: the new resonance level reaches the manager in SmeltActiveTotalLv
// of a beast notice.
void ShengWuNetMgr::OnResonance(const Ref<net::CSShengWuSmeltTotalLevelRes>&) { ShowDone(21210129); }
