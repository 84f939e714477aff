#include <algorithm>

#include "client/walk/walker.h"
#include "config/rows/function.h"
#include "engine/scene/node.h"
#include "features/shop/chain_gift/chain_gift_data.h"
#include "game/net/qex_util.h"
#include "ui/window/ui_sys.h"

// Takes the next gift. The chain slides on after it, but its last six gifts stay where they are.
static bool TakeNext(Walker& player, int32_t count) {
  constexpr int32_t kStays = 4;
  int32_t before = std::max(count - 1 - kStays, 0);
  if (!player.Until([] { return Walker::IsOpen("SerialGiftUI"); })) return false;
  Node* gifts = UISys::Mgr().GetUIWindowByType("SerialGiftUI")->m_go->FindBelow("m_tfGifts");
  for (Node* gift : gifts->Children()) {
    if (!gift->ActiveSelf() || before-- > 0) continue;
    return player.Tap(*gift->FindBelow("m_btnGetAward")) && player.TapBeside("GetRewardUI") &&
           player.Until([=] { return SerialGiftDataMgr::Instance().Taken() == count; });
  }
  return false;
}

// Some gifts are free, the second costs gold, the fourth an advert, the sixth money; after each the chain slides
// on.
bool Walk_chain_gift(Walker& player) {
  QexUtil::ExcuteGM("openfunc 709");
  constexpr int32_t kGifts = 6;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_CHAIN_GIFT_PACK)) return false;
  for (int32_t count = 1; count <= kGifts; ++count) {
    if (!TakeNext(player, count)) return false;
  }
  player.Say("{0} gifts of the chain are taken.", kGifts);
  return player.Tap("SerialGiftUI/Case/m_btnClose");
}
