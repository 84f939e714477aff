// What the map and the window of a chapter share.
#include "client/battle/control/battle_net_mgr.h"
#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/elite_challenge_data_mgr.h"
#include "config/rows/challenge.h"
#include "config/rows/function.h"
#include "features/challenges/page/buy_attempts.h"
#include "features/challenges/three_star/three_star_windows.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/embattle_page_type.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/player/items/item_config_data.h"
#include "game/tables/challenge_config_managers.h"
#include "game/text/text_config_mgr.h"
#include "proto/game_play.h"
#include "proto/pet.h"
#include "ui/item/booty_helper.h"
#include "ui/look/ui_sprite_helper.h"

static constexpr auto kMode = ResDef::FuncType::FUNC_TYPE_THREE_STAR;

// The item that pays an attempt; 0 when the server names none.
static uint32_t Ticket() {
  // Looked up at each call, so limits that arrive later are used without any step to refresh them.
  const auto limits = ChallengeDataMgr::Instance().GetGamePlayCfgBySysOpenID(kMode);
  return limits ? static_cast<uint32_t>(limits->UseItemID) : 0;
}

void ThreeStarTicket::RegisterEvent() {
  AddUIEvent<&ThreeStarTicket::Refresh>(IActorLogicEvent_Event::OnMainPlayerBagDataChange);
}
// An item number of 0 means that there is no ticket, so the bag isn't asked.
int32_t ThreeStarTicket::Count() { return Ticket() == 0 ? 0 : ActorHelper::GetItemCountByItemId(Ticket()); }
std::string ThreeStarTicket::Icon() {
  const auto item = ItemConfigDataMgr::GetItemConfig(Ticket());
  return item ? item->IconName() : "";
}
// The icon also tells whether there is a ticket at all: if it is empty, the whole widget is
// hidden.
void ThreeStarTicket::Refresh() {
  const std::string icon = Icon();
  m_go->SetActive(!icon.empty());
  UISpriteHelper::SetSprite(m_imgIcon, icon);
  m_textCostCnt->SetText(Format("{0}", Count()));
}
void ThreeStarTicket::OnClickCostItemBtn() {
  BootyHelper::CommonClickFunc(BootyHelper::GetBaseShowData(Ticket(), 0, BootyItemType::BOOTY_ITEM_TYPE_GOODS));
}

// Hands BuyAttempts the attempts, the texts for each outcome and the purchase itself. The purchase
// asks for one attempt and looks up the mode only when it runs; if the mode has no row, nothing is
// sent.
void OfferThreeStarAttempt() {
  const auto buy = [] {
    const auto mode = ChallengeConfigMgr::Instance().GetChallengeCfgBySysOpenID(kMode);
    if (mode) ChallengeNetMgr::Instance().ChallengeActBuyCountReq(mode->ChallengeID, 1);
  };
  BuyAttempts(EliteChallengeData().GetAttempts(),
              {.UsedUp = 21050004, .NoPrice = 20010165, .LeftToday = 20450009, .Question = 20450010},
              Delegate<void()>::Fn(&ChallengeNetMgr::Instance(), buy));
}

// Sends just the chapter's number and checks neither attempts nor locks, so a caller that cares
// about them has to check before this call.
void StartThreeStarChapter(int32_t chapterId) { BattleNetMgr::Instance().StartChapterReq({.id = chapterId}); }
void ShowThreeStarLineUp() {
  GameEvent::Get<ICommUI>().ShowEmbattleUI(net::FIGHT_PLAN_TYPE::FIGHT_PLAN_TYPE_THREE_STAR,
                                           EmbattlePageType::Plant, {});
}
