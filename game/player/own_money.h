// For tests: the player owns so much of a currency, and everybody hears of it.
#pragma once

#include "game/player/current_player.h"
#include "proto/role_data.h"

inline void OwnMoney(uint32_t currency, uint32_t amount) {
  net::CSNotifyCurrencyData money;
  money.CurrencyCnt = 1;
  money.CurrencyList[0]->CurrencyType = currency;
  money.CurrencyList[0]->CurrencyValue = amount;
  CurPlayer()->UpdateRoleOtherCurrencyData(money);
}
