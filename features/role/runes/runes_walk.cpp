/*
 * Steps through the rune window by taps and checks the outcome against the live player data.
 * Walk_runes opens the feature and grants runes by GM commands, then runs five helpers in a fixed
 * order; the first step that fails ends the walk with false. The order counts: closed slots are
 * tried before any rune is granted here, and the slots are filled before one of them is rerolled.
 * Since the game answers later than the tap, changes of data are awaited with player.Until instead
 * of being read once.
 */
#include "base/number.h"
#include "client/walk/walker.h"
#include "config/rows/attribute.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "proto/rune.h"

namespace {
const std::string kWindow = "FuWenUI/m_rectContainer/";
const std::string kBag = kWindow + "m_itemBag/m_rectContainer/";
constexpr int32_t kFirst = 11, kCore = 16, kSunflower = 101;

// The path of a slot's node. Slots count from 0, in the order of the tables.
std::string PathOfSlot(int32_t index) { return kWindow + Format("m_tfSlotParent/m_itemFuWenSlot[{0}]", index); }
// Gives 0 both for an empty slot and for one without an entry, so the waits below can call it
// before the data has come.
uint32_t RuneIn(int32_t slot) {
  auto entry = FuWenData().GetSlotEntry(slot);
  return entry ? entry->FuWenID : 0;
}
float AttackOfSunflower() {
  return CurPlayer()->PlantDataMgr->GetPlantData(kSunflower)->GetAttrValue(ToInt(ResDef::ActorAttrDataType::Atk));
}

// The && chain runs from left to right and stops at the first failure, so a tap happens only after
// the step before it has succeeded.
bool HearsWhySlotsAreClosed(Walker& player) {
  return player.TapText("FuWenUI", "雷") && player.Tap(PathOfSlot(0)) && player.TapBeside("GetItemTipsUI") &&
         player.TapText("FuWenUI", "物理") && player.Tap(PathOfSlot(3)) && player.Read(G::R(21001115)) &&
         player.Tap(PathOfSlot(4)) && player.Read("通关1-4 花园小径后解锁");
}

// The player sets the best rune, then another one in its place; he takes it out, and fills all slots at once.
bool FillSlots(Walker& player) {
  // Taken before the first rune is set, so that the last wait compares with the attack without
  // runes.
  const float before = AttackOfSunflower();
  if (!player.Tap(PathOfSlot(0)) || !player.Tap(kBag + "m_itemBagOper/m_btnEquip") ||
      !player.Until([] { return RuneIn(kFirst) != 0; })) {
    return false;
  }
  // Remembered because the exchange must leave a different rune in the slot; a slot that is merely
  // filled would prove nothing.
  const uint32_t best = RuneIn(kFirst);
  if (!player.Tap(PathOfSlot(0)) || !player.TapText("FuWenDetailTipsUI", "替换") ||
      !player.Tap(kBag + "m_itemBagOper/m_btnExchange") || !player.Until([&] { return RuneIn(kFirst) != best; })) {
    return false;
  }
  // Waits for the empty slot and for the closed tip window, because the next tap is on the window
  // beneath it.
  if (!player.Tap(PathOfSlot(0)) || !player.TapText("FuWenDetailTipsUI", "卸下") ||
      !player.Until([] { return RuneIn(kFirst) == 0 && !Walker::IsOpen("FuWenDetailTipsUI"); })) {
    return false;
  }
  return player.TapText("FuWenUI", "一键镶嵌") &&
         player.Until([] { return RuneIn(kFirst) != 0 && RuneIn(kCore) != 0; }) &&
         player.Until([&] { return AttackOfSunflower() > before; });
}

bool Reroll(Walker& player) {
  QexUtil::ExcuteGM("additem 3041 40");
  // The item has to be in the bag before the window is opened. Slot ids start at 11 while paths
  // count from 0, so PathOfSlot(2) and GetSlotEntry(13) mean the same slot: 11 + 2 = 13.
  return player.Until([] { return CurPlayer()->GetItemCountByItemId(3041) > 0; }) && player.Tap(PathOfSlot(2)) &&
         player.TapText("FuWenDetailTipsUI", "洗炼") && player.Tap("FuWenXiLian/Panel/Buttons/m_btnXiLian") &&
         player.Until([] { return FuWenData().GetSlotEntry(13)->XiLianFuWenID != 0; }) &&
         player.Tap("FuWenXiLian/Panel/Buttons/m_btnTiHuan") &&
         player.Until([] { return !Walker::IsOpen("FuWenXiLian"); });
}

bool LookAround(Walker& player) {
  QexUtil::ExcuteGM("addmoney 2 500");
  return player.TapText("FuWenUI", "属性") && player.Tap("FuWenPropertyUI/Panel/m_btnClose") &&
         player.TapText("FuWenUI", "图鉴") && player.TapText("FuWenTuJianUI", "雷") &&
         player.Tap("FuWenTuJianUI/Panel/m_btnClose") && player.TapText("FuWenUI", "共鸣") &&
         player.TapText("FuWenResonanceUI", "激活") &&
         player.Until([] { return FuWenData().ResonanceLevel() == 1; }) &&
         player.Tap("FuWenResonanceUI/Panel/m_btnClose");
}

// Three runes of a kind become one of the next quality.
bool Compose(Walker& player) {
  constexpr uint32_t kThunder = 6614;
  auto count = [] { return CurPlayer()->EquipData->GetFuWenItem(kThunder)->ItemNum(); };
  // Read before anything is composed; the walk passes only when the count of this very rune has
  // grown.
  const uint32_t before = count();
  return player.TapText("FuWenUI", "合成") && player.TapText("FuWenOneClickComUI", "一键合成") &&
         player.TapBeside("GetRewardUI") && player.Until([&] { return count() > before; }) &&
         player.Tap("FuWenOneClickComUI/Panel/m_btnClose");
}
}  // namespace

// The player sets runes, from the first one to a full page, and his plants grow stronger by them.
bool Walk_runes(Walker& player) {
  QexUtil::ExcuteGM("openfunc 254");
  using enum ResDef::FuncType;
  if (!player.TapMain(FUNC_TYPE_ROLE) || !player.TapText("GameMainUI", "符文")) return false;
  if (!HearsWhySlotsAreClosed(player)) return false;
  for (const char* gift : {"addrune 3 2", "addrune 4 1"}) QexUtil::ExcuteGM(gift);
  // Also a precondition of Compose, which reads the count of rune 6614 through this item without a
  // test for null.
  if (!player.Until([] { return CurPlayer()->EquipData->GetFuWenItem(6614) != nullptr; })) return false;
  if (!FillSlots(player) || !Reroll(player)) return false;
  if (!LookAround(player) || !Compose(player)) return false;
  player.Say("The sunflower's attack is {0} with runes of level {1}.", AttackOfSunflower(),
             FuWenData().FuWenTotalLevel());
  return player.Tap(kWindow + "m_btnClose") && player.TapMain(FUNC_TYPE_FIGHT);
}
