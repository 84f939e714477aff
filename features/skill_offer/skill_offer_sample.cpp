#include "battle/record/player_records.h"
#include "features/skill_offer/skill_offer.h"
#include "program/window_samples.h"

static const WindowSample kOffer("BattleLvUpRandomSkillUI", [](SamplePlayer& player) {
  if (!player.Open("BattleMainUI")) return false;
  BattleCore::RandomBuildNormalData offer;
  offer.GID = 1000;
  offer.SelectSkillType = 1;
  for (uint32_t build : {101u, 102u, 103u}) offer.BuildIDs.push_back(build);
  SkillOfferUIController().ShowRandomSkillUI(&offer);
  return Walker::IsOpen("BattleLvUpRandomSkillUI");
});
