#include "features/challenges/tour/main_tour_ui.h"
#include "game/net/qex_util.h"
#include "game/tour/tour_data_mgr.h"
#include "program/window_samples.h"
#include "proto/item.h"
#include "proto/result.h"

static bool ShowTour(SamplePlayer& player, std::initializer_list<const char*> lines) {
  for (const char* line : lines) QexUtil::ExcuteGM(line);
  return player.Until([] { return TourData().GetHangTourAwardInfo()->AwardItemCnt > 0; }) &&
         player.Show<MainTourUI>([](auto&) {});
}

static const WindowSample kSamples[] = {
    {"MainTourUI",
     [](SamplePlayer& player) {
       return ShowTour(player, {"chapter 6", "tour 3"});
     }},
    {"MainTourUI/spring",
     [](SamplePlayer& player) {
       return ShowTour(player, {"celebrate 1", "chapter 6", "tour 3"});
     }},
    {"MainTourUI/unlimited",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("monthcard 2");
       return player.TapBeside("GetRewardUI") && ShowTour(player, {"chapter 6", "tour 20"});
     }},
    {"MainTourUI/nothing", [](SamplePlayer& player) { return player.Show<MainTourUI>([](auto&) {}); }},
    {"MainTourUI/rules",
     [](SamplePlayer& player) {
       return ShowTour(player, {"chapter 6", "tour 3"}) && player.Tap("MainTourUI/Case/View/m_btnInfo");
     }},
};
