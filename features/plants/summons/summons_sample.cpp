#include "features/plants/summons/draw_result.h"
#include "features/plants/summons/summon_button.h"
#include "game/event/IDrawCardUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/summons/draw_card_data_mgr.h"
#include "program/window_samples.h"
#include "proto/plant_box.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kUsual = 1, kBeasts = 3;
bool OpenHall(DrawCardUIPageType page) {
  GameEvent::Get<IDrawCardUI>().ShowDrawCardMainUI(page, 0);
  return true;
}
bool Open(const char* window, int32_t box) { return static_cast<bool>(OpenWindow(window, {box})); }

// The cards that lie face up when the last new plant has been seen.
bool ShowCards(SamplePlayer& player) {
  auto res = ProtoUtil::New<net::CSBuyPlantBoxRes>();
  res->BoxID = kUsual;
  for (int32_t plant : {101, 102, 103, 104, 105, 106, 107, 108, 109, 110}) {
    net::CSBuyBoxPlantEntry& card = *res->BuyBoxPlantList[static_cast<size_t>(res->BuyBoxPlantCount++)];
    card.PlantID = plant;
    card.Count = 10;
  }
  UISys::Mgr().ShowWindowAsync<DrawPlantDisplayAllUI>(
      [&](Handle<DrawPlantDisplayAllUI> window) { window->InitUI(res, {101}); });
  return player.Until([] {
    UISys::Mgr().CloseWindow<DrawPlantDisplayPlantUI>();
    return UISys::Mgr().GetWindow<DrawPlantDisplayAllUI>()->IsOver();
  });
}

const WindowSample kSamples[] = {
    {"DrawCardMainUI", [](SamplePlayer&) { return OpenHall(DrawCardUIPageType::PlantBox); }},
    {"DrawCardMainUI/limited", [](SamplePlayer&) { return OpenHall(DrawCardUIPageType::UpBox); }},
    {"DrawPlantBlessingUI", [](SamplePlayer&) { return Open("DrawPlantBlessingUI", kUsual); }},
    {"DrawPlantChancePreviewUI", [](SamplePlayer&) { return Open("DrawPlantChancePreviewUI", kUsual); }},
    {"DrawPlantChancePreviewUI/beasts", [](SamplePlayer&) { return Open("DrawPlantChancePreviewUI", kBeasts); }},
    {"DrawPlantDisplayAllUI", &ShowCards},
    {"DrawPlantDisplayPlantUI",
     [](SamplePlayer&) {
       UISys::Mgr().ShowFullWindowAsync<DrawPlantDisplayPlantUI>(
           [](Handle<DrawPlantDisplayPlantUI> window) { window->InitUI(101); });
       return true;
     }},
};
}  // namespace
