/*
 * Samples that bring a player into the state a welfare window needs and then open it. Each sends
 * GM commands, waits until the client's data shows their effect, and gives false without opening
 * the window if that doesn't come.
 */
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/welfare/first_charge.h"
#include "game/welfare/welfare_data_mgr.h"
#include "program/window_samples.h"

static bool ShowFirstCharge(SamplePlayer& player, uint32_t tier) {
  QexUtil::ExcuteGM("charge 31");
  // The answer arrives later, so the window has to wait for the data.
  if (!player.Until([] { return FirstChargeDataMgr::Instance().CheckAllRedPoint(); })) return false;
  GameEvent::Get<IWelfareUI>().ShowFirstChargeUI(tier);
  return true;
}
static bool ShowGift(SamplePlayer& player, uint32_t id) {
  // The four commands are sent whichever gift is asked for; the wait below is just for the one
  // with this id.
  for (uint32_t gift : {1, 2, 3, 4}) QexUtil::ExcuteGM("reach " + std::to_string(gift));
  const auto isThere = [id] { return WelfareDataMgr::Instance().CheckTargetGiftValid(id); };
  if (!player.Until(isThere)) return false;
  GameEvent::Get<IWelfareUI>().ShowTargetGiftUI(id, false);
  return true;
}

static const WindowSample kSamples[] = {
    {"FirstChargeUI", [](SamplePlayer& player) { return ShowFirstCharge(player, 1); }},
    {"FirstChargeUI/paid", [](SamplePlayer& player) { return ShowFirstCharge(player, 2); }},
    {"TargetGiftUI", [](SamplePlayer& player) { return ShowGift(player, 2); }},
    {"TargetFailureGiftUI", [](SamplePlayer& player) { return ShowGift(player, 3); }},
};
