#include "battle/record/player_records.h"
#include "features/battle/skill_offer/skill_offer.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {

constexpr char kAlone[] = "BattleMainUI", kTeam[] = "BattleMainUI/team", kLeague[] = "BattleMainUI/league";

BattleCore::RandomBuildNormalData Offer(int32_t type, std::vector<uint32_t> builds) {
  BattleCore::RandomBuildNormalData offer;
  offer.GID = 1000;
  offer.SelectSkillType = type;
  for (uint32_t build : builds) offer.BuildIDs.push_back(build);
  return offer;
}

template <const char* kBattle>
bool LevelUp(SamplePlayer& player) {
  if (!player.Open(kBattle)) return false;
  const auto offer = Offer(1, {104, 105, 108});
  SkillOfferUIController().ShowRandomSkillUI(&offer);
  return Walker::IsOpen("BattleLvUpRandomSkillUI");
}

template <const char* kBattle>
bool Box(SamplePlayer& player) {
  if (!player.Open(kBattle)) return false;
  const auto box = Offer(2, {105, 102, 107});
  SkillOfferUIController().OnDropSkillBox(&box);
  return Walker::IsOpen("BattleGetBoxSkillUI");
}

bool Begin(SamplePlayer& player) {
  if (!player.Open("BattleMainUI/tower")) return false;
  const auto offer = Offer(3, {101, 102, 102, 104, 108});
  SkillOfferUIController().ShowRandomSkillUI(&offer);
  return Walker::IsOpen("BattleChapterRandomSkillUI");
}

bool FirstPass(SamplePlayer& player) {
  return player.Open("BattleMainUI") && OpenWindow("BattleFirstPassBoxInfoUI", {600, 700});
}

const WindowSample kSamples[] = {{"BattleLvUpRandomSkillUI", &LevelUp<kAlone>},
                                 {"BattleLvUpRandomSkillUI/team", &LevelUp<kTeam>},
                                 {"BattleLvUpRandomSkillUI/league", &LevelUp<kLeague>},
                                 {"BattleGetBoxSkillUI", &Box<kAlone>},
                                 {"BattleGetBoxSkillUI/team", &Box<kTeam>},
                                 {"BattleFirstPassBoxInfoUI", &FirstPass},
                                 {"BattleChapterRandomSkillUI", &Begin}};

}  // namespace
