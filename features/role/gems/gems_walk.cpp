#include "client/walk/walker.h"
#include "game/event/IEquipUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "proto/item.h"
#include "ui/window/open_window.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kPower = 5201, kHealth = 5211, kRed = 5101, kStars = 5115, kHat = 1;

int32_t Count(uint32_t item) { return CurPlayer()->EquipData->GetItemCountByItemId(item); }
auto InHat() { return CurPlayer()->EquipData->GetEquipGemByEquip(1, kHat); }
uint32_t Hole() {
  const ItemInfo& hat = *CurPlayer()->EquipData->GetEquippedEquipDataByPos(1);
  return hat.StoneCnt() == 0 ? 0 : hat.EquipHoleStone()[0]->StoneID;
}
void Ask(std::string_view window, const std::vector<int32_t>& numbers) { OpenFullWindow(window, numbers); }

bool SetsAStone(Walker& player) {
  auto hat = static_cast<int32_t>(CurPlayer()->EquipData->GetEquippedEquipDataByPos(1)->ItemGID());
  Ask("EquipSelectSettingGemUI", {hat, 1, 1});
  return player.TapText("EquipSelectSettingGemUI", "镶嵌") && player.Until([] { return Hole() == kPower; }) &&
         !Walker::IsOpen("EquipSelectSettingGemUI");
}

// The player composes stones of one kind; the others stay as they are.
bool ComposesOneKind(Walker& player) {
  const int32_t power = Count(kPower), health = Count(kHealth);
  Ask("GemOneClickComUI", {});
  const std::string choice = "GemOneClickComUI/Panel/m_itemChoice/";
  return player.Tap(choice + "m_btnSelect") && player.TapText("GemOneClickComUI", "力量石") &&
         player.Tap(choice + "m_btnSelect") && player.Tap(choice + "m_btnSure") &&
         player.TapBeside("GetRewardUI") && player.Until([=] { return Count(kHealth) == health % 3; }) &&
         Count(kPower) == power && player.Tap("GemOneClickComUI/Panel/m_btnClose");
}

bool Taps(Walker& player, uint32_t gem, std::string_view button) {
  GameEvent::Get<IEquipUI>().ShowGemTips(CurPlayer()->EquipData->GetGemInfo(gem), true);
  return player.TapText("GameMainUI", button);
}

// The player taps the best gem, which lies first in the bag.
bool TapsTheBest(Walker& player) {
  Node* bag = UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go->FindBelow("m_itemBagNode");
  return player.TapText("GameMainUI", "宝石") && player.Tap(*bag->FindBelow("m_hlayItems")->Children()[1]);
}

// Five gems fill the hat; the sixth takes the place of the second one.
bool FillsTheHat(Walker& player) {
  for (uint32_t gem : {kRed, 5111u, 5112u, 5113u, 5114u}) {
    auto before = InHat().Count();
    if (!Taps(player, gem, "镶嵌") || !player.Until([=] { return InHat().Count() == before + 1; })) return false;
  }
  return TapsTheBest(player) && player.TapText("GameMainUI", "镶嵌") &&
         player.TapText("GameMainUI", "生命提高250") &&
         player.Until([] { return InHat().Get(2) && InHat().Get(2)->ItemID == kStars; });
}

bool LocksAndRolls(Walker& player) {
  auto isLocked = [](bool locked) {
    return [=] { return CurPlayer()->EquipData->GetGemInfo(kRed)->IsLock == locked; };
  };
  if (!Taps(player, kRed, "锁定") || !player.Until(isLocked(true))) return false;
  if (!player.TapText("GameMainUI", "解锁") || !player.Until(isLocked(false))) return false;
  auto free = [] { return CurPlayer()->EquipData->GetGemInfo(kRed)->ItemNum(); };
  const uint32_t before = free();
  return player.TapText("GameMainUI", "洗炼") && player.Tap("BaoshiXiLianUI/Panel/Foot/m_btnSure") &&
         player.Until([&] { return free() == before - 1; }) && InHat().Contains(1) &&
         player.Tap("BaoshiXiLianUI/Panel/m_btnClose");
}
}  // namespace

// A stone is set, others become higher ones; gems fill the hat, and one of them is rolled.
bool Walk_gems(Walker& player) {
  QexUtil::ExcuteGM("openfunc 210 221 222");
  for (const char* gift : {"additem 5201 6", "additem 5211 6", "additem 5111 1", "additem 5112 1",
                           "additem 5113 1", "additem 5114 1", "additem 5115 1"}) {
    QexUtil::ExcuteGM(gift);
  }
  if (!player.Until([] { return CurPlayer()->EquipData->GetGemInfo(kStars) != nullptr; })) return false;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_ROLE) || !SetsAStone(player)) return false;
  player.Say("The hat has a stone.");
  if (!ComposesOneKind(player)) return false;
  player.Say("One kind of stones becomes higher ones, the other stays.");
  if (!FillsTheHat(player)) return false;
  player.Say("The hat has five gems; the sixth has taken a place.");
  if (!LocksAndRolls(player)) return false;
  player.Say("A gem is locked, unlocked and rolled.");
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
