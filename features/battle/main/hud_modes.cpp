/*
 * Holds one row for each battle mode that differs in what the window shows, and answers whether a
 * place of the window is used in it.
 */
#include "features/battle/main/hud_modes.h"

#include <algorithm>

using Mode = ResDef::ChapterType;

// A row names only what differs from the defaults in HudMode. The normal chapter must stay first,
// because HudModeOf falls back to row 0.
static constexpr HudMode kModes[] = {
    {.type = Mode::CHAPTER_TYPE_NORMAL},
    {.type = Mode::CHAPTER_TYPE_TEAM_WORK, .counted = Counted::Waves, .hasBornNodes = false},
    {.type = Mode::CHAPTER_TYPE_REPLICA, .counted = Counted::Monsters, .hasWaveTip = false},
    {.type = Mode::CHAPTER_TYPE_WORLD_BOSS, .hasExp = false},
    {.type = Mode::CHAPTER_TYPE_ELEMENT_TOWER, .counted = Counted::Floors, .hasExp = false},
    {.type = Mode::CHAPTER_TYPE_THREE_STAR,
     .counted = Counted::Waves,
     .hasBornNodes = false,
     .hasWaveTip = false,
     .showsGold = false,
     .showsWave = false},
    {.type = Mode::CHAPTER_TYPE_CROSS_WORLD_BOSS, .hasExp = false, .showsGold = false},
    {.type = Mode::CHAPTER_TYPE_PVP,
     .hasBornNodes = false,
     .hasWaveTip = false,
     .hasExp = false,
     .hasBoard = false},
    {.type = Mode::CHAPTER_TYPE_TEAM_HELL,
     .counted = Counted::Monsters,
     .hasBornNodes = false,
     .hasWaveTip = false,
     .hasExp = false},
    {.type = Mode::CHAPTER_TYPE_LEAGUE_BOSS, .hasBornNodes = false, .hasExp = false, .showsGold = false},
    {.type = Mode::CHAPTER_TYPE_COBRAND_DRIFT,
     .hasBornNodes = false,
     .hasWaveTip = false,
     .hasExp = false,
     .hasBoard = false,
     .showsGold = false,
     .showsWave = false},
};

const HudMode& HudModeOf(Mode type) {
  const auto* found =
      std::find_if(std::begin(kModes), std::end(kModes), [=](auto& mode) { return mode.type == type; });
  // Returns a reference into the static table, so callers may keep it.
  return found == std::end(kModes) ? kModes[0] : *found;
}

bool HudMode::Has(HudPlace place) const {
  switch (place) {
    case HudPlace::BornNodes: return hasBornNodes;
    case HudPlace::WaveTip: return hasWaveTip;
    case HudPlace::Exp: return hasExp;
    // These three places share one flag: in a PVP battle, where hasBoard is false, all of them are
    // off.
    case HudPlace::Merge:
    case HudPlace::Bag:  // the help about the board
    case HudPlace::MonsterWarning: return hasBoard;
    // A place without a case here is there in every mode, so a new HudPlace shows everywhere until
    // it gets one.
    default: return true;
  }
}
