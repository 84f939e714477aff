/*
 * Raises the player and fights chapter after chapter until he reaches the asked level or gets
 * stuck. Each round takes rewards, spends them, closes windows, follows the tasks, spends again
 * and then fights. Spending goes through requests whose answers aren't looked at: success shows
 * only in the money and items he has afterwards, and these counts end the loops of buying and
 * raising. A window that won't close or a task that won't finish ends the whole climb.
 */
#include "program/climb.h"

#include "client/walk/walker.h"
#include "core/service/sdk_callback.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/chapter/select_chapter_data_mgr.h"
#include "game/missions/beginner_guide_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/carnival.h"
#include "proto/chapter_box.h"
#include "proto/equip.h"
#include "proto/mission.h"
#include "proto/plant.h"
#include "proto/plant_box.h"
#include "proto/shop.h"
#include "ui/window/ui_sys.h"

namespace {
using ResDef::CurrencyType;
constexpr uint32_t kTicket = 3003, kNutrient = 3001;

uint32_t Money(CurrencyType type) { return CurPlayer()->GetMoney(type); }

// Brings the player to the main screen: closes all windows that have opened.
bool ComeHome(Walker& player) {
  constexpr int32_t kPatience = 60;
  constexpr float kLook = 2, kNothingMore = 1.5f;  // news open their windows after a moment
  const auto isHome = [] { return UISys::Mgr().IsGameMainInTop(); };
  for (int32_t tries = 0; tries < kPatience; ++tries) {
    if (!player.Until(isHome, kLook)) {
      SDKCallback::BackBtnClickAction();
    } else if (!player.Until([&] { return !isHome(); }, kNothingMore)) {
      // Here running out of time is the good outcome: nothing has covered the main screen for 1.5
      // seconds. If something does, the loop goes on and closes that too.
      return true;
    }
  }
  const Handle<UIWindow> top = UISys::Mgr().GetWindowInReach();
  player.Say("{0} stays open.", top ? top->name() : "Nothing");
  return false;
}

template <class Req, class Res>
void Ask(Walker& player, const std::function<void(Req&)>& fill = {}) {
  // A fixed wait, whatever the answer is: a refused request looks the same here as a granted one,
  // so callers that need to know compare money or items before and after.
  constexpr float kAnswer = 0.1f;
  Request<Req> request;
  if (fill) fill(*request.operator->());
  request.template SendOnceFor<Res>();
  player.Wait(kAnswer);
}

// Draws as long as there are tickets, and buys more for diamonds.
void Summon(Walker& player) {
  // Buys one ticket at a time until a purchase leaves the diamonds as they were. At a price of
  // 100, for example, 250 diamonds become 150, then 50, and the third try changes nothing. With no
  // diamonds at all the loop isn't entered.
  for (uint32_t before = 0; before != Money(CurrencyType::CURRENCY_DIAMOND);) {
    before = Money(CurrencyType::CURRENCY_DIAMOND);
    Ask<net::CSQuickBuyReq, net::CSQuickBuyRes>(player, [](auto& request) {
      request.ItemID = kTicket;
      request.Cnt = 1;
    });
  }
  for (int32_t tickets = ActorHelper::GetItemCountByItemId(kTicket); tickets > 0; --tickets) {
    Ask<net::CSBuyPlantBoxReq, net::CSBuyPlantBoxRes>(player, [](auto& request) {
      request.BoxID = 1;
      request.BuyCnt = 1;
    });
  }
}
// False when it costs too much, or is sold out.
bool Buy(Walker& player, int32_t goods) {
  const uint32_t before = Money(CurrencyType::CURRENCY_GOLD);
  Ask<net::CSBuyShopItemReq, net::CSBuyShopItemRes>(player, [goods](auto& request) {
    request.ShopID = goods;
    request.BuyNum = 1;
  });
  return Money(CurrencyType::CURRENCY_GOLD) != before;
}

// Buys what plants need to grow, as long as it is sold for gold: pieces once he has enough to feed any plant with.
void GoShopping(Walker& player) {
  constexpr int32_t kNutrients = 119, kPieces[] = {108, 133, 134, 135, 136, 137}, kEnough = 200;
  for (bool hasBought = true; hasBought;) {
    hasBought = false;
    while (ActorHelper::GetItemCountByItemId(kNutrient) < kEnough && Buy(player, kNutrients)) hasBought = true;
    // `|=` calls Buy even when something has been bought already, so each kind of piece is tried
    // once per round; `||` would skip the others after the first success.
    for (int32_t pieces : kPieces) hasBought |= Buy(player, pieces);
  }
}
// Raises each plant of the line-up once. False when there is nothing left to raise one with.
bool RaisePlants(Walker& player) {
  const int32_t before = ActorHelper::GetItemCountByItemId(kNutrient);
  for (int32_t id : CurPlayer()->PlantDataMgr->GetFightPlanDataIdList()) {
    Ask<net::CSPlantUpLevelReq, net::CSPlantUpLevelRes>(player, [id](auto& request) {
      request.UpCnt = 1;
      request.PlantID = id;
      request.PlantType = 1;
    });
    Ask<net::CSPlantUpStarLevelReq, net::CSPlantUpStarLevelRes>(player,
                                                                [id](auto& request) { request.PlantID = id; });
  }
  // Only spent nutrient solution counts as progress. A star level that costs none of it isn't
  // noticed, and the loop in GrowStronger ends.
  return ActorHelper::GetItemCountByItemId(kNutrient) < before;
}

// Strengthens all gear in turn, as far as the ore goes.
void StrengthenGear(Walker& player) {
  constexpr int32_t kPlaces = 6;
  for (int32_t place = 1; place <= kPlaces; ++place) {
    const auto piece = CurPlayer()->EquipData->GetEquippedEquipDataByPos(place);
    if (!piece || piece->ItemGID() == 0) continue;
    // The lambda can hold `piece` by reference, because Ask calls it before it returns.
    Ask<net::CSUpEquipLevelReq, net::CSUpEquipLevelRes>(player, [&piece](auto& request) {
      request.ItemGID = piece->ItemGID();
      request.IsTen = 1;
    });
  }
}

// The order matters: rewards come first because they can be spent below, drawing comes before the
// line-up is chosen so that new plants can be in it, and the line-up before RaisePlants, which
// raises just its plants. Shopping and raising then alternate until a round uses up no nutrient
// solution.
void GrowStronger(Walker& player) {
  Ask<net::CSRecvChapterBoxAwardReq, net::CSRecvChapterBoxAwardRes>(player);
  Ask<net::CSDailyMissionAllAwardReq, net::CSDailyMissionAllAwardRes>(player);
  Summon(player);
  Ask<net::CSOneClickWearEquipReq, net::CSOneClickWearEquipRes>(player);
  StrengthenGear(player);
  Ask<net::CSPlantOneKeyFightPlanEnterReq, net::CSPlantOneKeyFightPlanEnterRes>(
      player, [](auto& request) { request.Plan = 1; });
  do GoShopping(player);
  while (RaisePlants(player));
}

// Takes the rewards of tasks. A task that isn't done yet is finished by a command, unless it leads to a battle.
bool FollowTasks(Walker& player) {
  const BeginnerGuideDataMgr& guide = BeginnerGuideDataMgr::Instance();
  constexpr int32_t kToBattle = 63;
  while (guide.CurrentTask()) {
    if (!guide.CheckTaskAwardIsHave()) {
      // Such a task is left open and counts as success, because Climb goes on to a battle next.
      if (guide.CurrentTaskInfo()->TaskJump == kToBattle) return true;
      QexUtil::ExcuteGM("task");
      if (!player.Until([&] { return guide.CheckTaskAwardIsHave(); })) return false;
    }
    // Named before the reward is taken, because afterwards the guide may have moved on to another
    // task or have none.
    player.Say("  Task: {0}", guide.CurrentTaskInfo()->TaskName);
    Ask<net::CSRecvNewGuideTaskAwardReq, net::CSRecvNewGuideTaskAwardRes>(player);
    if (!ComeHome(player)) return false;
  }
  return true;
}
}  // namespace

