// What a team's battle costs its members: each room has a list of it.
#pragma once

#include "base/ref.h"
#include "ui/item/price.h"

struct IBattleStartCostParam : RefCounted {
  explicit IBattleStartCostParam(Price price) : What(std::move(price)) {}
  Price What;
  // Whether this cost is paid by the captain (true) or by the other members of the team.
  virtual bool CheckConditionIsSame(bool /*isCaptain*/) const { return true; }
  bool IsEnough() const { return What.IsEnough(); }
  void OnClickAction() const { What.OpenTip(); }
};

struct ItemBattleStartCostParam : IBattleStartCostParam {
  ItemBattleStartCostParam(uint32_t itemID, int32_t costNum, bool checkCondition)
      : IBattleStartCostParam({.Item = itemID, .Needed = costNum}), m_ownCheckCondition(checkCondition) {}
  bool CheckConditionIsSame(bool isCaptain) const override { return isCaptain == m_ownCheckCondition; }

 private:
  bool m_ownCheckCondition;
};

struct CurrencyBattleStartCostParam : IBattleStartCostParam {
  CurrencyBattleStartCostParam(ResDef::CurrencyType currencyType, int32_t costNum)
      : IBattleStartCostParam({.Currency = currencyType, .Needed = costNum}) {}
};
