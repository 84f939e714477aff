#include "features/events/celebrations/celebration.h"
#include "game/event/ICobrandActUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

namespace {
bool Celebrates(SamplePlayer& player) {
  QexUtil::ExcuteGM("charge 40");
  return player.HearActivities({136, 138, 152, 153, 162});
}
bool ShowsScene(SamplePlayer& player) {
  if (!Celebrates(player)) return false;
  GameEvent::Get<IWelfareUI>().ShowCelebrationUI();
  return true;
}
// The server tells its look, and that it is over; he believes the first.
bool ShowsChristmas(SamplePlayer& player) {
  for (const char* line : {"celebrate 5", "celebrate 0"}) QexUtil::ExcuteGM(line);
  player.Until([] { return false; }, 0.5f);
  return ShowsScene(player);
}
template <CelebrationSubPageType Page>
bool ShowsPage(SamplePlayer& player) {
  if (!Celebrates(player)) return false;
  GameEvent::Get<IWelfareUI>().ShowCelebrationSubUI(Page);
  return true;
}

bool MeetsTheOtherBrand(SamplePlayer& player) {
  QexUtil::ExcuteGM("charge 40");
  return player.HearActivities({191, 192, 193, 194, 195, 200});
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
}  // namespace

static const WindowSample kSamples[] = {
    {"CelebrationMainUI", &ShowsScene},
    {"CelebrationMainUI/christmas", &ShowsChristmas},
    {"CelebrationSubMainUI", &ShowsPage<CelebrationSubPageType::SevenDayLogin>},
    {"CelebrationSubMainUI/charges", &ShowsPage<CelebrationSubPageType::LeiChong>},
    {"CelebrationSubMainUI/pass", &ShowsPage<CelebrationSubPageType::ZhanLing>},
    {"CelebrationSubMainUI/days", &ShowsPage<CelebrationSubPageType::TurntableExchange>},
    {"CobrandMainUI", &ShowsCobrandScene},
    {"CobrandSubMainUI", &ShowsCobrandPage<CobrandSubPageType::LeiChong>},
    {"CobrandSubMainUI/shop", &ShowsCobrandPage<CobrandSubPageType::TurnTableCash>},
};
