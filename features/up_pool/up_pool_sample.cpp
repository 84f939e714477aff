#include "features/up_pool/pages.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

static bool OpenPage(UpPoolPageType page) {
  GameEvent::Get<IWelfareUI>().ShowUpPoolUI(page);
  return true;
}

static const WindowSample kSamples[] = {
    {"UpPoolUI", [](SamplePlayer&) { return OpenPage(UpPoolPageType::LoginWelfare); }},
    {"UpPoolUI/levels", [](SamplePlayer&) { return OpenPage(UpPoolPageType::UpLevel); }},
    {"UpPoolUI/gifts", [](SamplePlayer&) { return OpenPage(UpPoolPageType::SaleGift); }},
    {"UpPoolUI/charges", [](SamplePlayer&) { return OpenPage(UpPoolPageType::SevenDayCharge); }},
    {"WishReachUI", [](SamplePlayer&) { return static_cast<bool>(OpenFullWindow("WishReachUI")); }},
};
