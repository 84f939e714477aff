// A player whose gear has come some way, with more of it in his bag.
#include "game/event/IEquipUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "program/window_samples.h"
#include "proto/item.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kHat = 1;
constexpr uint32_t kDew = 3013, kStone = 5201;
Ref<ItemInfo> Hat() { return CurPlayer()->EquipData->GetEquippedEquipDataByPos(kHat); }

// The player wears gear in all six places; the hat has a star and a stone.
bool Prepare(SamplePlayer& player) {
  for (const char* gift : {"addmoney 2 90000", "addmoney 5 3000", "additem 3013 30", "addgear 4101 4 2",
                           "addgear 4104 2", "addgear 4105 3 2", "addgear 4106 5"})
    QexUtil::ExcuteGM(gift);
  EquipNetMgr::Instance().OneKeyWearReq();
  if (!player.Until([] { return CurPlayer()->EquipData->GetEquippedCount() == 6; })) return false;
  if (Hat()->EquipStarLv() == 0) EquipNetMgr::Instance().EquipWakeUpReq(Hat()->ItemGID(), false, kDew);
  if (!player.Until([] { return Hat()->EquipStarLv() > 0; })) return false;
  if (Hat()->StoneCnt() > 0) return true;
  const uint32_t stone = CurPlayer()->EquipData->GetBagItemByItemID(kStone)[0]->ItemGID();
  EquipNetMgr::Instance().GemSettingReq(Hat()->ItemGID(), 1, stone);
  return player.Until([] { return Hat()->StoneCnt() > 0; });
}
bool ShowPage(SamplePlayer& player, int32_t page) {
  return Prepare(player) && OpenFullWindow("EquipDevelopMainUI", {page, kHat, 1, 6});
}
const WindowSample kSamples[] = {
    {"EquipDevelopMainUI/levels", [](SamplePlayer& player) { return ShowPage(player, 1); }},
    {"EquipDevelopMainUI/quality", [](SamplePlayer& player) { return ShowPage(player, 2); }},
    {"EquipDevelopMainUI/stones", [](SamplePlayer& player) { return ShowPage(player, 3); }},
    {"EquipDevelopMainUI/stars", [](SamplePlayer& player) { return ShowPage(player, 4); }},
    {"EquipDevelopMainUI/break_down",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("fillbag 90");
       return player.Until([] { return CurPlayer()->EquipData->GetAllBagItemCnt() >= 90; }) && ShowPage(player, 5);
     }},
    {"EquipXiLianUI",
     [](SamplePlayer& player) {
       if (!Prepare(player)) return false;
       // Drawing costs ore: what was drawn before still waits for his choice.
       const uint32_t hat = Hat()->ItemGID();
       Hat()->ExtraXiLianAttrData() ? GameEvent::Get<IEquipUI>().ShowXiLianUI(hat)
                                    : EquipNetMgr::Instance().EquipXiLianReq(hat);
       return player.Until([] { return Walker::IsOpen("EquipXiLianUI"); });
     }},
};
}  // namespace
