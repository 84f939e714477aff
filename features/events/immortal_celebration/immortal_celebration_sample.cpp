#include "features/events/immortal_celebration/immortal_celebration_data_mgr.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/actor_helper.h"
#include "program/window_samples.h"

static bool Open(SamplePlayer& player, int32_t tab) {
  for (const char* line : {"clouds 1 5", "additem 3826 9"}) QexUtil::ExcuteGM(line);
  player.Until([] {
    return ImmortalCelebrationData().IsImmortalCelebrationOpen() && ActorHelper::GetItemCountByItemId(3826) > 0;
  });
  GameEvent::Get<IImmortalCelebrationUI>().ShowImmortalCelebrationMainUIByPage(
      static_cast<ImmortalCelebrationTab>(tab));
  return Walker::IsOpen("ImmortalCelebrationMainUI");
}
static const WindowSample kSamples[] = {
    {"ImmortalCelebrationMainUI", [](SamplePlayer& player) { return Open(player, 0); }},
    {"ImmortalCelebrationMainUI/tasks", [](SamplePlayer& player) { return Open(player, 1); }},
    {"ImmortalCelebrationMainUI/arrows",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("ring 4");
       return Open(player, 2) &&
              player.Tap("ImmortalCelebrationMainUI/Case/m_tfAcitivityNode/ShotArrowPage/m_btnShot") &&
              player.TapBeside("GetRewardUI");
     }},
    {"ImmortalCelebrationMainUI/gifts", [](SamplePlayer& player) { return Open(player, 3); }},
};
