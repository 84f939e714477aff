/*
 * Sends the player's requests about equipment, stones and gems, and turns the answers into sounds,
 * tips, windows and events. Each request is filled and sent with its handler in one method; the
 * handlers don't change the items, whose new state is read from EquipData. Handlers that must also
 * act on a failure take the result as well and ask HasSucceeded. Two things are remembered between
 * calls: m_isSettingStone holds back a second stone while one is under way, and m_awakened keeps
 * an answer until OnEquipChange can tell how the try ended.
 */
#include "game/player/items/equip_net_mgr.h"

#include "core/log/b_logger.h"
#include "core/service/upcalls.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IEquipUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/text/tips.h"
#include "proto/equip.h"
#include "proto/gem.h"
#include "proto/item_use.h"

namespace {
void PlaySound(int32_t id) { Upcall<IUiUpcalls>().PlaySound(id); }
constexpr int32_t kWearSound = 215;
constexpr int32_t kInlaySound = 216;
constexpr int32_t kUpgradeSound = 1001;

constexpr int32_t kInlaid = 20400005, kStillSetting = 21007025;

void TellOutcome(bool hasStar) {
  constexpr int32_t kMoreStars = 20720006, kNoStar = 20720018;
  ShowOutcome(hasStar, hasStar ? kMoreStars : kNoStar);
}

// Looks among the worn pieces alone, so a piece in the bag gives null, just as a missing player
// does.
Ref<ItemInfo> WornPiece(uint32_t gid) {
  return CurPlayer() ? CurPlayer()->EquipData->GetItemInfoByGid(gid) : nullptr;
}
void ShowRewards(const Ref<net::CSBootyAwardList>& rewards) { GameEvent::Get<ICommUI>().ShowGetRewardUI(rewards); }

// Copies what fits and returns how many that was, so the count sent always matches the filled
// places. With room for 50 and 60 values given, the excess is reported and the first 50 go out.
template <class T>
int32_t Fill(ProtoBase::Counted<T>& places, std::span<const T> values, std::string_view name) {
  auto most = static_cast<size_t>(places.Max());
  if (values.size() > most) BLogger::EditorFatal("{0} 数组超过最大值", name);
  size_t count = std::min(values.size(), most);
  for (size_t i = 0; i < count; ++i) places[i] = values[i];
  return static_cast<int32_t>(count);
}

// Names a gem and its place in a request.
template <class T>
void Fill(Request<T>& request, uint32_t itemId, int32_t page, int32_t part, int32_t order) {
  // Serves any request that has these four fields. The casts would turn a negative page, part or
  // order into a huge number, so callers must pass none.
  request->ItemID = itemId;
  request->Page = static_cast<uint32_t>(page);
  request->Part = static_cast<uint32_t>(part);
  request->OrderID = static_cast<uint32_t>(order);
}
}  // namespace

EquipNetMgr::EquipNetMgr() {
  // The wake-up needs this event: its answer can arrive before the changed piece does.
  GameEvent::AddListener<&EquipNetMgr::OnEquipChange>(IActorLogicEvent_Event::OnMainPlayerEquipChange, this);
}

void EquipNetMgr::EquipItemAllRedReq() {
  AskUntilAnswered<net::CSEquipItemAllReadRes>(Request<net::CSEquipItemAllReadReq>());
}

// --- gear

void EquipNetMgr::WearEquipReq(uint32_t gid) {
  Request<net::CSWearEquipReq> request;
  request->ItemGID = gid;
  request.Send<net::CSWearEquipRes>(this, [](const auto&) {
    PlaySound(kWearSound);
    GameEvent::Get<IEquipUI>().CloseEquipProTipUI();
  });
}

void EquipNetMgr::OneKeyWearReq() {
  Request<net::CSOneClickWearEquipReq> request;
  request.Send<net::CSOneClickWearEquipRes>(this, [](const auto&) { PlaySound(kWearSound); });
}

void EquipNetMgr::RequestLevelUp(uint32_t gid, bool isTen) {
  Request<net::CSUpEquipLevelReq> request;
  request->ItemGID = gid;
  request->IsTen = isTen;
  // Takes the result too, so that the UI hears of a failure as well, with a GID of 0. The reply is
  // read only once success is certain.
  request.Send<net::CSUpEquipLevelRes>(this, [](CSMsgResult result, const Ref<net::CSUpEquipLevelRes>& reply) {
    bool isDone = HasSucceeded(result, reply);
    GameEvent::Get<IEquipUI>().OnEquipLevelUpResult(isDone ? reply->ItemGID : 0, isDone);
  });
}

