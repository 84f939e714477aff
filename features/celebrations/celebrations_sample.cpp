#include "features/celebrations/celebration.h"
#include "game/event/ICobrandActUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

static bool Celebrate(SamplePlayer& player, const char* line) {
  QexUtil::ExcuteGM(line);
  QexUtil::ExcuteGM("charge 40");
  player.Until([] { return false; }, 0.5f);
  return true;
}
template <CelebrationSubPageType Page>
bool ShowPage(SamplePlayer& player) {
  Celebrate(player, "celebrate 1");
  GameEvent::Get<IWelfareUI>().ShowCelebrationSubUI(Page);
  return true;
}
template <CobrandSubPageType Page>
bool ShowCobrandPage(SamplePlayer& player) {
  Celebrate(player, "cobrand 1");
  GameEvent::Get<ICobrandActUI>().ShowCobrandSubUI(Page);
  return true;
}

static const WindowSample kSamples[] = {
    {"CelebrationMainUI",
     [](SamplePlayer& player) {
       Celebrate(player, "celebrate 1");
       GameEvent::Get<IWelfareUI>().ShowCelebrationUI();
       return true;
     }},
    {"CelebrationMainUI/christmas",
     [](SamplePlayer& player) {
       Celebrate(player, "celebrate 5");
       GameEvent::Get<IWelfareUI>().ShowCelebrationUI();
       return true;
     }},
    {"CelebrationSubMainUI", &ShowPage<CelebrationSubPageType::SevenDayLogin>},
    {"CelebrationSubMainUI/charges", &ShowPage<CelebrationSubPageType::LeiChong>},
    {"CelebrationSubMainUI/pass", &ShowPage<CelebrationSubPageType::ZhanLing>},
    {"CelebrationSubMainUI/days", &ShowPage<CelebrationSubPageType::TurntableExchange>},
    {"CobrandMainUI",
     [](SamplePlayer& player) {
       Celebrate(player, "cobrand 1");
       GameEvent::Get<ICobrandActUI>().OnShowCobrandMainUI();
       return true;
     }},
    {"CobrandSubMainUI", &ShowCobrandPage<CobrandSubPageType::LeiChong>},
    {"CobrandSubMainUI/shop", &ShowCobrandPage<CobrandSubPageType::TurnTableCash>},
};
