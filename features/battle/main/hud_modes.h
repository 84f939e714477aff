// What the window of a battle shows in each mode, beside the widgets that belong to the mode alone.
#pragma once

#include "features/battle/hud/battle_hud.h"

// What the block at the top counts. Its bar shows how full the field is with monsters, else how far the stage is.
enum class Counted { Stages, Floors, Waves, Monsters };

struct HudMode {
  ResDef::ChapterType type;
  Counted counted = Counted::Stages;
  bool hasBornNodes = true;  // the preparation and where monsters will come from
  bool hasWaveTip = true;
  bool hasExp = true;
  bool hasBoard = true;  // and the warnings above it
  bool showsGold = true;
  bool showsWave = true;

  bool Has(HudPlace place) const;
};
// Modes without a row of their own show what a normal chapter shows.
const HudMode& HudModeOf(ResDef::ChapterType type);
