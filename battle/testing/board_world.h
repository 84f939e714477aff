// A TestWorld with a merge board of five by five cells, the first 15 of them unlocked. Tests write what is on it
// as a text: plants by their cell, then the items that wait. A level above 1 follows after a slash.
//
//   BoardWorld world;
//   world.Set("5:101 6:102/2 | 101 301");
//   world.Do("item 0 to cell 5");
//   EXPECT_EQ(world.Board(), "5:101/2 6:102/2 | 301");
#pragma once

#include "battle/config/plant.h"
#include "battle/entity/visual_factory.h"
#include "battle/perk/game_play_skill_type.h"
#include "battle/testing/test_world.h"

namespace BattleCore {

class PlantEntity;

struct BoardWorld : TestWorld {
  // All plants merge up to level 3, and have 100 hit points.
  enum Item : int32_t {
    kPea = 101,
    kEmber = 102,
    kHedge = 103,      // two cells side by side
    kSwallower = 104,  // takes in other plants of its kind as soon as a perk allows it
    kUniversal = 105,
    kSun = 106,            // pays 25 gold when a merge stage begins
    kFire = 107,           // of element 2; all others have none
    kHybrid = 201,         // of a pea and an ember; the player knows how to make it
    kUnknownHybrid = 202,  // of a pea and a hedge; the player doesn't know how to make it
    kWideHybrid = 203,     // of a pea and a sun; two cells side by side
    kPiece = 301,          // unlocks a cell
    kLongPiece = 302,      // unlocks two cells side by side
  };
  BoardWorld();

  void Set(std::string_view board);
  std::string Board();
  // Gives a command of the player, and plays the frame in which it runs. Things are named by their place:
  //   "item 0 to cell 5", "plant 5 to cell 6", "item 0 to item 1", "plant 5 to item 1"
  void Do(const std::string& drag);
  // The numbers of the events that the level has sent to its view since the last call.
  std::string Events();

  // The player picks a build with this perk. Answers the build's id.
  //   world.Perk(GamePlaySkillFuncType::GPSF_GetSunGoldNow, {25});
  uint32_t Perk(GamePlaySkillFuncType type, const std::vector<FP>& params, bool isNewSelect = true);
  // Makes the same build, but doesn't pick it.
  uint32_t PerkBuild(GamePlaySkillFuncType type, const std::vector<FP>& params);

  uint32_t Uid(int32_t item);
  PlantEntity* PlantAt(int32_t cell);
  PlantEntity& Plant(int32_t cell, int32_t plantID = kPea, int32_t mergeLv = 1);

  // Adds a plant to the tables that covers `cells`, 1 or 2 side by side; a hybrid is made of a pea and `other`.
  void AddPlant(int32_t id, BattlePlantType type = BattlePlantType::PLANT_TYPE, int32_t cells = 1,
                int32_t other = 0);

 private:
  struct LevelView : IEntityVisual {
    std::string events;
    void OnEntityEvent(EntityVisualEvent event, const VisualParam& param) override;
  };
  uint32_t m_lastPerk = 7000;
  LevelView m_view;
  bool m_isWatched = false;
};

}  // namespace BattleCore
