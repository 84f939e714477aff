/*
 * Opens the benefit window on its different pages, by the welfare event or, for the battle, by a
 * tap in BattleWatchADUI.
 */
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/event/super_welfare_page.h"
#include "game/net/qex_util.h"
#include "program/window_samples.h"

// The page is a template argument, so each instance is a plain function whose address fits the
// table.
template <SuperWelfarePageType Page>
static bool OpenPage(SamplePlayer&) {
  GameEvent::Get<IWelfareUI>().ShowSuperWelfareUI(Page);
  return true;
}

static const WindowSample kSamples[] = {
    {"SuperWelfareMainUI", &OpenPage<SuperWelfarePageType::MonthlyCard>},
    {"SuperWelfareMainUI/cards",
     [](SamplePlayer& player) {
       for (const char* card : {"monthcard 1", "monthcard 2"}) {
         QexUtil::ExcuteGM(card);
         // Each card is expected to bring up its rewards, which are closed before the next step.
         if (!player.TapBeside("GetRewardUI")) return false;
       }
       return OpenPage<SuperWelfarePageType::MonthlyCard>(player);
     }},
    {"SuperWelfareMainUI/fund", &OpenPage<SuperWelfarePageType::GrowFund>},
    {"SuperWelfareMainUI/adverts", &OpenPage<SuperWelfarePageType::AdCard>},
    {"SuperWelfareMainUI/battle",
     [](SamplePlayer& player) {
       return player.Open("BattleWatchADUI") && player.Tap("BattleWatchADUI/m_rectContainer/BtnNode/m_btnBuy");
     }},
};
