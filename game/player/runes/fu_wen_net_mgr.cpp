/*
 * Turns what the player does with his runes into requests and the replies into events for the
 * windows. It keeps no state: slot messages go straight to FuWenDataMgr, which Init registers as
 * their receiver. Requests whose reply has nothing to show only name the reply's type, and the
 * others name a method that raises the event. The reroll alone looks at the result itself, because
 * a timeout needs a second question.
 */
#include "game/player/runes/fu_wen_net_mgr.h"

#include "core/log/b_logger.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuWenUI.h"
#include "game/event/game_event.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/rune.h"

// The receiver is the data manager, not this class, so this must run before the first slot message
// comes.
void FuWenNetMgr::Init() { RegCmdHandle<&FuWenDataMgr::NotifySlotData>(&FuWenData()); }

// --- slots

void FuWenNetMgr::FuWenInlayReq(Inlay inlay) {
  Request<net::CSFuWenInlayReq> request;
  request->ItemGID = inlay.ItemGID;
  // Slots are signed in the client and unsigned in the message.
  request->SlotID = static_cast<uint32_t>(inlay.SlotID);
  request.Send<&FuWenNetMgr::OnInlay>(this);
}
// The reply may come before the new slot data, so this event doesn't promise that GetSlotEntry has
// the new rune yet.
void FuWenNetMgr::OnInlay(const Ref<net::CSFuWenInlayRes>&) { GameEvent::Get<IFuWenUI>().OnFuWenInlaySucc(); }

void FuWenNetMgr::FuWenInlayOneKeyReq(std::span<const Inlay> inlays) {
  Request<net::CSFuWenInlayOneKeyReq> request;
  // Limited by both the input and the room in the message; what goes beyond is dropped without a
  // word.
  for (const Inlay& inlay : inlays.first(std::min(inlays.size(), static_cast<size_t>(request->InlayList.Max())))) {
    net::CSFuWenInlayEntry& entry = *request->InlayList[request->InlayCnt++];
    entry.ItemGID = inlay.ItemGID;
    entry.SlotID = static_cast<uint32_t>(inlay.SlotID);
  }
  // No event follows from this reply; windows hear of the result when the slot message arrives.
  request.Send<net::CSFuWenInlayOneKeyRes>();
}

void FuWenNetMgr::FuWenRemoveReq(int32_t slotId) {
  Request<net::CSRemoveFuWenReq> request;
  request->SlotID = static_cast<uint32_t>(slotId);
  request.Send<&FuWenNetMgr::OnRemove>(this);
}
void FuWenNetMgr::OnRemove(const Ref<net::CSRemoveFuWenRes>&) { GameEvent::Get<IFuWenUI>().OnFuWenUnloadSucc(); }

void FuWenNetMgr::FuWenResonanceActiveReq() {
  Request<net::CSFuWenResonanceActiveReq>().Send<net::CSFuWenResonanceActiveRes>();
}

// --- rerolls

void FuWenNetMgr::FuWenXiLianReq(uint8_t type, Inlay rune) {
  Request<net::CSFuWenXilianReq> request;
  request->XiLianType = type;
  request->ItemGID = rune.ItemGID;
  request->SlotID = static_cast<uint32_t>(rune.SlotID);
  // The rune is captured by value, since the reply comes after this method has returned.
  request.Send<net::CSFuWenXilianRes>(
      this, [this, rune](CSMsgResult result, const Ref<net::CSFuWenXilianRes>& reply) {
        if (HasSucceeded(result, reply)) {
          GameEvent::Get<IFuWenUI>().OnXiLianDataUpdate(static_cast<int32_t>(reply->NewFuWenID));
        } else if (result == CSMsgResult::MsgTimeOut && rune.ItemGID != 0) {
          FuWenXiLianDetialReq(CurPlayer()->roleid, rune.ItemGID);  // an answer that is late brings an offer, too
        }
      });
}

void FuWenNetMgr::FuWenXiLianReplaceReq(uint8_t type, Inlay rune) {
  Request<net::CSFuWenReplaceReq> request;
  // Names the rune in the same way as the reroll whose offer it accepts.
  request->XiLianType = type;
  request->ItemGID = rune.ItemGID;
  request->SlotID = static_cast<uint32_t>(rune.SlotID);
  request.Send<&FuWenNetMgr::OnXiLianReplace>(this);
}
void FuWenNetMgr::OnXiLianReplace(const Ref<net::CSFuWenReplaceRes>&) {
  GameEvent::Get<IFuWenUI>().OnXiLianReplaceUpdate();
}

void FuWenNetMgr::FuWenXiLianDetialReq(uint64_t roleId, uint32_t itemGid) {
  Request<net::CSItemDetailReq> request;
  // The caller names the owner; after a timeout that is the player himself.
  request->RoleID = roleId;
  request->ItemGID = itemGid;
  request.Send<&FuWenNetMgr::OnXiLianDetial>(this);
}
void FuWenNetMgr::OnXiLianDetial(const Ref<net::CSItemDetailRes>& reply) {
  GameEvent::Get<IFuWenUI>().OnXiLianDetialUpdate(reply->ItemDetail);
}

// --- runes in the bag

void FuWenNetMgr::FuWenComposeReq(std::span<const RunePortion> runes, net::ComposeFuWenType type) {
  Request<net::CSFuWenComposeReq> request;
  const auto most = static_cast<size_t>(request->ComposeList.Max());
  // Logs and goes on: of 70 portions the first 64 are still sent.
  if (runes.size() > most) BLogger::EditorFatal("FuWenComposeReq 数组超过最大值");
  request->ComposeFuWenType = static_cast<uint8_t>(type);
  for (const RunePortion& rune : runes.first(std::min(runes.size(), most))) {
    // The count before the step is the index, so it ends as the number of entries.
    net::CSFuWenComposeEntry& entry = *request->ComposeList[static_cast<size_t>(request->ComposeCnt++)];
    entry.ItemID = rune.FuWenID;
    entry.ItemCnt = rune.Count;
  }
  request.Send<&FuWenNetMgr::OnCompose>(this);
}
void FuWenNetMgr::OnCompose(const Ref<net::CSFuWenComposeRes>& reply) {
  // The rewards are shown first and only if there are some; the compose event follows either way,
  // so windows can refresh even after an empty result.
  if (reply->BootyList->AwardItemCnt > 0) GameEvent::Get<ICommUI>().ShowRewardsAtOnce(reply->BootyList);
  GameEvent::Get<IFuWenUI>().FuWenGemCompose();
}

void FuWenNetMgr::FuWenLockReq(uint32_t itemId) {
  Request<net::CSFuWenLockReq> request;
  // This is the id of the rune in its table, not of a stack as in the requests above.
  request->FuWenID = itemId;
  request.Send<net::CSFuWenLockRes>();
}
void FuWenNetMgr::FuWenUnLockReq(uint32_t itemId) {
  Request<net::CSFuWenUnLockReq> request;
  request->FuWenID = itemId;
  request.Send<net::CSFuWenUnLockRes>();
}
