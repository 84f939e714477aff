#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/welfare/welfare_data_mgr.h"
#include "program/window_samples.h"

static const WindowSample kGain("GetMoneyTreeRandomUI", [](SamplePlayer& player) {
  constexpr uint32_t kTier = 2, kBefore = 30, kNow = 750;
  WelfareData().GetMoneyCurBuyDangWei = kTier;
  GameEvent::Get<IWelfareUI>().ShowGetMoneyTreeResultUI(kBefore, kNow);
  return player.IsOpen("GetMoneyTreeRandomUI");
});
