// Chooses items at random, by their weights.
#pragma once

#include "battle/frame/battle_context.h"

namespace BattleCore {

struct RandomUtil {
  // Adds up to `randomNum` items to `resultList`. `getWeight(item)` returns a uint32_t; `isPutBackFunc(item)` says
  // whether an item can be chosen again. False, with a warning, when no weight is left.
  template <class T, class Weight, class PutBack>
  static bool RandomItem(BattleContext& context, const OrderedList<T>& randomList, int32_t randomNum,
                         Weight&& getWeight, PutBack&& isPutBackFunc, OrderedList<T>& resultList,
                         bool isClearResult) {
    if (isClearResult) resultList.Clear();
    Scratch<uint32_t> totals(context.pools);
    uint32_t sum = AddUp(randomList, getWeight, *totals);
    for (int32_t n = 0; n < randomNum; ++n) {
      if (sum == 0) {
        context.Report(ReportLevel::Warning, "RandomItem error. sumWeight is 0");
        return false;
      }
      const int32_t picked = FirstAbove(*totals, context.Next(FP::Zero, sum));
      if (picked < 0) continue;
      const T item = randomList[picked];
      resultList.Add(item);
      if (isPutBackFunc(item)) continue;
      const uint32_t weight = getWeight(item);
      for (int32_t later = picked + 1; later < totals->Count(); ++later) {
        if ((*totals)[later] != 0) (*totals)[later] -= weight;
      }
      (*totals)[picked] = 0;
      sum -= weight;
    }
    return true;
  }

  // Chooses one item; an empty value when no item has a weight.
  template <class T, class Weight>
  static T RandomOneItem(TSRandom& random, const OrderedList<T>& randomList, Weight&& getWeight) {
    OrderedList<uint32_t> totals;
    const uint32_t sum = AddUp(randomList, getWeight, totals);
    const int32_t picked = FirstAbove(totals, random.Next(FP::Zero, sum));
    return picked < 0 ? T() : randomList[picked];
  }

 private:
  template <class T, class Weight>
  static uint32_t AddUp(const OrderedList<T>& items, Weight& getWeight, OrderedList<uint32_t>& totals) {
    uint32_t sum = 0;
    for (const T& item : items) totals.Add(sum += static_cast<uint32_t>(getWeight(item)));
    return sum;
  }

  // The first item whose total is above `drawn`, or -1. Items that can't be chosen have the total 0.
  static int32_t FirstAbove(const OrderedList<uint32_t>& totals, FP drawn) {
    for (int32_t i = 0; i < totals.Count(); ++i) {
      if (totals[i] != 0 && drawn < FP(totals[i])) return i;
    }
    return -1;
  }
};

}  // namespace BattleCore
