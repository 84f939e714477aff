#include <algorithm>

#include "client/walk/walker.h"
#include "game/engraving/ke_yin_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/realm.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kStone = 3721;
constexpr int32_t kPoison = 1, kRose = 111, kHealth = 2;
const char* kWindow = "ElementEngraveUI";

KeYinDataMgr::Entry Poison() { return KeYinDataMgr::Instance().GetElementEngraveEntryByEngraveID(kPoison); }
net::CSElementEngraveBattleEntry& FirstSlot() { return *KeYinDataMgr::SlotsOf(Poison())[0]; }
// Taps the first slot as soon as it shows what the server has told.
bool TapFirstSlot(Walker& player) {
  Node* first = nullptr;
  return player.Until([&] {
    const auto& slots = UISys::Mgr().GetUIWindowByType(kWindow)->m_go->FindBelow("m_tfPlants")->Children();
    auto found = std::ranges::find_if(slots, &Node::Active);
    first = found == slots.end() ? nullptr : *found;
    return first && first->Find("m_itemHead")->Active() == (FirstSlot().PlantID != 0);
  }) && player.Tap(*first);
}
float RosesHealth() { return CurPlayer()->PlantDataMgr->GetPlantData(kRose)->GetAttrValue(kHealth); }
}  // namespace

// An engraving is raised; a rose grows stronger in it, is taken out, and its slot is ready again for some
// diamonds.
bool Walk_engraving(Walker& player) {
  QexUtil::ExcuteGM("openfunc 253");
  for (const char* gift : {"addplant 111 1", "additem 3721 10", "addmoney 3 500"}) QexUtil::ExcuteGM(gift);
  if (!player.Until([] { return CurPlayer()->GetItemCountByItemId(kStone) >= 10; })) return false;
  if (!player.TapRole("铭刻") || !player.Until([] { return static_cast<bool>(Poison()); })) return false;
  const int32_t level = Poison()->Level;
  if (!player.TapText(kWindow, "升级") || !player.Until([=] { return Poison()->Level == level + 1; }))
    return false;

  const float before = RosesHealth();
  if (!TapFirstSlot(player) || !player.TapText("SelectElementEngravePlantUI", "1")) return false;
  if (!player.TapText("SelectElementEngravePlantUI", "确定")) return false;
  if (!player.Until([] { return FirstSlot().PlantID == kRose; }) || RosesHealth() <= before) return false;
  player.Say("The rose is engraved: its health rises from {0} to {1}.", before, RosesHealth());

  if (!TapFirstSlot(player) || !player.TapText("CommonButtonTipUI", "取出")) return false;
  if (!player.Until([] { return FirstSlot().PlantID == 0 && FirstSlot().DownTime != 0; })) return false;
  if (!TapFirstSlot(player) || !player.TapText("ButtonTipTitleConfirmUI", "确定")) return false;
  if (!player.Until([] { return FirstSlot().DownTime == 0; })) return false;
  player.Say("It is taken out, and the next one needn't wait.");
  return player.Tap("ElementEngraveUI/m_rectContainer/m_btnClose") &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
