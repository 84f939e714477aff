// What a mode of battles says of the line-up that it keeps on a board (BattleFightPlanData): duels, the league's
// boss.
#pragma once

#include <cstdint>

struct BattleFightPlanData;

struct GridPlanMode {
  virtual ~GridPlanMode() = default;
  virtual uint32_t MapId() const = 0;  // the map whose first zone is the board
  virtual bool CanPlantUpPlan(uint32_t /*plantId*/) const { return true; }
  // Asks the server to keep the present plants, which it tells then. Spells and pets are saved in one way for all
  // modes.
  virtual void SavePlants(const BattleFightPlanData& plan) = 0;
  // Leaving the window saves line-ups with so many plants or more, and drops smaller ones. 0: the player is asked.
  virtual int32_t SavesOnLeavingFrom() const { return 0; }
};