void EquipNetMgr::EquipReforgeReq(uint32_t gid) {
  Request<net::CSEquipReforgeReq> request;
  request->ItemGID = gid;
  request.Send<net::CSEquipReforgeRes>(this,
                                       [](const auto&) { GameEvent::Get<IEquipUI>().OnEquipReforgeSuccess(); });
}

// The piece itself comes before the reply or after it. A try that brings no star adds to its wishes.
void EquipNetMgr::EquipWakeUpReq(uint32_t gid, bool isAuto, uint32_t useItemId) {
  Request<net::CSEquipUpStarLvReq> request;
  request->ItemGID = gid;
  request->IsAuto = isAuto;
  request->UseItemID = useItemId;
  // The wishes are noted before sending, as the handler compares them with the later value to see
  // whether the piece has already been updated.
  const Ref<ItemInfo> asked = WornPiece(gid);
  const uint32_t wishes = asked ? asked->EquipWishVal() : 0;
  request.Send<net::CSEquipUpStarLvRes>(this, [=, this](const Ref<net::CSEquipUpStarLvRes>& reply) {
    const Ref<ItemInfo> piece = WornPiece(reply->ItemGID);
    // Suppose the old star level is 3 and the wishes were 10. A piece at level 4 means success;
    // level 3 with 15 wishes means that the update came without a star; level 3 with 10 wishes
    // means that it is still to come. A piece that isn't worn counts as level 1 here.
    if ((piece ? piece->EquipStarLv() : 1) > reply->OldStarLv) return TellOutcome(true);
    if (!piece) return;
    if (piece->EquipWishVal() != wishes) return TellOutcome(false);
    // Keeps the answer for OnEquipChange; a later one takes the place of one still waiting.
    m_awakened = reply;
  });
}
void EquipNetMgr::OnEquipChange() {
  // Taking the answer out first makes sure that the outcome is told once at most. The first change
  // after the answer ends the wait, even if the piece is no longer worn, and without a waiting
  // answer nothing happens.
  const Ref<net::CSEquipUpStarLvRes> reply = std::exchange(m_awakened, nullptr);
  const Ref<ItemInfo> piece = reply ? WornPiece(reply->ItemGID) : nullptr;
  if (piece) TellOutcome(piece->EquipStarLv() > reply->OldStarLv);
}

void EquipNetMgr::EquipXiLianReq(uint32_t gid) {
  Request<net::CSEquipXilianReq> request;
  request->ItemGID = gid;
  request.Send<net::CSEquipXilianRes>(
      this, [](const auto& reply) { GameEvent::Get<IEquipUI>().ShowXiLianUI(reply->ItemGID); });
}

void EquipNetMgr::EquipDealXiLianReq(uint32_t gid, bool agree) {
  Request<net::CSDealXilianResultReq> request;
  request->ItemGID = gid;
  request->Agree = agree;
  // Runs the same way for accepting and for refusing: both end with the sound and the closed
  // window.
  request.Send<net::CSDealXilianResultRes>(this, [](const auto&) {
    PlaySound(kUpgradeSound);
    GameEvent::Get<IEquipUI>().CloseXiLianUI();
  });
}

// --- composing and breaking down

void EquipNetMgr::ItemAutoComposeReq(std::span<const int32_t> itemIds) {
  Request<net::CSItemAutoComposeReq> request;
  // The count comes from Fill and not from the length of the input, which may be greater than what
  // the message can hold.
  request->ItemCnt = Fill(request->ItemIDList, itemIds, "ItemIDList");
  request.Send<net::CSItemAutoComposeRes>(this, [](const auto& reply) {
    GameEvent::Get<IEquipUI>().GemCompose();
    ShowRewards(reply->BootyList);
  });
}

void EquipNetMgr::EquipDecomposeReq(std::span<const uint32_t> gids) {
  Request<net::CSEquipDecomposeReq> request;
  request->EquipCnt = Fill(request->EquipList, gids, "EquipList");
  request.Send<net::CSEquipDecomposeRes>(this, [](const auto& reply) {
    ShowRewards(reply->BootyList);
    GameEvent::Get<IEquipUI>().OnEquipDecomposeSuccess();
  });
}

