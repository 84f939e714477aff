#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "engine/scene/node.h"
#include "features/chain_gift/chain_gift_data.h"
#include "ui/window/ui_sys.h"

static bool TakeNext(Walker& player, int32_t count) {
  if (!player.Until([] { return Walker::IsOpen("SerialGiftUI"); })) return false;
  Node* gifts = UISys::Mgr().GetUIWindowByType("SerialGiftUI")->m_go->FindBelow("m_tfGifts");
  for (Node* gift : gifts->Children()) {
    if (!gift->ActiveSelf()) continue;
    return player.Tap(*gift->FindBelow("m_btnGetAward")) && player.TapBeside("GetRewardUI") &&
           player.Until([=] { return SerialGiftDataMgr::Instance().Taken() == count; });
  }
  return false;
}

// The first gift is free, the second costs gold; then the chain has slid on.
bool Walk_chain_gift(Walker& player) {
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_CHAIN_GIFT_PACK) || !TakeNext(player, 1) || !TakeNext(player, 2))
    return false;
  player.Say("Two gifts of the chain are taken.");
  return player.Tap("SerialGiftUI/Case/m_btnClose");
}
