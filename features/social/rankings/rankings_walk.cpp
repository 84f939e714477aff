/*
 * Plays a player's way through the general rankings, the race for levels and the spending ranking.
 * Walk_rankings first opens the needed functions by command, since the walks start from buttons on
 * the main screen, and then runs the three walks in turn. The first step that fails ends
 * everything and returns false. Each walk waits for its ranking before it relies on the data, and
 * closes its window so that the next can begin on the main screen.
 */
#include "base/number.h"
#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rank.h"
#include "ui/window/ui_sys.h"

using ResDef::FuncType;
using enum net::CSRankIDCommonList;

namespace {
bool Has(net::CSRankIDCommonList ranking) { return GetRanking(ToInt(ranking)) != nullptr; }
// The window must be open and must contain the node, as both are dereferenced here. Callers wait
// for the ranking first.
const Node& Below(const char* window, const char* name) {
  return *UISys::Mgr().GetUIWindowByType(window)->m_go->FindBelow(name);
}

// The player chooses another ranking, and likes its first player.
bool LikesTheStrongest(Walker& player) {
  if (!player.TapMain(FuncType::FUNC_TYPE_RANK) || !player.Until([] { return Has(RANKID_NOMAL_CHAPTER); }))
    return false;
  if (!player.Tap("PlayerRankUI/m_rectContainer/Filters/m_ddDropdown") || !player.TapText("PlayerRankUI", "战力"))
    return false;
  if (!player.Until([] { return Has(RANKID_ROLE_FIGHT_VAL); })) return false;
  // Read before the tap, because the wait at the end compares with it: with 3 likes left, the walk
  // goes on only when 2 are left.
  const int32_t likes = PlayerRankData().GetTodayLikeRemain();
  if (!player.Tap(*Below("PlayerRankUI", "m_tfFirst").Children().back()->FindBelow("m_btnLike")) ||
      !player.TapBeside("GetRewardUI"))
    return false;
  player.Say("The strongest of the server got one of {0} likes.", likes);
  return player.Until([=] { return PlayerRankData().GetTodayLikeRemain() == likes - 1; }) &&
         player.Tap("PlayerRankUI/m_rectContainer/m_btnClose");
}

// The player looks at the race for levels: a task is done already, and a gift is free.
bool Races(Walker& player) {
  if (!player.TapMain(FuncType::FUNC_TYPE_ACT_RANK)) return false;
  if (!player.Until([] { return Has(RANKID_SVR_OPEN_LEVEL); }) || !player.TapText("ActRankUI", G::R(21001040)))
    return false;
  if (!player.TapText("ActRankUI", G::R(21001149)) || !player.TapBeside("GetRewardUI")) return false;
  if (!player.Tap("ActRankUI/m_rectContainer/m_btnGift") || !player.TapText("ActRankGiftUI", "免费")) return false;
  // The reward covers the gift window, so it has to be tapped away before the button below can be
  // reached.
  if (!player.TapBeside("GetRewardUI") || !player.Tap("ActRankGiftUI/m_rectContainer/m_btnClose")) return false;
  player.Say("A task of the race for levels is claimed, its free gift taken.");
  return player.TapText("ActRankUI", G::R(21001041)) && player.Tap("ActRankUI/m_rectContainer/m_btnClose");
}

bool LooksAtSpending(Walker& player) {
  if (!player.TapMain(FuncType::FUNC_TYPE_CROSS_CONSUME_RANK)) return false;
  if (!player.Until([] { return Has(RANKID_CROSS_CONSUME); })) return false;
  player.Say("The spending ranking has {0} places.",
             PlayerRankData().ConsumptionRank().GetPlayerCostRankList().Count());
  // A tap anywhere on the row opens the player's card, not only one on his head.
  const Node& second = *Below("ConsumptionRankUI", "m_scrollPlaces").FindBelow("Content")->Children()[2];
  if (!player.Tap(second) || !player.TapBeside("PlayerDetailUI")) return false;
  return player.TapText("ConsumptionRankUI", G::R(21108015)) &&
         player.Tap("ConsumptionRankUI/m_rectContainer/m_btnClose");
}
}  // namespace

bool Walk_rankings(Walker& player) {
  QexUtil::ExcuteGM("openfunc 643 644 645 646 647 648 642 718");
  return LikesTheStrongest(player) && Races(player) && LooksAtSpending(player);
}