void EquipNetMgr::ItemDecomposeReq(int32_t count, uint32_t gid) {
  Request<net::CSItemDecomposeReq> request;
  // This message has a signed field for the GID, which is unsigned elsewhere; the cast keeps its
  // bits.
  request->ItemGID = static_cast<int32_t>(gid);
  request->StackCnt = count;
  request.Send<net::CSItemDecomposeRes>(this, [](const auto& reply) {
    GameEvent::Get<IEquipUI>().OnEquipDecomposeSuccess();
    ShowRewards(reply->BootyList);
  });
}

// --- stones

// The stone is set even if the answer is lost with the line: then it can't be chosen again.
void EquipNetMgr::GemSettingReq(uint32_t gid, uint32_t hole, uint32_t stoneGid) {
  // While an answer is outstanding, a further call sends nothing and only shows the tip.
  if (m_isSettingStone) return ShowTip(kStillSetting);
  Request<net::CSEquipInlayReq> request;
  request->ItemGID = gid;
  request->StoneGID = stoneGid;
  request->HoleID = static_cast<uint8_t>(hole);
  // Set before sending, so that the handler can't clear it first and leave it set for good.
  m_isSettingStone = true;
  request.Send<net::CSEquipInlayRes>(this, [this](CSMsgResult result, const Ref<net::CSEquipInlayRes>& reply) {
    // Cleared whatever the result is, or no stone could be set after a failure.
    m_isSettingStone = false;
    const bool isSet = HasSucceeded(result, reply);
    // A time-out closes the window but shows no tip, since success isn't known. Other failures
    // leave it open for another try.
    if (isSet || result == CSMsgResult::MsgTimeOut) Upcall<IUiUpcalls>().CloseWindow("EquipSelectSettingGemUI");
    if (isSet) ShowDone(kInlaid);
  });
}

// Sends a request in spite of its name. It passes no handler, so nothing is shown from here when
// the stone is out.
void EquipNetMgr::GemRmvRes(uint32_t gid, uint32_t hole) {
  Request<net::CSEquipRemoveStoneReq> request;
  request->ItemGID = gid;
  request->EquipHoleID = static_cast<uint8_t>(hole);
  request.Send<net::CSEquipRemoveStoneRes>();
}

void EquipNetMgr::GemUpLevelReq(uint32_t gid, uint32_t hole) {
  Request<net::CSEquipStoneComposeReq> request;
  request->ItemGID = gid;
  request->EquipHoleID = static_cast<uint8_t>(hole);
  // Raises the equipment event itself, which also reaches OnEquipChange above.
  request.Send<net::CSEquipStoneComposeRes>(
      this, [](const auto&) { GameEvent::Get<IActorLogicEvent>().OnMainPlayerEquipChange(); });
}

// --- gems

void EquipNetMgr::GemInlayReq(int32_t itemId, int32_t page, int32_t part, int32_t order) {
  Request<net::CSGemInlayReq> request;
  Fill(request, static_cast<uint32_t>(itemId), page, part, order);
  request.Send<net::CSGemInlayRes>(this, [](const auto&) {
    PlaySound(kInlaySound);
    GameEvent::Get<IEquipUI>().GemInlay();
  });
}

void EquipNetMgr::GemRollReq(uint32_t itemId, int32_t page, int32_t part, int32_t order,
                             Delegate<void(CSMsgResult)> onAnswer) {
  Request<net::CSGemRollReq> request;
  Fill(request, itemId, page, part, order);
  // The caller hears the result first and on failure too, while the event goes out on success
  // alone. The delegate is captured by value because the answer comes after this method has
  // returned.
  auto hear = [onAnswer](CSMsgResult result, const Ref<net::CSGemRollRes>& reply) {
    onAnswer(result);
    if (!HasSucceeded(result, reply)) return;
    GameEvent::Get<IEquipUI>().GemRoll(reply);
  };
  request.Send<net::CSGemRollRes>(this, hear);
}

// Serves for locking and unlocking alike. The event doesn't say which it was, so listeners have to
// look at the gem.
void EquipNetMgr::GemLockReq(bool lock, uint32_t itemId, int32_t page, int32_t part, int32_t order) {
  Request<net::CSGemLockReq> request;
  Fill(request, itemId, page, part, order);
  request->IsLock = lock;
  request.Send<net::CSGemLockRes>(this, [](const auto&) { GameEvent::Get<IEquipUI>().GemLock(); });
}