bool Climb(Walker& player, float pace, uint32_t lastLevel) {
  constexpr uint32_t kBattle = 5, kFull = 60;
  constexpr int32_t kStuck = 8;
  int32_t lost = 0, waits = 0;
  while (CurPlayer()->Level() < lastLevel) {
    GrowStronger(player);
    if (!ComeHome(player) || !FollowTasks(player)) return false;
    GrowStronger(player);
    if (!ComeHome(player)) return false;
    if (Money(CurrencyType::CURRENCY_STMA) < kBattle) {
      player.Say("  He waits for stamina.");
      ++waits;
      for (const std::string& line : {std::string("nextday"), Format("addmoney 1 {0}", kFull)})
        QexUtil::ExcuteGM(line);
      if (!player.Until([] { return Money(CurrencyType::CURRENCY_STMA) >= kBattle; })) return false;
    }
    // Read before the battle, since a win may change the selection.
    const int32_t chapter = SelectChapterDataMgr::Instance().CurSelectChapterId;
    bool isWon = false;
    if (!BeginBattle(player) || !FightToTheEnd(player, pace, isWon)) return false;
    SeeWhatBattleBrought(player);  // the player keeps a plant; other windows are closed later
    // Counts losses in a row: lost, lost, won, lost gives 1, 2, 0, 1. The eighth without a win in
    // between ends the climb.
    lost = isWon ? 0 : lost + 1;
    player.Say(
        "Level {0}, strength {1}, chapter {2}: {3}. {4} gold, {5} diamonds, {6} nutrient solution are left.",
        CurPlayer()->Level(), CurPlayer()->FightVal, chapter, isWon ? "won" : "lost",
        Money(CurrencyType::CURRENCY_GOLD), Money(CurrencyType::CURRENCY_DIAMOND),
        ActorHelper::GetItemCountByItemId(kNutrient));
    if (lost == kStuck) {
      player.Say("He is stuck there.");
      return false;
    }
  }
  player.Say("Level {0} is reached; he has waited for stamina {1} times.", lastLevel, waits);
  return true;
}
