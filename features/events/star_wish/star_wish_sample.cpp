/*
 * Opens the wish window on a chosen page as a sample, with a player prepared by commands and
 * requests. The three samples differ only in the page that they hand to OpenPage, which succeeds
 * once a big prize is known.
 */
#include "features/events/star_wish/page_type.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/summons/star_sky_wish.h"
#include "program/window_samples.h"

static bool OpenPage(SamplePlayer& player, StarSkyWishPageType page) {
  constexpr uint32_t kActivity = 12, kPlant = 3832;
  if (!player.TakeTurn(2, kActivity)) return false;
  QexUtil::ExcuteGM("additem 3812 9");
  StarSkyWishNetMgr::Instance().WishingWellChooseBigPrizeReq(kActivity, kPlant);
  GameEvent::Get<IWelfareUI>().ShowStarSkyWishUI(page);
  // The choice is only a request, so the sample waits until BigReward is set.
  return player.Until([] { return static_cast<bool>(StarWishes().BigReward); });
}

static const WindowSample kSamples[] = {
    {"StarSkyWishMainUI", [](SamplePlayer& player) { return OpenPage(player, StarSkyWishPageType::StarSkyWish); }},
    {"StarSkyWishMainUI/exchange",
     [](SamplePlayer& player) { return OpenPage(player, StarSkyWishPageType::MagicCrystalExchange); }},
    {"StarSkyWishMainUI/market",
     [](SamplePlayer& player) { return OpenPage(player, StarSkyWishPageType::WishMarket); }},
};
