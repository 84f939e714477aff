/*
 * Walks a player through the wish window from the main button to the close button, tapping as he
 * would and checking the result of each stage. He chooses a plant, makes a free wish and ten paid
 * ones, then exchanges starlight for a ticket; a stage that fails ends the walk.
 */
#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "game/summons/star_sky_wish.h"
#include "game/text/text_config_mgr.h"
#include "proto/wishing_well.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kStarlight = 3812, kDrawTicket = 3801;
const std::string kWindow = "StarSkyWishMainUI/m_rectContent/";
const std::string kPage = kWindow + "m_tfActivityPageNode/StarSkyWishPage/";

// Dereferences without a check, so it may be called only once the wish data has arrived.
const net::CSNotifyWishingWellData& Wishes() { return *StarWishes().StarSkyWishData; }
bool CloseRewards(Walker& player) { return player.TapBeside("GetRewardUI"); }

bool ChoosesPlant(Walker& player) {
  if (!player.Tap(kPage + "m_tfStage/m_btnAdd")) return false;
  const Node* plants =
      UISys::Mgr().GetUIWindowByType("DrawPlantBlessingUI")->m_go->FindBelow("m_tfWishPoolContent");
  // The tap only sends the choice, so the walk waits for BigReward before it goes on to wish.
  return player.Tap(*plants->Children()[1]) && player.Tap("DrawPlantBlessingUI/m_rectContent/m_btnConfirm") &&
         player.Until([] { return static_cast<bool>(StarWishes().BigReward); });
}

// The player wishes once for nothing, then ten times, with diamonds for the tickets that he lacks.
bool Wishes(Walker& player) {
  if (!player.Tap(kPage + "m_itemOne") || !CloseRewards(player)) return false;
  if (!player.Tap(kPage + "m_itemTen") || !player.TapText("ButtonTipTitleConfirmUI", G::R(texts::kOk)))
    return false;
  // 1 + 10 = 11 counts on a player who has not wished before.
  return CloseRewards(player) && player.Until([] { return Wishes().BuyCnt == 11; }) && Wishes().IsFree == 0;
}

bool Exchanges(Walker& player) {
  // Tickets are compared with the count before, whereas starlight must be exactly 8 at the end, so
  // that check depends on what he held on arriving here.
  const int32_t before = ActorHelper::GetItemCountByItemId(kDrawTicket);
  return player.TapText("StarSkyWishMainUI", "星光兑换") &&
         player.Tap(*UISys::Mgr()
                         .GetUIWindowByType("StarSkyWishMainUI")
                         ->m_go->FindBelow("m_tfContent")
                         ->Children()[1]
                         ->FindBelow("m_btnGet")) &&
         player.Tap("ShopBuyGoodsUI/m_rectContainer/m_goBtn/m_btnConfirm") && CloseRewards(player) &&
         ActorHelper::GetItemCountByItemId(kDrawTicket) == before + 1 &&
         ActorHelper::GetItemCountByItemId(kStarlight) == 8;
}
}  // namespace

bool Walk_star_wish(Walker& player) {
  QexUtil::ExcuteGM("turn 2");
  QexUtil::ExcuteGM("addmoney 3 1000");
  // The plant comes first, because Wish opens the choice of a plant for a player who has none.
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_STAR_SKY_WISH) || !ChoosesPlant(player)) return false;
  player.Say("He has wished for a plant.");
  if (!Wishes(player)) return false;
  player.Say("Eleven wishes have come true.");
  return Exchanges(player) && player.Tap(kWindow + "m_btnClose");
}
