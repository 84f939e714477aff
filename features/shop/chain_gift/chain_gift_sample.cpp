/*
 * Lists two samples of the gift window: one after the first gift is requested and its reward
 * closed, one opened directly.
 */
#include "features/shop/chain_gift/serial_gift_ui.h"
#include "program/window_samples.h"

static const WindowSample kSamples[] = {
    {"SerialGiftUI/begun",
     [](SamplePlayer& player) {
       SerialGiftNetMgr::Instance().BuyChainGiftReq(1);
       return player.TapBeside("GetRewardUI") && player.Show<SerialGiftUI>([](auto&) {});
     }},
    {"SerialGiftUI", [](SamplePlayer& player) { return player.Show<SerialGiftUI>([](auto&) {}); }},
};
