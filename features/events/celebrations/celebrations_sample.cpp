/*
 * Brings the windows of celebrations and co-branded events up as samples. Each sample first has
 * the server begin an event and charge, waits, and checks that an activity of the event is open;
 * only then does it ask the game's event interface for the scene or page. If the activity isn't
 * open, the sample returns false and shows nothing.
 */
#include "config/rows/activity.h"
#include "features/events/celebrations/celebration.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICobrandActUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

namespace {
using ResDef::ActivityType;

bool Begins(SamplePlayer& player, const char* event, ActivityType activity) {
  for (const char* line : {event, "charge 40"}) QexUtil::ExcuteGM(line);
  player.Wait(0.5f);  // the look of another celebration may still be there
  return ActivityDataMgr::Instance().IsActivtyOpen(activity);
}
bool Celebrates(SamplePlayer& player, const char* event) {
  return Begins(player, event, ActivityType::ACTIVITY_TYPE_FESTIVAL_LOGIN);
}
// The line is a template argument so that each scene becomes a plain function of the one parameter
// that a sample takes. A string literal can't be such an argument, which is why kNewYear and
// kChristmas are named arrays.
template <const char* event>
bool ShowsScene(SamplePlayer& player) {
  if (!Celebrates(player, event)) return false;
  GameEvent::Get<IWelfareUI>().ShowCelebrationUI();
  return true;
}
template <CelebrationSubPageType Page>
bool ShowsPage(SamplePlayer& player) {
  if (!Celebrates(player, "celebrate 1")) return false;
  GameEvent::Get<IWelfareUI>().ShowCelebrationSubUI(Page);
  return true;
}

bool MeetsTheOtherBrand(SamplePlayer& player) {
  return Begins(player, "cobrand 1", ActivityType::ACTIVITY_TYPE_CO_BRAND);
}
template <CobrandSubPageType Page>
bool ShowsCobrandPage(SamplePlayer& player) {
  if (!MeetsTheOtherBrand(player)) return false;
  GameEvent::Get<ICobrandActUI>().ShowCobrandSubUI(Page);
  return true;
}
bool ShowsCobrandScene(SamplePlayer& player) {
  if (!MeetsTheOtherBrand(player)) return false;
  GameEvent::Get<ICobrandActUI>().OnShowCobrandMainUI();
  return true;
}
constexpr char kNewYear[] = "celebrate 1", kChristmas[] = "celebrate 5";
}  // namespace

// What follows the slash tells apart the samples of one window.
static const WindowSample kSamples[] = {
    {"CelebrationMainUI", &ShowsScene<kNewYear>},
    {"CelebrationMainUI/christmas", &ShowsScene<kChristmas>},
    {"CelebrationSubMainUI", &ShowsPage<CelebrationSubPageType::SevenDayLogin>},
    {"CelebrationSubMainUI/charges", &ShowsPage<CelebrationSubPageType::LeiChong>},
    {"CelebrationSubMainUI/pass", &ShowsPage<CelebrationSubPageType::ZhanLing>},
    {"CelebrationSubMainUI/days", &ShowsPage<CelebrationSubPageType::TurntableExchange>},
    {"CobrandMainUI", &ShowsCobrandScene},
    {"CobrandSubMainUI", &ShowsCobrandPage<CobrandSubPageType::LeiChong>},
    {"CobrandSubMainUI/shop", &ShowsCobrandPage<CobrandSubPageType::TurnTableCash>},
};
