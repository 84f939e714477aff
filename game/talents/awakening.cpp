/*
 * Keeps the list of features that can be awakened, one line for each function, and tells whether
 * the next level is affordable. Features register through AddAwakening; the other functions read
 * that list and ask each line for its current level through its Level callback.
 */
#include "game/talents/awakening.h"

#include <algorithm>

#include "base/number.h"
#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/awake_cfg_mgr.h"

// Created at the first call, so it exists whenever a feature registers.
static std::vector<Awakening>& All() {
  static std::vector<Awakening> all;
  return all;
}

void AddAwakening(const Awakening& line) {
  // Adding a function again replaces its earlier line instead of doubling it.
  std::erase_if(All(), [&](const Awakening& each) { return each.Function == line.Function; });
  All().push_back(line);
  std::sort(All().begin(), All().end(), [](auto& a, auto& b) { return a.Function < b.Function; });
}
std::vector<Awakening> OpenAwakenings() {
  std::vector<Awakening> open = All();
  std::erase_if(open, [](const Awakening& each) { return !FuncOpenMgr::Instance().CheckFuncOpen(each.Function); });
  return open;
}
// Points into the list, so the result is valid only until the next AddAwakening.
const Awakening* FindAwakening(ResDef::FuncType function) {
  for (const Awakening& each : All()) {
    if (each.Function == function) return &each;
  }
  return nullptr;
}

Ptr<const ResDef::AwakeConfig> AwakeRow(const Awakening& line, uint32_t further) {
  return AwakeCfgMgr::Instance().GetAwakeConfig(ToInt(line.Function), line.Level() + further);
}
bool AwakeRed(ResDef::FuncType function) {
  const Awakening* line = FindAwakening(function);
  // The row one level on is needed just to prove that there is a next level. The price stands in
  // the row of the present level: at level 3, row 4 must exist and row 3 is paid.
  if (!line || !CurPlayer() || !AwakeRow(*line, 1)) return false;
  const Ptr<const ResDef::AwakeConfig> now = AwakeRow(*line);
  return now && ActorHelper::HasItems(now->CostItemID, now->CostItemCnt) &&
         ActorHelper::HasMoney(now->CostCurrencyID, now->CostCurrencyCnt);
}
