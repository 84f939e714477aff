/*
 * Sends requests to use an item or to learn what a chest holds, and turns most answers into UI
 * events. ItemUseMgr is the owner under which the replies are heard, and it keeps the known
 * contents by booty id until logout. InGame_game_item_use adds it as a module.
 */
#include "game/item_use/item_use.h"

#include "base/dict.h"
#include "core/singleton/game_parts.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/player/features.h"
#include "game/player/items/item_info.h"
#include "proto/item_use.h"
#include "proto/plant_box.h"

namespace {
class ItemUseMgr : public DataCenterModule<ItemUseMgr> {
 public:
  void OnRoleLogout() override { Contents.Clear(); }

  void OnUsed(const Ref<net::CSItemUseRes>& reply) {
    // Listeners hear of the success before the rewards are shown, an order the tests hold fast.
    GameEvent::Get<IShopUI>().UseItemSuccessRes();
    GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
  }
  void OnContents(const Ref<net::CSGetBootyCfgRes>& reply) {
    // The id is taken from the first row, so an answer without rows can't be kept. It is still
    // passed on to those who listen.
    if (reply->BootyCfgCnt != 0) Contents[reply->BootyConfigList[0]->BootyID] = reply;
    GameEvent::Get<ICommUI>().GetBootyCfgInfo(reply);
  }

  Dict<uint32_t, Ref<net::CSGetBootyCfgRes>> Contents;  // by booty id
};
ItemUseMgr& Mgr() { return ItemUseMgr::Instance(); }
}  // namespace

bool ItemUse::Use(const ItemInfo& item, uint32_t count, std::span<const int32_t> picks) {
  Request<net::CSItemUseReq> request;
  // Param has a fixed size, so the count is checked before anything is written.
  if (picks.size() > static_cast<size_t>(request->Param.Max())) return false;
  request->ItemGID = item.ItemGID();
  request->ItemID = item.ItemID();
  request->ItemNum = count;
  // Counts single numbers, not pairs: {3001, 2, 3002, 1} gives 4.
  request->ParamCnt = static_cast<uint32_t>(picks.size());
  for (size_t i = 0; i < picks.size(); ++i) request->Param[i] = picks[i];
  request.Send<&ItemUseMgr::OnUsed>(&Mgr());
  return true;
}

void ItemUse::AskContents(uint32_t bootyId) {
  Request<net::CSGetBootyCfgReq> request;
  request->BootyID = bootyId;
  // A page with many prizes may be filled several times before the first answer is there.
  if (OwedAnswers::Instance().IsOnItsWay(request.Packet())) return;
  // Known contents don't hold back a new request; only one still under way does.
  WaitUntilAnswered<net::CSGetBootyCfgRes>(request, &Mgr(), [](const auto& reply) { Mgr().OnContents(reply); });
}
Ref<net::CSGetBootyCfgRes> ItemUse::KnownContents(uint32_t bootyId) { return Mgr().Contents.Get(bootyId); }

void ItemUse::AskOdds(uint32_t bootyId, HearOdds hear) {
  Request<net::CSQueryBootyRatioReq> request;
  request->BootyID = bootyId;
  // The odds go straight to the one who asked and are not kept.
  request.Send<net::CSQueryBootyRatioRes>(&Mgr(), [hear](const auto& odds) { hear(odds); });
}

void InGame_game_item_use() {
  AddModule<ItemUseMgr>();
  // Whoever knows only Features() can ask for contents through this.
  Features().RequestBootyConfig = &ItemUse::AskContents;
}
