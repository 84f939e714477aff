#include "config/rows/activity.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "proto/celebration_config.h"
#include "proto/result.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

void InGame_festival_wheels();

namespace {
struct FestivalWheels : TestUI {};

TEST_F(FestivalWheels, ShowWhatOneHasBroughtToAPlayerWhoLooksAtTheOther) {
  Layouts::AddFolder("features/events/festival_wheels");
  InGame_festival_wheels();
  SetCurPlayer(MakeRef<PlayerData>());
  ASSERT_TRUE(FindWindowClass("FashionTurntableUI")->Show(Mgr(), {}, false, true));
  auto result = MakeRef<net::CSNewXianJunActTurnRes>();
  result->ActType = static_cast<uint32_t>(ResDef::ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE);
  result->BootyAwardList->AwardItemCnt = 1;
  GameEvent::Get<ICelebrationUI>().TurnTableResult(result);
  EXPECT_TRUE(Mgr().GetUIWindowByType("GetRewardUI"));
}
}  // namespace
