#include "features/events/up_pool/pages.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool OpenPage(SamplePlayer& player, UpPoolPageType page) {
  if (!player.TakeTurn(3, 88)) return false;
  GameEvent::Get<IWelfareUI>().ShowUpPoolUI(page);
  return true;
}

static const WindowSample kSamples[] = {
    {"UpPoolUI", [](SamplePlayer& player) { return OpenPage(player, UpPoolPageType::LoginWelfare); }},
    {"UpPoolUI/levels", [](SamplePlayer& player) { return OpenPage(player, UpPoolPageType::UpLevel); }},
    {"UpPoolUI/gifts", [](SamplePlayer& player) { return OpenPage(player, UpPoolPageType::SaleGift); }},
    {"UpPoolUI/charges", [](SamplePlayer& player) { return OpenPage(player, UpPoolPageType::SevenDayCharge); }},
    {"WishReachUI", [](SamplePlayer& player) { return player.TakeTurn(2, 85) && OpenFullWindow("WishReachUI"); }},
};
