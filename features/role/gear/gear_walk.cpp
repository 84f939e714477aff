/*
 * Plays through the gear window as a player would and tells whether each step came out as
 * expected. Walk_gear opens the window and runs Raises, Reforges, Wakes and BreaksDown in that
 * order; a false from one of them ends the walk without closing the window. The steps share the
 * player's live data: Get sends commands for money or pieces, taps change the hat, and Until waits
 * for the result to show in Hat or GearCount. Raises opens no tab, so it counts on the level page
 * being the one shown first.
 */
#include "client/walk/walker.h"
#include "config/rows/equip.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "proto/item.h"

namespace {
using ResDef::FuncType;
constexpr uint32_t kDew = 3013;
const std::string kWindow = "EquipDevelopMainUI/m_rectContainer/";
// Must stay below kWindow: globals of one file are initialised in the order of their definitions,
// and this one is built from the other.
const std::string kPages = kWindow + "m_rectCase/m_tfPages/";

// Looks the piece up afresh on each call, so the conditions given to Until see new data. A piece
// must be worn at position 1.
const ItemInfo& Hat() { return *CurPlayer()->EquipData->GetEquippedEquipDataByPos(1); }
int32_t GearCount() { return CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_EQUIP).Count(); }

void Get(std::initializer_list<const char*> gifts) {
  for (const char* gift : gifts) QexUtil::ExcuteGM(gift);
}
bool Open(Walker& player, const char* tab) { return player.TapText("EquipDevelopMainUI", tab); }

// The player raises a piece by one level, then by as many as his gold allows.
bool Raises(Walker& player) {
  const std::string page = kPages + "EquipLvUpUI/m_goUpgrade/";
  if (!player.Tap(page + "m_btnLvUp") || !player.Until([] { return Hat().Level() == 6; })) return false;
  Get({"addmoney 2 400"});
  if (!player.Until([] { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD) > 400; })) return false;
  // The hat stands at 6 here, so this asks for at least three levels more, not for an exact level.
  if (!player.Tap(page + "m_btnLvUpTen") || !player.Until([] { return Hat().Level() > 8; })) return false;
  player.Say("The hat has level {0}, and the gold is spent.", Hat().Level());
  return true;
}
bool Reforges(Walker& player) {
  Get({"addmoney 5 1000"});
  if (!Open(player, "升品")) return false;
  const int32_t quality = Hat().EquipQuality();
  // The prefix climbs to 3 and then falls back to 1 as the quality rises: from 1 the loop taps
  // three times and waits for 2, 3 and 1.
  for (int32_t prefix = Hat().EquipPrefix(); prefix < 4; ++prefix) {
    auto isNext = [=] { return Hat().EquipPrefix() == (prefix == 3 ? 1 : prefix + 1); };
    if (!player.Tap(kPages + "EquipUpQualityUI/m_goUpgrade/m_btnUpQa") || !player.Until(isNext)) return false;
  }
  player.Say("Reforged, it has the next colour.");
  if (!player.Tap(kPages + "EquipUpQualityUI/m_btnSuit") || !player.TapBeside("AddAttrDetailMainUI")) return false;
  return Hat().EquipQuality() == quality + 1;
}
// The player wakes a piece with the second material, which always works.
bool Wakes(Walker& player) {
  Get({"addmoney 2 500"});
  const std::string page = kPages + "EquipAwakenUI/";
  // Counted for star 0 before the tap, so that the last check can ask for exactly one hole more at
  // star 1.
  const int32_t holes = EquipData::GetStoneUnLockCnt(Hat().EquipCfg(), 0);
  if (!Open(player, "觉醒") || !player.Tap(page + "m_tfMaterials/m_itemMaterial[1]")) return false;
  if (!player.Tap(page + "Foot/m_btnUpStar") || !player.Until([] { return Hat().EquipStarLv() == 1; }))
    return false;
  player.Say("It has a star, and a hole more.");
  return EquipData::GetStoneUnLockCnt(Hat().EquipCfg(), 1) == holes + 1 &&
         CurPlayer()->GetItemCountByItemId(kDew) == 1;
}
// The filters choose pieces of all grades; the player takes one of them out by hand.
bool BreaksDown(Walker& player) {
  Get({"addgear 4101 1", "addgear 4102 2", "addgear 4103 3"});
  // The sum fits only while none of the three new pieces is in the list yet. From an empty list it
  // gives 3; one piece is left at the end, so the message tells of 2.
  const int32_t before = GearCount() + 3;
  if (!player.Until([=] { return GearCount() == before; }) || !Open(player, G::R(20360147).c_str())) return false;
  const std::string page = kPages + "EquipDisassembleChild/";
  if (!player.Tap(page + "Filters/m_ddGrade") || !player.TapText("EquipDevelopMainUI", G::R(20360060, 1)))
    return false;
  if (!player.Tap(page + "m_scrollEquips/Content/DecomposeEquipItemGroup/m_tfPieces/m_itemPiece[0]")) return false;
  if (!player.Tap(page + "m_btnDisassemble") || !player.TapBeside("GetRewardUI")) return false;
  if (!player.Until([] { return GearCount() == 1; })) return false;
  player.Say("{0} pieces have become {1} ore.", before - 1, CurPlayer()->EquipData->GetDailyQiHunNum());
  return true;
}
}  // namespace

// The hat is raised, reforged and woken, and what the player doesn't need becomes ore.
bool Walk_gear(Walker& player) {
  QexUtil::ExcuteGM("openfunc 223");
  if (!player.TapMain(FuncType::FUNC_TYPE_ROLE) || !player.TapText("GameMainUI", "锻造")) return false;
  if (!Raises(player) || !Reforges(player) || !Wakes(player) || !BreaksDown(player)) return false;
  return player.Tap(kWindow + "m_btnClose") && player.TapMain(FuncType::FUNC_TYPE_FIGHT);
}
